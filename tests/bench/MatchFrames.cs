using Quorvale.Engine;

namespace Quorvale.Bench;

/// <summary>What a frame of a running match costs the processor without drawing, and how many bytes it takes.</summary>
internal static class MatchFrames
{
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
        for (var i = 0; i < frames; i++)
        {
            var (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), Environment.CpuUsage.TotalTime);
            game.Advance();
            (sizes[i], times[i]) = (GC.GetAllocatedBytesForCurrentThread() - bytes, (Environment.CpuUsage.TotalTime - start).TotalMilliseconds);
        }
        Array.Sort(sizes);
        Array.Sort(times);
        Console.WriteLine($"after {warm} s of warming up: milliseconds of the processor, other threads included: half under {times[frames / 2]:0.000}, 99 of 100 under {times[frames * 99 / 100]:0.00}, longest {times[^1]:0.0}; {times.Count(static time => time > 2)} of {frames} frames over 2");
        Console.WriteLine($"bytes: half under {sizes[frames / 2]}, 90 of 100 under {sizes[frames * 9 / 10]}, 99 of 100 under {sizes[frames * 99 / 100]}, most {sizes[^1]}; {sizes.Count(static size => size == 0) * 100 / frames} % of frames take none");
    }
}
