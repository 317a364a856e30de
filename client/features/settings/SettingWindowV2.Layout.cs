using Api;
using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class SettingWindowV2
{
    private static readonly SettingTabs[] Tabs = [SettingTabs.Game, SettingTabs.Controls, SettingTabs.Sound, SettingTabs.Social, SettingTabs.Account];

    /// <summary>By its pin one finds a line again.</summary>
    private static readonly Dictionary<string, string> Pins = new()
    {
        ["GRAPHICS"] = "photo", ["SHARPNESS"] = "eye", ["FULL SCREEN"] = "globe", ["SCREEN SHAKE"] = "vibrate", ["SKIP REPLAYS"] = "play",
        ["HIGHLIGHTS"] = "camera",
        ["DOWNLOADS"] = "download", ["REMINDERS"] = "bell", ["HELP"] = "info", ["STARS"] = "star",
        ["PRACTICE"] = "target", ["COACH"] = "whistle", ["KEYS"] = "key", ["MARKER"] = "missions",
        ["STROKE"] = "swing", ["AIM"] = "sight", ["HANDS"] = "hand", ["DIRECTION"] = "swap", ["TIMING BAR"] = "clock",
        ["FILMS"] = "play", ["PICTURES"] = "photo", ["CHAT"] = "chat",
        ["GIFT CODE"] = "gift", ["ANOTHER COMPUTER"] = "swap", ["PARENTS"] = "shield", ["SMALL PRINT"] = "book", ["STATISTICS"] = "rank",
        ["LOG OUT"] = "exit", ["DELETE ACCOUNT"] = "bin",
    };

    private TabStrip tabs = null!;
    private Widget window = null!;
    private ScrollView scroll = null!;
    private Column items = null!;
    private Label playerId = null!;
    private Button leave = null!;
    private LegalPage page = null!;
    private KeyList keys = null!;
    private Question ask = null!;
    private PasswordForm password = null!;
    private WordForm gift = null!, parents = null!, invitation = null!;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        window = new Widget(Root, "settings") { Place = Place.Centre(0, -42, 1400, 956) };
        new Panel(window) { Place = Place.Fill() };
        tabs = new TabStrip(window, CategorySelect, [.. Tabs.Select(static tab => tab.ToString().ToUpperInvariant())]) { Place = Place.TopLeft(48, -80) };
        new KeyButton(window, "x", LeaveSettings, Role.Danger) { Name = "close", Place = Place.TopRight(-30, -30) };
        scroll = new ScrollView(window, name: "rows") { Place = Place.Fill(48, 48, 48, 116) };
        items = new Column(scroll, "items") { Gap = 11, Across = Lean.Stretch };
        new Label(window, $"VERSION: {AppConfig.Version}", Style.Note, Colour.Quiet) { Place = Place.BottomLeft(52, 54) };
        var own = new Row(window) { Place = Place.BottomRight(52, 37), Gap = 16 };
        playerId = new Label(own, "", Style.Note, Colour.Quiet);
        new Button(own, "COPY", CopyAction, Role.Plain) { Size = new(130, 60), Style = Style.Tag };
        leave = new Button(window, "LEAVE GAME", () => Doors.AskToLeave(Root), Role.Plain) { Place = Place.Bottom(34, 260, 66, -190), Style = Style.Tag };
        page = new LegalPage(Root);
        keys = new KeyList(Root);
        ask = new Question(Root);
        password = new PasswordForm(Root);
        parents = new WordForm(Root, "parents' number", "shield", "SAVE", ParentsNumber.Most, ParentsNumber.IsNumber) { IsSecret = true };
        invitation = new WordForm(Root, "team code", "swap", "GO ON", 12, static word => word.Trim().Length > 5);
        gift = new WordForm(Root, "gift code", "gift", "OPEN", 30, static word => word.Trim().Length > 2);
    }

    private void BuildItems(SettingTabs tab)
    {
        switch (tab)
        {
            case SettingTabs.Game:
                Picture();
                float[] scales = [0.6f, 0.8f, 1];
                var scale = DeviceIdentification.Instance.RenderScale;
                Choice(tab, 5, "SHARPNESS", "Soft runs faster, full shows more detail.", ["Soft", "Fine", "Full"],
                    Array.IndexOf(scales, scales.MinBy(each => MathF.Abs(each - scale))), index => DeviceIdentification.Instance.RenderScale = scales[index]);
                Switch("FULL SCREEN", "F11 does the same at any time.", FullScreen.IsOn, static on => FullScreen.IsOn = on);
                Switch("SCREEN SHAKE", "The screen shakes on big hits.", Settings.isHaptic, on =>
                {
                    Settings.SetValue(1, tab, on);
                    if (on) Tremble();
                });
                Switch("SKIP REPLAYS", "A click skips replays and celebrations.", Settings.skipsFilms, static on => Settings.skipsFilms = on);
                var highlights = Line("HIGHLIGHTS", "Watch a match's best moments again.").Controls;
                new Button(highlights, "SAVED MATCHES", ShowKeptMatches, Role.Secondary) { Size = new(310, 84), Style = Style.Label };
                _ = new Toggle(highlights, Settings.hasHighlights, static on => Settings.hasHighlights = on, "highlights");
                Buttons("DOWNLOADS", "What the game has saved on this computer.", ("SHOW", ShowDownloads));
                Switch("REMINDERS", "Tells you when a kit is ready, even after you quit.", Settings.hasReminders, static on => Settings.hasReminders = on);
                if (AppConfig.IsAnybodyAt(AppConfig.SupportAddress))
                    Buttons("HELP", "Found a problem, or have an idea?", ("ANSWERS", () => page.Open(LegalPage.Answers)), ("SUPPORT", OnSupport),
                        ("FEEDBACK", () => WriteMail("An idea for Quorvale")));
                else Buttons("HELP", "What players ask most often.", ("ANSWERS", () => page.Open(LegalPage.Answers)));
                // Stars that nobody adds up are not asked for.
                if (Settings.isAnalytics) Buttons("STARS", "How many stars would you give the game?", ("RATE IT", Review));
                break;
            case SettingTabs.Controls:
                OlderWay("BAT WITH", OlderWays.Batting, OlderWays.BattingChoice, static index => OlderWays.BattingChoice = index);
                OlderWay("BOWL WITH", OlderWays.Bowling, OlderWays.BowlingChoice, static index => OlderWays.BowlingChoice = index);
                if (GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState)
                {
                    Buttons("PRACTICE", "Two free overs, to get used to your controls.", ("TRY THEM", Practise));
                    Buttons("COACH", "Learn batting and bowling from the first ball.", ("RULES", ShowRules), ("MEET COACH", MeetCoach));
                }
                Buttons("KEYS", "All keyboard and gamepad controls.", ("SHOW", keys.Open));
                Slider(tab, 4, "MARKER", "How fast it follows your mouse.");
                // Last, because they come and go with the way one bats: what lies under the hand stays there.
                if (OlderWays.BattingChoice == 0) BuildScope(tab);
                Switch("TIMING BAR", "Shows when to hit. Off: only while you're still learning.", Settings.keepsTimingBar,
                    static on => Settings.keepsTimingBar = on);
                break;
            case SettingTabs.Sound:
                _ = new SoundDesk(items, hasSongs: GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState);
                break;
            case SettingTabs.Social:
                Buttons("FILMS", "The best overs of the week.", ("WATCH", () => Visit(0)));
                Buttons("PICTURES", "Grounds, legends, and who made them.", ("LOOK", () => Visit(1)));
                Buttons("CHAT", "Other captains, and the people who make the game.", ("TALK", () => Visit(2)));
                break;
            case SettingTabs.Account:
                var name = UserSession.Instance.BoundName;
                Buttons(name == "" ? "CONNECT TO AN ACCOUNT" : $"CONNECTED TO {TextBlock.Escape(name.ToUpperInvariant())}",
                    name == "" ? $"A password opens your team {FromWhere}." : $"Your password opens your team {FromWhere}.",
                    ("LOG IN", AskForTeam),
                    (name == "" ? "CONNECT" : "CHANGE", ChoosePassword));
                // A server that nobody else reaches has nobody to bring a team to.
                if (!AppConfig.Servers.IsHere || AppConfig.Servers.HasOpenHouse)
                    Buttons("ANOTHER COMPUTER", "Move your team with a code, no password needed.",
                        ("TYPE CODE", AskForInvitation), ("GET CODE", ShowInvitation));
                Buttons("GIFT CODE", "Got a code? Its gift goes to your inbox.", ("ENTER", AskForGift));
                // Where the shop only gives, there is nothing to lock.
                if (ParentsNumber.IsSet) Buttons("PARENTS", "Gem packs and offers in the shop need your parents' number.", ("REMOVE", RemoveParents));
                else if (!AppConfig.Servers.IsHere)
                    Buttons("PARENTS", "Lock gem packs and offers in the shop with a secret number.", ("SET UP", AskForParents));
                Buttons("SMALL PRINT", "The rules, and what the game knows about you.", ("TERMS", () => page.Open(LegalPage.Terms)),
                    ("PRIVACY", () => page.Open(LegalPage.Privacy)));
                var figures = Line("STATISTICS",
                    $"Counts how the game is played. {(AppConfig.Servers.IsHere ? "Nothing leaves this computer." : "Only your server sees it.")}").Controls;
                // Only whoever runs a server reads its page.
                if (AppConfig.Servers.IsHere)
                    _ = new Button(figures, "LOOK", static () => Browser.OpenURL(AppConfig.Servers.Api + Routes.FiguresPage), Role.Secondary)
                    {
                        Size = new(230, 84), Style = Style.Label,
                    };
                _ = new Toggle(figures, Settings.isAnalytics, static on =>
                {
                    Settings.isAnalytics = on;
                    if (!on) Analytics.CustomAnalyticsService.Instance.Forget();
                }, "statistics");
                var wayBack = name == "" ? "Your team stays here until you come back." : "Your password opens your team again.";
                Buttons("LOG OUT", wayBack, ("LOG OUT", () => ask.Open("LOG OUT?", $"{wayBack} Your settings come back with it.", OnClickLogout, loses: true)));
                Buttons("DELETE ACCOUNT", "Your team and everything it has won will be lost for good.",
                    ("DELETE", () => UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DeletionAlert)));
                break;
        }
    }

    /// <summary>What is too much for this machine is there to be seen, and says so.</summary>
    private void Picture()
    {
        var (now, suits, best) = (Settings.qualityType, DeviceIdentification.Recommended, DeviceIdentification.Best);
        var row = Line("GRAPHICS", best < QualityType.Ultra && best > suits ? $"{suits} runs best here. Up to {best}."
            : $"{suits} suits this computer best.").Controls;
        foreach (var type in Enum.GetValues<QualityType>())
        {
            _ = new Button(row, type.ToString().ToUpperInvariant(), () =>
            {
                if (type > best) ShowToast(ToastIcon.Error, "THIS SETTING IS NOT SUPPORTED FOR THIS DEVICE");
                else if (type != now) AskForQuality(type);
            }, type == now ? Role.Secondary : type > best ? Role.Disabled : Role.Plain) { Size = new(176, 84), Style = Style.Label, Name = $"picture {type}" };
        }
        if (now != suits)
            _ = new Button(row, "RESET", () => AskForQuality(suits), Role.Plain) { Size = new(130, 70), Style = Style.Tag, Name = "picture reset" };
    }

    /// <summary>How one holds the sight on the ball, and hits.</summary>
    private void BuildScope(SettingTabs tab)
    {
        var isSwipe = Settings.controlSceme == 0;
        Choice(tab, 0, "STROKE", isSwipe ? "Hold the scope on the ball, and swipe when it arrives." : "Hold the scope on the ball, and let go when it arrives.",
            ["Swipe", "Release"], Settings.controlSceme, index =>
            {
                Settings.SetValue(0, tab, index);
                RefreshContent();
            });
        Slider(tab, 1, "AIM", "How fast it follows your mouse.");
        // Whoever releases to hit has only one way to hold it.
        if (isSwipe)
            Choice(tab, 3, "HANDS", "Scope and swipe change sides.", ["Normal", "Swapped"], Settings.invertControl, index => Settings.SetValue(3, tab, index));
        else Slider(tab, 2, "DIRECTION", "How fast arrow keys turn it.");
    }

    /// <summary>Today's controls, or those that somebody is used to from earlier days.</summary>
    private void OlderWay<T>(string title, IReadOnlyList<OlderWay<T>> ways, int chosen, Action<int> choose)
    {
        var row = new SettingItems(items, title, ways[chosen].Does, ways[chosen].Name).Controls;
        Turn("left", -1);
        // Nobody has to try them all to find the one that most play with.
        _ = new Label(row, ways[chosen].Name + (chosen == 0 ? "\n<size=70%>RECOMMENDED</size>" : ""), Style.Label)
        {
            Size = new(270, 84), Align = Align.Centre,
        };
        Turn("right", 1);

        void Turn(string sign, int by) => _ = new KeyButton(row, sign, () =>
        {
            choose((chosen + by + ways.Count) % ways.Count);
            RefreshContent();
        }, Role.Plain) { Name = $"{title} {sign}", Size = new(84, 84) };
    }

    private SettingItems Line(string title, string text) => new(items, title, text, Pins.GetValueOrDefault(title, "lock"));

    private void Switch(string title, string text, bool isOn, Action<bool> change) =>
        _ = new Toggle(Line(title, text).Controls, isOn, change, title.ToLowerInvariant());

    private void Choice(SettingTabs tab, int item, string title, string text, string[] names, int chosen, Action<int> choose)
    {
        var buttons = new Button[names.Length];
        var row = Line(title, text).Controls;
        for (var i = 0; i < names.Length; i++)
        {
            var index = i;
            buttons[i] = new Button(row, names[i].ToUpperInvariant(), () =>
            {
                if (index == chosen) return;
                chosen = index;
                Mark();
                choose(index);
            }) { Size = new(210, 84), Style = Style.Label, Name = $"{tab} {item} {names[i]}" };
        }
        Mark();

        void Mark()
        {
            for (var i = 0; i < buttons.Length; i++) buttons[i].Role = i == chosen ? Role.Secondary : Role.Plain;
        }
    }

    private void Slider(SettingTabs tab, int item, string title, string text)
    {
        var row = Line(title, text).Controls;
        var reset = new Button(row, "RESET", null, Role.Plain) { Size = new(150, 70), Style = Style.Tag };
        var value = new Label(row, "", Style.Label) { Size = new(80, 40) };
        Bind(tab, item, new Slider(row) { Size = new(460, 30), Name = $"{tab} {item}" }, value, reset);
    }

    /// <summary>Lets a knob set something between 0 and 100, with its number beside it and the way back to the usual one.</summary>
    internal static void Bind(SettingTabs tab, int item, Slider slider, Label value, Button reset, Action? changed = null)
    {
        (slider.Most, slider.Step, slider.Value) = (100, 1, Settings.GetValue<float>(item, tab));
        reset.Clicked += () => slider.Value = Settings.GetDefaultValue<float>(item, tab);
        slider.ValueChanged += Write;
        Tell(slider.Value);

        void Write(float now)
        {
            Settings.SetValue(item, tab, now);
            Tell(now);
            changed?.Invoke();
        }

        void Tell(float now)
        {
            value.Text = now.ToString("0.#", CultureInfo.InvariantCulture);
            // Nobody wonders about a key that lights up before he has touched anything.
            reset.IsEnabled = now != Settings.GetDefaultValue<float>(item, tab) && (tab != SettingTabs.Controls || now != SettingData.UsualSensitivity);
            // It keeps its room: the slider stays under the hand.
            reset.Glass = reset.IsEnabled ? 1 : 0;
        }
    }

    private void Buttons(string title, string text, params ReadOnlySpan<(string Name, Action Clicked)> buttons)
    {
        var row = Line(title, text).Controls;
        foreach (var (name, clicked) in buttons)
            new Button(row, name, clicked, name == "DELETE" ? Role.Danger : Role.Secondary) { Size = new(230, 84), Style = Style.Label };
    }
}
