/*
 * Plays one burst of widening, fading rings. Begin switches the widget on and runs share from 0 to
 * 1 in real time, Draw takes size and opacity from it, and the end of the tween switches the
 * widget off. Another Begin cancels a running burst and starts over.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A ring that bursts from where the scope was when bat and ball have met: green, and gold twice over for a perfect stroke.</summary>
public sealed class RingBurst : Widget
{
    private const float Seconds = 0.3f, SecondsOfGold = 0.5f, Behind = 0.25f;

    private float share;
    private bool isPerfect;

    public RingBurst(SceneObject? parent) : base(parent, "ring burst")
    {
        OwnSize = new Vector2(236);
        TakesInput = false;
        SetActive(false);
    }

    public void Begin(bool isPerfect = false)
    {
        this.isPerfect = isPerfect;
        this.CancelTweens();
        SetActive(true);
        this.Tween(0, 1, isPerfect ? SecondsOfGold : Seconds, now => share = now).With(Eases.SineOut).InRealTime().Then(() => SetActive(false));
    }

    protected override void Draw(Brush brush)
    {
        Ring(brush, share, isPerfect ? 34 : 16, Theme.Current[isPerfect ? Role.Sun : Role.Leaf].Light, isPerfect ? 230 : 128);
        // Starts late: its share is negative, and Ring draws nothing, until the gold ring is at
        // 0.25; when that is at 0.5, this one is a third of the way.
        if (isPerfect) Ring(brush, (share - Behind) / (1 - Behind), 14, SKColors.White, 200);
    }

    private void Ring(Brush brush, float share, float wide, SKColor colour, float opacity)
    {
        if (share >= 0) brush.Arc(Width / 2, Height / 2, Width / 2 * (1 + 9 * share), wide, 0, 360, colour.WithAlpha((byte)(opacity * (1 - share))));
    }
}
