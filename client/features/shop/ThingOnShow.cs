using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A kit or a heap of coins on a poster, as large as there is room.</summary>
public sealed class ThingOnShow(SceneObject parent, string picture) : PaintedWidget(parent, "thing")
{
    protected override float Margin => 12;
    protected override object? Appearance => picture;
    protected override void Paint(Pen pen, SKRect box) => pen.Figure(picture, box.MidX, box.Bottom, box.Height, widest: box.Width);
}
