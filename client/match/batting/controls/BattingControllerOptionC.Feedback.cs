using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// What the player learns: when to hit, how the shot went, and why it failed.
public sealed partial class BattingControllerOptionC
{
    private const string ReleaseAfterBowler = "Hold this stick: then the ball comes. Let go when it is there", SwipeAfterBowler = "Hold this stick: then the ball comes. Swipe when it is there";

    private const float SecondsForImpact = 0.14f;

    /// <summary>Who has hardly played is told before each ball what to do.</summary>
    private bool IsNewcomer => match.Fixture.MatchPlayed <= 3 && !match.IsTutorial;

    public void ShowTimingAssistRelatedEffect(bool on)
    {
        // The coach's hand would lie over it, and says the same.
        prompt.SetActive(on && scope.IsActive && Course?.Now.Hand != CoachHand.Release);
        prompt.Text = IsSwipe ? "SWIPE NOW" : "RELEASE NOW";
        PutBesideScope(prompt);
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
        var word = time.Word();
        ShowTimingAssistRelatedEffect(false);
        CheckForAutoAimAssistOnAfterNoOverlap();
        Help.Learn(output, wasScopeUsed, isOutOfScopeWhenShotHit);
        guide.Judge(output, word, ballZPos);
        if (Course is { } course)
        {
            course.mCrosshairAccuracyPercentage = edgeZone > 0 && !scope.IsMeter ? LeastPower : GetFinalHorizontalForce();
            course.OnShot(output, isOutOfScopeWhenShotHit, wasScopeUsed);
            if (output == BatsmanOutput.eNoShotPlayed) Leave();
            return;
        }
        ShowBottomFeedback(output, word);
        if (output <= BatsmanOutput.eAverageShot && !isOutOfScopeWhenShotHit) Run(lines.TellWhereItGoes(output, PowerOfShot, dotInScope, shotAngle, ShowPlacement));
        else lines.ShowFeedbackAfterBallDelivered(output, wasScopeUsed, isOutOfScopeWhenShotHit);
        if (output == BatsmanOutput.eNoShotPlayed) Leave();
    }

    /// <summary>Only what explains this shot is shown, and the reading that the striker's class lives by stands out.</summary>
    private void ShowBottomFeedback(BatsmanOutput output, string word)
    {
        var force = PowerOfShot;
        feedback.Favourite = facade.mCurrentSelectedClassType;
        feedback.Contact = output.IsHit() && !isOutOfScopeWhenShotHit ? dotInScope / (scope.Width / 2) : null;
        switch (output)
        {
            case <= BatsmanOutput.eAverageShot:
                feedback.Show(PowerWord(force), word, null, match.Shot.SecondsUntilBat);
                match.HudDisplayUpdate.ShowBattingShotFeedBackInHud(word, output.Colour(), force);
                break;
            case BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge: feedback.Show("MIN", null, null, match.Shot.SecondsUntilBat); break;
            case BatsmanOutput.eOutOfScope: feedback.Show("MISSED", word, null); break;
            case BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss:
                feedback.Show(null, word, null);
                match.HudDisplayUpdate.ShowBattingShotFeedBackInHud(word, output.Colour(), 0);
                break;
            case BatsmanOutput.eIncorrectBatsmanPos or BatsmanOutput.eBatsmanTooFar: feedback.Show(null, null, "MISS"); break;
        }
    }

    private void ShowPlacement(ShotFate fate)
    {
        feedback.Placement = match.ShotForce.mPenaltyPercentage > 0 ? ShotFeedback.Penalty(match.ShotForce.mPenaltyPercentage)
            : fate switch { ShotFate.Covered => "AT A FIELDER", ShotFate.Board => "ON THE BOARD", _ => "IN THE GAP" };
        facade.mGamePlayUIController!.mMinimapController.UpdatePrecisionFeedBack(fate == ShotFate.Covered);
    }

    /// <summary>In percent, once the shot is played.</summary>
    private float PowerOfShot => isOutOfScopeWhenShotHit ? 0 : match.ShotForce.PowerLeft(GetFinalHorizontalForce());

    private static string PowerWord(float force) => force >= 100 ? "MAX" : force <= 0 ? "NO" : FormattableString.Invariant($"{MathF.Round(force)}%");

    /// <summary>Beside the stretch of the pitch that is meant when the player reads of it.</summary>
    private void ShowNameOfZone()
    {
        // Who has all the time of the world aims, and thinks of nothing else.
        zoneName.SetActive(match.StrokeTiming.IsPerfectTimeZoneOnPitchShown && match.mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall && Course?.Now.Stands != true);
        if (!zoneName.IsActive) return;
        var (from, to) = (match.StrokeTiming.GetTimingRange(BatsmanHitTiming.eAverageBeginningTiming).X, match.StrokeTiming.GetTimingRange(BatsmanHitTiming.eAverageEndTiming).Y);
        // Behind the striker: on the other side lies the scope.
        var side = match.StrikerIsLefty ? 1 : -1;
        zoneName.Pivot = new Vector2(match.StrikerIsLefty ? 0 : 1, 0.5f);
        zoneName.At = OnCanvas(new Vector3(side * (PerfectTimingZone.HalfWidth + 0.1f), 0, (from + to) / 2));
    }

    /// <summary>In the first matches the scope says itself when to let go, once it covers the ball; a master of timing sees it turn green.</summary>
    private void ShowWhenToHit(float ballZ)
    {
        var perfect = match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        var isNow = ballZ < perfect.X && ballZ > perfect.Y;
        var speaks = isNow && match.Fixture.MatchPlayed <= 2 && (isScopeHeld || IsSwipe) && Course?.Now is not { Stands: true, Plays: false } && CheckForPointerInPlace();
        if (speaks != prompt.IsActive && !match.Lesson.mIsTimingAssistOn) ShowTimingAssistRelatedEffect(speaks);
        if (facade.mCurrentSelectedClassType == BattingClass.eTimingMaster || match.Fixture.mCurrentMatchType == MatchType.eFirstTraineeMatchOutdoor)
            scope.Tint = isNow ? Theme.Current[Role.Leaf].Light : SkiaSharp.SKColors.White;
    }

    /// <summary>The power leaps out of the scope when bat and ball have met, and flies to where it is read.</summary>
    private void ShowPowerThatFliesOff()
    {
        const float leap = 0.15f, stay = 0.12f, flight = 0.3f;
        flying.SetActive(true);
        flying.Text = (isOutOfScopeWhenShotHit ? "NO" : edgeZone > 0 ? "MIN" : PowerWord(PowerOfShot)) + " POWER";
        flying.At = scope.At;
        flying.Opacity = 1;
        // First one sees bat and ball.
        flying.Scale = 0;
        flying.ScaleTo(1.5f, leap).After(SecondsForImpact).Then(() => flying.ScaleTo(0.45f, flight).After(stay));
        flying.SlideTo(feedback.PowerAt, flight).With(Eases.SineIn).After(SecondsForImpact + leap + stay).Then(() => flying.SetActive(false));
        burst.At = scope.At;
        burst.Begin();
    }

    /// <summary>A power hitter's scope comes with a bang.</summary>
    private void ShowStrength()
    {
        var whole = scope.Scale;
        scope.Scale = 0.01f;
        scope.ScaleTo(1.3f, 0.2f).Then(() => scope.ScaleTo(whole, 0.1f));
        burst.At = scope.At;
        burst.Begin();
    }

    private void Say(bool isPraise, string text, float seconds) => facade.mGamePlayUIController!.Feedback.FeedBackText(isPraise, text, seconds);
}
