/*
 * Sends two false balls on from the point where the real one pitches. OnUpdate draws their paths
 * beforehand, and ForView takes the false dots from the same paths, so dots and balls agree. When
 * BallPitched fires, Split starts one Fly routine for each path, and On ends them all once the
 * ball is in the field.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where the ball pitches, three go on. The batter sees three red balls from the beginning.</summary>
public sealed class AbilityTripleThreat : Ability
{
    private const int False = 2;

    private readonly List<Vector3>[] paths = [[], []];
    private Vector3 pitch;

    /// <summary>The power would give away which one is real.</summary>
    public override BallView ForView(BallView own) => own with { Deceives = true, FalseDot = Arrives(0), OtherFalseDot = Arrives(1), ReadsPower = false };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state < GamePlayState.eBallInField) return;
        // The routines stop first, because Fly would go on moving balls that are already removed.
        StopRoutines();
        RemoveOwned();
    }

    protected override void OnCreated() => Match.BallPitched += Split;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Match.BallPitched -= Split;
    }

    /// <summary>The delivery may change as long as the bowler has not run.</summary>
    protected override void OnUpdate()
    {
        // The paths hold random directions, so they are drawn anew only when the pitching point
        // changes; otherwise the false dots would jump with each update.
        if (Match.Delivery.myBowlingDataUpdated && Match.mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall && pitch != Match.Trajectory.P3) DrawPaths();
    }

    private Vector3? Arrives(int which) => paths[which].Count == 0 ? null : paths[which].Find(static point => point.Z < -9.9f);

    private void DrawPaths()
    {
        pitch = Match.Trajectory.P3;
        // The further down the pitch it lands, the wider the spread: Z = 0.46 gives 0.9, Z = -7.17
        // gives 1.95 and Z = -14.8 gives 3.
        var radius = 0.9f + 2.1f * (0.46f - pitch.Z) / 15.26f;
        for (var i = 0; i < False; i++)
        {
            var (sin, cos) = MathF.SinCos(ChanceOfBall.Float(0, MathF.Tau));
            DecoyPath.FillAfterPitch(paths[i], pitch, Match.Trajectory.E3 + new Vector3(cos, MathF.Max(sin, -0.4f), 0) * radius);
        }
    }

    private void Split()
    {
        foreach (var path in paths)
        {
            if (path.Count == 0) continue;
            var ball = new SceneObject("False ball", Match.Object) { Position = pitch };
            ball.Add<FalseBall>(look => look.Match = Match).IsFlying = true;
            Owned.Add(ball);
            Run(Fly(ball, path));
        }
    }

    private IEnumerable<Wait> Fly(SceneObject ball, List<Vector3> path)
    {
        foreach (var point in path)
        {
            // Each piece takes its length times the real ball's seconds for a metre, so short and
            // long pieces pass at the same speed.
            var seconds = Vector3.Distance(ball.Position, point) * Match.Delivery.SecondsForMetre;
            ball.MoveTo(point, seconds);
            yield return Wait.Seconds(seconds);
        }
    }
}
