using Quorvale.Engine;

namespace Quorvale;

public sealed partial class UIProfile
{
    // What the strip and the tabs take; below them stands the page, in the middle of tall screens.
    private const float Head = 232;

    private TabStrip tabs = null!;
    private Widget[] pages = [];
    private EditCharacter bestFive = null!;
    private StarPlayerProfilePage starPlayers = null!;
    private LegendUIStarProfileTopLegend topLegends = null!;
    private Image badge = null!;
    private TextInput nameInput = null!;
    private Label id = null!;
    private Grid facts = null!;
    private Row badges = null!;

    protected override void Build()
    {
        var room = new Room(Root);
        tabs = new TabStrip(Root, OnTab, "YOUR SQUAD", "BEST FIVE", "STAR PLAYERS", "TOP LEGENDS") { Place = Place.TopLeft(Theme.Current.Canvas.Side, 132), TabWidth = 290 };
        var page = new Widget(Root, "page") { Place = new Place(new(0, 0.5f), new(1, 0.5f), new(0.5f), new(0, -Head / 2), new(0, 1080 - Head)) };
        pages = [BuildDetails(page), bestFive = new EditCharacter(page), starPlayers = new StarPlayerProfilePage(page), topLegends = new LegendUIStarProfileTopLegend(page, room)];
    }

    private Widget BuildDetails(SceneObject parent)
    {
        var page = new Widget(parent, "details") { Place = Place.Fill() };
        badge = new Image(page) { Place = Place.TopLeft(110, 50, 360, 400), Whole = true };
        var pad = new Panel(page) { Place = Place.TopRight(48, 10, 1290, 480) };
        new Label(pad, "THE NAME OF YOUR SQUAD", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(48, 34) };
        nameInput = new TextInput(pad, "Squad name", mostLetters: 20) { Place = Place.TopLeft(44, 70, 640) };
        new Button(pad, "SAVE", () => _ = Rename(), Role.Secondary) { Place = Place.TopLeft(710, 66, 200, 92), Style = Style.Label, Name = "save name" };
        id = new Label(pad, "", Style.Tag, Colour.Quiet) { Place = Place.TopRight(48, 34) };
        facts = new Grid(pad, 4) { Place = Place.Bottom(36), Cell = new(284, 124), Gap = new(20, 18) };
        new Label(page, "YOUR BADGE", Style.Heading, Colour.White) { Place = Place.TopLeft(56, 526), Outline = 5 };
        var scroll = new ScrollView(page, isVertical: false) { Place = Place.AlongTop(260, 560) };
        badges = new Row(scroll) { Gap = 22, Padding = new(48, 40, 48, 30) };
        return page;
    }
}
