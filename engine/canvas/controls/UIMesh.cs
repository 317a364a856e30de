using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A flat shape out of triangles, wherever and however large it was made.</summary>
/// <param name="Points">Its corners, y down.</param>
/// <param name="Shine">Of each corner: where along a light that runs over the shape it lies.</param>
/// <param name="Triangles">Three corners each.</param>
public sealed record FlatMesh(Vector2[] Points, float[] Shine, int[] Triangles)
{
    internal (Vector2 Middle, Vector2 Extent) Bounds { get; } = BoundsOf(Points);

    private static (Vector2, Vector2) BoundsOf(Vector2[] points)
    {
        var (min, max) = (points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max));
        return ((min + max) / 2, (max - min) / 2);
    }
}

/// <summary>Draws a shape of its own in the interface, as large as its box allows.</summary>
public sealed class UIMesh(SceneObject? parent, FlatMesh customMesh) : Widget(parent)
{
    public SKColor Colour { get; set; } = SKColors.White;

    /// <summary>How often the light lies on the shape, and how far it has come.</summary>
    public Vector2 SpriteScaleOffset { get; set; }

    protected internal override void Draw(Brush brush)
    {
        var (middle, extent) = customMesh.Bounds;
        var scale = MathF.Min(Actual.X / MathF.Max(2 * extent.X, 1e-4f), Actual.Y / MathF.Max(2 * extent.Y, 1e-4f));
        var triangles = customMesh.Triangles;
        for (var i = 0; i + 2 < triangles.Length; i += 3) brush.Triangle(Corner(triangles[i]), Corner(triangles[i + 1]), Corner(triangles[i + 2]));

        (Vector2, SKColor) Corner(int which)
        {
            const float dark = 0.35f;
            var light = dark + (1 - dark) * (0.5f + 0.5f * MathF.Cos(MathF.Tau * (customMesh.Shine[which] * SpriteScaleOffset.X - SpriteScaleOffset.Y)));
            return ((customMesh.Points[which] - middle) * scale + Actual / 2, Colour.WithAlpha((byte)(Colour.Alpha * light)));
        }
    }
}
