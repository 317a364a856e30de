using Api;
using Quorvale.Engine;

namespace Quorvale;

// Legends, costumes, taunts, emotes and consumables that the player owns.
public sealed partial class UserSession
{
    public InventoryCharacter? GetCharacterFromInventory(string cardId) => UserCharacterInventory.GetValueOrDefault(cardId);

    public (bool Locked, int Level, int Units) GetCharacterLevel(string id) =>
        GetCharacterFromInventory(id) is { } owned ? (false, owned.Level, owned.Units) : (true, 1, 0);

    public bool IsCostumeItemInInventory(string id) => myUser.VirtualGoods.Costumes.Any(item => item.Id == id);
    public bool IsGearItemInInventory(string id) => myUser.VirtualGoods.TeamGears.Any(item => item.Id == id);
    public bool IsTauntItemInInventory(string id) => myUser.VirtualGoods.TeamTaunts.Any(item => item.Id == id);
    public bool IsEmojiItemInInventory(string id) => myUser.VirtualGoods.TeamEmotes.Any(item => item.Id == id);

    public List<Consumable> GetMyConsumableList() => [.. myUser.VirtualGoods.Consumables];

    /// <summary>Lets the inventory show an item as new until the player has seen it. What everybody owns is never new.</summary>
    public void AddInventoryItemForNewTag(string id)
    {
        var data = DataContainer.Instance;
        if (data.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id) is not { } item
            || item.ItemSource.Equals("Default", StringComparison.OrdinalIgnoreCase) || item.AssetUrl.Contains("head", StringComparison.Ordinal)) return;
        if (GlobalInventoryHolder.GetCharacter(item) is { Length: > 0 } legend && data.allCharactersDataHolderObj.GetCharacterById(legend)?.locked == true)
            return;
        var tagged = NewItems;
        if (tagged.Contains(id)) return;
        tagged.Add(id);
        NewItems = tagged;
    }

    /// <summary>The ids of items that the player has not looked at yet.</summary>
    public static List<string> NewItems
    {
        get => PlayerPrefsHelper.Read<InventoryNewTagHolder>(Constants.PlayerPrefNames.InventoryNewTag)?.mNewInventoryItemIdList ?? [];
        set => PlayerPrefsHelper.Keep(Constants.PlayerPrefNames.InventoryNewTag, new InventoryNewTagHolder(value));
    }

    private sealed record InventoryNewTagHolder(List<string>? mNewInventoryItemIdList);
}
