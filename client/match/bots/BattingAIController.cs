using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

public enum AIBattingOutComes { eZero, eSingle, eDouble, eFour, eSix, eOut }

/// <summary>How the computer gets out.</summary>
public enum AIOutThrough { eStumpOut, eCatchOutWk, eCatchOut, eRunOut, eStumping }

/// <summary>
/// The computer as a batter. First it decides what it wants from a ball, by the runs and balls that are left; then it finds the
/// stroke for that: a gap in the field, a force, and whether to lift the ball.
/// </summary>
public sealed partial class BattingAIController : Component
{
    private BattingBotTable table = null!;
    private int level = 1;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;
    public int TargetRunForAI { get; private set; }
    public AIBattingOutComes mAIBallResult { get; set; }
    public AIOutThrough mAIOutThroung { get; private set; }
    public bool LoftedShot { get; private set; }

    private Chance Chance => mSceneManager.Chance;
    private BotPlan plan;

    /// <summary>What the backend says of opponents; without one the table's own numbers.</summary>
    private BattingAIData Config
    {
        get
        {
            var tours = DataContainer.Instance.battingBotDataHolder?.BotConfigTourWise;
            if (tours is not { Count: > 0 }) return table.WithoutBackend;
            var tour = tours[Math.Clamp(mSceneManager.Fixture.CurrentTourIndex, 0, tours.Count - 1)];
            return mSceneManager.IsOutdoor ? tour.Outdoor : tour.Indoor;
        }
    }

    private BattingAIForce Force => IsLocal ? Config.LocalForceData : Config.OnlineForceData;
    private bool IsLocal => mSceneManager.Fixture.IsLocalBotMatch || mSceneManager.Fixture.mCurrentMatchType == MatchType.eThirdLocalBotMatchIndoor;

    public void InitBattingAIController(PhysicsSceneManager manager)
    {
        mSceneManager = manager;
        table = Tables.Get<BattingBotTable>("batting-bot");
    }

    public void SetTargetRunForAI(int aTargetRun) => TargetRunForAI = aTargetRun;

    /// <summary>Decides what the coming ball is to bring.</summary>
    public void UpdateAIBallResult(int aTotalValidDeliverdBall, int aCurrentScore, int aBotDifficultyLevel)
    {
        level = aBotDifficultyLevel;
        var quick = DataContainer.Instance.battingBotDataHolder?.BotConfigQuickMatch;
        mAIBallResult = level is >= 1 and <= 3 && TargetRunForAI <= 45 && quick != null
            ? WithQuickFinish(quick, aCurrentScore) : WithRequiredRate(aTotalValidDeliverdBall, aCurrentScore);
    }

    private AIBattingOutComes WithRequiredRate(int balls, int score)
    {
        var config = Config;
        var all = 6 * mSceneManager.Fixture.mOverLimit;
        var isFirstHalf = balls <= 5 && mSceneManager.Fixture.mOverLimit == 2;
        var need = isFirstHalf ? Math.Max(0, TargetRunForAI / 2 - score) : TargetRunForAI - score;
        var rate = need / (float)Math.Max(1, isFirstHalf ? 6 - balls : all - balls);
        var band = rate < config.VeryLowRequiredRunRateRange ? 0 : rate < config.DefenciveRequiredRunRateRange ? 1 : rate < config.BalanceRequiredRunRateRange ? 2 : 3;
        if (!isFirstHalf && balls == all - 1 && !IsLocal)
            return band switch { 0 => AIBattingOutComes.eZero, 1 => AIBattingOutComes.eSingle, 2 => AIBattingOutComes.eFour, _ => AIBattingOutComes.eSix };
        return Draw(Chances(config, band));
    }

