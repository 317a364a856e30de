using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>
/// The coach, as the player sees and hears him. He learns from the controller's events what the player does, walks the steps of the
/// lessons, and lets the match go on when he has said what there is to say.
/// </summary>
public sealed partial class TutorialV2 : Component
{
    /// <summary>Above the match and its frame, below covers and messages.</summary>
    public const int Layer = 60;

    private Widget taptoContinue = null!, lobby = null!;
    private BotPanel coach = null!, hint = null!, guide = null!;
    private HandAnimTutorial hand = null!;
    private Button skip = null!;
    private Action? afterTap;

    public TutorialV2Controller Controller { get; set; } = null!;

    private static TutorialData Data => TutorialV2Controller.tutorialData;
    private static PhysicsSceneManager Match => PhysicsSceneManager.Instance!;

    /// <summary>The player's name, as the coach calls it.</summary>
    private static string GetUserName => $"<color=#1e5dc5>{TextBlock.Escape(UserSession.Instance.Username.ToUpperInvariant())}</color>";

    protected override void OnCreated()
    {
        var face = "face_" + Data.Coach;
        hint = new BotPanel(Object, face, isHint: true);
        lobby = new Widget(Object, "lobby") { Place = Place.Fill(), CatchesPointer = true };
        _ = new Veil(lobby);
        guide = new BotPanel(lobby, face, isHint: false) { Place = Place.Centre(0, 60, 940, 262) };
        lobby.SetActive(false);
        hand = new HandAnimTutorial(Object);
        taptoContinue = new Widget(Object, "tap to continue") { Place = Place.Fill() };
        _ = new Veil(taptoContinue) { CatchesPointer = false };
        coach = new BotPanel(taptoContinue, face, isHint: false) { CatchesPointer = false };
        _ = new Label(taptoContinue, "TAP TO CONTINUE", Style.Strong, Colour.White) { Place = Place.Bottom(18), Outline = 5 };
        skip = new Button(taptoContinue, "SKIP TRAINING", SkipTutorial) { Place = Place.TopRight(48, 40) };
        taptoContinue.Clicked += OnTapToContinue;
        taptoContinue.SetActive(false);
        SubscribeTutorialEvents();
    }

    protected override void OnDestroyed() => UnSubscribeTutorialEvents();

    /// <summary>What the controls have registered belongs to another course.</summary>
    public void OnUpdateTutorialVersion()
    {
        battingActions.Clear();
        battingPresses.Clear();
        ClearBowlingTables();
    }

    /// <summary>The coach speaks, and waits until he is understood.</summary>
    private void Say(string text, Action then, bool canSkip = false)
    {
        hint.MakeBotPanelOff();
        hand.StopAnim();
        afterTap = then;
        taptoContinue.SetActive(true);
        skip.SetActive(canSkip);
        coach.MakeBotPanelOn(text);
        // A tap that was meant for something else must not swallow the first line.
        Controller.Interactibility = false;
        this.After(0.35f, () => Controller.Interactibility = true).InRealTime();
    }

    private void OnTapToContinue()
    {
        if (!Controller.Interactibility) return;
        taptoContinue.SetActive(false);
        var then = afterTap;
        afterTap = null;
        then?.Invoke();
    }

    /// <summary>Says in passing what to do now, while the player does it.</summary>
    private void Hint(string text, int step, int steps, string heading, bool isLower = false) => hint.MakeBotPanelOn(text, $"STEP {step}/{steps}  {heading}", isLower);

    private void Praise(string text)
    {
        Controller.FeedBackText(true, text, 1.5f);
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.ObejctiveCompleteUIFeedBack);
    }

    private void OnClickHideBotPanel(int panel)
    {
        hint.MakeBotPanelOff();
        hand.StopAnim();
    }

    /// <summary>The bowler starts his run-up.</summary>
    private static void StartGame()
    {
        if (PhysicsSceneManager.Instance is { } match) match.RunUp.OnBowlerControllerTimerFinish();
    }

    /// <summary>Only one thing is left to do in the lobby.</summary>
    private void LobbyForcePlay3(BoosterPanel boosterPanel)
    {
        Controller.Interactibility = Controller.TutorialActive = true;
        lobby.SetActive(true);
        guide.MakeBotPanelOn("Tap on play button to play your\n<color=#1e5dc5>first match</color>");
        hand.Show(boosterPanel.SetPlayButtonForTutorial(lobby), HandAnimTutorial.HandAnimType.Hand_Tap);
    }

    private void Reset()
    {
        taptoContinue.SetActive(false);
        hint.MakeBotPanelOff();
        hand.StopAnim();
        HideTarget();
    }

    private void SkipTutorial() => Signals.Get<GamePlayRunningSignals>().Dispatch(1);

    private static Widget? ControlNamed(string name) => Match.mGamePlayUIController.Sheet.FindBelow(name) as Widget;
}
