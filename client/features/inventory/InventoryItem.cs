using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Something for a legend to wear, or for the squad to play with. An outfit consists of several pieces.</summary>
public sealed class InventoryItem
{
    private const string Face = "face_", Whole = "legend_";

    private readonly GlobalInventoryObject[] pieces;

    private InventoryItem(string name, string picture, Role rarity, ModelMeshType part, GlobalInventoryObject[] pieces) =>
        (Name, Picture, Rarity, Part, this.pieces) = (name, picture, rarity, part, pieces);

    private static GlobalInventoryHolder Catalogue => DataContainer.Instance.globalInventoryHolder;

    public string Name { get; }
    public string Picture { get; }
    public Role Rarity { get; }

    /// <summary>Where it belongs; an outfit goes by its shirt.</summary>
    public ModelMeshType Part { get; }

    public bool IsOutfit => pieces.Length > 1;

    /// <summary>A piece in which the legend came: his own picture shows it, with all else that he wears.</summary>
    public bool IsPartOfPicture => !IsOutfit && Picture.StartsWith(Whole, StringComparison.Ordinal);

    public IEnumerable<string> Ids => pieces.Select(static piece => piece.Id);

    public bool Is(InventoryItem? other) => other != null && Ids.SequenceEqual(other.Ids);

    /// <summary>What the player has to buy to have all of it.</summary>
    public IEnumerable<string> Missing => pieces.Where(static piece => !IsOwnedPiece(piece)).Select(static piece => piece.Id);

    public bool IsOwned => Array.TrueForAll(pieces, IsOwnedPiece);
    public bool IsForSale => Array.TrueForAll(pieces, static piece => IsOwnedPiece(piece) || piece is { ItemSource: "Coins" or "Gems", ItemUnits: > 0 });
    public bool CostsGems => pieces[0].ItemSource == "Gems";

    /// <summary>What the pieces cost that the player does not have yet. Gear that runs out can be bought again.</summary>
    public int Price => (int)pieces.Where(static piece => !IsOwnedPiece(piece)).Sum(static piece => piece.ItemUnits);

    /// <summary>How it helps in a match; nothing for clothes.</summary>
    public string Help => HelpOf(pieces[0]);

    public static string HelpOf(GlobalInventoryObject item) => string.Join("\n", item.LinkedPropertiesId.Select(static id =>
        DataContainer.Instance.gearAttributeFuntionalityLibary?.GearAttributes.FirstOrDefault(each => each.Id == id))
        .OfType<GearAttribute>().Select(GearAttributeFuntionalityLibary.Words));

    /// <summary>The same at a glance.</summary>
    public string[] BoostPins => [.. GearAttributeFuntionalityLibary.Of(pieces[0].Id).Select(static boost => boost.Pin)];

    /// <summary>How long it is lent when it is bought; nothing for what stays.</summary>
    public string Term => TermOf(pieces[0]);

    /// <summary>The same in short, for 24 h; nothing where all things of a kind stay.</summary>
    public string ShortTerm => Part is not (ModelMeshType.eBat or ModelMeshType.eBall) ? "" : IsOwned && Left > TimeSpan.Zero ? "left"
        : !IsOwned && pieces[0] is { ExpireTimeType: "H" or "M", ExpireTimeValue: > 0 } lent
        ? $"for {lent.ExpireTimeValue} {lent.ExpireTimeType.ToLowerInvariant()}" : "forever";

    public static string TermOf(GlobalInventoryObject item) => item.Tag == "TeamGear" && LoanOf(item) is { Length: > 0 } time ? $"For {time}." : "";

    /// <summary>24 hours, 30 minutes; nothing for what stays.</summary>
    public static string LoanOf(GlobalInventoryObject item) => item is not { ExpireTimeType: "H" or "M", ExpireTimeValue: > 0 } ? ""
        : Numbers.Counted(item.ExpireTimeValue, item.ExpireTimeType == "H" ? "hour" : "minute");

