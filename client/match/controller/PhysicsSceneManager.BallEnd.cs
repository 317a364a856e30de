using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// The end of a ball: its score, the decision, the handshake with the other side, and what comes next.
public sealed partial class PhysicsSceneManager
{
    private const int WicketsOfInnings = 3;

    private bool mIsFinishOneBallLoopCalled, mIsConsiderAsDeadBall, isBlockAsSoonAsBallLoopStart, overStarted;
    private string droneCutSceneToPlay = "";

    /// <summary>Nothing of this ball is open any more.</summary>
    public bool OneLoopCompleate { get; private set; } = true;

    /// <summary>A ball has been scored: its record is complete now.</summary>
    public event Action? BallScored;

    /// <summary>The one way for a ball to end. Whoever comes later changes nothing.</summary>
    public void FinishOneBallLoop(float aDelayForScoreUpdate, float aWaitTimeForNextBall)
    {
        if (mIsFinishOneBallLoopCalled) return;
        mIsFinishOneBallLoopCalled = true;
        Run(Steps());

        IEnumerable<Wait> Steps()
        {
            yield return Wait.Seconds(aDelayForScoreUpdate);
            if (mIsConsiderAsDeadBall)
            {
                OnHandleAfterDeadBall(aWaitTimeForNextBall);
                yield break;
            }
            // The batting side keeps the score.
            while (Exchange is { IsSlave: true, HasScore: false }) yield return Wait.NextFrame;
            UpdateMyScore(Exchange is { IsSlave: true } ? Exchange.TakeScore() : null);
            if (IsBatting) Exchange?.Tell(mScoreBroadcastData, mBatsmanManager.mLoadNewCharInPlaceOf == BatsmanSubState.eNonStiker);
            if (CheckForDronUmpireState()) yield break;
            SetCurrentGamePlayState(GamePlayState.eRelaxState, true);
            Run(WaitAndResetBallLoop(aWaitTimeForNextBall, true));
        }
    }

    public void SetConsiderAsDeadBallStatus(bool aIsDeadBall) => mIsConsiderAsDeadBall = aIsDeadBall;

    /// <summary>The next ball can begin: the transition is over.</summary>
    public void OnTransictionOver()
    {
        if (mCurrentGamePlayState == GamePlayState.eTransiction) SetCurrentGamePlayState(GamePlayState.eBallLoopInitiate);
    }

    /// <summary>This player sits out until the running ball has ended; between two balls, the next one.</summary>
    public void OnSetBlockUserState()
    {
        if (OneLoopCompleate)
        {
            isBlockAsSoonAsBallLoopStart = true;
            return;
        }
        mTimelineManager.RemoveCutscene();
        SetCurrentGamePlayState(GamePlayState.eBlockUserForOneBallLoop, true);
        FinishOneBallLoop(0, 0);
    }

    public bool CheckForAllOut() => mScoreManager.totalWickets >= WicketsOfInnings;
    public bool CheckForInningOver() => ballCounter == mOverLimit * 6;

    private void OnHandleAfterDeadBall(float aWaitTimeForNextBall)
    {
        SetCurrentGamePlayState(GamePlayState.eRelaxState, true);
        Run(WaitAndResetBallLoop(aWaitTimeForNextBall, false));
    }

    private bool CheckForDronUmpireState()
    {
        var result = mScoreManager.currentBallResult;
        ShowBillboard(result);
        if (IsTutorial || !(result.IsBoundary() || result.IsExtra() || result.IsOut())) return false;
        droneCutSceneToPlay = result.ToString();
        WaitAndChangeState(GamePlayState.eDroneUmpireState, 0.3f, aIsIgnoreBlockState: true);
        return true;
    }

