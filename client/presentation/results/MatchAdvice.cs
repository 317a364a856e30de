/*
 * Sorts the balls of a match into six possible causes and gives back the words for the most
 * frequent one, or null. Wrong balls are counted from our own bowling, the other five causes from
 * the balls we faced, through OutputOf and Is. Nothing is kept between calls.
 */
namespace Quorvale;

/// <summary>What has cost a lost match, as its balls tell it: the next one may go better. Where nothing stands out, nothing is said.</summary>
public static class MatchAdvice
{
    /// <summary>Once or twice is bad luck.</summary>
    private const int Least = 3;

    public static string? Of(HighlightDataHolder match)
    {
        var wrong = match.mHighlightDataListMeAsBowler.Count(static ball => ball.mMyBowlingData.isNoBall || ball.mCurrentBallResult == BallResult.eWideBall);
        // Wides leave the total as well as the counts: 20 balls with 2 wides read as "OF 18".
        // No-balls stay in.
        var faced = match.mHighlightDataListMeAsBatter.Where(static ball => ball.mCurrentBallResult != BallResult.eWideBall).ToArray();
        var isAiming = OlderWays.BattingChoice == 0;
        (int Count, string Words)[] causes =
        [
            (wrong, $"{wrong} WRONG BALLS: LET GO WHILE THE NEEDLE IS ON GREEN"),
            Cause("STROKES CAME TOO EARLY: HIT A MOMENT LATER", static ball => Is(ball, BatsmanOutput.eEarlyMiss, BatsmanHitTiming.eEarlyTiming, BatsmanHitTiming.eAverageBeginningTiming)),
            Cause("STROKES CAME TOO LATE: HIT A MOMENT EARLIER", static ball => Is(ball, BatsmanOutput.eLateMiss, BatsmanHitTiming.eAverageEndTiming, BatsmanHitTiming.eLateTiming)),
            Cause("BALLS WERE NOT PLAYED AT: SWING AT EACH OF THEM", static ball => OutputOf(ball) == BatsmanOutput.eNoShotPlayed),
            Cause("BALLS WERE OUT OF REACH: STEP TOWARDS THEM", static ball => OutputOf(ball) is BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos),
            Cause("BALLS LAY OUTSIDE YOUR SCOPE: BRING IT RIGHT OVER THEM", ball => isAiming && (OutputOf(ball) == BatsmanOutput.eOutOfScope || OutputOf(ball).IsEdge())),
        ];
        // Of equal counts MaxBy keeps the first, so the order above decides: 2 wrong balls, 4
        // early and 4 late strokes give the early advice.
        var worst = causes.MaxBy(static cause => cause.Count);
        return worst.Count >= Least ? worst.Words : null;

        (int, string) Cause(string words, Func<HighlightData, bool> fits) => faced.Count(fits) is var count ? (count, $"{count} OF {faced.Length} {words}") : default;
    }

    private static BatsmanOutput OutputOf(HighlightData ball) => (BatsmanOutput)ball.mMyBattingData.finalBatsmanOutput;

    /// <summary>
    /// A miss counts whatever its timing; timing is looked at only for a hit, as &amp;&amp; binds
    /// before ||.
    /// </summary>
    private static bool Is(HighlightData ball, BatsmanOutput miss, BatsmanHitTiming one, BatsmanHitTiming other) => OutputOf(ball) == miss
        || OutputOf(ball).IsHit() && (BatsmanHitTiming)ball.mMyBattingData.batsmanHitTiming is var timing && (timing == one || timing == other);
}
