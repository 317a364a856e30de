using Quorvale.Engine;

namespace Quorvale;

/// <summary>The end of a ball: its score, the handshake with the other side, and what comes next.</summary>
public sealed class EndOfBall(PhysicsSceneManager match) : MatchPart(match)
{
    /// <summary>Nothing of this ball is open any more.</summary>
    public bool OneLoopCompleate { get; private set; } = true;

    /// <summary>The ball is over here, and its score is still on its way.</summary>
    public bool IsWaitingForScore { get; private set; }

    public void BallHasBegun() => OneLoopCompleate = false;

    /// <summary>The one way for a ball to end. Whoever comes later changes nothing.</summary>
    public void FinishOneBallLoop(float aDelayForScoreUpdate, float aWaitTimeForNextBall)
    {
        if (Ball.mIsFinishOneBallLoopCalled) return;
        Ball.mIsFinishOneBallLoopCalled = true;
        Match.Run(Steps());

        IEnumerable<Wait> Steps()
        {
            yield return Wait.Seconds(aDelayForScoreUpdate);
            if (Ball.mIsConsiderAsDeadBall)
            {
                OnHandleAfterDeadBall(aWaitTimeForNextBall);
                yield break;
            }
            // The batting side keeps the score. The other one says what it has seen.
            if (Exchange is { IsSlave: true }) Exchange.BroadcastScoreToOpponent(Ball.AsSeenHere(), nonStrikerIsOut: false);
            IsWaitingForScore = true;
            while (Exchange is { IsSlave: true, isBatsmanScoreReceived: false } && !Ball.mIsConsiderAsDeadBall) yield return Wait.NextFrame;
            IsWaitingForScore = false;
            if (Ball.mIsConsiderAsDeadBall)
            {
                OnHandleAfterDeadBall(aWaitTimeForNextBall);
                yield break;
            }
            Ball.UpdateMyScore(Exchange is { IsSlave: true } ? Exchange.TakeScore() : null);
            if (IsBatting) Exchange?.BroadcastScoreToOpponent(Ball.mScoreBroadcastData, mBatsmanManager.mLoadNewCharInPlaceOf == BatsmanSubState.eNonStiker);
            Ball.OpenRunOut?.Invoke(mScoreManager.currentBallResult == BallResult.eRunOut);
            if (Exchange is { IsSlave: true } && mScoreManager.currentBallResult == BallResult.eWideBall) Announcer.TellWide();
            Announce();
            if (CheckForDronUmpireState()) yield break;
            Match.SetCurrentGamePlayState(GamePlayState.eRelaxState, true);
            Match.Run(WaitAndResetBallLoop(aWaitTimeForNextBall + (Innings.BatterEye.IsFooled ? SecondsToSavour : 0), true));
        }
    }

    /// <summary>What the ball is worth as it stands is what players read from now on.</summary>
    private void Announce()
    {
        var result = mScoreManager.currentBallResult;
        mScoreManager.Announced = (mScoreManager.CountedRuns(Runs.totalCountThroughRunning), result.IsOut() ? 1 : 0,
            result.IsExtra() || mScoreManager.mIsRunoutAtNoBall ? 0 : 1);
    }

    /// <summary>The ball is not over, but its runs are sure.</summary>
    public void PutOnBoards()
    {
        Announce();
        mGamePlayUIController.FlyingRuns.ShowTotal();
    }

    /// <summary>Whoever has fooled a batter wants to see his face.</summary>
    private const float SecondsToSavour = 1.5f;

    /// <summary>Nobody runs any more, and no throw can change anything: where no wall has counted either, there is nothing left to see.</summary>
    public void EndQuietly()
    {
        if (Ball.mIsFinishOneBallLoopCalled) return;
        var result = mScoreManager.currentBallResult;
        if (!IsOutdoor && !result.IsOut()) WallCalls.HudDisplayUpdateForMultipleRunsIndoor();
        Commentator.CheckAndPlayCommentoryForSingleRun();
        FinishOneBallLoop(result.IsOut() || Ball.GetBallOutOfBoundaryStatus
            || mScoreManager.mFirstWallHitResult != BallResult.eNone && !IsAllTold ? 1 : 0.2f, 0.2f);
    }

    /// <summary>One has read already what a wall has brought, and nobody has run for more.</summary>
    private bool IsAllTold => Ball.WallRuns.AreSure && Runs.totalCountThroughRunning == 0 && !mScoreManager.Worth.IsSpecial;

