namespace Quorvale;

/// <summary>
/// The store where things cost money: its wares, and the way to buy them. What stands behind it the machine decides; this one has <see cref="HomeStore"/>.
/// Whoever asks last of a kind hears the answer.
/// </summary>
public sealed class ONDEXPayment
{
    private const string Store = "features.IAP";

    /// <summary>Other machines put something before the number of a ware.</summary>
    public static string IAPItemIdentifierTemplate => "";

    private readonly Waiting<LoadIAPItemsResult> _onLoadedIAPItems = new();
    internal readonly Waiting<LoadRebateOptionResult> _onLoadedRebateOptions = new();
    internal readonly Waiting<RedeemResult> _onRedeemedRebateOptions = new();
    internal readonly Waiting<LoadEventConfigsResult> _onLoadEventConfigs = new();
    internal readonly Waiting<LoadEventIAPResult> _onLoadedEventIAPItems = new();
    internal readonly Waiting<LoadAppItemsResult?> _onLoadAppItems = new();
    internal readonly Waiting<PaymentResult?> _onPaymentProcessedResult = new(), _onEventPaymentProcessedResult = new();
    internal readonly Waiting<ScanGoogleIAPInventoryResult> _onScanIAPInventoryResult = new();

    public static string FormatIAPItemIdentifier(string itemID) => string.Format(System.Globalization.CultureInfo.InvariantCulture, IAPItemIdentifierTemplate, itemID);

    public bool IsSupportIAP() => NativeSide.Ask<bool>("features.GoogleIAP", "IsGooglePlayServicesAvailable");

    public void LoadIAPItems(LoadIAPItemsParams parameters, Action<LoadIAPItemsResult> completion) => Ask(_onLoadedIAPItems, completion, "LoadPaymentOptions",
        parameters.ServerId, parameters.RoleId, (int)parameters.RebateFlag, parameters.LocalizedPrice, parameters.Locale, parameters.ItemIds, parameters.RebateIds, parameters.AppItemIds);

    public void LoadRebateOptions(LoadRebateOptionsParams parameters, Action<LoadRebateOptionResult> completion) =>
        Ask(_onLoadedRebateOptions, completion, "GetRebateOptions", parameters.ServerId, parameters.RoleId, parameters.Locale, parameters.RebateIds);

    public void RedeemRebateOption(int serverId, int roleId, long rebateId, Action<RedeemResult> completion) => Ask(_onRedeemedRebateOptions, completion, "Redeem", serverId, roleId, rebateId);
    public void RedeemAll(int serverId, int roleId, Action<RedeemResult> completion) => Ask(_onRedeemedRebateOptions, completion, "RedeemAll", serverId, roleId);
    public void LoadEventConfigs(string region, bool activeOnly, Action<LoadEventConfigsResult> completion) => Ask(_onLoadEventConfigs, completion, "LoadEventConfigs", region, activeOnly);

    public void LoadEventIAPItems(LoadEventIAPItemsParams parameters, Action<LoadEventIAPResult> completion) =>
        Ask(_onLoadedEventIAPItems, completion, "LoadEventPaymentOptions", parameters.ServerId, parameters.RoleId, parameters.Region, parameters.Locale, parameters.LocalizedPrice);

    public void LoadAppItems(LoadAppItemsParams parameters, Action<LoadAppItemsResult?> completion) =>
        Ask(_onLoadAppItems, completion, "GetAppItems", parameters.ServerId, parameters.RoleId, parameters.Locale, parameters.AppItemIds);

    /// <param name="completion">Hears nothing of a purchase that could not even begin, and no record of one that ended without an answer.</param>
    public void PurchaseProduct(PurchaseParams parameters, Action<PaymentResult?> completion)
    {
        _onPaymentProcessedResult.For(completion);
        if (IsSupportIAP()) NativeSide.Current.Call(Store, "purchase", parameters.ServerId, parameters.RoleId, parameters.ItemId, parameters.Region, parameters.TopupLimit, parameters.GameData);
    }

    public void PurchaseEventProduct(EventPurchaseParams parameters, Action<PaymentResult?> completion) => Ask(_onEventPaymentProcessedResult, completion, "ProcessEventPayment",
        parameters.ServerId, parameters.RoleId, parameters.Region, parameters.ItemId, parameters.EventId, parameters.TopupLimit, parameters.GameData);

    public void CommitPendingTransactions(int serverId, int roleId, Action<CommitPendingTransactionsResult> completion) => ScanIAPInventory(serverId, roleId, scan => completion(new()
    {
        resultCode = scan.resultCode, message = scan.message, scanGoogleIAPInventoryResult = scan,
        data = new()
        {
            succeedPurchases = [.. (scan.data?.succeedPurchases ?? []).Select(static each => new CommitPendingTransactionsResult.PurchasedItemInfo { productId = each.itemSku, appPointAmount = each.appPointAmount })],
            failedPurchases = [.. (scan.data?.failedPurchases ?? []).Select(static each => new CommitPendingTransactionsResult.FailedPurchase { productId = each.productId, errorCode = each.errorCode, errorMessage = each.errorMessage })],
        },
    }));

    /// <summary>What was paid for and never came.</summary>
    public void ScanIAPInventory(int serverId, int roleId, Action<ScanGoogleIAPInventoryResult> completion) => Ask(_onScanIAPInventoryResult, completion, "ScanGoogleInAppPurchaseInventory", serverId, roleId);

    public void ShowPurchasePage(string virtualCurrencyName, PaymentInfoRequestParams parameters, Action<PaymentResult?> completion) =>
        Ask(_onPaymentProcessedResult, completion, "ShowPurchasePage", virtualCurrencyName, BridgeText.Write(parameters));

    /// <summary>What is no subscription has none, whatever the store says.</summary>
    internal void OnPaymentOptionsLoaded(string message)
    {
        var loaded = BridgeText.Read<LoadIAPItemsResult>(message);
        foreach (var item in loaded.data ?? [])
            if (!item.isSubscription) item.subscription = null;
        _onLoadedIAPItems.Tell(loaded);
    }

    private static void Ask<T>(Waiting<T> waiting, Action<T> completion, string method, params object?[] arguments)
    {
        waiting.For(completion);
        NativeSide.Current.Call(Store, method, arguments);
    }
}
