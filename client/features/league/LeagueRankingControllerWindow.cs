using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The weekly league: the player's division with the time that it still runs, the players with the most trophies, and the way through all leagues.
/// </summary>
public sealed partial class LeagueRankingControllerWindow : AWindowController
{
    private double lastRead;
    private bool isShown, isUnread;

    private static LeagueApiFetch League => LeagueApiFetch.Instance!;

    public const string HighestOfAll = "No league is higher than this one.";

    /// <summary>The others play on while he looks.</summary>
    private const float SecondsOfTable = 30, SecondsToFill = 0.8f;

    protected override void AddListeners() => Message.Subscribe<LeagueChanged>(changed => { if (IsVisible) _ = Fill(); }, this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        // A popup that closes sets the window up again; the table stays as it is.
        if (isShown)
        {
            _ = tablePrize.LeaveWhatHasCome();
            return;
        }
        isShown = true;
        UIFrame.Instance!.HideLoadScreen(true);
        // One ladder at a time: those of trophies and of the academy are others.
        UIFrame.Instance.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { mShowBackBtn = true, mShowTrophyBtn = false, mShowAcademyBtn = false });
        // Whoever has looked at somebody finds the table as it was.
        if (!ComesBack) tabs.Chosen = 0;
        ShowTab(tabs.Chosen);
        _ = Fill(scrolls: !ComesBack);
        lastRead = Time.RealNow;
    }

    protected override void OnUpdate()
    {
        if (Time.RealNow < lastRead + SecondsOfTable) return;
        lastRead = Time.RealNow;
        _ = KeepLive();
    }

    private async Task KeepLive()
    {
        if (await League.GetCurrentLeagueInfo() is not { UserRecords.Count: > 0 } reply || HasTurnedAway) return;
        isUnread = false;
        dataFetchFail.SetActive(false);
        leagueRankingPanel.PopulateLeagueRankingData(reply);
        ShowSide();
        if (topPlayerRankingPanel.Own == null) _ = FillTopPlayers();
    }

    protected override void WhileHiding()
    {
        isShown = false;
        UIFrame.Instance?.HidePanel(UIController.UIPanelName.HudPanel);
    }

    private async Task Fill(bool scrolls = true)
    {
        // Nothing covers the way back meanwhile: over a bad line this takes long. Its rules may be others than at the start.
        await Task.WhenAll(League.FetchLeagueList(), League.ForceShowLastLeague());
        if (IsDestroyed) return;
        _ = FillTopPlayers(scrolls);
        isUnread = League.getCurrentLeagueInfo is not { UserRecords.Count: > 0 };
        ShowTab(tabs.Chosen);
        if (League.getCurrentLeagueInfo is not { UserRecords: [var own, ..] } reply) return;
        leagueRankingPanel.PopulateLeagueRankingData(reply);
        if (scrolls) leagueRankingPanel.ScrollToPosition((int)own.Rank);
        ShowSide();
    }

    private async Task FillTopPlayers(bool scrolls = true)
    {
        await topPlayerRankingPanel.Init(scrolls);
        if (!IsDestroyed) ShowSide();
    }

    private void ShowTab(int tab)
    {
        leagueRankingPanel.SetActive(tab == 0 && !League.HasEnded);
        resultPanel.SetActive(tab == 0 && League.HasEnded);
        topPlayerRankingPanel.SetActive(tab == 1);
        otherTable.SetActive(tab > 1);
        nobody.SetActive(false);
        if (tab > 1) _ = FillOther(others[tab - 2]);
        dataFetchFail.SetActive(tab == 0 && isUnread && !League.HasEnded);
        ShowSide();
    }

    private async Task FillOther(Api.Leaderboard board)
    {
        otherTable.PopulateLeagueRankingData([]);
        var reply = await LeagueApiFetch.GetLeaderboardRecords(board);
        if (HasTurnedAway || tabs.Chosen < 2 || others[tabs.Chosen - 2] != board) return;
        var own = reply?.UserRecords.FirstOrDefault()?.UserId;
        otherTable.PopulateLeagueRankingData((reply?.Records ?? []).Select(row => LeagueApiFetch.RowOf(row, board, row.UserId == own)));
        nobody.SetActive(otherTable.Count == 0);
        ShowSide();
    }

    /// <summary>Beside the table: the player's league or his rank among all, how long it still runs, and what he can win.</summary>
    private void ShowSide()
    {
        var isOfLeague = tabs.Chosen == 0;
        logo.SetActive(isOfLeague);
        rank.SetActive(!isOfLeague);
        viewLeagueProgressButton.SetActive(isOfLeague);
        way.SetActive(false);
        if (tabs.Chosen > 1)
        {
            var board = others[tabs.Chosen - 2];
            clock.Table = () => LeaderboardConfigHolder.TimeLeftOf(board);
            (rank.Picture, leagueName.Text, place.Text, room.Tone) = ("Badge_2D_Crown", TextBlock.Escape(board.Title.ToUpperInvariant()),
                otherTable.mUserRank > 0 ? $"You're in place {otherTable.mUserRank}." : TextBlock.Escape(board.Description), Role.Violet);
            return;
        }
        clock.Table = isOfLeague ? null : static () => DataContainer.Instance.leaderboardConfigHolder.TimeLeft;
        if (!isOfLeague)
        {
            var (road, rewarded) = (DataContainer.Instance.trophyHolder,
                DataContainer.Instance.leaderboardConfigHolder.GetCurrentLeaderboard?.RankRewards.Count ?? 0);
            (rank.Picture, leagueName.Text, room.Tone) = (road.GetCurrentTrophyBadge(), road.GetCurrentTrophyBadgeName().ToUpperInvariant(), Role.Violet);
            place.Text = topPlayerRankingPanel.Own is not { Rank: > 0 } own ? ""
                : own.Rank <= rewarded ? "Hold your place and a prize is yours!"
                : $"All players, by trophies. The top {rewarded} win prizes.";
            return;
        }
        if (League.getCurrentLeagueInfo is not { UserRecords: [var mine, ..] }) return;
        var (league, division) = ((Leagues)mine.LeagueTier, (Division)mine.LeagueDivision);
        logo.SetLeagueLogo(league, division);
        (leagueName.Text, room.Tone) = (LeagueNames.Title(league, division), LeagueNames.GetLeaguePanelColor(league));
        if (League.HasEnded) place.Text = "";
        else ShowPlace(mine);
    }

    /// <summary>What the player can still win or lose, and how many medals the next place takes for which it is worth to climb.</summary>
    private void ShowPlace(Api.UserLeagueRecord own)
    {
        var (up, stay) = League.Zones(own);
        if (LeagueApiFetch.IsLowest(own)) stay = int.MaxValue;
        var isHighest = up == 0;
        var aim = own.Rank > stay ? stay : isHighest || own.Rank <= up ? own.Rank - 1 : up;
        // Nobody leads who hasn't played: he stands where he does by chance.
        if (own.Score <= 0)
        {
            place.Text = $"Every match earns medals, wins the most.\n{(isHighest ? HighestOfAll : $"The top {up} move up.")}";
            way.SetActive(false);
            return;
        }
        place.Text = aim == 0 ? "You're in the lead! Stay there for the top prize."
            : own.Rank <= up ? $"Hold your place and you move up!\nTo place {aim}:"
            : own.Rank > stay ? $"The last ones move down.\nTo place {aim}, which is safe:"
            : isHighest ? $"{HighestOfAll}\nTo place {aim}:"
            : $"The top {up} move up.\nTo place {aim}:";
        var above = League.getCurrentLeagueInfo!.Records.FirstOrDefault(row => row.Rank == aim);
        way.SetActive(above != null);
        if (above == null) return;
        (way.Most, way.Text) = ((float)above.Score, $"{own.Score:0}/{above.Score:0} {{medal}}");
        way.RunTo((float)own.Score, SecondsToFill);
    }
}
