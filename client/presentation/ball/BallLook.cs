using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>How the ball is seen: never too small for the eye, with its shadow on the turf and a trail behind it.</summary>
public sealed class BallLook : Component
{
    /// <summary>The least that it takes of the picture's height.</summary>
    private const float LeastShare = 0.019f;

    private const float Radius = 0.042f;

    /// <summary>Farther than this it does not fly in one picture: it was put there.</summary>
    private const float Jump = 3;

    /// <summary>Radians a second.</summary>
    private const float Fastest = 22;

    // Degrees a second that a delivery spins: fast, medium, slow, and the no-balls.
    private static readonly float[] SpinOfPace = [1800, 1700, 1500, 1800, 1500], SpinOfSpin = [1600, 1500, 1400, 1600, 1400];

    private float spin;
    private bool isOutlined;

    // Where the ball was after the last two steps.
    private Vector3 lastStep, thisStep;
    private int steps;
    private Vector3 before;

    private SceneObject figure = null!;
    private ModelView view = null!;
    private Outline outline = null!;
    private Trail trail = null!;
    private GroundShadow shadow = null!;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated()
    {
        figure = new SceneObject("Ball's figure", Object);
        view = figure.Add<ModelView>(static view => (view.Model, view.CastsShadow) = (Assets.Get<Model>("ball"), false));
        outline = figure.Add<Outline>();
        trail = figure.Add<Trail>(static trail => (trail.Seconds, trail.Opacity, trail.IsDrawing) = (0.35f, 0.55f, false));
        shadow = new SceneObject("Ball's shadow", Match.Object).Add<GroundShadow>();
        Match.BallHeldChanged += Held;
        Match.BallPitched += Pitch;
        Match.BallHit += Hit;
        Match.GameStateChanged += TakeBall;
        Match.BallBouncedOffWall += ShowBounce;
        Match.GamePlayStateChanged += FollowBall;
    }

    protected override void OnDestroyed()
    {
        Match.GameStateChanged -= TakeBall;
        Match.BallBouncedOffWall -= ShowBounce;
        Match.GamePlayStateChanged -= FollowBall;
        Match.BallHeldChanged -= Held;
        Match.BallPitched -= Pitch;
        Match.BallHit -= Hit;
    }

    protected override void OnLateUpdate()
    {
        var place = PlaceBetweenSteps();
        figure.Position = place;
        Match.BallSeenAt = place;
        var grown = 1f;
        if (Camera.Main is { } camera && trail.IsDrawing)
        {
            var seen = 2 * Vector3.Distance(camera.Position, place) * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
            grown = MathF.Max(1, seen * LeastShare / (2 * Radius));
        }
        figure.LocalScale = new Vector3(grown);
        if (spin > 0) figure.LocalRotation = Quaternion.Normalize(Quaternion.CreateFromAxisAngle(-Vector3.UnitZ, float.DegreesToRadians(spin * Time.Delta)) * figure.LocalRotation);
        else if (trail.IsDrawing) Roll(place - before);
        outline.Radius = isOutlined ? Radius * grown * 1.28f : 0;
        before = place;
        trail.Width = 1.5f * Radius * grown;
        (shadow.Position, shadow.Radius) = (place with { Y = 0.02f }, trail.IsDrawing ? Radius * grown * 1.15f : 0);
    }

    /// <summary>The ball moves fifty times a second, the picture sixty: without this every sixth picture would show it standing still.</summary>
    private Vector3 PlaceBetweenSteps()
    {
        var (now, passed) = (Position, Time.Steps - steps);
        if (!trail.IsDrawing || Vector3.DistanceSquared(now, thisStep) > Jump * Jump) lastStep = thisStep = now;
        else if (passed > 0) (lastStep, thisStep) = (Vector3.Lerp(thisStep, now, (passed - 1f) / passed), now);
        steps = Time.Steps;
        return Vector3.Lerp(lastStep, thisStep, Math.Clamp(Time.StepShare, 0, 1));
    }

    /// <summary>Each side bowls with its own ball.</summary>
    private void TakeBall(GameState left, GameState entered)
    {
        if (entered == GameState.eGamePlayRunning) GearLooks.Of(new BatBallInfo(Match).GetCurrentBall).Paint(view);
    }

