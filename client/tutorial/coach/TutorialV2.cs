using System.Numerics;
using Quorvale.Engine;
using static Quorvale.HandAnimTutorial.HandAnimType;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>
/// The coach, as the player sees and hears him. He learns from the controller's events what the player does, walks the steps of the
/// lessons, and lets the match go on when he has said what there is to say.
/// </summary>
public sealed class TutorialV2 : Component
{
    /// <summary>Above the match and its frame, below covers and messages.</summary>
    public const int Layer = 60;

    private Widget taptoContinue = null!;
    private Veil veil = null!;
    private Confetti? joy;
    private BotPanel coach = null!;
    private LessonStrip topHud = null!;
    private Button skip = null!;
    private Question question = null!;
    private Action? afterTap;
    private double readUntil;
    private BattingHalf batting = null!;
    private BowlingHalf bowling = null!;

    public TutorialV2Controller Controller { get; set; } = null!;

    public HandAnimTutorial Hand { get; private set; } = null!;

    /// <summary>He goes without lessons, as soon as his squad has a name.</summary>
    public bool IsSkipping { get; private set; }

    /// <summary>What he says while the player acts.</summary>
    public DialougHolderV2 mDialougHolderV2 { get; private set; } = null!;

    /// <summary>What the coach's hand shows just now.</summary>
    public CoachHand ShownHand { get; private set; }

    private static TutorialData Data => TutorialV2Controller.tutorialData;
    private static PhysicsSceneManager Match => PhysicsSceneManager.Instance!;

    /// <summary>The player's name, as the coach calls it.</summary>
    public static string GetUserName => $"<color=#1e5dc5>{TextBlock.Escape(UserSession.Instance.Username.ToUpperInvariant())}</color>";

    protected override void OnCreated()
    {
        var face = "face_" + Data.Coach;
        topHud = new LessonStrip(Object);
        mDialougHolderV2 = new DialougHolderV2(Object, face);
        Hand = new HandAnimTutorial(Object);
        taptoContinue = new Widget(Object, "tap to continue") { Place = Place.Fill() };
        veil = new Veil(taptoContinue) { CatchesPointer = false };
        new GoOnWord(taptoContinue, Style.Strong) { Place = Place.Bottom(18) }.Add<Breathing>();
        coach = new BotPanel(taptoContinue) { CatchesPointer = false };
        taptoContinue.Clicked += OnTapToContinue;
        taptoContinue.SetActive(false);
        skip = new Button(Object, "SKIP TUTORIAL", AskToSkip) { Place = Place.TopRight(48, 26, 290, 88), Style = Style.Tag, Name = "back" };
        skip.SetActive(false);
        question = new Question(Object);
        (batting, bowling) = (new BattingHalf(this), new BowlingHalf(this));
        batting.Listen();
        bowling.Listen();
        Controller.tutorialV2_PhyscenemanegerEvents.Reset += Reset;
    }

    protected override void OnDestroyed() => Controller.ForgetCoach();

    /// <summary>What the controls have registered belongs to another course.</summary>
    public void OnUpdateTutorialVersion()
    {
        batting.ForgetControls();
        bowling.ForgetControls();
    }

    /// <summary>The coach speaks, and waits until he is understood.</summary>
    /// <param name="praises">Whoever has done it stands in the light, and paper rains on him.</param>
    public void Say(string text, Action then, CommentarySounds? voice = null, bool praises = false)
    {
        veil.Strength = praises ? 0.3f : Theme.Current[PanelKind.Dim].Alpha;
        if (praises) joy = new Confetti(taptoContinue) { SiblingIndex = 1 };
        if (voice is { } spoken) SoundManager.Instance.PlaySFXSound(spoken);
        mDialougHolderV2.HideDialougeBoxNew();
        Hand.StopAnim();
        skip.SetActive(true);
        afterTap = then;
        taptoContinue.SetActive(true);
        coach.MakeBotPanelOnAnim(text);
        veil.CancelTweens();
        veil.Opacity = 0;
        veil.FadeTo(1, 0.25f).InRealTime();
        // A tap that was meant for something else must not swallow the first line.
        Controller.Interactibility = false;
        this.After(0.35f, () => Controller.Interactibility = true).InRealTime();
    }

    private void OnTapToContinue()
    {
        // Behind the great ball nobody has read anything yet.
        if (!Controller.Interactibility || Game.First<TransitionScreenGameplay>() != null) return;
        taptoContinue.SetActive(false);
        joy.OrNull()?.Destroy();
        var then = afterTap;
        afterTap = null;
        then?.Invoke();
    }

