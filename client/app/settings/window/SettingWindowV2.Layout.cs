/*
 * Lays out the settings popup and the rows of whichever tab is shown. Build has to run first, as
 * it creates the column, the legal page and the question that the rows rely on. BuildItems then
 * picks the rows of one tab, and Choice, Slider and Buttons turn each into a line of controls.
 * Changes go to SettingData by tab and item number, which stores and applies them at once, so
 * there is no save step.
 */
using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class SettingWindowV2
{
    /// <summary>
    /// The strip shows its labels in this order, which is not that of the enum.
    /// </summary>
    private static readonly SettingTabs[] Tabs = [SettingTabs.Game, SettingTabs.Controls, SettingTabs.Sound, SettingTabs.Account];

    private TabStrip tabs = null!;
    private Column items = null!;
    private LegalPage page = null!;
    private Question ask = null!;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        var window = new Widget(Root, "settings") { Place = Place.Centre(0, -20, 1400, 780) };
        new Panel(window) { Place = Place.Fill() };
        tabs = new TabStrip(window, CategorySelect, [.. Tabs.Select(static tab => tab.ToString().ToUpperInvariant())]) { Place = Place.TopLeft(48, -80) };
        new KeyButton(window, "x", ClosePanel, Role.Danger) { Name = "close", Place = Place.TopRight(-30, -30) };
        items = new Column(window, "items") { Place = Place.Fill(48, 48, 48, 100), Gap = 20, Across = Lean.Stretch };
        new Label(window, $"VERSION: {AppConfig.Version}", Style.Note, Colour.Quiet) { Place = Place.BottomLeft(52, 36) };
        page = new LegalPage(Root);
        ask = new Question(Root);
    }

    /// <summary>
    /// Only adds rows, so the column must be empty before, or those of the earlier tab stay. The
    /// item numbers must match the cases in SettingData; Social and None give no rows.
    /// </summary>
    private void BuildItems(SettingTabs tab)
    {
        switch (tab)
        {
            case SettingTabs.Game:
                var recommended = DeviceIdentification.Recommended;
                // The button's index is cast straight to the quality, so the first three names
                // must have the values 0, 1 and 2.
                Choice(tab, 0, "PICTURE", $"{recommended} suits this computer.", [.. Enum.GetNames<QualityType>().Take(3)], (int)Settings.qualityType,
                    index => Settings.SetValue(0, tab, (QualityType)index));
                Buttons("HELP", "Something broken, or an idea?", ("SUPPORT", () => WriteMail("Help")), ("FEEDBACK", () => WriteMail("An idea for Quorvale")));
                Buttons("SMALL PRINT", "What we agreed on.", ("TERMS", () => page.Open(LegalPage.Terms)), ("PRIVACY", () => page.Open(LegalPage.Privacy)));
                break;
            case SettingTabs.Controls:
                Choice(tab, 0, "BATTING", "How a stroke begins.", ["Swipe", "Release"], Settings.controlSceme, index =>
                {
                    Settings.SetValue(0, tab, index);
                    // The HANDS row depends on the value just stored, so the rows are built anew
                    // after SetValue, not before.
                    RefreshContent();
                });
                Slider(tab, 1, "AIM", "How fast the sight follows your hand.");
                Slider(tab, 4, "BOWLING", "How fast the marker on the pitch follows.");
                // Whoever releases to hit has only one way to hold it.
                if (Settings.controlSceme != 1) Choice(tab, 3, "HANDS", "Sight and swipe change places.", ["Normal", "Swapped"], Settings.invertControl, index => Settings.SetValue(3, tab, index));
                break;
            case SettingTabs.Sound:
                Slider(tab, 0, "MUSIC", "In the menus.");
                Slider(tab, 1, "GAME", "Bat, ball, crowd and buttons.");
                Slider(tab, 2, "COMMENTARY", "The man at the microphone.");
                break;
            case SettingTabs.Account:
                Buttons("PLAYER ID", UserSession.Instance.PlayerVID, ("COPY", CopyAction));
                Buttons("LOG OUT", "Your team waits for you here.", ("LOG OUT", () => ask.Open("LOG OUT?", "The game begins anew, and your settings with it.", OnClickLogout)));
                Buttons("DELETE ACCOUNT", "Your team and all that it won are gone for good.",
                    ("DELETE", () => UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DeletionAlert)));
                break;
        }
    }

    private SettingRow Line(string title, string text) => new(items, title, text);

    /// <summary>
    /// The parameter chosen lives on in the click handlers as the current choice of this row; an
    /// index outside the names marks no button.
    /// </summary>
    private void Choice(SettingTabs tab, int item, string title, string text, string[] names, int chosen, Action<int> choose)
    {
        var buttons = new Button[names.Length];
        var row = Line(title, text).Controls;
        for (var i = 0; i < names.Length; i++)
        {
            // All handlers would share the loop's i and see names.Length after it; each needs its
            // own copy.
            var index = i;
            buttons[i] = new Button(row, names[i].ToUpperInvariant(), () =>
            {
                if (index == chosen) return;
                chosen = index;
                // Marked before choose runs, since that may rebuild the rows, as BATTING does.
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

    /// <summary>
    /// Fits only settings held as float: GetValue unboxes, so an int such as item 3 of Controls
    /// would throw.
    /// </summary>
    private void Slider(SettingTabs tab, int item, string title, string text)
    {
        var row = Line(title, text).Controls;
        var value = new Label(row, "", Style.Label) { Size = new(80, 40) };
        var slider = new Slider(row) { Most = 100, Step = 1, Value = Settings.GetValue<float>(item, tab), Size = new(460, 30), Name = $"{tab} {item}" };
        // Only moves the slider; storing the value and showing it are left to ValueChanged.
        new Button(row, "RESET", () => slider.Value = Settings.GetDefaultValue<float>(item, tab), Role.Plain) { Size = new(150, 70), Style = Style.Tag };
        // Subscribed after the first value is set, so that opening a tab stores nothing; hence the
        // separate Tell below.
        slider.ValueChanged += Write;
        Tell(slider.Value);

        void Write(float now)
        {
            Settings.SetValue(item, tab, now);
            Tell(now);
        }

        // At most one decimal, with a point in every language: 62.5 gives "62.5", 50 gives "50".
        void Tell(float now) => value.Text = now.ToString("0.#", CultureInfo.InvariantCulture);
    }

    private void Buttons(string title, string text, params ReadOnlySpan<(string Name, Action Clicked)> buttons)
    {
        var row = Line(title, text).Controls;
        // The danger look hangs on the exact label "DELETE", so renaming that button loses it.
        foreach (var (name, clicked) in buttons) new Button(row, name, clicked, name == "DELETE" ? Role.Danger : Role.Secondary) { Size = new(230, 84), Style = Style.Label };
    }
}
