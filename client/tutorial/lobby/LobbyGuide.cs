using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Leads a new player from his first kit over his first upgrade to his first match. It keeps no step of its own: what he has and what is on
/// the screen say what comes next. So it goes on wherever he was interrupted, and steps back while anything else is to be seen.
/// </summary>
public sealed class LobbyGuide : Component
{
    private const float Glance = 0.2f, Patience = 0.6f, ReadsWayHome = 2, StripWidth = 940, RoomForSkip = 200;

    private Spotlight light = null!;
    private BotPanel words = null!;
    private HandAnimTutorial hand = null!;
    private Button skip = null!;
    private Widget? shown;
    private string said = "";
    private float nextLook, stood;
    private bool isSaving;
    private DateTimeOffset unpackedAt;
    private readonly HashSet<SubEventNames> written = [];

    private static UserSession Me => UserSession.Instance;
    private static TutorialV2Controller Lessons => TutorialV2Controller.Instance;

    /// <summary>There is something that he has not seen yet. Where friends wait, he may play them first.</summary>
    public static bool IsNeeded => Me.Lessons.FtueProgress is TutorialV2Controller.KitEarned or TutorialV2Controller.KitOpened
        || (Me is { Lessons.FtueProgress: TutorialV2Controller.LessonsOver, MatchPlayed: 0 } && !RoomDoor.IsOpen);

    protected override void OnCreated()
    {
        light = new Spotlight(Object);
        words = new BotPanel(Object) { CatchesPointer = false };
        hand = new HandAnimTutorial(Object) { KeepsBeside = true };
        skip = new Button(words, "SKIP", SkipAll) { Name = "skip guide", Style = Style.Strong };
    }

    /// <summary>Whoever wants to find his way by himself is let go at once. His kit waits for him.</summary>
    private void SkipAll()
    {
        Hide();
        Save(TutorialV2Controller.LastStep);
    }

    protected override void OnUpdate()
    {
        nextLook -= Time.RealDelta;
        if (nextLook > 0) return;
        nextLook = Glance;
        // His coach takes him to a match of their own, if he wants to.
        if (!IsNeeded || PhysicsSceneManager.Instance.OrNull() != null)
        {
            Object.Destroy();
            return;
        }
        var (text, control) = isSaving ? default : Next();
        // What lies over the control comes first, and has to come to rest.
        stood = control != null && !IsLegendCelebrated && CanBeTouched(control) ? stood + Glance : 0;
        if (stood < Patience && !(ReferenceEquals(control, shown) && stood > 0)) Hide();
        else if (!ReferenceEquals(control, shown) || text != said) Show(text!, control!);
        // Whoever has read that he goes home is led there, and by no other page on which he would begin something.
        else if (shown is { Name: "back" } && stood > ReadsWayHome + Patience)
        {
            stood = 0;
            Hide();
            // His own hand may be on its way there: in the lobby it would meet something else.
            nextLook = Patience;
            UIFrame.Instance!.OpenWindow(UIController.UIWindowName.LobbyWindow);
        }
    }

    /// <summary>He sees what his upgrade has brought before he is sent on.</summary>
    private static bool IsLegendCelebrated => UIFrame.Instance?.GetCurrentWindow() is PlayerInfoWindow { IsCelebrating: true };

    /// <summary>What he does next, and where.</summary>
    private (string? Text, Widget? Control) Next() => Me.Lessons.FtueProgress switch
    {
        TutorialV2Controller.KitEarned => OpenKit(),
        TutorialV2Controller.KitOpened => Upgrade(),
        _ => UIFrame.Instance?.GetCurrentWindow() is LobbyWindow
            ? ("Tap on play button to play your\n<color=#1e5dc5>first match</color>. It is a short one!", Find("PLAY"))
            : ("Well done! Let's go back to the lobby,\nfor your <color=#1e5dc5>first match</color>.", Find("back")),
    };

    private (string? Text, Widget? Control) OpenKit()
    {
        var slot = Enumerable.Range(0, KitShelf.KitSlots).FirstOrDefault(static index => Me.Kits.GetChest(index) != null, -1);
        if (slot < 0)
        {
            Save(TutorialV2Controller.KitOpened);
            return default;
        }
        // Whoever has looked at it meanwhile opens it there.
        var tile = Find("open ready kit") ?? Find($"kit {slot + 1}");
        if (Find("START") is { } start) return ("Your kit is ready to be unlocked,\n<color=#1e5dc5>tap to unlock your kit.</color>", start);
        if (tile?.Caption.Contains("OPEN", StringComparison.Ordinal) == true)
            return ("<color=#1e5dc5>Tap to open your first kit.</color>\nIt holds cards and coins.", tile);
        return Me.Kits.GetChest(slot)!.StartTime > 0 ? ("It's being unlocked. One moment ...", tile)
            : ($"{(Game.Current.Find<MatchFlow>()?.Result is { Won: true } ? "Congratulations on your victory!\n" : "")}Let's explore your match rewards.\nThis is a tour kit. Tour kits are\n<color=#1e5dc5>rewarded for winning matches.</color> Click it!",
                tile);
    }

