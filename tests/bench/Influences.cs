using System.Collections.Concurrent;
using Api;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>
/// Tries every ability, boost of gear, booster and pitch: balls with it, and balls without. Tells which figures of play it changes beyond
/// chance, and complains when a promised one stays as it was, or when something that comes before the stroke changes though nobody has promised it.
/// </summary>
internal static partial class Influences
{
    /// <summary>Whoever calls his ability may set off a frame sooner or later.</summary>
    private const double OneFrame = 0.02;

    /// <summary>Differences beyond so many standard errors are no chance; of what was promised one believes them sooner.</summary>
    private const double Sure = 3.6, Believed = 2;

    /// <summary>Others are on strike when more runs are run: so little a figure moves by that alone.</summary>
    private const double ByOthers = 0.04;

    /// <param name="Besides">What is at work in both tries: the walls that something breaks, the bad luck that it ends.</param>
    /// <param name="Hand">Who plays for the player.</param>
    /// <param name="IsShort">One over, from one bowler: a side that is soon out would else meet others than one that is not.</param>
    private sealed record Tried(Trial Trial, string Side, string Promises, Trial? Besides = null, Hand Hand = Hand.Fair,
        StadiumName Ground = StadiumName.Outdoor_Jamaica, bool IsShort = false)
    {
        public Tried Without => this with { Trial = Besides ?? new Trial("nothing"), Promises = "", Besides = null };

        /// <summary>The same elsewhere, if it does not belong to one place. Between walls few balls bring four, with or without anything at work.</summary>
        public Tried On(StadiumName ground) => Ground != StadiumName.Outdoor_Jamaica ? this
            : this with { Ground = ground, Promises = IsHall(ground) ? Promises.Replace("four+six", "runs") : Promises };

        /// <summary>The same against a better computer.</summary>
        public Tried At(int difficulty) => this with
        {
            Trial = Trial with { Difficulty = difficulty }, Besides = (Besides ?? new Trial("nothing")) with { Difficulty = difficulty },
        };

        public static bool IsHall(StadiumName ground) => ground.ToString().StartsWith("Indoor", StringComparison.Ordinal);
    }

    /// <summary>
    /// Somebody fair; one who lifts every ball; one who runs until the throw is there; one who oversteps now and then; a hand on the real controls,
    /// for what only eyes can tell; somebody who gets nothing right.
    /// </summary>
    private enum Hand { Fair, Lifting, Running, Overstepping, OnControls, Idle }

