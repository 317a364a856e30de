/*
 * Puts text, icon pins, key signs and pictures on the pen's canvas. A single line is laid out by
 * TextBlock and handed to the overload that draws a finished block, which sends runs of letters to
 * Words and icons to Pin; Lines and the letter signs of Glyph enter through the same single-line
 * method and so share its rule for y. Pictures go another way: Cover cuts out a part that fills a
 * box, Figure stands a whole sprite on a point. Pin and Figure move the canvas matrix and restore
 * it before they return. The only state kept on the pen is CutWords.
 */
using SkiaSharp;

namespace Quorvale.Engine;

// Text, pins and pictures.
public sealed partial class Pen
{
    /// <summary>One line of text with pins; y is the middle of its capitals. It shrinks to <paramref name="max"/>. Returns the width.</summary>
    public float Text(string text, float x, float y, Style style, SKColor colour, Align align = Align.Left, float max = 0,
        float size = 0, SKColor? outline = null, float stroke = 0, float drop = 0, float alpha = 1, Tone? face = null)
    {
        var block = TextBlock.Lay(text, style, size, max);
        // The alignment is settled here around x, so the block is then drawn as left-aligned in a
        // box of its own width.
        var left = align == Align.Left ? x : align == Align.Centre ? x - block.Width / 2 : x - block.Width;
        var capitals = Look.Font(Theme[style].Font, block.Size).Metrics.CapHeight;
        // Turns the middle of the capitals into the block's upper edge. With capitals 20 high, y
        // at 100 and a first baseline 30 below the top, the block starts at 80 and its letters
        // stand on 110.
        Text(block, left, y + capitals / 2 - block.Baseline(0), Align.Left, block.Width, colour, outline, stroke, drop, alpha, face);
        return block.Width;
    }

    /// <summary>Several lines, centred on y.</summary>
    public void Lines(string text, float x, float y, Style style, SKColor colour, Align align = Align.Left, float max = 0, float leading = 1.32f)
    {
        var rows = text.Split('\n');
        var step = Theme[style].Size * leading;
        // Rows spread evenly around y: with a step of 40, three rows lie at -40, 0 and 40, two at
        // -20 and 20. The step comes from the theme's size, so a row that shrinks to max does not
        // move the others.
        for (var i = 0; i < rows.Length; i++) Text(rows[i], x, y + (i - (rows.Length - 1) / 2f) * step, style, colour, align, max);
    }

    /// <summary>Laid out text, its upper left corner at x and y.</summary>
    public void Text(TextBlock block, float x, float y, Align align, float width, SKColor colour, SKColor? outline = null, float stroke = 0,
        float drop = 0, float alpha = 1, Tone? face = null, Func<int, SKColor>? linkColour = null)
    {
        // A later cut text replaces an earlier one, and a text that fits leaves the value as it
        // is.
        if (block.EndsInDots) CutWords = string.Concat(block.Pieces.Select(static piece => piece.Text));
        // All lines around the letters come first: no letter lies below its neighbour's line.
        if (stroke > 0 || drop > 0)
        {
            // Twice the stroke, because the line is centred on the letter's edge and the letters
            // painted later cover its inner half. The given alpha replaces any that the outline
            // colour had.
            using var line = Line((outline ?? Ink).WithAlpha((byte)(255 * alpha)), stroke * 2);
            // With a drop alone the lower copy is made of filled letters, as a line of width zero
            // would give only a hairline.
            if (stroke == 0) line.Style = SKPaintStyle.Fill;
            foreach (var piece in block.Pieces)
            {
                if (piece.IsPin) continue;
                var font = Look.Font(piece.Face, piece.Size);
                float at = x + block.Left(piece.Line, align, width) + piece.X, baseline = y + block.Baseline(piece.Line);
                if (drop > 0) Words(piece, at, baseline + drop, font, line);
                if (stroke > 0) Words(piece, at, baseline, font, line);
            }
        }
        foreach (var piece in block.Pieces)
        {
            var font = Look.Font(piece.Face, piece.Size);
            float at = x + block.Left(piece.Line, align, width) + piece.X, baseline = y + block.Baseline(piece.Line), capitals = font.Metrics.CapHeight;
            if (piece.IsPin) { Pin(piece.Text, at + piece.Width / 2, baseline - capitals / 2, piece.Size * 1.18f); continue; }
            // A piece's own colour wins, then that of its link, then the block's.
            var own = piece.Colour ?? (piece.Link >= 0 ? linkColour?.Invoke(piece.Link) : null) ?? colour;
            // A tone runs from white to its base over the height of the capitals; pieces with
            // their own colour stay flat. The box has no width because Down reads only its top and
            // bottom.
            using var paint = face is null || piece.Colour is not null ? Fill(own.WithAlpha((byte)(own.Alpha * alpha)))
                : Down(new SKRect(0, baseline - capitals, 0, baseline), SKColors.White, face.Light, face.Base);
            Words(piece, at, baseline, font, paint);
            // The underline grows with the letters but is at least 2 thick: size 20 gives 2, size
            // 40 gives 2.8, starting 4.8 below the baseline.
            if (piece.Link >= 0) Canvas.DrawRect(at, baseline + piece.Size * 0.12f, piece.Width, MathF.Max(2, piece.Size * 0.07f), paint);
        }
    }

