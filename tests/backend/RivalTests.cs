/*
 * Checks the opponents that GetRandomBot hands out: how hard they are, whom they field, and that a
 * name keeps its crest and its legends. Each test starts a TestBackend of its own and asks it
 * through a TestPlayer, with StaticData as the table to compare against. Play reports a finished
 * match, and Meet averages twenty opponents. Results must be reported before Meet is called, since
 * they are what moves the difficulty.
 */
using Api;
using Quorvale.Backend.Tables;

namespace Quorvale.Tests.Backend;

/// <summary>Whoever wins meets better opponents, and whoever loses easier ones.</summary>
public sealed class RivalTests
{
    [Fact]
    public void Opponents_follow_how_a_player_does()
    {
        using var backend = new TestBackend();
        var (winner, loser) = (backend.NewPlayer(), backend.NewPlayer());
        // The winner ends with twelve wins of twelve, the loser with six wins (matches 0 to 5)
        // followed by six defeats.
        for (var match = 0; match < 12; match++)
        {
            Play(winner, match, won: true);
            // Once he had won, too.
            Play(loser, match, won: match < 6);
        }
        var (harder, easier) = (Meet(winner), Meet(loser));
        // Averages of twenty are compared with a margin, so that one odd opponent does not decide.
        // The message prints both averages.
        Assert.True(harder.Difficulty > easier.Difficulty + 0.3f, $"{harder} {easier}");
        Assert.True(harder.Target > easier.Target + 8, $"{harder} {easier}");
        Assert.True(harder.Wins > easier.Wins + 30, $"{harder} {easier}");
    }

