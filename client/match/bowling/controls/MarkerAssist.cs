using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Somebody who never moves the mark is shown it: a hand leads it about until he touches the pitch, and only then the ball can be bowled.</summary>
public sealed class MarkerAssist(BowlingControllerOptionF controls) : BowlingPart(controls)
{
    private const int BallsWithoutMarker = 2;
    private const float AsLongAsItTakes = 600;

    public bool IsOn { get; private set; }

    /// <summary>In his first outdoor match, after balls in a row for which he left the mark alone.</summary>
    public bool IsNeeded => Fixture.mCurrentMatchType == MatchType.eFirstTraineeMatchOutdoor
        && Lesson.TutorialController.PitchMarkerNotInUseBallCounter >= BallsWithoutMarker;

    public void Begin()
    {
        IsOn = true;
        Mark.Field.SetActive(true);
        Controls.Panel.SetActive(false);
        Marker.PitchMarkerAnimationForAssist();
        Mark.Halo.SetActive(true);
        FollowMark();
        // Below the mark, which it would hide.
        Controls.Hand.Show(Mark.Halo, HandAnimTutorial.HandAnimType.Hand_Hold, start: new Vector2(0, -70));
        SayWhatToDo();
    }

    public void Go()
    {
        if (!IsOn) return;
        FollowMark();
        // Something else may have been said over it, such as a warning of no-balls.
        if (!Hud.inGameFeedBackPanel.IsActive) SayWhatToDo();
        // Keys move the mark as well as a finger does.
        if (Mark.KeysWay != default) Finish();
    }

    private void SayWhatToDo() => Hud.inGameFeedBackPanel.FeedBackText(true, "DRAG TO CHOOSE WHERE THE BALL LANDS", AsLongAsItTakes);

    private void FollowMark()
    {
        if (Camera.Main is { } camera) Mark.Halo.At = camera.ToCanvas(Marker.PitchMarkerPosition);
    }

    public void Stop()
    {
        if (!IsOn) return;
        IsOn = false;
        Mark.Halo.SetActive(false);
        Controls.Hand.StopAnim();
        Hud.inGameFeedBackPanel.FeedBackCOmplete();
        Marker.StopPitchMarkerAnimationForAssist();
    }

    /// <summary>He has touched the pitch: now he may bowl, and his time begins.</summary>
    public void Finish()
    {
        Coach.TriggerStopHandAnimV2();
        Stop();
        Lesson.TutorialController.PitchMarkerNotInUseBallCounter = 0;
        Controls.Open();
        Hud.Clock.OnBowlingControllerStartedByUser();
    }
}
