using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale;

/// <summary>Trophies, the badge that they have earned, and what waits on their road.</summary>
public sealed class TrophyCounter
{
    public const string Key = "Trophies";

    /// <summary>A match has been counted since the player last looked.</summary>
    public const string BounceTrophies = "BounceTrophies";

    private const float LongestPause = 2.5f;
    private const int MostCups = 15;

    private readonly HudPanel panel;
    private readonly TrophyPlate plate;
    private readonly LossMark loss;
    private readonly AnimateStars flight;
    private readonly Breathing bounce;
    private readonly Widget pause;
    private readonly BadgeCeremony ceremony;
    private bool hasSeenRoad;

    public TrophyCounter(HudPanel panel, TrophyPlate plate)
    {
        (this.panel, this.plate, loss, ceremony) = (panel, plate, new LossMark(panel.Root), new BadgeCeremony(panel, this));
        bounce = plate.Add<Breathing>();
        flight = new Widget(panel.Root, "flying trophies") { Place = Place.Fill() }.Add<AnimateStars>(static flight =>
            (flight.animatedCoinTemplate, flight.maxCoins) = (static parent => new Icon(parent, "cup", 72), MostCups));
        pause = new Widget(panel.Root, "pause") { Place = Place.Fill(), CatchesPointer = true };
        GoOn();
    }

    private static TrophyHolder Road => DataContainer.Instance.trophyHolder;

    public Widget Plate => plate;

    public void ShowRank()
    {
        plate.Rank = Road.GetCurrentTrophyBadgeName().ToUpperInvariant();
        plate.RankColour = TrophyHolder.OnDark(Road.GetCurrentBadge());
        plate.Badge = Road.GetCurrentTrophyBadge();
        plate.Waiting = Doors.IsOpen(UIWindowName.TrophyRoadWindow) ? Road.UnclaimedRewards : 0;
        // It swells until he has been there once.
        bounce.IsEnabled = plate.Waiting > 0 && !hasSeenRoad;
    }

    public void Count()
    {
        var now = UserSession.Instance.Trophy;
        if (!Preferences.Has(Key)) Preferences.Set(Key, now);
        var seen = Preferences.GetInt(Key);
        if (seen == now)
        {
            if (plate.Trophies == 0) plate.Trophies = now;
            if (Preferences.GetInt(BounceTrophies) == 1) plate.Punch(1.3f, 0.5f);
            Preferences.Set(BounceTrophies, 0);
            // The lobby may still have something to say itself.
            panel.After(0.1f, ceremony.Begin);
            return;
        }
        // Whoever has earned a badge sees it before he goes on.
        if (now > seen && HudPanel.IsLobbyInFront && BadgeCeremony.NewBadges.Any()) HoldOn();
        plate.CancelTweens();
        plate.Trophies = seen;
        Preferences.Set(Key, now);
        if (now < seen) loss.Fall(plate, $"-{seen - now} {{cup}}");
        else if (panel.Asked!.flyPos.OrNull() is { } from) flight.AddStars(from.Middle, plate, Math.Min(now - seen, MostCups));
        plate.Tween(1, t => plate.Trophies = (int)(seen + (now - seen) * t)).After(0.2f).Then(() =>
        {
            plate.Punch(1.3f, 0.5f);
            ceremony.Begin();
        });
    }

    private void HoldOn()
    {
        pause.SetActive(true);
        panel.After(LongestPause, GoOn);
    }

    /// <summary>Nobody has to wait any longer.</summary>
    public void GoOn() => pause.SetActive(false);

    /// <summary>The tours are a part of the same road: from there it leads nowhere.</summary>
    public void OnClickTrophyBtn()
    {
        if (UIFrame.Instance?.GetCurrentWindow()?.ScreenId is nameof(TourWindow) or nameof(UIWindowName.TrophyRoadWindow)) return;
        hasSeenRoad = true;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
        Doors.Open(UIWindowName.TrophyRoadWindow);
    }
}
