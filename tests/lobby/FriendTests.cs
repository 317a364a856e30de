using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Two players who find each other, and see what the other one does.</summary>
public sealed class FriendTests : TwoPlayers
{
    private void BecomeFriends()
    {
        One.ComeIntoLobby();
        Two.ComeIntoLobby();
        var id = In(One, static () => UserSession.Instance.PlayerVID);
        Two.Press("FRIENDS");
        Two.See("NO FRIENDS YET. FIND SOME!");
        In(Two, () => { Two.Game.Type("Friend's ID or name", id.ToLowerInvariant()); return 0; });
        Two.Press("send request");
        Two.See("Request Sent");
        One.Press("FRIENDS");
        One.Press("REQUESTS");
        One.Press("accept friend");
    }

    /// <summary>Whoever lets others into his house stands before his code, and sees who has come in by it.</summary>
    [Fact]
    public void Somebody_who_is_a_friend_from_the_first_moment_is_seen_when_he_comes()
    {
        One.ComeIntoLobby();
        Two.ComeIntoLobby();
        One.Press("FRIENDS");
        One.See("NO FRIENDS YET. FIND SOME!");
        var guest = In(Two, static () => UserSession.Instance.UserId);
        Network.Backend.Do("", call =>
        {
            Quorvale.Backend.Friends.MeetHouse(call, call.Find(guest)!);
            return 0;
        });
        Network.Cut(Two.Game, 1);
        One.See("challenge friend", 15);
    }

    [Fact]
    public void Of_several_games_in_the_house_one_joins_which_one_likes_or_opens_the_own_one()
    {
        One.ComeIntoLobby();
        One.Press("FRIENDS");
        One.See("PLAY WITH FRIENDS");
        foreach (var name in new[] { "ANNA", "BEN" }) Network.Call(new House(name, name, 8080, 8010, 8011, []));
        One.See("2 GAMES ARE OPEN IN THIS HOUSE");
        One.Press("JOIN");
        One.See("ANNA'S GAME");
        One.Press("host YOUR OWN GAME");
        One.See("HOST A GAME?");
        One.Press("no");
        One.Press("JOIN");
        One.Press("join BEN'S GAME");
        One.See("JOIN BEN'S GAME");
        One.See("house code");
    }

    /// <summary>A match may still wait there.</summary>
    [Theory]
    [InlineData("ANNA", "BACK TO ANNA'S GAME?")]
    [InlineData(ServerAddresses.OwnHouse, "HOST AGAIN?")]
    public void Whose_game_was_closed_while_he_was_together_with_others_finds_the_way_back(string house, string question)
    {
        In(One, () => ServerAddresses.LastHouse = house);
        One.ComeIntoLobby();
        Network.Call(new House("ANNA", "ANNA", 8080, 8010, 8011, []));
        One.See(question);
        One.Press("no");
        Assert.False(In(One, static () => HouseWay.HasWayBack));
    }

    [Fact]
    public void On_a_friends_page_one_reads_how_long_he_may_still_think_about_a_challenge()
    {
        BecomeFriends();
        var friend = In(Two, static () => UserSession.Instance.UserId);
        In(One, () =>
        {
            UIFrame.Instance!.OpenWindow(UIController.UIWindowName.UIProfile, new ProfileProperties(isMyProfile: false, friend));
            return 0;
        });
        One.Press("challenge friend");
        One.See("CHALLENGED: 9S", 2);
        One.See("CHALLENGED: 3S", 7);
        One.See("challenge friend", 5);
    }

