using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Cards of the day, kits and coins, all for gems. Gems themselves are won, not bought.</summary>
public sealed partial class ShopWindow : AWindowController<ShopWindowProperty>
{
    private const int Most = 100, KitSlot = 1, CoinSlot = 3, Pack = 0, Deal = 1;

    private ListMarketPacks? packs;
    private MarketRecordList? slots;
    private int? tab = 0;
    private bool isBuying;

    private static UserSession Me => UserSession.Instance;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        if (Properties != null) tab = IndexOf(Properties.tab);
        Fill();
        _ = Fetch();
    }

    /// <param name="shelf">3 for coins, 4 for gems: the strip's plus keys lead there.</param>
    public void GoToShelf(int shelf) => shelves.ScrollToTab(IndexOf(shelf));

    private static int IndexOf(int shelf) => shelf switch { 3 => 2, 4 => 3, _ => 0 };

    private async Task Fetch()
    {
        var api = NetworkService.ApiService;
        packs = await api.ListMarketPacksData(null, Most) ?? packs;
        slots = await api.ListMarketRecordData(null, "", 0, 0, Most) ?? slots;
        if (!IsDestroyed) Fill();
    }

    private void Fill()
    {
        foreach (var shelf in new[] { deals, kits, coins })
            foreach (var child in shelf.Children.ToArray()) child.Destroy();
        hint.SetActive(slots == null);
        scroll.SetActive(slots != null);
        timer.SetActive(slots?.DailyDeals != null);
        if (slots == null) return;
        ShowDeals();
        ShowPacks(kits, KitSlot);
        ShowPacks(coins, CoinSlot);
        // Later fillings leave the player where he is.
        shelves.Init(tab ?? tabs.Chosen);
        tab = null;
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
        if (slots!.DailyDeals is not { } today) return;
        foreach (var deal in today.Common.Concat(today.Rare).Concat(today.Epic))
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(deal.CharId) is { } legend)
                new DealCard(deals, legend, deal, () => Ask($"{deal.CardsPerPurchase} CARDS OF {legend.mCharacterName}", deal.Cost, new MarketPurchaseItemRequest { PurchaseType = Deal, CharId = deal.CharId }));
    }

    private void ShowPacks(Row shelf, int slot)
    {
        foreach (var item in slots!.Slot.Where(each => each.SlotNum == slot).SelectMany(static each => each.SlotTabs).SelectMany(static tab => tab.Item))
        {
            if (packs?.MarketPacks.FirstOrDefault(each => each.PackId == item.PackId) is not { } pack) continue;
            var (price, content) = ((int)item.PackCost, pack.PackItem.FirstOrDefault());
            var text = content is { Id: "coins" } ? $"{{coin}} {Numbers.Grouped(content.Unit)}" : pack.DisplayName;
            new PackCard(shelf, pack.ImgUrl, text, price, () => Ask(pack.DisplayName, price, new MarketPurchaseItemRequest { PurchaseType = Pack, Packs = { new Packs { Id = pack.PackId } } }),
                DataContainer.Instance.chestHolder.GetChest(content?.Id ?? "") is { } kit ? KitContents.InWords(kit) : "",
                content == null ? null : () => Showcase.Explain(content.ItemType, content.Id, content.Unit, $"FOR {{gem}} {price}"));
        }
    }

    private void Ask(string what, int gems, MarketPurchaseItemRequest request)
    {
        if (Me.Gems < gems) GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "NOT ENOUGH GEMS");
        else question.Open("BUY IT?", $"{what} for {{gem}} {gems}", () => _ = Buy(request));
    }

    private async Task Buy(MarketPurchaseItemRequest request)
    {
        if (isBuying) return;
        isBuying = true;
        var gains = await Me.Purchase(request);
        isBuying = false;
        if (gains == null || IsDestroyed) return;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        Showcase.Open(gains);
    }
}
