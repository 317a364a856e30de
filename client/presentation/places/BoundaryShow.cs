using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Fireworks behind the rope for a four and for a six, in the colours of the bat that hit it.</summary>
public sealed class BoundaryShow : Component
{
    private readonly Chance places = new(11);

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated() => Match.BoundaryScored += Celebrate;

    protected override void OnDestroyed() => Match.BoundaryScored -= Celebrate;

    private void Celebrate(BallResult result)
    {
        var bat = GearLooks.Of(new BatBallInfo(Match).GetCurrentBat);
        SKColor[] colours = [SKColor.Parse(bat.Accent), Pen.Mix(SKColor.Parse(bat.Body), SKColors.White, 0.2f)];
        var over = MathF.Atan2(Match.BallPosition.X, Match.BallPosition.Z);
        // There, where the picture follows the ball, and a little around it.
        for (var i = 0; i < (result == BallResult.eSix ? 9 : 4); i++)
        {
            var (at, away) = (over + places.Float(-0.16f, 0.16f), Match.Fixture.BoundaryRadius + places.Float(5, 12));
            var place = new Vector3(MathF.Sin(at) * away, places.Float(3, result == BallResult.eSix ? 12 : 7), MathF.Cos(at) * away);
            this.After(0.2f + i * 0.18f, () => Particles.Burst("Firework", place).Colours = colours);
        }
    }
}
