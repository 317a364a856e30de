/*
 * Draws a faint white disc with a brighter rim round its own origin; it starts hidden and takes no
 * input, so its user must place it and switch it on.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A ring under the finger that moves the mark.</summary>
public sealed class FingerHalo : Widget
{
    public FingerHalo(SceneObject? parent) : base(parent, "finger halo")
    {
        Place = Place.BottomLeft().About(0.5f, 0.5f);
        TakesInput = false;
        SetActive(false);
    }

    protected override void Draw(Brush brush)
    {
        brush.Circle(0, 0, 44, SKColors.White.WithAlpha(50));
        brush.Arc(0, 0, 44, 6, 0, 360, SKColors.White.WithAlpha(200));
    }
}
