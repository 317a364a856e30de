using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The boosters that the player takes into his next match: at most one for batting and one for bowling. For the match after it he
/// chooses anew: nobody shall lose one that he has forgotten.
/// </summary>
public sealed class SelectedConsumables
{
    public ConsumableType Batting { get => Read("BattingConsumableType"); set => Preferences.Set("BattingConsumableType", (int)value); }
    public ConsumableType Bowling { get => Read("BowlingConsumableType"); set => Preferences.Set("BowlingConsumableType", (int)value); }

    private readonly List<ConsumableType> used = [];
    private bool isInMatch;

    /// <summary>Those of the last match, as far as there are more.</summary>
    public IEnumerable<ConsumableType> More => used.Where(static type => CountOf(type) > 0);

    /// <summary>Into a match for nothing nobody takes any.</summary>
    public bool StayAtHome { get; set; }

    public static SelectedConsumables Mine => Game.Service<SelectedConsumables>();

    /// <summary>What comes along: as long as he has one.</summary>
    public ConsumableType Taken(bool batting) =>
        (batting ? Batting : Bowling) is var chosen && !StayAtHome && Owned(chosen).Any(static item => item.Units > 0) ? chosen : default;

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
        isInMatch = true;
        used.Clear();
        used.AddRange(new[] { true, false }.Where(batting => !ConsumableManager.IsBroughtByGear(team, batting)).Select(Taken)
            .Where(static type => type != default));
        return UserSession.Instance.Goods.DeductUserConsumablesAsync([.. used.Select(static type => Owned(type).First(static item => item.Units > 0).Id)]);
    }

    /// <summary>What the match has used up isn't chosen for the next one.</summary>
    public void EndMatch()
    {
        if (!isInMatch) return;
        isInMatch = false;
        if (used.Contains(Batting)) Batting = default;
        if (used.Contains(Bowling)) Bowling = default;
    }

    public static int CountOf(ConsumableType type) => Owned(type).Sum(static item => item.Units ?? 0);

    private static IEnumerable<Api.Consumable> Owned(ConsumableType type) =>
        UserSession.Instance.Goods.GetMyConsumableList().Where(item => type != default && item.Type == (int)type);

    private static ConsumableType Read(string name) =>
        Enum.IsDefined((ConsumableType)Preferences.GetInt(name)) ? (ConsumableType)Preferences.GetInt(name) : default;
}

/// <summary>Below the tours: which boosters there are, which come along, and what they do.</summary>
public sealed class ConsumableShelf : Panel
{
    public const float Wide = 1460, High = 168;

    private readonly List<(ConsumableType Type, BoosterTile Tile)> tiles = [];
    private readonly Label words;

    public ConsumableShelf(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Radius = Theme.Current.Radius.L;
        foreach (var isForBatters in new[] { true, false })
        {
            var x = isForBatters ? 24 : 446;
            new Label(this, isForBatters ? "BATTING" : "BOWLING", Style.Tag, Colour.White) { Place = Place.Left(x) };
            x += 122;
            foreach (var (type, booster) in Booster.All.Where(each => each.Value.IsForBatters == isForBatters))
            {
                tiles.Add((type, new BoosterTile(this, booster.Pin, 0, () => OnClickConsumableBtn(type)) { Place = Place.Left(x),
                    Size = new(132, 150), Text = string.Join(' ', booster.Name.Split(' ')[^2..]) }));
                x += 144;
            }
        }
        words = new Label(this, "", Style.Strong, Colour.White) { Place = Place.Fill(872, 10, 122, 10), Wrap = true, Name = "about this booster" };
        new KeyButton(this, "i", static () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.ConsumableInfoWindow))
        {
            Place = Place.Right(24), Name = "about boosters",
        };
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
        TellWhoComesAlong();
    }

    /// <summary>Whoever has forgotten what he chose is told each time: they are used up.</summary>
    private void TellWhoComesAlong()
    {
        var chosen = tiles.FindAll(static each => each.Tile.IsChosen).ConvertAll(static each => Booster.Of(each.Type).Name);
        if (chosen.Count == 0)
            Say("BOOSTERS", tiles.Exists(static each => each.Tile.Count > 0) ? "help you for one match: click one to take it along"
                : "help you for one match. All of yours are used up.");
        else Say(string.Join(" + ", chosen), chosen.Count > 1 ? "come along. Click one to leave it at home." : "comes along. Click it to leave it at home.");
    }

    /// <summary>A second press takes it back.</summary>
    private void OnClickConsumableBtn(ConsumableType type)
    {
        SelectedConsumables.Mine.Choose(type);
        UpdateConsumableData();
        var booster = Booster.Of(type);
        if (tiles.Exists(each => each.Type == type && each.Tile.IsChosen)) Say(booster.Name, booster.Text);
        words.Punch(1.06f, 0.2f);
    }

    private void Say(string title, string text) => words.Text = $"<color=#FFD34D>{title}</color>\n{text}";
}
