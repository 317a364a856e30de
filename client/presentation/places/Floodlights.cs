using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The lamps of the towers by night: a glare that one sees against, and beams in the damp air.</summary>
public sealed class Floodlights : FlatView
{
    private const float Glare = 15, Halo = 34, BeamWidth = 22;

    private static readonly SKColor Light = new(0xFFF2F5FF);

    /// <summary>Where the heads of the towers are.</summary>
    public Vector3[] Heads { get; set; } = [];

    protected override void Draw(FlatBatch batch)
    {
        foreach (var head in Heads)
        {
            // Straight into the lamps it is brightest, from behind one sees nothing.
            var facing = Vector3.Dot(Vector3.Normalize(batch.Eye - head), Vector3.Normalize((-head) with { Y = 0 }));
            if (facing < 0.05f) continue;
            batch.Glow(head, Halo, Light, 0.16f * facing);
            batch.Sprite(SpriteShape.Star, head, batch.Right * Glare, batch.Up * Glare, Light, 0.55f * facing, 1);
            var end = (head * 0.25f) with { Y = 0 };
            var across = Vector3.Cross(end - head, batch.Eye - head);
            if (across.LengthSquared() < 1) continue;
            across = Vector3.Normalize(across);
            batch.Ribbon(head - across * 5, head + across * 5, end + across * BeamWidth, end - across * BeamWidth, Light, Light,
                0.10f * facing, 0, 1, isSoft: true);
        }
    }
}
