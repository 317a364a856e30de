using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// A poster on a shelf: the thing itself, large and alive on its own colour, what it is, what is in it, and what
/// it costs. It takes the room that it gets.
/// </summary>
public sealed class BaseShopPackItem : Widget
{
    public static readonly Vector2 Standard = new(370, 560);

    private const float Edge = 10, Row = 40, PriceTop = 144, Title = 62;

    private readonly Button price;

    /// <summary>Where the thing is seen. What lives stands here, too, and may reach down behind the words.</summary>
    public Widget Window { get; }

    /// <param name="inside">What there is to say of it, one or more lines.</param>
    /// <param name="cards">They look out behind it.</param>
    public BaseShopPackItem(SceneObject parent, string picture, string words, string price, Action clicked, string inside = "", Role role = Role.Gain,
        Role? tone = null, params Role[] cards) : base(parent, words)
    {
        OwnSize = Standard;
        var foot = PriceTop + Title + Row * (inside.Length == 0 ? 0 : 1 + inside.AsSpan().Count('\n'));
        new Face(this, words, tone ?? RewardPicture.ToneOfPack(picture)) { Place = Place.Fill(), CatchesPointer = true }.Clicked += clicked;
        Window = new Widget(this, "window") { Place = Place.Fill(Edge, Edge, Edge, foot), TakesInput = false };
        if (cards.Length > 0) new CardFan(Window, cards) { Place = Place.Fill(16, 24, 16, 8) };
        if (picture.Length > 0) new ThingOnShow(Window, picture) { Place = Place.Fill(16, cards.Length > 0 ? 84 : 24, 16, cards.Length > 0 ? -20 : 8) }.Add<Afloat>();
        new Words(this, words, inside) { Place = Place.AlongBottom(foot - PriceTop, PriceTop, 18, 18) };
        this.price = new Button(this, price, clicked, role) { Place = Place.AlongBottom(100, 30, 24, 24), Name = $"buy {words}" };
    }

    public BaseShopPackItem(SceneObject parent, ShopPack pack, Action clicked)
        : this(parent, pack.Pack.ImgUrl, pack.Words, pack.IsFree ? "FREE" : $"{{gem}} {pack.PackPrice}", clicked,
            pack.Kit is { } kit ? $"{KitContents.InWords(kit)}\n{KitContents.BestInWords(kit)}" : "", pack.IsFree ? Role.Plain : Role.Gain, null,
            pack.Kit is { } bag ? KitContents.Rarities(bag) : [])
    {
        if (pack.DiscountPrice > 0) new Sale(this, pack.DiscountPrice, pack.Priced.DiscountType) { Place = Place.AlongTop(50, 20, 0, 20) };
        WaitFor(pack.Wait);
    }

    /// <summary>Given away today already: instead of its price one sees when the next one comes.</summary>
    public void WaitFor(TimeSpan time)
    {
        if (time == TimeSpan.Zero) return;
        var words = price.Text;
        price.IsEnabled = false;
        ShopClock.On(this, AppService.ServerTimeStamp + (long)time.TotalSeconds, ShopClock.Short, text => price.Text = text,
            () => (price.Text, price.IsEnabled) = (words, true));
    }

    /// <summary>The colour of a poster with the light behind what stands on it.</summary>
    public static void PaintPoster(Pen pen, SKRect box, Tone tone, float middle)
    {
        var radius = pen.Theme.Radius.L;
        var face = pen.Slab(box, radius, tone, Edge);
        pen.Mown(face, radius, tone, middle, 60);
        pen.Rim(face, radius);
    }

    private sealed class Face(SceneObject parent, string text, Role tone) : TouchedPicture(parent, "pack")
    {
        protected override Widget Whole => (Widget)Parent!;
        protected override float Near => 1.02f;
        public override string Caption => TextBlock.Plain(text);
        protected override float Margin => 40;
        protected override object? Appearance => tone;
        protected override void Paint(Pen pen, SKRect box) => PaintPoster(pen, box, pen.Theme[tone], 0.34f);
    }

    private sealed class Words(SceneObject parent, string text, string inside) : PaintedWidget(parent, "words")
    {
        protected override object? Appearance => (text, inside);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Text(text, box.MidX, box.Top + Title / 2, Style.Title, SKColors.White, Align.Centre, box.Width, stroke: 6);
            if (inside.Length == 0) return;
            var y = box.Top + Title + Row / 2;
            foreach (var line in inside.Split('\n'))
            {
                pen.Text(line, box.MidX, y, Style.Tag, SKColors.White, Align.Centre, box.Width, size: 30, stroke: 4);
                y += Row;
            }
        }
    }

    /// <summary>The price of other weeks, struck out, and how much less it is now.</summary>
    private sealed class Sale(SceneObject parent, int before, string less) : PaintedWidget(parent, "sale")
    {
        public override string Caption => less;
        protected override object? Appearance => (before, less);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Flag(box.Left + 84, box.MidY, less, Role.Danger);
            var plate = Pen.Box(box.Right - 146, box.Top - 1, 140, 52);
            pen.Panel(plate, PanelKind.Float, 23);
            pen.Text($"{{gem}} {before}", plate.MidX, plate.MidY, Style.Label, SKColors.White, Align.Centre, plate.Width - 20);
            // Through the price, and yet one can read it.
            using var line = Pen.Line(pen.Theme[Role.Danger].Light, 3.5f);
            pen.Canvas.DrawLine(plate.Left + 14, plate.MidY + 10, plate.Right - 14, plate.MidY - 10, line);
        }
    }
}
