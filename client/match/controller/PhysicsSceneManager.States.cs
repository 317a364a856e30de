using Quorvale.Engine;

namespace Quorvale;

// The states of a ball: the one way to change them, and what is looked at in every frame.
public sealed partial class PhysicsSceneManager
{
    private float secondsSinceRelease;

    public GamePlayState mCurrentGamePlayState { get; private set; }
    public bool isTimeSlowDown { get; private set; }

    /// <summary>This ball's records are in place.</summary>
    public bool myBattingDataUpdated { get; private set; }

    public bool myBowlingDataUpdated { get; private set; }

    /// <summary>The batting record of the other side has been acted on.</summary>
    private bool isBallResultDisplay;

    private bool wideBallCheckingDone;

    /// <summary>Tells of every change: the state that was left and the one that was entered.</summary>
    public event Action<GamePlayState, GamePlayState>? GamePlayStateChanged;

    /// <param name="aIsIgnoreBlockState">Also from the states that let a ball only end.</param>
    public void SetCurrentGamePlayState(GamePlayState aState, bool aIsIgnoreBlockState = false, bool isShortTransition = false)
    {
        var left = mCurrentGamePlayState;
        if (aState == left || (!aIsIgnoreBlockState && !MayLeaveFor(aState))) return;
        DoBeforeGamePlaySateChange(left);
        mCurrentGamePlayState = aState;
        DoAfterGamePlayStateChange(aState, isShortTransition);
        GamePlayStateChanged?.Invoke(left, aState);
    }

    public void SetCurrentPlayerState(PlayerState aPlayerState)
    {
        mCurrentPlayerState = aPlayerState;
        mCurrentBatsmanSubState = aPlayerState == PlayerState.eBattingTeam ? BatsmanSubState.eStriker : BatsmanSubState.eNone;
    }

    /// <summary>Changes the state later: after some game time, or with 0 at the end of this very frame.</summary>
    public void WaitAndChangeState(GamePlayState aNextState, float aWaitTime, bool aIsIgnoreBlockState = false, bool isShortTransition = false)
    {
        Run(Steps());

        IEnumerable<Wait> Steps()
        {
            yield return aWaitTime == 0 ? Wait.EndOfFrame : Wait.Seconds(aWaitTime);
            SetCurrentGamePlayState(aNextState, aIsIgnoreBlockState, isShortTransition);
        }
    }

    /// <summary>What comes before the bowler's choice: consumables, a class, an offer of abilities, or nothing.</summary>
    public void ChangeStateBasedOnCondition(float aWaitTimeForStateChange)
    {
        var next = GamePlayState.eBowlingControlSelection;
        if (mOnInningStart) (next, aWaitTimeForStateChange) = (GamePlayState.eIntroductionStateConsumable, 0);
        else
        {
            if (ShowAbilityForPlayer(aIsBatsman: true) || ShowAbilityForPlayer(aIsBatsman: false)) next = GamePlayState.eWaitingForAbility;
            if (CheckForClassIntroduction()) (next, aWaitTimeForStateChange) = (GamePlayState.eIntroductionStatePlayerClass, 0);
        }
        WaitAndChangeState(next, aWaitTimeForStateChange);
    }

    protected override void OnUpdate()
    {
        var z = BallPosition.Z;
        if (mIsTimingAssistOn || isTimeHeld) HoldTimeWhileShotIsPossible(z);
        switch (mCurrentGamePlayState)
        {
            case GamePlayState.eNone:
                if (isTimeSlowDown && mCurrentGameState == GameState.eGamePlayRunning) UpdateGameTime(1);
                break;
            case GamePlayState.eBowlingControlSelection or GamePlayState.eBowlerRunnerUp or GamePlayState.eBowlerAboutToThrowBall:
                ActivePitchMakerBasedOnZ();
                break;
            case GamePlayState.eBowlerThrowBall:
                TrackWide();
                if (IsStriker)
                {
                    CheckForNoShotPlayDataSet();
                    ActivePitchMakerBasedOnZ();
                }
                else if (myBattingDataUpdated && !isBallResultDisplay) AnswerWithOpponentsShot(z);
                else if (Exchange != null && !myBattingDataUpdated && z < -13) UpdateGameTime(0);
                break;
            case GamePlayState.eCalculateShotData or GamePlayState.eExecuteShot or GamePlayState.eBallBodyCollision:
                TrackWide();
                if (mCurrentGamePlayState == GamePlayState.eExecuteShot && mPerfectDataIndex != NoPoint) Striker.SwingOn(SecondsUntilBat);
                break;
            case GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint or GamePlayState.eFielderCatchBall:
                LookAfterField();
                break;
            case GamePlayState.eFielderFieldBall:
                if (!myBattingDataUpdated) CheckForNoShotPlayDataSet();
                LookAfterField();
                break;
            case GamePlayState.eFielderThrowBall:
                CheckRunningBwWicketForBowlingTeam();
                break;
            case GamePlayState.eFielderThrowBallReached:
                LookAfterField();
                break;
            case GamePlayState.eDroneUmpireState:
                if (!myBattingDataUpdated) CheckForNoShotPlayDataSet();
                break;
            case GamePlayState.eTransiction:
                if (isTimeSlowDown) UpdateGameTime(1);
                break;
        }
        EndBallThatHangs();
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
        if (left == GamePlayState.eTransiction) mFielderManager.DetachBallWithWk();
        mGamePlayUIController.UpdateBeforeGamePlayStateChange(left);
        if (mCurrentGameState == GameState.eGamePlayRunning) SetHudCharacterRef();
    }

