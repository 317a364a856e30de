using SkiaSharp;

namespace Quorvale.Engine;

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
