using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The rings on the pitch where the ball is to land. An ability can show a second one.</summary>
public sealed class PitchMarkerLook : FlatView
{
    private static readonly SKColor Gold = new(0xFFFFC629), Ink = new(0xFF16224F);

    public PhysicsSceneManager Match { get; set; } = null!;
    public bool IsSecond { get; set; }

    /// <summary>Of a second one; the first lies where the match has put it.</summary>
    public Vector3 Place { get; set; }

    protected override void Draw(FlatBatch batch)
    {
        if (!Match.IsPitchMarkerShown) return;
        var blink = Match.IsPitchMarkerBlinking ? 0.5f + 0.5f * MathF.Sin((float)Time.Now * 30) : 1;
        var at = (IsSecond ? Place : Match.PitchMarkerPosition) with { Y = 0.03f };
        var size = 0.42f * Match.BallMovement.PitchMarkerSize;
        var colour = IsSecond && Match.IsBowling ? new SKColor(0xFFE5392E) : Gold;
        batch.Ring(at, 0, size, colour, 0.28f * blink);
        batch.Ring(at, size * 0.94f, size * 1.12f, Ink, 0.9f * blink);
        batch.Ring(at, size * 0.8f, size * 0.95f, colour, blink);
        batch.Ring(at, size * 0.5f, size * 0.58f, colour, 0.9f * blink);
        batch.Ring(at, 0, size * 0.14f, SKColors.White, blink);
    }
}
