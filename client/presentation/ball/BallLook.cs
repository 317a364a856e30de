using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>How the ball is seen: never too small for the eye, with its shadow on the turf and a trail behind it.</summary>
public sealed class BallLook : Component
{
    /// <summary>The least that it takes of the picture's height.</summary>
    private const float LeastShare = 0.022f;

    internal const float Radius = 0.042f;

    /// <summary>Of the ball that comes to the bat, as a share of its radius.</summary>
    internal const float Rim = 1.26f;

    /// <summary>Farther than this it does not fly in one picture: it was put there.</summary>
    private const float Jump = 3;

    /// <summary>Radians a second.</summary>
    private const float Fastest = 22;

    /// <summary>Above this a ball that was hit is in the air: one looks up to it.</summary>
    private const float High = 1.5f;

    // Degrees a second that a delivery spins: fast, medium, slow, and the no-balls.
    private static readonly float[] SpinOfPace = [1800, 1700, 1500, 1800, 1500], SpinOfSpin = [1600, 1500, 1400, 1600, 1400];

    private float spin;
    private bool isOutlined, isHit;

    // Where the ball was after the last two steps.
    private Vector3 lastStep, thisStep;
    private int steps;
    private Vector3 before;

    private SceneObject figure = null!;
    private ModelView view = null!;
    private Outline outline = null!;
    private Trail trail = null!;
    private Particles magic = null!;
    private SimpleBlobShadowPosition shadow = null!;
    private LandingRing landing = null!;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated()
    {
        figure = new SceneObject("Ball's figure", Object);
        view = figure.Add<ModelView>(static view => (view.Model, view.CastsShadow) = (Assets.Get<Model>("ball"), false));
        outline = figure.Add<Outline>();
        trail = figure.Add<Trail>(static trail => (trail.Seconds, trail.Opacity, trail.IsDrawing) = (0.35f, 0.55f, false));
        magic = figure.Add<Particles>(static stars => stars.Style = "Magic");
        magic.Stop();
        shadow = new SceneObject("Ball's shadow", Match.Object).Add<SimpleBlobShadowPosition>();
        landing = new SceneObject("Ball's landing", Match.Object).Add<LandingRing>();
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
        var grown = trail.IsDrawing ? GrownAt(place) : 1;
        figure.LocalScale = new Vector3(grown);
        var spun = Quaternion.CreateFromAxisAngle(-Vector3.UnitZ, float.DegreesToRadians(spin * Time.Delta));
        if (spin > 0) figure.LocalRotation = Quaternion.Normalize(spun * figure.LocalRotation);
        else if (trail.IsDrawing) Roll(place - before);
        outline.Radius = isOutlined && trail.IsDrawing ? Radius * grown * Rim : 0;
        before = place;
        if (trail.IsDrawing && IsAmongPeople(place)) LeaveWithThem(place);
        var isUp = isHit && place.Y > High;
        (trail.Width, trail.Seconds, trail.Opacity) = isUp ? (3.4f * Radius * grown, 0.8f, 0.9f) : (2.4f * Radius * grown, 0.35f, 0.7f);
        landing.Follow(place, (thisStep - lastStep) / Time.FixedDelta, isUp && trail.IsDrawing ? Match.Fixture.GetCurrentStadiumSizeUnit : 0);
        // The higher it flies, the larger and softer its shadow is: so one reads how high it is.
        shadow.Height = Math.Clamp(place.Y / HighestShadow, 0, 1);
        (shadow.Position, shadow.Radius) = (place with { Y = 0.02f }, trail.IsDrawing ? Radius * grown * 1.15f * (1 + 2 * shadow.Height) : 0);
    }

    /// <summary>Above the boards of a hall they sit so close that one of them has it at once.</summary>
    private bool IsAmongPeople(Vector3 place)
    {
        const float raisedHands = 1.5f;
        if (Match.IsOutdoor || !Match.Foresight.IsGone) return false;
        gallery ??= new GallerySeats(Tables.Get<PlaceTable>("places").Fans!["arena"], Tables.Get<ArenaTable>("arena"));
        return gallery.Of(place).Row is >= 0 and var row && place.Y < gallery.FloorAt(row) + raisedHands;
    }

    private void LeaveWithThem(Vector3 place)
    {
        (trail.IsDrawing, view.Opacity) = (false, 0);
        Particles.Burst("Hit", place);
        // Over a great hit all of them are glad already.
        if (!Match.mScoreManager.mFirstWallHitResult.IsBoundary())
            EnvironmentManager.Ground?.Spectators.Cheer(Match.Innings.SideThatBats, place, SecondsOfCatch);
    }

