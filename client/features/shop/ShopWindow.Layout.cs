/*
 * Lays out the shop window: tabs above a pad that holds either a message with a key to try again
 * or a sideways scroll of six shelves. Build leaves the shelves without goods; Fill stocks them
 * later and chooses between message and scroll by whether the market is known. FitPages then sets
 * the sizes that depend on the view.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class ShopWindow
{
    private Widget page = null!;
    private TabStrip tabs = null!;
    private ScrollView scroll = null!;
    private Row pages = null!;
    private TabbedScrollController tabbed = null!;
    private ShopShelf offers = null!, deals = null!, kits = null!, coins = null!, gems = null!, style = null!;
    private Column trouble = null!;
    private Label hint = null!;
    private Button again = null!;
    private TimerPlate timer = null!, styleTimer = null!;
    private FreeKit freeKit = null!;

    protected override void Build()
    {
        new Room(Root, Role.Mango);
        // In a high window the shelves grow, as far as posters can, and stand in the middle.
        page = new Widget(Root, "page") { Place = new(new(0, 0.5f), new(1, 0.5f), new(0.5f), new(0, 0), new(0, 1080)) };
        var pad = new Panel(page) { Place = Place.Fill(48, 236, 48, 56) };
        // Below the ball that turns while one waits.
        trouble = new Column(pad) { Place = Place.Centre(0, -150), Gap = 40 };
        hint = new Label(trouble, "", Style.Title, Colour.Quiet);
        // Fetch disables this key before it asks and enables it only when the market gave no
        // answer, so a second press can't start another round meanwhile.
        again = new Button(trouble, "TRY AGAIN", () => _ = Fetch());
        scroll = new ScrollView(pad, isVertical: false) { Place = Place.Fill(16, 16, 16, 24) };
        // Without a gap each shelf starts at a whole multiple of the view's width, which FitPages
        // gives to all of them.
        pages = new Row(scroll) { Gap = 0, Across = Lean.Stretch };
        // The shelves must stand in the order of the TabStrip's names and of ShopWindow's tab
        // numbers: KITS comes third, and KitsTab is 2.
        offers = new ShopShelf(pages, "OFFERS");
        deals = new ShopShelf(pages, "CARDS", "CARDS OF THE DAY");
        timer = new TimerPlate(deals.Heading);
        kits = new ShopShelf(pages, "KITS");
        coins = new ShopShelf(pages, "COINS");
        gems = new ShopShelf(pages, "GEMS");
        style = new ShopShelf(pages, "STYLE", "STYLE OF THE DAY");
        styleTimer = new TimerPlate(style.Heading);
        tabs = new TabStrip(page, null, "OFFERS", "CARDS", "KITS", "COINS", "GEMS", "STYLE") { Place = Place.TopLeft(96, 158), TabWidth = 240 };
        tabbed = scroll.Add<TabbedScrollController>(added => added.SetTabs(tabs));
        freeKit = new FreeKit(page) { Place = Place.TopRight(72, 112) with { Pivot = new(1, 1) }, Scale = 0.82f };
    }
}
