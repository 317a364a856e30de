/*
 * Follows rewards from being earned to being paid: kits, keys, milestones, daily gifts, letters,
 * codes, purchases, offers, refunds and training. Players act through typed routes, while
 * backend.Server.Do reaches into a player's stored state to set up what would take long to play
 * for. Most checks compare the profile before and after a request, and many repeat the request to
 * see that it is not paid twice. After long waits the session is renewed before the player asks
 * again. Tests that set trophies or coins through UpdateCheat need a backend built with developer:
 * true.
 */
using Api;
using Quorvale.Backend;
using Quorvale.Backend.Tables;

namespace Quorvale.Tests.Backend;

public sealed class RewardTests
{
    [Theory]
    [InlineData(0, "kit_super_1")]
    [InlineData(744, "kit_super_5")]
    public void The_kit_on_the_wheel_is_that_of_the_players_own_tour(int trophies, string kit)
    {
        using var backend = new TestBackend(developer: true);
        var player = backend.NewPlayer();
        player.Ask(Routes.UpdateCheat, new UpdateCheatRequest { Trophy = trophies });
        var slots = player.Ask(Routes.GetSpinWheelData).SpinWheel.SpinWheelRewards1;
        // Comparing the whole list also proves that the wheel has just one slot with a kit.
        Assert.Equal([kit], slots.Where(static slot => slot.Type == "chest").Select(static slot => slot.Id));
    }

