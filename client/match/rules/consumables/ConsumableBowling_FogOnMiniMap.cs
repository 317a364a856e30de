namespace Quorvale;

// Boosters of the bowling side.

/// <summary>Fog lies over the field, and over the batter's map of it.</summary>
public sealed class ConsumableBowling_FogOnMiniMap : ConsumableEffect
{
    public override BallView ForView(BallView own) => own with { Map = false };
    public override void TriggerConsumable() => Object.Add<FieldFog>(fog => fog.Match = Match);
}
