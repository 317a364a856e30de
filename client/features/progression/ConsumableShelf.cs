using Quorvale.Engine;

namespace Quorvale;

/// <summary>The boosters that the player takes into his matches: at most one for batting and one for bowling. He keeps his choice until he changes it, or has none left.</summary>
public sealed class SelectedConsumables
{
    public ConsumableType Batting { get => Read("BattingConsumableType"); set => Preferences.Set("BattingConsumableType", (int)value); }
    public ConsumableType Bowling { get => Read("BowlingConsumableType"); set => Preferences.Set("BowlingConsumableType", (int)value); }

    /// <summary>Into a match for nothing nobody takes any.</summary>
    public bool StayAtHome { get; set; }

    public static SelectedConsumables Mine => Game.Service<SelectedConsumables>();

    /// <summary>What comes along: as long as he has one.</summary>
    public ConsumableType Taken(bool batting) => (batting ? Batting : Bowling) is var chosen && !StayAtHome && Owned(chosen).Any(static item => item.Units > 0) ? chosen : default;

    /// <summary>Takes it along, in the place of another; or leaves it at home, if it was to come.</summary>
    public void Choose(ConsumableType type)
    {
        if (Booster.Of(type).IsForBatters) Batting = Batting == type ? default : type;
        else Bowling = Bowling == type ? default : type;
    }

    /// <summary>The match begins, and takes them; but for one in whose place his gear brings another.</summary>
    public Task UseUp()
    {
        var team = TeamDataHolder.OfPlayer();
        string[] items = [.. new[] { true, false }.Where(batting => !ConsumableManager.IsBroughtByGear(team, batting)).SelectMany(batting => Owned(Taken(batting))).Select(static item => item.Id)];
        return UserSession.Instance.DeductUserConsumablesAsync(items);
    }

    public static int CountOf(ConsumableType type) => Owned(type).Sum(static item => item.Units ?? 0);

    private static IEnumerable<Api.Consumable> Owned(ConsumableType type) => UserSession.Instance.GetMyConsumableList().Where(item => type != default && item.Type == (int)type);

    private static ConsumableType Read(string name) => Enum.IsDefined((ConsumableType)Preferences.GetInt(name)) ? (ConsumableType)Preferences.GetInt(name) : default;
}

/// <summary>Below the tours: which boosters there are, and which come along.</summary>
public sealed class ConsumableShelf : Panel
{
    private const float Wide = 344, SecondsToRead = 6;

    private readonly List<(ConsumableType Type, BoosterTile Tile)> tiles = [];
    private readonly Panel told;
    private readonly Label words;

    public ConsumableShelf(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Radius = Theme.Current.Radius.L;
        new Label(this, "BATTING", Style.Tag, Colour.White) { Place = Place.Left(40) };
        new Label(this, "BOWLING", Style.Tag, Colour.White) { Place = Place.Left(540) };
        new KeyButton(this, "i", static () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.ConsumableInfoWindow)) { Place = Place.Right(24), Name = "about boosters" };
        // Beside the shelf: above it one presses PLAY.
        told = new Panel(this, PanelKind.Float) { Place = Place.Right(-Wide - 16, Wide, 168), Name = "about this booster", TakesInput = false };
        words = new Label(told, "", Style.Strong, Colour.White) { Place = Place.Fill(20, 10, 20, 10), Wrap = true };
        told.SetActive(false);
        foreach (var isForBatters in new[] { true, false })
        {
            var x = isForBatters ? 180 : 680;
            foreach (var (type, booster) in Booster.All.Where(each => each.Value.IsForBatters == isForBatters))
            {
                tiles.Add((type, new BoosterTile(this, booster.Pin, 0, () => OnClickConsumableBtn(type)) { Place = Place.Left(x), Size = new(132, 150), Text = string.Join(' ', booster.Name.Split(' ')[^2..]) }));
                x += 152;
            }
        }
    }

    /// <summary>Shows how many there are. What is used up cannot be chosen any more.</summary>
    public void UpdateConsumableData()
    {
        var mine = SelectedConsumables.Mine;
        foreach (var (type, tile) in tiles)
        {
            tile.Count = SelectedConsumables.CountOf(type);
            if (tile.Count == 0 && mine.Batting == type) mine.Batting = default;
            if (tile.Count == 0 && mine.Bowling == type) mine.Bowling = default;
            tile.IsChosen = mine.Batting == type || mine.Bowling == type;
        }
    }

    /// <summary>A second press takes it back.</summary>
    private void OnClickConsumableBtn(ConsumableType type)
    {
        SelectedConsumables.Mine.Choose(type);
        UpdateConsumableData();
        // What one takes along one knows.
        var (booster, tile) = (Booster.Of(type), tiles.Find(each => each.Type == type).Tile);
        if (tile.IsChosen) Say($"<color=#FFD34D>{booster.Name}</color>\n{booster.Text}");
        else told.SetActive(false);
    }

    private const string Met = "KeyMet_boosters";

    /// <summary>Whoever has played before he thinks of them is told once what they are, and of those that stay chosen each time: they are used up.</summary>
    public void Introduce()
    {
        var chosen = tiles.FindAll(static each => each.Tile.IsChosen).ConvertAll(static each => Booster.Of(each.Type).Name);
        if (chosen.Count > 0)
        {
            this.After(0.8f, () => Say($"<color=#FFD34D>{string.Join(" + ", chosen)}</color>\n{(chosen.Count > 1 ? "come along. Press one to leave it at home." : "comes along. Press it to leave it at home.")}"));
            return;
        }
        if (UserSession.Instance.MatchPlayed is < 1 or > 5 || Preferences.GetInt(Met) == 1 || tiles.Find(static each => each.Tile.Count > 0).Tile is not { } first) return;
        Preferences.Set(Met, 1);
        this.After(0.8f, () =>
        {
            Say("<color=#FFD34D>BOOSTERS</color>\nhelp you for one match: click one to take it along");
            first.Punch(1.2f, 0.4f);
        });
    }

    private void Say(string text)
    {
        words.Text = text;
        told.CancelTweens();
        told.SetActive(true);
        told.Opacity = 1;
        told.Punch(1.06f, 0.2f);
        told.FadeTo(0, 0.3f).After(SecondsToRead).Then(() => told.SetActive(false));
    }
}
