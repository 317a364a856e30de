using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The mark has gone down in sand. Whirls wander over the pitch, and the ball may land in any of them.</summary>
internal sealed class SunkenMarker : Spell
{
    private const int Whirls = 5;
    private const float Nearest = -9.6f, Gap = 1.9f, Across = 0.75f, Turn = 0.9f;

    protected override void Draw(FlatBatch batch)
    {
        for (var i = 0; i < Whirls; i++)
        {
            var (sin, cos) = MathF.SinCos((float)(Time.Now * Turn) + i * 2.4f);
            QuickSand.Sink(batch, new Vector3(sin * Across, 0, Nearest + Gap * i + cos * 0.4f), Grown);
        }
    }
}
