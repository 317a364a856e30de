/*
 * Builds the widgets of the profile window and keeps them in fields for the other half of the
 * class, which fills and switches them. The tab strip reports a number to OnTab, and that number
 * is the index into pages, so captions and pages must stay in the same order. Whatever is created
 * later lies over what came before, unless it is moved.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class UIProfile
{
    // What the strip and the tabs take; below them stands the page, in the middle of tall screens, and its tabs with it.
    private const float Head = 212;

    private Room room = null!;
    private TabStrip tabs = null!;
    private TabLedge ledge = null!;
    private Widget[] pages = [];
    private UserProfileDetail details = null!;
    private EditCharacter bestFive = null!;
    private StarPlayerProfilePage starPlayers = null!;
    private LegendUIStarProfileTopLegend topLegends = null!;
    private Widget matchLog = null!;
    private AchievementsPage achievements = null!;
    private Column matches = null!;
    private EmptyNote noMatches = null!, noAnswer = null!;
    private Question question = null!;

    protected override void Build()
    {
        room = new Room(Root);
        // On a screen 1080 high the page is 1080 - 212 = 868 high, and the shift by half of Head
        // puts it from 212 down to the bottom edge.
        var page = new Widget(Root, "page") { Place = new Place(new(0, 0.5f), new(1, 0.5f), new(0.5f), new(0, -Head / 2), new(0, 1080 - Head)) };
        var head = new Widget(page, "head") { Place = Place.Top(-100, 1824, 100) };
        ledge = new TabLedge(head) { Place = Place.AlongBottom(16, -16) };
        tabs = new TabStrip(head, OnTab, "PROFILE", "BEST FIVE", "STAR PLAYERS",
            "TOP LEGENDS", "MATCH LOG", "ACHIEVEMENTS")
        {
            Place = Place.BottomLeft(46), TabWidth = 282,
        };
        details = new UserProfileDetail(page, NameEditAction, ProfilePicEditAction, CopyAction, ShareBtnAction,
            AskToPart, AskToBlock);
        matchLog = BuildMatchLog(page);
        var stage = new Widget(page, "below the ledge") { Place = Place.Fill(0, 20) };
        // ShowDetails offers tabs by count from the left: all six to the player himself, five for
        // others with a Vid, otherwise two. So achievements must stay last, and details and
        // bestFive first.
        pages = [details, bestFive = new EditCharacter(stage), starPlayers = new StarPlayerProfilePage(stage),
            topLegends = new LegendUIStarProfileTopLegend(stage, room), matchLog, achievements = new AchievementsPage(stage)];
        // The chosen tab is read when the button is pressed; OnTab then empties this note and asks
        // again.
        noAnswer = new EmptyNote(stage, "star", "", "TRY AGAIN", () => OnTab(tabs.Chosen), isOnRoom: true) { Text = "" };
        // Bats of the best five that are thrown up pass behind them.
        tabs.Parent!.MoveToFront();
        question = new Question(Root);
    }

    private Widget BuildMatchLog(SceneObject page)
    {
        var pad = new Panel(page) { Place = Place.Top(0, 1824, 828) };
        var scroll = new ScrollView(pad) { Place = Place.Fill(16, 20, 16, 20) };
        matches = new Column(scroll) { Gap = 14, Padding = new(14, 14, 14, 14), Across = Lean.Stretch };
        // It hangs on the pad and not in the column, since ShowMatches destroys all that the
        // column holds before it fills it again.
        noMatches = new EmptyNote(pad, "bat", "") { Text = "" };
        return pad;
    }
}
