/*
 * Paints the same scenery twice, in the colours of both sides: theirs over the whole box, then
 * ours on top, clipped to a slanted shape. The white line comes last and covers the seam.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Our half of the screen and theirs, parted by a slanted edge.</summary>
public sealed class VersusRoom : PaintedWidget
{
    private readonly Role ours, theirs;
    private float share;

    public VersusRoom(SceneObject? parent, float share = 0.5f, Role ours = Role.Own, Role theirs = Role.Opponent) : base(parent)
    {
        (this.share, this.ours, this.theirs) = (share, ours, theirs);
        Place = Place.Fill();
        CatchesPointer = true;
    }

    /// <summary>How much of the width is ours.</summary>
    public float Share { get => share; set => Show(ref share, value); }

    protected override float Margin => 0;
    protected override float Detail => 0.5f;
    protected override object? Appearance => share;

    protected override void Paint(Pen pen, SKRect box)
    {
        const float slant = 130;
        var x = box.Width * share;
        // Each light falls in the middle of its own part: a share of 0.5 puts theirs at 0.75 and
        // ours at 0.25.
        pen.Scenery(box, pen.Theme[theirs], (1 + share) / 2);
        using var half = Pen.Shape(b => b.AddPoly([new(0, 0), new(x + slant, 0), new(x - slant, box.Height), new(0, box.Height)]));
        pen.Canvas.Save();
        pen.Canvas.ClipPath(half, SKClipOperation.Intersect, true);
        pen.Scenery(box, pen.Theme[ours], share / 2);
        pen.Canvas.Restore();
        using var edge = Pen.Line(SKColors.White, 14);
        // Runs 10 past the top and bottom, so that the ends of the line stay out of view.
        pen.Canvas.DrawLine(x + slant, -10, x - slant, box.Height + 10, edge);
    }
}
