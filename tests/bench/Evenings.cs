/*
 * Plays one simulated evening of the wished length, prints its faults and deeds, and returns true
 * only if there was no fault.
 */
using System.Diagnostics;
using Quorvale.Tests.Network;

namespace Quorvale.Bench;

/// <summary>An evening among friends, as long and as full as one likes.</summary>
internal static class Evenings
{
    public static bool Spend(Options options)
    {
        var watch = Stopwatch.StartNew();
        using var evening = new Evening(options.Get("games", 8), options.Get("seed", 1));
        evening.Play(options.Get("minutes", 180) * 60);
        // Only the first 40 faults are printed, but the count below and the result rest on all.
        foreach (var fault in evening.Faults.Take(40)) Console.WriteLine(fault);
        Console.WriteLine(string.Join(", ", evening.Deeds.Select(static deed => $"{deed.Value} {deed.Key}")));
        Console.WriteLine($"the longest untrue sight of a friend: {evening.WorstLie:0.0} s; {evening.Faults.Count} faults; {watch.Elapsed.TotalMinutes:0.0} minutes");
        return evening.Faults.Count == 0;
    }
}
