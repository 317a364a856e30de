using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What a kit holds, before anybody opens it.</summary>
public static class KitContents
{
    public static Widget Card(SceneObject parent, Chest kit) => new KitCard(parent, kit);

    /// <summary>Cards, coins and gems with their least and most: {coin} 40-80.</summary>
    public static IEnumerable<(string Pin, string Amount)> Of(Chest kit)
    {
        foreach (var reward in kit.Reward)
        {
            if (reward.RewardMax <= 0) continue;
            if (reward.RewardType == "Surprise")
            {
                if (reward.Weightage > 0) yield return ("gift", reward.Weightage >= 100 ? "SURPRISE" : $"{reward.Weightage}% CHANCE");
                continue;
            }
            var pin = reward.RewardType switch
            {
                "Coin" => "coin",
                "Gems" => "gem",
                "EpicCard" => "card-epic",
                "RareCard" => "card-rare",
                "WildCard" => "star",
                _ => "card",
            };
            yield return (pin, Range(reward.RewardMin, reward.RewardMax));
        }
    }

    /// <summary>One below the other: 8 common cards ...</summary>
    public static IEnumerable<string> Lines(Chest kit) => kit.Reward.Where(static each => each.RewardMax > 0).Select(static each =>
    {
        var amount = Range(each.RewardMin, each.RewardMax);
        return each.RewardType switch
        {
            "Coin" => $"{{coin}} {amount}", "Gems" => $"{{gem}} {amount}", "CommonCard" => Cards("common"), "RareCard" => Cards("rare"),
            "EpicCard" => Cards("epic"),
            "WildCard" => Cards("wild"), _ => each.Weightage >= 100 ? "and a surprise" : each.Weightage > 0 ? $"{each.Weightage}% chance of a surprise" : "",
        };

        string Cards(string kind) => $"{amount} {kind} card{(each.RewardMax == 1 ? "" : "s")}";
    }).Where(static line => line.Length > 0);

    /// <summary>On one line: 12-20 CARDS  {coin} 300.</summary>
    public static string InWords(Chest kit)
    {
        var cards = kit.Reward.Where(static each => each.RewardType is "CommonCard" or "RareCard" or "EpicCard").ToArray();
        var (least, most) = (cards.Sum(static each => each.RewardMin), cards.Sum(static each => each.RewardMax));
        var things = Of(kit).Where(static each => each.Pin is "coin" or "gem").Select(static each => $"{{{each.Pin}}} {each.Amount}");
        return string.Join("  ", most > 0 ? things.Prepend($"{Range(least, most)} CARDS") : things);
    }

    /// <summary>What makes one kit better than another: 10 RARE  2 EPIC  + A SURPRISE.</summary>
    public static string BestInWords(Chest kit) => string.Join("  ",
        kit.Reward.Where(static each => each.RewardMax > 0).Select(static each => each.RewardType switch
    {
        "RareCard" => $"{Range(each.RewardMin, each.RewardMax)} RARE", "EpicCard" => $"{Range(each.RewardMin, each.RewardMax)} EPIC",
        "Surprise" when each.Weightage >= 100 => "+ SURPRISE", "Surprise" when each.Weightage > 0 => $"{each.Weightage}% SURPRISE", _ => "",
    }).Where(static words => words.Length > 0));

    /// <summary>Two long numbers would not fit into one tile.</summary>
    internal static string Range(long least, long most) => least == most ? Numbers.Grouped(most) : $"{Numbers.Short(least)}-{Numbers.Short(most)}";

    private sealed class KitCard(SceneObject parent, Chest kit) : PaintedWidget(parent, "kit contents")
    {
        public override string Caption => kit.Name;
        protected override object? Appearance => kit;
        protected override System.Numerics.Vector2 Measure(float width) => new(236, 516);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Well);
            pen.Figure(kit.AssetUrl, box.MidX, box.Top + 146, 130);
            pen.Text(kit.Name, box.MidX, box.Top + 174, Style.Label, pen.Ink, Align.Centre, box.Width - 20);
            var y = box.Top + 222;
            foreach (var (pin, amount) in Of(kit))
            {
                pen.RewardPin(pin, box.Left + 50, y, 40);
                pen.Text(amount, box.Left + 84, y, Style.Tag, pen.Ink, max: box.Width - 92);
                y += 42;
            }
        }
    }
}

/// <summary>What a kit holds: all of its cards, the coins and what may come along; below them how many cards of each rarity are sure.</summary>
public sealed class KitContainPopup : Column
{
    private const float None = 0.2f;

