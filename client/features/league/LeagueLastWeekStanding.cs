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

/// <summary>A league week is over: first its table, then where the player goes from there, and what his place has won. The prize waits until he takes it.</summary>
public sealed partial class LeagueLastWeekStanding : AWindowController<LeagueLastWeekProperties>, IAnswersEscape
{
    private const float SecondsOfBlend = 2.5f;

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
        if (isSeen) return;
        isSeen = true;
        (last, now) = (Properties!.lastWeekUserLeagueRecords.UserRecords[0], Properties.currentWeekLeagueRecords.UserRecords[0]);
        Turn(lastLeaguePanel);
        logo.SetLeagueLogo(mLastLeague, mLastDivision);
        leagueName.Text = LeagueNames.Title(mLastLeague, mLastDivision);
        room.Tone = LeagueNames.Tone(mLastLeague);
        table.PopulateLeagueRankingData(Properties.lastWeekUserLeagueRecords);
        table.ScrollToPosition((int)last.Rank);
    }

    protected override void WhileHiding()
    {
        isSeen = false;
    }

    /// <summary>One page after the other; a prize that he doesn't take now waits for him.</summary>
    public void OnEscape()
    {
        if (lastLeaguePanel.ActiveSelf) ShowChange();
        else if (change.ActiveSelf) ShowPrize();
        else if (claimButton.IsEnabled)
        {
            League.PutOff();
            UI_Close();
        }
    }

    private void Turn(Widget page)
    {
        foreach (var each in new[] { lastLeaguePanel, change, prize }) each.SetActive(each == page);
    }

    /// <summary>From the old badge to the new one.</summary>
    private void ShowChange()
    {
        Turn(change);
        var way = (now.LeagueTier, now.LeagueDivision).CompareTo((last.LeagueTier, last.LeagueDivision));
        oldLogo.SetLeagueLogo(mLastLeague, mLastDivision);
        oldName.Text = LeagueNames.Title(mLastLeague, mLastDivision);
        newLogo.SetLeagueLogo(mCurrentLeague, mCurrentDivision);
        newName.Text = LeagueNames.Title(mCurrentLeague, mCurrentDivision);
        headline.OrNull()?.Destroy();
        headline = new Cheer(change, way > 0 ? mCurrentLeague != mLastLeague ? "PROMOTED TO NEXT LEAGUE" : "PROMOTED TO NEXT DIVISION" : way < 0 ? "DEMOTED TO PREVIOUS DIVISION" : "STAY IN DIVISION", 84) { Place = Place.Top(10) };
        headline.Jump();
        var steps = way > 0 ? DivisionsUp() : 0;
        outcome.Text = $"{(way > 0 ? "PROMOTED TO" : way < 0 ? "DEMOTED TO" : "RETAIN TO")} {mCurrentLeague.ToString().ToUpperInvariant()} LEAGUE{LeagueNames.Numeral(mCurrentDivision)}{(steps > 1 ? $", {steps} DIVISIONS AT ONCE" : "")}";
        oldLogo.Opacity = 0.55f;
        arrow.ComeFrom(-120, 0);
        newLogo.Scale = 0;
        newLogo.ScaleTo(1, Theme.Current.Motion["pop"].Seconds).With(Eases.BackOut).After(0.5f);
        ladder.SetProgress(mCurrentLeague, mCurrentDivision, mLastLeague);
        // The room takes the colour of the new league while he looks.
        if (mCurrentLeague != mLastLeague) this.After(SecondsOfBlend / 2, () => room.Tone = LeagueNames.Tone(mCurrentLeague));
        if (way <= 0) return;
        new Confetti(change, 120);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.EpicCharacterUnlock);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
    }

    /// <summary>The best of a division climb faster.</summary>
    private int DivisionsUp()
    {
        var up = (int)mCurrentDivision - (int)mLastDivision;
        for (var league = mLastLeague; league < mCurrentLeague; league++) up += (int)League.TopDivisionOf(league);
        return up;
    }

    private void ShowPrize()
    {
        if (League.GetRewardDataForRank((int)last.Rank) is not { } reward)
        {
            // Where nothing was won there is nothing to wait for.
            League.RememberWeek();
            UI_Close();
            return;
        }
        Turn(prize);
        // The words tell what is over, the badge what he wears from now on.
        prizeLogo.SetLeagueLogo(mCurrentLeague, mCurrentDivision);
        medal.Text = last.Rank <= 3 ? $"{{medal}} {last.Rank}" : "";
        prizeLeague.Text = LeagueNames.Title(mLastLeague, mLastDivision);
        rankText.Text = $"YOU PLACED {last.Rank}{LeagueNames.Ending(last.Rank)} ON THE DIVISION LEADERBOARD";
        while (rewards.Children.Count > 0) rewards.Children[^1].Destroy();
        if (reward.coins > 0) new RewardTile(rewards, ExtraUtils.GetCoinRewardIcon(reward.coins), Numbers.Grouped(reward.coins), Role.Mango);
        if (reward.gems > 0) new RewardTile(rewards, ExtraUtils.GetGemRewardIcon(reward.gems), Numbers.Grouped(reward.gems), Role.Mint);
        if (reward is { chestIcon: not "", chestName: not "" }) new RewardPicture(rewards, reward.chestIcon, reward.chestName, ToneOfKit(reward.chestIcon));
        foreach (var tile in rewards.Children) ((Widget)tile).Punch(1.2f, 0.5f);
        claimButton.IsEnabled = true;
        if (last.Rank <= 3) new Confetti(prize, 160);
    }

    /// <summary>Each family of kits has its colour.</summary>
    private static Role ToneOfKit(string icon) =>
        icon.Contains("classic") ? Role.Sky : icon.Contains("super") ? Role.Leaf : icon.Contains("elite") ? Role.Violet : icon.Contains("legend") ? Role.Mango : Role.Rare;

    /// <summary>Without an answer the player may try again, or come back another time.</summary>
    private async Task Claim()
    {
        claimButton.IsEnabled = false;
        var gains = await UserSession.Instance.ClaimLeagueReward();
        if (IsDestroyed) return;
        claimButton.IsEnabled = true;
        if (gains == null) return;
        Properties!.lastWeekUserLeagueRecords.IsLastRewardClaimed = true;
        UI_Close();
        Showcase.Open(gains);
    }
}
