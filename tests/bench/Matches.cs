/*
 * Worker threads take consecutive seeds from one shared counter, play a Meeting for each and
 * gather the outcomes under one lock; the run succeeds only if no meeting reports a fault. A
 * Meeting builds its own simulated network and two rivals, and lets mishaps befall them by network
 * time until both are over. Then closed games come back, the coins settle, and only after that are
 * both books, both games and the backend held against each other. A fault travels as a text, and
 * an empty text means that everything agrees.
 */
using System.Diagnostics;
using Quorvale.Engine;
using Quorvale.Tests;
using Quorvale.Tests.Network;

namespace Quorvale.Bench;

/// <summary>
/// Lets pairs of players meet through the real backend over lines that lose, delay and mix up what is sent, and break; some minimise or close
/// their game. Afterwards both devices and the backend must tell of the same balls, the same winner and the same coins.
/// </summary>
internal static class Matches
{
    public static bool Play(Options options)
    {
        // Every match has a seed of its own, so a reported one can be played again alone with its
        // seed and a count of 1.
        var (count, seed, threads) = (options.Get("count", 10_000), options.Get("seed", 1), options.Get("threads", Environment.ProcessorCount));
        var (next, done, faults, balls) = (0, 0, 0, 0);
        var ends = new SortedDictionary<string, int>();
        var watch = Stopwatch.StartNew();
        // ToArray is needed: a bare query would make new threads for each loop below, and Join
        // would meet threads that were never started. The second argument of Thread gives each a
        // stack of 16 MiB.
        var workers = Enumerable.Range(0, threads).Select(_ => new Thread(() =>
        {
            // Increment hands every place to one worker only, from 1 to count. With seed 5 the
            // first place plays seed 5 + 1 - 1 = 5.
            for (int place; (place = Interlocked.Increment(ref next)) <= count;)
            {
                var match = new Meeting(seed + place - 1,
                    tellsEvery: double.Parse(options.Get("tell", "0"), System.Globalization.CultureInfo.InvariantCulture));
                var fault = match.Play();
                // The counters and the dictionary are changed only under this lock, so the figures
                // in a progress line belong together.
                lock (ends)
                {
                    done++;
                    balls += match.Balls;
                    ends[match.End] = ends.GetValueOrDefault(match.End) + 1;
                    if (options.Get("which", "") is { Length: > 0 } end && match.End.Contains(end)) Console.WriteLine($"seed {seed + place - 1}: {match.End}");
                    if (fault != "")
                    {
                        faults++;
                        Console.WriteLine($"seed {seed + place - 1}: {fault}");
                    }
                    if (done % 100 == 0) Console.WriteLine($"{done} matches, {faults} faults, {watch.Elapsed.TotalMinutes:0.0} minutes");
                }
            }
        }, 16 * 1024 * 1024)).ToArray();
        foreach (var worker in workers) worker.Start();
        foreach (var worker in workers) worker.Join();
        Console.WriteLine($"{count} matches, {balls} balls, {watch.Elapsed.TotalMinutes:0.0} minutes: {string.Join(", ", ends.Select(static end =>
            $"{end.Value} {end.Key}"))}");
        Console.WriteLine($"{faults} in which the devices and the backend disagree");
        return faults == 0;
    }
}

/// <summary>One match, and all that happens to its players.</summary>
internal sealed class Meeting(int seed, double tellsEvery)
{
    private const double Longest = 1500, UntilItIsOver = 40;

    /// <summary>
    /// The network's qualities, the mishaps and the hand-set fields all draw from this one source,
    /// so the order of the draws belongs to the seed: a draw put in between changes all that
    /// follow.
    /// </summary>
    private readonly Chance chance = new(seed);
    private double told;

    /// <summary>
    /// Set by Compare alone, so a match that fails before it counts 0 balls.
    /// </summary>
    public int Balls { get; private set; }

