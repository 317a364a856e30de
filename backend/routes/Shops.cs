/*
 * Answers the shop's listings and carries out its purchases. The listings are built from the
 * tables in call.Data.Shop, while Buy chooses a path by purchase type, and each path checks first,
 * then charges or records, and hands out through Rewards last. Daily deals, offers and given-away
 * packs leave their traces in call.Store under the player's id, and listings and purchases read
 * the same records to see what is left. Prices, deals and offers are worked out from call.Now in
 * seconds whenever they are asked for, so nothing has to run when a day or week ends.
 */
using Api;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>Packs, offers, the day's legends and single items. Prices are those of the tables, whatever a request says.</summary>
internal static class Shops
{
    /// <summary>
    /// Pack, Deal and Offer are purchase types, PaidSlot is a shelf, Week and StaysOpen are
    /// seconds. StaysOpen is how long BuyPack honours last week's price: a pack of 250 whose sale
    /// at 200 ended 600 seconds ago still costs 200, and 250 once 3600 seconds have passed.
    /// </summary>
    private const int Pack = 0, Deal = 1, Offer = 2, PaidSlot = 4, SalePercent = 20, Week = 7 * 86400, StaysOpen = 3600;
    private const long Day = 86400;

    public static ListMarketActiveStore Store(Call call, Asked asked) => new()
    {
        ActiveStore = { new MarketActiveStore { Id = call.Data.Shop.Store, Name = call.Data.Shop.Store,
            DisplayName = "SHOP", ItemActive = true, TotalSlot = 4 } },
    };

    /// <summary>
    /// A pack without an ItemName is typed by its Item, any other counts as a chest. BuyPack makes
    /// the same distinction when it hands the pack out, so the two must change together.
    /// </summary>
    public static ListMarketPacks Packs(Call call, Asked asked) => new()
    {
        MarketPacks =
        {
            call.Data.Shop.Packs.Take(asked.Limit(call.Data.Shop.Packs.Length)).Select(pack => new MarketPacks
            {
                PackId = pack.Id, Key = pack.Id, Name = pack.Id, DisplayName = pack.Name, ImgUrl = pack.Picture, ItemActive = true,
                PackItem = { new PackItem { Id = pack.Item, Name = pack.ItemName, DisplayName = pack.Name, Unit = pack.Unit,
                    ItemType = pack.ItemName == "" ? pack.Item : "chest", ImgUrl = pack.Picture } },
            }),
        },
    };

    public static MarketRecordList Slots(Call call, Asked asked)
    {
        // Only the exact text "false" leaves the deals out. Otherwise Today runs, and it may draw
        // and store a new set, so this listing can write.
        var list = new MarketRecordList { DailyDeals = asked["g_d_d"] == "false" ? null : Today(call) };
        var wanted = asked.Int("slot_id");
        // Filtering before the grouping makes the paid shelf vanish as a whole when nothing is
        // given away, instead of showing up empty. A slot_id of 0 selects all shelves.
        foreach (var slot in call.Data.Shop.Packs.Where(pack => pack.Slot != PaidSlot || call.Server.Settings.GivesAway).GroupBy(pack => pack.Slot)
            .Where(slot => wanted == 0 || slot.Key == wanted))
            list.Slot.Add(new MarketRecord
            {
                SlotNum = slot.Key, SlotName = $"slot_{slot.Key}",
                SlotTabs =
                {
                    new Market
                    {
                        Id = $"tab_{slot.Key}", ItemActive = true,
                        Item = { slot.Select((pack, i) => Priced(call, pack, i)) },
                    },
                },
            });
        return list;
    }

    private static MarketItems Priced(Call call, ShopPack pack, int position)
    {
        var item = new MarketItems
        {
            Position = position, PackId = pack.Id, PackageIdAndroid = pack.Id, Currency = "GEMS", PackCost = Price(call, pack, call.Now),
        };
        // Minutes until the next day begins, rounded up by the 59: one second left gives 60 / 60 =
        // 1, a whole day gives 1440. A pack already given is thus never shown with 0, which stands
        // for available. On other shelves a reduced pack carries its full price in Discount and
        // the percentage as text in DiscountType.
        if (pack.Slot == PaidSlot) item.RestrictForMin = WasGivenToday(call, pack) ? (int)((86400 - call.Now % 86400 + 59) / 60) : 0;
        else if (item.PackCost < pack.Price) (item.Discount, item.DiscountType) = (pack.Price, $"-{SalePercent}%");
        return item;
    }

