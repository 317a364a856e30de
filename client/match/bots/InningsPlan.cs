using Api;

namespace Quorvale;

/// <summary>
/// How daring a side bats. It thinks the rest of its innings through, ball by ball, and takes the way that most likely brings the runs that it needs
/// with the balls and wickets that it has. Where that is too much, it goes for as many as it can get: nobody likes to lose by far.
/// </summary>
public sealed class InningsPlan
{
    /// <summary>Beyond that nobody reckons: then only the greatest haste helps.</summary>
    private const int MostBalls = 24, MostRuns = 90;

    /// <summary>What it is worth to come close, when to get there is worth 1.</summary>
    private const float Honour = 0.5f;

    /// <summary>What each ball is worth that is left over then: whoever needs little doesn't take all day for it.</summary>
    private const float Early = 0.02f;

    private int goal;

    /// <summary>For so many balls, wickets and runs to get: how likely one gets them.</summary>
    private readonly float[,,] hopes = new float[MostBalls + 1, Judge.WicketsOfInnings + 1, MostRuns + 1];

    /// <param name="ways">The ways to bat, the most careful one first: out, dot, single, four, each with those before it, in percent.</param>
    public int Choose(IReadOnlyList<BattingAIProbability> ways, int runs, int balls, int wickets)
    {
        (runs, balls, wickets) = (Math.Clamp(runs, 1, MostRuns), Math.Clamp(balls, 1, MostBalls), Math.Clamp(wickets, 1, Judge.WicketsOfInnings));
        goal = runs;
        for (var left = 1; left < balls; left++)
            for (var standing = 1; standing <= wickets; standing++)
                for (var needed = 1; needed <= runs; needed++)
                    hopes[left, standing, needed] = Best(ways, needed, left, standing).Hope;
        return Best(ways, runs, balls, wickets).Way;
    }

    private (int Way, float Hope) Best(IReadOnlyList<BattingAIProbability> ways, int runs, int balls, int wickets)
    {
        var (best, most) = (0, -1f);
        for (var way = 0; way < ways.Count; way++)
        {
            var chances = ways[way];
            var hope = chances.Out * After(0, 1) + (chances.ZeroRun - chances.Out) * After(0) + (chances.Single - chances.ZeroRun) * After(1)
                + (chances.Four - chances.Single) * After(4) + (100 - chances.Four) * After(6);
            // As good as the same: then the more careful one.
            if (hope > most + 0.5f) (best, most) = (way, hope);
        }
        return (best, most / 100);

        float After(int made, int lost = 0) => made >= runs ? 1 + Early * (balls - 1)
            : balls == 1 || wickets == lost ? Honour * (goal - runs + made) / goal
            : hopes[balls - 1, wickets - lost, runs - made];
    }
}
