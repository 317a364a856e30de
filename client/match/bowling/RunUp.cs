using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>The bowler: who bowls, from which side of the wicket, and the run-up whose animation releases the ball.</summary>
public sealed class RunUp(PhysicsSceneManager match) : MatchPart(match)
{
    private double beganToChoose;

    /// <summary>Seconds that the bowler has taken for his plan.</summary>
    public float SecondsToBall { get; private set; }

    /// <summary>The bowler plans: by the player's controls, or by the computer's at once.</summary>
    public void ChooseDelivery()
    {
        beganToChoose = Time.Now;
        Lesson.CheckForSkipMatchOption();
        if (Fixture.mIsBotMatch) Fixture.isSinglePlayClicked = true;
        if (Ball.isBattingAbilityTriggered && Ball.isBowlingAbilityTriggered)
        {
            Fixture.scoreboard.myTeamStats.totalDoubleAbilityTriggered++;
            HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.AbilityDual);
        }
        Sight.SetBowlerIdleAnimation();
        // The film of an ability has shown everybody.
        Sight.CheckAndHideWicketKeeper(true);
        if (IsBatting) mFielderManager.mCurrentBowler!.SetBowlerAtInitialPos(Innings.currentBowlerSide, PartUnseen);
        if (IsBowling)
        {
            Marker.SetPitchMarkerActiveState(true, false);
            StandAsideWhileAiming();
        }
        else if (Fixture.isSinglePlayClicked)
        {
            Delivery.UpdateBowlingData(Fixture.HasThinkingBowler ? mBowlingBotSystem.GetBowlingDataForBot() : ComputersGoal.BotSystem.GenerataBallData());
            Trajectory.ShowBowlingTrejectory(false);
            Marker.PitchMarkerAnimation();
        }
        Ball.mMayBeWideBall = false;
    }

    public void StartRunUp()
    {
        SecondsToBall = (float)(Time.Now - beganToChoose);
        if (IsBowling) TakePlacesForRunUp();
        mBatsmanManager.Moods.TakeGuard();
        Match.Run(WaitAndStartBowlerRunning());
        mFielderManager.Moods.StartFielderIdleVariations(true);
        mFielderManager.Moods.FielderAssignAnimation(AnimIdForBowlerAndFielder.FielderReadyToField);
        mFielderManager.GetCurrentWK.myCharacter.PlayDirectAnimation(AnimIdForBowlerAndFielder.WkAnticipateToKeep);
        Sight.CheckAndHideWicketKeeper(true);
        uniCamGroundEvents.OnBowlerStartRunUp();
    }

    public void AboutToRelease()
    {
        if (IsBowling)
        {
            Striker.PlayDirectAnimation(AnimIdForBatsman.ReadyForShot_CharSpecific);
            if (Fixture.isSinglePlayClicked && AtWork.Striker.CanStep) Footwork.MoveStrikerToPlannedPlace();
        }
        else if (!Delivery.myBowlingDataUpdated)
        {
            Delivery.UpdateBowlingData(Delivery.GenerateBowlingDataRandom2());
            Trajectory.ShowBowlingTrejectory(false);
            Marker.PitchMarkerAnimation();
        }
        mBatsmanManager.mNonStrikerBatsman!.myCharacter.PlayDirectAnimation(AnimIdForBatsman.AnticipateRunRoundTheWicket);
    }

    public void Release()
    {
        Ball.Moments.Note(BallMoment.Bowled);
        CurrentBowler.DetachBallFromHand(actualBall);
        actualBall.SetParent(Match.Object);
        actualBall.Position = Trajectory.P0;
        Match.TellBallHeld(false);
        Flight.StartMoveBallOnPath();
        Marker.LetMarkerMeetBall();
        Sight.LetBatterSeeBall();
        mFielderManager.Keeper.StartMoveWicketKeeper(0.05f);
        if (Delivery.myBowlingData.isNoBall)
        {
            mScoreManager.currentBallResult = Innings.prevBallResult = BallResult.eNoBall;
            Innings.UpdateMaxExtraRunInfo();
        }
        uniCamGroundEvents.OnBowlerRealseTheBall(MatchCameras.BeforStartCamMoveBackToWK);
    }

    public void OnBowlingControlLocked()
    {
        if (mCurrentGamePlayState is not (GamePlayState.eTriggerBattingAbility or GamePlayState.eTriggerBowlingAbility
            or GamePlayState.eBowlingControlSelection)) return;
        Exchange?.Tell(DecisionMsgType.eBowlingControlLocked);
        Match.SetCurrentGamePlayState(GamePlayState.eBowlerRunnerUp);
    }

    /// <summary>The batter shows that he is ready: a computer does not let him wait.</summary>
    public void OnBatterIsReady()
    {
        if (IsBatting && Fixture.IsAgainstThisDevice && !IsTutorial && !Match.IsHeld && mCurrentGamePlayState == GamePlayState.eBowlingControlSelection)
            OnBowlingControlLocked();
    }

    public void OnBowlerControllerTimerFinish()
    {
        // Only the bowler himself can say when he starts.
        if (IsBatting && Exchange != null) return;
        if (mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) OnBowlingControlLocked();
    }

    public void OnClickBowlerSideChangeBtn(BowlerSide aSide)
    {
        Innings.currentBowlerSide = aSide;
        UpdateElementBasedOnBowlerSide(false);
    }

    /// <summary>Bowler, non-striker and point of release take the places of this side of the wicket.</summary>
    public void UpdateElementBasedOnBowlerSide(bool aIsFirstTime)
    {
        var bowler = mFielderManager.mCurrentBowler!;
        bowler.SetBowlerAtInitialPos(Innings.currentBowlerSide, IsBatting ? PartUnseen : 0);
        bowler.mMyFielder.Object.Euler = new Vector3(0, 180, 0);
        // With a second bowler on the other side the non-striker has nowhere else to go.
        if (aIsFirstTime || !AtWork.Bowler.BothSides) mBatsmanManager.BetweenWickets.ResetNonStrikerAtInitialPos(Innings.currentBowlerSide);
        Trajectory.P0 = bowler.GetBowlersBallTrowPoint(Innings.currentBowlerSide);
        if (!IsBowling) return;
        MatchCameras.SetBowlerFocousCam();
        if (mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) StandAsideWhileAiming();
    }

    /// <summary>
    /// While the player aims, bowler and non-striker stand left and right of the pitch, where he sees them and they hide nothing.
    /// The picture cuts to the run-up, so nobody sees them take their places.
    /// </summary>
    private void StandAsideWhileAiming()
    {
        var side = Innings.currentBowlerSide == BowlerSide.eOverTheWicket ? 1 : -1;
        mFielderManager.mCurrentBowler!.mMyFielder.Object.Position = new Vector3(2.7f * side, 0, 10.2f);
        mBatsmanManager.mNonStrikerBatsman!.Position = new Vector3(-2.7f * side, 0, 10.2f);
    }

    /// <summary>Something comes between his choice and his run: everybody goes back to his place until he chooses anew.</summary>
    public void BreakOff()
    {
        BowlingController?.BreakOff();
        if (IsBowling) TakePlacesForRunUp();
        Shot.EndDummyShot();
        Marker.SetPitchMarkerActiveState(false, false);
    }

    private void TakePlacesForRunUp()
    {
        mFielderManager.mCurrentBowler!.SetBowlerAtInitialPos(Innings.currentBowlerSide);
        mBatsmanManager.BetweenWickets.ResetNonStrikerAtInitialPos(Innings.currentBowlerSide);
    }

    private IEnumerable<Wait> WaitAndStartBowlerRunning()
    {
        var wait = AtWork.Bowler.Waits + (IsBowling && Exchange != null ? Fixture.mSyncDelayTime : 0);
        Delivery.BowlerReleaseTime = wait
            + (CurrentBowler.ContactOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp) - PartUnseen) * CurrentBowler.LengthOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp);
        if (wait > 0) yield return Wait.Seconds(wait);
        if (mCurrentGamePlayState != GamePlayState.eBowlerRunnerUp) yield break;
        StartBowlingRunnerUpAnim(mFielderManager.mCurrentBowler!.GetBowlerNormlizedTime(CurrentBowler.GetMyCharacterId));
        yield return Wait.Seconds(0.6f);
        Lesson.CheckForNoBallAssistIsRequired();
    }

    /// <summary>
    /// Nobody waits while a computer comes from far away, nor for himself: a batter finds the bowler well on his way, and for who bowls the picture
    /// cuts to where he is in full run, but once in an over. So do two players, each at his own device. Whoever else runs with him needs all of the way.
    /// </summary>
    private bool MaySkipRunUp => !IsTutorial && AtWork.Bowler is { BothSides: false, Waits: 0 }
        && (Exchange != null ? Innings.BallsOfThisOver != 0 : Fixture.IsAgainstThisDevice && (IsBatting || Innings.BallsOfThisOver != 0));

    /// <summary>So long one sees him run before he lets go.</summary>
    private const float SecondsSeen = 2.6f;

    /// <summary>The share of his run-up that has happened when it is first seen.</summary>
    private float PartUnseen => !MaySkipRunUp ? 0
        : MathF.Max(CurrentBowler.ContactOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp)
            - SecondsSeen / CurrentBowler.LengthOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp), 0);

    /// <summary>So long before he lets go the picture leaves him and goes on ahead: any earlier, and it would overtake him.</summary>
    private const float SecondsAhead = 1.9f;

    private void StartBowlingRunnerUpAnim(Vector3 aNormlizedTime)
    {
        var unseen = PartUnseen;
        CurrentBowler.PlayDirectAnimationWithMultipleCallback(AnimIdForBowlerAndFielder.Bowling_RunnerUp, false,
            (MathF.Max(aNormlizedTime.X, aNormlizedTime.Z - SecondsAhead / CurrentBowler.LengthOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp)),
                MatchCameras.OnStartCamFollowBowler),
            (aNormlizedTime.Y, () => Match.SetCurrentGamePlayState(GamePlayState.eBowlerAboutToThrowBall)),
            (aNormlizedTime.Z, OnBowlerAnimReachToThrow),
            (0.99f, OnBowlerAnimComplete));
        // He has waited where this part of his way ends.
        mFielderManager.mCurrentBowler!.SetBowlerAtInitialPos(Innings.currentBowlerSide);
        CurrentBowler.SkipTo(unseen);
        if (Fixture.IsAgainstThisDevice) Marker.StopPitchMarkerAnimation();
    }

    private void OnBowlerAnimReachToThrow()
    {
        Sounds?.PlaySFXSound(BowlerTraits.Of(CurrentBowler).Release ?? (CurrentBowler.GetCharacterData.rigType == CharacterRigType.FemaleBody
            ? GamePlayPhysicsSounds.BowlerReleaseBallFemale : GamePlayPhysicsSounds.BowlerReleaseBallMale));
        Match.SetCurrentGamePlayState(GamePlayState.eBowlerThrowBall);
    }

    /// <summary>The run-up has carried the bowler down the pitch: there he stands now.</summary>
    public void OnBowlerAnimComplete()
    {
        var bowler = mFielderManager.mCurrentBowler!;
        bowler.mMyFielder.ResetFielderAfterFinishAnimation();
        bowler.mMyFielder.Post = bowler.GetEndOfRunUp(Innings.currentBowlerSide);
        // His arm still swings through when the batter hits.
        CurrentBowler.EaseInto(AnimIdForBowlerAndFielder.IdleFielderStand, 0.8f);
    }
}
