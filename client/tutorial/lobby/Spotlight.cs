using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Darkens the screen but for one control, which stands in the light and alone can be pressed.</summary>
public sealed class Spotlight : Widget
{
    private const float Room = 16, Come = 0.25f, Dusk = 0.4f;

    /// <summary>What there is to do with a kit stands on its upper edge, and is seen whole.</summary>
    private const float ForSign = 18;

    private const int Steps = 10;

    private float strength;

    /// <summary>What stands in the light.</summary>
    public Widget? Lit { get; private set; }

    public Spotlight(SceneObject? parent) : base(parent, "spotlight")
    {
        Place = Place.Fill();
        CatchesPointer = true;
        SetActive(false);
    }

    /// <param name="isReadable">What stands around it shall be read, too.</param>
    public void Show(Widget control, bool isReadable = false)
    {
        if (ReferenceEquals(Lit, control) && IsActive) return;
        Lit = control;
        SetActive(true);
        this.CancelTweens();
        this.Tween(0, Theme.Current[PanelKind.Dim].Alpha * (isReadable ? Dusk : 1), Come, now => strength = now).InRealTime();
    }

    public void Hide()
    {
        Lit = null;
        SetActive(false);
    }

    /// <summary>
    /// In the light there is nothing between the finger and the control. Where that has gone, there is
    /// nothing to press until something else is shown.
    /// </summary>
    public override bool Covers(Vector2 point) => Lit.OrNull() is not { IsActive: true } shown || !shown.Covers(point);

    protected override void Draw(Brush brush)
    {
        if (Lit.OrNull() is not { IsActive: true } shown) return;
        var half = new Vector2(shown.Width, shown.Height) / 2 + new Vector2(Room);
        var (left, right) = (Math.Clamp(shown.Middle.X - half.X, 0, Width), Math.Clamp(shown.Middle.X + half.X, 0, Width));
        var (top, bottom) = (Math.Clamp(Height - shown.Middle.Y - half.Y - (shown is KitTile { Flag.Length: > 0 } ? ForSign : 0), 0, Height), Math.Clamp(Height - shown.Middle.Y + half.Y, 0, Height));
        var dark = Theme.Current[Role.Ink].Deep.WithAlpha((byte)(255 * strength));
        brush.Rectangle(new SKRect(0, 0, Width, top), dark);
        brush.Rectangle(new SKRect(0, bottom, Width, Height), dark);
        // Round as what stands in it. The line hides the steps.
        var round = MathF.Min(Theme.Current.Radius.M + Room, MathF.Min(right - left, bottom - top) / 2);
        for (var i = 0; i < Steps; i++)
        {
            var (from, to) = (round * i / Steps, round * (i + 1) / Steps);
            var aside = round - MathF.Sqrt(round * round - MathF.Pow(round - (from + to) / 2, 2));
            Sides(top + from, top + to, aside);
            Sides(bottom - to, bottom - from, aside);
        }
        Sides(top + round, bottom - round, 0);
        Span<Vector2> line = stackalloc Vector2[4 * (Steps + 1) + 1];
        for (var corner = 0; corner < 4; corner++)
            for (var i = 0; i <= Steps; i++)
            {
                var (y, x) = MathF.SinCos((corner + i / (float)Steps) * MathF.PI / 2);
                line[corner * (Steps + 1) + i] = new Vector2(corner is 0 or 3 ? right - round : left + round,
                    corner < 2 ? bottom - round : top + round) + round * new Vector2(x, y);
            }
        line[^1] = line[0];
        brush.Line(line, 5 + 2 * MathF.Sin((float)Time.RealNow * 5), Theme.Current[Role.Sun].Light);

        void Sides(float from, float to, float aside)
        {
            brush.Rectangle(new SKRect(0, from, left + aside, to), dark);
            brush.Rectangle(new SKRect(right - aside, from, Width, to), dark);
        }
    }
}
