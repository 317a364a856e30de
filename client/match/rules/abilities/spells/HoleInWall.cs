/*
 * Paints a jagged hole and its cracks in the plane given by the object's rotation, at full size at
 * once, since Grown plays no part. Outline and cracks both take their points from Corner, so each
 * crack starts exactly on the edge.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Where a ball has gone through a wall there is a hole, and cracks run from it.</summary>
internal sealed class HoleInWall : Spell
{
    private const int Corners = 13;

    private static readonly SKColor Dark = new(0xFF131A30), Broken = new(0xFFF4EBD8);

    protected override void Draw(FlatBatch batch)
    {
        var middle = Object.Position with { Y = MathF.Max(Object.Position.Y, 1.1f) };
        for (var i = 0; i < Corners; i++)
        {
            var (from, to) = (Corner(i, 1), Corner(i + 1, 1));
            // The pale shape is 1.18 times as large, which leaves a rim round the dark one.
            batch.Quad(middle + from * 1.18f, middle + to * 1.18f, middle, middle, Broken);
            batch.Quad(middle + from, middle + to, middle, middle, Dark);
            if (i % 2 == 0) Cord(batch, middle + from, middle + Corner(i, 2.4f + i % 3 * 0.5f), 0.12f, 0.02f, Dark);
        }
    }

    private Vector3 Corner(int i, float away)
    {
        var (sin, cos) = MathF.SinCos(i % Corners * MathF.Tau / Corners);
        // The remainder runs through 0, 2, 4, 1, 3, so the edge is uneven but the same in each
        // frame: corner 1 gets 0.85 + 0.3 * 0.5 = 1. Corner 13 wraps to 0 and closes the outline.
        var radius = (0.85f + 0.3f * (i % Corners * 7 % 5 / 4f)) * away;
        return Vector3.Transform(new Vector3(cos * radius, sin * radius, 0), Object.LocalRotation);
    }
}