    private void DoAfterGamePlayStateChange(GamePlayState entered, bool isShortTransition)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate: StartBall(); break;
            case GamePlayState.eIntroductionStateConsumable: Run(PlayConsumableCommentary()); break;
            case GamePlayState.eIntroductionStatePlayerClass: ChangeStateBasedOnCondition(SecondsForClass); break;
            case GamePlayState.eWaitingForAbility: Run(OnBotAbility(random: true, delay: 0)); break;
            case GamePlayState.eTriggerBattingAbility or GamePlayState.eTriggerBowlingAbility: ShowAbility(); break;
            case GamePlayState.eBowlingControlSelection: ChooseDelivery(); break;
            case GamePlayState.eBowlerRunnerUp: StartRunUp(); break;
            case GamePlayState.eBowlerAboutToThrowBall: AboutToRelease(); break;
            case GamePlayState.eBowlerThrowBall: Release(); break;
            case GamePlayState.eCalculateShotData: CalculateShot(); break;
            case GamePlayState.eExecuteShot: ExecuteShot(); break;
            case GamePlayState.eBallInField: SendBallIntoField(); break;
            case GamePlayState.eFielderReachedAtFieldPoint: GatherBall(); break;
            case GamePlayState.eFielderFieldBall: JudgeFieldedBall(); break;
            case GamePlayState.eFielderThrowBall: ThrowBall(); break;
            case GamePlayState.eFielderThrowBallReached: JudgeThrow(); break;
            case GamePlayState.eDroneUmpireState: ShowDecision(); break;
            case GamePlayState.eRelaxState: Relax(); break;
        }
        mGamePlayUIController.UpdateAfterGamePlayStateChange(entered, isShortTransition);
        UpdateCameraOnGamePlayStateChange(entered);
    }

    /// <summary>The other side's shot is known beforehand: here it happens when the ball has come to it.</summary>
    private void AnswerWithOpponentsShot(float ballZ)
    {
        if (isTimeSlowDown) UpdateGameTime(1);
        if (ballZ > myBattingData.finalActualBallPosZ) return;
        isBallResultDisplay = true;
        var output = (BatsmanOutput)myBattingData.finalBatsmanOutput;
        if (output.IsHit())
        {
            SetCurrentGamePlayState(GamePlayState.eCalculateShotData);
            return;
        }
        if (output == BatsmanOutput.eNoShotPlayed)
        {
            if (mIsStrikerOutOfCrease) Striker.PlayDirectAnimation(AnimIdForBatsman.ReturnToCrease);
            else CheckAndPlayBatsmanReactionOnMiss();
            return;
        }
        Striker.SetShotAnimId(GetBattingShotDataOfOpponent().mShotAnimId);
        Striker.AfterStroke(RestAfterStroke);
    }

    private void TrackWide()
    {
        mWideBallDetection.UpdateWideBallRequiredData(BallPosition, wideBallCheckingDone, StrikerIsLefty);
        if (wideBallCheckingDone || BallPosition.Z >= -13.6f) return;
        wideBallCheckingDone = true;
        CheckForWideV2(fromKeeper: false);
    }

    private void LookAfterField()
    {
        CheckRunningBwWicketForBowlingTeam();
        mFielderManager.UpdateFielderLookAt(mCurrentGamePlayState, BallPosition, true);
    }

    /// <summary>Whatever went wrong on the way, the players get their next ball.</summary>
    private void EndBallThatHangs()
    {
        if (mCurrentGamePlayState is < GamePlayState.eBowlerThrowBall or > GamePlayState.eFielderThrowBallReached) return;
        secondsSinceRelease += Time.Delta;
        if (secondsSinceRelease < Rules.Pace.LongestBall || mIsFinishOneBallLoopCalled) return;
        Log.Warn($"A ball hung in {mCurrentGamePlayState} and was ended.");
        FinishOneBallLoop(0, 0.2f);
    }
}
