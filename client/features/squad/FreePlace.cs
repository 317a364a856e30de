/*
 * Paints an empty card place as a stitched panel with the word FREE, and a bat or a ball according
 * to the flag given at construction.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>An outline where a card belongs.</summary>
public sealed class FreePlace(SceneObject parent, bool bats) : PaintedWidget(parent, "free place")
{
    protected override object? Appearance => bats;

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Float);
        pen.Stitch(box, pen.Theme.Radius.L, SKColors.White.WithAlpha(150), 14);
        pen.Pin(bats ? "bat" : "ball", box.MidX, box.MidY - 24, 110);
        pen.Text("FREE", box.MidX, box.MidY + 70, Style.Label, SKColors.White, Align.Centre);
    }
}
