using Quorvale.Engine;

namespace Quorvale;

public enum ConsumableType { eNone, eBowlingFogOnMinimap, eBowlingHideNoBallZone, eBattingScoreAddingZone, eBattingPowerPlay }

/// <summary>The two boosters that are in force in this innings: one of each side.</summary>
public class ConsumableManager : Component
{
    private ConsumableType batting, bowling;

    public ConsumableType GetCurrentBattingConsumableType() => batting;
    public ConsumableType GetCurrentBowlingConsumableType() => bowling;
    public bool IsConsumableWasTriggered() => batting != ConsumableType.eNone || bowling != ConsumableType.eNone;

    public void TriggerConsumable(ConsumableType type)
    {
        if (type is ConsumableType.eBattingPowerPlay or ConsumableType.eBattingScoreAddingZone) batting = type;
        else if (type != ConsumableType.eNone) bowling = type;
    }

    public void StartConsumableEffect(bool aIsBatting) { }
    public void DeleteConsumable() => batting = bowling = ConsumableType.eNone;
}
