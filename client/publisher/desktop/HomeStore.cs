using ONDEX;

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
            case "LoadEventPaymentOptions": ONDEXHandler.Send("OnEventPaymentOptionsLoaded", new LoadEventIAPResult { items = Wares() }); break;
            case "purchase": Buy("OnPaymentProcessed"); break;
            case "ProcessEventPayment": Buy("OnEventPaymentProcessed"); break;
            case "ShowPurchasePage":
                Doors.Open(UIController.UIWindowName.ShopWindow);
                ONDEXHandler.Send("OnPaymentProcessed", new PaymentResult { resultCode = ErrorCode.UserCancelled, message = "The shop itself sells them" });
                break;
            // What was taken is handed out at once: nothing is ever left over, and there are no cards that give something back.
            case "ScanGoogleInAppPurchaseInventory":
                ONDEXHandler.Send("OnScanGoogleInAppPurchaseInventoryResult",
                    new ScanGoogleIAPInventoryResult { data = new() { succeedPurchases = [], failedPurchases = [] } });
                break;
            case "GetRebateOptions": ONDEXHandler.Send("OnGetRebateOptions", new LoadRebateOptionResult()); break;
            case "Redeem" or "RedeemAll": ONDEXHandler.Send("OnRedeemResultObtained", new RedeemResult { resultCode = ErrorCode.RedeemNotAvailable }); break;
            case "LoadEventConfigs": ONDEXHandler.Send("OnLoadEventConfigsResult", new LoadEventConfigsResult()); break;
            case "GetAppItems": ONDEXHandler.Send("OnGetAppItems", new LoadAppItemsResult()); break;
        }
        return null;
    }

    private static IAPItem[] Wares() =>
    [
        .. Shop.PacksOf(ShopWindowDataFetch.GemSlot).Select(static pack => new IAPItem { itemId = pack.PackageName, name = pack.PackName, price = Free }),
        .. Shop.Offers.Select(static offer => new IAPItem { itemId = offer.Package, name = offer.DisplayName, price = Free }),
    ];

    private static void Buy(string answer) => ParentsNumber.Ask(isAllowed => ONDEXHandler.Send(answer, isAllowed
        ? new PaymentResult { transactionInfo = new() { transactionId = Guid.NewGuid().ToString("N"), quantity = 1 } }
        : new PaymentResult { resultCode = ErrorCode.PaymentParentalControl, message = "PLEASE ASK YOUR PARENTS" }));
}
