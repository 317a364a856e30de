using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>Draws what the cameras see. It comes to life with the first picture: a game without a window never has one.</summary>
public sealed partial class Renderer : GameSystem, IDisposable
{
    private readonly Cameras cameras = Game.Service<Cameras>();
    private readonly Views views = Game.Service<Views>();
    private readonly FlatViews flats = Game.Service<FlatViews>();
    private Gl? gl;
    private Shaders? shaders;
    private QualityLevel level = null!;
    private FlatBatch? flat;
    private GpuMesh? skyMesh, skyGrid;

    private const int SamplesOfCutOuts = 4, SmoothStep = 64;

    /// <summary>In it all pictures with smooth edges are drawn, one after the other; it is as large as the largest of them.</summary>
    private SmoothBuffer? smooth;
    private RenderPicture? unfinished, kept;
    private Quality? asked;
    private int pass, drawn;

    public static Renderer Instance => Game.Service<Renderer>();

    /// <summary>Before the canvases, which lie above the world.</summary>
    public override int Order => -100;

    /// <summary>How much is drawn. Until somebody chooses, it is what this machine draws fluently.</summary>
    public Quality Quality
    {
        get => asked ?? Recommended;
        set
        {
            if (asked == value) return;
            asked = value;
            if (flat is not null) Prepare();
        }
    }

    /// <summary>
    /// How many points of the world are drawn for each of the window's, along each side. Canvases, and pictures of their own, are always sharp.
    /// Without a graphics card it changes nothing: there, spreading a smaller picture takes longer than drawing a whole one.
    /// </summary>
    public float Scale
    {
        get => gl is { IsSoftware: true } ? 1 : field;
        set => field = Math.Clamp(value, 0.25f, 1);
    } = 1;

    private readonly PictureBudget budget = new();
    private CardClock? clock;

    /// <summary>What is left of the player's choice while the card falls behind.</summary>
    private float DrawnScale => Scale * budget.Share;

    /// <summary>The second at which flags, clouds and spectators are seen; without one they follow the clock.</summary>
    public double? Moment { get; set; }

    private float Seconds => (float)((Moment ?? Time.RealNow) % 3600);

    /// <summary>Calls that the last picture took.</summary>
    public int DrawCalls { get; private set; }

    public int Triangles { get; private set; }

    /// <summary>Keeps the world as it was last seen, for what lies over a cut. It is there with the next picture; whoever asked disposes of it.</summary>
    public RenderPicture KeepLastPicture() => kept = new RenderPicture(Math.Max(1, unfinished?.Width ?? 1), Math.Max(1, unfinished?.Height ?? 1));

    private void KeepLast()
    {
        if (kept is not { } wanted) return;
        kept = null;
        if (unfinished?.Texture is null) return;
        Complete(unfinished, wanted);
        Rlgl.DisableFramebuffer();
    }

    public override void Draw()
    {
        if (cameras.All.Count == 0) return;
        Rlgl.DrawRenderBatchActive();
        if (flat is null) Prepare();
        (DrawCalls, Triangles) = (0, 0);
        drawn++;
        clock?.Begin();
        cameras.Sort();
        CollectModels();
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
        KeepLast();
        if (level.Shadows > 0) DrawSunMap();
        if (level.IsEasy)
        {
            PaintSurroundings();
            PaintCrowdTile();
        }
        FitSmooth();
        foreach (var camera in cameras.All)
            if (camera.Target is not null && (!camera.HasDrawn || (drawn % camera.Every == 0 && camera.IsWatched != false))) DrawPicture(camera, camera.Target);
        DrawWindow();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        clock?.End(budget);
    }

    /// <summary>A game may end and another one begin in the same window.</summary>
    public void Dispose()
    {
        if (flat is null || !Raylib.IsWindowReady()) return;
        foreach (var model in built.Values) model.Dispose();
        built.Clear();
        smooth?.Dispose();
        unfinished?.Dispose();
        crowdTile?.Dispose();
        DropPainted();
        DropGrains();
        foreach (var spill in spills) spill?.Dispose();
        skyMesh?.Dispose();
        skyGrid?.Dispose();
        flat.Dispose();
        if (sunBuffer != 0) Rlgl.UnloadFramebuffer(sunBuffer);
        shaders?.Dispose();
    }

    private void Prepare()
    {
        var first = flat is null;
        gl ??= new Gl();
        if (!gl.IsSoftware) clock ??= new CardClock(gl);
        level = QualityLevel.Of(Quality);
        level = level with { Samples = Math.Min(level.Samples, gl.MostSamples) };
        shaders?.Dispose();
        shaders = new Shaders(level);
        PrepareFineShaders();
        if (first) flat = new FlatBatch(this);
        skyMesh ??= MakeSky();
        PrepareSunMap();
        Log.Info($"Pictures are drawn in quality {Quality}.");
    }

