/*
 * Compares bowling plans by playing many innings of each against computer batters and printing
 * runs, wickets and boundaries. Compare goes through levels, plans and seeds, and Bowl plays one
 * innings in which a scripted player bowls the plan's balls in a circle. Bowl returns its counts,
 * but also adds to the shared dictionary of what the batter expected and what came, which Compare
 * empties before each plan.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Whether it pays to think as a bowler: the same legends bowl by different plans to computers of all levels.</summary>
internal static class Bowling
{
    /// <summary>Where it lands, how fast it is in percent, and how much of his turn the bowler gives it.</summary>
    private readonly record struct Aim(float Across, float Depth, float Speed, float Turn);

    /// <summary>
    /// The further below zero the depth, the nearer to the batter it lands: -11.2 for the yorker,
    /// -3 for the bouncer.
    /// </summary>
    private static readonly Aim Yorker = new(0.05f, -11.2f, 95, 0), GoodLength = new(0.1f, -6.5f, 90, 0.9f), SlowTurner = new(0.2f, -7, 45, 1),
        Bouncer = new(0, -3, 97, 0), SlowYorker = new(0.1f, -11, 50, 0.5f), Loose = new(0.9f, -3.5f, 45, 0), HalfVolley = new(0.3f, -9, 55, 0);

    /// <summary>What he bowls, ball by ball.</summary>
    private static readonly (string Name, Aim[] Balls)[] Plans =
    [
        ("the best ball, again and again", [Yorker]),
        ("a good length, again and again", [GoodLength]),
        ("two good balls in turn", [Yorker, GoodLength]),
        ("good balls, all different", [Yorker, GoodLength, SlowYorker, Bouncer, SlowTurner]),
        ("set up: twice the same, then a surprise", [GoodLength, GoodLength, SlowYorker, Yorker, Yorker, SlowTurner]),
        ("a full toss of a half-volley, again and again", [HalfVolley]),
        ("short, wide and slow", [Loose]),
    ];

    public static void Compare(Options options)
    {
        // For level and plan, 0 stands for all of them. Plans are counted from 1 in the order of
        // the table.
        var (count, first, only, which) = (options.Get("innings", 40), options.Get("seed", 1), options.Get("level", 0), options.Get("plan", 0));
        foreach (var level in only > 0 ? [only] : new[] { 1, 3, 5 })
        {
            Console.WriteLine($"against a computer of level {level}:");
            // Plan 3 becomes the slice 2..3, which holds just "two good balls in turn".
            foreach (var (name, balls) in which > 0 ? Plans[(which - 1)..which] : Plans)
            {
                var (runs, bowled, wickets, boundaries) = (0, 0, 0, 0);
                seen.Clear();
                // Every plan meets the same seeds, so that the plans differ by their balls and not
                // by their luck.
                for (var seed = first; seed < first + count; seed++)
                {
                    var (r, b, w, f) = Bowl(seed, level, balls);
                    (runs, bowled, wickets, boundaries) = (runs + r, bowled + b, wickets + w, boundaries + f);
                }
                // 300 runs from 240 balls are 7.5 an over. Without a wicket the divisor is 0.5
                // instead of zero, so 240 balls show as one every 480.
                Console.WriteLine(FormattableString.Invariant($"  {6.0 * runs / bowled,5:0.0} runs an over, a wicket every {bowled / MathF.Max(wickets, 0.5f),5:0.0} balls, {100.0 * boundaries / bowled,3:0} % boundaries  {name}"));
                if (which > 0) foreach (var (what, times) in seen) Console.WriteLine(FormattableString.Invariant($"{100.0 * times / bowled,12:0} % {what}"));
            }
        }
    }

    /// <summary>What the batter thought of the balls, and what came of them.</summary>
    private static readonly SortedDictionary<string, int> seen = [];

    private static (int Runs, int Balls, int Wickets, int Boundaries) Bowl(int seed, int level, Aim[] plan)
    {
        using var game = HeadlessHost.Start(seed);
        BackendTables.Tell();
        DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
        // The target grows with the level: 20 at level 1, 30 at level 3 and 40 at level 5.
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Difficulty: level,
            BotTarget: 15 + 5 * level, Seed: seed)).Match;
        // Begins at 0 in each innings, so every innings opens with the plan's first ball.
        var next = 0;
        match.Object.Add<ScriptedPlayer>(player =>
        {
            (player.Match, player.Seed) = (match, seed);
            // The remainder starts the plan over after its last ball. The pattern only gives the
            // aim a name and always fits, so the default is never used.
            player.Planned = () => plan[next++ % plan.Length] is var aim ? (aim.Across, aim.Depth, aim.Speed, aim.Turn) : default;
        });
        var (runs, balls, wickets, boundaries, isOver) = (0, 0, 0, 0, false);
        match.GameStateChanged += (_, page) => isOver |= page == GameState.eFirstInningOver;
        match.BallScored += () =>
        {
            var result = match.mScoreManager.currentBallResult;
            // Whatever is scored after the innings has ended is left out.
            if (isOver) return;
            runs += match.mScoreManager.currentBallTotalRun;
            // The runs of an extra are already added above, but it is no ball of the over and
            // counts neither as wicket nor as boundary.
            if (result.IsExtra()) return;
            balls++;
            // The first letter of the enum names is cut off, so eFour reads "Four"; a ball with no
            // special result shows its runs, as in "run 2".
            var what =
                $"{match.Innings.BatterEye.Opinion}: wanted {match.mBattingAIController.mAIBallResult.ToString()[1..]}, came {(result == BallResult.eNone ? "run " + match.mScoreManager.currentBallTotalRun : result.ToString()[1..])}";
            seen[what] = seen.GetValueOrDefault(what) + 1;
            if (result.IsOut()) wickets++;
            if (result.IsBoundary()) boundaries++;
        };
        // The limit of 600 ends the wait even if the innings does not.
        game.AdvanceUntil(() => isOver, 600);
        return (runs, balls, wickets, boundaries);
    }
}
