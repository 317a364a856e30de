using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// A ring that closes around a goal, and lies on it when the moment has come. Whoever hits before or after sees by its size how far he was off.
/// </summary>
public sealed class ClosingRing : Widget
{
    private const float Widest = 2.6f, Stays = 0.15f, Fades = 0.25f;

    private float goal;
    private bool isLeaving;

    /// <summary>How wide it still is: 1 lies on its goal.</summary>
    public float Share { get; private set; }

    /// <summary>The moment has come.</summary>
    public bool IsNow { get; private set; }

    public ClosingRing(SceneObject? parent) : base(parent, "closing ring")
    {
        Place = Place.BottomLeft().About(0.5f, 0.5f);
        TakesInput = false;
        SetActive(false);
    }

    /// <param name="radius">Of the goal.</param>
    public void Close(Vector2 at, float radius, float share, bool isNow)
    {
        if (!IsActive || isLeaving)
        {
            this.CancelTweens();
            SetActive(true);
            isLeaving = false;
        }
        (At, goal, Share, IsNow) = (at, radius, share, isNow);
        // It comes out of nothing, and is clear when it matters.
        Opacity = Math.Clamp((Widest - share) / 0.6f, 0, 1);
    }

    public void Leave()
    {
        if (!IsActive || isLeaving) return;
        isLeaving = true;
        FadeTo(0, Fades).After(Stays).InRealTime().Then(() => SetActive(false));
    }

    protected override void Draw(Brush brush)
    {
        var (radius, wide) = (goal * MathF.Max(Share, 0.1f), IsNow ? 16 : 9);
        brush.Arc(0, 0, radius, wide + 9, 0, 360, Theme.Current[Role.Ink].Base.WithAlpha(150));
        brush.Arc(0, 0, radius, wide, 0, 360, IsNow ? Theme.Current[Role.Leaf].Light : SKColors.White);
    }
}
