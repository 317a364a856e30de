/*
 * Plays matches headless and counts how often the same film or the same set of deeds follows the
 * same kind of ball. While a ball is being fielded, Count gathers the kind, the film and the deeds
 * in each frame; when the next ball begins, Note files them as one entry under "kind, film" or
 * "kind, deeds" and clears them. After the match each list is searched for repeats in a row and
 * for entries that take too large a share, and the totals run on over all matches.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>What a player sees after each kind of ball, match by match: whoever sees the same film or the same joy again soon has seen it all.</summary>
internal static class Variety
{
    /// <summary>Of all that is shown after one kind of ball in a match; with fewer balls than that nothing can be said.</summary>
    private const double TooOften = 0.34;
    /// <summary>
    /// With four entries two alike are a share of 0.5 and too often, while one alone is 0.25 and
    /// passes; three alike out of three aren't judged at all.
    /// </summary>
    private const int Fewest = 4;

    /// <summary>Of the picture's height: whoever is smaller doesn't carry it.</summary>
    private const float Large = 0.3f;

    public static void Count(Options options)
    {
        var (repeats, common, shown) = (0, 0, 0);
        for (var seed = options.Get("seed", 1); seed < options.Get("seed", 1) + options.Get("count", 3); seed++)
        {
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed, Enum.TryParse<StadiumName>(options.Get("stadium", ""), out var stadium) ? stadium : null);
            var match = play.Match;
            EnvironmentManager.Build(match.Fixture.mCurrentStadiumName.ToString());
            Dictionary<string, List<string>> after = [];
            List<string> deeds = [];
            var (isOver, kind, film) = (false, "", "");
            play.Finished += _ => isOver = true;
            match.GamePlayStateChanged += (_, state) =>
            {
                // The state in which a new ball begins is the moment to file the one before; at
                // the first ball kind is still empty and nothing is filed.
                if (state == GamePlayState.eBallLoopInitiate) Note();
            };
            while (!isOver && Time.Now < 1500)
            {
                game.Advance();
                if (match.mFielderManager.mCurrentBowler == null || match.mBatsmanManager.mStrikerBatsman == null || Camera.Main is not { } camera) continue;
                if (match.mCurrentGamePlayState is not (> GamePlayState.eFielderFieldBall and < GamePlayState.eTransiction)) continue;
                // Set anew in each frame, so the last frame before the change of state decides the
                // kind.
                kind = KindOf(match);
                // Once the film has ended its shots stay noted, as the ball is filed only later.
                film = match.mTimelineManager.IsPlaying ? string.Join(" + ", match.mTimelineManager.Shots) : film;
                foreach (var who in PictureWatch.Visible(match, camera))
                    if (PictureWatch.SizeOf(camera, who) > Large && !deeds.Contains(who.CurrentState) && IsDeed(who.CurrentState)) deeds.Add(who.CurrentState);
            }
            Console.WriteLine($"match {seed}, {match.Fixture.mCurrentStadiumName}");
            foreach (var (what, all) in after.OrderBy(static each => each.Key))
            {
                // Each entry is paired with the next: A, A, A, B gives two repeats. Empty entries,
                // when nobody did anything, don't count as such.
                var twice = all.Zip(all.Skip(1)).Count(static pair => pair.First == pair.Second && pair.First.Length > 0);
                var most = all.GroupBy(static each => each).MaxBy(static each => each.Count())!;
                var isCommon = all.Count >= Fewest && (double)most.Count() / all.Count > TooOften && most.Key.Length > 0;
                (repeats, common, shown) = (repeats + twice, common + (isCommon ? 1 : 0), shown + all.Count);
                Console.WriteLine($"  {what}: {all.Count} times, {all.Distinct().Count()} ways{(twice > 0 ? $", {twice} TWICE IN A ROW" : "")}{(isCommon ? $", TOO OFTEN {most.Key}" : "")}");
                if (options.Get("tell", 0) > 0)
                    foreach (var each in all) Console.WriteLine($"    {each}");
            }

            void Note()
            {
                if (kind.Length > 0)
                {
                    if (film.Length > 0) Add($"{kind}, film", film);
                    // Deeds stand in the order in which they were first seen, so the same two in
                    // another order are another entry. An empty list is filed too, and makes the
                    // shares of the others smaller.
                    Add($"{kind}, deeds", string.Join(", ", deeds));
                }
                (kind, film) = ("", "");
                deeds.Clear();
            }

            void Add(string what, string seen)
            {
                if (!after.TryGetValue(what, out var all)) after[what] = all = [];
                all.Add(seen);
            }
        }
        Console.WriteLine($"{shown} times something was shown: {repeats} times the same as the last time, {common} times something came too often");
    }

    /// <summary>
    /// Wickets are asked for first, so a ball that is out is never filed under its runs.
    /// </summary>
    private static string KindOf(PhysicsSceneManager match) => match.mScoreManager.currentBallResult switch
    {
        var result when result.IsOut() => "wicket",
        BallResult.eSix => "six",
        BallResult.eFour => "four",
        BallResult.eWideBall or BallResult.eNoBall => "wrong ball",
        _ => match.Runs.totalCountThroughRunning > 0 ? "runs" : "dot",
    };

    /// <summary>Who stands, walks or runs shows nothing of himself.</summary>
    private static bool IsDeed(string state) => !(state.StartsWith("Idle", StringComparison.Ordinal)
        || state.StartsWith("Ideal", StringComparison.Ordinal) || state is "Walk" or "Run" or "WalkSad" or "RunningBwWickets" or "ReadyToRun");
}
