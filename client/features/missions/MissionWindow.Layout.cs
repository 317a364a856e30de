using Quorvale.Engine;

namespace Quorvale;

public sealed partial class MissionWindow
{
    private Row missions = null!;
    private RewardRoad road = null!;
    private Label points = null!, more = null!;
    private TimerPlate timer = null!, trackTimer = null!;
    private StickyReward great = null!;
    private AnimateStars stars = null!;
    private Widget page = null!;
    private EmptyNote noAnswer = null!;

    protected override void Build()
    {
        new Room(Root, Role.Leaf);
        // On high screens all of it stands in the middle.
        page = new Widget(Root, "page") { Place = new(new(0, 0.5f), new(1, 0.5f), new(0.5f), new(0, -59), new(0, 962)) };
        var day = new Widget(page, "day") { Place = Place.AlongTop(336, 0, 48, 48) };
        new Label(day, "MISSIONS OF THE DAY", Style.Title, Colour.White) { Place = Place.TopLeft(8, 8), Outline = 6, Drop = 5 };
        more = new Label(day, "", Style.Label, Colour.White) { Place = Place.TopLeft(620, 30, 800, 40), Outline = 5, Align = Align.Left };
        timer = new TimerPlate(day) { Place = Place.TopRight(8, 14) };
        missions = new Row(day) { Place = Place.AlongBottom(250), Gap = 26 };
        var track = new Widget(page, "track") { Place = Place.AlongBottom(610, 2) };
        points = new Label(track, "", Style.Title, Colour.White) { Place = Place.TopLeft(56, 10), Outline = 6, Drop = 5 };
        trackTimer = new TimerPlate(track) { Place = Place.TopRight(56, 16) };
        road = new RewardRoad(track, "star", number => _ = ClaimMilestone(number), Explain) { Place = Place.AlongBottom(RewardRoad.High) };
        road.Scrolled += ShowGreat;
        great = new StickyReward(track, "star", () => road.ScrollTo(greatAt)) { Place = Place.Top(0, 500, 84, 60) };
        great.SetActive(false);
        noAnswer = new EmptyNote(Root, "star", "", "TRY AGAIN", () => _ = Ask(), isOnRoom: true) { Text = "" };
        stars = new Widget(Root, "flying stars") { Place = Place.Fill() }.Add<AnimateStars>(static flight => flight.maxCoins = 10);
    }
}
