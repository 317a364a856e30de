/*
 * Draws the two kinds of poster as extensions of the pen, so that widgets can share them without a
 * common base. Both clip to a rounded box, paint from back to front, lay a dark veil over
 * everything when locked, and restore the canvas at the end. They keep no state: all they need
 * comes with the call or from the pen's theme.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Drawings that several parts share.</summary>
public static class SceneryPen
{
    public static void Poster(this Pen pen, SKRect box, float radius, string landmark, Tone tone, float horizon = 0.72f,
        float size = 0.62f, bool locked = false)
    {
        var canvas = pen.Canvas;
        // Heights hang on the box's height, sizes on its width. A box of 300 by 400 at the top 0
        // has its ground at 288 and its sun at 204; the sun's disc of radius 108 reaches down to
        // 312, so the field must be painted after it to hide its foot.
        float ground = box.Top + box.Height * horizon, k = box.Width, sun = ground - k * 0.28f;
        canvas.Save();
        using var clip = Pen.Shape(b => b.AddRoundRect(box, radius, radius));
        canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        using (var paint = Pen.Down(box, tone.Base, tone.Light, Pen.Mix(tone.Light, SKColors.White, 0.55f))) canvas.DrawRect(box, paint);
        pen.Rings(box.MidX, sun, box.Height * 1.2f, k * 0.13f, SKColors.White.WithAlpha(34));
        using (var paint = Pen.Fill(Pen.Mix(pen.Theme[Role.Sun].Light, SKColors.White, 0.35f))) canvas.DrawCircle(box.MidX, sun, k * 0.36f, paint);
        using (var paint = Pen.Fill(pen.Theme[Role.Grass].Base))
        {
            canvas.DrawOval(Pen.Box(box.Left - k * 0.06f, ground - k * 0.06f, k * 1.12f, k * 0.3f), paint);
            canvas.DrawRect(new SKRect(box.Left, ground + k * 0.05f, box.Right, box.Bottom), paint);
        }
        using (var paint = Pen.Fill(pen.Theme[Role.Grass].Light))
            for (var i = 0; i < 6; i++) canvas.DrawRect(Pen.Box(box.Left, ground + k * (0.07f + i * 0.18f), k, k * 0.09f), paint);
        pen.Pin(landmark, box.MidX, ground - k * size * 0.34f, k * size, !locked, locked ? pen.Theme[Role.Slate] : null);
        // The veil has square corners; it relies on the clip for the round ones and so must come
        // before Restore.
        if (locked) pen.Plate(box, 0, pen.Ink.WithAlpha(150));
        canvas.Restore();
    }

    /// <summary>A ground over which one looks towards its town, and the crest of the tour that plays there.</summary>
    /// <param name="crest">How large it is.</param>
    /// <param name="at">How far down the crest hangs, as a share of the height.</param>
    public static void GroundPoster(this Pen pen, SKRect box, float radius, string ground, string landmark, Tone tone,
        float crest, float at, bool locked = false)
    {
        pen.Canvas.Save();
        using var clip = Pen.Shape(b => b.AddRoundRect(box, radius, radius));
        pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        pen.Plate(box, 0, tone.Base);
        // Without a ground the plain plate beneath stays as the backdrop.
        if (ground.Length > 0) pen.Cover($"poster_{ground}", box);
        var y = box.Top + box.Height * at;
        Drawings.Shield(pen, box.MidX, y, crest, tone, pen.Theme[Role.Sun]);
        pen.Pin(landmark, box.MidX, y - crest * 0.03f, crest * 0.54f, true);
        if (locked) pen.Plate(box, 0, pen.Ink.WithAlpha(140));
        pen.Canvas.Restore();
    }
}
