/*
 * Reads the stores, packs, slots and offers of the shop and sends its purchases. Most methods add
 * ShowToast to the caller's callback before Run gets it, so the caller hears of a failure first
 * and the toast follows.
 */
using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// The shop. A failure here is shown to the player whoever asked.
public sealed partial class ApiService
{
    /// <summary>
    /// The callback goes on alone: the toast appears only when onFailure is null.
    /// </summary>
    public Task<PurchaseItemReply?> PurchaseItem(string itemId, string userId, bool isOfferRunning, OnError? onFailure) =>
        Send(Routes.PurchaseItems, new() { ItemId = itemId, UserId = userId, IsOfferRunning = isOfferRunning }, How.Covered, onFailure);

    /// <summary>
    /// Adding to a null callback leaves ShowToast alone, so null is fine here.
    /// </summary>
    public Task<ListMarketActiveStore?> ListActiveStoreData(OnError? onError) => Ask(Routes.ListLMarketActiveStoreRecords, How.Covered, onError + ShowToast);

    public Task<ListMarketPacks?> ListMarketPacksData(OnError? onError, int limit) =>
        Ask(Routes.ListMarketPacksRecords, How.Plain, onError + ShowToast, limit, "0", ExtraUtils.GetCurrentTour());

    /// <summary>
    /// Values go by position, so keep their order; the current tour is read at each call.
    /// </summary>
    public Task<MarketRecordList?> ListMarketRecordData(OnError? onError, string? storeId, int slotNum, int playerTag, int limit) =>
        Ask(Routes.ListMarketSlotRecords, How.Plain, onError + ShowToast, limit, "0", storeId, slotNum, playerTag, true, ExtraUtils.GetCurrentTour());

    public Task<GetOfferSystemReply?> GetStoreOffers(OnError? onError, string tourTag) => Ask(Routes.GetOffers, How.Plain, onError + ShowToast, "v1", tourTag);
    public Task<GlobalRewardsResp?> PurchaseMarketItems(OnError? onError, MarketPurchaseItemRequest body) =>
        Send(Routes.PurchaseMarketItems, body, How.Plain, onError + ShowToast);
}
