using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Five of each side stand before their benches at the rope, in the kit of those who play, and live every ball with them.</summary>
public sealed class Substitutes : Component
{
    private const int Each = 5;

    /// <summary>Before the roof of the bench, on its floor; and degrees from one to the next.</summary>
    private const float Away = 64.85f, Floor = 0.24f, Gap = 0.92f;

    /// <summary>Of the figures in fans.glb: ours and the guests'.</summary>
    private static readonly int[] Ours = [13, 14, 17, 18, 19], Guests = [15, 16, 20, 21, 22];

    private readonly List<Fan> fans = [];
    private float seconds;

    public EnvironmentManager Place { get; set; } = null!;
    public BenchEntry[] Benches { get; set; } = [];
    public float Stretch { get; set; } = 1;

    /// <summary>Where those of a side stand, and the way they look.</summary>
    public (Vector3 Place, float Yaw)? BenchOf(int side)
    {
        if (Array.Find(Benches, bench => bench.Side == side) is not { } found) return null;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(found.Degrees));
        return (new Vector3(sin * Away * Stretch, Floor, cos * Away * Stretch), found.Degrees + 180);
    }

    /// <summary>While better ones stand in for them; 0: all are there.</summary>
    public void Hide(int side)
    {
        foreach (var fan in fans) fan.Body.SetActive(fan.Side != side);
    }

    protected override void OnStarted()
    {
        foreach (var bench in Benches)
            for (var i = 0; i < Each; i++)
            {
                var degrees = bench.Degrees + (i - Each / 2) * Gap;
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
                fans.Add(new Fan((bench.Side > 0 ? Ours : Guests)[i], Object) { At = new Vector3(sin * Away * Stretch, Floor, cos * Away * Stretch),
                    Yaw = degrees + 180, Side = bench.Side, Temper = (i * 3 % Each + 0.5f) / Each });
            }
    }

    protected override void OnUpdate()
    {
        seconds += Time.Delta;
        foreach (var fan in fans) fan.Move(seconds, Place.Spectators.MoodOf(fan.Side));
    }
}