    [Fact]
    public void AKitOpensWhenItsTimeHasComeOrForOurPrice()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        Win(player, 3);
        // Nobody has played since he won them.
        backend.Server.Do(player.Id, static call =>
        {
            // A start time of 0 means that the kit has not been started; the 300 seconds run only
            // from StartChestSlot on.
            foreach (var kit in call.Player.PrivateData.Chests) (kit.StartTime, kit.Duration) = (0, 300);
            return true;
        });
        // Index is left at 0, the first slot. Neither time nor payment opens a kit that was not
        // started, so this is refused.
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.OpenChestSlot, new OpenChestSlotRequest())));
        Assert.True(player.Ask(Routes.StartChestSlot, new StartChestSlotRequest()).Success);
        // One kit at a time: the second cannot start while the first is running.
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.StartChestSlot, new StartChestSlotRequest { Index = 1 })));

        // One claimed gem buys nothing: the price follows from the time that is left.
        const int minutes = 240;
        // The second kit gets 14,400 seconds and is never started, so its whole time is still left
        // to be paid for.
        backend.Server.Do(player.Id, static call => call.Player.PrivateData.Chests[1].Duration = 60 * minutes);
        var before = player.Profile;
        var opened = player.Ask(Routes.OpenChestSlot, new OpenChestSlotRequest { Index = 1, Gems = 1 });
        // Four hours cost 240 / 10 = 24 gems, whatever the request claims. Gems found in the kit
        // are added back, as they land in the same purse.
        Assert.Equal(before.Currencies.Gems - minutes / 10 + opened.Gems, player.Profile.Currencies.Gems);
        // The slot is empty after opening, so a repeated request finds no kit and pays nothing.
        Assert.Equal(404, player.Refused(game => game.Ask(Routes.OpenChestSlot, new OpenChestSlotRequest { Index = 1, Gems = 1 })));

        // Far more than the 300 seconds of the first kit, which has been running since
        // StartChestSlot.
        backend.Wait(TimeSpan.FromHours(13));
        player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
        before = player.Profile;
        // He meant to use a key, and its time came: the key stays his.
        opened = player.Ask(Routes.OpenChestSlot, new OpenChestSlotRequest { Keys = 1 });
        var after = player.Profile;
        Assert.Equal(before.Currencies.ChestKeys, after.Currencies.ChestKeys);
        Assert.Equal(before.Currencies.Coins + opened.Coin, after.Currencies.Coins);
        // Each legend's units must grow by exactly the cards in the kit; one not owned before
        // counts from 0.
        Assert.All(opened.Characters, cards => Assert.Equal(
            (before.Inventory.Characters.FirstOrDefault(owned => owned.Id == cards.Id)?.Units ?? 0) + cards.Units,
            after.Inventory.Characters.First(owned => owned.Id == cards.Id).Units));
        // An emptied slot stays in the list with an empty ChestId, so the indexes of the other
        // slots do not shift.
        Assert.Equal("", after.PrivateData.Chests[0].ChestId);
    }

    [Fact]
    public void AnOutfitOfOldGetsItsSunglassesOnce()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer("his computer");
        // Takes two outfits that contain an accessory; the Single below also demands that each has
        // no more than one.
        var outfits = backend.Server.Data.Catalogue.BundleById.Values.Where(static outfit =>
            outfit.BundleItemsDetails.Any(static piece => Catalogue.IsAccessory(piece.Id))).Take(2).ToArray();
        var extras = outfits.Select(static outfit => outfit.BundleItemsDetails.Single(static piece => Catalogue.IsAccessory(piece.Id)).Id).ToArray();
        Buy(outfits[0]);
        // Removes the mark that this player's accessories have been put right, so the next sign-in
        // treats him as one from before and adds what is missing.
        backend.Server.Do(player.Id, static call => { call.Store.Drop(call.PlayerId, "mended", "accessories"); return true; });
        // The sign-in itself does the mending; the returned player is not needed.
        backend.NewPlayer("his computer");
        Assert.Contains(extras[0], Owned());
        // What is bought piece by piece from now on is paid piece by piece.
        Buy(outfits[1]);
        backend.NewPlayer("his computer");
        // The mark was set by the earlier sign-in, so the second outfit stays without its
        // accessory.
        Assert.DoesNotContain(extras[1], Owned());

        IEnumerable<string> Owned() => player.Profile.VirtualGoods.Costumes.Select(static piece => piece.Id);
        // Hands over the pieces of an outfit except its accessory, which leaves the state that the
        // mending looks for.
        void Buy(InventoryBundleItemsObject outfit) => backend.Server.Do(player.Id, call =>
        {
            foreach (var piece in outfit.BundleItemsDetails.Where(static piece => !Catalogue.IsAccessory(piece.Id)))
                new Rewards(call, call.Player).Item(piece.Id);
            return true;
        });
    }

    /// <summary>Nobody gets one of them and loses the other.</summary>
    [Fact]
    public void TwoKeysWaitUntilThereIsRoomForBoth()
    {
        using var backend = new TestBackend();
        backend.Server.Do(backend.NewPlayer().Id, static call =>
        {
            var purse = call.Player.Currencies;
            purse.ChestKeys = Rewards.MostKeys - 1;
            // One place is free and two keys come, so the whole gift is refused.
            Assert.Throws<Refusal>(() => new Rewards(call, call.Player).Add("chest_key", "", 2));
            // Makes room for exactly two. Had the refused gift left one key behind, the next Add
            // would be refused too, so this also proves that nothing was kept.
            purse.ChestKeys--;
            new Rewards(call, call.Player).Add("chest_key", "", 2);
            Assert.Equal(Rewards.MostKeys, purse.ChestKeys);
            return true;
        });
    }

    [Fact]
    public void AKitHoldsTheCardsThatItPromisesAlsoBeforeOneCanMeetTheirLegends()
    {
        using var backend = new TestBackend();
        // Each level gets a new player, so cards from one round cannot influence the next.
        foreach (var trophies in (ReadOnlySpan<int>)[0, 350, 2000])
            backend.Server.Do(backend.NewPlayer().Id, call =>
            {
                // The highest trophies ever reached are set directly, as they decide which legends
                // a player can meet.
                call.Player.CloudData.MaxTrophy = trophies;
                foreach (var kit in call.Data.Tours.Kits.Chests.Where(static kit => kit.Id != Kits.TrainingKit))
                {
                    var got = new Rewards(call, call.Player).Kit(kit.Id).As<ChestKits>();
                    // Counts the cards of one rarity and adds the wild cards of the same rarity,
                    // since a kit may keep its promise with either. At 0 trophies, for example, a
                    // rarity without a legend to meet has to be filled by wild cards.
                    int Cards(string rarity) => got.Characters.Where(cards => call.Data.Legends.Characters.Characters.Single(legend =>
                        legend.Id == cards.Id).RarityType.Equals(rarity, StringComparison.OrdinalIgnoreCase)).Sum(static cards => cards.Units)
                        + (got.WildCards == null ? 0 : rarity switch { "Common" => got.WildCards.CommonCard,
                            "Rare" => got.WildCards.RareCard, _ => got.WildCards.EpicCard });
                    // Cutting the last four letters turns "CommonCard" into "Common", the spelling
                    // that the switch above expects. Only the lower bound is checked: a kit may
                    // give more than it promises.
                    Assert.All(kit.Reward.Where(static line => line.RewardType is "CommonCard" or "RareCard" or "EpicCard"),
                        line => Assert.InRange(Cards(line.RewardType[..^4]), line.RewardMin, int.MaxValue));
                }
                return true;
            });
    }

    [Fact]
    public void AMatchIsToldOfOnceWhetherItsResultComesBeforeOrAfter()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var figures = new UpdateCharacterStatsRequest();
        var matches = 0;
        // The order changes from match to match, including two of the same kind in a row, so
        // figures left waiting from one match must not be taken for the next.
        foreach (var isResultFirst in new[] { false, true, false, false, true, true, false })
        {
            if (isResultFirst) Play();
            Assert.True(player.Ask(Routes.UpdateCharacterStats, figures).Success);
            if (!isResultFirst) Play();
        }
        // Without a match there is nothing to tell, however often it is tried.
        var taken = Enumerable.Range(0, 5).Count(_ => { try
        {
            return player.Ask(Routes.UpdateCharacterStats, figures).Success;
        }
        catch (RefusedException) { return false; } });
        // One report may be accepted ahead of its match, because the result can come later. A
        // second one without a match must be refused.
        Assert.InRange(taken, 0, 1);

        // Every match needs its own ProcessId, or the backend could take it for one it already
        // knows.
        void Play() => player.Play(new BotMatchEndRequest { IsUserWin = true, UserRuns = 20, OpponentRuns = 10, TourId = "tour_1",
            ProcessId = $"match {++matches}", Stadium = "Outdoor_Mumbai" });
    }

    [Fact]
    public void RunsStayInACareerWhenTheMatchIsGivenUp()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        foreach (var won in new[] { true, false })
            player.Play(new BotMatchEndRequest { IsUserWin = won, IsPartialMatch = true, UserRuns = 38, OpponentRuns = 4, UserTotalWickets = 1,
                TourId = "tour_1", ProcessId = $"{won}", Stadium = "Outdoor_Mumbai" });
        var career = player.Profile.CloudData;
        // Two matches of 38 runs make 76 in all with 38 as the best, and one wicket in each makes
        // 2. Only the first was a win, but the one given up counts for the rest.
        Assert.Equal((1, 76, 38, 2), (career.GamesWon, career.TotalRun, career.BattingHighestScore, career.TotalWicketsTaken));
    }

    [Fact]
    public void ACompleteTourStaysCompleteWhoeverLosesThere()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        // The tour is complete at 100 although the player's present trophies have dropped to 40,
        // so the two numbers can be told apart after the defeat.
        backend.Server.Do(player.Id,
            static call => (call.Player.Tour("tour_1").Trophy, call.Player.CloudData.Trophy, call.Player.CloudData.MaxTrophy) = (100, 40, 100));
        player.Play(new BotMatchEndRequest { OpponentRuns = 9, TourId = "tour_1", ProcessId = "1", Stadium = "Outdoor_Mumbai" });
        // The defeat takes nothing from either number.
        Assert.Equal((100, 40), (player.Profile.CloudData.Tour[0].Trophy, player.Profile.CloudData.Trophy));
        // What he has won there still waits for him.
        Assert.NotEqual(new GlobalRewardsResp(), player.Ask(Routes.ClaimTourCompletionRewards, new TourCompletionRewardRequest { TourId = "tour_1" }));
    }

    [Fact]
    public void AMilestoneGivesItsLegendOnce()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var claim = new ClaimRewardRequest { ProgressionType = 2, ProgressionValue = 5 };
        // The milestone lies at 5 trophies, and a new player has not reached it.
        Assert.Equal(403, player.Refused(game => game.Ask(Routes.ClaimRewards, claim)));
        Win(player, 1);
        var first = player.Ask(Routes.ClaimRewards, claim);
        Assert.Equal("Frio", Assert.Single(first.Characters).Id);
        // The repeated claim gets the same answer again instead of an error, so a client that lost
        // the first reply can ask once more. The units checked below show that it was not paid
        // twice.
        Assert.Equal(first, player.Ask(Routes.ClaimRewards, claim));
        var legend = Assert.Single(player.Profile.Inventory.Characters, owned => owned.Id == "Frio");
        Assert.Equal(1, legend.Units);
        // The legend brings its own clothes; without them it would be owned but have nothing to
        // wear.
        Assert.Contains(player.Profile.VirtualGoods.Costumes, worn => worn.Id == "costume_Frio_default_upperbody");
    }

    [Fact]
    public void WhoeverIsPromisedAgainBringsCardsAndNobodyIsTaughtWhoHasLearntItAll()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        // The gift of the seventh day comes every week.
        for (var day = 0; day < 14; day++)
        {
            player.Ask(Routes.ClaimDailyRewards, new ClaimDailyRewardRequest());
            backend.Wait(TimeSpan.FromDays(1));
            player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
        }
        var legends = backend.Server.Data.Legends;
        var gift = backend.Server.Data.Daily.DailyReward[^1].RewardItem[0].RewardItem;
        // One unit for the first gift plus the cards for the second. It is a lower bound, as other
        // days may bring cards of the same legend.
        Assert.InRange(player.Profile.Inventory.Characters.Single(legend => legend.Id == gift).Units, 1 + legends.CardsAgain(gift), int.MaxValue);

        var common = legends.OfRarity("common").ConvertAll(static legend => legend.Key);
        var pupil = backend.Server.Do(player.Id, call =>
        {
            var owned = call.Player.Inventory.Characters.Where(legend => common.Contains(legend.Id)).ToArray();
            // All owned common legends but the first are raised to their highest level, which
            // leaves one who can still learn.
            foreach (var legend in owned[1..]) legend.Level = legends.HighestLevel(legend.Id);
            return owned[0].Id;
        });
        // The deals belong to a day, so the next one is needed to see them chosen after the
        // change.
        backend.Wait(TimeSpan.FromDays(1));
        player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
        // The single pupil must be the only common legend on offer, without being repeated to fill
        // the other places.
        Assert.Equal([pupil], player.Ask(Routes.ListMarketSlotRecords, 1000, "0", "main_store", 0, -1, true, "tour_1").DailyDeals.Common.Select(static deal => deal.CharId));
    }

    [Fact]
    public void EveryMilestoneDayAndSlotOfTheWheelCanBePaidOut()
    {
        using var backend = new TestBackend(developer: true);
        var player = backend.NewPlayer();
        player.Ask(Routes.UpdateCheat, new UpdateCheatRequest { Trophy = 9000, AcademyLevel = 20, Coins = 1_000_000, Gems = 100_000 });
        // There is no assertion here because Ask throws when it is refused: a milestone that
        // cannot be paid out fails the test by itself.
        foreach (var milestone in player.Ask(Routes.GetTrophyProgression, new GetTrophyDetailsRequest { Limit = 100 }).Details)
            player.Ask(Routes.ClaimRewards, new ClaimRewardRequest { ProgressionType = 2, ProgressionValue = (int)milestone.Trophy });
        for (var day = 1; day <= 8; day++)
        {
            // The days run in a circle of seven: day 7 gives 6 % 7 + 1 = 7, and day 8 gives 7 % 7
            // + 1 = 1.
            Assert.Equal((day - 1) % 7 + 1, player.Ask(Routes.ClaimDailyRewards, new ClaimDailyRewardRequest()).Day);
            Assert.Equal(409, player.Refused(game => game.Ask(Routes.ClaimDailyRewards, new ClaimDailyRewardRequest())));
            backend.Wait(TimeSpan.FromDays(1));
            player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
        }
        // Each pack is bought under its own TransId, so no purchase passes for a repetition of
        // another.
        foreach (var pack in player.Ask(Routes.ListMarketPacksRecords, 1000, "0", "tour_1").MarketPacks)
            player.Ask(Routes.PurchaseMarketItems,
                new MarketPurchaseItemRequest { Packs = { new Packs { Id = pack.PackId } }, TransId = "payment " + pack.PackId });
    }

    [Fact]
    public void WhoHasBoughtTheGiftOfADayGetsCoinsThatDay()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        backend.Server.Do(player.Id, static call =>
        {
            // He already owns the emote that the second day would give.
            call.Player.VirtualGoods.TeamEmotes.Add(new TeamEmote { Id = "emote_text_oops" });
            // With day 1 noted as the last one claimed, the next claim is for day 2.
            return call.Player.PrivateData.LastDailyRewardClaimed = 1;
        });
        var gift = player.Ask(Routes.ClaimDailyRewards, new ClaimDailyRewardRequest());
        Assert.Equal((2, 0), (gift.Day, gift.Emotes.Count));
        Assert.True(gift.Coins > 0);
    }

    [Fact]
    public void TwoSpinsInARowAreTwoUnlessOneIsOnlyAskedForAgain()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        // Three spins in stock: one for the repeated request, one for game-2 and one for the typed
        // request.
        backend.Server.Do(player.Id, static call => call.Player.CloudData.TotalSpinCount = 3);
        // The number marks a request. Two requests with the same one count as a single spin asked
        // for again, and get the same reply.
        string Spin(string number) =>
            backend.Server.Answer("GET", Routes.GetSpinWheelRewards.Path, authorization: "Bearer " + player.Session.Token, number: number).Body;
        Assert.Equal(Spin("game-1"), Spin("game-1"));
        // Two equal requests have used one spin, from 3 to 2.
        Assert.Equal(2, player.Profile.CloudData.TotalSpinCount);
        Spin("game-2");
        Assert.InRange(player.Ask(Routes.GetSpinWheelRewards).Index, 1, 8);
        Assert.Equal(0, player.Profile.CloudData.TotalSpinCount);
        // The stock is empty, and a spin without one is refused with 402.
        Assert.Equal(402, player.Refused(game => game.Ask(Routes.GetSpinWheelRewards)));
    }

    [Fact]
    public void WhatAnOlderVersionHasGivenLocksNobodyOut()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        backend.Server.Do(player.Id, call =>
        {
            // None of these ids is in the present catalogue. The profile must still load, and the
            // kits and the letter must still pay something.
            call.Player.VirtualGoods.TeamGears.Add(new TeamGear { Id = "a bat of old", ExpireTime = 1 });
            call.Player.PrivateData.Chests[0] = new UserChests { ChestId = "a kit of old", StartTime = 1, Duration = 1 };
            Mail.Send(call, player.Id, "old letter", "mission_bat", "THIS IS FOR YOU", "", [new GlobalRewardsType { Id = "a taunt of old",
                Type = "taunt", Unit = 1 }, new GlobalRewardsType { Id = "a kit of old", Type = "chest", Unit = 1 }]);
            return 0;
        });
        // An unknown kit whose time is over gives coins, so it does not block its slot for good.
        Assert.True(player.Ask(Routes.OpenChestSlot, new OpenChestSlotRequest()).Coin > 0);
        Assert.Equal("", player.Profile.PrivateData.Chests[0].ChestId);
        // Neither the taunt nor the kit in the letter is known; coins take their place and the
        // letter can be claimed.
        Assert.True(player.Ask(Routes.ClaimInboxRewards, new ClaimInboxRewardsRequest { Ids = { "old letter" } }).Coin > 0);
    }

    [Fact]
    public void SeveralLettersAreClaimedTogetherOrNotAtAll()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        backend.Server.Do(player.Id, call =>
        {
            Mail.Send(call, player.Id, "second", "mission_bat", "ANOTHER ONE", "", [Mail.Money("gems", 7)]);
            return 0;
        });
        var letters = player.Ask(Routes.ListInboxMessages, 100, "0", 1, 0).Inbox.Select(static letter => letter.MsgId).ToArray();
        // A new player already has one letter, so the one sent here makes two.
        Assert.Equal(2, letters.Length);
        // One wrong id spoils the whole claim. Had the good letter been paid here, the sums below
        // would not come out.
        Assert.Equal(404, player.Refused(game => game.Ask(Routes.ClaimInboxRewards, new ClaimInboxRewardsRequest { Ids = { letters[0], "nobody's" } })));
        var claim = new ClaimInboxRewardsRequest { Ids = { letters } };
        // 20 gems from the first letter and 7 from the second. The same claim again repeats the
        // answer without paying.
        Assert.Equal(27, player.Ask(Routes.ClaimInboxRewards, claim).Gems);
        Assert.Equal(27, player.Ask(Routes.ClaimInboxRewards, claim).Gems);
        // The player began with 50 gems, and 50 + 27 = 77 shows a single payment.
        Assert.Equal(77, player.Profile.Currencies.Gems);
        // A claim that names no letter is refused rather than answered with nothing.
        Assert.Equal(404, player.Refused(static game => game.Ask(Routes.ClaimInboxRewards, new ClaimInboxRewardsRequest())));
    }

    [Fact]
    public void A_code_brings_its_letter_once_and_nobody_gets_it_without()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        bool HasCome() => player.Ask(Routes.ListInboxMessages, 100, "", 1, 0).Inbox.Any(static letter => letter.MsgId == "howzat");
        static Google.Protobuf.IMessage Type(TestPlayer game, string word) => game.Ask(Routes.RedeemCode, new ClaimInboxRewardsRequest { Ids = { word } });
        Assert.False(HasCome());
        // A code that lacks its last letter does not pass for the whole, and neither does an empty
        // one.
        Assert.Equal(404, player.Refused(static game => Type(game, "howza")));
        Assert.Equal(404, player.Refused(static game => Type(game, "")));
        // Outer blanks and case do not matter when the code is typed.
        Type(player, " HowZat ");
        Assert.True(HasCome());
        var coins = player.Profile.Currencies.Coins;
        player.Ask(Routes.ClaimInboxRewards, new ClaimInboxRewardsRequest { Ids = { "howzat" } });
        Assert.Equal(coins + 100, player.Profile.Currencies.Coins);
        // The code counts as used even after its letter has been claimed, so it cannot bring the
        // letter back.
        Assert.Equal(409, player.Refused(static game => Type(game, "HOWZAT")));
        Assert.False(HasCome());
    }

    [Fact]
    public void WhatWouldCostMoneyIsGivenAwayOnceADayOrNotAtAll()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var purchase = new MarketPurchaseItemRequest { Packs = { new Packs { Id = "gems_1" } } };
        // Without a TransId the purchase counts as unpaid.
        Assert.Equal(402, player.Refused(game => game.Ask(Routes.PurchaseMarketItems, purchase)));
        purchase.TransId = "4711";
        player.Ask(Routes.PurchaseMarketItems, purchase);
        purchase.TransId = "4712";
        // A new TransId does not help: the same pack is given once a day.
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.PurchaseMarketItems, purchase)));
        // 53 gems are what one pack leaves in the purse; a second would show here.
        Assert.Equal(53, player.Profile.Currencies.Gems);

        using var open = new TestBackend(givesAway: false);
        player = open.NewPlayer();
        // The request still carries a TransId, so the refusal comes from the backend that gives
        // nothing away.
        Assert.Equal(402, player.Refused(game => game.Ask(Routes.PurchaseMarketItems, purchase)));
        Assert.Empty(player.Ask(Routes.GetOffers, "v1", "tour_0").OfferList);
    }

    [Theory]
    [InlineData("637331e8bec8f55d46193703", false)]
    [InlineData("67fe34c64d833dc853213700", true)]
    public void GearThatNeverRunsOutIsPaidOnceAndWhatIsLentStaysLonger(string ball, bool isLent)
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        backend.Server.Do(player.Id, static call => call.Player.Currencies.Coins = 10_000);
        var purchase = new PurchaseItemRequest { ItemId = ball };
        var coins = player.Ask(Routes.PurchaseItems, purchase).UpdatedCoins;
        // Gear that is lent can be bought again to keep it longer, and costs coins each time. Gear
        // that is owned for good is refused, so nobody pays for nothing.
        if (isLent) Assert.True(player.Ask(Routes.PurchaseItems, purchase).UpdatedCoins < coins);
        else Assert.Equal(409, player.Refused(game => game.Ask(Routes.PurchaseItems, purchase)));
        backend.Wait(TimeSpan.FromDays(4));
        player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
        // After four days both are still there: one because it does not run out, the other because
        // two purchases have added up.
        Assert.Contains(player.Profile.VirtualGoods.TeamGears, owned => owned.Id == ball);
    }

    [Fact]
    public void OffersComeOneAfterTheOtherSoThatMatchesStayWorthTheirCoins()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer("phone");
        // Signs in anew on each call, since the test waits for days between them, and leaves out
        // offers whose start still lies ahead.
        string[] Offered() => [.. backend.NewPlayer("phone").Ask(Routes.GetOffers, "v1",
            "tour_0").OfferList.Where(offer => offer.StartTime <= backend.Time.ToUnixTimeSeconds()).Select(static offer => offer.Id)];
        Assert.Equal(["starter_offer"], Offered());
        // The next one is announced, but not given yet.
        Assert.Equal("captain_offer", player.Ask(Routes.GetOffers, "v1", "tour_0").OfferList[^1].Id);
        // An offer that is only announced cannot be bought before its time.
        Assert.Equal(404, player.Refused(static game => game.Ask(Routes.PurchaseMarketItems,
            new MarketPurchaseItemRequest { PurchaseType = 2, Packs = { new Packs { Id = "captain_offer" } }, TransId = "0" })));
        var coins = player.Profile.Currencies.Coins;
        var purchase = new MarketPurchaseItemRequest { PurchaseType = 2, Packs = { new Packs { Id = "starter_offer" } }, TransId = "1" };
        player.Ask(Routes.PurchaseMarketItems, purchase);
        // The range keeps an offer small next to what matches bring, without tying the test to one
        // exact amount.
        Assert.InRange(player.Profile.Currencies.Coins - coins, 50, 150);
        Assert.Empty(Offered());
        backend.Wait(TimeSpan.FromDays(1.5));
        // A day and a half later the second offer has begun.
        Assert.Equal(["captain_offer"], Offered());
        backend.Wait(TimeSpan.FromDays(2));
        // At three and a half days the weekly offer has joined the second one, which is still
        // running.
        Assert.Equal(["captain_offer", "week_offer"], Offered());
        backend.Wait(TimeSpan.FromDays(7));
        // At ten and a half days the second offer has run out, while the weekly one is there
        // again.
        Assert.Equal(["week_offer"], Offered());
        // Whoever has taken it is told of the next week's.
        player = backend.NewPlayer("phone");
        player.Ask(Routes.PurchaseMarketItems, new MarketPurchaseItemRequest { PurchaseType = 2, Packs = { new Packs { Id = "week_offer" } }, TransId = "2" });
        Assert.Empty(Offered());
        // Offered is empty, so the one entry left in the list must be the announcement for the
        // coming week.
        Assert.Equal("week_offer", Assert.Single(player.Ask(Routes.GetOffers, "v1", "tour_0").OfferList).Id);
    }

    [Fact]
    public void OnlyWhatWasLostIsGivenBack()
    {
        using var backend = new TestBackend(developer: true);
        var player = backend.NewPlayer();
        player.Ask(Routes.UpdateCheat, new UpdateCheatRequest { Coins = 40 });
        // 40 coins are less than a match in this tour costs, so not even an opponent is found.
        Assert.Equal(402, player.Refused(game => game.Meet("tour_1")));
        player.Ask(Routes.UpdateCheat, new UpdateCheatRequest { Coins = 60 });
        player.Play(new BotMatchEndRequest { OpponentRuns = 9, TourId = "tour_1", ProcessId = "1", Stadium = "Outdoor_Mumbai" });
        // Nobody loses what another match costs.
        Assert.Equal(50, player.Profile.Currencies.Coins);
        // The count of 500 is the client's own claim and must not raise the refund.
        var refund = new UpdateTourCoinClaimRequest { TourId = "tour_1", RematchCount = 500 };
        // The defeat took 60 - 50 = 10 coins, and the history records the same amount.
        Assert.Equal(10, Logged().Coins);
        Assert.Equal(60, player.Ask(Routes.UpdateTourCoinClaimStatus, refund).Coins);
        // The same defeat is paid back once.
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.UpdateTourCoinClaimStatus, refund)));
        // After the refund the history shows the match as lost, but with no coins lost.
        Assert.Equal((false, 0), (Logged().IsWinner, Logged().Coins));

        // Who had nothing to lose is promised nothing.
        player.Ask(Routes.UpdateCheat, new UpdateCheatRequest { Coins = 50 });
        player.Play(new BotMatchEndRequest { OpponentRuns = 9, TourId = "tour_1", ProcessId = "0", Stadium = "Outdoor_Mumbai" });
        // With 50 coins there was nothing above the price of another match to take, and the match
        // state of 0 leaves no refund open.
        Assert.Equal((50, 0), (player.Profile.Currencies.Coins, player.Profile.CloudData.Tour[0].MatchState));
        player.Ask(Routes.UpdateCheat, new UpdateCheatRequest { Coins = 60 });

        // Until his first victory it comes back each time, afterwards never again.
        player.Play(new BotMatchEndRequest { OpponentRuns = 9, TourId = "tour_1", ProcessId = "2", Stadium = "Outdoor_Mumbai" });
        Assert.Equal(60, player.Ask(Routes.UpdateTourCoinClaimStatus, refund).Coins);
        player.Play(new BotMatchEndRequest { IsUserWin = true, UserRuns = 9, TourId = "tour_1", ProcessId = "3", Stadium = "Outdoor_Mumbai" });
        player.Play(new BotMatchEndRequest { OpponentRuns = 9, TourId = "tour_1", ProcessId = "4", Stadium = "Outdoor_Mumbai" });
        // The victory in match 3 ends the refunds, so the defeat after it is final.
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.UpdateTourCoinClaimStatus, refund)));
        // The loss stays in the history in full, unlike the refunded one above that went to 0.
        Assert.Equal(50, Logged().Coins);

        // Asks for a single entry, which is the latest match.
        MatchHistory Logged() => player.Ask(Routes.GetMatchHistory, player.Id, 1, "0", 1).MatchHistory[0];
    }

    [Fact]
    public void ALegendIsTrainedWithCardsAndCoins()
    {
        using var backend = new TestBackend(developer: true);
        var player = backend.NewPlayer();
        var upgrade = new UpgradeCharacterRequest { CharacterId = "Revav" };
        // A new player lacks the cards for training, so it is refused before any coins are taken.
        Assert.Equal(402, player.Refused(game => game.Ask(Routes.UpgradeCharacter, upgrade)));
        var cards = player.Ask(Routes.UseWildCard, new WildCardRequest { CharacterId = "Revav", WildCard = 10, WildCardType = "common" });
        // Ten wild cards are offered, but only the 4 needed for the next level are turned into
        // cards; 6 remain.
        Assert.Equal((4, 6), (cards.UpdatedCard, cards.UpdatedWildCard));
        var trained = player.Ask(Routes.UpgradeCharacter, upgrade);
        // The training uses up all 4 cards and leaves 450 coins.
        Assert.Equal((2, 0, 450, 4), (trained.Level, trained.UpdatedCard, trained.UpdatedCoins, trained.AcademyXp));
    }

    [Fact]
    public void ThreeDefeatsInARowBringBoostersOnceADay()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        // The victory in the middle breaks the row: two defeats before it and two after it are not
        // three.
        Play("LLWLL");
        Assert.Empty(Letters());
        // The third defeat in a row since the victory.
        Play("L");
        var before = Boosters();
        player.Ask(Routes.ClaimInboxRewards, new ClaimInboxRewardsRequest { Ids = { Assert.Single(Letters()).MsgId } });
        Assert.Equal(before + 3, Boosters());
        Play("LLL");
        // The claimed letter is no longer listed, so an empty list means that three more defeats
        // on the same day brought no new one.
        Assert.Empty(Letters());

        int Boosters() => player.Profile.VirtualGoods.Consumables.Sum(static booster => booster.Units ?? 0);

        InboxMessageData[] Letters() =>
            [.. player.Ask(Routes.ListInboxMessages, 100, "0", 1, 0).Inbox.Where(static letter => letter.Title == "CHIN UP, CAPTAIN!")];

        void Play(string results)
        {
            // One match for each letter: W scores 20 against 15 and L 10 against 15. The new Guid
            // keeps matches of separate calls apart.
            foreach (var result in results)
                player.Play(new BotMatchEndRequest { IsUserWin = result == 'W', UserRuns = result == 'W' ? 20 : 10, OpponentRuns = 15,
                    TourId = "tour_1", ProcessId = Guid.NewGuid().ToString(), Stadium = "Outdoor_Mumbai" });
        }
    }

    /// <summary>
    /// The ids count down from times to 1, so a second call for the same player would send ids that
    /// have already been used.
    /// </summary>
    private static void Win(TestPlayer player, int times)
    {
        for (; times > 0; times--)
            player.Play(new BotMatchEndRequest { IsUserWin = true, UserRuns = 20, OpponentRuns = 10, TourId = "tour_1",
                ProcessId = $"{times}", Stadium = "Outdoor_Mumbai" });
    }
}
