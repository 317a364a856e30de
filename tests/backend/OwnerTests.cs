/*
 * Checks the orders an owner can give a running backend, and that they are refused without his
 * key. Each test builds its own TestBackend, so nothing carries over from one test to the next.
 * Most give an order through backend.Order and then look at the result as a player through
 * player.Ask, so a change counts only once a player meets it. Time is moved by hand with
 * backend.Wait, mostly through Pass, which also renews the player's session. Steps within a test
 * depend on those before them, since balances, notices and event states build up.
 */
using System.Net;
using System.Text.RegularExpressions;
using Api;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Backend;

namespace Quorvale.Tests.Backend;

/// <summary>What whoever runs a backend can change in it, and that nobody else can.</summary>
public sealed class OwnerTests
{
    /// <summary>
    /// Taken from the route table itself, so a new route marked Login.Owner comes under the key
    /// test and the page test without being listed here.
    /// </summary>
    private static IEnumerable<Route> Orders => Routes.All.Where(static route => route.Login == Login.Owner);

    /// <summary>
    /// With an owner the backend answers a wrong key with 401. Without one it answers 403 to every
    /// key tried, the owner's full key included.
    /// </summary>
    [Theory]
    [InlineData(true, 401)]
    [InlineData(false, 403)]
    public void NobodyGivesOrdersWithoutTheOwnersKey(bool hasOwner, int status)
    {
        using var backend = new TestBackend(hasOwner: hasOwner);
        var player = backend.NewPlayer();
        // The last key is the nearest miss for each case: the right key short of its last
        // character where there is an owner, and the whole right key where there is none.
        string[] keys = [player.Session.Token, TestBackend.Key, "", hasOwner ? TestBackend.OwnerKey[..^1] : TestBackend.OwnerKey];
        // Keeps the loop from passing on an empty or badly shrunken list of routes.
        Assert.True(Orders.Count() > 25);
        // The route's text stands on both sides of the comparison so that a failure names the
        // route as well as the status.
        foreach (var route in Orders)
            foreach (var key in keys)
                Assert.Equal((route.ToString(), status),
                    (route.ToString(), backend.Server.Answer(route.Method, route.Path, "?id=x", "Bearer " + key, "{}").Status));
    }

    [Fact]
    public void EveryFormOfTheOwnersPageWorksAsItStands()
    {
        using var backend = new TestBackend();
        var (player, leaver) = (backend.NewPlayer(), backend.NewPlayer());
        // Group 1 is the method, group 2 the path and group 3 what lies inside the form. The lazy
        // match ends at the first closing form tag, so one form can't swallow the next.
        var forms = Regex.Matches(OwnersPage.Write(backend.Server), """data-method="(\w+)" data-path="([^"]+)">(.*?)</form>""", RegexOptions.Singleline)
            .Select(static form => form.Groups).ToArray();
        // Both lists are sorted, so page order doesn't matter, but an owner's route without a form
        // fails, and so does a form without such a route. UploadEventTeamBot is the one route
        // allowed to have no form.
        Assert.Equal(Orders.Select(static route => route.ToString()).Except([Routes.UploadEventTeamBot.ToString()]).Order(),
            forms.Select(static form => $"{form[1]} {form[2]}").Order());
        foreach (var form in forms)
        {
            // The example body is escaped for the page and must be decoded before it is sent. A
            // form without a textarea gives an empty string here, as a failed match has empty
            // groups.
            var body = WebUtility.HtmlDecode(Regex.Match(form[3].Value, "<textarea[^>]*>(.*)</textarea>", RegexOptions.Singleline).Groups[1].Value);
            // Only these paths are given a query; the rest are sent with none.
            var query = form[2].Value switch
            {
                "/v1/leaderboard" => "?id=club_table",
                "/v1/season" => "?id=spring",
                "/v1/bot/delete_bot_data" => "?score=20&",
                _ => "",
            };
            // These names lie in a file, and there is none here.
            if (form[2].Value == Routes.UpdateBotNamesInRedis.Path) continue;
            // NAME in an example body becomes a real player. The deletion form gets the id of
            // leaver, not of player, because the other forms still need player to exist whatever
            // order the page lists them in.
            backend.Order(form[1].Value, form[2].Value, query,
                body.Replace("NAME", form[2].Value == Routes.UserDeletionCallback.Path ? leaver.Id : player.Profile.Username));
        }
        // Shows that the deletion form did its work: the deleted player's next request is refused
        // with 401.
        Assert.Equal(401, leaver.Refused(static game => _ = game.Profile));
    }

