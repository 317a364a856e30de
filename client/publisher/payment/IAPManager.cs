using ONDEX;
using ONDEX.Internal;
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

    public void RetrieveAllPaymentOptions() => ONDEXHandler.PaymentClient.LoadIAPItems(new() { RebateFlag = RebateFlag.AllItems }, result =>
    {
        if (result.IsSuccess) allIAPItems = result.data ?? [];
        else Log.Error($"LoadIAPItems Failed: {result.Description},{result.message}");
    });

    /// <summary>Exactly one of the two is called, in a later frame.</summary>
    /// <param name="onSuccess">Hears the number of the payment, which goes to the backend as its proof.</param>
    /// <param name="onFailed">Hears why.</param>
    public void MakePayment(string productId, Action<string> onSuccess, Action<ErrorCode> onFailed)
    {
        if (allIAPItems.FirstOrDefault(item => item.itemId == productId) is not { } sold)
        {
            Log.Warn($"The store does not sell {productId}.");
            Game.Current.MainThread.Post(() => onFailed(ErrorCode.UnsupportedOperation));
            return;
        }
        ONDEXHandler.PaymentClient.PurchaseProduct(new() { ProductIdentifier = productId, ItemId = sold.itemId,
            TopupLimit = UsualLimit, Region = UsualRegion }, result =>
        {
            if (result is { IsSuccess: true }) onSuccess(result.transactionInfo.transactionId);
            else onFailed(result?.resultCode ?? ErrorCode.ServerError);
        });
    }

    /// <summary>Looks for what was paid for and never handed out.</summary>
    public void ScanInventory() => ONDEXHandler.PaymentClient.ScanIAPInventory(0, 0, static result =>
    {
        if (!result.IsSuccess)
        {
            Log.Error($"ScanIAPInventory Failed: {result.Description},{result.message}");
            return;
        }
        Log.Info($"succeedPurchases: ScanInventory{BridgeText.Write(result.data?.succeedPurchases ?? [])}");
        Log.Info($"failedPurchases: ScanInventory{BridgeText.Write(result.data?.failedPurchases ?? [])}");
    });

    public void ShowPurchasePage() => ONDEXHandler.PaymentClient.ShowPurchasePage("Gem", new() { isOfferPersonalized = true }, static result =>
        Log.Info(result is { IsSuccess: true } ? "PurchasePage Success" : $"PurchasePage Failed: {result?.Description},{result?.message}"));
}