    /// <summary>One triangle that covers the whole view.</summary>
    private static GpuMesh MakeSky() =>
        new([new Corner { At = new(-1, -1, 1) }, new Corner { At = new(3, -1, 1) }, new Corner { At = new(-1, 3, 1) }], [0, 1, 2]);

    /// <summary>The same in cells, for what is worked out at their corners only.</summary>
    private static GpuMesh MakeGrid()
    {
        const int Cells = 16;
        var (points, corners) = (new List<Corner>(), new List<int>());
        for (var i = 0; i <= Cells; i++)
            for (var j = 0; j <= Cells; j++) points.Add(new Corner { At = new Vector3(i * 2f / Cells - 1, j * 2f / Cells - 1, 1) });
        for (var i = 0; i < Cells; i++)
            for (var j = 0; j < Cells; j++)
            {
                var a = i * (Cells + 1) + j;
                corners.AddRange([a, a + Cells + 1, a + 1, a + 1, a + Cells + 1, a + Cells + 2]);
            }
        return new GpuMesh(points, corners);
    }

    private void DrawWindow()
    {
        var (width, height) = ((int)(Raylib.GetRenderWidth() * DrawnScale), (int)(Raylib.GetRenderHeight() * DrawnScale));
        if (unfinished is null || unfinished.Width != width || unfinished.Height != height)
        {
            unfinished?.Dispose();
            unfinished = new RenderPicture(width, height);
        }
        var isSmooth = BeginPicture(unfinished, level.Samples);
        foreach (var camera in cameras.All)
            if (camera.Target is null) DrawCamera(camera, height, DrawnScale);
        EndPicture(unfinished, isSmooth);
        Complete(unfinished);
    }

    private void Complete(RenderPicture of, RenderPicture? into = null)
    {
        if (level.Glows) Bloom(of, into);
        else Spread(of, into);
    }

    /// <summary>What is drawn now goes into a picture, or onto the window.</summary>
    private static void Aim(RenderPicture? into)
    {
        if (into is null)
        {
            Rlgl.DisableFramebuffer();
            Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            return;
        }
        Rlgl.EnableFramebuffer(into.Framebuffer);
        Rlgl.Viewport(0, 0, into.Width, into.Height);
    }

    /// <summary>Spreads a picture over the window, with softer edges.</summary>
    private void Spread(RenderPicture of, RenderPicture? into)
    {
        Aim(into);
        Rlgl.DisableDepthTest();
        DrawSpread(DrawnScale < 1 ? "spread" : "edges", of.Texture!.Value);
        Rlgl.EnableDepthTest();
    }

    private void DrawPicture(Camera camera, RenderPicture picture)
    {
        camera.HasDrawn = true;
        if (camera.IsWatched != null) camera.IsWatched = false;
        var isSmooth = BeginPicture(picture, SamplesFor(camera));
        var usual = (level, shaders!);
        if (IsCutOut(camera) && level.IsEasy) UseFineShaders();
        DrawCamera(camera, picture.Height);
        (level, shaders) = usual;
        EndPicture(picture, isSmooth);
    }

    /// <summary>Who is cut out stands close and alone: he is worth smooth edges and fine paint in all qualities.</summary>
    private static bool IsCutOut(Camera camera) => camera.Clear == Clear.Colour && camera.Background.Alpha == 0;

    private int SamplesFor(Camera camera) =>
        Math.Min(camera.Target is not null && IsCutOut(camera) ? Math.Max(level.Samples, SamplesOfCutOuts) : level.Samples, gl!.MostSamples);

    /// <summary>The buffer for smooth edges lives as long as cameras need it, and follows the largest of their pictures.</summary>
    private void FitSmooth()
    {
        var (width, height, samples) = (0, 0, 1);
        if (gl!.CanSmooth)
            foreach (var camera in cameras.All)
            {
                if (SamplesFor(camera) is var own && own == 1) continue;
                samples = own;
                width = Math.Max(width, camera.Target?.Width ?? (int)(Raylib.GetRenderWidth() * DrawnScale));
                height = Math.Max(height, camera.Target?.Height ?? (int)(Raylib.GetRenderHeight() * DrawnScale));
            }
        if (smooth is not null && smooth.Samples == samples && smooth.Width >= width && smooth.Height >= height
            && smooth.Width * smooth.Height < 2 * (width + SmoothStep) * (height + SmoothStep))
            return;
        smooth?.Dispose();
        // A widget that grows passes through many sizes.
        smooth = width == 0 ? null
            : new SmoothBuffer(gl, (width + SmoothStep - 1) / SmoothStep * SmoothStep, (height + SmoothStep - 1) / SmoothStep * SmoothStep, samples);
    }

