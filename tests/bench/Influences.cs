using System.Collections.Concurrent;
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>
/// Tries every ability, boost of gear, booster and pitch: balls with it, and balls without. Tells which figures of play it changes beyond
/// chance, and complains when a promised one stays as it was, or when something that comes before the stroke changes though nobody has promised it.
/// </summary>
internal static class Influences
{
    /// <summary>Differences beyond so many standard errors are no chance; of what was promised one believes them sooner.</summary>
    private const double Sure = 3.6, Believed = 2;

    /// <summary>What stands before the stroke; and then what comes of it, together with what the batter makes of it.</summary>
    private static readonly string[] Causes = ["km/h", "turn", "bounce", "skid", "dot", "no-ball", "run-up", "stray", "men", "sprint"],
        Results = ["depth", "aside", "close", "power", "perfect", "lofted", "missed", "steps", "in 5 s", "fumbled", "dropped", "runs", "four+six", "caught", "bowled", "wide", "ran"];

    private sealed record Tried(Trial Trial, string Side, string Promises);

    public static bool Play(Options options)
    {
        var stadium = Enum.Parse<StadiumName>(options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica)));
        var (balls, only) = (options.Get("balls", 200), options.Get("only", ""));
        var tried = All().Where(each => only == "" || only.Split(',').Contains(each.Trial.Name)).ToArray();
        var (without, with, faults) = (new ConcurrentDictionary<string, List<double[]>>(), new ConcurrentDictionary<Tried, List<double[]>>(), 0);
        var jobs = new List<Action>();
        foreach (var side in new[] { "player", "computer" }) jobs.Add(() => without[side] = Measure(new Trial("nothing"), side, balls, 1, stadium));
        foreach (var each in tried) jobs.Add(() => with[each] = Measure(each.Trial, each.Side, balls, 1, stadium));
        Parallel.ForEach(jobs, new ParallelOptions { MaxDegreeOfParallelism = options.Get("threads", 4) }, static job => job());
        foreach (var each in tried)
        {
            var (lines, promised) = (new List<string>(), each.Promises.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToHashSet());
            var names = Causes.Concat(Results).ToArray();
            for (var i = 0; i < names.Length; i++)
            {
                var (before, now) = (Mean(without[each.Side], i), Mean(with[each], i));
                var isPromised = promised.Contains(names[i]);
                var isSure = Math.Abs(now.Mean - before.Mean) > (isPromised ? Believed : Sure) * Math.Sqrt(now.Error * now.Error + before.Error * before.Error) + 1e-6;
                if (isSure) lines.Add($"{(isPromised ? "*" : i < Causes.Length ? "?" : "")}{names[i]} {before.Mean:0.##} > {now.Mean:0.##}");
                else if (isPromised) lines.Add($"!{names[i]} {before.Mean:0.##} = {now.Mean:0.##}");
                if (isSure != isPromised && (isPromised || i < Causes.Length)) faults++;
            }
            Console.WriteLine(FormattableString.Invariant($"{each.Trial.Name,-24} {each.Side,-8} {with[each].Count,4}  ") + string.Join(", ", lines));
        }
        Console.WriteLine($"{faults} faults. * promised and so, ! promised but not so, ? nobody promised it. The other changes follow from these.");
        return faults == 0;
    }

    private static (double Mean, double Error) Mean(List<double[]> balls, int figure)
    {
        var known = balls.Select(ball => ball[figure]).Where(static value => !double.IsNaN(value)).ToArray();
        if (known.Length < 2) return (0, 0);
        var mean = known.Average();
        return (mean, Math.Sqrt(known.Sum(value => (value - mean) * (value - mean)) / (known.Length - 1) / known.Length));
    }

    private static IEnumerable<Tried> All()
    {
        // Batters, first the player and then the computer; bowlers likewise. What is promised for the computer too stands once.
        foreach (var (ability, promises, computer) in new (AbilityType, string, string?)[]
        {
            (AbilityType.eRePlay, "caught", null), (AbilityType.ePowerShot, "power", null), (AbilityType.eDoubleScore, "runs", null), (AbilityType.eSpectralStumps, "", null),
            (AbilityType.eFreezingFielders, "in 5 s", null), (AbilityType.eFielderNear, "close", null), (AbilityType.eDecoy, "", null), (AbilityType.eSonicBoom, "", null),
            (AbilityType.eNoYorker, "depth", null), (AbilityType.eSprint, "sprint", null), (AbilityType.eIgnite, "dropped", null), (AbilityType.eScatter, "stray", null),
            (AbilityType.eForesight, "", null), (AbilityType.eConceal, "", null), (AbilityType.eRoar, "power", "power"), (AbilityType.eSupercharge, "", null),
            (AbilityType.eHundredPercent, "perfect", null), (AbilityType.eBonus, "", null),
        })
        {
            yield return new Tried(new Trial(ability.ToString(), ability), "player", promises);
            yield return new Tried(new Trial(ability.ToString(), ability), "computer", computer ?? promises);
        }
        // "player" bats here too: the computer's bowler has it.
        foreach (var (ability, promises) in new[]
        {
            (AbilityType.eSuperSonic, "km/h"), (AbilityType.eWalls, "four+six"), (AbilityType.eTripleThreat, "missed"), (AbilityType.eRunLocked, "ran"), (AbilityType.ePitchMarkerDisable, "dot"),
            (AbilityType.eLoftLock, "lofted"), (AbilityType.eDelusion, "run-up"), (AbilityType.eWiden, ""), (AbilityType.eHydroSpin, "no-ball"), (AbilityType.eNets, "four+six"), (AbilityType.eSplit, "missed"),
            (AbilityType.eStatic, "four+six"), (AbilityType.eSpirit, ""), (AbilityType.eBillboards, "four+six"), (AbilityType.eRoots, ""), (AbilityType.eTriplicate, "men"), (AbilityType.eHaze, "missed"), (AbilityType.eGumraah, "missed"),
        })
            // Whom it deceives misses the ball, or, as a computer, makes less of it.
            foreach (var side in new[] { "player", "computer" }) yield return new Tried(new Trial(ability.ToString(), ability), side, side == "computer" && promises == "missed" ? "runs" : promises);

        foreach (var (type, x, y, ofBatter, promises) in new[]
        {
            (AttributeBoostType.ExtraPower, 12f, 0f, true, "power"), (AttributeBoostType.ExtraTiming, 1.5f, 0f, true, "perfect"), (AttributeBoostType.ExtraScopePower, 80, 100, true, "power"),
            (AttributeBoostType.Misfielding, 40, 0, true, "fumbled"), (AttributeBoostType.CatchDrop, 60, 0, true, "dropped"),
            (AttributeBoostType.ExtraSpeed, 10, 0, false, "km/h"), (AttributeBoostType.ExtraSpin, 4, 0, false, "turn"), (AttributeBoostType.LateRedDot, 1, 0, false, "dot"),
            (AttributeBoostType.ExtraSkid, 20, 0, false, "skid"), (AttributeBoostType.LowScopePower, 45, 85, false, "power"),
        })
            foreach (var side in new[] { "player", "computer" })
            {
                var (boost, isMine) = (new GearBoostInfo(type, null, x, y), ofBatter == (side == "player"));
                yield return new Tried(new Trial($"gear {type}", Mine: isMine ? boost : null, Theirs: isMine ? null : boost), side, promises);
            }
        foreach (var (type, ofBatter, promises) in new[] { (FuntionalityBoostType.PerfectTiming, true, "perfect"), (FuntionalityBoostType.BadTiming, false, "perfect"), (FuntionalityBoostType.BonusScore, true, "runs") })
            foreach (var side in new[] { "player", "computer" })
            {
                var (boost, isMine) = (new GearBoostInfo(null, type, 0, 0), ofBatter == (side == "player"));
                yield return new Tried(new Trial($"gear {type}", Mine: isMine ? boost : null, Theirs: isMine ? null : boost), side, promises);
            }
        foreach (var side in new[] { "player", "computer" })
        {
            yield return new Tried(new Trial("Power Play", Batting: ConsumableType.eBattingPowerPlay), side, "close");
            yield return new Tried(new Trial("Bonus Runs", Batting: ConsumableType.eBattingScoreAddingZone), side, "runs");
            yield return new Tried(new Trial("No No-Balls", Bowling: ConsumableType.eBowlingHideNoBallZone), side, "no-ball");
            yield return new Tried(new Trial("Fog", Bowling: ConsumableType.eBowlingFogOnMinimap), side, "");
        }
    }

    /// <param name="side">Who bats.</param>
    private static List<double[]> Measure(Trial trial, string side, int balls, int seed, StadiumName stadium)
    {
        var found = new List<double[]>();
        for (; found.Count < balls; seed++)
        {
            using var game = HeadlessHost.Start(seed);
            var play = trial.Start(seed, stadium, side == "player" ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam);
            var match = play.Match;
            play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("fair"), seed));
            var (isOver, began, reached, used, before) = (false, 0.0, double.NaN, false, Array.Empty<double>());
            match.GamePlayStateChanged += (_, state) =>
            {
                if (state == GamePlayState.eBowlerRunnerUp) (began, reached) = (Time.Now, double.NaN);
                if (state == GamePlayState.eFielderReachedAtFieldPoint && double.IsNaN(reached)) reached = match.Ball.mCurrentBallInFieldTime < 5 ? 1 : 0;
                if (state != GamePlayState.eBowlerThrowBall) return;
                used = trial.Ability == AbilityType.eNone || match.mAbilityManager.IsAbilityWasTriggered();
                var (ball, field) = (match.Delivery.myBowlingData, match.mFielderManager);
                before =
                [
                    // Beyond the bowler's own slowest ball: legends differ.
                    match.Delivery.currentBowlingSpeed - field.mCurrentBowler!.Attribute.mBowlingSpeedForUI.X, Math.Abs(float.RadiansToDegrees(ball.finalSpinValue)), ball.finalExtraBounceValue, ball.ballSkidPerentage,
                    ball.whiteDotAppearenceTime, ball.isNoBall ? 1 : 0, Time.Now - began - match.Delivery.BowlerReleaseTime, match.mBatsmanManager.GetStrikerTechniqueAngle, field.mTotalFielders.Count, match.AtWork.Striker.Pace,
                    ball.pitchPointerPosz, Math.Abs(ball.pitchPointerPosx), field.FieldPlaces.Average(static man => new Vector2(man.X, man.Z).Length()),
                ];
            };
            match.BallScored += () =>
            {
                if (!used) return;
                var (shot, score, field, isHit) = (match.ShotRecord.myBattingData, match.mScoreManager, match.Chase, ((BatsmanOutput)match.ShotRecord.myBattingData.finalBatsmanOutput).IsHit());
                var (result, caught) = (score.currentBallResult, field.mCurrentCatchResult);
                found.Add(
                [
                    .. before, isHit ? shot.crossHairForce : double.NaN, isHit ? (BatsmanHitTiming)shot.batsmanHitTiming == BatsmanHitTiming.ePerfectTiming ? 1 : 0 : double.NaN,
                    isHit ? match.ShotForce.IsloftedShot ? 1 : 0 : double.NaN, isHit ? 0 : 1, match.Footwork.mIsStrikerOutOfCrease ? 1 : 0, isHit ? reached : double.NaN,
                    isHit && caught == CatchResult.eFailBecauseOfBallGround && !field.mFieldingAnimType.IsSecondAttempt() ? field.mIsMissField ? 1 : 0 : double.NaN,
                    caught is CatchResult.eSuccessDirectCatch or CatchResult.eSuccessReboundCatch or CatchResult.eFailBecauseOfMissField or CatchResult.eFailBecauseOfIgniteAbility ? field.mIsMissField ? 1 : 0 : double.NaN,
                    score.currentBallTotalRun, result.IsBoundary() ? 1 : 0, result == BallResult.eCatchOut ? 1 : 0, result == BallResult.eBoldOut ? 1 : 0, result == BallResult.eWideBall ? 1 : 0, match.Ball.mScoreBroadcastData.mCountThroughRunning,
                ]);
            };
            // The other side's innings is another story.
            play.Finished += _ => isOver = true;
            game.AdvanceUntil(() => isOver || match.Fixture.mFirstInningOver || found.Count >= balls, 1500);
        }
        return found;
    }
}
