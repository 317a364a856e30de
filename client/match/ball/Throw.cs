using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ball on its way back to the stumps. Whoever throws on, throws anew.</summary>
public sealed class Throw(Ball ball) : BallPart(ball)
{
    private Vector3 begin_pos, horizontal_direction;
    private float Vx, Vy, timeTrajectoryCounter, flightTime;
    private bool isBreathHeld;

    /// <summary>When runner and ball are so close to each other, and the ball so close to the stumps, everybody holds his breath.</summary>
    private const float NeckAndNeck = 0.3f, LastMoment = 0.45f, Breathless = 0.35f;

    public bool isUpdateFielderThorwBall { get; private set; }

    /// <summary>Whoever waits at its end holds the ball, and then has broken the stumps with it.</summary>
    public bool isBallAttachedWithWk { get; set; }

    public bool isWkHitStump { get; set; }

    /// <summary>Seconds by which it takes longer than such a throw usually does; below zero it is quicker.</summary>
    public float Late { get; private set; }

    /// <summary>Until the ball is at the stumps.</summary>
    public float SecondsLeft => MathF.Max(flightTime - timeTrajectoryCounter, 0);

    /// <summary>The keeper's end was not the last one: the ball goes on to the keeper.</summary>
    public void ReThrowAgainToWk()
    {
        ThrowTo(GetThorwBallCollectPoint(mFielderManager.GetCurrentWK, ThrowBallEnd.eWkEnd));
        uniCamGroundEvents.OnFielderThrow(Chase.mCurrentThrowBallEnd);
    }

    /// <summary>
    /// Where keeper or bowler waits for a throw: a metre from the stumps, on the far side from the fielder. Where a batter at home would be in
    /// his way, he stands beside them.
    /// </summary>
    public Vector3 GetWKNearToStumpPos(bool aStrikerSideStump)
    {
        const float room = 1.2f;
        var stumps = Pitch.StumpsAt(aStrikerSideStump ? ThrowBallEnd.eWkEnd : ThrowBallEnd.eBowlerEnd);
        var beyond = stumps - Chase.fielderBallIntersectPoint with { Y = 0 };
        var place = beyond.Length() < 0.01f ? stumps + Vector3.UnitZ : stumps + Vector3.Normalize(beyond);
        var guard = mBatsmanManager.StrikersGuard;
        return Vector3.Distance(place, guard) < room ? stumps + Vector3.UnitX * -MathF.Sign(guard.X) : place;
    }

    public void FlyThrow()
    {
        if (!isUpdateFielderThorwBall) return;
        if (timeTrajectoryCounter < flightTime && !isBallAttachedWithWk)
        {
            timeTrajectoryCounter = MathF.Min(timeTrajectoryCounter + Time.FixedDelta, flightTime);
            var t = timeTrajectoryCounter;
            actualBall.Position = begin_pos + horizontal_direction * (Vx * t) + new Vector3(0, Vy * t - 0.5f * 9.8f * t * t, 0);
            HoldBreath();
            if (IsOpen && !Chase.mIsDirectHit && Runs.AreSettled) EndOfBall.EndQuietly();
        }
        else if (Chase.mIsDirectHit || isWkHitStump)
        {
            isUpdateFielderThorwBall = false;
            if (IsOpen) Match.SetCurrentGamePlayState(GamePlayState.eFielderThrowBallReached);
        }
    }

    /// <summary>Something can still come of it. Otherwise it only flies on because one sees it.</summary>
    private bool IsOpen => mCurrentGamePlayState == GamePlayState.eFielderThrowBall && !Ball.mIsFinishOneBallLoopCalled;

    private void HoldBreath()
    {
        // Slower still is time for somebody who reads what his key does.
        if (isBreathHeld || Match.IsSlowerThan(Breathless) || SecondsLeft > LastMoment || !mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease()
            || MathF.Abs(Runs.SecondsToSpare) > NeckAndNeck) return;
        isBreathHeld = true;
        Match.UpdateGameTime(Breathless);
    }

