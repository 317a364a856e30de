using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The stroke itself: the batter's body, the moment of the hit, and the swing at nothing.</summary>
public sealed class Shot(Ball ball) : BallPart(ball)
{
    public bool isDummyShotAlreadyPlaying { get; set; }

    /// <summary>The bat has met the ball.</summary>
    public bool ShotConnected { get; set; }

    /// <summary>Where bat and ball meet.</summary>
    public Vector3 IkGoalPose { get; set; }

    public float BallTimeToReach { get; set; } = 1;
    public float BatsmanShotAnimationSpeed { get; set; } = 1;
    public int mEdgeConnectZone { get; set; }
    public BatsmanOutput CurrentBatsmanOutput { get; set; } = BatsmanOutput.eNoShotPlayed;
    public BatsmanOutput mBatsmanOutpAfterHit { get; set; }

    /// <summary>The other device has told of a stroke that nobody can play: for this one its batter is out, whatever comes of the ball.</summary>
    public bool IsImpossible { get; set; }

    /// <summary>A ball that the player lets go gets its record all the same: behind him, or at his stumps.</summary>
    public void CheckForNoShotPlayDataSet()
    {
        if (!IsBatting || ShotRecord.myBattingDataUpdated || BallPosition.Z >= -13 && !Ball.mIsBolded) return;
        ShotForce.mFinalVelocity = Vector3.Zero;
        CurrentBatsmanOutput = BatsmanOutput.eNoShotPlayed;
        StrokeTiming.currentHitTiming = BatsmanHitTiming.eLateTiming;
        ShotRecord.UpdateBattingData(null);
        Chase.UpdateFieldingData(false, null);
        BattingController?.UpdateShotTimingUI(StrokeTiming.currentHitTiming, CurrentBatsmanOutput, -30, GetBatsmanPosPrediction());
        CheckAndPlayBatsmanReactionOnMiss();
    }

    /// <summary>The batter has not played, and comes back or watches the ball go by.</summary>
    public void CheckAndPlayBatsmanReactionOnMiss()
    {
        Footwork.Plant();
        isDummyShotAlreadyPlaying = false;
        if (Footwork.mIsStrikerOutOfCrease) Striker.PlayDirectAnimation(AnimIdForBatsman.ReturnToCrease);
        else if (!Ball.mIsBolded) Striker.PlayDirectAnimation(Chance.Int(2) == 0 ? AnimIdForBatsman.Batsman_LeaveBall_1 : AnimIdForBatsman.Batsman_LeaveBall_2);
    }

    private float CalculateBallTimeToReachBat() =>
        MathF.Max(Trajectory.dataTimeHolder[Math.Max(ShotSearch.mBallIndex, 0)]
            - Trajectory.dataTimeHolder[Math.Min(Flight.mCurrentBallIndex, Trajectory.Points - 1)], 0.02f);

    /// <summary>The same to the very moment, while the ball is between two points of its path.</summary>
    public float SecondsUntilBat => MathF.Max(ShotSearch.mBallIndex < 0 || Flight.mCurrentBallIndex >= Trajectory.Points ? 0
        : Trajectory.dataTimeHolder[ShotSearch.mBallIndex] - Trajectory.dataTimeHolder[Flight.mCurrentBallIndex] + Flight.mBallMoveInTime
        - Flight.mBallMoveTimer, 0) + Time.FixedDelta;

    /// <summary>The bat is at the ball: now it belongs to the field.</summary>
    public void BallReachedOnBatPerfectPos()
    {
        if (mCurrentGamePlayState != GamePlayState.eExecuteShot) return;
        Striker.MeetBall();
        Match.SetCurrentGamePlayState(GamePlayState.eBallInField);
    }

    /// <summary>The player touches the batting control: the batter lifts his bat.</summary>
    public void OnBattingControllerDown()
    {
        mBatsmanManager.Moods.TakeGuard();
        if (Striker.CurrentState == nameof(AnimIdForBatsman.BatTappingGround)) Striker.PlayDirectAnimation(AnimIdForBatsman.ReadyForShot_CharSpecific);
    }

    /// <summary>The ball comes in where the striker stands: neither too wide nor behind him.</summary>
    private bool GetBatsmanPosPrediction()
    {
        var off = Trajectory.GetPredictedBallHitPos().X - mBatsmanManager.GetStrikerBatsmanPos.X;
        return (StrikerIsLefty ? -off : off) is >= -0.5f and <= 0.8f;
    }

    public bool MoveBallAfterExecuteShotV2()
    {
        if (!ShotConnected || mCurrentGamePlayState != GamePlayState.eExecuteShot || ShotSearch.mPerfectDataIndex == ShotSearch.NoPoint) return false;
        BallReachedOnBatPerfectPos();
        return true;
    }

