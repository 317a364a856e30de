using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Somebody who never moves the mark is shown it: it sways until he touches the pitch, and only then the ball can be bowled.
public sealed partial class BowlingControllerOptionF
{
    private const int BallsWithoutMarker = 2;

    private bool isMarkerUsed, isAssisting;
    private int ballsWithoutMarker;
    private Vector3 restOfMarker;

    /// <summary>In his first outdoor match, after balls in a row for which he left the mark alone.</summary>
    public bool GetPitchMarkerAssitShowStatus() =>
        match.mCurrentMatchType == MatchType.eFirstTraineeMatchOutdoor && ballsWithoutMarker >= BallsWithoutMarker;

    private void StartAssist()
    {
        (isAssisting, restOfMarker) = (true, match.P3);
        field.SetActive(true);
        controls.SetActive(false);
        match.mGamePlayUIController.Feedback.FeedBackText(true, "DRAG TO CHOOSE WHERE THE BALL LANDS", 4);
    }

    private void SwayMarker()
    {
        var (sin, cos) = MathF.SinCos((float)Time.Now * 2.4f);
        match.PlaceMarker(restOfMarker.X + 0.6f * sin, restOfMarker.Z + 1.2f * cos);
    }

    private void StopAssist()
    {
        if (!isAssisting) return;
        isAssisting = false;
        match.PlaceMarker(restOfMarker.X, restOfMarker.Z);
    }

    private void OnBowlingPointerDown()
    {
        if (match.TutorialController.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterDown() || !isAssisting) return;
        Coach.TriggerStopHandAnimV2();
        StopAssist();
        ballsWithoutMarker = 0;
        Open();
        match.mGamePlayUIController.OnBowlingControllerStartedByUser();
    }

    private void OnBowlingPointerUp()
    {
        ballsWithoutMarker = 0;
        isMarkerUsed = true;
        match.TutorialController.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterUp();
    }

    private void CountUnusedMarker()
    {
        ballsWithoutMarker = isMarkerUsed ? 0 : ballsWithoutMarker + 1;
        isMarkerUsed = false;
    }
}
