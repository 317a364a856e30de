using Quorvale.Engine;

namespace Quorvale;

// What one doesn't have can be tried on, and bought.
public sealed partial class CustomizationWindow
{
    private readonly InventoryItemPurchase purchase = new();

    private void ShowPurcheseConfirmPopup()
    {
        if (tried is not { } item) return;
        var (kind, wearer) = (Kind, legend);
        purchase.ShowPurcheseConfirmPopup(item, tabs.Chosen switch { GearPage => "gear", TauntPage => "taunt", EmojiPage => "emoji",
            _ => "costume" }, () => OnPurchaseSuccess(item, kind, wearer), OnPurchaseFailed);
    }

    private void OnPurchaseFailed()
    {
        if (IsDestroyed) return;
        // What he still wants may cost less by now.
        if (tried is { IsOwned: false }) shelf.CreateItemHolderPrefab();
        else OnSelectInventoryBtn(Kind);
    }

    private void OnPurchaseSuccess(InventoryItem item, InventoryBtnType kind, CharacterFixedData? wearer)
    {
        if (IsDestroyed) return;
        // The answer may have taken a while, and the player looks at something else by now: nobody wears a bat.
        if (IsVisible && Kind == kind && legend == wearer)
        {
            shelf.CreateItemHolderPrefab();
            OnClickItemBtn(item);
            OnClickSaveBtn();
            if (tabs.Chosen == JerseyPage) this.After(BaseCharacterLoader.TwirlSeconds, () =>
            {
                OnClickFullBodyShowBtn(false);
                stage.PlayPurchaseVfx(Focus, item.Rarity);
            });
        }
        // Before he leaves he says whether it shall be used.
        else if (IsVisible && !InventoryItemManager.HasSlots(InventoryItem.PartOf(kind)))
        {
            Choose(kind, wearer, item);
            Mark();
        }
        Celebration.Bought(left, item.Name, left.Height - 460);
    }
}
