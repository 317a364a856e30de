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

    public void Drop() => Batting = Bowling = ConsumableType.eNone;
}

/// <summary>Below the tours: which boosters there are, and which come along.</summary>
public sealed class ConsumableShelf : Panel
{
    private static readonly (ConsumableType Type, string Pin, float X)[] Slots =
    [
        (ConsumableType.eBattingPowerPlay, "powerplay", 180), (ConsumableType.eBattingScoreAddingZone, "bonus", 332),
        (ConsumableType.eBowlingHideNoBallZone, "noball", 680), (ConsumableType.eBowlingFogOnMinimap, "fog", 832),
    ];

    private readonly BoosterTile[] tiles = new BoosterTile[Slots.Length];

    public ConsumableShelf(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Radius = Theme.Current.Radius.L;
        new Label(this, "BATTING", Style.Tag, Colour.White) { Place = Place.Left(40) };
        new Label(this, "BOWLING", Style.Tag, Colour.White) { Place = Place.Left(540) };
        new KeyButton(this, "i", static () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.ConsumableInfoWindow)) { Place = Place.Right(24), Name = "about boosters" };
        for (var i = 0; i < tiles.Length; i++)
        {
            var (type, pin, x) = Slots[i];
            tiles[i] = new BoosterTile(this, pin, 0, () => OnClickConsumableBtn(type)) { Place = Place.Left(x) };
        }
    }

    /// <summary>Shows how many there are. What is used up cannot be chosen any more.</summary>
    public void Refresh()
    {
        var (owned, mine) = (UserSession.Instance.GetMyConsumableList(), SelectedConsumables.Mine);
        for (var i = 0; i < tiles.Length; i++)
        {
            tiles[i].Count = owned.Where(item => item.Type == (int)Slots[i].Type).Sum(static item => item.Units ?? 0);
            if (tiles[i].Count == 0 && mine.Batting == Slots[i].Type) mine.Batting = ConsumableType.eNone;
            if (tiles[i].Count == 0 && mine.Bowling == Slots[i].Type) mine.Bowling = ConsumableType.eNone;
            tiles[i].IsChosen = mine.Batting == Slots[i].Type || mine.Bowling == Slots[i].Type;
        }
    }

    /// <summary>A second press takes it back.</summary>
    private void OnClickConsumableBtn(ConsumableType type)
    {
        var mine = SelectedConsumables.Mine;
        if (type is ConsumableType.eBattingPowerPlay or ConsumableType.eBattingScoreAddingZone) mine.Batting = mine.Batting == type ? ConsumableType.eNone : type;
        else mine.Bowling = mine.Bowling == type ? ConsumableType.eNone : type;
        Refresh();
    }
}
