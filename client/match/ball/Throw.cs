using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ball on its way back to the stumps.</summary>
public sealed class Throw(Ball ball) : BallPart(ball)
{
    // A throw on its way.
    public bool isUpdateFielderThorwBall { get; set; }
    private Vector3 begin_pos, horizontal_direction;
    private float Vx, Vy, timeTrajectoryCounter, flightTime;

    /// <summary>The keeper's end was not the last one: the ball goes on to the keeper.</summary>
    public void ReThrowAgainToWk()
    {
        ThrowTo(mFielderManager.GetThorwBallCollectPoint(true));
        uniCamGroundEvents.OnFielderThrow(mFielderManager.mCurrentThrowBallEnd);
    }

    /// <summary>Where keeper or bowler waits for a throw: a metre from the stumps, on the far side from the fielder.</summary>
    public Vector3 GetWKNearToStumpPos(bool aStrikerSideStump)
    {
        var stumps = new Vector3(0, 0, aStrikerSideStump ? -13.6f : 13.6f);
        var beyond = stumps - mFielderManager.fielderBallIntersectPoint with { Y = 0 };
        return beyond.Length() < 0.01f ? stumps + Vector3.UnitZ : stumps + Vector3.Normalize(beyond);
    }

    /// <summary>Where a throw goes that misses its end: behind it, and off to one side.</summary>
    private Vector3 GetTargetForWidethrow(Vector3 aStartPoint, Vector3 aEndPoint)
    {
        var way = Vector3.Normalize((aStartPoint - aEndPoint) with { Y = 0 });
        var miss = mFielderManager.GetWideThrowData();
        return (aEndPoint - way * miss.Behind + new Vector3(-way.Z, 0, way.X) * miss.Side) with { Y = miss.Height };
    }

    /// <summary>The speed at which a free ball leaves to reach a point in a time.</summary>
    private Vector3 Calculate_Velocity(Vector3 aStartPos, Vector3 aTargetPos, float aInTime) =>
        (aTargetPos - aStartPos - predictScene.Gravity * (0.5f * aInTime * aInTime)) / aInTime;

    private float ThrowTo(Vector3 target)
    {
        var time = mFielderManager.GetThrowTime(Vector3.Distance(BallPosition, target));
        begin_pos = BallPosition;
        var way = (target - begin_pos) with { Y = 0 };
        var distance = way.Length();
        horizontal_direction = distance <= 1e-5f ? Vector3.Zero : way / distance;
        Vx = distance / time;
        Vy = (target.Y - begin_pos.Y) / time + 0.5f * 9.8f * time;
        (flightTime, timeTrajectoryCounter) = (time, 0);
        Match.SetPhysicsOnActualBall(false);
        isUpdateFielderThorwBall = true;
        mFielderManager.AlertWkToCollectBallAfterThrow(time);
        return time;
    }

    public void FlyThrow()
    {
        if (!isUpdateFielderThorwBall) return;
        if (timeTrajectoryCounter < flightTime && !mFielderManager.isBallAttachedWithWk)
        {
            timeTrajectoryCounter = MathF.Min(timeTrajectoryCounter + Time.FixedDelta, flightTime);
            var t = timeTrajectoryCounter;
            actualBall.Position = begin_pos + horizontal_direction * (Vx * t) + new Vector3(0, Vy * t - 0.5f * 9.8f * t * t, 0);
        }
        else if (mFielderManager.mIsDirectHit || mFielderManager.isWkHitStump)
        {
            isUpdateFielderThorwBall = false;
            Match.SetCurrentGamePlayState(GamePlayState.eFielderThrowBallReached);
        }
    }

    public void ThrowBall()
    {
        Striker.SetLookatTarget(null);
        var field = mFielderManager;
        var end = field.mCurrentThrowBallEnd;
        var atBowler = end == ThrowBallEnd.eBowlerEnd;
        var target = field.mIsDirectHit ? new Vector3(0, 0.46f, atBowler ? 13.6f : -13.6f) : field.GetThorwBallCollectPoint(!atBowler);
        uniCamGroundEvents.OnFielderThrow(end);
        if (field.mWideThrowId >= 0 && !field.mIsTrajectoryForOverThrow)
        {
            ThrowWide(target);
            return;
        }
        ThrowTo(target);
        field.UpdateFielderLookAt(mCurrentGamePlayState, target, true);
        field.PlayReactionAnim(Chase.HasMisfielded ? FielderReactionCondition.eReactionAfterFieldNegative : FielderReactionCondition.eReactionAfterFieldPositive, 0);
    }

    /// <summary>The throw misses its end: the ball is in the field once more, and others have to run for it.</summary>
    private void ThrowWide(Vector3 target)
    {
        var time = mFielderManager.GetThrowTime(Vector3.Distance(BallPosition, target)) + 0.5f;
        Chase.mTrajectoryLoopCount = Chase.mFinalFielderIndex = -1;
        Chase.mIntersectionPoint = Chase.mFielderBallConnectionPoint = Vector3.Zero;
        Foresight.mIsHitBoundary = Chase.mIsCatchPossible = Chase.mIsFieldingDataUpdated = false;
        Foresight.ClearTrajectory();
        mFielderManager.ResetAfterThrow();
        DummyBall.Position = BallPosition;
        ShotForce.mFinalVelocity = Calculate_Velocity(BallPosition, GetTargetForWidethrow(BallPosition, target), time);
        Match.Run(Foresight.GenerateShotTrajectory(ShotForce.mFinalVelocity, aIsForOverThrow: true));
        Match.SetCurrentGamePlayState(GamePlayState.eBallInField);
    }
}
