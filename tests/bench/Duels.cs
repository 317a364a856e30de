/*
 * Plays whole matches between two scripted players and prints what comes of them. The public Play
 * chooses by option: Help and Mix hand their pairings to Agree, which only asks whether both
 * devices tell of the same match, while the private Play counts wins between two skills. Both run
 * the matches in parallel and give true only if no match was a fault. The private Play stores each
 * duel under its index and adds them up afterwards in one thread, so its figures don't depend on
 * which match ends first.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Lets two scripted players meet again and again, each at a device of his own, and counts who wins, and what each kind of ball is worth.</summary>
internal static class Duels
{
    /// <summary>Without names the better one of each pair: so often he should win, whoever bats first.</summary>
    public static bool Play(Options options)
    {
        if (options.Get("helped", "") != "") return Help(options);
        if (options.Get("mixed", "") != "") return Mix(options);
        // One name is enough to get here: with only "second" given, the first player is "good",
        // and with only "first" given, the second is "fair".
        if (options.Get("first", options.Get("second", "")) != "")
            return Play(Skill.Of(options.Get("first", "good")), Skill.Of(options.Get("second", "fair")), options, isLong: true);
        // A single & runs the second pairing even when the first had faults, so both results are
        // printed.
        return Play(Skill.Of("good"), Skill.Of("fair"), options, isLong: false) & Play(Skill.Of("fair"), Skill.Of("poor"), options, isLong: false);
    }

    /// <summary>
    /// Every ability of a batter meets every one of a bowler, with boosters, on grass and in a hall. Each device reckons alone what comes of them.
    /// </summary>
    private static bool Help(Options options)
    {
        var (bats, bowls) = (Abilities(ofBatters: true), Abilities(ofBatters: false));
        ConsumableType[] batting = [default, ConsumableType.eBattingScoreAddingZone, ConsumableType.eBattingPowerPlay],
            bowling = [default, ConsumableType.eBowlingFogOnMinimap, ConsumableType.eBowlingHideNoBallZone];
        return Agree(options, options.Get("helped", 1), bats.Length, (seed, i, round, ground) =>
        {
            // Round r sets batter i against bowler i + r, so it takes as many rounds as there are
            // bowling abilities to see every pair. The boosters count like digits: i = 2 in round
            // 3 gives 5, so batting[5 % 3 = 2] and bowling[5 / 3 % 3 = 1], and nine sums in a row
            // go through all nine pairs.
            var (abilities, boosters) = ((bats[i], bowls[(i + round) % bowls.Length]),
                (batting[(i + round) % batting.Length], bowling[(i + round) / batting.Length % bowling.Length]));
            return ($"{abilities} {boosters}", Duel.Play(seed, Skill.Of("good"), Skill.Of("fair"), abilities: abilities, boosters: boosters, ground: ground));
        });
    }

    /// <summary>Two who bat and bowl in different ways.</summary>
    private static bool Mix(Options options) => Agree(options, options.Get("mixed", 1), OlderWays.Bowling.Count, static (seed, i, round, ground) =>
    {
        (int Bats, int Bowls)[] ways = [((i + round) % OlderWays.Batting.Count, i), (i % OlderWays.Batting.Count, (i + 1 + round) % OlderWays.Bowling.Count)];
        // The remainders matter because i runs over the ways to bowl, and round has no upper
        // limit, so either could pass the end of a list.
        return (string.Join(" against ", ways.Select(static way => $"{OlderWays.Batting[way.Bats].Name} and {OlderWays.Bowling[way.Bowls].Name}")),
            Duel.Play(seed, Skill.Of("good"), Skill.Of("fair"), ways: ways, ground: ground));
    });

    private static bool Agree(Options options, int rounds, int count, Func<int, int, int, StadiumName, (string What, Duel Duel)> play)
    {
        var (seed, faults) = (options.Get("seed", 1), 0);
        // Both grounds are tried for each i and round, so there are rounds * count * 2 matches.
        var tried = (from round in Enumerable.Range(0, rounds) from i in Enumerable.Range(0, count) from ground in new[] { StadiumName.Outdoor_Jamaica,
            StadiumName.Indoor_Kolkata } select (Round: round, I: i, Ground: ground)).ToArray();
        Parallel.ForEach(tried, new ParallelOptions { MaxDegreeOfParallelism = options.Get("threads", 2) }, each =>
        {
            // Each pair of round and i has a seed of its own, shared by its two grounds: seed 1,
            // count 5, round 2 and i 3 give 14.
            var own = seed + each.Round * count + each.I;
            var (what, duel) = play(own, each.I, each.Round, each.Ground);
            var unlike = duel.Words.FindAll(static ball => ThirdUmpire.Compare(ball.Told, ball.Seen) == Difference.Large);
            // To pass, both devices must have come to a result, their books must be equal ball by
            // ball, and no ball may differ largely. A difference of a mere moment is let through.
            if (duel.FirstHasWon != null && duel.SecondHasWon != null && duel.FirstBook.SequenceEqual(duel.SecondBook) && unlike.Count == 0) return;
            Interlocked.Increment(ref faults);
            lock (tried)
                Console.WriteLine($"{what}, {each.Ground}, seed {own}: {duel.FirstBook.Count} and {duel.SecondBook.Count} balls, not alike: {string.Join("; ", unlike)}");
        });
        Console.WriteLine($"{tried.Length} matches, {faults} in which the two devices tell of different balls");
        return faults == 0;
    }

    private static AbilityType[] Abilities(bool ofBatters)
    {
        // The array is filled before the game is disposed, so no query is left to run after it.
        using var game = HeadlessHost.Start();
        return [.. Enum.GetValues<AbilityType>().Where(each => each != AbilityType.eNone && AbilityManager.HasAbility(each, ofBatters))];
    }

    private static bool Play(Skill one, Skill two, Options options, bool isLong)
    {
        // Of 100 matches luck alone gives or takes 7, of 400 half as many.
        var (count, seed, ground) =
            (options.Get("count", 400), options.Get("seed", 1), Enum.Parse<StadiumName>(options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica))));
        // Each task writes only its own place, so no lock is needed. With i = 5 the seed is seed +
        // 1, two is first and the squads stay; with i = 6 it is the same seed, one is first and
        // the squads are changed. Only a count divisible by four evens this out for every seed.
        var duels = new Duel[count];
        // Neither the better squad nor the toss may decide: each seed is played four times, with the sides changed, and with the squads.
        Parallel.For(0, count, new ParallelOptions { MaxDegreeOfParallelism = options.Get("threads", 2) },
            i => duels[i] = Duel.Play(seed + i / 4, i % 2 == 0 ? one : two, i % 2 == 0 ? two : one, ground: ground, swapped: i % 4 >= 2));
        // The places in wins are one, two and neither; battingFirst holds the wins of one, split
        // into batting first and batting second.
        int[] wins = [0, 0, 0], battingFirst = [0, 0];
        var (faults, first) = (0, 0);
        for (var i = 0; i < count; i++)
        {
            // Here swapped means that two was first, not that the squads were changed, which is
            // what the argument of Duel.Play says.
            var (duel, swapped) = (duels[i], i % 2 == 1);
            if (duel.FirstHasWon is null || !duel.FirstBook.SequenceEqual(duel.SecondBook))
            {
                faults++;
                Console.Error.WriteLine($"match {i + 1}, seed {seed + i / 4}: the two devices tell of different matches.");
            }
            // Turns the winning side back into a player: if the first side won match i = 1, that
            // was two, so 1. If neither has won, it is 2.
            var winner = duel.FirstHasWon == true ? swapped ? 1 : 0 : duel.SecondHasWon == true ? swapped ? 0 : 1 : 2;
            wins[winner]++;
            if (duel.FirstHasWon == true) first++;
            if (winner == 0) battingFirst[swapped ? 1 : 0]++;
        }
        // With an odd count one bats first once more than second: of 5 matches 3 and 2. Math.Max
        // keeps a single match from dividing by zero.
        Console.WriteLine(FormattableString.Invariant($"{one.Name} beats {two.Name} in {100.0 * wins[0] / count:0.#} of 100 matches ({100.0 * battingFirst[0] / ((count + 1) / 2):0.#} batting first, {100.0 * battingFirst[1] / Math.Max(count / 2, 1):0.#} second); ")
            + FormattableString.Invariant($"the side that bats first wins {100.0 * first / count:0.#}; {count} matches, {wins[2]} ties, {faults} faults"));
        // Balls gets the index of the duel as its match number, so these lines count from 0, where
        // the messages about faults count from 1.
        if (options.Get("balls", "") is { Length: > 0 } file) File.WriteAllLines(file, duels.SelectMany(Balls));
        if (!isLong) return faults == 0;
        var seen = duels.SelectMany(static duel => duel.Words).CountBy(static ball => ThirdUmpire.Compare(ball.Told, ball.Seen)).ToDictionary();
        Console.WriteLine($"the two devices saw {seen.GetValueOrDefault(Difference.None)} balls alike, {seen.GetValueOrDefault(Difference.Moment)} a moment apart, {seen.GetValueOrDefault(Difference.Large)} not alike");
        foreach (var who in duels.SelectMany(static duel => duel.Balls).GroupBy(static ball => ball.Batter))
        {
            var balls = who.ToArray();
            Console.WriteLine($"{who.Key}: {Worth(balls)}");
            Tell("lengths", balls.GroupBy(static ball => ball.Length));
            Tell("hits", balls.GroupBy(static ball => ball.Output));
            // The shares below are of all balls of this batter, not of the lifted hits: 10 among
            // 200 balls are 5 %.
            Tell("timing of lifted hits", balls.Where(static ball => ball.IsLifted && ball.Output.IsHit()).GroupBy(static ball => ball.Timing));
            Tell("catches", balls.Where(static ball => ball.IsLifted && ball.Output.IsHit()).GroupBy(static ball => ball.Catch));
            Tell("wickets", balls.Where(static ball => ball.Result.IsOut()).GroupBy(static ball => (ball.Result, ball.Output)));
            Console.WriteLine("  runs: " + string.Join(", ",
                balls.CountBy(static ball => ball.Runs).OrderBy(static runs => runs.Key).Select(runs => $"{runs.Key} {Percent(runs.Value, balls.Length)}")));

            void Tell<T>(string what, IEnumerable<IGrouping<T, DuelBall>> kinds) =>
                Console.WriteLine($"  {what}: " + string.Join("; ",
                    kinds.OrderBy(static kind => kind.Key).Select(kind => $"{kind.Key} {Percent(kind.Count(), balls.Length)}, {Worth(kind)}")));
        }
        return faults == 0;
    }

    /// <summary>A line for each ball, for whoever wants to count something else.</summary>
    private static IEnumerable<string> Balls(Duel duel, int match) => duel.Balls.Select(ball => FormattableString.Invariant(
        $"{match} {ball.Batter} {ball.Length} {ball.Output} {ball.Timing} {(ball.IsLifted ? 1 : 0)} {ball.Stroke.X:0.00} {ball.Stroke.Y:0.00} {ball.Stroke.Z:0.00} {ball.Board} {ball.At?.X ?? 0:0.00} {ball.At?.Y ?? 0:0.00} {ball.At?.Z ?? 0:0.00} {ball.Catch} {ball.Result} {ball.Ran} {ball.Runs}"));

    private static string Percent(int part, int all) => FormattableString.Invariant($"{100f * part / all:0} %");

    /// <summary>
    /// Average throws on an empty sequence; the callers pass groups, which hold at least one ball.
    /// Four balls with 0, 1, 4 and 0 runs and one wicket give 1.25 runs a ball, 25 % out.
    /// </summary>
    private static string Worth(IEnumerable<DuelBall> balls) =>
        FormattableString.Invariant($"{balls.Average(static ball => ball.Runs):0.00} runs a ball, {100 * balls.Average(static ball => ball.Result.IsOut() ? 1.0 : 0):0} % out");
}
