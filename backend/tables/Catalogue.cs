/*
 * Turns JSON tables into lookups and reply messages, all within the constructor. AddOutfits makes
 * costume pieces out of looks and offers, while the other groups are read as messages; both pass
 * through AddGroup, which checks and registers the items. The steps build on one another: boosts
 * are read first because AddGroup checks against them, and NameGear, AddBoosters and AddSet work
 * on items registered before. Items and Groups hold the same objects, so a name set late shows in
 * both. A failed check throws, and then no catalogue comes about.
 */
using System.Text.Json;
using Api;

namespace Quorvale.Backend.Tables;

internal sealed record OutfitLook(string Key, string Name, string Rarity, string Shirt, string Trim, string Trousers, string Shoes,
    int Pattern = 0, string[]? With = null, string Legs = "", string Feet = "", string? Cap = null);
internal sealed record GearLook(string Key, string Name, string Rarity, string Body, string Accent);
internal sealed record GearLooks(GearLook[] Bats, GearLook[] Balls);
/// <summary>
/// Source and Price go to the pieces. With Single they are sold one by one and no bundle is made;
/// Parts, where given, replaces the choice of pieces that the look would lead to.
/// </summary>
internal sealed record OutfitOffer(string Design, string Source, string[] Legends, int Price = 0, bool Single = false, string[]? Parts = null);
internal sealed record BoosterPack(string Id, string Name, string Text, string Rarity, int Units);
internal sealed record GearSet(string Id, string Name, string Rarity, string[] Gear);
internal sealed record CatalogueTable(OutfitOffer[] Outfits, Dictionary<string, JsonElement> Groups, BoosterPack[] Boosters, GearSet[] Sets);

/// <summary>Everything that can be owned: outfits, bats, balls, taunts, emojis, boosters and badges, and the bundles made of them.</summary>
internal sealed class Catalogue
{
    private const string File = "catalogue.json";
    /// <summary>
    /// The order counts: the first piece of an outfit bears what is left over when its price is
    /// divided.
    /// </summary>
    private static readonly string[] Worn = ["upperbody", "lowerbody", "feet"];
    private static readonly string[] Body = ["head", "hair", Accessories];

    /// <summary>What is worn on top of clothes. An outfit without any takes off those of another one.</summary>
    private const string Accessories = "accessories";

    public readonly GlobalInventoryCostumeTauntGearReply Groups = new();
    public readonly InventoryBundleItemReply Bundles = new();
    public readonly GetGearAttributesReply Boosts = new();
    public readonly Dictionary<string, GlobalInventoryObject> Items = [];
    public readonly Dictionary<string, InventoryBundleItemsObject> BundleById = [];
    /// <summary>
    /// Units of each booster pack by its id. The bundle of the same id lists only which boosters
    /// there are, each with unit 1.
    /// </summary>
    public readonly Dictionary<string, int> BoostersIn = [];
    public readonly List<GlobalInventoryObject> Consumables = [];

    public Catalogue(Legends legends)
    {
        var table = Table.Read<CatalogueTable>(File);
        Boosts.GearAttributes.Add(Table.Messages<GearAttribute>("boosts.json"));
        AddOutfits(legends, table.Outfits);
        foreach (var (tag, lists) in table.Groups) AddGroup(tag, Table.Message<GlobalCostumeTauntGearItemsObject>(lists, File, tag));
        NameGear();
        foreach (var pack in table.Boosters) AddBoosters(pack);
        foreach (var set in table.Sets) AddSet(set);
    }

    /// <summary>Badges that anybody may wear.</summary>
    public GlobalInventoryObject[] PlainBadges => field ??= [.. OfTag("TeamBadge").Where(static badge => badge.ItemSource is "Default" or "Coins" or "Gems")];

    /// <summary>
    /// Goes through all items each time it is enumerated, and finds only what AddGroup has already
    /// tagged.
    /// </summary>
    public IEnumerable<GlobalInventoryObject> OfTag(string tag) => Items.Values.Where(item => item.Tag == tag);