    /// <summary>What the stroke misses the ball by, the body makes up for as far as it can.</summary>
    private void MoveStrikerToBall(Vector3 from) => mBatsmanManager.ResetStrikerAtFinalPos(from.X - SnapX, from.Y, from.Z);

    public float SnapX => Math.Clamp(ShotSearch.mMoveValueForAI_X, -Fixture.shotCollectionSytem.BatsmanSnapLimit, Fixture.shotCollectionSytem.BatsmanSnapLimit);

    /// <summary>The ball is met where on the blade it was found to be, so the bat's middle is beside it.</summary>
    private Vector3 MiddleOfBatAtHit
    {
        get
        {
            Vector3 Meets(int sample) => ShotSearch.mCurrentBattingShotData.GetPerfectFrameBallPos(sample, StrikerIsLefty);
            return IkGoalPose - Meets(ShotSearch.mPerfectDataIndex) + Meets(BattingShotData.CleanPoints / 2);
        }
    }

    private void ExecuteShotWithoutBallHit()
    {
        ShotForce.mFinalVelocity = Vector3.Zero;
        ShotRecord.UpdateBattingData(null);
        Chase.UpdateFieldingData(false, null);
        isDummyShotAlreadyPlaying = false;
        SwingAtNothing(ShotSearch.mCurrentBattingShotData.mShotAnimId);
    }

    /// <summary>The bat goes through the air, before the ball or after it.</summary>
    public void SwingAtNothing(ShotAnimId stroke)
    {
        // Nobody has to find the ball behind him any more.
        Sight.ShowAllInFull();
        Footwork.Plant();
        Striker.SetShotAnimId(stroke);
        Striker.AfterStroke(RestAfterStroke);
        Match.TellBatSwung(willMeet: false);
    }

    public AnimIdForBatsman RestAfterStroke => Footwork.mIsStrikerOutOfCrease ? AnimIdForBatsman.ReturnToCrease : AnimIdForBatsman.IdealStriker;

    /// <summary>The batter swings before the ball is bowled.</summary>
    private IEnumerable<Wait> PlayDummyShotAnim()
    {
        isDummyShotAlreadyPlaying = true;
        Footwork.StopSideways();
        var zone = IsBatting ? Zones.GetZoneIdBasedOnAngle(BattingController?.GetFinalDirectionAngle(true) ?? 0) : ZoneId.eZone1;
        Striker.SetShotAnimId(GetDummyShotAnimBasedOnDirection(zone));
        Match.TellBatSwung(willMeet: false);
        yield return Wait.Seconds(1.2f);
        EndDummyShot();
    }

    /// <summary>He stands ready again: for the ball, or to show off his ability.</summary>
    public void EndDummyShot()
    {
        if (!isDummyShotAlreadyPlaying) return;
        isDummyShotAlreadyPlaying = false;
        Striker.SetShotAnimId(ShotAnimId.eNone);
        Striker.PlayDirectAnimation(AnimIdForBatsman.ReadyForShot);
    }

    /// <summary>The part of the control from which every stroke finds the outside edge.</summary>
    public const int OutsideEdge = 1;

    /// <summary>The player lets go of the batting control: the stroke.</summary>
    public void OnBattingControllerUp(bool aIsOutOfRange, int aEdgeConnectZone)
    {
        mEdgeConnectZone = aEdgeConnectZone;
        if (mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerAboutToThrowBall)
        {
            if (!isDummyShotAlreadyPlaying) Match.Run(PlayDummyShotAnim());
            return;
        }
        if (mCurrentGamePlayState != GamePlayState.eBowlerThrowBall || ShotRecord.myBattingDataUpdated || BattingController is not { } controls) return;

        // Which stroke reaches the ball depends on where he stands now, not on where he was going.
        Footwork.Plant();
        ShotSearch.mCurrentBattingShotData =
            ShotSearch.CalculateBattingShotDataV2(controls.GetFinalDirectionAngle(true), controls.GetFinalHorizontalForce(), false);
        if (ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint) StrokeTiming.UpdateTimingBasedOnBatBallConnectionPose();
        StrokeTiming.UpdateShotTimingV2(BallPosition.Z);
        UpdateBatsmanOutput(aIsOutOfRange);
        if (ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint) Sight.ActivateLoftVfx(false);
        if (ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint && !CurrentBatsmanOutput.IsHit())
        {
            ExecuteShotWithoutBallHit();
            // An edge was never counted.
            if (ShotSearch.mPerfectDataIndex < BattingShotData.CleanPoints) ShotSearch.mCurrentBattingShotData.NoOfTimesPlayed--;
            controls.UpdateShotTimingUI(StrokeTiming.currentHitTiming, CurrentBatsmanOutput, BallPosition.Z, GetBatsmanPosPrediction());
            return;
        }
        Match.SetCurrentGamePlayState(Ball.SpecialShot.IsDue(CurrentBatsmanOutput) ? GamePlayState.eSpecialShotExecution : GamePlayState.eCalculateShotData);
    }

