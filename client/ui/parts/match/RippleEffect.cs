using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Two rings that run out from a round key for as long as it is worth pressing.</summary>
public sealed class RippleEffect : Widget
{
    private const float Period = 0.9f, Widest = 1.5f;

    private readonly float radius;

    public RippleEffect(SceneObject parent, float radius) : base(parent, "ripple")
    {
        this.radius = radius;
        (Place, TakesInput) = (Place.Centre(), false);
        SetActive(false);
    }

    protected override void Draw(Brush brush)
    {
        for (var ring = 0; ring < 2; ring++)
        {
            var share = (float)((Time.RealNow / Period + ring * 0.5) % 1);
            brush.Arc(Width / 2, Height / 2, radius * (1 + (Widest - 1) * share), 8, 0, 360, SKColors.White.WithAlpha((byte)(220 * (1 - share))));
        }
    }
}
