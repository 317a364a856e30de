using Quorvale.Engine;

namespace Quorvale;

public sealed partial class UIProfile
{
    // What the strip and the tabs take; below them stands the page, in the middle of tall screens, and its tabs with it.
    private const float Head = 232;

    private Room room = null!;
    private TabStrip tabs = null!;
    private Widget[] pages = [];
    private UserProfileDetail details = null!;
    private EditCharacter bestFive = null!;
    private StarPlayerProfilePage starPlayers = null!;
    private LegendUIStarProfileTopLegend topLegends = null!;
    private Widget matchLog = null!;
    private AchievementsPage achievements = null!;
    private Column matches = null!;
    private EmptyNote noMatches = null!, noAnswer = null!;
    private Button share = null!;
    private Question question = null!;

    protected override void Build()
    {
        room = new Room(Root);
        var page = new Widget(Root, "page") { Place = new Place(new(0, 0.5f), new(1, 0.5f), new(0.5f), new(0, -Head / 2), new(0, 1080 - Head)) };
        tabs = new TabStrip(new Widget(page, "head") { Place = Place.Top(-100, 1824, 100) }, OnTab, "PROFILE", "BEST FIVE", "STAR PLAYERS",
            "TOP LEGENDS", "MATCH LOG", "ACHIEVEMENTS")
        {
            Place = Place.TopLeft(), TabWidth = 282,
        };
        details = new UserProfileDetail(page, NameEditAction, ProfilePicEditAction, CopyAction, AskToPart, AskToBlock);
        share = new Button(details, "SAVE AS PICTURE", ShareBtnAction, Role.Secondary) { Place = Place.TopRight(0, 704, 480, 104), Name = "save picture" };
        matchLog = BuildMatchLog(page);
        pages = [details, bestFive = new EditCharacter(page), starPlayers = new StarPlayerProfilePage(page),
            topLegends = new LegendUIStarProfileTopLegend(page, room), matchLog, achievements = new AchievementsPage(page)];
        noAnswer = new EmptyNote(page, "star", "", "TRY AGAIN", () => OnTab(tabs.Chosen), isOnRoom: true) { Text = "" };
        // Bats of the best five that are thrown up pass behind them.
        tabs.Parent!.MoveToFront();
        question = new Question(Root);
    }

    private Widget BuildMatchLog(SceneObject page)
    {
        var pad = new Panel(page) { Place = Place.Top(4, 1500, 800) };
        var scroll = new ScrollView(pad) { Place = Place.Fill(16, 20, 16, 20) };
        matches = new Column(scroll) { Gap = 14, Padding = new(14, 14, 14, 14), Across = Lean.Stretch };
        noMatches = new EmptyNote(pad, "bat", "", "PLAY", GoPlaying) { Text = "" };
        return pad;
    }
}
