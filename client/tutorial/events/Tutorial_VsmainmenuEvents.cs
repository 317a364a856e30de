namespace Quorvale;

/// <summary>What the way to the practice ground tells the tutorial.</summary>
public sealed class Tutorial_VsmainmenuEvents
{
    public event Action? OnPracticeBtnPressed;
    public void TriggerOnPracticeBtnPressed() => OnPracticeBtnPressed?.Invoke();
}