    /// <summary>How it came to its end, in two words.</summary>
    public string End { get; private set; } = "never met";

    /// <returns>What does not fit together; nothing as a rule.</returns>
    public string Play()
    {
        // The inner Play hands its rivals out as soon as they exist, so they are forgotten here
        // even when it returns early or throws. If it fails before that, the array is still empty.
        Rival[] rivals = [];
        try { return Play(out rivals); }
        finally { foreach (var rival in rivals) rival.Forget(); }
    }

    private string Play(out Rival[] rivals)
    {
        using var network = new SimulatedNetwork(seed)
        {
            FrameSeconds = 1 / 20.0, Delay = chance.Float(0.01f, 0.15f), Lost = chance.Float(0, 12), Doubled = chance.Float(0, 10), Late = chance.Float(0, 15),
        };
        // Doubling keeps the seeds of neighbouring meetings apart: 7 gives 14 and 15, 8 gives 16
        // and 17. The lambdas below need the local, because an out parameter cannot be captured.
        var both = rivals = [new Rival(network, seed * 2) { Change = PlaceMen }, new Rival(network, seed * 2 + 1) { Change = PlaceMen }];
        // Whatever is thrown from here on becomes the fault of this one match; uncaught on a
        // worker thread it would end the whole process.
        try
        {
            var watch = Stopwatch.StartNew();
            // None to three mishaps, sorted by time because only the head of the queue is looked
            // at: a late one in front would hold back those behind it.
            var mishaps = new Queue<Mishap>(Enumerable.Range(0, chance.Int(4)).Select(_ => Mishap.Of(chance)).OrderBy(static each => each.At));
            var isOver = network.AdvanceUntil(() =>
            {
                // A loop, since more than one mishap may have fallen due since the last look.
                while (mishaps.TryPeek(out var next) && next.At <= network.Now)
                {
                    if (tellsEvery > 0) Console.WriteLine(next);
                    mishaps.Dequeue().Befall(network, both);
                }
                if (tellsEvery > 0 && network.Now > told + tellsEvery)
                {
                    told = network.Now;
                    Console.WriteLine($"{told:0}: {string.Join(" || ", both.Select(static rival => rival.State))}");
                }
                return both.All(static rival => rival.IsOver);
            }, Longest);
            if (tellsEvery > 0) Console.WriteLine($"{network.Now:0} s in {watch.Elapsed.TotalSeconds:0.00} s");
            if (!isOver) return $"it never ends: {string.Join(", ", rivals.Select(static rival => rival.State))}";
            // Whoever has closed his game comes back some time, when the match does not wait for him any more: here nobody would play on.
            network.Advance(UntilItIsOver);
            foreach (var rival in rivals) rival.Return();
            if (!network.AdvanceUntil(() => both.All(static rival => rival.IsSettled), 60))
                return $"coins never settle: {string.Join(", ", rivals.Select(static rival => rival.State))}";
            network.Advance(1);
            return Compare(rivals[0], rivals[1]);
        }
        catch (Exception error) when (error is not OutOfMemoryException) { return error.ToString(); }
    }

    /// <summary>He sets his field by hand now and then, and it may be the last moment: both devices have to see it.</summary>
    private void PlaceMen(PhysicsSceneManager match) => match.GamePlayStateChanged += (_, state) =>
    {
        // Only the side that bowls places men, in about 40 of 100 such moments.
        if (state != GamePlayState.eBowlingControlSelection || !match.IsBowling || !chance.Percent(40)) return;
        match.After(chance.Float(0, 2), () =>
        {
            // Up to two seconds have gone by, and the selection may be over; the field must then
            // stay as it is.
            if (match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection) return;
            var field = match.mFielderManager.Placement;
            // Blocks that hold no man now, shuffled by a random key, as many as the field has men:
            // the new placing shares no block with the old one.
            var free = Enumerable.Range(0, field.TotalFieldPoints.Length).Except(field.GetCustomFieldSlotBlockIndex()).OrderBy(_ => chance.Int(1000))
                .Take(field.CustomFieldPointIndex.Count).ToArray();
            field.UpdateCustomFieldPreset(free);
            field.IsCustomFieldPresetClicked = true;
            match.mGamePlayUIController.mMinimapController.FieldKeys.SetNewFieldPreset(field.currentSelectedPreset, true, true);
        });
    };

