/*
 * Lays a sheet of sand over the pitch, moves wavy crests along it and draws closing rings at the
 * feet of both batsmen. Time drives the motion, while Grown only fades it all in. Sink is static
 * and takes its growth as an argument, because SunkenMarker draws its whirls with it too.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The pitch has turned into quicksand: it drifts, and whoever stands on it sinks in.</summary>
internal sealed class QuickSand : Spell
{
    private const float HalfWidth = 1.9f, End = Pitch.Stumps, Y = 0.02f, Gap = 1.1f;

    private static readonly SKColor Wet = new(0xFFAB6E32), Crest = new(0xFFE6B970), Deep = new(0xFF6B3F18);

    protected override void Draw(FlatBatch batch)
    {
        var (grown, drift) = (Grown, (float)(Time.Now * 0.4 % Gap));
        batch.Quad(new Vector3(-HalfWidth, Y, -End), new Vector3(HalfWidth, Y, -End), new Vector3(HalfWidth, Y, End),
            new Vector3(-HalfWidth, Y, End), Wet, opacity: 0.85f * grown);
        // When drift falls from 1.1 back to 0, each crest takes the place its neighbour had
        // reached, so the jump cannot be seen.
        for (var z = drift - End; z < End; z += Gap)
            for (var part = 0; part < 8; part++)
            {
                var (from, to) = (OnCrest(part, z), OnCrest(part + 1, z));
                batch.Quad(from, to, to + Vector3.UnitZ * 0.16f, from + Vector3.UnitZ * 0.16f, Crest, opacity: 0.7f * grown);
            }
        Sink(batch, Striker, grown);
        // There may be no non-striker; then only the striker sinks.
        if (Match.mBatsmanManager.mNonStrikerBatsman is { } other) Sink(batch, other.Position with { Y = 0 }, grown);
    }

    private static Vector3 OnCrest(int part, float z)
    {
        // Eight parts need nine points: part 0 is at -1.9, part 4 at 0 and part 8 at 1.9.
        var x = -HalfWidth + part * HalfWidth / 4;
        return new Vector3(x, Y + 0.005f, z + 0.22f * MathF.Sin(x * 2.2f + z * 1.7f));
    }

    /// <summary>Rings that close in on his feet, or on whatever else goes down there.</summary>
    public static void Sink(FlatBatch batch, Vector3 feet, float grown)
    {
        for (var ring = 0; ring < 3; ring++)
        {
            // Away falls from 1 towards 0, and opacity rises as the ring shrinks. A ring thus
            // starts anew at the outside unseen, with the three a third of a cycle apart.
            var away = 1 - (float)((Time.Now * 0.6 + ring / 3.0) % 1);
            batch.Ring(feet with { Y = Y + 0.01f }, 1.1f * away, 1.1f * away + 0.1f, Deep, (1 - away) * grown);
        }
        batch.Ring(feet with { Y = Y + 0.012f }, 0, 0.42f, Deep, 0.7f * grown);
    }
}
