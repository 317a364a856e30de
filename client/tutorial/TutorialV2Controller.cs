using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Holds the state of the first lessons. Match, controls and lobby tell it through its events what the player did, and ask it small
/// questions; while no lesson runs, all answers are those of an ordinary match. What the player sees of it is <see cref="TutorialV2"/>.
/// </summary>
public sealed partial class TutorialV2Controller : Singleton<TutorialV2Controller>
{
    // What the backend keeps of the player's progress.
    public const int SquadNamed = 1, BattingDone = 2, KitEarned = 3, KitOpened = 4, LessonsOver = 5, LastStep = 6;

    /// <summary>What the backend has not confirmed yet. It is told again at the next start.</summary>
    private const string Unsaved = "TutorialProgressToSave";

    private bool isOffered, wantsAllLessons;
    private LobbyGuide? guide;

    public Tutorial_PhyscenemanegerEvents tutorialV2_PhyscenemanegerEvents { get; private set; } = new();
    public Tutorial_VsmainmenuEvents tutorial_VsmainmenuEvents { get; } = new();
    public Tutorial_BattingControllerEvents tutorial_BattingControllerEvents { get; private set; } = new();
    public Tutorial_BowlingControllerEvents tutorial_BowlingControllerEvents { get; private set; } = new();
    public Tutorial_GameplayUiEvents tutorial_GameplayUiEvents { get; private set; } = new();

    /// <summary>The coach and his lines, while they are there.</summary>
    public TutorialV2? TutorialV2Panel { get; private set; }

    public bool tutorialActive { get; set; }
    public TutorialType CurrentTutorialType { get; set; }
    public BattingTutotialV2Steps currentBattingTutorialSteps { get; set; } = BattingTutotialV2Steps.off;
    public BowlingTutorialV2Steps currentBowlingTutorialSteps { get; set; } = BowlingTutorialV2Steps.off;

    // Chosen when a lesson begins; they outlive a reset.

    public TutorialVersion tutorialVersion { get; set; }
    public TutorialV3Version tutorialV3Version { get; private set; }

    /// <summary>1: the bowling lesson ends after its second ball, not after its third.</summary>
    public int TutorialStepType { get; set; }

    /// <summary>A film belongs to the batting lessons.</summary>
    public bool VideoOn { get; private set; }

    /// <summary>The coach has finished his sentence: a tap leads on.</summary>
    public bool Interactibility { get; set; } = true;

    /// <summary>How far beside its target, across and along the pitch, the marker may lie.</summary>
    public Vector2 offSetForPitchMarkerCheck { get; set; } = Vector2.One;

    /// <summary>How often the marker was put in the wrong place; after the third time the coach puts it there.</summary>
    public int PitchMarkerMatchingFailCounter { get; set; }

    public const int MaxPitchMarkerMatchingFailCounter = 3;

    // What is written down of a pupil: his lesson, and how often he took hold of his scope and saw a ball through.

    public int StepNo { get; set; }
    public int ClickOnCrosshair { get; set; }
    public int NoOfBallPlayedInBattingTutorial { get; set; }

    // What the controls count, for the help that beginners get.

    public int JoyStickNotInUseBallCounter { get; private set; }
    public int PitchMarkerNotInUseBallCounter { get; set; }

    /// <summary>Brings the coach, unless he is there already, and goes on.</summary>
    public void LoadTutorialPanel(Action? callBack)
    {
        TutorialV2Panel = TutorialV2Panel.OrNull()
            ?? new Canvas(nameof(TutorialV2), TutorialV2.Layer, Object).Add<TutorialV2>(panel => panel.Controller = this);
        callBack?.Invoke();
    }

    /// <summary>He has gone, and hears of nothing any more.</summary>
    public void ForgetCoach() => (tutorialV2_PhyscenemanegerEvents, tutorial_BattingControllerEvents, tutorial_BowlingControllerEvents,
        tutorial_GameplayUiEvents) = (new(), new(), new(), new());

    /// <summary>Ends whatever lesson runs, and sends the coach home.</summary>
    public void UnLoadTutorial()
    {
        if (TutorialV2Panel.OrNull() is not { } panel) return;
        Reset();
        tutorialV2_PhyscenemanegerEvents.TriggerReset();
        TutorialV2Panel = null;
        panel.Object.Destroy();
    }

    /// <summary>Ends whatever lesson runs. The version and the controls' counts stay.</summary>
    public void Reset()
    {
        tutorialActive = false;
        Interactibility = true;
        CurrentTutorialType = TutorialType.None;
        currentBattingTutorialSteps = BattingTutotialV2Steps.off;
        currentBowlingTutorialSteps = BowlingTutorialV2Steps.off;
        offSetForPitchMarkerCheck = Vector2.One;
        (StepNo, ClickOnCrosshair, NoOfBallPlayedInBattingTutorial) = (1, 0, 0);
    }

