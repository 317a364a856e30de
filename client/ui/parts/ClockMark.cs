using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A clock whose hand steps on each second.</summary>
public sealed class ClockMark : PaintedWidget
{
    public ClockMark(SceneObject? parent, float size) : base(parent, "clock")
    {
        OwnSize = new Vector2(size);
        new Hand(this) { Place = Place.Fill() }.Add<TimerNeedle>();
    }

    protected override float Margin => 6;
    protected override object? Appearance => "clock";

    protected override void Paint(Pen pen, SKRect box)
    {
        var radius = box.Width / 2;
        pen.Plate(box, radius, pen.Ink);
        pen.Plate(Pen.Grow(box, -radius * 0.12f), radius * 0.88f, pen.Theme[Role.Sun].Base);
        pen.Plate(Pen.Grow(box, -radius * 0.26f), radius * 0.74f, SKColors.White);
    }

    private sealed class Hand(SceneObject clock) : PaintedWidget(clock, "hand")
    {
        protected override float Margin => 0;
        protected override object? Appearance => "hand";

        protected override void Paint(Pen pen, SKRect box)
        {
            var thick = box.Width * 0.11f;
            pen.Plate(SKRect.Create(box.MidX - thick / 2, box.Height * 0.2f, thick, box.Height * 0.36f), thick / 2, pen.Theme[Role.Cherry].Base);
            pen.Plate(SKRect.Create(box.MidX - thick, box.MidY - thick, thick * 2, thick * 2), thick, pen.Ink);
        }
    }
}
