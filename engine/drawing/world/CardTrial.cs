using System.Diagnostics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>How fast this machine draws: tried, not guessed from names.</summary>
internal static class CardTrial
{
    /// <summary>Below this many milliseconds for a piece of crowd, real shadows and finely lit figures leave more than 30 pictures a second.</summary>
    private const double QuickCrowd = 3.5;

    /// <summary>What this machine draws fluently.</summary>
    public static Quality Recommend(Easel easel)
    {
        if (!easel.Card.IsSoftware) return Quality.High;
        var time = TimeCrowd(easel);
        Log.Info($"The processor draws by itself: {time:0.0} ms for a piece of crowd.");
        return time < QuickCrowd ? Quality.Medium : Quality.Low;
    }

    /// <summary>The best of a few tries: the first one waits until the shader is ready.</summary>
    private static unsafe double TimeCrowd(Easel easel)
    {
        Rlgl.DrawRenderBatchActive();
        using var picture = new RenderPicture(PaintedCrowd.Width, PaintedCrowd.Height);
        using var tried = new Shaders(QualityLevel.Of(Quality.Medium));
        var program = tried.Get("crowdtile", Stance.Sky);
        var best = double.MaxValue;
        Easel.Aim(picture);
        Rlgl.EnableShader(program.Id);
        for (var i = 0; i < 5; i++)
        {
            var start = Stopwatch.GetTimestamp();
            easel.PaintAll();
            // Reading a pixel waits until all are drawn.
            Raylib.MemFree(Rlgl.ReadScreenPixels(1, 1));
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Rlgl.DisableShader();
        Rlgl.DisableVertexArray();
        Easel.Aim(null);
        return best;
    }
}