    public static bool Play(Options options)
    {
        if (options.Get("table", "") is { Length: > 0 } file) return Tabulate(file, options);
        var (balls, only, faults) = (options.Get("balls", 200), options.Get("only", ""), 0);
        var side = options.Get("side", "");
        var ground = Enum.Parse<StadiumName>(options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica)));
        var tried = All().Where(each => (only == "" || only.Split(',').Contains(each.Trial.Name)) && (side == "" || each.Side == side))
            .Select(each => each.On(ground).At(options.Get("difficulty", 1))).ToArray();
        Console.WriteLine($"{"",-24} {"bats",-8} {"seen",4}  {"changes what it promises",-44} what follows from it");
        foreach (var (each, before, now) in CompareAll(tried, balls, options.Get("threads", 4)))
        {
            var (kept, others, wrong) = Weigh(each, before, now);
            faults += wrong;
            Console.WriteLine(FormattableString.Invariant($"{each.Trial.Name,-24} {each.Side,-8} {now.Length,4}  {string.Join(", ", kept),-44} {string.Join(", ", others)}"));
        }
        Console.WriteLine($"{faults} faults. ! promised but not so, ? changed before the stroke though nobody promised it.");
        return faults == 0;
    }

    private static IEnumerable<(Tried What, double[][] Before, double[][] Now)> CompareAll(Tried[] tried, int balls, int threads)
    {
        // What nothing is at work in is measured once for all that need it.
        var without = new ConcurrentDictionary<Tried, Sample>();
        return Partitioner.Create(tried, EnumerablePartitionerOptions.NoBuffering).AsParallel().AsOrdered()
            .WithMergeOptions(ParallelMergeOptions.NotBuffered).WithDegreeOfParallelism(threads)
            .Select(each => Compare(each, without.GetOrAdd(each.Without, static what => new Sample(what)), balls));
    }

    /// <summary>The promised figures, whatever else has changed, and how much of that is wrong.</summary>
    private static (List<string> Kept, List<string> Others, int Faults) Weigh(Tried each, double[][] before, double[][] now)
    {
        var (kept, others, faults, promised) = (new List<string>(), new List<string>(), 0, each.Promises.Split(',', StringSplitOptions.RemoveEmptyEntries));
        foreach (var (i, name) in BallFigures.Names.Index())
        {
            // Whoever lets every ball go, or lifts it, is soon out, and others come in, unless an ability keeps him there.
            var (was, has, isPromised, isCause) =
                (Mean(before, i), Mean(now, i), promised.Contains(name), i < BallFigures.Causes.Length && each.Hand is not (Hand.Idle or Hand.Lifting));
            // What has not come up in one of the two tries tells nothing.
            var isKnown = isPromised || was.Count > 1 && has.Count > 1;
            var isSure = isKnown && (isPromised || Math.Abs(has.Mean - was.Mean) > ByOthers * Math.Abs(was.Mean)) && Math.Abs(has.Mean - was.Mean) > (isPromised
                ? Believed : Sure) * Math.Sqrt(has.Error * has.Error + was.Error * was.Error) + (name == "run-up" ? OneFrame : 1e-6);
            if (isSure != isPromised && (isPromised || isCause)) faults++;
            if (isPromised) kept.Add(FormattableString.Invariant($"{(isSure ? "" : "!")}{name} {was.Mean:0.##} > {has.Mean:0.##}"));
            else if (isSure) others.Add(FormattableString.Invariant($"{(isCause ? "?" : "")}{name} {was.Mean:0.##} > {has.Mean:0.##}"));
        }
        return (kept, others, faults);
    }

    /// <summary>Few balls tell most of it. Where they don't, more are played, up to so many.</summary>
    private static (Tried What, double[][] Before, double[][] Now) Compare(Tried what, Sample without, int most)
    {
        const int first = 60;
        var (with, promised) = (new Sample(what), what.Promises.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(BallFigures.IndexOf).ToArray());
        for (var balls = Math.Min(first, most); ; balls = Math.Min(balls * 2, most))
        {
            var (before, now) = (without.Take(balls), with.Take(balls));
            if (balls == most || promised.All(figure => IsClear(Mean(before, figure), Mean(now, figure)))) return (what, before, now);
        }
    }

    /// <summary>No more balls would change that.</summary>
    private static bool IsClear((double Mean, double Error, int Count) was, (double Mean, double Error, int Count) has)
    {
        const int enough = 10;
        const double clear = 4.5;
        return was.Count >= enough && has.Count >= enough
            && Math.Abs(has.Mean - was.Mean) > clear * Math.Sqrt(has.Error * has.Error + was.Error * was.Error) + OneFrame;
    }

    /// <summary>Of the balls in which it came up, how far chance may have moved it, and how many these were.</summary>
    private static (double Mean, double Error, int Count) Mean(double[][] balls, int figure)
    {
        var known = balls.Select(ball => ball[figure]).Where(static value => !double.IsNaN(value)).ToArray();
        if (known.Length < 2) return (0, 0, known.Length);
        var mean = known.Average();
        return (mean, Math.Sqrt(known.Sum(value => (value - mean) * (value - mean)) / (known.Length - 1) / known.Length), known.Length);
    }

    private static IEnumerable<Tried> All()
    {
        foreach (var side in new[] { "player", "computer" })
        {
            var isPlayer = side == "player";
            // Batters. Here and below one ability can promise the computer something else: it has no eyes to be helped, it knows more.
            yield return Against(new Trial("far outside", Line: 1), AbilityType.eRePlay, "caught") with { Hand = isPlayer ? Hand.Lifting : Hand.Idle };
            yield return Against(AtStumps, AbilityType.eRePlay, "bowled") with { Hand = Hand.Idle };
            yield return Of(AbilityType.ePowerShot, "power");
            yield return Of(AbilityType.eDoubleScore, "runs");
            yield return Against(AtStumps, AbilityType.eSpectralStumps, "bowled") with { Hand = Hand.Idle };
            yield return Of(AbilityType.eFreezingFielders, "in 5 s");
            yield return Of(AbilityType.eFielderNear, "close");
            yield return Of(AbilityType.eDecoy, isPlayer ? "led" : "runs") with { Hand = isPlayer ? Hand.OnControls : Hand.Fair };
            yield return Against(new Trial("walls", AbilityType.eWalls), AbilityType.eSonicBoom, "four+six");
            yield return Of(AbilityType.eSonicBoom, "through") with { Ground = StadiumName.Indoor_Kolkata };
            yield return Of(AbilityType.eNoYorker, "depth");
            yield return Of(AbilityType.eSprint, "sprint");
            yield return Of(AbilityType.eIgnite, "dropped");
            yield return Of(AbilityType.eScatter, "stray");
            yield return Of(AbilityType.eForesight, isPlayer ? "dot moves" : "runs") with { Hand = isPlayer ? Hand.OnControls : Hand.Fair };
            yield return Of(AbilityType.eConceal, "home") with { Hand = Hand.Running };
            yield return Of(AbilityType.eRoar, "power");
            yield return Of(AbilityType.eSupercharge, "a four");
            yield return Of(AbilityType.eHundredPercent, "perfect");
            yield return Of(AbilityType.eBonus, "a run");

            // Bowlers. Whom they deceive misses the ball, or, as a computer, makes less of it.
            var deceived = isPlayer ? "missed" : "runs";
            yield return Of(AbilityType.eSuperSonic, isPlayer ? "km/h" : "km/h,runs") with { IsShort = !isPlayer };
            yield return Of(AbilityType.eWalls, "four+six");
            yield return Of(AbilityType.eTripleThreat, deceived) with { IsShort = true };
            yield return Of(AbilityType.eRunLocked, "ran");
            yield return Of(AbilityType.ePitchMarkerDisable, isPlayer ? "dot" : "dot,runs") with { IsShort = !isPlayer };
            yield return Of(AbilityType.eLoftLock, "lofted");
            yield return Of(AbilityType.eDelusion, "run-up") with { IsShort = true };
            yield return Against(new Trial("far outside", Line: 1.6f), AbilityType.eWiden, "wide") with { IsShort = true };
            yield return Of(AbilityType.eHydroSpin, "no-ball") with { Hand = Hand.Overstepping };
            yield return Of(AbilityType.eHydroSpin, "weak side");
            yield return Of(AbilityType.eNets, "four+six");
            yield return Of(AbilityType.eSplit, deceived) with { IsShort = true };
            yield return Of(AbilityType.eStatic, "rolls on");
            yield return Against(Gear(AttributeBoostType.Misfielding, 40, 0, true).Trial, AbilityType.eSpirit, "fumbled,dash");
            yield return Against(Gear(AttributeBoostType.CatchDrop, 60, 0, true).Trial, AbilityType.eSpirit, "dropped,dash");
            yield return Of(AbilityType.eBillboards, "bounced");
            yield return Of(AbilityType.eRoots, isPlayer ? "steps" : "missed");
            yield return Of(AbilityType.eTriplicate, "men");
            yield return Of(AbilityType.eHaze, deceived) with { IsShort = true };
            yield return Of(AbilityType.eGumraah, deceived) with { IsShort = true };

            yield return Gear(AttributeBoostType.ExtraPower, 12, 0, true, "power");
            yield return Gear(AttributeBoostType.ExtraTiming, 1.5f, 0, true, "perfect");
            yield return Gear(AttributeBoostType.ExtraScopePower, 92, 100, true, "power");
            yield return Gear(AttributeBoostType.Misfielding, 40, 0, true, "fumbled");
            yield return Gear(AttributeBoostType.CatchDrop, 60, 0, true, "dropped");
            yield return Gear(AttributeBoostType.ExtraSpeed, 10, 0, false, "km/h");
            yield return Gear(AttributeBoostType.ExtraSpin, 4, 0, false, "turn");
            yield return Gear(AttributeBoostType.LateRedDot, 1, 0, false, "dot");
            yield return Gear(AttributeBoostType.ExtraSkid, 20, 0, false, "skid");
            yield return Gear(AttributeBoostType.LowScopePower, 45, 80, false, "power");
            yield return Switch(FuntionalityBoostType.PerfectTiming, true, "good");
            yield return Switch(FuntionalityBoostType.BadTiming, false, "perfect");
            yield return Switch(FuntionalityBoostType.BonusScore, true, "bonus");

            yield return new Tried(new Trial("Power Play", Batting: ConsumableType.eBattingPowerPlay), side, "close");
            yield return new Tried(new Trial("Bonus Runs", Batting: ConsumableType.eBattingScoreAddingZone), side, "bonus");
            yield return new Tried(new Trial("No No-Balls", Bowling: ConsumableType.eBowlingHideNoBallZone), side, "no-ball") with { Hand = Hand.Overstepping };
            yield return new Tried(new Trial("Fog", Bowling: ConsumableType.eBowlingFogOnMinimap), side, isPlayer ? "" : "past all");

            Tried Of(AbilityType ability, string promises) => new(new Trial(ability.ToString(), ability), side, promises);
            Tried Against(Trial besides, AbilityType ability, string promises) =>
                new(besides with { Name = ability.ToString(), Ability = ability, Answer = besides.Ability }, side, promises, besides);
            Tried Gear(AttributeBoostType type, float x, float y, bool ofBatter, string promises = "") =>
                Owned(type.ToString(), new GearBoostInfo(type, null, x, y), ofBatter, promises);
            Tried Switch(FuntionalityBoostType type, bool ofBatter, string promises) =>
                Owned(type.ToString(), new GearBoostInfo(null, type, 0, 0), ofBatter, promises);

            Tried Owned(string name, GearBoostInfo boost, bool ofBatter, string promises)
            {
                var isMine = ofBatter == isPlayer;
                return new Tried(new Trial($"gear {name}", Mine: isMine ? boost : null, Theirs: isMine ? null : boost), side, promises);
            }
        }
    }

    /// <summary>Straight at the stumps, ball after ball.</summary>
    private static readonly Trial AtStumps = new("at the stumps", Line: 0, Depth: -9.5f);

    /// <summary>The balls of one kind of match. More matches are played when somebody wants to know more.</summary>
    private sealed class Sample(Tried what)
    {
        private readonly List<double[]> found = [];
        private int matches;

        /// <returns>So many at least.</returns>
        public double[][] Take(int balls)
        {
            lock (found)
            {
                while (found.Count < balls) Play(++matches);
                return [.. found];
            }
        }

        private void Play(int seed)
        {
            using var game = HeadlessHost.Start(seed);
            var play = what.Trial.Start(seed, what.Ground, what.Side == "player" ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam);
            var (match, isOver) = (play.Match, false);
            if (what is { Hand: Hand.Idle, Side: "computer" }) DataContainer.Instance.battingBotDataHolder = AlwaysOut();
            if (what.Hand == Hand.OnControls) Game.Service<KeyPlayer>().Match = match;
            // The computer needs somebody who bowls.
            else if (what.Hand != Hand.Idle || what.Side == "computer")
                play.Object.Add<ScriptedPlayer>(player =>
                {
                    (player.Match, player.Skill, player.Seed) =
                        (match, what.Hand == Hand.Lifting ? Skill.Of("poor") with { Loft = 1 } : Skill.Of("fair"), seed);
                    if (what.Hand == Hand.Overstepping) player.Planned = Overstep;
                });
            var figures = new BallFigures(match, () => what.Trial.Ability == AbilityType.eNone || match.mAbilityManager.IsAbilityWasTriggered(), found.Add);
            // The other side's innings is another story.
            play.Finished += _ => isOver = true;
            game.AdvanceUntil(() =>
            {
                figures.Look();
                if (what.Hand == Hand.Running) RunOn(match);
                return isOver || match.Fixture.mFirstInningOver || what.IsShort && match.Innings.ballCounter >= Judge.BallsOfOver;
            }, 1500);
        }

        private int bowled;

        /// <summary>Hardly any ball of a fair bowler is a no-ball; one in four of these is as fast as his arm goes.</summary>
        private (float Across, float Depth, float Speed, float Turn) Overstep() => (0.1f, -6, ++bowled % 4 == 0 ? 100 : 70, bowled % 5 / 2f - 1);

        /// <summary>A throw is only worth something while somebody runs: nobody waits for it otherwise.</summary>
        private static void RunOn(PhysicsSceneManager match)
        {
            if (match.mCurrentGamePlayState is GamePlayState.eFielderFieldBall or GamePlayState.eFielderThrowBall
                && !match.mBatsmanManager.mStrikerBatsman!.IsRunning)
                match.Runs.OnClickRunBnt();
        }

        /// <summary>A computer that gets nothing right, with a new batter neither.</summary>
        private static BotConfigTourWiseReply AlwaysOut()
        {
            const float surely = 300;
            var data = Tables.Get<BattingBotTable>("batting-bot").WithoutBackend.Clone();
            foreach (var chances in new[]
            {
                data.LocalVeryLowRequiredRunRate, data.LocalDefenciveRequiredRunRate, data.LocalBalanceRequiredRunRate, data.LocalAggressiveRequiredRunRate,
                data.EasyVeryLowRequiredRunRate, data.EasyDefenciveRequiredRunRate, data.EasyBalanceRequiredRunRate, data.EasyAggressiveRequiredRunRate,
                data.OnlineVeryLowRequiredRunRate, data.OnlineDefenciveRequiredRunRate, data.OnlineBalanceRequiredRunRate, data.OnlineAggressiveRequiredRunRate,
            }) chances.Out = surely;
            return new BotConfigTourWiseReply { BotConfigTourWise = { new BotConfigTourWise { Outdoor = data, Indoor = data } } };
        }
    }
}
