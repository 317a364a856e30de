using System.Numerics;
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
        var corner = radius < 0 ? style.Radius : radius;
        if (kind == PanelKind.Cloth) { pen.Cloth(box, role != Engine.Role.Opponent, corner); return; }
        var face = role is not { } own ? pen.Panel(box, kind, corner)
            : style.Depth > 0 ? pen.Slab(box, corner, pen.Theme[own], style.Depth, style.Shadow)
            : Flat(pen, box, corner, own, style);
        if (seam) pen.Stitch(face, corner, style.Depth > 0 ? pen.Theme[role ?? style.Tone].Deep : SKColors.White, 14);
    }

    private static SKRect Flat(Pen pen, SKRect box, float corner, Role role, PanelStyle style)
    {
        pen.Plate(box, corner, pen.Theme[role].Base.WithAlpha((byte)(255 * style.Alpha)));
        return box;
    }
}

/// <summary>Darkens all that lies behind, and takes its touches.</summary>
public sealed class Veil : Widget
{
    public Veil(SceneObject? parent) : base(parent)
    {
        Place = Place.Fill();
        CatchesPointer = true;
    }

    public Role Role { get; set; } = Role.Ink;

    /// <summary>How dark it is; the theme's own where none is given.</summary>
    public float Strength { get; set; } = Theme.Current[PanelKind.Dim].Alpha;

    protected internal override void Draw(Brush brush) =>
        brush.Rectangle(SKRect.Create(Actual.X, Actual.Y), Theme.Current[Role].Deep.WithAlpha((byte)(255 * Strength)));
}

/// <summary>An enamel pin by its name.</summary>
public sealed class Icon : PaintedWidget
{
    private string pin;
    private Role? role;
    private bool shadow;

    public Icon(SceneObject? parent, string pin, float size = 64) : base(parent, pin)
    {
        this.pin = pin;
        OwnSize = new Vector2(size);
    }

    public string Pin { get => pin; set => Show(ref pin, value); }

    /// <summary>All in the shades of one tone.</summary>
    public Role? Role { get => role; set => Show(ref role, value); }

    public bool Shadow { get => shadow; set => Show(ref shadow, value); }

    protected override float Margin => 12;
    protected override object? Appearance => (pin, role, shadow);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (pin.Length > 0) pen.Pin(pin, box.MidX, box.MidY, Math.Min(box.Width, box.Height), shadow, role is { } own ? pen.Theme[own] : null);
    }
}
