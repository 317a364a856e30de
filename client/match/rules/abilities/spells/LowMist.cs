using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Mist creeps over the pitch from one end to the other. It lies flat: the ball flies above it, and is never behind it.</summary>
internal sealed class LowMist : Spell
{
    private const int Banks = 54;
    private const float HalfWidth = 3.4f, End = 11, Opacity = 0.5f, Drift = 0.55f;

    private static readonly SKColor White = new(0xFFF4F8FC), Grey = new(0xFFD5DFEA);

    protected override void Draw(FlatBatch batch)
    {
        for (var bank = 0; bank < Banks; bank++)
        {
            // Spread evenly however many there are, and each on its own way across.
            var (share, row) = (bank * 0.618034f % 1, (bank + 0.5f) / Banks);
            var across = (float)((share + Time.Now * Drift / (2 * HalfWidth) * (bank % 2 == 0 ? 1 : -1)) % 1);
            if (across < 0) across++;
            var (sin, cos) = MathF.SinCos(bank * 2.4f + (float)Time.Now * 0.12f);
            var wide = (1.1f + bank % 5 * 0.16f) * Grown;
            // At its sides it thins out, and there one bank goes and another one comes.
            var opacity = Opacity * MathF.Sin(across * MathF.PI) * Grown;
            batch.Sprite(SpriteShape.Smoke, new Vector3((across * 2 - 1) * HalfWidth, 0.05f + bank % 4 * 0.02f, (row * 2 - 1) * End),
                new Vector3(cos, 0, sin) * wide, new Vector3(-sin, 0, cos) * wide, bank % 3 == 0 ? Grey : White, opacity);
        }
    }
}
