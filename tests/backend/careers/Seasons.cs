/*
 * Runs the careers as a simulation driven by a queue: the step due soonest is taken out, the clock
 * is set to it, the player acts until he names his next wait, and he is queued again. The server
 * and all careers read the same field now, so setting it moves time for everyone at once. At the
 * end Live jumps 45 days past the last day and lets each player collect what is left. The Book
 * they share then holds the faults and debts, and NeverReached is to be asked only after that.
 */
using Api;
using Quorvale.Backend;

namespace Quorvale.Tests;

/// <summary>Many players live side by side on one backend, and one clock leads them through months in minutes.</summary>
internal sealed class Seasons : IDisposable
{
    public const string Key = "careers!";

    private static readonly DateTimeOffset Began = new(2026, 3, 3, 17, 0, 0, TimeSpan.Zero);

    private readonly Server server;
    private readonly PriorityQueue<(Career Who, IEnumerator<TimeSpan> Life), DateTimeOffset> steps = new();
    private DateTimeOffset now = Began;

    public Seasons(int players, int seed = 1)
    {
        server = new Server(new BackendSettings { ServerKey = Key, Clock = () => now, Seed = seed, TeachesNewPlayers = false, ContentFolder = null });
        // The number also seeds a player's chance and picks his habits. Seed 1 gives 1000, 1001
        // and so on, seed 2 begins at 2000.
        Players = [.. Enumerable.Range(0, players).Select(number => new Career(server, () => now, seed * 1000 + number, Book))];
        // The enumerator remembers where a player is in his day, so it must stay the same one
        // through all his steps.
        foreach (var player in Players) steps.Enqueue((player, player.Live().GetEnumerator()), now);
    }

    public Book Book { get; } = new();
    public Career[] Players { get; }

    /// <param name="evening">Told of each tenth day.</param>
    public void Live(int days, Action<int>? evening = null)
    {
        var next = 10;
        while (steps.TryDequeue(out var step, out var due) && due < Began.AddDays(days))
        {
            // A long gap may pass several tenth days: with next at 20, a step on day 31 reports 20
            // and 30.
            for (; due >= Began.AddDays(next); next += 10) evening?.Invoke(next);
            now = due;
            if (step.Life.MoveNext()) steps.Enqueue(step, due + step.Life.Current);
        }
        // The loop stops before the last day, so this reports it once: of 30 days the loop tells
        // 10 and 20.
        evening?.Invoke(days);
        // Ten days later all that was still open has ended. Whatever was earned must be there now.
        now = Began.AddDays(days + 45);
        foreach (var player in Players) player.ComeForTheLast();
    }

    /// <summary>What a tables promises and nobody has ever got.</summary>
    public IEnumerable<string> NeverReached()
    {
        // The names here must match those that Career books, letter for letter, or everything
        // would seem unreached.
        foreach (var mission in server.Data.Missions.Missions) if (Book.Times($"mission {mission.Id}") == 0) yield return $"the mission {mission.Id}";
        foreach (var milestone in server.Data.Milestones.Records)
            if (!Any($"{milestone.Id}_")) yield return $"the milestone of {milestone.MissionPoints} points";
        foreach (var station in server.Data.TrophyRoad.Details)
            if (Book.Times($"road {station.Trophy}") == 0) yield return $"the station of {station.Trophy} trophies";
        foreach (var tour in server.Data.Tours.All) if (Book.Times($"tour {tour.TourId}") == 0) yield return $"the end of {tour.Name}";
        var highest = Players.Max(static player => player.League.Tier);
        // With tier 3 as the highest, the first three are skipped and the rest reported.
        foreach (var tier in server.Data.League.Tiers.Skip(highest)) yield return $"the league {tier.Name}";

        // The underscore in the search keeps one id from matching a longer one that begins alike.
        bool Any(string start) => Book.Names.Any(name => name.StartsWith(start, StringComparison.Ordinal));
    }

    public void Dispose() => server.Dispose();
}