    /// <summary>Somebody was gone in the middle of this ball: it is dead, and is bowled again as if it had never been.</summary>
    public void SetConsiderAsDeadBallStatus()
    {
        if (OneLoopCompleate || Ball.mIsConsiderAsDeadBall) return;
        ForgetBall();
        Match.UpdateGameTime(1);
        // Whatever this ball has set going must not reach the next one.
        Match.StopRoutines();
        uniCamGroundEvents.OnReset();
        (Ball.mIsFinishOneBallLoopCalled, IsWaitingForScore) = (true, false);
        mTimelineManager.RemoveCutscene();
        // His run-up would still let go of the ball, the ball still come to the keeper, and a fielder still run for it or throw it.
        mFielderManager.Stop();
        foreach (var fielder in mFielderManager.Others) fielder.myCharacter.EaseInto(AnimIdForBowlerAndFielder.IdleFielderStand, 0.2f);
        Sight.SetBowlerIdleAnimation();
        Flight.StopGliding();
        Flight.mIsBallAllowMovingOnPath = Flight.mIsCheckForBold = Chase.Path.IsLed = false;
        Match.SetCurrentGamePlayState(GamePlayState.eBlockUserForOneBallLoop, true);
        OnHandleAfterDeadBall(0.5f);
    }

    /// <summary>The next ball can begin: the transition is over.</summary>
    public void OnTransictionOver()
    {
        if (mCurrentGamePlayState == GamePlayState.eTransiction) Match.SetCurrentGamePlayState(GamePlayState.eBallLoopInitiate);
    }

    /// <summary>The two devices have seen this ball differently: it is bowled again.</summary>
    private void TakeBack()
    {
        ForgetBall();
        Announcer.TellBallIsTakenBack();
    }

    private void ForgetBall()
    {
        AbilityUse.GiveBack();
        mFielderManager.Luck.TakeBackChances();
        Ball.mIsConsiderAsDeadBall = true;
        if (mScoreManager.Announced != default)
        {
            mScoreManager.Announced = default;
            mGamePlayUIController.FlyingRuns.ShowTotal();
        }
        Innings.UpdateMaxExtraRunInfo(isOneMore: false);
        Innings.variationBallCounter = Ball.ChargeBefore;
        // A free hit stays one.
        Innings.prevBallResult = mScoreManager.currentBallResult = Ball.BeganAsFreeHit ? BallResult.eNoBall : BallResult.eNone;
    }

    private void OnHandleAfterDeadBall(float aWaitTimeForNextBall)
    {
        Match.SetCurrentGamePlayState(GamePlayState.eRelaxState, true);
        Match.Run(WaitAndResetBallLoop(aWaitTimeForNextBall, false));
    }

    private bool CheckForDronUmpireState()
    {
        var result = mScoreManager.currentBallResult;
        Billboards.CheckAndShowDigitalBilboardForBallResult(result);
        if (IsTutorial || !(result.IsBoundary() || result.IsExtra() || result.IsOut())) return false;
        mGamePlayUIController.FlyingRuns.ShowTotal();
        Match.WaitAndChangeState(GamePlayState.eDroneUmpireState, 0.3f, aIsIgnoreBlockState: true);
        return true;
    }

    public void Relax()
    {
        Ball.mUpdateBallInFieldTimer = false;
        AbilityUse.ClearAbilities();
        ComeToRest();
        mFielderManager.Moods.GoOnWaiting();
        mBatsmanManager.Moods.GoOnWaiting();
    }

    /// <summary>Nobody looks for this ball any more.</summary>
    public void ComeToRest()
    {
        // A ball that never came into the field has left it lying there.
        Marker.SetPitchMarkerActiveState(false, false);
        Striker.SetLookatTarget(null);
        uniCamGroundEvents.OnCompleteRun(false, null);
    }

