/*
 * Plays matches between two friends on one simulated network: the host opens a room and copies its
 * code, the guest types it, and the tests read what both screens and sessions show. OpenRoom
 * brings both to the room screen, so it comes before Enter, which types and joins for the guest.
 * Game state hangs on statics such as UserSession.Instance, so it is read through In, or after
 * Game.Enter, which chooses whose game is meant. Seconds pass only as the shared Network advances,
 * which is how broken lines and minimised games are timed against the steps.
 */
using Quorvale.Analytics;
using Quorvale.Engine;
using Quorvale.Tests.Network;
using SkiaSharp;

namespace Quorvale.Tests;

/// <summary>Two friends who meet by a code.</summary>
public sealed class RoomTests : TwoPlayers
{
    private Newcomer Host => One;
    private Newcomer Guest => Two;

    /// <returns>The code that the host sees.</returns>
    private string OpenRoom()
    {
        foreach (var player in new[] { Host, Guest })
        {
            player.ComeIntoLobby();
            player.Press("ROOM");
        }
        // One press moves the choice to Outdoor_Sharjah, the ground that the first test expects
        // the guest to find at his opponent.
        Host.Press("next ground");
        Host.Press("CREATE ROOM");
        Host.See("TELL YOUR FRIEND THIS CODE");
        Host.Press("copy code");
        return In(Host, static () => Game.Current.Host.Clipboard);
    }

    /// <summary>
    /// Needs the guest on the screen with the code field. The code goes in as lower case, so
    /// whoever joins this way also relies on the case not mattering.
    /// </summary>
    private void Enter(string code)
    {
        Guest.See("room code");
        // In wants a value back, and the assignment gives one; blocks without a value return 0.
        // First throws if no field is active, hence the wait above.
        In(Guest, () => Game.All<TextInput>().First(static input => input.IsActive).Text = code.ToLowerInvariant());
        Guest.Press("join room");
    }

    [Fact]
    public void They_play_on_the_ground_that_the_host_has_chosen_and_nobody_pays()
    {
        var code = OpenRoom();
        // One over a side keeps the match short and sets the upper bound of the balls counted
        // below.
        In(Host, static () => MatchManager.Instance.Room.Overs = 1);
        // While telemetry is answered with 500, the match_finish rows are still in Pending when
        // Results reads them. A null leaves all other calls to their usual answer.
        Network.Instead = static call => call.Address.Contains("telemetry") ? new HttpAnswer(500, "{}") : null;
        Enter(code);
        // Read before the match is found, so that a stake taken there would show at the end. Purse
        // holds coins and trophies, not gems.
        var before = (In(Host, Purse), In(Guest, Purse));
        Host.See("MATCH FOUND");
        Guest.See("MATCH FOUND");
        Assert.Equal(StadiumName.Outdoor_Sharjah, In(Guest, static () => MatchManager.Instance.Opponent!.Stadium));
        Host.PlayMatch(Skill.Of("good"));
        Guest.PlayMatch(Skill.Of("fair"));
        // Time is shared, so the long wait covers the match itself and the guest needs only a
        // little more.
        Host.See("EXIT TO LOBBY", 900);
        Guest.See("EXIT TO LOBBY", 60);
        var (first, second) = (In(Host, Score), In(Guest, Score));
        // Each game counts from its own side, so the pairs are crossed: 12 to 9 at the host must
        // be 9 to 12 at the guest.
        Assert.Equal((first.OurRuns, first.TheirRuns), (second.TheirRuns, second.OurRuns));
        Assert.InRange(first.OurBalls + first.TheirBalls, 4, 2 * Judge.BallsOfOver);
        Assert.Equal(before, (In(Host, Purse), In(Guest, Purse)));
        // Single fails on a missing row as well as on a second one, so each game has reported the
        // match once, with no coins won.
        Assert.All([Host, Guest], static player => Assert.Contains("\"coin_win\":0,", Assert.Single(In(player, Results))));
        // The legends remember it all the same.
        Network.Advance(3);
        // This only starts the call; its answer comes while AdvanceUntil moves the network on, and
        // only then may Result be read.
        var records = In(Guest, static () => NetworkService.ApiService.GetCharacterStatsAsync(UserSession.Instance.UserId, null));
        Assert.True(Network.AdvanceUntil(() => records.IsCompleted));
        // Compares two truths, not numbers: a guest who made no runs must have none in his
        // records, so the test holds however the match went.
        Assert.Equal(second.OurRuns > 0, records.Result!.CharStats.Any(static each => each.TotalRuns > 0));
        Host.Press("EXIT TO LOBBY");
        Host.See("PLAY");
        // The two are joined, so the text is empty only if neither a room code nor an invitation
        // is left.
        Assert.Equal("", In(Host, static () => UserSession.Instance.Seat.CustomRoomCode + UserSession.Instance.Seat.InviteId));

        static (int, int) Purse() => (UserSession.Instance.Coins, UserSession.Instance.Trophy);
        static FinalScore Score() => Game.Current.Find<MatchFlow>()!.Result!;
        static string[] Results() => [.. CustomAnalyticsService.Instance.Pending.Where(static row => row.Contains("\"match_finish\"", StringComparison.Ordinal))];
    }