    /// <summary>The question of the one may be on its way, or about to appear, when the other asks.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(0.04, true)]
    [InlineData(0.08, true)]
    [InlineData(0.08, false)]
    [InlineData(0.1, true)]
    [InlineData(0.1, false)]
    [InlineData(0.3, true)]
    public void Two_who_challenge_each_other_at_the_same_moment_have_agreed(double apart, bool isOneFirst)
    {
        BecomeFriends();
        Network.Advance(3);
        Leave(One);
        Leave(Two);
        var (one, two) = (In(One, static () => UserSession.Instance.UserId), In(Two, static () => UserSession.Instance.UserId));
        if (isOneFirst) Challenge(One, two);
        else Challenge(Two, one);
        Network.Advance(apart);
        if (isOneFirst) Challenge(Two, one);
        else Challenge(One, two);
        Network.Advance(4);
        foreach (var each in new[] { One, Two })
            Assert.True(In(each, static () => UIFrame.Instance!.GetCurrentWindow() is ChallengePopup && !Game.Current.Sees("accept challenge")));
        Assert.NotEqual(In(One, static () => Game.Current.Sees("YOUR FRIEND IS CHOOSING")), In(Two, static () => Game.Current.Sees("YOUR FRIEND IS CHOOSING")));

        void Leave(Newcomer who) => In(who, static () =>
        {
            UIFrame.Instance!.CloseAllWindows(animate: false);
            Doors.Open(UIController.UIWindowName.LobbyWindow);
            return 0;
        });
        void Challenge(Newcomer who, string friend) => In(who, () =>
        {
            EventStateHandler.Instance.SendChallenge(DataContainer.Instance.friendsData.GetFriendData(friend)!);
            return 0;
        });
    }

    [Theory]
    [InlineData(0.03)]
    [InlineData(2)]
    public void Whoever_comes_by_a_friends_link_has_the_spins_that_he_sees(double answerTakes)
    {
        One.ComeIntoLobby();
        var link = In(One, static () => ProcessDeepLinkService.LinkOf(ProcessDeepLinkService.Referral, UserSession.Instance.PlayerVID));
        Network.Instead = call =>
        {
            Network.Delay = call.Address.EndsWith("accept/referral/invite", StringComparison.Ordinal) ? answerTakes : 0.03;
            return null;
        };
        In(Two, () => { ProcessDeepLinkService.Instance.Init(link); return 0; });
        Two.ComeIntoLobby();
        Network.Advance(3);
        var (id, spins) = In(Two, static () => (UserSession.Instance.UserId, UserSession.Instance.SpinCount));
        Assert.Equal(2, spins);
        Assert.Equal(spins, Network.Backend.Do(id, static call => call.Player.CloudData.TotalSpinCount));
    }

    [Fact]
    public void What_was_taken_back_can_no_longer_be_accepted()
    {
        One.ComeIntoLobby();
        Two.ComeIntoLobby();
        var id = In(One, static () => UserSession.Instance.PlayerVID);
        One.Press("FRIENDS");
        One.Press("REQUESTS");
        Two.Press("FRIENDS");
        In(Two, () => { Two.Game.Type("Friend's ID or name", id); return 0; });
        Two.Press("send request");
        One.See("accept friend", 5);
        Two.Press("REQUESTS");
        Two.Press("take back");
        One.See("NO REQUESTS RIGHT NOW", 5);
    }

    [Fact]
    public void A_friend_whom_one_looks_at_can_be_challenged_again_as_long_as_he_is_there()
    {
        BecomeFriends();
        One.Press("FRIENDS");
        One.Press("face");
        One.Press("challenge friend");
        Two.Press("no", 3);
        One.See("challenge friend", 2);
        Network.Drop(Two.Game);
        Assert.True(Network.AdvanceUntil(() => !One.Sees("challenge friend"), 5));
    }

    [Fact]
    public void Whoever_asks_a_friend_once_more_is_told_that_he_is_one()
    {
        BecomeFriends();
        var id = In(One, static () => UserSession.Instance.PlayerVID);
        Network.Advance(3);
        In(Two, () => { Two.Game.Type("Friend's ID or name", id); return 0; });
        Two.Press("send request");
        Assert.True(Reads(Two, "ARE FRIENDS", 2));
    }

