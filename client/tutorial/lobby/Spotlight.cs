using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Darkens the screen but for one control, which stands in the light and alone can be pressed.</summary>
public sealed class Spotlight : Widget
{
    private const float Room = 16, Come = 0.25f;

    private float strength;

    /// <summary>What stands in the light.</summary>
    public Widget? Lit { get; private set; }

    public Spotlight(SceneObject? parent) : base(parent, "spotlight")
    {
        Place = Place.Fill();
        CatchesPointer = true;
        SetActive(false);
    }

    public void Show(Widget control)
    {
        if (ReferenceEquals(Lit, control) && IsActive) return;
        Lit = control;
        SetActive(true);
        this.CancelTweens();
        this.Tween(0, Theme.Current[PanelKind.Dim].Alpha, Come, now => strength = now).InRealTime();
    }

    public void Hide()
    {
        Lit = null;
        SetActive(false);
    }

    /// <summary>In the light there is nothing between the finger and the control.</summary>
    public override bool Covers(Vector2 point) => Lit.OrNull() is { IsActive: true } shown && !shown.Covers(point);

    protected override void Draw(Brush brush)
    {
        if (Lit.OrNull() is not { IsActive: true } shown) return;
        var half = new Vector2(shown.Width, shown.Height) / 2 + new Vector2(Room);
        var (left, right) = (Math.Clamp(shown.Middle.X - half.X, 0, Width), Math.Clamp(shown.Middle.X + half.X, 0, Width));
        var (top, bottom) = (Math.Clamp(Height - shown.Middle.Y - half.Y, 0, Height), Math.Clamp(Height - shown.Middle.Y + half.Y, 0, Height));
        var dark = Theme.Current[Role.Ink].Deep.WithAlpha((byte)(255 * strength));
        brush.Rectangle(new SKRect(0, 0, Width, top), dark);
        brush.Rectangle(new SKRect(0, bottom, Width, Height), dark);
        brush.Rectangle(new SKRect(0, top, left, bottom), dark);
        brush.Rectangle(new SKRect(right, top, Width, bottom), dark);
        var beat = 5 + 2 * MathF.Sin((float)Time.RealNow * 5);
        brush.Line([new(left, top), new(right, top), new(right, bottom), new(left, bottom), new(left, top)], beat, Theme.Current[Role.Sun].Light, round: true);
    }
}
