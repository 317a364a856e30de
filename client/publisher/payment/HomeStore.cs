namespace Quorvale;

/// <summary>The store of a game that charges nobody: whatever the backend gives away is "paid" at once. The backend watches that it stays within a day's measure.</summary>
public sealed class HomeStore : IONDEXPay
{
    private static ShopWindowDataFetch Shop => ShopWindowDataFetch.Instance;

    public void LoadIAPItems(Action<LoadIAPItemsResult> completion)
    {
        var items = Shop.PacksOf(ShopWindowDataFetch.GemSlot).Select(static pack => new IAPItem(pack.PackageName, pack.PackName, "FREE"))
            .Concat(Shop.Offers.Select(static offer => new IAPItem(offer.Package, offer.DisplayName, "FREE"))).ToArray();
        ONDEXHandler.Answer(completion, new LoadIAPItemsResult(ErrorCode.Success, "", items));
    }

    public void PurchaseProduct(string itemId, Action<PaymentResult> completion) =>
        ONDEXHandler.Answer(completion, new PaymentResult(ErrorCode.Success, "", Guid.NewGuid().ToString("N")));
}
