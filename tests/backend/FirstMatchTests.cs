/*
 * Follows a new player through matches against the computer: what he owns at the start, the data
 * sets the game loads, the report of a result, and the log. The usual path is GetStadiumForBot,
 * GetRandomBot, some minutes of waiting, then GetBotRewards, which pays and writes the log.
 * TestPlayer's Meet and Play shorten that path where the steps themselves are not tested. Many
 * tests compare the whole profile before and after, so a refused or repeated report shows any
 * trace it leaves.
 */
using Api;

namespace Quorvale.Tests.Backend;

public sealed class FirstMatchTests
{
    [Fact]
    public void ANewPlayerHasAllThatAFirstMatchNeeds()
    {
        using var backend = new TestBackend();
        var user = backend.NewPlayer().Profile;

        Assert.Equal(4, user.PrivateData.Chests.Count);
        Assert.All(user.PrivateData.Deck.Indoor.Concat(user.PrivateData.Deck.Outdoor), preset => Assert.Equal(7, preset.Squad.Count));
        // Seven legends are required in each preset, but ownership is checked for the first
        // outdoor preset alone, which has to be playable at once.
        Assert.All(user.PrivateData.Deck.Outdoor[0].Squad, legend => Assert.Contains(user.Inventory.Characters, owned => owned.Id == legend));
        Assert.Contains(user.VirtualGoods.TeamGears, gear => gear.Id == "636f9417057c733f5f9ea247");
        Assert.NotEmpty(user.Username);
        // The device name opens the account at login, so the profile comes back without it.
        Assert.Equal("", user.DeviceId);
    }

    [Fact]
    public void AllSetsThatTheGameLoadsAreThereAndVersioned()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var versions = player.Ask(Routes.GetStaticVersion2).Versions;
        // The keys are compared as a whole after sorting: a set that is missing fails the test,
        // and so does one that is added without being listed here.
        Assert.Equal([1, 2, 3, 4, 6, 8, 9, 10, 11, 12, 14, 15, 20, 21, 38, 45, 47], versions.Keys.Order());

        var legends = player.Ask(Routes.GetCharacters, new GetCharacterRequest { Enabled = true }).Characters;
        // CharacterId has to run from 0 to 35 without a gap and in this order. The levels below
        // are matched by the other key, Id, and 15 are needed for each legend.
        Assert.Equal(Enumerable.Range(0, 36), legends.Select(legend => legend.CharacterId));
        var levels = player.Ask(Routes.GetCharRarities, new GetRaritiesRequest()).Rarity;
        Assert.All(legends, legend => Assert.Contains(levels, rarity => rarity.CharId == legend.Id && rarity.Level.Count == 15));
        var rows = player.Ask(Routes.GetCharAttributes);
        // Range takes a start and a count, so this is level 10 to level 100, one row for each.
        Assert.Equal(Enumerable.Range(10, 91), rows.BattingAttribute.Select(row => row.Level));
        Assert.Equal(Enumerable.Range(10, 91), rows.BowlingAttribute.Select(row => row.Level));

