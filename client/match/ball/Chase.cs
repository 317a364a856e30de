using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ball after the shot: who fields it, and how it gets into his hands.</summary>
public sealed class Chase(Ball ball) : BallPart(ball)
{
    private MyFieldingData? myFieldingData { get; set; }
    public int mTrajectoryLoopCount { get; set; } = -1;
    public int mFinalFielderIndex { get; set; } = -1;
    public Vector3 mIntersectionPoint { get; set; }
    public Vector3 mFielderBallConnectionPoint { get; set; }
    public bool mIsCatchPossible { get; set; }

    public bool mIsFieldingDataUpdated { get; set; }
    public bool mIsResultSetForCatchOUt { get; set; }
    private bool isBallLoopFinish;

    // The free ball is followed along the foreseen points.
    private int mCurrentBallIndexInBallList;
    public float prevDistance { get; set; } = 1000;
    public bool mCheckForUpdateBallIndex { get; set; }

    // From there it is led into the fielder's hands.
    public bool mIsBallAllowMovingOnPathForBallInField { get; set; }
    private int mFinalIndex;
    private Vector3 mConnectionPoint;
    private float mPerStepTime;

    /// <summary>The prediction has found the fielder: the decision becomes this ball's record.</summary>
    public void AssignFielderRelatedData(int aSimulateCount)
    {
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
            mFielderManager.UpdateDirectHitStatusBasedOnProbebility();
            myFieldingData = isTrajectoryData ? RecordFielding() : new MyFieldingData { finalFielderIndex = -1, fieldingAnimType = -1 };
            myFieldingData.throwBallEnd = (int)mFielderManager.mCurrentThrowBallEnd;
            myFieldingData.missFieldStatus = mFielderManager.mIsMissField;
            myFieldingData.directHitStatus = mFielderManager.mIsDirectHit;
            myFieldingData.wideThrowId = mFielderManager.mWideThrowId;
            if (IsStriker && !mFielderManager.mIsTrajectoryForOverThrow) Exchange?.Tell(myFieldingData);
        }
        mIsFieldingDataUpdated = true;
    }

    /// <summary>The fielder bends for the ball: it comes along its path, then into his hands.</summary>
    public void UpdateBallTrajectoryAfterAnimStart(int aBallIndex, float aInTime, Vector3 aConnectionPoint)
    {
        mCheckForUpdateBallIndex = false;
        prevDistance = 1000;
        Match.SetPhysicsOnActualBall(false);
        if (aBallIndex < mCurrentBallIndexInBallList) return;
        (mFinalIndex, mConnectionPoint) = (Math.Min(aBallIndex, Foresight.ballList.Count - 1), aConnectionPoint);
        mPerStepTime = aInTime / (aBallIndex - mCurrentBallIndexInBallList + 1);
        UpdateBallMoveRelatedDataForBallInField(0);
        mIsBallAllowMovingOnPathForBallInField = true;
    }

    public void OnFielderReachedToBall()
    {
        if (!(IsOutdoor && Foresight.mIsHitBoundary)) Match.SetCurrentGamePlayState(GamePlayState.eFielderReachedAtFieldPoint);
    }

    public void OnFielderAttachBallOnHand()
    {
        actualBall.CancelTweens();
        mIsBallAllowMovingOnPathForBallInField = false;
        isBallLoopFinish = true;
        if (mCurrentGamePlayState == GamePlayState.eFielderReachedAtFieldPoint) Match.SetCurrentGamePlayState(GamePlayState.eFielderFieldBall);
    }

    public void OnFielderThrowBall() => Match.SetCurrentGamePlayState(GamePlayState.eFielderThrowBall);
    public void OnFielderNotThrowBall() => EndOfBall.FinishOneBallLoop(1, 0.2f);

    public void OnCatchCelebrateLeaveBall(Vector3 aForceDir)
    {
        actualBall.CancelTweens();
        Match.SetPhysicsOnActualBall(true);
        ActualBody.AddImpulse(aForceDir);
    }

    /// <summary>Nobody picks up a ball that is dead already.</summary>
    public bool IsAllowToCollectBall()
    {
        var result = mScoreManager.currentBallResult;
        if (result is BallResult.eBoldOut or BallResult.eLBWOut) return false;
        if (result == BallResult.eNoBall) result = mScoreManager.resurveInCaseOfNoBall;
        return !(IsOutdoor && (result.IsBoundary() || result == BallResult.eFourOrSix)) && !Flight.mIsBallDirectToWk;
    }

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
        FollowTarget.eBoundaryCollidePoint => Foresight.mBoundaryPoints,
        _ => default,
    };

    private MyFieldingData RecordFielding() => new()
    {
        trajectoryLoopCount = mTrajectoryLoopCount,
        finalFielderIndex = mFinalFielderIndex,
        fielderWaitTime = mFielderManager.fielderWaitTime,
        fielderRunningTime = mFielderManager.fielderRunningTime,
        intersectionPoint = mIntersectionPoint,
        isHitBoundary = Foresight.mIsHitBoundary,
        boundaryPoints = Foresight.mBoundaryPoints,
        isCatchPossible = mIsCatchPossible,
        fieldingAnimType = (int)mFielderManager.mFieldingAnimType,
        fieldingAnimMirrorStatus = mFielderManager.mIsFieldMirror,
        rotationYBeforeAnim = mFielderManager.mRotationBeforeAnim.Y,
        fielderBallConnectionPoint = mFielderBallConnectionPoint,
        fielderBallConnectBallIndex = mFielderManager.fielderBallConnectBallIndex,
    };

    private void TakeFieldingData(MyFieldingData data)
    {
        // Nobody fields a ball whose record names a man who is not there.
        if (data.finalFielderIndex < 0 || data.finalFielderIndex >= mFielderManager.mTotalFielders.Count || !Enum.IsDefined((AnimIdForBowlerAndFielder)data.fieldingAnimType))
            data.finalFielderIndex = -1;
        myFieldingData = data;
        (mTrajectoryLoopCount, mFinalFielderIndex) = (data.trajectoryLoopCount, data.finalFielderIndex);
        (Foresight.mIsHitBoundary, Foresight.mBoundaryPoints, mIsCatchPossible) = (data.isHitBoundary, data.boundaryPoints, data.isCatchPossible);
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
        if (data.isCatchPossible && !Ball.IsNoBallOrFreeHit && !mScoreManager.mIsHitOnMultipleWall) mIsResultSetForCatchOUt = true;
    }

    private IEnumerable<Wait> CheckForFieldingStart()
    {
        while (!mIsFieldingDataUpdated) yield return Wait.NextFrame;
        mFielderManager.StartFielding();
    }

    /// <summary>The ball touches the ground for the first time after the stroke. Between walls that decides what a catch is worth.</summary>
    private void TouchGround()
    {
        if (AtWork.HitBall.DragOnGround is { } drag) ActualBody.Drag = drag;
        if (!IsOutdoor && mScoreManager.mFirstWallHitResult != BallResult.eNone) Match.TellBallBouncedOffWall(BallPosition);
    }

    /// <summary>Notes which of the foreseen points the free ball has come to.</summary>
    public void TrackFreeBall()
    {
        if (stepsOfFreeBall++ == Foresight.stepToGround && Foresight.isBallGrounded) TouchGround();
        if (!mCheckForUpdateBallIndex) return;
        if (mCurrentBallIndexInBallList < Foresight.ballList.Count)
        {
            var distance = Vector3.Distance(BallPosition, Foresight.ballList[mCurrentBallIndexInBallList]);
            if (distance < prevDistance) prevDistance = distance;
            else
            {
                mCurrentBallIndexInBallList++;
                prevDistance = 1000;
            }
            return;
        }
        if (!mIsFieldingDataUpdated) return;
        mCheckForUpdateBallIndex = false;
        prevDistance = 1000;
        if (IsOutdoor && Foresight.mIsHitBoundary) return;
        Match.SetPhysicsOnActualBall(false);
        MainWorld.IsRunning = false;
        isBallLoopFinish = true;
    }

    private void UpdateBallMoveRelatedDataForBallInField(float aRemainingTime)
    {
        Flight.mBallMoveTimer = 0;
        Flight.mBallMoveInTime = mPerStepTime + aRemainingTime;
        Flight.mBallStartPos = BallPosition;
        Flight.mBallEndPos = mCurrentBallIndexInBallList >= mFinalIndex ? mConnectionPoint : Foresight.ballList[mCurrentBallIndexInBallList];
    }

    public void MoveBallOnPathForBallInField()
    {
        Flight.mBallMoveTimer += Time.FixedDelta;
        while (Flight.mBallMoveTimer > Flight.mBallMoveInTime)
        {
            if (++mCurrentBallIndexInBallList > mFinalIndex)
            {
                mIsBallAllowMovingOnPathForBallInField = false;
                actualBall.Position = mConnectionPoint;
                return;
            }
            var over = Flight.mBallMoveTimer - Flight.mBallMoveInTime;
            UpdateBallMoveRelatedDataForBallInField(0);
            Flight.mBallMoveTimer = over;
        }
        var target = Flight.mBallStartPos + (Flight.mBallEndPos - Flight.mBallStartPos) * (Flight.mBallMoveTimer / MathF.Max(Flight.mBallMoveInTime, 1e-4f));
        actualBall.Position += (target - BallPosition) * Flight.Follow;
    }

    private int stepsOfFreeBall;

    /// <summary>The real ball leaves the bat as the foreseen one did.</summary>
    private void MoveBallOnTrajectory()
    {
        mCurrentBallIndexInBallList = 0;
        Match.SetPhysicsOnActualBall(true);
        // From the very same point: a slow ball that was foreseen over the rope must not stop before it.
        actualBall.Position = Foresight.startOfFlight;
        ActualBody.Velocity = ShotForce.mFinalVelocity;
        mCheckForUpdateBallIndex = true;
        stepsOfFreeBall = 0;
    }

    public void SendBallIntoField()
    {
        Match.UpdateGameTime(IsOutdoor ? Rules.Pace.FieldOutdoor : Rules.Pace.FieldIndoor);
        if (ShotRecord.Weight > 0.6f && !mSignatureShotSystem.IsRunning && !mFielderManager.mIsTrajectoryForOverThrow) Match.Run(MatchCameras.HoldForImpact(ShotRecord.Weight));
        if (mSignatureShotSystem.IsRunning) uniCamGroundEvents.OnBatsmanHitSignatureShot(mSignatureShotSystem.Finish);
        Ball.mUpdateBallInFieldTimer = true;
        mFielderManager.FielderAssignAnimation(AnimIdForBowlerAndFielder.IdleFielderStand);
        Announcer.ExecuteShotSfx();
        isBallLoopFinish = false;
        MoveBallOnTrajectory();
        if (!Lesson.EndsWithShot()) Match.Run(CheckForFieldingStart());
        Marker.SetPitchMarkerActiveState(false, false);
        if (mFielderManager.mIsTrajectoryForOverThrow) return;
        if (IsBatting) mCameraController.ShakeCamera(100 * ShotRecord.Weight);
        else if (Fixture.isSinglePlayClicked) mBattingAIController.CheckForAIToTakeRun(Runs.totalCountThroughRunning);
        Match.Run(Runs.WaitAndCheckForNonStrikerReturn());
    }

    public void GatherBall()
    {
        Match.UpdateGameTime(IsOutdoor ? Rules.Pace.GatherOutdoor : Rules.Pace.GatherIndoor);
        if (isBallLoopFinish) Match.WaitAndChangeState(GamePlayState.eFielderFieldBall, 0);
    }

    public bool HasMisfielded => mFielderManager.mIsMissField && !mFielderManager.IsBallCollectInSecondAttempt();

    public void LookAfterField()
    {
        Runs.CheckRunningBwWicketForBowlingTeam();
        mFielderManager.UpdateFielderLookAt(mCurrentGamePlayState, BallPosition, true);
    }
}
