/*
 * Logs the frame rate, processor time per picture and drawing load each time its FPSCounter raises
 * Counted, and switches the quality by key while the scene runs.
 */
using System.Diagnostics;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>Tells once a second what pictures cost. L, M, H and U choose the quality.</summary>
public sealed class Speedometer : Component
{
    private static readonly (Key, Quality)[] Keys = [(Key.L, Quality.Low), (Key.M, Quality.Medium), (Key.H, Quality.High), (Key.U, Quality.Ultra)];

    private FPSCounter counter = null!;
    /// <summary>
    /// The process's total processor time at the last report; the difference, shared among the
    /// pictures since, gives the cost of one.
    /// </summary>
    private TimeSpan worked;

    protected override void OnStarted()
    {
        counter = Object.Add<FPSCounter>(static each => (each.frequency, each.enableMetricsLog) = (1, false));
        counter.Counted += TellCosts;
    }

    protected override void OnUpdate()
    {
        foreach (var (key, quality) in Keys)
            if (Game.Current.Host.KeysPressed.Contains(key)) Renderer.Instance.Quality = quality;
    }

    private void TellCosts(int pictures)
    {
        // Avoids dividing by zero. As worked stays as it was, this time is counted in the next
        // report.
        if (pictures == 0) return;
        var now = Process.GetCurrentProcess().TotalProcessorTime;
        Log.Info($"{counter.fps} pictures a second, {(now - worked).TotalMilliseconds / pictures:0} ms of processor time each, "
            + $"{Renderer.Instance.DrawCalls} calls, {Renderer.Instance.Triangles} triangles");
        worked = now;
    }
}
