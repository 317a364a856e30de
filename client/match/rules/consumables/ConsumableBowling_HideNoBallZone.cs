namespace Quorvale;

/// <summary>The bowler cannot overstep: the red fields break out of his meter when he first pulls the ball.</summary>
public sealed class ConsumableBowling_HideNoBallZone : ConsumableEffect
{
    public override BowlerStrength ForBowler(BowlerStrength own) => own with { NoBalls = false };
}
