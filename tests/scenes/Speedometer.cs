using System.Diagnostics;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>Tells once a second how many pictures were drawn. Keys 1 to 4 choose the quality.</summary>
public sealed class Speedometer : Component
{
    private readonly Stopwatch watch = Stopwatch.StartNew();
    private int pictures;

    protected override void OnStarted() => Run(CountPictures());

    protected override void OnUpdate()
    {
        foreach (var (key, quality) in new[] { (Key.L, Quality.Low), (Key.M, Quality.Medium), (Key.H, Quality.High), (Key.U, Quality.Ultra) })
            if (Game.Current.Host.KeysPressed.Contains(key)) Renderer.Instance.Quality = quality;
    }

    private IEnumerable<Wait> CountPictures()
    {
        var last = Renderer.Instance.Pictures;
        while (true)
        {
            yield return Wait.RealSeconds(1);
            pictures = Renderer.Instance.Pictures - last;
            last += pictures;
            Log.Info($"{pictures / watch.Elapsed.TotalSeconds:0.0} pictures a second, {Renderer.Instance.DrawCalls} calls, {Renderer.Instance.Triangles} triangles");
            watch.Restart();
        }
    }
}
