/*
 * Moves a ball through its states and does the work that belongs to them. A change is first
 * checked, then the old state is tidied up, the new one is stored, its work is started in one of
 * the rooms, and at last the watchers are told. Between changes, the frame and physics callbacks
 * look at the current state and poll the rooms, which may ask for the next change. Entering
 * eBallLoopInitiate replaces the Ball and sets up the ground; that work runs in a fixed order,
 * because later steps read what earlier ones have set.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The states of a ball: the one way to change them, and what is looked at in every frame.
public sealed partial class PhysicsSceneManager
{
    public GamePlayState mCurrentGamePlayState { get; private set; }

    /// <summary>
    /// Replaced as a whole, never changed in place. A watcher that joins or leaves while the others
    /// are being told does not disturb the loop over the old array; it counts from the next change
    /// on.
    /// </summary>
    private Action<GamePlayState, GamePlayState>[] watchers = [];

    /// <summary>Tells of every change: the state that was left and the one that was entered.</summary>
    public event Action<GamePlayState, GamePlayState> GamePlayStateChanged
    {
        add => watchers = [.. watchers, value];
        // Takes out every entry equal to the value, so one removal undoes several additions of the
        // same handler.
        remove => watchers = [.. watchers.Where(each => each != value)];
    }

    /// <param name="aIsIgnoreBlockState">Also from the states that let a ball only end.</param>
    public void SetCurrentGamePlayState(GamePlayState aState, bool aIsIgnoreBlockState = false, bool isShortTransition = false)
    {
        var left = mCurrentGamePlayState;
        // A refused change is dropped without a word to the caller. From eRelaxState, for example,
        // eBallLoopInitiate passes, while eBallInField needs aIsIgnoreBlockState. That flag does
        // not help once IsFinished is true: then eNone alone gets through.
        if (aState == left || (!aIsIgnoreBlockState && !MayLeaveFor(aState)) || (IsFinished && aState != GamePlayState.eNone)) return;
        // Runs while mCurrentGamePlayState still holds the old state; the work after the change
        // already reads the new one.
        DoBeforeGamePlaySateChange(left);
        mCurrentGamePlayState = aState;
        DoAfterGamePlayStateChange(aState, isShortTransition);
        // Told last, when the new state's work has been started. Should that work change the state
        // at once, the watchers would hear of the inner change before this one.
        TellWatchers(left, aState);
    }

    /// <summary>They show, sing and count. Where one of them fails, the ball flies on, and the others hear of it all the same.</summary>
    private void TellWatchers(GamePlayState left, GamePlayState entered)
    {
        foreach (var watcher in watchers)
        {
            // Caught one by one, inside the loop: a try around the whole loop would keep the news
            // from those that come after the failing one.
            try { watcher(left, entered); }
            catch (Exception error) { Log.Error($"{watcher.Target?.GetType().Name} at {entered}", error); }
        }
    }

    /// <summary>Changes the state later: after some game time, or with 0 at the end of this very frame.</summary>
    public void WaitAndChangeState(GamePlayState aNextState, float aWaitTime, bool aIsIgnoreBlockState = false, bool isShortTransition = false)
    {
        Run(Steps());

        IEnumerable<Wait> Steps()
        {
            // The comparison with 0 is exact. Even the shortest wait lets the caller finish its
            // own work before the state changes, and StartBall counts on that.
            yield return aWaitTime == 0 ? Wait.EndOfFrame : Wait.Seconds(aWaitTime);
            // Whether the change is allowed is decided now, by the state that holds after the
            // wait, not by the one in which it was asked for.
            SetCurrentGamePlayState(aNextState, aIsIgnoreBlockState, isShortTransition);
        }
    }

    /// <summary>What comes before the bowler's choice: consumables, a class, an offer of abilities, or nothing.</summary>
    public void ChangeStateBasedOnCondition(float aWaitTimeForStateChange)
    {
        var next = GamePlayState.eBowlingControlSelection;
        // The first ball of an innings goes to the consumables without delay, whatever wait was
        // asked for. StartBall sets HasBegun right after this method has read it.
        if (!Innings.HasBegun) (next, aWaitTimeForStateChange) = (GamePlayState.eIntroductionStateConsumable, 0);
        else
        {
            // The batter is asked first; if an ability is shown for him, the bowler is not asked
            // for this ball.
            if (AbilityUse.ShowAbilityForPlayer(aIsBatsman: true) || AbilityUse.ShowAbilityForPlayer(aIsBatsman: false))
                next = GamePlayState.eWaitingForAbility;
            // Comes after the abilities and overrules them: with both due, the class is
            // introduced, and the wait falls to 0.
            if (Lesson.CheckForClassIntroduction()) (next, aWaitTimeForStateChange) = (GamePlayState.eIntroductionStatePlayerClass, 0);
        }
        WaitAndChangeState(next, aWaitTimeForStateChange);
    }

    protected override void OnUpdate()
    {
        var z = BallPosition.Z;
        // Also asked while time is held and the help has been switched off, since otherwise
        // nothing here would end the hold.
        if (Lesson.mIsTimingAssistOn || Lesson.isTimeHeld) Lesson.HoldTimeWhileShotIsPossible(z);
        switch (mCurrentGamePlayState)
        {
            case GamePlayState.eBowlingControlSelection or GamePlayState.eBowlerRunnerUp or GamePlayState.eBowlerAboutToThrowBall:
                Marker.ActivePitchMakerBasedOnZ();
                break;
            case GamePlayState.eBowlerThrowBall:
                Umpire.TrackWide();
                // The batting side looks for its own missing stroke. The bowling side takes the
                // opponent's stroke once its data has come and is not yet on show. Until then,
                // against another device, the ball flies on to a depth of -13: at -12.9 time still
                // runs, at -13.1 it is set to 0, so that the ball does not pass the batter before
                // his answer is known.
                if (IsBatting)
                {
                    Shot.CheckForNoShotPlayDataSet();
                    Marker.ActivePitchMakerBasedOnZ();
                }
                else if (ShotRecord.myBattingDataUpdated && !ShotRecord.isBallResultDisplay) ShotRecord.AnswerWithOpponentsShot(z);
                else if (IsWaitingForStroke) UpdateGameTime(0);
                break;
            case GamePlayState.eCalculateShotData or GamePlayState.eExecuteShot or GamePlayState.eBallBodyCollision:
                Umpire.TrackWide();
                // These three states share the watch for a wide, but the bat swings in
                // eExecuteShot alone, and not before the search has found a point.
                if (mCurrentGamePlayState == GamePlayState.eExecuteShot && ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint)
                    Striker.SwingOn(Shot.SecondsUntilBat);
                break;
            case GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint or GamePlayState.eFielderCatchBall:
                Chase.LookAfterField();
                break;
            case GamePlayState.eFielderFieldBall:
                // The ball can be fielded with no stroke recorded yet, so the missing one is
                // looked for here too, as in eDroneUmpireState.
                if (!ShotRecord.myBattingDataUpdated) Shot.CheckForNoShotPlayDataSet();
                Chase.LookAfterField();
                break;
            case GamePlayState.eFielderThrowBall:
                Runs.CheckRunningBwWicketForBowlingTeam();
                break;
            case GamePlayState.eFielderThrowBallReached:
                Chase.LookAfterField();
                break;
            case GamePlayState.eDroneUmpireState:
                if (!ShotRecord.myBattingDataUpdated) Shot.CheckForNoShotPlayDataSet();
                break;
        }
        // These two run in whatever state the ball is, after the work above, and so see a state
        // that has just been changed there.
        Ball.WallRuns.Watch();
        EndOfBall.EndBallThatHangs();
    }

    /// <summary>The ball has come to the batter, and nobody knows yet what he does with it.</summary>
    public bool IsWaitingForStroke => Exchange != null && IsBowling && mCurrentGamePlayState == GamePlayState.eBowlerThrowBall
        && !ShotRecord.myBattingDataUpdated && BallPosition.Z < -13;

    protected override void OnFixedStep()
    {
        // The ball is moved before the states are looked at, so the checks below judge its place
        // in this step and not in the last one.
        if (Flight.mIsBallAllowMovingOnPath) Flight.CheckForMoveBallOnPath();
        if (Chase.Path.IsLed) Chase.Path.MoveBallOnPathForBallInField();
        // Counted in fixed steps, so the time in the field grows with the physics and not with the
        // frame rate.
        if (Ball.mUpdateBallInFieldTimer) Ball.mCurrentBallInFieldTime += Time.FixedDelta;
        switch (mCurrentGamePlayState)
        {
            // What the other side has still to hit, late as it is, is not his.
            case GamePlayState.eBowlerThrowBall when ShotRecord.myBattingDataUpdated && !((BatsmanOutput)ShotRecord.myBattingData.finalBatsmanOutput).IsHit():
            // The condition holds for both states. A hit matches no case here, and the keeper
            // leaves the ball alone.
            case GamePlayState.eCalculateShotData or GamePlayState.eExecuteShot when !Shot.CurrentBatsmanOutput.IsHit():
                Flight.LetKeeperCollect();
                break;
            case GamePlayState.eBallInField: Chase.Path.TrackFreeBall(); break;
            // Also when nothing hangs on it any more, a throw comes to its end.
            case GamePlayState.eFielderThrowBall or GamePlayState.eRelaxState or GamePlayState.eTransiction: Throw.FlyThrow(); break;
        }
        // Asked last, after the ball has moved, and just while the flag is up; the stumps are not
        // tested otherwise.
        if (Flight.mIsCheckForBold && Umpire.CheckForBold()) Umpire.BowlHim();
    }

    protected override void OnLateUpdate()
    {
        // Compares by the order of the GamePlayState members, both ends included; a state moved or
        // inserted there changes when the rope is checked. Indoor grounds have walls instead and
        // skip this.
        if (IsOutdoor && mCurrentGamePlayState is >= GamePlayState.eBallInField and <= GamePlayState.eFielderThrowBall)
            Umpire.CheckBoundaryInCaseOfSkipPhysicsCollistion();
        // The camera goes last, after the updates and the boundary check, so it follows what this
        // frame has settled.
        MatchCameras.LeadCamera();
    }

    /// <summary>A ball that is over lets only the next one begin; a blocked one nothing.</summary>
    private bool MayLeaveFor(GamePlayState next) => mCurrentGamePlayState switch
    {
        GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState =>
            next is GamePlayState.eNone or GamePlayState.eBallLoopInitiate or GamePlayState.eTransiction,
        GamePlayState.eBlockUserForOneBallLoop => false,
        _ => true,
    };

    private void DoBeforeGamePlaySateChange(GamePlayState left)
    {
        // The keeper lets go of the ball here, before the work of eBallLoopInitiate hands it to
        // the bowler.
        if (left == GamePlayState.eTransiction) mFielderManager.Keeper.DetachBallWithWk();
        mGamePlayUIController.UpdateBeforeGamePlayStateChange(left);
        if (mCurrentGameState == GameState.eGamePlayRunning) Announcer.SetHudCharacterRef();
    }

    /// <summary>
    /// Starts the work of the state just entered. Introductions and the wait for an ability are run
    /// as routines that may last longer than this call; the others are plain calls. A state without
    /// a case has no work here, but the interface is still told of it.
    /// </summary>
    private void DoAfterGamePlayStateChange(GamePlayState entered, bool isShortTransition)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate: StartBall(); break;
            case GamePlayState.eSpecialShotExecution: Ball.SpecialShot.Begin(); break;
            case GamePlayState.eIntroductionStateConsumable: Run(Announcer.PlayConsumableCommentary()); break;
            case GamePlayState.eIntroductionStatePlayerClass: Run(Lesson.IntroduceClass()); break;
            case GamePlayState.eWaitingForAbility: Run(AbilityUse.OnBotAbility(random: true, delay: 0)); break;
            case GamePlayState.eTriggerBattingAbility or GamePlayState.eTriggerBowlingAbility: AbilityUse.ShowAbility(); break;
            case GamePlayState.eBowlingControlSelection: RunUp.ChooseDelivery(); break;
            case GamePlayState.eBowlerRunnerUp: RunUp.StartRunUp(); break;
            case GamePlayState.eBowlerAboutToThrowBall: RunUp.AboutToRelease(); break;
            case GamePlayState.eBowlerThrowBall: RunUp.Release(); break;
            case GamePlayState.eCalculateShotData: Shot.CalculateShot(); break;
            case GamePlayState.eExecuteShot: Shot.ExecuteShot(); break;
            case GamePlayState.eBallInField: Chase.SendBallIntoField(); break;
            case GamePlayState.eFielderReachedAtFieldPoint: Chase.GatherBall(); break;
            case GamePlayState.eFielderFieldBall: Umpire.JudgeFieldedBall(); break;
            case GamePlayState.eFielderThrowBall: Throw.ThrowBall(); break;
            case GamePlayState.eFielderThrowBallReached: Umpire.JudgeThrow(); break;
            case GamePlayState.eDroneUmpireState: DecisionFilm.ShowDecision(); break;
            case GamePlayState.eRelaxState: EndOfBall.Relax(); break;
        }
        mGamePlayUIController.UpdateAfterGamePlayStateChange(entered, isShortTransition);
    }

    /// <summary>A side begins with nothing but its side: no balls, no runs towards an ability, no bowler yet.</summary>
    public void BeginInnings() => Innings = new Innings(this, Innings.mCurrentPlayerState);

    /// <summary>A new ball: nothing of the last one is left but what the innings remembers.</summary>
    private void StartBall()
    {
        LeaveLastBall();
        TakeNewBall();
        SendAllToTheirPlaces();
        HandBallToBowler();
        TellOfNewBall();
    }

    private void LeaveLastBall()
    {
        // The last ball may have left time at 0 while a stroke was awaited; without this the new
        // one would stand still.
        UpdateGameTime(1);
        mTimelineManager.RemoveCutscene();
        mTauntSytem.TauntReset();
        Sight.ShowOrHideCharacters(true);
        Flight.StopGliding();
    }

    private void TakeNewBall()
    {
        // Trajectory reads through Ball, so the same name means another object after the next
        // line. The mark has to be taken out first and is put into the new trajectory afterwards;
        // on the first ball of an innings it is not carried over.
        var mark = Trajectory.P3;
        Ball = new Ball(this, Ball) { HasKeptAbility = mAbilityManager.IsBattingAbilityTriggered() };
        // The bowler's mark lies where he has left it, at both devices. The computer has none before it has planned its ball.
        if ((IsBowling || Exchange != null) && Innings.HasBegun && !IsTutorial) Trajectory.P3 = mark;
    }

    private void SendAllToTheirPlaces()
    {
        mScoreManager.Object.CancelTweens();
        Fixture.MoveScoreZones(predictScene);
        Fixture.OpenGallery();
        SetPhysicsOnActualBall(false);
        // Whatever held the last one up on the grass.
        ActualBody.Drag = 0;
        // Taking the ball out of the physics does not stop the world, so that is done here.
        MainWorld.IsRunning = false;
        actualBall.CancelTweens();
        // Uses the mark that TakeNewBall has just settled, which is why the new ball must exist by
        // now.
        Marker.PitchMarkerPosition = Trajectory.P3;
        mBatsmanManager.ResetStrikerAtInitialPos();
        RunUp.UpdateElementBasedOnBowlerSide(true);
        // Taken before the fielders are reset and given back after it, so that the reset cannot
        // move the keeper from his stance. E3 takes over just his depth; its X and Y stay.
        var stance = mFielderManager.Keeper.GetWicketKeeperInitialPos();
        Trajectory.E3 = Trajectory.E3 with { Z = stance.Z };
        mFielderManager.Reset();
        mFielderManager.GetCurrentWK.Position = stance;
        mFielderManager.GetCurrentWK.Object.Rotation = Quaternion.Identity;
        mScoreManager.ResetCurrentBallResult();
        // Keeps the answer as it was at the start, should IsFreeHit change while the ball is
        // played.
        Ball.BeganAsFreeHit = Ball.IsFreeHit;
        Marker.SetPitchMarkerActiveState(false, false);
        mFielderManager.Moods.UpdateFielderLookAt(mCurrentGamePlayState, mBatsmanManager.GetStrikerBatsmanPos, false);
        mBatsmanManager.Moods.ResetBatsmanAnimation();
        mFielderManager.Moods.StartFielderIdleVariations(false);
        Umpire.StumpsStandAgain();
        Sight.ShowAllInFull();
    }

    private void HandBallToBowler()
    {
        actualBall.SetActive(true);
        CurrentBowler.AttachBallOnPrimaryHand(actualBall);
        HudDisplayUpdate.AbilityValueImmediate(AbilityUse.GetCurrentBattingAbilityFillAmount);
        Striker.SetLookatTarget(null);
        Delivery.UpdateBowlingAttribute();
        // Read after UpdateBowlingAttribute, so that it fits this delivery. In the tutorial the
        // size is ScaleInLesson for a bowling pupil and 1 for a batting one.
        Marker.PitchMarkerScale = !IsTutorial ? Delivery.BallMovement.PitchMarkerSize : IsBowling ? Marker.ScaleInLesson : 1;
        // Must stand before the next line: with HasBegun already true, the first ball would miss
        // the consumables. The wait of 0 puts the change at the end of the frame, so TellOfNewBall
        // still runs in eBallLoopInitiate.
        ChangeStateBasedOnCondition(0);
        Innings.HasBegun = true;
    }

    /// <summary>Cameras, the computer, sounds and boards.</summary>
    private void TellOfNewBall()
    {
        uniCamGroundEvents.OnBowlerReadyToBowl();
        // The plan is made when the new ball and its trajectory are there; made earlier, it would
        // go to the ball that was thrown away. A computer that does not think as a bowler just
        // sets its field, and not in the tutorial.
        if (IsBatting && Fixture.HasThinkingBowler) mBowlingBotSystem.PlanNextBall();
        else if (IsBatting && Fixture.mIsBotMatch && !IsTutorial) ComputersGoal.BotSystem.SetField();
        EndOfBall.BallHasBegun();
        Innings.SetRequiredRunToWin();
        mWideBallDetection.InitWideBallChecker(Striker);
        // Sounds may be missing, and the ball goes on without them. The reset comes before the
        // crowd, so that it cannot silence it again.
        Sounds?.ResetSoundManagerAfterEachBall();
        Sounds?.PlaySFXSound(SoundLibary.CrowdChearupSounds.CrowdNormal);
        HudDisplayUpdate.ShowCurrentBallDeliveryStatus(0, "", Vector4.One, "", 0, false, 0);
        HudDisplayUpdate.ShowPitchInfoHud(true);
    }
}
