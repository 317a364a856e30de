/*
 * Carries the game's payment requests to the native side and brings the answers back. A request
 * keeps its completion in a field before any native method is called by name. The answer comes as
 * text to one of the public On... methods, which turns it into a record for whatever completion
 * the field holds at that moment. A field serves one kind of answer, so a second request of that
 * kind replaces the completion of the first. No field is cleared after an answer.
 * CommitPendingTransactions has no field of its own and works through ScanIAPInventory.
 */
using ONDEX.Internal;

namespace ONDEX;

/// <summary>
/// Apart from IsSupportIAP the methods return nothing: the outcome reaches the caller only through
/// the completion, which may be null if he doesn't care. Where the result type is nullable, as for
/// LoadAppItems and the purchases, the completion must be ready for null.
/// </summary>
public interface IONDEXPay
{
    bool IsSupportIAP();
    void LoadIAPItems(LoadIAPItemsParams parameters, Action<LoadIAPItemsResult>? completion);
    void LoadRebateOptions(LoadRebateOptionsParams parameters, Action<LoadRebateOptionResult>? completion);
    void RedeemRebateOption(int serverId, int roleId, long rebateId, Action<RedeemResult>? completion);
    void RedeemAll(int serverId, int roleId, Action<RedeemResult>? completion);
    void LoadEventConfigs(string region, bool activeOnly, Action<LoadEventConfigsResult>? completion);
    void LoadEventIAPItems(LoadEventIAPItemsParams parameters, Action<LoadEventIAPResult>? completion);
    void LoadAppItems(LoadAppItemsParams parameters, Action<LoadAppItemsResult?>? completion);
    void PurchaseProduct(PurchaseParams parameters, Action<PaymentResult?>? completion);
    void PurchaseEventProduct(EventPurchaseParams parameters, Action<PaymentResult?>? completion);
    void CommitPendingTransactions(int serverId, int roleId, Action<CommitPendingTransactionsResult>? completion);
    void ScanIAPInventory(int serverId, int roleId, Action<ScanGoogleIAPInventoryResult>? completion);
    void ShowPurchasePage(string virtualCurrencyName, PaymentInfoRequestParams parameters, Action<PaymentResult?>? completion);
}

/// <summary>
/// The store where things cost money: its wares, and the way to buy them. What stands behind it the machine decides; a desktop charges nobody.
/// </summary>
public sealed class ONDEXPayment : IONDEXPay
{
    /// <summary>
    /// Requests go to Store by way of Call; Billing is only asked by IsSupportIAP.
    /// </summary>
    private const string Store = "features.IAP", Billing = "features.GoogleIAP";

    private Action<LoadIAPItemsResult>? _onLoadedIAPItems;
    private Action<LoadEventConfigsResult>? _onLoadEventConfigs;
    private Action<LoadEventIAPResult>? _onLoadedEventIAPItems;
    private Action<LoadRebateOptionResult>? _onLoadedRebateOptions;
    /// <summary>
    /// Shared by RedeemRebateOption and RedeemAll: whichever was called last hears OnRedeemed, even
    /// when the answer belongs to the other.
    /// </summary>
    private Action<RedeemResult>? _onRedeemedRebateOptions;
    private Action<LoadAppItemsResult?>? _onLoadAppItems;
    /// <summary>
    /// The first is shared by PurchaseProduct and ShowPurchasePage. Event purchases have the second
    /// to themselves, so one of them can wait beside an ordinary purchase without either losing its
    /// completion.
    /// </summary>
    private Action<PaymentResult?>? _onPaymentProcessedResult, _onEventPaymentProcessedResult;
    private Action<ScanGoogleIAPInventoryResult>? _onScanIAPInventoryResult;

    /// <summary>Other stores call their products by a longer name. These need none.</summary>
    public static string IAPItemIdentifierTemplate => "";

    public static string FormatIAPItemIdentifier(string itemID) => string.Format(null, IAPItemIdentifierTemplate, itemID);

    /// <summary>
    /// Ask gives its answer at once, unlike Call, so PurchaseProduct can decide on it before it
    /// sends anything.
    /// </summary>
    public bool IsSupportIAP() => NativeSide.Ask<bool>(Billing, "IsGooglePlayServicesAvailable");

    public void LoadIAPItems(LoadIAPItemsParams parameters, Action<LoadIAPItemsResult>? completion)
    {
        // Kept before the call: should the answer come before Call returns, it already finds its
        // listener. Null is kept too, and takes the place of an earlier completion.
        _onLoadedIAPItems = completion;
        // The values go by position, so their order is part of the agreement with the native
        // method. The flag goes as its number: RebateFlag.AllItems is sent as -1.
        Call("LoadPaymentOptions", parameters.ServerId, parameters.RoleId, (int)parameters.RebateFlag, parameters.LocalizedPrice, parameters.Locale,
            parameters.ItemIds, parameters.RebateIds, parameters.AppItemIds);
    }

    public void LoadRebateOptions(LoadRebateOptionsParams parameters, Action<LoadRebateOptionResult>? completion)
    {
        _onLoadedRebateOptions = completion;
        Call("GetRebateOptions", parameters.ServerId, parameters.RoleId, parameters.Locale, parameters.RebateIds);
    }

    public void RedeemRebateOption(int serverId, int roleId, long rebateId, Action<RedeemResult>? completion)
    {
        _onRedeemedRebateOptions = completion;
        Call("Redeem", serverId, roleId, rebateId);
    }