    /// <summary>His button is another one then, and the next press must not go to whatever else one can press there.</summary>
    [Fact]
    public void Who_challenges_a_friend_by_key_stays_with_him()
    {
        BecomeFriends();
        One.Press("FRIENDS");
        One.See("challenge friend", 3);
        In(One, () =>
        {
            for (var steps = 0; Ring()?.Name != "challenge friend"; steps++)
            {
                Assert.True(steps < 20, "No way leads there.");
                One.Game.Press(Key.Tab);
                One.Game.Host.KeysPressed.Clear();
            }
            One.Game.Press(Key.Enter);
            return 0;
        });
        Two.See("accept challenge", 3);
        Assert.Equal("challenge sent", In(One, Ring)?.Name);

        static Widget? Ring() => Overlays.Get<MenuKeys>(Overlays.Keys).Chosen;
    }

    private static string NameOf(Newcomer player) => In(player, static () => UserSession.Instance.Username);

    [Fact]
    public void They_become_friends_at_once_and_send_each_other_gifts()
    {
        BecomeFriends();
        // He has his window open, and opens nothing anew.
        Two.See("challenge friend", 3);
        One.Press("GIFTS");
        One.Press("give gift");
        Assert.True(Reads(One, "GIFT SENT TO", 2));

        Two.Press("GIFTS");
        Two.See("take gift", 3);
        var coins = In(Two, static () => UserSession.Instance.Coins);
        Two.Press("take gift");
        Two.See("give gift");
        Assert.True(Reads(Two, "RECEIVED 50 COINS", 4));
        Assert.Equal(coins + 50, In(Two, static () => UserSession.Instance.Coins));
        Two.Press("FRIENDS");
        Two.Press("face");
        Two.See("CAREER");
        Two.See(NameOf(One).ToUpperInvariant());
        Two.Press("MATCH LOG");
        Two.See("NO MATCHES YET");
        Two.Press("PROFILE");
        Two.Press("remove friend");
        Two.Press("YES");
        Two.See("add friend");
        Two.Press("back");
        Two.See("NO FRIENDS YET. FIND SOME!");
        One.Press("FRIENDS");
        One.See("NO FRIENDS YET. FIND SOME!", 3);
        Two.Restart();
        Two.See("PLAY");
        Assert.Equal(coins + 50, In(Two, static () => UserSession.Instance.Coins));
    }

    [Fact]
    public void Who_is_blocked_is_no_friend_any_more_and_cannot_ask_again()
    {
        BecomeFriends();
        One.Press("FRIENDS");
        One.Press("face");
        One.Press("block player");
        One.Press("YES");
        One.See("add friend");
        Two.See("NO FRIENDS YET. FIND SOME!", 5);
        var id = In(One, static () => UserSession.Instance.PlayerVID);
        In(Two, () => { Two.Game.Type("Friend's ID or name", id); return 0; });
        Two.Press("send request");
        // He is not told so, and has nobody before him whom he can ask in vain.
        Two.See("Request Sent", 3);
        Assert.Empty(In(Two, static () => DataContainer.Instance.friendsData.suggestedFriends));
        One.Press("back");
        One.Press("REQUESTS");
        Network.Advance(3);
        Assert.Empty(In(One, static () => DataContainer.Instance.friendsData.friendRequestsReceived));
        // He has thought better of it.
        var other = In(Two, static () => UserSession.Instance.PlayerVID);
        One.Press("FRIENDS");
        In(One, () => { One.Game.Type("Friend's ID or name", other); return 0; });
        One.Press("send request");
        Two.Press("REQUESTS");
        Two.Press("accept friend");
        One.See("challenge friend", 5);
    }

    [Fact]
    public void Who_deletes_his_team_is_gone_for_his_friends_too()
    {
        BecomeFriends();
        Two.See("challenge friend", 3);
        // Another device of his may stay where it is.
        var deleted = In(One, static () => NetworkService.ApiService.DeleteUserAccount(null));
        Two.See("NO FRIENDS YET. FIND SOME!", 3);
        Assert.True(deleted.Result is { Success: true });
        Assert.Empty(Network.Backend.Do(In(Two, static () => UserSession.Instance.UserId), static call => call.Store.Ids(call.PlayerId, "friend")));
    }

