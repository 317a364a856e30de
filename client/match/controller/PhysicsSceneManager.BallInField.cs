/*
 * Takes the ball from the shot back to the stumps, handing it from one kind of movement to the
 * next. TrackFreeBall watches it while physics moves it along ballList;
 * UpdateBallTrajectoryAfterAnimStart then switches physics off and MoveBallOnPathForBallInField
 * leads it into the fielder's hands; ThrowTo prepares a throw and FlyThrow moves it. Who fields is
 * settled in UpdateFieldingData, from this device's prediction or from the other device's record,
 * and CheckForFieldingStart waits for that. The fielder's callbacks move the game state on from
 * reached to fielded to thrown.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The ball after the shot: who fields it, how it gets into his hands, and how it comes back to the stumps.
public sealed partial class PhysicsSceneManager
{
    /// <summary>The foreseen way of the shot: points, and the seconds from the bat to each.</summary>
    public List<Vector3> ballList { get; } = [];

    public List<float> ballTimeList { get; } = [];
    public MyFieldingData? myFieldingData { get; private set; }
    public int mTrajectoryLoopCount { get; private set; } = -1;
    /// <summary>
    /// An index into mTotalFielders, or -1 when nobody fields the ball.
    /// </summary>
    public int mFinalFielderIndex { get; private set; } = -1;
    public Vector3 mIntersectionPoint { get; private set; }
    public Vector3 mFielderBallConnectionPoint { get; private set; }
    public bool mIsHitBoundary { get; private set; }
    public Vector3 mBoundaryPoints { get; private set; }
    public bool mIsCatchPossible { get; private set; }

    /// <summary>Seconds that the ball has been in the field: the clock of the batters' runs.</summary>
    public float mCurrentBallInFieldTime { get; private set; }

    private bool mIsFieldingDataUpdated, mIsResultSetForCatchOUt, mUpdateBallInFieldTimer, isBallLoopFinish;

    // The free ball is followed along the foreseen points.
    private int mCurrentBallIndexInBallList;
    /// <summary>
    /// The smallest distance so far to the point being approached. 1000 stands for "not measured
    /// yet", so that the first real distance counts as nearer.
    /// </summary>
    private float prevDistance = 1000;
    private bool mCheckForUpdateBallIndex;

    // From there it is led into the fielder's hands.
    private bool mIsBallAllowMovingOnPathForBallInField;
    /// <summary>
    /// The last leg of the way into the hands has this index; it ends at mConnectionPoint and not
    /// at the foreseen point.
    /// </summary>
    private int mFinalIndex;
    private Vector3 mConnectionPoint;
    private float mPerStepTime;

    // A throw on its way.
    private bool isUpdateFielderThorwBall;
    private Vector3 begin_pos, horizontal_direction;
    private float Vx, Vy, timeTrajectoryCounter, flightTime;

    /// <summary>The prediction has found the fielder: the decision becomes this ball's record.</summary>
    public void AssignFielderRelatedData(int aSimulateCount)
    {
        // The fields are copied before UpdateFieldingData is called, because RecordFielding reads
        // them from here. The chance of a wide throw is drawn before it too, so that its id gets
        // into the record.
        mTrajectoryLoopCount = aSimulateCount;
        mFinalFielderIndex = mFielderManager.fielderIndex;
        mIntersectionPoint = mFielderManager.fielderBallIntersectPoint;
        mFielderBallConnectionPoint = mFielderManager.fielderBallConnectPoint;
        mIsCatchPossible = mFielderManager.mIsCatchPossible;
        mFielderManager.UpdateWideThrowChanceBasedOnProbebility();
        UpdateFieldingData(true, null);
    }

    /// <param name="aData">A record of the other device; none makes this device's own.</param>
    public void UpdateFieldingData(bool isTrajectoryData, MyFieldingData? aData)
    {
        if (aData != null) TakeFieldingData(aData);
        else
        {
            // Drawn on the device that makes the record; the other one takes the result over, so
            // both see the same throw.
            mFielderManager.UpdateDirectHitStatusBasedOnProbebility();
            // Without a trajectory the record names fielder -1, which TakeFieldingData reads as
            // nobody fielding.
            myFieldingData = isTrajectoryData ? RecordFielding() : new MyFieldingData { finalFielderIndex = -1, fieldingAnimType = -1 };
            myFieldingData.throwBallEnd = (int)mFielderManager.mCurrentThrowBallEnd;
            myFieldingData.missFieldStatus = mFielderManager.mIsMissField;
            myFieldingData.directHitStatus = mFielderManager.mIsDirectHit;
            myFieldingData.wideThrowId = mFielderManager.mWideThrowId;
            if (IsStriker && !mFielderManager.mIsTrajectoryForOverThrow) Exchange?.Tell(myFieldingData);
        }
        // Releases CheckForFieldingStart, and lets TrackFreeBall stop the ball at the end of its
        // points.
        mIsFieldingDataUpdated = true;
    }

    public void ClearTrajectory()
    {
        ballList.Clear();
        ballTimeList.Clear();
    }

    /// <summary>The fielder bends for the ball: it comes along its path, then into his hands.</summary>
    public void UpdateBallTrajectoryAfterAnimStart(int aBallIndex, float aInTime, Vector3 aConnectionPoint)
    {
        mCheckForUpdateBallIndex = false;
        prevDistance = 1000;
        // Physics must let go first, or it would move the ball as well while the path sets its
        // position.
        SetPhysicsOnActualBall(false);
        if (aBallIndex < mCurrentBallIndexInBallList) return;
        (mFinalIndex, mConnectionPoint) = (Math.Min(aBallIndex, ballList.Count - 1), aConnectionPoint);
        // The time is shared evenly among the legs still to go, the current one included. From
        // index 10 to 14 in 0.5 seconds there are five legs of 0.1 seconds. The check above keeps
        // the divisor at 1 or more.
        mPerStepTime = aInTime / (aBallIndex - mCurrentBallIndexInBallList + 1);
        UpdateBallMoveRelatedDataForBallInField(0);
        mIsBallAllowMovingOnPathForBallInField = true;
    }

    public void OnFielderReachedToBall()
    {
        // An outdoor ball that is going to the boundary keeps its state, as the fielder does not
        // stop it.
        if (!(IsOutdoor && mIsHitBoundary)) SetCurrentGamePlayState(GamePlayState.eFielderReachedAtFieldPoint);
    }

    public void OnFielderAttachBallOnHand()
    {
        actualBall.CancelTweens();
        mIsBallAllowMovingOnPathForBallInField = false;
        isBallLoopFinish = true;
        // The hands may close on the ball in another state, for instance once the decision is
        // being shown; then the state stays as it is.
        if (mCurrentGamePlayState == GamePlayState.eFielderReachedAtFieldPoint) SetCurrentGamePlayState(GamePlayState.eFielderFieldBall);
    }

    public void OnFielderThrowBall() => SetCurrentGamePlayState(GamePlayState.eFielderThrowBall);
    public void OnFielderNotThrowBall() => FinishOneBallLoop(1, 0.2f);

    /// <summary>The keeper's end was not the last one: the ball goes on to the keeper.</summary>
    public void ReThrowAgainToWk()
    {
        // Starts a fresh flight from where the ball is now, with its own clock and speeds.
        ThrowTo(mFielderManager.GetThorwBallCollectPoint(true));
        uniCamGroundEvents.OnFielderThrow(mFielderManager.mCurrentThrowBallEnd);
    }

    public void OnCatchCelebrateLeaveBall(Vector3 aForceDir)
    {
        actualBall.CancelTweens();
        // The body has to be back under physics before the impulse, so that the push can move it.
        SetPhysicsOnActualBall(true);
        ActualBody.AddImpulse(aForceDir);
    }

    /// <summary>Nobody picks up a ball that is dead already.</summary>
    public bool IsAllowToCollectBall()
    {
        var result = mScoreManager.currentBallResult;
        if (result is BallResult.eBoldOut or BallResult.eLBWOut) return false;
        // A no-ball is judged by the result behind it. Since bowled and leg before were checked
        // above, either of them behind a no-ball leaves the ball open to be collected.
        if (result == BallResult.eNoBall) result = mScoreManager.resurveInCaseOfNoBall;
        return !(IsOutdoor && (result.IsBoundary() || result == BallResult.eFourOrSix)) && !mIsBallDirectToWk;
    }

    /// <summary>
    /// Targets without a place of their own, such as eZero and eSpecialShot, give the origin.
    /// Bowler and both batters must be there when they are asked for.
    /// </summary>
    public Vector3 GetTargetPos(FollowTarget aTarget) => aTarget switch
    {
        FollowTarget.eTargetBall => BallPosition,
        FollowTarget.eTargetFielder => mFielderManager.GetActiveFielder?.Position ?? default,
        FollowTarget.eTargetIntersectPoint => mFielderManager.fielderBallIntersectPoint,
        FollowTarget.eTargetWk => mFielderManager.GetCurrentWK.Position,
        FollowTarget.eTargetBowler => mFielderManager.mCurrentBowler!.Position,
        FollowTarget.eTargetStrikerStump => new Vector3(0, 0.46f, -13.6f),
        FollowTarget.eTargetNonStrikerStump => new Vector3(0, 0.46f, 13.6f),
        FollowTarget.eTargetStriker => mBatsmanManager.mStrikerBatsman!.Position,
        FollowTarget.eTargetNonStriker => mBatsmanManager.mNonStrikerBatsman!.Position,
        FollowTarget.eBoundaryCollidePoint => mBoundaryPoints,
        _ => default,
    };

    /// <summary>Where keeper or bowler waits for a throw: a metre from the stumps, on the far side from the fielder.</summary>
    public Vector3 GetWKNearToStumpPos(bool aStrikerSideStump)
    {
        var stumps = new Vector3(0, 0, aStrikerSideStump ? -13.6f : 13.6f);
        var beyond = stumps - mFielderManager.fielderBallIntersectPoint with { Y = 0 };
        // A ball fielded at (10, 0, -13.6) sends the keeper to (-1, 0, -13.6). Within a centimetre
        // of the stumps there is no direction to normalise, so he stands one metre along Z
        // instead.
        return beyond.Length() < 0.01f ? stumps + Vector3.UnitZ : stumps + Vector3.Normalize(beyond);
    }

    /// <summary>Where a throw goes that misses its end: behind it, and off to one side.</summary>
    public Vector3 GetTargetForWidethrow(Vector3 aStartPoint, Vector3 aEndPoint)
    {
        var way = Vector3.Normalize((aStartPoint - aEndPoint) with { Y = 0 });
        var miss = mFielderManager.GetWideThrowData();
        // The way points from the end back to the thrower, so subtracting it goes past the stumps.
        // Thrown along Z from 0 to 13.6 with Behind 2 and Side 1, the ball goes to X 1, Z 15.6.
        // Height replaces the end's own Y.
        return (aEndPoint - way * miss.Behind + new Vector3(-way.Z, 0, way.X) * miss.Side) with { Y = miss.Height };
    }

    /// <summary>The speed at which a free ball leaves to reach a point in a time.</summary>
    public Vector3 Calculate_Velocity(Vector3 aStartPos, Vector3 aTargetPos, float aInTime) =>
        (aTargetPos - aStartPos - predictScene.Gravity * (0.5f * aInTime * aInTime)) / aInTime;

    protected override void OnLateUpdate()
    {
        // The range goes by the order of the enum: a state put between these two is checked for
        // the boundary as well.
        if (IsOutdoor && mCurrentGamePlayState is >= GamePlayState.eBallInField and <= GamePlayState.eFielderThrowBall)
            CheckBoundaryInCaseOfSkipPhysicsCollistion();
        LeadCamera();
    }

    /// <summary>
    /// Throw end, missed ball, direct hit and wide throw are not set here; UpdateFieldingData adds
    /// them to both kinds of record.
    /// </summary>
    private MyFieldingData RecordFielding() => new()
    {
        trajectoryLoopCount = mTrajectoryLoopCount,
        finalFielderIndex = mFinalFielderIndex,
        fielderWaitTime = mFielderManager.fielderWaitTime,
        fielderRunningTime = mFielderManager.fielderRunningTime,
        intersectionPoint = mIntersectionPoint,
        isHitBoundary = mIsHitBoundary,
        boundaryPoints = mBoundaryPoints,
        isCatchPossible = mIsCatchPossible,
        fieldingAnimType = (int)mFielderManager.mFieldingAnimType,
        fieldingAnimMirrorStatus = mFielderManager.mIsFieldMirror,
        rotationYBeforeAnim = mFielderManager.mRotationBeforeAnim.Y,
        fielderBallConnectionPoint = mFielderBallConnectionPoint,
        fielderBallConnectBallIndex = mFielderManager.fielderBallConnectBallIndex,
    };

    /// <summary>
    /// Writes the other device's decision into this class and into the fielder manager, so that
    /// fielding runs here as it was decided there. The record passed in is itself changed when its
    /// fielder cannot be used.
    /// </summary>
    private void TakeFieldingData(MyFieldingData data)
    {
        // Nobody fields a ball whose record names a man who is not there.
        if (data.finalFielderIndex < 0 || data.finalFielderIndex >= mFielderManager.mTotalFielders.Count || !Enum.IsDefined((AnimIdForBowlerAndFielder)data.fieldingAnimType))
            data.finalFielderIndex = -1;
        myFieldingData = data;
        (mTrajectoryLoopCount, mFinalFielderIndex) = (data.trajectoryLoopCount, data.finalFielderIndex);
        (mIsHitBoundary, mBoundaryPoints, mIsCatchPossible) = (data.isHitBoundary, data.boundaryPoints, data.isCatchPossible);
        (mIntersectionPoint, mFielderBallConnectionPoint) = (data.intersectionPoint, data.fielderBallConnectionPoint);
        var field = mFielderManager;
        field.fielderIndex = data.finalFielderIndex;
        (field.fielderWaitTime, field.fielderRunningTime) = (data.fielderWaitTime, data.fielderRunningTime);
        (field.fielderBallIntersectPoint, field.fielderBallConnectPoint) = (data.intersectionPoint, data.fielderBallConnectionPoint);
        field.fielderBallConnectBallIndex = data.fielderBallConnectBallIndex;
        field.mFieldingAnimType = (AnimIdForBowlerAndFielder)data.fieldingAnimType;
        field.mIsFieldMirror = data.fieldingAnimMirrorStatus;
        field.mRotationBeforeAnim = new Vector3(0, data.rotationYBeforeAnim, 0);
        field.mIsCatchPossible = data.isCatchPossible;
        field.mCurrentThrowBallEnd = (ThrowBallEnd)data.throwBallEnd;
        (field.mIsMissField, field.mIsDirectHit, field.mWideThrowId) = (data.missFieldStatus, data.directHitStatus, data.wideThrowId);
        if (data.finalFielderIndex == -1) return;
        field.mCurrentFieldingState = FieldingState.eFielderDecided;
        // A foreseen catch is marked as out at once, except off a no-ball or free hit or after
        // several walls.
        if (data.isCatchPossible && !IsNoBallOrFreeHit && !mScoreManager.mIsHitOnMultipleWall) mIsResultSetForCatchOUt = true;
    }

    private IEnumerable<Wait> CheckForFieldingStart()
    {
        while (!mIsFieldingDataUpdated) yield return Wait.NextFrame;
        mFielderManager.StartFielding();
    }

    /// <summary>The ball touches the ground for the first time after the stroke. Between walls that decides what a catch is worth.</summary>
    private void TouchGround()
    {
        if (mAbilityManager.GetCurrentBowlingAbilityType() == AbilityType.eStatic) mAbilityManager.GetIntDataValue(false, 2);
        if (!IsOutdoor && mScoreManager.mFirstWallHitResult != BallResult.eNone) BallBouncedOffWall?.Invoke(BallPosition);
    }

    /// <summary>Tells where a ball comes down that was at a wall before.</summary>
    public event Action<Vector3>? BallBouncedOffWall;

    /// <summary>Notes which of the foreseen points the free ball has come to.</summary>
    private void TrackFreeBall()
    {
        // The count goes up on each call, before any return, so the first touch is noticed even
        // when the points are no longer followed.
        if (stepsOfFreeBall++ == stepToGround && isBallGrounded) TouchGround();
        if (!mCheckForUpdateBallIndex) return;
        if (mCurrentBallIndexInBallList < ballList.Count)
        {
            var distance = Vector3.Distance(BallPosition, ballList[mCurrentBallIndexInBallList]);
            // The ball nears a point while the distance shrinks, and has passed it at the first
            // step where it does not: 0.8, 0.3, 0.5 moves on at the third. One call moves on by
            // one point at most.
            if (distance < prevDistance) prevDistance = distance;
            else
            {
                mCurrentBallIndexInBallList++;
                prevDistance = 1000;
            }
            return;
        }
        // Past the last point the ball stays under physics until the fielding record is there,
        // which may come from the other device.
        if (!mIsFieldingDataUpdated) return;
        mCheckForUpdateBallIndex = false;
        prevDistance = 1000;
        // A boundary ball outdoors rolls on under physics; others are halted here to wait for the
        // fielder.
        if (IsOutdoor && mIsHitBoundary) return;
        SetPhysicsOnActualBall(false);
        MainWorld.IsRunning = false;
        isBallLoopFinish = true;
    }

    /// <summary>
    /// Begins a leg from where the ball really is, so that a lag from the leg before causes no
    /// jump.
    /// </summary>
    private void UpdateBallMoveRelatedDataForBallInField(float aRemainingTime)
    {
        mBallMoveTimer = 0;
        mBallMoveInTime = mPerStepTime + aRemainingTime;
        mBallStartPos = BallPosition;
        mBallEndPos = mCurrentBallIndexInBallList >= mFinalIndex ? mConnectionPoint : ballList[mCurrentBallIndexInBallList];
    }

    private void MoveBallOnPathForBallInField()
    {
        mBallMoveTimer += Time.FixedDelta;
        // One step may finish several legs. With legs of 0.01 seconds and a step of 0.025 it ends
        // two and stands halfway through the third.
        while (mBallMoveTimer > mBallMoveInTime)
        {
            if (++mCurrentBallIndexInBallList > mFinalIndex)
            {
                mIsBallAllowMovingOnPathForBallInField = false;
                // Put exactly on the point, because the movement below closes just the share
                // Follow of the gap and may trail behind.
                actualBall.Position = mConnectionPoint;
                return;
            }
            // Saved before the next leg is begun, since that sets the timer to zero.
            var over = mBallMoveTimer - mBallMoveInTime;
            UpdateBallMoveRelatedDataForBallInField(0);
            mBallMoveTimer = over;
        }
        var target = mBallStartPos + (mBallEndPos - mBallStartPos) * (mBallMoveTimer / MathF.Max(mBallMoveInTime, 1e-4f));
        actualBall.Position += (target - BallPosition) * Follow;
    }

    private float ThrowTo(Vector3 target)
    {
        var time = mFielderManager.GetThrowTime(Vector3.Distance(BallPosition, target));
        begin_pos = BallPosition;
        var way = (target - begin_pos) with { Y = 0 };
        var distance = way.Length();
        // A throw straight up or down has no horizontal direction; zero avoids dividing by
        // nothing.
        horizontal_direction = distance <= 1e-5f ? Vector3.Zero : way / distance;
        Vx = distance / time;
        // Solved from the height that FlyThrow uses, so that the ball is at the target's height
        // when the time is up. Between equal heights in one second this gives 4.9 upwards, and the
        // ball rises 1.225 metres on the way. Both places must keep the same 9.8, and the time
        // must be above zero.
        Vy = (target.Y - begin_pos.Y) / time + 0.5f * 9.8f * time;
        (flightTime, timeTrajectoryCounter) = (time, 0);
        SetPhysicsOnActualBall(false);
        isUpdateFielderThorwBall = true;
        mFielderManager.AlertWkToCollectBallAfterThrow(time);
        return time;
    }

    private void FlyThrow()
    {
        if (!isUpdateFielderThorwBall) return;
        if (timeTrajectoryCounter < flightTime && !mFielderManager.isBallAttachedWithWk)
        {
            // Cut off at the flight time, so that the last step lands on the target and not beyond
            // it.
            timeTrajectoryCounter = MathF.Min(timeTrajectoryCounter + Time.FixedDelta, flightTime);
            var t = timeTrajectoryCounter;
            actualBall.Position = begin_pos + horizontal_direction * (Vx * t) + new Vector3(0, Vy * t - 0.5f * 9.8f * t * t, 0);
        }
        else if (mFielderManager.mIsDirectHit || mFielderManager.isWkHitStump)
        {
            // Cleared before the state changes, so that the arrival is told once and a throw begun
            // by the new state is not wiped out. Until the stumps are hit the flag stays set and
            // the ball waits where it is.
            isUpdateFielderThorwBall = false;
            SetCurrentGamePlayState(GamePlayState.eFielderThrowBallReached);
        }
    }
}
