using Quorvale.Engine;

namespace Quorvale;

/// <summary>One shelf of the shop: its name, and its things side by side. An empty one says so.</summary>
public sealed class ShopShelf
{
    private readonly Label soon;

    public ShopShelf(SceneObject pages, string name)
    {
        var page = new Column(pages, name) { Gap = 30, Across = Lean.Start };
        Heading = new Row(page) { Gap = 36, Size = new(0, 64) };
        new Label(Heading, name, Style.Title);
        Goods = new Row(page) { Gap = 28, Size = new(0, PackCard.Standard.Y) };
        soon = new Label(page, "COMING SOON", Style.Title, Colour.Quiet) { Size = new(560, PackCard.Standard.Y), Align = Align.Centre };
    }

    public Row Heading { get; }
    public Row Goods { get; }

    public void Fill(Action<Row> fill)
    {
        foreach (var child in Goods.Children.ToArray()) child.Destroy();
        fill(Goods);
        var isEmpty = Goods.Children.Count == 0;
        soon.SetActive(isEmpty);
        Goods.SetActive(!isEmpty);
    }
}