    /// <summary>
    /// Moves the backend's clock on by whole days, then trades the refresh token for a new session.
    /// The whole session is replaced, refresh token too, so Pass can be called again later with the
    /// token issued last.
    /// </summary>
    private static void Pass(TestBackend backend, TestPlayer player, int days)
    {
        backend.Wait(TimeSpan.FromDays(days));
        player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
    }

    /// <summary>
    /// Stands in for a player's open connection. It writes into a list the test owns, so the test
    /// can read what was heard, in order of arrival.
    /// </summary>
    private sealed class Line(List<string> heard) : PresenceLine
    {
        public override void Send(byte[] message)
        {
            // Envelopes without an action packet, and actions other than a notice, are dropped, so
            // the lists compared later hold nothing but notice titles.
            if (TcpEnvelope.Parser.ParseFrom(message).ActionPkt is { Action: Routes.Notice } notice) heard.Add(notice.O["Title"]);
        }

        public override void Close() { }
    }

    [Fact]
    public void ALetterReachesThoseItIsForOnceAndItsNoticeWhoeverIsThere()
    {
        using var backend = new TestBackend();
        TestPlayer ann = backend.NewPlayer(), bob = backend.NewPlayer();
        var (annHears, bobHears) = (new List<string>(), new List<string>());
        // Ann is connected before the letters go out and Bob only after, so the two cover a notice
        // sent live and one kept for later.
        Come(ann, annHears);
        var letter = new InboxSendMessageRequest
        {
            Ids = { ann.Profile.Vid, bob.Id }, MessageType = 1, Title = "FOR YOU", ReferenceId = "spring",
            Rewards = { new GlobalRewardsType { Id = "gems", Type = "gems", Unit = 7 } }, Push = true,
        };
        // The same letter goes out twice with the same ReferenceId. Ann must still hear one notice
        // and hold one letter. The two addressees are named in different ways, one by Vid and one
        // by Id.
        for (var i = 0; i < 2; i++) backend.Order(Routes.AddInboxMessages, letter);
        backend.Order(Routes.AddBulkInboxMessages,
            new InboxSendMessageRequest { Title = "FOR ALL", Push = true, EffectiveEndTime = backend.Time.AddDays(1).ToUnixTimeSeconds() });
        Assert.Equal(["FOR YOU", "FOR ALL"], annHears);
        Come(bob, bobHears);
        // A notice for a letter addressed to Bob waits until he connects, while that of the bulk
        // letter does not, so he hears one title where Ann heard two.
        Assert.Equal(["FOR YOU"], bobHears);

        var gems = ann.Profile.Currencies.Gems;
        // Assert.Single fails on two matches as well as on none, so this also proves that the
        // repeated order left one letter.
        var mine = Assert.Single(Letters(ann, 1), static letter => letter.Title == "FOR YOU");
        ann.Ask(Routes.ReadInboxMessages, new ReadInboxRequest { Ids = { mine.MsgId } });
        Assert.Equal(1, Letters(ann, 1).Single(each => each.MsgId == mine.MsgId).State);
        // Claiming is repeatable: both calls answer 7, but the balance checked next has risen by
        // 7, not 14.
        for (var i = 0; i < 2; i++) Assert.Equal(7, ann.Ask(Routes.ClaimInboxRewards, new ClaimInboxRewardsRequest { Ids = { mine.MsgId } }).Gems);
        Assert.Equal(gems + 7, ann.Profile.Currencies.Gems);
        // Each game has said on what it runs.
        backend.Order(Routes.AddBulkInboxMessages, new InboxSendMessageRequest { Title = "FOR SOME", Platform = "TEST" });
        // The new player must not see this letter, as its GameV differs from that of the test's
        // game, whereas Platform TEST fits. He does see FOR ALL, though it was sent before he
        // existed. The filter on titles leaves out other letters a new player may hold.
        backend.Order(Routes.AddBulkInboxMessages, new InboxSendMessageRequest { Title = "FOR OTHERS", GameV = "9.9" });
        Assert.Equal(["FOR ALL", "FOR SOME"],
            Letters(backend.NewPlayer(), 0).Select(static letter => letter.Title).Where(static title => title.StartsWith("FOR ")).Order());
        // FOR ALL runs out one day after sending, so two days later it has to be gone from the
        // list.
        Pass(backend, ann, 2);
        Assert.DoesNotContain(Letters(ann, 0), static letter => letter.Title == "FOR ALL");

        // Each letter breaks one rule: no addressee, an unknown addressee, no title, and a reward
        // naming a character that doesn't exist. Order throws when the backend refuses.
        foreach (var bad in (InboxSendMessageRequest[])[new() { Title = "TO NOBODY" }, new() { Ids = { "nobody" }, Title = "X" }, new() { Ids = { ann.Id } },
            new() { Ids = { ann.Id }, Title = "X", Rewards = { new GlobalRewardsType { Type = "character", Id = "Nobody", Unit = 1 } } }])
            Assert.Throws<RefusedException>(() => backend.Order(Routes.AddInboxMessages, bad));

        static IList<InboxMessageData> Letters(TestPlayer player, int kind) => player.Ask(Routes.ListInboxMessages, 100, "0", kind, 0).Inbox;

        // The line must first say whose it is with the session token, then send the friend status
        // request on the same line. The tests read the list straight after, so notices have to
        // arrive before Receive returns.
        void Come(TestPlayer player, List<string> heard)
        {
            var line = new Line(heard);
            backend.Server.Presence.Receive(line,
                new TcpRequest { Action = NetworkAction.Auth, UserAuth = new UserAuthServer { Token = player.Session.Token } }.ToByteArray());
            backend.Server.Presence.Receive(line, new TcpRequest { Action = NetworkAction.OnlineFriendStatusNotify }.ToByteArray());
        }
    }

