/*
 * Measures how far a point lies from a turned and scaled box, which Collider.Sweep uses to step a
 * sphere ahead. Collider.Refresh has to run first: it sets Place, then calls Fit for the half
 * edges.
 */
using System.Numerics;

namespace Quorvale.Engine;

public sealed class BoxCollider : Collider
{
    private Vector3 size = Vector3.One, half;

    /// <summary>Whole edges, before the object's scale.</summary>
    public Vector3 Size { get => size; set { size = value; Resize(); } }

    internal override float DistanceTo(Vector3 point, out Vector3 normal)
    {
        var at = Exact.Into(point - Place.Middle, Place);
        var over = new Vector3(MathF.Abs(at.X) - half.X, MathF.Abs(at.Y) - half.Y, MathF.Abs(at.Z) - half.Z);
        if (over.X <= 0 && over.Y <= 0 && over.Z <= 0)
        {
            // Inside: the nearest face is the way out.
            if (over.X >= over.Y && over.X >= over.Z) normal = at.X < 0 ? -Place.Right : Place.Right;
            else if (over.Y >= over.Z) normal = at.Y < 0 ? -Place.Up : Place.Up;
            else normal = at.Z < 0 ? -Place.Forward : Place.Forward;
            // The largest is the one closest to zero: with half edges of 1, a point at (0.5, 0, 0)
            // gives -0.5.
            return MathF.Max(over.X, MathF.Max(over.Y, over.Z));
        }
        // Axes within the box add nothing: half edges of 1 and a point at (-4, 5, 0) give (-3, 4,
        // 0), so a distance of 5.
        var gap = new Vector3(Gap(over.X, at.X), Gap(over.Y, at.Y), Gap(over.Z, at.Z));
        var distance = Exact.Length(gap);
        normal = Exact.OutOf(gap / distance, Place);
        return distance;
    }

    private protected override void Fit(Vector3 scale)
    {
        // A mirroring scale must not make an edge negative, or no point would count as inside.
        half = new Vector3(MathF.Abs(size.X * scale.X), MathF.Abs(size.Y * scale.Y), MathF.Abs(size.Z * scale.Z)) / 2;
        Surround(half);
    }

    private static float Gap(float over, float side) => over <= 0 ? 0 : side < 0 ? -over : over;
}