    public KitContainPopup(SceneObject parent, Chest kit) : base(parent, "inside")
    {
        Gap = 16;
        new Label(this, "INSIDE", Style.Tag, Colour.Quiet);
        var things = new Grid(this, 2) { Cell = new(230, 78), Gap = new(16, 12) };
        if (kit.MaxCards > 0) _ = new Tile(things, "cards", $"x{kit.MaxCards}", "All cards");
        if (Of("Coin") is { RewardMin: >= 1 } coins) _ = new Tile(things, "coin", KitContents.Range(coins.RewardMin, coins.RewardMax), "Coins");
        if (Of("Gems") is { RewardMax: > 0 } gems) _ = new Tile(things, "gem", KitContents.Range(gems.RewardMin, gems.RewardMax), "Gems");
        if (Of("WildCard") is { RewardMax: > 0 } wild) _ = new Tile(things, "star", KitContents.Range(wild.RewardMin, wild.RewardMax), "Wild cards");
        if (Of("Surprise") is { Weightage: > 0 } surprise)
            new Tile(things, "gift", surprise.Weightage >= 100 ? "x 1" : $"{surprise.Weightage}%", "Surprise") { CatchesPointer = true }
                .Add<Explains>(static about => about.Words = static () => "An outfit, a taunt, an emoji,\na bat, a ball or boosters.");

        // The same cards once more, by rarity: nobody adds them up.
        new Label(this, kit.MaxCards > 0 ? "AMONG THE CARDS, AT LEAST" : "CARDS, AT LEAST", Style.Tag, Colour.Quiet);
        var sure = new Grid(this, 3) { Cell = new(152, 78), Gap = new(10, 12) };
        Sure("card", "CommonCard", "Common");
        Sure("card-rare", "RareCard", "Rare");
        Sure("card-epic", "EpicCard", "Epic");

        // Nobody wonders what a pale "x 0" is there for.
        if (sure.Children.Cast<Widget>().Any(static tile => tile.Opacity < 1))
            new Label(this, "Better kits include the faded ones, too.", Style.Note, Colour.Quiet);

        ChestReward? Of(string type) => kit.Reward.LastOrDefault(each => each.RewardType == type);

        void Sure(string pin, string type, string name)
        {
            var count = Of(type)?.RewardMin ?? 0;
            new Tile(sure, pin, $"x {count}", name).Opacity = count < 1 ? None : 1;
        }
    }

    /// <summary>One thing that it holds, and how many of it.</summary>
    private sealed class Tile(SceneObject parent, string pin, string amount, string name) : PaintedWidget(parent, "kit content")
    {
        public override string Caption => amount;
        protected override object? Appearance => (pin, amount, name);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Well);
            var (middle, size, words) = box.Width < 200 ? (28, 50, 52) : (50, 66, 100);
            if (pin == "cards") Fan(pen, box.Left + middle, box.MidY);
            else pen.RewardPin(pin, box.Left + middle, box.MidY, size);
            pen.Text(amount, box.Left + words, box.MidY - 13, Style.Label, pen.Ink, max: box.Width - words - 8);
            pen.Text(name, box.Left + words, box.MidY + 18, Style.Tag, pen.Theme.Quiet.OnLight, max: box.Width - words - 8);
        }

        private static void Fan(Pen pen, float x, float y)
        {
            pen.RewardPin("card-epic", x - 18, y, 50);
            pen.RewardPin("card-rare", x + 18, y, 50);
            pen.RewardPin("card", x, y, 62);
        }
    }
}

public static class RewardPins
{
    /// <summary>Cards have no pin of their own: they are drawn in the colour of their rarity.</summary>
    public static void RewardPin(this Pen pen, string pin, float x, float y, float size)
    {
        if (!pin.StartsWith("card", StringComparison.Ordinal))
        {
            pen.Pin(pin, x, y, size);
            return;
        }
        var tone = pen.Theme[pin switch { "card-epic" => Role.Epic, "card-rare" => Role.Rare, _ => Role.Common }];
        var card = Pen.Box(x - size * 0.3f, y - size * 0.4f, size * 0.6f, size * 0.8f);
        pen.Plate(card, size * 0.14f, pen.Ink);
        pen.Plate(Pen.Grow(card, -3), size * 0.1f, tone.Base);
        pen.Pin("star", x, y, size * 0.42f);
    }
}