    [Fact]
    public void AnEventOfTheOwnerIsPlayedAtItsOwnFeesAndPaysItsOwnPrizes()
    {
        using var backend = new TestBackend(developer: true);
        var player = backend.NewPlayer();
        player.Ask(Routes.UpdateCheat, new UpdateCheatRequest { Trophy = 100, Gems = 50 });
        var weekly = player.Ask(Routes.ListEvent, "").CurrentEvent.Id;
        // One entry fee and one set of prizes are given without a tour. The checks below expect
        // them to be spread over all tours, so that seven fees come back.
        backend.Order(Routes.CreateEvent, new CreateEventRequest
        {
            Name = "CLUB NIGHT", StartTime = Timestamp.FromDateTimeOffset(backend.Time),
            EndTime = Timestamp.FromDateTimeOffset(backend.Time.AddDays(1)), MaxPlayersPerLb = 3, RewardsFinalDelaySeconds = 3600,
            EntryFee = { new EntryFee { EntryFee_ = 5, EntryFeeType = "gems" } },
            TourRankRewards = { new TourRankRewards { RankRewards = { new TopRankerReward { Rank = 1, Coins = 77 },
                new TopRankerReward { Rank = 2, Chest = new ChestEventRewards { Type = "ace" } } } } },
            BotAvgScore = { new BotAverageScore { Tour = 1, AvgScore = 2 }, new BotAverageScore { Tour = 2, AvgScore = 2 } },
        });
        var own = player.Ask(Routes.ListEvent, "").CurrentEvent;
        Assert.Equal(("CLUB NIGHT", 7), (own.Name, own.EntryFee.Count));
        // Whoever looks at the prize sees the kit of his tour.
        Assert.Equal(own.TourRankRewards[4].RankRewards[1].Chest, new ChestEventRewards { Name = "ACE KIT", TourNumber = "5", Type = "ACE",
            AssetUrl = own.TourRankRewards[0].RankRewards[1].Chest.AssetUrl });
        Assert.DoesNotContain("every place wins", own.Description, StringComparison.Ordinal);
        player.Ask(Routes.EnterEvent, new EnterEventRequest { EventId = own.Id, EntryType = 1 });
        // 50 gems less the event's own fee of 5.
        Assert.Equal(45, player.Profile.Currencies.Gems);
        player.Ask(Routes.GetEventTeamBot, 1, 1);
        player.Ask(Routes.PlayMatch, new PlayMatchRequest { EventId = own.Id, Match = new MatchResult { MatchNumber = 1, Runs = 90 } });
        // One real player has entered, yet the table is filled up to MaxPlayersPerLb, which is 3.
        Assert.Equal(3, player.Ask(Routes.EventLeaderBoard2, new EventLeaderBoardRequest { EventId = own.Id }).Records.Count);

        // Brings the clock to the event's end but not past the 3600 seconds of
        // RewardsFinalDelaySeconds, so the prizes are still being worked out. The weekly event is
        // current again, and a claim is refused with 403.
        Pass(backend, player, 1);
        var claim = new ClaimEventRewardRequest { EventId = own.Id };
        Assert.Equal((weekly, "compute"),
            (player.Ask(Routes.ListEvent, "").CurrentEvent.Id, player.Ask(Routes.ListEvent, "").LastEndedEvent.RewardsProcessingState));
        Assert.Equal(403, player.Refused(game => game.Ask(Routes.ClaimRewardAPI, claim)));
        // Nobody loses his prize by having looked too early.
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.UpdateEventRewardState, new ClaimEventRewardRequest { EventId = own.Id, Claim = 4 })));
        // The order settles the prizes without waiting out the delay. The player's 90 runs have to
        // put him first, since 77 coins belong to rank 1.
        Assert.True(backend.Order(Routes.GenerateEventRewards, new GenerateEventRewardsRequest { EventId = own.Id }).Success);
        for (var i = 0; i < 2; i++) Assert.Equal(77, player.Ask(Routes.ClaimRewardAPI, claim).Coin);
        // 500 coins plus a single 77, although the claim was answered twice.
        Assert.Equal(577, player.Profile.Currencies.Coins);
    }

    [Fact]
    public void TheOwnerTunesWhomPlayersMeet()
    {
        using var backend = new TestBackend();
        var (ann, bob) = (backend.NewPlayer(), backend.NewPlayer());
        var team = ann.Ask(Routes.GetRandomBot, new GetRandomBotRequest()).BotData.TeamBotData;
        // The meshes are emptied on purpose: the backend has to fill them in, and the check below
        // finds six on each member.
        foreach (var member in team.CharacterDataList) member.MeshData.Clear();
        backend.Order(Routes.SetDynamicBowlingBotData,
            new SetDynamicBowlingBotRequest { TrophyUpper = 50, BotData = new BotData { Username = "The Owners", TeamBotData = team } });
        backend.Order(Routes.SetDynamicScoreData, new SetDynamicScoreRequest { TrophyUpper = 50, Score = 31 });
        // Names Bob alone, by username. His 9 must win over the 31 set for the trophy range, while
        // Ann gets the 31.
        backend.Order(Routes.SetPersonalisedScoreData, new SetPersonalisedScoreRequest { Userid = bob.Profile.Username, Score = 9 });
        var (annMeets, bobMeets) = (ann.Ask(Routes.GetRandomBot, new GetRandomBotRequest()), bob.Ask(Routes.GetRandomBot, new GetRandomBotRequest()));
        Assert.Equal((31, "The Owners", false), (annMeets.Target, annMeets.BotData.Username, annMeets.IsPersonalisedBot));
        Assert.Equal((9, true), (bobMeets.Target, bobMeets.IsPersonalisedBot));
        Assert.All(annMeets.BotData.TeamBotData.CharacterDataList, static member => Assert.Equal(6, member.MeshData.Count));

        // Removes the bot set for the trophy range. Bob's personal score is kept apart from it and
        // must survive.
        backend.Order("DELETE", "/v1/bot/delete_bot_data", "?trophy_upper=50&");
        Assert.NotEqual("The Owners", ann.Ask(Routes.GetRandomBot, new GetRandomBotRequest()).BotData.Username);
        Assert.Equal(9, bob.Ask(Routes.GetRandomBot, new GetRandomBotRequest()).Target);
        // A team one member short is refused, so the order checks the size of the team.
        team.CharacterDataList.RemoveAt(0);
        Assert.Throws<RefusedException>(() => backend.Order(Routes.SetDynamicBowlingBotData,
            new SetDynamicBowlingBotRequest { BotData = new BotData { TeamBotData = team } }));
    }

    [Fact]
    public void LeaguesTablesMissionsAndSettingsChangeAtOnce()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        backend.Order(Routes.AddPlayerToSpecificLeague, new UserLeagueSpecificRequest { UserId = player.Id, LeagueTier = "District", Division = "4" });
        var league = player.Ask(Routes.ListLeague, new GetLeagueListRequest()).Details[0];
        // The player is placed before the limit changes, yet the table he then asks for must hold
        // 12 records. District comes back as tier 3.
        foreach (var tier in league.TierDivision) tier.Division.BucketLimit = 12;
        backend.Order(Routes.CreateLeague, league);
        var standing = player.Ask(Routes.ListUserLeagueRecords, new UserLeagueRecordsRequest());
        Assert.Equal((3, 4, 12), (standing.UserRecords[0].LeagueTier, standing.UserRecords[0].LeagueDivision, standing.Records.Count));

        backend.Order(Routes.CreateLeaderBoard, new Leaderboard { LeaderboardId = "club", Title = "CLUB", Duration = 86400,
            RankRewards = { ["1"] = new LeaderboardRewards { Rewards = { new GlobalRewardsType { Id = "coins", Type = "coins", Unit = 50 } } } } });
        // Increment adds to the score already there, so 10 and then 5 give 15, not 5.
        foreach (var score in new[] { 10f, 5f })
            backend.Order(Routes.AddLeaderboardRecord,
                new AddLeaderboardRecord { LeaderboardId = "club", UserName = player.Id, Score = score, UpdateType = UpdateType.Increment });
        Assert.Equal((15, 1), (player.Ask(Routes.GetLeaderboardUserRank, "club").Score, player.Ask(Routes.GetLeaderboardUserRank, "club").Rank));
        Assert.Equal("trophies", player.Ask(Routes.ListLeaderBoard, new GetLeaderboardListRequest()).Details[0].LeaderboardId);

        // Both are taken before the orders as a snapshot. Names and Version ask the backend afresh
        // on each call, so calling them again shows the change.
        var (missions, version) = (Names(), Version());
        backend.Order("GET", Routes.CreateMission.Path);
        Assert.Empty(missions.Intersect(Names()));
        backend.Order(Routes.UpdateGameConfig, new UpdateGameConfigRequest { RealPlayerAllowFromMatchNo = 9 });
        // Sets one field and leaves the other out. Both 9 and 7200 must be there afterwards, so an
        // update merges into the settings and doesn't replace them.
        backend.Order(Routes.UpdateGameConfig, new UpdateGameConfigRequest { DailyRewardTimer = 7200 });
        var config = player.Ask(Routes.GetConfig).Config;
        Assert.Equal((9, 7200), (config.RealPlayerAllowFromMatchNo, config.Custom["daily_rewards"].Values["global_timer"]));
        Assert.NotEqual(version, Version());

        // One day is the table's Duration of 86400 seconds, so it closes and the first place's 50
        // coins arrive as a letter.
        Pass(backend, player, 1);
        Assert.Contains(player.Ask(Routes.ListInboxMessages, 100, "0", 1, 0).Inbox, static letter => letter.Reward is [{ Unit: 50, Type: "coins" }]);

        string[] Names() => [.. player.Ask(Routes.ListLActivenessMissionRecords, 3, "1").Mission.Records.Select(static mission => mission.Id)];
        int Version() => player.Ask(Routes.GetStaticVersion2).Versions[21];
    }

    [Fact]
    public void APlaceWithAPrizeOfItsOwnWinsThatAndNotWhatItsNeighboursWin()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var league = player.Ask(Routes.ListLeague, new GetLeagueListRequest()).Details[0];
        foreach (var division in league.TierDivision.SelectMany(static tier => tier.LeagueRewards))
        {
            // Every place from 1 to 100 falls under the range worth 5 and also has an entry of its
            // own worth 9. Whatever place the player ends in, 9 proves that his own entry wins; 5
            // would mean the range won, and 14 that both were paid.
            division.RankRewards.Clear();
            division.RankRewards.Add("1_100", Coins(5));
            for (var rank = 1; rank <= 100; rank++) division.RankRewards.Add($"{rank}", Coins(9));
        }
        backend.Order(Routes.CreateLeague, league);
        player.Ask(Routes.JoinLeague, new JoinLeagueRequest());
        Pass(backend, player, 7);
        Assert.Equal(9, player.Ask(Routes.ClaimLeagueRewards).Coin);

        static LRankRewards Coins(int count) => new() { Rewards = { new LeagueRankReward { Id = "coins", Type = "coins", Unit = count } } };
    }

    [Fact]
    public void ATeamComesToAnotherDeviceByItsWordOnce()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var (old, word) = (player.Ask(Routes.GetInviteCode, new GetInviteCodeRequest()).InviteCode,
            player.Ask(Routes.GetInviteCode, new GetInviteCodeRequest { IsExternal = true }).InviteCode);
        // The order of the three tries matters. The earlier code fails, the later one works in
        // lower case, and that use spends it, so the same word in its own case then fails. The
        // index makes the device name, so only device 1 is bound.
        Assert.Equal([false, true, false], new[] { old, word.ToLowerInvariant(), word }.Select((code, i) => player.Ask(Routes.BindDeviceWithInviteCode,
            new BindDeviceWithInviteCodeRequest { DeviceId = $"device {i}", InviteCode = code }).Success!.Value));
        Assert.Equal(player.Id, backend.NewPlayer("device 1").Id);
        Assert.NotEqual(player.Id, backend.NewPlayer("device 2").Id);
        word = player.Ask(Routes.GetInviteCode, new GetInviteCodeRequest()).InviteCode;
        // Eleven minutes are enough for an unused code to lapse. The session isn't renewed here,
        // so it has to outlast the code for the refusal to come as an answer and not as an error.
        backend.Wait(TimeSpan.FromMinutes(11));
        Assert.False(player.Ask(Routes.BindDeviceWithInviteCode, new BindDeviceWithInviteCodeRequest { DeviceId = "late", InviteCode = word }).Success);
    }
}
