/*
 * Curves that turn the share of time passed into the share of the way covered, starting at 0 and
 * ending at 1; BackOut exceeds 1 before it settles.
 */
namespace Quorvale.Engine;

/// <summary>How a tween spends its time: from 0 to 1, in 0 to 1.</summary>
public delegate float Ease(float t);

public static class Eases
{
    public static readonly Ease Linear = static t => t;
    public static readonly Ease SineIn = static t => 1 - MathF.Cos(t * MathF.PI / 2);
    public static readonly Ease SineOut = static t => MathF.Sin(t * MathF.PI / 2);
    public static readonly Ease SineInOut = static t => (1 - MathF.Cos(t * MathF.PI)) / 2;
    public static readonly Ease CubicOut = static t => 1 - MathF.Pow(1 - t, 3);
    public static readonly Ease Smooth = static t => t * t * (3 - 2 * t);

    /// <summary>Goes a little too far and comes back.</summary>
    public static readonly Ease BackOut = static t => 1 + 2.70158f * MathF.Pow(t - 1, 3) + 1.70158f * MathF.Pow(t - 1, 2);

    /// <summary>
    /// Four parabolas, where 7.5625 is 2.75 squared, so the first reaches 1 at t = 1/2.75. Each
    /// later arm shifts t before the second factor reads it, which squares the shifted value.
    /// </summary>
    public static readonly Ease BounceOut = static t => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t -= 1.5f / 2.75f) * t + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t -= 2.25f / 2.75f) * t + 0.9375f,
        _ => 7.5625f * (t -= 2.625f / 2.75f) * t + 0.984375f,
    };
}
