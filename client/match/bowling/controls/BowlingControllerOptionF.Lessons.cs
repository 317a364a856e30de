/*
 * Ties the steps of the bowling tutorial to the controls. InitiateTutorialCallBacks registers with
 * the coach what each step shows and what follows a press or a release; ShowOnly does the showing,
 * letting the pupil have the mark or the ball. For the second and third ball the mark comes first,
 * and the coach gets ShowBall to call for the ball afterwards.
 */
using Quorvale.Engine;
using static Quorvale.BowlingTutorialV2Steps;

namespace Quorvale;

// What the coach hears of the bowling controls, and what he has them do: first only the marker, then only the ball.
public sealed partial class BowlingControllerOptionF
{
    /// <summary>
    /// Not for lessons alone: TriggerAbilityInput speaks to it without asking whether this is a
    /// tutorial.
    /// </summary>
    private Tutorial_BowlingControllerEvents Coach => match.Lesson.TutorialController.tutorial_BowlingControllerEvents;

    private void InitiateTutorialCallBacks()
    {
        if (!match.IsTutorial || !match.Lesson.TutorialController.tutorialActive) return;
        Coach.TriggerInitiateBowlingTutorialCallBack();
        Coach.TriggerUpdateBowlingTutorialStepsCallBack(StartTutorial, () => ShowOnly(marker: false, ball: false));
        Coach.TriggerUpdateBowlingTutorialStepsCallBack(SetPitchMarker, () => ShowOnly(marker: true, ball: false));
        Coach.TriggerUpdateBowlingTutorialStepsCallBack(HoldNDragBall, () => ShowOnly(marker: false, ball: true));
        Coach.TriggerUpdateBowlingTutorialStepsCallBack(PlaySecondBall, () =>
        {
            ShowOnly(marker: true, ball: false);
            Coach.TriggerLearnAboutSetPitchMarkerSecondBall();
        });
        Coach.TriggerUpdateBowlingTutorialStepsCallBack(PlayThirdBall, () =>
        {
            ShowOnly(marker: true, ball: false);
            Coach.TriggerLearnHandAnimPLayThirdBall();
        });
        Coach.TriggerUpdateBowlingTutorialStepsCallBack(TutorialEnd, static () => Signals.Get<GamePlayRunningSignals>().Dispatch(1));

        Coach.TriggerUpdateBowlingTutorialStepsPointerDownCallBack(StartTutorial, () =>
        {
            Coach.TriggerLearnAboutSetPitchMarker();
            return true;
        });
        // The empty callback brings no ball; here that is left to the step HoldNDragBall. The
        // trajectory is read when the lambda runs, so the coach gets the mark as it lies then and
        // not as it lay at registration.
        Coach.TriggerUpdateBowlingTutorialStepsPointerUpCallBack(SetPitchMarker,
            () => Placed(() => Coach.TriggerOnSuccessSetPitchMarker(match.Trajectory.P3, static () => { })));
        Coach.TriggerUpdateBowlingTutorialStepsPointerUpCallBack(PlaySecondBall,
            () => Placed(() => Coach.TriggerOnSuccessSetPitchMarkerPlaySecondBall(match.Trajectory.P3, match.Trajectory.P0, ShowBall)));
        Coach.TriggerUpdateBowlingTutorialStepsPointerUpCallBack(PlayThirdBall,
            () => Placed(() => Coach.TriggerOnSuccessSetPitchMarkerPlayThirdBall(match.Trajectory.P3, match.Trajectory.P0, ShowBall)));

        // Tells the coach and answers false, which spares each release step its own block.
        static bool Placed(Action tell)
        {
            tell();
            return false;
        }
    }

    private void ShowBall()
    {
        // With the second ball the meter has more to offer.
        UpdateCurentBowlingControlAllSegmentData();
        ShowOnly(marker: false, ball: true);
    }

    /// <summary>
    /// Hiding a part also stops its keys: MoveMarkByKeys asks whether the field is active, and
    /// Space takes the ball only while the controls are. The flight line goes with the ball, not
    /// with the mark.
    /// </summary>
    private void ShowOnly(bool marker, bool ball)
    {
        field.SetActive(marker);
        controls.SetActive(ball);
        flight.SetActive(ball);
        // Hidden whatever the two flags say, so that nothing but the part being taught is offered.
        foreach (var extra in new Widget[] { hint, side, turns, hints }) extra.SetActive(false);
    }

    /// <summary>How hard the ball was pulled: hardly, well, as far as it goes.</summary>
    private int BallSpeedStatus => pull < 0.33f ? 1 : pull < 0.9f ? 2 : 3;
}
