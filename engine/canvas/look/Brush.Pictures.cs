/*
 * Sends textured boxes to raylib's batch: packed pictures, textures with round corners, and boxes
 * that a shader fills. Each way works out window pixels and texture coordinates, calls Use, sends
 * its corners and closes with Rlgl.End. They share the field white, the place of plain colour in
 * the texture in use, which Quad reads for the next plain shape; 0 says that there is none. A
 * change of texture therefore needs its own white.
 */
using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

// Pictures and textures, whole or in part, and what a shader makes of them.
public sealed partial class Brush
{
    internal void Draw(Picture picture, SKColor tint, SKRect? part = null, float aside = 0)
    {
        // Marked even when there is no texture and nothing gets drawn, so the picture still counts
        // as wanted in this frame.
        picture.LastDrawn = pictures.Frame;
        if (picture.Texture == 0) return;
        // Where nothing is turned or grown, each pixel of the picture falls on one of the window.
        var (corner, x, y) = (origin, right / picture.Scale, down / picture.Scale);
        // Within 0.4 percent counts as equal: at a picture scale of 2, a right.X of 2.005 snaps to
        // whole pixels and 2.01 does not.
        if (IsUpright && MathF.Abs(right.X / picture.Scale - 1) < 0.004f)
            (corner, x, y) = (new Vector2(MathF.Round(origin.X), MathF.Round(origin.Y)), Vector2.UnitX, Vector2.UnitY);
        // In units of the widget, not of the picture, and added after the rounding.
        corner += right * aside;
        // These count in pixels of the whole drawing, of which the page holds only the piece from
        // the offset on. With an offset of 4, a width of 100 and a scale of 2, a part from 0 to 30
        // leaves 4 to 60.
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
        // For a fade from 100 to 300 with 20 at each end, a picture from 90 to 200 is cut at 0.09,
        // 0.27, 1 and 1: two strips are drawn, the third is empty, and what lies before 100 is
        // left out.
        ReadOnlySpan<float> cuts = [Share(fade.From), Share(fade.From + fade.Start), Share(fade.To - fade.End), Share(fade.To)];
        for (var i = 0; i < 3; i++)
            if (cuts[i + 1] > cuts[i]) Strip(cuts[i], cuts[i + 1]);

        float Share(float at) => Math.Clamp((at - first) / (last - first), 0, 1);

        void Strip(float from, float to)
        {
            var (l, e, t, f) = fade.IsVertical ? (left, end, top + (foot - top) * from, top + (foot - top) * to)
                : (left + (end - left) * from, left + (end - left) * to, top, foot);
            var (ul, ue, vt, vf) = (u0 + (u1 - u0) * (l - left) / (end - left), u0 + (u1 - u0) * (e - left) / (end - left),
                v0 + (v1 - v0) * (t - top) / (foot - top), v0 + (v1 - v0) * (f - top) / (foot - top));
            Use(picture.Texture);
            Soft(corner + x * l + y * t, ul, vt);
            Soft(corner + x * l + y * f, ul, vf);
            Soft(corner + x * e + y * f, ue, vf);
            Soft(corner + x * e + y * t, ue, vt);
            Rlgl.End();
        }

        // The fade is read at corners only and blended between them, which is right only while it
        // runs evenly across a strip.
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
        // What is queued would otherwise be drawn with the new blending, so it goes out first; the
        // same holds for the way back below.
        if (!premultiplied) { Rlgl.DrawRenderBatchActive(); Rlgl.SetBlendMode(blend); }
        Use(from.Id);
        white = 0;
        Span<Vector2> outline = stackalloc Vector2[radius > 0 ? 4 * (CornerSteps + 1) : 4];
        Outline(box, radius, outline);
        void At(Vector2 point)
        {
            var across = (point.X - box.Left) / box.Width;
            // Opacity falls evenly across the box: with a rightOpacity of 0.2 the middle gets 0.6.
            // Premultiplied colours must sink by the same factor, hence light.
            var alpha = (byte)(255 * Opacity * (1 + (rightOpacity - 1) * across));
            var light = premultiplied ? alpha : (byte)255;
            Rlgl.Color4ub(light, light, light, alpha);
            Corner(ToPixels(point.X, point.Y), (part.Left + across * part.Width) / from.Width,
                (part.Top + (point.Y - box.Top) / box.Height * part.Height) / from.Height);
        }
        // A fan around the first point, two triangles to each quad: 4 points make one quad, 28
        // make 13.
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

    /// <summary>A box that a shader of its own fills, out of a picture that it reads.</summary>
    /// <param name="prepare">Hands the shader its values.</param>
    public void Shade(Shader shader, Texture2D from, SKRect box, SKColor colour, Action prepare)
    {
        // What was drawn before belongs to the usual one.
        Rlgl.DrawRenderBatchActive();
        Raylib.BeginShaderMode(shader);
        // Must come before EndShaderMode, where the queued box goes through the shader; values set
        // later would miss it.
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

    private const int CornerSteps = 6;

    /// <summary>
    /// Runs from the top of the upper left corner down the left side and round by the bottom.
    /// Points must hold 4 entries without a radius, or CornerSteps + 1 for each corner with one.
    /// Entry 9 of 28 is the third point of the lower left corner, at 270 - 90 - 30 = 150 degrees.
    /// </summary>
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
