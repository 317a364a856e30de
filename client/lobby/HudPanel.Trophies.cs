using Api;
using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale;

// Trophies, and the badges that they earn.
public sealed partial class HudPanel
{
    private const string Trophies = "Trophies";

    /// <summary>A match has been counted since the player last looked.</summary>
    public const string BounceTrophies = "BounceTrophies";

    private const float LongestPause = 2.5f;
    private const int MostCups = 15;
    private const float UntilNextNews = 0.8f;

    private bool isClaimingBadge, hasSeenRoad;

    private static TrophyHolder Road => DataContainer.Instance.trophyHolder;

    private void SetTrophyCount(Observable<int> _, int before, int now)
    {
        ShowRank();
        if (Properties != null && Object.IsActive) RunTrophies();
    }

    private void ShowRank()
    {
        trophy.Rank = Road.GetCurrentTrophyBadgeName().ToUpperInvariant();
        trophy.RankColour = TrophyHolder.OnDark(Road.GetCurrentBadge());
        trophy.Badge = Road.GetCurrentTrophyBadge();
        trophy.Waiting = Doors.IsOpen(UIWindowName.TrophyRoadWindow) ? Road.UnclaimedRewards : 0;
        // It swells until he has been there once.
        trophyBounce.IsEnabled = trophy.Waiting > 0 && !hasSeenRoad;
    }

    private void RunTrophies()
    {
        if (!Preferences.Has(Trophies)) Preferences.Set(Trophies, Me.Trophy);
        var (seen, now) = (Preferences.GetInt(Trophies), Me.Trophy);
        if (seen == now)
        {
            if (trophy.Trophies == 0) trophy.Trophies = now;
            if (Preferences.GetInt(BounceTrophies) == 1) trophy.Punch(1.3f, 0.5f);
            Preferences.Set(BounceTrophies, 0);
            // The lobby may still have something to say itself.
            this.After(0.1f, () => _ = CheckForBadgeAnimation());
            return;
        }
        // Whoever has earned a badge sees it before he goes on.
        if (now > seen && IsLobbyInFront && NewBadges.Any()) HoldOn();
        trophy.CancelTweens();
        trophy.Trophies = seen;
        Preferences.Set(Trophies, now);
        if (now < seen) Drop(trophyLoss, trophy, $"-{seen - now} {{cup}}");
        else if (Properties!.flyPos.OrNull() is { } from) trophyFlight.AddStars(from.Middle, trophy, Math.Min(now - seen, MostCups));
        trophy.Tween(1, t => trophy.Trophies = (int)(seen + (now - seen) * t)).After(0.2f).Then(() =>
        {
            trophy.Punch(1.3f, 0.5f);
            _ = CheckForBadgeAnimation();
        });
    }

    private void HoldOn()
    {
        pause.SetActive(true);
        this.After(LongestPause, () => pause.SetActive(false));
    }

    /// <summary>One message at a time: this one waits for its answer first.</summary>
    public static bool IsSomethingTold => PopupManager.Instance.IsPopupEnabled || IsOpen(nameof(CoinRewardPopup))
        || IsOpen(nameof(SettingWindowV2)) || IsOpen(nameof(BadgeRewardScreen));

    private static bool IsOpen(string panel) => UIFrame.Instance?.IsPanelOpen(panel) == true;

    /// <summary>Reached, and not seen yet; the lowest first.</summary>
    public static IEnumerable<TrophiesMilestonesData> NewBadges =>
        Road.trophyBadgesList.Where(static each => TrophyHolder.IsReady(each) || each.Trophy <= Me.MaxTrophy && Announcements.OwesBadge(each))
        .OrderBy(static each => each.Trophy);

    /// <summary>All badges that the player has reached and not received yet are his now, and everybody shall see it, once.</summary>
    private async Task CheckForBadgeAnimation()
    {
        if (isClaimingBadge || !IsLobbyInFront || UIFrame.Instance!.IsPanelOpen(nameof(BadgeRewardScreen))) return;
        if (IsSomethingTold)
        {
            this.After(UntilNextNews, () => _ = CheckForBadgeAnimation());
            return;
        }
        var reached = NewBadges.ToArray();
        if (reached.Length == 0)
        {
            if (await CheckForTourUnlock() is not { } tour) CheckForEventModeUnlockPopup();
            else if (!IsDestroyed && IsLobbyInFront) Doors.Open(UIWindowName.TourWindow, new TourWindowProperties(tour));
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
        pause.SetActive(false);
        if (badges.Count == 0 || IsDestroyed) return;
        ShowRank();
        var sum = Gain.Sum(gains);
        if (IsLobbyInFront)
            UIFrame.Instance!.ShowPanel(nameof(BadgeRewardScreen), new BadgeRewardProperties(badges, sum, trophy, () => BadgeAnimationClose(badges, sum)));
    }

    private void BadgeAnimationClose(List<TrophiesMilestonesData> badges, IReadOnlyList<Gain> gains)
    {
        badges.ForEach(Announcements.BadgeSeen);
        if (IsDestroyed) return;
        trophy.Punch(1.3f, 0.5f);
        // What cannot be counted is shown.
        Showcase.Open([.. gains.Where(static gain => gain.Type is not (RewardType.coins or RewardType.gems or RewardType.squdBadge))],
            then: () => _ = CheckForBadgeAnimation());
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
