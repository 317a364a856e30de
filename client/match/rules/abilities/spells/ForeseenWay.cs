using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The whole way of the ball, before it has gone it: down to where it will pitch, and on to the bat.</summary>
internal sealed class ForeseenWay : Spell
{
    private const float Thick = 0.15f;

    protected override void Draw(FlatBatch batch)
    {
        var state = Match.mCurrentGamePlayState;
        if (!Match.Delivery.myBowlingDataUpdated || state is < GamePlayState.eBowlerRunnerUp or > GamePlayState.eBowlerThrowBall) return;
        var (points, violet, beat) = (Match.Trajectory.dataHolder, Theme.Current[Role.Violet].Base, (int)(Time.Now * 30));
        for (var i = 1; i < points.Length && points[i].Z > -11; i++)
        {
            // What the ball has behind it is gone.
            if (state == GamePlayState.eBowlerThrowBall && points[i].Z > Match.BallPosition.Z) continue;
            Cord(batch, points[i - 1], points[i], Thick, Thick, violet, 0.8f);
            // Light runs along it, towards him.
            if ((i - beat % 6 + 6) % 6 < 3) Cord(batch, points[i - 1], points[i], Thick * 0.5f, Thick * 0.5f, SKColors.White);
        }
        batch.Ring(Match.Trajectory.P3 with { Y = 0.03f }, 0.22f, 0.34f, violet);
    }
}
