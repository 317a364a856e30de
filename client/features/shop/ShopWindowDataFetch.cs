using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the backend's market sells. Screens read it at once and hear of news by asking again.</summary>
public sealed class ShopWindowDataFetch
{
    public const int KitSlot = 1, CoinSlot = 3, GemSlot = 4;
    private const int Most = 1000, AnyTag = -1, AllSlots = 0;

    private readonly Dictionary<string, MarketPacks> _packIdToMarketPack = [];
    private MarketRecordList? mListMarketRecords;
    private GetOfferSystemReply? mGetOfferSystemReply;
    private long readAt;

    public string? MainStoreId { get; private set; }

    /// <summary>Counts the answers that told something else than the one before.</summary>
    public int News { get; private set; }

    public static ShopWindowDataFetch Instance => Game.Service<ShopWindowDataFetch>();

    private static string NextGift => $"ShopGift_{UserSession.Instance.UserId}";

    /// <summary>As far as he knows from his last visit, something in the shop costs nothing just now.</summary>
    public static bool HasGift => Preferences.GetInt(NextGift) is > 0 and var at && at <= AppService.ServerTimeStamp;

    /// <summary>The lobby tells of the next gift without asking the market for it.</summary>
    public void RememberGift()
    {
        var times = PacksOf(GemSlot).Where(static pack => pack.IsFree).Select(static pack => AppService.ServerTimeStamp + (long)pack.Wait.TotalSeconds)
            .Concat(AllOffers.Where(static offer => offer.EndTime > AppService.ServerTimeStamp).Select(static offer => offer.StartTime));
        Preferences.Set(NextGift, (int)times.DefaultIfEmpty().Min());
    }

    /// <summary>The market has answered at least once.</summary>
    public bool IsKnown => mListMarketRecords != null;

    public DailyDeals? DailyDeals => mListMarketRecords?.DailyDeals;

    /// <summary>Those that run now.</summary>
    public IReadOnlyList<OfferData> Offers =>
        [.. AllOffers.Where(static offer => offer.StartTime <= AppService.ServerTimeStamp && offer.EndTime > AppService.ServerTimeStamp)];

    /// <summary>The first of those that are still to come.</summary>
    public OfferData? NextOffer => AllOffers.Where(static offer => offer.StartTime > AppService.ServerTimeStamp).MinBy(static offer => offer.StartTime);

    private IEnumerable<OfferData> AllOffers => mGetOfferSystemReply?.OfferList ?? [];

    /// <summary>Asks for everything anew. What cannot be had stays as it was.</summary>
    /// <returns>Whether the market answered.</returns>
    public async Task<bool> ReFetchMarketRecord()
    {
        var api = NetworkService.ApiService;
        // Where no store has a name the market shows what it has for everybody.
        MainStoreId ??= (await api.ListActiveStoreData(null))?.ActiveStore.FirstOrDefault()?.Id;
        var isNews = false;
        if (await api.ListMarketPacksData(null, Most) is { MarketPacks.Count: > 0 } packs)
        {
            isNews = packs.MarketPacks.Any(pack => !pack.Equals(_packIdToMarketPack.GetValueOrDefault(pack.PackId)));
            _packIdToMarketPack.Clear();
            foreach (var pack in packs.MarketPacks) _packIdToMarketPack[pack.PackId] = pack;
        }
        var records = await api.ListMarketRecordData(null, MainStoreId, AllSlots, AnyTag, Most);
        isNews |= records != null && !records.Equals(mListMarketRecords);
        if (records != null) (mListMarketRecords, readAt) = (records, AppService.ServerTimeStamp);
        var offers = await api.GetStoreOffers(null, $"tour_{DataContainer.Instance.toursData.GetHighestUnlockedTour()}");
        isNews |= offers != null && !offers.Equals(mGetOfferSystemReply);
        mGetOfferSystemReply = offers ?? mGetOfferSystemReply;
        if (isNews) News++;
        IAPManager.Instance.RetrieveAllPaymentOptions();
        if (records != null) RememberGift();
        return records != null;
    }

    /// <summary>The packs of a shelf that hold one thing, in the market's order. Packs without a description are left out.</summary>
    public IEnumerable<ShopPack> PacksOf(int slotNum)
    {
        if (mListMarketRecords?.Slot.FirstOrDefault(slot => slot.SlotNum == slotNum) is not { SlotTabs: [var tab, ..] })
        {
            Log.Info($"Market record with slot id {slotNum} not found.");
            yield break;
        }
        foreach (var priced in tab.Item)
            if (!_packIdToMarketPack.TryGetValue(priced.PackId, out var pack)) Log.Info($"Pack with id {priced.PackId} not found.");
            else if (pack.PackItem is [var only]) yield return new ShopPack(tab.Id, priced, pack, only, readAt);
    }
}
