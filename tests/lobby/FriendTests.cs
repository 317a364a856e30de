/*
 * Runs two games against one simulated network and backend and checks that what one player does
 * among friends reaches the other's screen within a given number of seconds. A test brings its
 * players into the lobby, often by BecomeFriends, presses what a player would press, and waits
 * with See or Reads while the network moves the clock. Session data hangs on singletons, so it is
 * read through In, which names the player whose game is meant. Trouble on the line comes from Cut,
 * Drop or the Network.Instead hook, which lets a request go its usual way by returning null.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Two players who find each other, and see what the other one does.</summary>
public sealed class FriendTests : TwoPlayers
{
    /// <summary>Whoever lets others into his house stands before his code, and sees who has come in by it.</summary>
    [Fact]
    public void Somebody_who_is_a_friend_from_the_first_moment_is_seen_when_he_comes()
    {
        One.ComeIntoLobby();
        Two.ComeIntoLobby();
        One.Press("FRIENDS");
        One.See("NO FRIENDS YET. FIND SOME!");
        // The id has to be fetched inside Two's game, because UserSession.Instance means another
        // player in One's.
        var guest = In(Two, static () => UserSession.Instance.UserId);
        Network.Backend.Do("", call =>
        {
            Quorvale.Backend.Friends.MeetHouse(call, call.Find(guest)!);
            return 0;
        });
        // The friendship exists only in the backend so far. Two's line breaks for a second, so
        // that he comes in once more, and One, who touches nothing meanwhile, has 15 seconds to
        // see him.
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
        // Declining to host leads back to where JOIN stands, so the list can be opened a second
        // time and BEN's game chosen.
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
        // The last house must be set before he comes into the lobby. ANNA's game calls in both
        // cases, yet with OwnHouse remembered the question is about hosting: the memory picks the
        // question, not the call.
        In(One, () => ServerAddresses.LastHouse = house);
        One.ComeIntoLobby();
        Network.Call(new House("ANNA", "ANNA", 8080, 8010, 8011, []));
        One.See(question);
        One.Press("no");
        // A no gives up the way back itself and does not just close the question.
        Assert.False(In(One, static () => HouseWay.HasWayBack));
    }

    [Theory]
    [InlineData(0.03)]
    [InlineData(2)]
    public void Whoever_comes_by_a_friends_link_has_the_spins_that_he_sees(double answerTakes)
    {
        One.ComeIntoLobby();
        var link = In(One, static () => ProcessDeepLinkService.LinkOf(ProcessDeepLinkService.Referral, UserSession.Instance.PlayerVID));
        // This hook answers nothing itself. It sets the delay and then lets the request go on:
        // answerTakes for the referral, 0.03 seconds for the others, so a late answer is tried as
        // well as a quick one.
        Network.Instead = call =>
        {
            Network.Delay = call.Address.EndsWith("accept/referral/invite", StringComparison.Ordinal) ? answerTakes : 0.03;
            return null;
        };
        // The link has to be handed over before Two comes into the lobby, so that it is already
        // waiting when he gets there.
        In(Two, () => { ProcessDeepLinkService.Instance.Init(link); return 0; });
        Two.ComeIntoLobby();
        // Three seconds outlast the slowest answer of two, so the spins on the screen and those in
        // the backend have settled before they are compared.
        Network.Advance(3);
        var (id, spins) = In(Two, static () => (UserSession.Instance.UserId, UserSession.Instance.SpinCount));
        Assert.Equal(2, spins);
        Assert.Equal(spins, Network.Backend.Do(id, static call => call.Player.CloudData.TotalSpinCount));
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
        // Counted right before the gift is taken, so that the 50 coins stand out. The same sum is
        // asked for again after the restart, when the game has to read it anew.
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
        // One has removed nobody. The removal on Two's side has to empty his list as well, within
        // three seconds.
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
        // A request gets three seconds to arrive; without them an empty list would prove nothing.
        Network.Advance(3);
        Assert.Empty(In(One, static () => DataContainer.Instance.friendsData.friendRequestsReceived));
        // He has thought better of it.
        var other = In(Two, static () => UserSession.Instance.PlayerVID);
        // The block holds back what the blocked one asks, not what the one who blocked asks. Once
        // his request is accepted, they are friends again.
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
        // The deletion was started without waiting for it. Its result is read only after See has
        // let time pass, since asking an unfinished task for it would block the test.
        Assert.True(deleted.Result is { Success: true });
        // The screen alone is not enough: the backend must not keep a friend entry for Two either.
        Assert.Empty(Network.Backend.Do(In(Two, static () => UserSession.Instance.UserId), static call => call.Store.Ids(call.PlayerId, "friend")));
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
        // A match has to be found and begun before it can be left, hence the long wait of up to
        // 120 seconds.
        Two.Press("leave", 120);
        Two.Press("YES");
        Two.Press("back");
        One.See("challenge friend", 30);

        // The cut lasts 6 seconds. One may take 2.1 to see him go and 2 more to read since when,
        // which makes 4.1, so both checks fall into the time without a line. Only then does he
        // wait for the return.
        Network.Cut(Two.Game, 6);
        One.See("Online 0/1", 2.1);
        Assert.True(Reads(One, "S AGO", 2));
        One.See("Online 1/1", 12);
        // In the lobby the news itself leads to him; that of before has gone by then.
        One.Press("back");
        Network.Advance(2);
        Network.Cut(Two.Game, 6);
        // The news is a button, too: pressing it in the lobby opens the list of friends, where Two
        // already counts as online.
        One.Press($"{NameOf(Two)} IS ONLINE", 15);
        One.See("Online 1/1", 2);
        // Drop is given no duration, so here only the going is checked and no return is awaited.
        Network.Drop(Two.Game);
        One.See("Online 0/1", 2.1);
    }

    [Fact]
    public void Whoever_comes_in_meets_his_friends_first_and_whoever_comes_back_what_he_looked_at()
    {
        BecomeFriends();
        One.Press("GIFTS");
        One.Press("face");
        One.See("CAREER");
        One.Press("back");
        // The profile was opened from GIFTS, so back has to lead to that list with its ALL FRIENDS
        // count. Coming in anew by FRIENDS shows the Online count instead.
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
        // For the first five seconds each sent gift is lost on its way back; later ones go
        // through.
        var back = Network.Now + 5;
        Network.Instead = call =>
        {
            if (!call.Address.EndsWith(Routes.SendGift.Path, StringComparison.Ordinal) || Network.Now > back) return null;
            // The backend does its work before the exception is thrown, so the gift is given
            // although the game hears only of a broken line.
            Network.Backend.Answer(call.Method, Routes.SendGift.Path, "", call.Authorization, call.Body!, call.Number);
            throw new HttpRequestException("The line is cut.");
        };
        One.Press("give gift");
        // Of these 15 seconds about ten lie after the line has come back, enough for the game to
        // learn that the gift went out.
        One.See("gift sent", 15);
    }

    [Fact]
    public void Whoever_has_asked_hears_that_they_are_friends_also_when_the_answer_got_lost()
    {
        // Counts only the AddFriends requests, because the address is checked before the count
        // goes up. Number 1 passes, number 2 is carried out but its answer is lost, and from
        // number 3 on they pass again.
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
        // Shows that the lost answer really occurred; with a single request the test would have
        // passed without trying anything.
        Assert.True(asked > 1);
    }
}
