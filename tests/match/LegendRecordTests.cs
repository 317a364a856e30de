/*
 * Checks how the best batter of a side is chosen and how batting and bowling figures are merged
 * into one record per character. Batter turns a short string into the statistics a played innings
 * would leave, and LegendRecords works on those, so no ball has to be bowled. SetMyStarBatsman
 * both returns the star and marks him in the list, and the tests look at both.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class LegendRecordTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each case, so each one has a host of its own,
    /// which Dispose ends.
    /// </summary>
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    /// <param name="balls">What each batter made of his balls: a digit for runs, a dot for none.</param>
    [Theory]
    [InlineData("64.. 4411 ", CharacterId.Dorez)] // The same runs without an idle ball.
    [InlineData("6 44....", CharacterId.Revav)]
    [InlineData("46 64", CharacterId.Revav)] // Equally good: who came in first.
    [InlineData(" 1", CharacterId.Dorez)]
    [InlineData(" ", CharacterId.None)]
    public void The_best_batter_is_found(string balls, CharacterId star)
    {
        // The place of a word is its CharacterId, and an empty word is someone who faced no ball.
        // Runs alone don't decide: in "6 44....", 6 from one ball beat 8 from six.
        var side = balls.Split(' ').Select(static (each, i) => Batter((CharacterId)i, each)).ToArray();
        Assert.Equal(star, LegendRecords.SetMyStarBatsman(side));
        Assert.Equal(star == CharacterId.None ? [] : [star], side.Where(static each => each.isStarPlayer).Select(static each => each.characterId));
    }

    [Fact]
    public void Whoever_batted_and_bowled_has_one_record_of_both()
    {
        var side = new Team();
        // Twenty sixes and one idle ball are 120 runs from 21 balls: two fifties, and a strike
        // rate of 12000 / 21, which is 571 without its fraction.
        side.batsmanStats.Add(Batter(CharacterId.Revav, string.Concat(Enumerable.Repeat("6", 20)) + "."));
        // He faced nothing and bowled nothing, so he must get no record; Assert.Single below would
        // fail on a second one.
        side.batsmanStats.Add(Batter(CharacterId.Dorez, ""));
        var bowler = new BowlingStats(CharacterId.Revav) { ballsCount = 12, totalRunsGiven = 9, numOfDots = 7, hasBowled = true };
        // A wide breaks no maiden that it isn't part of.
        foreach (var runs in "......1.44..")
            bowler.perBallData.Add(new BallData { totalRunsInBall = runs == '.' ? 0 : runs - '0',
                ballResult = runs == '.' ? BallResult.eNone : BallResult.eRun1 });
        side.bowlerStats.Add(bowler);
        LegendRecords.SetMyStarBatsman(side.batsmanStats);
        var record = Assert.Single(LegendRecords.Of(side, isMatchWon: true));
        Assert.Equal((120L, 2, 20, 571f), (record.TotalRuns, record.HalfCenturies, record.Boundaries, record.StrikeRate));
        // Twelve balls are 2 overs and 9 runs make an economy of 4.5. The first six balls are the
        // one maiden. The dots are the 7 set on the bowler, not the nine scoreless balls of the
        // string. Without a wicket the average is 0.
        Assert.Equal((2, 1, 7, "0/0", 0f, 4.5f),
            (record.TotalOvers, record.MaidenOvers, record.DotBalls, record.BestFigure, record.BowlingAverage, record.Economy));
        Assert.Equal((1, 1), (record.MatchesPlayed, record.MatchWins));
    }

    private static BattingStats Batter(CharacterId who, string balls)
    {
        var batter = new BattingStats(who);
        foreach (var ball in balls)
        {
            // Knows 6, 4, 1 and the dot only. Another digit would add its runs to the total and
            // still be stored as eRun0.
            var record = new BallData
            {
                ballResult = ball switch { '6' => BallResult.eSix, '4' => BallResult.eFour, '1' => BallResult.eRun1, _ => BallResult.eRun0 },
            };
            batter.perBallData.Add(record);
            // The same record goes into both lists, so a boundary is one object seen from two
            // sides.
            if (ball == '6') batter.sixes.Add(record);
            if (ball == '4') batter.fours.Add(record);
            if (ball != '.') batter.totalRuns += ball - '0';
        }
        return batter;
    }
}
