namespace Quorvale;

/// <summary>The store where things cost money: its wares, and the way to buy them. What stands behind it the machine decides; this one has <see cref="HomeStore"/>.</summary>
public sealed class ONDEXPayment
{
    private const string Store = "features.IAP";

    internal readonly Waiting<LoadIAPItemsResult> _onLoadedIAPItems = new();
    internal readonly Waiting<PaymentResult?> _onPaymentProcessedResult = new();

    public void LoadIAPItems(Action<LoadIAPItemsResult> completion)
    {
        _onLoadedIAPItems.For(completion);
        NativeSide.Current.Call(Store, "LoadPaymentOptions");
    }

    /// <param name="completion">Hears no record of a purchase that ended without an answer.</param>
    public void PurchaseProduct(PurchaseParams parameters, Action<PaymentResult?> completion)
    {
        _onPaymentProcessedResult.For(completion);
        NativeSide.Current.Call(Store, "purchase", parameters.ItemId, parameters.Region, parameters.TopupLimit);
    }
}