    /// <summary>In gems. Each week another pack of every shelf costs less.</summary>
    private static int Price(Call call, ShopPack pack, long now)
    {
        // These packs cost no gems because BuyPack sends them to GiveAway, so they stay out of the
        // weekly sale.
        if (pack.Slot == PaidSlot) return 0;
        var shelf = call.Data.Shop.Packs.Where(each => each.Slot == pack.Slot).ToArray();
        // The week's number picks the place on the shelf, in table order: week 2900 on a shelf of
        // three gives 2900 % 3 = 2, the third pack. Multiplying before dividing keeps whole
        // numbers exact and rounds down: 250 becomes 200, 99 becomes 79.
        return shelf[now / Week % shelf.Length] == pack ? (int)pack.Price * (100 - SalePercent) / 100 : (int)pack.Price;
    }

    /// <summary>Offers run from the day an account was made.</summary>
    public static GetOfferSystemReply Offers(Call call, Asked asked) => new()
    {
        OfferList =
        {
            Running(call).Select(offer => (Offer: offer, Start: Start(call, offer))).Concat(Next(call)).Select(static shown => new OfferData
            {
                Id = shown.Offer.Id, Name = shown.Offer.Id, DisplayName = shown.Offer.Name, Description = shown.Offer.Text, Package = shown.Offer.Id,
                ProductPrice = 0, InitialPrice = shown.Offer.Before,
                DiscountValue = shown.Offer.Discount.ToString(), StartTime = shown.Start, EndTime = shown.Start + shown.Offer.Days * Day,
                Enabled = true, ImageUrl = shown.Offer.Picture, MaxPurchaseCount = 1,
                Items = { new OfferedItems { ItemType = "coins", ItemValue = shown.Offer.Coins.ToString() },
                    new OfferedItems { ItemType = "gems", ItemValue = shown.Offer.Gems.ToString() } },
            }),
        },
    };

    /// <summary>
    /// A type that is none of the three is refused before anything is charged or stored.
    /// </summary>
    public static GlobalRewardsResp Buy(Call call, MarketPurchaseItemRequest request) => request.PurchaseType switch
    {
        Pack => BuyPack(call, request),
        Deal => BuyCards(call, request),
        Offer => BuyOffer(call, request),
        _ => throw Refusal.Unknown("offer"),
    };

    /// <summary>One item of the catalogue, for coins or gems as it says there.</summary>
    public static PurchaseItemReply BuyItem(Call call, PurchaseItemRequest request)
    {
        var user = call.Player;
        if (!call.Data.Catalogue.Items.TryGetValue(request.ItemId, out var item)) throw Refusal.Unknown("item");
        var (goods, rewards) = (user.VirtualGoods, new Rewards(call, user));
        // Ownership is checked before payment, so that asking twice for the same item does not
        // charge twice.
        if (rewards.Holds(item.Id) || goods.Costumes.Any(owned => owned.Id == item.Id) || goods.TeamBadges.Any(owned => owned.Id == item.Id))
            throw new Refusal(409, "THIS IS YOURS ALREADY");
        // A price of zero or less marks an item that is not sold, so nothing can be had for free
        // here.
        if (item.ItemUnits <= 0) throw new Refusal(403, "THIS IS NOT FOR SALE");
        // Payment stands before the reward: if it throws, or the currency is neither of the two,
        // the item is not handed out.
        if (item.ItemSource == "Coins") user.PayCoins((int)item.ItemUnits);
        else if (item.ItemSource == "Gems") user.PayGems((int)item.ItemUnits);
        else throw new Refusal(403, "THIS IS NOT FOR SALE");
        var reward = rewards.Item(item.Id).Given;
        return new PurchaseItemReply { Success = true, UpdatedCoins = user.Currencies.Coins, UpdatedGems = user.Currencies.Gems, Reward = reward };
    }

    private static GlobalRewardsResp BuyPack(Call call, MarketPurchaseItemRequest request)
    {
        // An id named twice counts once. ToArray runs the lookups at once, so one unknown id
        // refuses the whole request before anything is paid.
        var packs = request.Packs.Select(static wanted => wanted.Id).Distinct()
            .Select(id => call.Data.Shop.Packs.FirstOrDefault(pack => pack.Id == id) ?? throw Refusal.Unknown("pack")).ToArray();
        // The length is tested because All is true for an empty array, which would send a request
        // without packs to GiveAway.
        if (packs.Length > 0 && packs.All(static pack => pack.Slot == PaidSlot))
        {
            AskForPayment(request);
            return GiveAway(call, packs);
        }
        // Gems buy exactly one pack at a time. None, several, or a mixture of free and priced
        // packs end here.
        if (packs is not [var pack]) throw Refusal.Unknown("pack");
        // Nobody pays more than he has just read.
        call.Player.PayGems(Math.Min(Price(call, pack, call.Now), Price(call, pack, call.Now - StaysOpen)));
        var rewards = new Rewards(call, call.Player);
        return (pack.ItemName == "" ? rewards.Add(pack.Item, pack.Item, pack.Unit) : rewards.KitApart(pack.Item)).Given;
    }