    /// <summary>A friend's game may have been changed: it says yes to what nobody has asked.</summary>
    [Fact]
    public void Nobody_is_taken_into_a_challenge_that_he_has_not_sent()
    {
        BecomeFriends();
        var id = In(One, static () => UserSession.Instance.UserId);
        Network.Advance(2);
        In(Two, () => { RequestData.AcceptDeclineChallengeRequest(id, RequestData.Accepted); return 0; });
        Network.Advance(2);
        Assert.IsType<UIFriendSystem>(In(One, static () => UIFrame.Instance!.GetCurrentWindow()));
    }

    /// <summary>Whatever a friend does, one sees it two seconds later at the latest.</summary>
    [Fact]
    public void Each_sees_what_the_other_one_does()
    {
        BecomeFriends();
        One.Press("FRIENDS");
        One.See("Online 1/1", 2);
        One.See("ONLINE");
        In(Two, () => { Doors.Open(UIController.UIWindowName.CustomRoom); return 0; });
        Two.Press("CREATE ROOM");
        Assert.True(Reads(One, "WENT INTO A ROOM", 2));
        Two.Press("CANCEL");
        Two.Press("back");
        Two.Press("back");
        Two.Press("PLAY");
        Two.Press("play tour");
        Assert.True(Reads(One, "STARTED A MATCH", 2));
        Two.Press("leave", 120);
        Two.Press("YES");
        Two.Press("back");
        One.See("challenge friend", 30);

        Network.Cut(Two.Game, 6);
        One.See("Online 0/1", 2.1);
        Assert.True(Reads(One, "S AGO", 2));
        One.See("Online 1/1", 12);
        // In the lobby the news itself leads to him; that of before has gone by then.
        One.Press("back");
        Network.Advance(2);
        Network.Cut(Two.Game, 6);
        One.Press($"{NameOf(Two)} IS ONLINE", 15);
        One.See("Online 1/1", 2);
        Network.Drop(Two.Game);
        One.See("Online 0/1", 2.1);
    }

    /// <summary>Both devices hear all that a friend says, and each of them could answer for the player.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_has_his_team_at_two_devices_agrees_with_a_friend_at_one_of_them(bool isAsked)
    {
        BecomeFriends();
        var device = In(Two, static () => UserSession.Instance.DeviceId);
        var other = new Newcomer(Network, 3);
        In(other, () => UserSession.Instance.myUser.DeviceId = device);
        other.Press("CONTINUE");
        other.Press("START PLAYING");
        other.See("PLAY");
        Assert.Equal(In(Two, static () => UserSession.Instance.UserId), In(other, static () => UserSession.Instance.UserId));
        var (asks, answers) = isAsked ? (One, Two) : (Two, One);
        if (isAsked) One.Press("FRIENDS");
        asks.Press("challenge friend");
        if (isAsked) other.See("accept challenge", 3);
        answers.Press("accept challenge", 3);
        Network.Advance(1);
        Assert.False(other.Sees("accept challenge"));
        Network.Advance(5);
        foreach (var player in new[] { One, Two }) Assert.IsType<ChallengePopup>(In(player, static () => UIFrame.Instance!.GetCurrentWindow()));
        Assert.IsType<LobbyWindow>(In(other, static () => UIFrame.Instance!.GetCurrentWindow()));
    }

    /// <summary>One challenges, the other one accepts: both stand in one window.</summary>
    private void Challenge()
    {
        One.Press("FRIENDS");
        One.Press("challenge friend");
        Two.Press("accept challenge", 3);
        One.See("LEAVE", 2);
    }

