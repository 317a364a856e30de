using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A beam of light stands over each man who was not there before: from the bat one sees which gaps are gone.</summary>
internal sealed class CopyBeams : Spell
{
    private const float High = 9, Wide = 0.55f;

    private static readonly SKColor Blue = new(0xFF46C8FF);

    protected override void Draw(FlatBatch batch)
    {
        foreach (var fielder in Match.mFielderManager.mTotalFielders)
        {
            if (!Match.mFielderManager.Placement.IsAdditional(fielder)) continue;
            var foot = fielder.Position with { Y = 0.03f };
            Cord(batch, foot, foot + Vector3.UnitY * High * Grown, Wide, Wide, Blue, 0.5f, glow: 0.5f);
            Cord(batch, foot, foot + Vector3.UnitY * High * Grown, Wide * 0.3f, Wide * 0.3f, SKColors.White, 0.7f);
            batch.Ring(foot, 0.9f, 1.3f, Blue);
        }
    }
}
