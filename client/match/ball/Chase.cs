using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// One run for the ball: who goes for it, where he meets it, what becomes of it in his hands, and where he throws it.
/// A throw that goes astray begins another one.
/// </summary>
/// <param name="before">The chase whose throw has gone astray.</param>
public sealed class Chase(Ball ball, Chase? before = null) : BallPart(ball)
{
    // What the scan of the ball's path has decided. A record of the other device sets the same.
    public FieldingState mCurrentFieldingState { get; set; }

    /// <summary>His place in the fielding side; below zero nobody goes.</summary>
    public int fielderIndex { get; set; } = -1;

    public float fielderWaitTime { get; set; }
    public float fielderRunningTime { get; set; }

    /// <summary>It comes to him faster than anybody can think: he neither waits nor runs.</summary>
    public bool IsSnatched => fielderIndex >= 0 && fielderWaitTime == 0 && fielderRunningTime == 0;

    /// <summary>Until the free ball is where it will be met; not above zero when it waits there already.</summary>
    public float SecondsUntilBallComes => Foresight.SecondsTo(fielderBallConnectBallIndex, fielderBallConnectPoint) - Path.Steps * Time.FixedDelta;

    /// <summary>Seconds from when he is there until he has it; not known before.</summary>
    public float? SecondsOfReaching { get; set; }

    /// <summary>Where he starts to reach for the ball.</summary>
    public Vector3 fielderBallIntersectPoint { get; set; }

    /// <summary>Where on its way the ball is met, and which of the foreseen points that is.</summary>
    public Vector3 fielderBallConnectPoint { get; set; }

    public int fielderBallConnectBallIndex { get; set; }
    public AnimIdForBowlerAndFielder mFieldingAnimType { get; set; } = AnimIdForBowlerAndFielder.BowlingEntryPoint;
    public bool mIsFieldMirror { get; set; }
    public Vector3 mRotationBeforeAnim { get; set; }
    public BallForwardDir CurrentmBallForwardDir { get; set; }

    // What luck makes of it.
    public bool mIsCatchPossible { get; set; }
    public CatchResult mCurrentCatchResult { get; set; }

    /// <summary>Somebody tries to catch it, whether he holds it or not.</summary>
    public bool IsCatchTried => mCurrentCatchResult is not (CatchResult.eNone or CatchResult.eFailBecauseOfBallGround
        or CatchResult.eFailBecauseAnimNotSutableForCatch or CatchResult.eCatchInOverthrow);

    public bool mIsMissField { get; set; }

    /// <summary>Somebody reaches for it in the air. Off a no-ball, or a free hit, that changes nothing.</summary>
    public bool MayBeCaught => IsCatchTried && !Ball.IsNoBallOrFreeHit;

    /// <summary>He may still be out by it. It is over when the ball slips out of his hands, or he holds it in vain.</summary>
    public bool IsCatchOn => MayBeCaught && !HasFumbled && (mCurrentGamePlayState < GamePlayState.eFielderFieldBall || mIsCatchPossible || mIsMissField);

    // The throw that follows.
    public ThrowBallEnd mCurrentThrowBallEnd { get; set; }
    public bool mIsDirectHit { get; set; }

    /// <summary>Whether the throw hits is settled, whatever luck would say.</summary>
    public bool mIsDirectHitStatusUpdated { get; set; }

    /// <summary>The way in which the throw misses its end; below zero it doesn't.</summary>
    public int mWideThrowId { get; set; } = -1;

    // On the field.
    public int mFirstBallGroundIndex { get; set; } = -1;
    public bool mFielderStartRunningAfterWaitTime { get; set; }

    /// <summary>The ball has slipped out of his hands.</summary>
    public bool HasFumbled { get; set; }

    public bool mGiveUpAnimPlayed { get; set; }
    public bool mWkReachedNearStump { get; set; }
    public bool mBowlerReachedNearStump { get; set; }

    /// <summary>The ball comes from a throw that has missed its end: in this way, and from this man.</summary>
    public bool mIsTrajectoryForOverThrow => before != null;

    public int IdOfStrayThrow { get; } = before?.mWideThrowId ?? -1;
    public Fielder? Thrower { get; } = before?.mFielderManager.GetActiveFielder;

    private MyFieldingData? myFieldingData { get; set; }

    public SecondChoices SecondChoices { get; } = new();

    /// <summary>The ball's way to him.</summary>
    public BallPath Path { get; } = new(ball);

    /// <summary>Steps of the copy until the decision; below zero as many as it takes.</summary>
    public int mTrajectoryLoopCount { get; private set; } = -1;

    public bool mIsFieldingDataUpdated { get; private set; }
    public bool mIsResultSetForCatchOUt { get; set; }

