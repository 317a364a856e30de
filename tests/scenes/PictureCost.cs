using Quorvale.Engine;
using Raylib_cs;

namespace Quorvale.Scenes;

/// <summary>What a picture of this moment costs. Processor time counts: it is the same on a busy machine.</summary>
public static class PictureCost
{
    private const int Rounds = 5, Pictures = 6;

    /// <summary>Milliseconds, by the best of a few rounds.</summary>
    public static double Measure(Game game)
    {
        var best = double.MaxValue;
        for (var round = 0; round < Rounds; round++)
        {
            Draw(game);
            var before = Environment.CpuUsage.TotalTime;
            for (var i = 0; i < Pictures; i++) Draw(game);
            best = Math.Min(best, (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Pictures);
        }
        return best;
    }

    public static void Draw(Game game)
    {
        Raylib.BeginDrawing();
        game.Draw();
        Raylib.EndDrawing();
    }
}
