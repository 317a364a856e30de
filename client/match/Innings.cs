using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>One side bats: its balls, its bowler, and what it still needs.</summary>
public sealed class Innings(PhysicsSceneManager match, PlayerState side = default) : MatchPart(match)
{
    /// <summary>Its first ball is on its way, or was.</summary>
    public bool HasBegun { get; set; }

    /// <summary>Runs that charge the striker's ability.</summary>
    public int mRunCountToTriggerBattingAbility { get; set; }

    /// <summary>The batting ability is charged; it stays so until it is used.</summary>
    public bool isBattingAbilityActive { get; set; }

    private const int WicketsOfInnings = 3;
    public bool overStarted { get; set; }

    public bool CheckForAllOut() => mScoreManager.totalWickets >= WicketsOfInnings;
    public bool CheckForInningOver() => ballCounter == Fixture.mOverLimit * 6;

    /// <summary>The result of the last ball: after a no-ball the next one is a free hit.</summary>
    public BallResult prevBallResult { get; set; }
    public int variationBallCounter { get; set; }
    public PlayerState mCurrentPlayerState { get; private set; } = side;

    /// <summary>Legal balls of the innings.</summary>
    public int ballCounter { get; set; }
    public int currentNoBallCounterToLoose { get; set; }
    public BowlerInfo? myBowlerInfo { get; set; }

    public TeamDataHolder BattingTeam => IsBowling ? Fixture.mOpponentTeamData : Fixture.mMyTeamData;
    public TeamDataHolder FieldingTeam => IsBowling ? Fixture.mMyTeamData : Fixture.mOpponentTeamData;
    public new bool IsBatting => mCurrentPlayerState == PlayerState.eBattingTeam;
    public new bool IsBowling => mCurrentPlayerState == PlayerState.eBowlingTeam;
    public new bool IsStriker => IsBatting;

    /// <summary>Both sides walk out, or the fielding side gets its next bowler.</summary>
    public void TakeTheField()
    {
        if (mFielderManager.mCurrentBowler == null) mFielderManager.InitFielderManager(FieldingTeam);
        mFielderManager.SetFielderAsBowler(myBowlerInfo!.bowlerCharecterId);
        mBatsmanManager.InitBatsmanManager(BattingTeam);
        mBattingAIController.InitBattingAIController(Match);
        mBattingAIController.SetTargetRunForAI(ComputersGoal.TargetOfBot());
    }

    public BowlerSide currentBowlerSide { get; set; }

    /// <summary>The bowler of the next over has been chosen.</summary>
    public void OnClickBowlerTypeBtn(CharacterId aCharId, bool checkNRunGame)
    {
        myBowlerInfo = new BowlerInfo { bowlerCharecterId = aCharId };
        currentBowlerSide = aCharId == CharacterId.QuickSand ? BowlerSide.eRoundTheWicket : BowlerSide.eOverTheWicket;
        if (checkNRunGame) Match.Run(Match.CheckAndRunGame());
    }

    /// <summary>Runs that the batting side still needs; −1 without a target.</summary>
    public int mRequiredRunToWin { get; private set; } = -1;

    public ScoreHolder GetScoreHolderOfBattingTeam => IsBatting ? Fixture.mMyScoreHolder : Fixture.mOpponentScoreHolder;
    private ScoreHolder GetScoreHolderOfBowlingTeam => IsBatting ? Fixture.mOpponentScoreHolder : Fixture.mMyScoreHolder;

    public bool HasTarget => Fixture.mFirstInningOver && (!Fixture.isSinglePlayClicked || Fixture.mIsBotMatch) && !IsTutorial;

    public void SetRequiredRunToWin() => mRequiredRunToWin = HasTarget
        ? GetScoreHolderOfBowlingTeam.mTotalScore - GetScoreHolderOfBattingTeam.mTotalScore + 1 : -1;

    public bool CheckForScoreChased() => HasTarget && GetScoreHolderOfBattingTeam.mTotalScore > GetScoreHolderOfBowlingTeam.mTotalScore;

    /// <summary>Counts a wide or a no-ball against the bowling side.</summary>
    public void UpdateMaxExtraRunInfo()
    {
        if (Fixture.isSinglePlayClicked && !Fixture.mIsBotMatch) return;
        currentNoBallCounterToLoose++;
        HudDisplayUpdate.ShowRemaingWrongBall(currentNoBallCounterToLoose);
    }

    /// <summary>Who bowls too many wrong balls has lost.</summary>
    public bool ShowWinOrLoosForConcedingMaxExtra()
    {
        if (currentNoBallCounterToLoose < Fixture.MaxNoBallCounterToLoose) return false;
        currentNoBallCounterToLoose = 0;
        Fixture.OnMatchForfeit(aIsMyTeamWin: IsBatting, WonBy.WrongBalls);
        return true;
    }

    public void SetCurrentPlayerState(PlayerState aPlayerState) => mCurrentPlayerState = aPlayerState;
}
