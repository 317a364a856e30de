using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Simple models that need no file.</summary>
public static class Shapes
{
    /// <summary>A flat rectangle on the ground, in cells small enough to be lit and hazed well.</summary>
    public static Model Ground(string material, float width, float length, int cells = 8)
    {
        var points = new List<Vector3>();
        var corners = new List<int>();
        for (var i = 0; i <= cells; i++)
            for (var j = 0; j <= cells; j++) points.Add(new Vector3((i / (float)cells - 0.5f) * width, 0, (j / (float)cells - 0.5f) * length));
        for (var i = 0; i < cells; i++)
            for (var j = 0; j < cells; j++)
            {
                var a = i * (cells + 1) + j;
                corners.AddRange([a, a + cells + 1, a + 1, a + 1, a + cells + 1, a + cells + 2]);
            }
        return Make(material, [.. points], [.. points.Select(static _ => Vector3.UnitY)], [.. corners]);
    }

    /// <summary>Any triangles of one material. Seen from outside their corners run counter-clockwise.</summary>
    public static Model Make(string material, Vector3[] points, Vector3[] normals, int[] corners, Vector2[]? textureAt = null) =>
        new(material, Skeleton.None, [], [new ModelMaterial(material, Vector4.One)],
            () => [new ModelPart(material, Matrix4x4.Identity, [new Surface(0, points, normals, textureAt, null, null, null, corners)])]);
}
