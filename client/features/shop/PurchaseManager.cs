using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Every purchase of the shop, for gems or for what would be money. The backend knows the prices, takes them, and tells what came of it.</summary>
public static class PurchaseManager
{
    private const int Pack = 0, Deal = 1, Offer = 2;

    private sealed class Counter { public bool IsBusy; }

    public static Task<IReadOnlyList<Gain>?> PurchaseAsync(ShopPack pack) => PurchaseAsync([pack], "");

    /// <param name="payment">The number of the payment; empty for what costs gems.</param>
    public static Task<IReadOnlyList<Gain>?> PurchaseAsync(IReadOnlyList<ShopPack> packs, string payment) => Send(new MarketPurchaseItemRequest
    {
        StoreId = ShopWindowDataFetch.Instance.MainStoreId ?? "", SlotId = packs[0].SlotId, PurchaseType = Pack,
        Packs = { packs.Select(static pack => new Packs { Id = pack.PackID }) }, TransId = payment,
    });

    /// <param name="rarity">Common, Rare or Epic: the row of the day's cards.</param>
    public static Task<IReadOnlyList<Gain>?> PurchaseAsync(DailyDealsData deal, string rarity) =>
        Send(new MarketPurchaseItemRequest { PurchaseType = Deal, CharId = deal.CharId, CharType = rarity });

    public static Task<IReadOnlyList<Gain>?> PurchaseAsync(OfferData offer, string payment) =>
        Send(new MarketPurchaseItemRequest { PurchaseType = Offer, Packs = { new Packs { Id = offer.Id } }, TransId = payment });

    /// <summary>One purchase at a time: a second press while the first is on its way buys nothing.</summary>
    private static async Task<IReadOnlyList<Gain>?> Send(MarketPurchaseItemRequest request)
    {
        var counter = Game.Service<Counter>();
        if (counter.IsBusy) return null;
        counter.IsBusy = true;
        try { return await UserSession.Instance.Claims.Purchase(request); }
        finally { counter.IsBusy = false; }
    }
}