    private (string? Text, Widget? Control) Upgrade()
    {
        var legends = DataContainer.Instance.allCharactersDataHolderObj;
        var ready = Me.SquadFor(StadiumType.eOutdoor).Select(legends.GetCharacterById)
            .FirstOrDefault(static each => each is { IsUpgradable: true } && each.nextLevelData?.Coins <= Me.Coins);
        if (ready == null || legends.CharacterFixedDataList.Exists(static each => each is { locked: false, level: > 1 }))
        {
            // He has done it, or there is nobody to do it with.
            Save(TutorialV2Controller.LessonsOver);
            return default;
        }
        if (UIFrame.Instance?.GetCurrentWindow() is PlayerInfoWindow)
            return ("Upgrades cost coins & gives you Academy\npoints which improves fielding. <color=#1e5dc5>Upgrade now!</color>", Find("upgrade"));
        if (UIFrame.Instance?.GetCurrentWindow() is not SquadWindow)
            return ("Visit my squad to upgrade\n<color=#1e5dc5>your legend</color>. All your players wait in SQUAD.", Find("SQUAD"));
        if (Find("UPGRADE") is { } option) return ("Now tap on the <color=#1e5dc5>upgrade button.</color>", option);
        return ($"This is your squad page. <color=#1e5dc5>Let's upgrade a player!</color>\n{ready.mCharacterName} is ready for an upgrade.\n<color=#1e5dc5>Tap to select the card.</color>",
            Game.All<PlayerCard>().FirstOrDefault(card => card.Legend == ready));
    }

    /// <summary>By its name or its words, the uppermost.</summary>
    private static Widget? Find(string name) => Game.All<Pressable>().LastOrDefault(each => (each.Name == name || each.Caption == name) && each.IsActive);

    private bool CanBeTouched(Widget control)
    {
        // A popup wants to be read first, even where its window's strip can still be touched.
        if (Game.All<PopupFrame>().Any(frame => frame.IsActive && !frame.Covers(control.Middle))) return false;
        light.TakesInput = false;
        var hit = Game.Service<Canvases>().WidgetAt(control.Middle);
        light.TakesInput = true;
        for (SceneObject? at = hit; at != null; at = at.Parent)
            if (ReferenceEquals(at, control)) return true;
        return false;
    }

    private void Show(string text, Widget control)
    {
        (shown, said) = (control, text);
        Record();
        var isInPopup = Game.All<PopupFrame>().Any(static frame => frame.IsActive);
        light.Show(control, isReadable: isInPopup);
        // Never over what he is to press, nor over the popup that it lies in: below that there is only room for two lines. A legend
        // and his values are what he shall look at.
        var isOnPage = UIFrame.Instance?.GetCurrentWindow() is PlayerInfoWindow;
        words.IsLow = isOnPage || isInPopup;
        if (isOnPage) words.Place = Place.BottomLeft(24, 8, 1000, 152);
        // The hand comes from below, right of the middle: the words end before it.
        else if (isInPopup) words.Place = Place.BottomLeft(MathF.Max(RoomForSkip, control.Middle.X + control.Width * 0.3f - StripWidth), 4, StripWidth, 128);
        if (!words.IsLow) words.Place = control.Middle.Y > light.Height / 2 ? Place.Bottom(64, 1240, 262) : Place.Top(250, 1240, 262);
        // In a popup the upper edge of the words is not free.
        skip.Place = isInPopup && !isOnPage ? Place.Left(-176, 160, 78) : Place.TopRight(30, isOnPage ? -64 : -44, 170, 78);
        words.MakeBotPanelOn(text);
        // Home he is led by himself: a hand would only ask for a click that comes too late.
        if (control.Name == "back") hand.StopAnim();
        else hand.Show(control, HandAnimTutorial.HandAnimType.Hand_Tap);
    }

    /// <summary>How far he has come with his first kit, each stretch once.</summary>
    private void Record()
    {
        var kit = Enumerable.Range(0, KitShelf.KitSlots).Select(Me.Kits.GetChest).FirstOrDefault(static each => each != null);
        if (kit?.StartTime > 0) unpackedAt = TimeUtils.GetUnixToLocalTime(kit.StartTime + kit.Duration);
        var now = Me.Lessons.FtueProgress switch
        {
            TutorialV2Controller.KitEarned when Find("START") != null => SubEventNames.tutorial_player_opens_chest_popup,
            TutorialV2Controller.KitEarned when kit?.StartTime > 0 => SubEventNames.tutorial_player_starts_unlocking_chest,
            TutorialV2Controller.KitEarned => SubEventNames.tutorial_player_enters_lobby,
            TutorialV2Controller.KitOpened when unpackedAt > AppService.ServerTime => SubEventNames.tutorial_player_opens_chest_using_gems,
            TutorialV2Controller.KitOpened => SubEventNames.tutorial_player_opens_chest_after_timer_complete,
            _ => SubEventNames.tutorial_end,
        };
        if (written.Add(now)) AnalyticsDetail.Lesson(now);
    }

    private void Hide()
    {
        if (shown == null) return;
        (shown, said) = (null, "");
        light.Hide();
        words.MakeBotPanelOff();
        hand.StopAnim();
    }

    private void Save(int progress)
    {
        isSaving = true;
        _ = Lessons.UpdateFtueSquad(progress, () =>
        {
            isSaving = false;
            Me.Lessons.SetFtueProgress(progress);
        });
    }
}
