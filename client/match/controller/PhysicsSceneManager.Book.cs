using Quorvale.Engine;

namespace Quorvale;

// Every ball goes into the book that the interface and the reports read.
public sealed partial class PhysicsSceneManager
{
    public Scoreboard scoreboard => Game.Service<Scoreboard>();

    private void OpenBook()
    {
        scoreboard.ResetData();
        scoreboard.Init(mMyTeamData, mOpponentTeamData, mCurrentPlayerState, mOverLimit);
    }

    private void WriteBallDown() => scoreboard.UpdateScoreboard(new ScoredBall(
        ballCounter + 1, Striker.GetMyCharacterId, CurrentBowler.GetMyCharacterId, mScoreManager.currentBallResult, mScoreManager.currentBallTotalRun,
        totalCountThroughRunning, IsOutdoor, myBattingDataUpdated ? (BatsmanOutput)myBattingData.finalBatsmanOutput : BatsmanOutput.eNoShotPlayed,
        myBowlingData, myBattingDataUpdated ? myBattingData.crossHairForce : 0, IsLofted: BattingController?.GetFinalVerticalForce() > 0,
        HasBattingAbility: isBattingAbilityTriggered, HasBowlingAbility: isBowlingAbilityTriggered, HasDived: isDiveBtnClicked, IsVariation: VariationBallType != -1));
}