    [Fact]
    public void Whoever_challenges_a_friend_back_accepts()
    {
        BecomeFriends();
        One.Press("FRIENDS");
        One.Press("challenge friend");
        Two.See("accept challenge", 3);
        Two.Press("challenge friend");
        One.Press("challenge", 3);
        One.See("MATCH FOUND", 10);
        Two.See("MATCH FOUND", 10);
    }

    [Fact]
    public void A_challenge_leads_both_into_a_match_on_the_ground_of_their_choice()
    {
        BecomeFriends();
        var desktop = (HeadlessHost)Two.Game.Host;
        desktop.IsElsewhere = true;
        Challenge();
        Assert.Contains("Challenge", desktop.Notices);
        One.Press("INDOOR");
        One.Press("next ground");
        One.Press("higher level");
        Two.See("DUBAI", 1);
        Two.See("LVL 2");
        var gems = (In(One, Gems), In(Two, Gems));
        One.Press("challenge");
        One.See("MATCH FOUND", 10);
        Two.See("MATCH FOUND", 10);
        Assert.Equal(StadiumName.Indoor_Dubai, In(Two, static () => MatchManager.Instance.Opponent!.Stadium));
        Leave();
        Assert.Equal((gems.Item1 - 1, gems.Item2), (In(One, Gems), In(Two, Gems)));
        // Revenge costs nothing more.
        Two.Press("rematch");
        One.Press("accept rematch", 3);
        Two.See("NEW MATCH IN 1", 10);
        Assert.True(Network.AdvanceUntil(() => In(One, static () => PhysicsSceneManager.Instance != null), 60));
        Assert.Equal(StadiumName.Indoor_Dubai, In(One, static () => PhysicsSceneManager.Instance!.Fixture.mCurrentStadiumName));
        Leave();
        Assert.Equal((gems.Item1 - 1, gems.Item2), (In(One, Gems), In(Two, Gems)));
        foreach (var player in new[] { One, Two }) player.Press("EXIT TO LOBBY");
        One.Press("FRIENDS");
        One.Press("MATCH LOGS");
        Assert.True(Reads(One, NameOf(Two), 5));
        // From there he asks for another one.
        One.Press("rematch friend", 20);
        Two.Press("accept challenge", 3);
        One.See("LEAVE", 2);

        static int Gems() => UserSession.Instance.Gems;

        void Leave()
        {
            Assert.True(Network.AdvanceUntil(() => In(One, static () => Game.Current.Reaches("leave")), 60));
            One.Press("leave");
            One.Press("YES");
            Two.Press("OK", 60);
            One.See("EXIT TO LOBBY");
            Two.See("EXIT TO LOBBY");
        }
    }

    [Fact]
    public void A_challenge_lies_over_what_is_asked_already_also_the_second_time()
    {
        BecomeFriends();
        One.Press("FRIENDS");
        Two.Press("back");
        Two.Press("profile");
        Two.Press("edit name");
        Two.See("save squad name");
        One.Press("challenge friend");
        Two.Press("no", 3);
        Two.Press("close");
        Two.Press("back");
        Two.Press("SHOP");
        Two.Press("COINS");
        Two.Press("buy {coin} 100");
        Two.See("pay");
        One.Press("challenge friend");
        Two.See("accept challenge", 3);
        In(One, static () => { UIFrame.Instance!.ShowPanel(UIController.UIPanelName.EditTeamName, new EditNameProperties(isCreateSquad: false)); return 0; });
        Two.Press("accept challenge");
        // Neither of them has to put anything away first.
        One.Press("higher level", 2);
        Two.See("LVL 2", 2);
        Two.Press("LEAVE");
        One.See("OPPONENT LEFT", 2);
    }

