using Quorvale.Engine;

namespace Quorvale;

/// <summary>An emoji that lies in one of the player's slots.</summary>
/// <param name="Index">The slot.</param>
public sealed record EmojiData(string DisplayName, string EmojiId, string AssetUrl, int Index, CharacterRarity Rarity)
{
    private static GlobalInventoryHolder Everything => DataContainer.Instance.globalInventoryHolder;

    /// <summary>What the opponent's device is told.</summary>
    public string Message => $"{Rarity}*{AssetUrl}";

    public static List<EmojiData> InitEmojiData()
    {
        var list = new List<EmojiData>();
        foreach (var (slot, item) in ItemSlots.Of(ModelMeshType.eEmojis))
            if (Enum.TryParse<CharacterRarity>(item.ItemRarity, ignoreCase: true, out var rarity))
                list.Add(new EmojiData(item.DisplayName, item.Id, item.AssetUrl, slot, rarity));
        return list;
    }

    /// <summary>The emoji that a message names; nothing when it is none of the game's.</summary>
    public static string? Read(string message) =>
        message.Split('*') is [var rarity, var asset] && Enum.TryParse<CharacterRarity>(rarity, ignoreCase: true, out _)
        && Everything.GetEmojisDataList.SelectMany(static list => list.CoustumeIdList)
        .Any(id => Everything.GetGlobalInventoryObjectFromDictonary(id)?.AssetUrl == asset) ? asset : null;
}