    private static GlobalRewardsResp BuyOffer(Call call, MarketPurchaseItemRequest request)
    {
        AskForPayment(request);
        var id = request.Packs.Count == 1 ? request.Packs[0].Id : "";
        // Searching only the running offers also refuses those that have not begun, are over or
        // were taken already, so no separate check is needed.
        var offer = Running(call).FirstOrDefault(offer => offer.Id == id) ?? throw Refusal.Unknown("offer");
        // The moment is stored, not a mere mark: IsTaken compares it with the start of the present
        // turn, which lets a recurring offer open again without deleting anything.
        call.Store.Put(call.PlayerId, "offer", offer.Id, BitConverter.GetBytes(call.Now));
        return new Rewards(call, call.Player).Coins(offer.Coins).Gems(offer.Gems).Given;
    }

    /// <summary>What would cost money goes through the store first, where parents may have a say. It charges nobody, and gives each purchase a number.</summary>
    private static void AskForPayment(MarketPurchaseItemRequest request)
    {
        if (request.TransId == "") throw new Refusal(402, "THIS HAS NOT BEEN PAID");
    }

    /// <summary>Several at once, too: whichever of them have not been given today.</summary>
    private static GlobalRewardsResp GiveAway(Call call, ShopPack[] packs)
    {
        // Slots hides this shelf when nothing is given away, but a request can name its packs all
        // the same.
        if (!call.Server.Settings.GivesAway) throw new Refusal(402, "THIS CANNOT BE BOUGHT HERE");
        // Packs already given today are dropped silently: of three with one taken, two are still
        // given. Only when none is left is the request refused.
        var waiting = packs.Where(pack => !WasGivenToday(call, pack)).ToArray();
        if (waiting.Length == 0) throw new Refusal(409, "COME BACK TOMORROW");
        // The number of the day is stored, in the form WasGivenToday compares.
        foreach (var pack in waiting) call.Store.Put(call.PlayerId, "given away", pack.Id, BitConverter.GetBytes(call.Now / 86400));
        return new Rewards(call, call.Player).Gems(waiting.Sum(static pack => pack.Unit)).Given;
    }

    /// <summary>
    /// No record means never given. Days are compared, not hours gone by: a pack taken at second
    /// 86399 belongs to day 0 and is free again at 86400, one second later.
    /// </summary>
    private static bool WasGivenToday(Call call, ShopPack pack) =>
        call.Store.Bytes(call.PlayerId, "given away", pack.Id) is { } last && BitConverter.ToInt64(last) == call.Now / 86400;

    private static GlobalRewardsResp BuyCards(Call call, MarketPurchaseItemRequest request)
    {
        // Going through Today judges the request by the present set and the present count, so a
        // legend from an expired set is not found.
        var deals = Today(call);
        var deal = deals.Common.Concat(deals.Rare).Concat(deals.Epic).FirstOrDefault(deal => deal.CharId == request.CharId)
            ?? throw new Refusal(404, "THESE CARDS ARE NO LONGER ON SALE");
        if (deal.RemainingPurchaseUnit < 1) throw new Refusal(409, "SOLD OUT FOR TODAY");
        call.Player.PayGems(deal.Cost);
        // Stores how many have been bought, this one included: with 5 a day and 3 remaining it
        // writes 3, and Today then shows 2. Today reads it with ToInt32, so both sides must keep
        // the same width.
        call.Store.Put(call.PlayerId, "deal", Key(call, deal.CharId), BitConverter.GetBytes(deal.TotalPurchasesPerDay - deal.RemainingPurchaseUnit + 1));
        call.Store.KeepLast(call.PlayerId, "deal", GameSettings.DealsOf(call).Remembered);
        return new Rewards(call, call.Player).Legend(deal.CharId, deal.CardsPerPurchase).Given;
    }

