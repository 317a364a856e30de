/*
 * Registers with the coach what the bowling controls do at the steps of the bowling lesson.
 * MeetCoach only hands over callbacks; they run later, when the coach reaches a step or hears a
 * press or a release. They switch between the mark and the ball through ShowOnly, and report where
 * the mark was put from the trajectory.
 */
using static Quorvale.BowlingTutorialV2Steps;

namespace Quorvale;

/// <summary>The controls in the hands of a pupil: his coach hears what he does with them, and gives him first only the mark, then only the ball.</summary>
public sealed class PupilsBall(BowlingControllerOptionF controls) : BowlingPart(controls)
{
    public void MeetCoach()
    {
        // Outside an active lesson nothing is registered, so tutorialActive must be set before
        // this call.
        if (!IsTutorial || !Lesson.TutorialController.tutorialActive) return;
        var coach = Coach;
        coach.TriggerInitiateBowlingTutorialCallBack();
        coach.TriggerUpdateBowlingTutorialStepsCallBack(StartTutorial, () => ShowOnly(marker: false, ball: false));
        coach.TriggerUpdateBowlingTutorialStepsCallBack(SetPitchMarker, () => ShowOnly(marker: true, ball: false));
        coach.TriggerUpdateBowlingTutorialStepsCallBack(HoldNDragBall, () => ShowOnly(marker: false, ball: true));
        coach.TriggerUpdateBowlingTutorialStepsCallBack(PlaySecondBall, () =>
        {
            ShowOnly(marker: true, ball: false);
            coach.TriggerLearnAboutSetPitchMarkerSecondBall();
        });
        coach.TriggerUpdateBowlingTutorialStepsCallBack(PlayThirdBall, () =>
        {
            ShowOnly(marker: true, ball: false);
            coach.TriggerLearnHandAnimPLayThirdBall();
        });
        coach.TriggerUpdateBowlingTutorialStepsCallBack(TutorialEnd,
            static () => Signals.Get<GamePlayRunningSignals>().Dispatch(GamePlayRunningSignals.ToLobby));

        coach.TriggerUpdateBowlingTutorialStepsPointerDownCallBack(StartTutorial, () =>
        {
            coach.TriggerLearnAboutSetPitchMarker();
            return true;
        });
        // Nothing is left to do after this placing, because the ball appears with the callback of
        // HoldNDragBall.
        coach.TriggerUpdateBowlingTutorialStepsPointerUpCallBack(SetPitchMarker,
            () => Placed(() => coach.TriggerOnSuccessSetPitchMarker(Trajectory.P3, static () => { })));
        // P3 and P0 are read when the callback runs, so the coach gets the mark as it lies then.
        // ShowBall goes along for the coach to call.
        coach.TriggerUpdateBowlingTutorialStepsPointerUpCallBack(PlaySecondBall,
            () => Placed(() => coach.TriggerOnSuccessSetPitchMarkerPlaySecondBall(Trajectory.P3, Trajectory.P0, ShowBall)));
        coach.TriggerUpdateBowlingTutorialStepsPointerUpCallBack(PlayThirdBall,
            () => Placed(() => coach.TriggerOnSuccessSetPitchMarkerPlayThirdBall(Trajectory.P3, Trajectory.P0, ShowBall)));

        static bool Placed(Action tell)
        {
            tell();
            return false;
        }
    }

    private void ShowBall()
    {
        // With the second ball the meter has more to offer.
        Needle.LayOut();
        ShowOnly(marker: false, ball: true);
    }

    /// <summary>
    /// A hidden field stops the keys too: MarkerHand.MoveByKeys takes no way from them while the
    /// field is inactive.
    /// </summary>
    private void ShowOnly(bool marker, bool ball)
    {
        Mark.Field.SetActive(marker);
        Controls.ShowOnlyBall(ball);
    }
}
