/*
 * Puts a ring and a ten-sided wall of light round each fielder who is not too near the camera.
 * Walls rise with Grown, while the rings have their full width at once. One beat, worked out
 * before the loop, makes them all pulse together.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The whole side is wide awake: light stands around each of them, and most around the bowler.</summary>
internal sealed class WakeLights : Spell
{
    private const int Sides = 10;

    private static readonly SKColor Green = new(0xFF12C97F), Gold = new(0xFFFFC629);

    protected override void Draw(FlatBatch batch)
    {
        var (grown, beat) = (Grown, 0.75f + 0.25f * MathF.Sin((float)Time.Now * 6));
        // Without a current bowler this is null, no fielder matches it, and all get the green,
        // lower light.
        var bowler = Match.mFielderManager.mCurrentBowler?.mMyFielder;
        foreach (var fielder in Match.mFielderManager.mTotalFielders)
        {
            var (isBowler, foot) = (fielder == bowler, fielder.Position with { Y = 0.03f });
            if (IsBeforeEye(batch, foot)) continue;
            var (colour, high, wide) = (isBowler ? Gold : Green, (isBowler ? 2.6f : 1.7f) * grown, isBowler ? 0.95f : 0.8f);
            // Beat swings between 0.5 and 1, so the ring dims but does not go out.
            batch.Ring(foot, wide * 0.82f, wide, colour, beat);
            for (var side = 0; side < Sides; side++)
            {
                var (a, b) = (foot + Way(side) * wide, foot + Way(side + 1) * wide);
                batch.Ribbon(a, b, b + Vector3.UnitY * high, a + Vector3.UnitY * high, colour, colour, 0.55f * beat, 0);
            }
        }
    }

    private static Vector3 Way(int side)
    {
        // Side 10 is a whole turn and lands on side 0 again, so the wall closes without a
        // remainder.
        var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
        return new Vector3(sin, 0, cos);
    }
}
