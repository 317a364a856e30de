using Quorvale.Engine;

namespace Quorvale;

/// <summary>One message. It closes before its answer runs, so that the answer may show the next.</summary>
public sealed class Popup : Component, IPopup
{
    /// <summary>Whoever presses something when it comes has meant what lay there before.</summary>
    private const float SecondsToNotice = 1;

    private Label contentToShow = null!;
    private double shownAt;
    private Button button = null!;
    private PopupFrame frame = null!;

    public string Title { get; set; } = "";
    public string Picture { get; set; } = "";
    public Action? Later { get; set; }

    /// <summary>Only what comes unasked can surprise a hand: that is what can be put off.</summary>
    private bool IsUnseen => Later != null && Time.RealNow < shownAt + SecondsToNotice;

    public Action? ButtonPressCallback { get; private set; }

    protected override void OnCreated()
    {
        shownAt = Time.RealNow;
        new Veil(Object);
        frame = new PopupFrame(Object, Title, 920, 560, Later == null ? null : () =>
        {
            if (IsUnseen) return;
            ClosePopup();
            Later();
        });
        _ = PopupHead.With(frame, Picture == "warning" ? Role.Sun : Role.Sky, Picture);
        contentToShow = new Label(frame, "", Style.Body) { Place = Place.Top(282, 800, 96), Wrap = true };
        button = new Button(frame, "", OnButtonPressed, Role.Primary) { Place = Place.Bottom(48), Name = "popup button" };
    }

    public void ShowSingleButtonPopup(string dataToShow, string btnText, Action? OnButtonPressedCallback)
    {
        contentToShow.Text = dataToShow;
        button.Text = btnText.ToUpperInvariant();
        ButtonPressCallback = OnButtonPressedCallback;
        PopupManager.Instance.IsPopupEnabled = true;
        this.Tween(UIClips.Pop.Length, t => UIClips.Pop.Pose((Widget)Object, t)).InRealTime();
    }

    public void OnButtonPressed()
    {
        if (IsUnseen) return;
        var callback = ButtonPressCallback;
        ButtonPressCallback = null;
        ClosePopup();
        callback?.Invoke();
    }

    public void ClosePopup()
    {
        PopupManager.Instance.Forget();
        Object.Destroy();
    }
}
