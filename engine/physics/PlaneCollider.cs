/*
 * Treats the ground as a signed height above a plane through the object's middle, which lets Sweep
 * find the moment of touch with one division.
 */
using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Ground without end: solid below, open towards the object's up.</summary>
public sealed class PlaneCollider : Collider
{
    internal override float DistanceTo(Vector3 point, out Vector3 normal)
    {
        normal = Place.Up;
        return Exact.Dot(point - Place.Middle, normal);
    }

    internal override float Sweep(Vector3 from, Vector3 move, float length, float radius, out Vector3 normal)
    {
        var free = DistanceTo(from, out normal) - radius;
        var towards = -Exact.Dot(move, normal);
        if (towards <= 0) return 2;
        // The result is a share of the move, and 2 means no touch: 2 free and 4 towards give 0.5.
        return free <= PhysicsWorld.Skin ? 0 : free > towards ? 2 : free / towards;
    }

    private protected override void Fit(Vector3 scale) =>
        (Least, Most) = (new Vector3(float.NegativeInfinity), new Vector3(float.PositiveInfinity));
}
