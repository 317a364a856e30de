/*
 * Shows a tile for each booster and lets the player choose which to take into a match. The choice
 * itself lives in SelectedConsumables.Mine; the tiles merely mirror it. The constructor makes them
 * with a count of 0, so UpdateConsumableData has to run before they are right. A click changes the
 * choice, calls that method again and then words the result.
 */
using Quorvale.Engine;

namespace Quorvale;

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
            // The label stands at x and the tiles start 122 further on, 144 apart. Batting tiles
            // begin at 146 and 290; a third at 434 would run into the bowling label at 446.
            var x = isForBatters ? 24 : 446;
            new Label(this, isForBatters ? "BATTING" : "BOWLING", Style.Tag, Colour.White) { Place = Place.Left(x) };
            x += 122;
            foreach (var (type, booster) in Booster.All.Where(each => each.Value.IsForBatters == isForBatters))
            {
                // The caption is the last two words of the name, so Big Red Bat would read Red
                // Bat. A name of a single word would throw here.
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
            // Must come before IsChosen is set, or a booster that is used up would still look
            // chosen.
            if (tile.Count == 0 && mine.Batting == type) mine.Batting = default;
            if (tile.Count == 0 && mine.Bowling == type) mine.Bowling = default;
            tile.IsChosen = mine.Batting == type || mine.Bowling == type;
        }
        TellWhoComesAlong();
    }

    /// <summary>Whoever has forgotten what he chose is told each time: they are used up.</summary>
    private void TellWhoComesAlong()
    {
        // Names follow the order of the tiles, so batting comes before bowling.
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
        // Comes after the update, which has just written the general words: a booster newly chosen
        // replaces them with its own text, while one taken back leaves them standing.
        if (tiles.Exists(each => each.Type == type && each.Tile.IsChosen)) Say(booster.Name, booster.Text);
        words.Punch(1.06f, 0.2f);
    }

    private void Say(string title, string text) => words.Text = $"<color=#FFD34D>{title}</color>\n{text}";
}