    /// <summary>
    /// Expects both rivals to be over and settled. The checks go from the books to the coins to the
    /// winner, and the first that fails gives the answer.
    /// </summary>
    private string Compare(Rival one, Rival two)
    {
        Balls = Math.Max(one.Book.Count, two.Book.Count);
        End = one.How;
        // The last ball of a match that breaks off may stand in one book only.
        var (shorter, longer) = one.Book.Count <= two.Book.Count ? (one.Book, two.Book) : (two.Book, one.Book);
        // The shorter book must be the beginning of the longer. After a match that broke off, 11
        // and 12 balls pass and 10 and 12 do not; after one played to its end the lengths must be
        // equal.
        if (!longer.Take(shorter.Count).SequenceEqual(shorter) || longer.Count > shorter.Count + (one.IsPlayedToItsEnd ? 0 : 1))
            return $"two books: {string.Join(" | ", one.Book)} and {string.Join(" | ", two.Book)}";
        var (first, second) = (one.Told(), two.Told());
        // Negative runs on both sides stand for a match that was never played: each must still
        // have his 500 coins, and the later checks do not apply.
        if (first.Runs < 0 && second.Runs < 0)
        {
            End = "never met";
            return first.Coins == 500 && second.Coins == 500 ? "" : $"{first.Coins} and {second.Coins} coins without a match";
        }
        if (one.Complaint + two.Complaint is { Length: > 0 } complaint) return complaint;
        if (first.Coins != one.Coins || second.Coins != two.Coins)
            return $"coins: the backend has {first.Coins} and {second.Coins}, the games {one.Coins} and {two.Coins}";
        if (first.Coins + second.Coins != 1000) return $"{first.Coins} and {second.Coins} coins: the pot was not divided";
        if (first.Won != one.HasWon || second.Won != two.HasWon)
            return $"the backend says {first.Won} and {second.Won}, the games {one.HasWon} and {two.HasWon} ({one.How})";
        // Reads as: both have won, or the first having more than 500 coins does not go with his
        // having won. With 700 and 300 coins and the second as winner it is a fault; 500 each
        // without a winner passes.
        if (first.Won && second.Won || first.Coins > 500 != first.Won) return "the winner has no prize";
        if (one.IsPlayedToItsEnd && first.Runs != one.Runs) return $"{first.Runs} runs at the backend, {one.Runs} in the game";
        return "";
    }

    /// <summary>A broken line, a game that is put away, or one that is closed.</summary>
    private sealed record Mishap(double At, int Whom, int Kind, double Seconds)
    {
        /// <summary>
        /// One in five strikes within the first 16 seconds, the others up to 220; one in five lasts
        /// 20 to 60 seconds, the others at most 12.
        /// </summary>
        public static Mishap Of(Chance chance) =>
            new(chance.Percent(20) ? chance.Float(0, 16) : chance.Float(16, 220), chance.Int(2), chance.Int(10),
                chance.Percent(20) ? chance.Float(20, 60) : chance.Float(0, 12));

        public void Befall(SimulatedNetwork network, Rival[] rivals)
        {
            var rival = rivals[Whom];
            if (rival.IsOver) return;
            // Of the ten kinds one closes the game, three minimise it and six cut the line.
            // Closing takes no heed of Seconds: the rival stays away until Return.
            if (Kind == 0) rival.Close();
            else if (Kind < 4) network.Minimise(rival.Game, Seconds);
            else network.Cut(rival.Game, Seconds);
        }
    }
}
