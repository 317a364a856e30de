/*
 * Measures how far a point is from a cylinder and which way leads away from it. Fit works out r
 * and half from the sizes and the scale; DistanceTo turns the point into the cylinder's own axes,
 * compares it with them and turns the normal back. Solid cylinders give negative distances inside,
 * hollow ones never do.
 */
using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// A cylinder along the object's up. With <see cref="IsHollow"/> it is a wall around a round ground, met from both sides.
/// </summary>
public sealed class CylinderCollider : Collider
{
    private float radius = 0.5f, height = 1, r, half;

    public float Radius { get => radius; set { radius = value; Resize(); } }
    public float Height { get => height; set { height = value; Resize(); } }
    public bool IsHollow { get; set; }

    internal override float DistanceTo(Vector3 point, out Vector3 normal)
    {
        var at = Exact.Into(point - Place.Middle, Place);
        var out2 = MathF.Sqrt(at.X * at.X + at.Z * at.Z);
        var side = out2 < 1e-6f ? Vector3.UnitX : new Vector3(at.X / out2, 0, at.Z / out2);
        var (aside, above) = (out2 - r, MathF.Abs(at.Y) - half);
        var up = new Vector3(0, at.Y < 0 ? -1 : 1, 0);
        if (IsHollow)
        {
            // Inside the wall aside is negative, which turns this vector towards the axis, so the
            // normal faces whichever side the point is on.
            var toWall = side * aside + up * MathF.Max(above, 0);
            var free = Exact.Length(toWall);
            normal = Exact.OutOf(free < 1e-6f ? -side : toWall / free, Place);
            return free;
        }
        if (aside <= 0 && above <= 0)
        {
            // The nearer surface wins: with aside -0.6 and above -0.5 that is the cap, so the
            // distance is -0.5.
            normal = Exact.OutOf(aside > above ? side : up, Place);
            return MathF.Max(aside, above);
        }
        var gap = side * MathF.Max(aside, 0) + up * MathF.Max(above, 0);
        var distance = Exact.Length(gap);
        normal = Exact.OutOf(gap / distance, Place);
        return distance;
    }

    private protected override void Fit(Vector3 scale)
    {
        (r, half) = (MathF.Abs(radius * scale.X), MathF.Abs(height * scale.Y) / 2);
        Surround(new Vector3(r, half, r));
    }
}
