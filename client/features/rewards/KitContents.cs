/*
 * Turns the reward list of a kit into what players read and see before opening it. KitContents.Of
 * is the common source: it reduces each reward to a pin name and an amount text, which KitCard
 * paints and InWords joins into a line. Lines, BestInWords and Rarities read the rewards directly,
 * since they need types and limits that Of has already melted into text. KitContainPopup builds
 * the larger view from widgets of its own, Pile for cards and Extra for the rest. The pin names
 * are a contract with RewardPins.RewardPin, which draws those beginning with "card" itself and
 * hands others to the pen.
 */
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
                // For a surprise Weightage is a chance in percent, not an amount: 100 or more is
                // certain and gives "1", 25 gives "25%", and zero or less gives no entry.
                if (reward.Weightage > 0) yield return ("gift", reward.Weightage >= 100 ? "1" : $"{reward.Weightage}%");
                continue;
            }
            var pin = reward.RewardType switch
            {
                "Coin" => "coin",
                "Gems" => "gem",
                "EpicCard" => "card-epic",
                "RareCard" => "card-rare",
                "WildCard" => "card-wild",
                _ => "card",
            };
            // Rewards of the same type are not merged: each yields an entry of its own.
            yield return (pin, Range(reward.RewardMin, reward.RewardMax));
        }
    }

    /// <summary>The kinds of cards that surely lie in it, the best one last.</summary>
    public static Role[] Rarities(Chest kit) => [.. new[] { ("CommonCard", Role.Common), ("RareCard", Role.Rare), ("EpicCard", Role.Epic) }
        .Where(kind => kit.Reward.Any(reward => reward.RewardType == kind.Item1 && reward.RewardMin > 0)).Select(static kind => kind.Item2)];

    /// <summary>One below the other: 8 common cards ...</summary>
    public static IEnumerable<string> Lines(Chest kit) => kit.Reward.Where(static each => each.RewardMax > 0).Select(static each =>
    {
        var amount = Range(each.RewardMin, each.RewardMax);
        // The last case takes the surprise and any type not named above it. An empty string means
        // nothing to tell, and the filter at the end drops it.
        return each.RewardType switch
        {
            "Coin" => $"{{coin}} {amount}", "Gems" => $"{{gem}} {amount}", "CommonCard" => Cards("common"), "RareCard" => Cards("rare"),
            "EpicCard" => Cards("epic"),
            "WildCard" => Cards("wild"), _ => each.Weightage >= 100 ? "and a surprise" : each.Weightage > 0 ? $"{each.Weightage}% chance of a surprise" : "",
        };

        // The most decides the plural, so a range of 0 to 1 still reads "card".
        string Cards(string kind) => $"{amount} {kind} card{(each.RewardMax == 1 ? "" : "s")}";
    }).Where(static line => line.Length > 0);

    /// <summary>On one line: 12-20 CARDS  {coin} 300.</summary>
    public static string InWords(Chest kit)
    {
        var cards = kit.Reward.Where(static each => each.RewardType is "CommonCard" or "RareCard" or "EpicCard").ToArray();
        // The limits are added up separately: 8-14 common and 4-6 rare give 12-20. Wild cards are
        // in neither sum, nor do they appear elsewhere in the line.
        var (least, most) = (cards.Sum(static each => each.RewardMin), cards.Sum(static each => each.RewardMax));
        var things = Of(kit).Where(static each => each.Pin is "coin" or "gem").Select(static each => $"{{{each.Pin}}} {each.Amount}");
        // The triple braces above leave one literal pair around the pin, as in {coin}. Without any
        // card the line starts with coins or gems instead of "0 CARDS".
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
            var (tone, radius) = (pen.Theme[RewardPicture.ToneOfKit(kit.AssetUrl)], pen.Theme.Radius.M);
            pen.Plate(box, radius, SKColors.White);
            var window = SKRect.Create(box.Left, box.Top, box.Width, 196);
            pen.Mown(window, radius, tone, 0.5f);
            pen.Figure(kit.AssetUrl, box.MidX, window.Bottom - 28, 176, widest: 200);
            pen.Text(kit.Name, box.MidX, window.Bottom - 22, Style.Heading, SKColors.White, Align.Centre, box.Width - 20, stroke: 6);
            // Its cards first; the coins need a line of their own.
            var all = Of(kit).ToLookup(static each => each.Pin is "card" or "card-rare" or "card-epic" ? 0 : each.Pin == "coin" ? 1 : 2);
            // A lookup returns an empty group for a missing key, so a kit without cards or extras
            // simply paints an empty row.
            PaintRow([.. all[0]], window.Bottom + 62, 108, 0);
            foreach (var (pin, amount) in all[1]) pen.Text($"{{{pin}}} {amount}", box.MidX, window.Bottom + 168, Style.Label, pen.Ink, Align.Centre, box.Width - 20);
            PaintRow([.. all[2]], window.Bottom + 226, 62, 50);

            // The number stands on a card, and below what is smaller.
            void PaintRow((string Pin, string Amount)[] row, float y, float size, float below)
            {
                for (var i = 0; i < row.Length; i++)
                {
                    // Centres the row whatever its length: two entries stand at -37 and +37, three
                    // at -74, 0 and +74. The 2f matters, as whole division would push an even row
                    // to the right.
                    var x = box.MidX + (i - (row.Length - 1) / 2f) * 74;
                    pen.RewardPin(row[i].Pin, x, y, size);
                    // A below of 0 means that the number is written on the card itself, in
                    // outlined white; otherwise it goes that far under the pin in ink.
                    if (below > 0) pen.Text(row[i].Amount, x, y + below, Style.Tag, pen.Ink, Align.Centre, 72);
                    else pen.Text(row[i].Amount, x, y + 32, Style.Heading, SKColors.White, Align.Centre, 72, stroke: 6);
                }
            }
        }
    }
}

