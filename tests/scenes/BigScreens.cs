/*
 * Builds three still screens from the game's own widgets to judge their look: the choice of a
 * tour, the end of a match and the lobby. Each Build makes a canvas and hangs widgets on it; a
 * widget joins the parent it is given first, which is why most results are not kept. Texts and
 * amounts are written in by hand and are not read from the player's data, so numbers that belong
 * together have to be changed together.
 */
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>The choice of a tour, as a measure for screens: everything on the grid, one yellow button.</summary>
public sealed class TourChoice : TestScene
{
    public override void Build()
    {
        var canvas = new Canvas("tours");
        new Room(canvas, Role.Mango);
        // The four tickets mirror each other around the card, at 671 and 985 from the middle.
        // Outer and inner ones differ in height but share a centre line: 258 + 470 / 2 and 228 +
        // 530 / 2 are both 493.
        new TourTicket(canvas, "PRACTICE", "missions", Role.Slate) { Place = Place.Top(258, 290, 470, -985) };
        new TourTicket(canvas, "TOUR 1", "tour1", Role.Leaf) { Place = Place.Top(228, 290, 530, -671), Flag = "COMPLETE" };
        new TourTicket(canvas, "TOUR 3", "tour3", Role.Sky) { Place = Place.Top(228, 290, 530, 671), Locked = "1,500 {cup}" };
        new TourTicket(canvas, "TOUR 4", "tour4", Role.Violet) { Place = Place.Top(258, 290, 470, 985), Locked = "2,200 {cup}" };

        // The card spans 500 to each side of the middle, and the inner tickets begin at 671 - 145
        // = 526. A wider card needs the tickets moved outwards.
        var card = new Panel(canvas) { Place = Place.Top(156, 1000, 668), Seam = false };
        var poster = new TourPoster(card, "TOUR 2", "tour2", Role.Mango) { Ground = "Outdoor_Sharjah", Place = Place.TopLeft(18, 18) };
        new PhotoCard(poster, "ground_Outdoor_Sharjah", "SHARJAH") { Place = Place.BottomLeft(16, 16) };
        new PhotoCard(poster, "ground_Indoor_Dubai", "DUBAI") { Place = Place.BottomRight(16, 16) };
        var facts = new Widget(card, "facts") { Place = Place.Fill(444, 34, 32, 34) };
        new Label(facts, "PRIZE", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(0, -4) };
        new Label(facts, "{coin} 1,000", Style.Hero) { Place = Place.TopLeft(0, 28), TextSize = 68 };
        new DeltaMark(facts, "+15 {cup}", true) { Place = Place.TopRight(0, 14) };
        new DeltaMark(facts, "-10 {cup}", false) { Place = Place.TopRight(0, 70) };
        new SeamLine(facts) { Place = Place.AlongTop(8, 134) };
        new Label(facts, "TOUR 2 COMPLETION REWARDS", Style.Strong, Colour.Quiet) { Place = Place.TopLeft(0, 154), TextSize = 24 };
        // The rows below are stacked by hand: rewards from 192 to 304, the bar from 318 to 362,
        // the pitches from 378 to 448. Whoever makes one taller has to move those under it.
        var rewards = new Row(facts) { Place = Place.AlongTop(112, 192), Across = Lean.Stretch };
        // Equal base widths and an equal Grow divide the row evenly; the height is left at 0
        // because the row stretches its children.
        foreach (var (pin, text) in new[] { ("coin", "2,000"), ("bag-legend", "LEGEND"), ("crest", "BADGE") })
            new RewardTile(rewards, pin, text) { Size = new(1, 0), Grow = 1 };
        // The fraction and the text are separate, so both must say the same: 45 / 120 fills 0.375
        // of the bar. Without the f the division would be one of integers and give 0.
        new Bar(facts, 45f / 120, Role.Own, "45/120 {cup}") { Place = Place.AlongTop(44, 318) };
        var pitches = new Row(facts) { Place = Place.AlongTop(70, 378), Across = Lean.Stretch };
        // The shares are plain text and add up to 100% only because they are written so.
        foreach (var (name, share) in new[] { ("Batting Pitch", "40%"), ("Fast Pitch", "35%"), ("Spin Pitch", "25%") })
        {
            var pitch = new Column(pitches) { Size = new(1, 0), Grow = 1, Gap = 0 };
            new Label(pitch, name, Style.Note, Colour.Quiet) { TextSize = 22 };
            new Label(pitch, share);
        }
        new Button(facts, "PLAY  {coin} 500", role: Role.Primary) { Place = Place.AlongBottom(124, -8), Style = Style.Title };
        new KeyButton(card, "i", role: Role.Secondary) { Place = Place.TopRight(-30, -30) };

        var strip = new TopStrip(canvas);
        // Back and the currency plates get empty actions: they are there to be seen, and pressing
        // them leads nowhere.
        strip.AddBack(() => { });
        strip.AddProfile("COVER KINGS");
        strip.AddTrophies(1245, "ROOKIE II");
        strip.AddAcademy(7, 340, 500);
        strip.AddCurrency("coin", 12450, () => { });
        strip.AddCurrency("gem", 380, () => { });

        // Starts at 872, 48 below the card, which ends at 156 + 668 = 824, and has the same width.
        var shelf = new Panel(canvas, PanelKind.Float) { Place = Place.Top(872, 1000, 168), Radius = Theme.Current.Radius.L };
        new Label(shelf, "BATTING", Style.Tag, Colour.White) { Place = Place.Left(40) };
        // The bowling half repeats the batting half 500 further right: label 40 and 540, tiles 180
        // and 680, 332 and 832.
        new Label(shelf, "BOWLING", Style.Tag, Colour.White) { Place = Place.Left(540) };
        new BoosterTile(shelf, "powerplay", 3) { Place = Place.Left(180), IsChosen = true };
        // A count of 0 shows the tile of a booster that has run out, beside a chosen one and plain
        // ones.
        new BoosterTile(shelf, "bonus", 0) { Place = Place.Left(332) };
        new BoosterTile(shelf, "noball", 2) { Place = Place.Left(680) };
        new BoosterTile(shelf, "fog", 1) { Place = Place.Left(832) };
    }
}