    /// <summary>One has only just pressed his key down when the other one's question arrives; another time he answers in the last second.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Friends_who_have_talked_about_their_match_for_long_can_still_play_another_one(bool bothPress)
    {
        Enter(OpenRoom());
        Host.Press("leave", 120);
        Host.Press("YES");
        Guest.Press("OK", 60);
        Host.See("rematch");
        Guest.See("rematch");
        Network.Advance(150);
        // Where to touch is found out before the host asks, because Point needs the place and the
        // question may change what is shown.
        var key = In(Guest, static () => Game.Current.Reach(Game.Current.See("rematch")));
        // The finger goes down before the question and up 0.3 seconds after the host's press, so
        // the question falls into the middle of the guest's own press.
        if (bothPress) Point(TouchPhase.Began);
        Host.Press("rematch");
        if (bothPress)
        {
            Network.Advance(0.3);
            Point(TouchPhase.Ended);
        }
        else
        {
            Guest.See("accept rematch", 1);
            Network.Advance(18.5);
            Guest.Press("accept rematch");
        }
        Host.See("NEW MATCH IN 3", 5);
        Guest.See("NEW MATCH IN 2", 5);

        // Sends one phase of a touch to the guest's game; a press is whole only with Began and
        // then Ended.
        void Point(TouchPhase phase) => In(Guest, () =>
        {
            ((HeadlessHost)Game.Current.Host).Point(key, phase);
            return 0;
        });
    }

    [Fact]
    public void A_link_leads_into_the_room_and_whoever_vanishes_there_costs_nobody_anything()
    {
        OpenRoom();
        Host.Press("copy link");
        var link = In(Host, static () => Game.Current.Host.Clipboard);
        // He pastes it in another window, and is told there that somebody has come.
        var desktop = (HeadlessHost)Host.Game.Host;
        desktop.IsElsewhere = true;
        Guest.Press("back");
        In(Guest, () => { ProcessDeepLinkService.Instance.ParseDeeplinkURL(link); return 0; });
        // Read before the two have met, so a price taken at the meeting must have been given back
        // when the gems are compared at the end.
        var gems = In(Host, static () => UserSession.Instance.Gems);
        Guest.Press("FRIENDS");
        Guest.Press("back");
        Host.See("MATCH FOUND", 15);
        Assert.Equal("Your friend is here", Assert.Single(desktop.Notices));
        Network.Advance(1);
        Network.Drop(Guest.Game);
        Host.See("Opponent Left Match", 6);
        Host.See("CANCELED");
        Host.See("CREATE ROOM");
        Assert.Null(In(Host, static () => OpenMatch.Kept));
        Assert.Equal(gems, In(Host, static () => UserSession.Instance.Gems));
    }

    [Fact]
    public void Whoever_sleeps_through_his_match_does_not_begin_it_alone()
    {
        Enter(OpenRoom());
        Guest.See("MATCH FOUND");
        // He sleeps for 60 seconds, and 3 seconds in his line breaks for 2. The two advances make
        // 59, so he wakes during the last wait and must find himself outside the room.
        Network.Minimise(Guest.Game, 60);
        Network.Advance(3);
        Network.Cut(Guest.Game, 2);
        Network.Advance(56);
        Guest.See("CREATE ROOM", 15);
    }

