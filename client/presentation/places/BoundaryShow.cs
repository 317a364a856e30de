using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the ground does for a four and for a six.</summary>
public sealed class BoundaryShow : Component
{
    private readonly Chance places = new(11);

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated() => Match.BoundaryScored += Celebrate;

    protected override void OnDestroyed() => Match.BoundaryScored -= Celebrate;

    private void Celebrate(BallResult result)
    {
        var over = MathF.Atan2(Match.BallPosition.X, Match.BallPosition.Z);
        for (var i = 0; i < (result == BallResult.eSix ? 5 : 2); i++)
        {
            var at = over + places.Float(-0.5f, 0.5f);
            var place = new Vector3(MathF.Sin(at) * (Match.BoundaryRadius + 14), places.Float(14, 26), MathF.Cos(at) * (Match.BoundaryRadius + 14));
            this.After(0.25f + i * 0.22f, () => Particles.Burst("Firework", place));
        }
    }
}
