using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The ribbon of light that a swung bat leaves: faint for any stroke, brighter for a lofted one, gold with lines of speed for a legend's own.
/// </summary>
public sealed class BattingShotVfxSystem : Component
{
    private const float SecondsOfSwing = 0.7f, LinesEvery = 0.03f, Around = 2.2f;

    private readonly Chance chance = new(31);
    private SceneObject tip = null!;
    private Trail BatTrail = null!;
    private float left, lines;
    private bool isOwn;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated()
    {
        tip = new SceneObject("Bat's tip", Object);
        BatTrail = tip.Add<Trail>(static trail => (trail.Width, trail.Seconds, trail.IsDrawing, trail.Glow) = (0.34f, 0.16f, false, 0.5f));
        Match.BatSwung += Follow;
    }

    protected override void OnDestroyed() => Match.BatSwung -= Follow;

    private void Follow(bool willMeet)
    {
        left = SecondsOfSwing;
        var bat = GearLooks.Of(new BatBallInfo(Match).GetCurrentBat);
        isOwn = willMeet && Match.Shot.IsSignatureShot;
        (BatTrail.Head, BatTrail.Tail) = isOwn ? (new SKColor(0xFFFFF3C4), Theme.Current[Role.Sun].Base)
            : (SKColors.White, Pen.Mix(SKColor.Parse(bat.Accent), SKColors.White, 0.5f));
        // A ball that is meant to fly leaves a bat that glows.
        (BatTrail.Opacity, BatTrail.Width) = isOwn ? (0.85f, 0.5f) : willMeet && Match.ShotForce.IsloftedShot ? (0.62f, 0.42f) : (0.38f, 0.32f);
        BatTrail.Clear();
    }

    protected override void OnLateUpdate()
    {
        BatTrail.IsDrawing = left > 0;
        if (left <= 0) return;
        left -= Time.Delta;
        var striker = Match.Striker;
        tip.Position = striker.GetBatEndPoint();
        if (!isOwn) return;
        // Lines that rush past him towards where the ball goes.
        for (lines += Time.Delta; lines > LinesEvery; lines -= LinesEvery)
        {
            var turn = chance.Float(0, MathF.Tau);
            var side = new Vector3(MathF.Cos(turn) * Around, 1.3f + MathF.Sin(turn) * 1.2f, chance.Float(-2, 0.5f));
            var line = Particles.Burst("SpeedLine", striker.RootPosition + side).Object;
            line.LookAt(line.Position + Match.ShotForce.mFinalVelocity);
            // Sparks fly up from where they begin: these lie down.
            line.Rotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);
        }
    }
}
