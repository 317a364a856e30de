using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// A light that hangs somewhere and lights what is near it: a fire, a lit wicket. The five nearest to the camera count, in the two higher
/// qualities.
/// </summary>
public sealed class Lamp : Component
{
    public SKColor Colour { get; set; } = SKColors.White;
    public float Strength { get; set; } = 1;

    /// <summary>Metres beyond which nothing of it is left.</summary>
    public float Reach { get; set; } = 5;

    protected internal override void OnEnabled() => Game.Service<Lamps>().All.Add(this);
    protected internal override void OnDisabled() => Game.Service<Lamps>().All.Remove(this);
}

internal sealed class Lamps
{
    public const int Most = 5;

    private readonly Vector4[] values = new Vector4[Most * 2];

    public List<Lamp> All { get; } = [];

    /// <summary>As the shaders read them: the place and one through the square of the reach, then the light.</summary>
    public ReadOnlySpan<Vector4> For(Vector3 eye)
    {
        Array.Clear(values);
        Span<float> away = stackalloc float[Most];
        away.Fill(float.MaxValue);
        foreach (var lamp in All)
        {
            if (lamp.Strength <= 0) continue;
            var (distance, place) = (Vector3.DistanceSquared(eye, lamp.Position), 0);
            while (place < Most && away[place] <= distance) place++;
            if (place == Most) continue;
            for (var i = Most - 1; i > place; i--)
                (away[i], values[i * 2], values[i * 2 + 1]) = (away[i - 1], values[i * 2 - 2], values[i * 2 - 1]);
            away[place] = distance;
            values[place * 2] = new Vector4(lamp.Position, 1 / (lamp.Reach * lamp.Reach));
            values[place * 2 + 1] = new Vector4(lamp.Colour.ToLight() * lamp.Strength, 0);
        }
        return values;
    }
}