        // The line-ups take the first piece of each kind for every legend from the first group.
        var clothes = player.Ask(Routes.GetCostumeTauntGearGlobalData, new GetCostumeTauntGearDataRequest { Limit = 1000 }).Details[0];
        Assert.Equal("Costume", clothes.Tag);
        // Each of the five lists needs, for each legend, a piece from the source "Default" whose
        // first linked item is that legend.
        foreach (var list in new[] { clothes.Items.Type1, clothes.Items.Type2, clothes.Items.Type3, clothes.Items.Type4, clothes.Items.Type5 })
            Assert.All(legends, legend => Assert.Contains(list, item => item.LinkedItem[0] == legend.Id && item.ItemSource == "Default"));
    }

    [Fact]
    public void AMatchAgainstTheComputerIsCountedOnceHoweverOftenItIsReported()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        // Taken before the rival is met, so the stake has not touched the coins yet.
        var before = player.Profile;
        var ground = player.Ask(Routes.GetStadiumForBot, new GetBotStadiumRequest { TourId = "tour_1", MatchType = 1 });
        Assert.Equal("Outdoor_Mumbai", ground.StadiumId);
        var rival = player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1", StadiumId = ground.StadiumId });
        Assert.Equal(7, rival.BotData.TeamBotData.CharacterDataList.Count);
        Assert.All(rival.BotData.TeamBotData.CharacterDataList, legend => Assert.Equal(6, legend.MeshData.Count));

        var report = new BotMatchEndRequest
        {
            IsUserWin = true, UserRuns = 24, OpponentRuns = 18, UserTotalWickets = 3, TourId = "tour_1", TotalBallsBowled = 12, TotalDotBalls = 4,
            Stadium = ground.StadiumId, ProcessId = "77", OpponentUsername = rival.BotData.Username,
            OpponentUserId = rival.BotData.UserId,
        };
        // The report is in order but comes at once after the rival was met, and no match is over
        // so quickly. The same report is accepted after three minutes.
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.GetBotRewards, report)));
        backend.Wait(TimeSpan.FromMinutes(3));
        // Three wickets end an innings. Whoever tells of more has lost nothing by it.
        Assert.Equal(400, player.Refused(game => game.Ask(Routes.GetBotRewards, new BotMatchEndRequest(report) { UserTotalWickets = 4 })));
        // The refused reports before this one have not used up the meeting with the rival,
        // otherwise the true one would fail now.
        var won = player.Ask(Routes.GetBotRewards, report);
        // Coins in the reply is the new balance and not the gain: 50 more than before the match.
        Assert.Equal(before.Currencies.Coins + 50, won.Coins);
        Assert.Equal(12, won.Trophy);
        Assert.NotEmpty(won.Chest.ChestId);
        // The same ProcessId brings back the same reply, which lets a game repeat a report whose
        // answer it has missed.
        Assert.Equal(won, player.Ask(Routes.GetBotRewards, report));
        // With a new ProcessId it is a new claim, but the rival was met once and that match is
        // settled, hence 409.
        report.ProcessId = "78";
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.GetBotRewards, report)));

        var after = player.Profile;
        Assert.Equal(1, after.CloudData.TotalMatchesPlayed);
        Assert.Equal(won.Coins, after.Currencies.Coins);
        // The reply's Index says in which slot the chest was put, and the profile must show it
        // there.
        Assert.Equal(won.Chest.ChestId, after.PrivateData.Chests[won.Index].ChestId);
        // One entry, in spite of all the reports above. It shows 100 coins where the balance rose
        // by 50, since the player's own 50 are part of the pot.
        var log = Assert.Single(player.Ask(Routes.GetMatchHistory, player.Id, 5, "0", 1).MatchHistory);
        // The winner reads of the whole pot, here and in the result.
        Assert.Equal(("Outdoor_Mumbai", rival.BotData.Username, rival.BotData.PImage, 100),
            (log.Stadium, log.Opponent.Name, log.Opponent.TeamBadge, log.Coins));
    }

    [Theory]
    [InlineData(null, 3)]
    [InlineData(2, 2)]
    [InlineData(5, 3)]
    public void TheLogIsAsLongAsItWasAskedFor(int? limit, int matches)
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        for (var match = 0; match < 3; match++)
            player.Play(new BotMatchEndRequest { IsUserWin = true, UserRuns = 9, TourId = "tour_1", ProcessId = $"{match}" });
        // With three matches played, a limit of 2 cuts the log, a limit of 5 gives the three there
        // are, and no limit gives them all.
        Assert.Equal(matches, player.Ask(Routes.GetMatchHistory, player.Id, limit, "0", 1).MatchHistory.Count);
    }

    [Fact]
    public void NobodyPlaysThreeMatchesInARowOnTheSameGround()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var grounds = new List<string>();
        for (var match = 0; match < 12; match++)
        {
            grounds.Add(player.Ask(Routes.GetStadiumForBot, new GetBotStadiumRequest { TourId = "tour_1" }).StadiumId);
            // The ground just offered is reported as played, so the next offer can take it into
            // account.
            player.Play(new BotMatchEndRequest { IsUserWin = true, UserRuns = 9, TourId = "tour_1", Stadium = grounds[^1], ProcessId = $"{match}" });
        }
        // Looks at each run of three neighbours, ten of them in twelve matches. One distinct name
        // among three would mean the same ground three times; twice in a row is allowed.
        for (var match = 2; match < grounds.Count; match++) Assert.NotEqual(1, grounds.Skip(match - 2).Take(3).Distinct().Count());
    }

    [Fact]
    public void ResultsThatCannotBeAreRefusedAndChangeNothing()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var before = player.Profile;
        var rival = player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1" }).BotData.UserId;
        // With the rival met and enough time gone by, neither can be the reason for a refusal;
        // what remains is the flaw in each report.
        backend.Wait(TimeSpan.FromMinutes(3));
        // In order: a winner with fewer runs than the loser, negative runs, more runs than can be
        // made, a rival who was not met, and a report without a ProcessId.
        BotMatchEndRequest[] reports =
        [
            new() { ProcessId = "1", TourId = "tour_1", IsUserWin = true, UserRuns = 3, OpponentRuns = 30 },
            new() { ProcessId = "2", TourId = "tour_1", IsUserWin = true, UserRuns = -5, OpponentRuns = -9 },
            new() { ProcessId = "3", TourId = "tour_1", IsUserWin = true, UserRuns = 1_000_000 },
            new() { ProcessId = "3", TourId = "tour_1", IsUserWin = true, UserRuns = 20, OpponentUserId = "somebody else" },
            new() { ProcessId = "", TourId = "tour_1", IsUserWin = true, UserRuns = 20 },
        ];
        foreach (var report in reports)
        {
            // An unset string is empty in these messages. Reports that name nobody get the real
            // rival, so that they fail for their own flaw, while "somebody else" stays as it is.
            if (report.OpponentUserId == "") report.OpponentUserId = rival;
            Assert.InRange(player.Refused(game => game.Ask(Routes.GetBotRewards, report)), 400, 409);
        }
        Assert.Equal(before, player.Profile);
    }

    [Fact]
    public void AMatchsEndThatIsToldOnceMoreCompletesTheLogAndChangesNothingElse()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var told = new MatchEndTest
        {
            IsUserWin = true, UserRuns = 24, OpponentRuns = 18, UserTotalWickets = 3, OpponentTotalWickets = 1, UserOvers = 2, OpponentOvers = 1.4f,
        };
        // Before any match has been reported there is no entry to complete, so the same message
        // that works further down is refused with 409.
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.CallMatchEnd, told)));
        player.Play(new BotMatchEndRequest { IsUserWin = true, UserRuns = 24, OpponentRuns = 18, UserTotalWickets = 3,
            OpponentTotalWickets = 1, TourId = "tour_1", ProcessId = "1" });
        var before = player.Profile;
        player.Ask(Routes.CallMatchEnd, told);
        // An empty message is accepted and must not overwrite the log with zeros; the overs
        // checked at the end would be gone otherwise.
        player.Ask(Routes.CallMatchEnd, new MatchEndTest());
        // Two kinds of refusal: 25 runs could be true but contradict the 24 already reported,
        // which gives 409; 3 runs cannot win against 18, which gives 400.
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.CallMatchEnd, new MatchEndTest(told) { UserRuns = 25 })));
        Assert.Equal(400, player.Refused(game => game.Ask(Routes.CallMatchEnd, new MatchEndTest(told) { UserRuns = 3 })));
        Assert.Equal(before, player.Profile);
        var log = Assert.Single(player.Ask(Routes.GetMatchHistory, player.Id, 5, "0", 1).MatchHistory);
        // The overs were not in the first report, so 2 and 1.4 can have come from the later
        // message alone.
        Assert.Equal((2f, 1.4f), (log.Overs, log.Opponent.Overs));
    }

    [Fact]
    public void AGameThatStopsInTheMiddleCostsNothingOnceADay()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        // The first match called off on a day is free and leaves 500. A second on the same day
        // costs the stake of 50, leaving 450. A day later one is free again, and 450 stays.
        foreach (var (daysLater, isCalledOff, coins) in new[] { (0, true, 500), (0, false, 450), (1, true, 450) })
        {
            backend.Wait(TimeSpan.FromDays(daysLater));
            // A day outlasts the session token, so the session is renewed before anything else is
            // asked.
            player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
            var rival = player.Meet("tour_1").UserId;
            Assert.Equal(isCalledOff, player.Ask(Routes.UpdateBotLogData, new BotMatchSquadHistoryRequest { OpponentId = rival, IsCalledOff = true }).Success);
            // A match left open is charged when the next rival is looked for, so the coins are
            // read after that.
            player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1" });
            Assert.Equal(coins, player.Profile.Currencies.Coins);
        }
    }

    [Theory]
    [InlineData(true, 450, 1)]
    [InlineData(false, 500, 0)]
    public void AMatchOfWhichABallWasBowledAndThatWasNeverReportedIsLostAtTheNext(bool begins, int coins, int matches)
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        player.Meet("tour_1", begins);
        // Three searches, but the open match may be charged at the first one only: 450 coins and
        // one match, not 350 and three. If no ball was bowled, nothing is charged at all.
        for (var search = 0; search < 3; search++) player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1" });
        Assert.Equal((coins, matches), (player.Profile.Currencies.Coins, player.Profile.CloudData.TotalMatchesPlayed));
    }
}