    private void ShowDecision()
    {
        mUpdateBallInFieldTimer = false;
        SetBallActiveStatus(false);
        ClearAbilities();
        var where = IsBowling ? mFielderManager.mCurrentBowler!.Position : IsBatting ? mBatsmanManager.GetStrikerBatsmanPos : Vector3.Zero;
        if (mScoreManager.currentBallResult is BallResult.eCatchOut or BallResult.eRunOut or BallResult.eBoldOut or BallResult.eStumpedOut)
            mTimelineManager.PlayCutScene(droneCutSceneToPlay, where, OnDroneCutSceneFinished, OnDroneCutSceneStarted);
        else
        {
            if (ResultBehindNoBall.IsBoundary()) Celebrate();
            Run(CheckAndFinishTauntOption());
        }
        CheckAndPlayWicketCommentary();
        ComeToRest();
    }

    private BallResult ResultBehindNoBall => mScoreManager.currentBallResult == BallResult.eNoBall ? mScoreManager.resurveInCaseOfNoBall : mScoreManager.currentBallResult;

    private void Celebrate()
    {
        mBatsmanManager.StopRunners();
        Striker.PlayDirectAnimation(ResultBehindNoBall == BallResult.eSix ? AnimIdForBatsman.TM_Taunt_Helicopter : AnimIdForBatsman.TM_Taunt_DustOff);
        uniCamGroundEvents.OnBoundaryCelebrated();
    }

    private void Relax()
    {
        mUpdateBallInFieldTimer = false;
        ClearAbilities();
        ComeToRest();
    }

    private void ComeToRest()
    {
        Striker.SetLookatTarget(null);
        uniCamGroundEvents.OnCompleteRun(false, null);
    }

    private void OnDroneCutSceneStarted()
    {
        Sounds?.PlaySFXSound(GamePlayPhysicsSounds.DroneSfxWickets);
        uniCamGroundEvents.OnDroneUmpireState();
        mTauntSytem.ActivateTauntOption();
        if (IsBatting) mGamePlayUIController.ShowBatsmanExit(TellDismissal());
    }

    private void OnDroneCutSceneFinished()
    {
        // The player may have left the match meanwhile.
        if (!Object.IsActive) return;
        if (mCurrentGamePlayState != GamePlayState.eDroneUmpireState) return;
        droneCutSceneToPlay = "";
        mGamePlayUIController.HideBatsmanExitScreen();
        if (!mTauntSytem.Run(() => LeaveDecision(0))) LeaveDecision(isBonusRunRelatedAbilityTriggered ? 1.5f : 0.5f);
    }

    private void LeaveDecision(float wait)
    {
        if (!Object.IsActive || mCurrentGamePlayState != GamePlayState.eDroneUmpireState) return;
        // Whoever comes in next stands where the last one stood.
        Striker.PlayDirectAnimation(AnimIdForBatsman.IdealStriker);
        mCameraController.ActivateCameraBehaviour(CameraType.eFrontBatsmanFocousCam, 0, 0);
        Run(WaitAndResetBallLoop(wait, true));
    }

    private IEnumerable<Wait> CheckAndFinishTauntOption()
    {
        yield return Wait.RealSeconds(1);
        OnDroneCutSceneFinished();
    }

    private IEnumerable<Wait> WaitAndResetBallLoop(float aWaitTimeForNextBall, bool aIsUpdateBallData)
    {
        yield return Wait.Seconds(aWaitTimeForNextBall);
        if (Exchange is { } exchange) exchange.EndBall(aIsUpdateBallData, UpdateAndCheckFinishCounter);
        else UpdateAndCheckFinishCounter(aIsUpdateBallData);
    }

    /// <summary>The ball is over on this device. When it counts it is written down and the innings moves on; else it is bowled again.</summary>
    private void UpdateAndCheckFinishCounter(bool aIsUpdateBallData)
    {
        OneLoopCompleate = true;
        if (!aIsUpdateBallData)
        {
            if (mCurrentGamePlayState != GamePlayState.eNone) SetCurrentGamePlayState(GamePlayState.eTransiction, isShortTransition: true);
            return;
        }
        // Whoever is run out off a no-ball is out, but the ball has to be bowled again.
        var isExtra = mScoreManager.currentBallResult.IsExtra() || mScoreManager.mIsRunoutAtNoBall;
        mScoreManager.UpdateScore(totalCountThroughRunning);
        GetScoreHolderOfBattingTeam.SetTotalScore(mScoreManager.totalScore, mScoreManager.totalWickets);
        ChargeBattingAbility();
        WriteBallDown();
        hasHitLastBall = IsBatting && CurrentBatsmanOutput.IsHit();
        UpdateScoreboard();
        HudDisplayUpdate.SetCurrentBattingTeamScore(mScoreManager.totalScore, mScoreManager.totalWickets);
        BallScored?.Invoke();
        if (IsTutorial)
        {
            GoOnWithLesson();
            return;
        }
        if (!isExtra)
        {
            overStarted = true;
            ballCounter++;
        }
        if (!CheckForBatsmanReplace(CBUpdateFinsihCounter)) CBUpdateFinsihCounter();
    }