    public void ThrowBall()
    {
        Striker.SetLookatTarget(null);
        var end = Chase.mCurrentThrowBallEnd;
        var target = Chase.mIsDirectHit ? Pitch.StumpsAt(end, 0.46f)
            : GetThorwBallCollectPoint(mFielderManager.AtStumps.CollectorAt(end), end);
        uniCamGroundEvents.OnFielderThrow(end);
        // A ball that has met a board is worth its runs. Where nobody wants more of them, nobody has to wait for a stray throw.
        var isOver = !IsOutdoor && Exchange == null && mScoreManager.mFirstWallHitResult != BallResult.eNone && !mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease();
        if (isOver) Chase.ChangeThrow(isDirectHit: false, wideThrowId: -1);
        if (Chase.mWideThrowId >= 0 && !Chase.mIsTrajectoryForOverThrow)
        {
            ThrowWide(target);
            return;
        }
        ThrowTo(target);
        mFielderManager.Moods.UpdateFielderLookAt(mCurrentGamePlayState, target, true);
        mFielderManager.Moods.PlayReactionAnim(Chase.HasMisfielded ? FielderReactionCondition.eReactionAfterFieldNegative
            : FielderReactionCondition.eReactionAfterFieldPositive, 0);
    }

    /// <summary>Where his hands will be when he stands at the stumps and looks to where the ball comes from.</summary>
    private Vector3 GetThorwBallCollectPoint(Fielder collector, ThrowBallEnd end)
    {
        var standing = GetWKNearToStumpPos(end == ThrowBallEnd.eWkEnd) with { Y = 0 };
        var way = (Chase.fielderBallIntersectPoint - standing) with { Y = 0 };
        var facing = way.LengthSquared() < 0.01f ? Quaternion.Identity : Angles.Look(way);
        return standing + Vector3.Transform(collector.myCharacter.GetFieldPointPos(AnimIdForBowlerAndFielder.WkCollectAndHitStumps), facing);
    }

    private void ThrowTo(Vector3 target)
    {
        var usual = mFielderManager.InHand.GetThrowTime(Vector3.Distance(BallPosition, target));
        var time = MathF.Max(usual + mFielderManager.Luck.SecondsOfChance, 0.7f * usual);
        Late = time - usual;
        begin_pos = BallPosition;
        var way = (target - begin_pos) with { Y = 0 };
        var distance = way.Length();
        horizontal_direction = distance <= 1e-5f ? Vector3.Zero : way / distance;
        Vx = distance / time;
        Vy = (target.Y - begin_pos.Y) / time + 0.5f * 9.8f * time;
        (flightTime, timeTrajectoryCounter) = (time, 0);
        Match.SetPhysicsOnActualBall(false);
        isUpdateFielderThorwBall = true;
        mFielderManager.AtStumps.AlertWkToCollectBallAfterThrow(time);
    }

    /// <summary>The throw misses its end: the ball is in the field once more, and others have to run for it.</summary>
    private void ThrowWide(Vector3 target)
    {
        var time = mFielderManager.InHand.GetThrowTime(Vector3.Distance(BallPosition, target)) + 0.5f;
        var miss = Tables.Get<FieldingTable>("fielding").StrayThrow(Chase.mWideThrowId);
        Sounds?.PlayBadThrow();
        Ball.ChaseAgain();
        DummyBall.Position = BallPosition;
        ShotForce.mFinalVelocity = Calculate_Velocity(GetTargetForWidethrow(BallPosition, target, miss), time);
        Match.Run(Foresight.GenerateShotTrajectory(ShotForce.mFinalVelocity));
        Match.SetCurrentGamePlayState(GamePlayState.eBallInField);
    }

    /// <summary>Behind the end, and off to one side.</summary>
    private static Vector3 GetTargetForWidethrow(Vector3 from, Vector3 target, FieldingOverThrowData miss)
    {
        var way = Vector3.Normalize((from - target) with { Y = 0 });
        return (target - way * miss.Behind + new Vector3(-way.Z, 0, way.X) * miss.Side) with { Y = miss.Height };
    }

    /// <summary>The speed at which a free ball leaves to reach a point in a time.</summary>
    private Vector3 Calculate_Velocity(Vector3 target, float seconds) => (target - BallPosition - predictScene.Gravity * (0.5f * seconds * seconds)) / seconds;
}
