using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// For beginners: the stretch of the pitch over which the ball must be when the shot is played. In the best moment all of it lights up, and its core most.
/// </summary>
public sealed class PerfectTimingZone : FlatView
{
    public const float HalfWidth = 1.35f;

    private const float Height = 0.025f;

    private static readonly SKColor Green = new(0xFF00FF00);

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void Draw(FlatBatch batch)
    {
        var timing = Match.StrokeTiming;
        if (!timing.GetPerfectTimeZoneOnPitchStatus) return;
        var (from, to) = (timing.GetTimingRange(BatsmanHitTiming.eAverageBeginningTiming).X, timing.GetTimingRange(BatsmanHitTiming.eAverageEndTiming).Y);
        var perfect = timing.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        var (isOnItsWay, ball) = (Match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, Match.BallPosition);
        var isNow = isOnItsWay && timing.IsTimeToCall;
        Stretch(batch, from, to, Green, isNow ? 0.45f : 0.2f);
        Stretch(batch, perfect.X, perfect.Y, Green, isNow ? 0.6f : 0.2f);
        foreach (var edge in (ReadOnlySpan<float>)[perfect.X, perfect.Y]) Stretch(batch, edge + 0.04f, edge - 0.04f, isNow ? SKColors.White : Green, 0.9f);
        if (isOnItsWay && ball.Z > to) Plumb(batch, ball);
    }

    /// <summary>High in the air the ball seems to be farther away than it is: a line falls from it to the ground, and shows over what it is.</summary>
    private static void Plumb(FlatBatch batch, Vector3 ball)
    {
        var (foot, side) = (ball with { Y = Height }, batch.Right * 0.025f);
        batch.Ribbon(foot - side, foot + side, ball + side, ball - side, SKColors.White, SKColors.White, 0.95f, 0.35f);
        batch.Ring(foot, 0, 0.13f, SKColors.White, 0.95f);
        batch.Ring(foot, 0.2f, 0.29f, SKColors.White, 0.95f);
    }

    private static void Stretch(FlatBatch batch, float from, float to, SKColor colour, float opacity) => batch.Quad(
        new Vector3(-HalfWidth, Height, from), new Vector3(HalfWidth, Height, from), new Vector3(HalfWidth, Height, to),
        new Vector3(-HalfWidth, Height, to), colour, opacity: opacity);
}
