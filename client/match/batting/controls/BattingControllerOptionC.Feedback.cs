using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// What the player learns: when to hit, how the shot went, and why it failed.
public sealed partial class BattingControllerOptionC
{
    private const string ReleaseAfterBowler = "HOLD <color=#FFFF00>YELLOW STICK</color>, RELEASE AFTER THE BOWLER BOWLS",
        SwipeAfterBowler = "SWIPE WHERE YOU WANT TO HIT, AS SOON AS THE BALL ARRIVES",
        OverlapToHit = "GOOD TIMING, <color=#40D5F5>OVERLAP</color> THE <color=red>RED TARGET</color> TO HIT WITH POWER",
        WrongPlace = "INCORRECT BATSMAN POSTION FOR THIS SHOT", TooEarly = "YOU RELEASED TOO <color=red>EARLY</color>",
        EarlyWithoutOverlap = "<color=red>TOO EARLY</color>, <color=#40D5F5>OVERLAP</color> WITH THE <color=red>RED TARGET</color> FIRST",
        TooLate = "YOU RELEASED TOO <color=red>LATE</color>",
        LateWithoutOverlap = "<color=red>TOO LATE</color>, <color=#40D5F5>OVERLAP</color> WITH THE <color=red>RED TARGET</color> FIRST",
        NotActivated = "SCOPE NOT ACTIVATED", Edge = "<color=#FFFF00>LOW POWER</color>. MOVE SCOPE CLOSER TO <color=red>RED TARGET</color>",
        NotPlayed = "RELEASE THE <color=yellow>YELLOW STICK</color> TO HIT THE SHOT";

    /// <summary>Who has hardly played is told before each ball what to do.</summary>
    private bool IsNewcomer => match.MatchPlayed <= 3 && !match.IsTutorial;

    public void ShowTimingAssistRelatedEffect(bool on)
    {
        prompt.SetActive(on && scope.IsActive);
        prompt.Text = IsSwipe ? "SWIPE NOW" : "RELEASE NOW";
        prompt.At = scope.At + new Vector2(0, -170);
        scope.Tint = on ? Theme.Current[Role.Leaf].Light : SkiaSharp.SKColors.White;
    }

    public void UpdateTimingAssistEffect(bool on)
    {
        if (!on) match.UpdateGameTime(1);
        else if (isScopeHeld || IsSwipe)
        {
            ShowTimingAssistRelatedEffect(true);
            match.UpdateGameTime(0.2f);
        }
    }

    public void UpdateShotTimingUI(BatsmanHitTiming time, BatsmanOutput output, float ballZPos, bool batsmanInLine)
    {
        var word = time switch
        {
            BatsmanHitTiming.eEarlyTiming => "EARLY", BatsmanHitTiming.eLateTiming => "LATE", BatsmanHitTiming.ePerfectTiming => "PERFECT",
            BatsmanHitTiming.eGoodBeginningTiming or BatsmanHitTiming.eGoodEndTiming => "GOOD", _ => "AVERAGE",
        };
        ShowTimingAssistRelatedEffect(false);
        CheckForAutoAimAssistOnAfterNoOverlap();
        CountShot(time);
        // The stroke has moved the windows a little: the bar shows what was judged.
        var judged = match.mBatsmanManager.mTimingRange.GetTimingPercentage(ballZPos);
        timing.ShowWindows(judged);
        timing.Ball = output == BatsmanOutput.eNoShotPlayed ? 1 : judged[7];
        timing.Stop(word);
        var force = isOutOfScopeWhenShotHit ? 0 : GetFinalHorizontalForce();
        var strength = output.IsEdge() ? "MIN" : output.IsHit() ? PowerWord(force) : "MISSED";
        var isGood = output <= BatsmanOutput.eGoodShot;
        feedback.Show(strength, word, output switch
        {
            BatsmanOutput.eOutsideEdge => "OUTSIDE EDGE", BatsmanOutput.eInsideEdge => "INSIDE EDGE",
            _ when match.mPenaltyPercentage > 0 && output.IsHit() => FormattableString.Invariant($"-{match.mPenaltyPercentage:0.#}% POWER PENALTY"),
            _ => output.IsHit() ? "IN THE GAP" : "-",
        }, isGood);
        if (output.IsHit()) match.HudDisplayUpdate.ShowBattingShotFeedBackInHud(word, default, force);
        ShowFeedbackAfterBallDelivered(output);
        if (output == BatsmanOutput.eNoShotPlayed) Leave();
    }

