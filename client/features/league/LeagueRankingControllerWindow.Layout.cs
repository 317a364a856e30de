/*
 * Builds the controls of the league window and keeps them in fields for the methods that fill
 * them. On the left is a column about the player's standing; on the right are tabs above a panel,
 * where tables and notes lie over one another. ShowTab and ShowSide later decide which of them are
 * seen. Build has to finish before either runs, since they reach for nearly everything made here.
 * LeaguePage holds the measures of the page.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class LeagueRankingControllerWindow
{
    private Room room = null!;
    private LeagueLogoController logo = null!;
    private Image rank = null!;
    private LeagueClock clock = null!;
    private Button viewLeagueProgressButton = null!;
    private Bar way = null!;
    private Label leagueName = null!, place = null!;
    private EmptyNote dataFetchFail = null!, resultPanel = null!;
    private TabStrip tabs = null!;
    private LeagueTable leagueRankingPanel = null!;
    private GlobalLeaderboardController topPlayerRankingPanel = null!;
    /// <summary>
    /// At most two, in the order of their tabs: the board of tab 2 is others[0], that of tab 3 is
    /// others[1].
    /// </summary>
    private Api.Leaderboard[] others = [];
    private LeagueTable otherTable = null!;
    private EmptyNote nobody = null!;
    private AllLeaguesPopup allLeagueInfoPopup = null!;
    private TablePrizePopup tablePrize = null!;

    protected override void Build()
    {
        room = new Room(Root, Role.Mint);
        var page = new Widget(Root, "page") { Place = LeaguePage.Middle };

        var left = new Column(page) { Place = Place.Left(0, LeaguePage.Side, 0, 10), Gap = 18 };
        logo = new LeagueLogoController(left, 330);
        // As large as the logo above it. ShowSide shows one of the two at a time, so what stands
        // below keeps its place.
        rank = new Image(left) { Name = "rank", Size = new(330), Whole = true };
        leagueName = new Label(left, "", Style.Title, Colour.White) { Outline = 6, Drop = 5, Size = new(LeaguePage.Side, 66) };
        clock = new LeagueClock(left);
        place = new Label(left, "", Style.Strong, Colour.White) { Wrap = true, Outline = 4, Size = new(LeaguePage.Side, 76) };
        way = new Bar(left, role: Role.Sun) { Name = "way to the next place" };
        // The popup is made further down; this works because the field is read at the press, not
        // here.
        viewLeagueProgressButton = new Button(left, "ALL LEAGUES", () => allLeagueInfoPopup.Open()) { Size = new(340, 100), Style = Style.Label };

        // Must come before the tabs, whose last titles are taken from it.
        others = [.. DataContainer.Instance.leaderboardConfigHolder.Others.Take(2)];
        tabs = new TabStrip(page, ShowTab, ["MY LEAGUE", "TOP PLAYERS", .. others.Select(static board => TextBlock.Escape(board.Title.ToUpperInvariant()))])
        {
            Place = Place.TopLeft(LeaguePage.Side + 72, 0), TabWidth = 300,
        };
        var pad = new Panel(page) { Place = Place.Fill(LeaguePage.Side + 40, 80), Seam = false };
        leagueRankingPanel = new LeagueTable(pad, leadsOn: true, hasPodium: true) { Place = Place.Fill(28, 28, 28, 28) };
        topPlayerRankingPanel = new GlobalLeaderboardController(pad) { Place = Place.Fill(28, 28, 28, 28) };
        // One table serves both further boards. FillOther empties it first and drops an answer
        // whose tab is no longer chosen.
        otherTable = new LeagueTable(pad, leadsOn: true) { Place = Place.Fill(28, 28, 28, 28) };
        tabs.Pages = [leagueRankingPanel, topPlayerRankingPanel, otherTable];
        // ShowTab hides it at each change of tab; FillOther shows it when a board has come back
        // without rows.
        nobody = new EmptyNote(pad, "podium", "NOBODY HERE YET");
        // Another try loads everything anew and scrolls to the player's own row.
        dataFetchFail = new EmptyNote(pad, "podium", "COULDN'T LOAD THE LEAGUE", "TRY AGAIN", () => _ = Fill());
        dataFetchFail.SetActive(false);
        // Takes the place of the league's table once the league has ended.
        resultPanel = new EmptyNote(pad, "podium", "THE LEAGUE IS CLOSED") { Hint = "Its prizes are being worked out." };
        resultPanel.SetActive(false);
        allLeagueInfoPopup = new AllLeaguesPopup(Root);
        tablePrize = new TablePrizePopup(Root);
        // Binds to the popup as it is now, unlike the button's action above, so the popup has to
        // exist by this line.
        topPlayerRankingPanel.Ended += tablePrize.Open;
    }
}

/// <summary>The measures that all pages of the league share.</summary>
internal static class LeaguePage
{
    /// <summary>
    /// The tabs start at 470 + 72 and the panel at 470 + 40, which sets the strip 32 in from the
    /// panel's edge.
    /// </summary>
    public const float Side = 470;

    /// <summary>Below the strip; it keeps its width in the middle and uses the height of the screen.</summary>
    public static Place Middle => new(new(0.5f, 0), new(0.5f, 1), new(0.5f), new Vector2(0, -48), new Vector2(1824, -176));

    /// <summary>The same where the strip is hidden.</summary>
    public static Place WithoutStrip => new(new(0.5f, 0), new(0.5f, 1), new(0.5f), Vector2.Zero, new Vector2(1824, -88));

    /// <summary>The same picture on every screen, in its middle.</summary>
    public static Place Centred => Place.Centre(0, 0, 1824, 1000);
}