    /// <summary>Chooses the lessons by their name in the remote configuration. An unknown name means two balls to bowl, and no film.</summary>
    public void UpdateTutorial_Version(string variant)
    {
        tutorialVersion = TutorialVersion.tutl10003;
        var isKnown = Enum.TryParse<TutorialV3Version>(variant, out var told) && told is >= 0 and <= TutorialV3Version.TutorialV3_2_Video_0;
        tutorialV3Version = told;
        TutorialStepType = isKnown && told <= TutorialV3Version.TutorialV3_1_Video_0 ? 0 : 1;
        VideoOn = isKnown && told is TutorialV3Version.TutorialV3_1_Video_1 or TutorialV3Version.TutorialV3_2_Video_1;
        TutorialV2Panel.OrNull()?.OnUpdateTutorialVersion();
    }

    /// <summary>Whoever presses play in the lobby has learnt enough.</summary>
    public void OnClickPlayButton()
    {
        if (UserSession.Instance.Lessons.FtueProgress >= LastStep) return;
        Reset();
        _ = UpdateFtueSquad(LastStep, static () => UserSession.Instance.Lessons.SetFtueProgress(LastStep));
        UnLoadTutorial();
    }

    /// <summary>Once in a run of the game is enough, and whoever plays matches has gone his own way.</summary>
    public bool IsCoachNext => !isOffered && UserSession.Instance is { Lessons.FtueProgress: <= BattingDone, MatchPlayed: 0 };

    /// <summary>The lobby sends a new player to his coach before anything else.</summary>
    public bool CheckForTutorial()
    {
        TellWhatWasNotSaved();
        if (!IsCoachNext) return false;
        isOffered = true;
        return true;
    }

    /// <summary>In the lobby the coach goes on until the first match.</summary>
    public void GuideThroughLobby()
    {
        if (LobbyGuide.IsNeeded && guide.OrNull() == null) guide = new Canvas(nameof(LobbyGuide), TutorialV2.Layer, Object).Add<LobbyGuide>();
    }

    /// <summary>Whoever can bat already goes on with the ball.</summary>
    public bool BeginsWithBall => UserSession.Instance.Lessons.FtueProgress == BattingDone && !wantsAllLessons;

    /// <summary>He had all lessons before, and wants them once more.</summary>
    public bool IsRepeated => wantsAllLessons;

    /// <summary>Somebody wants to see his coach again: all lessons, from the first one.</summary>
    public void MeetCoachAgain()
    {
        wantsAllLessons = true;
        BattingTutorialController.ForgetLesson();
        BeginBattingTutorial();
    }

    public void BeginBattingTutorial() => LoadTutorialPanel(() =>
    {
        currentBattingTutorialSteps = UserSession.Instance.Lessons.FtueProgress == 0 ? BattingTutotialV2Steps.PreInGameTutorial : BattingTutotialV2Steps.off;
        tutorial_VsmainmenuEvents.TriggerOnPracticeBtnPressed();
    });

    /// <summary>The player has learnt enough, or thinks so: from now on the lobby lets him in.</summary>
    public void SkipTutorial()
    {
        UnLoadTutorial();
        BattingTutorialController.ForgetLesson();
        _ = UpdateFtue(LessonsOver, static () => UserSession.Instance.Lessons.SetFtueProgress(LessonsOver));
    }

    public Task UpdateFtue(int progress, Action? action) => UpdateFtueAsync(progress, action, 4);
    public Task UpdateFtueSquad(int progress, Action? action) => UpdateFtueAsync(progress, action, LastStep);

    public static void SetRulePopUpStatus(bool done)
    {
        if (done) Preferences.Set(Constants.PlayerPrefNames.RulePopUP, "1");
    }

    /// <summary>Saves how far the player came, unless he has come further already, and goes on. Without a connection it waits for one.</summary>
    private async Task UpdateFtueAsync(int progress, Action? action, int maxFtueProgress)
    {
        if (UserSession.Instance.Lessons.FtueProgress >= maxFtueProgress) { action?.Invoke(); return; }
        if (!InternetChecker.connected)
        {
            await PopupManager.WhenFree();
            PopupManager.Instance.ShowSingleButtonPopup(Constants.Errors.NetworkOfflinePopup, "Retry",
                () => _ = UpdateFtueAsync(progress, action, maxFtueProgress));
            return;
        }
        Preferences.Set(Unsaved, progress);
        await Save(progress);
        action?.Invoke();
    }

    private static async Task Save(int progress)
    {
        try
        {
            if (await UserSession.Instance.Lessons.UpdateFtueAsync(progress) != null && Preferences.GetInt(Unsaved) <= progress) Preferences.Delete(Unsaved);
        }
        catch (Exception error) when (error is not OperationCanceledException) { Log.Warn($"Didnt get chest::{error.Message}"); }
    }

    /// <summary>Nobody learns a thing twice because his line was bad.</summary>
    private static void TellWhatWasNotSaved()
    {
        var progress = Preferences.GetInt(Unsaved);
        if (progress == 0) return;
        if (progress <= UserSession.Instance.Lessons.FtueProgress)
        {
            Preferences.Delete(Unsaved);
            return;
        }
        UserSession.Instance.Lessons.SetFtueProgress(progress);
        _ = Save(progress);
    }
}
