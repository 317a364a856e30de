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
        if (!result.IsSuccess)
        {
            Log.Error($"LoadIAPItems Failed: {result.Description},{result.message}");
            return;
        }
        allIAPItems = result.data ?? [];
        if (allIAPItems.Count > 0) Log.Info($"The store sells {allIAPItems.Count} things, first {BridgeText.Write(allIAPItems[0])}");
    });

    /// <summary>Exactly one of the two is called, in a later frame.</summary>
    /// <param name="onSuccess">Hears the number of the payment, which goes to the backend as its proof.</param>
    /// <param name="topupLimit">The most that a player may spend, in the money of his region.</param>
    public void MakePayment(string productId, Action<string>? onSuccess, Action? onFailed, int topupLimit = UsualLimit, string region = UsualRegion)
    {
        if (allIAPItems.FirstOrDefault(item => item.itemId == productId) is not { } item)
        {
            Log.Warn($"The store does not sell {productId}.");
            Game.Current.MainThread.Post(() => onFailed?.Invoke());
            return;
        }
        ONDEXHandler.PaymentClient.PurchaseProduct(new() { ProductIdentifier = productId, ItemId = item.itemId, TopupLimit = topupLimit, Region = region }, result =>
        {
            if (result is { IsSuccess: true }) onSuccess?.Invoke(result.transactionInfo.transactionId);
            else onFailed?.Invoke();
        });
    }

    /// <summary>Whether something was paid for that never came.</summary>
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

    /// <summary>The store's own page for gems.</summary>
    public void ShowPurchasePage() => ONDEXHandler.PaymentClient.ShowPurchasePage("Gem", new() { isOfferPersonalized = true }, static result =>
        Log.Info(result is { IsSuccess: true } ? "PurchasePage Success" : $"PurchasePage Failed: {result?.Description},{result?.message}"));
}
