using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// Composes each frame: finished pictures, and the shapes that change all the time, such as bars and arcs.
/// Units are those of the widget that is drawn, from its upper left corner, y down, as for the pen.
/// </summary>
public sealed class Brush
{
    private readonly Stack<(float Left, float Top, float Right, float Bottom)> clips = new();
    private readonly Pictures pictures = Game.Service<PictureStore>().Pictures;
    private readonly Stack<SoftEdge> fades = new();
    private (float Left, float Top, float Right, float Bottom) clip;
    private SoftEdge fade;
    private Vector2 origin, right, down, units;
    private uint texture;
    private float white;
    private int quads;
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
        var inner = (MathF.Max(clip.Left, MathF.Min(a.X, b.X)), MathF.Max(clip.Top, MathF.Min(a.Y, b.Y)), MathF.Min(clip.Right, MathF.Max(a.X, b.X)), MathF.Min(clip.Bottom, MathF.Max(a.Y, b.Y)));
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

    private void Scissor() => Raylib.BeginScissorMode((int)MathF.Round(clip.Left), (int)MathF.Round(clip.Top), (int)MathF.Round(clip.Right - clip.Left), (int)MathF.Round(clip.Bottom - clip.Top));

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

    internal void Draw(Picture picture, SKColor tint, SKRect? part = null, float aside = 0)
    {
        picture.LastDrawn = pictures.Frame;
        if (picture.Texture == 0) return;
        // Where nothing is turned or grown, each pixel of the picture falls on one of the window.
        var (corner, x, y) = (origin, right / picture.Scale, down / picture.Scale);
        if (IsUpright && MathF.Abs(right.X / picture.Scale - 1) < 0.004f)
            (corner, x, y) = (new Vector2(MathF.Round(origin.X), MathF.Round(origin.Y)), Vector2.UnitX, Vector2.UnitY);
        corner += right * aside;
        float left = picture.OffsetX, top = picture.OffsetY, end = left + picture.Width, foot = top + picture.Height;
        if (part is { } box)
        {
            (left, top) = (MathF.Max(left, box.Left * picture.Scale), MathF.Max(top, box.Top * picture.Scale));
            (end, foot) = (MathF.Min(end, box.Right * picture.Scale), MathF.Min(foot, box.Bottom * picture.Scale));
            if (end <= left || foot <= top) return;
        }
        var u = 1f / picture.PageWidth;
        var v = 1f / picture.PageHeight;
        float u0 = (picture.X + left - picture.OffsetX) * u, u1 = (picture.X + end - picture.OffsetX) * u;
        float v0 = (picture.Y + top - picture.OffsetY) * v, v1 = (picture.Y + foot - picture.OffsetY) * v;
        white = picture.Page is null ? 0 : 2f / picture.PageWidth;
        if (fade.IsNone)
        {
            Use(picture.Texture);
            Colour(tint, Opacity);
            Corner(corner + x * left + y * top, u0, v0);
            Corner(corner + x * left + y * foot, u0, v1);
            Corner(corner + x * end + y * foot, u1, v1);
            Corner(corner + x * end + y * top, u1, v0);
            Rlgl.End();
            return;
        }
        // In strips, so that each begins and ends where the fading does.
        var (first, last) = fade.IsVertical ? (corner.Y + y.Y * top, corner.Y + y.Y * foot) : (corner.X + x.X * left, corner.X + x.X * end);
        if (last <= first)
        {
            // It is turned: small things, such as the hand of a clock, fade as a whole.
            Strip(0, 1);
            return;
        }
        ReadOnlySpan<float> cuts = [Share(fade.From), Share(fade.From + fade.Start), Share(fade.To - fade.End), Share(fade.To)];
        for (var i = 0; i < 3; i++)
            if (cuts[i + 1] > cuts[i]) Strip(cuts[i], cuts[i + 1]);

        float Share(float at) => Math.Clamp((at - first) / (last - first), 0, 1);

        void Strip(float from, float to)
        {
            var (l, e, t, f) = fade.IsVertical ? (left, end, top + (foot - top) * from, top + (foot - top) * to) : (left + (end - left) * from, left + (end - left) * to, top, foot);
            var (ul, ue, vt, vf) = (u0 + (u1 - u0) * (l - left) / (end - left), u0 + (u1 - u0) * (e - left) / (end - left), v0 + (v1 - v0) * (t - top) / (foot - top), v0 + (v1 - v0) * (f - top) / (foot - top));
            Use(picture.Texture);
            Soft(corner + x * l + y * t, ul, vt);
            Soft(corner + x * l + y * f, ul, vf);
            Soft(corner + x * e + y * f, ue, vf);
            Soft(corner + x * e + y * t, ue, vt);
            Rlgl.End();
        }

        void Soft(Vector2 at, float u, float v)
        {
            Colour(tint, Opacity * fade.At(at));
            Corner(at, u, v);
        }
    }

