using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>An arrow that leads from one thing to another. It ends short of both, and is gone when they meet.</summary>
public sealed class HintArrow : Widget
{
    private const float Nearest = 170, Farthest = 450, Wide = 15;

    public HintArrow(SceneObject? parent) : base(parent, "hint arrow")
    {
        Place = Place.Fill();
        TakesInput = false;
        SetActive(false);
    }

    public Vector2 From { get; set; }
    public Vector2 To { get; set; }

    /// <summary>0 when there is nothing to show, 1 from far away.</summary>
    public float Share => Math.Clamp((Vector2.Distance(From, To) - Nearest) / (Farthest - Nearest), 0, 1);

    protected override void Draw(Brush brush)
    {
        if (Share <= 0) return;
        var way = Vector2.Normalize(To - From);
        var (side, beat) = (new Vector2(-way.Y, way.X), 10 * MathF.Sin((float)Time.RealNow * 7));
        var tip = To - way * (62 - beat);
        var tail = tip - way * (70 + 170 * Share);
        var neck = tip - way * 46;
        var (ink, colour) = (Theme.Current[Role.Ink].Base, Theme.Current[Role.Sun].Light);
        Span<Vector2> head = [Down(tip), Down(neck + side * Wide * 2.2f), Down(neck - side * Wide * 2.2f), Down(tip)];
        brush.Line([Down(tail), Down(neck)], 2 * Wide + 12, ink, round: true);
        brush.Line(head, 12, ink, round: true);
        brush.Line([Down(tail), Down(neck)], 2 * Wide, colour, round: true);
        brush.Shape(head[..3], colour);
    }

    /// <summary>Brushes count from the top.</summary>
    private Vector2 Down(Vector2 point) => new(point.X, Height - point.Y);
}
