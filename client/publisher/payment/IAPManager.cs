using Quorvale.Engine;

namespace Quorvale;

/// <summary>The game's one way to what costs money.</summary>
public sealed class IAPManager
{
    private const int UsualLimit = 100000;
    private const string UsualRegion = "INR";

    public static IAPManager Instance => Game.Service<IAPManager>();

    /// <summary>What the store sold at the last look. A look that failed changes nothing.</summary>
    public IReadOnlyList<IAPItem> allIAPItems { get; private set; } = [];

    public void RetrieveAllPaymentOptions() => ONDEXHandler.PaymentClient.LoadIAPItems(result =>
    {
        if (result.IsSuccess) allIAPItems = result.data;
        else Log.Error($"LoadIAPItems Failed: {result.Description},{result.message}");
    });

    /// <summary>Exactly one of the two is called, in a later frame.</summary>
    /// <param name="onSuccess">Hears the number of the payment, which goes to the backend as its proof.</param>
    public void MakePayment(string productId, Action<string> onSuccess, Action onFailed)
    {
        if (!allIAPItems.Any(item => item.itemId == productId))
        {
            Log.Warn($"The store does not sell {productId}.");
            Game.Current.MainThread.Post(onFailed);
            return;
        }
        ONDEXHandler.PaymentClient.PurchaseProduct(new() { ItemId = productId, TopupLimit = UsualLimit, Region = UsualRegion }, result =>
        {
            if (result is { IsSuccess: true }) onSuccess(result.transactionId);
            else onFailed();
        });
    }
}
