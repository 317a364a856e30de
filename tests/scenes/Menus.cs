/*
 * Shows a window filled with samples of menu parts, and a second window that opens over it.
 * Menus.Build registers both under names, sets up the frame and opens the first;
 * MenuPartsWindow.Build fills that window's Root. Its PLAY button opens the second window, which
 * can hand a new team name back to the strip at the top.
 */
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>The parts that menus are made of, and a popup over them.</summary>
public sealed class Menus : TestScene
{
    /// <summary>
    /// Holds the frame only once Build has run.
    /// </summary>
    public UIFrame Frame { get; private set; } = null!;

    public override void Build()
    {
        // These names are the keys that OpenWindow is given, below and in the PLAY button, so a
        // name must be changed in both places. Registering comes before the first window is
        // opened.
        Game.Service<ScreenTemplates>().Register<MenuPartsWindow>("MenuParts");
        Game.Service<ScreenTemplates>().Register<SquadNameWindow>("SquadName");
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        Frame = UIFrame.Instance!;
        Frame.OpenWindow("MenuParts");
    }
}

public sealed class MenuPartsWindow : AWindowController
{
    protected override void Build()
    {
        new Panel(Root, PanelKind.Dim) { Role = Role.Sky, Place = Place.Fill(), Seam = false, Radius = 0 };
        var strip = new TopStrip(Root);
        strip.AddBack(UI_Close);
        var team = strip.AddProfile("COVER KINGS");
        strip.AddTrophies(1245, "ROOKIE II");
        strip.AddAcademy(7, 340, 500);
        var coins = strip.AddCurrency("coin", 12450, () => { });
        // The goal is worked out at the click, from the amount held then: 12,450 runs to 12,950.
        // The line counts on this plate having a Plus and would throw without one.
        coins.Plus!.Clicked += () => coins.RunTo(coins.Amount + 500);
        strip.AddCurrency("gem", 380, () => { });
        strip.AddKey("menu", () => { });

        var west = new Column(Root) { Place = Place.TopLeft(48, 156), Gap = 24 };
        new Tile(west, "shop", "SHOP") { Flag = "OPEN NOW" };
        new Tile(west, "missions", "MISSIONS") { News = "3" };
        new Tile(west, "gift", "DAILY") { Flag = "CLAIM" };
        new Tile(west, "friends", "FRIENDS") { News = "2", IsEnabled = false };
        var kits = new Row(Root) { Place = Place.BottomLeft(48, 40) };
        // The four kits show four states: ready to open, running with the time left, waiting with
        // its full length, and one with nothing set.
        new KitTile(kits) { Bag = "bag-legend", Text = "OPEN", IsReady = true };
        new KitTile(kits) { Bag = "bag", Text = "01:24:10", IsRunning = true };
        new KitTile(kits) { Bag = "bag-ace", Text = "8H" };
        new KitTile(kits);
        var gear = new Row(Root) { Place = Place.BottomRight(48, 40) };
        new GearTile(gear, "bat", Role.Epic, "2D 04H");
        new GearTile(gear, "ball", Role.Rare, "18:40:05") { IsChosen = true };
        new BoosterTile(gear, "powerplay", 3);
        new BoosterTile(gear, "fog", 0);

        var tabs = new TabStrip(Root, null, "FRIENDS", "LEAGUE", "WORLD") { Place = Place.TopRight(90, 156, 800) };
        tabs.SetNews(2, "1");
        var pad = new Panel(Root) { Place = Place.TopRight(48, 236, 900, 560), Seam = false };
        var rows = new Column(pad) { Place = Place.Fill(24, 24, 24, 32), Across = Lean.Stretch, Gap = 10 };
        new ListRow(rows, "1", "RED ROVERS", "2,310 {cup}");
        new ListRow(rows, "2", "COVER KINGS", "1,245 {cup}", isOwn: true);
        new ListRow(rows, "3", "LATE CUTTERS", "1,190 {cup}");
        var rewards = new Row(pad) { Place = Place.Bottom(36), Gap = 12 };
        new RewardTile(rewards, "coin", "2,000", Role.Epic);
        new RewardTile(rewards, "bag-legend", "LEGEND");
        new GainTile(rewards, "cup", "1,260", "+15");
        new TimerPlate(rewards, "04:12:09");
        // The team name is read at each click, not when the button is made, so the window starts
        // from the latest one. The callback writes the new name into the strip's profile.
        new Button(Root, "PLAY", () => UIFrame.Instance!.OpenWindow("SquadName", new SquadNameProperties(team.Team, name => team.Team = name)), Role.Primary)
        { Style = Style.Hero, Place = Place.Bottom(64, 400, 174, 24) };
    }
}
