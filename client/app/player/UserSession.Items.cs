using System.Text.Json;
using Api;
using Quorvale.Engine;

namespace Quorvale;

// Legends, costumes, taunts, emotes and consumables that the player owns.
public sealed partial class UserSession
{
    public InventoryCharacter? GetCharacterFromInventory(string cardId) => UserCharacterInventory.GetValueOrDefault(cardId);

    public (bool Locked, int Level, int Units) GetCharacterLevel(string id) =>
        GetCharacterFromInventory(id) is { } owned ? (false, owned.Level, owned.Units) : (true, 1, 0);

    /// <summary>Adds cards of a legend; the first one brings the legend himself. Returns how many cards there are then.</summary>
    /// <param name="rewardPlace">The number of the place where they came from.</param>
    public int AddCharacterToInventory(string cardId, int count, string rewardPlace)
    {
        var legends = DataContainer.Instance.allCharactersDataHolderObj;
        if (GetCharacterFromInventory(cardId) is { } owned)
        {
            owned.Units += count;
            AnalyticsDetail.ItemFlow($"card {cardId}", count, 1, rewardPlace, owned.Units);
        }
        else
        {
            owned = new InventoryCharacter { Id = cardId, Units = count, Level = legends.GetCharacterById(cardId)?.level ?? 1 };
            UserCharacterInventory.Add(cardId, owned);
            legends.SetNew(cardId, true);
            AnalyticsDetail.ItemFlow($"character {cardId}", 1, 1, rewardPlace, UserCharacterInventory.Count);
        }
        Message.Publish(new CharacterCardAdded(cardId, owned.Units));
        return owned.Units;
    }

    public bool IsCostumeItemInInventory(string id) => myUser.VirtualGoods.Costumes.Any(item => item.Id == id);
    public bool IsGearItemInInventory(string id) => myUser.VirtualGoods.TeamGears.Any(item => item.Id == id);
    public bool IsTauntItemInInventory(string id) => myUser.VirtualGoods.TeamTaunts.Any(item => item.Id == id);
    public bool IsEmojiItemInInventory(string id) => myUser.VirtualGoods.TeamEmotes.Any(item => item.Id == id);

    public void AddCostumeToInventory(string id, int count, bool showNewTag)
    {
        myUser.VirtualGoods.Costumes.Add(new Costume { Id = id, Units = count });
        if (showNewTag) AddInventoryItemForNewTag(id);
    }

    public void AddTauntToInventory(string id, int count, bool showNewTag)
    {
        myUser.VirtualGoods.TeamTaunts.Add(new TeamTaunt { Id = id, Units = count });
        if (showNewTag) AddInventoryItemForNewTag(id);
    }

    public void AddEmojisToInventory(string id, int count, bool showNewTag)
    {
        myUser.VirtualGoods.TeamEmotes.Add(new TeamEmote { Id = id, Units = count });
        if (showNewTag) AddInventoryItemForNewTag(id);
    }

    public void AddCostumeBundleToInventory(IEnumerable<string> bundleIds)
    {
        var data = DataContainer.Instance;
        foreach (var bundleId in bundleIds)
            foreach (var item in data.inventoryBundlesHolder.GetBundleById(bundleId)?.BundleItemsDetails ?? [])
                if (data.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(item.Id) != null) AddCostumeToInventory(item.Id, 1, true);
    }

    public void AddProfileBadge(string badgeId) => myUser.VirtualGoods.TeamBadges.Add(new TeamBadge { Id = badgeId });

    public List<Consumable> GetMyConsumableList() => [.. myUser.VirtualGoods.Consumables];

    /// <summary>Tops up a consumable that the player already has; others are ignored.</summary>
    public void AddConsumableToInventory(string id, int count)
    {
        if (myUser.VirtualGoods.Consumables.FirstOrDefault(item => item.Id == id) is { Units: { } units } owned) owned.Units = units + count;
    }

    /// <summary>Lets the inventory show an item as new until the player has seen it. What everybody owns is never new.</summary>
    public void AddInventoryItemForNewTag(string id)
    {
        var data = DataContainer.Instance;
        if (data.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id) is not { } item
            || item.ItemSource.Equals("Default", StringComparison.OrdinalIgnoreCase) || item.AssetUrl.Contains("head", StringComparison.Ordinal)) return;
        if (GlobalInventoryHolder.GetCharacter(item) is { Length: > 0 } legend && data.allCharactersDataHolderObj.GetCharacterById(legend)?.locked == true) return;
        var tagged = NewItems;
        if (tagged.Contains(id)) return;
        tagged.Add(id);
        NewItems = tagged;
    }

    /// <summary>The ids of items that the player has not looked at yet.</summary>
    public static List<string> NewItems
    {
        get
        {
            try { return JsonSerializer.Deserialize<InventoryNewTagHolder>(Preferences.GetText(Constants.PlayerPrefNames.InventoryNewTag, "{}"))?.mNewInventoryItemIdList ?? []; }
            catch (JsonException) { return []; }
        }
        set => Preferences.Set(Constants.PlayerPrefNames.InventoryNewTag, JsonSerializer.Serialize(new InventoryNewTagHolder(value)));
    }

    private sealed record InventoryNewTagHolder(List<string>? mNewInventoryItemIdList);
}
