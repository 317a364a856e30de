/*
 * Draws a stretch of net between two points, with sheet, ropes and lower hem hanging from an edge
 * that sinks as risen grows, and gives it a surface of high friction and hardly any bounce.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Nets as high as a house: the ball falls down at their feet.</summary>
public sealed class AbilityNets : AbilityFence
{
    private const float High = 13, Mesh = 2.2f, Rope = 0.13f, Hem = 0.55f;

    private static readonly SKColor Post = new(0xFF16224F), Green = new(0xFF12C97F);

    protected override PhysicsSurface Surface { get; } = new(Friction: 0.9f, Bounce: 0.04f, Rolling: 0.3f);

    /// <summary>They drop from above.</summary>
    protected override void Draw(FlatBatch batch, Vector3 from, Vector3 to, float risen)
    {
        // The upper edge stays at 13 while the lower one sinks: risen 0.5 puts it at 6.5, and
        // anything from 1 on at the ground.
        var (top, low) = (Vector3.UnitY * High, Vector3.UnitY * High * (1 - Math.Min(risen, 1)));
        var way = Vector3.Normalize(to - from);
        batch.Quad(from + low, to + low, to + top, from + top, SKColors.White, opacity: 0.12f);
        batch.Quad(from, from + way * 0.3f, from + way * 0.3f + top, from + top, Post);
        // Rounding up keeps the gaps no wider than Mesh: 10 metres give 5 columns of 2 metres,
        // with ropes only at the 4 borders between them.
        var columns = (int)MathF.Ceiling(Vector3.Distance(from, to) / Mesh);
        for (var i = 1; i < columns; i++)
        {
            var at = Vector3.Lerp(from, to, i / (float)columns);
            batch.Quad(at + low, at + way * Rope + low, at + way * Rope + top, at + top, SKColors.White, opacity: 0.75f);
        }
        for (var y = low.Y; y <= High; y += Mesh)
            batch.Quad(from + Vector3.UnitY * y, to + Vector3.UnitY * y, to + Vector3.UnitY * (y + Rope),
                from + Vector3.UnitY * (y + Rope), SKColors.White, opacity: 0.75f);
        // Without its hems one would look for it before the colours of the crowd.
        foreach (var hem in (ReadOnlySpan<Vector3>)[low, top])
            batch.Quad(from + hem, to + hem, to + hem + Vector3.UnitY * Hem, from + hem + Vector3.UnitY * Hem, Green);
    }
}
