using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A flame lights the grass around it for as long as it burns, and flickers.</summary>
public sealed class FireLight : Component
{
    private const float Seconds = 1.3f, Brightest = 2.6f;

    private Lamp lamp = null!;
    private float age;

    protected override void OnCreated() =>
        lamp = Object.Add<Lamp>(static light => (light.Colour, light.Reach, light.Strength) = (new SKColor(0xFFFF9A3C), 11, 0));

    protected override void OnUpdate()
    {
        age += Time.Delta;
        lamp.Strength = Brightest * MathF.Min(age * 6, 1) * MathF.Max(0, 1 - age / Seconds) * (0.82f + 0.18f * MathF.Sin(age * 41));
        if (age >= Seconds) Object.Destroy();
    }
}
