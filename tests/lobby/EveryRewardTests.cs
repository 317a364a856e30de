/*
 * Claims rewards from kits, trophy road, shop, missions, events and other places, and checks that
 * the game and the backend agree on them. Enter starts a game and loads its tables, Change sets up
 * the player, and Claim does the work for one source: it books, compares both sides, checks that a
 * gain has a look, a name and a use, and claims again where that must give nothing. What came from
 * where gathers in a shared table, which the main test prints and searches for missing kinds. That
 * test ends with a restart from the same folder, where the possessions must still be there.
 */
using Api;
using Quorvale.Backend;
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>Everything that the backend's tables can give, from everywhere. Each test run prints what came from where.</summary>
public sealed class EveryRewardTests(ITestOutputHelper output) : IDisposable
{
    private readonly SimulatedNetwork network = new();
    /// <summary>
    /// Reward type to the sources that gave it. Both levels are sorted, so the printed list keeps
    /// the same order from run to run.
    /// </summary>
    private readonly SortedDictionary<string, SortedSet<string>> table = [];

    public void Dispose() => network.Dispose();

    private static UserSession Me => UserSession.Instance;

    /// <summary>
    /// Lets simulated time run until the work is done. The result is taken from a finished task, so
    /// nothing blocks, and a failure comes out as its own exception instead of an
    /// AggregateException.
    /// </summary>
    private T Do<T>(Func<Task<T>> work)
    {
        var task = work();
        Assert.True(network.AdvanceUntil(() => task.IsCompleted), "It never ends.");
        return task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Null starts a game without a given folder; the folder of an earlier game continues on the
    /// same device. Signing in comes before Refresh, and the tables are loaded last.
    /// </summary>
    private void Enter(string? folder)
    {
        network.NewGame(1, folder).Enter();
        Do(async () =>
        {
            await NetworkService.ApiService.AuthenticateDeviceAsync("device", "");
            await Me.Refresh();
            return await new DataLoader().Init(static () => { });
        });
        network.Advance(2);
    }

    /// <summary>What the player has on his side must be what the backend has written down, and a second claim must change nothing.</summary>
    private void Claim(string source, Func<Task<IReadOnlyList<Gain>?>> claim, bool isOnce = true)
    {
        var gains = Do(claim);
        Assert.True(gains is { Count: > 0 }, $"{source} gives nothing.");
        Compare(source);
        // A chest is checked together with what was inside it, so its contents count as gains of
        // the same source.
        foreach (var gain in gains.SelectMany(static gain => gain.Type == RewardType.chest ? gain.Inside.Append(gain) : [gain]))
        {
            var look = RewardLook.Of(gain);
            Assert.True(look.Picture.Length > 0 ? Look.Picture(look.Picture) != null : Look.HasPin(look.Pin) || look.Pin is "card" or "card-rare"
                or "card-epic", $"{source}: {gain} has no picture '{look.Picture}{look.Pin}'.");
            // These are words that say nothing about the gain; a name that falls back on one of
            // them counts as missing.
            Assert.DoesNotContain(GainWords.NameOf(gain), (string[])["", "REWARD", "OUTFIT", "BOOSTERS"]);
            Assert.True(gain.Type is not (RewardType.character or RewardType.character_xp) || GainWords.LegendOf(gain) != null);
            // It is counted somewhere, or there is a way to it.
            Assert.True(GainWords.DoorOf(gain) != null || gain.Type is RewardType.coins or RewardType.gems or RewardType.chest_key or RewardType.chest,
                $"{source}: nobody can use {gain}.");
            if (!table.TryGetValue(gain.Type.ToString(), out var sources)) table.Add(gain.Type.ToString(), sources = []);
            sources.Add(source);
        }
        // Purchases stop here, because buying the same thing again is allowed and costs again.
        if (!isOnce) return;
        // A copy, since comparing the session's object with itself would prove nothing. The second
        // claim may return nothing or an empty list; what counts is that the money stays the same
        // and both sides still agree.
        var before = Me.myUser.Currencies.Clone();
        Do(claim);
        Assert.Equal(before, Me.myUser.Currencies);
        Compare(source + " again");
    }

    private void Compare(string source)
    {
        // Taken as a copy inside the backend call. The records are protobuf messages, so Equals
        // compares their contents. Of the cloud data only the wild cards are compared.
        var there = network.Backend.Do(Me.UserId, static call => call.Player.Clone());
        Assert.True(there.Currencies.Equals(Me.myUser.Currencies) && there.VirtualGoods.Equals(Me.myUser.VirtualGoods)
            && there.Inventory.Equals(Me.myUser.Inventory)
            && there.CloudData.WildCard.Equals(Me.myUser.CloudData.WildCard), $"After {source} the game thinks otherwise than the backend.");
    }

    /// <summary>
    /// Goes through the sources one after the other on a single player, so that faults in adding to
    /// what he already has show up too. Things he could not have yet, such as a gift or a finished
    /// mission, are first put into the backend's store.
    /// </summary>
    [Fact]
    public void Every_reward_is_booked_once_seen_usable_and_kept()
    {
        Enter(null);
        var tours = DataContainer.Instance.toursData.ToursDataList;
        // Gives him money for the purchases, trophies for the stations and tours, and a kit in
        // each slot. It must come before the first claim. tour_1 needs at least as many kits as
        // there are slots, or the index fails.
        Change(user =>
        {
            (user.Currencies.Coins, user.Currencies.Gems) = (100_000, 20_000);
            (user.CloudData.Trophy, user.CloudData.MaxTrophy, user.CloudData.AcademyLevel) = (9000, 9000, 20);
            foreach (var tour in tours) user.Tour(tour.tourId).Trophy = tour.maxTrophy;
            var kits = DataContainer.Instance.chestHolder.Chests.Where(static kit => kit.TourTag == "tour_1").ToArray();
            for (var i = 0; i < KitShelf.KitSlots; i++) user.PrivateData.Chests[i] = new UserChests { ChestId = kits[i].Id, Duration = kits[i].UnlockTime };
        });

        for (var i = 0; i < KitShelf.KitSlots; i++)
        {
            // A for loop shares one variable among its lambdas; the copy ties this claim to its
            // own slot.
            var slot = i;
            Claim("match kit", () => Me.Kits.OpenChestSlot(slot, 1, 0, null));
        }
        Claim("free kit", Me.Kits.ClaimFreeChestAsync);
        // Stations without base rewards are passed over, and so are those that unlock a tour or a
        // custom room, which book no possession.
        foreach (var station in DataContainer.Instance.trophyHolder.MilestoneList)
            if (station.BaseRewards?.OtherItems.All(static reward => reward.Type is not ("tour_unlock" or "custom_room")) ?? false)
                Claim("trophy road", () => Me.Claims.ClaimProgressRewards(ProgressTrack.TrophyRoad, (int)station.Trophy));
        foreach (var tour in tours) Claim("tour", () => Me.Claims.ClaimTourCompletion(tour.tourId, null));
        Claim("letter", () => Me.Claims.ClaimLetter("welcome", null));
        Claim("wheel", async () => AllRewardGiverAndHandler.Book(await NetworkService.ApiService.ClaimSpinWheelReward(), RewardPlace.Wheel));
        // The letter is put into his mail under the id "spin", which is the id claimed next.
        network.Backend.Do(Me.UserId, static call =>
        {
            Mail.Send(call, call.PlayerId, "spin", "mission_match", "MISSION DONE", "", [Mail.Money("spin", 1)]);
            return true;
        });
        Claim("mission of yesterday", () => Me.Claims.ClaimLetter("spin", null));
        // Packs whose first item is gems are left out. The payment id is made from the pack's id,
        // so two packs do not share a payment.
        foreach (var pack in Do(() => NetworkService.ApiService.ListMarketPacksData(null,
            100))!.MarketPacks.Where(static pack => pack.PackItem[0].ItemType != "gems"))
            Claim("shop", () => Me.Claims.Purchase(new MarketPurchaseItemRequest { Packs = { new Packs { Id = pack.PackId } }, TransId = "payment " + pack.PackId }),
                isOnce: false);
        // Looks through both lists of each group for goods sold for coins or gems, and buys one
        // for each pair of tag and class instead of the whole wardrobe.
        var goods = DataContainer.Instance.globalInventoryHolder;
        foreach (var item in goods.GlobalInventoryObjectList.SelectMany(static group => new[] { group.Items.Type1,
            group.Items.Type2 }.SelectMany(static list => list))
            .Where(static item => item is { ItemSource: "Coins" or "Gems", ItemUnits: > 0 }).DistinctBy(static item => (item.Tag, item.ItemClass)))
            Claim("wardrobe", () => Me.Claims.PurchaseItem(item.Id, null), isOnce: false);

        // Writes a friend's gift, a league result and the state of the missions straight into the
        // store, in the form in which the claims below look for them.
        network.Backend.Do(Me.UserId, call =>
        {
            var gift = call.Data.Gifts.GiftData[0];
            call.Store.Put(call.PlayerId, "gift", "friend", new GetGifts { User = new User { Id = "friend" }, GId = gift.Id, ExpiryAt = call.Now + 1000 });
            call.Store.Put(call.PlayerId, "league", "last",
                new UserLeagueRecord { UserId = call.PlayerId, LeagueTier = 1, LeagueDivision = 1, LeagueWeekNo = 1, Score = 1e6 });
            // Day and cycle are whole numbers of periods since time zero: at second 250, with
            // periods of 100 seconds, the number is 2. They must be those of the running period,
            // or the state would belong to another one.
            var state = new AMUserRecord
            {
                MissionPoints = 100_000, Day = (int)(call.Now / call.Data.Missions.MissionSeconds),
                UserRewardsCycle = (int)(call.Now / call.Data.Missions.TrackSeconds),
            };
            // Progress equal to the target is just enough to make a mission complete.
            foreach (var mission in call.Data.Missions.Missions)
                state.MissionData[mission.Id] = new Api.MissionData { Metadata = new MissionMetadata { X = mission.Target } };
            foreach (var milestone in call.Data.Milestones.Records) state.MilestoneData.Add(new MileStoneData { Id = milestone.Id });
            call.Store.Put(call.PlayerId, "missions", "state", state);
            return true;
        });
        Claim("friend", async () => AllRewardGiverAndHandler.Book(await NetworkService.ApiService.AcceptGift("", "friend", null), RewardPlace.Friend));
        Claim("league", async () => AllRewardGiverAndHandler.Book(await NetworkService.ApiService.ClaimLeagueReward(null), RewardPlace.Table));
        var ended = Do(() => NetworkService.ApiService.CurrentAndLastTopScorer(null))!.LastEndedEvent.Id;
        network.Backend.Do(Me.UserId, call =>
        {
            // The entry has to be consistent in itself: three matches of 90 runs make the total of
            // 270, and three attempts are counted.
            var entry = new PlayerEventEntryResponse { EventId = ended, TourId = "1", LeaderboardNo = 1, AttemptCount = 3, TotalRuns = 270 };
            for (var match = 1; match <= 3; match++) entry.MatchResult.Add(new MatchResult { MatchNumber = match, Runs = 90 });
            call.Store.Put(call.PlayerId, "event", ended, (Google.Protobuf.IMessage)entry);
            return true;
        });
        Claim("event", () => Me.Claims.ClaimEventReward(ended, "1", "1"));
        var missions = Do(() => NetworkService.ApiService.ListLActivenessMissionRecordsAsync(100))!;
        foreach (var mission in missions.Mission.Records)
            Claim("mission", async () =>
                AllRewardGiverAndHandler.Book(await NetworkService.ApiService.ClaimActivenessMissionRewardsAsync(mission.Id, 1, null), RewardPlace.Mission));
        foreach (var milestone in DataContainer.Instance.missionData.mileStoneRecordList.Records)
            Claim("mission track", async () => AllRewardGiverAndHandler.Book(await NetworkService.ApiService.ClaimActivenessMilestoneRewardsAsync(milestone.Id,
                2, null), RewardPlace.Mission));
        // A day is skipped after each gift so that the next one is due. The repeated claim inside
        // Claim happens on the same day and must therefore give nothing.
        for (var day = 1; day <= 7; day++)
        {
            Claim("daily gift", () => Me.Claims.ClaimDailyRewardsFromApi());
            network.SkipTime(TimeSpan.FromDays(1));
        }

        output.WriteLine("booked once, with picture and name, usable, the same on both sides:");
        foreach (var (kind, sources) in table) output.WriteLine($"{kind,-16}{string.Join(", ", sources)}");
        // Guards the test itself: if no source gives one of these kinds any more, it fails here,
        // though each single claim went well.
        foreach (var kind in (ReadOnlySpan<RewardType>)[RewardType.coins, RewardType.gems, RewardType.chest_key, RewardType.character,
            RewardType.character_xp, RewardType.WildCard, RewardType.bat, RewardType.ball,
            RewardType.taunt, RewardType.emoji, RewardType.costume_bundle, RewardType.consumable, RewardType.squdBadge, RewardType.chest, RewardType.spin])
            Assert.Contains(kind.ToString(), table.Keys);

        // A restart on the same device.
        var (record, folder) = (Me.myUser.Clone(), Game.Current.Host.DataFolder);
        // The record was copied and the folder noted before this, because Enter puts another game
        // in the place of the current one.
        Game.Current.Dispose();
        Enter(folder);
        Assert.Equal(record.Currencies, Me.myUser.Currencies);
        Assert.Equal(record.Inventory, Me.myUser.Inventory);
        // Taunts may have been added by the restart, but none may be lost.
        Assert.Superset(record.VirtualGoods.TeamTaunts.Select(static item => item.Id).ToHashSet(),
            Me.myUser.VirtualGoods.TeamTaunts.Select(static item => item.Id).ToHashSet());
    }

    /// <summary>Rooms for friends and new tours are no things that anybody owns, yet they have names too.</summary>
    [Fact]
    public void No_reward_of_the_trophy_road_is_called_by_its_code()
    {
        Enter(null);
        // An underscore betrays a code: "tour_unlock" shown as it is would fail. Here the stations
        // that the claiming test passes over are included.
        foreach (var reward in DataContainer.Instance.trophyHolder.MilestoneList.SelectMany(TrophyHolder.RewardsOf))
            Assert.DoesNotContain('_', RewardLook.Of(reward.Type, reward.Id, reward.Unit).Text);
    }

    /// <summary>
    /// Changes the player in the backend and then refreshes the session. Without the second step
    /// Compare would find a difference that no claim has made.
    /// </summary>
    private void Change(Action<User> change)
    {
        network.Backend.Do(Me.UserId, call =>
        {
            change(call.Player);
            return true;
        });
        Do(async () =>
        {
            await Me.Refresh();
            return true;
        });
    }
}
