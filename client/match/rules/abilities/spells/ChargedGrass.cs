using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The grass is charged: sparks jump over it everywhere, and will not let the ball go.</summary>
internal sealed class ChargedGrass : Spell
{
    private const int Arcs = 34, Pieces = 8;
    private const float Nearest = 5, Farthest = 32, Seconds = 0.12f, BeforeEye = 9, Bend = 2.6f, Bow = 0.5f, Jag = 0.35f;

    private static readonly SKColor Blue = new(0xFF2F6BFF), Pale = new(0xFF9FD8FF);

    protected override void Draw(FlatBatch batch)
    {
        var (striker, beat) = (Striker, (int)(Time.Now / Seconds));
        for (var arc = 0; arc < Arcs; arc++)
        {
            // Each jumps elsewhere with every third beat, flickers in between, and looks the same in every picture of a beat.
            var (place, shape) = (unchecked((uint)((beat + arc) / 3 * 7919 + arc * 104729)), unchecked((uint)(beat * 15485863 + arc * 32452843)));
            var (sin, cos) = MathF.SinCos(Next(ref place) * MathF.Tau);
            var away = Nearest + (Farthest - Nearest) * Next(ref place);
            var from = striker + new Vector3(sin * away, 0.05f, cos * away);
            if (Vector3.Distance(from, batch.Eye) < BeforeEye) continue;
            var (way, length) = (Next(ref place) * MathF.Tau, 0.35f + 0.3f * Next(ref place));
            batch.Glow(new Vector3(from.X, 0.3f, from.Z), 1.6f, Blue, 0.15f + 0.25f * Next(ref shape));
            for (var piece = 1; piece <= Pieces; piece++)
            {
                var (aside, ahead) = MathF.SinCos(way + Bend * (Next(ref shape) - 0.5f));
                // It leaps from the ground and comes down again, and ends in a tip.
                var share = piece / (float)Pieces;
                var to = new Vector3(from.X + aside * length, 0.05f + 4 * share * (1 - share) * (Bow + Jag * Next(ref shape)), from.Z + ahead * length);
                var (thickFrom, thickTo) = (1.1f - share + 1f / Pieces, 1.1f - share);
                Cord(batch, from, to, 0.26f * thickFrom, 0.26f * thickTo, Blue, 0.4f, glow: 0.5f);
                Cord(batch, from, to, 0.11f * thickFrom, 0.11f * thickTo, Pale, 0.9f, glow: 0.5f);
                Cord(batch, from, to, 0.045f * thickFrom, 0.045f * thickTo, SKColors.White);
                from = to;
            }
        }
    }

    private static float Next(ref uint number)
    {
        number = unchecked(number * 1664525 + 1013904223);
        return (number >> 8) / (float)(1 << 24);
    }
}
