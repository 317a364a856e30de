using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class ShopWindow
{
    private TabStrip tabs = null!;
    private ScrollView scroll = null!;
    private TabbedScrollController shelves = null!;
    private Row deals = null!, kits = null!, coins = null!;
    private Label hint = null!;
    private TimerPlate timer = null!;
    private Question question = null!;

    protected override void Build()
    {
        new Room(Root, Role.Mango);
        var pad = new Panel(Root) { Place = Place.Fill(48, 236, 48, 56) };
        hint = new Label(pad, "THE SHOPKEEPER IS COMING..", Style.Title, Colour.Quiet) { Place = Place.Centre() };
        scroll = new ScrollView(pad, isVertical: false) { Place = Place.Fill(16, 16, 16, 26) };
        var pages = new Row(scroll) { Place = Place.Left(), Gap = 110, Padding = new(48, 0, 48, 0) };
        deals = Shelf("CARDS OF THE DAY", out var heading);
        timer = new TimerPlate(heading);
        kits = Shelf("KITS", out _);
        coins = Shelf("COINS", out _);
        var ways = Shelf("GEMS ARE WON, NOT BOUGHT", out _);
        Way("MISSIONS", "mission_match", UIController.UIWindowName.MissionWindow);
        Way("TROPHY ROAD", "Badge_2D_Rookie_2", UIController.UIWindowName.TrophyRoadWindow);
        Way("ACADEMY", "mission_academy", UIController.UIWindowName.AcademyV2Window);
        tabs = new TabStrip(Root, null, "CARDS", "KITS", "COINS", "GEMS") { Place = Place.TopLeft(96, 158), TabWidth = 240 };
        shelves = scroll.Add<TabbedScrollController>(added => added.SetTabs(tabs));
        question = new Question(Root);

        void Way(string name, string picture, UIController.UIWindowName window) => new PackCard(ways, picture, name, 0, () => Doors.Open(window));

        Row Shelf(string name, out Row heading)
        {
            var page = new Column(pages, name) { Gap = 30 };
            heading = new Row(page) { Gap = 36, Size = new(0, 64) };
            new Label(heading, name, Style.Title);
            return new Row(page) { Gap = 28, Size = new(0, 560) };
        }
    }

    /// <summary>A picture, what it is, and its price.</summary>
    private sealed class PackCard : Widget
    {
        /// <param name="inside">What it holds, if that isn't seen already.</param>
        /// <param name="explained">Somebody presses the picture: he wants to see the thing first.</param>
        public PackCard(SceneObject parent, string picture, string text, int gems, Action clicked, string inside = "", Action? explained = null) : base(parent, text)
        {
            OwnSize = new System.Numerics.Vector2(370, 560);
            new Face(this, picture, text, inside) { Place = Place.Fill(), CatchesPointer = explained != null }.Clicked += explained;
            new Button(this, gems > 0 ? $"{{gem}} {gems}" : "GO", clicked, gems > 0 ? Role.Gain : Role.Primary) { Place = Place.AlongBottom(104, 26, 24, 24), Name = $"buy {text}" };
        }

        private sealed class Face(SceneObject parent, string picture, string text, string inside) : PaintedWidget(parent, "pack")
        {
            public override string Caption => TextBlock.Plain(text);
            protected override object? Appearance => (picture, text, inside);

            protected override void Paint(Pen pen, SKRect box)
            {
                pen.Panel(box, PanelKind.Well);
                var window = new SKRect(box.Left + 18, box.Top + 18, box.Right - 18, box.Bottom - 236);
                pen.Mown(window, pen.Theme.Radius.M, pen.Theme[Role.Sky], 0.5f);
                pen.Figure(picture, window.MidX, window.Bottom - 10, window.Height - 20);
                pen.Text(text, box.MidX, box.Bottom - (inside.Length > 0 ? 204 : 184), Style.Heading, pen.Ink, Align.Centre, box.Width - 30);
                if (inside.Length > 0) pen.Text(inside, box.MidX, box.Bottom - 160, Style.Tag, pen.Theme.Quiet.OnLight, Align.Centre, box.Width - 30);
            }
        }
    }

    /// <summary>Cards of a legend whom the player has already, as often as the day allows.</summary>
    private sealed class DealCard : Widget
    {
        public DealCard(SceneObject parent, CharacterFixedData legend, DailyDealsData deal, Action clicked) : base(parent, legend.mCharacterName)
        {
            OwnSize = new System.Numerics.Vector2(250, 560);
            var card = new LegendCard(this, "", clicked) { Place = Place.Top(40) };
            card.SetData(legend);
            card.Flag = ""; // Below it stands how many one gets.
            new Label(this, $"{deal.CardsPerPurchase} CARDS", Style.Label) { Place = Place.Bottom(122) };
            new Button(this, deal.RemainingPurchaseUnit > 0 ? $"{{gem}} {deal.Cost}" : "SOLD OUT", clicked, Role.Gain)
            { Place = Place.AlongBottom(100, 10, 6, 6), IsEnabled = deal.RemainingPurchaseUnit > 0, Name = $"buy {legend.mCharacterName}" };
        }
    }
}
