using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The second marker mirrors the first one through the middle of the pitch's good part.</summary>
public sealed class AbilitySplit : AbilityDecoyDelivery
{
    /// <summary>From the middle of the pitch's good part. Nearer to it two markers would look like one.</summary>
    private const float LeastAway = 0.6f;

    public override BallView ForView(BallView own) =>
        own with { Deceives = true, DotGrows = true, FalseDot = Match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall ? predictedHitBallPos : null };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state != GamePlayState.eBowlerRunnerUp) return;
        Release = Match.Trajectory.P0;
        DrawPath();
    }

    protected override Vector3 SecondPlace(Vector3 real)
    {
        var along = real.Z + 7.2f;
        var aside = MathF.Max(MathF.Abs(real.X), MathF.Sqrt(MathF.Max(LeastAway * LeastAway - along * along, 0)));
        return real with { X = real.X < 0 ? aside : -aside, Z = -7.2f - along };
    }
}