    /// <summary>Where it comes from when it cannot be bought.</summary>
    public string Source => pieces[0].ItemSource switch
    {
        "Chest" => "FOUND IN KITS", "Academy" => "UNLOCKS IN ACADEMY", "TrophyRoad" => "UNLOCKS IN TROPHY ROAD",
        "DailyLoginBonus" => "UNLOCKS IN DAILY REWARDS",
        "Leaderboard" => "UNLOCKS FROM LEADERBOARD", "ActivenessMissions" => "UNLOCKS FROM MISSIONS", _ => "NOT FOR SALE",
    };

    /// <summary>The same in a word or two.</summary>
    public string ShortSource => pieces[0].ItemSource switch
    {
        "Chest" => "KITS", "Academy" => "ACADEMY", "TrophyRoad" => "ROAD", "DailyLoginBonus" => "GIFTS", "Leaderboard" => "LEAGUE",
        "ActivenessMissions" => "MISSIONS", _ => "",
    };

    /// <summary>Leads to where it is won; nothing for what isn't won anywhere.</summary>
    public Action? Way => Doors.WayTo(pieces[0].ItemSource);

    public enum Order { Rarity, New, TimeLeft }

    /// <summary>Everything of a kind.</summary>
    public static List<InventoryItem> Of(InventoryBtnType type, CharacterFixedData? legend) =>
        [.. type == InventoryBtnType.eFullBody ? Outfits(legend!) : Pieces(type, legend)];

    /// <summary>What is in use comes first, then one's own, the best in front.</summary>
    public static IEnumerable<InventoryItem> Sort(IEnumerable<InventoryItem> items, Order order, Func<InventoryItem, bool> isInUse)
    {
        var sorted = items.OrderByDescending(isInUse).ThenByDescending(static item => item.IsOwned);
        if (order == Order.New) sorted = sorted.ThenByDescending(HasNews);
        if (order == Order.TimeLeft) sorted = sorted.ThenByDescending(static item => item.Left);
        return sorted.ThenByDescending(static item => item.Rarity);
    }

    public static ModelMeshType PartOf(InventoryBtnType type) => type switch
    {
        InventoryBtnType.eHair => ModelMeshType.eHair, InventoryBtnType.eAccessories => ModelMeshType.eAccessories,
        InventoryBtnType.eUpperBody => ModelMeshType.eUpperbody,
        InventoryBtnType.eLowerBody => ModelMeshType.eLowerbody, InventoryBtnType.eFeet => ModelMeshType.eFeet, InventoryBtnType.eGearBat => ModelMeshType.eBat,
        InventoryBtnType.eBattingTaunt => ModelMeshType.eBattingTaunt, InventoryBtnType.eBowlingTaunt => ModelMeshType.eBowlingTaunt,
        InventoryBtnType.eEmojis => ModelMeshType.eEmojis, _ => ModelMeshType.eBall,
    };

    public static bool HasNews(InventoryItem item) => item.Ids.Any(Goods.NewItems.Contains);

    /// <summary>Seconds until gear on loan runs out; zero for what stays.</summary>
    public TimeSpan Left => EndsAt is { } end ? TimeUtils.GetTimeRemaining(end) : TimeSpan.Zero;

    /// <summary>When it does, in the backend's time.</summary>
    public long? EndsAt => pieces[0] is { Tag: "TeamGear", ExpireTimeType: not "N" } gear ? UserSession.Instance.Gear.GetTeamGear(gear.Id)?.ExpireTime : null;

    private static IEnumerable<InventoryItem> Pieces(InventoryBtnType type, CharacterFixedData? legend)
    {
        var part = PartOf(type);
        var shelf = part switch
        {
            ModelMeshType.eBat or ModelMeshType.eBall => Catalogue.GetGearDataList,
            ModelMeshType.eBattingTaunt or ModelMeshType.eBowlingTaunt => Catalogue.GetTauntDataList,
            ModelMeshType.eEmojis => Catalogue.GetEmojisDataList,
            _ => legend!.characterCoustumeIdHolder.totalCostumes,
        };
        foreach (var id in shelf.Where(each => each.MeshType == part).SelectMany(static each => each.CoustumeIdList))
            // What belongs to an outfit is worn with it.
            if (Catalogue.GetGlobalInventoryObjectFromDictonary(id) is { } piece && !IsOfOutfit(piece))
                yield return new InventoryItem(piece.DisplayName, PictureOf(piece), RewardPicture.RarityOf(piece), part, [piece]);
    }

