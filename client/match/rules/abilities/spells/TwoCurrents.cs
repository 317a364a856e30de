/*
 * Draws a turning broken ring on the pitch marker and two mirrored currents that bend away from
 * it, each ending in an arrowhead. All of it hangs on the marker's present position, so it moves
 * along with the marker.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Where the ball will pitch, two currents part: it can turn either way, and as far.</summary>
internal sealed class TwoCurrents : Spell
{
    private const int Pieces = 10;
    private const float Aside = 1.15f, BatZ = -11.6f, Y = 0.04f;

    private static readonly SKColor Deep = new(0xFF1E5FD0), Foam = new(0xFFBFE6FF);

    protected override void Draw(FlatBatch batch)
    {
        // Nothing is drawn while the marker is hidden or once play is past eBowlerThrowBall.
        if (!Match.Marker.IsPitchMarkerShown || Match.mCurrentGamePlayState > GamePlayState.eBowlerThrowBall) return;
        var (from, beat) = (Match.Marker.PitchMarkerPosition with { Y = Y }, (float)(Time.Now * 1.6 % 1));
        for (var turn = 0; turn < 12; turn++)
            batch.Ring(from, 0.5f, 0.62f, turn % 2 == 0 ? Deep : Foam, 1, turn * 30 + (float)(Time.Now * 200 % 360),
                turn * 30 + 24 + (float)(Time.Now * 200 % 360));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var before = from;
            for (var piece = 1; piece <= Pieces; piece++)
            {
                var share = piece / (float)Pieces;
                // The square keeps the start nearly straight: halfway along, the shift is 0.29 of
                // the final 1.15. The minimum keeps a current at least 1.5 long: from z = -10.5 it
                // runs to -12, not -11.6.
                var now = new Vector3(from.X + side * Aside * share * share, Y, float.Lerp(from.Z, MathF.Min(BatZ, from.Z - 1.5f), share));
                // With beat at 0.5, the pieces at 0.4, 0.5 and 0.6 are foam.
                var isFoam = MathF.Abs(share - beat) < 0.16f;
                Cord(batch, before, now, 0.2f, 0.2f, isFoam ? Foam : Deep);
                before = now;
            }
            var way = Vector3.Normalize(new Vector3(side * 0.8f, 0, -1));
            var across = new Vector3(-way.Z, 0, way.X) * 0.3f;
            // After the loop before is the current's end; as fourth corner it lies on the base,
            // which makes the quad a triangle.
            batch.Quad(before + across, before + way * 0.5f, before - across, before, Deep);
        }
    }
}
