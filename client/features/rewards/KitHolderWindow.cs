using Quorvale.Engine;

namespace Quorvale;

public sealed class KitHolderProperties(KitPanel panel, KitHolder slot) : PanelProperties
{
    public KitPanel Panel { get; } = panel;
    public KitHolder Slot { get; } = slot;
}

/// <summary>A kit that is still closed: wait for it, or open it now.</summary>
public sealed class KitHolderWindow : APanelController<KitHolderProperties>
{
    private PopupFrame frame = null!;
    private Image picture = null!;
    private Label note = null!;
    private TimerPlate time = null!;
    private Button start = null!, gems = null!, key = null!;

    private KitHolder Slot => Properties!.Slot;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        frame = new PopupFrame(Root, "", 900, 700, Close);
        picture = new Image(frame) { Place = Place.Top(70, 320, 300), Whole = true };
        time = new TimerPlate(frame) { Place = Place.Top(384) };
        note = new Label(frame, "", Style.Body, Colour.Quiet) { Place = Place.Top(450, 780, 70), Wrap = true };
        var buttons = new Row(frame) { Place = Place.Bottom(48) };
        key = new Button(buttons, "{key} 1", () => Open(0, KitHolder.GetKeyCountToUnlock)) { Size = new(180, 0) };
        gems = new Button(buttons, "", () => Open(Slot.GetGemsCountToUnlock, 0), Role.Gain) { Size = new(240, 0), Name = "open with gems" };
        start = new Button(buttons, "START", Start, Role.Primary);
    }

    protected override void OnPropertiesSet()
    {
        var kit = Slot.GetChest;
        frame.Title = kit?.DisplayName.ToUpperInvariant() ?? "KIT";
        picture.Picture = kit?.AssetUrl ?? "kit_classic";
        note.Text = Slot.Status switch
        {
            KitHolder.KitStatus.eAnotherKitRunning => "Another kit is being unpacked. This one waits for its turn.",
            KitHolder.KitStatus.eKitTimerRunning => "It opens by itself when the time is over.",
            _ => "Start the clock, and open it when the time is over.",
        };
        start.SetActive(Slot.Status == KitHolder.KitStatus.eWaitingForUnlock);
        key.SetActive(UserSession.Instance.ChestKeys > 0);
        ShowTime();
    }

    protected override void OnUpdate()
    {
        if (IsVisible) ShowTime();
    }

    private void ShowTime()
    {
        time.Text = KitHolder.TimeText(Slot.Left);
        gems.Text = $"{{gem}} {Slot.GetGemsCountToUnlock}";
        if (Slot.Status == KitHolder.KitStatus.eKitReadyToOpen) Close();
    }

    private void Start()
    {
        Properties!.Panel.UpdateStartTimeOnServer(Slot);
        Close();
    }

    private void Open(int gemCount, int keys)
    {
        if (gemCount > UserSession.Instance.Gems)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "NOT ENOUGH GEMS");
            return;
        }
        Close();
        _ = Properties!.Panel.OnOpenKit(Slot, gemCount, keys);
    }

    private void Close() => UIFrame.Instance!.HidePanel(ScreenId);
}
