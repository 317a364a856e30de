using System.Diagnostics;
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Scenes;
using Raylib_cs;

namespace Quorvale.Bench;

/// <summary>
/// What a picture of 22 cricketers and their ground costs, beside the bare library that draws the same triangles without light or bones,
/// and what a full score display adds. Processor time counts: it is the same on a busy machine.
/// </summary>
internal static class DrawingSpeed
{
    /// <summary>Both sides take turns, so many pictures at a time: whatever else the machine does meets them alike.</summary>
    private const int Rounds = 24, Pictures = 10;

    /// <summary>So long the runtime goes on compiling what runs often: that is no part of a picture.</summary>
    private const double SecondsToWarmUp = 6;

    public static void Measure()
    {
        using var host = new WindowHost("drawing", 1280, 720) { DataFolder = ScratchFolder.New() };
        using var game = new Game(host);
        new Cricketers().Build();
        for (var i = Game.All<Animator>().Count(); i < 22; i++) Cricketers.Cricketer(i, Cricketers.Fielder, i * 0.9f - 15, -4, 0, "Run");
        // The lowest quality has no shadows, as the bare library has none.
        Renderer.Instance.Quality = Quality.Low;

        void Ours()
        {
            game.Frame();
            Raylib.BeginDrawing();
            game.Draw();
            Raylib.EndDrawing();
            game.EndFrame();
        }
        Ours();
        var triangles = Renderer.Instance.Triangles;
        foreach (var quality in Enum.GetValues<Quality>().Reverse())
        {
            Renderer.Instance.Quality = quality;
            Ours();
            Console.WriteLine($"      {quality}: {Renderer.Instance.DrawCalls} calls, {Renderer.Instance.Triangles} triangles, {Time(Ours):0} ms where the processor draws");
        }

        var ground = Raylib.LoadModel(AssetFolder.Path("models", "places", "stadium.glb"));
        var figure = Raylib.LoadModel(AssetFolder.Path("models", "arjun_far.glb"));
        var camera = new Camera3D(new Vector3(0, 3.4f, 22), new Vector3(0, 1, 0), Vector3.UnitY, 34, CameraProjection.Perspective);
        // The game leaves out what is not seen; the bare library gets no more triangles than that.
        var share = triangles / (float)(Triangles(ground) + 22 * Triangles(figure));
        var drawn = 0;
        // A score display is pictures over the world: the bare library lays as many of its own there, as large and at the same places.
        Rectangle[] plates = [];
        var paint = Raylib.LoadTextureFromImage(Raylib.GenImageColor(2048, 1024, new Color(90, 120, 160, 200)));
        // Its edges are softened as ours: by the same shader, from a picture of the same size.
        var picture = Raylib.LoadRenderTexture(1280, 720);
        var edges = Raylib.LoadShaderFromMemory(null, "#version 330\n" + File.ReadAllText(AssetFolder.Path("shaders", "edges.glsl"))
            .Replace("#use grading", "#define graded(c) (c)", StringComparison.Ordinal));
        void Bare()
        {
            Raylib.BeginDrawing();
            Raylib.BeginTextureMode(picture);
            Raylib.ClearBackground(Color.SkyBlue);
            Raylib.BeginMode3D(camera);
            Raylib.DrawPlane(Vector3.Zero, new Vector2(400, 400), Color.Green);
            var owed = 0f;
            drawn = DrawShare(ground, Vector3.Zero, share, ref owed);
            for (var i = 0; i < 22; i++) drawn += DrawShare(figure, new Vector3(i % 8 * 1.6f - 6, 0, i / 8 * 4 - 4), share, ref owed);
            Raylib.EndMode3D();
            Raylib.EndTextureMode();
            Raylib.BeginShaderMode(edges);
            Raylib.DrawTextureRec(picture.Texture, new Rectangle(0, 0, 1280, -720), Vector2.Zero, Color.White);
            Raylib.EndShaderMode();
            foreach (var plate in plates) Raylib.DrawTexturePro(paint, plate with { X = 8, Y = 8 }, plate, Vector2.Zero, 0, Color.White);
            Raylib.EndDrawing();
        }

        var (world, bare) = Compare(Ours, Bare);
        Console.WriteLine($"world {world:0.0} ms, {triangles} triangles\nbare  {bare:0.0} ms, {drawn} triangles\nratio {world / bare:0.00}");
        new MatchParts { OnGrass = false }.Build();
        Ours();
        plates = [.. Game.All<PaintedWidget>().Where(static each => each.Opacity > 0 && each.Width > 0).Select(PlaceOf)];
        var (all, again) = Compare(Ours, Bare);
        Console.WriteLine($"with the score display {all:0.0} ms, bare {again:0.0} ms with {plates.Length} pictures over it, ratio {all / again:0.00}; half of the pictures allocate at most {Allocated(Ours)} bytes");
    }

    private static Rectangle PlaceOf(Widget widget)
    {
        var canvases = Game.Service<Canvases>();
        var (middle, size) = (canvases.ToWindow(widget.Middle), new Vector2(widget.Width, widget.Height) * canvases.PixelsPerUnit);
        return new Rectangle(middle - size / 2, size);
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

    /// <summary>Milliseconds of processor time that a picture of each side takes, by the better quarter of the rounds.</summary>
    private static (double Ours, double Bare) Compare(Action ours, Action bare)
    {
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < SecondsToWarmUp;) ours();
        var (mine, theirs) = (new double[Rounds], new double[Rounds]);
        for (var i = 0; i < Rounds; i++) (mine[i], theirs[i]) = (Time(ours), Time(bare));
        Array.Sort(mine);
        Array.Sort(theirs);
        return (mine[Rounds / 4], theirs[Rounds / 4]);
    }

    private static double Time(Action picture)
    {
        // The first one brings back what the other side has driven out.
        picture();
        var before = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < Pictures; i++) picture();
        return (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Pictures;
    }

    private static long Allocated(Action picture)
    {
        for (var i = 0; i < 60; i++) picture();
        var sizes = new long[100];
        for (var i = 0; i < sizes.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            picture();
            sizes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(sizes);
        return sizes[sizes.Length / 2];
    }
}
