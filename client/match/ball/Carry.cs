using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whether a lifted ball comes down behind the rope.</summary>
public sealed class Carry(Ball ball) : BallPart(ball)
{
    private const float Gravity = 9.81f;

    /// <summary>
    /// Metres that nobody ever misses a six by who has done everything right: against the wind of chance a player can do nothing.
    /// In his first matches he is helped farther.
    /// </summary>
    private const float LastSteps = 3, LastStepsOfNewcomer = 5.5f;

    /// <summary>Two devices may round differently.</summary>
    private const float Doubt = 0.1f;

    /// <summary>Metres behind the rope at which such a ball comes down.</summary>
    private const float Behind = 0.7f;

    /// <summary>Metres from where the ball comes down to the rope; less than none behind it.</summary>
    public float Missing(Vector3 from, Vector3 velocity) =>
        Fixture.GetCurrentStadiumSizeUnit - (Flat(from) + Flat(velocity) * SecondsUp(from, velocity)).Length();

    /// <summary>A lifted ball that was met perfectly and would come down a few steps short of the rope carries over it.</summary>
    /// <param name="isTold">By the other device, which has reckoned the same.</param>
    public Vector3 OverRope(Vector3 from, Vector3 velocity, bool isTold = false)
    {
        var steps = IsBatting && Exchange == null && Fixture.FirstMatches != null ? LastStepsOfNewcomer : LastSteps + (isTold ? Doubt : 0);
        if (!IsOutdoor || IsTutorial || !ShotForce.IsloftedShot || Shot.mBatsmanOutpAfterHit != BatsmanOutput.ePerfectShot
            || !(Missing(from, velocity) is > 0 and var missing && missing <= steps))
            return velocity;
        // So much faster along its own way that it reaches the circle behind the rope.
        var (at, way, reach) = (Flat(from), Flat(velocity) * SecondsUp(from, velocity), Fixture.GetCurrentStadiumSizeUnit + Behind);
        var (a, b, c) = (way.LengthSquared(), Vector2.Dot(at, way), at.LengthSquared() - reach * reach);
        var faster = (MathF.Sqrt(b * b - a * c) - b) / a;
        return velocity with { X = velocity.X * faster, Z = velocity.Z * faster };
    }

    /// <summary>Degrees, clockwise, to the nearest side on which the same stroke would have been a six; nothing where there is none.</summary>
    public float? TurnToSix(Vector3 from, float angle, float force)
    {
        const float step = 6, farthest = 72;
        for (var turn = step; turn <= farthest; turn += step)
            foreach (var side in new[] { turn, -turn })
            {
                var way = Angles.Wrap(angle + side);
                var zone = Zones.GetZoneIdBasedOnAngle(StrikerIsLefty ? 360 - way : way);
                if (zone != ZoneId.eZone5 && Missing(from,
                    ShotForce.CleanVelocity(ShotSearch.UsualStroke(zone), way, force * (1 - ShotForce.GetPenaltyPercentage(zone) / 100), true, zone)) < 0)
                    return side;
            }
        return null;
    }

    private float SecondsUp(Vector3 from, Vector3 velocity) =>
        (velocity.Y + MathF.Sqrt(MathF.Max(velocity.Y * velocity.Y + 2 * Gravity * (from.Y - Rules.Shot.MinHeightToBeGround), 0))) / Gravity;

    private static Vector2 Flat(Vector3 at) => new(at.X, at.Z);
}
