/*
 * Each draw first asks the marker whether the lengths are shown, then takes the chosen one from
 * the Z of the trajectory's P3, so the highlight follows that point with no state kept here.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>While the bowler moves his mark, the pitch shows its four lengths, and the one that he has chosen.</summary>
public sealed class PitchLengthGuide : FlatView
{
    private const float HalfWidth = 1.5f, Height = 0.022f;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void Draw(FlatBatch batch)
    {
        if (!Match.Marker.IsPitchLengthShown) return;
        var chosen = PitchLength.GetBallLength(Match.Trajectory.P3.Z);
        foreach (var length in PitchLength.All)
        {
            var (from, to) = length.Stretch();
            Stretch(batch, from, to, length == chosen ? Theme.Current[Role.Sun].Light : SKColors.White, length == chosen ? 0.4f : 0.1f);
            // The line is centred on the end of the stretch: with to at 8 it covers 8.025 to
            // 7.975. The from edge gets none of its own.
            Stretch(batch, to + 0.025f, to - 0.025f, SKColors.White, 0.7f);
        }
    }

    private static void Stretch(FlatBatch batch, float from, float to, SKColor colour, float opacity) => batch.Quad(
        new Vector3(-HalfWidth, Height, from), new Vector3(HalfWidth, Height, from), new Vector3(HalfWidth, Height, to),
        new Vector3(-HalfWidth, Height, to), colour, opacity: opacity);
}
