using System.Numerics;
using Api;
using Google.Protobuf;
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
    private static BattingBotTable table => Tables.Get<BattingBotTable>("batting-bot");
    private int mBotDifficultyLevel = 1;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;
    public int TargetRunForAI { get; private set; }
    public AIBattingOutComes mAIBallResult { get; set; }
    public AIOutThrough mAIOutThroung { get; private set; }
    public bool LoftedShot { get; private set; }

    private Chance Chance => mSceneManager.Chance;
    private FirstVictory FirstVictory => field ??= new FirstVictory(mSceneManager);
    private Nerves Nerves => field ??= new Nerves(mSceneManager);
    private StrokeSense? sense;
    private readonly InningsPlan plan = new();
    private readonly BattingAIProbability[] ways = new BattingAIProbability[5];
    private BotPlan wish;

    /// <summary>
    /// It is so far behind, or between walls wants so much, that a ball without a swing is a ball lost. Against a newcomer it swings
    /// sooner: four runs in two overs would bore him.
    /// </summary>
    private bool mustHit;

    /// <summary>Whoever is that good does not run after so high a goal in ones and twos.</summary>
    private bool wantsBoundaries;

    private const int GoodLevel = 4, HighGoal = 51;

    /// <summary>What the backend says of opponents; without one the table's own numbers.</summary>
    private BattingAIData Config
    {
        get
        {
            var tours = DataContainer.Instance.battingBotDataHolder?.BotConfigTourWise;
            if (tours is not { Count: > 0 }) return table.WithoutBackend;
            var tour = tours[Math.Clamp(mSceneManager.Fixture.CurrentTourIndex, 0, tours.Count - 1)];
            return table.Complete(mSceneManager.IsOutdoor ? tour.Outdoor : tour.Indoor);
        }
    }

    private BattingAIForce Force => mIsLocalBotMatch ? Config.LocalForceData : Config.OnlineForceData;
    private bool mIsLocalBotMatch => mSceneManager.Fixture.IsLocalBotMatch || mSceneManager.Fixture.mCurrentMatchType == MatchType.eThirdLocalBotMatchIndoor;

    public void InitBattingAIController(PhysicsSceneManager manager)
    {
        mSceneManager = manager;
        sense ??= new StrokeSense(manager);
    }

    public void SetTargetRunForAI(int aTargetRun) => TargetRunForAI = aTargetRun;

    /// <summary>Decides what the coming ball is to bring.</summary>
    public void UpdateAIBallResult(int aTotalValidDeliverdBall, int aCurrentScore, int aBotDifficultyLevel)
    {
        mBotDifficultyLevel = FirstVictory.LevelOf(aBotDifficultyLevel);
        Nerves.Rest();
        mustHit = false;
        var told = ByTables(aTotalValidDeliverdBall, aCurrentScore);
        if (told is { } outcome) mAIBallResult = outcome;
        else ByPlan(aTotalValidDeliverdBall, aCurrentScore);
        wantsBoundaries = mBotDifficultyLevel >= GoodLevel && TargetRunForAI >= HighGoal && (told != null || mustHit);
        FirstVictory.Await(aTotalValidDeliverdBall, aCurrentScore);
        KeepVictoryHis();
    }

    /// <summary>What would take a newcomer's first victory from him comes to less.</summary>
    private bool KeepVictoryHis()
    {
        if (FirstVictory.InsteadOf(mAIBallResult) is not { } less) return false;
        (mAIBallResult, Nerves.HaveFailed) = (less, true);
        return true;
    }

    /// <summary>Where whoever runs the backend has put his own tables in force, nothing else decides.</summary>
    private AIBattingOutComes? ByTables(int balls, int score)
    {
        var (quick, wickets) = (DataContainer.Instance.battingBotDataHolder?.BotConfigQuickMatch, mSceneManager.mScoreManager.totalWickets);
        if (RequiredRate.IsQuickFinish(quick, mBotDifficultyLevel, TargetRunForAI))
            return RequiredRate.Finish(quick!, TargetRunForAI, score, balls)
                ?? RequiredRate.GetExpectedRunWithProbebilityLogic(RequiredRate.ChunkOf(quick!, TargetRunForAI, score, wickets), Chance.Int(100));
        if (!RequiredRate.IsInForce(Config)) return null;
        var overs = mSceneManager.Fixture.mOverLimit;
        var band = RequiredRate.BandOf(Config, RequiredRate.Of(TargetRunForAI, score, balls, overs));
        return balls == 6 * overs - 1 && !mIsLocalBotMatch ? RequiredRate.LastBall(band)
            : RequiredRate.GetExpectedRunWithProbebilityLogic(Chances(Config, band), Chance.Int(100));
    }

    /// <summary>It thinks the rest of its innings through.</summary>
    private void ByPlan(int aTotalValidDeliverdBall, int aCurrentScore)
    {
        var balls = Judge.BallsOfOver * mSceneManager.Fixture.mOverLimit - aTotalValidDeliverdBall;
        var isChase = mSceneManager.Innings.HasTarget;
        var goal = isChase ? mSceneManager.Fixture.scoreboard.mMyScoreHolder.mTotalScore + 1 : TargetRunForAI;
        var needed = goal - aCurrentScore;
        // Whoever bats first and has what he wanted goes on for more.
        if (!isChase) needed = Math.Max(needed, (int)(balls * table.RunsForMore[Math.Clamp(mBotDifficultyLevel, 0, table.RunsForMore.Length - 1)]));
        mustHit = (isChase || !mSceneManager.IsOutdoor || mSceneManager.Fixture.FirstMatches != null) && needed > balls * table.MustHitFrom;
        for (var way = 0; way < ways.Length; way++) ways[way] = Chances(Config, way);
        var chosen = plan.Choose(ways, needed, balls, Judge.WicketsOfInnings - mSceneManager.mScoreManager.totalWickets);
        // A weak side is now too hasty, now too careful.
        if (Chance.Int(100) < table.Unwise[Math.Clamp(mBotDifficultyLevel, 0, table.Unwise.Length - 1)])
            chosen = Math.Clamp(chosen + (Chance.Int(2) == 0 ? 1 : -1), 0, ways.Length - 1);
        Nerves.Feel(aTotalValidDeliverdBall, aCurrentScore, goal, TargetRunForAI,
            table.Nerves[Math.Clamp(mBotDifficultyLevel, 0, table.Nerves.Length - 1)], holdsOut: mIsLocalBotMatch);
        mAIBallResult = Nerves.Draw(ways[chosen]);
        // The last ball must bring what is needed, or it is for nothing: then whoever loses his nerve swings at it blindly.
        if (isChase && balls == 1 && Nerves.HaveFailed) mAIBallResult = AIBattingOutComes.eOut;
        else if (isChase && balls == 1 && mAIBallResult != AIBattingOutComes.eOut)
            mAIBallResult = needed switch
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
            var (hasty, more) = (Chances(from, 3), table.Reckless);
            return new BattingAIProbability
            {
                Out = hasty.Out + more[0], ZeroRun = hasty.ZeroRun + more[1], Single = hasty.Single + more[2], Four = hasty.Four + more[3], Six = 100,
            };
        }
        // The first wicket of a weak side is easy to get.
        var isEasyPrey = mSceneManager.mScoreManager.totalWickets == 0
            && (mSceneManager.Trajectory.mIsBallWillHitOnWicket || mSceneManager.Innings.ballCounter > 3) && mBotDifficultyLevel is 1 or 2;
        return (isEasyPrey, mIsLocalBotMatch, band) switch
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

    /// <summary>Percent for an average and for a good window; the rest is perfect.</summary>
    public (float Average, float Good) GetShotTimingChance(int level) =>
        table.Timing[Math.Clamp(level, 0, table.Timing.Length - 1)] is var chance ? (chance.X, chance.Y) : default;

    public bool ShouldChangePower() => mAIBallResult is AIBattingOutComes.eZero or AIBattingOutComes.eSingle or AIBattingOutComes.eDouble;

    /// <summary>After the shot and after every completed run: does the computer run (again)?</summary>
    public void CheckForAIToTakeRun(int aRunningBwWicketCount)
    {
        var state = mSceneManager.mCurrentGamePlayState;
        var isLoose = state is GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint;
        if (wish.Runs == BotRuns.AtOnce)
        {
            if (aRunningBwWicketCount < 8 && (isLoose || state is GamePlayState.eFielderFieldBall or GamePlayState.eFielderCatchBall))
                RunAfter(aRunningBwWicketCount == 0 ? 0.2f : 0);
        }
        else if (aRunningBwWicketCount == 0)
        {
            // A big hit that falls short is still worth a run.
            if (mAIBallResult is >= AIBattingOutComes.eSingle and <= AIBattingOutComes.eSix) Run(RunIfSafe());
            else if (mAIBallResult == AIBattingOutComes.eOut && mAIOutThroung != AIOutThrough.eStumpOut)
                Run(RunIfSafe(mAIOutThroung == AIOutThrough.eRunOut ? TooBold : 0));
        }
        else if (aRunningBwWicketCount == 1 && mAIBallResult == AIBattingOutComes.eDouble && isLoose) RunAfter(0);
        // Who stands at the other end and sees the ball still far out runs again; beginners are glad to be home.
        else if (isLoose && (wish.Runs == BotRuns.WhileSafe || (mBotDifficultyLevel >= 2 && mAIBallResult != AIBattingOutComes.eOut))) Run(RunIfSafe());
    }

    /// <summary>Seconds that a batter believes to have who is run out.</summary>
    private const float TooBold = 0.7f;

    /// <summary>Watches where the ball goes, and sets off only when there is time to come home.</summary>
    /// <param name="boldness">Seconds that it credits itself with besides.</param>
    private IEnumerable<Wait> RunIfSafe(float boldness = 0)
    {
        yield return Wait.Seconds(0.2f);
        while (mSceneManager.Chase.mCurrentFieldingState != FieldingState.eFielderDecided)
        {
            if (mSceneManager.mCurrentGamePlayState != GamePlayState.eBallInField) yield break;
            yield return Wait.NextFrame;
        }
        // Nobody runs for a ball that goes over the rope, or to a board that is worth as much.
        if (mSceneManager.Foresight.mIsHitBoundary) yield break;
        // The weaker it is, the worse it judges the throw; most of those who are unsure stay at home.
        var misjudged = Chance.Float(-1, 0.5f) * table.Misjudges / Math.Max(mBotDifficultyLevel, 1);
        if (Nerves.IsCollapsing) misjudged = MathF.Min(misjudged, 0);
        if (mSceneManager.Runs.SecondsToSpare + misjudged + boldness > table.Caution) mSceneManager.Runs.OnClickRunBnt();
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
/// <param name="Blur">For each difficulty from 0, seconds by which it is wrong about what would come of a stroke.</param>
/// <param name="Strays">For each difficulty from 0, how many times as far as his technique says a batter's strokes stray.</param>
/// <param name="Unwise">For each difficulty from 0, percent of the balls that it plays with more haste or more care than is good.</param>
/// <param name="Nerves">For each difficulty from 0, percent of its hits that go wrong besides, once it has come as far as it was meant to.</param>
/// <param name="RunsForMore">For each difficulty from 0, the least runs a ball that it goes for when nobody has set it a target.</param>
/// <param name="MustHitFrom">Who needs more runs a ball than that blocks nothing any more.</param>
/// <param name="Reckless">What great haste's out, dot, single and four change where all or nothing is left, in percent.</param>
/// <param name="SwingBeatLimit">Straighter balls than this do not beat it.</param>
/// <param name="LostInFog">Percent of the balls that it hits to a fielder when fog hides the field.</param>
/// <param name="Bands">Without a backend: out, dot, single, four, added up in percent, for four levels of haste.</param>
/// <param name="Forces">Without a backend: least and most force for one, two, four, lifted four, six, and a catch near, farther and far out.</param>
/// <param name="Eye">How well it reads a bowler.</param>
/// <param name="Waits">For each difficulty from 0, how far it keeps an ability for the right moment: 0 goes by whim, 1 by the match alone.</param>
public sealed record BattingBotTable(Vector2[] Timing, float Caution, float Misjudges, float[] Blur, float[] Strays, int[] Unwise, int[] Nerves,
    float[] RunsForMore, float MustHitFrom, float[] Reckless, float SwingBeatLimit, float SpinBeatLimit, BatterEyeTable Eye, float[] Waits, float LostInFog,
    float[][] Bands, Dictionary<string, Vector2> Forces) : ICheckedTable
{
    public string? Fault => Timing.Length == 0 || Waits.Length == 0 || Blur.Length < 6 || Strays.Length == 0 || Unwise.Length == 0 || Nerves.Length == 0
        || RunsForMore.Length == 0 ? "Timing, Waits, Blur, Strays, Unwise, Nerves or RunsForMore is too short." : Reckless.Length != 4
        ? "Reckless needs four entries." : Eye.Reads.Length < 6 || Eye.Fooled.Length < 6 || Eye.Beaten.Length < 6 || Eye.Falls.Length < 6
        ? "Eye needs six entries for each, one for a difficulty."
        : Bands.Length != 4 || Bands.Any(static band => band.Length != 4) ? "Bands needs four entries of four." : null;

    public BattingAIData WithoutBackend => field ??= Build();

    /// <summary>Whatever the backend leaves out is as it is without one.</summary>
    public BattingAIData Complete(BattingAIData? told)
    {
        if (told == null) return WithoutBackend;
        Fill(told, WithoutBackend);
        return told;

        static void Fill(IMessage gaps, IMessage whole)
        {
            foreach (var field in gaps.Descriptor.Fields.InDeclarationOrder())
            {
                if (field.Accessor.GetValue(whole) is not IMessage usual) continue;
                if (field.Accessor.GetValue(gaps) is IMessage said) Fill(said, usual);
                else field.Accessor.SetValue(gaps, usual);
            }
        }
    }

    private BattingAIData Build()
    {
        var chances = Bands.Select(static band => new BattingAIProbability { Out = band[0], ZeroRun = band[1], Single = band[2], Four = band[3], Six = 100 })
            .ToArray();
        var force = new BattingAIForce
        {
            Single = Range("single"), Double = Range("double"), FourGrounded = Range("four"), FourLofted = Range("liftedFour"), Six = Range("six"),
            Out = Range("out"), ChanceForOneBounceFour = 25,
        };
        force.Out.MaxForceInCaseOfOut = Forces["outFar"].Y;
        return new BattingAIData
        {
            VeryLowRequiredRunRateRange = 0.7f, DefenciveRequiredRunRateRange = 1.3f, BalanceRequiredRunRateRange = 2.2f, AggressiveRequiredRunRateRange = -1,
            LocalVeryLowRequiredRunRate = chances[0], LocalDefenciveRequiredRunRate = chances[1], LocalBalanceRequiredRunRate = chances[2],
            LocalAggressiveRequiredRunRate = chances[3],
            EasyVeryLowRequiredRunRate = chances[0], EasyDefenciveRequiredRunRate = chances[1], EasyBalanceRequiredRunRate = chances[2],
            EasyAggressiveRequiredRunRate = chances[3],
            OnlineVeryLowRequiredRunRate = chances[0], OnlineDefenciveRequiredRunRate = chances[1], OnlineBalanceRequiredRunRate = chances[2],
            OnlineAggressiveRequiredRunRate = chances[3],
            LocalForceData = force, OnlineForceData = force,
        };
    }

    private BattingAIForceRange Range(string name) => new() { MinForce = Forces[name].X, MaxForce = Forces[name].Y };
}
