using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A green ring that bursts from where the scope was when bat and ball have met.</summary>
public sealed class RingBurst : Widget
{
    private const float Seconds = 0.3f;

    private float share;

    public RingBurst(SceneObject? parent) : base(parent, "ring burst")
    {
        OwnSize = new Vector2(236);
        TakesInput = false;
        SetActive(false);
    }

    public void Begin()
    {
        this.CancelTweens();
        SetActive(true);
        this.Tween(0, 1, Seconds, now => share = now).With(Eases.SineOut).Then(() => SetActive(false));
    }

    protected override void Draw(Brush brush) =>
        brush.Arc(Width / 2, Height / 2, Width / 2 * (1 + 9 * share), 16, 0, 360, Theme.Current[Role.Leaf].Light.WithAlpha((byte)(128 * (1 - share))));
}
