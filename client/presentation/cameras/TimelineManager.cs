using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Plays the little films of a match with those who stand on the field. Whoever starts one hears of its end exactly once, whatever
/// happens to it. The films are in assets/data/timelines.json.
/// </summary>
public sealed class TimelineManager : Component
{
    /// <summary>Whoever stands nearer to the camera than this, in metres, would fill the picture with his back.</summary>
    private const float TooNear = 2.2f;

    private readonly List<Character> hidden = [];
    private Timeline? film;
    private int showings;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;
    public bool IsPlaying => film is { IsPlaying: true };

    /// <param name="cutscene">Its name; a name without a script of its own plays that of its family.</param>
    /// <param name="hero">Who it is about; the striker when nobody is named.</param>
    public void PlayCutScene(string cutscene, Vector3 startPos, Action? finish = null, Action? started = null, Character? hero = null)
    {
        film ??= new SceneObject("Film", Object).Add<Timeline>(static made => made.LeavesCamera = true);
        film.Finish();
        film.Object.Position = startPos;
        var showing = ++showings;
        // Whoever is out reads it over the film; for all else the field belongs to the legend.
        mSceneManager.mGamePlayUIController.SetActiveUICanvas(!cutscene.StartsWith("TM_", StringComparison.Ordinal));
        mSceneManager.mCameraController.IsLent = true;
        film.Lend("striker", Star(mSceneManager.Striker))
            .Lend("hero", Star(hero ?? mSceneManager.Striker))
            .Lend("bowler", Star(mSceneManager.CurrentBowler))
            .Lend("fielder", Star(Fielder))
            .Lend("camera", mSceneManager.mCameraController.CameraObject)
            .Play(cutscene)
            .Then(() =>
            {
                // A later film may have the camera by now.
                if (showing == showings) End();
                finish?.Invoke();
            });
        started?.Invoke();
    }

    /// <summary>Ends the film now. What waits for it goes on.</summary>
    public void RemoveCutscene() => film?.Finish();

    /// <summary>Who had the ball last.</summary>
    public Character Fielder => mSceneManager.mScoreManager.currentBallResult == BallResult.eStumpedOut ? mSceneManager.mFielderManager.GetCurrentWK.myCharacter
        : mSceneManager.mFielderManager.GetActiveFielder?.myCharacter ?? mSceneManager.CurrentBowler;

    /// <summary>Whoever is in the picture no longer looks after the ball.</summary>
    private static SceneObject Star(Character who)
    {
        who.SetLookatTarget(null);
        return who.Object;
    }

    protected override void OnLateUpdate()
    {
        if (!IsPlaying) return;
        foreach (var fielder in mSceneManager.mFielderManager.mTotalFielders) KeepOutOfPicture(fielder.myCharacter);
        foreach (var batter in new[] { mSceneManager.mBatsmanManager.mStrikerBatsman, mSceneManager.mBatsmanManager.mNonStrikerBatsman })
            if (batter != null) KeepOutOfPicture(batter.myCharacter);
    }

    private void KeepOutOfPicture(Character who)
    {
        var isNear = Vector3.Distance(who.RootPosition with { Y = 0 }, mSceneManager.mCameraController.CameraObject.Position with { Y = 0 }) < TooNear;
        if (isNear == hidden.Contains(who)) return;
        who.SetActiveCharGeo(!isNear);
        if (isNear) hidden.Add(who);
        else hidden.Remove(who);
    }

    private void End()
    {
        foreach (var who in hidden) who.OrNull()?.SetActiveCharGeo(true);
        hidden.Clear();
        mSceneManager.mCameraController.IsLent = false;
        mSceneManager.mGamePlayUIController.SetActiveUICanvas(true);
    }
}
