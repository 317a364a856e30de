/*
 * Shows the shop's timed offers as posters: the running ones as pages to slide through, and the
 * next one as a narrow plate counting down to its start. ShopWindow builds them while it fills the
 * offers shelf and hands in Refresh for the moment a time runs out. Refresh only marks the shop as
 * outdated, so the posters stay until the window has fetched and filled again. NextOffer reads its
 * rewards through Content and Amount of ShopOfferCard, so both posters count the same things.
 */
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
        // ShopShelf.Fill shares out its room by desired width, so 980 here against 330 for
        // NextOffer gives the panel about three times as much.
        OwnSize = new Vector2(980, BaseShopPackItem.Standard.Y);
        pages = new InfinitePagedScrollView(this) { Place = Place.Fill(0, 0, 0, offers.Count > 1 ? 44 : 0) };
        // The card has to be the first child of its page: IsSeen casts Children[0] of each page to
        // ShopOfferCard.
        foreach (var offer in offers) new ShopOfferCard(new Widget(pages, offer.Id), offer, () => taken(offer), expired) { Place = Place.Fill() };
        dots = new Row(this) { Place = Place.Bottom(0), Gap = 18 };
        // A single offer gets no dots and no strip of 44 below the pages; ShowDots then loops over
        // nothing.
        if (offers.Count > 1)
            foreach (var _ in offers) new Dot(dots);
        pages.onSlideChanged += ShowDots;
        pages.Init();
        ShowDots(1);
    }

    /// <summary>Whoever holds the offer lives only while somebody looks.</summary>
    public bool IsSeen { set { foreach (var page in pages.Children) ((ShopOfferCard)page.Children[0]).IsSeen = value; } }

    /// <summary>
    /// Pages count from 1 and dots from 0, so page 2 of three lights the dot with index 1.
    /// </summary>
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
        /// <summary>
        /// Cutting the last letter turns the type into the icon's name: 500 of "coins" becomes
        /// "{coin} 500". That holds because Content lets only "coins" and "gems" through.
        /// </summary>
        private string Inside =>
            string.Join("  ", ShopOfferCard.Content(offer).Select(static item => $"{{{item.ItemType[..^1]}}} {Numbers.Grouped(ShopOfferCard.Amount(item))}"));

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

/// <summary>A bundle that is given once, within its time.</summary>
public sealed class ShopOfferCard : GiftPoster
{
    public ShopOfferCard(SceneObject parent, OfferData offer, Action taken, Action expired)
        : base(parent, offer.DisplayName, offer.Description, offer.ImageUrl, Role.Mango, new("FREE", $"take {offer.DisplayName}", taken))
    {
        foreach (var item in Content(offer)) RewardLook.Of(item.ItemType, "", Amount(item)).TileIn(Inside).Size = new(210, 210);
        var time = new TimerPlate(Words) { Place = Place.Bottom(132) };
        // Hours and minutes are what is left over after whole days, so 26 hours and 5 minutes read
        // "1d 2h 5m". Seconds are dropped, and the last minute shows "0d 0h 0m".
        ShopClock.On(this, offer.EndTime, static left => $"{left.Days}d {left.Hours}h {left.Minutes}m", text => time.Text = text, () =>
        {
            // Set before the callback, as the card may still hang there while the shop is read
            // anew.
            time.Text = "Offer Expired";
            expired();
        });
    }

    /// <summary>
    /// Rewards of another type get neither a tile here nor a word on NextOffer.
    /// </summary>
    public static IEnumerable<OfferedItems> Content(OfferData offer) => offer.Items.Where(static item => item is { ItemType: "coins" or "gems" });

    /// <summary>
    /// Text that is no plain whole number, such as "2,500", or one too large for an int counts as 0
    /// instead of throwing.
    /// </summary>
    public static int Amount(OfferedItems item) => int.TryParse(item.ItemValue, CultureInfo.InvariantCulture, out var amount) ? amount : 0;
}
