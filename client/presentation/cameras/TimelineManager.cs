using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Plays the little films of a match with those who stand on the field. Whoever starts one hears of its end exactly once, whatever
/// happens to it.
/// </summary>
public sealed class TimelineManager : Component
{
    private Timeline? film;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;
    public bool IsPlaying => film is { IsPlaying: true };

    /// <param name="cutscene">Its name; a name without a script of its own plays that of its family.</param>
    /// <param name="hero">Who it is about; the striker when nobody is named.</param>
    public void PlayCutScene(string cutscene, Vector3 startPos, Action? finish = null, Action? started = null, Character? hero = null)
    {
        film ??= new SceneObject("Film", Object).Add<Timeline>();
        film.Finish();
        var camera = mSceneManager.mCameraController;
        camera.IsLent = true;
        film.Lend("striker", (hero ?? mSceneManager.Striker).Object)
            .Lend("bowler", mSceneManager.CurrentBowler.Object)
            .Lend("fielder", mSceneManager.mFielderManager.GetActiveFielder?.myCharacter.Object)
            .Lend("camera", camera.CameraObject)
            .Play(cutscene)
            .Then(() =>
            {
                camera.IsLent = false;
                finish?.Invoke();
            });
        started?.Invoke();
    }


    /// <summary>Ends the film now. What waits for it goes on.</summary>
    public void RemoveCutscene() => film?.Finish();
}
