using Api;
using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale;

/// <summary>The badges that trophies have earned, each shown once; then what else they have opened.</summary>
public sealed class BadgeCeremony(HudPanel panel, TrophyCounter trophies)
{
    private const float UntilNextNews = 0.8f;

    private bool isClaimingBadge;

    private static UserSession Me => UserSession.Instance;

    /// <summary>Reached, and not seen yet; the lowest first.</summary>
    public static IEnumerable<TrophiesMilestonesData> NewBadges =>
        DataContainer.Instance.trophyHolder.trophyBadgesList.Where(static each => TrophyHolder.IsReady(each) || each.Trophy <= Me.MaxTrophy && Announcements.OwesBadge(each))
        .OrderBy(static each => each.Trophy);

    public void Begin() => _ = CheckForBadgeAnimation();

    /// <summary>All badges that the player has reached and not received yet are his now, and everybody shall see it, once.</summary>
    private async Task CheckForBadgeAnimation()
    {
        if (isClaimingBadge || !HudPanel.IsLobbyInFront || UIFrame.Instance!.IsPanelOpen(nameof(BadgeRewardScreen))) return;
        if (HudPanel.IsSomethingTold)
        {
            panel.After(UntilNextNews, Begin);
            return;
        }
        var reached = NewBadges.ToArray();
        if (reached.Length == 0)
        {
            if (await CheckForTourUnlock() is not { } tour) CheckForEventModeUnlockPopup();
            else if (!panel.IsDestroyed && HudPanel.IsLobbyInFront) Doors.Open(UIWindowName.TourWindow, new TourWindowProperties(tour));
            return;
        }
        isClaimingBadge = true;
        var (badges, gains) = (new List<TrophiesMilestonesData>(), new List<Gain>());
        foreach (var each in reached)
        {
            // It may be his already: a new tour came with it, or the game has ended before he saw it.
            var won = TrophyHolder.IsClaimed(each) ? TrophyHolder.RewardsOf(each).Select(static gain => GainWords.Of(gain.Type, gain.Id, gain.Unit))
                .Where(static gain => gain.Type != RewardType.no_rewards)
                : await Me.Claims.ClaimStation(each);
            // Without an answer the rest waits for the next visit.
            if (won == null) break;
            badges.Add(each);
            gains.AddRange(won);
        }
        isClaimingBadge = false;
        trophies.GoOn();
        if (badges.Count == 0 || panel.IsDestroyed) return;
        trophies.ShowRank();
        var sum = Gain.Sum(gains);
        if (HudPanel.IsLobbyInFront)
            UIFrame.Instance!.ShowPanel(nameof(BadgeRewardScreen), new BadgeRewardProperties(badges, sum, trophies.Plate, () => BadgeAnimationClose(badges, sum)));
    }

    private void BadgeAnimationClose(List<TrophiesMilestonesData> badges, IReadOnlyList<Gain> gains)
    {
        badges.ForEach(Announcements.BadgeSeen);
        if (panel.IsDestroyed) return;
        trophies.Plate.Punch(1.3f, 0.5f);
        // What cannot be counted is shown.
        Showcase.Open([.. gains.Where(static gain => gain.Type is not (RewardType.coins or RewardType.gems or RewardType.squdBadge))],
            then: Begin);
    }

    /// <summary>Told once, as soon as the player has won enough for the events.</summary>
    private static void CheckForEventModeUnlockPopup()
    {
        if (UIFrame.Instance?.GetCurrentWindow() is not LobbyWindow { Offers.HasAsked: false } lobby || !Doors.IsOpen(UIWindowName.EventModeSelectionWindow)
            || Preferences.GetInt(Constants.PlayerPrefNames.EventModeDialogBoxShown) != 0)
            return;
        var required = DataContainer.Instance.GetConfigValue("event", "trophy", -1);
        if (required >= 0 && Me.MaxTrophy >= required) lobby.IntroduceEvents();
    }
}