/// <summary>The end of a match.</summary>
public sealed class MatchWon : TestScene
{
    public override void Build()
    {
        var canvas = new Canvas("won");
        new VersusRoom(canvas, 0.62f);
        new Confetti(canvas);
        new Cheer(canvas, "YOU WIN!") { Place = Place.Top(42, x: -355) }.Jump();
        // The cheer, this pad and the winner's score share the axis x = -355, so they have to be
        // moved together.
        var pad = new Panel(canvas) { Place = Place.Top(676, 880, 214, -355) };
        var gains = new Row(pad) { Place = Place.Bottom(28), Gap = 24 };
        // Three tiles of 256 and two gaps of 24 take 816 of the pad's 880. The 1,260 cups are the
        // 1,245 of the other two screens and the 15 won.
        new GainTile(gains, "cup", "1,260", "+15") { Size = new(256, 118) };
        new GainTile(gains, "coin", "1,000") { Size = new(256, 118) };
        new GainTile(gains, "bag-legend", "WINNING\nKIT") { Size = new(256, 118) };
        (new SideScore(canvas, true) { Place = Place.Top(628, x: -355), Team = "COVER KINGS", Score = "52/2" }).Overs = "1.4 OVERS";
        (new SideScore(canvas, false) { Place = Place.Top(628, x: 547), Team = "RED ROVERS", Score = "51/4" }).Overs = "2 OVERS";
        // The loser's loss mirrors the +15 on the pad and stands on his side of the screen.
        new DeltaMark(canvas, "-15 {cup}", false) { Place = Place.Top(732, 170, 50, 712) };
        new Button(canvas, "SCOREBOARD", role: Role.Plain) { Place = Place.BottomLeft(48, 40, 320), Style = Style.Label };
        var right = new Row(canvas) { Place = Place.BottomRight(48, 40) };
        new Button(right, "EXIT TO LOBBY", role: Role.Plain) { Style = Style.Label, Note = "{clock} 47" };
        new Button(right, "REMATCH {coin} 500", role: Role.Primary) { Size = new(440, 0) };
        // 13,450 is the 12,450 of the other screens with the 1,000 coins from the tile added.
        new CurrencyPlate(canvas, "coin", 13450) { Place = Place.TopRight(48, 32) };
    }
}

