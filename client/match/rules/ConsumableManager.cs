using Quorvale.Engine;

namespace Quorvale;

public enum ConsumableType { eNone, eBowlingFogOnMinimap, eBowlingHideNoBallZone, eBattingScoreAddingZone, eBattingPowerPlay }

/// <summary>The two boosters that are in force in this innings: one of each side.</summary>
public sealed class ConsumableManager : Component
{
    private ConsumableEffect? mBattingConsumable, mBowlingConsumable;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    public IEnumerable<Influence> InForce => new Influence?[] { mBattingConsumable, mBowlingConsumable }.OfType<Influence>();

    public ConsumableType GetCurrentBattingConsumableType() => mBattingConsumable?.Type ?? ConsumableType.eNone;
    public ConsumableType GetCurrentBowlingConsumableType() => mBowlingConsumable?.Type ?? ConsumableType.eNone;

    /// <summary>The one that is told when the innings begins: the player's own, if he has one.</summary>
    public ConsumableType? Announced =>
        (mSceneManager.Innings.IsBatting ? mBattingConsumable ?? mBowlingConsumable : mBowlingConsumable ?? mBattingConsumable)?.Type;

    public bool IsConsumableWasTriggered() => mBattingConsumable != null || mBowlingConsumable != null;

    /// <summary>The booster that a side bats or bowls with: one that its gear brings takes the place of the one that was chosen.</summary>
    public static ConsumableType Of(TeamDataHolder team, bool batting) =>
        BroughtByGear(team, batting) is not ConsumableType.eNone and var brought ? brought : batting ? team.battingConsumableType : team.bowlingConsumableType;

    public static bool IsBroughtByGear(TeamDataHolder team, bool batting) => BroughtByGear(team, batting) != ConsumableType.eNone;

    private static ConsumableType BroughtByGear(TeamDataHolder team, bool batting) => team.BattingGearBoostInfos.Concat(team.BowlingGearBoostInfos)
        .Select(static boost => boost.mFuntionalityBoostType switch
        {
            FuntionalityBoostType.PowerPlay => ConsumableType.eBattingPowerPlay, FuntionalityBoostType.BonusScore => ConsumableType.eBattingScoreAddingZone,
            FuntionalityBoostType.FoggyField => ConsumableType.eBowlingFogOnMinimap, FuntionalityBoostType.NoNoBall => ConsumableType.eBowlingHideNoBallZone,
            _ => ConsumableType.eNone,
        })
        .LastOrDefault(booster => booster != ConsumableType.eNone && Booster.Of(booster).IsForBatters == batting);

    /// <summary>The batting side has one for batters, the bowling side one for bowlers.</summary>
    public void BeginInnings()
    {
        DeleteConsumable();
        TriggerConsumable(Of(mSceneManager.Innings.BattingTeam, batting: true));
        TriggerConsumable(Of(mSceneManager.Innings.FieldingTeam, batting: false));
    }

    public void TriggerConsumable(ConsumableType type)
    {
        if (ConsumableEffect.Make(type, new SceneObject(type.ToString(), Object)) is not { } consumable) return;
        (consumable.Match, consumable.Type) = (mSceneManager, type);
        if (Booster.Of(type).IsForBatters) mBattingConsumable = consumable;
        else mBowlingConsumable = consumable;
        consumable.TriggerConsumable();
    }

    public void DeleteConsumable()
    {
        foreach (var consumable in new[] { mBattingConsumable, mBowlingConsumable })
        {
            consumable?.DeleteConsumable();
            consumable?.Object.Destroy();
        }
        mBattingConsumable = mBowlingConsumable = null;
    }
}