    /// <summary>Explains something new, while the match waits.</summary>
    public void Explain(string title, string text, string pin, Action then) => _ = new CoachNote(Object, title, text, pin, then);

    /// <summary>So long the player still reads; what comes next waits for him.</summary>
    public float SecondsToRead => (float)Math.Max(0, readUntil - Time.RealNow);

    public void ReadFor(float seconds) => readUntil = Time.RealNow + seconds;

    /// <param name="number">From 1.</param>
    public void ShowTopHud(int number, IReadOnlyList<string> lessons) => topHud.Show(number, lessons);

    public void HideTopHud() => topHud.SetActive(false);

    /// <summary>Lays the hand on the batting control that is meant.</summary>
    /// <param name="isAgain">He has let go too early the last time.</param>
    public void ShowHand(CoachHand kind, BattingControllerOptionC control, bool isAgain)
    {
        ShownHand = kind;
        switch (kind)
        {
            case CoachHand.Drag: Hand.Show(control.Hints.HeldToAim, Hand_Drag, control.Hints.WayToTarget); break;
            case CoachHand.Hold: Hand.Show(control.Hints.HeldToAim, Hand_Hold, says: isAgain ? HandAnimTutorial.HoldLonger : HandAnimTutorial.HoldHere); break;
            case CoachHand.Release:
                Hand.Show(control.Hints.HeldToAim, Hand_Release, says: mDialougHolderV2.isDialougeBoxEnable ? "" : HandAnimTutorial.ReleaseToPlay);
                break;
            case CoachHand.Loft: Hand.Show(ControlNamed("LOFT"), Hand_Tap); break;
            case CoachHand.Aim when Sticks.AreInHand: Hand.Show(ControlNamed("direction"), Hand_Rotate, static () => new Vector2(-100, 100)); break;
            case CoachHand.Aim: Hand.Show(ControlNamed("hint TURN"), Hand_Tap, start: new Vector2(-60, 0)); break;
            case CoachHand.Swipe: Hand.Show(ControlNamed("swipe"), Hand_Drag, new Vector2(260, 240), new Vector2(-130, -60)); break;
            default: Hand.StopAnim(); break;
        }
    }

    public void HideHandAnim()
    {
        ShownHand = CoachHand.None;
        Hand.StopAnim();
    }

    private void Reset()
    {
        taptoContinue.SetActive(false);
        topHud.SetActive(false);
        mDialougHolderV2.HideDialougeBoxNew();
        HideHandAnim();
        bowling.HideTarget();
    }

    /// <summary>Asked once, while the game waits.</summary>
    private void AskToSkip()
    {
        var match = PhysicsSceneManager.Instance;
        match?.Hold(this, true);
        question.Open("SKIP TUTORIAL?", "Your coach is always there for you, in the settings.", () =>
        {
            Controller.SkipAnalyticsInTutorial();
            if (UserSession.Instance.Lessons.FtueProgress >= TutorialV2Controller.SquadNamed)
            {
                Skip();
                return;
            }
            // He goes without lessons, but not without a name.
            Reset();
            skip.SetActive(false);
            IsSkipping = true;
            Game.First<UIController>()!.AskForSquadName();
        }, () => match?.Hold(this, false));
    }

    public void Skip()
    {
        PhysicsSceneManager.Instance?.Hold(this, false);
        Controller.SkipTutorial();
        Signals.Get<GamePlayRunningSignals>().Dispatch(GamePlayRunningSignals.ToLobby);
    }

    /// <summary>At the end of each half the picture stands still before whoever has done it.</summary>
    public static void ShowHero(Character hero)
    {
        // Batters and bowlers face each other along the pitch.
        var way = Match.IsBatting ? 1 : -1;
        var (aside, up, away) = (Data.TutEndCamPose.X, Data.TutEndCamPose.Y, Data.TutEndCamPose.Z);
        Match.uniCamGroundEvents.UniCamStatic(hero.RootPosition with { Y = 0 } + new Vector3(aside * way, up, away * way),
            Data.TutEndCamRotation + new Vector3(0, way > 0 ? 180 : 0, 0));
    }

    public static Widget? ControlNamed(string name) => Match.mGamePlayUIController.Sheet.FindBelow(name) as Widget;
}
