using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where the bowler's stumps were, light runs in rings, and whoever throws there throws at nothing.</summary>
internal sealed class LostStumps : Spell
{
    private const int Rings = 3;
    private const float Widest = 3, High = 1.5f;

    private static readonly Vector3 Place = Pitch.StumpsAt(ThrowBallEnd.eBowlerEnd, 0.03f);

    protected override void Draw(FlatBatch batch)
    {
        var (violet, beat) = (Theme.Current[Role.Violet].Light, 0.45f + 0.35f * MathF.Sin((float)Time.Now * 7));
        for (var ring = 0; ring < Rings; ring++)
        {
            var share = (float)((Time.Now * 0.7 + ring / (double)Rings) % 1);
            batch.Ring(Place, Widest * share, Widest * share + 0.35f, violet, (1 - share) * Grown);
        }
        // A breath of them is left.
        foreach (var x in (ReadOnlySpan<float>)[-0.26f, 0, 0.26f])
            Cord(batch, Place + Vector3.UnitX * x, Place + new Vector3(x, High, 0), 0.11f, 0.11f, violet, beat * Grown);
    }
}
