using Quorvale.Engine;

namespace Quorvale;

// What one doesn't have can be tried on, and bought.
public sealed partial class CustomizationWindow
{
    private bool isBuying;

    private void ShowPurcheseConfirmPopup()
    {
        if (isBuying || tried is not { IsOwned: false } item) return;
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ConfirmPopup, new ConfirmPopupProperties(item.Ids.First(), item.Picture, () => _ = Buy(item), ClosePopup, item.Price,
            isTextConfirmation: false, item.CostsGems ? PurchaseCurrency.Gems : PurchaseCurrency.Coins) { Title = item.Name.ToUpperInvariant(), Question = item.Term.Length > 0 ? $"{item.Help}\n{item.Term}" : "It's yours forever." });
    }

    private static void ClosePopup() => UIFrame.Instance?.HidePanel(UIController.UIPanelName.ConfirmPopup);

    private async Task Buy(InventoryItem item)
    {
        if ((item.CostsGems ? Me.Gems : Me.Coins) < item.Price)
        {
            // The question stays, with its red price, until he turns it down.
            ShowPurcheseConfirmPopup();
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, item.CostsGems ? "INSUFFICIENT GEMS" : "INSUFFICIENT COINS");
            var page = tabs.Chosen switch { GearPage => "gear", TauntPage => "taunt", EmojiPage => "emoji", _ => "costume" };
            AnalyticsDetail.WarningPopupEvent(item.CostsGems ? "5" : "3", $"{page}_out_of_{(item.CostsGems ? "gems" : "coin")}");
            return;
        }
        isBuying = true;
        var (kind, wearer) = (Kind, legend);
        var cost = $"{item.Price}_{(item.CostsGems ? "gems" : "coins")}";
        var isRefused = false;
        foreach (var id in item.Missing.ToArray())
        {
            if (await Me.PurchaseItem(id, error =>
            {
                isRefused = error.IsRefusal;
                Trouble.Tell(error);
            }) == null) break;
        }
        // It may have been bought on another device.
        if (isRefused) await Me.Refresh();
        isBuying = false;
        ClosePopup();
        if (IsDestroyed) return;
        if (isRefused) OnSelectInventoryBtn(Kind);
        if (isRefused || !item.IsOwned) return;
        AnalyticsDetail.ItemBought(Part, string.Join(',', item.Ids), cost);
        UserSession.NewItems = [.. UserSession.NewItems.Except(item.Ids)];
        // The answer may have taken a while, and the player looks at something else by now: nobody wears a bat.
        if (IsVisible && Kind == kind && legend == wearer)
        {
            FillItems();
            OnClickItemBtn(item);
            OnClickSaveBtn();
            if (tabs.Chosen == JerseyPage) this.After(BaseCharacterLoader.TwirlSeconds, () =>
            {
                OnClickFullBodyShowBtn(false);
                stage.PlayPurchaseVfx(Focus, item.Rarity);
            });
        }
        // Before he leaves he says whether it shall be used.
        else if (IsVisible && kind is not (InventoryBtnType.eBattingTaunt or InventoryBtnType.eBowlingTaunt or InventoryBtnType.eEmojis))
        {
            Choose(kind, wearer, item);
            Mark();
        }
        Celebration.Bought(left, item.Name, left.Height - 460);
    }
}
