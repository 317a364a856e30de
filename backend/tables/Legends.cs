/*
 * Joins the legends with their class, ability, rarity and text tables, and builds the character,
 * training and attribute replies from them. The Legends constructor reads the tables, looks up
 * each legend's references with Lookup.Find, then lets Character and Training make its entries,
 * and last FillAttributes makes the rows for the skills. Skills are given only at their two ends
 * in the tables, and Table.Between supplies the levels between. The finished dictionaries and
 * replies are what the other methods and the rest of the tables read from.
 */
using System.Text.Json;
using Api;

namespace Quorvale.Backend.Tables;

internal sealed record BowlingFacts(string Kind, string Style);

/// <summary>Who a legend is. The game's figures are made from the same table.</summary>
internal sealed record Legend(int Id, string Key, string Name, string Role, string Hand, string PlayerClass, string Ability, string Rarity,
    string Gender, string Template, string Rig, JsonElement Look, string Line, BowlingFacts? Bowling = null)
{
    /// <summary>
    /// Any role but exactly "batter" counts as a bowler, here and in the Type that Character
    /// writes.
    /// </summary>
    public bool IsBatter => Role == "batter";
}

internal sealed record AbilityText(string Name, string Short, string Text);
/// <summary>
/// First and Last stay raw JSON until Training reads them as Level messages, the skills at the
/// lowest and highest level.
/// </summary>
internal sealed record ClassText(string Id, string Name, string Image, string Short, string Text, JsonElement First, JsonElement Last);
/// <summary>
/// Cards, Coins and Xp run side by side, one number for each level, and their common length sets
/// how many levels there are. Bonus is added to the skills, not to the costs.
/// </summary>
internal sealed record CardRules(string Id, string Name, string Type, string Color, int Bonus, int WildCardLimit, int Again, int[] Cards, int[] Coins,
    int[] Xp);
internal sealed record CharacterText(string Country, int Tour, int Trophies, string Source, string Signature, string Zone, string Text, string Bio);
internal sealed record AttributeRows(JsonElement First, JsonElement Last);
/// <summary>
/// Batting and bowling give only their first and last row; Fielding is an array with all its rows
/// written out.
/// </summary>
internal sealed record AttributeTable(AttributeRows Batting, AttributeRows Bowling, JsonElement Fielding);

/// <summary>The 36 legends, what each costs to train, and the numbers behind their skills.</summary>
internal sealed class Legends
{
    private const string File = "legends.json";

    public readonly Dictionary<string, Legend> ByKey;
    public readonly Dictionary<int, Legend> ById;
    public readonly GetCharacterReply Characters = new();
    public readonly GetRaritiesReply Rarities = new();
    public readonly GetCharAttributesReply Attributes = new();
    /// <summary>
    /// Holds the same Rarity objects as the Rarities reply, by legend key, so a change to one shows
    /// in both.
    /// </summary>
    private readonly Dictionary<string, Rarity> levels = [];
    /// <summary>
    /// Read by the field initializer, before the constructor body, which needs it for every legend.
    /// </summary>
    private readonly Dictionary<string, CardRules> rules = Table.Read<Dictionary<string, CardRules>>("cards.json");

    public Legends()
    {
        var legends = Table.Read<Legend[]>(File);
        // A key or id used twice throws here, so both dictionaries lead to exactly one legend.
        ByKey = legends.ToDictionary(legend => legend.Key);
        ById = legends.ToDictionary(legend => legend.Id);
        var classes = Table.Read<Dictionary<string, ClassText>>("classes.json");
        var abilities = Table.Read<Dictionary<string, AbilityText>>("abilities.json");
        var texts = Table.Read<Dictionary<string, CharacterText>>("characters.json");
        foreach (var legend in legends)
        {
            // The first three lookups blame legends.json, where the reference is written. The text
            // is looked up by the legend's own key, so a missing one is blamed on characters.json.
            var rarity = rules.Find(legend.Rarity, File, $"{legend.Key}.rarity");
            var playerClass = classes.Find(legend.PlayerClass, File, $"{legend.Key}.playerClass");
            var ability = abilities.Find(legend.Ability, File, $"{legend.Key}.ability");
            var text = texts.Find(legend.Key, "characters.json", legend.Key);
            Characters.Characters.Add(Character(legend, rarity, playerClass, ability, text));
            // One assignment stores the entry for lookup by key and passes the same object to the
            // reply.
            Rarities.Rarity.Add(levels[legend.Key] = Training(legend, rarity, playerClass));
        }
        FillAttributes();
    }

    /// <summary>
    /// The key must be that of a loaded legend; an unknown one throws KeyNotFoundException, without
    /// the file and field that Find would name.
    /// </summary>
    public Rarity Training(string legend) => levels[legend];

    /// <summary>
    /// The count is also the last Lvl, since Training numbers levels from 1 without gaps.
    /// </summary>
    public int HighestLevel(string legend) => levels[legend].Level.Count;

    /// <summary>Whoever has reached the last level has no use for more cards.</summary>
    public bool CanRise(InventoryCharacter legend) => legend.Level < HighestLevel(legend.Id);

    /// <summary>So many cards does somebody bring who is promised to a player and has joined him before.</summary>
    public int CardsAgain(string legend) => rules[ByKey[legend].Rarity].Again;

    /// <summary>
    /// Compares with the rarity's key in cards.json, not its Id or Name, and makes a new list at
    /// each call.
    /// </summary>
    public List<Legend> OfRarity(string rarity) => [.. ByKey.Values.Where(legend => legend.Rarity == rarity)];

