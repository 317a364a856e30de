using Api;

namespace Quorvale;

/// <summary>
/// How the computer bats by tables alone, where whoever runs the backend has put his own in force: by the runs a ball that it needs, or, where little is to get
/// and the side is weak, by how far it has come. Without them it thinks its innings through: see <see cref="InningsPlan"/>.
/// </summary>
public static class RequiredRate
{
    private const int MostOfQuickFinish = 45, HardestOfQuickFinish = 3, Low = 15, Middle = 30;

    /// <summary>Tables rest whose last bound lies below nothing.</summary>
    public static bool IsInForce(BattingAIData tables) => tables.AggressiveRequiredRunRateRange >= 0;

    /// <summary>Tables rest that would end after fewer than no balls.</summary>
    public static bool IsQuickFinish(BotConfigQuickMatch? tables, int difficulty, int target) =>
        difficulty is >= 1 and <= HardestOfQuickFinish && target <= MostOfQuickFinish && tables != null
        && For(tables, target) is { MaxBallToReachTarget: >= 0 };

    /// <summary>Runs a ball. The first over of two goes for half of them.</summary>
    public static float Of(int target, int score, int balls, int overs) => overs == 2 && balls < Judge.BallsOfOver
        ? Math.Max(0, target / 2 - score) / (float)(Judge.BallsOfOver - balls)
        : (target - score) / (float)Math.Max(1, Judge.BallsOfOver * overs - balls);

    /// <summary>From no haste to great haste. Who stands on a bound has passed it.</summary>
    public static int BandOf(BattingAIData tables, float rate) =>
        rate < tables.VeryLowRequiredRunRateRange ? 0 : rate < tables.DefenciveRequiredRunRateRange ? 1 : rate < tables.BalanceRequiredRunRateRange ? 2 : 3;

    /// <summary>What the last ball of an innings must bring, by the band.</summary>
    public static AIBattingOutComes LastBall(int band) => band switch
    {
        0 => AIBattingOutComes.eZero,
        1 => AIBattingOutComes.eSingle,
        2 => AIBattingOutComes.eFour,
        _ => AIBattingOutComes.eSix,
    };

    /// <param name="draw">From 0 to 99. The bounds are added up.</param>
    public static AIBattingOutComes GetExpectedRunWithProbebilityLogic(BattingAIProbability chances, int draw) =>
        draw < chances.Out ? AIBattingOutComes.eOut
        : draw < chances.ZeroRun ? AIBattingOutComes.eZero
        : draw < chances.Single ? AIBattingOutComes.eSingle
        : draw < chances.Four ? AIBattingOutComes.eFour
        : AIBattingOutComes.eSix;

    /// <summary>Where it is known without a draw: whoever has arrived gets out, and whoever is late hits what he needs.</summary>
    public static AIBattingOutComes? Finish(BotConfigQuickMatch tables, int target, int score, int balls) =>
        score >= target ? AIBattingOutComes.eOut
        : balls < For(tables, target).MaxBallToReachTarget ? null
        : (target - score) switch { > 4 => AIBattingOutComes.eSix, > 1 => AIBattingOutComes.eFour, _ => AIBattingOutComes.eSingle };

    /// <summary>By how far it has come, and whether it must look after its wickets; nothing where nobody has written it down.</summary>
    public static BattingAIProbability? ChunkOf(BotConfigQuickMatch tables, int target, int score, int wickets)
    {
        var all = For(tables, target);
        var limits = all.ChunkLimits ?? new ChunkLimits();
        var chunk = score <= target * limits.First / 100 ? all.FirstChunk
            : score <= target * limits.Second / 100 ? all.SecondChunk
            : all.FinalChunk;
        return (wickets < 2 ? chunk?.LowWicket : chunk?.HighWicket)?.Outcomes;
    }

    private static TargetConfig For(BotConfigQuickMatch tables, int target) => target switch
    {
        <= Low => tables.LowTargetConfig,
        <= Middle => tables.MidTargetConfig,
        _ => tables.HighTargetConfig,
    };
}
