using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Five shelves side by side: offers, cards of the day, kits, coins and gems. It opens with what it knew last, and asks for news behind it.</summary>
public sealed partial class ShopWindow : AWindowController<ShopWindowProperty>
{
    private int? tab = 0;

    private static ShopWindowDataFetch Shop => ShopWindowDataFetch.Instance;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        if (Properties != null) tab = Properties.tab;
        freeKit.CheckKit();
        _ = Fetch();
    }

    protected override void OnUpdate() => freeKit.Update();

    /// <param name="shelf">3 for coins, 4 for gems: the strip's plus keys lead there.</param>
    public void GoToShelf(int shelf) => tabbed.ScrollToTab(shelf);

    private async Task Fetch()
    {
        (hint.Text, again.IsEnabled) = ("THE SHOPKEEPER IS COMING..", false);
        Fill();
        var isRead = await Shop.Fetch();
        if (IsDestroyed) return;
        if (!isRead) (hint.Text, again.IsEnabled) = ("THE SHOP CANNOT BE READ JUST NOW", true);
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
        kits.Fill(row => ShowPacks(row, ShopWindowDataFetch.KitSlot, static (pack, then) => Till.Ask(pack, then)));
        coins.Fill(row => ShowPacks(row, ShopWindowDataFetch.CoinSlot, static (pack, then) => Till.Ask(pack, then)));
        gems.Fill(ShowGems);
        // Later fillings leave the player where he is.
        tabbed.Init(tab ?? tabs.Chosen);
        tab = null;
    }

    private void ShowOffers(Row shelf)
    {
        if (Shop.Offers.Count > 0) new OfferCarousel(shelf, Shop.Offers, offer => Till.Take(offer, Refresh), Refresh);
    }

    private void ShowDeals(Row shelf)
    {
        timer.SetActive(Shop.DailyDeals != null);
        if (Shop.DailyDeals is not { } today) return;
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

    private void ShowPacks(Row shelf, int slot, Action<ShopPack, Action> wanted)
    {
        foreach (var pack in Shop.PacksOf(slot)) new PackCard(shelf, pack, () => wanted(pack, Refresh));
    }

    /// <summary>Gems are given away where the backend's owner wants it. Everywhere they can be won.</summary>
    private void ShowGems(Row shelf)
    {
        ShowPacks(shelf, ShopWindowDataFetch.GemSlot, static (pack, then) => { if (pack.Wait == TimeSpan.Zero) Till.TakeGems(pack, then); });
        Way("MISSIONS", "mission_match", UIController.UIWindowName.MissionWindow);
        Way("TROPHY ROAD", "Badge_2D_Rookie_2", UIController.UIWindowName.TrophyRoadWindow);

        void Way(string name, string picture, UIController.UIWindowName window) => new PackCard(shelf, picture, name, "GO", () => Doors.Open(window), role: Role.Secondary);
    }

    private void Refresh()
    {
        if (!IsDestroyed) _ = Fetch();
    }
}