    private static bool IsOfOutfit(GlobalInventoryObject piece) => piece is { Tag: "Costume", BundleId: not ("" or "NA") };

    /// <summary>
    /// All that he puts on with it. Nobody mixes outfits, nor an outfit with single clothes: what doesn't go with it makes room for his home kit.
    /// To an outfit he may keep his own cap or sunglasses.
    /// </summary>
    public IEnumerable<string> On(CharacterFixedData legend)
    {
        string[] off = [.. legend.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset().SelectMany(static slot => slot.CoustumeIdList.Take(1))
            .Select(Catalogue.GetGlobalInventoryObjectFromDictonary).OfType<GlobalInventoryObject>().Where(IsOfOutfit).Select(PlaceOf)];
        return Outfits(legend).First().pieces.Where(home => (IsOutfit ? off.Contains(PlaceOf(home)) : off.Length > 0)
            && !Array.Exists(pieces, piece => PlaceOf(piece) == PlaceOf(home))).Select(static home => home.Id).Concat(Ids);
    }

    /// <summary>The clothes in which he came, then all that there is for him.</summary>
    private static IEnumerable<InventoryItem> Outfits(CharacterFixedData legend)
    {
        GlobalInventoryObject[] first = [.. legend.characterCoustumeIdHolder.totalCostumes.SelectMany(static slot => slot.CoustumeIdList)
            .Select(Catalogue.GetGlobalInventoryObjectFromDictonary).OfType<GlobalInventoryObject>().Where(static piece => piece.ItemSource == "Default")];
        if (first.Length > 0) yield return new InventoryItem(first[0].DisplayName, Whole + legend.id, Role.Common, ModelMeshType.eUpperbody, first);
        foreach (var bundle in DataContainer.Instance.inventoryBundlesHolder.InventoryBundlesObjectList)
        {
            if (bundle.Tag != "Costume" || InventoryBundlesHolder.GetCharacter(bundle) != legend.id) continue;
            GlobalInventoryObject[] pieces = [.. bundle.BundleItemsDetails.Select(static each => Catalogue.GetGlobalInventoryObjectFromDictonary(each.Id))
                .OfType<GlobalInventoryObject>()];
            if (pieces.Length > 0)
                yield return new InventoryItem(bundle.DisplayName, "Costume_2D_" + bundle.AssetUrl, RewardPicture.RarityOf(pieces[0]),
                    ModelMeshType.eUpperbody, pieces);
        }
    }

    /// <summary>The clothes that everybody has are seen on the legend himself, and who wears nothing on his head shows his face.</summary>
    private static string PictureOf(GlobalInventoryObject piece) =>
        piece is not { Tag: "Costume", ItemSource: "Default" } ? RewardPicture.PictureOf(piece)
        : (PlaceOf(piece) is "accessories" or "hair" ? Face : Whole) + piece.LinkedItem[0];

    /// <summary>Where it is worn: upperbody, feet.</summary>
    private static string PlaceOf(GlobalInventoryObject piece) => piece.AssetUrl.Split('_')[^1];

    private static bool IsOwnedPiece(GlobalInventoryObject piece) =>
        piece.ItemSource == "Default" || piece.Tag switch
        {
            "TeamGear" => UserSession.Instance.Goods.IsGearItemInInventory(piece.Id), "TeamTaunt" => UserSession.Instance.Goods.IsTauntItemInInventory(piece.Id),
            "Emotes" => UserSession.Instance.Goods.IsEmojiItemInInventory(piece.Id), _ => UserSession.Instance.Goods.IsCostumeItemInInventory(piece.Id),
        };
}
