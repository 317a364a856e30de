using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The line that leads from the power of the shot down to the scope it belongs to.</summary>
public sealed class HitPowerUi : Widget
{
    private const float Long = 34, LineThickness = 3, Shade = 6, Dot = 6;

    public HitPowerUi(PowerReading percentage) : base(percentage, "line to the scope") =>
        (Place, TakesInput) = (Place.Bottom(-Long, LineThickness, Long), false);

    protected override void Draw(Brush brush)
    {
        var ink = Theme.Current[Role.Ink].Base;
        Span<Vector2> line = [new(Width / 2, 0), new(Width / 2, Long)];
        brush.Line(line, LineThickness + Shade, ink);
        brush.Circle(Width / 2, Long, Dot + Shade / 2, ink);
        brush.Line(line, LineThickness, SKColors.White);
        brush.Circle(Width / 2, Long, Dot, SKColors.White);
    }
}
