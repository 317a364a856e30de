/*
 * Shows one kit slot in a popup and offers the ways to open it that its status allows. Setting the
 * properties runs Fill, which sets texts, contents and buttons for the current status and
 * remembers that status in shown. OnUpdate then compares it with the live one: a change refills
 * the window, an emptied slot closes it, and otherwise just the timer and the gem price are
 * renewed. The window itself neither pays nor starts a clock: it hands the slot to the KitPanel
 * from its properties.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed class KitHolderProperties(KitPanel panel, KitHolder slot) : PanelProperties
{
    public KitPanel Panel { get; } = panel;
    public KitHolder Slot { get; } = slot;
}

/// <summary>A kit that is still closed: what it holds, and how to open it. For nothing once its clock has run out, or at once for gems or a key.</summary>
public sealed class KitHolderWindow : APanelController<KitHolderProperties>
{
    private const float UntilAjar = 0.8f;

    private PopupFrame frame = null!;
    private LootCaseContainer bag = null!;
    private Label note = null!, tour = null!;
    private Widget contents = null!;
    private TimerPlate time = null!;
    private Button start = null!, open = null!, gems = null!, key = null!;
    private Question question = null!;
    /// <summary>
    /// The status that the widgets were last filled for, not the live one; OnUpdate refills when
    /// the two differ.
    /// </summary>
    private KitHolder.KitStatus shown;

    private KitHolder Slot => Properties!.Slot;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        frame = new PopupFrame(Root, "", 1120, 850, Close);
        var ground = new MownGround(frame, Role.Sky) { Place = Place.TopLeft(48, 76, 460, 500) };
        bag = new LootCaseContainer(ground) { Place = Place.Fill(), Radius = Theme.Current.Radius.L, Near = 18 };
        tour = new Label(ground, "", Style.Heading, Colour.White) { Place = Place.Top(20, 420), Outline = 5 };
        time = new TimerPlate(ground) { Place = Place.Bottom(20) };
        contents = new Widget(frame, "contents") { Place = Place.TopLeft(560, 76, 476, 420) };
        note = new Label(frame, "", Style.Body, Colour.Quiet) { Place = Place.Bottom(190, 980), Wrap = true };
        var buttons = new Row(frame) { Place = Place.Bottom(48), Gap = 24 };
        key = new Button(buttons, "", OnClickKeyBtn) { Size = new(320, 0), Name = "open with key" };
        gems = new Button(buttons, "", OnClickOpenNowBtn, Role.Gain) { Size = new(330, 0), Name = "open with gems" };
        start = new Button(buttons, "START", OnClickStartUnlockBtn, Role.Primary) { Size = new(300, 0) };
        // Zero gems and zero keys: a kit whose time is up costs nothing.
        open = new Button(buttons, "OPEN", () => Open(0, 0), Role.Gain) { Size = new(360, 0), Name = "open ready kit" };
        question = new Question(Root);
    }

    protected override void OnPropertiesSet()
    {
        // Comes first, because it sets shown, which decides below whether the bag is to stand
        // ajar.
        Fill();
        bag.Land(KitHolder.ColourOf(Slot.GetChest), Theme.Current[Role.Sun].Light);
        if (shown is KitHolder.KitStatus.eKitTimerRunning or KitHolder.KitStatus.eKitReadyToOpen) this.After(UntilAjar, bag.StandAjar);
    }

    protected override void WhileHiding()
    {
        // The bag may still be waiting to stand ajar if the window goes within 0.8 of its landing.
        this.CancelTweens();
        bag.HideAll();
    }

    private void Fill()
    {
        shown = Slot.GetCurrentKitStatus;
        var kit = Slot.GetChest;
        frame.Title = kit?.DisplayName.ToUpperInvariant() ?? "KIT";
        // Works on a copy, since destroying a child can change the list being walked.
        foreach (var child in contents.Children.ToArray()) child.Destroy();
        if (kit != null) _ = new KitContainPopup(contents, kit) { Place = Place.TopLeft() };
        note.Text = Slot.GetCurrentKitStatus switch
        {
            KitHolder.KitStatus.eAnotherKitRunning => "Another kit is being unlocked. This one is next in line.",
            KitHolder.KitStatus.eKitReadyToOpen => "It is ready!",
            KitHolder.KitStatus.eKitTimerRunning => $"It opens for free when the timer ends. Each match you play saves {KitShelf.MinutesByMatch} minutes.",
            // The first one is there before he has put on his gloves.
            _ when Slot.Left <= 120 => "Start the timer: it's ready in a moment.",
            _ => $"Start the timer, or just keep playing: each match saves {KitShelf.MinutesByMatch} minutes.",
        };
        // Whoever may start a clock does that first.
        start.SetActive(shown == KitHolder.KitStatus.eWaitingForUnlock);
        // A waiting kit offers START and the key, a running or blocked one gems and the key, a
        // ready one OPEN alone.
        gems.SetActive(shown is KitHolder.KitStatus.eKitTimerRunning or KitHolder.KitStatus.eAnotherKitRunning);
        open.SetActive(shown == KitHolder.KitStatus.eKitReadyToOpen);
        foreach (var each in (ReadOnlySpan<Widget>)[key, time]) each.SetActive(shown != KitHolder.KitStatus.eKitReadyToOpen);
        (key.Text, key.Note) = ("OPEN NOW {key} 1", $"YOU HAVE {UserSession.Instance.ChestKeys} OF {AppConfig.MaxChestKey}");
        tour.Text = KitHolder.TourOf(kit);
        // Fill also runs when the status changes under an open question, whose price and waiting
        // time would then no longer hold.
        question.Close();
        UpdateDisplayTimer();
    }

    protected override void OnUpdate()
    {
        if (!IsVisible) return;
        // Its own clock runs out while one looks, or that of another one.
        if (Slot.GetCurrentKitStatus == KitHolder.KitStatus.eNoKitAvailable) Close();
        else if (Slot.GetCurrentKitStatus != shown) Fill();
        else UpdateDisplayTimer();
    }

    private void UpdateDisplayTimer()
    {
        // Both texts are read from the slot each time, so the price shown keeps step with the time
        // left.
        time.Text = KitHolder.GetTimerText(Slot.Left);
        gems.Text = $"OPEN NOW {{gem}} {Slot.GetGemsCountToUnlock}";
    }

    private void OnClickStartUnlockBtn()
    {
        // Returns without closing, so he can press START again once he is connected.
        if (!InternetChecker.connected)
        {
            Trouble.Tell("CHECK INTERNET CONNECTION");
            return;
        }
        // Not waited for. The panel does nothing if another timer runs, and its slots are bound
        // anew when the start is answered.
        Properties!.Panel.UpdateStartTimeOnServer(Slot);
        Close();
    }

    /// <summary>Gems are gone for good: nobody spends them with a slip of the finger.</summary>
    private void OnClickOpenNowBtn()
    {
        // Used for the check and the words of the question. The answer reads the price again, so
        // Open gets the count as it stands when he agrees.
        var price = Slot.GetGemsCountToUnlock;
        if (price > UserSession.Instance.Gems) OutOfGemsPopup.Show(price);
        else
            question.Open("OPEN IT NOW?", $"It costs {{gem}} {price}. Or wait {KitHolder.GetTimerText(Slot.Left)}, and it opens for free.",
                () => Open(Slot.GetGemsCountToUnlock, 0));
    }

    private void OnClickKeyBtn()
    {
        var keys = UserSession.Instance.ChestKeys;
        if (keys < KitHolder.GetKeyCountToUnlock) GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "NOT ENOUGH KEY CARDS TO UNLOCK");
        else
            question.Open("USE A KEYCARD?",
                $"You have {{key}} {keys}/{AppConfig.MaxChestKey}. Or wait {KitHolder.GetTimerText(Slot.Left)}, and it opens for free.",
                () => Open(0, KitHolder.GetKeyCountToUnlock));
    }

    /// <summary>
    /// At most one of the two is above zero: gems, keys, or neither for a ready kit.
    /// </summary>
    private void Open(int gemCount, int keys)
    {
        // Hides the popup before the panel asks the backend, so the rewards don't come up behind
        // it. Properties is still read after that.
        Close();
        _ = Properties!.Panel.OnOpenKit(Slot, gemCount, keys);
    }

    private void Close() => UIFrame.Instance!.HidePanel(ScreenId);
}
