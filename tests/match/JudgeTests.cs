/*
 * Checks how a match is decided, at three levels. Judge is fed whole innings as strings of balls
 * through LateChase.Count and must name the winner and the reason. ThirdUmpire compares two
 * accounts of one ball and grades how far they differ. The last test feeds the judge of a real
 * match, to see for which kinds of match wrong balls bring a ruling at all.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class JudgeTests
{
    /// <param name="first">What the batters of the first side hit, and of the second.</param>
    [Theory]
    [InlineData("6 6 w w w", "4 4 4 w w w", BattingSide.Second, WonBy.Boundaries)]
    [InlineData("6 4 1 1 w w w", "4 4 2 2 w w w", BattingSide.First, WonBy.Sixes)]
    [InlineData("6 6 w w w", "6 6 1", BattingSide.Second, WonBy.Runs)]
    [InlineData("6 6 w w w", "6 6 w w w", null, WonBy.BestScore)]
    [InlineData("1 1 1 1 1 1 1 1 1 1 1 1", "2 2 2 2 2 0 0 0 0 0 0 0", BattingSide.First, WonBy.Runs)]
    [InlineData("2 0 1 1 w w w", "2 1 1 w w w", BattingSide.Second, WonBy.DotBalls)]
    [InlineData("x n x n 6 x", "", BattingSide.First, WonBy.WrongBalls)]
    [InlineData("4 w w w", "x x n r x", BattingSide.Second, WonBy.Runs)]
    [InlineData("6 w w w", "x x n x n", BattingSide.Second, WonBy.WrongBalls)]
    [InlineData("2 w w w", "2 x", BattingSide.Second, WonBy.Runs)]
    [InlineData("1 s w w", "1 w w w", null, WonBy.BestScore)]
    public void The_score_and_what_it_is_made_of_decide(string first, string second, BattingSide? winner, WonBy by)
    {
        var judge = new Judge();
        // With equal runs the make-up decides, boundaries before sixes: 6 6 and 4 4 4 are both 12,
        // and three boundaries beat two. 6 4 1 1 and 4 4 2 2 are also 12 with two boundaries each,
        // so the one six wins.
        LateChase.Count(judge, first);
        if (second != "")
        {
            // The second side may begin only when the first is done: here after three w, after one
            // s and two w, or after twelve balls. The row with an empty second string is decided
            // by its fifth wrong ball and never gets here.
            Assert.True(judge.IsInningsOver);
            judge.BeginSecondInnings();
            LateChase.Count(judge, second);
        }
        Assert.Equal(new Ruling(winner, by), judge.Ruling);
        judge.Declare(BattingSide.First, WonBy.Surrender);
        // The first ruling stands: a surrender declared after it must not change the reason.
        Assert.Equal(by, judge.Ruling!.Value.By);
    }

    /// <summary>Nobody loses a ball because the word of his last step, or of his last run, came late.</summary>
    [Theory]
    [InlineData(BallResult.eNone, BallResult.eRunOut, Difference.Moment)]
    [InlineData(BallResult.eWideBall, BallResult.eStumpedOut, Difference.Moment)]
    [InlineData(BallResult.eWideBall, BallResult.eNone, Difference.Moment)]
    [InlineData(BallResult.eNone, BallResult.eCatchOut, Difference.Large)]
    [InlineData(BallResult.eNone, BallResult.eBoldOut, Difference.Large)]
    [InlineData(BallResult.eBoldOut, BallResult.eNone, Difference.None)]
    public void Two_devices_may_see_a_moment_otherwise_and_nothing_else(BallResult told, BallResult seen, Difference difference) =>
        Assert.Equal(difference, ThirdUmpire.Compare(new SeenBall(told, BallResult.eNone, false, 0, 0), new SeenBall(seen, BallResult.eNone, false, 0, 0)));

    /// <summary>The computer's wides must not cost a player of the event the balls that are still his.</summary>
    [Theory]
    [InlineData(MatchType.eOnlineBotMatch, true)]
    [InlineData(MatchType.eFirstTraineeMatchOutdoor, true)]
    [InlineData(MatchType.ePracticeModeMatch, false)]
    [InlineData(MatchType.eEventModeMatch_TopScorer, false)]
    public void Wrong_balls_only_end_what_somebody_can_lose(MatchType kind, bool endsIt)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Kind: kind)).Match;
        game.Advance(1);
        // These five wrong balls decide the match in the row above that ends with them, so a
        // ruling that is still null here comes from the kind of match.
        LateChase.Count(match.scoreboard.Judge, "x x n x n");
        Assert.Equal(endsIt, match.scoreboard.Judge.Ruling != null);
    }
}
