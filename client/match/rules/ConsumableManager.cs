using Quorvale.Engine;

namespace Quorvale;

public enum ConsumableType { eNone, eBowlingFogOnMinimap, eBowlingHideNoBallZone, eBattingScoreAddingZone, eBattingPowerPlay }

/// <summary>The two boosters that are in force in this innings: one of each side.</summary>
public sealed class ConsumableManager : Component
{
    private static readonly Dictionary<ConsumableType, Func<SceneObject, ConsumableEffect>> Known = new()
    {
        [ConsumableType.eBowlingFogOnMinimap] = static on => on.Add<ConsumableBowling_FogOnMiniMap>(),
        [ConsumableType.eBowlingHideNoBallZone] = static on => on.Add<ConsumableBowling_HideNoBallZone>(),
        [ConsumableType.eBattingScoreAddingZone] = static on => on.Add<ConsumableBatting_ScoreAddingZone>(),
        [ConsumableType.eBattingPowerPlay] = static on => on.Add<ConsumableBatting_PowerPlay>(),
    };

    private ConsumableEffect? mBattingConsumable, mBowlingConsumable;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    public ConsumableType GetCurrentBattingConsumableType() => mBattingConsumable?.Type ?? ConsumableType.eNone;
    public ConsumableType GetCurrentBowlingConsumableType() => mBowlingConsumable?.Type ?? ConsumableType.eNone;
    public bool IsConsumableWasTriggered() => mBattingConsumable != null || mBowlingConsumable != null;

    public void TriggerConsumable(ConsumableType type)
    {
        if (!Known.TryGetValue(type, out var make)) return;
        var consumable = make(new SceneObject(type.ToString(), Object));
        (consumable.mConsumableManager, consumable.Type) = (this, type);
        if (type is ConsumableType.eBattingPowerPlay or ConsumableType.eBattingScoreAddingZone) mBattingConsumable = consumable;
        else mBowlingConsumable = consumable;
        consumable.TriggerConsumable();
    }

    public void StartConsumableEffect(bool aIsBatting) => Of(aIsBatting)?.StartConsumableEffect();
    public int GetIntValue(bool aIsBatting) => Of(aIsBatting)?.GetIntValue() ?? 0;

    public void DeleteConsumable()
    {
        foreach (var consumable in new[] { mBattingConsumable, mBowlingConsumable })
        {
            consumable?.DeleteConsumable();
            consumable?.Object.Destroy();
        }
        mBattingConsumable = mBowlingConsumable = null;
    }

    /// <summary>Where the batting side has none, the bowling side's answers.</summary>
    private ConsumableEffect? Of(bool batting) => batting ? mBattingConsumable ?? mBowlingConsumable : mBowlingConsumable;
}
