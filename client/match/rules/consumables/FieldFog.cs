using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Banks of fog drift over the outfield and hide the fielders' legs. The pitch stays free, and the ball flies over them. Whose fog it is looks through: for the
/// bowling side only a rim of it lies around the field.
/// </summary>
internal sealed class FieldFog : Spell
{
    private const int Banks = 110, BanksOfRim = 36;
    private const float Nearest = 15, BesideEdge = 3, HallsRadius = 27, Drift = 0.35f, Flat = 0.62f, Upright = 0.5f, Rim = 0.82f, ThinOfRim = 0.55f;

    private static readonly SKColor White = new(0xFFF4F8FC), Grey = new(0xFFD5DFEA);

    protected override void Draw(FlatBatch batch)
    {
        var (grown, farthest) = (Grown, Match.IsOutdoor ? Match.Fixture.GetCurrentStadiumSizeUnit - BesideEdge : HallsRadius);
        var (banks, nearest, thin) = Match.IsBowling ? (BanksOfRim, farthest * Rim, ThinOfRim) : (Banks, Nearest, 1);
        for (var bank = 0; bank < banks; bank++)
        {
            // Spread evenly over the ring, however many there are; each goes its own way round.
            var away = MathF.Sqrt(float.Lerp(nearest * nearest, farthest * farthest, (bank + 0.5f) / banks));
            var (sin, cos) = MathF.SinCos(bank * 2.399963f + (float)Time.Now * Drift / away * (bank % 2 == 0 ? 1 : -1));
            var foot = new Vector3(sin * away, 0.06f + bank % 5 * 0.02f, cos * away);
            if (IsBeforeEye(batch, foot)) continue;
            var (wide, tone) = ((3.4f + bank % 4 * 0.7f) * grown, bank % 3 == 0 ? Grey : White);
            batch.Sprite(SpriteShape.Smoke, foot, new Vector3(cos, 0, -sin) * wide, new Vector3(sin, 0, cos) * wide, tone, Flat * thin * grown);
            batch.Sprite(SpriteShape.Smoke, foot + Vector3.UnitY * 0.8f, batch.Right * wide, Vector3.UnitY * 1.25f, tone, Upright * thin * grown);
        }
    }
}
