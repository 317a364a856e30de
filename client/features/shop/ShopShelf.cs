using Quorvale.Engine;

namespace Quorvale;

/// <summary>One shelf of the shop, as wide as the view: its things side by side. An empty one says so.</summary>
public sealed class ShopShelf : Widget
{
    /// <summary>At the edges of the view things fade away.</summary>
    private const float Edge = 48, Smallest = 0.8f, Greatest = 1.3f;

    private readonly Column all;
    private readonly Label empty;

    /// <param name="title">What its tab doesn't say.</param>
    public ShopShelf(SceneObject pages, string name, string title = "") : base(pages, name)
    {
        all = new Column(this) { Place = Place.Centre(), Gap = 30, Across = Lean.Start };
        Heading = new Row(all) { Gap = 36, Size = new(0, 64) };
        if (title.Length > 0) new Label(Heading, title, Style.Title);
        Goods = new Row(all) { Gap = 28, Size = new(0, BaseShopPackItem.Standard.Y) };
        empty = new Label(all, "COME BACK TOMORROW", Style.Title, Colour.Quiet) { Size = new(1200, BaseShopPackItem.Standard.Y), Align = Align.Centre };
    }

    public Row Heading { get; }
    public Row Goods { get; }

    public void Fill(Action<Row> fill)
    {
        foreach (var child in Goods.Children.ToArray()) child.Destroy();
        fill(Goods);
        var isEmpty = Goods.Children.Count == 0;
        empty.SetActive(isEmpty);
        Goods.SetActive(!isEmpty);
        Heading.SetActive(Heading.Children.Any(static each => each.ActiveSelf));
        Resized();
    }

    /// <summary>Few things are shown larger than many.</summary>
    protected override void Resized()
    {
        var needed = all.DesiredSize;
        if (Width > 0) all.Scale = Math.Clamp(MathF.Min((Width - 2 * Edge) / needed.X, (Height - Edge) / needed.Y), Smallest, Greatest);
    }
}
