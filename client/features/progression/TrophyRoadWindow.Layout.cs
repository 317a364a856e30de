/*
 * Builds the widgets of the trophy road window and keeps in fields those that the rest of the
 * class fills later. The head holds badge, title, rank, the card for a great reward and the
 * claim-all button, and the track takes the page below it. UpdateScreen, LookAround and ShowGreat
 * write to these fields, so Build must have run before them.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class TrophyRoadWindow
{
    private const float Head = 196, MostHigh = 920, Ways = 780;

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
        new Label(head, "TROPHY ROAD", Style.Hero, Colour.White)
        {
            Place = Place.AlongTop(100, 8, 208, Ways), Align = Align.Left, Outline = 7, Drop = 5,
        };
        rank = new Label(head, "", Style.Heading, Colour.Sun) { Place = Place.AlongTop(50, 114, 212, Ways), Align = Align.Left, Outline = 5 };
        // The lambda reads greatAt at the press, so the card leads to the station that ShowGreat
        // chose last.
        great = new StickyReward(head, "cup", () => track.ScrollTo(greatAt)) { Place = Place.Right(0, 430, 150) };
        great.SetActive(false);
        claimAll = new Button(head, "CLAIM ALL", () => _ = ClaimAll(), Role.Gain) { Place = Place.Right(454, 300, 110), Name = "claim all" };
        track = new RewardRoad(page, "cup", number => _ = ClaimButtonClicked(Road.MilestoneList[number]), number => ShowInfo(Road.MilestoneList[number]))
        {
            Place = Place.Fill(0, Head),
        };
        track.Scrolled += LookAround;
        toMe = new Button(page, "BACK TO ME", () => track.ScrollTo(null), Role.Secondary) { Style = Style.Tag, Name = "to me" };
    }
}
