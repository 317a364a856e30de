/*
 * Builds the window's controls and fills the strip of ball cards. Build ties tabs and buttons to
 * the handlers ChooseSide, Choose, Save and Watch, and keeps in fields the controls whose look
 * depends on the choice of balls. Lay is called by Show on each new choice and swaps the old cards
 * for new ones. The fields hold nothing usable until Build has run.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class InningHighlightWindow
{
    private const float PadWidth = 1270, PadHeight = 640, Edge = 24;

    private readonly Dictionary<HighlightsStateFor, Button> kinds = [];
    private TabStrip tabs = null!;
    private ScrollView film = null!;
    private Row cards = null!;
    private BaseCharacterLoader stage = null!;
    private EmptyNote nothing = null!;
    private Label against = null!;
    private Button watch = null!, save = null!;

    protected override void Build()
    {
        new Room(Root);
        // The one who made the ball does it again, beside all of them.
        stage = new BaseCharacterLoader(Root) { Place = Place.Bottom(-10, 1000, 880, -630), TakesInput = false };
        new Cheer(Root, "HIGHLIGHTS", 92) { Place = Place.Top(28) };
        var panel = new Panel(Root) { Place = Place.Centre(276, -30, PadWidth, PadHeight) };
        // The order of the two titles must follow HighlightsInningFor, since ChooseSide and
        // MayOpen cast the tab's index straight to it: 0 is batting, 1 is bowling.
        tabs = new TabStrip(panel, ChooseSide, "WHEN YOU BATTED", "WHEN YOU BOWLED") { Place = Place.TopLeft(48, -80), TabWidth = 320, MayOpen = MayOpen };
        against = new Label(panel, "", Style.Label, Colour.White) { Place = Place.TopRight(48, -58), Outline = 5 };
        var row = new Row(panel) { Place = Place.Top(28), Gap = 12 };
        // The buttons start without text, because Show writes name and count on them for each
        // innings.
        foreach (var kind in Enum.GetValues<HighlightsStateFor>())
            kinds[kind] = new Button(row, "", () => Choose(kind), Role.Plain) { Size = new(232, 84), Style = Style.Strong, Name = kind.ToString() };
        film = new ScrollView(panel, isVertical: false, "balls") { Place = Place.Top(136, PadWidth - 2 * Edge, PadHeight - 160) };
        cards = new Row(film) { Gap = 22, Padding = Edge };
        nothing = new EmptyNote(panel, "play", "No highlights from this match") { Place = Place.Centre(0, -50) };
        new Button(Root, "BACK", UI_Close, Role.Plain) { Name = "back", Place = Place.BottomLeft(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom) };
        var right = new Row(Root) { Place = Place.BottomRight(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom) };
        save = new Button(right, "KEEP THIS MATCH", Save, Role.Plain) { Style = Style.Label };
        watch = new Button(right, "WATCH", Watch, Role.Primary);
    }

    /// <summary>A few balls stand in the middle, many run on to the right.</summary>
    private void Lay(IEnumerable<HighlightMoment> balls)
    {
        foreach (var old in cards.Children.ToArray()) old.Destroy();
        foreach (var moment in balls)
            new BallCard(cards, moment, Properties!.Match.mStadiumName, mHighlightsInningFor == HighlightsInningFor.eMeAsBatter, () => Take(moment.Ball));
        film.Stop();
        // Measured only now that the new cards are in. The limit is 1270 - 2 * 24 = 1222: cards
        // 700 wide get a strip of 700, cards 3000 wide get 1222 and scroll.
        film.Size = new(MathF.Min(cards.DesiredSize.X, PadWidth - 2 * Edge), PadHeight - 160);
        film.Offset = 0;
    }
}
