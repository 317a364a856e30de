/*
 * Draws one stitched line from the left to the right edge of its box at middle height; Appearance
 * is constant, as Paint reads no state.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A stitched line between two groups.</summary>
public sealed class SeamLine : PaintedWidget
{
    public SeamLine(SceneObject? parent) : base(parent, "seam") => OwnSize = new Vector2(400, 8);

    protected override float Margin => 2;
    protected override object? Appearance => "seam";
    protected override void Paint(Pen pen, SKRect box) => pen.SeamLine(box.Left, box.Right, box.MidY);
}