    public void RedeemAll(int serverId, int roleId, Action<RedeemResult>? completion)
    {
        _onRedeemedRebateOptions = completion;
        Call("RedeemAll", serverId, roleId);
    }

    public void LoadEventConfigs(string region, bool activeOnly, Action<LoadEventConfigsResult>? completion)
    {
        _onLoadEventConfigs = completion;
        Call("LoadEventConfigs", region, activeOnly);
    }

    public void LoadEventIAPItems(LoadEventIAPItemsParams parameters, Action<LoadEventIAPResult>? completion)
    {
        _onLoadedEventIAPItems = completion;
        Call("LoadEventPaymentOptions", parameters.ServerId, parameters.RoleId, parameters.Region, parameters.Locale, parameters.LocalizedPrice);
    }

    public void LoadAppItems(LoadAppItemsParams parameters, Action<LoadAppItemsResult?>? completion)
    {
        _onLoadAppItems = completion;
        Call("GetAppItems", parameters.ServerId, parameters.RoleId, parameters.Locale, parameters.AppItemIds);
    }

    /// <param name="completion">Hears no record of a purchase that ended without an answer. Where nothing can be bought nothing
    /// is asked, and it goes on waiting.</param>
    public void PurchaseProduct(PurchaseParams parameters, Action<PaymentResult?>? completion)
    {
        _onPaymentProcessedResult = completion;
        if (IsSupportIAP())
            Call("purchase", parameters.ServerId, parameters.RoleId, parameters.ItemId, parameters.Region, parameters.TopupLimit, parameters.GameData);
    }

    public void PurchaseEventProduct(EventPurchaseParams parameters, Action<PaymentResult?>? completion)
    {
        _onEventPaymentProcessedResult = completion;
        Call("ProcessEventPayment", parameters.ServerId, parameters.RoleId, parameters.Region, parameters.ItemId, parameters.EventId,
            parameters.TopupLimit, parameters.GameData);
    }

    /// <summary>Looks for what was paid and never handed out.</summary>
    public void CommitPendingTransactions(int serverId, int roleId, Action<CommitPendingTransactionsResult>? completion) => ScanIAPInventory(serverId,
        roleId, scan => completion?.Invoke(new()
    {
        resultCode = scan.resultCode, message = scan.message, scanGoogleIAPInventoryResult = scan,
        data = new()
        {
            succeedPurchases = [.. (scan.data?.succeedPurchases ?? []).Select(static bought =>
                new CommitPendingTransactionsResult.PurchasedItemInfo { productId = bought.itemSku, appPointAmount = bought.appPointAmount })],
            failedPurchases = [.. (scan.data?.failedPurchases ?? []).Select(static failed => new CommitPendingTransactionsResult.FailedPurchase { productId =
                failed.productId, errorCode = failed.errorCode, errorMessage = failed.errorMessage })],
        },
    }));

    /// <summary>
    /// A commit comes through here too, with a completion that wraps its caller's. A scan that
    /// starts while the commit still waits takes its place, and the commit's caller is not called.
    /// </summary>
    public void ScanIAPInventory(int serverId, int roleId, Action<ScanGoogleIAPInventoryResult>? completion)
    {
        _onScanIAPInventoryResult = completion;
        Call("ScanGoogleInAppPurchaseInventory", serverId, roleId);
    }

    public void ShowPurchasePage(string virtualCurrencyName, PaymentInfoRequestParams parameters, Action<PaymentResult?>? completion)
    {
        _onPaymentProcessedResult = completion;
        // The whole record goes as one text, not value by value, so a new field in
        // PaymentInfoRequestParams needs no change to this call.
        Call("ShowPurchasePage", virtualCurrencyName, BridgeText.Write(parameters));
    }

    /// <summary>
    /// Reads the text itself instead of leaving that to Hear, because the items have to be put in
    /// order before the listener sees them.
    /// </summary>
    public void OnPaymentOptionsLoaded(string msg)
    {
        var result = BridgeText.Read<LoadIAPItemsResult>(msg);
        // An ordinary item may arrive with a Subscription all the same, and a status that nobody
        // set stands at 0, which is Active. So the record is dropped. Missing data counts as no
        // items here, but stays null in the result that is handed on.
        foreach (var item in result.data ?? [])
            if (!item.isSubscription) item.subscription = null;
        _onLoadedIAPItems?.Invoke(result);
    }

    /// <summary>
    /// HearOrNothing serves the completions that take a nullable result, Hear those that always
    /// expect a record.
    /// </summary>
    public void OnPaymentProcessed(string msg) => _onPaymentProcessedResult.HearOrNothing(msg);
    public void OnGetRebateOptions(string msg) => _onLoadedRebateOptions.Hear(msg);
    public void OnRedeemed(string msg) => _onRedeemedRebateOptions.Hear(msg);
    public void OnScanGoogleIAPInventoryResult(string msg) => _onScanIAPInventoryResult.Hear(msg);
    public void OnLoadEventConfigsResult(string msg) => _onLoadEventConfigs.Hear(msg);
    public void OnEventPaymentOptionsLoaded(string msg) => _onLoadedEventIAPItems.Hear(msg);
    public void OnEventPaymentProcessed(string msg) => _onEventPaymentProcessedResult.HearOrNothing(msg);
    public void OnGetAppItems(string msg) => _onLoadAppItems.HearOrNothing(msg);

    /// <summary>
    /// A string[] passed as the only argument would be taken for the argument list itself, because
    /// arrays of references are covariant. Beside other values, as in the calls above, it stays one
    /// argument.
    /// </summary>
    private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call(Store, method, arguments);
}
