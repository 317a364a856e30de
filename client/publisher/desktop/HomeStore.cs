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
        if (method == "purchase") Buy();
        else ONDEXHandler.Send("OnPaymentOptionsLoaded", new LoadIAPItemsResult { data = Wares() });
        return null;
    }

    private static IAPItem[] Wares() =>
    [
        .. Shop.PacksOf(ShopWindowDataFetch.GemSlot).Select(static pack => new IAPItem { itemId = pack.PackageName, name = pack.PackName, price = Free }),
        .. Shop.Offers.Select(static offer => new IAPItem { itemId = offer.Package, name = offer.DisplayName, price = Free }),
    ];

    private static void Buy() => ParentsNumber.Ask(static isAllowed => ONDEXHandler.Send("OnPaymentProcessed", isAllowed
        ? new PaymentResult { transactionId = Guid.NewGuid().ToString("N") }
        : new PaymentResult { resultCode = ErrorCode.PaymentParentalControl, message = "PLEASE ASK YOUR PARENTS" }));
}
