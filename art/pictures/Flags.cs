/*
 * Draws small flags with rounded corners from a table that maps a country code to a drawing
 * action. Add registers a recipe for each entry; when it runs, Make prepares the border, the clip
 * and the origin, calls the action, and lays a shine over the result. The actions build flags from
 * the helpers below, where Rows, Columns and Cross lay the ground and the rest go on top. They
 * paint in a field of 144 by 96 and may run over its edge, since the clip cuts them off.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Pictures;

/// <summary>Flags of the countries that legends come from, as simple as a sticker: stripes, and something on them.</summary>
internal static class Flags
{
    /// <summary>
    /// The field without its border; the image is 5 larger on each side, 154 by 106. Many numbers
    /// in the table are halves of these, 72 and 48, and do not follow if these change.
    /// </summary>
    private const float Wide = 144, High = 96, Border = 5;
    /// <summary>
    /// Hexadecimal red, green and blue, read by SKColor.Parse when a shape is painted.
    /// </summary>
    private const string Red = "D8262F", Green = "138A45", Blue = "1F4FA3", Navy = "14306B", Sky = "6CB6EA", Yellow = "FFC926",
        Orange = "FF8A1E", White = "FFFFFF", Black = "1B1B22";

    /// <summary>
    /// The key goes into the file name. Within an entry later shapes cover earlier ones, so the
    /// ground comes first. In "hr" the part i / 4 shifts the chequers by one from row to row: field
    /// 0 is Red, while field 4, right below it, has 4 + 1 = 5 and is White.
    /// </summary>
    private static readonly Dictionary<string, Action<SKCanvas>> All = new()
    {
        ["in"] = c => { Rows(c, Orange, White, Green); Ring(c, 72, 48, 12, Navy); },
        ["mu"] = c => Rows(c, Red, Blue, Yellow, Green),
        ["pk"] = c => { Rows(c, Green); Box(c, White, 0, 0, 36, High); Moon(c, 92, 48, 24, White, Green); Star(c, 106, 38, 10, White); },
        ["dk"] = c => Cross(c, Red, White, null),
        ["jm"] = c => { Rows(c, Green); Fill(c, Black, 0, 0, 72, 48, 0, High); Fill(c, Black, Wide, 0, 72, 48, Wide, High);
            // The diagonals come after the triangles and cover the seams where black meets green.
            Line(c, Yellow, 16, 0, 0, Wide, High); Line(c, Yellow, 16, 0, High, Wide, 0); },
        ["ie"] = c => Columns(c, Green, White, Orange),
        ["zw"] = c => { Rows(c, Green, Yellow, Red, Black, Red, Yellow, Green); Fill(c, White, 0, 0, 58, 48, 0, High); Star(c, 20, 48, 15, Red); },
        ["pe"] = c => Columns(c, Red, White, Red),
        ["nl"] = c => Rows(c, Red, White, Navy),
        ["tt"] = c => { Rows(c, Red); Line(c, White, 40, 14, -6, 130, High + 6); Line(c, Black, 28, 14, -6, 130, High + 6); },
        ["se"] = c => Cross(c, Blue, Yellow, null),
        ["gh"] = c => { Rows(c, Red, Yellow, Green); Star(c, 72, 48, 16, Black); },
        ["nz"] = c => { Rows(c, Navy); Union(c); foreach (var (x, y) in new[] { (112f, 22f), (96f, 42f), (126f, 42f), (112f, 72f) })
        {
            // The smaller red star on the white one leaves a white rim.
            Star(c, x, y, 11, White);
            Star(c, x, y, 7.5f, Red);
        }
        },
        ["sg"] = c => { Rows(c, Red, White); Moon(c, 28, 24, 16, White, Red); foreach (var (x,
            y) in new[] { (44f, 14f), (54f, 21f), (34f, 21f), (50f, 33f), (38f, 33f) })
            Star(c, x, y, 4.5f, White);
        },
        ["ke"] = c => { Rows(c, Black, White, Red, Red, Red, White, Green); Box(c, Black, 0, 0, Wide, 27); Box(c, Green, 0, 69, Wide, 27);
            // The red oval is 4 smaller than the white one each way, which leaves a white ring.
            Oval(c, 72, 48, 15, 34, White); Oval(c, 72, 48, 11, 30, Red); },
        ["en"] = c => { Rows(c, White); Box(c, Red, 0, 38, Wide, 20); Box(c, Red, 62, 0, 20, High); },
        ["bd"] = c => { Rows(c, Green); Oval(c, 66, 48, 27, 27, Red); },
        ["bb"] = c => { Columns(c, Navy, Yellow, Navy); Line(c, Black, 6, 72, 26, 72, 72); Line(c, Black, 6, 58, 34, 58, 48);
            Line(c, Black, 6, 86, 34, 86, 48); Line(c, Black, 6, 56, 48, 88, 48); },
        ["hr"] = c => { Rows(c, Red, White, Blue); for (var i = 0; i < 16; i++)
            Box(c, (i + i / 4) % 2 == 0 ? Red : White, 52 + i % 4 * 10, 26 + i / 4 * 10, 10, 10);
        },
        ["is"] = c => Cross(c, Blue, White, Red),
        ["no"] = c => Cross(c, Red, White, Navy),
        ["fr"] = c => Columns(c, Blue, White, Red),
        ["jp"] = c => { Rows(c, White); Oval(c, 72, 48, 28, 28, Red); },
        ["ar"] = c => { Rows(c, Sky, White, Sky); Oval(c, 72, 48, 11, 11, Yellow); },
        ["lc"] = c => { Rows(c, Sky); Fill(c, White, 72, 14, 104, 82, 40, 82); Fill(c, Black, 72, 22, 99, 82, 45, 82);
            // The three triangles share the base line at 82; yellow is the lowest and comes last,
            // so that the others show above it.
            Fill(c, Yellow, 72, 50, 104, 82, 40, 82); },
        ["ws"] = c => { Rows(c, Red); Box(c, Navy, 0, 0, 72, 48); foreach (var (x, y,
            size) in new[] { (36f, 10f, 7f), (22f, 22f, 7f), (50f, 20f, 7f), (42f, 29f, 4f), (36f, 38f, 8f) })
            Star(c, x, y, size, White);
        },
        ["ng"] = c => Columns(c, Green, White, Green),
        ["ca"] = c => { Columns(c, Red, White, White, Red); Star(c, 72, 46, 24, Red); Box(c, Red, 70, 60, 4, 16); },
        ["it"] = c => Columns(c, Green, White, Red),
        ["ae"] = c => { Rows(c, Green, White, Black); Box(c, Red, 0, 0, 38, High); },
        ["et"] = c => { Rows(c, Green, Yellow, Red); Oval(c, 72, 48, 23, 23, Blue); Star(c, 72, 48, 17, Yellow); },
        ["de"] = c => Rows(c, Black, Red, Yellow),
        ["ma"] = c => { Rows(c, Red); Star(c, 72, 48, 22, Green); },
        ["be"] = c => Columns(c, Black, Yellow, Red),
    };

    public static void Add(Album album)
    {
        foreach (var (country, draw) in All) album.Add($"flags/flag_{country}", () => Make(draw));
    }

    private static SKImage Make(Action<SKCanvas> draw)
    {
        // Left unpainted outside the rounded border, so the corners stay transparent.
        using var surface = SKSurface.Create(new SKImageInfo((int)(Wide + 2 * Border), (int)(High + 2 * Border), SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        var box = SKRect.Create(Border, Border, Wide, High);
        // Painted before the clip is set, which would cut it away. Its radius of 19 is the inner
        // 14 plus the border of 5, so the border keeps its width around the corners.
        using (var edge = Pen.Fill(Theme.Current[Role.Ink].Base)) canvas.DrawRoundRect(Pen.Grow(box, Border), 19, 19, edge);
        using var clip = Pen.Shape(path => path.AddRoundRect(box, 14, 14));
        // The box is given in measures of the whole image, so the clip has to be set before the
        // origin moves to the corner of the field.
        canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        canvas.Translate(Border, Border);
        // The shine after this relies on the same origin and clip, so an action that changes the
        // canvas has to restore it.
        draw(canvas);
        // The upper half catches the light.
        using (var shine = Pen.Fill(SKColors.White.WithAlpha(34))) canvas.DrawRect(0, 0, Wide, High / 2, shine);
        return surface.Snapshot();
    }

    private static void Rows(SKCanvas canvas, params ReadOnlySpan<string> colours)
    {
        // Stripes are one unit too high, so that no gap shows where a height is a fraction, as 96
        // / 7 is. The next stripe covers the extra unit, and the clip cuts off the last. Three
        // colours start at 0, 32 and 64; a single one fills the field.
        for (var i = 0; i < colours.Length; i++) Box(canvas, colours[i], 0, i * High / colours.Length, Wide, High / colours.Length + 1);
    }

    private static void Columns(SKCanvas canvas, params ReadOnlySpan<string> colours)
    {
        // As in Rows, but from left to right. A colour given twice in a row makes a double stripe:
        // "ca" has four columns of 36 and so a white middle of 72.
        for (var i = 0; i < colours.Length; i++) Box(canvas, colours[i], i * Wide / colours.Length, 0, Wide / colours.Length + 1, High);
    }

    /// <summary>
    /// The upright bar covers 40 to 64, left of the middle at 72; the level one, 36 to 60, is
    /// centred. The inner cross is half as wide and lies in the middle of the first; null leaves it
    /// out.
    /// </summary>
    private static void Cross(SKCanvas canvas, string ground, string cross, string? inner)
    {
        Rows(canvas, ground);
        Box(canvas, cross, 0, 36, Wide, 24);
        Box(canvas, cross, 40, 0, 24, High);
        if (inner == null) return;
        Box(canvas, inner, 0, 42, Wide, 12);
        Box(canvas, inner, 46, 0, 12, High);
    }

    /// <summary>
    /// Fills the upper left quarter, 72 by 48, of a flag whose ground is Navy. Diagonals come
    /// first, as the upright cross lies over them.
    /// </summary>
    private static void Union(SKCanvas canvas)
    {
        foreach (var (colour, width) in new[] { (White, 10f), (Red, 4f) })
        {
            Line(canvas, colour, width, 0, 0, 72, 48);
            Line(canvas, colour, width, 0, 48, 72, 0);
        }
        // White goes below red to leave a rim, (16 - 9) / 2 = 3.5 on each side.
        foreach (var (colour, width) in new[] { (White, 16f), (Red, 9f) })
        {
            Box(canvas, colour, 36 - width / 2, 0, width, 48);
            Box(canvas, colour, 0, 24 - width / 2, 72, width);
        }
        // Thick diagonals can stick out past the quarter. These two boxes paint the strips to its
        // right and below it with the ground colour again.
        Box(canvas, Navy, 72, 0, 10, 52);
        Box(canvas, Navy, 0, 48, 80, 8);
    }

    private static void Box(SKCanvas canvas, string colour, float x, float y, float width, float height)
    {
        using var paint = Pen.Fill(SKColor.Parse(colour));
        canvas.DrawRect(x, y, width, height, paint);
    }

    private static void Fill(SKCanvas canvas, string colour, params float[] corners)
    {
        // Corners are x and y in turn. An odd count leaves a last piece with one number, and at[1]
        // throws.
        using var shape = Pen.Shape(path => path.AddPoly([.. corners.Chunk(2).Select(static at => new SKPoint(at[0], at[1]))]));
        using var paint = Pen.Fill(SKColor.Parse(colour));
        canvas.DrawPath(shape, paint);
    }

    /// <summary>
    /// The ends may lie outside the field: "tt" runs from -6 to 102, so that its band is cut by the
    /// edge of the flag and not by the end of the line.
    /// </summary>
    private static void Line(SKCanvas canvas, string colour, float width, float x1, float y1, float x2, float y2)
    {
        using var paint = Pen.Line(SKColor.Parse(colour), width);
        canvas.DrawLine(x1, y1, x2, y2, paint);
    }

    /// <summary>
    /// Wide and high are measured from the middle, so 15 gives an oval 30 across.
    /// </summary>
    private static void Oval(SKCanvas canvas, float x, float y, float wide, float high, string colour)
    {
        using var paint = Pen.Fill(SKColor.Parse(colour));
        canvas.DrawOval(x, y, wide, high, paint);
    }

    private static void Ring(SKCanvas canvas, float x, float y, float radius, string colour)
    {
        using var paint = Pen.Line(SKColor.Parse(colour), 3);
        canvas.DrawCircle(x, y, radius, paint);
        // Six spokes from the middle to the rim, 60 degrees apart, the first pointing right.
        for (var i = 0; i < 6; i++) Line(canvas, colour, 2, x, y, x + radius * MathF.Cos(i * MathF.Tau / 6), y + radius * MathF.Sin(i * MathF.Tau / 6));
    }

    /// <summary>
    /// A disc with a smaller one in the ground colour laid over it, shifted right and slightly up,
    /// which leaves a crescent open to the right. It needs a plain ground of that colour, because
    /// the second disc reaches past the first: with radius 24 at 92 it ends at about 120, the moon
    /// at 116.
    /// </summary>
    private static void Moon(SKCanvas canvas, float x, float y, float radius, string colour, string ground)
    {
        Oval(canvas, x, y, radius, radius, colour);
        Oval(canvas, x + radius * 0.36f, y - radius * 0.12f, radius * 0.82f, radius * 0.82f, ground);
    }

    private static void Star(SKCanvas canvas, float x, float y, float radius, string colour) => Fill(canvas, colour, [.. Enumerable.Range(0, 10).SelectMany(i =>
    {
        // Ten corners, 36 degrees apart, by turns at the full radius and at 0.42 of it, make five
        // points. As y grows downwards, the quarter turn back puts the first one on top: radius 22
        // around (72, 48) begins at (72, 26).
        var (reach, angle) = (i % 2 == 0 ? radius : radius * 0.42f, i * MathF.Tau / 10 - MathF.PI / 2);
        return new[] { x + reach * MathF.Cos(angle), y + reach * MathF.Sin(angle) };
    })]);
}
