using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Plays cutscenes with the legends who are on the field, seen by a camera of its own. Whoever starts one hears of its end exactly
/// once, whatever happens to it. The films are in assets/data/timelines.json.
/// </summary>
public class TimelineManager : Component
{
    private Timeline film = null!;
    private Camera lens = null!;
    private Camera? matchCamera;
    private PhysicsSceneManager? match;
    private Showing? current;

    public bool IsPlaying => film.IsPlaying;

    /// <param name="cutscene">Its name; a name without its own data plays what its family plays.</param>
    public void PlayCutScene(string cutscene, Vector3 startPos, Action? finish = null, Action? started = null)
    {
        film.Finish();
        started?.Invoke();
        film.Object.Position = startPos;
        match = Game.Current.Find<PhysicsSceneManager>();
        if (match != null) Cast(match);
        var showing = current = new Showing(finish);
        // Whoever is out reads it over the film; for all else the field belongs to the legend.
        match?.mGamePlayUIController.SetActiveUICanvas(!cutscene.StartsWith("TM_", StringComparison.Ordinal));
        TakeCamera();
        film.Lend("camera", lens.Object).Play(cutscene).Then(() => End(showing));
    }

    public void StopCutSceneCorutine() { }

    /// <summary>Ends it at once, and nobody hears of it: the match has gone another way.</summary>
    public void RemoveCutscene()
    {
        if (current != null) current.Finish = null;
        film.Finish();
        GiveCameraBack();
    }

    protected override void OnCreated()
    {
        film = new SceneObject("Film", Object).Add<Timeline>();
        lens = new SceneObject("Film camera", Object).Add<Camera>(camera => (camera.IsEnabled, camera.Near) = (false, 0.3f));
    }

    private void Cast(PhysicsSceneManager of)
    {
        var bats = of.mCurrentGamePlayState == GamePlayState.eTriggerBattingAbility;
        film.Lend("striker", of.Striker.Object).Lend("bowler", of.CurrentBowler.Object)
            .Lend("hero", (bats ? of.Striker : of.CurrentBowler).Object)
            .Lend("fielder", (of.mFielderManager.GetActiveFielder?.myCharacter ?? of.CurrentBowler).Object);
    }

    private void End(Showing showing)
    {
        // A later one may have the camera by now.
        if (showing == current) GiveCameraBack();
        showing.Finish?.Invoke();
    }

    private void TakeCamera()
    {
        if (lens.IsEnabled) return;
        matchCamera = Camera.Main;
        if (matchCamera != null) matchCamera.IsEnabled = false;
        lens.IsEnabled = true;
    }

    private void GiveCameraBack()
    {
        match?.mGamePlayUIController.SetActiveUICanvas(true);
        lens.IsEnabled = false;
        if (matchCamera != null) matchCamera.IsEnabled = true;
        matchCamera = null;
    }

    private sealed class Showing(Action? finish)
    {
        public Action? Finish = finish;
    }
}