    /// <summary>
    /// Relies on costume ids ending in their part, as Add in AddOutfits builds them: "costume_",
    /// legend, look, then "_accessories".
    /// </summary>
    public static bool IsAccessory(string costume) => costume.EndsWith("_" + Accessories, StringComparison.Ordinal);

    private void AddOutfits(Legends legends, OutfitOffer[] offers)
    {
        var looks = Table.Read<OutfitLook[]>("outfits.json").ToDictionary(look => look.Key);
        var costumes = new GlobalCostumeTauntGearItemsObject();
        // Each legend gets all six pieces of the default look at price 0. They come before the
        // offers, so they stand first in each list.
        foreach (var legend in legends.ByKey.Keys)
            foreach (var part in Worn.Concat(Body)) Add(legend, looks["default"], part, "Default", 0);
        foreach (var offer in offers)
        {
            var look = looks.Find(offer.Design, File, "outfits.design");
            foreach (var legend in offer.Legends)
            {
                legends.ByKey.Find(legend, File, $"outfits.{offer.Design}.legends");
                var bundle = new InventoryBundleItemsObject
                {
                    BundleId = $"outfit_{legend}_{look.Key}", BundleClass = "Outfit", BundleStatus = true, Tag = "Costume", ItemRarity = look.Rarity,
                    AssetUrl = $"{legend}_{look.Key}", DisplayName = look.Name, ItemDescription = $"{look.Name} for {legends.ByKey[legend].Name}",
                };
                // Nobody wears sunglasses over his glasses.
                var hasGlasses = legends.ByKey[legend].Look.GetProperty("glasses").GetBoolean();
                // Parts named in the offer win. Otherwise a chain adds accessories for everybody,
                // and shades only for a legend without glasses; so one design can have four pieces
                // for one legend and three for another. A look without With has three.
                string[] parts = offer.Parts
                    ?? (look.With?.Any(part => part == "Chain" || part == "Shades" && !hasGlasses) == true ? [.. Worn, Accessories] : Worn);
                foreach (var part in parts)
                {
                    // All pieces together cost what the outfit does.
                    var share = offer.Price / parts.Length;
                    // The division rounds down, and the first piece takes the rest: a price of 100
                    // over three pieces gives 34, 33 and 33.
                    var item = Add(legend, look, part, offer.Source, part == parts[0] ? offer.Price - (parts.Length - 1) * share : share);
                    // A single piece keeps "NA" as its bundle id, and the bundle prepared above is
                    // not registered.
                    if (offer.Single) continue;
                    item.BundleId = bundle.BundleId;
                    bundle.BundleItemsDetails.Add(new BundleItemDetails { Id = item.Id, Type = "Costume", Unit = 1 });
                }
                if (!offer.Single) AddBundle(bundle);
            }
        }
        // Only now do the costumes get their tag and enter Items. It has to wait until the lists
        // are full, because AddGroup goes through them once.
        AddGroup("Costume", costumes);

        GlobalInventoryObject Add(string legend, OutfitLook look, string part, string source, int price)
        {
            var item = new GlobalInventoryObject
            {
                Id = $"costume_{legend}_{look.Key}_{part}", AssetUrl = $"{legend}_{look.Key}_{part}",
                DisplayName = (source, part) switch { ("Default", Accessories) => "Nothing Extra", ("Default", "hair") => "Own Style", _ => look.Name },
                Description = look.Name, ItemRarity = look.Rarity, ItemSource = source, ItemUnits = price, BundleId = "NA", ItemActive = true,
                ItemClass = source == "Default" ? "Default" : "", LinkedItem = { legend },
            };
            // The list a piece lies in tells its kind; accessories take the last branch.
            var list = part switch
            {
                "upperbody" => costumes.Type1, "lowerbody" => costumes.Type2, "feet" => costumes.Type3, "head" => costumes.Type4,
                "hair" => costumes.Type5, _ => costumes.Type6,
            };
            list.Add(item);
            return item;
        }
    }

