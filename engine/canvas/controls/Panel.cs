/*
 * Draws one backing surface in the look its kind has in the theme. The constructor derives the
 * seam and the pointer catching from the kind it is given. Paint then draws the face by kind, tone
 * and depth, and stitches the seam onto the rectangle it gets back; a cloth returns before that.
 */
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A pad, a cloth, a floating plate or a well: what other widgets lie on.</summary>
public class Panel : PaintedWidget
{
    private PanelKind kind;
    private bool seam;
    private Role? role;
    private float radius = -1;

    public Panel(SceneObject? parent, PanelKind kind = PanelKind.Pad) : base(parent)
    {
        this.kind = kind;
        seam = kind == PanelKind.Pad;
        CatchesPointer = kind is PanelKind.Pad or PanelKind.Dim;
    }

    public PanelKind Kind { get => kind; set => Show(ref kind, value); }
    public bool Seam { get => seam; set => Show(ref seam, value); }

    /// <summary>Another tone than the kind's own.</summary>
    public Role? Role { get => role; set => Show(ref role, value); }

    public float Radius { get => radius; set => Show(ref radius, value); }

    protected override object? Appearance => (kind, seam, role, radius);
    protected override float Margin => Theme.Current[kind].Shadow is null ? 2 : 40;

    protected override void Paint(Pen pen, SKRect box)
    {
        var style = pen.Theme[kind];
        // Any negative radius stands for the style's own, so 0 still gives square corners.
        var corner = radius < 0 ? style.Radius : radius;
        if (kind == PanelKind.Cloth) { pen.Cloth(box, role != Engine.Role.Opponent, corner); return; }
        // With a tone of its own, a style with depth becomes a slab and one without a plate.
        var face = role is not { } own ? pen.Panel(box, kind, corner)
            : style.Depth > 0 ? pen.Slab(box, corner, pen.Theme[own], style.Depth, style.Shadow)
            : Flat(pen, box, corner, own, style);
        if (seam) pen.Stitch(face, corner, style.Depth > 0 ? pen.Theme[role ?? style.Tone].Deep : SKColors.White, 14);
    }

    private static SKRect Flat(Pen pen, SKRect box, float corner, Role role, PanelStyle style)
    {
        // The style's alpha is a share: 0.5 gives 127 of 255.
        pen.Plate(box, corner, pen.Theme[role].Base.WithAlpha((byte)(255 * style.Alpha)));
        return box;
    }
}
