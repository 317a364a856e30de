using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A flame lights the grass around it for as long as it burns, and flickers; a rocket lights half the ground in its own colour.</summary>
public sealed class FireLight : Component
{
    private const float Seconds = 1.3f;

    private Lamp lamp = null!;
    private float age;

    public SKColor Colour { get; set; } = new(0xFFFF9A3C);
    public float Brightest { get; set; } = 2.6f;

    /// <summary>In metres.</summary>
    public float Reach { get; set; } = 11;

    protected override void OnCreated() =>
        lamp = Object.Add<Lamp>(light => (light.Colour, light.Reach, light.Strength) = (Colour, Reach, 0));

    protected override void OnUpdate()
    {
        age += Time.Delta;
        lamp.Strength = Brightest * MathF.Min(age * 6, 1) * MathF.Max(0, 1 - age / Seconds) * (0.82f + 0.18f * MathF.Sin(age * 41));
        if (age >= Seconds) Object.Destroy();
    }
}
