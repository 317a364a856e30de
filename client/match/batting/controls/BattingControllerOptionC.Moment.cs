using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// The moment to hit. Ring, scope, pitch, words and sound tell of the same one.
public sealed partial class BattingControllerOptionC
{
    /// <summary>Metres from the best moment at which the ring around the red ball is twice as wide as the scope.</summary>
    private const float RingDoublesIn = 8;

    private bool isMoment, isCalled;

    /// <summary>Where the eye is anyway, a ring closes around the red ball: it lies on the scope when the ball is to be hit.</summary>
    private void ShowMoment()
    {
        scope.IsAlive = isScopeHeld && match.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall;
        var timing = match.StrokeTiming;
        var perfect = timing.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        // It tells no more of the ball than one sees.
        var isTold = match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && !HasPlayed && ballPointer.IsActive
            && (guide.Bar.IsActive || timing.GetPerfectTimeZoneOnPitchStatus)
            && perfect.X > perfect.Y && match.AtWork.View is { Dot: 1, FalseDot: null } && match.BallPosition.Z > perfect.Y;
        var isNow = isTold && timing.IsTimeToCall;
        if (isNow && !isMoment && timing.GetPerfectTimeZoneOnPitchStatus) match.Sounds?.PlayBeside(nameof(SoundLibary.UIInteractionSounds.TimeToHit));
        isMoment = isNow;
        // Now nobody reads what the bar is for.
        if (isTold && match.IsTutorial) guide.Bar.Note = "";
        if (isTold) moment.Close(ballPointer.At, scope.Width / 2 * ScopeScale, 1 + (match.BallPosition.Z - (perfect.X + perfect.Y) / 2) / RingDoublesIn, isNow);
        else moment.Leave();
    }

    /// <summary>Whoever has hit it perfectly feels, hears and sees it before he knows where it goes.</summary>
    private void FeelStroke()
    {
        var isPerfect = match.Shot.CurrentBatsmanOutput == BatsmanOutput.ePerfectShot && !isOutOfScopeWhenShotHit;
        burst.At = scope.At;
        burst.Begin(isPerfect);
        if (!isPerfect) return;
        match.Sounds?.PlayBeside(nameof(SoundLibary.UIInteractionSounds.SweetSpot));
        match.LingerOnStroke();
    }

    public void ShowTimingAssistRelatedEffect(bool on)
    {
        // A pupil reads it on his coach's plate.
        isCalled = on;
        prompt.SetActive(on && scope.IsActive && Course == null);
        prompt.Text = IsSwipe ? Sticks.InWords("SWIPE NOW") : "RELEASE NOW";
        PutBesideScope(prompt);
        scope.Tint = on ? Theme.Current[Role.Leaf].Light : SKColors.White;
    }

    public void UpdateTimingAssistEffect(bool on)
    {
        if (!on) match.UpdateGameTime(1);
        else if (isScopeHeld || IsSwipe) match.UpdateGameTime(0.2f);
    }

    /// <summary>In the first matches the scope says itself when to let go, once it covers the ball; a master of timing sees it turn green.</summary>
    private void ShowWhenToHit(float ballZ)
    {
        var perfect = match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        var isNow = ballZ < perfect.X && ballZ > perfect.Y;
        var speaks = match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && match.StrokeTiming.IsTimeToCall
            && (match.Fixture.GetCurrentMatchCount <= 2 || match.Lesson.mIsTimingAssistOn) && (isScopeHeld || IsSwipe)
            && Course?.Now is not { Stands: true, Plays: false } && CheckForPointerInPlace();
        if (speaks != isCalled) ShowTimingAssistRelatedEffect(speaks);
        if (mBattingController.mCurrentSelectedClassType == BattingClass.eTimingMaster
            || match.Fixture.mCurrentMatchType == MatchType.eFirstTraineeMatchOutdoor)
            scope.Tint = isNow ? Theme.Current[Role.Leaf].Light : SKColors.White;
    }

    /// <summary>Beside the stretch of the pitch that is meant, until the ball comes: then nobody reads.</summary>
    private void ShowNameOfZone()
    {
        zoneName.SetActive(Help.NeedsBeat && match.StrokeTiming.GetPerfectTimeZoneOnPitchStatus
            && match.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall);
        if (!zoneName.IsActive) return;
        // It is a time, not a place: the ball is met further on, at the red target.
        zoneName.Text = $"GREEN ZONE\n<size=80%>{(IsSwipe ? "SWIPE" : "LET GO")} WHILE THE\nBALL IS OVER IT</size>";
        var perfect = match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        // Behind the striker: on the other side lies the scope.
        var side = match.StrikerIsLefty ? 1 : -1;
        zoneName.Pivot = new Vector2(match.StrikerIsLefty ? 0 : 1, 0.5f);
        zoneName.At = OnCanvas(new Vector3(side * (PerfectTimingZone.HalfWidth + 0.1f), 0, (perfect.X + perfect.Y) / 2));
    }
}
