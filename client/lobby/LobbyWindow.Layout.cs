/*
 * Builds the lobby's widget tree once and keeps the parts which the rest of the window drives
 * later. Two side columns and a corner row hold the tiles, which are then gathered into one array
 * for UpdateTiles to walk. The loading room is built last; while it is active the window does not
 * count as ready, and HideLoading takes it away.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class LobbyWindow
{
    /// <summary>
    /// Set in Build, like the other widgets here; until then they are null despite their types.
    /// IsReady reads whether this one is active.
    /// </summary>
    private Widget defaultPanel = null!;
    private NewcomerKey newcomer = null!;
    private KeyButton nextMusic = null!;
    private Bar loadingBar = null!;
    private StarPlayers stars = null!;
    private Column leftSidePanel = null!, rightSidePanel = null!;
    private Row squadPanel = null!, overHeads = null!;
    private MissionsTile missions = null!;
    private DailyTile daily = null!;
    private FriendsTile friends = null!;
    private EventTile eventMode = null!;
    private LeagueTile league = null!;
    private WheelTile wheel = null!;
    private SquadTile squad = null!;

    /// <summary>
    /// In order of building: left column, right column, then corner row.
    /// </summary>
    private LobbyTile[] tiles = [];

    protected override void Build()
    {
        var canvas = Theme.Current.Canvas;
        // Behind everything that can be touched: a swipe turns to whoever is new, and back.
        new Widget(Root, "air") { Place = Place.Fill() }.DragStopped += pointer => { if (isEntered) newcomer.Look(pointer.Position.X < pointer.Start.X); };
        stars = new StarPlayers(Root);
        // Over the nets, where nobody stands.
        overHeads = new Row(Root) { Place = Place.TopLeft(canvas.Side + 182, 156) };
        // Stands outside the tile groups, so UpdateTiles shows or hides it by a rule of its own.
        nextMusic = new KeyButton(overHeads, "music", PlayNextBg, Role.Ink) { Name = "next music" };
        nextMusic.Add<Explains>(static says => says.Words = static () => "The next song");
        newcomer = new NewcomerKey(overHeads);
        leftSidePanel = new Column(Root) { Place = Place.TopLeft(canvas.Side, 156), Gap = 24 };
        _ = new ShopTile(leftSidePanel) { From = 2 };
        missions = new MissionsTile(leftSidePanel) { From = 1, Words = "Missions reward what you do in your matches" };
        daily = new DailyTile(leftSidePanel) { From = 2, Words = "A gift for every day" };
        friends = new FriendsTile(leftSidePanel) { Words = "Play with friends, also with those in your house" };

        rightSidePanel = new Column(Root) { Place = Place.TopRight(canvas.Side, 156), Gap = 24 };
        // Must exist before the event tile, which is handed it. A claim updates all tiles, not
        // just this one.
        var legend = new LegendTile(rightSidePanel) { From = 1 };
        legend.Claimed += UpdateTiles;
        eventMode = new EventTile(rightSidePanel, legend) { From = 4 };
        league = new LeagueTile(rightSidePanel) { From = 1 };
        _ = new RoomTile(rightSidePanel) { From = 4 };
        wheel = new WheelTile(rightSidePanel) { From = 2, Name = "lucky wheel" };

        squadPanel = new Row(Root) { Place = Place.BottomRight(canvas.Side, canvas.Bottom) };
        squad = new SquadTile(squadPanel);
        _ = new InventoryTile(squadPanel) { From = 3 };
        // The cast throws if anything but a LobbyTile is put directly into one of these three
        // groups.
        tiles = [.. new Widget[] { leftSidePanel, rightSidePanel, squadPanel }.SelectMany(static group => group.Children).Cast<LobbyTile>()];
        // True in both side columns, false for the squad and inventory tiles.
        foreach (var tile in tiles) tile.IsQuiet = tile.Parent != squadPanel;

        defaultPanel = new Room(Root);
        // As the start has left it: the player sees one way in, not two.
        new Cheer(defaultPanel, "QUORVALE") { Place = Place.Centre(0, 130) };
        loadingBar = new Bar(defaultPanel) { Place = WaitingRoom.Foot };
        loadingBar.Add<SeenLate>();
    }
}
