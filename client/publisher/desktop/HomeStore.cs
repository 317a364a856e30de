namespace Quorvale;

/// <summary>
/// The store of a game that charges nobody: whatever the backend gives away is "paid" at once, where no grown-up has a say in it. The backend watches that it
/// stays within a day's measure.
/// </summary>
internal sealed class HomeStore : INativeClass
{
    private const string Free = "FREE";

    private static ShopWindowDataFetch Shop => ShopWindowDataFetch.Instance;

    public object? Call(string method, object?[] with)
    {
        switch (method)
        {
            case "IsGooglePlayServicesAvailable": return true;
            case "LoadPaymentOptions": ONDEXHandler.Send("OnPaymentOptionsLoaded", new LoadIAPItemsResult { data = Wares() }); break;
            case "purchase": Buy((string)with[2]!, "OnPaymentProcessed"); break;
            case "ScanGoogleInAppPurchaseInventory":
                // What is paid is handed out by the next request, and costs nothing if that fails.
                ONDEXHandler.Send("OnScanGoogleInAppPurchaseInventoryResult", new ScanGoogleIAPInventoryResult { data = new() { succeedPurchases = [], failedPurchases = [] } });
                break;
            case "LoadEventPaymentOptions": ONDEXHandler.Send("OnEventPaymentOptionsLoaded", new LoadEventIAPResult { items = [], events = [] }); break;
            case "LoadEventConfigs": ONDEXHandler.Send("OnLoadEventConfigsResult", new LoadEventConfigsResult { data = [] }); break;
            case "GetRebateOptions": ONDEXHandler.Send("OnGetRebateOptions", new LoadRebateOptionResult { data = [] }); break;
            case "GetAppItems": ONDEXHandler.Send("OnGetAppItems", new LoadAppItemsResult { data = [] }); break;
            case "Redeem" or "RedeemAll": ONDEXHandler.Send("OnRedeemResultObtained", new RedeemResult { resultCode = ErrorCode.RedeemNotAvailable, redeemList = [] }); break;
            case "ProcessEventPayment": ONDEXHandler.Send("OnEventPaymentProcessed", new PaymentResult { resultCode = ErrorCode.ProductNotFound }); break;
            case "ShowPurchasePage": ONDEXHandler.Send("OnPaymentProcessed", new PaymentResult { resultCode = ErrorCode.UnsupportedOperation }); break;
        }
        return null;
    }

    private static IAPItem[] Wares() =>
    [
        .. Shop.PacksOf(ShopWindowDataFetch.GemSlot).Select(static pack => new IAPItem { itemId = pack.PackageName, name = pack.PackName, price = Free, appPoints = pack.TotalItemCount, pointName = "Gem" }),
        .. Shop.Offers.Select(static offer => new IAPItem { itemId = offer.Package, name = offer.DisplayName, price = Free, isPromo = true }),
    ];

    private static void Buy(string item, string callback) => ParentsNumber.Ask(isAllowed => ONDEXHandler.Send(callback, isAllowed
        ? new PaymentResult { transactionInfo = new() { transactionId = Guid.NewGuid().ToString("N"), name = item, quantity = 1 } }
        : new PaymentResult { resultCode = ErrorCode.PaymentParentalControl, message = "PLEASE ASK YOUR PARENTS" }));
}
