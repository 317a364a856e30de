/*
 * Connects the coach's handlers to four event hubs held by the controller, for the match, the
 * gameplay interface, batting and bowling, and disconnects them again. When a hub's trigger method
 * runs, the handlers added here are called within that same call. Lesson steps take another path:
 * a step and its callback go straight into a per-step collection. The two methods mirror each
 * other, so an event added to one belongs in the other too.
 */
namespace Quorvale;

// What the coach listens to.
public sealed partial class TutorialV2
{
    /// <summary>
    /// Controller and hand must be set before this runs, since both are used here. Events keep
    /// duplicates: after two calls without the counterpart in between, a handler would run twice
    /// per trigger.
    /// </summary>
    private void SubscribeTutorialEvents()
    {
        var match = Controller.tutorialV2_PhyscenemanegerEvents;
        match.Reset += Reset;
        match.OnSquadNameUpdated += OnSquadNameUpdated;
        match.OnPoniterDown += OnPoniterDown;
        match.OnPoniterUp += OnPoniterUp;
        match.TutorialComplete += TutorialComplete;
        match.BattingTutorialEnd += BattingTutorialEnd;
        match.BowlingTutorialEnd += BowlingTutorialEnd;

        var sheet = Controller.tutorial_GameplayUiEvents;
        sheet.ActivateBattingTutorial += ActivateBattingTutorial;
        sheet.ActiavteBowlingTutorial += ActiavteBowlingTutorial;

        var batting = Controller.tutorial_BattingControllerEvents;
        batting.InitiateBattingTutorialCallBack += InitiateBattingTutorialCallBack;
        // The collection's own Add is the handler, so the trigger's step and action become its two
        // arguments. The delegate is bound to the collection that the name refers to at this
        // moment.
        batting.UpdateBattingTutorialStepsCallBack += BattingTutorialCallBacksBasedOnStep.Add;

        var bowling = Controller.tutorial_BowlingControllerEvents;
        bowling.InitiateBowlingTutorialCallBack += InitiateBowlingTutorialCallBack;
        bowling.UpdateBowlingTutorialStepsCallBack += BowlingTutorialCallBacksBasedOnStep.Add;
        bowling.UpdateBowlingTutorialStepsPointerDownCallBack += BowlingTutorialCallBacksBasedOnStepsPoniterDown.Add;
        bowling.UpdateBowlingTutorialStepsPointerUpCallBack += BowlingTutorialCallBacksBasedOnStepsPoniterUp.Add;
        bowling.LearnAboutSetPitchMarker += LearnAboutSetPitchMarker;
        bowling.LearnAboutSetPitchMarkerSecondBall += LearnAboutSetPitchMarkerSecondBall;
        bowling.LearnHandAnimPLayThirdBall += LearnHandAnimPLayThirdBall;
        bowling.OnSuccessSetPitchMarker += OnSuccessSetPitchMarker;
        // Second and third ball share one handler; its arguments, two positions and an action, do
        // not say which of the two events called it.
        bowling.OnSuccessSetPitchMarkerPlaySecondBall += OnSuccessSetPitchMarkerPlayBall;
        bowling.OnSuccessSetPitchMarkerPlayThirdBall += OnSuccessSetPitchMarkerPlayBall;
        bowling.OnSuccessHoldNDragBall += OnSuccessHoldNDragBall;
        bowling.OnSuccessReleaseTheBall += OnSuccessReleaseTheBall;
        bowling.StopHandAnimV2 += hand.StopAnim;
        bowling.LearnToUseBowlingAbility += LearnToUseBowlingAbility;
        bowling.OnSuccessClickOnAbility += OnSuccessClickOnAbility;
    }

    /// <summary>
    /// Removing a handler that is not attached does nothing, and each call takes away one copy at
    /// most.
    /// </summary>
    private void UnSubscribeTutorialEvents()
    {
        var match = Controller.tutorialV2_PhyscenemanegerEvents;
        match.Reset -= Reset;
        match.OnSquadNameUpdated -= OnSquadNameUpdated;
        match.OnPoniterDown -= OnPoniterDown;
        match.OnPoniterUp -= OnPoniterUp;
        match.TutorialComplete -= TutorialComplete;
        match.BattingTutorialEnd -= BattingTutorialEnd;
        match.BowlingTutorialEnd -= BowlingTutorialEnd;

        var sheet = Controller.tutorial_GameplayUiEvents;
        sheet.ActivateBattingTutorial -= ActivateBattingTutorial;
        sheet.ActiavteBowlingTutorial -= ActiavteBowlingTutorial;

        var batting = Controller.tutorial_BattingControllerEvents;
        batting.InitiateBattingTutorialCallBack -= InitiateBattingTutorialCallBack;
        // Removal compares target and method, so it works only while the name still refers to the
        // collection that was subscribed. Emptying that collection is harmless here; replacing it
        // would leave the old Add attached.
        batting.UpdateBattingTutorialStepsCallBack -= BattingTutorialCallBacksBasedOnStep.Add;

        var bowling = Controller.tutorial_BowlingControllerEvents;
        bowling.InitiateBowlingTutorialCallBack -= InitiateBowlingTutorialCallBack;
        bowling.UpdateBowlingTutorialStepsCallBack -= BowlingTutorialCallBacksBasedOnStep.Add;
        bowling.UpdateBowlingTutorialStepsPointerDownCallBack -= BowlingTutorialCallBacksBasedOnStepsPoniterDown.Add;
        bowling.UpdateBowlingTutorialStepsPointerUpCallBack -= BowlingTutorialCallBacksBasedOnStepsPoniterUp.Add;
        bowling.LearnAboutSetPitchMarker -= LearnAboutSetPitchMarker;
        bowling.LearnAboutSetPitchMarkerSecondBall -= LearnAboutSetPitchMarkerSecondBall;
        bowling.LearnHandAnimPLayThirdBall -= LearnHandAnimPLayThirdBall;
        bowling.OnSuccessSetPitchMarker -= OnSuccessSetPitchMarker;
        bowling.OnSuccessSetPitchMarkerPlaySecondBall -= OnSuccessSetPitchMarkerPlayBall;
        bowling.OnSuccessSetPitchMarkerPlayThirdBall -= OnSuccessSetPitchMarkerPlayBall;
        bowling.OnSuccessHoldNDragBall -= OnSuccessHoldNDragBall;
        bowling.OnSuccessReleaseTheBall -= OnSuccessReleaseTheBall;
        // The same holds for hand: it must still be the object whose StopAnim was added.
        bowling.StopHandAnimV2 -= hand.StopAnim;
        bowling.LearnToUseBowlingAbility -= LearnToUseBowlingAbility;
        bowling.OnSuccessClickOnAbility -= OnSuccessClickOnAbility;
    }
}
