/*
 * Builds the window shown after a match: badge, name, place, clock and rule in a column on the
 * left, the table on a pad to the right. The other half of the class fills these widgets and keeps
 * page and button hidden until it has something to show.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class LeagueLastMatchRanking
{
    /// <summary>
    /// Build sets these fields, not a constructor, so nothing may use them before it has run.
    /// </summary>
    private Room room = null!;
    private Widget rankingPanelObj = null!;
    private LeagueLogoController logo = null!;
    private Label leagueName = null!, rule = null!;
    private LeagueTable table = null!;
    private Button tapToContinue = null!;

    protected override void Build()
    {
        room = new Room(Root, Role.Mint);
        // A click on the room leaves just as the button does, even before the button has appeared;
        // isLeaving lets only the first one through.
        room.Clicked += OnTapToContinueButtonClicked;
        rankingPanelObj = new Widget(Root, "page") { Place = LeaguePage.WithoutStrip };
        var left = new Column(rankingPanelObj) { Place = Place.Left(0, LeaguePage.Side, 0, 80), Gap = 18 };
        logo = new LeagueLogoController(left, 300);
        leagueName = new Label(left, "", Style.Title, Colour.White) { Outline = 6, Drop = 5, Size = new(LeaguePage.Side, 66) };
        var place = new Label(left, "", Style.Title, Colour.Sun) { Outline = 6, Drop = 5, Size = new(LeaguePage.Side, 66) };
        new LeagueClock(left);
        rule = new Label(left, "", Style.Strong, Colour.White) { Wrap = true, Outline = 4, Size = new(LeaguePage.Side - 40, 116) };
        // Half of what a width of 384 leaves free goes to the left, which centres the button under
        // the column.
        tapToContinue = new Button(rankingPanelObj, "CONTINUE", OnTapToContinueButtonClicked, Role.Primary)
        {
            Place = Place.BottomLeft((LeaguePage.Side - 384) / 2, 0),
        };
        var pad = new Panel(rankingPanelObj) { Place = Place.Fill(left: LeaguePage.Side + 40), Seam = false };
        table = new LeagueTable(pad) { Place = Place.Fill(28) };
        // Nothing else writes this label, so it stays empty until the table raises Passed.
        table.Passed += rank => place.Text = $"YOUR PLACE: {rank}";
    }
}
