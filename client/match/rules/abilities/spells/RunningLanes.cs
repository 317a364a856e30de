using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Golden lanes beside the pitch, on which arrows run from crease to crease: each run is worth more.</summary>
internal sealed class RunningLanes : Spell
{
    private const float Inner = 1.62f, Wide = 0.5f, End = 12.4f, Gap = 1.6f, Y = 0.024f, Speed = 5;

    protected override void Draw(FlatBatch batch)
    {
        var (gold, reach, shift) = (Theme.Current[Role.Sun].Light, End * Grown, (float)(Time.Now * Speed % Gap));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var (inner, outer) = (Inner * side, (Inner + Wide) * side);
            batch.Quad(new Vector3(inner, Y, -reach), new Vector3(outer, Y, -reach), new Vector3(outer, Y, reach),
                new Vector3(inner, Y, reach), gold, opacity: 0.9f);
            var middle = (inner + outer) / 2;
            for (var at = shift - reach; at < reach - 0.7f; at += Gap)
            {
                // One lane leads up the pitch, the other one down.
                var (foot, tip) = (at * side, (at + 0.55f) * side);
                foreach (var half in (ReadOnlySpan<float>)[inner, outer])
                    batch.Quad(new Vector3(half, Y + 0.004f, foot), new Vector3(middle, Y + 0.004f, tip), new Vector3(middle, Y + 0.004f, tip + 0.35f * side),
                        new Vector3(half, Y + 0.004f, foot + 0.35f * side), SKColors.White, opacity: 0.95f);
            }
        }
    }
}
