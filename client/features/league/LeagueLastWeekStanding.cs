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

/// <summary>A league week is over: first its table, then where the player goes from there, and what his place has won.</summary>
public sealed partial class LeagueLastWeekStanding : AWindowController<LeagueLastWeekProperties>
{
    private UserLeagueRecord last = new(), now = new();
    private bool isSeen;

    private static LeagueApiFetch League => LeagueApiFetch.Instance!;

    protected override void OnPropertiesSet()
    {
        if (isSeen) return;
        isSeen = true;
        (last, now) = (Properties!.lastWeekUserLeagueRecords.UserRecords[0], Properties.currentWeekLeagueRecords.UserRecords[0]);
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        lastLeaguePanel.SetActive(true);
        outcome.SetActive(false);
        Paint((Leagues)last.LeagueTier, (Division)last.LeagueDivision);
        table.Populate(Properties.lastWeekUserLeagueRecords);
        table.ScrollToRank((int)last.Rank);
    }

    protected override void WhileHiding()
    {
        isSeen = false;
        GlobalEvents.DispatchLeagueLastWeekStandingClosed();
    }

    /// <summary>From the old badge to the new one.</summary>
    private void OnTapToContinueButtonClicked()
    {
        lastLeaguePanel.SetActive(false);
        outcome.SetActive(true);
        var way = (now.LeagueTier, now.LeagueDivision).CompareTo((last.LeagueTier, last.LeagueDivision));
        var (league, division) = ((Leagues)now.LeagueTier, (Division)now.LeagueDivision);
        headline.OrNull()?.Destroy();
        headline = new Cheer(outcome, way > 0 ? now.LeagueTier > last.LeagueTier ? "NEW LEAGUE!" : "PROMOTED!" : way < 0 ? "DOWN BUT NOT OUT" : "STILL IN IT", 120) { Place = Place.Top(20) };
        headline.Jump();
        Paint(league, division);
        newLogo.SetLeagueLogo(league, division);
        newName.Text = LeagueNames.Title(league, division);
        newLogo.Scale = 0;
        newLogo.ScaleTo(1, Theme.Current.Motion["pop"].Seconds).With(Eases.BackOut).After(0.4f);
        rankText.Text = $"YOU PLACED {last.Rank}{Ending(last.Rank)} ON THE DIVISION LEADERBOARD";
        if (way > 0) HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
        ShowRewards(League.GetRewardDataForRank((int)last.Rank));
    }

    private void ShowRewards(RewardDataLeagueAndLeaderboard? reward)
    {
        while (rewards.Children.Count > 0) rewards.Children[^1].Destroy();
        if (reward is { coins: > 0 }) new RewardTile(rewards, "coin", Numbers.Grouped(reward.coins), Role.Mango);
        if (reward is { gems: > 0 }) new RewardTile(rewards, "gem", Numbers.Grouped(reward.gems), Role.Mint);
        if (reward is { chestIcon: not "", chestName: not "" }) new GearTile(rewards, "bag", Role.Violet, reward.chestName) { Picture = reward.chestIcon, TakesInput = false };
        claimButton.Text = rewards.Children.Count > 0 ? "CLAIM" : "CONTINUE";
        claimButton.Role = rewards.Children.Count > 0 ? Role.Gain : Role.Primary;
        claimButton.IsEnabled = true;
    }

    private void RewardClaimed()
    {
        if (rewards.Children.Count > 0) _ = Claim();
        else
        {
            // Where nothing was won there is nothing to wait for.
            League.RememberWeek();
            UI_Close();
        }
    }

    /// <summary>Without an answer the player may try again, or come back another time.</summary>
    private async Task Claim()
    {
        claimButton.IsEnabled = false;
        var gains = await UserSession.Instance.ClaimLeagueReward();
        if (IsDestroyed) return;
        claimButton.IsEnabled = true;
        if (gains == null)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, InternetChecker.connected ? "PLEASE TRY AGAIN AFTER SOMETIME" : "CHECK INTERNET CONNECTION");
            return;
        }
        Properties!.lastWeekUserLeagueRecords.IsLastRewardClaimed = true;
        UI_Close();
        Showcase.Open(gains);
    }

    private void Paint(Leagues league, Division division)
    {
        logo.SetLeagueLogo(league, division);
        leagueName.Text = LeagueNames.Title(league, division);
        room.Tone = LeagueNames.Tone(league);
    }

    private static string Ending(long rank) => (rank % 100 is >= 11 and <= 13 ? 0 : rank % 10) switch { 1 => "ST", 2 => "ND", 3 => "RD", _ => "TH" };
}
