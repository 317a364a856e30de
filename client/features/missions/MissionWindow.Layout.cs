/*
 * Builds the widgets of the mission screen: the day block with its mission cards, a strip with
 * points and timer, and the road of rewards below. Labels start empty and the row without cards,
 * because Fill and its helpers supply them from the data. Presses and scrolling come back through
 * the callbacks given here.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class MissionWindow
{
    /// <summary>
    /// The road starts at Day + Between, right below the strip that starts at Day, so a higher card
    /// pushes both down.
    /// </summary>
    private const float Day = MissionUIDetail.High + 76, Between = 80, MostHigh = 1140;

    private Row missions = null!;
    private RewardRoad road = null!;
    private Label points = null!, more = null!;
    private TimerPlate timer = null!, trackTimer = null!;
    private StickyReward great = null!;
    private AnimateStars stars = null!;
    private RoomyPage page = null!;
    private EmptyNote noAnswer = null!;

    protected override void Build()
    {
        new Room(Root, Role.Leaf);
        page = new RoomyPage(Root, MostHigh);
        var day = new Widget(page.Page, "day") { Place = Place.AlongTop(Day, 0, 48, 48) };
        new Label(day, "MISSIONS OF THE DAY", Style.Title, Colour.White) { Place = Place.TopLeft(8, 0), Outline = 6, Drop = 5 };
        more = new Label(day, "", Style.Label, Colour.White) { Place = Place.AlongTop(40, 20, 620, 420), Outline = 5, Align = Align.Left };
        timer = new TimerPlate(day) { Place = Place.TopRight(8, 6) };
        missions = new Row(day) { Place = Place.AlongBottom(MissionUIDetail.High), Gap = 26 };
        var line = new Widget(page.Page, "line") { Place = Place.AlongTop(Between, Day, 48, 48) };
        points = new Label(line, "", Style.Heading, Colour.White) { Place = Place.Left(8, 560), Align = Align.Left, Outline = 6, Drop = 4 };
        trackTimer = new TimerPlate(line) { Place = Place.Right(8) };
        road = new RewardRoad(page.Page, "star", number => _ = ClaimMilestone(number), Explain) { Place = Place.Fill(0, Day + Between) };
        road.Scrolled += ShowGreat;
        // The lambda reads greatAt at the press, not now, so it scrolls to whatever ShowGreat
        // chose last.
        great = new StickyReward(line, "star", () => road.ScrollTo(greatAt)) { Place = Place.Centre(0, 0, 500, 76) };
        great.SetActive(false);
        noAnswer = new EmptyNote(Root, "star", "", "TRY AGAIN", () => _ = Ask(), isOnRoom: true) { Text = "" };
        stars = new Widget(Root, "flying stars") { Place = Place.Fill() }.Add<AnimateStars>(static flight => flight.maxCoins = 10);
    }
}
