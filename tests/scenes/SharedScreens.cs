using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>Every shared popup, toast and cover, each behind its button.</summary>
public sealed class SharedScreens : TestScene
{
    public Label Said { get; private set; } = null!;

    public override void Build()
    {
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        var frame = UIFrame.Instance!;
        var canvas = new Canvas("buttons");
        new Room(canvas, Role.Mango);
        Said = new Label(canvas, "Shared screens", Style.Title, Colour.White) { Place = Place.Top(40), Outline = 6, Drop = 5 };
        var grid = new Grid(canvas, 4) { Place = Place.Centre(), Cell = new(384, 124), Gap = new(24, 24) };

        Add("TOAST", () => GenericToastMsg.Instance.ShowToast(ToastIcon.NameUpdated, "Your squad has a new name"));
        Add("MESSAGE", () => PopupManager.Instance.ShowSingleButtonPopup("Network Error. Please check your internet connection and try again.", "Retry", () => Said.Text = "Retried"));
        Add("WAIT", () =>
        {
            GenericLoadingPanel.Instance.ShowLoading();
            canvas.After(1.5f, GenericLoadingPanel.Instance.HideLoading);
        });
        Add("LOBBY COVER", () =>
        {
            GlobalLoadingPanel.Instance.ShowLoadScreen();
            canvas.After(1.5f, () => GlobalLoadingPanel.Instance.HideLoadScreen());
        });
        Add("LOADING", () =>
        {
            frame.ShowPanel(nameof(LoadingPanel), new LoadingPanelProperties { loadingScreenType = LoadingScreenType.Level, tour = 1, stadiumType = StadiumType.eOutdoor });
            canvas.Tween(2, Signals.Get<LoadingPanelSignalsForProgress>().Dispatch).Then(() => frame.HidePanel(nameof(LoadingPanel)));
        });
        foreach (var type in Enum.GetValues<GenericErrorPopupType>())
            Add(type.ToString().Replace("Warning", "").ToUpperInvariant(), () => frame.ShowPanel(nameof(GenericErrorPanel),
                new GenericErrorProperties(type, ["", ""], false, true, () => Said.Text = "yes", () => Said.Text = "no")));
        Add("BADGE", () => frame.ShowPanel(nameof(ConfirmPopup), new ConfirmPopupProperties("1", "badge", () =>
        {
            Said.Text = "bought";
            frame.HidePanel(nameof(ConfirmPopup));
        }, () => frame.HidePanel(nameof(ConfirmPopup)), 250, false, PurchaseCurrency.Gems)));

        void Add(string name, Action clicked) => new Button(grid, name, clicked) { Style = Style.Label };
    }
}
