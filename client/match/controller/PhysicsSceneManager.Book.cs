/*
 * Opens the scoreboard for a match, writes finished balls into it, and describes a dismissal from
 * the figures it holds so far. TellDismissal has to run before WriteBallDown, because it adds the
 * current ball to the booked figures itself.
 */
using Quorvale.Engine;

namespace Quorvale;

// Every ball goes into the book that the interface and the reports read.
public sealed partial class PhysicsSceneManager
{
    public Scoreboard scoreboard => Game.Service<Scoreboard>();

    /// <summary>
    /// The old figures are cleared before the teams are entered.
    /// </summary>
    private void OpenBook()
    {
        scoreboard.ResetData();
        scoreboard.Init(mMyTeamData, mOpponentTeamData, mCurrentPlayerState, mOverLimit);
    }

    /// <summary>Who is out with this ball. It isn't in the book yet.</summary>
    private Dismissal TellDismissal()
    {
        var result = mScoreManager.currentBallResult;
        // The one to be replaced is out, which in a run-out may be the non-striker.
        var isStriker = mBatsmanManager.mLoadNewCharInPlaceOf == BatsmanSubState.eStriker;
        var batter = (isStriker ? mBatsmanManager.mStrikerBatsman : mBatsmanManager.mNonStrikerBatsman)!.myCharacter.GetMyCharacterId;
        var innings = scoreboard.GetBatterStats(batter) ?? new BattingStats(batter);
        // A striker with 12 runs from 8 balls who is out without scoring gets 12 from 9; a
        // non-striker's figures stay as booked.
        return new Dismissal(batter, result, CurrentBowler.Data.mCharacterName, mTimelineManager.Fielder.Data.mCharacterName,
            innings.totalRuns + (isStriker ? mScoreManager.RunsOfBall(totalCountThroughRunning) : 0), innings.perBallData.Count + (isStriker ? 1 : 0), innings.fours.Count, innings.sixes.Count);
    }

    /// <summary>
    /// Without a shot for this ball, myBattingData still holds an older one, so eNoShotPlayed and
    /// force 0 are written instead.
    /// </summary>
    private void WriteBallDown() => scoreboard.UpdateScoreboard(new ScoredBall(
        ballCounter + 1, Striker.GetMyCharacterId, CurrentBowler.GetMyCharacterId, mScoreManager.currentBallResult, mScoreManager.currentBallTotalRun,
        totalCountThroughRunning, IsOutdoor, myBattingDataUpdated ? (BatsmanOutput)myBattingData.finalBatsmanOutput : BatsmanOutput.eNoShotPlayed,
        myBowlingData, myBattingDataUpdated ? myBattingData.crossHairForce : 0, IsLofted: BattingController?.GetFinalVerticalForce() > 0,
        HasBattingAbility: isBattingAbilityTriggered, HasBowlingAbility: isBowlingAbilityTriggered, HasDived: isDiveBtnClicked, IsVariation: VariationBallType != -1, IsOffNoBall: mScoreManager.mIsRunoutAtNoBall));
}
