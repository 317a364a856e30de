using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the computer wants from the coming ball, by the runs, balls and wickets that are left.</summary>
internal sealed class BotChoice(BattingAIController batter, PhysicsSceneManager match)
{
    private const int GoodLevel = 4, HighGoal = 51;

    private readonly InningsPlan plan = new();
    private readonly BattingAIProbability[] ways = new BattingAIProbability[5];

    private static BattingBotTable Table => Tables.Get<BattingBotTable>("batting-bot");

    /// <summary>
    /// It is so far behind, or between walls wants so much, that a ball without a swing is a ball lost. Against a newcomer it swings
    /// sooner: four runs in two overs would bore him.
    /// </summary>
    public bool MustHit { get; private set; }

    /// <summary>Whoever is that good does not run after so high a goal in ones and twos.</summary>
    public bool WantsBoundaries { get; private set; }

    public AIBattingOutComes Choose(int balls, int score)
    {
        MustHit = false;
        var told = ByTables(balls, score);
        var outcome = told ?? ByPlan(balls, score);
        WantsBoundaries = batter.Level >= GoodLevel && batter.TargetRunForAI >= HighGoal && (told != null || MustHit);
        return outcome;
    }

    /// <summary>Where whoever runs the backend has put his own tables in force, nothing else decides.</summary>
    private AIBattingOutComes? ByTables(int balls, int score)
    {
        var (quick, wickets) = (DataContainer.Instance.battingBotDataHolder?.BotConfigQuickMatch, match.mScoreManager.totalWickets);
        if (RequiredRate.IsQuickFinish(quick, batter.Level, batter.TargetRunForAI))
        {
            if (RequiredRate.Finish(quick!, batter.TargetRunForAI, score, balls) is { } known) return known;
            if (RequiredRate.ChunkOf(quick!, batter.TargetRunForAI, score, wickets) is { } chances)
                return RequiredRate.GetExpectedRunWithProbebilityLogic(chances, match.Chance.Int(100));
        }
        if (!RequiredRate.IsInForce(batter.Config)) return null;
        var overs = match.Fixture.mOverLimit;
        var band = RequiredRate.BandOf(batter.Config, RequiredRate.Of(batter.TargetRunForAI, score, balls, overs));
        return balls == Judge.BallsOfOver * overs - 1 && !batter.IsLocal ? RequiredRate.LastBall(band)
            : RequiredRate.GetExpectedRunWithProbebilityLogic(Chances(batter.Config, band), match.Chance.Int(100));
    }

    /// <summary>It thinks the rest of its innings through.</summary>
    private AIBattingOutComes ByPlan(int aTotalValidDeliverdBall, int aCurrentScore)
    {
        var balls = Judge.BallsOfOver * match.Fixture.mOverLimit - aTotalValidDeliverdBall;
        var isChase = match.Innings.HasTarget;
        var goal = isChase ? match.Fixture.scoreboard.mMyScoreHolder.mTotalScore + 1 : batter.TargetRunForAI;
        var needed = goal - aCurrentScore;
        // Whoever bats first and has what he wanted goes on for more.
        if (!isChase) needed = Math.Max(needed, (int)(balls * Table.RunsForMore[Math.Clamp(batter.Level, 0, Table.RunsForMore.Length - 1)]));
        MustHit = (isChase || !match.IsOutdoor || match.Fixture.FirstMatches != null) && needed > balls * Table.MustHitFrom;
        for (var way = 0; way < ways.Length; way++) ways[way] = Chances(batter.Config, way);
        var chosen = plan.Choose(ways, needed, balls, Judge.WicketsOfInnings - match.mScoreManager.totalWickets);
        // A weak side is now too hasty, now too careful.
        if (match.Chance.Int(100) < Table.Unwise[Math.Clamp(batter.Level, 0, Table.Unwise.Length - 1)])
            chosen = Math.Clamp(chosen + (match.Chance.Int(2) == 0 ? 1 : -1), 0, ways.Length - 1);
        batter.Nerves.Feel(aTotalValidDeliverdBall, aCurrentScore, goal, batter.TargetRunForAI,
            Table.Nerves[Math.Clamp(batter.Level, 0, Table.Nerves.Length - 1)], holdsOut: batter.IsLocal);
        var outcome = batter.Nerves.Draw(ways[chosen]);
        if (!isChase || balls != 1) return outcome;
        // The last ball must bring what is needed, or it is for nothing: then whoever loses his nerve swings at it blindly.
        if (batter.Nerves.HaveFailed) return AIBattingOutComes.eOut;
        return outcome == AIBattingOutComes.eOut ? outcome : needed switch
        {
            <= 1 => AIBattingOutComes.eSingle,
            2 => AIBattingOutComes.eDouble,
            <= 4 => AIBattingOutComes.eFour,
            _ => AIBattingOutComes.eSix,
        };
    }

    /// <param name="band">From no haste to great haste; and beyond it the last resort.</param>
    private BattingAIProbability Chances(BattingAIData from, int band)
    {
        if (band > 3)
        {
            var (hasty, more) = (Chances(from, 3), Table.Reckless);
            return new BattingAIProbability
            {
                Out = hasty.Out + more[0], ZeroRun = hasty.ZeroRun + more[1], Single = hasty.Single + more[2], Four = hasty.Four + more[3], Six = 100,
            };
        }
        // The first wicket of a weak side is easy to get.
        var isEasyPrey = match.mScoreManager.totalWickets == 0
            && (match.Trajectory.mIsBallWillHitOnWicket || match.Innings.ballCounter > 3) && batter.Level is 1 or 2;
        return (isEasyPrey, batter.IsLocal, band) switch
        {
            (true, _, 0) => from.EasyVeryLowRequiredRunRate,
            (true, _, 1) => from.EasyDefenciveRequiredRunRate,
            (true, _, 2) => from.EasyBalanceRequiredRunRate,
            (true, _, _) => from.EasyAggressiveRequiredRunRate,
            (_, true, 0) => from.LocalVeryLowRequiredRunRate,
            (_, true, 1) => from.LocalDefenciveRequiredRunRate,
            (_, true, 2) => from.LocalBalanceRequiredRunRate,
            (_, true, _) => from.LocalAggressiveRequiredRunRate,
            (_, _, 0) => from.OnlineVeryLowRequiredRunRate,
            (_, _, 1) => from.OnlineDefenciveRequiredRunRate,
            (_, _, 2) => from.OnlineBalanceRequiredRunRate,
            _ => from.OnlineAggressiveRequiredRunRate,
        };
    }
}
