using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>For beginners: the stretch of the pitch on which the ball must be when the shot is played. It lights up while the ball is there.</summary>
public sealed class PerfectTimingZone : FlatView
{
    public const float HalfWidth = 1.35f;

    private const float Height = 0.025f;

    private static readonly SKColor Green = new(0xFF00FF00);

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void Draw(FlatBatch batch)
    {
        if (!Match.StrokeTiming.GetPerfectTimeZoneOnPitchStatus) return;
        var (from, to) = (Match.StrokeTiming.GetTimingRange(BatsmanHitTiming.eAverageBeginningTiming).X, Match.StrokeTiming.GetTimingRange(BatsmanHitTiming.eAverageEndTiming).Y);
        var (isOnItsWay, ball) = (Match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, Match.BallPosition.Z);
        Stretch(batch, from, to, Green, isOnItsWay && ball <= from && ball > to ? 0.45f : 0.2f);
        foreach (var edge in (ReadOnlySpan<float>)[from, to]) Stretch(batch, edge + 0.03f, edge - 0.03f, Green, 0.8f);
        // High in the air it seems to be farther away than it is: a line runs along below it.
        if (isOnItsWay && ball > to) Stretch(batch, ball + 0.08f, ball - 0.08f, SKColors.White, 0.9f);
    }

    private static void Stretch(FlatBatch batch, float from, float to, SKColor colour, float opacity) => batch.Quad(
        new Vector3(-HalfWidth, Height, from), new Vector3(HalfWidth, Height, from), new Vector3(HalfWidth, Height, to), new Vector3(-HalfWidth, Height, to), colour, opacity: opacity);
}
