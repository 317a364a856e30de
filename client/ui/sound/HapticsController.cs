/*
 * Turns a moment of play into one shake: the event's row in the table "haptics" gives length and
 * strength, and HapticsV2 plays them if the player's setting allows.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The strong moments of play, which one feels.</summary>
public enum HapticsEvent
{
    None = -1, BattingTutorialOnCrossHairConnectStep, BattingAbilityActivation, BattingPerfectShot, BattingSix, BattingOutScenario, BattingFreeHit,
    BowlingBowledOut, BowlingNoBall, BowlingCatchOrRunOut, Matchmaking, TossVictory, BowlingMaxPull, BowlingAbilityActivation, TutorialHaptics,
    BattingGoodShot, MissTheShot, OnCrosshairLock,
}

/// <summary>How long and how hard the device shakes, 1 to 255: assets/data/haptics.json.</summary>
public sealed record HapticsEventData(int Duration, int Amplitude);

public static class HapticsController
{
    public static void CallOneShotHaptics(HapticsEvent hapticsEvent)
    {
        // An event without a row ends here, with no shake and no log line.
        if (!Tables.Get<Dictionary<HapticsEvent, HapticsEventData>>("haptics").TryGetValue(hapticsEvent, out var data)) return;
        // Written before HapticsV2 looks at the setting, so it can appear though nothing shakes.
        Log.Info($"CallOneShotHaptics={hapticsEvent}");
        HapticsV2.Vibrate(data.Duration, data.Amplitude);
    }
}
