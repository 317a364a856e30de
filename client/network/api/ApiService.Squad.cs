using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// The squad, and what belongs to its legends.
public sealed partial class ApiService
{
    public Task<WildCardReply?> UseWildCardAsync(string characterId, int wildCardCount, string wildCardType, OnError? onError) =>
        Send(Routes.UseWildCard, new() { CharacterId = characterId, WildCard = wildCardCount, WildCardType = wildCardType }, How.Covered, onError);

    /// <summary>Tells the backend how the squads are arranged; see <see cref="DeckKeeper"/>.</summary>
    public async Task<bool> UpdateDeckAsync(Deck userDeck, OnError? onError = null) =>
        await Send(Routes.UpdateDeck, userDeck.Clone(), How.Plain, onError) is { Success: true };

    public Task<UpgradeCharacterReply?> UpgradeCharacterAsync(string characterId, OnError? onError) =>
        Send(Routes.UpgradeCharacter, new() { CharacterId = characterId }, How.Covered, onError);

    /// <summary>Uses up what was taken into a match.</summary>
    public Task<ConsumableDataReply?> DeductUserConsumablesAsync(IEnumerable<string> consumableIds) =>
        Send(Routes.DeductUserConsumables, new() { Id = { consumableIds } }, How.Plain);

    /// <summary>The legends and items that everybody is given once.</summary>
    public Task<GlobalRewardsResp?> UpdateUserInventoryAsync(OnError? onError) => Send(Routes.AddInventoryItems, new() { Type = 1 }, How.Plain, onError);

    /// <summary>For developers: overwrites levels and balances.</summary>
    public Task<UpdateCheatReply?> UpdateCheatAsync(IEnumerable<InventoryCharacter> characters, int gems, int coins, int academy, int trophy,
        int tour) => Send(Routes.UpdateCheat, new()
    {
        Characters = { characters }, Gems = gems, Coins = coins, AcademyLevel = academy, Trophy = trophy, Tour = tour,
    }, How.Plain);
}
