/*
 * Passes match and screen signals to the tutorial's subscribers within the caller's own call. Most
 * only report, but completion and the two pointer signals also bring an answer back.
 */
namespace Quorvale;

/// <summary>What the match and the screens around it tell the tutorial.</summary>
public sealed class Tutorial_PhyscenemanegerEvents
{
    public event Action<string>? OnSquadNameUpdated;
    public void TriggerOnSquadNameUpdated(string name) => OnSquadNameUpdated?.Invoke(name);

    public event Action? OnStadiumCutscenOver;
    public void TriggerOnStadiumCutscenOver() => OnStadiumCutscenOver?.Invoke();

    public event Action? BowlingTutorialEnd;
    public void TriggerBowlingTutorialEnd() => BowlingTutorialEnd?.Invoke();

    public event Action? BattingTutorialEnd;
    public void TriggerBattingTutorialEnd() => BattingTutorialEnd?.Invoke();

    /// <summary>
    /// Without a subscriber the answer is false. With several, the last one added decides: true
    /// followed by false gives false.
    /// </summary>
    public event Func<bool>? TutorialComplete;
    public bool TriggerTutorialComplete() => TutorialComplete?.Invoke() ?? false;

    public event Func<bool>? OnPoniterDown;
    public bool TriggerOnPoniterDown() => OnPoniterDown?.Invoke() ?? false;

    public event Func<bool>? OnPoniterUp;
    public bool TriggerOnPoniterUp() => OnPoniterUp?.Invoke() ?? false;

    public event Action? Reset;
    public void TriggerReset() => Reset?.Invoke();
}
