/*
 * Sends raw paths, queries and JSON bodies to the server's Answer method and reads the JSON that
 * comes back, so that the spelling of parameters and fields is tested along with the behaviour.
 * One test compares the length of lists with what the query asked for; the other makes sure that
 * claiming a reward does not change the purse of a new player.
 */
using System.Text.Json;
using Api;

namespace Quorvale.Tests.Backend;

/// <summary>What a request says about how much it wants is what it gets.</summary>
public sealed class QueryTests
{
    /// <summary>
    /// List is a path of property names divided by dots. The words "trophies" and "ME" are replaced
    /// with real ids before sending. Named users outweigh the limit: two user_ids with limit=100
    /// give 2 rows. Each query ends in "&amp;", which the server has to bear.
    /// </summary>
    private static readonly (string Path, string Query, string List, int Rows)[] Lists =
    [
        ("/v1/leaderboard/records", "leaderboard_id=trophies&limit=100&lb_type=GLOBAL_LB&", "records", 100),
        ("/v1/leaderboard/records", "leaderboard_id=trophies&user_ids=top_3&user_ids=top_7&limit=100&", "records", 2),
        ("/v1/leaderboard/records", "leaderboard_id=trophies&user_ids=ME&", "records", 1),
        ("/v1/market", "limit=1000&cursor=0&store_id=store&slot_id=0&player_tag=-1&g_d_d=true&tour_tag=tour_1&", "slot", 3),
        ("/v1/market", "slot_id=3&", "slot", 1),
        ("/v1/market/packs/records", "limit=2&", "market_packs", 2),
        ("/v1/am/records", "limit=1&cursor=1&", "mission.records", 1),
        ("/v1/am/records", "limit=3&cursor=1&", "mission.records", 3),
    ];

    [Fact]
    public void ListsAreAsLongAsTheyWereAskedFor()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var board = player.Ask(Routes.ListLeaderBoard, new GetLeaderboardListRequest()).Details[0].LeaderboardId;
        // Path and query stand on both sides of the comparison only so that a failure names the
        // case it came from.
        foreach (var (path, query, list, rows) in Lists)
            Assert.Equal((path, query, rows), (path, query, List(Get(path, query), list).GetArrayLength()));
        // The field must be missing altogether when it is not asked for, not merely empty.
        Assert.True(Get("/v1/market", "g_d_d=true&").TryGetProperty("dailyDeals", out _));
        Assert.False(Get("/v1/market", "g_d_d=false&").TryGetProperty("dailyDeals", out _));

        JsonElement Get(string path, string query)
        {
            // Replace works on the whole query and minds case, so a new row with "ME" or
            // "trophies" inside another value would be changed as well.
            var answer = backend.Server.Answer("GET", path,
                "?" + query.Replace("trophies", board).Replace("ME", player.Id), "Bearer " + player.Session.Token, "");
            Assert.Equal(200, answer.Status);
            return JsonDocument.Parse(answer.Body).RootElement;
        }

        // Walks down one name at a time: "mission.records" takes mission and then its records. A
        // missing name throws and fails the test.
        static JsonElement List(JsonElement reply, string path) => path.Split('.').Aggregate(reply, static (part, name) => part.GetProperty(name));
    }

    [Theory]
    [InlineData("/v1/tour/claim/rewards", """{"tourId":"0","rType":"challenge_gems","rId":"0"}""", 200)]
    [InlineData("/v1/tour/claim/rewards", """{"tourId":"0","rType":"gems","rId":"gems","units":50}""", 403)]
    [InlineData("/v1/user/claim_rewards", """{"progressionType":1,"progressionValue":1}""", 200)]
    [InlineData("/v1/user/claim_rewards", """{"progressionType":1,"progressionValue":30}""", 403)]
    public void NothingIsPaidThatWasNotEarned(string path, string body, int status)
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var before = player.Profile.Currencies;
        Assert.Equal(status, backend.Server.Answer("POST", path, "", "Bearer " + player.Session.Token, body).Status);
        // Holds for the 200 cases as well: an accepted claim at this stage pays no currency, so
        // the status alone would prove little.
        Assert.Equal(before, player.Profile.Currencies);
    }
}
