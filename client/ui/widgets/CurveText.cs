/*
 * Draws each letter at the top of the circle and turns the canvas about the circle's centre to
 * bring it to its place. Radius times scaleFactor is the circle's drawn radius, 250 at first, and
 * the measured width, the margin, the letter size and the painting all derive from it.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Text that runs round the top of a circle. A long one is smaller, so that it never hangs down its sides.</summary>
public sealed class CurveText(SceneObject? parent, string text, Style style = Style.Label) : PaintedWidget(parent, "curved text")
{
    private const float MostOfCircle = 0.28f;

    private float radius = 2.5f, scaleFactor = 100;

    public string Text { get => text; set => Show(ref text, value); }
    public float Radius { get => radius; set => Show(ref radius, MathF.Max(value, 0.001f)); }
    public float circumference => 2 * MathF.PI * radius * scaleFactor;
    public override string Caption => text;
    protected override object? Appearance => (text, style, radius, scaleFactor);
    protected override System.Numerics.Vector2 Measure(float width) => new(circumference * 200 / 360, Theme.Current[style].Size * 1.3f);

    /// <summary>
    /// Text may cover 0.28 of the circumference, about 440 at a radius of 250, so one that is 880
    /// wide shrinks to half size. The floor of 1 keeps empty text from dividing by zero.
    /// </summary>
    private float LetterSize => Theme.Current[style].Size * MathF.Min(1, circumference * MostOfCircle / MathF.Max(1, TextBlock.Lay(text, style).Width));

    /// <summary>The ends hang lower than the middle.</summary>
    protected override float Margin => 8 + radius * scaleFactor * (1 - MathF.Cos(MathF.PI * MostOfCircle));

    protected override void Paint(Pen pen, SKRect box)
    {
        var size = LetterSize;
        float around = radius * scaleFactor, baseline = box.MidY + size * 0.35f;
        var width = pen.Measure(text, style, size);
        for (var i = 0; i < text.Length; i++)
        {
            // The letter's middle, counted from the middle of the text: its left and right edges
            // averaged, less half the width.
            var x = (pen.Measure(text[..i], style, size) + pen.Measure(text[..(i + 1)], style, size) - width) / 2;
            pen.Canvas.Save();
            pen.Canvas.RotateDegrees(x / circumference * 360, box.MidX, baseline + around);
            pen.Text(text[i].ToString(), box.MidX, baseline - size * 0.35f, style, SKColors.White, Align.Centre, size: size, stroke: 4);
            pen.Canvas.Restore();
        }
    }
}
