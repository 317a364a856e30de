using System.Runtime;
using System.Runtime.InteropServices;
using Quorvale.Engine;

namespace Quorvale.Bench;

/// <summary>
/// What a frame of a running match costs the processor without drawing, and how many bytes it takes. What the compiler does meanwhile is not counted:
/// ./play compiles beforehand.
/// </summary>
internal static unsafe class MatchFrames
{
    private const int ThisThread = 3;

    public static void Measure(Options options)
    {
        using var game = HeadlessHost.Start();
        new Scenes.ShortMatchScene().Build();
        // Most of the match first: the machine has seen everything once.
        var warm = options.Get("warm", 100);
        game.Advance(warm);
        var frames = options.Get("seconds", 60) * 60;
        var sizes = new long[frames];
        var times = new double[frames];
        var dear = new List<string>();
        var eaters = new SortedDictionary<GamePlayState, (int Frames, long Bytes)>();
        for (var i = 0; i < frames; i++)
        {
            var (bytes, start, rooms) = (GC.GetAllocatedBytesForCurrentThread(), OwnTime(), GC.CollectionCount(0));
            game.Advance();
            (sizes[i], times[i]) = (GC.GetAllocatedBytesForCurrentThread() - bytes, OwnTime() - start);
            if (PhysicsSceneManager.Instance?.mCurrentGamePlayState is not { } state) continue;
            if (times[i] > 2)
                dear.Add(FormattableString.Invariant($"    {times[i]:0.0} ms, {sizes[i]} bytes, {state}{(GC.CollectionCount(0) > rooms ? ", the collector ran" : "")}"));
            if (sizes[i] == 0) continue;
            var known = eaters.GetValueOrDefault(state);
            eaters[state] = (known.Frames + 1, known.Bytes + sizes[i]);
        }
        Array.Sort(sizes);
        Array.Sort(times);
        Console.WriteLine($"after {warm} s of warming up: milliseconds of the processor: half under {times[frames / 2]:0.000}, 99 of 100 under {times[frames * 99 / 100]:0.00}, longest {times[^1]:0.0}; {times.Count(static time => time > 2)} of {frames} frames over 2");
        dear.ForEach(Console.WriteLine);
        Console.WriteLine($"bytes: half under {sizes[frames / 2]}, 90 of 100 under {sizes[frames * 9 / 10]}, 99 of 100 under {sizes[frames * 99 / 100]}, most {sizes[^1]}; {sizes.Count(static size => size == 0) * 100 / frames} % of frames take none");
        foreach (var (state, taken) in eaters) Console.WriteLine($"    {state}: {taken.Frames} frames, {taken.Bytes} bytes");
    }

    /// <summary>Milliseconds of the processor that this thread has had, but for the compiler.</summary>
    public static double OwnTime()
    {
        var time = stackalloc long[2];
        _ = clock_gettime(ThisThread, time);
        return time[0] * 1e3 + time[1] / 1e6 - JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;
    }

    [DllImport("libc")]
    private static extern int clock_gettime(int clock, long* secondsAndBillionths);
}
