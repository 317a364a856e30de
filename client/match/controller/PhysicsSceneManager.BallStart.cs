/*
 * Resets the scene for a new ball and carries it up to the release. StartBall clears what the last
 * ball left and puts the ball in the bowler's hand, ChooseDelivery settles the plan where the
 * computer bowls, StartRunUp sets the players in motion, AboutToRelease fills in a delivery that
 * is still absent, and Release puts the ball on its path. The steps hand on their results through
 * shared fields such as myBowlingData, isSinglePlayClicked and prevBallResult, so they have to run
 * in that order.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// From the reset at the start of a ball to the moment in which it leaves the bowler's hand.
public sealed partial class PhysicsSceneManager
{
    /// <summary>The result of the last ball: after a no-ball the next one is a free hit.</summary>
    public BallResult prevBallResult { get; set; }

    /// <summary>
    /// Release sets prevBallResult on a no-ball and ForgetLastBall leaves it alone, so the answer
    /// is still there when StartBall asks for the billboard.
    /// </summary>
    public bool IsFreeHit => prevBallResult == BallResult.eNoBall;

    private void StartBall()
    {
        UpdateGameTime(1);
        mTauntSytem.TauntReset();
        ShowOrHideCharacters(true);
        ForgetLastBall();
        mScoreManager.Object.CancelTweens();
        // The zones begin with the foreseen ball. OnDummyBallReachedBoundary moves them to
        // MainWorld during play, so they have to be brought back before the next prediction.
        MoveScoreZones(predictScene);
        // The real ball is held still and its world stopped, since it will hang on the bowler's
        // hand until Release.
        SetPhysicsOnActualBall(false);
        MainWorld.IsRunning = false;
        OnClickResetBtn();
        UpdateElementBasedOnBowlerSide(true);
        // The stance is read before the fielders are reset and written to the keeper afterwards,
        // so that it is the stance that holds. E3 takes over only its Z.
        var stance = mFielderManager.GetWicketKeeperInitialPos();
        E3 = E3 with { Z = stance.Z };
        mFielderManager.Reset();
        mFielderManager.GetCurrentWK.Position = stance;
        mFielderManager.GetCurrentWK.Object.Rotation = Quaternion.Identity;
        mScoreManager.ResetCurrentBallResult();
        if (IsFreeHit) ShowBillboard("eFreeHit");
        SetPitchMarkerActiveState(false, false);

        mFielderManager.UpdateFielderLookAt(mCurrentGamePlayState, mBatsmanManager.GetStrikerBatsmanPos, false);
        mBatsmanManager.ResetBatsmanAnimation();
        mFielderManager.StartFielderIdleVariations(false);
        StumpsStandAgain();
        ShowAllInFull();

        SetBallActiveStatus(true);
        CurrentBowler.AttachBallOnPrimaryHand(actualBall);
        UpdateBattingAbilityStatus();
        Striker.SetLookatTarget(null);
        UpdateBowlingAttribute();
        PitchMarkerScale = IsTutorial ? 1 : BallMovement.PitchMarkerSize;
        if (mConsumableManager.GetCurrentBattingConsumableType() == ConsumableType.eBattingPowerPlay) mConsumableManager.StartConsumableEffect(true);
        // mOnInningStart is lowered only after this call, so the flag is still up while the state
        // changes for the first ball of an innings.
        ChangeStateBasedOnCondition(0);
        mOnInningStart = false;

        uniCamGroundEvents.OnBowlerReadyToBowl();
        // The plan made here is fetched by ChooseDelivery through GetBowlingDataForBot, in the
        // same match type.
        if (IsBatting && mCurrentMatchType == MatchType.eOnlineBotMatch) mBowlingBotSystem.PlanNextBall();
        OneLoopCompleate = false;
        // This is a one-time request: it is carried out now and cleared on the next line, or the
        // following ball would block the player again.
        if (isBlockAsSoonAsBallLoopStart) OnSetBlockUserState();
        isBlockAsSoonAsBallLoopStart = false;
        SetRequiredRunToWin();
        ShowStandOnBillboard();
        SetPenaltyPercentage(0);
        mFielderManager.mWideThrowId = -1;
        mWideBallDetection.InitWideBallChecker(Striker);
        Sounds?.ResetSoundManagerAfterEachBall();
        Sounds?.PlaySFXSound(SoundLibary.CrowdChearupSounds.CrowdNormal);
        HudDisplayUpdate.ShowCurrentBallDeliveryStatus(0, "", Vector4.One, "", 0, false, 0);
        HudDisplayUpdate.ShowPitchInfoHud(true);
    }

    /// <summary>
    /// Puts the fields of a single ball back to their starting values. A new field that describes
    /// one ball belongs here, or its value leaks into the next. mIsContinueAbility is left out:
    /// CheckForWideV2 sets it, and it has to last until ChooseDelivery clears it.
    /// </summary>
    private void ForgetLastBall()
    {
        mIsConsiderAsDeadBall = ShotConnected = istTimeAnimPitchMarker = wideBallCheckingDone = ballSkidApplied = false;
        mIsBolded = mIsBallOutOfBoundary = mIsStrikerOutOfCrease = mIsHitBoundary = mIsCatchPossible = mIsFieldingDataUpdated = false;
        mCrowdBoundarySoundTrigger = mIsResultSetForCatchOUt = isDummyShotAlreadyPlaying = mIsFinishOneBallLoopCalled = false;
        mUpdateBallInFieldTimer = mCheckForUpdateBallIndex = mRunBtnClicked = isDiveBtnClicked = isUpdateFielderThorwBall = false;
        startMoveBallToWkHand = mIsBallDirectToWk = mIsCheckForBold = mMayBeWideBall = false;
        isBattingAblilityClicked = isBowlingAblilityClicked = isBowlingAbilityTriggered = false;
        secondTutorialBallDone = false;
        wideBallStatus = strikerRunningCount = nonStrikerRunningCount = totalCountThroughRunning = mEdgeConnectZone = 0;
        // This is the neutral bounce; TakeBowlersStrength replaces it with the bowler's own.
        ExtraBounceValue = 1;
        mCurrentBallInFieldTime = secondsSinceRelease = 0;
        prevDistance = 1000;
        // Here -1 means none, because 0 is a real index. WriteBallDown, for one, books a variation
        // as soon as VariationBallType differs from -1.
        mTrajectoryLoopCount = mFinalFielderIndex = mPerfectDataIndex = VariationBallType = -1;
        mIntersectionPoint = mFielderBallConnectionPoint = Vector3.Zero;
        currentShotAnimationType = ShotAnimationType.AllShots;
        mRunningBwWicketDataList.Clear();
        myBowlingData.ballSkidPerentage = 0;
    }

    /// <summary>The bowler plans: by the player's controls, or by the computer's at once.</summary>
    private void ChooseDelivery()
    {
        CheckForSkipMatchOption();
        if (mIsBotMatch) isSinglePlayClicked = true;
        if (isBattingAbilityTriggered && isBowlingAbilityTriggered)
        {
            scoreboard.myTeamStats.totalDoubleAbilityTriggered++;
            HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.AbilityDual);
        }
        SetBowlerIdleAnimation();
        // Comes before the ability type is read below, and before mIsContinueAbility is cleared at
        // the end of the method.
        KeepAbilityAfterWide();
        var against = mAbilityManager.GetCurrentBowlingAbilityType();
        if (against == AbilityType.ePitchMarkerDisable) mAbilityManager.StartAbilityEffect(false);
        if (against == AbilityType.eRoots) Striker.PlayDirectAnimation(AnimIdForBatsman.ReadyForShot);
        if (IsBowling)
        {
            SetPitchMarkerActiveState(true, false);
            StandAsideWhileAiming();
        }
        else if (isSinglePlayClicked)
        {
            // An online bot match uses the ball planned in StartBall; other matches take the next
            // scripted one. If the player bats and isSinglePlayClicked is false, nothing is chosen
            // here.
            UpdateBowlingData(mCurrentMatchType == MatchType.eOnlineBotMatch ? mBowlingBotSystem.GetBowlingDataForBot() : ScriptedBowling.Next());
            ShowBowlingTrejectory(false);
            PitchMarkerAnimation();
        }
        mIsContinueAbility = mMayBeWideBall = false;
        SayBowlerIsReady();
    }

    /// <summary>
    /// The player's side takes new places only if he bowls; guard, fielders, keeper and camera
    /// follow for either side.
    /// </summary>
    private void StartRunUp()
    {
        if (IsBowling) TakePlacesForRunUp();
        mBatsmanManager.TakeGuard();
        Run(WaitAndStartBowlerRunning());
        mFielderManager.StartFielderIdleVariations(true);
        mFielderManager.FielderAssignAnimation(AnimIdForBowlerAndFielder.FielderReadyToField);
        mFielderManager.GetCurrentWK.myCharacter.PlayDirectAnimation(AnimIdForBowlerAndFielder.WkAnticipateToKeep);
        uniCamGroundEvents.OnBowlerStartRunUp();
        CheckForBonusRunRelatedAbilityActiveStatus();
    }

    /// <summary>
    /// The last moment at which a delivery can still be filled in. If the player bats and
    /// myBowlingDataUpdated is still false, a random one is used, so that Release has data to work
    /// with.
    /// </summary>
    private void AboutToRelease()
    {
        if (IsBowling)
        {
            Striker.PlayDirectAnimation(AnimIdForBatsman.ReadyForShot_CharSpecific);
            // The computer's batter goes to his planned place only now, and stays where he is
            // under eRoots.
            if (isSinglePlayClicked && mAbilityManager.GetCurrentBowlingAbilityType() != AbilityType.eRoots) MoveStrikerToPlannedPlace();
        }
        else if (!myBowlingDataUpdated)
        {
            UpdateBowlingData(GenerateBowlingDataRandom2());
            ShowBowlingTrejectory(false);
            PitchMarkerAnimation();
        }
        if (mAbilityManager.GetCurrentBowlingAbilityType() == AbilityType.eSuperSonic) mAbilityManager.StartAbilityEffect(false);
        // The animation is made for round the wicket, so it is mirrored when the bowler comes over
        // the wicket. A non-striker must be present.
        mBatsmanManager.mNonStrikerBatsman!.myCharacter.PlayDirectAnimation(
            AnimIdForBatsman.AnticipateRunRoundTheWicket, mirror: currentBowlerSide == BowlerSide.eOverTheWicket);
    }

    private void Release()
    {
        CurrentBowler.DetachBallFromHand(actualBall);
        // The ball leaves the hand's hierarchy before it is placed at P0, the point from which
        // StartMoveBallOnPath takes it on.
        actualBall.SetParent(Object);
        actualBall.Position = P0;
        DoStuffBeforeAttachBallOnHand(false, true, true);
        StartMoveBallOnPath();
        LetMarkerMeetBall();
        LetBatterSeeBall();
        mFielderManager.StartMoveWicketKeeper(0.05f);
        // A no-ball is booked at the release, before any shot. CheckForWideV2 and ScoreCarriedBall
        // later find this result and leave it standing, while prevBallResult makes the next ball a
        // free hit.
        if (myBowlingData.isNoBall)
        {
            mScoreManager.currentBallResult = prevBallResult = BallResult.eNoBall;
            Shake(HapticsEvent.BowlingNoBall);
            UpdateMaxExtraRunInfo();
        }
        TellKindOfBall();
        uniCamGroundEvents.OnBowlerRealseTheBall(BeforStartCamMoveBackToWK);
    }
}