    private const float SecondsOfCatch = 1.2f;

    private GallerySeats? gallery;

    /// <summary>Metres from which on it grows no more.</summary>
    private const float HighestShadow = 5;

    /// <summary>From afar it is larger than it could be, or nobody would see it.</summary>
    internal static float GrownAt(Vector3 place) =>
        Camera.Main is { } camera ? MathF.Max(1, 2 * Vector3.Distance(camera.Position, place) * camera.Rise * LeastShare / (2 * Radius)) : 1;

    internal (SKColor Head, SKColor Tail) TrailColours => (trail.Head, trail.Tail);

    /// <summary>
    /// The ball moves fifty times a second, the picture sixty: without this every sixth picture would show it standing still.
    /// </summary>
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

    /// <summary>On its way to the bat it spins about its line of flight. Until somebody holds it, it stands out from the crowd.</summary>
    private void FollowBall(GamePlayState left, GamePlayState entered)
    {
        if (entered == GamePlayState.eBallLoopInitiate) Held(true);
        var isTrick = Match.Delivery.VariationBallType > 0;
        if (entered == GamePlayState.eBowlerThrowBall && isTrick) Particles.Burst("Variation", Position);
        // Whoever bowls it sees in his bowler's hand what he has; the batter learns it when it flies.
        if (entered == GamePlayState.eBowlerRunnerUp && isTrick && Match.IsBowling) magic.Play();
        else if (entered is GamePlayState.eCalculateShotData or GamePlayState.eBallInField
            or GamePlayState.eFielderFieldBall or GamePlayState.eBallLoopInitiate)
            magic.Stop();
        var isDelivery = entered is GamePlayState.eBowlerThrowBall or GamePlayState.eCalculateShotData or GamePlayState.eExecuteShot;
        isHit = entered is GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint;
        isOutlined = isDelivery && Match.IsBatting || isHit;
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

    private void Held(bool isHeld)
    {
        view.Opacity = 1;
        if (isHeld == !trail.IsDrawing) return;
        trail.IsDrawing = !isHeld;
        trail.Clear();
        // Light alone would be lost on the bright pitch.
        trail.Glow = Match.Delivery.VariationBallType > 0 ? 0.1f : 0.6f;
        var isDelivery = Match.mCurrentGamePlayState < GamePlayState.eBallInField;
        (trail.Head, trail.Tail) = TrailOf(!isDelivery ? 0 : Match.Delivery.myBowlingData.bowlingSpeedZone is > 0 and var zone ? zone : ZoneOfPace,
            isDelivery && Match.Delivery.VariationBallType > 0);
        Freeze();
    }

    /// <summary>Behind a ball of ice the air is blue. What else the trail tells one still reads in its tail.</summary>
    private void Freeze()
    {
        if (new BatBallInfo(Match).GetCurrentBall.Contains("ice", StringComparison.Ordinal)) trail.Head = new SKColor(0xFF58C4FF);
    }

    /// <summary>A computer has no meter to stop: its ball is as hot as it is fast.</summary>
    private int ZoneOfPace => Match.Delivery.myBowlingData.isNoBall ? 5 : Match.Delivery.currentBowlingSpeed switch { >= 130 => 1, >= 105 => 2, _ => 3 };

    /// <summary>Fast balls glow, slow ones are cool, a trick is violet as its field, and a no-ball warns.</summary>
    /// <param name="zone">0 once it has been hit.</param>
    private static (SKColor Head, SKColor Tail) TrailOf(int zone, bool isTrick) =>
        isTrick && zone < 4 ? (new SKColor(0xFFC9A6FF), new SKColor(0xFF7A35F0))
        : zone switch
        {
            1 => (new SKColor(0xFFFFF0C0), new SKColor(0xFFFF7A2E)),
            2 => (new SKColor(0xFFFFFFFF), new SKColor(0xFFFFD34A)),
            3 => (new SKColor(0xFFFFFFFF), new SKColor(0xFF6AD0FF)),
            4 or 5 => (new SKColor(0xFFFFD0D0), new SKColor(0xFFE5392E)),
            _ => (SKColors.White, SKColors.White),
        };

    private void Pitch()
    {
        Particles.Burst("Dust", Position with { Y = 0.03f });
        // The pitch takes most of the spin.
        spin = MathF.Min(spin, 100);
    }

    private void ShowBounce(Vector3 at) => new SceneObject("Bounce", Match.Object) { Position = at with { Y = 0.03f } }.Add<BounceRings>();

    /// <summary>Below this weight of a hit there is no crack and no light.</summary>
    public const float Clean = 0.4f;

    /// <summary>The better the hit, the hotter the ball.</summary>
    private void Hit(BatsmanOutput how)
    {
        var sparks = Particles.Burst(Match.Shot.IsSignatureShot ? "Power" : how switch
        {
            BatsmanOutput.ePerfectShot => "Perfect",
            BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge => "Edge",
            _ when Match.ShotRecord.Weight < Clean => "Mishit",
            _ => "Hit",
        }, Position);
        // Out of a bat of its own kind fly sparks of its own colours.
        if (Match.ShotRecord.IsPowerShot && GearLooks.Of(new BatBallInfo(Match).GetCurrentBat) is { IsOrdinary: false } bat)
            sparks.Colours = [bat.Flames.Inner, bat.Flames.Outer];
        if (how == BatsmanOutput.ePerfectShot) (trail.Head, trail.Tail) = (new SKColor(0xFFFFE27A), new SKColor(0xFFFF5A28));
        else if (how == BatsmanOutput.eGoodShot) (trail.Head, trail.Tail) = (new SKColor(0xFFFFFFFF), new SKColor(0xFF5AC8FF));
        Freeze();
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

    /// <summary>Where a high ball will come down: a ring on the grass that closes while it falls.</summary>
    private sealed class LandingRing : FlatView
    {
        private const float Gravity = 9.81f, Widest = 5, Closing = 2.2f;

        private float seconds, opacity;

        /// <param name="reach">Beyond it nobody waits for the ball; 0 hides the ring.</param>
        public void Follow(Vector3 ball, Vector3 speed, float reach)
        {
            seconds = (speed.Y + MathF.Sqrt(speed.Y * speed.Y + 2 * Gravity * MathF.Max(ball.Y, 0))) / Gravity;
            var at = (ball + speed * seconds) with { Y = 0.03f };
            var isSeen = reach > 0 && seconds > 0.2f && at.Length() < reach;
            // It glides: wind and spin change the place a little from one picture to the next.
            Position = opacity < 0.05f ? at : Vector3.Lerp(Position, at, 0.3f);
            opacity = Math.Clamp(opacity + (isSeen ? 4 : -6) * Time.Delta, 0, 1);
        }

        protected override void Draw(FlatBatch batch)
        {
            if (opacity <= 0) return;
            var wide = 0.5f + (Widest - 0.5f) * Math.Clamp(seconds / Closing, 0, 1);
            batch.Ring(Position, wide - 0.16f, wide, SKColors.White, 0.75f * opacity);
            batch.Ring(Position, 0.28f, 0.44f, Theme.Current[Role.Sun].Base, 0.9f * opacity);
            batch.Ring(Position, 0.44f, wide - 0.16f, SKColors.White, 0.10f * opacity);
        }
    }

    /// <summary>A white rim behind the ball with an ink one around it: it stands out from light and dark.</summary>
    internal sealed class Outline : FlatView
    {
        private const int Steps = 16;

        private static readonly SKColor Ink = new(0xFF10204E);

        public float Radius { get; set; }

        protected override void Draw(FlatBatch batch)
        {
            if (Radius <= 0) return;
            var behind = Vector3.Normalize(Position - batch.Eye) * Radius;
            Disc(batch, Position + behind * 1.1f, Radius * 1.22f, Ink, 0.75f);
            Disc(batch, Position + behind, Radius, SKColors.White, 1);
        }

        private static void Disc(FlatBatch batch, Vector3 at, float radius, SKColor colour, float opacity)
        {
            var before = batch.Up * radius;
            for (var i = 1; i <= Steps; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Steps);
                var now = (batch.Up * cos + batch.Right * sin) * radius;
                batch.Quad(at, at + before, at + now, at, colour, opacity: opacity);
                before = now;
            }
        }
    }

    private sealed class SimpleBlobShadowPosition : FlatView
    {
        public float Radius { get; set; }

        /// <summary>Of its ball, from 0 to 1.</summary>
        public float Height { get; set; }

        protected override void Draw(FlatBatch batch)
        {
            if (Radius > 0) batch.Ring(Position, 0, Radius, SKColors.Black, 0.4f - 0.2f * Height);
        }
    }
}
