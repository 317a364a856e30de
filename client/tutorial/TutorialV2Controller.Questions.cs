using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

// What match, controls and interface ask. Nobody but the tutorial looks at its steps.
public sealed partial class TutorialV2Controller
{
    public static TutorialData tutorialData => Tables.Get<TutorialData>("tutorial");

    // Batting.

    public bool IsBattingTutorialOn => tutorialActive && CurrentTutorialType == TutorialType.BattingTutorial;

    /// <summary>A pupil's shot is chased as in a match, but nobody catches it.</summary>
    public bool IsOnlyAboutShot => IsBattingTutorialOn;

    // Bowling.

    public bool IsBowlingTutorial => tutorialActive && CurrentTutorialType == TutorialType.BowlingTutorial;

    /// <summary>A wicket with the last ball of the lesson ends it.</summary>
    public bool IsBowlingTutorialOver(BallResult result) => IsBowlingTutorial && result is BallResult.eBoldOut or BallResult.eCatchOut
        && currentBowlingTutorialSteps == (TutorialStepType == 1 ? BowlingTutorialV2Steps.PlaySecondBall : BowlingTutorialV2Steps.PlayThirdBall);

    /// <summary>The first ball is bowled, and the second one shows what the bowler's ability does.</summary>
    public bool IsAbilityTaughtNow => IsBowlingTutorial && currentBowlingTutorialSteps == BowlingTutorialV2Steps.HoldNDragBall;

    // The lesson takes the edge off a beginner's delivery.

    public float UpdateBallSwingForTutorial(float swing) =>
        IsBowlingTutorial ? Math.Clamp(swing, tutorialData.MaxBallSwingForBowlingTutorial.X, tutorialData.MaxBallSwingForBowlingTutorial.Y) : swing;

    public float UpdateBallSpinForTutorial(float spin) => IsBowlingTutorial ? tutorialData.MaxBallSpinForFinalBall : spin;

    public float UpdatethirdBallSpeedForTutorial(float speed) =>
        IsBowlingTutorial && currentBowlingTutorialSteps == BowlingTutorialV2Steps.PlayThirdBall ? tutorialData.MaxBallSpeedForFinalBall : speed;

    // Counters.

    public void IncreaseJoyStickNotInUseBallCounter(int balls) => JoyStickNotInUseBallCounter += balls;
    public void InreasePitchMarkerNotInUseBallCounter(int balls) => PitchMarkerNotInUseBallCounter += balls;

    /// <summary>Writes down after how many balls somebody had enough.</summary>
    public void SkipAnalyticsInTutorial()
    {
        AnalyticsDetail.Lesson(SubEventNames.tutorial_step_skip);
        SubEventNames[] afterBalls = [SubEventNames.step2_skip, SubEventNames.step3_skip, SubEventNames.step4_skip];
        if (IsBattingTutorialOn && NoOfBallPlayedInBattingTutorial < afterBalls.Length) AnalyticsDetail.Lesson(afterBalls[NoOfBallPlayedInBattingTutorial]);
    }

    // The line under the score.

    public void TurnOffFeedBackUI() => PhysicsSceneManager.Instance?.mGamePlayUIController.inGameFeedBackPanel.FeedBackCOmplete();
    public void FeedBackText(bool isPraise, string text, float seconds) =>
        PhysicsSceneManager.Instance?.mGamePlayUIController.inGameFeedBackPanel.FeedBackText(isPraise, text, seconds);
}
