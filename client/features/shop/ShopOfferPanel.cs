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
        OwnSize = new Vector2(1180, BaseShopPackItem.Standard.Y);
        pages = new InfinitePagedScrollView(this) { Place = Place.Fill(0, 0, 0, offers.Count > 1 ? 44 : 0) };
        foreach (var offer in offers) new ShopOfferCard(new Widget(pages, offer.Id), offer, () => taken(offer), expired) { Place = Place.Fill(10, 0, 10, 0) };
        dots = new Row(this) { Place = Place.Bottom(0), Gap = 18 };
        if (offers.Count > 1)
            foreach (var _ in offers) new Dot(dots);
        pages.onSlideChanged += ShowDots;
        pages.Init();
        ShowDots(1);
    }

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
        OwnSize = BaseShopPackItem.Standard;
        new Look(this, offer) { Place = Place.Fill() };
        var time = new TimerPlate(this) { Place = Place.Bottom(36) };
        ShopClock.On(this, offer.StartTime, ShopClock.Short, text => time.Text = text, begins);
    }

    private sealed class Look(SceneObject parent, OfferData offer) : PaintedWidget(parent, "picture")
    {
        public override string Caption => offer.DisplayName;
        protected override object? Appearance => (offer.ImageUrl, offer.DisplayName, Inside);
        private string Inside => string.Join("  ", offer.Items.Where(static item => item is { ItemType: "coins" or "gems" }).Select(static item => $"{{{item.ItemType[..^1]}}} {Numbers.Grouped(ShopOfferCard.Amount(item))}"));

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Well);
            var window = new SKRect(box.Left + 18, box.Top + 18, box.Right - 18, box.Bottom - 256);
            pen.Mown(window, pen.Theme.Radius.M, pen.Theme[Role.Violet], 0.5f);
            pen.Figure(offer.ImageUrl, window.MidX, window.Bottom - 6, window.Height - 12);
            pen.Text(offer.DisplayName, box.MidX, box.Bottom - 214, Style.Heading, pen.Ink, Align.Centre, box.Width - 30);
            pen.Text(Inside, box.MidX, box.Bottom - 166, Style.Label, pen.Ink, Align.Centre, box.Width - 30);
            pen.Text("BEGINS IN", box.MidX, box.Bottom - 118, Style.Tag, pen.Theme.Quiet.OnLight, Align.Centre, box.Width - 30);
        }
    }
}

/// <summary>A bundle that is given once, within its time.</summary>
public sealed class ShopOfferCard : Widget
{
    private readonly Widget words;
    private readonly TimerPlate time;

    public ShopOfferCard(SceneObject parent, OfferData offer, Action taken, Action expired) : this(parent, offer)
    {
        new Button(words, "FREE", taken, Role.Gain) { Place = Place.BottomRight(0, 0, 300, 104), Name = $"take {offer.DisplayName}" };
        ShopClock.On(this, offer.EndTime, static left => $"{left.Days}d {left.Hours}h {left.Minutes}m", text => time.Text = text, () =>
        {
            time.Text = "Offer Expired";
            expired();
        });
    }

    private ShopOfferCard(SceneObject parent, OfferData offer) : base(parent, offer.DisplayName)
    {
        new Panel(this, PanelKind.Well) { Place = Place.Fill() };
        new Poster(this, offer.ImageUrl) { Place = Place.AlongLeft(470, 18, 18, 18) };
        words = new Widget(this, "words") { Place = Place.Fill(530, 26, 40, 30) };
        new Label(words, offer.DisplayName, Style.Hero) { Place = Place.TopLeft(0, 0, 590), Align = Align.Left, TextSize = 60 };
        new Label(words, offer.Description, Style.Body, Colour.Quiet) { Place = Place.TopLeft(0, 80, 590, 70), Wrap = true, Align = Align.Left };
        var inside = new Row(words) { Place = Place.TopLeft(0, 152), Gap = 20 };
        foreach (var item in offer.Items)
            if (item is { ItemType: "coins" or "gems" }) RewardLook.Of(item.ItemType, "", Amount(item)).TileIn(inside).Size = new(196, 196);
        time = new TimerPlate(words) { Place = Place.BottomLeft(0, 26) };
    }

    /// <summary>The next one, alone on its shelf: what it will bring, and when.</summary>
    public static ShopOfferCard Coming(SceneObject parent, OfferData offer, Action begins)
    {
        var card = new ShopOfferCard(parent, offer) { Size = new(1180, BaseShopPackItem.Standard.Y) };
        new Label(card.words, "BEGINS IN", Style.Heading, Colour.Quiet) { Place = Place.BottomLeft(0, 30) };
        card.time.Place = Place.BottomLeft(210, 26);
        ShopClock.On(card, offer.StartTime, ShopClock.Short, text => card.time.Text = text, begins);
        return card;
    }

    public static int Amount(OfferedItems item) => int.TryParse(item.ItemValue, CultureInfo.InvariantCulture, out var amount) ? amount : 0;

    private sealed class Poster(SceneObject parent, string picture) : PaintedWidget(parent, "picture")
    {
        protected override object? Appearance => picture;

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Mown(box, pen.Theme.Radius.M, pen.Theme[Role.Mango], 0.5f);
            pen.Figure(picture, box.MidX, box.Bottom - 0.08f * box.Height, 0.86f * box.Height);
        }
    }
}
