using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Six shelves side by side: offers, cards of the day, kits, coins, gems, and what one can wear. It opens with what
/// it knew last, and asks for news behind it.
/// </summary>
public sealed partial class ShopWindow : AWindowController<ShopWindowProperty>
{
    private const float Highest = 1300;
    public const int KitsTab = 2;
    private const int OffersTab = 0, CardsTab = 1, GemsTab = 4, StyleTab = 5;

    private int seen = -1;
    private float pageWidth;
    private bool isOutdated, isReading;

    private static ShopWindowDataFetch Shop => ShopWindowDataFetch.Instance;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        if (Properties != null && !ComesBack) tabs.Chosen = Properties.tab;
        freeKit.CheckKit();
        _ = Fetch();
    }

    protected override void OnUpdate()
    {
        freeKit.Update();
        // At midnight all that ends asks for the new day in one breath.
        if (isOutdated && !isReading) _ = Fetch();
        if (tabs.Chosen != seen) Wake(seen = tabs.Chosen);
        if (scroll.IsActive && scroll.Width != pageWidth) FitPages();
    }

    /// <summary>Legends live on the shelf that one looks at.</summary>
    private void Wake(int shelf)
    {
        foreach (var poster in offers.Goods.Children.OfType<LivingPoster>()) poster.IsSeen = shelf == OffersTab;
        foreach (var offer in offers.Goods.Children.OfType<ShopOfferPanel>()) offer.IsSeen = shelf == OffersTab;
        foreach (var poster in gems.Goods.Children.OfType<DayGems>()) poster.IsSeen = shelf == GemsTab;
        foreach (var legend in deals.Goods.Children.OfType<DealLegend>()) legend.IsSeen = shelf == CardsTab;
        foreach (var poster in style.Goods.Children.OfType<LivingPoster>()) poster.IsSeen = shelf == StyleTab;
    }

    /// <summary>Each shelf fills the view.</summary>
    private void FitPages()
    {
        page.Size = new(0, Math.Clamp(Root.Height, 1080, Highest));
        pageWidth = scroll.Width;
        foreach (var page in pages.Children) ((Widget)page).Size = new(pageWidth, 0);
        tabbed.Init(tabs.Chosen);
    }

    /// <param name="shelf">3 for coins, 4 for gems: the strip's plus keys lead there.</param>
    public void GoToShelf(int shelf) => tabbed.ScrollToTab(shelf);

    private async Task Fetch()
    {
        (hint.Text, again.IsEnabled) = ("OPENING THE SHOP...", false);
        Fill();
        (isOutdated, isReading) = (false, true);
        var shown = Shop.News;
        var isRead = await Shop.ReFetchMarketRecord();
        isReading = false;
        // Whoever stands on the shelves doesn't go and come back for nothing.
        if (IsDestroyed || isRead && Shop.News == shown) return;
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
        seen = -1;
        FitPages();
    }

    /// <summary>What is best today comes first: the offer, the day's outfit, and what comes next.</summary>
    private void ShowOffers(Row shelf)
    {
        if (Shop.Offers is { Count: > 0 } running) new ShopOfferPanel(shelf, running, offer => Till.Take(offer, Refresh), Refresh);
        StyleShelf.ShowBest(shelf);
        if (Shop.NextOffer is { } next) new NextOffer(shelf, next, Refresh);
    }

    private void ShowDeals(Row shelf)
    {
        timer.SetActive(false);
        if (Shop.DailyDeals is not { } today) return;
        var all = new[] { ("Common", today.Common), ("Rare", today.Rare), ("Epic", today.Epic) }.SelectMany(static group => group.Item2.Select(deal =>
            (Rarity: group.Item1, Deal: deal, Legend: DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(deal.CharId))))
            .Where(static each => each.Legend != null).ToArray();
        if (all.Length == 0) return;
        timer.SetActive(true);
        // Whoever has the rarest cards of the day stands before them, until one looks at another.
        var star = new DealLegend(shelf, all[^1].Legend!);
        ShopClock.On(star, today.ExpiryTime, ShopClock.Short, text => timer.Text = text, Refresh);
        foreach (var (rarity, deal, legend) in all) ShowDeal(shelf, legend!, deal, rarity, star);
    }

    private void ShowDeal(Row shelf, CharacterFixedData legend, DailyDealsData deal, string rarity, DealLegend star)
    {
        DealCard card = null!;
        card = new DealCard(shelf, legend, deal, () =>
        {
            if (deal.RemainingPurchaseUnit > 0) Till.Ask(legend, deal, rarity, card, Refresh);
        }, () => star.Show(legend));
    }

    private void ShowPacks(Row shelf, int slot) => ShowPacks(shelf, Shop.PacksOf(slot), pack => Till.Ask(pack, Refresh));

    private static void ShowPacks(Row shelf, IEnumerable<ShopPack> packs, Action<ShopPack> clicked)
    {
        foreach (var pack in packs) new BaseShopPackItem(shelf, pack, () => clicked(pack));
    }

    /// <summary>Gems are given away where the backend's owner wants it. Everywhere they can be won.</summary>
    private void ShowGems(Row shelf)
    {
        ShopPack[] packs = [.. Shop.PacksOf(ShopWindowDataFetch.GemSlot)];
        if (packs.Length > 0 && Array.TrueForAll(packs, static pack => pack.IsFree)) new DayGems(shelf, packs, () => TakeAll(packs), Refresh);
        else ShowPacks(shelf, packs, pack => TakeAll([pack]));
        new GemWays(shelf);
    }

    private void TakeAll(ShopPack[] packs)
    {
        ShopPack[] waiting = [.. packs.Where(static pack => pack.Wait == TimeSpan.Zero)];
        if (waiting.Length > 0) Till.TakeGems(waiting, Refresh);
    }

    private void ShowStyle(Row shelf)
    {
        StyleShelf.Fill(shelf);
        styleTimer.SetActive(shelf.Children.Count > 0);
        if (shelf.Children is [var first, ..]) ShopClock.On(first, StyleShelf.End, ShopClock.Short, text => styleTimer.Text = text, Refresh);
    }

    public void Refresh() => isOutdated = true;
}
