using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Arrows that run from the red ball to where it will be: whoever follows them with his scope meets it. Once it is there, they are a ring.</summary>
public sealed class WayArrow : Widget
{
    private const int Arrows = 3;
    private const float First = 64, Gap = 44, Arrived = 14, SecondsEach = 0.2f;

    private static readonly SKColor Dim = new(0, 253, 250);

    public WayArrow(SceneObject? parent) : base(parent, "way")
    {
        Place = Place.BottomLeft().About(0.5f, 0.5f);
        TakesInput = false;
    }

    /// <summary>What is left of the ball's way, in units of the canvas.</summary>
    public Vector2 Way { get; set; }

    protected override void Draw(Brush brush)
    {
        var (ink, beat) = (Theme.Current[Role.Ink].Base, (int)(Time.RealNow / SecondsEach) % Arrows);
        if (Way.Length() < Arrived)
        {
            brush.Arc(0, 0, First, 16, 0, 360, ink);
            brush.Arc(0, 0, First, 8, 0, 360, beat == 0 ? SKColors.White : Dim);
            return;
        }
        var way = Vector2.Normalize(Way with { Y = -Way.Y });
        var side = new Vector2(-way.Y, way.X);
        Span<Vector2> arrow = stackalloc Vector2[3];
        for (var layer = 0; layer < 2; layer++)
            for (var i = 0; i < Arrows; i++)
            {
                var tip = way * (First + 22 + i * Gap);
                (arrow[0], arrow[1], arrow[2]) = (tip - way * 24 + side * 30, tip, tip - way * 24 - side * 30);
                brush.Line(arrow, layer == 0 ? 24 : 13, layer == 0 ? ink : i == beat ? SKColors.White : Dim, round: true);
            }
    }
}
