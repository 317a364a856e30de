/*
 * Holds what the pages of the settings have in common: a page writes its Build as a list of calls,
 * and each call adds a line to the window's column. Line puts two neighbours into one pair, so the
 * order of calls decides both what comes first and what stands side by side. Switch, Slider and
 * Buttons start with a line and put their controls into it, while Choose and Add fill a row that
 * the caller already has. Sliders are tied to their setting by Bind, which reads, writes and
 * resets it by tab and item number.
 */
using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A page of the settings: what stands on it from top to bottom, and what its buttons do.</summary>
public abstract class SettingsPage(SettingWindowV2 window)
{
    /// <summary>By its pin one finds a line again.</summary>
    private static readonly Dictionary<string, string> Pins = new()
    {
        ["FULL SCREEN"] = "globe", ["SCREEN SHAKE"] = "vibrate", ["SKIP REPLAYS"] = "play", ["HIGHLIGHTS"] = "camera",
        ["DOWNLOADS"] = "download", ["REMINDERS"] = "bell", ["SAVED MATCHES"] = "photo", ["HELP"] = "info", ["WRITE TO US"] = "chat",
        ["PRACTICE"] = "target", ["COACH"] = "whistle", ["KEYS"] = "key", ["MARKER"] = "missions",
        ["STROKE"] = "swing", ["AIM"] = "sight", ["HANDS"] = "hand", ["DIRECTION"] = "swap", ["TIMING BAR"] = "clock",
        ["FILMS"] = "play", ["PICTURES"] = "photo", ["CHAT"] = "chat",
        ["GIFT CODE"] = "gift", ["ANOTHER COMPUTER"] = "swap", ["TAKE IT ALONG"] = "key", ["PARENTS"] = "shield", ["SMALL PRINT"] = "book",
        ["STATISTICS"] = "rank", ["LOG OUT"] = "exit", ["DELETE ACCOUNT"] = "bin",
    };

    protected static SettingData Settings => SettingData.Instance;
    protected static bool IsInLobby => GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState;

    protected SettingWindowV2 Window { get; } = window;
    protected Column Items => Window.Items;

    public abstract void Build();

    /// <summary>Beside the one before, where that stands alone.</summary>
    protected SettingItems Line(string title, string text)
    {
        // Just the last child counts. A first line opens a pair, a second joins it, and a third
        // finds two children there and opens another. Anything else in between, such as a card,
        // also starts a new pair. The count is checked first because [^1] throws on an empty list.
        var pair = Items.Children.Count > 0 && Items.Children[^1] is SettingPair { Children.Count: 1 } half ? half : new SettingPair(Items);
        // The pin is found by the exact title, so a renamed line needs its entry renamed too, or
        // it shows the lock.
        return new SettingItems(pair, title, text, Pins.GetValueOrDefault(title, "lock"));
    }

    protected void Switch(string title, string text, bool isOn, Action<bool> change) =>
        _ = new Toggle(Line(title, text).Controls, isOn, change, title.ToLowerInvariant());

    /// <summary>
    /// The parameter chosen lives on in the buttons' callbacks and is their shared memory of which
    /// one is marked. An index that fits no button, such as -1, marks none.
    /// </summary>
    protected static void Choose(Row row, SettingTabs tab, int item, string[] names, int chosen, Action<int> choose)
    {
        var buttons = new Button[names.Length];
        for (var i = 0; i < names.Length; i++)
        {
            // Each button needs its own copy: a for loop has one i for all rounds, and by the time
            // of a click it would equal names.Length.
            var index = i;
            buttons[i] = new Button(row, names[i].ToUpperInvariant(), () =>
            {
                if (index == chosen) return;
                chosen = index;
                // Marked before the caller is told, because choose may refresh the window these
                // buttons stand in.
                Mark();
                choose(index);
            }) { Size = new(148, 70), Style = Style.Tag, Name = $"{tab} {item} {names[i]}" };
        }
        Mark();

        void Mark()
        {
            for (var i = 0; i < buttons.Length; i++) buttons[i].Role = i == chosen ? Role.Secondary : Role.Plain;
        }
    }

    protected void Slider(SettingTabs tab, int item, string title, string text)
    {
        var line = Line(title, text);
        var reset = new Button(line.Controls, "RESET", null, Role.Plain) { Size = new(112, 50), Style = Style.Tag };
        var value = new Label(line.Controls, "", Style.Label) { Size = new(60, 46), Align = Align.Right };
        Bind(tab, item, line.AddSlider($"{tab} {item}"), value, reset);
    }

    /// <summary>Lets a knob set something between 0 and 100, with its number beside it and the way back to the usual one.</summary>
    internal static void Bind(SettingTabs tab, int item, Slider slider, Label value, Button reset, Action? changed = null)
    {
        (slider.Most, slider.Step, slider.Value) = (100, 1, Settings.GetValue<float>(item, tab));
        // Sets the slider and not the setting: saving and the new number come from ValueChanged,
        // the same way as when the knob is dragged.
        reset.Clicked += () => slider.Value = Settings.GetDefaultValue<float>(item, tab);
        // Joined after the first value is set, so that merely showing a setting does not write it
        // back. Tell is therefore called by hand once.
        slider.ValueChanged += Write;
        Tell(slider.Value);

        void Write(float now)
        {
            // Stored before changed is called, so whoever listens already reads the new value.
            Settings.SetValue(item, tab, now);
            Tell(now);
            changed?.Invoke();
        }

        void Tell(float now)
        {
            // One decimal at most, and a point in every language: 50 shows as "50", 47.5 as
            // "47.5".
            value.Text = now.ToString("0.#", CultureInfo.InvariantCulture);
            // Nobody wonders about a key that lights up before he has touched anything.
            reset.IsEnabled = now != Settings.GetDefaultValue<float>(item, tab) && (tab != SettingTabs.Controls || now != SettingData.UsualSensitivity);
            // It keeps its room: the slider stays under the hand.
            reset.Glass = reset.IsEnabled ? 1 : 0;
        }
    }

    protected void Buttons(string title, string text, params ReadOnlySpan<(string Name, Action Clicked)> buttons) =>
        Add(Line(title, text).Controls, buttons);

    protected static void Add(Row row, params ReadOnlySpan<(string Name, Action Clicked)> buttons)
    {
        // The name alone decides the colour: exactly "DELETE" is red, so another word for it would
        // look like any other button.
        foreach (var (name, clicked) in buttons)
            new Button(row, name, clicked, name == "DELETE" ? Role.Danger : Role.Secondary)
            {
                // As wide as the words and 38 more, but at least 140: words of 90 give 140, words
                // of 150 give 188.
                Size = new(MathF.Max(140, TextBlock.Lay(name, Style.Label).Width + 38), 72), Style = Style.Label,
            };
    }
}

/// <summary>Two settings side by side.</summary>
internal sealed class SettingPair : Row
{
    public SettingPair(SceneObject parent) : base(parent, "pair") => (Gap, Across) = (SettingItems.Gap, Lean.Stretch);
}
