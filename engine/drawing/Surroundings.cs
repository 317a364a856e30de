using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>Light, sky and air of a place: set it with <c>Surroundings.Current = ...</c> when the place is shown.</summary>
public sealed record Surroundings
{
    /// <summary>From the ground to the sun.</summary>
    public Vector3 SunFrom { get; init; } = new(-0.35f, 1, 0.75f);

    public SKColor SunColour { get; init; } = new(255, 238, 214);
    public float SunStrength { get; init; } = 1.42f;

    /// <summary>Up to three more lights from afar. They throw no shadows; on the two lower qualities they come from everywhere.</summary>
    public IReadOnlyList<FarLight> Others { get; init => (field, OtherLights, SpreadLight) = (value, FarLight.ForShaders(value), FarLight.Spread(value)); } = [];

    internal Vector4[] OtherLights { get; private init; } = FarLight.ForShaders([]);

    /// <summary>What is left of them there.</summary>
    internal Vector3 SpreadLight { get; private init; }

    /// <summary>Light from above and from the ground.</summary>
    public SKColor FromSky { get; init; } = new(173, 191, 225);
    public SKColor FromGround { get; init; } = new(140, 148, 114);
    public float AmbientStrength { get; init; } = 0.66f;

    public SKColor SkyTop { get; init; } = new(74, 157, 232);
    public SKColor SkyBottom { get; init; } = new(170, 216, 245);

    /// <summary>The colour in which far things fade, from and to how many metres, and how much at most.</summary>
    public SKColor Haze { get; init; } = new(168, 214, 245);
    public float HazeFrom { get; init; } = 25;
    public float HazeTo { get; init; } = 110;
    public float HazeMost { get; init; } = 0.45f;

    /// <summary>What stands around a field and keeps the sun off a part of it.</summary>
    public Ring? Ring { get; init; }

    /// <summary>How much of the sun a drifting cloud takes away.</summary>
    public float CloudShade { get; init; }

    /// <summary>By night lamps light the middle: this much of their light is missing at the edge.</summary>
    public float DimEdge { get; init; }

    /// <summary>Over all that the window shows of the world.</summary>
    public Grading Grading { get; init; } = Grading.None;

    public static Surroundings Current
    {
        get => Game.Service<Held>().Value;
        set => Game.Service<Held>().Value = value;
    }

    private sealed class Held
    {
        public Surroundings Value { get; set; } = new();
    }
}

/// <param name="From">From what is lit towards the light.</param>
public readonly record struct FarLight(Vector3 From, SKColor Colour, float Strength)
{
    private const int Most = 3;

    internal static Vector3 Spread(IReadOnlyList<FarLight> lights)
    {
        const float share = 0.45f;
        var sum = Vector3.Zero;
        foreach (var light in lights) sum += light.Colour.ToLight() * light.Strength;
        return sum * share;
    }

    /// <summary>For each its direction, then its light.</summary>
    internal static Vector4[] ForShaders(IReadOnlyList<FarLight> lights)
    {
        var values = new Vector4[Most * 2];
        for (var i = 0; i < Math.Min(Most, lights.Count); i++)
        {
            values[i * 2] = new Vector4(Vector3.Normalize(lights[i].From), 0);
            values[i * 2 + 1] = new Vector4(lights[i].Colour.ToLight() * lights[i].Strength, 1);
        }
        return values;
    }
}

/// <summary>A wall around the middle of the world, with up to four higher pieces.</summary>
/// <param name="Away">Metres from the middle.</param>
/// <param name="Height">Of all that is not a higher piece.</param>
/// <param name="Stands">Degrees from +z to +x to the middle of each, half its breadth in degrees, its height.</param>
public sealed record Ring(float Away, float Height, IReadOnlyList<Vector3> Stands)
{
    /// <summary>As the shaders read them.</summary>
    internal Vector4[] Pieces { get; } =
        [.. Enumerable.Range(0, 4).Select(i => i < Stands.Count ? Piece(Stands[i]) : new Vector4(0, 0, 2, 0))];

    private static Vector4 Piece(Vector3 stand)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(stand.X));
        return new Vector4(sin, cos, MathF.Cos(float.DegreesToRadians(stand.Y)), stand.Z);
    }
}
