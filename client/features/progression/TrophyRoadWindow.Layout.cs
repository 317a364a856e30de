using Quorvale.Engine;

namespace Quorvale;

public sealed partial class TrophyRoadWindow
{
    private const float Head = 196, MostHigh = 920;

    private RewardRoad track = null!;
    private Label rank = null!;
    private Image badge = null!;
    private Button claimAll = null!, toMe = null!;
    private StickyReward great = null!;

    protected override void Build()
    {
        new Room(Root, Role.Violet);
        var page = new RoomyPage(Root, MostHigh).Page;
        var head = new Widget(page, "head") { Place = Place.AlongTop(Head, 0, 48, 48) };
        badge = new Image(head) { Place = Place.Left(0, 180, 186), Whole = true };
        new Label(head, "TROPHY ROAD", Style.Hero, Colour.White) { Place = Place.TopLeft(208, 8), Outline = 7, Drop = 5 };
        rank = new Label(head, "", Style.Heading, Colour.Sun) { Place = Place.TopLeft(212, 114), Outline = 5 };
        great = new StickyReward(head, "cup", () => track.ScrollTo(greatAt)) { Place = Place.Right(0, 430, 150) };
        great.SetActive(false);
        var ways = new Row(head) { Place = Place.Right(462), Gap = 20, Across = Lean.Middle };
        toMe = new Button(ways, "BACK TO ME", () => track.ScrollTo(null), Role.Secondary) { Size = new(220, 84), Style = Style.Tag, Name = "to me" };
        claimAll = new Button(ways, "CLAIM ALL", () => _ = ClaimAll(), Role.Gain) { Size = new(300, 110), Name = "claim all" };
        track = new RewardRoad(page, "cup", number => _ = ClaimButtonClicked(Road.MilestoneList[number]), number => ShowInfo(Road.MilestoneList[number]))
        {
            Place = Place.Fill(0, Head),
        };
        track.Scrolled += LookAround;
    }
}
