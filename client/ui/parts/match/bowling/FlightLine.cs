using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Where the ball will fly and pitch, stitched over the pitch, and how it turns from there. The points are places of the canvas, given by the camera.
/// </summary>
public sealed class FlightLine : Widget
{
    private readonly Icon ball;

    public FlightLine(SceneObject? parent) : base(parent, "flight")
    {
        Place = Place.Fill();
        ball = new Icon(this, "ball", 30) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero };
    }

    public List<Vector2> ToPitch { get; } = [];

    /// <summary>
    /// The arrow that stands on the pitch where the ball lands, and leans to where it turns: its outline, from the left of its
    /// foot over its tip, the fourth, to the right.
    /// </summary>
    public List<Vector2> Arrow { get; } = [];

    public Role Tone { get; set; } = Role.Sun;

    private void DrawArrow(Brush brush)
    {
        if (Arrow.Count != 7) return;
        Span<Vector2> outline = stackalloc Vector2[8];
        for (var i = 0; i < 8; i++) outline[i] = new Vector2(Arrow[i % 7].X, Height - Arrow[i % 7].Y);
        brush.Line(outline, 12, Theme.Current[Role.Ink].Base, round: true);
        Span<Vector2> shaft = [outline[0], outline[1], outline[5], outline[6]];
        brush.Shape(shaft, Theme.Current[Tone].Light);
        brush.Shape(outline[2..5], SKColors.White);
    }

    protected override void Draw(Brush brush)
    {
        if (ToPitch.Count == 0) return;
        var theme = Theme.Current;
        Span<Vector2> way = stackalloc Vector2[64];
        var spot = ToPitch[^1];
        ball.At = spot;
        var (x, y) = (spot.X, Height - spot.Y);
        Span<Vector2> oval = stackalloc Vector2[33];
        for (var i = 0; i <= 32; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 32);
            oval[i] = new Vector2(x + cos * 66, y + sin * 25);
        }
        brush.Shape(oval, theme[Tone].Base.WithAlpha(110));
        brush.Line(oval, 14, theme[Role.Ink].Base);
        brush.Line(oval, 8, theme[Tone].Light);
        DrawWay(brush, ToPitch, way);
        DrawArrow(brush);
    }

    private void DrawWay(Brush brush, List<Vector2> line, Span<Vector2> way)
    {
        var count = Math.Min(line.Count, way.Length);
        for (var i = 0; i < count; i++) way[i] = new Vector2(line[i].X, Height - line[i].Y);
        brush.Line(way[..count], 14, Theme.Current[Role.Ink].Base.WithAlpha(130));
        brush.Dashes(way[..count], 8, 12, 18, SKColors.White);
    }
}
