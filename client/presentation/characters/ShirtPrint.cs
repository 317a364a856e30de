using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What is printed on a legend's shirt: the league's word and a crest on the chest, name and number on the back.</summary>
public static class ShirtPrint
{
    private const string Word = "QUORVALE";

    /// <summary>Pixels of one side, and the part of a figure that they cover: half its width, where it begins and how high it is, in heights of an usual one.</summary>
    private const int Size = 384;
    private const float Half = 0.155f, From = 0.94f, Height = 2 * Half, Scale = Size / Height;

    /// <summary>A figure of 1.78 m is so large; the big head takes the rest of the height.</summary>
    private const float UsualHeight = 1.78f, Body = 0.945f;

    private static readonly SKColor Yellow = new(0xFFFFC629);

    private static readonly Vector2[] Shield = [new(-.5f, .5f), new(-.17f, .58f), new(.17f, .58f), new(.5f, .5f), new(.5f, 0), new(.3f, -.42f), new(0, -.65f), new(-.3f, -.42f), new(-.5f, 0)];

    /// <summary>Takes the place of the letters that the model itself has: those are for whoever has no name of his own.</summary>
    public static void Print(this ModelView figure, CharacterFixedData legend)
    {
        var look = Array.Find(Tables.Get<LegendEntry[]>("legends"), each => each.Id == legend.mCharacterId)!.Look;
        var whole = look.Height / UsualHeight * Body;
        figure.Exchange("Number", "Printed");
        figure.PrintedPart = new Vector3(Half, From, Height) * whole;
        figure.Print = new Painting(2 * Size, Size)
        {
            Paint = (pen, box) =>
            {
                var ink = figure.Colours.GetValueOrDefault("Number", SKColors.White);
                Crest(pen, box.MidX / 2, look.Build, figure.Colours.GetValueOrDefault("Trim", Yellow));
                // From afar the R of the other letters is a B.
                Write(pen, Word, box.MidX / 2, 1.026f, 0.054f, 0.262f, ink, "Rubik-Bold");
                Write(pen, legend.mCharacterName.ToUpperInvariant(), box.MidX * 1.5f, 1.138f, 0.058f, 0.25f, ink);
                Write(pen, look.Number.ToString(System.Globalization.CultureInfo.InvariantCulture), box.MidX * 1.5f, 0.965f, 0.141f, 0.24f, ink);
            },
        };
    }

    /// <summary>Above the heart, farther aside on a broad chest.</summary>
    private static void Crest(Pen pen, float middle, float build, SKColor colour)
    {
        const float Aside = 0.088f, High = 1.165f, Large = 0.052f;
        using var paint = Pen.Fill(colour);
        using var path = Pen.Shape(path =>
        {
            for (var i = 0; i < Shield.Length; i++)
            {
                var at = new SKPoint(middle + (Aside * build + Shield[i].X * Large) * Scale, (From + Height - High - Shield[i].Y * Large) * Scale);
                if (i == 0) path.MoveTo(at);
                else path.LineTo(at);
            }
            path.Close();
        });
        pen.Canvas.DrawPath(path, paint);
    }

    /// <summary>Heights are those of a figure's body; capitals are so high and stand on that line.</summary>
    private static void Write(Pen pen, string text, float x, float line, float capitals, float most, SKColor ink, string face = "LilitaOne")
    {
        using var paint = Pen.Fill(ink);
        using var font = new SKFont(Look.Font(face, 100).Typeface, 100);
        var size = capitals * Scale / font.Metrics.CapHeight * 100;
        font.Size = size;
        var narrow = Math.Min(1, most * Scale / font.MeasureText(text));
        pen.Canvas.Save();
        pen.Canvas.Translate(x, (From + Height - line) * Scale);
        pen.Canvas.Scale(narrow, 1);
        pen.Canvas.DrawText(text, 0, 0, SKTextAlign.Center, font, paint);
        pen.Canvas.Restore();
    }
}