    /// <summary>
    /// Draws a run in one go unless its face asks for extra room between words; then each word is
    /// placed by itself.
    /// </summary>
    private void Words(TextBlock.Piece piece, float x, float baseline, SKFont font, SKPaint paint)
    {
        var gap = TextBlock.WordGap(piece.Face, piece.Size);
        if (gap == 0 || !piece.Text.Contains(' '))
        {
            Canvas.DrawText(piece.Text, x, baseline, SKTextAlign.Left, font, paint);
            return;
        }
        foreach (var word in piece.Text.Split(' '))
        {
            Canvas.DrawText(word, x, baseline, SKTextAlign.Left, font, paint);
            // Moves on by the word, its space and the extra gap. Two spaces in a row yield an
            // empty word, which still takes its space and gap.
            x += font.MeasureText(word + " ") + gap;
        }
    }

    public float Measure(string text, Style style, float size = 0) => TextBlock.Lay(text, style, size).Width;

    /// <summary>An icon as an enamel pin: coloured parts, ink line around them, light from above.</summary>
    public void Pin(string name, float x, float y, float size, bool shadow = false, Tone? tone = null)
    {
        // A pin drawn by the game wins over an icon of the same name, and gets neither shadow nor
        // tone.
        if (Look.Drawn.TryGetValue(name, out var draw))
        {
            draw(this, x, y, size);
            return;
        }
        if (!Look.Pins.TryGetValue(name, out var pin))
        {
            Log.Error($"There is no pin '{name}' in icons.json.");
            pin = Look.Pins["warning"];
        }
        Canvas.Save();
        Canvas.Translate(x - size / 2, y - size / 2);
        Canvas.Scale(size / 512);
        // The line is 3 to 6 canvas units wide, converted to the icon's grid of 512. Size 64 gives
        // 3.52, or 28.16 on the grid; size 40 would give 2.2 and is raised to 3, or 38.4. It is
        // doubled below because the pieces cover its inner half.
        var line = Math.Clamp(size * 0.055f, 3f, 6f) * 512 / size;
        using (var paint = Line(Ink, line * 2))
        {
            if (shadow)
            {
                using var soft = Line(Theme[Role.Ink].Deep.WithAlpha(80), line * 2);
                soft.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 14);
                // Measured on the icon's grid, so the shadow's distance follows the size: 3.25
                // canvas units for a pin of 64. The move is undone before the pin itself is drawn.
                Canvas.Translate(0, 26);
                Canvas.DrawPath(pin.Whole, soft);
                Canvas.Translate(0, -26);
            }
            Canvas.DrawPath(pin.Whole, paint);
        }
        // One box for all pieces lets the light run across the whole pin instead of starting anew
        // in each part.
        var box = pin.Whole.TightBounds;
        foreach (var piece in pin.Pieces)
        {
            var own = tone ?? Theme[piece.Tone];
            using (var paint = Down(box, own.Light, own.Base)) Canvas.DrawPath(piece.Shape, paint);
            using (var paint = Fill(own.Deep.WithAlpha(110))) Canvas.DrawPath(piece.Low, paint);
            using (var paint = Fill(SKColors.White.WithAlpha(150))) Canvas.DrawPath(piece.High, paint);
        }
        Canvas.Restore();
    }

    /// <summary>The few signs that keys carry, in one colour; false when the name is none of them.</summary>
    public bool Glyph(string name, float x, float y, float size, SKColor colour)
    {
        var k = size / 2;
        using var paint = Line(colour, size * 0.24f);
        // Takes pairs of x and y, counted from the middle in halves of the size, and joins them to
        // one open line. At size 40, -0.38 lies 7.6 left of the middle.
        void Stroke(params float[] points)
        {
            using var path = Shape(b =>
            {
                b.MoveTo(x + points[0] * k, y + points[1] * k);
                for (var i = 2; i < points.Length; i += 2) b.LineTo(x + points[i] * k, y + points[i + 1] * k);
            });
            Canvas.DrawPath(path, paint);
        }
        switch (name)
        {
            case "back": Stroke(0.05f, -0.72f, -0.68f, 0, 0.05f, 0.72f); Stroke(-0.6f, 0, 0.8f, 0); return true;
            case "left": Stroke(0.3f, -0.72f, -0.38f, 0, 0.3f, 0.72f); return true;
            case "right": Stroke(-0.3f, -0.72f, 0.38f, 0, -0.3f, 0.72f); return true;
            case "forward": Stroke(-0.72f, 0.3f, 0, -0.38f, 0.72f, 0.3f); return true;
            case "down": Stroke(-0.72f, -0.3f, 0, 0.38f, 0.72f, -0.3f); return true;
            case "x": Stroke(-0.6f, -0.6f, 0.6f, 0.6f); Stroke(0.6f, -0.6f, -0.6f, 0.6f); return true;
            case "plus": Stroke(-0.7f, 0, 0.7f, 0); Stroke(0, -0.7f, 0, 0.7f); return true;
            case "minus": Stroke(-0.7f, 0, 0.7f, 0); return true;
            case "menu": Stroke(-0.8f, -0.66f, 0.8f, -0.66f); Stroke(-0.8f, 0, 0.8f, 0); Stroke(-0.8f, 0.66f, 0.8f, 0.66f); return true;
            case "i" or "?" or "!": Text(name, x, y, Style.Heading, colour, Align.Centre, size: size * 1.25f); return true;
            // Matches a single digit only; "10" falls through to false.
            case [>= '0' and <= '9']: Text(name, x, y, Style.Heading, colour, Align.Centre, size: size * 1.1f); return true;
            default: return false;
        }
    }

    /// <summary>A picture that covers a box; focus is the part of it that stays in view (0 to 1). With a tone it is drawn in its shades.</summary>
    public void Cover(string name, SKRect box, float focusX = 0.5f, float focusY = 0.5f, float zoom = 1, Tone? tint = null)
    {
        if (Look.Picture(name) is { } picture) Cover(picture, box, focusX, focusY, zoom, tint);
    }

    public void Cover(SKImage picture, SKRect box, float focusX = 0.5f, float focusY = 0.5f, float zoom = 1,
        Tone? tint = null, SKSamplingOptions? sampling = null)
    {
        using var paint = new SKPaint();
        if (tint != null) paint.ColorFilter = Shades(tint);
        // The larger ratio fills the box both ways. A picture of 400 by 200 in a box of 100 by 100
        // gets 0.5, so a part of 200 by 200 is shown, starting at x 100 with the focus in the
        // middle. A zoom of 1 or more keeps that part inside the picture.
        var scale = Math.Max(box.Width / picture.Width, box.Height / picture.Height) * zoom;
        float width = box.Width / scale, height = box.Height / scale;
        var from = SKRect.Create((picture.Width - width) * focusX, (picture.Height - height) * focusY, width, height);
        Canvas.DrawImage(picture, from, box, sampling ?? new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
    }

    /// <summary>A cut-out picture by its height, standing on (x, bottom); smaller where it would be wider than <paramref name="widest"/>.</summary>
    public void Figure(string name, float x, float bottom, float height, bool flip = false, SKColor? tint = null, float widest = float.MaxValue)
    {
        if (Assets.Borrow<Sprite>(name) is not { Picture: var picture } sprite) return;
        var width = height * picture.Width / picture.Height;
        // Shrinks in proportion and shares the height that is freed above and below. At 200 by 300
        // with widest 100 it becomes 100 by 150, and its bottom rises by 75.
        if (width > widest)
        {
            // In the middle of its place.
            var lower = height * widest / width;
            (width, height, bottom) = (widest, lower, bottom - (height - lower) / 2);
        }
        var box = SKRect.Create(x - width / 2, bottom - height, width, height);
        Canvas.Save();
        // Mirrors around x, so the figure keeps its place and its shadow turns with it.
        if (flip) Canvas.Scale(-1, 1, x, 0);
        using var paint = new SKPaint();
        // The tint is laid over the picture within its own outline; a tinted figure casts no
        // shadow.
        if (tint is { } colour) paint.ColorFilter = SKColorFilter.CreateBlendMode(colour, SKBlendMode.SrcATop);
        else
        {
            // Keeps only the shape of the shadow picture and fills it with translucent ink.
            using var shadow = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(Theme[Role.Ink].Deep.WithAlpha(90), SKBlendMode.SrcIn) };
            var below = sprite.ShadowOf(box);
            below.Offset(0, 8);
            Canvas.DrawImage(sprite.Shadow, below, new SKSamplingOptions(SKFilterMode.Linear), shadow);
        }
        // Smaller copies are made at each drawing: only what shrinks to less than a half needs them.
        var isTiny = Canvas.TotalMatrix.ScaleX * height < picture.Height * 0.5f;
        Canvas.DrawImage(picture, box, new SKSamplingOptions(SKFilterMode.Linear, isTiny ? SKMipmapMode.Linear : SKMipmapMode.None), paint);
        Canvas.Restore();
    }

    private static SKColorFilter Shades(Tone tone)
    {
        // Weighs red, green and blue into one brightness that leads from the dark shade to the
        // light one. The factor 1.25 reaches the light shade at a brightness of 0.8: from 50 to
        // 150, black gives 50, 0.8 gives 150 and white 175. Transparency stays as it was.
        static float Row(byte dark, byte light, float k) => (light - dark) / 255f * k * 1.25f;
        SKColor a = tone.Deep, b = tone.Light;
        return SKColorFilter.CreateColorMatrix([
            Row(a.Red, b.Red, 0.3f), Row(a.Red, b.Red, 0.59f), Row(a.Red, b.Red, 0.11f), 0, a.Red / 255f,
            Row(a.Green, b.Green, 0.3f), Row(a.Green, b.Green, 0.59f), Row(a.Green, b.Green, 0.11f), 0, a.Green / 255f,
            Row(a.Blue, b.Blue, 0.3f), Row(a.Blue, b.Blue, 0.59f), Row(a.Blue, b.Blue, 0.11f), 0, a.Blue / 255f,
            0, 0, 0, 1, 0]);
    }
}
