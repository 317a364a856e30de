/*
 * Puts up a grid of buttons, each of which opens one shared popup, toast or cover. Build sets up
 * the frame, the title and the grid, and three methods then fill the grid through Add. What a
 * popup answers is written into the title, so a click can be seen to have arrived. When a folder
 * is given, a Photographer clicks the buttons in turn, keeps a picture of each result, closes what
 * is open and finally asks the host to quit.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>Every shared popup, toast and cover, each behind its button. SAVE=FOLDER shows one after the other and keeps a picture of each.</summary>
public sealed class SharedScreens : TestScene
{
    /// <summary>
    /// Add puts its buttons in here, so Build has to create it before the first of the Add methods
    /// runs.
    /// </summary>
    private Grid grid = null!;

    /// <summary>
    /// Callbacks overwrite the title with a word such as "Retried" or "left", which shows which
    /// answer was taken.
    /// </summary>
    public Label Said { get; private set; } = null!;

    private static UIFrame Frame => UIFrame.Instance!;

    public override void Build()
    {
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        RemoteConfigService.Instance.InitialiseServices();
        var canvas = new Canvas("buttons");
        new Room(canvas, Role.Mango);
        Said = new Label(canvas, "Shared screens", Style.Title, Colour.White) { Place = Place.Top(40), Outline = 6, Drop = 5 };
        grid = new Grid(canvas, 5) { Place = Place.Centre(0, -40), Cell = new(340, 110), Gap = new(20, 20) };
        AddToasts();
        AddCovers(canvas);
        AddPopups();
        // This comes after the three Add methods because the list of keys is read from the grid
        // here; a button added later would get no picture.
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } folder)
            new SceneObject("Photographer").Add<Photographer>(each => (each.Folder, each.Keys) = (folder, [.. grid.Children.Cast<Button>()]));
    }

    private sealed class Photographer : Component
    {
        /// <summary>
        /// The order matters: the first entry that can be reached is clicked. With both NO and YES
        /// on the screen NO is taken, since it stands earlier, and so a question is declined.
        /// </summary>
        private static readonly string[] WaysOut = ["Retry", "popup button", "NO", "CANCEL", "close", "OK", "COLLECT", "LET'S GO", "GREAT!", "YES",
            "UPDATE", "CONTINUE", GoOnWord.ByMouse];

        public string Folder { get; set; } = "";
        public Button[] Keys { get; set; } = [];

        protected override void OnStarted() => Run(Go());

        /// <summary>
        /// Each button takes the same round: click, let the screen settle, wait for its picture,
        /// then close whatever it opened before the next click.
        /// </summary>
        private IEnumerable<Wait> Go()
        {
            Directory.CreateDirectory(Folder);
            foreach (var key in Keys)
            {
                key.Click();
                yield return Wait.Seconds(1.2f);
                // The button's text names the file, "LONG TOAST" giving LONG-TOAST.png, so two
                // buttons with one text would share a picture.
                var file = Path.Combine(Folder, key.Text.Replace(' ', '-') + ".png");
                // A picture left from an earlier run would end the wait below at once, before the
                // new one is written.
                File.Delete(file);
                Game.Service<Film>().Keep(file);
                yield return Wait.Until(() => File.Exists(file));
                yield return Wait.Seconds(1);
                // Some ask twice.
                for (var i = 0; i < 3; i++)
                {
                    // A round in which nothing can be reached clicks nothing, but still waits its
                    // half second.
                    if (Array.Find(WaysOut, Game.Current.Reaches) is { } way) Game.Current.See(way).Click();
                    yield return Wait.Seconds(0.5f);
                }
            }
            Game.Current.Host.QuitRequested = true;
        }
    }

    private void AddToasts()
    {
        Add("TOAST", () => GenericToastMsg.Instance.ShowToast(ToastIcon.NameUpdated, "Your squad has a new name"));
        Add("LONG TOAST", () => GenericToastMsg.Instance.ShowToast(ToastIcon.Error,
            "The other captain has left the ground because of the rain, and nobody knows when he will be back for the rest of the match."));
        Add("FRIEND TOAST",
            () => Frame.ShowPanel(UIController.UIPanelName.ToastMsgPanel, new ToastMsgPanelProperties(ToastIcon.Online, "RED ROVERS IS ONLINE", 2)));
        Add("MISSION TOAST", () => Frame.ShowPanel(UIController.UIPanelName.MissionToastMsgPanel, new MissionToastMsgPanelProperties(
        [
            new("1", "mission_bat", "Run Machine", 12, 38, 60), new("2", "mission_six", "Sky High", 2, 4, 4), new("3", "mission_match", "Regular", 0, 1, 3),
        ])));
    }

    private void AddCovers(Canvas canvas)
    {
        Add("WAIT", () => For(GenericLoadingPanel.Instance.ShowLoading, GenericLoadingPanel.Instance.HideLoading));
        Add("LIGHT WAIT", () => For(() => GenericLoadingPanel.Instance.ShowLoadingWithOpacity(0.3f), GenericLoadingPanel.Instance.HideLoading));
        Add("LOBBY COVER", () => For(GlobalLoadingPanel.Instance.ShowLoadScreen, () => GlobalLoadingPanel.Instance.HideLoadScreen()));
        Add("FRAME COVER", () => For(() => Frame.ShowLoadScreen(true), () => Frame.HideLoadScreen(true)));
        Add("STADIUM", () => Load(new() { loadingScreenType = LoadingScreenType.Level, tour = 1, stadiumType = StadiumType.eOutdoor }));
        Add("EVENT", () => Load(new() { loadingScreenType = LoadingScreenType.EventMode_TopScorer }));

        // Shows a cover and hides it two seconds later. That outlasts the 1.2 seconds the
        // Photographer waits before taking its picture.
        void For(Action show, Action hide)
        {
            show();
            canvas.After(2, hide);
        }

        // Plays a loading that never happens: the tween sends its progress through the signal for
        // 2.5 seconds, and the panel is hidden when it is done.
        void Load(LoadingPanelProperties properties)
        {
            Frame.ShowPanel(nameof(LoadingPanel), properties);
            canvas.Tween(2.5f, Signals.Get<LoadingPanelSignalsForProgress>().Dispatch).Then(static () => Frame.HidePanel(nameof(LoadingPanel)));
        }
    }

    private void AddPopups()
    {
        Add("MESSAGE", () => PopupManager.Instance.ShowSingleButtonPopup("Network Error. Please check your internet connection and try again.",
            "Retry", () => Said.Text = "Retried"));
        // A new kind in the enum gets its button by itself. The label is the kind's name without
        // "Warning", in capitals.
        foreach (var type in Enum.GetValues<GenericErrorPopupType>())
            Add(type.ToString().Replace("Warning", "").ToUpperInvariant(), () => Frame.ShowPanel(nameof(GenericErrorPanel),
                new GenericErrorProperties(type, ["", ""], false, true, () => Said.Text = "yes", () => Said.Text = "no",
                    ("OPEN ONE", () => Said.Text = "way"))));
        Add("BADGE", () => Frame.ShowPanel(nameof(ConfirmPopup), new ConfirmPopupProperties("1", "badge", () =>
        {
            Said.Text = "bought";
            Frame.HidePanel(nameof(ConfirmPopup));
        }, () => Frame.HidePanel(nameof(ConfirmPopup)), 250, false, PurchaseCurrency.Gems)));
        // Made once and opened again by each click, unlike the panels, which get new properties
        // every time.
        var question = new Question(Frame.Object);
        Add("QUESTION", () => question.Open("LEAVE THE GROUND?", "The other side wins if you go now.", () => Said.Text = "left"));
        Add("KIT", () => Showcase.Open([new(RewardType.coins, "", 1250), new(RewardType.gems, "", 12), new(RewardType.chest_key, "")]));
        foreach (var kind in Enum.GetValues<AppInfoPopup>())
            Add($"START {(int)kind}",
                () => Frame.ShowPanel(UIController.UIPanelName.MaintenancePopup, new MaintenanceProperty(() => Said.Text = "goes on", kind)));
        Add("ROOMS", () => Frame.OpenWindow(UIController.UIWindowName.CustomRoomUnLockPopUpWindow,
            new CustomRoomUnLockPopUpWindowPropeties(grid, () => Said.Text = "open")));
        Add("HAPTICS", () => Frame.OpenHapticWindow(true));
    }

    private void Add(string name, Action clicked) => new Button(grid, name, clicked) { Style = Style.Label };
}
