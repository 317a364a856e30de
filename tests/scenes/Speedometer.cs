using System.Diagnostics;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>Tells once a second what pictures cost. L, M, H and U choose the quality.</summary>
public sealed class Speedometer : Component
{
    private static readonly (Key, Quality)[] Keys = [(Key.L, Quality.Low), (Key.M, Quality.Medium), (Key.H, Quality.High), (Key.U, Quality.Ultra)];

    private readonly Stopwatch watch = Stopwatch.StartNew();
    private TimeSpan worked;

    protected override void OnStarted() => Run(CountPictures());

    protected override void OnUpdate()
    {
        foreach (var (key, quality) in Keys)
            if (Game.Current.Host.KeysPressed.Contains(key)) Renderer.Instance.Quality = quality;
    }

    private IEnumerable<Wait> CountPictures()
    {
        var last = Renderer.Instance.Pictures;
        while (true)
        {
            yield return Wait.RealSeconds(1);
            var (pictures, now) = (Renderer.Instance.Pictures - last, Process.GetCurrentProcess().TotalProcessorTime);
            if (pictures > 0) Log.Info($"{pictures / watch.Elapsed.TotalSeconds:0.0} pictures a second, {(now - worked).TotalMilliseconds / pictures:0} ms of processor time each, "
                + $"{Renderer.Instance.DrawCalls} calls, {Renderer.Instance.Triangles} triangles");
            (last, worked) = (last + pictures, now);
            watch.Restart();
        }
    }
}
