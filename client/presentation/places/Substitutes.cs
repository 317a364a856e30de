using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Five of each side stand before their benches at the rope, in the kit of those who play, and live every ball with them.</summary>
public sealed class Substitutes : Component
{
    private const int Each = 5;

    /// <summary>Before the roof of the bench, on its floor; and degrees from one to the next.</summary>
    private const float Away = 64.85f, Floor = 0.24f, Gap = 0.92f;

    /// <summary>Of the figures in fans.glb those with free hands, and what their shirt and its trim are made of there.</summary>
    private static readonly (int Kind, string Shirt, string Trim)[] Figures =
        [(1, "FanBlue", "FanSun"), (6, "FanRed", "FanWhite"), (3, "FanSun", "FanBlue"), (11, "FanRose", "FanWhite"), (8, "FanWhite", "FanRed")];

    private readonly List<Fan> fans = [];
    private float seconds;

    public PlaceView Place { get; set; } = null!;
    public BenchEntry[] Benches { get; set; } = [];
    public float Stretch { get; set; } = 1;

    /// <summary>Where those of a side stand, and the way they look.</summary>
    public (Vector3 Place, float Yaw)? BenchOf(int side)
    {
        if (Array.Find(Benches, bench => bench.Side == side) is not { } found) return null;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(found.Degrees));
        return (new Vector3(sin * Away * Stretch, Floor, cos * Away * Stretch), found.Degrees + 180);
    }

    protected override void OnStarted()
    {
        foreach (var bench in Benches)
            for (var i = 0; i < Each; i++)
            {
                var (kind, shirt, trim) = Figures[(i + (bench.Side > 0 ? 0 : 2)) % Figures.Length];
                var degrees = bench.Degrees + (i - Each / 2) * Gap;
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
                var fan = new Fan(kind, Object) { At = new Vector3(sin * Away * Stretch, Floor, cos * Away * Stretch), Yaw = degrees + 180, Side = bench.Side, Temper = (i * 3 % Each + 0.5f) / Each };
                fan.Colour(shirt, SKColor.Parse(bench.Shirt));
                fan.Colour(trim, SKColor.Parse(bench.Trim));
                foreach (var trousers in new[] { "FanJeans", "FanSand" }) fan.Colour(trousers, SKColor.Parse(bench.Shirt));
                fans.Add(fan);
            }
    }

    protected override void OnUpdate()
    {
        seconds += Time.Delta;
        foreach (var fan in fans) fan.Move(seconds, Place.Spectators.MoodOf(fan.Side));
    }
}