    /// <summary>On its way to the bat it spins about its line of flight, and the batter sees it stand out from the crowd.</summary>
    private void FollowBall(GamePlayState left, GamePlayState entered)
    {
        if (entered == GamePlayState.eBallLoopInitiate) Held(true, false);
        var isDelivery = entered is GamePlayState.eBowlerThrowBall or GamePlayState.eCalculateShotData or GamePlayState.eExecuteShot;
        isOutlined = isDelivery && Match.IsBatting;
        var zone = Math.Clamp(Match.Delivery.myBowlingData.bowlingSpeedZone, 1, 5) - 1;
        spin = isDelivery ? (Match.CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass() ? SpinOfSpin : SpinOfPace)[zone] : 0;
    }

    /// <summary>It turns the way it goes, as fast as the eye can follow.</summary>
    private void Roll(Vector3 way)
    {
        var axis = Vector3.Cross(Vector3.UnitY, way);
        if (axis.LengthSquared() < 1e-6f) return;
        var angle = MathF.Min(way.Length() / Radius, Fastest * Time.Delta);
        figure.LocalRotation = Quaternion.Normalize(Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), angle) * figure.LocalRotation);
    }

    private void Held(bool isHeld, bool withTrail)
    {
        if (isHeld == !trail.IsDrawing) return;
        trail.IsDrawing = !isHeld;
        trail.Clear();
        (trail.Head, trail.Tail) = (SKColors.White, SKColors.White);
    }

    private void Pitch()
    {
        Particles.Burst("Dust", Position with { Y = 0.03f });
        // The pitch takes most of the spin.
        spin = MathF.Min(spin, 100);
    }

    private void ShowBounce(Vector3 at) => new SceneObject("Bounce", Match.Object) { Position = at with { Y = 0.03f } }.Add<BounceRings>();

    /// <summary>The better the hit, the hotter the ball.</summary>
    private void Hit(BatsmanOutput how)
    {
        Particles.Burst(Match.Shot.IsSignatureShot ? "Power" : "Hit", Position);
        if (how == BatsmanOutput.ePerfectShot) (trail.Head, trail.Tail) = (new SKColor(0xFFFFE27A), new SKColor(0xFFFF5A28));
        else if (how == BatsmanOutput.eGoodShot) (trail.Head, trail.Tail) = (new SKColor(0xFFFFFFFF), new SKColor(0xFF5AC8FF));
    }

    /// <summary>Rings that run out where the ball came down.</summary>
    private sealed class BounceRings : FlatView
    {
        private const float Seconds = 1.2f, Widest = 1.6f;

        private float age;

        protected override void OnUpdate()
        {
            age += Time.Delta;
            if (age >= Seconds) Object.Destroy();
        }

        protected override void Draw(FlatBatch batch)
        {
            for (var ring = 0; ring < 3; ring++)
            {
                var share = age / Seconds * 1.5f - ring * 0.25f;
                if (share is <= 0 or >= 1) continue;
                batch.Ring(Position, Widest * share - 0.12f * share, Widest * share, Theme.Current[Role.Sun].Light, 1 - share);
            }
        }
    }

    /// <summary>A white rim behind the ball, as wide as a stroke.</summary>
    private sealed class Outline : FlatView
    {
        private const int Steps = 14;

        public float Radius { get; set; }

        protected override void Draw(FlatBatch batch)
        {
            if (Radius <= 0) return;
            var (at, before) = (Position + Vector3.Normalize(Position - batch.Eye) * Radius, batch.Up * Radius);
            for (var i = 1; i <= Steps; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Steps);
                var now = (batch.Up * cos + batch.Right * sin) * Radius;
                batch.Quad(at, at + before, at + now, at, SKColors.White, opacity: 0.9f);
                before = now;
            }
        }
    }

    private sealed class GroundShadow : FlatView
    {
        public float Radius { get; set; }

        protected override void Draw(FlatBatch batch)
        {
            if (Radius > 0) batch.Ring(Position, 0, Radius, SKColors.Black, 0.4f);
        }
    }
}
