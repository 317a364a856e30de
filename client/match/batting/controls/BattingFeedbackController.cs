using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>Tells the batter in one short line what went wrong with his stroke, or right.</summary>
public sealed class BattingFeedbackController : Component
{
    private const string
        ReleaseBeforeBowlerThrow = "HOLD <color=#FFFF00>YELLOW STICK</color>, RELEASE AFTER THE BOWLER BOWLS",
        PlayWithoutOverlap = "GOOD TIMING, <color=#40D5F5>OVERLAP</color> THE <color=red>RED TARGET</color> TO HIT WITH POWER",
        IncorrectBatsmanPos = "INCORRECT BATSMAN POSTION FOR THIS SHOT",
        ScopeNotActivated = "SCOPE NOT ACTIVATED",
        Edge = "<color=#FFFF00>LOW POWER</color>. MOVE SCOPE CLOSER TO <color=red>RED TARGET</color>";

    private PhysicsSceneManager match = null!;
    private Tween? pending;

    private bool IsSwipe => match.Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit;

    public void InitBattingFeedbackController(PhysicsSceneManager sceneManager) => match = sceneManager;

    /// <summary>The player let go before the bowler did.</summary>
    public void ShowFeedbackOnTryToHitBeforeBallThrow()
    {
        if (IsSwipe)
        {
            Show(false, "WAIT TILL THE BOWLER RELEASES THE BALL", 1.5f);
            return;
        }
        Show(false, ReleaseBeforeBowlerThrow, 1.5f);
        match.Announcer.Say(CommentarySounds.Commentary_Tutorial_HoldControl_Short);
    }

    public void ShowAutoLockFeedBackText(bool on) => Show(true, on ? "AUTO-LOCK ON" : "AUTO-LOCK OFF", 0);

    /// <param name="wasScopeUsed">The player has touched the scope in this ball.</param>
    /// <param name="wasOff">The ball was outside the scope when he hit.</param>
    public void ShowFeedbackAfterBallDelivered(BatsmanOutput output, bool wasScopeUsed, bool wasOff)
    {
        if (!wasScopeUsed)
        {
            var isHitBySwipe = IsSwipe && output.IsHit();
            Show(false, isHitBySwipe ? "<color=red>0% POWER!</color> " + ScopeNotActivated : ScopeNotActivated, isHitBySwipe ? 2.5f : 2);
            return;
        }
        switch (output)
        {
            case <= BatsmanOutput.eAverageShot when wasOff: Show(false, PlayWithoutOverlap, 2.5f); break;
            case BatsmanOutput.ePerfectShot: Show(true, "PERFECT", 0, delay: 1); break;
            case BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge: Show(false, Edge, 3); break;
            case BatsmanOutput.eOutOfScope when Preferences.GetInt(Constants.PlayerPrefNames.OutOfScopeFeatureStatus, 1) == 1: Show(false, PlayWithoutOverlap, 2.5f); break;
            case BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos: Show(false, IncorrectBatsmanPos, 2); break;
            case BatsmanOutput.eEarlyMiss: Show(false, WhenMissed("EARLY", wasOff), 2.2f); break;
            case BatsmanOutput.eLateMiss: Show(false, WhenMissed("LATE", wasOff), 2); break;
            case BatsmanOutput.eNoShotPlayed:
                Show(false, IsSwipe ? "SWIPE AT THE RIGHT TIME TO HIT THE SHOT" : "RELEASE THE <color=yellow>YELLOW STICK</color> TO HIT THE SHOT", 2);
                break;
        }
    }

    private string WhenMissed(string when, bool wasOff)
    {
        if (wasOff) return $"<color=red>TOO {when}</color>, {(IsSwipe ? "OVERLAP" : "<color=#40D5F5>OVERLAP</color>")} WITH THE <color=red>RED TARGET</color> FIRST";
        if (match.StrokeTiming.mIsPerfectTimeZoneOnPitchOn) return $"PLAYED <color=red>{when}</color>. {(IsSwipe ? "SWIPE" : "RELEASE")} WHEN BALL IS IN <color=#4CE070>GREEN ZONE</color>";
        return $"YOU {(IsSwipe ? "SWIPED" : "RELEASED")} TOO <color=red>{when}</color>";
    }

    /// <summary>A line that still waits gives way to the new one.</summary>
    private void Show(bool isPraise, string text, float seconds, float delay = 0)
    {
        pending?.Cancel();
        pending = null;
        var line = match.mGamePlayUIController.Feedback;
        if (delay <= 0) line.FeedBackText(isPraise, text, seconds);
        else pending = this.After(delay, () => line.FeedBackText(isPraise, text, seconds)).InRealTime();
    }
}