    /// <summary>
    /// Only copies and joins values. A missing "number" in Look throws, while a legend without
    /// bowling facts gets an empty BowlingType.
    /// </summary>
    private static Characters Character(Legend legend, CardRules rarity, ClassText playerClass, AbilityText ability, CharacterText text) => new()
    {
        Id = legend.Key,
        CharacterId = legend.Id,
        Name = legend.Name,
        Gender = legend.Gender,
        Type = legend.IsBatter ? "Batter" : "Bowler",
        Arm = legend.Hand == "left" ? "Left" : "Right",
        RarityId = rarity.Id,
        RarityType = rarity.Type,
        Position = legend.Look.GetProperty("number").GetInt32(),
        Class = playerClass.Name,
        ClassDisplayName = playerClass.Name,
        ClassType = legend.PlayerClass,
        ClassId = playerClass.Id,
        ClassImage = playerClass.Image,
        ClassDescription = playerClass.Text,
        ClassShortDescription = playerClass.Short,
        Bio = text.Bio,
        Quote = legend.Line,
        Flag = "flag_" + text.Country,
        Image = legend.Key,
        TrophyUnlockLevel = text.Trophies,
        TourUnlockLevel = text.Tour,
        Source = text.Source,
        AbilityName = ability.Name,
        AbilityDescription = ability.Text,
        AbilityShortDesc = ability.Short,
        AbilityImage = "Ability_" + legend.Ability[1..],
        BowlingType = legend.Bowling?.Style ?? "",
        SignatureShotOrVariationBallName = text.Signature,
        SignatureShotOrVariationBallZone = text.Zone,
        SignatureShotOrVariationBallDescription = text.Text,
        SignatureShotOrVariationBallIcon = "Signature_" + legend.Key,
        Enabled = true,
    };

    /// <summary>
    /// Builds every level of one legend: skills from the class, raised by the rarity's bonus, and
    /// costs from the rarity.
    /// </summary>
    private static Rarity Training(Legend legend, CardRules rules, ClassText playerClass)
    {
        var rarity = new Rarity
        {
            Id = rules.Id, Name = rules.Name, Type = rules.Type, Color = rules.Color, ClassId = playerClass.Id,
            WildCardLimit = rules.WildCardLimit, CharId = legend.Key,
        };
        var first = Table.Message<Level>(playerClass.First, "classes.json", $"{legend.PlayerClass}.first");
        var last = Table.Message<Level>(playerClass.Last, "classes.json", $"{legend.PlayerClass}.last");
        // Must come before the loop, which uses one index for all three arrays.
        if (rules.Coins.Length != rules.Cards.Length || rules.Xp.Length != rules.Cards.Length)
            throw new TableException("cards.json", $"{legend.Rarity}: cards, coins and xp must have one number for each level");
        for (var i = 0; i < rules.Cards.Length; i++)
        {
            // The share runs from 0 at the first level to 1 at the last: with 11 levels, i = 5
            // gives 0.5. The 1.0 keeps the division from being one of whole numbers.
            var level = Table.Between(first, last, i / (rules.Cards.Length - 1.0));
            foreach (var field in Level.Descriptor.Fields.InDeclarationOrder())
                if (field.Accessor.GetValue(level) is int skill && skill > 0)
                    field.Accessor.SetValue(level, Math.Clamp(skill + rules.Bonus, 10, 100));
            // Level number and costs are set only after the bonus loop, which touches every
            // positive int field and would otherwise raise and clamp them too. There, a skill of
            // 45 with a bonus of 8 becomes 53, 97 becomes 100, and 0 stays 0.
            level.Lvl = i + 1;
            // Takes Timing with its bonus already in it, replacing whatever the class gave for
            // Agility.
            level.Agility = level.Timing;
            level.Cards = rules.Cards[i];
            level.Coins = rules.Coins[i];
            level.Xp = rules.Xp[i];
            rarity.Level.Add(level);
        }
        return rarity;
    }

    /// <summary>Skills run from 10 to 100: one row each.</summary>
    private void FillAttributes()
    {
        const string file = "attributes.json";
        var table = Table.Read<AttributeTable>(file);
        var (batFirst, batLast) = Ends<BattingCharAttribute>(table.Batting, "batting");
        var (bowlFirst, bowlLast) = Ends<BowlingCharAttribute>(table.Bowling, "bowling");
        // Makes 91 rows, so skill s stands at index s - 10. The share is 0 at skill 10, 0.5 at 55
        // and 1 at 100.
        for (var skill = 10; skill <= 100; skill++)
        {
            Attributes.BattingAttribute.Add(Table.Between(batFirst, batLast, (skill - 10) / 90.0));
            Attributes.BowlingAttribute.Add(Table.Between(bowlFirst, bowlLast, (skill - 10) / 90.0));
        }
        // Taken over row by row in file order. IdCheck later holds the academy's row numbers
        // against this count, so removing a row can stop the start.
        Attributes.FieldingAttribute.Add(table.Fielding.EnumerateArray().Select(row => Table.Message<FieldingCharAttribute>(row, file, "fielding")));

        // Reads both ends of a table as messages of one type, and names the end in the field so
        // that an error points to it.
        static (T, T) Ends<T>(AttributeRows rows, string where) where T : Google.Protobuf.IMessage<T>, new() =>
            (Table.Message<T>(rows.First, file, where + ".first"), Table.Message<T>(rows.Last, file, where + ".last"));
    }
}

/// <summary>
/// Shared by the table classes for references written in JSON, where a plain KeyNotFoundException
/// would not say which entry to correct.
/// </summary>
internal static class Lookup
{
    /// <summary>The entry, or an error that names the file and field that ask for it.</summary>
    public static T Find<T>(this IReadOnlyDictionary<string, T> table, string key, string file, string field) =>
        table.TryGetValue(key, out var found) ? found : throw new TableException(file, $"{field}: there is no '{key}'");
}
