/*
 * Plays a set number of balls with each way of batting and bowling and prints one line of figures
 * for each. Compare reads the options and lists the ways, Play gathers balls from as many seeded
 * matches as that takes, Begin sets up each match in a fresh headless game, and Tell turns the
 * gathered balls into text. The way under test reaches the game through static choices, a
 * preference and the controller type, so all of these are written anew for each match. Compare
 * returns true whatever the figures say.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Whether all ways to bat and to bowl are worth the same: one person, with one pair of eyes and hands, plays them all.</summary>
internal static class Ways
{
    /// <summary>
    /// Choice is a position in OlderWays.Batting or OlderWays.Bowling. The ways at batting choice 0
    /// are told apart by the two flags.
    /// </summary>
    private readonly record struct Way(string Name, int Choice, bool IsSwipe = false, bool IsAuto = false);

    private sealed record Told(int Runs, bool Out, bool Boundary, bool IsExtra, float Pace, float Power, string Output);

    public static bool Compare(Options options)
    {
        var (balls, skill, tour, only,
            side) = (options.Get("balls", 300), options.Get("skill", "fair"), options.Get("tour", 1), options.Get("only", ""), options.Get("side", ""));
        // Three ways share choice 0, so Skip(1) drops the listed entry at 0. The i + 1 restores
        // the position: the first one kept has i = 0 and gets choice 1.
        Way[] batting = [new("SCOPE", 0), new("SWIPE", 0, IsSwipe: true), new("AUTO", 0, IsAuto: true),
            .. OlderWays.Batting.Skip(1).Select(static (way, i) => new Way(way.Name, i + 1))];
        Way[] bowling = [.. OlderWays.Bowling.Select(static (way, i) => new Way(way.Name, i))];
        foreach (var (verb, isBatting, ways) in new[] { ("bat", true, batting), ("bowl", false, bowling) })
        {
            if (side != "" && side != verb) continue;
            Console.WriteLine($"Somebody {skill} who {verb}s in tour {tour + 1}, {balls} balls each way");
            foreach (var way in ways.Where(way => only == "" || only.Split(',').Contains(way.Name)))
                Console.WriteLine(Tell(way, Play(way, isBatting, balls, skill, tour)));
        }
        return true;
    }

    private static string Tell(Way way, List<Told> told)
    {
        // Shares are of all balls, extras included, while runs are divided by the fair balls only.
        float Share(Func<Told, bool> is_) => 100f * told.Count(is_) / told.Count;
        var (hits, fair) = (told.Where(static ball => ball.Power > 0).ToArray(), told.Count(static ball => !ball.IsExtra));
        // Integer division rounds down, so 1 ball of 3 shows as 33 %.
        var output = told.CountBy(static ball => ball.Output).OrderByDescending(static each => each.Value).Take(4)
            .Select(each => $"{each.Key} {100 * each.Value / told.Count} %");
        return FormattableString.Invariant($"  {way.Name,-10} {told.Sum(static ball => ball.Runs) / (float)fair,5:0.00} runs a ball, {Share(static ball => ball.Out),4:0.0} % out, {Share(static ball => ball.Boundary),3:0} % boundaries, ")
            + FormattableString.Invariant($"{Share(static ball => ball.IsExtra),3:0} % extras, {told.Average(static ball => ball.Pace),3:0} km/h, power {hits.Average(static ball => ball.Power),3:0}; {string.Join(", ", output)}");
    }

    private static List<Told> Play(Way way, bool isBatting, int balls, string skill, int tour)
    {
        var told = new List<Told>();
        // Seeds start at 1 for each way, so all ways begin on the same series of matches.
        for (var seed = 1; told.Count < balls; seed++)
        {
            using var game = HeadlessHost.Start(seed);
            (OlderWays.BattingChoice, OlderWays.BowlingChoice) = isBatting ? (way.Choice, 0) : (0, way.Choice);
            Preferences.Set("AutoCrosshairAimFeature", way.IsAuto ? 1 : 0);
            Preferences.Set("AutoCrosshairAimIntroText", 1);
            var match = Begin(seed, isBatting ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam, tour, way.IsSwipe);
            var person = Game.Service<Person>();
            (person.Seed, person.Skill, person.Match) = (seed, Skill.Of(skill), match);
            var isOver = false;
            // The |= keeps the flag set when later states follow, and the handler below then
            // ignores further balls.
            match.GameStateChanged += (_, page) => isOver |= page == GameState.eFirstInningOver;
            match.BallScored += () =>
            {
                if (isOver) return;
                var (shot, result) = (match.ShotRecord.myBattingData, match.mScoreManager.currentBallResult);
                var output = (BatsmanOutput)shot.finalBatsmanOutput;
                // Power stays 0 without a hit, which is how Tell picks out the hits. The [1..]
                // cuts the enum's leading letter: eLateMiss becomes LateMiss.
                told.Add(new Told(match.mScoreManager.currentBallTotalRun, result.IsOut(), result.IsBoundary(),
                    result.IsExtra(), match.Delivery.currentBowlingSpeed,
                    output.IsHit() ? match.ShotForce.CheckForAnyPenalty(shot.crossHairForce) : 0, output.ToString()[1..]));
            };
            game.AdvanceUntil(() => isOver || told.Count >= balls, 900);
        }
        return told;
    }

    private static PhysicsSceneManager Begin(int seed, PlayerState side, int tour, bool isSwipe = false)
    {
        // The tour index counts from 0, while Compare prints it plus 1. Tour and controller type
        // are both in place before the match starts.
        BackendTables.Tell();
        DataContainer.Instance.toursData.currentTourIndex = tour;
        RemoteConfigService.Instance.InitialiseServices();
        RemoteConfigService.Instance.RemoteConfigData.BattingControllerType =
            (isSwipe ? BattingControlType.SwipeToHit : BattingControlType.ReleaseToHit).ToString();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side, Difficulty: 3, BotTarget: 30, Seed: seed)).Match;
        // Nobody shows him how it goes.
        match.Fixture.GetCurrentMatchCount = 20;
        // Range('A', 26) gives the codes 65 to 90, so the keys end in A to Z.
        foreach (var older in Enumerable.Range('A', 26)) Preferences.Set($"WayShown_BattingControllerOption{(char)older}", 3);
        foreach (var older in Enumerable.Range('A', 26)) Preferences.Set($"WayShown_BowlingControllerOption{(char)older}", 3);
        return match;
    }
}
