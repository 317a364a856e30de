/*
 * Checks what a player has besides his matches: friends and gifts, missions, the league, events,
 * letters, questions and ranking tables. Each test starts its own TestBackend and moves its clock
 * with Wait or by setting Time, so days pass at once. After a long jump the session is renewed
 * with SessionRefresh, or the player signs in again, before more is asked. Ask returns an answer,
 * while Refused takes a call that has to fail and gives its status code. The event tests share
 * EnterEvent, which needs a backend started with developer: true.
 */
using Api;

namespace Quorvale.Tests.Backend;

public sealed class SeasonTests
{
    [Fact]
    public void FriendsAreAskedForFoundAndGivenGifts()
    {
        using var backend = new TestBackend();
        var (one, two) = (backend.NewPlayer(), backend.NewPlayer());
        // One request seen from both ends: the asked player lists it under state 2, the asker
        // under state 1. Acceptance has no call of its own. When the asked player adds the asker
        // in turn, both stand under state 0.
        one.Ask(Routes.AddFriends, new AddFriendsRequest { Usernames = { two.Profile.Vid } });
        Assert.Equal(one.Id, Assert.Single(List(two, 2)).User.Id);
        Assert.Equal(two.Id, Assert.Single(List(one, 1)).User.Id);
        // Having asked is not enough: until the other has agreed, a gift is refused.
        Assert.Equal(403, one.Refused(game => game.Ask(Routes.SendGift, new SendGiftRequest { Id = two.Id, GId = "gift_coins" })));
        two.Ask(Routes.AddFriends, new AddFriendsRequest { Ids = { one.Id } });
        Assert.Single(List(one, 0));

        one.Ask(Routes.SendGift, new SendGiftRequest { Id = two.Id, GId = "gift_coins" });
        // The first gift still waits and the clock has not moved, so a second one from the same
        // friend is a conflict.
        Assert.Equal(409, one.Refused(game => game.Ask(Routes.SendGift, new SendGiftRequest { Id = two.Id, GId = "gift_coins" })));
        Assert.Single(two.Ask(Routes.GetGifts).GetGiftsReceived);
        var accept = new AcceptRequest { IsAccepted = 1, Id = one.Id, GId = "gift_coins" };
        two.Ask(Routes.AcceptGift, accept);
        // Accepting takes the gift away, so the same request finds nothing the second time and
        // cannot pay twice.
        Assert.Equal(404, two.Refused(game => game.Ask(Routes.AcceptGift, accept)));
        Assert.Equal(550, two.Profile.Currencies.Coins);

        // IsAccepted is left at 0 in the answer to this gift, which turns it down: it leaves the
        // list, but the coins stay at 500. The accepted one above brought 50, from 500 to 550.
        two.Ask(Routes.SendGift, new SendGiftRequest { Id = one.Id, GId = "gift_coins" });
        one.Ask(Routes.AcceptGift, new AcceptRequest { Id = two.Id, GId = "gift_coins" });
        Assert.Empty(one.Ask(Routes.GetGifts).GetGiftsReceived);
        Assert.Equal(500, one.Profile.Currencies.Coins);

        // One side is enough to end a friendship; the list of the other is empty too.
        two.Ask(Routes.DeleteFriends, new[] { one.Id }, null);
        Assert.Empty(List(one, 0));

        static IList<Friend> List(TestPlayer player, int state) => player.Ask(Routes.ListFriends, 100, state, "1").Friends;
    }

    /// <summary>He had asked one of them before the others came.</summary>
    [Fact]
    public void WhoeverHasAsManyFriendsAsHeSeesGetsNoMoreAlsoWhenSomebodyAcceptsLate()
    {
        const int most = 100;
        using var backend = new TestBackend();
        TestPlayer liked = backend.NewPlayer(), late = backend.NewPlayer();
        var others = Enumerable.Range(0, most).Select(_ => backend.NewPlayer()).ToArray();
        // This request must come before the others are accepted, while there is still room. Then
        // exactly a hundred are taken in one call, which fills the list and leaves late's answer
        // open.
        Ask(liked, late);
        foreach (var other in others) Ask(other, liked);
        liked.Ask(Routes.AddFriends, new AddFriendsRequest { Ids = { others.Select(static other => other.Id) } });
        // Once more is no new request, and needs no place.
        Ask(liked, late);
        var accept = new AddFriendsRequest { Ids = { liked.Id } };
        // The limit is checked again on acceptance, and against the list of the one who asked:
        // late has no friends yet, but liked has a hundred.
        Assert.Equal(409, late.Refused(game => game.Ask(Routes.AddFriends, accept)));
        liked.Ask(Routes.DeleteFriends, new[] { others[0].Id }, null);
        late.Ask(Routes.AddFriends, accept);
        // One left and one came, so the list is full again. Both sides are sorted because only who
        // is in it matters, not the order.
        Assert.Equal(others[1..].Append(late).Select(static other => other.Id).Order(),
            liked.Ask(Routes.ListFriends, most, 0, "1").Friends.Select(static friend => friend.User.Id).Order());

        static void Ask(TestPlayer one, TestPlayer other) => one.Ask(Routes.AddFriends, new AddFriendsRequest { Usernames = { other.Profile.Vid } });
    }

