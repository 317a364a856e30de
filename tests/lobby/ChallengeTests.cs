/*
 * Plays both sides of a challenge in one simulated network: One and Two are separate games that
 * TwoPlayers supplies, and a test presses for one and looks at what the other sees. BecomeFriends
 * comes first where a friendship is needed; then a challenge is sent and accepted, refused,
 * crossed by another or left to run out. In runs code within one player's game, because statics
 * such as UserSession.Instance belong to a different player there. Time passes as the network
 * advances, and the seconds given to See and Press limit the wait.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Two friends who challenge each other, from the question to the match.</summary>
public sealed class ChallengeTests : TwoPlayers
{
    /// <summary>One challenges, the other one accepts: both stand in one window.</summary>
    private void Challenge()
    {
        // Needs the two to be friends already, and One to stand where FRIENDS can be pressed.
        // LEAVE shows that the window has opened for One as well.
        One.Press("FRIENDS");
        One.Press("challenge friend");
        Two.Press("accept challenge", 3);
        One.See("LEAVE", 2);
    }

    /// <summary>One tour's grounds have still to be fetched, which takes three seconds.</summary>
    private sealed class ShortStore : ContentStore
    {
        /// <summary>
        /// Set once the download has run through; until then SizeLeft goes on reporting bytes to
        /// fetch for the tour.
        /// </summary>
        private bool isHere;

        /// <summary>
        /// Answers zero when none of the keys belongs to the tour, so other content never causes a
        /// question.
        /// </summary>
        public override long SizeLeft(params IEnumerable<string> keys) =>
            !isHere && keys.Any(static key => key.StartsWith("Tour_1", StringComparison.Ordinal)) ? 4_000_000 : 0;

        public override ContentOperation Download(params IEnumerable<string> keys) => ContentOperation.Run("One ground", async _ =>
        {
            await Delay.RealSeconds(3);
            isHere = true;
        });
    }

    [Fact]
    public void On_a_friends_page_one_reads_how_long_he_may_still_think_about_a_challenge()
    {
        BecomeFriends();
        // Read in Two's game, because the same property gives One's own id when it is asked in
        // One's.
        var friend = In(Two, static () => UserSession.Instance.UserId);
        In(One, () =>
        {
            UIFrame.Instance!.OpenWindow(UIController.UIWindowName.UIProfile, new ProfileProperties(isMyProfile: false, friend));
            return 0;
        });
        One.Press("challenge friend");
        // The waits add up: 9S shows within two seconds, 3S within seven more, and five more bring
        // the button back once the challenge has run out.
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
        // Both go to the lobby, so that the challenge window found at the end was opened by the
        // challenges alone.
        Leave(One);
        Leave(Two);
        var (one, two) = (In(One, static () => UserSession.Instance.UserId), In(Two, static () => UserSession.Instance.UserId));
        if (isOneFirst) Challenge(One, two);
        else Challenge(Two, one);
        // With 0 the second question is sent before the first has had any time to travel; the
        // larger values let it get further or arrive.
        Network.Advance(apart);
        if (isOneFirst) Challenge(Two, one);
        else Challenge(One, two);
        Network.Advance(4);
        // Both must have reached the challenge window with no question left to answer.
        foreach (var each in new[] { One, Two })
            Assert.True(In(each, static () => UIFrame.Instance!.GetCurrentWindow() is ChallengePopup && !Game.Current.Sees("accept challenge")));
        // The two answers have to differ: one of them chooses, and the other reads that his friend
        // is choosing. Two choosers, or two who wait, would fail.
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

    /// <summary>He would say yes to somebody who does not hear him any more, and stand alone before an empty choice.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_challenge_ends_with_the_friendship(bool hasAccepted)
    {
        BecomeFriends();
        One.See("challenge friend", 15);
        One.Press("challenge friend");
        Two.See("accept challenge", 10);
        // Without this step the friendship ends while the question is still open; with it, both
        // stand in the challenge window already.
        if (hasAccepted)
        {
            Two.Press("accept challenge");
            One.See("LEGENDS PLAY UP TO", 5);
        }
        // Fetched from Two's game first, because Part runs in One's and needs to be told whom to
        // part from.
        var two = In(Two, static () => UserSession.Instance.myUser);
        In(One, () => Friendship.Part(two));
        // Within four seconds the question has to go, and the challenge window must be closed on
        // both sides.
        Assert.True(Network.AdvanceUntil(() => !Two.Sees("accept challenge") && In(Two, static () => UIFrame.Instance!.GetCurrentWindow() is not ChallengePopup)
            && In(One, static () => UIFrame.Instance!.GetCurrentWindow() is not ChallengePopup), 4));
        // A challenge that ended with the friendship must not report later that it has timed out.
        // Fourteen seconds are longer than a challenge lives.
        Assert.False(Reads(One, "TIMED OUT", 14) || Reads(Two, "TIMED OUT", 1));
    }

    [Fact]
    public void What_was_taken_back_can_no_longer_be_accepted()
    {
        One.ComeIntoLobby();
        Two.ComeIntoLobby();
        // One's id, which Two types to find him.
        var id = In(One, static () => UserSession.Instance.PlayerVID);
        One.Press("FRIENDS");
        One.Press("REQUESTS");
        Two.Press("FRIENDS");
        In(Two, () => { Two.Game.Type("Friend's ID or name", id); return 0; });
        Two.Press("send request");
        One.See("accept friend", 5);
        Two.Press("REQUESTS");
        // Taking the request back has to empty One's list without his doing anything.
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
        // After a refusal the button must be back on the same page within two seconds.
        One.See("challenge friend", 2);
        // Once Two's game has dropped out, the button has to go as well.
        Network.Drop(Two.Game);
        Assert.True(Network.AdvanceUntil(() => !One.Sees("challenge friend"), 5));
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
            // Steps through the window with Tab until the ring stands on the button, and gives up
            // after 20 steps. KeysPressed is emptied each time, so no earlier Tab is still listed
            // when the next key is pressed.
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
        // The button has been replaced by one with another name, and the ring must have moved on
        // to that.
        Assert.Equal("challenge sent", In(One, Ring)?.Name);

        static Widget? Ring() => Overlays.Get<MenuKeys>(Overlays.Keys).Chosen;
    }

    /// <summary>A friend's game may have been changed: it says yes to what nobody has asked.</summary>
    [Fact]
    public void Nobody_is_taken_into_a_challenge_that_he_has_not_sent()
    {
        BecomeFriends();
        var id = In(One, static () => UserSession.Instance.UserId);
        Network.Advance(2);
        // Two sends an acceptance to One although no challenge was ever made. One has to stay in
        // the friends window.
        In(Two, () => { RequestData.AcceptDeclineChallengeRequest(id, RequestData.Accepted); return 0; });
        Network.Advance(2);
        Assert.IsType<UIFriendSystem>(In(One, static () => UIFrame.Instance!.GetCurrentWindow()));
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
        // Two's device id is put into a third game before it logs in. Both then play for one
        // account, as the comparison of user ids below confirms.
        In(other, () => UserSession.Instance.myUser.DeviceId = device);
        other.Press("CONTINUE");
        other.Press("START PLAYING");
        other.See("PLAY");
        Assert.Equal(In(Two, static () => UserSession.Instance.UserId), In(other, static () => UserSession.Instance.UserId));
        // The account with two devices is Two's in both cases: once it is asked, once it asks. The
        // other device never answers.
        var (asks, answers) = isAsked ? (One, Two) : (Two, One);
        if (isAsked) One.Press("FRIENDS");
        asks.Press("challenge friend");
        if (isAsked) other.See("accept challenge", 3);
        answers.Press("accept challenge", 3);
        Network.Advance(1);
        // The question has to leave the second device within a second of the answer given at the
        // first.
        Assert.False(other.Sees("accept challenge"));
        Network.Advance(5);
        foreach (var player in new[] { One, Two }) Assert.IsType<ChallengePopup>(In(player, static () => UIFrame.Instance!.GetCurrentWindow()));
        // Only the device that took part may change its window; the other one stays in the lobby.
        Assert.IsType<LobbyWindow>(In(other, static () => UIFrame.Instance!.GetCurrentWindow()));
    }

    [Fact]
    public void Whoever_challenges_a_friend_back_accepts()
    {
        BecomeFriends();
        One.Press("FRIENDS");
        One.Press("challenge friend");
        // Whoever presses as the question comes has meant what lies below.
        Two.See("accept challenge", 3);
        // Pressed while the question is open, this sends a challenge back, and it must count as a
        // yes: One can choose at once, and the match is found.
        Two.Game.Press("challenge friend");
        One.Press("challenge", 3);
        One.See("MATCH FOUND", 10);
        Two.See("MATCH FOUND", 10);
    }

    [Fact]
    public void A_challenge_leads_both_into_a_match_on_the_ground_of_their_choice()
    {
        BecomeFriends();
        var desktop = (HeadlessHost)Two.Game.Host;
        // The player is looking at something else, so the question has to reach him as a notice of
        // the desktop too.
        desktop.IsElsewhere = true;
        Challenge();
        Assert.Contains("Challenge", desktop.Notices);
        One.Press("INDOOR");
        One.Press("next ground");
        One.Press("higher level");
        // Two has pressed nothing since he accepted, so ground and level must have come over from
        // One.
        Two.See("DUBAI", 1);
        Two.See("LVL 2");
        // Counted just before the match is agreed. One, who starts it, pays a single gem, and Two
        // pays none.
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
        // PhysicsSceneManager.Instance is null until the match scene stands, so this waits for the
        // rematch to begin.
        Assert.True(Network.AdvanceUntil(() => In(One, static () => PhysicsSceneManager.Instance != null), 60));
        Assert.Equal(StadiumName.Indoor_Dubai, In(One, static () => PhysicsSceneManager.Instance!.Fixture.mCurrentStadiumName));
        Leave();
        // The same numbers as after the first match, so the rematch was free for both.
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
            // Leaving is possible only once the button can be reached, which may take a while as
            // the match loads. One confirms with YES, Two is told and presses OK, and both end at
            // the way out to the lobby.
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
        // Two has a dialog open when the question comes, here for his name and later for a
        // payment. Both times the question must lie on top and be pressed there.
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
        // One opens a panel of his own while he waits for the answer. It must not stand in the way
        // when the challenge window comes.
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
        // Makes the three friends directly at the backend, without requests and answers.
        Network.Backend.Do("", call =>
        {
            Quorvale.Backend.Friends.MeetHouse(call, call.Find(id)!);
            return 0;
        });
        // Each line is cut for a second, and eight are given to connect again and learn of the new
        // friends.
        foreach (var each in new[] { One, Two, three }) Network.Cut(each.Game, 1);
        Network.Advance(8);
        In(One, static () =>
        {
            // One asks both friends at the same moment, so a second challenge is still open when
            // Two accepts.
            foreach (var friend in DataContainer.Instance.friendsData.friends) EventStateHandler.Instance.SendChallenge(friend.User);
            return 0;
        });
        three.See("accept challenge", 3);
        Two.Press("accept challenge", 3);
        One.See("LEAVE", 2);
        // This refusal comes after One and Two have agreed. For 13 seconds, longer than a
        // challenge lives, One must hear neither of it nor of a timeout.
        three.Press("no");
        Assert.False(Network.AdvanceUntil(() => One.Sees("CHALLENGE REJECTED") || One.Sees("CHALLENGE TIMED OUT"), 13));
    }

    [Fact]
    public void Both_see_the_same_ground_also_in_the_next_challenge()
    {
        BecomeFriends();
        Challenge();
        One.Press("INDOOR");
        One.Press("next ground");
        Two.See("DUBAI", 2);
        // Leaves after the ground has been changed, so a position left over from the first
        // challenge would show up in the second.
        Two.Press("LEAVE");
        One.Press("challenge friend");
        Two.Press("accept challenge", 3);
        Network.Advance(2);
        // Both must begin the second challenge at item 0, though they had moved on from it in the
        // first.
        Assert.Equal((0, 0), (In(One, GroundInTheMiddle), In(Two, GroundInTheMiddle)));

        static int GroundInTheMiddle()
        {
            var grounds = Game.All<StadiumScrollView>().Single(static each => each.IsActive);
            // ScrollPosition may lie between two items, so it is rounded before ItemOf turns it
            // into the ground's number.
            return grounds.ItemOf((int)MathF.Round(grounds.ScrollPosition));
        }
    }

    [Fact]
    public void A_ground_that_one_of_them_has_not_is_fetched_while_the_other_one_reads_why_he_waits()
    {
        BecomeFriends();
        // Each player gets a store of his own, so a download by one leaves the ground missing for
        // the other.
        foreach (var player in new[] { One, Two }) In(player, () => { player.Game.Provide<ContentStore>(new ShortStore()); return 0; });
        Challenge();
        One.Press("next ground");
        One.Press("challenge");
        Two.See("OPPONENT IS DOWNLOADING...", 1);
        // One refuses the download at first, and Two must then read again that his friend is
        // choosing.
        One.Press("NO");
        Two.See("YOUR FRIEND IS CHOOSING", 1);
        // One fetches the ground in the first round and Two in the second; whoever is not fetching
        // reads why he waits.
        foreach (var (player, other) in new[] { (One, Two), (Two, One) })
        {
            // Only One starts the match. Two is asked by himself once One has finished, which the
            // eight seconds allow for.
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
        // The question must not come up later either, as the challenge has run out by now.
        Assert.False(Two.Sees("accept challenge"));
        // Puts the winnings away, so that the next challenge can be shown to him.
        Two.Collect();
        One.Press("challenge friend");
        Two.Press("no", 3);
        One.See("CHALLENGE REJECTED", 2);
        One.Press("challenge friend");
        One.See("CHALLENGE TIMED OUT", 13);
        // The question was left unanswered this time; half a second after One's timeout it has to
        // be gone.
        Network.Advance(0.5);
        Assert.False(Two.Sees("accept challenge"));
        One.Press("challenge friend");
        // Muting refuses at once and also keeps the next challenge from appearing.
        Two.Press("mute", 3);
        One.See("CHALLENGE REJECTED", 2);
        One.Press("challenge friend");
        Network.Advance(5);
        Assert.False(Two.Sees("accept challenge"));
        // After six minutes the mute is over, and a new challenge shows again.
        Network.SkipTime(TimeSpan.FromMinutes(6));
        One.Press("challenge friend");
        Two.See("accept challenge", 3);
        Network.Advance(1);
        // The key says yes to him, and not to what lies below.
        In(Two, () => { Two.Game.Press(Key.Enter); return 0; });
        Two.Press("LEAVE", 3);
        One.See("OPPONENT LEFT", 2);
        Challenge();
        // Each side has to notice the break within 2.1 seconds and name it from where he stands:
        // the other has gone, or his own line is missing.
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
        // The challenger's game drops out while his question is open. Two is told so, and half a
        // second later there must be nothing left to accept.
        Network.Drop(One.Game);
        Two.See("OPPONENT DISCONNECTED", 3);
        Network.Advance(0.5);
        Assert.False(Two.Sees("accept challenge"));
    }

    [Fact]
    public void Whoever_sits_in_a_room_already_is_not_called_out_of_it_by_the_friend_he_had_challenged()
    {
        BecomeFriends();
        // The one whose id comes first in ordinal order sits in the room, so the roles depend on
        // the ids and not on who is One.
        var (first, second) = string.CompareOrdinal(In(One, Id), In(Two, Id)) < 0 ? (One, Two) : (Two, One);
        first.Press("FRIENDS");
        first.Press("challenge friend");
        // He leaves the friends window without taking his challenge back, so it is still open when
        // he creates the room.
        first.Press("back");
        first.Press("ROOM");
        first.Press("CREATE ROOM");
        first.See("WAITING FOR OPPONENT", 3);
        var friend = In(first, Id);
        // His own challenge was on its way.
        In(second, () =>
        {
            // Two challenges that cross would otherwise count as an agreement. Here the first
            // already waits in a room, so he must stay there, and the second must not be left in a
            // challenge window.
            EventStateHandler.Instance.SendChallenge(DataContainer.Instance.friendsData.GetFriendData(friend)!);
            return 0;
        });
        Network.Advance(1);
        Assert.True(first.Sees("WAITING FOR OPPONENT"));
        Assert.False(second.Sees("LEAVE"));

        static string Id() => UserSession.Instance.UserId;
    }
}
