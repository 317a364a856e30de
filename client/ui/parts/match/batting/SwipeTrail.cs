using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A light under the finger that will swipe, and a streak that shoots along its way and fades.</summary>
public sealed class SwipeTrail : Widget
{
    private const float Length = 420, Seconds = 0.35f;

    private Vector2 from, way;
    private Role tone;
    private float passed = 1;

    /// <summary>Where the swipe has begun, as long as it is none yet.</summary>
    public Vector2? Finger { get; set; }

    public SwipeTrail(SceneObject? parent) : base(parent, "swipe trail") => Place = Place.Fill();

    public void Show(Vector2 start, Vector2 direction, Role colour)
    {
        (from, way, tone, Finger) = (start, direction, colour, null);
        this.Tween(0, 1, Seconds, share => passed = share).InRealTime();
    }

    protected override void Draw(Brush brush)
    {
        if (Finger is { } held) brush.Arc(held.X, Height - held.Y, 40, 8, 0, 360, SKColors.White.WithAlpha(210));
        if (passed >= 1) return;
        var (tail, head,
            side) = (from + way * Length * passed * passed, from + way * Length * MathF.Sqrt(passed), new Vector2(-way.Y, way.X) * 16 * (1 - passed));
        brush.Shape([Down(tail), Down(head + side), Down(head + way * 24), Down(head - side)], Theme.Current[tone].Light.WithAlpha((byte)(230 * (1 - passed))));
    }

    /// <summary>Brushes count from the top.</summary>
    private Vector2 Down(Vector2 point) => new(point.X, Height - point.Y);
}
