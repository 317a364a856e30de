/*
 * Checks what UserSession keeps of the player: the profile, its file on disk, the earnings of a
 * match and gear that runs out. Each test starts from a fresh headless game, and Player always
 * asks for the current session, so after Restart it speaks for the new game. Restart opens the
 * same data folder, which shows what was really saved. Pass skips the host's time for whatever
 * expires.
 */
using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class PlayerTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    private static UserSession Player => UserSession.Instance;

    /// <summary>
    /// Closes the running game before another opens its folder. A test may have disposed it already
    /// and Dispose will do so again, so closing it repeatedly has to be harmless.
    /// </summary>
    private Game Restart()
    {
        game.Dispose();
        return new Game(new HeadlessHost { DataFolder = game.Host.DataFolder });
    }

    [Fact]
    public void A_profile_from_the_backend_replaces_all_but_the_name_of_this_device()
    {
        var device = Player.DeviceId;
        var heard = new List<int>();
        Player.CoinsObservable.OnChanged += (_, before, now) => heard.AddRange([before, now]);
        // The profile names another device, and the check after the restart shows that the local
        // name stays.
        Player.UpdateCurrentUser(new User
        {
            Id = "u1", DeviceId = "another", Currencies = new Currencies { Coins = 250, Gems = 3, ChestKeys = 2 },
            CloudData = new CloudData { Trophy = 40, TotalMatchesPlayed = 7 },
            Inventory = new Inventory { Characters = { new InventoryCharacter { Id = "Revav", Level = 2, Units = 5 } } },
        });
        Player.UpdateCurrentUser(null);
        // One change from -1, the value before any profile, to 250. The null profile that followed
        // was ignored, or more entries would stand here.
        Assert.Equal([-1, 250], heard);
        Assert.Equal((250, 2, 40, 7, 1), (Player.Coins, Player.KeyObservable.Value, Player.Trophy, Player.MatchPlayed, Player.AcademyLevelClaimed));
        Assert.Equal((false, 2, 5), Player.Legends.GetCharacterLevel("Revav"));
        // A legend missing from the profile is still answered for, with the flag true, level 1 and
        // no units.
        Assert.Equal((true, 1, 0), Player.Legends.GetCharacterLevel("Dorez"));
        game.Advance();

        using var next = Restart();
        Assert.Equal(("u1", device, 250), (Player.UserId, Player.DeviceId, Player.Coins));
        // The coins come back from the file, but the observable starts at -1 again until a profile
        // arrives.
        Assert.Equal(-1, Player.CoinsObservable.Value);
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("noise")]
    [InlineData("gone")]
    public void A_broken_file_of_the_player_begins_anew(string how)
    {
        Player.UserId = "u1";
        game.Dispose();
        var path = Path.Combine(game.Host.DataFolder, Constants.Bin.UserBin);
        var bytes = new User { Id = "u1", Username = "somebody" }.ToByteArray();
        Assert.True(File.Exists(path));
        // Cutting three bytes off leaves the last field of the message unfinished, so it can't be
        // parsed.
        if (how == "gone") File.Delete(path);
        else File.WriteAllBytes(path, how == "cut" ? bytes[..^3] : [255, 255, 255, 0, 7]);

        using (Restart())
        {
            Assert.Equal("", Player.UserId);
            Player.UserId = "u2";
        }
        // The broken file must not only be survived but replaced: the id set in the game before
        // has to be readable now.
        using (Restart()) Assert.Equal("u2", Player.UserId);
    }

    [Fact]
    public void The_result_of_a_match_counts_once()
    {
        var applied = 0;
        Signals.Get<VsWindowSignals>().AddListener(what => applied += what == VsWindowSignals.RewardApplied ? 1 : 0);
        // Four empty slots, so that the kit won below has a place at index 2.
        Player.UpdateCurrentUser(new User { PrivateData =
            new PrivateData { Chests = { new UserChests(), new UserChests(), new UserChests(), new UserChests() } } });
        Player.Earnings.UpdateDataAfterMatchOver(450, 8, 9, new UserChests { ChestId = "ace" }, 2);
        // A second result for the same match, with higher numbers that would show up in each value
        // if it were applied.
        Player.Earnings.UpdateDataAfterMatchOver(900, 99, 99, null, 0);
        Assert.Equal((450, 8, 9, 1), (Player.Coins, Player.Trophy, Player.MaxTrophy, applied));
        Assert.Equal(("ace", "ace", 2), (Player.Kits.GetChest(2)?.ChestId, Player.Earnings.mChestIdInCaseOfWin, Player.Earnings.mRecentReceiveChestIndex));
        // Opens the way for the next result. Without it the following call would be passed over
        // like the second one above.
        Player.Earnings.Expect();
        // There is no slot 77, yet the id of the kit is still noted for the result.
        Player.Earnings.UpdateDataAfterMatchOver(500, 8, 9, new UserChests { ChestId = "super" }, 77);
        Assert.Equal("super", Player.Earnings.mChestIdInCaseOfWin);
    }

    [Fact]
    public void Gear_runs_out_and_the_default_takes_its_place()
    {
        DataContainer.Instance.globalInventoryHolder.UpdateScriptableGlobalInventoryDataFromApi(new GlobalInventoryCostumeTauntGearReply
        {
            Details = { new GlobalCostumeTauntGearObject { Tag = "TeamGear", Items = new GlobalCostumeTauntGearItemsObject
            {
                Type1 = { Gear("plain", "gear_bat_default", "N", 0), Gear("ice", "gear_bat_ice", "H", 24), Gear("magma", "gear_bat_magma", "M", 30) },
                Type2 = { Gear("ball", "gear_ball_default", "N", 0) },
            } } },
        });
        var now = AppService.ServerTimeStamp;
        // Times are in seconds, so half an hour for magma is 1800. The two default items start and
        // expire at the same moment and still have to stay.
        foreach (var (id, hours) in new[] { ("plain", 0), ("ice", 48), ("magma", 0.5), ("ball", 0) })
            Player.myUser.VirtualGoods.TeamGears.Add(new TeamGear { Id = id, Units = 1, StartTime = now, ExpireTime = now + (long)(hours * 3600) });
        var chosen = OwnGear.GearKey(ModelMeshType.eBat);
        Preferences.Set(chosen, "ice");
        Assert.Equal(4, Player.myUser.VirtualGoods.TeamGears.Count);

        // Stops the game's own clock, so that only the skipped hours count.
        game.Clock.Scale = 0;
        Pass(TimeSpan.FromHours(47));
        // Magma has run out and goes, but neither flag is raised, because the bat chosen is ice.
        Assert.Equal((false, false), Player.Gear.RemoveGearFromInventoryAuto());
        Assert.Equal(["plain", "ice", "ball"], Player.myUser.VirtualGoods.TeamGears.Select(gear => gear.Id));
        var lent = Player.Gear.GetTeamGear("ice")!;
        // At 47 of 48 hours a full hour is left, too much for a warning. Two minutes later 58
        // minutes are left, and the warning is given just once.
        Assert.False(Player.Gear.TakeWarning(lent));
        Pass(TimeSpan.FromMinutes(2));
        Assert.True(Player.Gear.TakeWarning(lent));
        Assert.False(Player.Gear.TakeWarning(lent));
        Pass(TimeSpan.FromHours(2));
        Assert.True(Player.Gear.isGearExpired("ice"));
        // 49 hours and 2 minutes have passed, more than the 48 of ice. The chosen bat is gone this
        // time, so the first flag is raised and the choice falls back to plain.
        Assert.Equal((true, false), Player.Gear.RemoveGearFromInventoryAuto());
        Assert.Equal("plain", Preferences.GetText(chosen));

        static GlobalInventoryObject Gear(string id, string asset, string kind, int time) =>
            new() { Id = id, AssetUrl = asset, ExpireTimeType = kind, ExpireTimeValue = time };
    }

    private void Pass(TimeSpan time) => ((HeadlessHost)game.Host).SkipTime(time);
}