    /// <summary>Who runs for a stray throw has not been on his way since the stroke.</summary>
    private float begun = before == null ? 0 : ball.mCurrentBallInFieldTime;

    /// <summary>The field sets itself in motion.</summary>
    public void Begin()
    {
        begun = Ball.mCurrentBallInFieldTime;
        if (myFieldingData is { begun: 0 } record) record.begun = begun;
    }

    public float SecondsSinceStart => Ball.mCurrentBallInFieldTime - begun;

    /// <summary>The prediction has found the fielder: the decision becomes this ball's record.</summary>
    public void AssignFielderRelatedData(int aSimulateCount)
    {
        mTrajectoryLoopCount = aSimulateCount;
        mFielderManager.Luck.UpdateWideThrowChanceBasedOnProbebility();
        UpdateFieldingData(true, null);
    }

    /// <param name="aData">A record of the other device; none makes this device's own.</param>
    public void UpdateFieldingData(bool isTrajectoryData, MyFieldingData? aData)
    {
        if (aData != null) TakeFieldingData(aData);
        else
        {
            mFielderManager.Luck.UpdateDirectHitStatusBasedOnProbebility();
            myFieldingData = isTrajectoryData ? RecordFielding() : new MyFieldingData { finalFielderIndex = -1, fieldingAnimType = -1 };
            myFieldingData.throwBallEnd = (int)mCurrentThrowBallEnd;
            myFieldingData.missFieldStatus = mIsMissField;
            myFieldingData.directHitStatus = mIsDirectHit;
            myFieldingData.wideThrowId = mWideThrowId;
        }
        if (!mIsTrajectoryForOverThrow) Ball.FirstFielding = myFieldingData!;
        mIsFieldingDataUpdated = true;
    }

    /// <summary>Luck had meant something else for his throw, but nothing hangs on it now. Whoever sees the ball again sees the same throw.</summary>
    public void ChangeThrow(bool isDirectHit, int wideThrowId)
    {
        (mIsDirectHit, mWideThrowId) = (isDirectHit, wideThrowId);
        if (myFieldingData is { } record) (record.directHitStatus, record.wideThrowId) = (isDirectHit, wideThrowId);
    }

    public void OnFielderReachedToBall()
    {
        if (!Foresight.IsGone) Match.SetCurrentGamePlayState(GamePlayState.eFielderReachedAtFieldPoint);
    }

    public void OnFielderAttachBallOnHand()
    {
        actualBall.CancelTweens();
        Path.End();
        if (mCurrentGamePlayState == GamePlayState.eFielderReachedAtFieldPoint) Match.SetCurrentGamePlayState(GamePlayState.eFielderFieldBall);
    }

