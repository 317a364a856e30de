using System.Globalization;
using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The running offers, one at a time and without end, with a dot for each. An offer whose time is over leaves by itself.</summary>
public sealed class ShopOfferPanel : Widget
{
    private readonly InfinitePagedScrollView pages;
    private readonly Row dots;

    public ShopOfferPanel(SceneObject parent, IReadOnlyList<OfferData> offers, Action<OfferData> taken, Action expired) : base(parent, "offers")
    {
        OwnSize = new Vector2(980, BaseShopPackItem.Standard.Y);
        pages = new InfinitePagedScrollView(this) { Place = Place.Fill(0, 0, 0, offers.Count > 1 ? 44 : 0) };
        foreach (var offer in offers) new ShopOfferCard(new Widget(pages, offer.Id), offer, () => taken(offer), expired) { Place = Place.Fill() };
        dots = new Row(this) { Place = Place.Bottom(0), Gap = 18 };
        if (offers.Count > 1)
            foreach (var _ in offers) new Dot(dots);
        pages.onSlideChanged += ShowDots;
        pages.Init();
        ShowDots(1);
    }

    /// <summary>Whoever holds the offer lives only while somebody looks.</summary>
    public bool IsSeen { set { foreach (var page in pages.Children) ((ShopOfferCard)page.Children[0]).IsSeen = value; } }

    private void ShowDots(int page)
    {
        for (var i = 0; i < dots.Children.Count; i++) ((Dot)dots.Children[i]).IsChosen = i == page - 1;
    }

    private sealed class Dot : PaintedWidget
    {
        private bool isChosen;

        public Dot(SceneObject parent) : base(parent, "dot") => OwnSize = new Vector2(24);

        public bool IsChosen
        {
            get => isChosen;
            set
            {
                Show(ref isChosen, value);
                Scale = value ? 1.2f : 1;
            }
        }

        protected override object? Appearance => isChosen;
        protected override void Paint(Pen pen, SKRect box) => pen.Plate(box, box.Width / 2, pen.Theme[isChosen ? Role.Sun : Role.Slate].Base);
    }
}

/// <summary>What comes next, and when.</summary>
public sealed class NextOffer : Widget
{
    public NextOffer(SceneObject parent, OfferData offer, Action begins) : base(parent, "next offer")
    {
        OwnSize = BaseShopPackItem.Standard with { X = 330 };
        new Look(this, offer) { Place = Place.Fill() };
        new ThingOnShow(this, offer.ImageUrl) { Place = Place.Fill(26, 84, 26, 250) }.Add<Afloat>();
        var time = new TimerPlate(this) { Place = Place.Bottom(40) };
        ShopClock.On(this, offer.StartTime, ShopClock.Short, text => time.Text = text, begins);
    }

    private sealed class Look(SceneObject parent, OfferData offer) : PaintedWidget(parent, "picture")
    {
        public override string Caption => offer.DisplayName;
        protected override object? Appearance => (offer.ImageUrl, offer.DisplayName, Inside);
        private string Inside => string.Join("  ", ShopOfferCard.Content(offer).Select(static item => $"{{{item.ItemType[..^1]}}} {Numbers.Grouped(ShopOfferCard.Amount(item))}"));

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Mown(box, pen.Theme.Radius.L, pen.Theme[Role.Violet], 0.38f, 60);
            pen.Flag(box.MidX, box.Top + 44, "COMING NEXT", Role.Ink);
            pen.Text(offer.DisplayName, box.MidX, box.Bottom - 208, Style.Heading, SKColors.White, Align.Centre, box.Width - 30, stroke: 5);
            pen.Text(Inside, box.MidX, box.Bottom - 154, Style.Label, SKColors.White, Align.Centre, box.Width - 30, stroke: 4);
            pen.Text("BEGINS IN", box.MidX, box.Bottom - 112, Style.Tag, SKColors.White, Align.Centre, box.Width - 30, stroke: 3);
        }
    }
}

/// <summary>A bundle that is given once, within its time: one of the squad shows it, and is glad.</summary>
public sealed class ShopOfferCard : Widget
{
    private const float Half = 0.44f;

    private readonly BaseCharacterLoader stage;

    public ShopOfferCard(SceneObject parent, OfferData offer, Action taken, Action expired) : base(parent, offer.DisplayName)
    {
        new Ground(this) { Place = Place.Fill() };
        var left = new Widget(this, "who shows it") { Place = new(new(0, 0), new(Half, 1), new(0.5f), new(0, 0), new(-20, -20)), Clips = true, TakesInput = false };
        stage = new BaseCharacterLoader(left) { Place = Place.Fill(-220, -40, -220, -230), HasPodium = false };
        if (UserSession.Instance.Captain is { } captain)
            stage.LoadCharacter(captain, null, () => stage.GetCharacter!.Object.Get<Habits>()!.Do("Celebrate"));
        new ThingOnShow(left, offer.ImageUrl) { Place = Place.Bottom(20, 350, 270, -60) }.Add<Afloat>();

        var words = new Widget(this, "words") { Place = new(new(Half, 0), new(1, 1), new(0.5f), new(0, 0), new(-72, -72)) };
        var about = new Column(words) { Place = Place.AlongTop(0), Gap = 10, Across = Lean.Stretch };
        new Label(about, offer.DisplayName, Style.Hero, Colour.White) { Outline = 6, Drop = 5, TextSize = 72 };
        new Label(about, offer.Description, Style.Strong) { Wrap = true };
        var inside = new Row(words) { Place = Place.Centre(0, 10), Gap = 20 };
        foreach (var item in Content(offer)) RewardLook.Of(item.ItemType, "", Amount(item)).TileIn(inside).Size = new(210, 210);
        var time = new TimerPlate(words) { Place = Place.Bottom(132) };
        new Button(words, "FREE", taken, Role.Gain) { Place = Place.AlongBottom(116), Name = $"take {offer.DisplayName}", Style = Style.Title };
        ShopClock.On(this, offer.EndTime, static left => $"{left.Days}d {left.Hours}h {left.Minutes}m", text => time.Text = text, () =>
        {
            time.Text = "Offer Expired";
            expired();
        });
    }

    public bool IsSeen { set => stage.SetActive(value); }

    public static IEnumerable<OfferedItems> Content(OfferData offer) => offer.Items.Where(static item => item is { ItemType: "coins" or "gems" });

    public static int Amount(OfferedItems item) => int.TryParse(item.ItemValue, CultureInfo.InvariantCulture, out var amount) ? amount : 0;

    private sealed class Ground(SceneObject parent) : PaintedWidget(parent, "ground")
    {
        protected override object? Appearance => true;
        protected override void Paint(Pen pen, SKRect box) => pen.Mown(box, pen.Theme.Radius.L, pen.Theme[Role.Mango], 0.4f, 60);
    }
}
