/*
 * Works out nine winding roots anew on each draw, so they follow the striker. On turns a root's
 * number and a share of its length into an offset from his feet. Draw strings these offsets
 * together with Cord, as far as Grown allows.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Roots come out of the pitch and wind round the striker's legs.</summary>
internal sealed class GrownRoots : Spell
{
    private const int Roots = 9, Pieces = 9;
    private const float Height = 0.72f, Thick = 0.085f;

    private static readonly SKColor Bark = new(0xFF6E4320), Light = new(0xFF9A6432), Leaf = new(0xFF3FA83A);

    protected override void Draw(FlatBatch batch)
    {
        var (feet, grown) = (Striker, Grown);
        batch.Ring(feet + Vector3.UnitY * 0.022f, 0, 0.7f * grown, Bark, 0.45f);
        for (var root = 0; root < Roots; root++)
        {
            var before = On(root, 0);
            for (var piece = 1; piece <= Pieces * grown; piece++)
            {
                var (now, share) = (On(root, piece / (float)Pieces), piece / (float)Pieces);
                // Pieces meet at nearly equal thickness: the first ends at 1.04 - 1/9, about
                // 0.929, and the second starts at 1.15 - 2/9, about 0.928.
                Cord(batch, feet + before, feet + now, Thick * (1.15f - share), Thick * (1.04f - share), root % 2 == 0 ? Bark : Light);
                before = now;
            }
            if (grown >= 1) batch.Sprite(SpriteShape.Star, feet + On(root, 0.75f), batch.Right * 0.07f, batch.Up * 0.07f, Leaf);
        }
    }

    /// <summary>From the ground, where it comes out, once half round to his knee.</summary>
    private static Vector3 On(int root, float share)
    {
        var (sin, cos) = MathF.SinCos(root * MathF.Tau / Roots + share * 2.6f);
        // The root closes in early and climbs late: a quarter of the way along, root 0 is 0.525
        // out but only 0.045 high.
        var away = float.Lerp(0.85f, 0.2f, MathF.Sqrt(share));
        return new Vector3(sin * away, Height * share * share * (1 + root % 3 * 0.18f), cos * away);
    }
}
