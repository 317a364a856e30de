using Quorvale.Engine;
using static Quorvale.BattingTutotialV2Steps;

namespace Quorvale;

// What match, controls and interface ask. Nobody but the tutorial looks at its steps.
public sealed partial class TutorialV2Controller
{
    private int abiltySliderFullTotalRun;

    public static TutorialData tutorialData => Tables.Get<TutorialData>("tutorial");
    private BattingTutotialV2Steps Step => currentBattingTutorialSteps;

    // --- Batting

    public bool IsBattingTutorialOn => TutorialActive && CurrentTutorialType == TutorialType.BattingTutorial;
    public bool IsTutorialStarting => IsBattingTutorialOn && Step == off;
    public bool IsBattingStartTutorial => IsBattingTutorialOn && Step is PreInGameTutorial or off or StartTutorial;
    public bool CrossHairConnectInitiateStep => IsBattingTutorialOn && Step == CrossHairConnectInitiate;
    public bool Step1CrossHairFeedBack => IsBattingTutorialOn && StepNo == 1 && Step is CrossHairConnectInitiate or CrossHairConnect or CrossHairConnectFail;
    public bool ShouldShowBattingFeedBack => IsBattingTutorialOn && Step is CrossHairConnectInitiate or CrossHairConnect or CrossHairConnectFail or PlayBattingVideo;
    public bool IsBattingVideoState => IsBattingTutorialOn && Step == PlayBattingVideo;
    public bool IsBattingVideoPlayedInTutorial => IsBattingVideoState && !PlayBattingVideoDone;
    public bool IsJoyStickTutorial => IsBattingTutorialOn && Step == JoyStickDirection;
    public bool RippleOnRun => IsBattingTutorialOn && Step == PlayABotMatch;
    public bool IsRunGlowBattingBotMatch => RippleOnRun && NoOfBallPlayedInBattingTutorial is >= 3 and <= 5;
    public bool IsTutorialLearnPower => IsBattingTutorialOn && Step == LearnPower && tutorialVersion == TutorialVersion.tutl10002;
    public bool IsTutorialBattingBotMatch => IsBattingTutorialOn && tutorialVersion != TutorialVersion.tutl10003
        && (Step == LearnPower || Step == PlayABotMatch && NoOfBallPlayedInBattingTutorial > 2);
    public bool IsTutorialBowlingWithoutAllControls => IsBattingTutorialOn;
    public bool IsBattingTutorialOnOrFirstMatch => IsBattingTutorialOn || UserSession.Instance.MatchPlayed < 2;

    /// <summary>In some lessons only the shot counts, and the fielders stand still.</summary>
    public bool ShouldFielderField => !IsBattingTutorialOn || Step is not (PlayDummyShot or CrossHairConnectInitiate or CrossHairConnect or Play3Shot or TutorialComplete);

    /// <summary>In the match that ends the lessons his ability is ready for this ball, whatever he has scored.</summary>
    public bool IsAbilityBall => RippleOnRun && NoOfBallPlayedInBattingTutorial == tutorialData.GetAbilityBall(tutorialVersion);

    public bool ShowShotFeedBack(BattingTutotialV2Steps step) => TutorialActive && Step != PlayABotMatch && Step != step;
    public bool BallsPlayedInTutorial(int balls) => NoOfBallPlayedInBattingTutorial == balls;

    /// <summary>Whether a shot's timing is told, and which ball of the lesson it was.</summary>
    public (bool Shown, int Balls) IsBattingFeedBackShownForPlay3Ball() => !IsBattingTutorialOn ? default : Step switch
    {
        Play3Shot or TutorialComplete => (true, tutorialVersion != TutorialVersion.tutl10001 ? 1 : NoOfBallPlayedInBattingTutorial),
        LearnPower => (true, NoOfBallPlayedInBattingTutorial),
        _ => default,
    };

    /// <summary>The same for its power.</summary>
    public (bool Shown, int Balls) IsBattingPowerFeedBackShownForTutorial() =>
        IsBattingTutorialOn && Step is CrossHairConnect or Play3Shot or TutorialComplete or LearnPower ? (true, NoOfBallPlayedInBattingTutorial) : default;

    /// <summary>Whether the ball belongs to the lesson about power; if it was the last, the next lesson follows.</summary>
    public bool TutorialLearnPower()
    {
        if (!IsBattingTutorialOn || Step != LearnPower) return false;
        if (tutorialVersion != TutorialVersion.tutl10003 || learnPowerDone) currentBattingTutorialSteps = JoyStickDirection;
        return true;
    }

    /// <summary>The runs that fill the ability; the fourth ball fixes them.</summary>
    public int GetCurrentBattingAbilityFillAmountForTutorial(int totalRuns)
    {
        if (NoOfBallPlayedInBattingTutorial == 4) abiltySliderFullTotalRun = totalRuns == 4 ? 12 : 10;
        return abiltySliderFullTotalRun;
    }

    // --- Bowling

    public bool IsBowlingTutorial => TutorialActive && CurrentTutorialType == TutorialType.BowlingTutorial;

    /// <summary>A wicket with the last ball of the lesson ends it.</summary>
    public bool IsBowlingTutorialOver(BallResult result) => IsBowlingTutorial && result is BallResult.eBoldOut or BallResult.eCatchOut
        && currentBowlingTutorialSteps == (TutorialStepType == 1 ? BowlingTutorialV2Steps.PlaySecondBall : BowlingTutorialV2Steps.PlayThirdBall);

    /// <summary>1: the lesson leaves the ability out, 2: it teaches it.</summary>
    public int TutorialBowlingAbility => !IsBowlingTutorial ? 0 : currentBowlingTutorialSteps switch
    {
        BowlingTutorialV2Steps.HoldNDragBall => 1, BowlingTutorialV2Steps.PlaySecondBall => 2, _ => 0,
    };

    public bool TutorialWaitForAbility => IsBowlingTutorial && currentBowlingTutorialSteps == BowlingTutorialV2Steps.off || IsBattingTutorialOn && Step != PlayABotMatch;

    // The lesson takes the edge off a beginner's delivery.

    public float UpdateBallSwingForTutorial(float swing) =>
        IsBowlingTutorial ? Math.Clamp(swing, tutorialData.MaxBallSwingForBowlingTutorial.X, tutorialData.MaxBallSwingForBowlingTutorial.Y) : swing;

    public float UpdateBallSpinForTutorial(float spin) => IsBowlingTutorial ? tutorialData.MaxBallSpinForFinalBall : spin;

    public float UpdatethirdBallSpeedForTutorial(float speed) =>
        IsBowlingTutorial && currentBowlingTutorialSteps == BowlingTutorialV2Steps.PlayThirdBall ? tutorialData.MaxBallSpeedForFinalBall : speed;

    // --- Counters

    public void IncreaseBattingControlAssitBallCounter(int balls) => BattingControlAssitBallCounter += balls;
    public void IncreaseJoyStickNotInUseBallCounter(int balls) => JoyStickNotInUseBallCounter += balls;
    public void InreasePitchMarkerNotInUseBallCounter(int balls) => PitchMarkerNotInUseBallCounter += balls;

    // --- The line under the score

    public void FeedBackText(bool isPraise, string text, float seconds) => PhysicsSceneManager.Instance?.mGamePlayUIController.Feedback.FeedBackText(isPraise, text, seconds);
    public void TurnOffFeedBackUI() => PhysicsSceneManager.Instance?.mGamePlayUIController.Feedback.SetActive(false);
}
