using Quorvale.Engine;

namespace Quorvale;

public sealed partial class TrophyRoadWindow
{
    private RewardRoad track = null!;
    private Label rank = null!, ahead = null!;
    private Image badge = null!;
    private Button claimAll = null!, toMe = null!;
    private StickyReward great = null!;

    protected override void Build()
    {
        new Room(Root, Role.Violet);
        var page = new Wide(Root).Page;
        var head = new Widget(page, "head") { Place = Place.AlongTop(250, 10, 48, 48) };
        badge = new Image(head) { Place = Place.Left(0, 230, 250), Whole = true };
        new Label(head, "TROPHY ROAD", Style.Hero, Colour.White) { Place = Place.TopLeft(260, 20), Outline = 7, Drop = 5 };
        rank = new Label(head, "", Style.Heading, Colour.Sun) { Place = Place.TopLeft(264, 124), Outline = 5 };
        ahead = new Label(head, "", Style.Strong, Colour.White) { Place = Place.TopLeft(264, 184), Outline = 4 };
        var ways = new Row(head) { Place = Place.TopRight(0, 4), Gap = 24, Across = Lean.Middle };
        toMe = new Button(ways, "BACK TO ME", () => track.ScrollTo(null), Role.Secondary) { Size = new(300, 90), Style = Style.Label, Name = "to me" };
        claimAll = new Button(ways, "CLAIM ALL", () => _ = ClaimAll(), Role.Gain) { Size = new(360, 110), Name = "claim all" };
        great = new StickyReward(head, "cup", () => track.ScrollTo(greatAt)) { Place = Place.TopRight(0, 138, 560, 92) };
        great.SetActive(false);
        track = new RewardRoad(page, "cup", number => _ = ClaimButtonClicked(Road.MilestoneList[number]), number => ShowInfo(Road.MilestoneList[number]))
        {
            Place = Place.AlongBottom(RewardRoad.High, 30),
        };
        track.Scrolled += LookAround;
    }

    /// <summary>A page from edge to edge. In a high window all of it is larger.</summary>
    private sealed class Wide : Widget
    {
        private const float UsualHeight = 1080, LargestScale = 1.25f;

        public Wide(SceneObject parent) : base(parent, "room for the page")
        {
            Place = Place.Fill();
            Page = new Widget(this, "page");
        }

        public Widget Page { get; }

        protected override void Resized()
        {
            Page.Scale = Math.Clamp(Height / UsualHeight, 1, LargestScale);
            Page.Place = Place.Centre(0, -52, Width / Page.Scale, 880);
        }
    }
}