/// <summary>What a kit holds, as it will lie there: its cards, by rarity, and what comes along with them.</summary>
public sealed class KitContainPopup : Column
{
    /// <summary>
    /// None is the opacity of a pile with no sure cards, Wide the width of the heading.
    /// </summary>
    private const float None = 0.2f, Wide = 476;

    public KitContainPopup(SceneObject parent, Chest kit) : base(parent, "inside")
    {
        Gap = 14;
        new Label(this, kit.MaxCards > 0 ? $"x{kit.MaxCards} {(kit.MaxCards == 1 ? "CARD" : "CARDS")}" : "CARDS", Style.Heading)
        {
            Size = new(Wide, 44), Align = Align.Centre,
        };
        var cards = new Row(this) { Gap = 10 };
        Sure("CommonCard", "Common", Role.Common);
        Sure("RareCard", "Rare", Role.Rare);
        Sure("EpicCard", "Epic", Role.Epic);
        var things = new Row(this) { Gap = 10 };
        // Coins appear only if at least one is certain, while gems and wild cards need only a most
        // above zero.
        if (Of("Coin") is { RewardMin: >= 1 } coins) Thing("coin", KitContents.Range(coins.RewardMin, coins.RewardMax), "Coins for legends, tours and the shop.");
        if (Of("Gems") is { RewardMax: > 0 } gems) Thing("gem", KitContents.Range(gems.RewardMin, gems.RewardMax), "Gems open kits at once.");
        if (Of("WildCard") is { RewardMax: > 0 } wild)
            Thing("card-wild", KitContents.Range(wild.RewardMin, wild.RewardMax), "Wild cards: they count for any legend\nof their rarity.");
        if (Of("Surprise") is { Weightage: > 0 } surprise)
            Thing("gift", surprise.Weightage >= 100 ? "x 1" : $"{surprise.Weightage}%", "A surprise: an outfit, a taunt, an emoji,\na bat, a ball or boosters.");

        // If a type occurs more than once, the last entry counts here; null when the kit lacks it.
        ChestReward? Of(string type) => kit.Reward.LastOrDefault(each => each.RewardType == type);

        void Sure(string type, string name, Role tone)
        {
            // The least is shown, not the most, so the pile promises only what is certain. A
            // rarity that may come but need not, such as 0 to 2, counts as 0 and turns pale.
            var count = Of(type)?.RewardMin ?? 0;
            var pile = new Pile(cards, count, name, tone) { Size = new(152, 258), Opacity = count < 1 ? None : 1 };
            // Nobody wonders what a pale "x 0" is there for.
            if (count < 1) Explain(pile, "Better kits include these, too.");
        }

        void Thing(string pin, string amount, string what) => Explain(new Extra(things, pin, amount) { Size = new(111, 142) }, what);

        static void Explain(Widget what, string words)
        {
            // Both steps belong together: the widget has to catch the pointer for its explanation
            // to be asked for.
            what.CatchesPointer = true;
            what.Add<Explains>(about => about.Words = () => words);
        }
    }

