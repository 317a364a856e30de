/*
 * Holds the messages and addresses shared by game and backend to fixed forms. The first three
 * tests turn messages from bytes or JSON into objects and back, and the last two check the table
 * of routes and how values are put into an address. Each test stands alone and needs neither
 * network nor game.
 */
using Api;
using Google.Protobuf;

namespace Quorvale.Tests.Network;

public sealed class MessageTests
{
    /// <summary>Forms that files and other versions of the game hold us to.</summary>
    public static TheoryData<string, string, string> Forms => new()
    {
        { nameof(User), "{}", "" },
        { nameof(User), """{"DeviceId":"d","acd_l_C":[2,3]}""", "5A 01 64 EA 01 02 02 03" },
        { nameof(User), """{"lastOnline":"0"}""", "B2 01 00" },
        { nameof(User), """{"createTime":"2027-01-02T03:04:05Z"}""", "BA 01 06 08 A5 D2 E1 D9 06" },
        { nameof(CloudData), """{"bowl_h_scr":4,"tour_c_rwrds_clm":{"t1":1}}""", "88 01 04 D2 01 06 0A 02 74 31 10 01" },
        { nameof(Inventory), """{"inv_chars":[{"id":"a","totalRuns":"7"}]}""", "0A 05 0A 01 61 30 07" },
        { nameof(TeamBadge), """{"units":0,"bundleId":"b"}""", "1A 00 2A 01 62" },
        { nameof(GetStaticVersionReply2), """{"versions":{"47":3}}""", "0A 04 08 2F 10 03" },
        { nameof(ListLeaderboardRecordsRequest), """{"limit":0,"lbType":"GLOBAL_LB"}""", "1A 00 30 01" },
        { nameof(MatchHistoryReply), """{"match_history":[{}]}""", "0A 00" },
        { nameof(Ack), """{"ackId":5}""", "08 05" },
        { nameof(CustomVector2), """{"x":1,"z":2}""", "0D 00 00 80 3F 15 00 00 00 40" },
        { nameof(CustomVector3), """{"x":1,"z":2}""", "0D 00 00 80 3F 1D 00 00 00 40" },
        { nameof(Envelope), """{"ackId":3,"clientSeqNum":1,"decision":{"decisionType":7}}""", "08 03 28 01 92 01 02 08 07" },
        { nameof(TcpEnvelope), """{"appServerPacketSent":0}""", "B0 01 00" },
    };

    /// <summary>
    /// Only the bytes are parsed; the JSON is what must come out. A row thus checks reading and
    /// writing of bytes, but only the writing of JSON.
    /// </summary>
    [Theory, MemberData(nameof(Forms))]
    public void Messages_keep_their_two_forms(string name, string json, string bytes)
    {
        // Single fails if the name is in neither schema or in both, so a row cannot silently test
        // the wrong message.
        var type = ApiReflection.Descriptor.MessageTypes.Concat(RealtimeReflection.Descriptor.MessageTypes).Single(type => type.Name == name);
        var read = type.Parser.ParseFrom(Convert.FromHexString(bytes.Replace(" ", "")));
        // Puts the blanks back between pairs of digits: 0805 becomes 08 05. An empty message stays
        // an empty text.
        Assert.Equal(bytes, Convert.ToHexString(read.ToByteArray()).Chunk(2).Aggregate("", (text, pair) => $"{text} {new string(pair)}").Trim());
        Assert.Equal(json.Replace(" ", ""), Json.Write(read).Replace(" ", ""));
    }

    [Fact]
    public void A_reply_is_read_under_both_names_and_whatever_else_it_holds()
    {
        var user = Json.Read<User>("""{"academy_level_claimed":[1],"somethingNew":{"a":1},"inventory":{"inv_chars":[{"totalRuns":9}]}}""");
        Assert.Equal([1], user.AcademyLevelClaimed);
        Assert.Equal(9, user.Inventory.Characters[0].TotalRuns);
        // This reply is written with match_history, as Forms shows, so the other spelling is
        // passed over like an unknown name.
        Assert.Empty(Json.Read<MatchHistoryReply>("""{"matchHistory":[{}]}""").MatchHistory);
    }

    [Fact]
    public void What_a_later_version_wrote_survives_in_this_one()
    {
        byte[] later = [0x0A, 0x01, 0x61, 0xC2, 0x3E, 0x02, 0x68, 0x69];
        // The parser keeps fields it does not know and writes them back. Otherwise an older game
        // would wipe a newer one's data by saving a user.
        Assert.Equal(later, User.Parser.ParseFrom(later).ToByteArray());
    }

    [Fact]
    public void Every_request_has_an_address_of_its_own()
    {
        // An empty table would pass the test for distinct routes, so it is ruled out first.
        Assert.NotEmpty(Routes.All);
        Assert.Distinct(Routes.All.Select(static route => route.ToString()));
    }

    [Fact]
    public void Values_stand_in_the_address_without_leaking_into_each_other()
    {
        Assert.Equal("/v1/friend/list?limit=100&state=2&next_page_cursor=1&", Routes.ListFriends.Address(100, 2, "1"));
        // A list repeats its key for each element, a null is left out, and the ampersand inside a
        // value is escaped so that it cannot begin a new one.
        Assert.Equal("/v1/friend?ids=a%26b&ids=c&", Routes.DeleteFriends.Address(new[] { "a&b", "c" }, null));
        // With nothing to say there is no question mark either.
        Assert.Equal("/v1/friend", Routes.DeleteFriends.Address(Array.Empty<string>(), null));
        Assert.Equal("/v1/user/get_player_details?uid=u%201&o_p_v=false&", Routes.GetPlayerDetails.Address("u 1", false));
        Assert.Equal("/v1/leaderboard/records?leaderboard_id=A&limit=5&", Routes.ListLeaderboardRecords.Address("A", null, 5));
        Assert.Equal("/v1/survey/list/a%2Fb", Routes.GetSurveyDetails.Address("a/b"));
        // Unlike the optional values above, a required one may not be null and is named in the
        // error.
        Assert.Equal("'tourId' is required but was null.", Assert.Throws<ArgumentException>(() => Routes.GetEventTeamBot.Address(null, "1")).Message);
    }
}
