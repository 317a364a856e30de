using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>What a camera finds before it begins to draw.</summary>
public enum Clear { Sky, Colour, DepthOnly, Nothing }

/// <summary>
/// Looks at the world along its object's forward axis, with +x at its right. All enabled cameras draw, the lowest order first.
/// Screen points are pixels from the upper left corner of the window, like those of the pointer.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>A window that is narrower than usual shows more above and below, not less at the sides: whoever stands there is not cut off.</summary>
    private const float UsualAspect = 16f / 9;

    /// <summary>Height of the view in degrees, in a window of the usual shape.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>Half the height of the view in metres, for a camera without perspective; 0 for one with it.</summary>
    public float OrthographicSize { get; set; }

    public float Near { get; set; } = 0.1f;
    public float Far { get; set; } = 600;

    /// <summary>Part of the window or target, as shares from its lower left corner.</summary>
    public View Viewport { get; set; } = View.Whole;

    public int Order { get; set; }

    /// <summary>One bit for each layer of objects that it shows.</summary>
    public uint Layers { get; set; } = uint.MaxValue;

    public Clear Clear { get; set; } = Clear.Sky;
    public SKColor Background { get; set; } = SKColors.Black;

    /// <summary>
    /// Who is cut out of his background stands close and alone: he is worth smooth edges and fine paint in all qualities.
    /// </summary>
    internal bool CutsOut => Clear == Clear.Colour && Background.Alpha == 0;

    /// <summary>A picture to draw into instead of the window.</summary>
    public RenderPicture? Target { get; set; }

    /// <summary>Draws into its <see cref="Target"/> only every so many pictures of the window, and at once when it is new.</summary>
    public int Every { get; set; } = 1;

    internal bool HasDrawn { get; set; }

    /// <summary>Whether anybody has looked at its picture since it was drawn; nothing for a camera that works in any case.</summary>
    internal bool? IsWatched { get; set; }

    /// <summary>Drawn behind everything, softly: far scenery behind figures that stand close.</summary>
    public RenderPicture? Backdrop { get; set; }

    /// <summary>Light and air of what it shows, where that is not the place in which the game is.</summary>
    public Surroundings? Light { get; set; }

    /// <summary>The first one with the tag "MainCamera", or the first of all.</summary>
    public static Camera? Main
    {
        get
        {
            var cameras = Game.Service<Cameras>().All;
            foreach (var camera in cameras)
                if (camera.Object.Tag == "MainCamera") return camera;
            return cameras.Count > 0 ? cameras[0] : null;
        }
    }

    /// <summary>Width over height of what it shows.</summary>
    public float Aspect => Pixels is var (_, _, width, height) && height > 0 ? (float)width / height : 1;

    /// <summary>Half the height of what it shows a metre ahead.</summary>
    public float Rise =>
        MathF.Tan(float.DegreesToRadians(FieldOfView) / 2) * (Target is null && Viewport == View.Whole ? MathF.Max(1, UsualAspect / Aspect) : 1);

    /// <summary>Row vectors, from the world to the box in which x, y and z run from -1 to 1.</summary>
    public Matrix4x4 ViewProjection => View3D * Projection;

    /// <summary>From the world to the camera, without its scale.</summary>
    public Matrix4x4 View3D
    {
        get
        {
            var turn = Quaternion.Conjugate(Object.Rotation);
            var view = Matrix4x4.CreateFromQuaternion(turn);
            view.Translation = Vector3.Transform(-Object.Position, turn);
            return view;
        }
    }

    /// <summary>
    /// The one place where the left-handed world becomes OpenGL's: depth grows forwards, along +z.
    /// </summary>
    public Matrix4x4 Projection
    {
        get
        {
            var depth = Far - Near;
            if (OrthographicSize > 0)
                return new Matrix4x4(1 / (OrthographicSize * Aspect), 0, 0, 0, 0, 1 / OrthographicSize, 0, 0, 0, 0,
                    2 / depth, 0, 0, 0, -(Far + Near) / depth, 1);
            var up = 1 / Rise;
            return new Matrix4x4(up / Aspect, 0, 0, 0, 0, up, 0, 0, 0, 0, (Far + Near) / depth, 1, 0, 0, -2 * Far * Near / depth, 0);
        }
    }

    /// <summary>Where a point of the world is on the window; z is its distance ahead, negative behind the camera.</summary>
    public Vector3 ToScreen(Vector3 point)
    {
        var seen = Vector4.Transform(new Vector4(point, 1), ViewProjection);
        var ahead = Vector3.Dot(point - Object.Position, Object.Forward);
        var scale = MathF.Abs(seen.W) < 1e-5f ? 1e5f : 1 / MathF.Abs(seen.W);
        var (left, top, width, height) = Pixels;
        return new Vector3(left + (seen.X * scale + 1) / 2 * width, top + (1 - seen.Y * scale) / 2 * height, ahead);
    }

    /// <summary>Where a point of the world is on every canvas, in canvas units.</summary>
    public Vector2 ToCanvas(Vector3 point)
    {
        var at = ToScreen(point);
        return Game.Service<Canvases>().FromWindow(new Vector2(at.X, at.Y));
    }

    /// <summary>What lies on the ground, at a height, under a point of every canvas; nothing in the sky.</summary>
    public Vector3? ToGround(Vector2 canvas, float height = 0) => ToRay(Game.Service<Canvases>().ToWindow(canvas)).OnGround(height);

    /// <summary>As shares of the view, from its lower left corner; z is the distance ahead.</summary>
    public Vector3 ToViewport(Vector3 point)
    {
        var (left, top, width, height) = Pixels;
        var at = ToScreen(point);
        return new Vector3((at.X - left) / width, 1 - (at.Y - top) / height, at.Z);
    }

    /// <summary>The line of sight through a point of the window.</summary>
    public Ray ToRay(Vector2 screen)
    {
        var (left, top, width, height) = Pixels;
        Vector2 at = new((screen.X - left) / width * 2 - 1, 1 - (screen.Y - top) / height * 2);
        if (OrthographicSize > 0)
            return new Ray(Object.Position + Object.Right * (at.X * OrthographicSize * Aspect) + Object.Up * (at.Y * OrthographicSize), Object.Forward);
        var up = Rise;
        return new Ray(Object.Position, Vector3.Normalize(Object.Forward + Object.Right * (at.X * up * Aspect) + Object.Up * (at.Y * up)));
    }

    protected internal override void OnEnabled()
    {
        Game.Service<Cameras>().Add(this);
        Game.Service<Renderer>();
    }

    protected internal override void OnDisabled() => Game.Service<Cameras>().All.Remove(this);

    /// <summary>The part of the window or target that it fills, from the upper left corner.</summary>
    internal (int Left, int Top, int Width, int Height) Pixels
    {
        get
        {
            var host = Game.Current.Host;
            var (width, height) = Target is { } target ? (target.Width, target.Height) : (Math.Max(host.Width, 1), Math.Max(host.Height, 1));
            return ((int)(Viewport.Left * width), (int)((1 - Viewport.Bottom - Viewport.Height) * height),
                Math.Max(1, (int)(Viewport.Width * width)), Math.Max(1, (int)(Viewport.Height * height)));
        }
    }
}

/// <summary>A rectangle in shares of the whole, from the lower left corner.</summary>
public readonly record struct View(float Left, float Bottom, float Width, float Height)
{
    public static readonly View Whole = new(0, 0, 1, 1);
}

public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    public Vector3 At(float metres) => From + Direction * metres;

    /// <summary>Where it meets the ground at a height, if it does.</summary>
    public Vector3? OnGround(float height = 0) =>
        MathF.Abs(Direction.Y) > 1e-5f && (height - From.Y) / Direction.Y is var metres and > 0 ? At(metres) : null;
}

/// <summary>The enabled cameras, in the order in which they draw.</summary>
internal sealed class Cameras
{
    public List<Camera> All { get; } = [];

    public void Add(Camera camera)
    {
        All.Add(camera);
        Sort();
    }

    /// <summary>Few and mostly in order: cheap enough for every frame, and stable.</summary>
    public void Sort()
    {
        for (var i = 1; i < All.Count; i++)
            for (var j = i; j > 0 && All[j - 1].Order > All[j].Order; j--) (All[j], All[j - 1]) = (All[j - 1], All[j]);
    }
}