    /// <summary>Cards of one rarity: the more, the higher they lie.</summary>
    private sealed class Pile(SceneObject parent, long count, string name, Role role) : PaintedWidget(parent, "kit content")
    {
        /// <summary>
        /// Limits the cards drawn, not the number written. Five fit exactly: the lowest is shifted
        /// by 16, and 136 + 16 is the pile's width of 152.
        /// </summary>
        private const int Most = 5;

        public override string Caption => $"x {count}";
        protected override object? Appearance => (count, name, role);
        protected override float Margin => 20;

        protected override void Paint(Pen pen, SKRect box)
        {
            // Cards under the top one: a count of 1 gives 0, 3 gives 2, and 9 stops at 4. A count
            // of 0 also gives 0, so the pale pile still has one card to show.
            var (tone, below) = (pen.Theme[role], (int)Math.Clamp(count - 1, 0, Most - 1));
            var top = SKRect.Create(box.Left, box.Top + 4, 136, 196);
            // Goes from the lowest card up to the top one, because later plates cover earlier
            // ones; only the top card, at 0, is white.
            for (var i = below; i >= 0; i--)
            {
                var card = top;
                card.Offset(i * 4, i * 4);
                pen.Plate(card, 16, pen.Ink);
                pen.Plate(Pen.Grow(card, -4), 12, i == 0 ? SKColors.White : tone.Deep);
            }
            pen.Mown(Pen.Grow(top, -9), 9, tone, 0.42f, 14);
            pen.Pin("star", top.MidX, top.Top + 74, 96);
            pen.Text($"x {count}", top.MidX, top.Bottom - 46, Style.Title, SKColors.White, Align.Centre, top.Width - 20, stroke: 6);
            pen.Text(name, top.MidX, box.Bottom - 20, Style.Tag, pen.Theme.Quiet.OnLight, Align.Centre, box.Width);
        }
    }

    /// <summary>What comes along.</summary>
    private sealed class Extra(SceneObject parent, string pin, string amount) : PaintedWidget(parent, "kit content")
    {
        public override string Caption => amount;
        protected override object? Appearance => (pin, amount);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Well);
            pen.RewardPin(pin, box.MidX, box.Top + 54, 88);
            pen.Text(amount, box.MidX, box.Bottom - 26, Style.Label, pen.Ink, Align.Centre, box.Width - 12);
        }
    }
}

/// <summary>
/// Lets callers draw any pin name that KitContents.Of yields without having to know which ones are
/// cards.
/// </summary>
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
        // Plain "card", and any other card name not listed, takes the common colour.
        var tone = pen.Theme[pin switch { "card-epic" => Role.Epic, "card-rare" => Role.Rare, "card-wild" => Role.Leaf, _ => Role.Common }];
        var card = Pen.Box(x - size * 0.3f, y - size * 0.4f, size * 0.6f, size * 0.8f);
        pen.Plate(card, size * 0.14f, pen.Ink);
        // Laid over the dark plate and 3 smaller on each side, so that the plate remains visible
        // as an edge. The edge keeps its width at any size, while the card and its corners scale.
        pen.Plate(Pen.Grow(card, -3), size * 0.1f, tone.Base);
        pen.Pin("star", x, y, size * 0.42f);
    }
}
