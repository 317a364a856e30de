using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ball has passed the bat.</summary>
internal sealed class MissScene(UniCamController director) : Crew(director)
{
    /// <summary>Metres along the pitch.</summary>
    private const float LeftHisGround = -11.6f, UpToStumps = -16;

    private bool isShown;

    private bool IsKeeperUpToStumps => Match.mFielderManager.GetCurrentWK.myCharacter.RootPosition.Z > UpToStumps;

    /// <summary>
    /// The camera draws back, so that one sees who takes it: far from a fast bowler's ball, a little from a slow one's, and aside to where it
    /// does not turn.
    /// </summary>
    public IEnumerable<Wait> CheckForMiss(Action? callbackMiss)
    {
        const float least = 9, behindHim = 5, pastStumps = -13.8f;
        var (most, step) = Match.CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass() || !Match.IsOutdoor ? (13f, 0.1f) : (19f, 0.8f);
        // In a hall there is no room behind a keeper who stands far back: the lens stays before him, or his cap would fill the picture.
        var keeper = Match.mFielderManager.GetCurrentWK.myCharacter.RootPosition.Z;
        var toKeeper = Striker.PlaceOf("Head").Z - keeper;
        if (toKeeper > least && toKeeper + behindHim > most) most = least;
        // Whoever stands up to the stumps would fill the picture with his back: him one sees from ahead.
        var isUpToStumps = IsKeeperUpToStumps && !Match.Trajectory.mIsBallWillHitOnWicket;
        var aside = Match.Delivery.myBowlingData.finalSpinValue > 0 ? -1 : 1;
        var hasPassed = false;
        while (!Film.IsHit && !isShown && !Outlook.IsBallOver && View is StrikerView)
        {
            if (BallAt.Z < -10)
            {
                if (!hasPassed) callbackMiss?.Invoke();
                hasPassed = true;
                if (!isUpToStumps)
                {
                    UniCam.IncreaseDistance(step, least, most);
                    UniCam.targetOffset.X = Math.Clamp(UniCam.targetOffset.X - Time.Delta * aside, -0.1f, 1.1f);
                }
                else if (BallAt.Z < pastStumps)
                {
                    Match.Sight.ShowKeeper();
                    ShowWhoMissed();
                }
            }
            yield return Wait.NextFrame;
        }
        // Whoever hit the ball needs no camera for a miss, but the match still wants its answer.
        if (!Film.IsHit && !hasPassed && Match.mCurrentGamePlayState != GamePlayState.eNone) callbackMiss?.Invoke();
    }

    /// <summary>Two backs tell nothing: from the front one sees what both make of it.</summary>
    public void ShowWhoMissed()
    {
        if (Film.IsHit || isShown || Match.mTimelineManager.IsPlaying || Match.mCurrentGamePlayState is < GamePlayState.eBowlerThrowBall or GamePlayState.eTransiction) return;
        isShown = true;
        // He has left his ground, and the keeper has the ball. One who stands far back can do nothing with it: between the two there would be only grass.
        if (Striker.RootPosition.Z > LeftHisGround && IsKeeperUpToStumps) Director.Show(new CreaseView(Director));
        else
        {
            Director.UniCamOnOff(false);
            Match.mCameraController.ActivateCameraBehaviour(CameraType.eBatsmanFocusCloseCam, 0, 0);
        }
    }
}
