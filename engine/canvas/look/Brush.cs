using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// Composes each frame: finished pictures, and the shapes that change all the time, such as bars and arcs.
/// Units are those of the widget that is drawn, from its upper left corner, y down, as for the pen.
/// </summary>
public sealed partial class Brush
{
    private readonly Stack<(float Left, float Top, float Right, float Bottom)> clips = new();
    private readonly Pictures pictures = Game.Service<PictureStore>().Pictures;
    private readonly Stack<SoftEdge> fades = new();
    private (float Left, float Top, float Right, float Bottom) clip;
    private SoftEdge fade;
    private Vector2 origin, right, down, units;
    private uint texture;
    private float white;
    private bool hasDrawnAhead;

    /// <summary>The ends of a list that goes on, in pixels along its way. All zero: nothing fades.</summary>
    private readonly record struct SoftEdge(bool IsVertical, float From, float To, float Start, float End)
    {
        public bool IsNone => Start + End <= 0;

        public float At(Vector2 pixel)
        {
            var along = IsVertical ? pixel.Y : pixel.X;
            return (Start > 0 ? Math.Clamp((along - From) / Start, 0, 1) : 1) * (End > 0 ? Math.Clamp((To - along) / End, 0, 1) : 1);
        }
    }

    internal Pictures Pictures => pictures;

    /// <summary>Pixels of the window for one canvas unit.</summary>
    public float PixelsPerUnit { get; private set; }

    /// <summary>Pixels for one unit of the widget that is drawn.</summary>
    public float Scale { get; private set; }

    public float Opacity { get; private set; }
    internal bool IsUpright => right.Y == 0 && down.X == 0 && right.X > 0 && down.Y > 0 && MathF.Abs(right.X - down.Y) < 1e-4f;

    internal void Begin(float pixelsPerUnit, Vector2 canvasUnits)
    {
        (PixelsPerUnit, units) = (pixelsPerUnit, canvasUnits);
        clip = (0, 0, canvasUnits.X * pixelsPerUnit, canvasUnits.Y * pixelsPerUnit);
        pictures.NextFrame(clip.Right * clip.Bottom);
        hasDrawnAhead = false;
        texture = 0;
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    internal void End()
    {
        Rlgl.SetTexture(0);
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
    }

    internal void Enter(Widget widget, float opacity, float drop)
    {
        var world = widget.World;
        var box = widget.DrawnBox;
        right = new Vector2(world.M11, -world.M12) * PixelsPerUnit;
        down = new Vector2(-world.M21, world.M22) * PixelsPerUnit;
        var corner = new Vector2(world.M11 * box.Min.X + world.M21 * box.Max.Y + world.M41, world.M12 * box.Min.X + world.M22 * box.Max.Y + world.M42);
        origin = new Vector2(corner.X, units.Y - corner.Y) * PixelsPerUnit;
        Scale = MathF.Sqrt(MathF.Abs(right.X * down.Y - right.Y * down.X));
        origin.Y += drop * Scale;
        Opacity = opacity;
    }

    internal Vector2 ToPixels(float x, float y) => origin + right * x + down * y;

    /// <summary>Keeps all that follows inside a widget's box; false when nothing of it would be seen.</summary>
    internal bool Clip(Widget widget)
    {
        var (size, room) = (widget.Actual, widget.ClipRoom);
        var (a, b) = (ToPixels(-room.X, -room.Y), ToPixels(size.X + room.X, size.Y + room.Y));
        var inner = (MathF.Max(clip.Left, MathF.Min(a.X, b.X)), MathF.Max(clip.Top, MathF.Min(a.Y, b.Y)), MathF.Min(clip.Right, MathF.Max(a.X, b.X)),
            MathF.Min(clip.Bottom, MathF.Max(a.Y, b.Y)));
        if (inner.Item3 - inner.Item1 < 1 || inner.Item4 - inner.Item2 < 1) return false;
        clips.Push(clip);
        clip = inner;
        fades.Push(fade);
        if (widget is ScrollView { SoftEnds: var ends })
            fade = ends.IsVertical ? new(true, a.Y, b.Y, ends.Start * Scale, ends.End * Scale) : new(false, a.X, b.X, ends.Start * Scale, ends.End * Scale);
        Scissor();
        return true;
    }

    internal void Unclip()
    {
        (clip, fade) = (clips.Pop(), fades.Pop());
        if (clips.Count > 0) Scissor();
        else { Raylib.EndScissorMode(); Rlgl.SetBlendMode(BlendMode.AlphaPremultiply); }
    }

    private void Scissor() => Raylib.BeginScissorMode((int)MathF.Round(clip.Left), (int)MathF.Round(clip.Top),
        (int)MathF.Round(clip.Right - clip.Left), (int)MathF.Round(clip.Bottom - clip.Top));

    /// <summary>Whether any of a box, with room around it, can be seen.</summary>
    internal bool Sees(float width, float height, float room)
    {
        Vector2 a = ToPixels(-room, -room), b = ToPixels(width + room, -room), c = ToPixels(-room, height + room), d = ToPixels(width + room, height + room);
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return max.X > clip.Left && max.Y > clip.Top && min.X < clip.Right && min.Y < clip.Bottom;
    }

    /// <summary>One picture a frame may be drawn before anybody sees it.</summary>
    internal bool TakesOneAhead()
    {
        if (hasDrawnAhead) return false;
        return hasDrawnAhead = true;
    }

    private void Use(uint which)
    {
        // The library's batch holds 8192 quads and empties itself between shapes.
        Rlgl.CheckRenderBatchLimit(4);
        Rlgl.SetTexture(which == 0 ? Rlgl.GetTextureIdDefault() : which);
        texture = which;
        Rlgl.Begin((int)DrawMode.Quads);
    }

    private static void Colour(SKColor colour, float opacity)
    {
        var alpha = colour.Alpha * opacity / 255f;
        Quick.Colour((byte)(colour.Red * alpha), (byte)(colour.Green * alpha), (byte)(colour.Blue * alpha), (byte)(255 * alpha));
    }

    private static void Corner(Vector2 at, float u, float v)
    {
        Quick.TexCoord(u, v);
        Quick.Vertex(at.X, at.Y);
    }
}
