using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A floating plate of the top strip, 68 high; a pin hangs over its left end.</summary>
public abstract class StripPlate : TouchedPicture
{
    /// <summary>A count of news stands so far from the right end that the pin of the next plate doesn't cover it.</summary>
    protected const float BeforeNext = 20;

    protected StripPlate(SceneObject? parent, string name) : base(parent, name) => CatchesPointer = true;

    protected abstract float Length { get; }
    protected abstract void PaintPlate(Pen pen, SKRect plate);
    protected override Vector2 Measure(float width) => new(Length, 68);

    protected override void Paint(Pen pen, SKRect box)
    {
        var plate = new SKRect(box.Left + 18, box.Top, box.Right, box.Bottom);
        pen.Panel(plate, PanelKind.Float);
        PaintPlate(pen, plate);
    }

    protected static float Wide(string text, Style style, float size = 0) => TextBlock.Lay(text, style, size).Width;
}
