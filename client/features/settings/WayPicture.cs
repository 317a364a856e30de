/*
 * Draws the little pictures from a table that maps the name of a way to a method with its strokes.
 * Paint moves and scales the canvas first, so each entry works in small units around the point it
 * is given, which is the origin. The entries share helpers for strokes, arrows, dots, rings, arcs,
 * caps, sticks and columns, and what is drawn later covers what came before. Y grows downwards, so
 * a minus lifts a thing up.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What the hand does in each way to bat and to bowl, as a little picture: one sees it before one has tried it.</summary>
internal static class WayPicture
{
    /// <summary>
    /// Counted in the picture's own units, so it grows with the canvas: at a scale of 1.8 a stroke
    /// is 9 wide.
    /// </summary>
    private const float Thick = 5;

    /// <summary>
    /// The keys must equal the names that callers pass to Paint, capitals and spaces included: a
    /// name without an entry throws there.
    /// </summary>
    private static readonly Dictionary<string, Action<Pen, SKPoint>> Pictures = new()
    {
        ["SCOPE"] = static (pen, at) =>
        {
            pen.Pin("ball", at.X, at.Y, 34);
            Circle(pen, at, 27, SKColors.White);
            // Four ticks, one to each side: (1, 0) gives a line from 24 to 34 right of the middle,
            // which crosses the ring of radius 27.
            foreach (var (x, y) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
                Stroke(pen, SKColors.White, new(at.X + 24 * x, at.Y + 24 * y), new(at.X + 34 * x, at.Y + 34 * y));
        },
        ["DRAG"] = static (pen, at) =>
        {
            Dot(pen, new(at.X - 26, at.Y + 18), 10, Sun(pen));
            Arrow(pen, SKColors.White, new(at.X - 14, at.Y + 10), new(at.X + 28, at.Y - 20));
        },
        ["KEYS"] = static (pen, at) => { Cap(pen, "A", at.X - 21, at.Y); Cap(pen, "D", at.X + 21, at.Y); },
        ["TWO STICKS"] = static (pen, at) => { Stick(pen, new(at.X - 22, at.Y), 7, 8); pen.Pin("sight", at.X + 22, at.Y, 40); },
        ["BAND"] = static (pen, at) =>
        {
            // Three points make two lines, a V with its tip at 16 below the middle. The ball comes
            // after it and so lies on top of the band.
            Stroke(pen, Sun(pen), new(at.X - 34, at.Y - 24), new(at.X, at.Y + 16), new(at.X + 34, at.Y - 24));
            pen.Pin("ball", at.X, at.Y + 14, 36);
        },
        ["BARS"] = static (pen, at) => { Column(pen, at.X - 16, at.Y, 0.75f); Column(pen, at.X + 16, at.Y, 0.4f); },
        ["COLUMN"] = static (pen, at) => { Column(pen, at.X - 20, at.Y, 0.6f);
            Arrow(pen, SKColors.White, new(at.X + 18, at.Y + 24), new(at.X + 18, at.Y - 24)); },
        ["SWIPE"] = static (pen, at) =>
        {
            // The pitch is 28 wide at the top and 60 at the bottom, so it seems to run away from
            // the viewer. Path and paint are disposed as soon as it is drawn.
            using (var pitch =
                Pen.Shape(path => path.AddPoly([new(at.X - 14, at.Y - 30), new(at.X + 14, at.Y - 30), new(at.X + 30, at.Y + 30), new(at.X - 30, at.Y + 30)])))
            using (var straw = Pen.Fill(pen.Theme[Role.Wood].Light)) pen.Canvas.DrawPath(pitch, straw);
            Arrow(pen, pen.Ink, new(at.X, at.Y + 24), new(at.X, at.Y - 22));
        },
        ["POINTER"] = static (pen, at) =>
        {
            // The first arc runs from 180 to 290 degrees and the next from 290 to 360: together
            // they are the upper half of a ring. The needle starts at its centre, 22 below the
            // middle, and points into the second arc.
            Arc(pen, at, 180, 110, pen.Theme[Role.Danger].Base);
            Arc(pen, at, 290, 70, pen.Theme[Role.Gain].Base);
            Stroke(pen, SKColors.White, new(at.X, at.Y + 22), new(at.X + 18, at.Y - 6));
            Dot(pen, new(at.X, at.Y + 22), 7, SKColors.White);
        },
        ["ZONES"] = static (pen, at) =>
        {
            // Plates 20 wide begin 22 apart, which leaves gaps of 2. The middle one spans -10 to
            // 10, so the arrow at 0 points at its centre.
            foreach (var (x, role) in new[] { (-32, Role.Danger), (-10, Role.Gain), (12, Role.Sun) })
                pen.Plate(Pen.Box(at.X + x, at.Y, 20, 24), 4, pen.Theme[role].Base);
            Arrow(pen, SKColors.White, new(at.X, at.Y - 28), new(at.X, at.Y - 6));
        },
        ["SLIDER"] = static (pen, at) =>
        {
            pen.Plate(Pen.Box(at.X - 38, at.Y - 5, 76, 10), 5, SKColors.White);
            // This zone covers -12 to 12 of a track from -38 to 38. The ball at -22 has its middle
            // outside it, still on the way.
            pen.Plate(Pen.Box(at.X - 12, at.Y - 8, 24, 16), 5, pen.Theme[Role.Gain].Base);
            pen.Pin("ball", at.X - 22, at.Y, 32);
        },
    };

    /// <summary>As large as one likes: 1 fits into a line of text.</summary>
    public static void Paint(Pen pen, string way, float x, float y, float scale)
    {
        // Save and Restore belong together: without them, whatever the caller draws next would be
        // shifted and enlarged as well.
        pen.Canvas.Save();
        // Moved before it is scaled, so x and y stay in the caller's units. At scale 1.8 a point
        // 10 right of the middle lands at x + 18.
        pen.Canvas.Translate(x, y);
        pen.Canvas.Scale(scale);
        Pictures[way](pen, default);
        pen.Canvas.Restore();
    }

    private static SKColor Sun(Pen pen) => pen.Theme[Role.Sun].Base;

    private static void Stroke(Pen pen, SKColor colour, params ReadOnlySpan<SKPoint> points)
    {
        using var line = Pen.Line(colour, Thick);
        // Each point is joined to the one before it, so fewer than two points draw nothing.
        for (var i = 1; i < points.Length; i++) pen.Canvas.DrawLine(points[i - 1], points[i], line);
    }

    private static void Arrow(Pen pen, SKColor colour, SKPoint from, SKPoint to)
    {
        var way = to - from;
        // The direction, cut to a length of 13. Both points must differ, because their distance is
        // the divisor. For an arrow from (0, 24) to (0, -22) this is (0, -13), and the barbs start
        // at (13, -9) and (-13, -9), halfway between backwards and sideways.
        var (x, y) = (way.X / way.Length * 13, way.Y / way.Length * 13);
        Stroke(pen, colour, from, to);
        Stroke(pen, colour, new(to.X - x - y, to.Y - y + x), to, new(to.X - x + y, to.Y - y - x));
    }

    private static void Dot(Pen pen, SKPoint at, float radius, SKColor colour)
    {
        using var fill = Pen.Fill(colour);
        pen.Canvas.DrawCircle(at, radius, fill);
    }

    private static void Circle(Pen pen, SKPoint at, float radius, SKColor colour)
    {
        using var line = Pen.Line(colour, Thick);
        pen.Canvas.DrawCircle(at, radius, line);
    }

    private static void Arc(Pen pen, SKPoint at, float from, float sweep, SKColor colour)
    {
        using var line = Pen.Line(colour, 10);
        // Flat ends let two arcs meet at one angle without either reaching over the other.
        line.StrokeCap = SKStrokeCap.Butt;
        // The box starts 10 above the point and is 64 high, so the centre of the arc lies 22 below
        // it.
        pen.Canvas.DrawArc(Pen.Box(at.X - 32, at.Y - 10, 64, 64), from, sweep, false, line);
    }

    private static void Cap(Pen pen, string letter, float x, float y)
    {
        pen.Plate(Pen.Box(x - 18, y - 18, 36, 36), 8, SKColors.White);
        pen.Text(letter, x, y, Style.Label, pen.Ink, Align.Centre);
    }

    private static void Stick(Pen pen, SKPoint at, float right, float down)
    {
        Circle(pen, at, 17, SKColors.White);
        Dot(pen, new(at.X + right, at.Y + down), 9, Sun(pen));
    }

    /// <summary>It fills from below, and turns red at the top.</summary>
    private static void Column(Pen pen, float x, float y, float full)
    {
        pen.Plate(Pen.Box(x - 9, y - 30, 18, 60), 6, SKColors.White);
        pen.Plate(Pen.Box(x - 9, y - 30, 18, 14), 6, pen.Theme[Role.Danger].Base);
        // Full runs from 0 to 1 and is measured up from the bottom: 0.75 gives 33, from y - 3 to y
        // + 30. Even 1 gives just 44 of the 60, which leaves a gap of 2 below the red top of 14.
        pen.Plate(Pen.Box(x - 9, y + 30 - 44 * full, 18, 44 * full), 6, pen.Theme[Role.Gain].Base);
    }
}