/// <summary>The entries of the lobby before its legends: columns at the sides, possessions in the lower corners, one yellow button.</summary>
public sealed class LobbyLook : TestScene
{
    public override void Build()
    {
        // Another scene supplies the legends in the background. It has to be built first, since
        // the next step removes part of what it made.
        new LineUp().Build();
        // The portraits of that scene would lie under the lobby, so the parent of each camera view
        // goes. ToArray takes a copy first, because destroying objects changes the collection that
        // is being walked through.
        foreach (var portrait in Game.All<CameraView>().ToArray()) portrait.Parent!.Destroy();
        var canvas = new Canvas("lobby", 1);
        var theme = Theme.Current;
        new StarMark(canvas, "BEST BATTER") { Place = Place.Top(88) };
        var strip = new TopStrip(canvas);
        strip.AddProfile("COVER KINGS");
        strip.AddTrophies(1245, "ROOKIE II");
        strip.AddAcademy(7, 340, 500);
        strip.AddCurrency("coin", 12450, () => { });
        strip.AddCurrency("gem", 380, () => { });
        strip.AddKey("mail", () => { });
        strip.AddKey("menu", () => { });

        // Both side columns begin at 156, below the strip, and take side margin and gap from the
        // theme, so a change there moves them alike.
        var west = new Column(canvas) { Place = Place.TopLeft(theme.Canvas.Side, 156), Gap = theme.Space.M };
        new Tile(west, "shop", "SHOP") { Flag = "OPEN NOW" };
        new Tile(west, "missions", "MISSIONS") { News = "3" };
        new Tile(west, "gift", "DAILY") { Flag = "CLAIM" };
        new Tile(west, "friends", "FRIENDS") { News = "2" };
        var east = new Column(canvas) { Place = Place.TopRight(theme.Canvas.Side, 156), Gap = theme.Space.M };
        new Tile(east, "event", "EVENT");
        new Tile(east, "podium", "LEAGUE");
        new Tile(east, "key", "ROOM");
        // A row inside the column puts two small keys side by side in the place of one tile.
        var small = new Row(east);
        new KeyButton(small, "music") { Size = new(67, 71) };
        new KeyButton(small, "photo") { Size = new(67, 71) };

        var kits = new Row(canvas) { Place = Place.BottomLeft(theme.Canvas.Side, theme.Canvas.Bottom) };
        // The four tiles show a kit's states in turn: ready to open, running down, waiting with
        // its full time, and a slot with nothing set.
        new KitTile(kits) { Bag = "bag-legend", Text = "OPEN", IsReady = true };
        new KitTile(kits) { Bag = "bag", Text = "01:24:10", IsRunning = true };
        new KitTile(kits) { Bag = "bag-ace", Text = "8H" };
        new KitTile(kits);
        var squad = new Row(canvas) { Place = Place.BottomRight(theme.Canvas.Side, theme.Canvas.Bottom) };
        new GearTile(squad, "bat", Role.Epic, "2D 04H");
        new GearTile(squad, "ball", Role.Rare, "18:40:05");
        new Tile(squad, "squad", "SQUAD") { Flag = "NEW LEGEND" };
        new Tile(squad, "shirt", "INVENTORY") { News = "4" };
        new Button(canvas, "PLAY", role: Role.Primary) { Place = Place.Bottom(theme.Canvas.Bottom, 440, 174), Style = Style.Hero }.Add<Breathing>();
    }
}
