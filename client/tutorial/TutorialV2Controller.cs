using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Holds the state of the first lessons. Match, controls and lobby tell it through its events what the player did, and ask it small
/// questions; while no lesson runs, all answers are those of an ordinary match.
/// </summary>
public sealed partial class TutorialV2Controller : Singleton<TutorialV2Controller>
{
    private const string NetworkError = "Network Error. Please check your internet connection and try again.", RulePopUP = "RulePopUP";
    private const int LastStep = 6;

    public Tutorial_PhyscenemanegerEvents tutorialV2_PhyscenemanegerEvents { get; } = new();
    public Tutorial_VsmainmenuEvents tutorial_VsmainmenuEvents { get; } = new();
    public Tutorial_BattingControllerEvents tutorial_BattingControllerEvents { get; } = new();
    public Tutorial_BowlingControllerEvents tutorial_BowlingControllerEvents { get; } = new();
    public Tutorial_GameplayUiEvents tutorial_GameplayUiEvents { get; } = new();

    public bool TutorialActive { get; set; }
    public TutorialType CurrentTutorialType { get; set; }
    public BattingTutotialV2Steps currentBattingTutorialSteps { get; set; } = BattingTutotialV2Steps.off;
    public BowlingTutorialV2Steps currentBowlingTutorialSteps { get; set; } = BowlingTutorialV2Steps.off;
    public TutorialVersion tutorialVersion { get; set; }

    /// <summary>1: the bowling lesson ends after its second ball, not after its third.</summary>
    public int TutorialStepType { get; set; }

    /// <summary>The number of the batting lesson, from 1.</summary>
    public int StepNo { get; set; }

    public int NoOfBallPlayedInBattingTutorial { get; set; }
    public bool PlayBattingVideoDone { get; set; }
    public bool learnPowerDone { get; set; }

    // What the controls count, for the help that beginners get.

    public int BattingControlAssitBallCounter { get; set; }
    public int JoyStickNotInUseBallCounter { get; set; }
    public int PitchMarkerNotInUseBallCounter { get; set; }

    /// <summary>Ends whatever lesson runs. The version and the controls' counts stay.</summary>
    public void Reset()
    {
        TutorialActive = PlayBattingVideoDone = learnPowerDone = false;
        CurrentTutorialType = TutorialType.None;
        currentBattingTutorialSteps = BattingTutotialV2Steps.off;
        currentBowlingTutorialSteps = BowlingTutorialV2Steps.off;
        NoOfBallPlayedInBattingTutorial = abiltySliderFullTotalRun = 0;
        StepNo = 1;
    }

    /// <summary>Whoever presses play in the lobby has learnt enough.</summary>
    public void OnClickPlayButton()
    {
        Reset();
        _ = UpdateFtueSquad(LastStep, static () => UserSession.Instance.SetFtueProgress(LastStep));
    }

    public Task UpdateFtue(int progress, Action? action) => UpdateFtueAsync(progress, action, 4);
    public Task UpdateFtueSquad(int progress, Action? action) => UpdateFtueAsync(progress, action, LastStep);

    /// <summary>Whether the player still has to read the rules.</summary>
    public static bool GetRulePopUpStatus() => !Preferences.Has(RulePopUP);

    public static void SetRulePopUpStatus(bool done)
    {
        if (done) Preferences.Set(RulePopUP, "1");
    }

    /// <summary>Saves how far the player came, unless he has come further already, and goes on.</summary>
    private async Task UpdateFtueAsync(int progress, Action? action, int maxFtueProgress)
    {
        if (UserSession.Instance.FtueProgress >= maxFtueProgress) { action?.Invoke(); return; }
        if (!InternetChecker.connected)
        {
            PopupManager.Instance.ShowSingleButtonPopup(NetworkError, "Retry", () => _ = UpdateFtueAsync(progress, action, maxFtueProgress));
            return;
        }
        try { await UserSession.Instance.UpdateFtueAsync(progress); }
        catch (ApiResponseException error) { Log.Warn($"Didnt get chest::{error.Message}"); }
        action?.Invoke();
    }
}
