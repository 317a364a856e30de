using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

// Bars, arcs, lines and circles, made anew in every frame. Their edges fade out over a pixel.
public sealed partial class Brush
{
    private readonly Picture?[] discs = new Picture?[LargestDisc];

    public void Rectangle(SKRect box, SKColor colour) =>
        Quad(new(box.Left, box.Top), new(box.Left, box.Bottom), new(box.Right, box.Bottom), new(box.Right, box.Top), colour, colour, colour, colour);

    /// <summary>Pixels of a radius from which on a circle is drawn out of corners.</summary>
    private const int LargestDisc = 64;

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
        foreach (var end in (ReadOnlySpan<Vector2>)[Direction(from), Direction(from + sweep)])
            Circle(x + end.X * radius, y + end.Y * radius, thick / 2, colour);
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
        for (var i = 1; i + 1 < points.Length; i++)
            turn += (points[i].X - points[0].X) * (points[i + 1].Y - points[0].Y) - (points[i].Y - points[0].Y) * (points[i + 1].X - points[0].X);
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
    public void Triangle((Vector2 At, SKColor Colour) a, (Vector2 At, SKColor Colour) b, (Vector2 At, SKColor Colour) c) =>
        Quad(a.At, b.At, c.At, c.At, a.Colour, b.Colour, c.Colour, c.Colour);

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

    private static Vector2 Direction(float degrees) => new(MathF.Cos(float.DegreesToRadians(degrees)), MathF.Sin(float.DegreesToRadians(degrees)));
}
