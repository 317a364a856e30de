/*
 * Moves a match from page to page, with SetCurrentGameState as the one gate: it records the new
 * page, runs the work that belongs to it, then tells the UI and the listeners. BeginMatch sets up
 * the scores, counters and shot collection that EndFirstInnings later clears for the second side.
 * CheckAndRunGame holds play until myBowlerInfo is filled, and TakeTheField relies on that. A
 * match ends through EndMatch, either after the second innings or by forfeit.
 */
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// The pages of a match: choosing, playing, the change of innings and the end.
public sealed partial class PhysicsSceneManager
{
    public bool myteamWin { get; private set; }

    /// <summary>No side gave up, and none was sent off.</summary>
    public bool IsPlayedToItsEnd { get; private set; }

    /// <summary>Tells of every change of page: the one that was left and the one that was entered.</summary>
    public event Action<GameState, GameState>? GameStateChanged;

    public void SetCurrentGameState(GameState aState)
    {
        // Asking for the current page does nothing, so its entry work, such as the resets in
        // BeginMatch, is not run twice in a row.
        if (aState == mCurrentGameState) return;
        var left = mCurrentGameState;
        if (left == GameState.eGamePlayRunning && mIsBotMatch && !IsTutorial) isSinglePlayClicked = false;
        mGamePlayUIController.UpdateBeforeGameStateChange(left);
        mCurrentGameState = aState;
        switch (aState)
        {
            case GameState.eStadiumIntro: BeginMatch(); break;
            case GameState.eGamePlayRunning: TakeTheField(); break;
            case GameState.eFirstInningOver: EndFirstInnings(); break;
            case GameState.eSecondInningOver:
                IsPlayedToItsEnd = true;
                // A missing verdict, or one without WeWon, counts as not won. The result is stored
                // before the UI and listeners hear of the page, so they can already read
                // myteamWin.
                EndMatch(scoreboard.Verdict is { WeWon: true });
                break;
        }
        mGamePlayUIController.UpdateAfterGameStateChange(aState);
        GameStateChanged?.Invoke(left, aState);
    }

    public void OnStartFirstInning()
    {
        mOnInningStart = true;
        CheckAndTriggerConsumableForGameplay();
    }

    /// <summary>The sides change.</summary>
    public void OnStartSecondInning()
    {
        mOnInningStart = true;
        // Emptied so that CheckAndRunGame waits for the new side's bowler instead of going on with
        // the old one.
        myBowlerInfo = null;
        mBowlingBotSystem.ResetBowlingBotData();
        scriptedBowling = null;
        // Turns the roles round: whoever was batting now bowls, and the other way about.
        SetCurrentPlayerState(IsBatting ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam);
        CheckAndTriggerConsumableForGameplay();
        HudDisplayUpdate.UpdateHudBg();
        SetCurrentGameState(battingOrBowlingSelectionFirst == DecisionMsgType.eChooseAsBowlingTeam
            ? GameState.eBowlerChoosePanel : GameState.eBatsmanChoosePanel);
    }

    /// <summary>The match ends here, whatever the score says.</summary>
    public void OnMatchForfeit(bool aIsMyTeamWin, WonBy by = WonBy.Surrender)
    {
        // Turns "did we win" into a side. If we are Second and lose, false == false gives First,
        // the opponent; if we are Second and win, true == false gives Second.
        scoreboard.Judge.Declare(aIsMyTeamWin == (scoreboard.Ours == BattingSide.First) ? BattingSide.First : BattingSide.Second, by);
        SetCurrentGamePlayState(GamePlayState.eNone, true);
        EndMatch(aIsMyTeamWin);
        SetCurrentGameState(GameState.eMatchFinish);
    }

    /// <summary>Goes on as soon as a bowler is known: the next ball begins.</summary>
    public IEnumerable<Wait> CheckAndRunGame()
    {
        SetCurrentGameState(GameState.eWaitingForOpponent);
        while (myBowlerInfo == null) yield return Wait.NextFrame;
        // This page must come before the ball loop: entering it runs TakeTheField, which puts
        // bowler and batters in place and reads myBowlerInfo without a null check.
        SetCurrentGameState(GameState.eGamePlayRunning);
        SetCurrentGamePlayState(GamePlayState.eBallLoopInitiate);
    }

    private void BeginMatch()
    {
        (mMyScoreHolder, mOpponentScoreHolder) = (new ScoreHolder(), new ScoreHolder());
        mFirstInningOver = false;
        ballCounter = currentNoBallCounterToLoose = mRunCountToTriggerBattingAbility = 0;
        prevBallResult = BallResult.eNone;
        shotCollectionSytem = new ShotCollectionSytem(ShotTable, StrokeMeasures.Take);
        mScoreManager.ResetCurrentInningData();
        OpenBook();
        mBowlingBotSystem.ResetBowlingBotData();
        HudDisplayUpdate.SetInitalData();
    }

    /// <summary>Both sides walk out, or the fielding side gets its next bowler.</summary>
    private void TakeTheField()
    {
        // The fielders are set up only while there is no bowler; for a later bowler just the role
        // changes hands.
        if (mFielderManager.mCurrentBowler == null) mFielderManager.InitFielderManager(FieldingTeam);
        mFielderManager.SetFielderAsBowler(myBowlerInfo!.bowlerCharecterId);
        mBatsmanManager.InitBatsmanManager(BattingTeam);
        mBattingAIController.InitBattingAIController(this);
        mBattingAIController.SetTargetRunForAI(TargetOfBot());
    }

    private void EndFirstInnings()
    {
        mFirstInningOver = true;
        mTauntSytem.BeginInnings();
        CloseSkipOffer();
        scoreboard.InnningsOver();
        // Both innings count their balls from 0, so these go back to the values BeginMatch gave
        // them.
        ballCounter = currentNoBallCounterToLoose = mRunCountToTriggerBattingAbility = 0;
        isBattingAbilityActive = false;
        prevBallResult = BallResult.eNone;
        overStarted = false;
        StopRoutines();
        SetPhysicsOnActualBall(false);
        MainWorld.IsRunning = false;
        actualBall.SetParent(Object);
        mAbilityManager.DeleteAbility();
        mConsumableManager.DeleteConsumable();
        mFielderManager.DeleteAllData();
        mBatsmanManager.DeleteAllData();
        mScoreManager.ResetCurrentInningData();
        shotCollectionSytem.ResetNoOfTimesShotPlayed();
        HudDisplayUpdate.SetInitalData();
        HudDisplayUpdate.EndOfFirstInnings();
        SayOneOf("Commentary_InningBreak_", 4);
    }

    private void EndMatch(bool win)
    {
        myteamWin = win;
        CloseSkipOffer();
        Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdCheerVictory);
        SayOneOf(win ? "Commentary_MatchWin_" : "Commentary_MatchLose_", 2);
    }
}