    [Fact]
    public void Whoever_agrees_with_one_friend_hears_nothing_more_of_the_others()
    {
        var three = new Newcomer(Network, 3);
        foreach (var each in new[] { One, Two, three }) each.ComeIntoLobby();
        var id = In(One, static () => UserSession.Instance.UserId);
        Network.Backend.Do("", call =>
        {
            Quorvale.Backend.Friends.MeetHouse(call, call.Find(id)!);
            return 0;
        });
        foreach (var each in new[] { One, Two, three }) Network.Cut(each.Game, 1);
        Network.Advance(8);
        In(One, static () =>
        {
            foreach (var friend in DataContainer.Instance.friendsData.friends) EventStateHandler.Instance.SendChallenge(friend.User);
            return 0;
        });
        three.See("accept challenge", 3);
        Two.Press("accept challenge", 3);
        One.See("LEAVE", 2);
        three.Press("no");
        Assert.False(Network.AdvanceUntil(() => One.Sees("CHALLENGE REJECTED") || One.Sees("CHALLENGE TIMED OUT"), 13));
    }

    [Fact]
    public void Whoever_comes_in_meets_his_friends_first_and_whoever_comes_back_what_he_looked_at()
    {
        BecomeFriends();
        One.Press("GIFTS");
        One.Press("face");
        One.See("CAREER");
        One.Press("back");
        One.See("ALL FRIENDS 1", 3);
        One.Press("back");
        One.Press("FRIENDS");
        One.See("Online 1/1", 3);
    }

    [Fact]
    public void What_was_done_and_never_answered_is_not_offered_again()
    {
        BecomeFriends();
        One.Press("GIFTS");
        One.See("give gift");
        var back = Network.Now + 5;
        Network.Instead = call =>
        {
            if (!call.Address.EndsWith(Routes.SendGift.Path, StringComparison.Ordinal) || Network.Now > back) return null;
            Network.Backend.Answer(call.Method, Routes.SendGift.Path, "", call.Authorization, call.Body!, call.Number);
            throw new HttpRequestException("The line is cut.");
        };
        One.Press("give gift");
        One.See("gift sent", 15);
    }

    [Fact]
    public void Whoever_has_asked_hears_that_they_are_friends_also_when_the_answer_got_lost()
    {
        var asked = 0;
        Network.Instead = call =>
        {
            // The first one asks, the second one says yes.
            if (!call.Address.EndsWith(Routes.AddFriends.Path, StringComparison.Ordinal) || ++asked != 2) return null;
            Network.Backend.Answer(call.Method, Routes.AddFriends.Path, "", call.Authorization, call.Body!, call.Number);
            throw new HttpRequestException("The line is cut.");
        };
        BecomeFriends();
        Assert.True(Network.AdvanceUntil(() => In(Two, static () => DataContainer.Instance.friendsData.friends.Count) == 1, 20));
        Assert.True(asked > 1);
    }

    [Fact]
    public void Both_see_the_same_ground_also_in_the_next_challenge()
    {
        BecomeFriends();
        Challenge();
        One.Press("INDOOR");
        One.Press("next ground");
        Two.See("DUBAI", 2);
        Two.Press("LEAVE");
        One.Press("challenge friend");
        Two.Press("accept challenge", 3);
        Network.Advance(2);
        Assert.Equal((0, 0), (In(One, GroundInTheMiddle), In(Two, GroundInTheMiddle)));

        static int GroundInTheMiddle()
        {
            var grounds = Game.All<StadiumScrollView>().Single(static each => each.IsActive);
            return grounds.ItemOf((int)MathF.Round(grounds.ScrollPosition));
        }
    }

    /// <summary>One tour's grounds have still to be fetched, which takes three seconds.</summary>
    private sealed class ShortStore : ContentStore
    {
        private bool isHere;

        public override long SizeLeft(params IEnumerable<string> keys) =>
            !isHere && keys.Any(static key => key.StartsWith("Tour_1", StringComparison.Ordinal)) ? 4_000_000 : 0;

        public override ContentOperation Download(params IEnumerable<string> keys) => ContentOperation.Run("One ground", async _ =>
        {
            await Delay.RealSeconds(3);
            isHere = true;
        });
    }

