/*
 * Plays against a simulated backend and checks that the rewards the client books by itself agree
 * with the backend's record. The constructor signs a device in, loads the profile and then the
 * game data, which the tests need before they claim anything. Requests finish only while simulated
 * time moves on, so each one goes through Do. After a claim, AssertSameAsBackend notes the local
 * state, fetches the profile anew and compares the two.
 */
using Api;
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>What the game credits by itself must be what the backend has written down.</summary>
public sealed class ClaimTests : IDisposable
{
    private readonly SimulatedNetwork network = new();

    public ClaimTests()
    {
        network.NewGame().Enter();
        Do(async () =>
        {
            // The order counts: the profile belongs to the device that has signed in, and the
            // session must hold its user before the data is loaded.
            await NetworkService.ApiService.AuthenticateDeviceAsync("device", "");
            Player.UpdateCurrentUser((await NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true))!.User);
            Assert.True(await new DataLoader().Init(static () => { }));
        });
        network.Advance(2);
    }

    public void Dispose() => network.Dispose();

    private static UserSession Player => UserSession.Instance;

    /// <summary>
    /// Starts the work and moves the network's time on until the task is done. Awaiting it directly
    /// would stand still, since nobody would move the time. A failed task shows its exception as
    /// the message.
    /// </summary>
    private void Do(Func<Task> work)
    {
        var task = work();
        Assert.True(network.AdvanceUntil(() => task.IsCompleted), "It never ends.");
        Assert.True(task.IsCompletedSuccessfully, task.Exception?.ToString());
    }

    private void AssertSameAsBackend()
    {
        // Has to run before the snapshot, so that gear it takes away doesn't count as a
        // difference.
        Player.Gear.RemoveGearFromInventoryAuto();
        // Everything local is noted before the fetch, because UpdateCurrentUser overwrites the
        // same session. Afterwards the session holds the backend's values, and the notes hold what
        // the client had worked out.
        var (coins, gems, keys) = (Player.Coins, Player.Gems, Player.ChestKeys);
        var legends = Legends();
        var goods = Goods();
        Do(async () => Player.UpdateCurrentUser((await NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true))!.User));
        Assert.Equal((Player.Coins, Player.Gems, Player.ChestKeys), (coins, gems, keys));
        Assert.Equal(Legends(), legends);
        Assert.Equal(Goods(), goods);

        // Legends become sorted lines of id, level and units, so a different order in the two
        // inventories doesn't matter.
        static string[] Legends() => [.. Player.Legends.UserCharacterInventory.Values.Select(each => $"{each.Id} {each.Level} {each.Units}").Order()];
        // A new legend brings his own clothes along; the record tells of them the next time it comes.
        static string[] Goods() => [.. Player.myUser.VirtualGoods.Costumes.Select(each => each.Id).Where(id => !id.Contains("_default_"))
            .Concat(Player.myUser.VirtualGoods.TeamGears.Select(each => each.Id)).Concat(Player.myUser.VirtualGoods.TeamTaunts.Select(each => each.Id))
            .Concat(Player.myUser.VirtualGoods.TeamEmotes.Select(each => each.Id)).Order()];
    }

    [Fact]
    public void A_new_legend_who_lies_in_two_kits_introduces_himself_once()
    {
        var kits = new GlobalRewardsResp();
        for (var i = 0; i < 2; i++)
            kits.ChestKits.Add(new ChestKits { Id = "kit_legend_1", Characters = { new InventoryCharacter { Id = "Zezo", Units = 1 } } });
        // Both kits are booked in one go. The first makes the legend an owned one, so the second
        // must not call him new, although he wasn't there when the booking began.
        Assert.Equal([true, false], AllRewardGiverAndHandler.Book(kits, RewardPlace.Letter)!.Select(static kit => Assert.Single(kit.Inside).IsNew));
    }

    [Fact]
    public void A_spin_that_a_friend_has_brought_meanwhile_does_not_lie_in_a_kit()
    {
        // Changes the count on the backend alone. The client still knows the old number, so taking
        // the difference before and after the claim would pass the two spins off as part of the
        // kit.
        network.Backend.Do(Player.UserId, static call => call.Player.CloudData.TotalSpinCount += 2);
        IReadOnlyList<Gain>? kit = null;
        Do(async () => kit = await Player.Kits.ClaimFreeChestAsync());
        Assert.DoesNotContain(kit!, static gain => gain.Type == RewardType.spin);
    }

    [Fact]
    public void Seven_daily_rewards_arrive_as_the_backend_gave_them()
    {
        // Checks first that both sides agree before any claim, so a later difference comes from a
        // reward.
        AssertSameAsBackend();
        for (var day = 1; day <= 7; day++)
        {
            IReadOnlyList<Gain>? gains = null;
            Do(async () => gains = await Player.Claims.ClaimDailyRewardsFromApi());
            Assert.Equal(day, Player.Claims.DailyRewardInfo.Day);
            Assert.NotEmpty(gains!);
            AssertSameAsBackend();
            // The next reward is due a day later; without the jump the day would not count up to
            // 7.
            network.SkipTime(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void A_free_kit_and_a_raised_legend_change_the_same_here_and_there()
    {
        var coins = Player.Coins;
        IReadOnlyList<Gain>? kit = null;
        Do(async () => kit = await Player.Kits.ClaimFreeChestAsync());
        // Ties the shown gain to the balance: the coins named in the kit must be exactly what was
        // added.
        Assert.Equal(coins + kit!.First(static gain => gain.Type == RewardType.coins).Count, Player.Coins);
        AssertSameAsBackend();
        var raised = 0;
        // Runs over a copy, as an upgrade may change the inventory meanwhile. Legends that can't
        // be raised end in the empty failure callback and aren't counted.
        foreach (var owned in Player.Legends.UserCharacterInventory.Values.ToArray())
            Do(() => Player.Legends.UpgradeCharacter(owned.Id, () => raised++, static _ => { }));
        Assert.Equal(raised, Player.Legends.UserCharacterInventory.Values.Count(owned => owned.Level > 1));
        // The five on show are kept apart from the inventory, so an upgrade has to reach both.
        Assert.All(Player.Top5Character, static shown => Assert.Equal(Player.Legends.GetCharacterFromInventory(shown.Id)!.Level, shown.Level));
        AssertSameAsBackend();
    }
}
