using System.Diagnostics;
using Raylib_cs;

namespace Quorvale.Engine;

// How fast this machine draws: tried, not guessed from names.
public sealed partial class Renderer
{
    /// <summary>Below this many milliseconds for a piece of crowd, real shadows and finely lit figures leave more than 30 pictures a second.</summary>
    private const double QuickCrowd = 3.5;

    private Quality? recommended;

    /// <summary>What this machine draws fluently. Where there is no window it is <see cref="Quality.High"/>.</summary>
    public Quality Recommended => recommended ??= Game.Current.Host.IsLive ? Recommend() : Quality.High;

    /// <summary>Who draws; nobody where there is no window.</summary>
    public string CardName => Game.Current.Host.IsLive ? (gl ??= new Gl()).Name : "";

    private Quality Recommend()
    {
        gl ??= new Gl();
        if (!gl.IsSoftware) return Quality.High;
        var time = TimeCrowd();
        Log.Info($"The processor draws by itself: {time:0.0} ms for a piece of crowd.");
        return time < QuickCrowd ? Quality.Medium : Quality.Low;
    }

    /// <summary>The best of a few tries: the first one waits until the shader is ready.</summary>
    private unsafe double TimeCrowd()
    {
        Rlgl.DrawRenderBatchActive();
        skyMesh ??= MakeSky();
        using var picture = new RenderPicture(TileWidth, TileHeight);
        using var tried = new Shaders(QualityLevel.Of(Quality.Medium));
        var program = tried.Get("crowdtile", Stance.Sky);
        var best = double.MaxValue;
        Rlgl.EnableFramebuffer(picture.Framebuffer);
        Rlgl.Viewport(0, 0, TileWidth, TileHeight);
        Rlgl.EnableShader(program.Id);
        for (var i = 0; i < 5; i++)
        {
            var start = Stopwatch.GetTimestamp();
            skyMesh.Draw();
            // Reading a pixel waits until all are drawn.
            Raylib.MemFree(Rlgl.ReadScreenPixels(1, 1));
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Rlgl.DisableShader();
        Rlgl.DisableVertexArray();
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        return best;
    }
}
