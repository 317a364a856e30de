using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Small scopes that run from the player's own to the red ball, for as long as it lies outside. They tell the way without a word.</summary>
public sealed class CrosshairTrail : Widget
{
    /// <summary>So far apart, but never fewer than so many.</summary>
    private const float distCrosshairs = 100;
    private const int Fewest = 4;

    public CrosshairTrail(SceneObject? parent) : base(parent, "crosshair trail")
    {
        Place = Place.Fill();
        TakesInput = false;
        SetActive(false);
    }

    public Vector2 From { get; set; }
    public Vector2 To { get; set; }

    /// <summary>Nothing is shown within this distance: there the scope itself is.</summary>
    public float minDistance { get; set; }

    protected override void Draw(Brush brush)
    {
        var far = Vector2.Distance(From, To);
        if (far < minDistance) return;
        var steps = Math.Max(Fewest, (int)(far / distCrosshairs));
        for (var i = 1; i < steps; i++)
        {
            var share = (float)i / steps;
            var at = Vector2.Lerp(From, To, share);
            if (Vector2.Distance(at, From) < minDistance * 0.85f) continue;
            // A wave of light runs along them towards the ball.
            var beat = share * 0.5f - (float)(Time.RealNow % 1000);
            var bright = Glow(beat - MathF.Floor(beat));
            var (x, y, radius) = (at.X, Height - at.Y, 15 + 5 * bright);
            var (ink, colour) = (Theme.Current[Role.Ink].Base.WithAlpha((byte)(150 * bright)),
                Theme.Current[Role.Sun].Light.WithAlpha((byte)(60 + 180 * bright)));
            brush.Arc(x, y, radius, 9, 0, 360, ink);
            brush.Arc(x, y, radius, 4, 0, 360, colour);
            brush.Circle(x, y, 4, colour);
        }
    }

    private static float Glow(float share) => MathF.Pow(MathF.Sin(share * MathF.PI), 3);
}
