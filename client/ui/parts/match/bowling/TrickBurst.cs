/*
 * Plays one burst of light over the area it fills, and is switched off outside a run. Begin stores
 * the centre and starts a tween that moves share from 0 to 1. Draw derives ring, rays and border
 * from that number alone, and the end of the tween hides the widget again.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The needle has stopped on the special ball: light bursts out of its field, and runs along the edge of the picture.</summary>
public sealed class TrickBurst : Widget
{
    private const int Rays = 18;
    private const float Seconds = 0.8f, Farthest = 620, EdgeWidth = 150;

    private Vector2 from;
    private float share;

    public TrickBurst(SceneObject? parent) : base(parent, "trick burst")
    {
        Place = Place.Fill();
        TakesInput = false;
        SetActive(false);
    }

    /// <param name="canvas">The field that was hit.</param>
    public void Begin(Vector2 canvas)
    {
        this.CancelTweens();
        from = canvas;
        SetActive(true);
        this.Tween(0, 1, Seconds, now => share = now).With(Eases.SineOut).Then(() => SetActive(false));
    }

    protected override void Draw(Brush brush)
    {
        var tone = Theme.Current[Role.Violet];
        var (left, clear, bright) = (1 - share, tone.Light.WithAlpha(0), tone.Light.WithAlpha((byte)(210 * (1 - share))));
        // The stored point counts upwards from the bottom, drawing downwards from the top: with a
        // Height of 1000, a Y of 300 is drawn at 700.
        var middle = new Vector2(from.X, Height - from.Y);
        brush.Arc(middle.X, middle.Y, 40 + 300 * share, 26 * left, 0, 360, SKColors.White.WithAlpha((byte)(220 * left)));
        for (var i = 0; i < Rays; i++)
        {
            // Long and short ones in turn.
            var (sin, cos) = MathF.SinCos((i + share * 0.6f) * MathF.Tau / Rays);
            var (way, side) = (new Vector2(cos, sin), new Vector2(-sin, cos));
            // At share 1 the near end is at 350 and the tip at 660, or 486.4 for odd rays. Keep
            // 0.72 above 0.5, or short rays would end up pointing inwards.
            var (near, far) = (40 + Farthest * 0.5f * share, 40 + Farthest * share * (i % 2 == 0 ? 1 : 0.72f));
            brush.Triangle((middle + way * near - side * 20 * left, bright), (middle + way * near + side * 20 * left, bright), (middle + way * far, clear));
        }
        Span<Vector2> corners = [new(0, 0), new(Width, 0), new(Width, Height), new(0, Height)];
        Span<Vector2> inner = [new(EdgeWidth, EdgeWidth), new(Width - EdgeWidth, EdgeWidth),
            new(Width - EdgeWidth, Height - EdgeWidth), new(EdgeWidth, Height - EdgeWidth)];
        for (var i = 0; i < 4; i++)
        {
            // Wraps from 3 to 0, so the fourth side closes the frame. Two triangles make each
            // side.
            var next = (i + 1) % 4;
            brush.Triangle((corners[i], bright), (corners[next], bright), (inner[i], clear));
            brush.Triangle((corners[next], bright), (inner[next], clear), (inner[i], clear));
        }
    }
}
