using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the coach writes down of a player's match. After a defeat he names the one thing that cost most.</summary>
public sealed class CoachsNotes : Component
{
    /// <summary>Once or twice happens to everybody.</summary>
    private const int Habit = 3;

    private int early, late, aside, unplayed, caught, wrongBalls;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    /// <summary>A sign and two short lines; empty where luck decided.</summary>
    public (string Pin, string Words) Advice
    {
        get
        {
            (int Count, string Pin, string Words)[] costs =
            [
                (wrongBalls, "noball", "STOP ON\nGREEN"), (unplayed, "bat", "PLAY EACH\nBALL"), (late, "clock", "HIT\nEARLIER"), (early, "clock", "HIT\nLATER"),
                (aside, "target", "COVER THE\nRED BALL"), (caught, "gloves", "AIM FOR\nTHE GAPS"),
            ];
            var worst = costs.MaxBy(static each => each.Count);
            return worst.Count < Habit ? default : (worst.Pin, worst.Words);
        }
    }

    protected override void OnStarted() => mSceneManager.BallScored += () =>
    {
        var shot = mSceneManager.ShotRecord.myBattingData;
        Write(mSceneManager.IsBatting, mSceneManager.mScoreManager.currentBallResult, (BatsmanOutput)shot.finalBatsmanOutput, (BatsmanHitTiming)shot.batsmanHitTiming);
    };

    public void Write(bool isBatting, BallResult result, BatsmanOutput output, BatsmanHitTiming timing)
    {
        if (!isBatting)
        {
            if (result is BallResult.eNoBall or BallResult.eWideBall) wrongBalls++;
            return;
        }
        if (result == BallResult.eCatchOut) caught++;
        switch (output)
        {
            case BatsmanOutput.eNoShotPlayed: unplayed++; break;
            case BatsmanOutput.eOutOfScope: aside++; break;
            case BatsmanOutput.eEarlyMiss: early++; break;
            case BatsmanOutput.eLateMiss: late++; break;
            case <= BatsmanOutput.eInsideEdge when timing <= BatsmanHitTiming.eAverageBeginningTiming: early++; break;
            case <= BatsmanOutput.eInsideEdge when timing >= BatsmanHitTiming.eAverageEndTiming: late++; break;
        }
    }
}
