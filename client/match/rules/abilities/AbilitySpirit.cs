/*
 * Sets misses and drops to zero for whichever fielder is asked about, but changes Pace only for
 * the current bowler's own fielder, and casts lights at bowling control selection.
 */
namespace Quorvale;

/// <summary>Nobody fumbles, and the bowler fields like lightning.</summary>
public sealed class AbilitySpirit : Ability
{
    public override FielderStrength ForFielder(FielderStrength own, Fielder who) =>
        own with { Pace = who == Match.mFielderManager.mCurrentBowler!.mMyFielder ? 0.08f : own.Pace, Misses = 0, Drops = 0, KnowsAll = true };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Cast<WakeLights>();
    }
}
