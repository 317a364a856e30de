using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The way to the league, under the badge that the player has in it. Whoever points at it reads how he stands among all players.</summary>
public sealed class LeagueTile : LobbyTile
{
    private (Leagues League, Division Division) standing = (Leagues.Beginner, Division.One);
    private string amongAll = "";

    public LeagueTile(SceneObject parent) : base(parent, "podium", "LEAGUE") => Add<Explains>(about =>
        (about.Arrow, about.Words) = (VanishingPopupItemTypes.ArrowRight, () => $"Your place this week, among players like you.\nThe best move up a league.{amongAll}"));

    protected override object? Appearance => (base.Appearance, standing);

    /// <summary>How many places the player has moved since he was here last. Without an answer the old word stays.</summary>
    public async Task FetchLeagueUserRank()
    {
        if (LeagueApiFetch.Instance is not { } fetch || await fetch.GetCurrentLeagueInfo() is not { UserRecords: [{ } mine, ..] } || IsDestroyed) return;
        ShowNews();
        fetch.ShowLastLeague();
        var (rank, before) = ((int)mine.Rank, Preferences.GetInt(Constants.PlayerPrefNames.LeagueRankChangeBy));
        Flag = "";
        if (rank <= 0) return;
        Preferences.Set(Constants.PlayerPrefNames.LeagueRankChangeBy, rank);
        if (await LeagueApiFetch.HasTablePrize() && !IsDestroyed)
        {
            (Flag, FlagRole) = ("PRIZE", Role.Gain);
            return;
        }
        // Nobody has fallen in a week in which he has not played yet.
        if (before <= 0 || before == rank || mine.Score <= 0) return;
        (Flag, FlagRole) = rank < before ? ($"UP {before - rank}", Role.Gain) : ($"DOWN {rank - before}", Role.Danger);
    }

    protected override void Open() => Go(UIController.UIWindowName.LeagueRankingControllerWindow, SignalHolderForLobbyPanel.eOnLeaderboardClick);

    /// <summary>Whoever has not played in one yet begins in the lowest.</summary>
    protected override void ShowNews() => Show(ref standing, LeagueApiFetch.Instance?.getCurrentLeagueInfo is { UserRecords: [{ } mine, ..] }
        ? ((Leagues)mine.LeagueTier, (Division)mine.LeagueDivision) : (Leagues.Beginner, Division.One));

    protected override void HoverChanged(bool isOver)
    {
        base.HoverChanged(isOver);
        if (isOver) _ = FetchLbUserRank();
    }

    protected override void PaintPicture(Pen pen, float x, float y, float size, Tone? tone) =>
        LeagueLogoController.Paint(pen, SKRect.Create(x - size * 0.56f, y - size * 0.56f, size * 1.12f, size * 1.12f), standing.League, standing.Division);

    /// <summary>Without an answer he reads of the league only.</summary>
    private async Task FetchLbUserRank()
    {
        var board = DataContainer.Instance.leaderboardConfigHolder.GetCurrentLeaderboard;
        var own = board == null ? null : await NetworkService.ApiService.GetLeaderboardUserRankAsync(board.LeaderboardId);
        amongAll = own is { Rank: > 0 } ? $"\nAmong all players: place {own.Rank}{MoveAmongAll((int)own.Rank)}." : "";
    }

    /// <summary>Since he last looked at that table, which remembers the place.</summary>
    private static string MoveAmongAll(int rank)
    {
        var before = Preferences.GetInt(Constants.PlayerPrefNames.LbRankChangeBy);
        return before <= 0 || before == rank ? "" : before > rank ? $", {before - rank} up" : $", {rank - before} down";
    }
}
