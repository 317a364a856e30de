using Quorvale.Engine;

namespace Quorvale;

/// <summary>One shelf of the shop, as wide as the view. Its things share all of the room, each by its own measure. An empty one says so.</summary>
public sealed class ShopShelf : Widget
{
    private const float Side = 32, Top = 30, Bottom = 34, Head = 92;

    private readonly Label empty;

    /// <param name="title">What its tab doesn't say.</param>
    public ShopShelf(SceneObject pages, string name, string title = "") : base(pages, name)
    {
        Heading = new Row(this) { Gap = 36, Place = Place.TopLeft(Side + 16, 18, 0, 76) };
        if (title.Length > 0) new Label(Heading, title, Style.Title);
        Goods = new Row(this) { Gap = 24, Across = Lean.Stretch };
        empty = new Label(this, "COMING SOON", Style.Title, Colour.Quiet) { Place = Place.Centre() };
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
        var hasHeading = Heading.Children.Any(static each => each.ActiveSelf);
        Heading.SetActive(hasHeading);
        Goods.Place = Place.Fill(Side, hasHeading ? Head + 16 : Top, Side, Bottom);
        foreach (var thing in Goods.Children.Cast<Widget>().Where(static each => each is not GemWays)) thing.Grow = thing.DesiredSize.X;
    }
}