    [Fact]
    public void A_third_one_finds_the_room_full()
    {
        var third = new Newcomer(Network, 3);
        third.ComeIntoLobby();
        third.Press("ROOM");
        third.See("room code");
        var code = OpenRoom();
        Enter(code);
        Host.See("MATCH FOUND");
        // Typed here as it was copied, since Enter only types for the guest.
        In(third, () => Game.All<TextInput>().First(static input => input.IsActive).Text = code);
        third.Press("join room");
        third.See("ROOM IS FULL");
        // What he types next takes the place of the wrong code.
        foreach (var letter in "AB") third.Game.Host.Typed.Add(letter);
        Network.Advance(0.1);
        Assert.Equal("AB", In(third, static () => Game.All<TextInput>().First(static input => input.IsActive).Text));
    }

    [Fact]
    public void Whoever_had_to_start_his_game_again_comes_back_into_his_own_room()
    {
        var code = OpenRoom();
        Host.Restart();
        Host.Press("ROOM");
        Host.See("room code");
        // The host comes by the code like any guest, but must land on the screen where he waits,
        // not in a match against himself.
        In(Host, () => Game.All<TextInput>().First(static input => input.IsActive).Text = code);
        Host.Press("join room");
        Host.See("TELL YOUR FRIEND THIS CODE");
        Enter(code);
        Host.See("MATCH FOUND");
        Guest.See("MATCH FOUND");
    }

    [Fact]
    public void Whoever_comes_while_his_friend_is_away_reads_why_nothing_begins()
    {
        var code = OpenRoom();
        Host.Restart();
        // The restarted host never goes back to the room. After 35 seconds the code must still be
        // known, or the guest would read that no room has it.
        Network.Advance(35);
        Enter(code);
        Guest.See("YOUR FRIEND IS NOT THERE", 25);
        Guest.See("CREATE ROOM");
    }

    /// <summary>It would lead nowhere, and his friend would type it in vain.</summary>
    [Fact]
    public void No_code_is_given_out_for_a_room_that_could_not_open()
    {
        Host.ComeIntoLobby();
        Host.Press("ROOM");
        Host.See("CREATE ROOM");
        Network.Advance(1);
        // Makes the host's game the current one, so that the next press goes straight to it and
        // the 0.07 seconds are counted from there.
        Host.Game.Enter();
        Game.Current.Press("CREATE ROOM");
        // The code is there, but not yet the room.
        Network.Advance(0.07);
        // The line stays away for 20 seconds, longer than the 1 and 10 allowed below, so the
        // failure must be told before it returns.
        Network.Cut(Host.Game, 20);
        Host.See("CREATING ROOM...", 1);
        Host.See("CHECK INTERNET CONNECTION", 10);
        Host.See("CREATE ROOM");
        Assert.False(Host.Sees("TELL YOUR FRIEND THIS CODE"));
    }

    /// <summary>His line to the matches takes longer to come back than that on which he asks for the room.</summary>
    [Fact]
    public void Whoever_knocks_before_his_line_is_back_is_let_in()
    {
        var code = OpenRoom();
        Network.Cut(Guest.Game, 3);
        // A tenth of a second more than the break, so the guest knocks just after the line could
        // return.
        Network.Advance(3.1);
        Enter(code);
        Host.See("MATCH FOUND", 15);
        Guest.See("MATCH FOUND", 1);
    }

    /// <summary>The line is back when the other one has just given up.</summary>
    [Fact]
    public void Nobody_begins_alone_after_a_broken_line()
    {
        var code = OpenRoom();
        // The guest enters 1 second into a break of 5, while the host cannot be reached.
        Network.Cut(Host.Game, 5);
        Network.Advance(1);
        Enter(code);
        Host.See("Match making cancelled", 20);
        Host.See("CREATE ROOM");
        Guest.See("CREATE ROOM");
    }

