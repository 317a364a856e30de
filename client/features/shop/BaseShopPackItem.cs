using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A picture, what it is, and what it costs.</summary>
public sealed class BaseShopPackItem : Widget
{
    public static readonly Vector2 Standard = new(370, 560);

    private readonly Button price;

    public BaseShopPackItem(SceneObject parent, string picture, string words, string price, Action clicked, string inside = "", Role role = Role.Gain) : base(parent, words)
    {
        OwnSize = Standard;
        new Face(this, picture, words, inside) { Place = Place.Fill(), CatchesPointer = true }.Clicked += clicked;
        this.price = new Button(this, price, clicked, role) { Place = Place.AlongBottom(104, 26, 24, 24), Name = $"buy {words}" };
    }

    public BaseShopPackItem(SceneObject parent, ShopPack pack, Action clicked)
        : this(parent, pack.Pack.ImgUrl, pack.Words, pack.IsFree ? "FREE" : $"{{gem}} {pack.PackPrice}", clicked, pack.Kit is { } kit ? KitContents.InWords(kit) : "", pack.IsFree ? Role.Plain : Role.Gain)
    {
        if (pack.DiscountPrice > 0) new Sale(this, pack.DiscountPrice, pack.Priced.DiscountType) { Place = Place.AlongTop(50, 20, 0, 20) };
        if (pack.Wait == TimeSpan.Zero) return;
        // Given away today already: the next one has its time.
        var words = price.Text;
        price.IsEnabled = false;
        ShopClock.On(this, AppService.ServerTimeStamp + (long)pack.Wait.TotalSeconds, ShopClock.Short, text => price.Text = text, () => (price.Text, price.IsEnabled) = (words, true));
    }

    private sealed class Face(SceneObject parent, string picture, string text, string inside) : TouchedPicture(parent, "pack")
    {
        protected override Widget Whole => (Widget)Parent!;
        public override string Caption => TextBlock.Plain(text);
        protected override object? Appearance => (picture, text, inside);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Well);
            var window = new SKRect(box.Left + 18, box.Top + 18, box.Right - 18, box.Bottom - 236);
            pen.Mown(window, pen.Theme.Radius.M, pen.Theme[RewardPicture.ToneOfPack(picture)], 0.5f);
            // They are as wide as high.
            var size = MathF.Min(window.Width - 12, window.Height - 20);
            if (picture.Length > 0) pen.Figure(picture, window.MidX, window.MidY + size / 2, size);
            pen.Text(text, box.MidX, box.Bottom - (inside.Length > 0 ? 204 : 184), Style.Heading, pen.Ink, Align.Centre, box.Width - 30);
            if (inside.Length > 0) pen.Text(inside, box.MidX, box.Bottom - 160, Style.Tag, pen.Theme.Quiet.OnLight, Align.Centre, box.Width - 30);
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