    /// <returns>Whether it is drawn with smooth edges, elsewhere, and copied at its end.</returns>
    private bool BeginPicture(RenderPicture picture, int samples)
    {
        var isSmooth = samples > 1 && smooth is { IsWhole: true };
        Rlgl.EnableFramebuffer(isSmooth ? smooth!.Id : picture.DeepFramebuffer);
        return isSmooth;
    }

    private void EndPicture(RenderPicture picture, bool isSmooth)
    {
        if (isSmooth) smooth!.CopyTo(picture.Framebuffer, picture.Width, picture.Height);
        Rlgl.DisableFramebuffer();
    }

    private void DrawCamera(Camera camera, int targetHeight, float scale = 1)
    {
        pass++;
        var (left, top, width, height) = camera.Pixels;
        if (scale < 1)
            (left, top, width, height) = ((int)(left * scale), (int)(top * scale), Math.Max(1, (int)(width * scale)), Math.Max(1, (int)(height * scale)));
        Rlgl.Viewport(left, targetHeight - top - height, width, height);
        window = new Part(left, targetHeight - top - height, left + width, targetHeight - top);
        Begin(camera);
        Rlgl.EnableDepthMask();
        // Clearing takes no notice of the view's borders.
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(left, targetHeight - top - height, width, height);
        if (camera.Clear is Clear.DepthOnly or Clear.Sky) gl!.ClearDepth();
        else if (camera.Clear == Clear.Colour)
        {
            Rlgl.ClearColor(camera.Background.Red, camera.Background.Green, camera.Background.Blue, camera.Background.Alpha);
            Rlgl.ClearScreenBuffers();
        }
        Rlgl.DisableScissorTest();
        DrawModels(camera);
        if (camera.Backdrop is { Texture: { } picture }) DrawBackdrop(picture);
        else if (camera.Clear == Clear.Sky) DrawSky(camera);
        DrawClearModels();
        DrawFlat(camera);
        DrawFadedModels();
    }

    private void DrawSky(Camera camera)
    {
        var sky = air;
        var program = shaders!.Get("sky", Stance.Sky);
        Rlgl.EnableShader(program.Id);
        Vector3 forward = camera.Object.Forward, up = camera.Object.Up * camera.Rise;
        program.Set(program.Place("forward"), forward);
        program.Set(program.Place("sideways"), camera.Object.Right * up.Length() * camera.Aspect);
        program.Set(program.Place("upwards"), up);
        if (level.IsEasy) program.SetTexture(program.Place("dome"), dome!.Texture!.Value.Id, 2);
        else UseGrains(program);
        program.Set(program.Place("skyTop"), sky.SkyTop.ToVector().AsVector3());
        program.Set(program.Place("skyBottom"), sky.SkyBottom.ToVector().AsVector3());
        program.Set(program.Place("sunFrom"), Vector3.Normalize(sky.SunFrom));
        program.Set(program.Place("sunLight"), sky.SunColour.ToLight());
        program.Set(program.Place("seconds"), Seconds);
        var mesh = level.IsEasy ? skyGrid ??= MakeGrid() : skyMesh!;
        Count(mesh);
        mesh.Draw();
    }

    /// <summary>A small picture, spread over the whole view: what is far lies softly behind what is near.</summary>
    private void DrawBackdrop(Texture2D picture) => DrawSpread("backdrop", picture);

    private void DrawSpread(string shader, Texture2D picture)
    {
        var program = shaders!.Get(shader, Stance.Sky);
        Rlgl.EnableShader(program.Id);
        program.SetTexture(program.Place("picture"), picture.Id, 0);
        program.Set(program.Place("pixel"), new Vector2(1f / picture.Width, 1f / picture.Height));
        SetGrading(program);
        Count(skyMesh!);
        skyMesh!.Draw();
    }

    private static void SetGrading(ShaderProgram program)
    {
        var grading = Surroundings.Current.Grading;
        program.Set(program.Place("gradeDark"), new Vector4(grading.Dark, grading.Depth));
        program.Set(program.Place("gradeBright"), new Vector4(grading.Bright, grading.Colour));
    }

    private void DrawFlat(Camera camera)
    {
        flat!.Begin(camera, seen);
        DrawRoundShadows();
        flats.Sort(camera.Position);
        foreach (var view in flats.All)
            if ((camera.Layers >> (view.Object.Layer & 31) & 1) != 0) view.Draw(flat);
        flat.End();
    }

    internal void Count(GpuMesh mesh, int copies = 1)
    {
        DrawCalls += mesh.Blocks;
        Triangles += mesh.Triangles * copies;
    }

    internal void CountFlat(int triangles)
    {
        DrawCalls++;
        Triangles += triangles;
    }

    internal ShaderProgram SpriteProgram => shaders!.Get("sprite", Stance.Flat);
    internal ShaderProgram PictureProgram => shaders!.Get("flatpicture", Stance.Flat);
}
