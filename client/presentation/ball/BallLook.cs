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

    /// <summary>Radians a second.</summary>
    private const float Fastest = 22;

    private Vector3 before;

    private SceneObject figure = null!;
    private Trail trail = null!;
    private GroundShadow shadow = null!;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated()
    {
        figure = new SceneObject("Ball's figure", Object);
        figure.Add<ModelView>(static view => (view.Model, view.CastsShadow) = (Assets.Get<Model>("ball"), false));
        trail = figure.Add<Trail>(static trail => (trail.Seconds, trail.Opacity, trail.IsDrawing) = (0.35f, 0.55f, false));
        shadow = new SceneObject("Ball's shadow", Match.Object).Add<GroundShadow>();
        Match.BallHeldChanged += Held;
        Match.BallPitched += Pitch;
        Match.BallHit += Hit;
    }

    protected override void OnDestroyed()
    {
        Match.BallHeldChanged -= Held;
        Match.BallPitched -= Pitch;
        Match.BallHit -= Hit;
    }

    protected override void OnLateUpdate()
    {
        var place = Position;
        var grown = 1f;
        if (Camera.Main is { } camera && trail.IsDrawing)
        {
            var seen = 2 * Vector3.Distance(camera.Position, place) * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
            grown = MathF.Max(1, seen * LeastShare / (2 * Radius));
        }
        figure.LocalScale = new Vector3(grown);
        if (trail.IsDrawing) Roll(place - before);
        before = place;
        trail.Width = 1.5f * Radius * grown;
        (shadow.Position, shadow.Radius) = (place with { Y = 0.02f }, trail.IsDrawing ? Radius * grown * 1.15f : 0);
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

    private void Pitch() => Particles.Burst("Dust", Position with { Y = 0.03f });

    /// <summary>The better the hit, the hotter the ball.</summary>
    private void Hit(BatsmanOutput how)
    {
        Particles.Burst(Match.IsSignatureShot ? "Power" : "Hit", Position);
        if (how == BatsmanOutput.ePerfectShot) (trail.Head, trail.Tail) = (new SKColor(0xFFFFE27A), new SKColor(0xFFFF5A28));
        else if (how == BatsmanOutput.eGoodShot) (trail.Head, trail.Tail) = (new SKColor(0xFFFFFFFF), new SKColor(0xFF5AC8FF));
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
