using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Where the striker will hit: a ring at his feet and a beam over the grass, as wide as his technique lets the ball stray.</summary>
public sealed class ShotDirection : FlatView
{
    private const float Ring = 0.85f, Rise = 2.6f, RingAtRest = 0.5f, ConeAtRest = 0.8f, SecondsToFade = 0.25f;

    /// <summary>Half the width of the beam while it opens.</summary>
    private float? opening;

    /// <summary>From 0, at rest, to 1, while the player turns it.</summary>
    private float attention;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>Degrees clockwise from down the pitch.</summary>
    public float Angle { get; set; }

    /// <summary>Where a coach wants it, and how far beside that is still right, in degrees.</summary>
    public (float Angle, float Half)? Goal { get; set; }

    /// <summary>The player turns it now, so it stands out.</summary>
    public bool IsHeld { get; set; }

    /// <summary>The shot goes into the air.</summary>
    public bool IsLofted { get; set; }

    /// <summary>Nobody stands in its way.</summary>
    public bool IsInGapZone { get; set; }

    /// <summary>One sees where the ball will pitch, and that it will be hard to hit there.</summary>
    public bool IsAgainstBall => Match.mCurrentGamePlayState is >= GamePlayState.eBowlerRunnerUp and <= GamePlayState.eBowlerThrowBall && Match.Marker.IsPitchMarkerShown
        && Match.ShotForce.IsHard(Zones.GetZoneIdBasedOnAngle(Match.StrikerIsLefty ? 360 - Angle : Angle));

    private bool IsSure => Match.AtWork.View.AimIsSure;
    private float Length => Match.AtWork.View.AimLength;

    /// <summary>The beam spreads over half the field, and closes to what the striker can do.</summary>
    public void ShowConeSizeWithEffect()
    {
        var own = HalfWidth;
        this.Tween(0, 30, 0.3f, half => opening = half).Then(() => this.Tween(30, own, 0.25f, half => opening = half).Then(() => opening = null));
    }

    private float HalfWidth => Math.Clamp(Match.mBatsmanManager.GetStrikerTechniqueAngle, 2.5f, 20);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        attention = Math.Clamp(attention + (IsHeld || IsSure ? Time.RealDelta : -Time.RealDelta) / SecondsToFade, 0, 1);
    }

    protected override void Draw(FlatBatch batch)
    {
        if (Match.mBatsmanManager.mStrikerBatsman == null) return;
        var theme = Theme.Current;
        var (ring, cone) = (RingAtRest + (1 - RingAtRest) * attention, ConeAtRest + (1 - ConeAtRest) * attention);
        var colour = IsSure ? SKColors.White : IsAgainstBall ? theme[Role.Cherry].Light : IsInGapZone ? theme[Role.Leaf].Light : IsLofted ? theme[Role.Mango].Light : theme[Role.Sun].Light;
        var feet = Match.mBatsmanManager.GetStrikerBatsmanPosRoot with { Y = 0.03f };
        batch.Ring(feet, Ring - 0.14f, Ring + 0.06f, theme[Role.Ink].Base, 0.7f * ring);
        for (var i = 0; i < 8; i++) batch.Ring(feet, Ring - 0.1f, Ring, colour, ring, i * 45 + 4, i * 45 + 41);

        var half = opening ?? HalfWidth;
        if (Goal is { } goal) Beam(batch, feet, goal.Angle, goal.Half, theme[Role.Leaf].Light, 0.75f, 0);
        Beam(batch, feet, Angle, half, colour, 0.5f * cone, IsLofted ? Rise : 0);
        if (IsLofted) Beam(batch, feet, Angle, half, SKColors.Black, 0.25f, 0);

        // Chevrons run along it.
        var run = (float)(Time.RealNow * 0.9 % 1);
        for (var i = 0; i < 5; i++)
        {
            var share = (i + run) / 5;
            var (from, fade) = (1.2f + share * (Length - 2.4f), MathF.Sin(share * MathF.PI));
            var (tip, left, right) = (Along(feet, 0, from + 0.7f), Along(feet, -half, from), Along(feet, half, from));
            var back = Along(Vector3.Zero, 0, -0.45f) with { Y = 0 };
            batch.Quad(left, tip, tip + back, left + back, colour, opacity: 0.8f * fade * cone);
            batch.Quad(tip, right, right + back, tip + back, colour, opacity: 0.8f * fade * cone);
        }

        Vector3 Along(Vector3 start, float aside, float metres) =>
            start + Zones.GetPosition(Angle + aside, metres) + Vector3.UnitY * (IsLofted ? Rise * (metres / Length) * (metres / Length) : 0.01f);
    }

    private void Beam(FlatBatch batch, Vector3 feet, float middle, float half, SKColor colour, float opacity, float rise)
    {
        var (near, far) = (1.0f, Length);
        Vector3 At(float aside, float metres, float up) => feet + Zones.GetPosition(middle + aside, metres) + Vector3.UnitY * up;
        batch.Ribbon(At(-half, near, 0), At(half, near, 0), At(half, far, rise), At(-half, far, rise), colour, colour, opacity, 0);
    }
}