    /// <summary>A texture of the 3D renderer or a photograph, over a box with round corners.</summary>
    /// <param name="rightOpacity">It fades to this towards its right edge.</param>
    public void Texture(Texture2D from, SKRect box, SKRect part, float radius = 0, bool premultiplied = false, float rightOpacity = 1)
    {
        var blend = premultiplied ? BlendMode.AlphaPremultiply : BlendMode.Alpha;
        if (!premultiplied) { Rlgl.DrawRenderBatchActive(); Rlgl.SetBlendMode(blend); }
        Use(from.Id);
        white = 0;
        Span<Vector2> outline = stackalloc Vector2[radius > 0 ? 4 * (CornerSteps + 1) : 4];
        Outline(box, radius, outline);
        void At(Vector2 point)
        {
            var across = (point.X - box.Left) / box.Width;
            var alpha = (byte)(255 * Opacity * (1 + (rightOpacity - 1) * across));
            var light = premultiplied ? alpha : (byte)255;
            Rlgl.Color4ub(light, light, light, alpha);
            Corner(ToPixels(point.X, point.Y), (part.Left + across * part.Width) / from.Width, (part.Top + (point.Y - box.Top) / box.Height * part.Height) / from.Height);
        }
        for (var i = 1; i + 1 < outline.Length; i += 2)
        {
            At(outline[0]);
            At(outline[i]);
            At(outline[i + 1]);
            At(outline[Math.Min(i + 2, outline.Length - 1)]);
        }
        Rlgl.End();
        if (!premultiplied) { Rlgl.DrawRenderBatchActive(); Rlgl.SetBlendMode(BlendMode.AlphaPremultiply); }
    }

    public void Rectangle(SKRect box, SKColor colour) => Quad(new(box.Left, box.Top), new(box.Left, box.Bottom), new(box.Right, box.Bottom), new(box.Right, box.Top), colour, colour, colour, colour);

    /// <summary>Pixels of a radius from which on a circle is drawn out of corners.</summary>
    private const int LargestDisc = 64;

    private readonly Picture?[] discs = new Picture?[LargestDisc];

    /// <summary>One shape with a picture of a disc in it: out of corners it would take thirty, and a map has dozens of circles.</summary>
    public void Circle(float x, float y, float radius, SKColor colour)
    {
        var pixels = (int)MathF.Ceiling(radius * Scale);
        if (pixels is < 1 or >= LargestDisc)
        {
            Arc(x, y, radius / 2, radius, 0, 360, colour, flat: true);
            return;
        }
        if (discs[pixels] is not { IsAlive: true } disc) discs[pixels] = disc = pictures.Paint(2 * pixels, 2 * pixels, 1, 1, PaintDisc, null);
        disc.LastDrawn = pictures.Frame;
        if (disc.Texture == 0) return;
        var unit = radius / pixels;
        float left = x - radius + disc.OffsetX * unit, top = y - radius + disc.OffsetY * unit, end = left + disc.Width * unit, foot = top + disc.Height * unit;
        float u0 = (float)disc.X / disc.PageWidth, u1 = (float)(disc.X + disc.Width) / disc.PageWidth;
        float v0 = (float)disc.Y / disc.PageHeight, v1 = (float)(disc.Y + disc.Height) / disc.PageHeight;
        white = disc.Page is null ? 0 : 2f / disc.PageWidth;
        Use(disc.Texture);
        At(left, top, u0, v0);
        At(left, foot, u0, v1);
        At(end, foot, u1, v1);
        At(end, top, u1, v0);
        Rlgl.End();

        void At(float atX, float atY, float u, float v)
        {
            var at = ToPixels(atX, atY);
            Colour(colour, fade.IsNone ? Opacity : Opacity * fade.At(at));
            Corner(at, u, v);
        }
    }

    private static void PaintDisc(Pen pen, SKRect box)
    {
        using var white = Pen.Fill(SKColors.White);
        pen.Canvas.DrawOval(box, white);
    }

