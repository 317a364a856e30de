namespace Quorvale;

// Boosters of the bowling side.

/// <summary>Fog lies over the field, and over the batter's map of it.</summary>
public sealed class ConsumableBowling_FogOnMiniMap : ConsumableEffect
{
    public override BallView ForView(BallView own) => own with { Map = false };
    public override void TriggerConsumable() => Object.Add<FieldFog>(fog => fog.Match = Match);
}

/// <summary>The bowler cannot overstep: the red fields break out of his meter when he first pulls the ball.</summary>
public sealed class ConsumableBowling_HideNoBallZone : ConsumableEffect
{
    public override BowlerStrength ForBowler(BowlerStrength own) => own with { NoBalls = false };
}
