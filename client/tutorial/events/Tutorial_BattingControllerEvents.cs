namespace Quorvale;

/// <summary>
/// What the batting controls tell the coach. His lessons with the bat have a hand on the controls themselves:
/// <see cref="BattingTutorialController"/>.
/// </summary>
public sealed class Tutorial_BattingControllerEvents
{
    public event Action<bool>? InitiateBattingTutorialCallBack;
    public void TriggerInitiateBattingTutorialCallBack() => InitiateBattingTutorialCallBack?.Invoke(true);

    public event Action<BattingTutotialV2Steps, Action>? UpdateBattingTutorialStepsCallBack;
    public void TriggerUpdateBattingTutorialStepsCallBack(BattingTutotialV2Steps step, Action action) =>
        UpdateBattingTutorialStepsCallBack?.Invoke(step, action);
}
