/*
 * Checks that IdCheck names the file and field of a broken reference, and that catalogue requests
 * return just the part asked for. The first test spoils tables through Mistake, which hands back
 * the error text; the second asks a backend in memory as a player.
 */
using Api;
using Quorvale.Backend.Tables;

namespace Quorvale.Tests.Backend;

public sealed class TableTests
{
    [Fact]
    public void AnIdThatDoesNotExistIsNamedWithItsFileAndField()
    {
        Assert.Equal("daily.json: day 3: there is no chest 'kit_of_nobody'", Mistake(data =>
        {
            // Index 2 is the entry that the message calls day 3.
            var reward = data.Daily.DailyReward[2].RewardItem[0];
            (reward.RewardType, reward.RewardItem) = ("chest", "kit_of_nobody");
        }));
        Assert.Equal("characters.json: Comet.source: Academy gives this legend to nobody",
            Mistake(static data => data.Legends.Characters.Characters.Single(static legend => legend.Id == "Comet").Source = "Academy"));
        Assert.Equal("newplayer.json: squad[5]: there is no 'Nobody'", Mistake(data => data.NewPlayer.Squad[5] = "Nobody"));
    }

    [Fact]
    public void WhoeverAsksForAPartOfTheCatalogueGetsThatPart()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        // The unknown tag is dropped without an error, and the groups come in another order than
        // asked.
        Assert.Equal(["TeamGear", "Emotes"],
            player.Ask(Routes.GetCostumeTauntGearGlobalData, new GetCostumeTauntGearDataRequest { Parameters = { "Emotes", "TeamGear", "Nothing" } })
            .Details.Select(static group => group.Tag));
        Assert.Equal(5, player.Ask(Routes.GetTrophyProgression, new GetTrophyDetailsRequest { Limit = 5 }).Details.Count);

        string[] Bundles(int? limit, int? page) =>
            [.. player.Ask(Routes.GetInventoryBundleItems, "", null, limit, page).Details.Select(static bundle => bundle.BundleId)];
        var all = Bundles(100, 0);
        Assert.Equal(all, Bundles(null, null));
        Assert.Equal(all[10..20], Bundles(10, 1));
        // In int arithmetic 100 times this page would wrap to -100, yet the answer must be an
        // empty page.
        Assert.Empty(Bundles(100, int.MaxValue));
    }

    private static string Mistake(Action<StaticData> make)
    {
        var data = new StaticData();
        make(data);
        return Assert.Throws<TableException>(new IdCheck(data).Run).Message;
    }
}