    /// <summary>Part of a ring. Degrees run with the clock from the right.</summary>
    public void Arc(float x, float y, float radius, float thick, float from, float sweep, SKColor colour, bool flat = false)
    {
        if (MathF.Abs(sweep) < 0.01f) return;
        var steps = Math.Clamp((int)(MathF.Abs(sweep) / 360 * MathF.Sqrt(MathF.Max(radius * Scale, 4)) * 9), 2, 160);
        var soft = 0.75f / MathF.Max(Scale, 0.01f);
        float inner = radius - thick / 2, outer = radius + thick / 2;
        var clear = colour.WithAlpha(0);
        var before = Direction(from);
        for (var i = 1; i <= steps; i++)
        {
            var now = Direction(from + sweep * i / steps);
            Band(inner, outer, colour, colour);
            Band(outer, outer + soft, colour, clear);
            if (inner > soft) Band(inner - soft, inner, clear, colour);
            before = now;

            void Band(float near, float far, SKColor nearColour, SKColor farColour) =>
                Quad(Ring(before, near), Ring(now, near), Ring(now, far), Ring(before, far), nearColour, nearColour, farColour, farColour);
            Vector2 Ring(Vector2 way, float distance) => new(x + way.X * MathF.Max(distance, 0), y + way.Y * MathF.Max(distance, 0));
        }
        if (flat || MathF.Abs(sweep) >= 360) return;
        foreach (var end in (ReadOnlySpan<Vector2>)[Direction(from), Direction(from + sweep)]) Circle(x + end.X * radius, y + end.Y * radius, thick / 2, colour);
    }

    /// <summary>A line through points, with round ends. It covers no place twice, so that it may let through what lies behind.</summary>
    /// <param name="round">Rounds the corners too; only for colours that let nothing through.</param>
    public void Line(ReadOnlySpan<Vector2> points, float width, SKColor colour, bool round = false)
    {
        if (points.Length < 2) return;
        if (round)
        {
            for (var i = 1; i < points.Length; i++)
            {
                Line([points[i - 1], points[i]], width, colour);
                Circle(points[i].X, points[i].Y, width / 2, colour);
            }
            return;
        }
        var isClosed = points.Length > 3 && points[0] == points[^1];
        var (half, soft, clear) = (width / 2, 0.75f / MathF.Max(Scale, 0.01f), colour.WithAlpha(0));
        var before = Side(points, 0, isClosed);
        for (var i = 1; i < points.Length; i++)
        {
            var now = Side(points, i, isClosed);
            var (a, b) = (points[i - 1], points[i]);
            Quad(a - before * half, a + before * half, b + now * half, b - now * half, colour, colour, colour, colour);
            Quad(a + before * half, a + before * (half + soft), b + now * (half + soft), b + now * half, colour, clear, clear, colour);
            Quad(a - before * half, a - before * (half + soft), b - now * (half + soft), b - now * half, colour, clear, clear, colour);
            before = now;
        }
        if (isClosed || width * Scale < 3) return;
        Cap(points[0], points[0] - points[1]);
        Cap(points[^1], points[^1] - points[^2]);

        void Cap(Vector2 at, Vector2 way) =>
            Arc(at.X, at.Y, half / 2, half, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - 90, 180, colour, flat: true);
    }

    /// <summary>Stitches along points.</summary>
    public void Dashes(ReadOnlySpan<Vector2> points, float width, float dash, float gap, SKColor colour, float shift = 0)
    {
        var at = -(shift % (dash + gap));
        for (var i = 1; i < points.Length; i++)
        {
            var way = points[i] - points[i - 1];
            var length = way.Length();
            if (length < 0.001f) continue;
            way /= length;
            // A stitch ends where the line turns; what would be left of it is too short to be seen as one.
            for (; at < length; at += dash + gap)
                if (MathF.Min(at + dash, length) - MathF.Max(at, 0) > dash * 0.3f)
                    Line([points[i - 1] + way * MathF.Max(at, 0), points[i - 1] + way * MathF.Min(at + dash, length)], width, colour);
            at -= length;
        }
    }

    /// <summary>A filled shape without dents.</summary>
    public void Shape(ReadOnlySpan<Vector2> points, SKColor colour)
    {
        for (var i = 1; i + 1 < points.Length; i++) Quad(points[0], points[i], points[i + 1], points[0], colour, colour, colour, colour);
        // Soft edges, on the side that lies outside.
        var turn = 0f;
        for (var i = 1; i + 1 < points.Length; i++) turn += (points[i].X - points[0].X) * (points[i + 1].Y - points[0].Y) - (points[i].Y - points[0].Y) * (points[i + 1].X - points[0].X);
        var (soft, clear) = ((turn > 0 ? 0.75f : -0.75f) / MathF.Max(Scale, 0.01f), colour.WithAlpha(0));
        for (var i = 0; i < points.Length; i++)
        {
            var (a, b) = (points[i], points[(i + 1) % points.Length]);
            var way = b - a;
            if (way.LengthSquared() < 1e-6f) continue;
            var outside = Vector2.Normalize(new Vector2(way.Y, -way.X)) * soft;
            Quad(a, b, b + outside, a + outside, colour, colour, clear, clear);
        }
    }

