/*
 * Takes one ball from the calculated stroke through flight, fielding and throw to the verdict,
 * with one method for each stage of the play. The striker's own device works the stroke out, while
 * otherwise it is replayed from myBattingData; in both cases mPerfectDataIndex tells a hit from a
 * miss. Later stages build on what earlier ones leave behind, such as mFinalVelocity, the score
 * manager's currentBallResult and the fielders' mCurrentThrowBallEnd. A wide throw sends the ball
 * back to eBallInField, and most other endings go through FinishOneBallLoop.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// From the stroke over the field to the judgement at the stumps.
public sealed partial class PhysicsSceneManager
{
    /// <summary>The stroke is one that only this legend plays.</summary>
    public bool IsSignatureShot => currentShotAnimationType == ShotAnimationType.SignatureShot;

    private void CalculateShot()
    {
        ShowAllInFull();
        // The run-up calls this itself near its end, at 0.99. Calling it here too puts the bowler
        // in his standing place even if the stroke is calculated before that.
        OnBowlerAnimComplete();
        mBatsmanManager.ResetStrikerAtRootPos();
        // Read after the reset and before either branch moves the striker: taken later it would
        // already be his final place, and StepFrom would have no step to show.
        var before = Striker.RootPosition;
        if (IsStriker) CalculateOwnShot();
        else ReplayShot();
        if (mPerfectDataIndex != NoPoint) Striker.StepFrom(before);
        WaitAndChangeState(GamePlayState.eExecuteShot, 0);
    }

    private void CalculateOwnShot()
    {
        if (mPerfectDataIndex == NoPoint)
        {
            MissWithoutStroke();
            UpdateFieldingData(false, null);
        }
        else
        {
            // The contact is a point of the ball's path, not of the bat; the striker is then
            // shifted sideways towards it.
            IkGoalPose = dataHolder[mBallIndex];
            MoveStrikerToBall(mBatsmanManager.GetStrikerBatsmanPosRoot);
            DummyBall.Position = IkGoalPose;
            mFinalVelocity = GetFinalVelocityBasedOnShot();
            TimeStroke();
            Run(GenerateShotTrajectory(mFinalVelocity, false));
            // Replaces the outcome judged when the control was released, before the batting data
            // and the timing display are updated.
            CurrentBatsmanOutput = mBatsmanOutpAfterHit;
            UpdateBattingData(null);
        }
        BattingController?.UpdateShotTimingUI(currentHitTiming, CurrentBatsmanOutput, BallPosition.Z, GetBatsmanPosPrediction());
    }

    /// <summary>The stroke stands in the record already, from the computer or from the other device.</summary>
    private void ReplayShot()
    {
        var record = myBattingData;
        mBatsmanManager.ResetStrikerAtFinalPos(record.finalStrikerPos.x, 0, record.finalStrikerPos.z);
        mCurrentBattingShotData = GetBattingShotDataOfOpponent();
        if (mPerfectDataIndex == NoPoint)
        {
            MissWithoutStroke();
            UpdateFieldingData(false, null);
            return;
        }
        DummyBall.Position = IkGoalPose;
        mFinalVelocity = Finite(record.finalVelocity);
        // Written back so that the record holds the same speed as the flight played here, even
        // where Finite had to replace a component.
        record.finalVelocity = mFinalVelocity;
        // Against the computer the flight is simulated as for the player's own stroke. With
        // another device the opponent's version is used, and the stroke is not timed here.
        if (isSinglePlayClicked)
        {
            TimeStroke();
            Run(GenerateShotTrajectory(mFinalVelocity, false));
        }
        else Run(GenerateShotTrajectoryForOpponent(mFinalVelocity, false));
    }

    private void MissWithoutStroke()
    {
        // Keeps an outcome that already names a reason for the miss and replaces the others. The
        // range depends on the declared order of BatsmanOutput.
        if (CurrentBatsmanOutput is < BatsmanOutput.eOutOfScope or > BatsmanOutput.eLateMiss) CurrentBatsmanOutput = BatsmanOutput.eIncorrectBatsmanPos;
        mFinalVelocity = Vector3.Zero;
        UpdateBattingData(IsStriker ? null : myBattingData);
    }

    /// <summary>Plays the stroke so fast that its bat is there when the ball is.</summary>
    private void TimeStroke()
    {
        BallTimeToReach = CalculateBallTimeToReachBat();
        // A stroke whose bat arrives after 0.4 s, for a ball that needs 0.2 s, plays at speed 2;
        // for a ball that needs 0.8 s it plays at 0.5. The time must be above zero, as a float
        // division would give an infinite speed and no exception.
        BatsmanShotAnimationSpeed = mCurrentBattingShotData.mPerfectFrameTime / BallTimeToReach;
    }

    private void ExecuteShot()
    {
        if (mPerfectDataIndex != NoPoint) Striker.SetLookatTarget(actualBall);
        // Passed for ordinary strokes as well, as false. Contact is tested too, because a search
        // without contact leaves the animation type untouched.
        uniCamGroundEvents.SignatureShot(mPerfectDataIndex != NoPoint && IsSignatureShot);
        if (mPerfectDataIndex != NoPoint && IsSignatureShot) mSignatureShotSystem.RunSignatureCamEffect();
        uniCamGroundEvents.OnBatsmanHitShot(null);
        // PlayDummyShotAnim looks at this flag after its 1.2 s and then stops; left set, it would
        // put the striker back into the ready pose in the middle of the real stroke.
        if (isDummyShotAlreadyPlaying) isDummyShotAlreadyPlaying = false;
        // With contact the swing is aimed so that the blade's contact point, not its middle, lands
        // on the ball at the right moment. Without contact there is nothing to aim at, and only
        // the animation plays.
        if (mPerfectDataIndex != NoPoint) Striker.SwingAt(mCurrentBattingShotData.mShotAnimId, MiddleOfBatAtHit, SecondsUntilBat);
        else Striker.SetShotAnimId(mCurrentBattingShotData.mShotAnimId, BatsmanShotAnimationSpeed);
        Striker.AfterStroke(RestAfterStroke);
        if (IsBowling) BowlingController?.UpdateBattingFeedBackData(myBattingData);
        StopBowlingEffect(AbilityType.eRoots);
        TellCoachOfHit();
    }

    private void SendBallIntoField()
    {
        // Has to come before HoldForImpact, which remembers the current pace and restores it after
        // the pause; the other way round, the earlier pace would come back during the flight.
        UpdateGameTime(IsOutdoor ? Rules.Pace.FieldOutdoor : Rules.Pace.FieldIndoor);
        if (IsStriker && CurrentBatsmanOutput == BatsmanOutput.ePerfectShot && !mSignatureShotSystem.IsRunning) Run(HoldForImpact());
        if (mSignatureShotSystem.IsRunning) uniCamGroundEvents.OnBatsmanHitSignatureShot(mSignatureShotSystem.Finish);
        mUpdateBallInFieldTimer = true;
        mFielderManager.FielderAssignAnimation(AnimIdForBowlerAndFielder.IdleFielderStand);
        ExecuteShotSfx();
        // Cleared before the ball starts to move, since GatherBall takes a true value as the end
        // of its movement.
        isBallLoopFinish = false;
        MoveBallOnTrajectory();
        if (!EndsWithShot()) Run(CheckForFieldingStart());
        SetPitchMarkerActiveState(false, false);
        StartEffectsOfShot();
        // An overthrow comes through this stage as well, but no bat was involved: no camera shake,
        // no new decision of the computer to run, no check on the non-striker.
        if (mFielderManager.mIsTrajectoryForOverThrow) return;
        if (IsBatting) mCameraController.ShakeCamera(BattingController?.GetFinalHorizontalForce() ?? 0);
        else if (isSinglePlayClicked) mBattingAIController.CheckForAIToTakeRun(totalCountThroughRunning);
        Run(WaitAndCheckForNonStrikerReturn());
    }

    private void GatherBall()
    {
        UpdateGameTime(IsOutdoor ? Rules.Pace.GatherOutdoor : Rules.Pace.GatherIndoor);
        // Moves on only if the ball has finished its path; otherwise this stage changes nothing
        // but the pace.
        if (isBallLoopFinish) WaitAndChangeState(GamePlayState.eFielderFieldBall, 0);
    }

    private void JudgeFieldedBall()
    {
        // Goes first because it may change the catch decision; the result is read only afterwards.
        CheckForReboundAndChangeCatchDecision();
        var result = mScoreManager.currentBallResult;
        if (mIsBallDirectToWk || mIsBolded || result is BallResult.eCatchOut or BallResult.eBoldOut)
        {
            // Being bowled outranks a catch, so such a ball goes to EndAtKeeper even when the
            // result says caught.
            if (result == BallResult.eCatchOut && !mIsBolded) CelebrateCatch();
            else EndAtKeeper(result);
        }
        else uniCamGroundEvents.OnFielderFieldTheBall(mFielderManager.mCurrentThrowBallEnd);
        StopBattingEffect(AbilityType.ePowerShot, AbilityType.eSonicBoom, AbilityType.eScatter);
    }

    private void CelebrateCatch()
    {
        uniCamGroundEvents.OnFielderCatch();
        mFielderManager.PlayReactionAnim(FielderReactionCondition.eReactionOnCatchOut, 0.5f);
        CrowdSoundForOut();
    }

    private void EndAtKeeper(BallResult result)
    {
        uniCamGroundEvents.OnFielderFieldTheBall(ThrowBallEnd.eWkEnd);
        // A possible stumping keeps the ball open: the method returns without a reaction and
        // without FinishOneBallLoop. A batter already bowled is not tested for it.
        if (!mIsBolded && CheckForStumping())
        {
            mFielderManager.mIsReadyForStumping = true;
            return;
        }
        // Bowled comes before any result. The numbers are the delay of the reaction and the wait
        // before the ball is closed: 0.06 and 1.2 for bowled, 0.8 and 0.6 for a plain take.
        var (reaction, after, wait) = mIsBolded ? (FielderReactionCondition.eReactionOnBoldOut, 0.06f, 1.2f) : result switch
        {
            BallResult.eNoBall => (FielderReactionCondition.eReactionOnNoBall, 0.8f, 1.2f),
            BallResult.eWideBall => (FielderReactionCondition.eReactionOnWideBall, 0.8f, 1.2f),
            _ => (FielderReactionCondition.eKeeperCollectBallPositive, 0.8f, 0.6f),
        };
        mFielderManager.PlayReactionAnim(reaction, after);
        FinishOneBallLoop(1, wait);
    }

    private void ThrowBall()
    {
        StopBattingEffect(AbilityType.eIgnite);
        StopBowlingEffect(AbilityType.eStatic);
        Striker.SetLookatTarget(null);
        var field = mFielderManager;
        var end = field.mCurrentThrowBallEnd;
        var atBowler = end == ThrowBallEnd.eBowlerEnd;
        // A direct hit aims at the stumps, at z 13.6 for the bowler's end and -13.6 for the
        // keeper's; any other throw goes to the collecting point. That call takes true for the
        // keeper's end, hence the negation.
        var target = field.mIsDirectHit ? new Vector3(0, 0.46f, atBowler ? 13.6f : -13.6f) : field.GetThorwBallCollectPoint(!atBowler);
        uniCamGroundEvents.OnFielderThrow(end);
        // A throw that already belongs to an overthrow goes to its target, so one wide throw does
        // not lead to another.
        if (field.mWideThrowId >= 0 && !field.mIsTrajectoryForOverThrow)
        {
            ThrowWide(target);
            return;
        }
        ThrowTo(target);
        field.UpdateFielderLookAt(mCurrentGamePlayState, target, true);
        field.PlayReactionAnim(HasMisfielded ? FielderReactionCondition.eReactionAfterFieldNegative : FielderReactionCondition.eReactionAfterFieldPositive, 0);
    }

    /// <summary>The throw misses its end: the ball is in the field once more, and others have to run for it.</summary>
    private void ThrowWide(Vector3 target)
    {
        // Time for the distance to the intended target plus half a second: a throw of 1 s becomes
        // a flight of 1.5 s.
        var time = mFielderManager.GetThrowTime(Vector3.Distance(BallPosition, target)) + 0.5f;
        // The first fielding is forgotten before the new path is made, so that fielder, catch and
        // boundary are decided afresh and not taken over from the stroke.
        mTrajectoryLoopCount = mFinalFielderIndex = -1;
        mIntersectionPoint = mFielderBallConnectionPoint = Vector3.Zero;
        mIsHitBoundary = mIsCatchPossible = mIsFieldingDataUpdated = false;
        ClearTrajectory();
        mFielderManager.ResetAfterThrow();
        DummyBall.Position = BallPosition;
        mFinalVelocity = Calculate_Velocity(BallPosition, GetTargetForWidethrow(BallPosition, target), time);
        Run(GenerateShotTrajectory(mFinalVelocity, aIsForOverThrow: true));
        // Comes after the trajectory has been started, because the eBallInField stage moves the
        // ball along it.
        SetCurrentGamePlayState(GamePlayState.eBallInField);
    }

    /// <summary>
    /// A ball secured at the second attempt does not count as misfielded.
    /// </summary>
    private bool HasMisfielded => mFielderManager.mIsMissField && !mFielderManager.IsBallCollectInSecondAttempt();

    private void JudgeThrow()
    {
        // The batter loses the run option before the run-out is judged.
        if (IsBatting) DisableRunOption();
        var field = mFielderManager;
        var end = field.mCurrentThrowBallEnd;
        var atBowler = end == ThrowBallEnd.eBowlerEnd;
        var isOut = atBowler ? mBatsmanManager.CheckForRunOutAtBowlerEnd() : mBatsmanManager.CheckForRunOutAtWKEnd();
        if (isOut)
        {
            // The no-ball has to be noted before the next line overwrites the result; in the other
            // order it would be lost.
            if (mScoreManager.currentBallResult == BallResult.eNoBall) mScoreManager.mIsRunoutAtNoBall = true;
            mScoreManager.currentBallResult = BallResult.eRunOut;
            CrowdSoundForOut();
            uniCamGroundEvents.OnCompleteRun(true, () =>
            {
                HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.RunOut, callback: ResetHudAfterHudAnim);
                HapticOnOut();
            });
        }
        // A direct hit breaks the stumps even when the batter is home.
        if (isOut || field.mIsDirectHit) BreakStumps(end, AnimIdForStump.MiddleStumpSlow);
        if (field.mIsDirectHit) OnBallHitOnStumps(false);
        SayHowThrowEnded(isOut, field.mIsDirectHit);
        if (!isOut)
        {
            // An extra reaction at once for a batter who had to dive; the general one below still
            // follows, with its delay of 0.8.
            if (IsBatsmanOrNonStrikerCloseCallWhileRunning) field.PlayReactionAnim(FielderReactionCondition.eReactionOnNotRunOutCloseCall, 0);
        }
        // When a batter is out, misfielding no longer matters. A direct hit makes up for a
        // misfield: not out at the bowler's end after one gives eBowlerCollectBallNegative, but
        // eBowlerCollectBallPositive if the stumps were hit.
        field.PlayReactionAnim((isOut, atBowler, HasMisfielded && !field.mIsDirectHit) switch
        {
            (true, true, _) => FielderReactionCondition.eReactionOnRunOutAtBowerEnd,
            (true, false, _) => FielderReactionCondition.eReactionOnRunOutAtWkEnd,
            (false, true, false) => FielderReactionCondition.eBowlerCollectBallPositive,
            (false, true, true) => FielderReactionCondition.eBowlerCollectBallNegative,
            (false, false, false) => FielderReactionCondition.eKeeperCollectBallPositive,
            (false, false, true) => FielderReactionCondition.eKeeperCollectBallNegative,
        }, 0.8f);
        if (!IsOutdoor) ShowWallRuns();
        FinishOneBallLoop(1, 0.2f);
    }

    private bool IsBatsmanOrNonStrikerCloseCallWhileRunning => IsDiving(Striker) || IsDiving(mBatsmanManager.mNonStrikerBatsman!.myCharacter);

    /// <summary>
    /// CurrentState is text, so it is compared with the names of the enum members. It tells the
    /// pose at the moment of asking, so the answer holds only while the throw is being judged.
    /// </summary>
    private static bool IsDiving(Character batter) => batter.CurrentState is nameof(AnimIdForBatsman.DiveRunner) or nameof(AnimIdForBatsman.DiveRunner_v2)
        or nameof(AnimIdForBatsman.ReachInsideCrease);

    /// <summary>A speed that no ball can have never comes into the match.</summary>
    private static Vector3 Finite(Vector3 v) => new(float.IsFinite(v.X) ? v.X : 3, float.IsFinite(v.Y) ? v.Y : 3, float.IsFinite(v.Z) ? v.Z : 3);
}
