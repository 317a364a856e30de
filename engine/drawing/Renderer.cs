using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>
/// Draws what the cameras see, one after the other. Here stands in which order; how each thing is drawn stands in the folder world/.
/// It comes to life with the first picture: a game without a window never has one.
/// </summary>
public sealed class Renderer : GameSystem, IDisposable
{
    private readonly Cameras cameras = Game.Service<Cameras>();
    private readonly FlatViews flats = Game.Service<FlatViews>();
    private readonly PictureBudget budget = new();
    private readonly Easel easel = new();
    private readonly Viewpoint view = new();
    private readonly Grains grains = new();
    private readonly ShownModels models;
    private readonly SunMap sun;
    private readonly RoundShadows shadows;
    private readonly CopyPainter copies;
    private readonly PaintedPlace place;
    private readonly PaintedCrowd crowd;
    private readonly SkyPainter sky;
    private readonly ModelPainter painter;
    private readonly SmoothEdges edges;
    private readonly Darkroom darkroom;
    private FlatBatch? flat;
    private CardClock? clock;
    private Quality? asked, recommended;
    private int drawn;

    /// <summary>The world as the window is to show it, and where somebody wants to keep it.</summary>
    private RenderPicture? unfinished, kept;

    public Renderer()
    {
        models = new ShownModels(Game.Service<MeshStore>());
        sun = new SunMap(easel, view, models);
        shadows = new RoundShadows(easel, view, models);
        var lighting = new Lighting(easel, view, sun, grains);
        copies = new CopyPainter(easel, lighting);
        place = new PaintedPlace(easel, view, models, lighting);
        crowd = new PaintedCrowd(easel);
        sky = new SkyPainter(easel, view, grains, place);
        painter = new ModelPainter(easel, view, models, lighting, copies, sun, place, crowd);
        edges = new SmoothEdges(easel);
        darkroom = new Darkroom(easel);
    }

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

    /// <summary>What this machine draws fluently. Where there is no window it is <see cref="Quality.High"/>.</summary>
    public Quality Recommended => recommended ??= Game.Current.Host.IsLive ? CardTrial.Recommend(easel) : Quality.High;

    /// <summary>
    /// How many points of the world are drawn for each of the window's, along each side. Canvases, and pictures of their own, are always sharp.
    /// Without a graphics card it changes nothing: there, spreading a smaller picture takes longer than drawing a whole one.
    /// </summary>
    public float Scale
    {
        get => easel.IsSoftware ? 1 : field;
        set => field = Math.Clamp(value, 0.25f, 1);
    } = 1;

    /// <summary>What is left of the player's choice while the card falls behind.</summary>
    private float DrawnScale => Scale * budget.Share;

    /// <summary>The second at which flags, clouds and spectators are seen; without one they follow the clock.</summary>
    public double? Moment { get => easel.Moment; set => easel.Moment = value; }

    /// <summary>Who draws; nobody where there is no window.</summary>
    public string CardName => Game.Current.Host.IsLive ? easel.Card.Name : "";

    /// <summary>Calls that the last picture took.</summary>
    public int DrawCalls => easel.Calls;

    public int Triangles => easel.Triangles;

    /// <summary>Keeps the world as it was last seen, for what lies over a cut. It is there with the next picture; whoever asked disposes of it.</summary>
    public RenderPicture KeepLastPicture() => kept = new RenderPicture(Math.Max(1, unfinished?.Width ?? 1), Math.Max(1, unfinished?.Height ?? 1));

    public override void Draw()
    {
        if (cameras.All.Count == 0) return;
        Rlgl.DrawRenderBatchActive();
        if (flat is null) Prepare();
        easel.BeginPicture();
        drawn++;
        clock?.Begin();
        cameras.Sort();
        models.Collect();
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
        KeepLast();
        if (easel.Level.Shadows > 0) sun.Draw(copies);
        if (easel.Level.IsEasy)
        {
            place.Paint();
            crowd.Paint();
        }
        edges.Prepare(cameras.All, DrawnScale);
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
        unfinished?.Dispose();
        flat.Dispose();
        foreach (var part in new IDisposable[] { edges, darkroom, crowd, place, sky, sun, grains, easel }) part.Dispose();
    }

    private void Prepare()
    {
        easel.Prepare(Quality);
        if (!easel.IsSoftware) clock ??= new CardClock(easel.Card);
        flat ??= new FlatBatch(easel);
        sun.Prepare();
        Log.Info($"Pictures are drawn in quality {Quality}.");
    }

    private void KeepLast()
    {
        if (kept is not { } wanted) return;
        kept = null;
        if (unfinished?.Texture is null) return;
        darkroom.Develop(unfinished, wanted, DrawnScale < 1);
        Rlgl.DisableFramebuffer();
    }

    private void DrawWindow()
    {
        var (width, height) = ((int)(Raylib.GetRenderWidth() * DrawnScale), (int)(Raylib.GetRenderHeight() * DrawnScale));
        if (unfinished is null || unfinished.Width != width || unfinished.Height != height)
        {
            unfinished?.Dispose();
            unfinished = new RenderPicture(width, height);
        }
        edges.Begin(unfinished, easel.Level.Samples);
        foreach (var camera in cameras.All)
            if (camera.Target is null) DrawCamera(camera, height, DrawnScale);
        edges.End(unfinished);
        darkroom.Develop(unfinished, null, DrawnScale < 1);
    }

    private void DrawPicture(Camera camera, RenderPicture picture)
    {
        camera.HasDrawn = true;
        if (camera.IsWatched != null) camera.IsWatched = false;
        edges.Begin(picture, edges.SamplesFor(camera));
        if (camera.CutsOut && easel.Level.IsEasy) easel.PaintFinely();
        DrawCamera(camera, picture.Height);
        easel.PaintAsUsual();
        edges.End(picture);
    }

    private void DrawCamera(Camera camera, int targetHeight, float scale = 1)
    {
        easel.BeginPass();
        var (left, top, width, height) = camera.Pixels;
        if (scale < 1)
            (left, top, width, height) = ((int)(left * scale), (int)(top * scale), Math.Max(1, (int)(width * scale)), Math.Max(1, (int)(height * scale)));
        var bottom = targetHeight - top - height;
        Rlgl.Viewport(left, bottom, width, height);
        view.Take(camera);
        view.Window = new PixelBox(left, bottom, left + width, targetHeight - top);
        Rlgl.EnableDepthMask();
        // Clearing takes no notice of the view's borders.
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(left, bottom, width, height);
        if (camera.Clear is Clear.DepthOnly or Clear.Sky) easel.Card.ClearDepth();
        else if (camera.Clear == Clear.Colour)
        {
            Rlgl.ClearColor(camera.Background.Red, camera.Background.Green, camera.Background.Blue, camera.Background.Alpha);
            Rlgl.ClearScreenBuffers();
        }
        Rlgl.DisableScissorTest();
        models.Sort(camera, view);
        painter.DrawSolid();
        if (camera.Backdrop is { Texture: { } backdrop }) easel.Spread(backdrop, "backdrop");
        else if (camera.Clear == Clear.Sky) sky.Draw(camera);
        painter.DrawClear();
        DrawFlat(camera);
        painter.DrawFaded();
    }

    private void DrawFlat(Camera camera)
    {
        flat!.Begin(camera, view.Sight);
        shadows.Draw(flat);
        flats.Sort(camera.Position);
        foreach (var each in flats.All)
            if ((camera.Layers >> (each.Object.Layer & 31) & 1) != 0) each.Draw(flat);
        flat.End();
    }
}
