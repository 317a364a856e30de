using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Between two balls the picture sinks into the dark for the blink of an eye: a cut that nobody stumbles over.</summary>
public sealed class CutFade : Widget
{
    private const float Closing = 0.16f, Opening = 0.28f;

    private float dark;

    public CutFade(SceneObject? parent) : base(parent, "cut") => (Place, TakesInput) = (Place.Fill(), false);

    /// <param name="seconds">Then the picture changes.</param>
    public void CloseIn(float seconds) => Go(1, Closing, MathF.Max(0, seconds - Closing));

    public void Open()
    {
        if (dark > 0) Go(0, Opening, 0);
    }

    private void Go(float goal, float seconds, float after)
    {
        this.CancelTweens();
        var from = dark;
        this.Tween(seconds, share => dark = float.Lerp(from, goal, share)).After(after);
    }

    protected override void Draw(Brush brush)
    {
        if (dark > 0) brush.Rectangle(SKRect.Create(0, 0, Width, Height), Theme.Current[Role.Ink].Deep.WithAlpha((byte)(dark * 235)));
    }
}
