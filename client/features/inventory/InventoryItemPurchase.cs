using Quorvale.Engine;

namespace Quorvale;

/// <summary>Buys what one has tried on: asks first, says what is lacking, and buys all pieces of an outfit that are missing.</summary>
public sealed class InventoryItemPurchase
{
    private bool mIsPurchaseProcessInGoingOn;

    private static UserSession Me => UserSession.Instance;

    /// <param name="page">How the figures call the place: costume, gear, taunt, emoji.</param>
    /// <param name="bought">It is his now.</param>
    /// <param name="failed">He may have it from another device, or have paid for some pieces of an outfit before the line broke.</param>
    public void ShowPurcheseConfirmPopup(InventoryItem item, string page, Action bought, Action failed)
    {
        if (mIsPurchaseProcessInGoingOn || item.IsOwned) return;
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ConfirmPopup,
            new ConfirmPopupProperties(item.Ids.First(), item.Picture, OnClickBuyBtn, HidePopup, item.Price,
            isTextConfirmation: false, item.CostsGems ? PurchaseCurrency.Gems : PurchaseCurrency.Coins) { Title = item.Name.ToUpperInvariant(),
            Question = $"{item.Help}\n{(item.Term.Length > 0 ? $"{item.Term} You can buy it again any time." : "It's yours forever.")}".TrimStart() });

        void OnClickBuyBtn()
        {
            if ((item.CostsGems ? Me.Gems : Me.Coins) >= item.Price)
            {
                _ = PurchaseItem(item, bought, failed, askAgain: AskAgain);
                return;
            }
            AskAgain();
            Trouble.Tell(item.CostsGems ? "INSUFFICIENT GEMS" : "INSUFFICIENT COINS");
            AnalyticsDetail.WarningPopupEvent(item.CostsGems ? "5" : "3", $"{page}_out_of_{(item.CostsGems ? "gems" : "coin")}");
        }

        // The question stays, with a red price for whoever can't pay it, until he turns it down.
        void AskAgain() => ShowPurcheseConfirmPopup(item, page, bought, failed);
    }

    private static void HidePopup() => UIFrame.Instance?.HidePanel(UIController.UIPanelName.ConfirmPopup);

    private async Task PurchaseItem(InventoryItem item, Action bought, Action failed, Action askAgain)
    {
        mIsPurchaseProcessInGoingOn = true;
        var cost = $"{item.Price}_{(item.CostsGems ? "gems" : "coins")}";
        var isRefused = false;
        try
        {
            foreach (var id in item.Missing.ToArray())
            {
                if (await Me.Claims.PurchaseItem(id, error =>
                {
                    isRefused = error.IsRefusal;
                    Trouble.Tell(error);
                }) == null) break;
            }
            if (isRefused) await Me.Refresh();
        }
        finally { mIsPurchaseProcessInGoingOn = false; }
        // Without an answer he may try it again at once.
        var isAsked = !isRefused && !item.IsOwned && Game.First<ConfirmPopup>() is { IsVisible: true };
        if (!isAsked) HidePopup();
        if (isRefused || !item.IsOwned) failed();
        if (isAsked) askAgain();
        if (!isRefused && item.IsOwned)
        {
            AnalyticsDetail.ItemBought(item.Part, string.Join(',', item.Ids), cost);
            Goods.NewItems = [.. Goods.NewItems.Except(item.Ids)];
            bought();
        }
    }
}
