/*
 * Plays matches between two Rivals, one of which also sends random envelopes, and checks that the
 * other still comes to an end without an exception. Play runs the matches in parallel, each on a
 * SimulatedNetwork of its own. Meet returns an empty text for a good match and otherwise a short
 * description, and equal descriptions are counted together.
 */
using Api;
using Quorvale.Tests.Network;

namespace Quorvale.Bench;

/// <summary>
/// One of two players has a game of his own making: beside his strokes it sends whatever comes to its mind. The other one's game must bear it.
/// </summary>
internal static class Rude
{
    /// <summary>
    /// In seconds of the network's own clock, not of real time.
    /// </summary>
    private const double Longest = 1500;

    public static bool Play(Options options)
    {
        var (count, seed) = (options.Get("count", 100), options.Get("seed", 1));
        var (faults, sent) = (new SortedDictionary<string, int>(), 0);
        Parallel.For(0, count, new ParallelOptions { MaxDegreeOfParallelism = options.Get("threads", Environment.ProcessorCount) }, match =>
        {
            var fault = Meet(seed + match, ref sent);
            if (fault == "") return;
            lock (faults) faults[fault] = faults.GetValueOrDefault(fault) + 1;
        });
        foreach (var (fault, times) in faults) Console.WriteLine($"{times} times: {fault}");
        Console.WriteLine($"{count} matches against a rude game, {sent} messages of nonsense, {faults.Values.Sum()} faults");
        return faults.Count == 0;
    }

    private static string Meet(int seed, ref int sent)
    {
        using var network = new SimulatedNetwork(seed) { FrameSeconds = 1 / 20.0 };
        var random = new Random(seed);
        // Doubling keeps the players of different matches apart: match seed 3 uses 6 and 7, seed 4
        // uses 8 and 9.
        var (rude, victim) = (new Rival(network, seed * 2), new Rival(network, seed * 2 + 1));
        var next = 0.0;
        try
        {
            while (network.Now < Longest && !victim.IsOver)
            {
                network.Advance();
                if (!rude.IsPlaying || network.Now < next) continue;
                // About one message a second on average. The pause also follows a message that is
                // then held back.
                next = network.Now + random.NextDouble() * 2;
                var nonsense = Oddities.Filled(new Envelope(), random);
                // What ends a match for good is his right.
                if (nonsense.MessageCase is Envelope.MessageOneofCase.MatchEnd or Envelope.MessageOneofCase.MatchTerminate
                    or Envelope.MessageOneofCase.MatchmakerAdd)
                    continue;
                // SendMessage belongs to whichever game was entered last, so without this the
                // nonsense could leave from the victim's side.
                rude.Game.Enter();
                NetworkService.Instance.SendMessage(nonsense);
                Interlocked.Increment(ref sent);
            }
        }
        catch (Exception error) when (error is not OutOfMemoryException) { return First(error.ToString()); }
        // Only a complaint with a stack trace counts as a fault; other logged errors of the victim
        // are let pass.
        return victim.Complaint.Contains("   at ") ? First(victim.Complaint)
            : victim.IsOver ? ""
            : $"seed {seed} never ends: {victim.State}, and the rude one {rude.State}";
    }

    /// <summary>What it was, and where.</summary>
    private static string First(string error) =>
        string.Join(" ", error.Split('\n').Where(static (line, i) => i == 0 || line.Contains(" in ")).Take(3).Select(static line => line.Trim()));
}
