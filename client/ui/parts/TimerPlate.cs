/*
 * Shows a remaining time as text beside a clock, which is a child of its own; whoever owns the
 * plate counts the time and sets Text.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A clock with the time that is left.</summary>
public sealed class TimerPlate : PaintedWidget
{
    private string text;

    public TimerPlate(SceneObject? parent, string text = "") : base(parent, "timer")
    {
        this.text = text;
        new ClockMark(this, 46) { Place = Place.Left(3, y: 1) };
    }

    public string Text { get => text; set => Show(ref text, value); }
    public override string Caption => text;
    protected override float Margin => 12;
    protected override object? Appearance => text;
    /// <summary>
    /// Measured with the same small units that Paint writes, or the width wouldn't fit; 82 more
    /// leaves room for the clock.
    /// </summary>
    protected override Vector2 Measure(float width) => new(TextBlock.Lay(ClockText.WithSmallUnits(text), Style.Tag).Width + 82, 50);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Float, 25);
        pen.Text(ClockText.WithSmallUnits(text), box.MidX + 26, box.MidY, Style.Tag, SKColors.White, Align.Centre, box.Width - 70);
    }
}
