using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Stumps and bails that light up when the wicket is broken, and the sparks of the ball that broke it.</summary>
public sealed class WicketLight : Component
{
    /// <summary>The bails flicker at once; half a second later the whole wicket burns.</summary>
    private const float EntryTime = 0.5f, ExitTime = 3, BlinksASecond = 7;

    private static readonly SKColor Light = new(0xFFFF3B24);
    private static readonly string[] Bright = ["Bail", "StumpBand"];

    private ModelView view = null!;
    private GroundLight ground = null!;
    private Lamp lamp = null!;
    private float since = 100;
    private bool isLit, isFlickering;

    public PhysicsSceneManager Match { get; set; } = null!;
    public ThrowBallEnd End { get; set; }

    protected override void OnCreated()
    {
        view = Object.Get<ModelView>()!;
        ground = new SceneObject("Wicket's light", Object).Add<GroundLight>();
        // By night it is seen on those who stand there.
        lamp = new SceneObject("Wicket's lamp", Object)
        {
            LocalPosition = Vector3.UnitY * 0.8f,
        }.Add<Lamp>(static lamp => (lamp.Colour, lamp.Reach, lamp.Strength) = (Light, 4.5f, 0));
        Match.StumpsChanged += WicketTaken;
    }

    protected override void OnDestroyed() => Match.StumpsChanged -= WicketTaken;

    private void WicketTaken(ThrowBallEnd end, AnimIdForStump how)
    {
        if (end != End) return;
        if (how == AnimIdForStump.StumpEntryPoint)
        {
            since = 100;
            return;
        }
        since = 0;
        // A throw that comes too late takes the bails off, and no wicket.
        if (Match.Chase.mIsDirectHit && !Match.Ball.mIsBolded && !Match.mScoreManager.currentBallResult.IsOut())
        {
            Particles.Burst("Splinters", Object.Position + Vector3.UnitY * 0.75f);
            return;
        }
        var ball = GearLooks.Of(new BatBallInfo(Match).GetCurrentBall);
        var sparks = Particles.Burst("Wicket", Object.Position + Vector3.UnitY * 0.75f);
        // The ordinary ball has the wicket's own red sparks.
        if (!ball.Key.Contains("default", StringComparison.Ordinal)) sparks.Colours = [SKColor.Parse(ball.Body),
            SKColor.Parse(ball.Accent), SKColors.White];
    }

    protected override void OnUpdate()
    {
        since += Time.Delta;
        var (isOn, flickers) = (since is >= EntryTime and < EntryTime + ExitTime, since < EntryTime && (int)(since * BlinksASecond * 2) % 2 == 0);
        ground.Strength += ((isOn ? 1 : flickers ? 0.7f : 0) - ground.Strength) * MathF.Min(1, Time.Delta * 14);
        lamp.Strength = 0.6f * ground.Strength;
        if ((isOn, flickers) == (isLit, isFlickering)) return;
        (isLit, isFlickering) = (isOn, flickers);
        view.Glow("Stump", isOn ? 0.15f : 0, Light);
        foreach (var part in Bright) view.Glow(part, isOn || flickers ? 1.2f : 0, Light);
    }

    private sealed class GroundLight : FlatView
    {
        public float Strength { get; set; }

        protected override void Draw(FlatBatch batch)
        {
            if (Strength < 0.02f) return;
            var at = Position with { Y = 0.03f };
            // It colours the ground rather than lighting it up: clay is bright already.
            batch.Sprite(SpriteShape.Spot, at, Vector3.UnitX * 2.2f, Vector3.UnitZ * 2.2f, Light, 0.42f * Strength, 0.25f);
            batch.Glow(Position + Vector3.UnitY * 0.8f, 0.8f, Light, 0.16f * Strength);
        }
    }
}
