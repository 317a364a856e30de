namespace Quorvale;

/// <summary>What the interface of a match tells the tutorial.</summary>
public sealed class Tutorial_GameplayUiEvents
{
    public event Action? ActiavteBowlingTutorial;
    public void TriggerActiavteBowlingTutorial() => ActiavteBowlingTutorial?.Invoke();

    public event Action? ActivateBattingTutorial;
    public void TriggerActivateBattingTutorial() => ActivateBattingTutorial?.Invoke();
}