    public void UpdateBatsmanOutput(bool aIsOutOfScope) =>
        CurrentBatsmanOutput = aIsOutOfScope ? BatsmanOutput.eOutOfScope
            : ShotSearch.mPerfectDataIndex == ShotSearch.NoPoint ? BatsmanOutput.eBatsmanTooFar
            : StrokeTiming.currentHitTiming switch
            {
                BatsmanHitTiming.eEarlyTiming => BatsmanOutput.eEarlyMiss,
                BatsmanHitTiming.eLateTiming => BatsmanOutput.eLateMiss,
                BatsmanHitTiming.ePerfectTiming => BatsmanOutput.ePerfectShot,
                BatsmanHitTiming.eGoodBeginningTiming or BatsmanHitTiming.eGoodEndTiming => BatsmanOutput.eGoodShot,
                _ => BatsmanOutput.eAverageShot,
            };

    /// <summary>He plays his own stroke, and the ball suits it: what has lost its power to the ball's line is nothing to show off with.</summary>
    public bool IsWorthyOfLegend => ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint && IsSignatureShot
        && ShotForce.mPenaltyPercentage <= 0 && !CurrentBatsmanOutput.IsEdge();

    /// <summary>The stroke is one that only this legend plays.</summary>
    public bool IsSignatureShot => ShotSearch.currentShotAnimationType == ShotAnimationType.SignatureShot;

    public void CalculateShot()
    {
        Sight.ShowAllInFull();
        Footwork.Plant();
        RunUp.OnBowlerAnimComplete();
        mBatsmanManager.ResetStrikerAtRootPos();
        var before = Striker.RootPosition;
        if (IsBatting) CalculateOwnShot();
        else ReplayShot();
        if (ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint) Striker.StepFrom(before);
        Match.WaitAndChangeState(GamePlayState.eExecuteShot, 0);
    }

    private void CalculateOwnShot()
    {
        if (ShotSearch.mPerfectDataIndex == ShotSearch.NoPoint)
        {
            MissWithoutStroke();
            Chase.UpdateFieldingData(false, null);
        }
        else
        {
            IkGoalPose = Trajectory.dataHolder[ShotSearch.mBallIndex];
            MoveStrikerToBall(mBatsmanManager.GetStrikerBatsmanPosRoot);
            DummyBall.Position = IkGoalPose;
            ShotForce.mFinalVelocity = ShotForce.GetFinalVelocityBasedOnShot();
            if (Ball.SpecialShot.VelocityFrom(IkGoalPose) is { } aimed) (ShotForce.mFinalVelocity, mBatsmanOutpAfterHit) = (aimed, BatsmanOutput.ePerfectShot);
            TimeStroke();
            Match.Run(Foresight.GenerateShotTrajectory(ShotForce.mFinalVelocity));
            CurrentBatsmanOutput = mBatsmanOutpAfterHit;
            ShotRecord.UpdateBattingData(null);
        }
        BattingController?.UpdateShotTimingUI(StrokeTiming.currentHitTiming, CurrentBatsmanOutput, BallPosition.Z, GetBatsmanPosPrediction());
    }

    /// <summary>The stroke stands in the record already, from the computer or from the other device.</summary>
    private void ReplayShot()
    {
        var record = ShotRecord.myBattingData;
        mBatsmanManager.ResetStrikerAtFinalPos(record.finalStrikerPos.x, 0, record.finalStrikerPos.z);
        ShotSearch.mCurrentBattingShotData = ShotRecord.GetBattingShotDataOfOpponent();
        if (ShotSearch.mPerfectDataIndex == ShotSearch.NoPoint)
        {
            MissWithoutStroke();
            Chase.UpdateFieldingData(false, null);
            return;
        }
        // Of a ball that is shown once more the fielding is known as well.
        var isShownAgain = Chase.mIsFieldingDataUpdated;
        if (Exchange != null && !isShownAgain && !IsPossible(record)) return;
        DummyBall.Position = IkGoalPose;
        if (isShownAgain) ShotForce.FlyAgain(record);
        else ShotForce.mFinalVelocity = record.finalVelocity;
        if (Fixture.isSinglePlayClicked) TimeStroke();
        Match.Run(isShownAgain ? Foresight.GenerateShotTrajectoryForOpponent(ShotForce.mFinalVelocity)
            : Foresight.GenerateShotTrajectory(ShotForce.mFinalVelocity));
    }