    [Fact]
    public void One_meets_other_captains_for_a_while()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var (met, teams) = (new List<int>(), new HashSet<string>());
        var tours = new StaticData().Legends.Characters.Characters.ToDictionary(static legend => legend.CharacterId, static legend => legend.TourUnlockLevel);
        for (var match = 0; match < 12; match++)
        {
            var rival = player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1" }).BotData;
            var captain = rival.TeamBotData.CharacterDataList[0].CharacterId;
            // TakeLast gives fewer than five while the list is short, so the first match is held
            // against nobody. The captain of match 0 may come back in match 6, when only those of
            // matches 1 to 5 are looked at.
            Assert.DoesNotContain(captain, met.TakeLast(5));
            // Add is false for a name already in the set, so twelve matches need twelve different
            // names.
            Assert.True(teams.Add(rival.Username), rival.Username);
            // His own legends have never been raised.
            Assert.All(rival.TeamBotData.CharacterDataList, static legend => Assert.InRange(legend.Level, 1, 2));
            // Nobody whom he could only win in a tour far up the road.
            Assert.All(rival.TeamBotData.CharacterDataList, each => Assert.InRange(tours[each.CharacterId], 1, 2));
            met.Add(captain);
            Play(player, match, won: true);
        }
    }

    /// <summary>Whom he fields himself stands on no other side: who can lead one changes with it.</summary>
    [Fact]
    public void One_captain_never_comes_twice_running()
    {
        using var backend = new TestBackend();
        var (player, last) = (backend.NewPlayer(), -1);
        var batters = new StaticData().Legends.Characters.Characters.Where(static legend => legend is { Type: "Batter", TourUnlockLevel: <= 2 }).ToArray();
        for (var match = 0; match < 40; match++)
        {
            // The count runs 0, 3, 2, 1 and starts again: match 1 gives 7 % 4 = 3, match 2 gives
            // 14 % 4 = 2. So he fields nobody at first, then a changing number of the last batters
            // in the list.
            var own = new TeamDataBot { CharacterDataList = { batters.TakeLast(match * 7 % 4).Select(static legend => new CharacterDataBot { CharacterId = legend.CharacterId }) } };
            var captain = player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1", TeamData = own }).BotData.TeamBotData.CharacterDataList[0];
            // No match is reported in this loop, so the captain has to change from one request to
            // the next by itself.
            Assert.NotEqual(last, captain.CharacterId);
            last = captain.CharacterId;
        }
    }

    [Fact]
    public void Whoever_comes_back_with_his_name_wears_the_same_crest_and_has_the_same_legends()
    {
        using var backend = new TestBackend();
        var (crests, squads) = (new Dictionary<string, string>(), new Dictionary<string, int[]>());
        // The dictionaries outlive each player: what the first saw under a name is held against
        // what the eleven after him see.
        for (var life = 0; life < 12; life++)
        {
            var player = backend.NewPlayer();
            player.Ask(Routes.JoinLeague, new JoinLeagueRequest { UserId = player.Id });
            foreach (var row in player.Ask(Routes.ListUserLeagueRecords,
                new UserLeagueRecordsRequest { UserId = player.Id }).Records.Where(row => row.UserId != player.Id))
                Know(row.Username, row.TeamBadge);
            for (var match = 0; match < 12; match++)
            {
                var rival = player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1" }).BotData;
                Know(rival.Username, rival.PImage);
                int[] squad = [.. rival.TeamBotData.CharacterDataList.Select(static each => each.CharacterId)];
                // At first sight TryAdd succeeds and the squad is compared with itself, later with
                // the one kept. Arrays are compared in order, so the same legends in other places
                // fail too.
                Assert.Equal(squads.TryAdd(rival.Username, squad) ? squad : squads[rival.Username], squad);
                Play(player, match, won: false);
            }
        }

        // League rows and opponents go into the same dictionary, so a name met in both must wear
        // one crest.
        void Know(string name, string crest) => Assert.Equal(crests.TryAdd(name, crest) ? crest : crests[name], crest);
    }

    /// <summary>
    /// The numbers after the ground are gathered by params into the seven legends he fields.
    /// </summary>
    [Theory]
    [InlineData("Outdoor_Mumbai", 8, 11, 14, 15, 2, 3, 4)]
    [InlineData("Indoor_Kolkata", 0, 1, 5, 7, 2, 3, 4)]
    [InlineData("Indoor_Kolkata", 8, 11, 17, 18, 9, 10, 12)]
    public void Nobody_stands_on_both_sides(string ground, params int[] fielded)
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var mine = new TeamDataBot { CharacterDataList = { fielded.Select(static who => new CharacterDataBot { CharacterId = who, Level = 1 }) } };
        for (var match = 0; match < 30; match++)
        {
            var theirs = player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1", StadiumId = ground,
                TeamData = mine }).BotData.TeamBotData.CharacterDataList.Select(static each => each.CharacterId).ToArray();
            // Counted after Distinct, so that a legend listed twice cannot fill a missing place.
            Assert.Equal(7, theirs.Distinct().Count());
            Assert.Empty(theirs.Intersect(fielded));
        }
    }

    [Fact]
    public void The_coach_plays_for_nobody_else()
    {
        const int coach = 10;
        using var backend = new TestBackend(developer: true);
        var player = backend.NewPlayer();
        Assert.DoesNotContain(coach, Met());
        // Nor when he has joined, and sits on the bench.
        player.Ask(Routes.UpdateCheat, new UpdateCheatRequest { Characters = { new InventoryCharacter { Id = "LoftyNaught", Level = 1 } } });
        Assert.DoesNotContain(coach, Met());

        // Met asks for forty new opponents whenever it is called, so the second call sees the
        // bench as it is after the coach has joined.
        int[] Met() => [.. Enumerable.Range(0, 40).SelectMany(_ => player.Ask(Routes.GetRandomBot,
            new GetRandomBotRequest { TourId = "tour_1" }).BotData.TeamBotData.CharacterDataList.Select(static each => each.CharacterId))];
    }

    /// <summary>Of twenty opponents in the first tour.</summary>
    private static (float Difficulty, float Target, float Wins) Meet(TestPlayer player)
    {
        // ToArray keeps the twenty answers. Without it each of the three averages would ask the
        // backend again and describe other opponents.
        var rivals = Enumerable.Range(0, 20).Select(_ => player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1" })).ToArray();
        return (rivals.Average(static each => (float)each.Difficulty), rivals.Average(static each => (float)each.Target),
            rivals.Average(static each => (float)each.BotWinProbability));
    }

    /// <summary>
    /// The runs agree with the result, 20 to 10 or the other way round, and the match number gives
    /// each report of a player its own ProcessId.
    /// </summary>
    private static void Play(TestPlayer player, int match, bool won) => player.Play(new BotMatchEndRequest
    {
        IsUserWin = won, UserRuns = won ? 20 : 10, OpponentRuns = won ? 10 : 20, TourId = "tour_1", ProcessId = $"match {match}", Stadium = "Outdoor_Mumbai",
    });
}
