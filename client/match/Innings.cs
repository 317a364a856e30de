using Quorvale.Engine;

namespace Quorvale;

/// <summary>One side bats: its balls, its bowler, and what it still needs.</summary>
public sealed class Innings(PhysicsSceneManager match, PlayerState side = default) : MatchPart(match)
{
    public PlayerState mCurrentPlayerState { get; private set; } = side;

    /// <summary>What the computer's batters have learnt of the bowlers.</summary>
    public BatterEye BatterEye { get; } = new(match);

    /// <summary>Where the computer's men have seen the ball go.</summary>
    public Captain Captain { get; } = new(match);

    /// <summary>How much help the player's own batting needs.</summary>
    public BattingHelp BattingHelp { get; } = new(match);

    /// <summary>Its first ball is on its way, or was.</summary>
    public bool HasBegun { get; set; }

    /// <summary>One of its balls has counted.</summary>
    public bool overStarted { get; set; }

    /// <summary>The result of the last ball: after a no-ball the next one is a free hit.</summary>
    public BallResult prevBallResult { get; set; }

    public BowlerInfo? myBowlerInfo { get; set; }
    public BowlerSide currentBowlerSide { get; set; }

    /// <summary>Runs that charge the striker's ability.</summary>
    public int mRunCountToTriggerBattingAbility { get; set; }

    /// <summary>The batting ability is charged; it stays so until it is used.</summary>
    public bool isBattingAbilityActive { get; set; }

    /// <summary>How far the fair balls of this over have charged the bowler's next variation.</summary>
    public int variationBallCounter { get; set; }

    /// <summary>The last over that had its special shot.</summary>
    public int OverOfSpecialShot { get; set; } = -1;

    /// <summary>A booster has broken the red fields out of the bowlers' meter.</summary>
    public bool AreRedFieldsBroken { get; set; }

    /// <summary>So far, and so far to the side, the player has pulled his last ball.</summary>
    public (float Far, float Aside) LastPull { get; set; }

    /// <summary>Runs that the batting side still needs; −1 without a target.</summary>
    public int mRequiredRunToWin { get; private set; } = -1;

    public void SetCurrentPlayerState(PlayerState aPlayerState) => mCurrentPlayerState = aPlayerState;

    public new bool IsBatting => mCurrentPlayerState == PlayerState.eBattingTeam;
    public new bool IsBowling => mCurrentPlayerState == PlayerState.eBowlingTeam;

    public TeamDataHolder BattingTeam => IsBowling ? Fixture.mOpponentTeamData : Fixture.mMyTeamData;
    public TeamDataHolder FieldingTeam => IsBowling ? Fixture.mMyTeamData : Fixture.mOpponentTeamData;

    /// <summary>1 when the player's own team bats, -1 when the other one does. In a replay he takes neither side, and his team is still his.</summary>
    public int SideThatBats => BattingTeam.mIsForOpponent ? -1 : 1;

    /// <summary>Legal balls of the innings.</summary>
    public int ballCounter => IsTutorial ? 0 : Judge.Batting.Balls;

    /// <summary>Those of this over; none between two of them.</summary>
    public int BallsOfThisOver => ballCounter % Judge.BallsOfOver;

    public int OversDone => ballCounter / Judge.BallsOfOver;

    /// <summary>Its last ball has been played, and somebody else bowls next.</summary>
    public bool IsOverDone => overStarted && BallsOfThisOver == 0;

    /// <summary>Unless it has to be bowled again, no other ball follows this one.</summary>
    public bool IsLastBall => ballCounter >= Fixture.mOverLimit * Judge.BallsOfOver - 1;

    /// <summary>The bowler of the next over has been chosen.</summary>
    public void OnClickBowlerTypeBtn(CharacterId aCharId, bool checkNRunGame)
    {
        myBowlerInfo = new BowlerInfo { bowlerCharecterId = aCharId };
        // The arm that bowls is next to the stumps.
        currentBowlerSide = Legends.Get(aCharId).isLefty ? BowlerSide.eRoundTheWicket : BowlerSide.eOverTheWicket;
        if (checkNRunGame) Match.Run(Match.CheckAndRunGame());
    }

    /// <summary>Runs charge the striker's ability until it is offered, and runs that are lost drain it.</summary>
    /// <param name="isUsed">In this ball, whose runs are the first for the next one.</param>
    public void ChargeAbility(int runs, bool isUsed = false)
    {
        if (isUsed) mRunCountToTriggerBattingAbility = 0;
        if (!isBattingAbilityActive) mRunCountToTriggerBattingAbility = Math.Max(mRunCountToTriggerBattingAbility + runs, 0);
    }

    private Judge Judge => Fixture.scoreboard.Judge;

    /// <summary>All out, all balls bowled, or the runs are made.</summary>
    public bool IsOver => Judge.IsAllOut || Judge.AreOversDone || CheckForScoreChased();

    public bool HasTarget => Fixture.mFirstInningOver && (!Fixture.isSinglePlayClicked || Fixture.mIsBotMatch) && !IsTutorial;

    public void SetRequiredRunToWin() => mRequiredRunToWin = HasTarget ? Fixture.scoreboard.RunsRequiredToWin() : -1;

    public bool CheckForScoreChased() => HasTarget && Judge.IsChased || HasPracticeGoal && Judge.Batting.mTotalScore >= Fixture.BotTarget;

    /// <summary>In a practice one goes for a number of runs, not for those of the others.</summary>
    public bool HasPracticeGoal => Fixture.mCurrentMatchType == MatchType.ePracticeModeMatch;

    /// <summary>Both sides walk out, or the fielding side gets its next bowler.</summary>
    public void TakeTheField()
    {
        Match.mTimelineManager.RemoveCutscene();
        if (mFielderManager.mCurrentBowler == null) mFielderManager.InitFielderManager(FieldingTeam);
        mFielderManager.SetFielderAsBowler(myBowlerInfo!.bowlerCharecterId);
        mBatsmanManager.InitBatsmanManager(BattingTeam);
        if (IsOutdoor) mTimelineManager.TeamOnBench.Gather();
        mBattingAIController.InitBattingAIController(Match);
        mBattingAIController.SetTargetRunForAI(ComputersGoal.TargetOfBot());
    }

    /// <summary>Each side brings its gear and a booster into the coming innings.</summary>
    public void CheckAndTriggerConsumableForGameplay()
    {
        Match.gearBoostManager.BeginInnings();
        mConsumableManager.BeginInnings();
        Match.AtWork.Gather();
    }

    /// <summary>This ball is one more wide or no-ball of the bowling side, or it has never been.</summary>
    public void UpdateMaxExtraRunInfo(bool isOneMore = true) =>
        HudDisplayUpdate.ShowRemaingWrongBall(Judge.MaxNoBallCounterToLoose - Judge.WrongBallsLeft + (isOneMore ? 1 : 0));

    /// <summary>Who bowls too many wrong balls has lost.</summary>
    public bool ShowWinOrLoosForConcedingMaxExtra()
    {
        if (Judge.Ruling is not { By: WonBy.WrongBalls }) return false;
        if (InterruptHandling.Instance is { } news) news.End(won: IsBatting, WonBy.WrongBalls);
        else Fixture.OnMatchForfeit(aIsMyTeamWin: IsBatting, WonBy.WrongBalls);
        return true;
    }
}
