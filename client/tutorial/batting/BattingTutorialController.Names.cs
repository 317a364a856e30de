/*
 * Names the courses and the steps that the controller moves between. A step is the key to its row
 * in BattingCourse, so one without a row throws when it is entered. The step reached is saved by
 * name and parsed back at the next start, so renaming a member sends a pupil who had saved it back
 * to where his course begins. The courses go by number instead: a configured number is cast to
 * one, which then indexes the Release outlines, so their order must match that array.
 */
namespace Quorvale;

public sealed partial class BattingTutorialController
{
    /// <summary>Which course a pupil gets who holds and lets go. Whoever swipes has one of his own.</summary>
    public enum TutorialType { eOldReleaseTutorial, eNewTutorial, eNewTutorialWithDirection }

    /// <summary>What each of them shows and where it leads stands in assets/data/batting-course.json.</summary>
    public enum BattingTutorialStep
    {
        /// <summary>
        /// eNone must stay first: as the zero value it is the current step before a lesson is set.
        /// </summary>
        eNone, eRedTargetContexAnimStart, eScopeContexAnimStart, eDragScopeOverRedTarget, eDragScopeOverRedTargetFailed,
        eDragScopeOverRedTargetDone, eReleaseToPlayShotNew, eReleaseToPlayShotNewDone, eLearnAboutLoftShotNew,
        eLearnAboutLoftShotSusscessNew, ePracticPlayStartWithLoftShot_Part_1, ePracticPlayStartWithLoftShot_GamePaused_Part_1,
        ePracticPlayStartWithLoftShot_GamePaused_Part_1_Failed, eReleaseToPlayLoftShot_Part_1, eReleaseToPlayLoftShot_Part_1_done,
        ePracticPlayStartWithLoftShot_Part_2, ePracticPlayFailedWithLoftShotReleaseBeforeBallThrowNew, ePracticPlayFailedWithLoftShotNew,
        /// <summary>
        /// Enter goes to eShowAutoAimLockFeaturePopup by itself when the aid has just come on;
        /// closing the popup forces the step before it again.
        /// </summary>
        ePracticPlayFailedWithLoftShotHitWithLowPowerNew, ePracticPlaySusscessWithLoftShotNew, eShowAutoAimLockFeaturePopup,
        /// <summary>
        /// The second repeat of eLearnEnableScope opens a film and sets its count back to zero.
        /// </summary>
        eLearnEnableScope, eLearnEnableScopeDone, eLearnMoveScopeOverRedDot_1, eLearnMoveScopeOverRedDot_1Done,
        eLearnMoveScopeOverRedDot_2, eLearnMoveScopeOverRedDot_2Done, eLearnReleaseToPlayShot, eLearnReleaseToPlayShotDone,
        eBattingTutorialSecondStepStart, eEnableScope, eEnableScopeDone, eMoveScopeOverRedDot, eMoveScopeOverRedDotDone,
        eHoldScopeOverRedDot, eFailedMovedCrosshairOutOfScopeBeforeBallThrow, eFailedReleaseBeforeBallThrow, eReleaseToPlayShot,
        eFailedReleaseToPlayShot, eReleaseToPlayShotDone, eBattingTutorialPracticPlayStart,
        eBattingTutorialPracticPlayFailedReleaseBefortBallThrow, eBattingTutorialPracticPlayFailed, eBattingTutorialPracticPlaySuccess,
        eLearnAboutSetDirectionStart, eLearnAboutSetDirectionSuccess, ePracticPlayStartWithNewDirection,
        ePracticPlayFailedWithNewDirectionReleaseBeforeBallThrow, ePracticPlayFailedWithNewDirection,
        ePracticPlaySusscessWithNewDirection, eLearnAboutLoftShot, eLearnAboutLoftShotSusscess, ePracticPlayStartWithLoftShot,
        ePracticPlayFailedWithLoftShotReleaseBeforeBallThrow, ePracticPlayFailedWithLoftShot,
        /// <summary>
        /// Once eShowCrosshairPowerAssist has been shown, Route leads past it to the practice ball
        /// that follows.
        /// </summary>
        ePracticPlayFailedWithLoftShotHitWithLowPower, eShowCrosshairPowerAssist, ePracticPlaySusscessWithLoftShot, eBattingTutorialOver,
        eLearnEnableScopeForSwipeControl, eLearnEnableScopeForSwipeControlDone, eLearnMoveScopeOverRedDot_1ForSwipeControl,
        eFailedLearnMoveScopeOverRedDotSwipeControlReleasedBeforeMove, eLearnMoveScopeOverRedDot_1DoneForSwipeControl,
        eLearnSwipeToSwingBat, eLearnSwipeToSwingBatDone, eBattingTutorialSecondStepStartSwipeControl, eEnableScopeSwipeControl,
        eEnableScopeSwipeControlDone, eMoveScopeOverRedDotSwipeControl, eFailedMoveScopeOverRedDotSwipeControlReleasedBeforeMove,
        eMoveScopeOverRedDotSwipeControlDone, eWaitAndSwipeOnRightTime, eFailedMovedCrosshairOutOfScopeBeforeBallThrowSwipeControl,
        /// <summary>
        /// An off-target hit in eSwipeToPlayShotDone is blamed in other words from the second time
        /// on.
        /// </summary>
        eFailedSwipeBeforeBallThrow, eSwipeToPlayShot, eFailedSwipeToPlayShot, eSwipeToPlayShotDone,
        eBattingTutorialPracticPlayStartSwipeControl, eBattingTutorialPracticPlayFailedSwipeBeforeBallThrowSwipeControl,
        eBattingTutorialPracticPlaySwipeControlFailed, eBattingTutorialPracticPlaySwipeControlSuccess, eLearnAboutLoftShotSwipeControl,
        eLearnAboutLoftShotSusscessSwipeControl, ePracticPlayStartWithLoftShotSwipeControl,
        ePracticPlayFailedWithLoftShotSwipeBeforeBallThrow, ePracticPlayFailedWithLoftShotSwipeControl,
        /// <summary>
        /// Like eBattingTutorialOver, this erases the saved lesson and destroys the tutorial's
        /// object.
        /// </summary>
        ePracticPlaySusscessWithLoftShotSwipeControl, eBattingTutorialOverSwipeControl,
    }
}
