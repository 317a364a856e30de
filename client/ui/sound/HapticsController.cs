using Quorvale.Engine;

namespace Quorvale;

/// <summary>The strong moments of play, where a device that can shake would shake.</summary>
public enum HapticsEvent
{
    None = -1, BattingTutorialOnCrossHairConnectStep, BattingAbilityActivation, BattingPerfectShot, BattingSix, BattingOutScenario, BattingFreeHit,
    BowlingBowledOut, BowlingNoBall, BowlingCatchOrRunOut, Matchmaking, TossVictory, BowlingMaxPull, BowlingAbilityActivation, TutorialHaptics,
    BattingGoodShot, MissTheShot, OnCrosshairLock,
}

/// <summary>A desktop has nothing that shakes, so a line in the log takes its place.</summary>
public static class HapticsController
{
    public static void Vibrate(int milliseconds, int amplitude)
    {
        if (SettingData.Instance.isHaptic) Log.Info($"Vibrate {milliseconds} ms at {amplitude}");
    }

    public static void CallOneShotHaptics(HapticsEvent hapticsEvent)
    {
        if (hapticsEvent != HapticsEvent.None && SettingData.Instance.isHaptic) Log.Info($"CallOneShotHaptics={hapticsEvent}");
    }
}