    /// <summary>Across the line at a point; where it turns, half way between its parts and as much longer as the corner is sharp.</summary>
    private static Vector2 Side(ReadOnlySpan<Vector2> points, int i, bool isClosed)
    {
        var last = points.Length - 1;
        var before = i > 0 ? points[i] - points[i - 1] : isClosed ? points[0] - points[last - 1] : points[1] - points[0];
        var after = i < last ? points[i + 1] - points[i] : isClosed ? points[1] - points[0] : before;
        if (before.LengthSquared() < 1e-8f) before = after;
        if (after.LengthSquared() < 1e-8f) after = before;
        if (before.LengthSquared() < 1e-8f) return Vector2.Zero;
        var (a, b) = (Vector2.Normalize(new Vector2(-before.Y, before.X)), Vector2.Normalize(new Vector2(-after.Y, after.X)));
        var middle = a + b;
        if (middle.LengthSquared() < 0.05f) return a;
        middle = Vector2.Normalize(middle);
        return middle / MathF.Max(Vector2.Dot(middle, a), 0.5f);
    }

    /// <summary>Three corners, each with its colour.</summary>
    public void Triangle((Vector2 At, SKColor Colour) a, (Vector2 At, SKColor Colour) b, (Vector2 At, SKColor Colour) c) => Quad(a.At, b.At, c.At, c.At, a.Colour, b.Colour, c.Colour, c.Colour);

    /// <summary>A box that a shader of its own fills, out of a picture that it reads.</summary>
    /// <param name="prepare">Hands the shader its values.</param>
    public void Shade(Shader shader, Texture2D from, SKRect box, SKColor colour, Action prepare)
    {
        // What was drawn before belongs to the usual one.
        Rlgl.DrawRenderBatchActive();
        Raylib.BeginShaderMode(shader);
        prepare();
        Use(from.Id);
        white = 0;
        Colour(colour, Opacity);
        Corner(ToPixels(box.Left, box.Top), 0, 0);
        Corner(ToPixels(box.Left, box.Bottom), 0, 1);
        Corner(ToPixels(box.Right, box.Bottom), 1, 1);
        Corner(ToPixels(box.Right, box.Top), 1, 0);
        Rlgl.End();
        Raylib.EndShaderMode();
    }

    private void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, SKColor ca, SKColor cb, SKColor cc, SKColor cd)
    {
        // Plain colour lies in the corner of every page; on other textures there is none.
        if (white == 0) { Use(0); }
        else Use(texture);
        Plain(a, ca);
        Plain(b, cb);
        Plain(c, cc);
        Plain(d, cd);
        Rlgl.End();
    }

    private void Plain(Vector2 point, SKColor colour)
    {
        var at = ToPixels(point.X, point.Y);
        Colour(colour, fade.IsNone ? Opacity : Opacity * fade.At(at));
        Corner(at, white, white);
    }

    private void Use(uint which)
    {
        // The library's batch holds 8192 quads and empties itself between shapes.
        Rlgl.CheckRenderBatchLimit(4);
        Rlgl.SetTexture(which == 0 ? Rlgl.GetTextureIdDefault() : which);
        texture = which;
        quads++;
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

    private static Vector2 Direction(float degrees) => new(MathF.Cos(float.DegreesToRadians(degrees)), MathF.Sin(float.DegreesToRadians(degrees)));

    private const int CornerSteps = 6;

    private static void Outline(SKRect box, float radius, Span<Vector2> points)
    {
        radius = MathF.Max(radius, 0);
        var steps = points.Length / 4;
        ReadOnlySpan<Vector2> middles =
        [
            new(box.Left + radius, box.Top + radius), new(box.Left + radius, box.Bottom - radius),
            new(box.Right - radius, box.Bottom - radius), new(box.Right - radius, box.Top + radius),
        ];
        for (var i = 0; i < points.Length; i++)
            points[i] = middles[i / steps] + (radius > 0 ? Direction(270 - i / steps * 90 - i % steps * 90f / CornerSteps) * radius : Vector2.Zero);
    }
}

/// <summary>The three calls that come four times for every shape. They only store numbers, so the runtime need not prepare for a long absence.</summary>
internal static class Quick
{
    [DllImport("raylib", EntryPoint = "rlTexCoord2f"), SuppressGCTransition]
    public static extern void TexCoord(float u, float v);

    [DllImport("raylib", EntryPoint = "rlVertex2f"), SuppressGCTransition]
    public static extern void Vertex(float x, float y);

    [DllImport("raylib", EntryPoint = "rlColor4ub"), SuppressGCTransition]
    public static extern void Colour(byte r, byte g, byte b, byte a);
}

/// <summary>Keeps the pictures of one game and frees them with it.</summary>
internal sealed class PictureStore : IDisposable
{
    private Pictures? pictures;

    /// <summary>Made by the first one that draws: without a window there are none.</summary>
    public Pictures Pictures => pictures ??= new Pictures();

    public Pictures? Made => pictures;
    public void Dispose() => pictures?.Dispose();
}