    private void AddGroup(string tag, GlobalCostumeTauntGearItemsObject lists)
    {
        // The seven lists are gone through as one, since tag and checks are the same for all of
        // them.
        foreach (var item in new[] { lists.Type1, lists.Type2, lists.Type3, lists.Type4, lists.Type5, lists.Type6, lists.Type7 }.SelectMany(list => list))
        {
            item.Tag = tag;
            item.ItemActive = true;
            // Ids are unique across all groups, not just within one tag, because Items is a single
            // lookup.
            if (!Items.TryAdd(item.Id, item)) throw new TableException(File, $"{tag}: '{item.Id}' stands there twice");
            if (tag == "Consumable") Consumables.Add(item);
            // Each linked boost must be among those read from boosts.json, so a misspelt id stops
            // the loading here.
            foreach (var boost in item.LinkedPropertiesId)
                if (Boosts.GearAttributes.All(known => known.Id != boost))
                    throw new TableException(File, $"{item.Id}.linked_properties_id: there is no '{boost}'");
        }
        Groups.Details.Add(new GlobalCostumeTauntGearObject { Tag = tag, Items = lists });
    }

    /// <summary>Names and rarities of bats and balls stand beside their colours, where the game's models find them too.</summary>
    private void NameGear()
    {
        var looks = Table.Read<GearLooks>("gear.json");
        foreach (var (gear, itemClass) in looks.Bats.Select(bat => (bat, "batting")).Concat(looks.Balls.Select(ball => (ball, "bowling"))))
        {
            // Look and item meet where the item's AssetUrl equals the look's key. The item is
            // changed in place, which Groups shows too.
            var item = OfTag("TeamGear").FirstOrDefault(item => item.AssetUrl == gear.Key)
                ?? throw new TableException(File, $"TeamGear: '{gear.Key}' is missing");
            (item.DisplayName, item.ItemRarity, item.ItemClass, item.Description) = (gear.Name, gear.Rarity, itemClass, gear.Name);
        }
        // The check the other way round: the loop finds looks without an item, this finds an item
        // whose name is still empty after it.
        if (OfTag("TeamGear").FirstOrDefault(item => item.DisplayName == "") is { } nameless)
            throw new TableException("gear.json", $"'{nameless.AssetUrl}' is missing");
    }

    private void AddBoosters(BoosterPack pack)
    {
        BoostersIn.Add(pack.Id, pack.Units);
        var bundle = new InventoryBundleItemsObject
        {
            BundleId = pack.Id, BundleClass = "Boosters", BundleStatus = true, Tag = "Consumable", ItemRarity = pack.Rarity,
            AssetUrl = pack.Id, DisplayName = pack.Name, ItemDescription = pack.Text,
        };
        // Every pack lists all consumables, so the groups must have been added before. Packs
        // differ in their units, not in their contents.
        foreach (var item in Consumables) bundle.BundleItemsDetails.Add(new BundleItemDetails { Id = item.Id, Type = "Consumable", Unit = 1 });
        AddBundle(bundle);
    }

    /// <summary>Bat and ball that belong together.</summary>
    private void AddSet(GearSet set)
    {
        var bundle = new InventoryBundleItemsObject
        {
            BundleId = set.Id, BundleClass = "Gear", BundleStatus = true, Tag = "TeamGear", ItemRarity = set.Rarity, AssetUrl = set.Id,
            DisplayName = set.Name, ItemDescription = set.Name,
        };
        // Gear is looked up by item id here, not by AssetUrl as in NameGear.
        foreach (var gear in set.Gear)
            bundle.BundleItemsDetails.Add(new BundleItemDetails { Id = Items.Find(gear, File, set.Id).Id, Type = "TeamGear", Unit = 1 });
        AddBundle(bundle);
    }

    private void AddBundle(InventoryBundleItemsObject bundle)
    {
        Bundles.Details.Add(bundle);
        // Outfits, booster packs and gear sets share one lookup, so an id used twice among them
        // makes Add throw.
        BundleById.Add(bundle.BundleId, bundle);
    }
}
