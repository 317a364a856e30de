using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

/// <summary>The legends that the player owns, their levels and their cards.</summary>
public sealed class OwnLegends(UserSession player)
{
    private static ApiService Api => NetworkService.ApiService;

    /// <summary>By their ids.</summary>
    public Dictionary<string, InventoryCharacter> UserCharacterInventory { get; } = [];

    public InventoryCharacter? GetCharacterFromInventory(string cardId) => UserCharacterInventory.GetValueOrDefault(cardId);

    public (bool Locked, int Level, int Units) GetCharacterLevel(string id) =>
        GetCharacterFromInventory(id) is { } owned ? (false, owned.Level, owned.Units) : (true, 1, 0);

    /// <summary>The player's record is a new one.</summary>
    public void TakeUp()
    {
        UserCharacterInventory.Clear();
        foreach (var character in player.myUser.Inventory.Characters) UserCharacterInventory[character.Id] = character;
        DataContainer.Instance.allCharactersDataHolderObj.TakeUp();
    }

    /// <summary>Raises a legend's level. The answer tells new balances, not what it cost.</summary>
    public async Task UpgradeCharacter(string id, Action? onSuccess, OnError? onError)
    {
        if (await Api.UpgradeCharacterAsync(id, onError) is not { Success: true } reply || GetCharacterFromInventory(id) is not { } owned) return;
        (owned.Level, owned.Units) = (reply.Level, reply.UpdatedCard);
        foreach (var shown in player.myUser.Inventory.TopCharacters.Where(shown => shown.Id == id)) shown.Level = reply.Level;
        AnalyticsDetail.ItemFlowCoin(player.Coins - reply.UpdatedCoins, 0, 3, reply.UpdatedCoins);
        (player.Coins, player.AcademyXp, player.AcademyLevel) = (reply.UpdatedCoins, reply.AcademyXp, reply.AcademyLevel);
        player.Save();
        Message.Publish(new CharacterUpgraded(id));
        onSuccess?.Invoke();
    }

    /// <param name="onSuccess">Hears how many cards and how many wild cards there are now.</param>
    public async Task UseWildCardAsync(string characterId, int count, string type, Action<int, int>? onSuccess, OnError? onError)
    {
        if (await Api.UseWildCardAsync(characterId, count, type, onError) is { } reply) onSuccess?.Invoke(reply.UpdatedCard, reply.UpdatedWildCard);
    }
}
