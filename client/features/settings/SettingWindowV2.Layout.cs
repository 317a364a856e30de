/*
 * Puts up the fixed frame of the settings once: tab strip, scrolled column, foot line and the two
 * overlays. Texts and visibility that depend on the player or on a match are filled in later by
 * OnPropertiesSet. RefreshContent then empties and refills Items whenever a page is built.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class SettingWindowV2
{
    /// <summary>
    /// The strip shows this order, and CategorySelect turns its index back through the same array,
    /// so both follow a change here. During a match Controls is looked up, now at index 1.
    /// </summary>
    private static readonly SettingTabs[] Tabs = [SettingTabs.Game, SettingTabs.Controls, SettingTabs.Sound, SettingTabs.Social, SettingTabs.Account];

    private TabStrip tabs = null!;
    private Widget window = null!;
    private ScrollView scroll = null!;
    private Label playerId = null!;
    private Button leave = null!;
    private Dictionary<SettingTabs, SettingsPage> pages = [];

    /// <summary>The lines of the page that is open.</summary>
    public Column Items { get; private set; } = null!;
    public LegalPage Legal { get; private set; } = null!;
    public Question Ask { get; private set; } = null!;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        window = new PopupFrame(Root, "", 1400, 956, LeaveSettings) { Place = Place.Centre(0, -42, 1400, 956) };
        tabs = new TabStrip(window, CategorySelect, [.. Tabs.Select(static tab => tab.ToString().ToUpperInvariant())]) { Place = Place.TopLeft(48, -80) };
        scroll = new ScrollView(window, name: "rows") { Place = Place.Fill(48, 48, 48, 116) };
        tabs.Pages = [scroll];
        Items = new Column(scroll, "items") { Gap = SettingItems.Gap, Across = Lean.Stretch };
        new Label(window, $"VERSION: {AppConfig.Version}", Style.Note, Colour.Quiet) { Place = Place.BottomLeft(52, 54) };
        var own = new Row(window) { Place = Place.BottomRight(52, 37), Gap = 16 };
        playerId = new Label(own, "", Style.Note, Colour.Quiet);
        new Button(own, "COPY", CopyAction, Role.Plain) { Size = new(130, 60), Style = Style.Tag };
        leave = new Button(window, "LEAVE GAME", () => Doors.AskToLeave(Root), Role.Plain) { Place = Place.Bottom(34, 260, 66), Style = Style.Tag };
        (Legal, Ask) = (new LegalPage(Root), new Question(Root));
        // RefreshContent looks a page up by its tab without a fallback, so each entry of Tabs
        // needs one here or choosing it throws.
        pages = new()
        {
            [SettingTabs.Game] = new GamePage(this), [SettingTabs.Controls] = new ControlsPage(this), [SettingTabs.Sound] = new SoundPage(this),
            [SettingTabs.Social] = new SocialPage(this), [SettingTabs.Account] = new AccountPage(this),
        };
    }
}
