/*
 * Builds two sides of one batter each from strings of hits and compares the whole Verdict, winner
 * and reason together. At equal totals the count of boundaries decides before the count of sixes,
 * and with everything level the first side does not win.
 */
namespace Quorvale.Tests;

public sealed class VerdictTests
{
    /// <param name="ours">What our batter hit; theirs hit the other. Both make twelve runs.</param>
    [Theory]
    [InlineData("6 6", "4 4 4", false, GameWinThrough.eWinbyDrawMostBoundaries)]
    [InlineData("6 4 2", "4 4 4", false, GameWinThrough.eWinbyDrawMostBoundaries)]
    [InlineData("6 4 1 1", "4 4 2 2", true, GameWinThrough.eWinbyDrawMostSixes)]
    [InlineData("6 6 1", "6 6", true, GameWinThrough.eNormalWinHighScore)]
    [InlineData("6 6", "6 6", false, GameWinThrough.eWinbyDrawHighestIndivisualScore)]
    public void Equal_scores_are_decided_by_what_they_were_made_of(string ours, string theirs, bool won, GameWinThrough through) =>
        Assert.Equal(new Verdict(won, through), Verdict.Of(Side(ours), Side(theirs)));

    /// <summary>
    /// Every number adds to the runs, but only a 6 or 4 also enters a boundary list: "6 4 1 1"
    /// gives 12 runs, one six and one four.
    /// </summary>
    private static Team Side(string hits)
    {
        var batter = new BattingStats(CharacterId.Revav);
        foreach (var hit in hits.Split(' ').Select(int.Parse))
        {
            batter.totalRuns += hit;
            if (hit == 6) batter.sixes.Add(new BallData());
            if (hit == 4) batter.fours.Add(new BallData());
        }
        var side = new Team { totalScore = batter.totalRuns };
        side.batsmanStats.Add(batter);
        return side;
    }
}
