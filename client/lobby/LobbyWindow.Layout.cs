using Quorvale.Engine;

namespace Quorvale;

public sealed partial class LobbyWindow
{
    private Widget defaultPanel = null!;
    private Button newcomer = null!, nextMusic = null!;
    private Bar loadingBar = null!;
    private readonly StarMark[] stars = new StarMark[2];
    private Column leftSidePanel = null!, rightSidePanel = null!;
    private Row squadPanel = null!;
    private Tile shop = null!, missions = null!, inventory = null!, squad = null!, eventMode = null!, firstReward = null!, room = null!, friends = null!, wheel = null!;
    private GiftTile daily = null!;
    private LeagueTile league = null!;

    protected override void Build()
    {
        var canvas = Theme.Current.Canvas;
        // Behind everything that can be touched: a swipe turns to whoever is new, and back.
        new Widget(Root, "air") { Place = Place.Fill() }.DragStopped += pointer => { if (isEntered) LookAtNewcomer(pointer.Position.X < pointer.Start.X); };
        for (var i = 0; i < stars.Length; i++)
        {
            var whose = i;
            stars[i] = new StarMark(Root, i == 0 ? "BEST BATTER" : "BEST BOWLER") { Place = Place.BottomLeft().About(0.5f, 0.5f), CatchesPointer = true };
            stars[i].Clicked += () => GenericToastMsg.Instance.ShowToast(ToastIcon.WildCard,
                $"{Legends.Get(starPlayers[whose]).mCharacterName.ToUpperInvariant()} WAS A STAR OF YOUR LAST MATCH");
            stars[i].SetActive(false);
        }
        // Over the nets, where nobody stands.
        var overHeads = new Row(Root) { Place = Place.TopLeft(canvas.Side + 182, 156) };
        nextMusic = new Button(overHeads, "{music} NEXT SONG", PlayNextBg, Role.Plain) { Size = new(250, 78), Style = Style.Tag, Name = "next music" };
        newcomer = new Button(overHeads, "", () => LookAtNewcomer(!isAtNewcomer), Role.Plain) { Size = new(310, 78), Style = Style.Tag, Name = "newcomer" };
        newcomer.SetActive(false);
        leftSidePanel = new Column(Root) { Place = Place.TopLeft(canvas.Side, 156), Gap = 24 };
        shop = new Tile(leftSidePanel, "shop", "SHOP", OnClickShopBtn);
        missions = new Tile(leftSidePanel, "missions", "MISSIONS", OnMissionsBtn);
        daily = new GiftTile(leftSidePanel, "DAILY", OnDailyRewardBtn);
        friends = new Tile(leftSidePanel, "friends", "FRIENDS", OnClickFriends);

        rightSidePanel = new Column(Root) { Place = Place.TopRight(canvas.Side, 156), Gap = 24 };
        firstReward = new Tile(rightSidePanel, "star", "LEGEND", DezadClickEvent);
        eventMode = new Tile(rightSidePanel, "event", "EVENT", OnClickEventModeBtn) { FlagRole = Role.Slate };
        league = new LeagueTile(rightSidePanel, "LEAGUE", OnClickLeaderboardBtn);
        league.Add<Explains>(about => (about.Arrow, about.Words) = (VanishingPopupItemTypes.ArrowRight, () => StandingInWords));
        room = new Tile(rightSidePanel, "ticket", "ROOM", OnClickCustomRoom) { FlagRole = Role.Slate };

        wheel = new Tile(rightSidePanel, "wheel", "FREE SPIN", static () => Doors.Open(UIController.UIWindowName.UISpinWheel)) { Name = "lucky wheel" };

        squadPanel = new Row(Root) { Place = Place.BottomRight(canvas.Side, canvas.Bottom) };
        squad = new Tile(squadPanel, "squad", "SQUAD", OnClickSquadBtn);
        inventory = new Tile(squadPanel, "shirt", "INVENTORY", OnClickInventoryBtn);

        foreach (var each in new[] { shop, missions, daily, friends, firstReward, eventMode, league, room, wheel }) each.IsQuiet = true;

        defaultPanel = new Room(Root);
        // As the start has left it: the player sees one way in, not two.
        new Cheer(defaultPanel, "QUORVALE") { Place = Place.Centre(0, 130) };
        loadingBar = new Bar(defaultPanel) { Place = WaitingRoom.Foot };
        loadingBar.Add<SeenLate>();
    }
}