    /// <summary>For the missions: whatever was neither early nor late was in time.</summary>
    private void CountShot(BatsmanHitTiming time)
    {
        var mine = match.scoreboard.myTeamStats;
        if (match.IsTutorial) return;
        if (time == BatsmanHitTiming.eEarlyTiming) mine.earlyShotCount++;
        else if (time == BatsmanHitTiming.eLateTiming) mine.lateShotCount++;
        else mine.perfectShotCount++;
    }

    private static string PowerWord(float force) => force >= 100 ? "MAX" : force <= 0 ? "NO" : FormattableString.Invariant($"{MathF.Round(force)}%");

    /// <summary>In the first matches the scope says itself when to let go.</summary>
    private void ShowWhenToHit(float ballZ)
    {
        var perfect = match.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        var now = isScopeHeld && ballZ < perfect.X && ballZ > perfect.Y;
        var helps = match.MatchPlayed <= 2 || facade.mCurrentSelectedClassType == BattingClass.eTimingMaster;
        if (helps && now != prompt.IsActive) ShowTimingAssistRelatedEffect(now);
    }

    private void ShowFeedbackOnTryToHitBeforeBallThrow()
    {
        if (IsSwipe) Say(false, "WAIT TILL THE BOWLER RELEASES THE BALL", 1.5f);
        else if (hasMovedScope) Say(false, ReleaseAfterBowler, 1.5f);
    }

    private void ShowFeedbackAfterBallDelivered(BatsmanOutput output)
    {
        if (!wasScopeUsed)
        {
            var isHitBySwipe = IsSwipe && output.IsHit();
            Say(false, isHitBySwipe ? "<color=red>0% POWER!</color> SCOPE NOT ACTIVATED" : NotActivated, isHitBySwipe ? 2.5f : 2);
            return;
        }
        var off = isOutOfScopeWhenShotHit;
        var (text, seconds) = output switch
        {
            BatsmanOutput.ePerfectShot when !off => ("PERFECT", 1.5f),
            <= BatsmanOutput.eAverageShot => (off ? OverlapToHit : "", 2.5f),
            BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge => (Edge, 3),
            BatsmanOutput.eOutOfScope => (OverlapToHit, 2.5f),
            BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos => (WrongPlace, 2),
            BatsmanOutput.eEarlyMiss => (off ? EarlyWithoutOverlap : IsSwipe ? "YOU SWIPED TOO <color=red>EARLY</color>" : TooEarly, 2.2f),
            BatsmanOutput.eLateMiss => (off ? LateWithoutOverlap : IsSwipe ? "YOU SWIPED TOO <color=red>LATE</color>" : TooLate, 2),
            _ => (IsSwipe ? "SWIPE AT THE RIGHT TIME TO HIT THE SHOT" : NotPlayed, 2f),
        };
        if (text.Length > 0) Say(output == BatsmanOutput.ePerfectShot && !off, text, seconds);
    }

    /// <summary>The power leaps out of the scope when bat and ball have met.</summary>
    private void ShowPowerThatFliesOff()
    {
        flying.SetActive(true);
        flying.Text = isOutOfScopeWhenShotHit ? "NO" : edgeZone > 0 ? "MIN" : PowerWord(GetFinalHorizontalForce());
        flying.At = scope.At;
        flying.Scale = 1;
        flying.Opacity = 1;
        flying.ScaleTo(2.4f, 0.3f);
        flying.SlideTo(scope.At + new Vector2(180, 190), 0.4f).With(Eases.SineOut);
        flying.FadeTo(0, 0.3f).After(0.6f).Then(() => flying.SetActive(false));
    }

    private void Say(bool isPraise, string text, float seconds) => facade.mGamePlayUIController!.Feedback.FeedBackText(isPraise, text, seconds);
}
