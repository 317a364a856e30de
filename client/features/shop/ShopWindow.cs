using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Cards of the day, kits and coins, all for gems. Gems themselves are won, not bought.</summary>
public sealed partial class ShopWindow : AWindowController<ShopWindowProperty>
{
    private const int Most = 100, KitSlot = 1, CoinSlot = 3, Pack = 0, Deal = 1;

    private ListMarketPacks? packs;
    private MarketRecordList? slots;
    private bool isBuying;

    private static UserSession Me => UserSession.Instance;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        GoToShelf(Properties?.tab ?? 0);
        ShowTab(tabs.Chosen);
        _ = Fetch();
    }

    /// <param name="tab">3 for coins, 4 for gems: the strip's plus keys lead there.</param>
    public void GoToShelf(int tab) => tabs.Chosen = tab switch { 3 => 2, 4 => 3, _ => tabs.Chosen };

    private async Task Fetch()
    {
        var api = NetworkService.ApiService;
        packs = await api.ListMarketPacksData(null, Most) ?? packs;
        slots = await api.ListMarketRecordData(null, "", 0, 0, Most) ?? slots;
        if (!IsDestroyed) ShowTab(tabs.Chosen);
    }

    private void ShowTab(int tab)
    {
        foreach (var child in shelf.Children.ToArray()) child.Destroy();
        timer.SetActive(tab == 0 && slots?.DailyDeals != null);
        sources.SetActive(tab == 3);
        hint.SetActive(tab != 3 && slots == null);
        if (tab == 0) ShowDeals();
        else if (tab == 1) ShowPacks(KitSlot);
        else if (tab == 2) ShowPacks(CoinSlot);
    }

    protected override void OnUpdate()
    {
        if (!timer.ActiveSelf) return;
        var left = TimeUtils.GetTimeRemaining(slots!.DailyDeals.ExpiryTime);
        timer.Text = ExtraUtils.GetTimerFormat(left);
        if (left != TimeSpan.Zero) return;
        // Tomorrow's cards.
        timer.SetActive(false);
        _ = Fetch();
    }

    private void ShowDeals()
    {
        if (slots?.DailyDeals is not { } today) return;
        foreach (var deal in today.Common.Concat(today.Rare).Concat(today.Epic))
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(deal.CharId) is { } legend)
                new DealCard(shelf, legend, deal, () => Ask($"{deal.CardsPerPurchase} CARDS OF {legend.mCharacterName}", deal.Cost, new MarketPurchaseItemRequest { PurchaseType = Deal, CharId = deal.CharId }));
    }

    private void ShowPacks(int slot)
    {
        foreach (var item in slots?.Slot.Where(each => each.SlotNum == slot).SelectMany(static each => each.SlotTabs).SelectMany(static tab => tab.Item) ?? [])
        {
            if (packs?.MarketPacks.FirstOrDefault(each => each.PackId == item.PackId) is not { } pack) continue;
            var (price, content) = ((int)item.PackCost, pack.PackItem.FirstOrDefault());
            var text = content is { Id: "coins" } ? $"{{coin}} {Numbers.Grouped(content.Unit)}" : pack.DisplayName;
            new PackCard(shelf, pack.ImgUrl, text, price, () => Ask(pack.DisplayName, price, new MarketPurchaseItemRequest { PurchaseType = Pack, Packs = { new Packs { Id = pack.PackId } } }));
        }
    }

    private void Ask(string what, int gems, MarketPurchaseItemRequest request)
    {
        if (Me.Gems < gems) GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "NOT ENOUGH GEMS");
        else question.Open("BUY IT?", $"{what} for {{gem}} {gems}", () => _ = Buy(gems, request));
    }

    private async Task Buy(int gems, MarketPurchaseItemRequest request)
    {
        if (isBuying) return;
        isBuying = true;
        var reply = await Me.Purchase(request, gems);
        isBuying = false;
        if (reply == null || IsDestroyed) return;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.KitRewardWindow, KitRewardWindowProperties.Of(reply));
    }
}
