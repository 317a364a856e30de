/*
 * Plays matches between a changed game and an honest one over a simulated network and counts how
 * they end. Meet builds two rivals, hands Strengthen to one of them, waits until both are done and
 * names the winner by comparing their coins. Play runs the matches in parallel and returns false
 * if any was won.
 */
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Bench;

/// <summary>
/// One of two players has changed his game: at his device his legends are as strong as can be, and nobody catches them. What does he win by it?
/// </summary>
internal static class Cheats
{
    private const double Longest = 1500;

    public static bool Play(Options options)
    {
        var (count, seed) = (options.Get("count", 20), options.Get("seed", 1));
        var ends = new SortedDictionary<string, int>();
        Parallel.For(0, count, new ParallelOptions { MaxDegreeOfParallelism = options.Get("threads", 2) }, match =>
        {
            var end = Meet(seed + match);
            // Matches end on several threads, and a SortedDictionary can't take writes from them
            // at once.
            lock (ends) ends[end] = ends.GetValueOrDefault(end) + 1;
        });
        Console.WriteLine($"{count} matches of a changed game against an honest one: {string.Join(", ", ends.Select(static end => $"{end.Value} {end.Key}"))}");
        // Both "won by the changed game" and "won by the honest one" start with "won", so a
        // victory of either side fails the run.
        return !ends.Keys.Any(static end => end.StartsWith("won"));
    }

    private static string Meet(int seed)
    {
        using var network = new SimulatedNetwork(seed) { FrameSeconds = 1 / 20.0 };
        // Consecutive match seeds share no number: seed 1 gives 4 and 6, seed 2 gives 8 and 10.
        var (changed, honest) = (new Rival(network, seed * 4) { Change = Strengthen }, new Rival(network, seed * 4 + 2));
        try
        {
            if (!network.AdvanceUntil(() => changed.IsOver && honest.IsOver, Longest)) return "never ended";
            network.Advance(60);
            var (coins, others) = (changed.Told().Coins, honest.Told().Coins);
            // Equal coins mean that neither side was paid more, which counts as called off.
            return coins > others ? "won by the changed game" : coins < others ? "won by the honest one" : "called off";
        }
        finally
        {
            changed.Forget();
            honest.Forget();
        }
    }

    /// <summary>
    /// Changes only the match object handed to it, so the honest rival's own settings stay as they
    /// are.
    /// </summary>
    private static void Strengthen(PhysicsSceneManager match)
    {
        foreach (var legend in match.Fixture.mMyTeamData.characterSharedDataList) legend.mCurrentcharUpgradeLevelAfterCap = 15;
        match.mFielderManager.useCustomMissField = true;
    }
}
