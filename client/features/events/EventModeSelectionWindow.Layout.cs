using Quorvale.Engine;

namespace Quorvale;

public sealed partial class EventModeSelectionWindow
{
    private readonly List<EventsCard> cards = [];
    private Room room = null!;
    private Label name = null!, about = null!, hint = null!, nextOne = null!;
    private Column prizes = null!;
    private Widget details = null!;
    private Button enter = null!, results = null!;
    private Icon sign = null!;
    private TopScorerInfoPanel info = null!;

    protected override void Build()
    {
        room = new Room(Root, Role.Cherry);
        var page = new Widget(Root, "page") { Place = LeaguePage.Middle };
        var left = new Column(page) { Place = Place.Left(0, 580, 0, 0), Gap = 26 };
        foreach (var kind in EventKind.All) cards.Add(new EventsCard(left, kind, Choose));
        nextOne = new Label(left, "", Style.Strong, Colour.White) { Outline = 4, Size = new(560, 60), Wrap = true, Name = "next event" };

        var pad = new Panel(page) { Place = Place.Fill(left: 620) };
        details = new Widget(pad, "details") { Place = Place.Fill(40, 34, 40, 44) };
        sign = new Icon(details, "event", 150) { Place = Place.TopLeft(0, -6) };
        name = new Label(details, "", Style.Title) { Place = Place.TopLeft(176, 14) };
        about = new Label(details, "", Style.Body, Colour.Quiet) { Place = Place.TopLeft(176, 84, 800, 60), Wrap = true, Align = Align.Left };
        new KeyButton(details, "i", () => info.Open(chosen), Role.Secondary) { Place = Place.TopRight(0, 10), Name = "about event" };
        new SeamLine(details) { Place = Place.AlongTop(8, 164) };
        var scroll = new ScrollView(details) { Place = Place.Fill(0, 190, 0, 150) };
        prizes = new Column(scroll) { Gap = 10, Across = Lean.Stretch };
        enter = new Button(details, "", () => _ = Enter(), Role.Primary) { Style = Style.Title, Place = Place.BottomRight(0, 0, 460, 124), Name = "enter event" };
        results = new Button(details, "", ShowResults, Role.Gain) { Place = Place.BottomLeft(0, 8, 460, 108), Name = "event results" };
        hint = new Label(pad, "", Style.Heading, Colour.Quiet) { Place = Place.Centre(0, 0, 900), Wrap = true };
        info = new TopScorerInfoPanel(Root);
    }
}
