using Api;
using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale;

// Trophies, and the badges that they earn.
public sealed partial class HudPanel
{
    private const string Trophies = "Trophies";
    private const int MostCups = 15, TrophyRoad = 2;

    private bool isClaimingBadge;

    private static TrophyHolder Road => DataContainer.Instance.trophyHolder;

    private void SetTrophyCount(Observable<int> _, int before, int now)
    {
        ShowRank();
        if (Properties != null && Object.IsActive) RunTrophies();
    }

    private void ShowRank()
    {
        trophy.Rank = Road.GetCurrentTrophyBadgeName().ToUpperInvariant();
        trophy.Badge = Road.GetCurrentTrophyBadge();
        trophy.Waiting = Doors.IsOpen(UIWindowName.TrophyRoadWindow) ? Road.UnclaimedRewards : 0;
    }

    private void RunTrophies()
    {
        if (!Preferences.Has(Trophies)) Preferences.Set(Trophies, Me.Trophy);
        var (seen, now) = (Preferences.GetInt(Trophies), Me.Trophy);
        if (seen == now)
        {
            if (trophy.Trophies == 0) trophy.Trophies = now;
            _ = CheckForBadge();
            return;
        }
        trophy.CancelTweens();
        trophy.Trophies = seen;
        Preferences.Set(Trophies, now);
        if (now < seen) Drop(trophyLoss, trophy, $"-{seen - now} {{cup}}");
        else if (Properties!.flyPos.OrNull() is { } from) trophyFlight.AddStars(from.Middle, trophy, Math.Min(now - seen, MostCups));
        trophy.Tween(1, t => trophy.Trophies = (int)(seen + (now - seen) * t)).After(0.2f).Then(() =>
        {
            trophy.Punch(1.3f, 0.5f);
            _ = CheckForBadge();
        });
    }

    /// <summary>The lowest badge that the player has reached and not received yet is his now, and everybody shall see it.</summary>
    private async Task CheckForBadge()
    {
        if (isClaimingBadge || !IsLobbyInFront || UIFrame.Instance!.IsPanelOpen(nameof(BadgeRewardScreen))) return;
        var reached = Road.trophyBadgesList.Find(static each => each.Trophy <= Me.MaxTrophy && !Me.TrophyClaimedLevel.Contains((int)each.Trophy));
        if (reached == null)
        {
            CheckForEventModeUnlock();
            return;
        }
        isClaimingBadge = true;
        var reply = await Me.ClaimProgressRewards(TrophyRoad, (int)reached.Trophy);
        isClaimingBadge = false;
        // Without an answer it waits for the next visit.
        if (reply == null || IsDestroyed) return;
        if (!Me.TrophyClaimedLevel.Contains((int)reached.Trophy)) Me.TrophyClaimedLevel.Add((int)reached.Trophy);
        ShowRank();
        if (IsLobbyInFront) UIFrame.Instance!.ShowPanel(nameof(BadgeRewardScreen), new BadgeRewardProperties(reached, reply, trophy, () => OnBadgeClosed(reply)));
        else CountUp();
    }

    private void OnBadgeClosed(ClaimRewardReply reply)
    {
        if (IsDestroyed) return;
        trophy.Punch(1.3f, 0.5f);
        CountUp();
        // What cannot be counted is shown.
        if (reply.Characters.Count + reply.Costumes.Count + reply.Gears.Count > 0)
            UIFrame.Instance!.OpenWindow(UIWindowName.KitRewardWindow, new KitRewardWindowProperties(ChestHolder.GetGlobalRespAcademy(reply), null));
        else _ = CheckForBadge();
    }

    /// <summary>The reward is in the player's record already; now the counters hear of it.</summary>
    private static void CountUp() => (Me.Coins, Me.Gems) = (Me.Coins, Me.Gems);

    /// <summary>Told once, as soon as the player has won enough for the events.</summary>
    private static void CheckForEventModeUnlock()
    {
        if (!IsLobbyInFront || !Doors.IsOpen(UIWindowName.EventModeSelectionWindow) || Preferences.GetInt(Constants.PlayerPrefNames.EventModeDialogBoxShown) != 0) return;
        var required = DataContainer.Instance.GetConfigValue("event", "trophy", -1);
        if (required < 0 || Me.MaxTrophy < required) return;
        PopupManager.Instance.ShowSingleButtonPopup("New rules, new prizes, every week.", "LET'S GO", static () =>
        {
            Preferences.Set(Constants.PlayerPrefNames.EventModeDialogBoxShown, 1);
            Signals.Get<LobbyPanelSignals>().Dispatch((int)SignalHolderForLobbyPanel.eOnEventModeUnlockPopupClick);
            Doors.Open(UIWindowName.EventModeSelectionWindow);
        }, "EVENTS ARE OPEN!", "event");
    }
}
