/*
 * Draws a ring and six dots that spread and shrink as age runs from 0 to 1 in 0.35 seconds;
 * Restart begins it anew.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>They fly apart and fade.</summary>
public sealed class Sparks(SceneObject parent) : Widget(parent, "sparks")
{
    private float age = 1;

    public SKColor Colour { get; set; } = Theme.Current[Role.Sun].Light;

    public void Restart()
    {
        this.CancelTweens();
        this.Tween(0.35f, t => age = t).InRealTime();
    }

    protected override void Draw(Brush brush)
    {
        // An age of 1 means at rest, which is also how it starts.
        if (age >= 1) return;
        var colour = Colour.WithAlpha((byte)(255 * (1 - age)));
        brush.Arc(0, 0, 14 + 40 * age, 6 * (1 - age), 0, 360, colour);
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            brush.Circle(cos * (20 + 70 * age), sin * (20 + 70 * age), 8 * (1 - age), colour);
        }
    }
}
