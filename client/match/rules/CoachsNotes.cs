/*
 * Keeps running tallies of what went wrong for the player and turns the largest into one line of
 * advice. Every BallScored event leads to Write, which sorts the ball by side, result and timing;
 * Advice works from the counts reached so far.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the coach writes down of a player's match. After a defeat he names the one thing that cost most.</summary>
public sealed class CoachsNotes : Component
{
    /// <summary>Once or twice happens to everybody.</summary>
    private const int Habit = 3;

    private int early, late, aside, unplayed, caught, wrongBalls;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    /// <summary>Nothing where luck decided.</summary>
    public string? Advice
    {
        get
        {
            (int Count, string Words)[] costs =
            [
                (wrongBalls, "EXTRAS: STOP THE NEEDLE ON GREEN"), (unplayed, "BALLS LEFT ALONE: PLAY AT EVERY ONE"),
                (late, "SHOTS WERE LATE: HIT A MOMENT EARLIER"), (early, "SHOTS WERE EARLY: HIT A MOMENT LATER"),
                (aside, "BALLS MISSED YOUR SCOPE: MOVE IT ONTO THEM"), (caught, "CATCHES: AIM FOR THE GAPS"),
            ];
            // MaxBy keeps the first of equals, so the order of the rows settles ties: with late
            // and early both at 4, the advice is about late shots.
            var worst = costs.MaxBy(static each => each.Count);
            return worst.Count < Habit ? null : $"{worst.Count} {worst.Words}";
        }
    }

    protected override void OnStarted() => mSceneManager.BallScored += () =>
    {
        var shot = mSceneManager.ShotRecord.myBattingData;
        Write(mSceneManager.IsBatting, mSceneManager.mScoreManager.currentBallResult, (BatsmanOutput)shot.finalBatsmanOutput,
            (BatsmanHitTiming)shot.batsmanHitTiming);
    };

    public void Write(bool isBatting, BallResult result, BatsmanOutput output, BatsmanHitTiming timing)
    {
        if (!isBatting)
        {
            if (result is BallResult.eNoBall or BallResult.eWideBall) wrongBalls++;
            return;
        }
        // Nobody needs to reach a wide.
        if (result == BallResult.eWideBall) return;
        // There is no return here, so a mistimed ball that is caught adds to caught and also to
        // early or late below.
        if (result == BallResult.eCatchOut) caught++;
        switch (output)
        {
            case BatsmanOutput.eNoShotPlayed: unplayed++; break;
            case BatsmanOutput.eOutOfScope: aside++; break;
            case BatsmanOutput.eEarlyMiss: early++; break;
            case BatsmanOutput.eLateMiss: late++; break;
            // This goes by the numeric order of both enums, so reordering their members changes
            // what is counted. Timing strictly between the two limits adds nothing.
            case <= BatsmanOutput.eInsideEdge when timing <= BatsmanHitTiming.eAverageBeginningTiming: early++; break;
            case <= BatsmanOutput.eInsideEdge when timing >= BatsmanHitTiming.eAverageEndTiming: late++; break;
        }
    }
}
