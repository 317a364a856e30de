using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the batting controls tell the tutorial, and what they ask it.</summary>
public sealed class Tutorial_BattingControllerEvents
{
    public event Action<int>? OnClickHideBotPanel;
    public void TriggerOnClickHideBotPanel(int panel) => OnClickHideBotPanel?.Invoke(panel);

    public event Action? LearnAboutLoftHandAnim;
    public void TriggerLearnAboutLoftHandAnim() => LearnAboutLoftHandAnim?.Invoke();

    public event Action<bool>? InitiateBattingTutorialCallBack;
    public void TriggerInitiateBattingTutorialCallBack() => InitiateBattingTutorialCallBack?.Invoke(true);

    public event Action<Action>? UpdateBattingCallBack;
    public void TriggerUpdateBattingCallBack(Action action) => UpdateBattingCallBack?.Invoke(action);

    public event Action<BattingTutotialV2Steps, Func<bool>>? UpdateBattingTutorialStepsPointerDownCallBack;
    public void TriggerUpdateBattingTutorialStepsPointerDownCallBack(BattingTutotialV2Steps step, Func<bool> callback) => UpdateBattingTutorialStepsPointerDownCallBack?.Invoke(step, callback);

    public event Action<BattingTutotialV2Steps, Action>? UpdateBattingTutorialStepsCallBack;
    public void TriggerUpdateBattingTutorialStepsCallBack(BattingTutotialV2Steps step, Action action) => UpdateBattingTutorialStepsCallBack?.Invoke(step, action);

    public event Action<BattingTutotialV2Steps, Func<bool>>? UpdateBattingTutorialStepsPointerUpCallBack;
    public void TriggerUpdateBattingTutorialStepsPointerUpCallBack(BattingTutotialV2Steps step, Func<bool> callback) => UpdateBattingTutorialStepsPointerUpCallBack?.Invoke(step, callback);

    public event Action? ActivatingJoystickAssist;
    public void TriggerActivatingJoystickAssist() => ActivatingJoystickAssist?.Invoke();

    public event Action? StartBowlingAfterJoyStickStepInitiatedV2;
    public void TriggerStartBowlingAfterJoyStickStepInitiatedV2() => StartBowlingAfterJoyStickStepInitiatedV2?.Invoke();

    public event Action<int>? TurnOffHandAnimForJoyStick;
    public void TriggerTurnOffHandAnimForJoyStick(int panel) => TurnOffHandAnimForJoyStick?.Invoke(panel);

    public event Action? StopJoyStickTutorial;
    public void TriggerStopJoyStickTutorial() => StopJoyStickTutorial?.Invoke();

    public event Action? StartBowlingAfterJoyStickStepInitiated;
    public void TriggerStartBowlingAfterJoyStickStepInitiated() => StartBowlingAfterJoyStickStepInitiated?.Invoke();

    public event Func<Action, float, IEnumerable<Wait>?>? ShowAbilityButtonHint;
    public IEnumerable<Wait>? TriggerShowAbilityButtonHint(Action action, float delay) => ShowAbilityButtonHint?.Invoke(action, delay);

    public event Action<Action>? OnClickAbilityButtonCommand;
    public void TriggerOnClickAbilityButtonCommand(Action action) => OnClickAbilityButtonCommand?.Invoke(action);

    public event Action? OnClickLoftInBotMatch;
    public void TriggerOnClickLoftInBotMatch() => OnClickLoftInBotMatch?.Invoke();

    public event Action<Action>? OnContinueLoft;
    public void TriggerOnContinueLoft(Action action) => OnContinueLoft?.Invoke(action);

    public event Action? SendOnDottedBoxClickSendAnalytics;
    public void TriggerSendOnDottedBoxClickSendAnalytics() => SendOnDottedBoxClickSendAnalytics?.Invoke();
}
