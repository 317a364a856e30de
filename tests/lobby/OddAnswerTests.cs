/*
 * Runs the game against the real backend while chosen replies are altered on their way, and checks
 * that the player still reaches what he wants. A test names a route and an edit with Change, which
 * puts a hook in front of Network.Instead; Changed then asks the backend, edits the parsed reply
 * and hands it on as JSON. Calls to Change come before ComeIntoLobby, so that what the game
 * fetches on its way in is altered already. After that the test walks through windows and judges
 * by words on the screen, by session data or by Complaints.
 */
using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>An answer lacks something that it holds otherwise, or holds it twice: the player gets all the rest.</summary>
public sealed class OddAnswerTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of this class for each case, so no hook, account or
    /// complaint passes from one case to the next.
    /// </summary>
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    /// <summary>
    /// The three intervals fail in different ways: nothing to read, words in place of a number, and
    /// a number that has the right form but is far beyond the 2,147,483,647 that an int can hold.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("a week")]
    [InlineData("99999999999w")]
    public void A_league_without_an_end_still_has_its_table(string interval)
    {
        Change<GetLeagueListReply>(Routes.ListLeague.Path, reply =>
        {
            foreach (var league in reply.Details)
            {
                league.AdvancementInterval = interval;
                // Null takes the thresholds away altogether, which is not the same as a threshold
                // of 0.
                foreach (var tier in league.TierDivision) (tier.PromotionThreshold, tier.DemotionThreshold) = (null, null);
            }
        });
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        player.ReadNews();
        // Complaints from the way into the lobby are dropped here, so that the check at the end
        // speaks for the league window alone.
        player.Complaints.Clear();
        Doors.Open(UIController.UIWindowName.LeagueRankingControllerWindow);
        player.See(UserSession.Instance.Username, 10);
        player.Network.Advance(3);
        // Other warnings are let through; what fails the test is a logged text that speaks of an
        // exception.
        Assert.DoesNotContain(player.Complaints, static each => each.Contains("Exception"));
    }

    [Fact]
    public void An_event_with_two_prizes_for_a_place_still_has_its_table()
    {
        Change<GetCurrentAndLastEndedEventsResponse>(Routes.ListEvent.Path, static reply =>
        {
            // The first prize of a place is cloned and added again, so a place with one prize now
            // has two equal ones. Without a current event the empty list leaves nothing to change.
            foreach (var prizes in reply.CurrentEvent?.TourRankRewards ?? []) prizes.RankRewards.Add(prizes.RankRewards[0].Clone());
        });
        player.ComeIntoLobby();
        // The trophies are set in the backend's own record, of which the session knows nothing
        // yet. Refresh has to be complete before the event window opens, or the window would still
        // go by the old number.
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => call.Player.CloudData.MaxTrophy = 1000);
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        Doors.Open(UIController.UIWindowName.EventModeSelectionWindow);
        player.Press("enter event");
        player.See("play event");
        player.Press("back");
        // The window is opened a second time because the table is looked for after the event has
        // been entered once.
        Doors.Open(UIController.UIWindowName.EventModeSelectionWindow);
        player.See("THE TABLE NOW", 10);
    }

    [Fact]
    public void A_friend_without_a_profile_hides_none_of_the_others()
    {
        // The friend without a user stands before the complete one. A list that broke off at the
        // first gap would therefore never come to LATE CUTTERS.
        Change<FriendList>(Routes.ListFriends.Path, static reply =>
            reply.Friends.Add([new Friend(), new Friend { User = new User { Id = "other", Vid = "OTHER", Username = "LATE CUTTERS" } }]));
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.UIFriendSystem);
        player.See("LATE CUTTERS", 10);
    }

    [Fact]
    public void A_calendar_with_a_gap_brings_each_gift_on_its_own_day()
    {
        // The hook fills this in when the calendar is fetched. The gift is taken from the reply
        // itself, so the test depends on no particular prize.
        var third = "";
        Change<GetDailyRewardReply>(Routes.GetDailyRewards.Path, reply =>
        {
            third = reply.DailyReward.First(static each => each.Day == 3).RewardItem[0].RewardItem;
            // With day 1 gone, places and days no longer agree: in a list of days 2, 3, 4 and so
            // on, index 2 holds day 4. A search by place would bring the wrong gift.
            reply.DailyReward.Remove(reply.DailyReward.First(static each => each.Day == 1));
        });
        player.ComeIntoLobby();
        // Two days count as claimed, so the next gift has to be that of day 3, which now stands
        // one place further forward.
        UserSession.Instance.myUser.PrivateData.LastDailyRewardClaimed = 2;
        Assert.Equal(third, DataContainer.Instance.dailyRewardHolder.Next?.RewardItem);
    }

    [Fact]
    public void Only_boosters_that_were_used_are_counted_anew()
    {
        player.ComeIntoLobby();
        var mine = UserSession.Instance.myUser.VirtualGoods.Consumables;
        // The player's own boosters go first, so that the list holds exactly the two entries
        // compared below, in this order.
        mine.Clear();
        mine.Add([new Consumable { Id = "used", Units = 5 }, new Consumable { Id = "kept", Units = 5 }]);
        // The reply also names a booster that was not used, and gives it 0 units. Taking over the
        // whole reply would end in 4 and 0; the expected 4 and 5 show that the count of "kept" is
        // left alone.
        var reply = new ConsumableDataReply { ConsumableValue = { ["used"] = 4, ["kept"] = 0 } };
        // This sets the hook directly instead of through Change, because the whole reply is
        // invented and the backend isn't asked. Null for other addresses leaves those calls to
        // their usual way.
        player.Network.Instead = call => call.Address.Contains(Routes.DeductUserConsumables.Path) ? new HttpAnswer(200, Json.Write(reply)) : null;
        var told = UserSession.Instance.Goods.DeductUserConsumablesAsync(["used"]);
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        Assert.Equal([4, 5], mine.Select(static each => each.Units ?? 0));
    }

    /// <summary>Whatever else is missing, he can go everywhere.</summary>
    [Fact]
    public void Somebody_without_a_squad_whose_tours_name_no_grounds_still_opens_every_window()
    {
        Change<GetPlayerDetailsReply>(Routes.GetPlayerDetails.Path, static reply => reply.User.PrivateData.Deck = null);
        Change<TourDetailsReply>(Routes.GetTourDetails.Path, static reply =>
        {
            foreach (var tour in reply.TourDetails)
            {
                tour.Mode.Clear();
                tour.Condition.MaxTrophy = -1;
            }
        });
        player.ComeIntoLobby();
        foreach (var (_, open) in EveryWindow.All)
        {
            // Each round starts again from a bare lobby, so a window is not opened on top of what
            // the one before has left behind.
            UIFrame.Instance!.HideAll(false);
            UIFrame.Instance.OpenWindow(UIController.UIWindowName.LobbyWindow);
            open();
            player.Network.Advance(0.6);
            // The next round uses UIFrame.Instance directly, so the game is entered here, as
            // Newcomer does before he looks at the screen.
            player.Game.Enter();
        }
        Assert.DoesNotContain(player.Complaints, static each => each.Contains("Exception"));
    }

    /// <summary>
    /// The cases are one legend in all places, a number outside the known legends, and seven
    /// different legends who don't make a team together.
    /// </summary>
    [Theory]
    [InlineData(CharacterId.Revav)]
    [InlineData((CharacterId)999)]
    // Who bowls can't keep wicket at the same time.
    [InlineData(CharacterId.HardyShort, CharacterId.Whirligig, CharacterId.QuickSand, CharacterId.Barricade, CharacterId.Slingshot, CharacterId.Trishot,
        CharacterId.Comet)]
    public void Whoever_meets_a_team_that_nobody_can_field_plays_against_his_own_like(params CharacterId[] legends)
    {
        Change<GetRandomBotReply>(Routes.GetRandomBot.Path, reply =>
        {
            var team = reply.BotData.TeamBotData.CharacterDataList;
            // The legends are dealt out in turn. With one legend the index is 0 each time and he
            // fills the whole team; with seven, place 7 would begin again at the first.
            for (var i = 0; i < team.Count; i++) team[i].CharacterId = (int)legends[i % legends.Length];
        });
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.Game.Enter();
        // Both teams are compared by legend and by order, so the opponent has to field the
        // player's own legends in the same places.
        Assert.Equal(MatchManager.Instance.MyTeam.characterSharedDataList.Select(static each => each.mCharacterId),
            MatchManager.Instance.Opponent!.Team.characterSharedDataList.Select(static each => each.mCharacterId));
    }

    [Fact]
    public void A_friend_who_stands_twice_in_a_list_has_one_row()
    {
        // One user serves for both lists and stands twice in each, so the rows can't be told apart
        // by identity.
        var friend = new User { Id = "somebody", Username = "Somebody", Vid = "#1", CloudData = new CloudData() };
        Change<GetGiftsReply>(Routes.GetGifts.Path, reply => reply.GetGiftsReceived.Add([new GetGifts { User = friend }, new GetGifts { User = friend }]));
        Change<FriendList>(Routes.ListFriends.Path, reply => reply.Friends.Add([new Friend { User = friend }, new Friend { User = friend }]));
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.UIFriendSystem);
        player.Press("GIFTS");
        player.See("RECEIVED 1");
        player.See("ALL FRIENDS 1");
        // Leaving the gifts and coming back builds on lists that were filled before, and even that
        // may log no warning.
        player.Press("FRIENDS");
        player.Press("GIFTS");
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void Whoever_buys_what_this_version_does_not_know_goes_on_in_a_market_without_a_name()
    {
        // An empty list of active stores is what leaves the market without a name.
        Change<ListMarketActiveStore>(Routes.ListLMarketActiveStoreRecords.Path, static reply => reply.ActiveStore.Clear());
        Change<GlobalRewardsResp>(Routes.PurchaseMarketItems.Path, static reply =>
        {
            // The reply reports no coins and a badge whose id the game's tables don't hold. The
            // purchase has to end all the same, and the kits have to be on sale afterwards.
            reply.Coin = 0;
            reply.TeamBadges.Add("from tomorrow");
        });
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.Press("COINS");
        player.Press("buy {coin} 100");
        player.Press("pay");
        player.Network.Advance(4);
        player.Press("KITS");
        player.See("buy ACE KIT", 5);
    }

    [Fact]
    public void Legends_look_as_ever_whatever_the_backend_calls_them()
    {
        Change<GetCharacterReply>(Routes.GetCharacters.Path, static reply =>
        {
            // A legend with the number 3 is now called "Légende 3". Whatever looked up a picture
            // or figure by this name would find nothing and show up in Complaints during the
            // match.
            foreach (var legend in reply.Characters) legend.Name = $"Légende {legend.CharacterId}";
        });
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.PlayMatch(Skill.Of("fair"));
        player.See("SCOREBOARD", 1200);
        Assert.Equal([], player.Complaints);
    }

    [Theory]
    [InlineData("Revav")]
    [InlineData("Barricade")]
    [InlineData("")]
    public void Whoever_plays_with_legends_of_a_newer_version_still_has_seven_of_the_right_kinds(string replaced)
    {
        player.ComeIntoLobby();
        // The usual team has to be built first, because the loop below changes the squad in place.
        var usual = TeamDataHolder.OfPlayer();
        var squad = UserSession.PresetOf(UserSession.Instance.Deck, StadiumType.eOutdoor).Squad;
        // An empty text replaces the whole squad, a name just the places where that legend stands.
        // The index keeps the unknown ids different from one another.
        for (var i = 0; i < squad.Count; i++)
            if (replaced == "" || squad[i] == replaced) squad[i] = $"from tomorrow {i}";
        var team = TeamDataHolder.OfPlayer();
        // The kinds are compared in order, so a batter has to stand where a batter stood and a
        // bowler where a bowler stood. Who takes the place is left open.
        Assert.Equal(Kinds(usual), Kinds(team));

        static IEnumerable<bool> Kinds(TeamDataHolder team) => team.characterSharedDataList.Select(static each => Legends.Get(each.mCharacterId).isbatsman);
    }

    [Fact]
    public void What_the_backend_leaves_out_of_a_computer_batter_is_as_usual()
    {
        var usual = Tables.Get<BattingBotTable>("batting-bot").WithoutBackend;
        Change<BotConfigTourWiseReply>(Routes.FetchBotConfigTourWise.Path, static reply =>
        {
            // One gap lies a level deeper than the other two: OnlineForceData stays and lacks a
            // single field. Replacing whole missing sections would not be enough to fill it.
            foreach (var tour in reply.BotConfigTourWise)
                (tour.Outdoor.OnlineForceData.FourGrounded, tour.Outdoor.LocalForceData, tour.Outdoor.LocalDefenciveRequiredRunRate) = (null, null, null);
        });
        player.ComeIntoLobby();
        var told = DataContainer.Instance.battingBotDataHolder!.BotConfigTourWise[0].Outdoor;
        // This makes sure that the gap has really reached the game. Otherwise the comparisons
        // below would hold without Complete having done anything.
        Assert.Null(told.LocalForceData);
        told = Tables.Get<BattingBotTable>("batting-bot").Complete(told);
        Assert.Equal(usual.OnlineForceData.FourGrounded, told.OnlineForceData.FourGrounded);
        Assert.Equal(usual.LocalForceData, told.LocalForceData);
        Assert.Equal(usual.LocalDefenciveRequiredRunRate, told.LocalDefenciveRequiredRunRate);
    }

    /// <summary>
    /// The newest hook is asked first and the earlier ones when it returns null, so changes to
    /// different routes add up. Two changes to the same route don't: the later one answers and the
    /// earlier is not reached.
    /// </summary>
    private void Change<TReply>(string path, Action<TReply> change) where TReply : IMessage, new()
    {
        var others = player.Network.Instead;
        player.Network.Instead = call => Changed(path, change, call) ?? others?.Invoke(call);
    }

    /// <summary>
    /// Returns null for a call to another route, which passes it on to the next hook. Otherwise the
    /// backend does its work as usual, so its state moves on as in a real call, and the reply alone
    /// is altered.
    /// </summary>
    private HttpAnswer? Changed<TReply>(string path, Action<TReply> change, HttpCall call) where TReply : IMessage, new()
    {
        if (!call.Address.Split('?')[0].EndsWith(path, StringComparison.Ordinal)) return null;
        // The pattern wants exactly two parts: "a?b=1" gives "b=1", while an address without a
        // question mark gives an empty query.
        var query = call.Address.Split('?') is [_, var asked] ? asked : "";
        var answer = player.Network.Backend.Answer(call.Method, path, query, call.Authorization, call.Body ?? "", call.Number);
        // A refusal carries no reply of type TReply, so it goes on as it is and the change is not
        // applied.
        if (answer.Status != 200) return new HttpAnswer(answer.Status, answer.Body);
        var reply = Json.Read<TReply>(answer.Body);
        change(reply);
        return new HttpAnswer(200, Json.Write(reply));
    }
}