    private void CBUpdateFinsihCounter()
    {
        var isAfterFirst = mFirstInningOver;
        if (CheckForAllOut() || CheckForInningOver() || CheckForScoreChased())
        {
            SetCurrentGamePlayState(GamePlayState.eNone, true);
            SetCurrentGameState(isAfterFirst ? GameState.eSecondInningOver : GameState.eFirstInningOver);
        }
        else if (ShowWinOrLoosForConcedingMaxExtra()) { }
        else if (ballCounter % 6 == 0 && ballCounter > 0 && overStarted)
        {
            overStarted = false;
            variationBallCounter = 0;
            if (IsBatting) CheckForChangeInBowlingDifficulty();
            SetCurrentGamePlayState(GamePlayState.eNone, true);
            Say(CommentarySounds.Commentary_OverEnd_1);
            myBowlerInfo = null;
            SetCurrentGameState(IsBowling ? GameState.eBowlerChoosePanel : GameState.eWaitingForOpponent);
        }
        else if (mCurrentGamePlayState != GamePlayState.eNone) SetCurrentGamePlayState(GamePlayState.eTransiction, isShortTransition: true);
    }

    /// <summary>After a wicket the next batter is chosen; <paramref name="cb"/> goes on when he is in. False when nobody has to come.</summary>
    private bool CheckForBatsmanReplace(Action cb)
    {
        if (!mScoreManager.currentBallResult.IsOut() || CheckForAllOut() || CheckForInningOver())
        {
            AfterCheckForBatmanReplace();
            return false;
        }
        ShowNextBatsman(cb);
        return true;
    }

    private void ShowNextBatsman(Action cb)
    {
        if (mIsBotMatch) isSinglePlayClicked = false;
        NextBatsmanChooser(batter =>
        {
            mBatsmanManager.LoadNewCharacter(batter);
            AfterCheckForBatmanReplace();
            cb();
        });
    }

    /// <summary>Asks who comes in next, the player or the computer. The answer may take its time.</summary>
    public Action<Action<CharacterId>> NextBatsmanChooser { get; set; } = static _ => { };

    /// <summary>Odd runs change the strike, and so does the end of an over; both together do not.</summary>
    private void AfterCheckForBatmanReplace()
    {
        var isOverDone = ballCounter % 6 == 0 && ballCounter != 0;
        var isOdd = mScoreBroadcastData.mCountThroughRunning % 2 == 1;
        if (!overStarted || isOdd == isOverDone) return;
        mBatsmanManager.SwapStrikerAndNonStriker();
        HudDisplayUpdate.EndOfOver();
    }

    /// <summary>Delivery, marker and striker as they are before a ball.</summary>
    private void OnClickResetBtn()
    {
        ClearTrajectory();
        actualBall.CancelTweens();
        glide?.Cancel();
        P3 = P3 with { X = 0, Z = -7 };
        PitchMarkerPosition = P3;
        myBattingDataUpdated = myBowlingDataUpdated = isBallResultDisplay = false;
        mIsBallAllowMovingOnPath = mIsBallAllowMovingOnPathForBallInField = mUpdateBallInFieldTimer = false;
        mBatsmanManager.ResetStrikerAtInitialPos();
        currentHitTiming = BatsmanHitTiming.eLateTiming;
        CurrentBatsmanOutput = BatsmanOutput.eNoShotPlayed;
    }
}
