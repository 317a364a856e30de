/*
 * Draws two outlines around the parent, half a period apart, each growing outward while it fades.
 * It starts inactive, so other code must activate it before anything shows.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Two frames that run out from a key for as long as it is worth pressing.</summary>
public sealed class RippleEffect : Widget
{
    private const float Period = 0.9f, Farthest = 30, Corner = 16;

    public RippleEffect(SceneObject parent) : base(parent, "ripple")
    {
        (Place, TakesInput) = (Place.Fill(), false);
        SetActive(false);
    }

    protected override void Draw(Brush brush)
    {
        for (var frame = 0; frame < 2; frame++)
        {
            // The clock alone sets the phase, so nothing is kept between frames. At 0.45 seconds
            // the first frame has share 0.5, 15 outside at alpha 110, while the second starts anew
            // at the key's edge with alpha 220.
            var share = (float)((Time.RealNow / Period + frame * 0.5) % 1);
            var (low, right, bottom) = (-Farthest * share, Width + Farthest * share, Height + Farthest * share);
            Span<Vector2> line = [new(low + Corner, low), new(right - Corner, low), new(right, low + Corner),
                new(right, bottom - Corner), new(right - Corner, bottom),
                new(low + Corner, bottom), new(low, bottom - Corner), new(low, low + Corner), new(low + Corner, low)];
            brush.Line(line, 7, SKColors.White.WithAlpha((byte)(220 * (1 - share))), round: true);
        }
    }
}
