using Api;

namespace Quorvale;

/// <summary>Clothes, taunts, emojis, boosters and gear that the player owns, and which of them he has not looked at yet.</summary>
public sealed class Goods(UserSession player)
{
    private VirtualGoods All => player.myUser.VirtualGoods;

    public bool IsCostumeItemInInventory(string id) => All.Costumes.Any(item => item.Id == id);
    public bool IsGearItemInInventory(string id) => All.TeamGears.Any(item => item.Id == id);
    public bool IsTauntItemInInventory(string id) => All.TeamTaunts.Any(item => item.Id == id);
    public bool IsEmojiItemInInventory(string id) => All.TeamEmotes.Any(item => item.Id == id);

    public List<Consumable> GetMyConsumableList() => [.. All.Consumables];

    /// <summary>Uses up what the player has chosen for his match.</summary>
    public async Task DeductUserConsumablesAsync(IReadOnlyList<string> chosen)
    {
        if (chosen.Count == 0 || await NetworkService.ApiService.DeductUserConsumablesAsync(chosen) is not { } reply) return;
        foreach (var id in chosen)
            if (reply.ConsumableValue.TryGetValue(id, out var units) && All.Consumables.FirstOrDefault(item => item.Id == id) is { } owned)
                owned.Units = units;
    }

    /// <summary>Lets the inventory show an item as new until the player has seen it. What everybody owns is never new.</summary>
    public static void AddInventoryItemForNewTag(string id)
    {
        var data = DataContainer.Instance;
        if (data.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id) is not { } item
            || item.ItemSource.Equals("Default", StringComparison.OrdinalIgnoreCase) || item.AssetUrl.Contains("head", StringComparison.Ordinal)) return;
        if (GlobalInventoryHolder.GetCharacter(item) is { Length: > 0 } legend && data.allCharactersDataHolderObj.GetCharacterById(legend)?.locked == true)
            return;
        if (!NewItems.Contains(id)) NewItems = [.. NewItems, id];
    }

    /// <summary>The ids of items that the player has not looked at yet.</summary>
    public static List<string> NewItems
    {
        get => PlayerPrefsHelper.Read<InventoryNewTagHolder>(Constants.PlayerPrefNames.InventoryNewTag)?.mNewInventoryItemIdList ?? [];
        set => PlayerPrefsHelper.Keep(Constants.PlayerPrefNames.InventoryNewTag, new InventoryNewTagHolder(value));
    }

    private sealed record InventoryNewTagHolder(List<string>? mNewInventoryItemIdList);
}
