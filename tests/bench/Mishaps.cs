/*
 * Crosses the chosen moments, mishaps and seeds, plays every combination as an Encounter of its
 * own on several threads, and prints a line for each. The run succeeds only if none has a fault;
 * encounters whose moment never came are merely counted.
 */
using Quorvale.Tests.Network;

namespace Quorvale.Bench;

/// <summary>Each mishap at each moment of a match between two players.</summary>
internal static class Mishaps
{
    public static bool Try(Options options)
    {
        var (moments, kinds, first) = (options.Get("moments", ""), options.Get("mishaps", ""), options.Get("seed", 1));
        // An empty option means all of them. Two moments, one mishap and a count of 3 make 2 * 1 *
        // 3 = 6 cases.
        var cases = (from moment in Encounter.Moments.Keys where moments == "" || moments.Split(',').Contains(moment)
                     from mishap in Encounter.Mishaps.Keys where kinds == "" || kinds.Split(',').Contains(mishap)
                     from seed in Enumerable.Range(first, options.Get("count", 1))
                     select (moment, mishap, seed)).ToArray();
        var (faults, missed) = (0, 0);
        Parallel.ForEach(cases, new ParallelOptions { MaxDegreeOfParallelism = options.Get("threads", 4) }, each =>
        {
            string story, wrong = "";
            // An exception becomes the fault of its own case; let through, it would keep the loop
            // from starting the remaining ones.
            try
            {
                using var encounter = new Encounter(each.moment, each.mishap, each.seed);
                if (!encounter.Play()) Interlocked.Increment(ref missed);
                (story, wrong) = (encounter.Story, string.Join("; ", encounter.Faults.Distinct()));
                // Only a faulty encounter tells its last alterations, as many as --tell asks for,
                // and none by default.
                if (wrong != "") wrong += string.Concat(encounter.Alterations.TakeLast(options.Get("tell", 0)).Select(static each => $"\n       {each}"));
            }
            catch (Exception error) when (error is not OutOfMemoryException) { (story, wrong) = ("", error.ToString()); }
            if (wrong != "") Interlocked.Increment(ref faults);
            lock (cases)
                Console.WriteLine($"{(wrong == "" ? "  " : "!!")} {each.moment} / {each.mishap} / {each.seed}: {story}{(wrong == "" ? "" : $"\n     FAULT {wrong}")}");
        });
        Console.WriteLine($"{cases.Length} encounters, {missed} in which the moment never came, {faults} with faults");
        return faults == 0;
    }
}