    [Fact]
    public void A_room_that_its_host_left_is_closed()
    {
        var code = OpenRoom();
        Host.Press("no");
        Host.See("CREATE ROOM");
        Enter(code);
        Guest.See("THE CUSTOM ROOM HAS EXPIRED");
        // Three characters are no code at all, while the five of the next one have the right form
        // but belong to no room. The guest stays at the field after each refusal, so Enter can
        // follow Enter.
        Enter("AB1");
        Guest.See("ENTER VALID ROOM CODE");
        Enter("AB1CD");
        Guest.See("NO ROOM HAS THIS CODE");
    }

    /// <summary>His line comes back while both stand in the room, and brings his record with it: the price is paid there.</summary>
    [Fact]
    public void Whoever_gets_back_what_his_room_has_cost_sees_it()
    {
        Enter(OpenRoom());
        Guest.See("MATCH FOUND");
        var had = In(Host, Gems);
        var read = In(Host, static () => UserSession.Instance.Refresh());
        // The gems must really have fallen first, otherwise the last check would pass without
        // anything having been given back.
        Assert.True(Network.AdvanceUntil(() => read.IsCompleted && In(Host, Gems) < had, 2), "The room costs nothing.");
        Network.Drop(Guest.Game);
        Assert.True(Network.AdvanceUntil(() => In(Host, Gems) == had, 30), "He still reads what he had paid.");

        static int Gems() => UserSession.Instance.Gems;
    }

    /// <summary>He has minimised the game to write his friend the code.</summary>
    [Fact]
    public void Whoever_was_away_for_a_minute_still_waits_in_his_room()
    {
        OpenRoom();
        var restarts = 0;
        In(Host, () =>
        {
            // The screen alone might look the same after a restart, so the requests for one are
            // counted, too.
            AppService.Instance.RestartRequested += () => restarts++;
            return 0;
        });
        Network.Minimise(Host.Game, 60);
        Network.Advance(63);
        Assert.True(Host.Sees("TELL YOUR FRIEND THIS CODE"));
        Assert.Equal(0, restarts);
    }

    [Fact]
    public void A_friend_looks_as_he_has_dressed_himself()
    {
        var code = OpenRoom();
        var (guest, bought) = In(Guest, static () =>
        {
            // Both have the same squad: two of the first one would look like a mirror.
            var captain = DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(UserSession.Instance.Squad[1])!;
            var shirt = InventoryItem.Of(InventoryBtnType.eUpperBody, captain)[1].Ids.First();
            captain.characterCoustumeIdHolder.PutOn(captain.mCharacterId, ModelMeshType.eUpperbody, shirt);
            return (Id: UserSession.Instance.UserId, Shirt: shirt);
        });
        // The guest already wears the shirt in his own game; here his account at the server gets
        // it, before he enters the room.
        Network.Backend.Do(guest, call =>
        {
            call.Player.VirtualGoods.Costumes.Add(new Api.Costume { Id = bought, Units = 1 });
            return true;
        });
        Enter(code);
        Host.See("MATCH FOUND");
        Network.Advance(1);
        // The outfit's key stands between underscores in the costume's id. Single fails if no
        // outfit or more than one fits.
        var colour = SKColor.Parse(Tables.Get<OutfitEntry[]>("outfits").Single(each => bought.Contains($"_{each.Key}_")).Shirt);
        Assert.Contains(colour, In(Host, static () => Game.All<Character>()
            .Select(static each => each.Object.Get<ModelView>()!.Colours.GetValueOrDefault("Shirt")).ToArray()));
    }

    [Fact]
    public void Whoever_came_and_went_while_the_host_was_away_leaves_no_match_behind()
    {
        var code = OpenRoom();
        Network.Minimise(Host.Game, 30);
        Enter(code);
        Network.Advance(35);
        // No match counted, none kept and no InterruptHandling alive: the host is back after 30 of
        // the 35 seconds, so he has had time to leave such a trace.
        Assert.Equal((0, null, null), In(Host, static () => (UserSession.Instance.MatchPlayed, OpenMatch.Kept, InterruptHandling.Instance)));
    }
}