    [Fact]
    public void AMissionIsDoneReportedAndPaidOnce()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var mission = player.Ask(Routes.ListLActivenessMissionRecords, 3, "1").Mission.Records[0];
        var claim = new ClaimActivenessRewardRequest { MissionId = mission.Id, MilestoneId = "1", ClaimRewardType = 1, Day = 1 };
        // Nothing has been reported yet, so the mission is not done and the claim is forbidden.
        // After payment the same claim is a conflict instead.
        Assert.Equal(403, player.Refused(game => game.Ask(Routes.ClaimActivenessRewards, claim)));
        var everything = new MissionAccomplishment();
        // Goes through the message's own description and sets each int field to 1000, so the test
        // need not know what the mission counts. The type check passes over texts, lists and other
        // messages, which would not take an int.
        foreach (var field in MissionAccomplishment.Descriptor.Fields.InDeclarationOrder())
            if (field.Accessor.GetValue(everything) is int) field.Accessor.SetValue(everything, 1000);
        player.Ask(Routes.MissionUpdate, new MissionAccomplishments { Accomplishments = { everything } });
        // The progress kept has to be exactly the mission's own X, however much more was reported.
        Assert.Equal(mission.MissionMetadata.X, player.Ask(Routes.ListLActivenessMissionRecords, 3, "1").UserRecords.MissionData[mission.Id].Metadata.X);
        Assert.Equal(10, player.Ask(Routes.ClaimActivenessRewards, claim).MissionPoints);
        Assert.Equal(409, player.Refused(game => game.Ask(Routes.ClaimActivenessRewards, claim)));
    }

    [Fact]
    public void WhoeverHasDoneHisMissionsFindsOthersUntilTheDayKnowsNoMore()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var everything = new MissionAccomplishment();
        foreach (var field in MissionAccomplishment.Descriptor.Fields.InDeclarationOrder())
            if (field.Accessor.GetValue(everything) is int) field.Accessor.SetValue(everything, 1000);
        HashSet<string> done = [];
        var points = new List<int>();
        // Each round plays, reports plenty of everything and claims whatever is new. Five rounds
        // are more than the day has missions for, so the last ones also show that the supply ends.
        for (var match = 0; match < 5; match++)
        {
            player.Play(new BotMatchEndRequest { IsUserWin = false, UserRuns = 5, OpponentRuns = 10, TourId = "tour_1", ProcessId = $"{match}" });
            player.Ask(Routes.MissionUpdate, new MissionAccomplishments { Accomplishments = { everything } });
            // The list may still hold missions claimed in an earlier round. Add tells them apart:
            // a new one is claimed and its points noted, a known one must be refused.
            foreach (var mission in player.Ask(Routes.ListLActivenessMissionRecords, 3, "1").Mission.Records)
                if (done.Add(mission.Id))
                    points.Add(player.Ask(Routes.ClaimActivenessRewards,
                        new ClaimActivenessRewardRequest { MissionId = mission.Id, ClaimRewardType = 1 }).MissionPoints);
                else
                    Assert.Equal(409, player.Refused(game =>
                        game.Ask(Routes.ClaimActivenessRewards, new ClaimActivenessRewardRequest { MissionId = mission.Id, ClaimRewardType = 1 })));
        }
        // Counts different missions over all rounds, so one listed again does not add to the
        // twelve.
        Assert.Equal(12, done.Count);
        // The first three bring the most.
        Assert.True(points[2] > points[5] - points[2]);
        // Progress belongs to its day: on the next one no record of the old missions is left.
        backend.Wait(TimeSpan.FromDays(1));
        player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
        Assert.Equal(0, player.Ask(Routes.ListLActivenessMissionRecords, 3, "1").UserRecords.MissionData.Count);
    }

    /// <summary>The table may have changed since, or its order.</summary>
    [Fact]
    public void WhatIsBegunStaysAmongTheMissionsOfTheDayUntilItIsClaimed()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var all = backend.Server.Data.Missions.Missions;
        // Asked before the state is written, to learn which missions the day would offer by
        // itself. The three others are then chosen from the end of the table, outside that list.
        var today = Ids();
        var others = all.Where(mission => !today.Contains(mission.Id)).TakeLast(3).ToArray();
        backend.Server.Do(player.Id, call =>
        {
            var rules = call.Data.Missions;
            // Day and cycle are numbers of whole periods: with a period of 100 seconds, second 250
            // would lie in number 2. They are reckoned from the same rules and the same clock as
            // the call, so that the state belongs to the present day.
            var state = new AMUserRecord { Day = (int)(call.Now / rules.MissionSeconds), UserRewardsCycle = (int)(call.Now / rules.TrackSeconds) };
            // Progress equal to the target and no claim noted: these three are done, but not paid.
            foreach (var mission in others) state.MissionData[mission.Id] = new Api.MissionData { Metadata = new MissionMetadata { X = mission.Target } };
            // The counterpart: a mission of today that is already claimed, and so has no right to
            // stay in the list.
            state.MissionData[today[0]] = new Api.MissionData { Metadata = new MissionMetadata { X = 1 }, RewardsClaim = 1 };
            call.Store.Put(call.PlayerId, "missions", "state", state);
            // The list made by the first Ids() has to go as well, so that the next request makes
            // one from the state just written.
            call.Store.Drop(call.PlayerId, "missions", "today");
            return true;
        });
        foreach (var mission in others)
        {
            // Checked before each claim, so a mission claimed in an earlier pass is still expected
            // here. The three stay together until the last of them is paid; only then are they
            // replaced.
            Assert.Equal(others.Select(static mission => mission.Id).Order(), Ids().Order());
            player.Ask(Routes.ClaimActivenessRewards, new ClaimActivenessRewardRequest { MissionId = mission.Id, ClaimRewardType = 1 });
        }
        Assert.Empty(others.Select(static mission => mission.Id).Append(today[0]).Intersect(Ids()));

        string[] Ids() => [.. player.Ask(Routes.ListLActivenessMissionRecords, 3, "1").Mission.Records.Select(static mission => mission.Id)];
    }

    [Fact]
    public void AWeekInTheLeagueEndsWithAPlaceAndAPrize()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        player.Ask(Routes.JoinLeague, new JoinLeagueRequest { UserId = player.Id });
        // Forty wins are meant to put him well ahead of the other 49 in his table.
        for (var match = 0; match < 40; match++)
            player.Play(new BotMatchEndRequest { IsUserWin = true, UserRuns = 20, OpponentRuns = 10, TourId = "tour_1", ProcessId = $"{match}" });
        var standing = player.Ask(Routes.ListUserLeagueRecords, new UserLeagueRecordsRequest { UserId = player.Id });
        Assert.Equal(50, standing.Records.Count);
        Assert.Equal((1L, 1, 1), (standing.UserRecords[0].Rank, standing.UserRecords[0].LeagueTier, standing.UserRecords[0].LeagueDivision));

        // A full week later the old table is closed, and the records asked for are those of the
        // new one.
        backend.Wait(TimeSpan.FromDays(7));
        player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
        var next = player.Ask(Routes.ListUserLeagueRecords, new UserLeagueRecordsRequest { UserId = player.Id }).UserRecords[0];
        // The first one climbs three divisions, here from the lowest into the next league.
        Assert.Equal((2, 1), (next.LeagueTier, next.LeagueDivision));
        Assert.False(player.Ask(Routes.ListLastUserLeagueRecords, new UserLeagueRecordsRequest { UserId = player.Id }).IsLastRewardClaimed);
        // The balance is read before both claims. The second claim answers with an equal prize,
        // yet the gems may grow only once, by the prize itself and by what its chests hold.
        var before = player.Profile.Currencies.Gems;
        var prize = player.Ask(Routes.ClaimLeagueRewards);
        Assert.Equal(prize, player.Ask(Routes.ClaimLeagueRewards));
        Assert.Equal(before + prize.Gems + prize.ChestKits.Sum(kit => kit.Gems), player.Profile.Currencies.Gems);
        Assert.True(player.Ask(Routes.ListLastUserLeagueRecords, new UserLeagueRecordsRequest { UserId = player.Id }).IsLastRewardClaimed);
    }

    [Fact]
    public void AnEventIsEnteredPlayedAndPrized()
    {
        using var backend = new TestBackend(developer: true);
        var player = backend.NewPlayer();
        // Gives him the trophies he needs to enter without playing for them.
        player.Ask(Routes.UpdateCheat, new UpdateCheatRequest { Trophy = 300 });
        var running = player.Ask(Routes.ListEvent, "").CurrentEvent;
        // Before he enters there is no entry to show, hence not found rather than forbidden.
        Assert.Equal(404, player.Refused(game => game.Ask(Routes.PlayerEventEntry, player.Id, running.Id)));
        player.Ask(Routes.EnterEvent, new EnterEventRequest { EventId = running.Id, EntryType = 1 });
        // Paying for entry does not begin a match. GetEventTeamBot has to be asked for that match
        // number first, as the loop below does.
        Assert.Equal(409, player.Refused(game => Play(game, 1)));
        for (var match = 1; match <= 3; match++)
        {
            player.Ask(Routes.GetEventTeamBot, 1, match);
            Play(player, match);
        }
        // Asking for the opponent of match 1 again does not open it a second time: the 99 runs are
        // refused and the 90 stand.
        player.Ask(Routes.GetEventTeamBot, 1, 1);
        Assert.Equal(409, player.Refused(game =>
            game.Ask(Routes.PlayMatch, new PlayMatchRequest { EventId = running.Id, Match = new MatchResult { MatchNumber = 1, Runs = 99 } })));
        Assert.Equal(1, player.Ask(Routes.EventLeaderBoard, player.Id, running.Id).UserRecords[0].Rank);
        var claim = new ClaimEventRewardRequest { EventId = running.Id, TourId = "2" };
        // The prize cannot be had while the event still runs, although he leads the table.
        Assert.Equal(403, player.Refused(game => game.Ask(Routes.ClaimRewardAPI, claim)));

        // The clock is set from the event's own end, so the test does not depend on how long an
        // event lasts.
        backend.Time = DateTimeOffset.FromUnixTimeMilliseconds(running.EndTime).AddHours(1);
        player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
        Assert.Equal(running.Id, player.Ask(Routes.ListEvent, "").LastEndedEvent.Id);
        // The value 2 is what an entry shows when the event is over and its prize has not been
        // taken.
        Assert.Equal(2, player.Ask(Routes.PlayerEventEntry, player.Id, running.Id).RewardsClaim);

        // Who has paid for more matches cannot play them when the table is known.
        var late = backend.NewPlayer();
        Assert.Equal(403, late.Refused(game => game.Ask(Routes.EnterEvent, new EnterEventRequest { EventId = running.Id, EntryType = 1 })));
        var prize = player.Ask(Routes.ClaimRewardAPI, claim);
        Assert.Equal(3000, prize.Coin);
        // A repeated claim is answered with the same prize and not refused, so a game that missed
        // the first answer can ask again.
        Assert.Equal(prize, player.Ask(Routes.ClaimRewardAPI, claim));

        void Play(TestPlayer game, int match) =>
            game.Ask(Routes.PlayMatch, new PlayMatchRequest { EventId = running.Id, Match = new MatchResult { MatchNumber = match, Runs = 90 } });
    }

    [Fact]
    public void NobodyLosesRunsWhileAnEventGoesOn()
    {
        using var backend = new TestBackend(developer: true);
        var (player, running) = EnterEvent(backend);
        var (begin, end) = (DateTimeOffset.FromUnixTimeMilliseconds(running.StartTime), DateTimeOffset.FromUnixTimeMilliseconds(running.EndTime));
        Dictionary<string, MatchResult[]> before = [];
        for (var step = 1; step <= 12; step++)
        {
            // Divided by 12.0, since whole numbers would give 0 for each step but the last. Step 6
            // stands in the middle of the event and step 12 exactly at its end.
            backend.Time = begin + (end - begin) * (step / 12.0);
            player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
            var now = player.Ask(Routes.EventLeaderBoard, player.Id, running.Id).Records.ToDictionary(static row => row.Username,
                static row => row.MatchResult.ToArray());
            // On the first pass nothing is remembered and the check holds by itself. Later each
            // name seen before must still be there, or the lookup throws, and its results must
            // begin with those it had. New ones may only be added at the end.
            Assert.All(before, row => Assert.Equal(row.Value, now[row.Key].Take(row.Value.Length)));
            before = now;
        }
    }

    [Fact]
    public void AnEventLendsTwoLegendsAndEachIsPaidOnce()
    {
        using var backend = new TestBackend(developer: true);
        // A thousand gems, so that it is the limit of two legends that stops the third purchase
        // and the costs can be read from what is left.
        var (player, running) = EnterEvent(backend, gems: 1000);
        var pool = running.CharactersPool[0].Characters;
        // Buying the first legend twice succeeds both times but is paid once. The third one is
        // refused by Success being false, not by a status code, which is why Ask is used here and
        // not Refused.
        Assert.True(Buy(0) && Buy(0) && Buy(1));
        Assert.False(Buy(2));
        Assert.Equal(1000 - pool[0].Cost - pool[1].Cost, player.Ask(Routes.GetPlayerDetails).User.Currencies.Gems);

        bool Buy(int legend) => player.Ask(Routes.PurchaseCharacter,
            new PurchaseCharacterRequest { EventId = running.Id, TourId = "1", CharacterId = pool[legend].CharacterId }).Success;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoComesLateForAnEventPrizeGetsItOnce(bool readsMailFirst)
    {
        using var backend = new TestBackend(developer: true);
        var (player, running) = EnterEvent(backend);
        for (var match = 1; match <= 3; match++)
        {
            player.Ask(Routes.GetEventTeamBot, 1, match);
            player.Ask(Routes.PlayMatch, new PlayMatchRequest { EventId = running.Id, Match = new MatchResult { MatchNumber = match, Runs = 90 } });
        }

        // An hour after the time for claiming has run out, not merely after the end of the event.
        backend.Time = DateTimeOffset.FromUnixTimeMilliseconds(running.RewardClaimExpireTime).AddHours(1);
        player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
        var claim = new ClaimEventRewardRequest { EventId = running.Id, TourId = "2" };
        // HasLetter does more than look: reading the inbox is what turns the late prize into a
        // letter, and from then on the direct claim is forbidden. Without reading first, the
        // direct claim still pays the 3000.
        if (readsMailFirst) Assert.True(HasLetter());
        if (readsMailFirst) Assert.Equal(403, player.Refused(game => game.Ask(Routes.ClaimRewardAPI, claim)));
        else Assert.Equal(3000, player.Ask(Routes.ClaimRewardAPI, claim).Coin);
        // The prize goes one way only: a letter if the mail was read first, none if the prize was
        // claimed directly, even though the mail is read now.
        Assert.Equal(readsMailFirst, HasLetter());

        // Goes through kinds 0 to 3, so the check does not depend on the kind under which the
        // letter is filed.
        bool HasLetter() => Enumerable.Range(0, 4).SelectMany(kind => player.Ask(Routes.ListInboxMessages, 100, "0", kind, 0).Inbox)
            .Any(static letter => letter.Title.EndsWith("IS OVER", StringComparison.Ordinal));
    }

    [Fact]
    public void AnEventMatchCountsOnlyWhileItsEventRuns()
    {
        using var backend = new TestBackend(developer: true);
        var (player, running) = EnterEvent(backend);
        var result = new PlayMatchRequest { EventId = running.Id, Match = new MatchResult { MatchNumber = 1, Runs = 40 } };

        // Match 1 is begun two minutes before the end and reported two minutes after it, and it
        // counts. Match 2 is begun after the end: its opponent is still handed out, but the result
        // is refused. So the beginning decides, not the report.
        backend.Time = DateTimeOffset.FromUnixTimeMilliseconds(running.EndTime).AddMinutes(-2);
        Renew();
        player.Ask(Routes.GetEventTeamBot, 1, 1);
        backend.Wait(TimeSpan.FromMinutes(4));
        player.Ask(Routes.PlayMatch, result);
        player.Ask(Routes.GetEventTeamBot, 1, 2);
        result.Match.MatchNumber = 2;
        Assert.Equal(403, player.Refused(game => game.Ask(Routes.PlayMatch, result)));

        void Renew() => player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
    }

    [Fact]
    public void WhoAnswersTheQuestionsMayOpenTheirLetter()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        for (var match = 0; match < 5; match++)
            player.Play(new BotMatchEndRequest { IsUserWin = true, UserRuns = 20, OpponentRuns = 10, TourId = "tour_1", ProcessId = $"{match}" });
        // Five matches bring exactly one letter of kind 3, and its reward is locked until the
        // questions are answered.
        var letter = Assert.Single(player.Ask(Routes.ListInboxMessages, 100, "0", 3, 0).Inbox);
        var claim = new ClaimInboxRewardsRequest { Ids = { letter.MsgId } };
        Assert.Equal(403, player.Refused(game => game.Ask(Routes.ClaimInboxRewards, claim)));

        var address = player.Ask(Routes.GetSurveyDetails, "desktop").Details[0].Body.SUrl;
        // Only the part from the question mark on is kept, since Surveys.Show is called directly
        // and not over the web. It holds what tells the backend who is answering.
        var query = address[address.IndexOf('?')..];
        Assert.Contains("<form", Quorvale.Backend.Surveys.Show(backend.Server, query, null));
        // One answer of five is not enough, so the form is shown again.
        Assert.Contains("<form", Quorvale.Backend.Surveys.Show(backend.Server, query, "q0=1"));
        // Nobody answers for somebody else.
        Assert.DoesNotContain("<form", Quorvale.Backend.Surveys.Show(backend.Server, $"?uid={player.Id}&key=x", "q0=1&q1=0&q2=0&q3=0&q4=0"));
        // Neither the incomplete answers nor those sent with another key may have left a trace on
        // the player.
        Assert.Empty(player.Profile.GSurvey);
        Quorvale.Backend.Surveys.Show(backend.Server, query, "q0=1&q1=0&q2=0&q3=0&q4=0");
        Assert.Equal(20, player.Ask(Routes.ClaimInboxRewards, claim).Gems);

        var other = backend.NewPlayer();
        // The first request has two answers where five are needed, the second has five but the
        // last is no choice on offer. Both are refused as malformed, and nothing of them is kept.
        Assert.Equal([400, 400], new[] { new SurveyAnswersRequest { Chosen = { 0, 0 } },
            new SurveyAnswersRequest { Chosen = { 0, 0, 0, 0, 9 } } }.Select(wrong => other.Refused(game => game.Ask(Routes.AnswerSurvey, wrong))));
        Assert.Empty(other.Profile.GSurvey);
        other.Ask(Routes.AnswerSurvey, new SurveyAnswersRequest { Chosen = { 0, 1, 2, 0, 0 } });
        Assert.NotEmpty(other.Profile.GSurvey);
        // The answers sent from the page and from within the game are to be found in the figures.
        Assert.Contains("Asked: What do you like most?", backend.Server.ShowFigures());
    }

    [Fact]
    public void AGiftThatIsGoneDoesNotHoldUpTheOthers()
    {
        using var backend = new TestBackend();
        var (one, two, three) = (backend.NewPlayer(), backend.NewPlayer(), backend.NewPlayer());
        foreach (var friend in new[] { two, three })
        {
            friend.Ask(Routes.AddFriends, new AddFriendsRequest { Usernames = { one.Profile.Vid } });
            one.Ask(Routes.AddFriends, new AddFriendsRequest { Ids = { friend.Id } });
            friend.Ask(Routes.SendGift, new SendGiftRequest { Id = one.Id, GId = "gift_coins" });
        }
        // The friendship ends after the gift was sent. That gift stays and is paid all the same;
        // the one from "nobody" is the one that does not exist.
        two.Ask(Routes.DeleteFriends, new[] { one.Id }, null);
        var all = new AcceptAndReturnRequest
        {
            AcceptAndReturn = { new[] { "nobody", two.Id, three.Id }.Select(id => new AcceptRequest { Id = id, GId = "gift_coins", IsAccepted = 1 }) },
        };
        one.Ask(Routes.AcceptAndReturnGift, all);
        // 500 to begin with and 50 each from two and three. The missing first gift is passed over
        // and does not stop the rest.
        Assert.Equal(600, one.Profile.Currencies.Coins);
        // Accepting this way also sends a gift back, so three finds one from him.
        Assert.Single(three.Ask(Routes.GetGifts).GetGiftsReceived);
        // Passing over is allowed only while something in the list can be taken. Now nothing is
        // left, so the whole request is not found.
        Assert.Equal(404, one.Refused(game => game.Ask(Routes.AcceptAndReturnGift, all)));
    }

    [Fact]
    public void NobodyLivesOnTheGiftsOfAHundredFriends()
    {
        // There is one friend more than the limit, so the last one is refused because of the
        // others and not because of anything he did.
        const int most = 20;
        using var backend = new TestBackend();
        var rich = backend.NewPlayer();
        var friends = Enumerable.Range(0, most + 1).Select(_ => backend.NewPlayer()).ToArray();
        foreach (var friend in friends) friend.Ask(Routes.AddFriends, new AddFriendsRequest { Usernames = { rich.Profile.Vid } });
        rich.Ask(Routes.AddFriends, new AddFriendsRequest { Ids = { friends.Select(static friend => friend.Id) } });
        var gift = new SendGiftRequest { Id = rich.Id, GId = "gift_coins" };
        foreach (var friend in friends[..most]) friend.Ask(Routes.SendGift, gift);
        // Taken or not, they have come today.
        rich.Ask(Routes.AcceptGift, new AcceptRequest { IsAccepted = 1, Id = friends[0].Id, GId = "gift_coins" });
        Assert.Equal(most - 1, rich.Ask(Routes.GetGifts).GetGiftsReceived.Count);
        // Only 19 gifts lie there after one was taken, yet the next is refused: the limit counts
        // what has come in the day, not what is waiting.
        Assert.Equal(409, friends[most].Refused(game => game.Ask(Routes.SendGift, gift)));
        // A new day opens the limit again. Both players who still ask for something get a new
        // session first.
        backend.Wait(TimeSpan.FromDays(1));
        foreach (var player in new[] { friends[most], rich })
            player.Session = player.Ask(Routes.SessionRefresh, new SessionRefreshRequest { Token = player.Session.RefreshToken });
        friends[most].Ask(Routes.SendGift, gift);
        // Exactly one: the 19 that were not taken yesterday are no longer listed.
        Assert.Single(rich.Ask(Routes.GetGifts).GetGiftsReceived);
    }

    [Fact]
    public void Among_equals_each_finds_himself_at_his_own_place()
    {
        using var backend = new TestBackend();
        TestPlayer[] players = [backend.NewPlayer(), backend.NewPlayer(), backend.NewPlayer()];
        var table = players[0].Ask(Routes.ListLeaderBoard, new GetLeaderboardListRequest { Limit = 100 }).Details[0].LeaderboardId;
        // None of the three has played, so they are equal in score. Single throws if two rows
        // share a rank, so each needs a place of his own, and the rank he is told must be that of
        // his own row.
        foreach (var player in players)
        {
            var told = player.Ask(Routes.ListLeaderboardRecords, table, null, 100, null, null, "GLOBAL_LB");
            Assert.Equal(player.Id, told.Records.Single(row => row.Rank == told.UserRecords[0].Rank).UserId);
        }
    }

    /// <summary>A machine shows the time of another zone until somebody sets it right, or was a month ahead.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(40)]
    public void What_was_done_before_the_clock_was_set_back_stays_done_and_keeps_nothing_from_coming(int days)
    {
        using var backend = new TestBackend();
        var friend = backend.NewPlayer();
        var player = Ahead(0);
        // Gifts need a friendship, so it is made before the clock is moved.
        player.Ask(Routes.AddFriends, new AddFriendsRequest { Usernames = { friend.Profile.Vid } });
        friend.Ask(Routes.AddFriends, new AddFriendsRequest { Ids = { player.Id } });

        player = Ahead(days);
        var everything = new MissionAccomplishment();
        foreach (var field in MissionAccomplishment.Descriptor.Fields.InDeclarationOrder())
            if (field.Accessor.GetValue(everything) is int) field.Accessor.SetValue(everything, 1000);
        Lose(runs: 1);
        player.Ask(Routes.MissionUpdate, new MissionAccomplishments { Accomplishments = { everything } });
        // Kept to compare with later, and Claim takes its missions from here, so this must come
        // before the first Claim.
        var missions = Missions();
        Claim(0);
        player.Ask(Routes.SendGift, new SendGiftRequest { Id = friend.Id, GId = "gift_coins" });
        // Buys whatever is open on the wrong clock, so that purchases dated in the future exist
        // once the clock is set back.
        foreach (var offer in Offers())
            player.Ask(Routes.PurchaseMarketItems, new MarketPurchaseItemRequest { PurchaseType = 2, TransId = "a number", Packs = { new Packs { Id = offer } } });

        player = Ahead(-days);
        Assert.Equal(missions, Missions());
        // 20 is a running total: 10 from the mission claimed on the wrong clock and 10 from this
        // one. The earlier claim has not been forgotten.
        Assert.Equal(20, Claim(1));
        Lose(runs: 2);
        // The match lost second comes first, although the clock stood earlier when it was played.
        // History goes by the order of playing.
        Assert.Equal([2, 1], player.Ask(Routes.GetMatchHistory, player.Id, 10, "0", 0).MatchHistory.Select(static match => match.Runs));
        // Three days on. With 40 days the earlier gift and purchases still lie 37 days ahead, with
        // one day they are two days old. In neither case may they block a new gift or the week's
        // offer.
        player = Ahead(3);
        player.Ask(Routes.SendGift, new SendGiftRequest { Id = friend.Id, GId = "gift_coins" });
        Assert.Contains("week_offer", Offers());

        // The answer can also hold offers that begin later; only those already open on the
        // backend's clock are kept.
        string[] Offers() => [.. player.Ask(Routes.GetOffers, "v1", "tour_0").OfferList
            .Where(offer => offer.StartTime <= backend.Time.ToUnixTimeSeconds()).Select(static offer => offer.Id)];

        // Moves the clock, backwards for negative days, and signs in again under the same machine
        // name. That brings back the same player with a session that fits the new time.
        TestPlayer Ahead(int days)
        {
            backend.Wait(TimeSpan.FromDays(days));
            return backend.NewPlayer("his machine");
        }

        string[] Missions() => [.. player.Ask(Routes.ListLActivenessMissionRecords, 3, "1").Mission.Records.Select(static mission => mission.Id)];

        int Claim(int which) => player.Ask(Routes.ClaimActivenessRewards,
            new ClaimActivenessRewardRequest { MissionId = missions[which], ClaimRewardType = 1 }).MissionPoints;

        void Lose(int runs) =>
            player.Play(new BotMatchEndRequest { UserRuns = runs, OpponentRuns = 10, TourId = "tour_1", ProcessId = $"{runs}" });
    }

    /// <summary>What a game asks for between start and lobby must not fail, or it gives up the rest.</summary>
    [Fact]
    public void TheLobbyFindsAnAnswerToAllItsQuestions()
    {
        // Most of these answers are not looked into: Ask coming back at all is the test.
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        for (var kind = 0; kind < 4; kind++) player.Ask(Routes.ListInboxMessages, 100, "0", kind, 0);
        var table = player.Ask(Routes.ListLeaderBoard, new GetLeaderboardListRequest { Limit = 100 }).Details[0].LeaderboardId;
        // The table is full although only one player has been made here.
        Assert.Equal(100, player.Ask(Routes.ListLeaderboardRecords, table, null, 100, null, null, "GLOBAL_LB").Records.Count);
        player.Ask(Routes.GetLeaderboardUserRank, table);
        player.Ask(Routes.InGameSuggestFriends, 10, 0, "0");
        player.Ask(Routes.ListLActivenessMissionMilestoneRecords, 100, "1");
        player.Ask(Routes.GetSurveyDetails, "android");
        player.Ask(Routes.ListLMarketActiveStoreRecords);
        player.Ask(Routes.ListMarketSlotRecords, 1000, "0", "main_store", 0, -1, true, "tour_1");
        player.Ask(Routes.GetOffers, "v1", "tour_0");
        player.Ask(Routes.GetMatchHistory, player.Id, 10, "0", 2);
        player.Ask(Routes.GetSkillScore, new GetSkillScoreRequest { TourId = "tour_1" });
    }

    [Fact]
    public void TablesGrowByMatchesAndNotByWhatAGameSays()
    {
        using var backend = new TestBackend();
        var (player, other) = (backend.NewPlayer(), backend.NewPlayer());
        // A score far above what he has earned is answered without success and leaves his score at
        // 0.
        Assert.False(Counts(100_000));
        Assert.Equal(0, player.Ask(Routes.GetLeagueUserRank).Score);
        player.Play(new BotMatchEndRequest { IsUserWin = true, UserRuns = 20, OpponentRuns = 10, TourId = "tour_1",
            ProcessId = "a match", Stadium = "Outdoor_Mumbai" });
        var score = player.Ask(Routes.GetLeagueUserRank).Score;
        // The score is whatever the match was worth, and the game may name it but not exceed it:
        // with 30 earned, 30 would pass and 31 would not.
        Assert.Equal((true, true, false), (score > 0, Counts((int)score), Counts((int)score + 1)));
        Assert.Equal(403, other.Refused(game => game.Ask(Routes.UpdateUserLeagueScore, new UserLeagueScoreRequest { UserId = player.Id, Score = 1 })));

        var board = player.Ask(Routes.ListSeason, new GetLeaderboardListRequest()).Details[0].LeaderboardId;
        // A limit of one gives just the first row, whose owner is used below. With nobody above
        // him, six rows still come.
        var first = player.Ask(Routes.ListSeasonRecords, board, null, 1, null, null, null).Records[0];
        var around = player.Ask(Routes.ListSeasonRecordsAroundOwner, board, first.UserId);
        Assert.Equal((6, first.UserId), (around.Records.Count, around.UserRecords[0].UserId));
        Assert.Equal(player.Id, player.Ask(Routes.GetSeasonUserRank, board).UserId);

        // After a single match the first tour is open to him and the fifth is not; that too is
        // told by Success, not by a refusal.
        Assert.Equal((true, false), (player.Ask(Routes.UpdateTourProfile, new UpdateTourProfileRequest { TourId = "tour_1" }).Success,
            player.Ask(Routes.UpdateTourProfile, new UpdateTourProfileRequest { TourId = "tour_5" }).Success));

        // Compared with true because Success may be missing, and a missing one counts as no.
        bool Counts(int score) => player.Ask(Routes.UpdateUserLeagueScore, new UserLeagueScoreRequest { UserId = player.Id, Score = score }).Success == true;
    }

    /// <summary>Somebody who may play in the event that goes on.</summary>
    private static (TestPlayer Player, EventInfo Running) EnterEvent(TestBackend backend, int gems = 0)
    {
        // The trophies have to be there before he enters, and he must enter before any match of
        // the event. The event is returned as it was listed, so callers can set the clock by its
        // times.
        var player = backend.NewPlayer();
        player.Ask(Routes.UpdateCheat, new UpdateCheatRequest { Trophy = 300, Gems = gems });
        var running = player.Ask(Routes.ListEvent, "").CurrentEvent;
        player.Ask(Routes.EnterEvent, new EnterEventRequest { EventId = running.Id, EntryType = 1 });
        return (player, running);
    }
}
