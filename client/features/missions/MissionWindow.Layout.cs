using Quorvale.Engine;

namespace Quorvale;

public sealed partial class MissionWindow
{
    private Row missions = null!;
    private RewardRoad road = null!;
    private Label points = null!;
    private TimerPlate timer = null!, trackTimer = null!;
    private GreatReward great = null!;
    private AnimateStars stars = null!;

    protected override void Build()
    {
        new Room(Root, Role.Leaf);
        var day = new Widget(Root, "day") { Place = Place.AlongTop(310, 118, 48, 48) };
        new Label(day, "MISSIONS OF THE DAY", Style.Title, Colour.White) { Place = Place.TopLeft(8, 0), Outline = 6, Drop = 5 };
        timer = new TimerPlate(day) { Place = Place.TopRight(8, 6) };
        missions = new Row(day) { Place = Place.AlongBottom(232), Gap = 26 };
        // On high screens the road stands in the middle of what is left.
        var track = new Widget(Root, "track") { Place = new(new(0, 0), new(1, 1), new(0.5f), new(0, -214), new(0, -428)) };
        var page = new Widget(track, "page") { Place = new(new(0, 0.5f), new(1, 0.5f), new(0.5f), default, new(0, 640)) };
        points = new Label(page, "", Style.Title, Colour.White) { Place = Place.TopLeft(56, 10), Outline = 6, Drop = 5 };
        trackTimer = new TimerPlate(page) { Place = Place.TopRight(56, 16) };
        road = new RewardRoad(page, "star", number => _ = ClaimMilestone(number), Explain) { Place = Place.AlongBottom(RewardRoad.High) };
        road.Scrolled += ShowGreat;
        great = new GreatReward(page, () => road.ScrollTo(greatAt)) { Place = Place.Top(0, 500, 84, 60) };
        great.SetActive(false);
        stars = new Widget(Root, "flying stars") { Place = Place.Fill() }.Add<AnimateStars>(static flight => flight.maxCoins = 10);
    }
}
