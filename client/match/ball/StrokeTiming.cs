using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Early, late or just right: told by where the ball is along the pitch when the batter plays.</summary>
public sealed class StrokeTiming(Ball ball) : BallPart(ball)
{
    public BatsmanHitTiming currentHitTiming { get; set; } = BatsmanHitTiming.eLateTiming;

    /// <summary>A green stretch on the pitch says where the ball must be: a help until the second match.</summary>
    public bool mIsPerfectTimeZoneOnPitchOn => Fixture.FirstMatches <= 2;

    public bool GetPerfectTimeZoneOnPitchStatus => (mIsPerfectTimeZoneOnPitchOn || AtWork.View.Timing) && IsBatting
        && mCurrentGamePlayState is >= GamePlayState.eBowlerRunnerUp and < GamePlayState.eBallInField;

    /// <summary>Depth at which the stroke meets the ball.</summary>
    public float GetBatBallConnectionPoint_Z() =>
        ShotSearch.mBallIndex is > 0 and < Trajectory.Points ? Trajectory.dataHolder[ShotSearch.mBallIndex].Z : mBatsmanManager.GetStrikerBatsmanPos.Z;

    /// <summary>
    /// Lays the windows before he plays: where his stroke will meet the ball, or where strokes meet most balls. A swipe has no direction before it is
    /// over: then only those moments are good that are so for every one.
    /// </summary>
    public void ForeseeTiming()
    {
        const float usualDepth = -11.7f;
        var (controls, isSwipe, apart) = (BattingController, Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit, 0f);
        if (controls != null && isSwipe) apart = ShotSearch.ForeseeAll();
        var isKnown = controls != null && (isSwipe ? ShotSearch.mBallIndex != ShotSearch.NoPoint : ShotSearch.Foresee(controls.GetFinalDirectionAngle(true)));
        if (!isKnown) ShotSearch.mBallIndex = Array.FindIndex(Trajectory.dataHolder, static point => point.Z <= usualDepth);
        LayWindows(apart);
    }

    /// <summary>Lays the seven windows for this ball in front of the point where the stroke meets it.</summary>
    public void UpdateTimingBasedOnBatBallConnectionPose() => LayWindows(0);

    /// <param name="apart">Metres between the strokes that he may still play: so much less is perfect for all of them.</param>
    private void LayWindows(float apart)
    {
        var striker = AtWork.Striker;
        // The best ones at his stumps leave him no such time: then he is bowled.
        var average = Trajectory.mIsBallWillHitOnWicket && Trajectory.IsTooGoodToGuess ? 0 : striker.Average;
        mBatsmanManager.mTimingRange.UpdatePerfectNLate(GetBatBallConnectionPoint_Z(), striker.Late, average,
            striker.Good, MathF.Max(striker.Perfect - apart, 0));
    }

    /// <summary>The window that a ball at this depth is in. A mark belongs to the window nearer the bowler.</summary>
    public void UpdateShotTimingV2(float aBallZPos)
    {
        currentHitTiming = BatsmanHitTiming.eEarlyTiming;
        if (aBallZPos > WindowEnd(BatsmanHitTiming.eEarlyTiming)) return;
        // A window that an ability has closed is none.
        do currentHitTiming++;
        while (currentHitTiming < BatsmanHitTiming.eLateTiming
        && (GetTimingRange(currentHitTiming) is var window && window.X == window.Y || !(aBallZPos >= window.Y)));
    }

    /// <summary>
    /// The moment to tell somebody that he shall hit: whoever does it as soon as he has read it is in time. Until the perfect moment is over.
    /// </summary>
    public bool IsTimeToCall
    {
        get
        {
            const float secondsToReact = 0.2f;
            var perfect = GetTimingRange(BatsmanHitTiming.ePerfectTiming);
            return BallPosition.Z >= perfect.Y && (BallPosition.Z <= perfect.X || Flight.SecondsTo((perfect.X + perfect.Y) / 2) <= secondsToReact * Time.Scale);
        }
    }

    public Vector2 GetTimingRange(BatsmanHitTiming window) => mBatsmanManager.mTimingRange.Range(window);

    private float WindowEnd(BatsmanHitTiming window) => GetTimingRange(window).Y;
}
