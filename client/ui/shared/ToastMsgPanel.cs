using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public enum ToastIcon { None, Error, WildCard, CopyIcon, NameUpdated, RequestSent, Gift, Online }

public sealed class ToastMsgPanelProperties(ToastIcon icon, string text, float seconds) : PanelProperties
{
    public ToastIcon toastIcon => icon;
    public string toastDescription => text;
    public float hideInSecond => seconds;
}

/// <summary>A short message that comes from above and leaves by itself. The next one takes its place at once.</summary>
public sealed class ToastMsgPanel : APanelController<ToastMsgPanelProperties>
{
    private const float Away = 500, Rest = 132;
    private Toast toast = null!;
    private int shown;

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Blocker;
        toast = new Toast(Root) { Place = Place.Top(Rest) };
    }

    protected override void AddListeners() => toast.Clicked += OnClickToast;

    protected override void OnPropertiesSet()
    {
        var mine = ++shown;
        var motion = Theme.Current.Motion["slide"];
        toast.Set(Pin(Properties!.toastIcon), Properties.toastDescription);
        toast.CatchesPointer = Properties.toastIcon == ToastIcon.Online;
        toast.CancelTweens();
        toast.At = new(0, Away);
        toast.SlideTo(new(0, -Rest), motion.Seconds);
        this.After(motion.Seconds + Properties.hideInSecond, () =>
        {
            if (mine != shown) return;
            toast.SlideTo(new(0, Away), motion.Seconds).Then(() =>
            {
                if (mine == shown) UIFrame.Instance?.HidePanel(ScreenId);
            });
        });
    }

    /// <summary>Leads to a friend who has just come.</summary>
    private static void OnClickToast()
    {
        if (InternetChecker.connected) UIFrame.Instance!.OpenWindow(UIController.UIWindowName.UIFriendSystem);
        else InternetChecker.ShowNoNetworkToastMsg();
    }

    private static string Pin(ToastIcon icon) => icon switch
    {
        ToastIcon.WildCard => "star",
        ToastIcon.CopyIcon => "ok",
        ToastIcon.NameUpdated => "edit",
        ToastIcon.RequestSent => "friends",
        ToastIcon.Gift => "gift",
        ToastIcon.Online => "friends",
        _ => "warning",
    };

    /// <summary>An ink plate with a pin and one line.</summary>
    private sealed class Toast(SceneObject parent) : PaintedWidget(parent, "toast")
    {
        private string pin = "warning", text = "";

        public override string Caption => text;
        protected override object? Appearance => (pin, text);

        public void Set(string newPin, string newText)
        {
            Show(ref pin, newPin);
            Show(ref text, newText);
        }

        protected override System.Numerics.Vector2 Measure(float width) => new(TextBlock.Lay(text, Style.Label).Width + 170, 96);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Plate(box, pen.Theme.Radius.M, pen.Ink);
            pen.Pin(pin, box.Left + 62, box.MidY, 66);
            pen.Text(text, box.Left + 112, box.MidY, Style.Label, SKColors.White, Align.Left, box.Width - 150);
        }
    }
}
