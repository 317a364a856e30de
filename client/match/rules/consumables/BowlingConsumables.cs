namespace Quorvale;

// Boosters of the bowling side.

/// <summary>Fog lies over the batter's map of the field.</summary>
public sealed class ConsumableBowling_FogOnMiniMap : ConsumableEffect
{
    public override void TriggerConsumable() => Match.mGamePlayUIController.mMinimapController.SetMinimapBlockedStatus(true);
    public override void DeleteConsumable() => Match.mGamePlayUIController.mMinimapController.SetMinimapBlockedStatus(false);
}

/// <summary>The red fields break out of the bowler's meter when he first pulls the ball, and stay away for the innings.</summary>
public sealed class ConsumableBowling_HideNoBallZone : ConsumableEffect
{
    private bool mAlreadyTriggered;

    public override void StartConsumableEffect() => mAlreadyTriggered = true;
    public override int GetIntValue() => mAlreadyTriggered ? 1 : 0;
}
