using Quorvale.Engine;

namespace Quorvale;

public sealed partial class InningHighlightWindow
{
    private readonly Dictionary<HighlightsStateFor, (Button Tile, Label Count)> tiles = [];
    private TabStrip tabs = null!;
    private Button watch = null!, save = null!;

    protected override void Build()
    {
        new Room(Root);
        new Cheer(Root, "HIGHLIGHTS", 110) { Place = Place.Top(60) };
        var panel = new Panel(Root) { Place = Place.Centre(0, -20, 1500, 420) };
        tabs = new TabStrip(panel, ChooseSide, "WHEN YOU BATTED", "WHEN YOU BOWLED") { Place = Place.TopLeft(48, -80), TabWidth = 330, MayOpen = MayOpen };
        var row = new Row(panel) { Place = Place.Centre(), Gap = 24 };
        foreach (var kind in Enum.GetValues<HighlightsStateFor>())
        {
            var tile = new Button(row, NameOf(kind), () => Choose(kind), Role.Plain)
                { Size = new(262, 200), Style = Style.Label, Name = kind.ToString() };
            tiles[kind] = (tile, new Label(tile, "", Style.Title, Colour.Quiet) { Place = Place.Bottom(24) });
        }
        new Button(Root, "BACK", UI_Close, Role.Plain) { Name = "back", Place = Place.BottomLeft(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom) };
        var right = new Row(Root) { Place = Place.BottomRight(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom) };
        save = new Button(right, "KEEP THIS MATCH", Save, Role.Plain) { Style = Style.Label };
        watch = new Button(right, "WATCH", Watch, Role.Primary);
    }
}
