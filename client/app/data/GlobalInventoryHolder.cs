using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where an item or a legend comes from. The backend sends these names.</summary>
public enum InventoryItemUnlockFrom
{
    Default, Academy, DailyLoginBonus, TrophyRoad, Leaderboard, Chest, ActivenessMissions, Gems, Coins, SpinWheel, Tour1, Tour2, Tour3, Tour4, Tour5,
    Tour6, Tour7,
}

/// <summary>The catalogue of everything that can be owned: costumes, gear, taunts, emotes, consumables and badges.</summary>
public sealed class GlobalInventoryHolder
{
    private static readonly ModelMeshType[] CostumeParts =
        [ModelMeshType.eUpperbody, ModelMeshType.eLowerbody, ModelMeshType.eFeet, ModelMeshType.eHead, ModelMeshType.eHair, ModelMeshType.eAccessories];

    private readonly Dictionary<string, GlobalInventoryObject> GlobalInventoryObjectDictonary = [];

    public List<GlobalCostumeTauntGearObject> GlobalInventoryObjectList { get; } = [];
    public List<GlobalInventoryObject> teamBadges { get; private set; } = [];
    public List<CharacterCoustumeIdHolderBasedOnType> GetGearDataList { get; } = [];
    public List<CharacterCoustumeIdHolderBasedOnType> GetTauntDataList { get; } = [];
    public List<CharacterCoustumeIdHolderBasedOnType> GetEmojisDataList { get; } = [];

    public void UpdateScriptableGlobalInventoryDataFromApi(GlobalInventoryCostumeTauntGearReply reply)
    {
        GlobalInventoryObjectDictonary.Clear();
        GetGearDataList.Clear();
        GetTauntDataList.Clear();
        GetEmojisDataList.Clear();
        GlobalInventoryObjectList.Clear();
        Trunk.Instance.Unpack();
        GlobalInventoryObjectList.AddRange(reply.Details);
        foreach (var group in GlobalInventoryObjectList)
        {
            // Whatever stands in the catalogue can be found in it. Of two with one id the first holds.
            foreach (var item in ListsOf(group).SelectMany(static list => list)) GlobalInventoryObjectDictonary.TryAdd(item.Id, item);
            Take(group.Tag, ListsOf(group));
        }
        teamBadges = [.. GlobalInventoryObjectList.SelectMany(static group => ListsOf(group)[0]).Where(static item => item.Key == "Badge")];
    }

    public GlobalInventoryObject? GetGlobalInventoryObjectFromDictonary(string id) => GlobalInventoryObjectDictonary.GetValueOrDefault(id);

    /// <summary>The picture of a squad's badge: the coach's for who has chosen none, and empty for one that nobody knows.</summary>
    /// <param name="isOpponent">In the colours of the other side.</param>
    public string BadgeOf(string id, bool isOpponent = false) =>
        GetGlobalInventoryObjectFromDictonary(id == "" ? AppConfig.coachBadgeId : id)?.AssetUrl is not { Length: > 0 } badge ? "" : isOpponent ? badge + "_Opponent" : badge;

    public static int GetRarity(GlobalInventoryObject item) => RarityHolder.GetRarityIndex(item.ItemRarity);

    /// <summary>The legend to whom the item belongs; empty when it is anybody's.</summary>
    public static string GetCharacter(GlobalInventoryObject item) => item.LinkedItem.Count > 0 ? item.LinkedItem[0] : "";

    private void Take(string tag, IList<GlobalInventoryObject>[] lists)
    {
        switch (tag)
        {
            case "Costume":
                for (var i = 0; i < CostumeParts.Length; i++)
                    foreach (var item in lists[i]) AddCostumeToInventory(item, CostumeParts[i]);
                break;
            case "TeamGear":
                AddGearToInventory(lists[0], ModelMeshType.eBat);
                AddGearToInventory(lists[1], ModelMeshType.eBall);
                break;
            case "TeamTaunt":
                GetTauntDataList.Add(IdsOf(lists[0], ModelMeshType.eBattingTaunt));
                GetTauntDataList.Add(IdsOf(lists[1], ModelMeshType.eBowlingTaunt));
                FillSlots(lists[0], ModelMeshType.eBattingTaunt, UserSession.Instance.Goods.IsTauntItemInInventory);
                FillSlots(lists[1], ModelMeshType.eBowlingTaunt, UserSession.Instance.Goods.IsTauntItemInInventory);
                break;
            case "Emotes":
                GetEmojisDataList.Add(IdsOf(lists[0].OrderBy(KindOfEmote), ModelMeshType.eEmojis));
                FillSlots(lists[0], ModelMeshType.eEmojis, UserSession.Instance.Goods.IsEmojiItemInInventory);
                break;
        }
    }

    /// <summary>Hangs a costume into its legend's wardrobe. Where an outfit has nothing for that part yet, the first one is put on.</summary>
    private void AddCostumeToInventory(GlobalInventoryObject item, ModelMeshType part)
    {
        if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(GetCharacter(item)) is not { } legend) return;
        var wardrobe = legend.characterCoustumeIdHolder;
        CharacterCoustumeIdHolder.Add(wardrobe.totalCostumes, part, item.Id);
        PutOn(wardrobe.currentCostumes_Preset_1, 0);
        PutOn(wardrobe.currentCostumes_Preset_2, 1);

        void PutOn(List<CharacterCoustumeIdHolderBasedOnType> outfit, int preset)
        {
            if (outfit.Exists(each => each.MeshType == part)) return;
            CharacterCoustumeIdHolder.Add(outfit, part,
                Remembered(Constants.PlayerPrefNames.GetCostumePlayerPrefKey(legend.mCharacterId, part, preset), item.Id));
        }
    }

    private void AddGearToInventory(IList<GlobalInventoryObject> items, ModelMeshType part)
    {
        var gear = IdsOf(items, part);
        GetGearDataList.Add(gear);
        if (gear.CoustumeIdList.Count > 0) Remembered(OwnGear.GearKey(part), gear.CoustumeIdList[0]);
    }

    private static CharacterCoustumeIdHolderBasedOnType IdsOf(IEnumerable<GlobalInventoryObject> items, ModelMeshType part) =>
        new(part) { CoustumeIdList = [.. items.Select(static item => item.Id)] };

    /// <summary>A new player gets what he owns into his slots. Whoever has chosen once keeps his choice.</summary>
    private static void FillSlots(IList<GlobalInventoryObject> items, ModelMeshType part, Func<string, bool> isOwned)
    {
        if (ItemSlots.In(part, 0) != "") return;
        foreach (var item in items.Where(item => isOwned(item.Id)).Take(ItemSlots.Count)) ItemSlots.PutWhereFree(part, item.Id);
    }

    private static string Remembered(string key, string otherwise)
    {
        if (Preferences.GetText(key) is { Length: > 0 } known) return known;
        Preferences.Set(key, otherwise);
        return otherwise;
    }

    /// <summary>Faces first, then words, then legends.</summary>
    private static int KindOfEmote(GlobalInventoryObject emote) =>
        emote.AssetUrl.Contains("Text", StringComparison.Ordinal) ? 1 : emote.AssetUrl.Contains("Legend", StringComparison.Ordinal) ? 2 : 0;

    private static IList<GlobalInventoryObject>[] ListsOf(GlobalCostumeTauntGearObject group)
    {
        var items = group.Items ?? new GlobalCostumeTauntGearItemsObject();
        return [items.Type1, items.Type2, items.Type3, items.Type4, items.Type5, items.Type6, items.Type7];
    }
}
