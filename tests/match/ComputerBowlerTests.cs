/*
 * Asks the bowling bot for deliveries without playing them, and looks at how they spread. Batting
 * starts a fresh match at a chosen difficulty and advances it to where the bowler chooses; then
 * the bot is reset, plans a ball and hands it over to be read. Only the test of whole overs also
 * reports a result after each ball, so that the bot can react to it.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The computer as a bowler: he begins with what the player does not like, and nobody knows his balls by heart.</summary>
public sealed class ComputerBowlerTests
{
    private const int Begins = 40;

    [Fact]
    public void He_has_heard_what_the_player_does_not_like()
    {
        using var game = HeadlessHost.Start();
        var match = Batting(game, difficulty: 3);
        var before = Yorkers(match);
        // The scout is handed to nobody, yet his notes count in a match begun afterwards; that is
        // why a new one is started before counting again.
        var heard = new Scout();
        for (var ball = 0; ball < 6; ball++)
            foreach (var group in Enum.GetValues<LineLengthGroup>()) heard.Note(group, group == LineLengthGroup.eGroup_Yorker_Off ? 50 : -50);
        match = Batting(game, difficulty: 3);
        var after = Yorkers(match);
        Assert.True(before < 24 && after > 32, $"{before} and {after} of {Begins} innings begin with a yorker");
        Assert.Equal("YORKERS", match.mBowlingBotSystem.Heard);
        // Easy ones don't listen.
        match = Batting(game, difficulty: 1);
        Assert.True(Yorkers(match) < 24);
        Assert.Null(match.mBowlingBotSystem.Heard);
    }

    private static int Yorkers(PhysicsSceneManager match)
    {
        var yorkers = 0;
        for (var i = 0; i < Begins; i++)
        {
            match.mBowlingBotSystem.ResetBowlingBotData();
            match.mBowlingBotSystem.PlanNextBall();
            // After a reset only the first ball is planned, and it counts as a yorker when it
            // pitches beyond -9.
            if (match.mBowlingBotSystem.GetBowlingDataForBot().pitchPointerPosz < -9) yorkers++;
        }
        return yorkers;
    }

    /// <summary>Whoever gets the same from every ball still can't say what comes next.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(3, 4)]
    [InlineData(5, 0)]
    public void No_two_overs_are_alike(int difficulty, int runs)
    {
        using var game = HeadlessHost.Start();
        var match = Batting(game, difficulty);
        var overs = new HashSet<string>();
        for (var i = 0; i < Begins; i++)
        {
            var over = "";
            match.mBowlingBotSystem.ResetBowlingBotData();
            for (var ball = 0; ball < 6; ball++)
            {
                match.mBowlingBotSystem.PlanNextBall();
                var delivery = match.mBowlingBotSystem.GetBowlingDataForBot();
                var slow = match.Delivery.BallMovement.MinSpeedFinalValue;
                // A ball becomes a letter for its length and a digit for its pace. The value falls
                // as the ball gets faster, so the slowest gives 0, the middle (int)1.5 = 1, and
                // only the very fastest 3.
                over += PitchLength.GetBallLength(delivery.pitchPointerPosz)
                    .Name()[0].ToString() + (int)(3 * (slow - delivery.finalSpeedValue) / (slow - match.Delivery.BallMovement.MaxSpeedFinalValue));
                match.mBowlingBotSystem.UpdateWeightage(runs == 4 ? BallResult.eFour : BallResult.eNone, runs, 0, 0);
            }
            overs.Add(over);
        }
        Assert.True(overs.Count >= Begins / 2, $"{overs.Count} different overs of {Begins}: {string.Join(' ', overs)}");
    }

    private static PhysicsSceneManager Batting(Game game, int difficulty)
    {
        // The match before is removed first, since one test begins several in the same game.
        PhysicsSceneManager.Instance?.Object.Destroy();
        BackendTables.Tell();
        DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Difficulty: difficulty)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        return match;
    }
}