    /// <summary>Cards of legends whom the player can still train, other ones each day. Whom he wins meanwhile changes nothing.</summary>
    private static DailyDeals Today(Call call)
    {
        // The end of the turn also identifies it: a stored set with another ExpiryTime belongs to
        // another turn and is replaced.
        var end = (Turn(call) + 1) * GameSettings.DealsOf(call).Seconds;
        if (call.Store.Get<DailyDeals>(call.PlayerId, "deals", "") is not { } deals || deals.ExpiryTime != end)
            call.Store.Put(call.PlayerId, "deals", "", deals = Draw(call));
        // What remains is counted afresh from the "deal" records on each call, so a purchase need
        // not rewrite the stored set.
        foreach (var deal in deals.Common.Concat(deals.Rare).Concat(deals.Epic))
            deal.RemainingPurchaseUnit = deal.TotalPurchasesPerDay
                - (call.Store.Bytes(call.PlayerId, "deal", Key(call, deal.CharId)) is { } bought ? BitConverter.ToInt32(bought) : 0);
        return deals;
    }

    private static DailyDeals Draw(Call call)
    {
        var rules = call.Data.Shop.Deals;
        var turn = Turn(call);
        // The turn is the seed, so the same legends in the same turn give the same draw. One
        // generator serves all three rarities in the order common, rare, epic, and changing that
        // order changes the draws.
        var random = new Random((int)turn);
        return new DailyDeals { ExpiryTime = (turn + 1) * GameSettings.DealsOf(call).Seconds, Common = { Cards("common", rules.Common) },
            Rare = { Cards("rare", rules.Rare) }, Epic = { Cards("epic", rules.Epic) } };

        IEnumerable<DailyDealsData> Cards(string rarity, DealRules deal)
        {
            var owned = call.Data.Legends.OfRarity(rarity).Select(static legend => legend.Key)
                .Where(legend => call.Player.Legend(legend) is { } own && call.Data.Legends.CanRise(own)).ToArray();
            random.Shuffle(owned);
            // Where fewer legends qualify than Count asks for, the list is shorter, down to empty.
            return owned.Take(deal.Count).Select(id => new DailyDealsData
            {
                CharId = id, Cost = deal.Cost, CardsPerPurchase = deal.Cards, CardsPerDay = deal.Cards * deal.Purchases, TotalPurchasesPerDay = deal.Purchases,
            });
        }
    }

    /// <summary>
    /// Eight digits make the order of the text that of the turns: "00000009" comes before
    /// "00000010", while "9" would come after "10". A new turn makes a new key, so its count starts
    /// at zero.
    /// </summary>
    private static string Key(Call call, string legend) => $"{Turn(call):D8} {legend}";

    /// <summary>How many sets of legends there have been.</summary>
    private static long Turn(Call call) => call.Now / GameSettings.DealsOf(call).Seconds;

    /// <summary>
    /// The start belongs to an offer's time, the end does not.
    /// </summary>
    private static IEnumerable<ShopOffer> Running(Call call) =>
        call.Data.Shop.Offers.Where(offer => call.Server.Settings.GivesAway && Start(call, offer) <= call.Now && End(call, offer) > call.Now && !IsTaken(call, offer));

    /// <summary>What was taken before the clock was set back comes again with its next turn, and not only when that time has come once more.</summary>
    private static bool IsTaken(Call call, ShopOffer offer) => call.Store.Bytes(call.PlayerId, "offer", offer.Id) is { } bytes
        && BitConverter.ToInt64(bytes) is var taken && taken >= Start(call, offer) && (taken <= call.Now || offer.Every == 0);

    /// <summary>Whoever looks into the shop hears when there is something again.</summary>
    private static IEnumerable<(ShopOffer Offer, long Start)> Next(Call call) =>
        call.Data.Shop.Offers.Select(offer => (Offer: offer, Start: Start(call, offer) is var start && start <= call.Now ? start + offer.Every * Day : start))
            .Where(next => call.Server.Settings.GivesAway && next.Start > call.Now && !Running(call).Contains(next.Offer))
            .OrderBy(static next => next.Start).Take(1);

    /// <summary>
    /// Some offers come once in an account's life, others again and again. They come one after the other: what is given is
    /// less than what an evening of matches brings.
    /// </summary>
    private static long Start(Call call, ShopOffer offer)
    {
        var first = call.Player.CreateTime.Seconds + offer.From * Day;
        // Counts the whole periods since the first start: with Every at 7 and 16 days gone, 16 / 7
        // = 2, so this turn began on day 14. Max keeps an offer that is still to come at its first
        // start, since a negative count would move it back. Every at 0 must leave early, or the
        // division would fail.
        return offer.Every == 0 ? first : first + Math.Max(0, call.Now - first) / (offer.Every * Day) * offer.Every * Day;
    }

    /// <summary>
    /// Belongs to the turn that Start returns: with 3 days in every 7, the turn from day 14 ends on
    /// day 17, and the offer stays closed until day 21.
    /// </summary>
    private static long End(Call call, ShopOffer offer) => Start(call, offer) + offer.Days * Day;
}
