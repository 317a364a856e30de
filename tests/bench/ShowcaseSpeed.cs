using System.Globalization;
using Quorvale.Engine;

namespace Quorvale.Bench;

/// <summary>How long a picture of the showcase takes while thirty things come out of a kit, and the summary of them all.</summary>
internal static class ShowcaseSpeed
{
    private const int Things = 30, FramesEach = 45;

    public static void Measure(Options options)
    {
        var window = options.Get("window", "") == "yes" ? new WindowHost("Showcase", 1280, 720) { DataFolder = ScratchFolder.New() } : null;
        using var game = window is null ? HeadlessHost.Start() : new Game(window);
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        Gain[] kinds = [new(RewardType.coins, "", 250), new(RewardType.gems, "", 8), new(RewardType.WildCard, "epic", 3),
            new(RewardType.chest_key, ""), new(RewardType.WildCard, "rare", 2)];
        Showcase.Open([.. Enumerable.Range(0, Things).Select(i => kinds[i % kinds.Length])]);
        var times = new List<double>();
        for (var thing = 0; thing < Things; thing++)
        {
            for (var frame = 0; frame < FramesEach; frame++) Time();
            if (game.Sees("next reward")) game.See("next reward").Click();
        }
        for (var frame = 0; frame < 120; frame++) Time();
        window?.Dispose();
        // What comes for the first time is compiled first.
        var first = times.Take(60).Max();
        times = times[(Things / 6 * FramesEach)..];
        times.Sort();
        Console.WriteLine($"{times.Count} frames: half of them under {times[times.Count / 2]:0.00} ms, 99 of 100 under {times[times.Count * 99 / 100]:0.00} ms, the longest {times[^1]:0.00} ms; while it opens {first:0.00} ms");

        void Time()
        {
            var start = Worked();
            game.Frame();
            if (window is not null)
            {
                Raylib_cs.Raylib.BeginDrawing();
                game.Draw();
            }
            times.Add((Worked() - start) / 1e6);
            // What the graphics card does then is its own affair.
            if (window is not null) Raylib_cs.Raylib.EndDrawing();
            game.EndFrame();
        }
    }

    /// <summary>Nanoseconds that this thread has worked; what others do on the machine is not ours.</summary>
    private static long Worked() => long.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0], CultureInfo.InvariantCulture);
}
