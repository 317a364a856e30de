/*
 * Builds the window's widgets once and keeps those that change later in fields; the other half of
 * the class fills, moves and hides them. Above are the event cards, below them a pad with the
 * ground on the left and a board of prizes and buttons on the right. Texts begin empty because
 * they depend on the chosen card. The fields hold null until Build has run, so nothing may touch
 * them earlier.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class EventModeSelectionWindow
{
    private Room room = null!;
    private InfiniteSnapScrollSystem cards = null!;
    /// <summary>
    /// Width of the right-hand board. The ground keeps clear of it by this and a gap of 36, so 726
    /// in all.
    /// </summary>
    private const float Board = 690;

    private Label name = null!, forBest = null!, note = null!;
    private EventGround ground = null!;
    private EventSigns signs = null!;
    private TopScorerMatchInfo matches = null!;
    private ScrollView scroll = null!;
    private Column prizes = null!;
    private Widget details = null!;
    private BaseCharacterLoader hero = null!;
    private Button enter = null!, results = null!;
    private TopScorerInfoPanel info = null!;
    private EmptyNote noEvent = null!;
    private ComingEventPage coming = null!;
    private ComingSoonPopup soon = null!;

    protected override void Build()
    {
        room = new Room(Root, Role.Cherry);
        cards = new InfiniteSnapScrollSystem(Root, OnScrollCardSelected) { Place = Place.Top(124, 1690, 216) };
        cards.Context.Tell = NewsOf;

        var page = new Widget(Root, "page") { Place = LeaguePage.Middle };
        var pad = new Panel(page) { Place = Place.Fill(top: 226) };
        details = new Widget(pad, "details") { Place = Place.Fill(28, 28, 28, 32) };
        ground = new EventGround(details) { Place = Place.Fill(right: Board + 36) };
        name = new Label(ground, "", Style.Hero, Colour.White)
        {
            Place = Place.AlongTop(0, 16, 36, 124), Align = Align.Left, Outline = 7, Drop = 5, Name = "event name",
        };
        signs = new EventSigns(ground) { Place = Place.TopLeft(36, 128) };
        // The click reads chosen and info when it happens, so it explains the card then selected,
        // and info may be created further down.
        new KeyButton(ground, "i", () => info.ShowTopScorerDetails(EventKind.Of(Event.Of(chosen))), Role.Secondary)
        {
            Place = Place.TopRight(20, 20), Name = "about event",
        };
        // This size is the smallest; FillHeight scales it up in a higher window.
        hero = new BaseCharacterLoader(ground) { Place = Place.BottomRight(0, 0, 455, 478) };
        matches = new TopScorerMatchInfo(ground) { Place = Place.BottomLeft(36, 28) };

        var board = new Widget(details, "board") { Place = Place.AlongRight(Board) };
        forBest = new Label(board, "", Style.Heading) { Place = Place.TopLeft(4, 0) };
        note = new Label(board, "", Style.Strong, Colour.Quiet) { Place = Place.BottomLeft(4, 144, Board - 8, 32), Align = Align.Left, Name = "event note" };
        enter = new Button(board, "", () => _ = EnterTopScorerEvent(), Role.Primary)
        {
            Style = Style.Title, Place = Place.AlongBottom(124), Name = "enter event",
        };
        // Shares its place with the enter button. That works because the one is shown only for
        // EventTurn.Now and the other only for EventTurn.Last.
        results = new Button(board, "", ShowResults, Role.Gain) { Place = Place.AlongBottom(124), Name = "event results" };
        // Gets its place in SetAllDetailsForWindow, since its lower edge depends on whether a
        // button or a note stands below.
        scroll = new ScrollView(board);
        prizes = new Column(scroll) { Gap = 10, Across = Lean.Stretch };
        noEvent = new EmptyNote(pad, "event", "");
        // Leads to the event that runs, or else to the next one; the choice is made at the click.
        coming = new ComingEventPage(pad, () => cards.Select(Event.CurrentEvent != null ? EventTurn.Now : EventTurn.Next));
        soon = new ComingSoonPopup(Root) { Place = Place.Top(276, 420, 96) };
        info = new TopScorerInfoPanel(Root);
    }
}
