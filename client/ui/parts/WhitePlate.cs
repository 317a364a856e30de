/*
 * Paints a white rounded plate with a faint ring just inside its edge, as a ground that other
 * widgets can derive from.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The white ground of whatever can be set.</summary>
public class WhitePlate(SceneObject? parent, string name = "") : PaintedWidget(parent, name)
{
    protected override float Margin => 4;
    protected override object? Appearance => "plate";

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, pen.Theme.Radius.M, SKColors.White);
        pen.Ring(Pen.Grow(box, -1), pen.Theme.Radius.M, pen.Theme[Role.Paper].Deep.WithAlpha(130), 2);
    }
}
