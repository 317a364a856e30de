using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Something that an ability paints into the world. It comes up within a moment.</summary>
internal abstract class Spell : FlatView
{
    private const float SecondsToCome = 0.6f;

    private readonly double since = Time.Now;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>From 0 to 1 while it comes.</summary>
    protected float Grown => Eases.SineOut(Math.Clamp((float)(Time.Now - since) / SecondsToCome, 0, 1));

    /// <summary>What stands right before the camera would cover the ball.</summary>
    protected static bool IsBeforeEye(FlatBatch batch, Vector3 foot) => Vector3.Distance(foot, batch.Eye with { Y = foot.Y }) < 7;

    protected Vector3 Striker => Match.mBatsmanManager.GetStrikerBatsmanPosRoot with { Y = 0 };

    /// <summary>A piece of a cord that shows its whole width to the camera.</summary>
    protected static void Cord(FlatBatch batch, Vector3 from, Vector3 to, float thickFrom, float thickTo, SKColor colour, float opacity = 1, float glow = 0)
    {
        var aside = Vector3.Cross(to - from, batch.Eye - from);
        if (aside.LengthSquared() < 1e-8f) return;
        aside = Vector3.Normalize(aside) / 2;
        batch.Quad(from - aside * thickFrom, from + aside * thickFrom, to + aside * thickTo, to - aside * thickTo, colour, opacity: opacity, glow: glow);
    }
}
