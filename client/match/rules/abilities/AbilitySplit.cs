using System.Numerics;

namespace Quorvale;

/// <summary>The second marker mirrors the first one through the middle of the pitch's good part.</summary>
public sealed class AbilitySplit : AbilityDecoyDelivery
{
    public override BallView ForView(BallView own) =>
        own with { Deceives = true, DotGrows = true, FalseDot = Match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall ? predictedHitBallPos : null };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state != GamePlayState.eBowlerRunnerUp) return;
        Release = Match.Trajectory.P0;
        DrawPath();
    }

    protected override Vector3 SecondPlace(Vector3 real) => real with { X = -real.X, Z = -14.4f - real.Z };
}
