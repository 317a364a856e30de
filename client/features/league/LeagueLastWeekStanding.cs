using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="last">The player's division as last week has left it.</param>
/// <param name="current">Where he plays now.</param>
public sealed class LeagueLastWeekProperties(UserLeagueRecordsReply last, UserLeagueRecordsReply current) : WindowProperties
{
    public UserLeagueRecordsReply lastWeekUserLeagueRecords { get; } = last;
    public UserLeagueRecordsReply currentWeekLeagueRecords { get; } = current;
}

/// <summary>
/// A league week is over: first its table, then where the player goes from there, and what his place has won. The prize waits until he takes it.
/// </summary>
public sealed partial class LeagueLastWeekStanding : AWindowController<LeagueLastWeekProperties>, IAnswersEscape
{
    private UserLeagueRecord last = new(), now = new();
    private bool isSeen;

    private static LeagueApiFetch League => LeagueApiFetch.Instance!;

    private Leagues mLastLeague => (Leagues)last.LeagueTier;
    private Division mLastDivision => (Division)last.LeagueDivision;
    private Leagues mCurrentLeague => (Leagues)now.LeagueTier;
    private Division mCurrentDivision => (Division)now.LeagueDivision;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        if (isSeen)
        {
            _ = LeaveWhatHasCome();
            return;
        }
        isSeen = true;
        (last, now) = (Properties!.lastWeekUserLeagueRecords.UserRecords[0], Properties.currentWeekLeagueRecords.UserRecords[0]);
        Turn(lastLeaguePanel);
        logo.SetLeagueLogo(mLastLeague, mLastDivision);
        leagueName.Text = LeagueNames.Title(mLastLeague, mLastDivision);
        result.Text = $"YOUR PLACE: {last.Rank}";
        room.Tone = LeagueNames.GetLeaguePanelColor(mLastLeague);
        table.PopulateLeagueRankingData(Properties.lastWeekUserLeagueRecords);
        table.ScrollToPosition((int)last.Rank);
        if (UserSession.Instance.Captain is { } legend) captain.LoadCharacter(legend, then: () => Greet(captain.GetCharacter!.Object.Get<Habits>()!));
    }

    /// <summary>He knows already how it has ended.</summary>
    private void Greet(Habits legend)
    {
        var way = (mCurrentLeague, mCurrentDivision).CompareTo((mLastLeague, mLastDivision));
        if (way > 0) legend.Do("Celebrate");
        else if (way < 0) legend.Only("Reaction_Negative_Disappointed");
        else legend.Greet();
    }

    protected override void WhileHiding()
    {
        isSeen = false;
        captain.UnloadCharacter();
    }

    /// <summary>One page after the other; a prize that he doesn't take now waits for him.</summary>
    public void OnEscape()
    {
        if (lastLeaguePanel.ActiveSelf) OpenPromotionDemotionPanel();
        else if (leagueDivisionPromotionDemotion.ActiveSelf) OpenReward();
        else if (!leagueSystemRewardController.IsClaiming)
        {
            League.PutOff();
            UI_Close();
        }
    }

    private void Turn(Widget page)
    {
        foreach (var each in new[] { lastLeaguePanel, leagueDivisionPromotionDemotion, leagueSystemRewardController }) each.SetActive(each == page);
    }

    private void OpenPromotionDemotionPanel()
    {
        Turn(leagueDivisionPromotionDemotion);
        leagueDivisionPromotionDemotion.ShowPromotionDemotionPanel(mLastLeague, mLastDivision, mCurrentLeague, mCurrentDivision);
    }

    private void OpenReward()
    {
        if (League.GetRewardDataForRank((int)last.Rank) is not { } reward)
        {
            // Where nothing was won there is nothing to wait for.
            League.RememberWeek();
            UI_Close();
            return;
        }
        Turn(leagueSystemRewardController);
        room.Tone = LeagueNames.GetLeaguePanelColor(mCurrentLeague);
        leagueSystemRewardController.SetRewardView(reward, mCurrentLeague, mCurrentDivision, mLastLeague, mLastDivision, (int)last.Rank);
    }

    /// <summary>The line was cut when he claimed, and his prize has come by itself.</summary>
    private async Task LeaveWhatHasCome()
    {
        // He was called away while his prize flew home.
        if (Properties!.lastWeekUserLeagueRecords.IsLastRewardClaimed) this.After(0, UI_Close);
        else if (leagueSystemRewardController.ActiveSelf && await League.GetLastLeagueInfo() is { IsLastRewardClaimed: true } && !HasTurnedAway
            && leagueSystemRewardController.ActiveSelf)
            OnRewardClaimed();
    }

    private void OnRewardClaimed()
    {
        Properties!.lastWeekUserLeagueRecords.IsLastRewardClaimed = true;
        UI_Close();
    }
}
