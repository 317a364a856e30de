/*
 * Checks which single piece of advice MatchAdvice draws from the balls of a match, or that it
 * gives none. Each case is a string of letters that is spread over the two highlight lists of the
 * holder, and Played turns a letter into the output and timing stored for a stroke. The expected
 * text is only the beginning of the advice.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class MatchAdviceTests
{
    /// <summary>Each letter is a ball: P perfect, E and L missed too early or too late, e and l hit so, O outside the scope, N not played at, W one of our own wides.</summary>
    [Theory]
    [InlineData("PPPPEeePPPPP", "3 OF 12 STROKES CAME TOO EARLY")]
    [InlineData("LLlEEOOPPPPP", "3 OF 12 STROKES CAME TOO LATE")]
    [InlineData("OOOONNPP", "4 OF 8 BALLS LAY OUTSIDE YOUR SCOPE")]
    [InlineData("NNNP", "3 OF 4 BALLS WERE NOT PLAYED AT")]
    [InlineData("EELLPWWWWW", "5 WRONG BALLS")]
    [InlineData("EELLOONN", null)]
    [InlineData("", null)]
    public void A_loser_hears_what_cost_him_most_and_nothing_where_it_was_no_habit(string balls, string? advice)
    {
        using var game = HeadlessHost.Start();
        var match = new HighlightDataHolder();
        // Our own wides go to the bowler's list and the rest to the batter's, so EELLPWWWWW is
        // five balls faced and five wrong ones.
        foreach (var ball in balls)
            if (ball == 'W') match.mHighlightDataListMeAsBowler.Add(new HighlightData { mCurrentBallResult = BallResult.eWideBall });
            else match.mHighlightDataListMeAsBatter.Add(new HighlightData { mMyBattingData = Played(ball) });
        // The most frequent failing is named: LLlEEOOPPPPP has three late, two early and two
        // outside, so late wins with 3 of 12. Two of each kind in eight balls is no habit and
        // gives null.
        var told = MatchAdvice.Of(match);
        if (advice == null) Assert.Null(told);
        else Assert.StartsWith(advice, told);
    }

    private static MyBattingData Played(char ball)
    {
        // Output and timing may disagree: O has perfect timing, and N has early timing though
        // nothing was played. NNNP must still be told as balls not played at, so the timing alone
        // can't decide.
        var (output, timing) = ball switch
        {
            'E' => (BatsmanOutput.eEarlyMiss, BatsmanHitTiming.eEarlyTiming),
            'L' => (BatsmanOutput.eLateMiss, BatsmanHitTiming.eLateTiming),
            'e' => (BatsmanOutput.eAverageShot, BatsmanHitTiming.eAverageBeginningTiming),
            'l' => (BatsmanOutput.eAverageShot, BatsmanHitTiming.eAverageEndTiming),
            'O' => (BatsmanOutput.eOutOfScope, BatsmanHitTiming.ePerfectTiming),
            'N' => (BatsmanOutput.eNoShotPlayed, BatsmanHitTiming.eEarlyTiming),
            _ => (BatsmanOutput.ePerfectShot, BatsmanHitTiming.ePerfectTiming),
        };
        return new MyBattingData { finalBatsmanOutput = (int)output, batsmanHitTiming = (int)timing };
    }
}
