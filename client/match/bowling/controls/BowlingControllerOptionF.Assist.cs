using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Somebody who never moves the mark is shown it: a hand leads it about until he touches the pitch, and only then the ball can be bowled.
public sealed partial class BowlingControllerOptionF
{
    private const int BallsWithoutMarker = 2;

    private const float AsLongAsItTakes = 600;

    private bool isAssisting;

    /// <summary>In his first outdoor match, after balls in a row for which he left the mark alone.</summary>
    public bool GetPitchMarkerAssitShowStatus() => match.Fixture.mCurrentMatchType == MatchType.eFirstTraineeMatchOutdoor
        && match.Lesson.TutorialController.PitchMarkerNotInUseBallCounter >= BallsWithoutMarker;

    private void StartAssist()
    {
        isAssisting = true;
        field.SetActive(true);
        controls.SetActive(false);
        match.Marker.PitchMarkerAnimationForAssist();
        halo.SetActive(true);
        UpdateHandPoseForPitchMarkerAssist();
        // Below the mark, which it would hide.
        hand.Show(halo, HandAnimTutorial.HandAnimType.Hand_Hold, start: new Vector2(0, -70));
        SayWhatToDo();
    }

    private void SayWhatToDo() => match.mGamePlayUIController.inGameFeedBackPanel.FeedBackText(true, "DRAG TO CHOOSE WHERE THE BALL LANDS", AsLongAsItTakes);

    private void UpdateHandPoseForPitchMarkerAssist()
    {
        if (Camera.Main is { } camera) halo.At = camera.ToCanvas(match.Marker.PitchMarkerPosition);
    }

    private void StopPitchmarkerAssist()
    {
        if (!isAssisting) return;
        isAssisting = false;
        halo.SetActive(false);
        hand.StopAnim();
        match.mGamePlayUIController.inGameFeedBackPanel.FeedBackCOmplete();
        match.Marker.StopPitchMarkerAnimationForAssist();
    }

    /// <summary>He has touched the pitch: now he may bowl, and his time begins.</summary>
    private void OpenAfterAssist()
    {
        Coach.TriggerStopHandAnimV2();
        StopPitchmarkerAssist();
        match.Lesson.TutorialController.PitchMarkerNotInUseBallCounter = 0;
        Open();
        match.mGamePlayUIController.OnBowlingControllerStartedByUser();
    }
}