    /// <summary>The next ball follows after so many seconds.</summary>
    public void GoOn(float wait) => Match.Run(WaitAndResetBallLoop(wait, true));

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
        // While a ball is in the field time runs faster, or hardly at all. Whoever chooses now has his seconds in full.
        Match.UpdateGameTime(1);
        if (!aIsUpdateBallData)
        {
            if (!Ball.mIsConsiderAsDeadBall) TakeBack();
            if (mCurrentGamePlayState != GamePlayState.eNone) Match.SetCurrentGamePlayState(GamePlayState.eTransiction, isShortTransition: true);
            return;
        }
        mScoreManager.Announced = default;
        mScoreManager.UpdateScore(Runs.totalCountThroughRunning);
        Innings.ChargeAbility(mScoreManager.currentBallTotalRun);
        WriteBallDown();
        Lesson.hasHitLastBall = IsBatting && Shot.CurrentBatsmanOutput.IsHit();
        mGamePlayUIController.FlyingRuns.StartMovingScorePanel(0);
        Match.TellBallScored();
        if (IsTutorial)
        {
            Lesson.GoOnWithLesson();
            return;
        }
        // Whoever is run out off a no-ball is out, but the ball has to be bowled again.
        if (!mScoreManager.currentBallResult.IsExtra() && !mScoreManager.mIsRunoutAtNoBall) Innings.overStarted = true;
        SendNextOnesIn();
    }

    /// <summary>The ball is in the book. What follows hangs on it: somebody else bats or bowls, the innings is over, or it simply goes on.</summary>
    public void SendNextOnesIn()
    {
        if (!NextBatter.CheckForBatsmanReplace(CBUpdateFinsihCounter)) CBUpdateFinsihCounter();
    }

    private void CBUpdateFinsihCounter()
    {
        var isAfterFirst = Fixture.mFirstInningOver;
        if (Innings.IsOver)
        {
            Match.SetCurrentGamePlayState(GamePlayState.eNone, true);
            Match.SetCurrentGameState(isAfterFirst ? GameState.eSecondInningOver : GameState.eFirstInningOver);
        }
        else if (Innings.ShowWinOrLoosForConcedingMaxExtra()) { }
        else if (Innings.IsOverDone) EndOver();
        else if (mCurrentGamePlayState != GamePlayState.eNone) Match.SetCurrentGamePlayState(GamePlayState.eTransiction, isShortTransition: true);
    }

    /// <summary>Somebody else bowls the next one.</summary>
    private void EndOver()
    {
        Innings.overStarted = false;
        // A trick that was not bowled in it is lost, for the computer too: whoever has charged it has to dare it.
        Innings.variationBallCounter = 0;
        mTimelineManager.Decider.EndOfOver();
        if (IsBatting) ComputersGoal.CheckForChangeInBowlingDifficulty();
        Match.SetCurrentGamePlayState(GamePlayState.eNone, true);
        Innings.myBowlerInfo = null;
        // Whoever has thrown it up would leave it hanging in the sky while the next bowler is chosen.
        actualBall.SetActive(false);
        Match.SetCurrentGameState(IsBowling ? GameState.eBowlerChoosePanel : GameState.eWaitingForOpponent);
    }

    private void WriteBallDown()
    {
        Fixture.scoreboard.UpdateScoreboard(new ScoredBall(
            Innings.ballCounter + 1, Striker.GetMyCharacterId, CurrentBowler.GetMyCharacterId,
            mScoreManager.currentBallResult, mScoreManager.currentBallTotalRun,
            Runs.totalCountThroughRunning, IsOutdoor,
            ShotRecord.myBattingDataUpdated ? (BatsmanOutput)ShotRecord.myBattingData.finalBatsmanOutput : BatsmanOutput.eNoShotPlayed,
            Delivery.myBowlingData, ShotRecord.myBattingDataUpdated ? ShotRecord.myBattingData.crossHairForce : 0,
            IsLofted: BattingController?.GetFinalVerticalForce() > 0,
            HasBattingAbility: Ball.isBattingAbilityTriggered, HasBowlingAbility: Ball.isBowlingAbilityTriggered, HasDived: Runs.isDiveBtnClicked,
            IsVariation: Delivery.VariationBallType != -1,
            IsOffNoBall: mScoreManager.mIsRunoutAtNoBall, IsMisfielded: Chase.HasMisfielded, SecondsToBall: RunUp.SecondsToBall,
            Out: mBatsmanManager.mLoadNewCharInPlaceOf == BatsmanSubState.eNonStiker ? mBatsmanManager.mNonStrikerBatsman?.myCharacter.GetMyCharacterId : null,
            ResultInCaseOfNoball: mScoreManager.resurveInCaseOfNoBall, HasKeptAbility: Ball.HasKeptAbility,
            Fielder: mScoreManager.currentBallResult.IsOut() ? mTimelineManager.Fielder.GetMyCharacterId : CharacterId.None,
            NonStriker: mBatsmanManager.mNonStrikerBatsman?.myCharacter.GetMyCharacterId ?? CharacterId.None));
        if (Fixture.scoreboard.GetBowlerStats(CurrentBowler.GetMyCharacterId)?.perBallData is [.., var ball])
            AnalyticsDetail.PerBallData(ball, Match, ShotRecord.myBattingDataUpdated ? ShotRecord.myBattingData : null);
    }

    /// <summary>Whatever went wrong on the way, the players get their next ball.</summary>
    public void EndBallThatHangs()
    {
        if (mCurrentGamePlayState is < GamePlayState.eBowlerThrowBall or > GamePlayState.eFielderThrowBallReached) return;
        Ball.secondsSinceRelease += Time.Delta;
        if (Ball.secondsSinceRelease < Rules.Pace.LongestBall || Ball.mIsFinishOneBallLoopCalled) return;
        Log.Warn($"A ball hung in {mCurrentGamePlayState} and was ended.");
        FinishOneBallLoop(0, 0.2f);
    }
}
