/*
 * Shows a captain's words on a plate with a tail. Say stores the words, switches the widget on or
 * off and asks for a repaint. Measure and Paint read the same words, so the width follows the
 * text.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What a captain says; nothing while he is silent.</summary>
public sealed class SpeechBubble : PaintedWidget
{
    private string words = "";

    /// <summary>How far aside the mouth is, from the middle.</summary>
    public float Lean { get; init; }

    public SpeechBubble(SceneObject? parent) : base(parent, "bubble") => SetActive(false);

    public override string Caption => words;
    protected override float Margin => 64;
    protected override object? Appearance => words;
    protected override Vector2 Measure(float width) => new(TextBlock.Lay(words, Style.Title).Width + 90, 110);

    public void Say(string text)
    {
        // The same words again cause no second punch; an empty first call changes nothing, as the
        // bubble starts inactive.
        if (text == words) return;
        words = text;
        SetActive(text != "");
        Repaint();
        if (text != "") this.Punch(1.25f, 0.35f);
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        using var tail = Pen.Shape(path =>
        {
            // The root follows 0.7 of Lean, the tip all of it: Lean 100 puts them 70 and 106 right
            // of the middle.
            var root = box.MidX + Lean * 0.7f;
            path.MoveTo(root - 26, box.Bottom - 12);
            path.LineTo(box.MidX + 6 + Lean, box.Bottom + 34);
            path.LineTo(root + 26, box.Bottom - 12);
            path.Close();
        });
        // Both ink shapes come before both white ones, so that white covers the ink where tail and
        // plate meet.
        pen.Plate(Pen.Grow(box, 6), pen.Theme.Radius.L + 6, pen.Ink);
        using (var ink = Pen.Line(pen.Ink, 12)) pen.Canvas.DrawPath(tail, ink);
        pen.Plate(box, pen.Theme.Radius.L, SKColors.White);
        using (var white = Pen.Fill(SKColors.White)) pen.Canvas.DrawPath(tail, white);
        pen.Text(words, box.MidX, box.MidY, Style.Title, pen.Ink, Align.Centre);
    }
}
