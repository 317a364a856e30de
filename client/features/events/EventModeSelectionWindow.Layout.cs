using Quorvale.Engine;

namespace Quorvale;

public sealed partial class EventModeSelectionWindow
{
    private Room room = null!;
    private InfiniteSnapScrollSystem cards = null!;
    private Label name = null!, about = null!, forBest = null!, note = null!;
    private Column prizes = null!;
    private Row best = null!;
    private Widget details = null!;
    private BaseCharacterLoader hero = null!;
    private Button enter = null!, results = null!;
    private Icon sign = null!;
    private TopScorerInfoPanel info = null!;
    private EmptyNote noEvent = null!;
    private ComingSoonPopup soon = null!;

    protected override void Build()
    {
        room = new Room(Root, Role.Cherry);
        cards = new InfiniteSnapScrollSystem(Root, OnScrollCardSelected) { Place = Place.Top(124, 1690, 216) };
        cards.Context.Tell = NewsOf;

        var page = new Widget(Root, "page") { Place = LeaguePage.Middle };
        var pad = new Panel(page) { Place = Place.Fill(top: 226) };
        details = new Widget(pad, "details") { Place = Place.Fill(40, 34, 40, 40) };
        sign = new Icon(details, "event", 130) { Place = Place.TopLeft(0, -6) };
        name = new Label(details, "", Style.Title) { Place = Place.TopLeft(156, 4) };
        about = new Label(details, "", Style.Body, Colour.Quiet) { Place = Place.TopLeft(156, 68, 600, 60), Wrap = true, Align = Align.Left };
        new KeyButton(details, "i", () => info.ShowTopScorerDetails(EventKind.Of(Event.Of(chosen))), Role.Secondary) { Place = Place.TopLeft(776, 8), Name = "about event" };
        forBest = new Label(details, "", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(4, 160) };
        best = new Row(details) { Place = Place.TopLeft(0, 196), Gap = 16 };
        hero = new BaseCharacterLoader(details) { Place = Place.BottomLeft(436, -36, 484, 508) };
        enter = new Button(details, "", () => _ = EnterTopScorerEvent(), Role.Primary) { Style = Style.Title, Place = Place.BottomLeft(0, 0, 420, 124), Name = "enter event" };
        note = new Label(details, "", Style.Strong, Colour.Quiet) { Place = Place.BottomLeft(4, 140, 400, 80), Wrap = true, Align = Align.Left, Name = "event note" };
        results = new Button(details, "", ShowResults, Role.Gain) { Place = Place.BottomLeft(0, 0, 420, 124), Name = "event results" };
        var scroll = new ScrollView(details) { Place = Place.Fill(left: 920) };
        prizes = new Column(scroll) { Gap = 10, Across = Lean.Stretch };
        noEvent = new EmptyNote(pad, "event", "", "TO THE EVENT", () => cards.Select(EventTurn.Now));
        soon = new ComingSoonPopup(Root) { Place = Place.Top(330, 420, 96) };
        info = new TopScorerInfoPanel(Root);
    }
}
