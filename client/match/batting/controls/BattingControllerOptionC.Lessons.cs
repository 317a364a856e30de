using System.Numerics;
using Quorvale.Engine;
using static Quorvale.BattingTutotialV2Steps;

namespace Quorvale;

// What the coach hears of the batting controls, and what he has them do.
public sealed partial class BattingControllerOptionC
{
    private Tutorial_BattingControllerEvents Coach => match.Lesson.TutorialController.tutorial_BattingControllerEvents;
    private bool hasUsedStick;

    public void InitiateTutorialNHelperCallBacks()
    {
        if (!match.IsTutorial) return;
        Coach.TriggerInitiateBattingTutorialCallBack();
        Coach.TriggerUpdateBattingTutorialStepsPointerDownCallBack(StartTutorial, StartBattingTutorialCBPD);
        Coach.TriggerUpdateBattingTutorialStepsCallBack(TutorialEnd, facade.mGamePlayUIController!.OnClickSingleBowlingBtn);
    }

    /// <summary>What has not been taught yet is not there to confuse.</summary>
    private void ShowWhatWasTaught()
    {
        if (!match.IsTutorial)
        {
            var keys = match.mGamePlayUIController.NewKeys;
            keys.Offer("loft", loft);
            keys.Offer("step", stepRight, stepLeft);
            keys.Offer("down the pitch", stepOut);
            keys.Offer("auto aim", autoAim);
            // Help that has come unasked can be sent away.
            if (autoAim.IsLit) autoAim.SetActive(true);
            return;
        }
        var lesson = match.Lesson.TutorialController.StepNo;
        stick.SetActive(lesson >= 3);
        loft.SetActive(lesson >= 4);
        foreach (var key in new[] { stepLeft, stepRight, stepOut, stepIn }) key.SetActive(false);
    }

    /// <summary>The player has found the scope: the coach's panel goes.</summary>
    private bool StartBattingTutorialCBPD()
    {
        Coach.TriggerOnClickHideBotPanel(0);
        return true;
    }

    private void OnJoystickShotDirectionPointerDown()
    {
        hasUsedStick = true;
        if (!match.IsTutorial) return;
        var isLesson = match.Lesson.TutorialController.IsJoyStickTutorial;
        Coach.TriggerTurnOffHandAnimForJoyStick(isLesson ? 12 : 9);
        if (!isLesson) Coach.TriggerStartBowlingAfterJoyStickStepInitiated();
    }

    /// <summary>The stick was moved, not only touched.</summary>
    private void TellCoachOfDirection(Vector2 value)
    {
        if (value.Length() < 0.5f || !match.Lesson.TutorialController.IsJoyStickTutorial) return;
        Coach.TriggerOnClickHideBotPanel(12);
        Coach.TriggerStopJoyStickTutorial();
    }

    /// <summary>Balls without a look at the direction: later on the player is reminded of it.</summary>
    private void CountUnusedStick()
    {
        if (!hasUsedStick) match.Lesson.TutorialController.IncreaseJoyStickNotInUseBallCounter(1);
        hasUsedStick = false;
    }
}
