using System.Diagnostics;
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Scenes;
using Raylib_cs;

namespace Quorvale.Bench;

/// <summary>
/// What a picture of 22 cricketers, their ground and a full score display costs, beside the bare library that draws the same
/// triangles without light, bones or display. Processor time counts: it is the same on a busy machine.
/// </summary>
internal static class DrawingSpeed
{
    private const int Pictures = 150;

    public static void Measure()
    {
        using var host = new WindowHost("drawing", 1280, 720) { DataFolder = ScratchFolder.New() };
        using var game = new Game(host);
        new Cricketers().Build();
        for (var i = Game.All<Animator>().Count(); i < 22; i++) Cricketers.Cricketer(i, ["Body", "Number", "Arms", "Hands", "Cap", "CapHair"], i * 0.9f - 15, -4, 0, "Run");
        new MatchParts().Build();
        // The lowest quality has no shadows and no softened edges, as the bare library has none.
        Renderer.Instance.Quality = Quality.Low;

        var (ours, bytes) = Run(() =>
        {
            game.Frame();
            Raylib.BeginDrawing();
            game.Draw();
            Raylib.EndDrawing();
            game.EndFrame();
        });
        Console.WriteLine($"ours  {ours:0.0} ms, half of the pictures allocate at most {bytes} bytes, {Renderer.Instance.DrawCalls} calls in the world, {Renderer.Instance.Triangles} triangles, {Renderer.Instance.Quality}");

        var triangles = Renderer.Instance.Triangles;
        foreach (var quality in Enum.GetValues<Quality>())
        {
            Renderer.Instance.Quality = quality;
            game.Frame();
            Raylib.BeginDrawing();
            game.Draw();
            Raylib.EndDrawing();
            game.EndFrame();
            Console.WriteLine($"      {quality}: {Renderer.Instance.DrawCalls} calls, {Renderer.Instance.Triangles} triangles");
        }

        var ground = Raylib.LoadModel(AssetFolder.Path("models", "places", "stadium.glb"));
        var figure = Raylib.LoadModel(AssetFolder.Path("models", "arjun_far.glb"));
        var camera = new Camera3D(new Vector3(0, 3.4f, 22), new Vector3(0, 1, 0), Vector3.UnitY, 34, CameraProjection.Perspective);
        // The game leaves out what is not seen; the bare library gets no more triangles than that.
        var share = triangles / (float)(Triangles(ground) + 22 * Triangles(figure));
        var drawn = 0;
        var (bare, _) = Run(() =>
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Color.SkyBlue);
            Raylib.BeginMode3D(camera);
            Raylib.DrawPlane(Vector3.Zero, new Vector2(400, 400), Color.Green);
            var owed = 0f;
            drawn = DrawShare(ground, Vector3.Zero, share, ref owed);
            for (var i = 0; i < 22; i++) drawn += DrawShare(figure, new Vector3(i % 8 * 1.6f - 6, 0, i / 8 * 4 - 4), share, ref owed);
            Raylib.EndMode3D();
            Raylib.EndDrawing();
        });
        Console.WriteLine($"bare  {bare:0.0} ms, {drawn} triangles\nratio {ours / bare:0.00}");
    }

    private static unsafe int Triangles(Raylib_cs.Model model)
    {
        var sum = 0;
        for (var i = 0; i < model.MeshCount; i++) sum += model.Meshes[i].TriangleCount;
        return sum;
    }

    /// <summary>Draws so many of the meshes that in the long run their triangles are the given share of all.</summary>
    private static unsafe int DrawShare(Raylib_cs.Model model, Vector3 at, float share, ref float owed)
    {
        var drawn = 0;
        for (var i = 0; i < model.MeshCount; i++)
        {
            var triangles = model.Meshes[i].TriangleCount;
            owed += triangles * share;
            if (owed < triangles / 2f) continue;
            owed -= triangles;
            drawn += triangles;
            Raylib.DrawMesh(model.Meshes[i], model.Materials[model.MeshMaterial[i]], Raymath.MatrixTranslate(at.X, at.Y, at.Z));
        }
        return drawn;
    }

    private static (double Milliseconds, long Bytes) Run(Action picture)
    {
        for (var i = 0; i < 30; i++) picture();
        var process = Process.GetCurrentProcess();
        var sizes = new long[Pictures];
        var before = process.TotalProcessorTime;
        for (var i = 0; i < Pictures; i++)
        {
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            picture();
            sizes[i] = GC.GetAllocatedBytesForCurrentThread() - allocated;
        }
        process.Refresh();
        Array.Sort(sizes);
        return ((process.TotalProcessorTime - before).TotalMilliseconds / Pictures, sizes[Pictures / 2]);
    }
}
