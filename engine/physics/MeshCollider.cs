/*
 * Finds the point of a triangle mesh that is nearest to a given point, and from it the distance
 * and normal. SetMesh checks and keeps the mesh in the object's own space; Fit builds world-space
 * triangles and the bounds around them from it. DistanceTo then works on those triangles alone, so
 * they hold only for the place and scale that Fit last saw.
 */
using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Any surface of triangles. Each is solid from both sides.</summary>
public sealed class MeshCollider : Collider
{
    private Vector3[] points = [];
    private int[] corners = [];
    private Triangle[] triangles = [];

    /// <summary>Corner points in the object's own space, and three indices for each triangle.</summary>
    public void SetMesh(Vector3[] newPoints, int[] newCorners)
    {
        // Checked before anything is stored, so a refused mesh leaves the old one in place. The
        // arrays are kept, not copied, and each Fit reads them again: the caller must not change
        // them afterwards.
        if (newCorners.Length % 3 != 0 || newCorners.Any(at => at < 0 || at >= newPoints.Length))
            throw new ArgumentException("A mesh needs three valid corners for each triangle.");
        (points, corners) = (newPoints, newCorners);
        Resize();
    }

    internal override float DistanceTo(Vector3 point, out Vector3 normal)
    {
        var best = float.MaxValue;
        var nearest = Vector3.Zero;
        foreach (ref readonly var triangle in triangles.AsSpan())
        {
            // Both sides are squared distances. A box that is no nearer than the best so far rules
            // out its triangle without the longer search.
            if (triangle.BoxDistance(point) >= best) continue;
            var on = triangle.Nearest(point);
            var gap = point - on;
            var distance = Exact.Dot(gap, gap);
            if (distance >= best) continue;
            (best, nearest) = (distance, on);
        }
        // Without triangles best is still float.MaxValue here, and the root of it, about 1.8e19,
        // is the distance returned.
        best = MathF.Sqrt(best);
        // The normal points to the side on which the point lies; on the surface itself there is no
        // such direction, and dividing would fail.
        normal = best > 1e-6f ? (point - nearest) / best : Vector3.UnitY;
        return best;
    }

    private protected override void Fit(Vector3 scale)
    {
        triangles = new Triangle[corners.Length / 3];
        (Least, Most) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (var i = 0; i < triangles.Length; i++)
        {
            triangles[i] = new Triangle(Out(i * 3), Out(i * 3 + 1), Out(i * 3 + 2));
            (Least, Most) = (Vector3.Min(Least, triangles[i].Least), Vector3.Max(Most, triangles[i].Most));
        }

        // Scale comes first, along the object's own axes, then the turn and the shift.
        Vector3 Out(int corner) => Place.Middle + Exact.OutOf(points[corners[corner]] * scale, Place);
    }

    private readonly struct Triangle(Vector3 a, Vector3 b, Vector3 c)
    {
        public readonly Vector3 Least = Vector3.Min(a, Vector3.Min(b, c)), Most = Vector3.Max(a, Vector3.Max(b, c));

        /// <summary>Squared distance to the box around: never more than to the triangle.</summary>
        public float BoxDistance(Vector3 p)
        {
            var x = MathF.Max(MathF.Max(Least.X - p.X, p.X - Most.X), 0);
            var y = MathF.Max(MathF.Max(Least.Y - p.Y, p.Y - Most.Y), 0);
            var z = MathF.Max(MathF.Max(Least.Z - p.Z, p.Z - Most.Z), 0);
            return x * x + y * y + z * z;
        }

        /// <summary>Looks which corner, edge or the face itself faces the point.</summary>
        public Vector3 Nearest(Vector3 p)
        {
            var (ab, ac, ap) = (b - a, c - a, p - a);
            var (d1, d2) = (Exact.Dot(ab, ap), Exact.Dot(ac, ap));
            if (d1 <= 0 && d2 <= 0) return a;
            var bp = p - b;
            var (d3, d4) = (Exact.Dot(ab, bp), Exact.Dot(ac, bp));
            if (d3 >= 0 && d4 <= d3) return b;
            var vc = d1 * d4 - d3 * d2;
            // Beside edge ab: with a (0,0,0), b (4,0,0), c (0,4,0) and p (1,-1,0), d1 is 4 and d3
            // is -12, so the share is 4/16 and the result (1,0,0).
            if (vc <= 0 && d1 >= 0 && d3 <= 0) return a + ab * (d1 / (d1 - d3));
            var cp = p - c;
            var (d5, d6) = (Exact.Dot(ab, cp), Exact.Dot(ac, cp));
            if (d6 >= 0 && d5 <= d6) return c;
            var vb = d5 * d2 - d1 * d6;
            if (vb <= 0 && d2 >= 0 && d6 <= 0) return a + ac * (d2 / (d2 - d6));
            var va = d3 * d6 - d5 * d4;
            if (va <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0) return b + (c - b) * ((d4 - d3) / (d4 - d3 + d5 - d6));
            var whole = va + vb + vc;
            // The three areas weigh the corners. They can add up to zero when the corners lie in
            // one line, and a stands in for the division.
            return whole == 0 ? a : a + ab * (vb / whole) + ac * (vc / whole);
        }
    }
}