    private BattingAIProbability Chances(BattingAIData from, int band)
    {
        var meansWell = mSceneManager.mScoreManager.totalWickets == 0 && (mSceneManager.Trajectory.mIsBallWillHitOnWicket || mSceneManager.Innings.ballCounter > 3) && level is 1 or 2;
        return (meansWell, IsLocal, band) switch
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

    /// <summary>Low targets are reached with balls to spare.</summary>
    private AIBattingOutComes WithQuickFinish(BotConfigQuickMatch quick, int score)
    {
        if (score >= TargetRunForAI) return AIBattingOutComes.eOut;
        var config = TargetRunForAI <= 15 ? quick.LowTargetConfig : TargetRunForAI <= 30 ? quick.MidTargetConfig : quick.HighTargetConfig;
        if (mSceneManager.Innings.ballCounter >= config.MaxBallToReachTarget)
            return (TargetRunForAI - score) switch { > 4 => AIBattingOutComes.eSix, >= 2 => AIBattingOutComes.eFour, _ => AIBattingOutComes.eSingle };
        var part = score <= TargetRunForAI * config.ChunkLimits.First / 100 ? config.FirstChunk
            : score <= TargetRunForAI * config.ChunkLimits.Second / 100 ? config.SecondChunk : config.FinalChunk;
        return Draw((mSceneManager.mScoreManager.totalWickets < 2 ? part.LowWicket : part.HighWicket).Outcomes);
    }

    private AIBattingOutComes Draw(BattingAIProbability chances)
    {
        var draw = Chance.Int(100);
        return chances.Out > draw ? AIBattingOutComes.eOut : chances.ZeroRun > draw ? AIBattingOutComes.eZero
            : chances.Single > draw ? AIBattingOutComes.eSingle : chances.Four > draw ? AIBattingOutComes.eFour : AIBattingOutComes.eSix;
    }

    /// <summary>Percent for an average and for a good window; the rest is perfect.</summary>
    public (float Average, float Good) GetShotTimingChance(int level) =>
        table.Timing[Math.Clamp(level, 0, table.Timing.Length - 1)] is var chance ? (chance.X, chance.Y) : default;

    public bool ShouldChangePower() => mAIBallResult is AIBattingOutComes.eZero or AIBattingOutComes.eSingle or AIBattingOutComes.eDouble;

    /// <summary>After the shot and after every completed run: does the computer run (again)?</summary>
    public void CheckForAIToTakeRun(int aRunningBwWicketCount)
    {
        var state = mSceneManager.mCurrentGamePlayState;
        var isLoose = state is GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint;
        if (plan.Runs == BotRuns.AtOnce)
        {
            if (aRunningBwWicketCount < 8 && (isLoose || state is GamePlayState.eFielderFieldBall or GamePlayState.eFielderCatchBall))
                RunAfter(aRunningBwWicketCount == 0 ? 0.2f : 0);
        }
        else if (aRunningBwWicketCount == 0)
        {
            if (mAIBallResult is AIBattingOutComes.eSingle or AIBattingOutComes.eDouble or AIBattingOutComes.eFour) Run(RunIfSafe());
            else if (mAIBallResult == AIBattingOutComes.eOut && mAIOutThroung is AIOutThrough.eCatchOut or AIOutThrough.eRunOut) RunAfter(1.2f);
        }
        else if (aRunningBwWicketCount == 1 && mAIBallResult == AIBattingOutComes.eDouble && isLoose) RunAfter(0);
        // Who stands at the other end and sees the ball still far out runs again; beginners are glad to be home.
        else if (isLoose && (plan.Runs == BotRuns.WhileSafe || (level >= 2 && mAIBallResult != AIBattingOutComes.eOut))) Run(RunIfSafe());
    }

    /// <summary>Watches where the ball goes, and sets off only when there is time to come home.</summary>
    private IEnumerable<Wait> RunIfSafe()
    {
        yield return Wait.Seconds(0.2f);
        var field = mSceneManager.mFielderManager;
        while (mSceneManager.Chase.mCurrentFieldingState != FieldingState.eFielderDecided)
        {
            if (mSceneManager.mCurrentGamePlayState != GamePlayState.eBallInField) yield break;
            yield return Wait.NextFrame;
        }
        // The weaker it is, the worse it judges the throw.
        var misjudged = Chance.Float(-1, 1) * table.Misjudges / Math.Max(level, 1);
        if (field.GetSecondsToStumps() + misjudged > mSceneManager.mBatsmanManager.GetSecondsForRun + table.Caution) mSceneManager.Runs.OnClickRunBnt();
    }

    private void RunAfter(float seconds)
    {
        if (seconds <= 0) mSceneManager.Runs.OnClickRunBnt();
        else this.After(seconds, mSceneManager.Runs.OnClickRunBnt);
    }
}

/// <summary>assets/data/batting-bot.json: what the computer needs as a batter beside what the backend tells.</summary>
/// <param name="Timing">For each difficulty, percent of average and of good hits among the careful ones.</param>
/// <param name="Caution">Seconds to spare that it wants for a run.</param>
/// <param name="Misjudges">Seconds by which the weakest is wrong about a throw.</param>
/// <param name="SwingBeatLimit">Straighter balls than this do not beat it.</param>
/// <param name="LostInFog">Percent of the balls that it hits to a fielder when fog hides the field.</param>
/// <param name="Indoor">Hits that score between walls: for a six, for a four past a fielder near the front, and for a free four.</param>
/// <param name="Bands">Without a backend: out, dot, single, four, added up in percent, for four levels of haste.</param>
/// <param name="Forces">Without a backend: least and most force for one, two, four, lifted four, six, and a catch near, farther and far out.</param>
/// <param name="Eye">How well it reads a bowler.</param>
/// <param name="Waits">For each difficulty from 0, how far it keeps an ability for the right moment: 0 goes by whim, 1 by the match alone.</param>
public sealed record BattingBotTable(Vector2[] Timing, float Caution, float Misjudges, float SwingBeatLimit, float SpinBeatLimit, BatterEyeTable Eye, float[] Waits, float LostInFog, IndoorBattingBotOverrideData[] Indoor,
    float[][] Bands, Dictionary<string, Vector2> Forces) : ICheckedTable
{
    public string? Fault => Timing.Length == 0 || Waits.Length == 0 ? "Timing or Waits is empty." : Eye.Reads.Length < 6 || Eye.Fooled.Length < 6 ? "Eye needs six entries for each, one for a difficulty." : Indoor.Length != 3 ? "Indoor needs three entries."
        : Bands.Length != 4 || Bands.Any(static band => band.Length != 4) ? "Bands needs four entries of four." : null;

    public BattingAIData WithoutBackend => field ??= Build();

    private BattingAIData Build()
    {
        var chances = Bands.Select(static band => new BattingAIProbability { Out = band[0], ZeroRun = band[1], Single = band[2], Four = band[3], Six = 100 }).ToArray();
        var force = new BattingAIForce
        {
            Single = Range("single"), Double = Range("double"), FourGrounded = Range("four"), FourLofted = Range("liftedFour"), Six = Range("six"),
            Out = Range("out"), ChanceForOneBounceFour = 25,
        };
        force.Out.MaxForceInCaseOfOut = Forces["outFar"].Y;
        return new BattingAIData
        {
            VeryLowRequiredRunRateRange = 0.7f, DefenciveRequiredRunRateRange = 1.3f, BalanceRequiredRunRateRange = 2.2f,
            LocalVeryLowRequiredRunRate = chances[0], LocalDefenciveRequiredRunRate = chances[1], LocalBalanceRequiredRunRate = chances[2], LocalAggressiveRequiredRunRate = chances[3],
            EasyVeryLowRequiredRunRate = chances[0], EasyDefenciveRequiredRunRate = chances[1], EasyBalanceRequiredRunRate = chances[2], EasyAggressiveRequiredRunRate = chances[3],
            OnlineVeryLowRequiredRunRate = chances[0], OnlineDefenciveRequiredRunRate = chances[1], OnlineBalanceRequiredRunRate = chances[2], OnlineAggressiveRequiredRunRate = chances[3],
            LocalForceData = force, OnlineForceData = force,
        };
    }

    private BattingAIForceRange Range(string name) => new() { MinForce = Forces[name].X, MaxForce = Forces[name].Y };
}

/// <param name="Zone">Where to aim on the side of positive x; mirrored for the other.</param>
/// <param name="Velocities">Of the ball off the bat, for that side.</param>
public sealed record IndoorBattingBotOverrideData(ZoneId Zone, Vector3[] Velocities);
