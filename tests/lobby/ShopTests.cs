/*
 * Sends a customer through the shop, and from there to his letters and the parents' number, and
 * checks that coins and gems change by just what was bought or given. Apart from the theory about
 * proposed packs, the tests begin in the lobby, note the purse in UserSession, press through a
 * purchase and compare. Answers arrive only while the simulated network advances, so Delay, Cut
 * and Instead decide what is still under way when the next step comes. A newcomer's 50 gems are
 * the base of the fixed sums, such as 53 and 80.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class ShopTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void Gems_buy_coins_and_cards_after_a_question()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.Press("COINS");
        // The first pack of the coin slot is taken to be the one behind the button for 100 coins;
        // its price gives the expected gems.
        var pack = ShopWindowDataFetch.Instance.PacksOf(ShopWindowDataFetch.CoinSlot).First();
        var (coins, gems) = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        player.Press("buy {coin} 100");
        // The first question is closed without paying, so the sums below must show one purchase,
        // not two.
        player.Press("close");
        player.Press("buy {coin} 100");
        player.Press("pay");
        player.See("+100  ");
        gems -= pack.PackPrice;
        Assert.Equal((coins + 100, gems), (UserSession.Instance.Coins, UserSession.Instance.Gems));

        player.Network.Advance(2);
        player.Press("CARDS");
        // Not every legend need be on sale, so the first one with a visible button is taken.
        var legend = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(each => player.Sees($"buy {each.mCharacterName}"));
        player.Press($"buy {legend.mCharacterName}");
        player.Press("pay");
        player.See("4 PURCHASE LEFT");
        // The assignment inside the expected pair takes off the 10 gems and keeps the new sum for
        // the comparison after the restart.
        Assert.Equal((10, gems -= 10), (legend.units, UserSession.Instance.Gems));
        player.Restart();
        player.See("PLAY");
        Assert.Equal((coins + 100, gems), (UserSession.Instance.Coins, UserSession.Instance.Gems));
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void Whoever_stands_on_the_shelves_stays_while_the_market_tells_nothing_new()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.Press("COINS");
        player.See("buy {coin} 100");
        var before = Game.All<BaseShopPackItem>().First();
        Game.First<ShopWindow>()!.Refresh();
        // Items are compared as objects. The refresh puts new ones on the shelf once; the one
        // found then must still be there after 2 seconds, so nothing may build the shelf again.
        Assert.True(player.Network.AdvanceUntil(() => Game.All<BaseShopPackItem>().First() != before));
        var pack = Game.All<BaseShopPackItem>().First();
        player.Network.Advance(2);
        Assert.Same(pack, Game.All<BaseShopPackItem>().First());
    }

    [Fact]
    public void A_purchase_whose_answer_got_lost_is_shown_later_and_the_next_one_is_another()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.Press("COINS");
        var price = ShopWindowDataFetch.Instance.PacksOf(ShopWindowDataFetch.CoinSlot).First().PackPrice;
        var (coins, gems) = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        // The purchase does reach the server and is booked there, but the game gets an exception
        // in place of the answer. Other calls pass untouched.
        player.Network.Instead = call =>
        {
            if (!call.Address.Contains("market/purchase")) return null;
            // The backend is asked with the address from "/v1" on, without the host before it.
            player.Network.Backend.Answer(call.Method, call.Address[call.Address.IndexOf("/v1", StringComparison.Ordinal)..], "",
                call.Authorization, call.Body!, call.Number);
            throw new HttpRequestException("The line is cut.");
        };
        player.Press("buy {coin} 100");
        player.Press("pay");
        player.See("IT HAS ARRIVED");
        // Must be taken away before the next purchase, whose answer would otherwise be lost as
        // well.
        player.Network.Instead = null;
        Assert.Equal((coins + 100, gems - price), (UserSession.Instance.Coins, UserSession.Instance.Gems));
        player.Collect();
        player.Network.Advance(2);
        player.Press("buy {coin} 100");
        player.Press("pay");
        player.See("+100  ");
        // Two prices and 200 coins: if the server took the second purchase for a repeat of the
        // first, both would have moved only once.
        Assert.Equal((coins + 200, gems - 2 * price), (UserSession.Instance.Coins, UserSession.Instance.Gems));
    }

    [Fact]
    public void Whoever_leaves_the_shop_while_he_buys_sees_his_purse_counted_elsewhere()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.Press("COINS");
        player.Press("buy {coin} 100");
        player.Press("pay");
        // Opened straight after paying, with no wait for the answer, which therefore finds him in
        // another window.
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.MissionWindow);
        var price = ShopWindowDataFetch.Instance.PacksOf(ShopWindowDataFetch.CoinSlot).First().PackPrice;
        // The text is made from the gems as they stand now, so it relies on the purchase not being
        // counted yet; otherwise the price would be taken off twice.
        player.See(Numbers.Grouped(UserSession.Instance.Gems - price), 10);
        Assert.IsType<MissionWindow>(UIFrame.Instance.GetCurrentWindow());
    }

    [Fact]
    public void A_kit_that_arrives_when_a_match_has_begun_is_opened_after_it()
    {
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        player.ReadNews();
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => call.Player.Currencies.Gems = 500);
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        player.Press("SHOP");
        player.Press("KITS");
        player.Press("buy ACE KIT");
        player.See("pay");
        player.Network.Advance(1);
        // Only the purchase is sent with this delay of 8 seconds. The short delay returns right
        // after the press, so he can reach the match before the kit reaches him.
        player.Network.Delay = 8;
        player.Press("pay");
        player.Network.Delay = 0.03;
        player.Press("back");
        player.Network.Advance(1);
        player.Game.Enter();
        // Today's gift may have come before him.
        if (!player.Game.Reaches("PLAY")) player.Press("back");
        player.Press("PLAY");
        player.Press("GOT IT");
        player.Press("play tour");
        // Waits far longer than the 8 seconds, so the kit has had time to arrive, and still the
        // Showcase must not open over the match.
        Assert.False(player.Network.AdvanceUntil(() => Showcase.IsOpen, 30));
        // He had 500, so 50 to 72 are gone: the kit is paid for although it has not been opened.
        Assert.InRange(UserSession.Instance.Gems, 428, 450);
        player.Press("leave");
        player.Press("YES");
        player.ReturnToLobby();
        player.Collect();
        player.See("PLAY");
    }

    [Fact]
    public void The_style_of_the_day_is_tried_on_before_it_is_bought()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.Press("STYLE");
        var shown = Shown();
        // The best one hangs among the offers, too.
        Assert.Distinct(shown[1..]);
        // Whom he wins meanwhile, and what he can pay by then, changes nothing before tomorrow.
        var rich = GetLegends();
        Assert.True(player.Network.AdvanceUntil(() => rich.IsCompleted));
        player.Press("back");
        player.Press("SHOP");
        player.Press("STYLE");
        // The names come in the order of the shelf, so this also fails if the same outfits have
        // changed places.
        Assert.Equal(shown, Shown());
        var outfit = shown[0];
        // Keeps only the digits of the button's text; the button that pays is found by this number
        // below.
        var price = string.Concat(((Button)player.Game.See($"buy {outfit.ToUpperInvariant()}")).Text.Where(char.IsDigit));
        player.Press($"buy {outfit.ToUpperInvariant()}");
        player.See("FULL BODY");
        player.Press("buy");
        player.See(outfit.ToUpperInvariant());
        player.Press($"   {price}");
        player.Network.Advance(6);
        // It hangs there until tomorrow, and says whose it is.
        Doors.Open(UIController.UIWindowName.ShopWindow);
        player.Press("STYLE");
        player.See("  YOURS");
        Assert.Equal(shown, Shown());
        Assert.Equal([], player.Complaints);

        // Items that are not active are left out, as they are not on the shelf for the player.
        static string[] Shown() => [.. Game.All<StyleShelf.ShopJerseyItem>().Where(static each => each.IsActive).Select(static each => each.Name)];

        // Puts every legend into the account at level 1 and changes its currencies, then refreshes
        // so that the session knows it. It runs on only while the caller advances the network.
        static async Task GetLegends()
        {
            var legends = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList;
            await NetworkService.ApiService.UpdateCheatAsync(legends.Select(static each => new Api.InventoryCharacter { Id = each.id, Level = 1 }),
                500, 90000, 0, 0, 0);
            await UserSession.Instance.Refresh();
        }
    }

    [Fact]
    public void A_shelf_that_was_chosen_before_the_shop_is_open_is_the_one_that_opens()
    {
        player.ComeIntoLobby();
        // Each answer now takes a second, which leaves a gap between the shop's tabs and its
        // goods, and GEMS is pressed in that gap.
        player.Network.Delay = 1;
        player.Press("SHOP");
        Assert.True(player.Network.AdvanceUntil(() => player.Game.Reaches("GEMS"), 10));
        player.Game.Press("GEMS");
        player.See("take gems");
        // Gives late answers time to arrive; none of them may turn the shop back to another shelf.
        player.Network.Advance(2);
        Assert.True(player.Game.Reaches("take gems"));
    }

    [Fact]
    public void Who_has_too_few_gems_is_given_the_days_packs_once()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.Press("KITS");
        player.Press("buy MASTER KIT");
        player.Press("pay");
        player.See("NOT ENOUGH GEMS");
        player.Press("buy {gem} 3");
        player.See("+3  ");
        Assert.Equal(53, UserSession.Instance.Gems);

        player.Network.Advance(2);
        player.Press("GEMS");
        player.Network.Advance(1);
        player.Game.Enter();
        // What he has had already isn't among them any more.
        player.See("27 gems, and they cost nothing.");
        Assert.Equal(53, UserSession.Instance.Gems);
        player.Press("OFFERS");
        player.Press("take STARTER PACK");
        player.See("+100     +20  ");
        player.Network.Advance(5);
        // The 53 from before and the 20 of the pack.
        Assert.Equal(73, UserSession.Instance.Gems);
        Assert.False(player.Sees("take STARTER PACK"));
    }

    [Fact]
    public void All_gems_of_the_day_come_with_one_press_and_then_the_ways_to_more_are_shown()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.Press("GEMS");
        player.Press("TAKE ALL");
        player.See("+30  ");
        player.Network.Advance(3);
        // The 50 of a newcomer and all 30 of the day in one go.
        Assert.Equal(80, UserSession.Instance.Gems);
        Assert.False(player.Sees("TAKE ALL"));
        // The lobby tells of gifts as long as there are any.
        Assert.True(ShopWindowDataFetch.HasGift);
        player.Press("OFFERS");
        player.Press("take STARTER PACK");
        Assert.True(player.Network.AdvanceUntil(HasNoGift, 10));
        player.Network.Advance(3);
        player.Press("KITS");
        player.Press("buy CHAMPION KIT");
        player.Press("pay");
        // The starter pack has made 100 out of the 80, so a kit for 500 leaves 400 missing.
        player.See("  400 MORE");
        player.Press("go to MISSIONS");
        Assert.True(player.Network.AdvanceUntil(() => UIFrame.Instance!.GetCurrentWindow() is MissionWindow, 5));
        player.Network.Advance(1);
        Assert.False(player.Sees("NOT ENOUGH GEMS"));
        Assert.Equal([], player.Complaints);

        // Asked again and again while time moves on; it enters the player's game first, because
        // HasGift is static and speaks for the current game.
        bool HasNoGift()
        {
            player.Game.Enter();
            return !ShopWindowDataFetch.HasGift;
        }
    }

    [Fact]
    public void Whoever_lacks_gems_without_a_line_hears_of_the_line()
    {
        player.ComeIntoLobby();
        player.Network.Cut(player.Game, 60);
        // The game needs a while to notice the break. At most 12 of its 60 seconds pass here, so
        // the line is still gone when the popup opens.
        Assert.True(player.Network.AdvanceUntil(static () => !InternetChecker.connected, 12));
        OutOfGemsPopup.Show(100);
        player.See("CHECK INTERNET CONNECTION", 1);
    }

    [Fact]
    public void What_runs_out_while_one_looks_makes_room_for_the_next()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.See("take STARTER PACK");
        var (end, asked) = (ShopWindowDataFetch.Instance.DailyDeals!.ExpiryTime, 0);
        player.Network.Instead = call =>
        {
            // Only counts the question; the null lets it go on to its usual answer.
            if (call.Address.Contains("get_offers")) asked++;
            return null;
        };
        // Half a second on the way is long enough for a second expired thing to ask again before
        // the first answer is there, which the count below would show.
        player.Network.Delay = 0.5;
        player.Network.SkipTime(TimeSpan.FromDays(3));
        player.See("take CAPTAIN'S PACK", 10);
        Assert.False(player.Sees("take STARTER PACK"));
        // The end moves by whole days, 3 * 86400 = 259200 seconds, and so keeps its time of day.
        Assert.True(player.Network.AdvanceUntil(() => ShopWindowDataFetch.Instance.DailyDeals!.ExpiryTime == end + 3 * 86400, 10),
            "Yesterday's cards are still there.");
        player.Network.Advance(5);
        // However many things have run out in the same second.
        Assert.InRange(asked, 1, 2);
    }

    [Fact]
    public void A_wheel_or_a_finger_turns_whole_shelves()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.See("OFFERS");
        player.Network.Advance(2);
        player.Game.Enter();
        var scroll = Game.All<ScrollView>().Single(static view => view.Get<TabbedScrollController>() != null);
        scroll.ScrollTo(150, 0.14f);
        player.Network.Advance(1);
        Assert.Equal(scroll.Width, scroll.Offset, 1f);
        // A push of 30 past the first turn is too little for the next shelf, so the view falls
        // back to where it was.
        scroll.ScrollTo(scroll.Width + 30, 0.14f);
        player.Network.Advance(1);
        Assert.Equal(scroll.Width, scroll.Offset, 1f);
        // Also when another screen comes before it while it is on its way.
        scroll.Get<TabbedScrollController>()!.ScrollToTab(2);
        player.Network.Advance(0.05);
        scroll.SetActive(false);
        scroll.SetActive(true);
        player.Network.Advance(1);
        Assert.Equal(2 * scroll.Width, scroll.Offset, 1f);
    }

    [Fact]
    public void A_door_that_is_still_closed_shows_what_lies_behind_it_and_the_way()
    {
        player.ComeIntoLobby();
        UnlockPreview.Show("ROOMS", 400, RoomDoor.About);
        player.See("UNLOCKS AT 400  ");
        player.Press("TROPHY ROAD");
        Assert.True(player.Network.AdvanceUntil(() => UIFrame.Instance!.GetCurrentWindow() is TrophyRoadWindow, 5));
    }

    [Fact]
    public void What_the_market_lets_one_wait_for_comes_in_its_time_without_another_question()
    {
        player.ComeIntoLobby();
        // A pack made by hand whose wait of 10 minutes begins at the server's present time.
        var pack = new ShopPack("", new MarketItems { RestrictForMin = 10 }, new MarketPacks(), new PackItem(), AppService.ServerTimeStamp);
        player.Network.SkipTime(TimeSpan.FromMinutes(9));
        // Of the 10 minutes 9 have gone, so 60 seconds are left, less the little that the clock
        // has run on meanwhile.
        Assert.InRange(pack.Wait.TotalSeconds, 50, 60);
        player.Network.SkipTime(TimeSpan.FromMinutes(1));
        Assert.Equal(TimeSpan.Zero, pack.Wait);
        pack.IsGone();
        // After IsGone the wait reaches to the end of the server's day, with up to 120 seconds to
        // spare: at second 80000 of the day it is 6400 to 6520.
        Assert.InRange(AppService.ServerTimeStamp % 86400 + pack.Wait.TotalSeconds, 86400, 86520);
    }

    /// <summary>
    /// With 120 missing, the pack of 100 is too small and drops out. Nothing covers 5000, so all
    /// are proposed, and with 0 missing all are enough. The smallest comes first, whatever order
    /// the packs had.
    /// </summary>
    [Theory]
    [InlineData(120, "550 1200")]
    [InlineData(5000, "100 550 1200")]
    [InlineData(0, "100 550 1200")]
    public void The_first_pack_proposed_covers_what_is_missing(int missing, string proposed)
    {
        var packs = new[] { 1200, 100, 550 }.Select(static unit => new ShopPack("", new MarketItems(), new MarketPacks(), new PackItem { Unit = unit }, 0));
        Assert.Equal(proposed, string.Join(' ', OutOfGemsPopup.Propose(packs, missing).Select(static pack => pack.TotalItemCount)));
    }

    [Fact]
    public void A_letter_gives_its_gift_once()
    {
        player.ComeIntoLobby();
        player.Network.Advance(2);
        var gems = UserSession.Instance.Gems;
        player.Press("mail");
        player.Press("claim letter");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Gems > gems, 5));
        // A second more, so that a gift booked twice would show in the sum.
        player.Network.Advance(1);
        Assert.Equal(gems + 20, UserSession.Instance.Gems);
        Assert.False(player.Sees("claim letter"));
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(2);
        player.Press("mail");
        // Shows that the letters are there again after the restart; only then does a missing claim
        // button mean anything.
        player.See("HOW TO CLIMB");
        Assert.False(player.Sees("claim letter"));
        Assert.Equal(gems + 20, UserSession.Instance.Gems);
    }

    [Fact]
    public void Where_parents_have_chosen_a_number_nothing_that_would_cost_money_is_taken_without_it()
    {
        player.ComeIntoLobby();
        player.Press("menu");
        // On this machine the shop only gives.
        var here = AppConfig.Servers.SocketHost;
        AppConfig.Servers.SocketHost = "cricket.example";
        player.Press("ACCOUNT");
        // The setting is shared by the whole process, so it goes back as soon as the account
        // screen has been opened.
        AppConfig.Servers.SocketHost = here;
        player.Press("SET UP");
        player.Game.Type("age", "11");
        player.Press("GO ON");
        player.See("Let a grown-up choose 4 to 8 digits, asked for before anything that would cost money.");
        player.Game.Type("parents' number", "24681357");
        player.Press("SAVE");
        player.See("REMOVE");
        // The number must not lie in the preferences as it was typed.
        Assert.DoesNotContain("24681357", Preferences.GetText("ParentsNumber"));
        player.Press("close");
        player.Press("SHOP");
        player.Press("GEMS");
        var gems = UserSession.Instance.Gems;
        var pack = ShopWindowDataFetch.Instance.PacksOf(ShopWindowDataFetch.GemSlot).First();
        Till.TakeGems([pack]);
        player.See("ASK YOUR PARENTS");
        player.Press("close");
        player.Network.Advance(0.5);
        // Closing the question is a choice, not a failure, so no error may be shown for it.
        Assert.False(player.Sees("SOMETHING WENT WRONG. PLEASE TRY AGAIN"));
        Till.TakeGems([pack]);
        player.See("ASK YOUR PARENTS");
        // Four digits have a permitted length, so it is refused only because another number was
        // chosen, and the gems stay as they were.
        Say("1111");
        player.See("THIS IS ANOTHER NUMBER");
        Assert.Equal(gems, UserSession.Instance.Gems);
        Say("24681357");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Gems == gems + pack.TotalItemCount, 10));

        void Say(string number)
        {
            player.Game.Type("parents' number", number);
            player.Press("GO ON");
        }
    }
}
