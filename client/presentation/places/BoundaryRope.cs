using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The pads that lie end to end round a field, in its colours and with its name; grass has grown over their foot.</summary>
public sealed class BoundaryRope
{
    /// <summary>
    /// As art/places/stadium.py builds them: so many lie on one picture, whose upper part is seen from the ridge
    /// down to the grass. Their shadow is as high as the rest, on a picture of its own: from afar cloth would run into it.
    /// </summary>
    private const int Pads = 3, Width = 2048, Height = 200, WidthOfShadow = 8;
    private const float Foot = 0.8f;

    private static readonly SKColor Grass = new(0xFF5C9A2C), Blade = new(0xFF7DB93C);

    private readonly Painting painting = new(Width, Height), shade = new(WidthOfShadow, Height) { Paint = PaintShadow };

    public BoundaryRope()
    {
        Surface.Set("picture", painting);
        Shadow.Set("picture", shade);
    }

    public Material Surface { get; } = new("rope");
    public Material Shadow { get; } = new("rope", isTransparent: true);

    public void Dress(string words, SKColor colour) => painting.Paint = (pen, box) =>
    {
        var (sun, dark) = (pen.Theme[Role.Sun].Base, Pen.Mix(colour, SKColors.Black, 0.45f));
        for (var i = 0; i < Pads; i++)
        {
            var pad = SKRect.Create(box.Width * i / Pads, 0, box.Width / Pads, box.Height * Foot);
            var (cloth, letters) = i switch { 0 => (colour, SKColors.White), 1 => (sun, dark), _ => (new SKColor(0xFFF7F2E6), colour) };
            PaintPad(pen, pad, cloth, letters, i == 1 ? words : "QUORVALE");
        }
        PaintGrass(pen, box);
    };

    public void Free()
    {
        painting.Free();
        shade.Free();
    }

    /// <summary>Nothing is left of it long before the border: there begins the ridge again, and from afar both would mix.</summary>
    private static void PaintShadow(Pen pen, SKRect box)
    {
        var shadow = box with { Top = box.Height * Foot, Bottom = box.Height * 0.93f };
        using var fading = Pen.Down(shadow, new SKColor(0, 0, 0, 140), new SKColor(0, 0, 0, 96), new SKColor(0, 0, 0, 0));
        // It is as dark a little farther in: smaller copies of the picture mix what lies side by side.
        pen.Canvas.DrawRect(shadow with { Top = box.MidY }, fading);
    }

    private static void PaintPad(Pen pen, SKRect pad, SKColor cloth, SKColor letters, string words)
    {
        using (var ground = Pen.Down(pad, Pen.Mix(cloth, SKColors.White, 0.10f), cloth, Pen.Mix(cloth, SKColors.Black, 0.16f)))
            pen.Canvas.DrawRect(pad, ground);
        // Where it is sewn up the cloth is gathered in folds.
        foreach (var (end, way) in new[] { (pad.Left, 1), (pad.Right, -1) })
        {
            for (var i = 0; i < 9; i++)
            {
                var (y, length) = (pad.Height * (0.06f + 0.11f * i), way * (20 + i * 7 % 5 * 9));
                Fold(y, SKColors.Black.WithAlpha(46));
                Fold(y + 6, SKColors.White.WithAlpha(54));

                void Fold(float from, SKColor colour)
                {
                    using var paint = Pen.Fill(colour);
                    using var fold = Pen.Shape(to => to.AddPoly([new(end, from), new(end, from + 6), new(end + length, from + 4)]));
                    pen.Canvas.DrawPath(fold, paint);
                }
            }
            using var seam = Pen.Line(Pen.Mix(cloth, SKColors.Black, 0.5f), 5);
            pen.Canvas.DrawLine(end, 0, end, pad.Bottom, seam);
        }
        // The ridge, with its piping, is at the top; stitches run along below it and above the grass.
        using (var piping = Pen.Fill(Pen.Mix(letters, cloth, 0.25f))) pen.Canvas.DrawRect(SKRect.Create(pad.Left, 0, pad.Width, 4), piping);
        foreach (var y in new[] { 10f, pad.Height * 0.86f })
        {
            using var line = Pen.Shape(to => { to.MoveTo(pad.Left + 12, y); to.LineTo(pad.Right - 12, y); });
            pen.Seam(line, Pen.Mix(cloth, letters, 0.45f), 2, 9, 6);
        }
        pen.Text(words, pad.MidX, pad.Height * 0.47f, Style.Cheer, letters, Align.Centre, pad.Width * 0.78f, pad.Height * 0.60f);
    }

    /// <summary>Tufts that lean against it, thicker here and thinner there.</summary>
    private static void PaintGrass(Pen pen, SKRect box)
    {
        var (chance, foot) = (new Chance(5), box.Height * Foot + 2);
        for (var x = 0f; x < box.Width; x += 3.2f)
        {
            var high = chance.Float(5, 15) + 8 * MathF.Max(0, MathF.Sin(x * MathF.Tau * 5 / box.Width) * MathF.Sin(x * MathF.Tau * 13 / box.Width));
            var lean = chance.Float(-5, 5);
            using var blade = Pen.Shape(to => to.AddPoly([new(x - 2.6f, foot), new(x + 2.6f, foot), new(x + lean, foot - high)]));
            using var paint = Pen.Fill(Pen.Mix(Grass, Blade, chance.Float(0, 1)));
            pen.Canvas.DrawPath(blade, paint);
        }
    }
}