    public void OnFielderThrowBall() => Match.SetCurrentGamePlayState(GamePlayState.eFielderThrowBall);
    public void OnFielderNotThrowBall()
    {
        uniCamGroundEvents.OnFielderKeepsBall();
        EndOfBall.EndQuietly();
    }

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
        return !(IsOutdoor && (result.IsBoundary() || result == BallResult.eFourOrSix)) && !Foresight.IsGone && !Flight.mIsBallDirectToWk;
    }

    public Vector3 GetTargetPos(FollowTarget aTarget) => aTarget switch
    {
        FollowTarget.eTargetBall => BallPosition,
        FollowTarget.eTargetFielder => mFielderManager.GetActiveFielder?.Position ?? default,
        FollowTarget.eTargetIntersectPoint => fielderBallIntersectPoint,
        FollowTarget.eTargetWk => mFielderManager.GetCurrentWK.Position,
        FollowTarget.eTargetBowler => mFielderManager.mCurrentBowler!.Position,
        FollowTarget.eTargetStrikerStump => Pitch.StumpsAt(ThrowBallEnd.eWkEnd, 0.46f),
        FollowTarget.eTargetNonStrikerStump => Pitch.StumpsAt(ThrowBallEnd.eBowlerEnd, 0.46f),
        FollowTarget.eTargetStriker => mBatsmanManager.mStrikerBatsman!.Position,
        FollowTarget.eTargetNonStriker => mBatsmanManager.mNonStrikerBatsman!.Position,
        FollowTarget.eBoundaryCollidePoint => Foresight.mBoundaryPoints,
        _ => default,
    };

    private MyFieldingData RecordFielding() => new()
    {
        trajectoryLoopCount = mTrajectoryLoopCount,
        finalFielderIndex = fielderIndex,
        fielderWaitTime = fielderWaitTime,
        fielderRunningTime = fielderRunningTime,
        intersectionPoint = fielderBallIntersectPoint,
        isHitBoundary = Foresight.mIsHitBoundary,
        boundaryPoints = Foresight.mBoundaryPoints,
        isCatchPossible = mIsCatchPossible,
        fieldingAnimType = (int)mFieldingAnimType,
        fieldingAnimMirrorStatus = mIsFieldMirror,
        rotationYBeforeAnim = mRotationBeforeAnim.Y,
        fielderBallConnectionPoint = fielderBallConnectPoint,
        fielderBallConnectBallIndex = fielderBallConnectBallIndex,
        catchResult = mCurrentCatchResult,
    };

    private void TakeFieldingData(MyFieldingData data)
    {
        // Nobody fields a ball whose record names a man who is not there.
        if (data.finalFielderIndex < 0 || data.finalFielderIndex >= mFielderManager.mTotalFielders.Count
            || !Enum.IsDefined((AnimIdForBowlerAndFielder)data.fieldingAnimType))
            data.finalFielderIndex = -1;
        myFieldingData = data;
        (mTrajectoryLoopCount, fielderIndex) = (data.trajectoryLoopCount, data.finalFielderIndex);
        (Foresight.mIsHitBoundary, Foresight.mBoundaryPoints) = (data.isHitBoundary, data.boundaryPoints);
        (fielderWaitTime, fielderRunningTime) = (data.fielderWaitTime, data.fielderRunningTime);
        (fielderBallIntersectPoint, fielderBallConnectPoint) = (data.intersectionPoint, data.fielderBallConnectionPoint);
        fielderBallConnectBallIndex = data.fielderBallConnectBallIndex;
        (mFieldingAnimType, mIsFieldMirror) = ((AnimIdForBowlerAndFielder)data.fieldingAnimType, data.fieldingAnimMirrorStatus);
        mRotationBeforeAnim = new Vector3(0, data.rotationYBeforeAnim, 0);
        (mIsCatchPossible, mIsMissField, mCurrentCatchResult) = (data.isCatchPossible, data.missFieldStatus, data.catchResult);
        (mCurrentThrowBallEnd, mIsDirectHit, mWideThrowId) = ((ThrowBallEnd)data.throwBallEnd, data.directHitStatus, data.wideThrowId);
        if (data.finalFielderIndex == -1) return;
        mCurrentFieldingState = FieldingState.eFielderDecided;
        if (data.isCatchPossible && !Ball.IsNoBallOrFreeHit && !mScoreManager.mIsHitOnMultipleWall) mIsResultSetForCatchOUt = true;
    }

    private IEnumerable<Wait> CheckForFieldingStart()
    {
        // Of a ball that is seen again all is known before it is hit.
        while (!mIsFieldingDataUpdated || Ball.mCurrentBallInFieldTime < myFieldingData!.begun) yield return Wait.NextFrame;
        mFielderManager.Fetching.StartFielding();
    }

    public void SendBallIntoField()
    {
        Match.UpdateGameTime(IsOutdoor ? Rules.Pace.FieldOutdoor : Rules.Pace.FieldIndoor);
        if (ShotRecord.Weight > 0.6f && !mSignatureShotSystem.IsRunning && !mIsTrajectoryForOverThrow) Match.Run(MatchCameras.HoldForImpact(ShotRecord.Weight));
        if (mSignatureShotSystem.IsRunning) uniCamGroundEvents.OnBatsmanHitSignatureShot(mSignatureShotSystem.OnCutscenecamfinshCb);
        Ball.mUpdateBallInFieldTimer = true;
        mFielderManager.Moods.FielderAssignAnimation(AnimIdForBowlerAndFielder.IdleFielderStand);
        if (!mIsTrajectoryForOverThrow) Match.TellBallHit((BatsmanOutput)ShotRecord.myBattingData.finalBatsmanOutput);
        Path.MoveBallOnTrajectory();
        Lesson.EndWithShot();
        Match.Run(CheckForFieldingStart());
        Marker.SetPitchMarkerActiveState(false, false);
        if (mIsTrajectoryForOverThrow) return;
        if (IsBatting) mCameraController.ShakeCamera(100 * ShotRecord.Weight);
        else if (Fixture.isSinglePlayClicked) mBattingAIController.CheckForAIToTakeRun(Runs.totalCountThroughRunning);
        Match.Run(Runs.WaitAndCheckForNonStrikerReturn());
    }

    public void GatherBall()
    {
        Match.UpdateGameTime(IsOutdoor ? Rules.Pace.GatherOutdoor : Rules.Pace.GatherIndoor);
        if (Path.HasEnded) Match.WaitAndChangeState(GamePlayState.eFielderFieldBall, 0);
    }

    public bool HasMisfielded => mIsMissField && !mFieldingAnimType.IsSecondAttempt();

    public void LookAfterField()
    {
        Runs.CheckRunningBwWicketForBowlingTeam();
        mFielderManager.Moods.UpdateFielderLookAt(mCurrentGamePlayState, BallPosition, true);
    }
}
