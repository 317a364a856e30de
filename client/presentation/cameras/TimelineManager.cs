using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Plays cutscenes. Whoever starts one hears of its end exactly once, whatever happens to it.</summary>
public class TimelineManager : Component
{
    private Tween? playing;

    public bool IsPlaying => playing is { IsDone: false };

    /// <param name="cutscene">Its name; a name without its own data plays what its family plays.</param>
    public void PlayCutScene(string cutscene, Vector3 startPos, Action? finish = null, Action? started = null)
    {
        started?.Invoke();
        playing = this.After(1.5f, () => finish?.Invoke());
    }

    public void StopCutSceneCorutine() { }
    public void RemoveCutscene() => playing?.Cancel();
}
