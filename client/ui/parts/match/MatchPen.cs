/*
 * Adds two drawing helpers for the match: one bakes rounded corners into a polygon's path, the
 * other paints a ball of the over as a round chip whose colour and lettering follow from its text.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public static class MatchPen
{
    /// <summary>
    /// The corner effect is applied to the sharp outline and baked into a new path, which the
    /// caller owns and must dispose.
    /// </summary>
    public static SKPath Rounded(float corner, params SKPoint[] points)
    {
        using var sharp = Pen.Shape(b => b.AddPoly(points));
        using var paint = new SKPaint { PathEffect = SKPathEffect.CreateCorner(corner), Style = SKPaintStyle.Fill };
        return paint.GetFillPath(sharp)!;
    }

    /// <summary>One ball of the over: runs, 4 and 6, WD and NB, W, or still to come.</summary>
    public static void BallChip(this Pen pen, float x, float y, string? ball, float size = 46)
    {
        // The length test keeps a lone "W" out of the extras, and null fails it too, so "WD" and
        // "NB2" pass.
        var isExtra = ball?.Length >= 2 && ball[0] is 'W' or 'N';
        var tone = pen.Theme[ball switch { null => Role.Ink, "4" or "6" => Role.Sun, "W" => Role.Cherry, _ when isExtra => Role.Violet, _ => Role.Paper }];
        // Letter sizes are set for a chip of 46, so a size of 69 scales them by 1.5.
        var (box, large) = (Pen.Box(x - size / 2, y - size / 2, size, size), size / 46);
        pen.Plate(box, size / 2, ball is null ? pen.Ink.WithAlpha(110) : pen.Ink);
        box.Inflate(-3, -3);
        if (ball is null) { pen.Ring(box, size / 2, SKColors.White.WithAlpha(70), 2); return; }
        using (var paint = Pen.Face(box, tone)) pen.Canvas.DrawOval(box, paint);
        if (isExtra && ball.Length > 2)
        {
            // What it was, and all the runs that it gave.
            pen.Text(ball[..2], x, y - 8, Style.Tag, tone.On, Align.Centre, size - 14, large * 17);
            pen.Text(ball[2..], x, y + 9, Style.Tag, tone.On, Align.Centre, size - 14, large * 20);
        }
        else pen.Text(ball, x, y, Style.Tag, tone.On, Align.Centre, size - 10, large * (ball.Length > 1 ? 22 : 27));
    }
}
