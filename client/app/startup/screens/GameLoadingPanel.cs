using Quorvale.Engine;

namespace Quorvale;

/// <summary>The progress of the start, and the question that it may have to ask.</summary>
public sealed partial class GameLoadingPanel : AWindowController
{
    private int steps;

    /// <summary>So many steps the whole start has.</summary>
    public int Steps { get; set; } = 56;

    protected override void OnPropertiesSet() => Restart();

    public void Restart()
    {
        steps = 0;
        progress.Value = 0;
        ShowShare(0);
        question.SetActive(false);
        tip.Text = Game.Current.Chance.Pick(Tips);
    }

    public void IncrementProgress()
    {
        steps = Math.Min(steps + 1, Steps);
        progress.CancelTweens();
        progress.RunTo(steps / (float)Steps, 0.15f);
    }

    /// <summary>Fills the bar, whatever is left of it.</summary>
    public void Finish()
    {
        steps = Steps;
        progress.CancelTweens();
        progress.RunTo(1, 0.2f);
    }

    /// <summary>Asks a question about the account. Either answer takes the question away, and only the latest question is answered.</summary>
    public void Ask(string text, Action yes, Action no)
    {
        message.Text = text;
        (onYes, onNo) = (yes, no);
        question.SetActive(true);
    }

    private Action? onYes, onNo;

    private void Answer(bool isYes)
    {
        var action = isYes ? onYes : onNo;
        onYes = onNo = null;
        question.SetActive(false);
        action?.Invoke();
    }

    private void ShowShare(float share) => progress.Text = $"{(int)(share * 100 + 0.001f)}%";
}
