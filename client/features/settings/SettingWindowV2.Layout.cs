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
            }) { Size = new(210, 74), Style = Style.Label, Name = $"{tab} {item} {names[i]}" };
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
            new Button(row, name, clicked, name == "DELETE" ? Role.Danger : Role.Secondary) { Size = new(230, 74), Style = Style.Label };
    }
}