    [Fact]
    public void A_ground_that_one_of_them_has_not_is_fetched_while_the_other_one_reads_why_he_waits()
    {
        BecomeFriends();
        foreach (var player in new[] { One, Two }) In(player, () => { player.Game.Provide<ContentStore>(new ShortStore()); return 0; });
        Challenge();
        One.Press("next ground");
        One.Press("challenge");
        Two.See("OPPONENT IS DOWNLOADING...", 1);
        One.Press("NO");
        Two.See("YOUR FRIEND IS CHOOSING", 1);
        foreach (var (player, other) in new[] { (One, Two), (Two, One) })
        {
            if (player == One) One.Press("challenge");
            player.Press("YES", 8);
            player.See("DOWNLOADING STADIUM...", 1);
            other.See("OPPONENT IS DOWNLOADING...", 1);
        }
        One.See("MATCH FOUND", 15);
        Two.See("MATCH STARTS IN", 5);
    }

    [Fact]
    public void Nobody_has_to_answer_a_challenge()
    {
        BecomeFriends();
        One.Press("FRIENDS");
        // Whoever looks at what he has won isn't disturbed.
        In(Two, static () => { Showcase.Open([new Gain(RewardType.character, "Revav", 1)]); return 0; });
        One.Press("challenge friend");
        One.See("CHALLENGE TIMED OUT", 13);
        Assert.False(Two.Sees("accept challenge"));
        Two.Collect();
        One.Press("challenge friend");
        Two.Press("no", 3);
        One.See("CHALLENGE REJECTED", 2);
        One.Press("challenge friend");
        One.See("CHALLENGE TIMED OUT", 13);
        Network.Advance(0.5);
        Assert.False(Two.Sees("accept challenge"));
        One.Press("challenge friend");
        Two.Press("mute", 3);
        One.See("CHALLENGE REJECTED", 2);
        One.Press("challenge friend");
        Network.Advance(5);
        Assert.False(Two.Sees("accept challenge"));
        Network.SkipTime(TimeSpan.FromMinutes(6));
        One.Press("challenge friend");
        Two.See("accept challenge", 3);
        Network.Advance(1);
        // The key says yes to him, and not to what lies below.
        In(Two, () => { Two.Game.Press(Key.Enter); return 0; });
        Two.Press("LEAVE", 3);
        One.See("OPPONENT LEFT", 2);
        Challenge();
        Network.Cut(Two.Game, 10);
        One.See("OPPONENT DISCONNECTED", 2.1);
        Two.See("CHECK INTERNET CONNECTION", 2.1);
    }

    [Fact]
    public void Nobody_says_yes_to_a_challenger_who_has_gone()
    {
        BecomeFriends();
        One.Press("FRIENDS");
        One.Press("challenge friend");
        Two.See("accept challenge", 3);
        Network.Drop(One.Game);
        Two.See("OPPONENT DISCONNECTED", 3);
        Network.Advance(0.5);
        Assert.False(Two.Sees("accept challenge"));
    }

    [Fact]
    public void Whoever_sits_in_a_room_already_is_not_called_out_of_it_by_the_friend_he_had_challenged()
    {
        BecomeFriends();
        var (first, second) = string.CompareOrdinal(In(One, Id), In(Two, Id)) < 0 ? (One, Two) : (Two, One);
        first.Press("FRIENDS");
        first.Press("challenge friend");
        first.Press("back");
        first.Press("ROOM");
        first.Press("CREATE ROOM");
        first.See("WAITING FOR OPPONENT", 3);
        var friend = In(first, Id);
        // His own challenge was on its way.
        In(second, () =>
        {
            EventStateHandler.Instance.SendChallenge(DataContainer.Instance.friendsData.GetFriendData(friend)!);
            return 0;
        });
        Network.Advance(1);
        Assert.True(first.Sees("WAITING FOR OPPONENT"));
        Assert.False(second.Sees("LEAVE"));

        static string Id() => UserSession.Instance.UserId;
    }
}
