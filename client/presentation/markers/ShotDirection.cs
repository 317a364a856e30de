using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Where the striker will hit: a ring at his feet and a beam over the grass, as wide as his technique lets the ball stray.</summary>
public sealed class ShotDirection : FlatView
{
    private const float Ring = 0.85f, Rise = 2.6f, Near = 1, RingAtRest = 0.2f, RingHeld = 0.65f, ConeAtRest = 0.7f, SecondsToFade = 0.25f;

    /// <summary>The beam is drawn in so many pieces; a lofted one bends up.</summary>
    private const int Pieces = 14, Dashes = 26;

    private static readonly SKColor loftColour = new(255, 235, 4), gapZoneColorTop = new(62, 255, 161);

    /// <summary>Half the width of the beam while it opens.</summary>
    private float? opening;

    /// <summary>From 0, at rest, to 1, while the player turns it.</summary>
    private float attention;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>Degrees clockwise from down the pitch.</summary>
    public float mAngle { get; set; }

    /// <summary>Where a coach wants it, and how far beside that is still right, in degrees.</summary>
    public (float Angle, float Half)? Goal { get; set; }

    /// <summary>The player turns it now, so it stands out.</summary>
    public bool IsHeld { get; set; }

    /// <summary>The shot goes into the air.</summary>
    public bool isLoft { get; set; }

    /// <summary>A clean stroke passes everybody there.</summary>
    public bool mIsInGapZone { get; set; }

    /// <summary>In a hall it leads to one.</summary>
    private AimedBoard? board;

    public bool TellsOfBoard => board.OrNull() is { IsRead: true };

    public bool IsAgainstBall => Match.ShotForce.IsAgainstBall(mAngle);

    private bool IsSure => Match.AtWork.View.AimIsSure;
    private float Length => Match.AtWork.View.AimLength;

    /// <summary>The beam spreads over half the field, and closes to what the striker can do.</summary>
    public void ShowConeSizeWithEffect()
    {
        var own = HalfWidth;
        this.Tween(0, 30, 0.3f, half => opening = half).Then(() => this.Tween(30, own, 0.25f, half => opening = half).Then(() => opening = null));
    }

    private float HalfWidth => Math.Clamp(Match.mBatsmanManager.GetStrikerTechniqueAngle, 2.5f, 20);

    /// <summary>Right across the picture it lies flat: a beam would be a scratch there, and the map tells where it goes.</summary>
    private float SeenFromHere
    {
        get
        {
            const float flat = 0.1f, whole = 0.35f;
            if (Camera.Main is not { } camera) return 1;
            var along = MathF.Cos(float.DegreesToRadians(Angles.Between(Angles.YawOf(camera.Object.Forward), mAngle)));
            return Math.Clamp((along - flat) / (whole - flat), 0, 1);
        }
    }

    protected override void OnStarted()
    {
        if (!Match.IsOutdoor) board = new SceneObject("Aimed board", Object).Add<AimedBoard>(made => made.Match = Match);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        attention = Math.Clamp(attention + (IsHeld || IsSure ? Time.RealDelta : -Time.RealDelta) / SecondsToFade, 0, 1);
        board.OrNull()?.PointAt(mAngle, HalfWidth, isLoft);
    }

    protected override void Draw(FlatBatch batch)
    {
        if (Match.mBatsmanManager.mStrikerBatsman == null) return;
        var theme = Theme.Current;
        var (ring, cone) = (float.Lerp(RingAtRest, RingHeld, attention), float.Lerp(ConeAtRest, 1, attention) * SeenFromHere);
        var colour = IsSure ? SKColors.White
            : IsAgainstBall ? theme[Role.Cherry].Light
            : mIsInGapZone ? gapZoneColorTop
            : isLoft ? loftColour
            : theme[Role.Sun].Light;
        var feet = Match.mBatsmanManager.GetStrikerBatsmanPosRoot with { Y = 0.03f };
        batch.Ring(feet, Ring - 0.14f, Ring + 0.06f, theme[Role.Ink].Base, 0.7f * ring);
        for (var i = 0; i < 8; i++) batch.Ring(feet, Ring - 0.1f, Ring, colour, ring, i * 45 + 4, i * 45 + 41);

        if (Goal is { } goal) new Beam(feet, goal.Angle, goal.Half, Length, 0).Fill(batch, theme[Role.Leaf].Light, 0.75f);
        var half = opening ?? HalfWidth;
        if (isLoft) new Beam(feet, mAngle, half, Length, 0).Fill(batch, SKColors.Black, 0.5f * SeenFromHere);
        var beam = new Beam(feet, mAngle, half, Length, isLoft ? Rise : 0);
        beam.Fill(batch, colour, 0.65f * cone);
        beam.Outline(batch, colour, cone, isDashed: isLoft);
        beam.SpeedLines(batch, colour, 0.8f * cone);
    }

    /// <summary>From the striker's feet into the field; it fades away towards its end.</summary>
    private readonly record struct Beam(Vector3 Feet, float Middle, float Half, float Length, float Height)
    {
        public void Fill(FlatBatch batch, SKColor colour, float opacity)
        {
            for (var i = 0; i < Pieces; i++)
            {
                var (from, to) = ((float)i / Pieces, (i + 1f) / Pieces);
                batch.Ribbon(At(-1, from), At(1, from), At(1, to), At(-1, to), colour, colour, opacity * (1 - from), opacity * (1 - to));
            }
        }

        /// <summary>Of a lofted shot the sides are dashes that run with it.</summary>
        public void Outline(FlatBatch batch, SKColor colour, float opacity, bool isDashed)
        {
            var (pieces, filled) = isDashed ? (Dashes, 0.65f) : (Pieces, 1);
            var shift = isDashed ? (float)(Time.RealNow * 2 % 1) : 0;
            for (var i = isDashed ? -1 : 0; i < pieces; i++)
                for (var side = -1; side <= 1; side += 2) Line(batch, side, (i + shift) / pieces, (i + shift + filled) / pieces, 0.04f, colour, opacity);
        }

        public void SpeedLines(FlatBatch batch, SKColor colour, float opacity)
        {
            const int lanes = 3;
            const float share = 0.16f;
            for (var lane = 0; lane < lanes; lane++)
            {
                var at = (float)((Time.RealNow * 0.5 + lane * 0.37) % (1 + share)) - share;
                Line(batch, (lane - 1) * 0.5f, at, at + share / 2, 0.04f, colour, opacity);
                Line(batch, (lane - 1) * 0.5f, at + share / 2, at + share, 0.04f, colour, opacity);
            }
        }

        /// <summary>Farther away it is wider, so that one still sees it.</summary>
        private void Line(FlatBatch batch, float side, float from, float to, float wide, SKColor colour, float opacity)
        {
            (from, to) = (Math.Clamp(from, 0, 1), Math.Clamp(to, 0, 1));
            if (to <= from) return;
            var across = Zones.GetPosition(Middle + 90, wide);
            var (a, b) = (At(side, from), At(side, to));
            var (near, far) = (across * (1 + 2 * from), across * (1 + 2 * to));
            batch.Ribbon(a - near, a + near, b + far, b - far, colour, colour, opacity * (1 - from), opacity * (1 - to));
        }

        private Vector3 At(float side, float share) =>
            Feet + Zones.GetPosition(Middle + side * Half, float.Lerp(Near, Length, share)) + Vector3.UnitY * (Height * share * share);
    }
}
