using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class ShopWindow
{
    private TabStrip tabs = null!;
    private Row shelf = null!;
    private Widget sources = null!;
    private Label hint = null!;
    private TimerPlate timer = null!;
    private Question question = null!;

    protected override void Build()
    {
        new Room(Root, Role.Mango);
        var pad = new Panel(Root) { Place = Place.Fill(48, 236, 48, 56) };
        shelf = new Row(pad) { Place = Place.Centre(0, -6), Gap = 28 };
        timer = new TimerPlate(pad) { Place = Place.TopRight(36, 28) };
        hint = new Label(pad, "THE SHOPKEEPER IS COMING..", Style.Title, Colour.Quiet) { Place = Place.Centre() };
        sources = new Widget(pad, "where gems come from") { Place = Place.Fill() };
        new Label(sources, "GEMS ARE WON, NOT BOUGHT", Style.Title) { Place = Place.Top(70) };
        var ways = new Row(sources) { Place = Place.Centre(0, -30), Gap = 36 };
        Way("MISSIONS", "mission_match", UIController.UIWindowName.MissionWindow);
        Way("TROPHY ROAD", "Badge_2D_Rookie_2", UIController.UIWindowName.TrophyRoadWindow);
        Way("ACADEMY", "mission_academy", UIController.UIWindowName.AcademyV2Window);
        tabs = new TabStrip(Root, ShowTab, "CARDS", "KITS", "COINS", "GEMS") { Place = Place.TopLeft(96, 158), TabWidth = 240 };
        question = new Question(Root);

        void Way(string name, string picture, UIController.UIWindowName window) => new PackCard(ways, picture, name, 0, () => Doors.Open(window));
    }

    /// <summary>A picture, what it is, and its price.</summary>
    private sealed class PackCard : Widget
    {
        public PackCard(SceneObject parent, string picture, string text, int gems, Action clicked) : base(parent, text)
        {
            OwnSize = new System.Numerics.Vector2(370, 520);
            new Face(this, picture, text) { Place = Place.Fill() };
            new Button(this, gems > 0 ? $"{{gem}} {gems}" : "GO", clicked, gems > 0 ? Role.Gain : Role.Primary) { Place = Place.AlongBottom(104, 26, 24, 24), Name = $"buy {text}" };
        }

        private sealed class Face(SceneObject parent, string picture, string text) : PaintedWidget(parent, "pack")
        {
            public override string Caption => TextBlock.Plain(text);
            protected override object? Appearance => (picture, text);

            protected override void Paint(Pen pen, SKRect box)
            {
                pen.Panel(box, PanelKind.Well);
                var window = new SKRect(box.Left + 18, box.Top + 18, box.Right - 18, box.Bottom - 216);
                pen.Mown(window, pen.Theme.Radius.M, pen.Theme[Role.Sky], 0.5f);
                pen.Figure(picture, window.MidX, window.Bottom - 10, window.Height - 20);
                pen.Text(text, box.MidX, box.Bottom - 172, Style.Heading, pen.Ink, Align.Centre, box.Width - 30);
            }
        }
    }

    /// <summary>Cards of a legend whom the player has already, as often as the day allows.</summary>
    private sealed class DealCard : Widget
    {
        public DealCard(SceneObject parent, CharacterFixedData legend, DailyDealsData deal, Action clicked) : base(parent, legend.mCharacterName)
        {
            OwnSize = new System.Numerics.Vector2(250, 560);
            new LegendCard(this, "", clicked) { Place = Place.Top(40) }.SetData(legend);
            new Label(this, $"{deal.CardsPerPurchase} CARDS", Style.Label) { Place = Place.Bottom(122) };
            new Button(this, deal.RemainingPurchaseUnit > 0 ? $"{{gem}} {deal.Cost}" : "SOLD OUT", clicked, Role.Gain)
            { Place = Place.AlongBottom(100, 10, 6, 6), IsEnabled = deal.RemainingPurchaseUnit > 0, Name = $"buy {legend.mCharacterName}" };
        }
    }
}
