using Quorvale.Engine;

namespace Quorvale;

/// <summary>The boosters that the player takes into his next match: at most one for batting and one for bowling.</summary>
public sealed class SelectedConsumables
{
    public ConsumableType Batting { get; set; }
    public ConsumableType Bowling { get; set; }

    public static SelectedConsumables Mine => Game.Service<SelectedConsumables>();

    /// <summary>The match begins, and takes them.</summary>
    public Task UseUp()
    {
        string[] items = [.. UserSession.Instance.GetMyConsumableList()
            .Where(item => item.Type != 0 && ((ConsumableType)item.Type == Batting || (ConsumableType)item.Type == Bowling)).Select(static item => item.Id)];
        Drop();
        return UserSession.Instance.DeductUserConsumablesAsync(items);
    }

    public void Drop() => Batting = Bowling = default;
}

/// <summary>Below the tours: which boosters there are, and which come along.</summary>
public sealed class ConsumableShelf : Panel
{
    private readonly List<(ConsumableType Type, BoosterTile Tile)> tiles = [];

    public ConsumableShelf(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Radius = Theme.Current.Radius.L;
        new Label(this, "BATTING", Style.Tag, Colour.White) { Place = Place.Left(40) };
        new Label(this, "BOWLING", Style.Tag, Colour.White) { Place = Place.Left(540) };
        new KeyButton(this, "i", static () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.ConsumableInfoWindow)) { Place = Place.Right(24), Name = "about boosters" };
        foreach (var isForBatters in new[] { true, false })
        {
            var x = isForBatters ? 180 : 680;
            foreach (var (type, booster) in Booster.All.Where(each => each.Value.IsForBatters == isForBatters))
            {
                tiles.Add((type, new BoosterTile(this, booster.Pin, 0, () => OnClickConsumableBtn(type)) { Place = Place.Left(x) }));
                x += 152;
            }
        }
    }

    /// <summary>Shows how many there are. What is used up cannot be chosen any more.</summary>
    public void Refresh()
    {
        var (owned, mine) = (UserSession.Instance.GetMyConsumableList(), SelectedConsumables.Mine);
        foreach (var (type, tile) in tiles)
        {
            tile.Count = owned.Where(item => item.Type == (int)type).Sum(static item => item.Units ?? 0);
            if (tile.Count == 0 && mine.Batting == type) mine.Batting = default;
            if (tile.Count == 0 && mine.Bowling == type) mine.Bowling = default;
            tile.IsChosen = mine.Batting == type || mine.Bowling == type;
        }
    }

    /// <summary>A second press takes it back.</summary>
    private void OnClickConsumableBtn(ConsumableType type)
    {
        var mine = SelectedConsumables.Mine;
        if (Booster.Of(type).IsForBatters) mine.Batting = mine.Batting == type ? default : type;
        else mine.Bowling = mine.Bowling == type ? default : type;
        Refresh();
    }
}