    /// <summary>
    /// Nobody bats by his own word: whether the other device's stroke meets this ball, and how, follows from where its batter stood and when he
    /// played. If it tells something else, the two see different balls, and this one is bowled again.
    /// </summary>
    private bool IsPossible(MyBattingData told)
    {
        var meets = ShotSearch.Meets(told);
        StrokeTiming.UpdateTimingBasedOnBatBallConnectionPose();
        StrokeTiming.UpdateShotTimingV2(told.finalActualBallPosZ);
        UpdateBatsmanOutput(aIsOutOfScope: !meets);
        if (!CurrentBatsmanOutput.IsHit())
        {
            IsImpossible = true;
            Log.Warn($"The other device tells of a hit that is none: {CurrentBatsmanOutput}.");
            told.finalBatsmanOutput = (int)CurrentBatsmanOutput;
            ShotSearch.mPerfectDataIndex = ShotSearch.NoPoint;
            MissWithoutStroke();
            Chase.UpdateFieldingData(false, null);
            return false;
        }
        IkGoalPose = Trajectory.dataHolder[ShotSearch.mBallIndex];
        mEdgeConnectZone = EdgeZoneOf((BatsmanOutput)told.finalBatsmanOutput);
        told.finalVelocity = ShotForce.Reckon(told);
        CurrentBatsmanOutput = mBatsmanOutpAfterHit;
        return true;
    }

    /// <summary>A part of the control that leads to this edge of the bat.</summary>
    private int EdgeZoneOf(BatsmanOutput told) => told switch
    {
        BatsmanOutput.eOutsideEdge => OutsideEdge,
        BatsmanOutput.eInsideEdge => ShotSearch.mCurrentBattingShotData.mShotAlignmentType == ShotAlignmentType.eVertical ? 3 : 2,
        _ => 0,
    };

    private void MissWithoutStroke()
    {
        if (CurrentBatsmanOutput is < BatsmanOutput.eOutOfScope or > BatsmanOutput.eLateMiss) CurrentBatsmanOutput = BatsmanOutput.eIncorrectBatsmanPos;
        ShotForce.mFinalVelocity = Vector3.Zero;
        ShotRecord.UpdateBattingData(IsBatting ? null : ShotRecord.myBattingData);
    }

    /// <summary>Plays the stroke so fast that its bat is there when the ball is.</summary>
    private void TimeStroke()
    {
        BallTimeToReach = CalculateBallTimeToReachBat();
        BatsmanShotAnimationSpeed = ShotSearch.mCurrentBattingShotData.mPerfectFrameTime / BallTimeToReach;
    }

    public void ExecuteShot()
    {
        if (ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint) Striker.SetLookatTarget(actualBall);
        uniCamGroundEvents.SignatureShot(IsWorthyOfLegend);
        if (IsWorthyOfLegend) mSignatureShotSystem.RunSignatureCamEffect();
        uniCamGroundEvents.OnBatsmanHitShot(null);
        if (isDummyShotAlreadyPlaying) isDummyShotAlreadyPlaying = false;
        if (ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint)
            Striker.SwingAt(ShotSearch.mCurrentBattingShotData.mShotAnimId, MiddleOfBatAtHit, SecondsUntilBat);
        else Striker.SetShotAnimId(ShotSearch.mCurrentBattingShotData.mShotAnimId, BatsmanShotAnimationSpeed);
        Striker.AfterStroke(RestAfterStroke);
        Match.TellBatSwung(ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint);
        if (IsBowling) BowlingController?.UpdateBattingFeedBackData(ShotRecord.myBattingData);
    }

    /// <summary>The direction of the stroke on the ground, whoever bats: of somebody at another device one knows how the ball has left his bat.</summary>
    public float GetCurrentShotAngle => IsBatting ? BattingController?.GetFinalDirectionAngle(false) ?? 0
        : Exchange != null ? Angles.Wrap(Angles.YawOf(ShotRecord.myBattingData.finalVelocity))
        : mBattingAIController.mFinalAngleForAIBatsman;

    public bool IsOffside => GetCurrentShotAngle is not (> 0 and < 180);
    public bool IsBallIsInV => GetCurrentShotAngle is (>= 0 and < 25) or (> 335 and <= 360);

    private ShotAnimId GetDummyShotAnimBasedOnDirection(ZoneId zone) =>
        Fixture.shotCollectionSytem.mBattingShotDataList[Match.LookChance.Pick(Fixture.shotCollectionSytem.Strokes(ShotFootType.eFrontFoot, zone))].mShotAnimId;
}
