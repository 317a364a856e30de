using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Six shelves side by side: offers, cards of the day, kits, coins, gems, and what one can wear. It opens with what it knew last, and asks for news behind it.</summary>
public sealed partial class ShopWindow : AWindowController<ShopWindowProperty>
{
    private const int CardsTab = 1, FewDeals = 4, StyleTab = 5;

    /// <summary>Where it opens. Later fillings leave the player where he is.</summary>
    private int? tab = 0;

    private float pageWidth;

    private static ShopWindowDataFetch Shop => ShopWindowDataFetch.Instance;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        if (Properties != null && !ComesBack) tab = Properties.tab;
        freeKit.CheckKit();
        _ = Fetch();
    }

    protected override void OnUpdate()
    {
        freeKit.Update();
        foreach (var card in style.Goods.Children.OfType<StyleShelf.ShopJerseyItem>()) card.IsSeen = tabs.Chosen == StyleTab;
        foreach (var legend in deals.Goods.Children.OfType<DealLegend>()) legend.IsSeen = tabs.Chosen == CardsTab;
        if (scroll.IsActive && scroll.Width != pageWidth) FitPages();
    }

    /// <summary>Each shelf fills the view.</summary>
    private void FitPages()
    {
        pageWidth = scroll.Width;
        foreach (var page in pages.Children) ((Widget)page).Size = new(pageWidth, 0);
        tabbed.Init(tab ?? tabs.Chosen);
        tab = null;
    }

    /// <param name="shelf">3 for coins, 4 for gems: the strip's plus keys lead there.</param>
    public void GoToShelf(int shelf) => tabbed.ScrollToTab(shelf);

    private async Task Fetch()
    {
        (hint.Text, again.IsEnabled) = ("OPENING THE SHOP...", false);
        Fill();
        var isRead = await Shop.ReFetchMarketRecord();
        if (IsDestroyed) return;
        if (!isRead) (hint.Text, again.IsEnabled) = ("COULDN'T LOAD THE SHOP", true);
        Fill();
    }

    private void Fill()
    {
        trouble.SetActive(!Shop.IsKnown);
        again.SetActive(again.IsEnabled);
        scroll.SetActive(Shop.IsKnown);
        if (!Shop.IsKnown) return;
        offers.Fill(ShowOffers);
        deals.Fill(ShowDeals);
        kits.Fill(row => ShowPacks(row, ShopWindowDataFetch.KitSlot));
        coins.Fill(row => ShowPacks(row, ShopWindowDataFetch.CoinSlot));
        gems.Fill(ShowGems);
        style.Fill(ShowStyle);
        FitPages();
    }

    private void ShowOffers(Row shelf)
    {
        if (Shop.Offers is { Count: > 0 } offers)
        {
            new ShopOfferPanel(shelf, offers, offer => Till.Take(offer, Refresh), Refresh);
            if (Shop.NextOffer is { } next) new NextOffer(shelf, next, Refresh);
        }
        else if (Shop.NextOffer is { } next) ShopOfferCard.Coming(shelf, next, Refresh);
    }

    private void ShowDeals(Row shelf)
    {
        timer.SetActive(Shop.DailyDeals != null);
        if (Shop.DailyDeals is not { } today) return;
        // Few cards leave room for one of those whom they are for.
        if (today.Common.Count + today.Rare.Count + today.Epic.Count <= FewDeals && today.Common.FirstOrDefault() is { } first && DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(first.CharId) is { } star) _ = new DealLegend(shelf, star);
        ShopClock.On(new Widget(shelf, "until tomorrow") { Size = new(0, 0) }, today.ExpiryTime, ShopClock.Short, text => timer.Text = text, Refresh);
        foreach (var (rarity, cards) in new[] { ("Common", today.Common), ("Rare", today.Rare), ("Epic", today.Epic) })
            foreach (var deal in cards)
                if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(deal.CharId) is { } legend) ShowDeal(shelf, legend, deal, rarity);
    }

    private void ShowDeal(Row shelf, CharacterFixedData legend, DailyDealsData deal, string rarity)
    {
        DealCard card = null!;
        card = new DealCard(shelf, legend, deal, () => { if (deal.RemainingPurchaseUnit > 0) Till.Ask(legend, deal, rarity, card, Refresh); });
    }

    private void ShowPacks(Row shelf, int slot)
    {
        foreach (var pack in Shop.PacksOf(slot)) new BaseShopPackItem(shelf, pack, () => Till.Ask(pack, Refresh));
    }

    /// <summary>Gems are given away where the backend's owner wants it. Everywhere they can be won.</summary>
    private void ShowGems(Row shelf)
    {
        foreach (var pack in Shop.PacksOf(ShopWindowDataFetch.GemSlot))
            new BaseShopPackItem(shelf, pack, () => { if (pack.Wait == TimeSpan.Zero) Till.TakeGems([pack], Refresh); }) { Size = new(300, 0) };
        new GemWays(shelf);
        takeAll.SetActive(WaitingGems.Length > 1);
    }

    private void ShowStyle(Row shelf)
    {
        StyleShelf.Fill(shelf);
        styleTimer.SetActive(shelf.Children.Count > 0);
        if (shelf.Children.Count > 0) ShopClock.On(new Widget(shelf, "until tomorrow") { Size = new(0, 0) }, StyleShelf.End, ShopClock.Short, text => styleTimer.Text = text, Refresh);
    }

    private static ShopPack[] WaitingGems => [.. Shop.PacksOf(ShopWindowDataFetch.GemSlot).Where(static pack => pack.Wait == TimeSpan.Zero)];

    private void TakeAll()
    {
        if (WaitingGems is { Length: > 0 } packs) Till.TakeGems(packs, Refresh);
    }

    public void Refresh()
    {
        if (!IsDestroyed) _ = Fetch();
    }
}
