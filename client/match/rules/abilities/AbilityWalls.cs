using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Barricades all around: they throw the ball back before it reaches the rope.</summary>
public sealed class AbilityWalls : AbilityFence
{
    private const float High = 2.8f, Curtain = 13;
    private const int Stripes = 4;

    private static readonly SKColor Gold = new(0xFFFFC629), Ink = new(0xFF16224F);

    protected override PhysicsSurface Surface => Boards;

    /// <summary>In a hall they stand before its own walls, and off one of those everybody may be caught.</summary>
    public override bool MayGive(BallResult call) => !Match.IsOutdoor || base.MayGive(call);

    protected override void Draw(FlatBatch batch, Vector3 from, Vector3 to, float risen)
    {
        var (up, slant) = (new Vector3(0, High * risen, 0), 0.5f / Stripes);
        for (var i = 0; i < Stripes; i++)
        {
            var (left, middle, right) = (i / (float)Stripes, (i + 0.5f) / Stripes, (i + 1f) / Stripes);
            batch.Quad(On(left), On(middle), On(middle) + up, On(left) + up, Gold);
            batch.Quad(On(middle), On(right), On(right) + up, On(middle) + up, Ink);
        }
        // Above the boards stands a curtain of light, as high as anybody hits.
        batch.Ribbon(from + up, to + up, to + up * (Curtain / High), from + up * (Curtain / High), Gold, Gold, 0.34f * risen, 0, glow: 0.5f);

        Vector3 On(float share) => Vector3.Lerp(from, to, share);
    }
}
