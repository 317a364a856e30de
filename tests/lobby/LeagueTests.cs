/*
 * Plays the league, its prizes and the table of all players through a simulated player, who
 * presses captions, looks for texts and lets a simulated clock run. A test that needs the game
 * first comes into the lobby, then sets up its case by backend orders, unseen wins, skipped time
 * or stored preferences. It then compares the screen with what LeagueApiFetch and UserSession
 * hold. Requests finish while the network is advanced, so a started task has to be driven to its
 * end before its result is read. Three theories check pure helpers for prize keys and time texts.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class LeagueTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for every test case, each InlineData row included,
    /// so each case has its own Newcomer and leaves no state to the next.
    /// </summary>
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    /// <summary>
    /// Looked up at every use and not kept in a field, so code that runs after a Restart asks the
    /// instance that is current then.
    /// </summary>
    private static LeagueApiFetch League => LeagueApiFetch.Instance!;

    [Fact]
    public void Everybody_sees_the_table_that_whoever_runs_the_server_keeps()
    {
        player.ComeIntoLobby();
        Assert.Equal(200, player.Network.Order(Routes.CreateLeaderBoard,
            new() { LeaderboardId = "club", Title = "Club Table", Description = "Ten points for each visit", Duration = 5 * 86400 }));
        // The board "club" has to exist before a record can name it. This is the one record that
        // the test writes, which is why place 1 is expected below.
        Assert.Equal(200, player.Network.Order(Routes.AddLeaderboardRecord,
            new() { LeaderboardId = "club", UserName = UserSession.Instance.Username, Score = 70, UpdateType = UpdateType.Set }));
        player.Restart();
        player.Press("LEAGUE");
        player.Press("CLUB TABLE");
        player.See("You're in place 1.");
        Assert.Contains(Game.All<LeagueRankItem>(), static row => row is { IsActive: true, Rank: 1 } && row.Caption == UserSession.Instance.Username);
        player.Press("TOP PLAYERS");
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void A_league_that_is_closed_shows_no_table_until_it_is_open_again()
    {
        player.ComeIntoLobby();
        // The details arrive while the network advances. The loop below reads entry 0, so it has
        // to wait for at least one.
        Assert.True(player.Network.AdvanceUntil(static () => League.mGetAllLeagueData.Details.Count > 0));
        // Closed comes first and open second: the second round thereby proves that the table
        // returns, and not just that an open league shows one.
        foreach (var isClosed in new[] { 1, 0 })
        {
            // The change is made on a copy and travels through the order. Set on the fetched entry
            // itself, the lock could show on the screen without the backend having any part in it.
            var league = League.mGetAllLeagueData.Details[0].Clone();
            league.Locked = isClosed;
            Assert.Equal(200, player.Network.Order(Routes.CreateLeague, league));
            player.Press("LEAGUE");
            player.See(isClosed == 1 ? "LEAGUE HAS ENDED" : "LEAGUE ENDS IN");
            Assert.Equal(isClosed == 1, player.Sees("THE LEAGUE IS CLOSED"));
            Assert.Equal(isClosed == 0, player.Sees(UserSession.Instance.Username));
            player.Press("back");
        }
    }

    [Fact]
    public void Nobody_is_promised_to_move_up_from_the_highest_division_of_all()
    {
        player.ComeIntoLobby();
        // The two divisions on either side of the limit: Cosmic IV still promotes 10, Cosmic V
        // promotes 0 and shows the text for the highest of all instead.
        foreach (var (division, isHighest) in new[] { (4, false), (5, true) })
        {
            Assert.Equal(200, player.Network.Order(Routes.AddPlayerToSpecificLeague,
                new() { UserId = UserSession.Instance.UserId, LeagueTier = nameof(Leagues.Cosmic), Division = $"{division}" }));
            player.Press("LEAGUE");
            player.See($"COSMIC {(isHighest ? "V" : "IV")}");
            player.Game.Enter();
            Assert.Equal(isHighest, Game.All<Label>().Any(static label => label.IsActive && label.Text.Contains(LeagueRankingControllerWindow.HighestOfAll)));
            Assert.Equal(isHighest ? 0 : 10, League.Zones(League.getCurrentLeagueInfo!.UserRecords[0]).Promotion);
            player.Press("back");
        }
    }

    [Fact]
    public void A_week_ends_with_a_new_division_and_pays_its_prize_once()
    {
        player.ComeIntoLobby();
        // Whoever has played takes part.
        player.Press("PLAY");
        player.Press("back");
        for (var i = 0; i < 5; i++) player.WinMatchUnseen();
        player.ReadNews();
        player.Press("LEAGUE");
        player.See("BEGINNER I");
        Assert.True(player.Game.Sees("LEAGUE ENDS IN"));
        // The same user name in two rows would mean that somebody takes two places in one league.
        Assert.Distinct(League.getCurrentLeagueInfo!.Records.Select(static row => row.Username));
        // Whoever stands beside him can be looked at.
        player.Network.Advance(3);
        var own = League.getCurrentLeagueInfo.UserRecords[0].Rank;
        // The row directly below his own. First throws if he stands last, so the test needs
        // somebody behind him.
        var rival = League.getCurrentLeagueInfo.Records.First(row => row.Rank == own + 1);
        player.Press(rival.Username);
        player.See(rival.Username.ToUpperInvariant());
        Assert.False(player.Sees("ADD FRIEND"));
        player.Press("BEST FIVE");
        player.Press("back");
        player.Press("TOP PLAYERS");
        player.See("TABLE CLOSES IN");
        player.Network.Advance(3);
        player.Game.Enter();
        // Rows without a place and his own row are left out. Reaches leaves out rows that exist
        // but can't be clicked where they are, for instance because they are scrolled out of
        // sight.
        player.Press(Game.All<LeagueRankItem>()
            .First(row => row.Rank > 0 && row.Caption != UserSession.Instance.Username && Game.Current.Reaches(row.Caption)).Caption);
        player.See("BEST FIVE");
        player.Press("back");
        // He finds the table that he has left.
        player.See("TABLE CLOSES IN");
        player.Press("back");
        player.See("PLAY");
        // His own name still leads to himself.
        player.Press("profile");
        player.See("edit name");
        player.Press("back");
        player.See("PLAY");

        // The week runs out while the clock is skipped, and the restarted game then opens with the
        // result of the league that has ended.
        player.Network.SkipTime(TimeSpan.FromDays(7));
        player.Restart();
        player.See("LAST WEEK");
        // Rank and prize are read before anything is claimed, so that the payment further down is
        // measured against what this rank was due.
        var rank = (int)League.getLastLeagueInfo!.UserRecords[0].Rank;
        var prize = League.GetRewardDataForRank(rank)!;
        player.Press("CONTINUE");
        player.See("PROMOTED TO NEXT DIVISION");
        Assert.True(player.Game.Sees("BEGINNER II"));
        // A prize that nobody takes waits, and lets him go.
        player.Press("see prize");
        player.See("claim");
        player.Game.Host.KeysPressed.Add(Key.Escape);
        player.See("PLAY");
        // Within the same session the unclaimed prize does not come back by itself, even after
        // five more seconds. The restart below brings it up again.
        player.Network.Advance(5);
        Assert.False(player.Sees("LAST WEEK"));
        player.Restart();
        player.See("LAST WEEK");
        player.Press("CONTINUE");
        player.Press("see prize");
        // Taken directly before the claim, so that nothing earned earlier counts as part of the
        // prize.
        var (coins, gems) = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        player.Press("claim");
        // Coins and gems fly to their counters, and nobody has to put them away. Meanwhile they lead nowhere.
        player.Network.Advance(0.3);
        // Sees asks whether the button is on the screen, Reaches whether a click would get to it.
        // During the flight the first must hold and the second must not.
        Assert.True(player.Game.Sees("more gem"));
        Assert.False(player.Game.Reaches("more gem"));
        player.See("PLAY", 5);
        // A lower bound: at least the prize must have arrived, and further income does not fail
        // the test. int.MaxValue just leaves the top open.
        Assert.InRange(UserSession.Instance.Coins, coins + prize.coins, int.MaxValue);
        Assert.InRange(UserSession.Instance.Gems, gems + prize.gems, int.MaxValue);

        // The purse after the claim. After another restart it has to be exactly the same, which a
        // second payment would break.
        var after = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(5);
        Assert.False(player.Sees("LAST WEEK"));
        Assert.Equal(after, (UserSession.Instance.Coins, UserSession.Instance.Gems));
        // Complaints that mention the sound card are tolerated, since they concern the machine and
        // not the game. Any other one fails the test.
        Assert.DoesNotContain(player.Complaints, static text => !text.Contains("sound card"));
    }

    /// <summary>
    /// Unlike the tests that restart, this one leaves the game running across the skipped eight
    /// days, so the running game itself has to notice that the week is over and show it within ten
    /// seconds.
    /// </summary>
    [Fact]
    public void Whoever_lets_the_game_sleep_for_more_than_a_week_still_hears_how_the_league_has_ended()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("back");
        player.WinMatchUnseen();
        player.ReadNews();
        player.Network.SkipTime(TimeSpan.FromDays(8));
        player.See("LAST WEEK", 10);
    }

    [Fact]
    public void A_prize_whose_answer_is_lost_comes_by_itself_and_is_not_offered_again()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("back");
        for (var i = 0; i < 5; i++) player.WinMatchUnseen();
        player.ReadNews();
        player.Network.SkipTime(TimeSpan.FromDays(7));
        player.Restart();
        player.See("LAST WEEK");
        player.Press("CONTINUE");
        player.Press("see prize");
        var (coins, prize) = (UserSession.Instance.Coins, League.GetRewardDataForRank((int)League.getLastLeagueInfo!.UserRecords[0].Rank)!);
        // The backend hears him, and he does not hear the backend.
        player.Network.Instead = call =>
        {
            if (!call.Address.Contains(Routes.ClaimLeagueRewards.Path)) return null;
            // The backend is asked directly and so books the claim before the exception below
            // hides its answer. It takes the address from "/v1" onwards, without the host; an
            // address that lacks "/v1" would make the slice throw.
            player.Network.Backend.Answer(call.Method, call.Address[call.Address.IndexOf("/v1", StringComparison.Ordinal)..], "",
                call.Authorization, call.Body ?? "", call.Number);
            throw new HttpRequestException("The line is cut.");
        };
        player.Press("claim");
        player.Collect();
        // It has come by itself: nobody offers it twice.
        player.See("PLAY");
        // An exact sum, unlike the lower bound in the weekly test: less would mean that the lost
        // prize never came, more that it was paid again.
        Assert.Equal(coins + prize.coins, UserSession.Instance.Coins);
    }

    [Fact]
    public void Nobody_falls_in_the_table_of_a_new_week()
    {
        player.ComeIntoLobby();
        Read();
        // Planted after a first reading, so that the next one meets a remembered rank. Within the
        // same week it has to survive that reading; the first reading of a new week sets it to 0,
        // so no fall is worked out from last week's table.
        League.MyLastRankInLeague = 2;
        Read();
        Assert.Equal(2, League.MyLastRankInLeague);
        player.Network.SkipTime(TimeSpan.FromDays(7));
        Read();
        Assert.Equal(0, League.MyLastRankInLeague);

        void Read()
        {
            // Starts the request and advances the network until it is done. Without this the
            // assertions would look at the rank before the answer has been dealt with.
            var place = League.GetCurrentLeagueInfo();
            Assert.True(player.Network.AdvanceUntil(() => place.IsCompleted));
        }
    }

    [Fact]
    public void Who_stands_where_he_stood_reads_what_the_next_place_takes_and_is_not_held_up()
    {
        player.ComeIntoLobby();
        var place = League.GetCurrentLeagueInfo();
        Assert.True(player.Network.AdvanceUntil(() => place.IsCompleted));
        var own = League.getCurrentLeagueInfo!.UserRecords[0];
        // The remembered rank is made equal to the present one, which makes this the case of a
        // player who has not moved.
        League.MyLastRankInLeague = (int)own.Rank;
        // The place above him has the smaller rank. First throws if he already leads the table.
        var next = League.getCurrentLeagueInfo.Records.First(each => each.Rank == own.Rank - 1);
        Game.First<UIController>()!.ShowLastMatchLeague();
        player.See($"YOUR PLACE: {own.Rank}");
        // Passing takes one more than the gap: with 40 against 50 the text has to say 11, since 10
        // would only draw level. The doubled braces leave a literal {medal} in the string, which
        // Plain then turns into what the screen shows.
        player.See(TextBlock.Plain($"{next.Score - own.Score + 1} more {{medal}} and you pass {next.Username}."));
        player.See("PLAY", 4);
    }

    [Fact]
    public void Who_looks_on_while_the_table_of_all_players_closes_hears_how_he_has_ended()
    {
        player.ComeIntoLobby();
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.LeagueRankingControllerWindow);
        player.Press("TOP PLAYERS");
        player.See("TABLE CLOSES IN");
        var left = DataContainer.Instance.leaderboardConfigHolder.TimeLeft;
        // Stops five seconds before the end, so that the table closes while the player has it open
        // and not during the skip.
        player.Network.SkipTime(left - TimeSpan.FromSeconds(5));
        // The league's week ends in the same moment, and comes first.
        player.See("LAST WEEK");
        player.Press("CONTINUE");
        // Who hasn't played all week has won nothing there.
        player.Press("see prize");
        player.See("THE TABLE IS CLOSED");
        Assert.True(player.Sees("CONTINUE"));
        player.Press("claim table prize");
        Assert.False(player.Sees("THE TABLE IS CLOSED"));
        player.Press("back");
        player.See("PLAY");
    }

    [Fact]
    public void What_cannot_be_read_now_comes_when_the_line_is_back_and_locks_nobody_in()
    {
        player.ComeIntoLobby();
        // The line is down for 20 seconds, long enough for the first loading of the league to
        // fail, and comes back while the player is still in the window.
        player.Network.Cut(player.Game, 20);
        player.Press("LEAGUE");
        player.See("COULDN'T LOAD THE LEAGUE");
        player.Press("TOP PLAYERS");
        // The failure belongs to the league's page and must not stay on the screen once he has
        // changed to the other one.
        Assert.False(player.Sees("COULDN'T LOAD THE LEAGUE"));
        player.Press("MY LEAGUE");
        player.See("BEGINNER I");
        Assert.False(player.Sees("TRY AGAIN"));
        player.Press("back");
        player.See("PLAY");

        player.Network.Cut(player.Game, 25);
        Doors.Open(UIController.UIWindowName.UISpinWheel);
        player.See("TRY AGAIN");
        player.Press("back");
        player.See("PLAY");
        Doors.Open(UIController.UIWindowName.UISpinWheel);
        player.See("TRY AGAIN");
        // Waits for the whole length of the cut once more. Part of it has already passed, so the
        // line is back by the time he tries again.
        player.Network.Advance(25);
        player.Press("TRY AGAIN");
        player.Press("spin");
        player.See("YOU WON!");
    }

    [Fact]
    public void What_was_won_comes_before_the_table_of_the_league()
    {
        player.ComeIntoLobby();
        ComeBackWithVictory();
        // The first trophies bring a legend, who waits until he is called; the next ones a badge.
        player.Network.Advance(6);
        Assert.False(player.Sees("NEW LEGEND UNLOCKED"));
        player.Press("LEGEND");
        player.See("NEW LEGEND UNLOCKED");
        player.Collect();
        // The second victory brings the badge, and the league's table has to hold back behind it.
        // Once the news is read, the third victory has nothing else to show and brings the table.
        ComeBackWithVictory();
        player.See("TRAINEE II");
        Assert.False(player.Sees("LEAGUE ENDS IN"));
        player.ReadNews();
        ComeBackWithVictory();
        player.See("LEAGUE ENDS IN");
        // Nobody has to click it away.
        player.See("PLAY", 8);
    }

    [Fact]
    public void A_table_that_does_not_come_keeps_nobody_from_his_lobby()
    {
        player.ComeIntoLobby();
        // Three wins and the reading of their news use up the first rewards. Otherwise one of them
        // could stand before the lobby, and the test would not get as far as the missing table.
        for (var i = 0; i < 3; i++) player.WinMatchUnseen();
        player.ReadNews();
        // Calls for the user's league time out and the others go through, so it is this one answer
        // that the lobby has to do without.
        player.Network.Instead = static call => call.Address.Contains("user_league") ? throw new TimeoutException() : null;
        ComeBackWithVictory();
        player.See("PLAY", 6);
        // It comes too late now.
        player.Network.Advance(30);
        // A tenth of a second leaves no time to close anything: the lobby must be in view already,
        // with no late table on top of it.
        player.See("PLAY", 0.1);
    }

    /// <summary>As from a match: he has not been in the lobby since.</summary>
    private void ComeBackWithVictory()
    {
        // He leaves the lobby's page first, so that the return below is a real change of place.
        player.Press("MISSIONS");
        player.Network.Advance(2);
        var told = UnseenMatch.Win();
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        // The flag has to be set before the change of state is handled, because it marks the
        // return as one from a match.
        Game.Current.Find<MatchFlow>()!.comingBackToLobbyFromGameplay = true;
        Game.First<UIController>()!.DoAfterGameFlowStateChange(0);
        player.Network.Advance(3);
    }

    [Fact]
    public void A_move_in_the_table_of_all_players_is_told_once()
    {
        player.ComeIntoLobby();
        Look();
        // The preference holds the place that he saw last, whatever its name says. Seven more
        // means that he stood seven places lower, so the next look has to show a climb of 7. That
        // look stores the present place, and the one after it finds 0.
        Preferences.Set(Constants.PlayerPrefNames.LbRankChangeBy, Preferences.GetInt(Constants.PlayerPrefNames.LbRankChangeBy) + 7);
        Assert.Equal(7, Look());
        Assert.Equal(0, Look());

        int Look()
        {
            player.Press("LEAGUE");
            player.Press("TOP PLAYERS");
            player.Network.Advance(3);
            player.Game.Enter();
            // Adds up the moves of all active rows, so an arrow on somebody else's row would spoil
            // the expected sum too.
            var moves = Game.All<LeagueRankItem>().Where(static row => row.IsActive).Sum(static row => row.Change);
            player.Press("back");
            player.See("PLAY");
            return moves;
        }
    }

    [Fact]
    public void Who_points_at_his_league_hears_how_he_stands_among_all_players()
    {
        player.ComeIntoLobby();
        player.Press("LEAGUE");
        player.Press("TOP PLAYERS");
        player.Press("back");
        player.See("PLAY");
        // Reading the table of all players has stored his place here. Adding 4 makes the stored
        // place worse than the real one, which the hint has to tell as "4 up".
        var place = Preferences.GetInt(Constants.PlayerPrefNames.LbRankChangeBy);
        Preferences.Set(Constants.PlayerPrefNames.LbRankChangeBy, place + 4);
        // The tiles have slid in.
        player.Network.Advance(2);
        // Middle is a point on the canvas, while the pointer lives in window coordinates, hence
        // the conversion. It is taken after the tiles have come to rest, or the pointer would
        // miss.
        player.Game.Host.Hover = Game.Service<Canvases>().ToWindow(player.Game.See("LEAGUE").Middle);
        player.Network.Advance(1);
        player.Game.Enter();
        Assert.Contains(Game.All<VanishingPopupItem>(), hint => hint.IsActive && hint.Caption.EndsWith($"Among all players: place {place}, 4 up."));
    }

    /// <summary>
    /// A key is a single place or a span with both ends included: 10 still belongs to "4_10", and
    /// 11 finds nothing and gives null. The keys come unsorted, and "x_5", which is no span of
    /// numbers, is passed over without an exception.
    /// </summary>
    [Theory]
    [InlineData(1, "1")]
    [InlineData(3, "2_3")]
    [InlineData(10, "4_10")]
    [InlineData(11, null)]
    public void A_place_finds_its_prize(int rank, string? key) => Assert.Equal(key, LeagueApiFetch.KeyOf(["4_10", "2_3", "1", "x_5"], rank));

    /// <summary>
    /// Parts that are zero are left out, so 7200 is "2h". 93784 is 86400 + 7200 + 180 + 4: as soon
    /// as there are days, the 4 seconds are dropped.
    /// </summary>
    [Theory]
    [InlineData(59, "59s")]
    [InlineData(7200, "2h")]
    [InlineData(86400, "1d")]
    [InlineData(93784, "1d 2h 3m")]
    public void Time_reads_as_players_expect(long seconds, string text) => Assert.Equal(text, LeagueNames.TimeText(seconds));

    /// <summary>
    /// 200000 is more than two days: 172800 for the days, 25200 for 7 hours, 1980 for 33 minutes,
    /// and 20 seconds that go untold. 100000 is less, so its hours run past 24: 97200 + 2760 + 40
    /// gives 27H:46M:40S. Zero parts stay, as 59 shows.
    /// </summary>
    [Theory]
    [InlineData(200000, "2D:7H:33M")]
    [InlineData(100000, "27H:46M:40S")]
    [InlineData(59, "0H:0M:59S")]
    public void The_table_of_all_players_counts_the_last_two_days_in_hours(long seconds, string text) => Assert.Equal(text, LeagueNames.TimeOfAll(seconds));

    [Fact]
    public void A_score_without_a_name_is_the_players_own_and_belongs_to_the_tour_that_he_has_chosen()
    {
        player.ComeIntoLobby();
        var sent = new List<string>();
        player.Network.Instead = call =>
        {
            if (call.Address.Contains("/league/update_score")) sent.Add(call.Body!);
            return null;
        };
        // Differs from the 7 that is passed below, so that the bodies sent reveal which of the two
        // numbers was used.
        DataContainer.Instance.toursData.currentTourIndex = 2;
        var api = NetworkService.ApiService;
        var answers = new[] { api.SetUserScore("", 7, 0, null), api.SetUserScore("", 7, 1000, null), api.SetUserScore("somebody", 7, 1, static _ => { }) };
        Assert.True(player.Network.AdvanceUntil(() => answers.All(static each => each.IsCompleted)));
        // Nothing that a game says makes a table grow, and nobody speaks for another one.
        Assert.Equal([true, false, null], answers.Select(static each => each.Result?.Success));
        // Without a name the chosen tour, 2, replaces the 7 that was passed; with a name the 7
        // goes out as it is. All three requests are sent, including the two that bring no success.
        Assert.Equal([2, 2, 7], sent.Select(static body => System.Text.Json.JsonDocument.Parse(body).RootElement.GetProperty("h_t_u").GetInt32()));
        Assert.Contains(UserSession.Instance.UserId, sent[0]);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    public void The_first_three_stand_above_the_table_and_nobody_stands_there_twice(int own)
    {
        player.ComeIntoLobby();
        var table = new LeagueTable(UIFrame.Instance!.Object, hasPodium: true) { Place = Place.Centre(0, 0, 1200, 900) };
        // Twenty rows with falling scores, 99 for the first place and 80 for the last. The player
        // is "Me" at the place under test: 2 puts him on the podium, 5 into the rows.
        table.PopulateLeagueRankingData(Enumerable.Range(1, 20)
            .Select(rank => new RankItemData(rank, rank == own ? "Me" : $"Side {rank}", 1, "", 0, 10, 100 - rank, rank == own)), promotionZone: 4);
        table.ScrollToPosition(own);
        // From the podium into the table, and out of it.
        table.ShowMove(own == 2 ? 9 : 1);
        player.Network.Advance(3);
        player.Game.Enter();
        // Rows that are faded out or have no place don't count, as nobody sees them. What is left
        // has to begin at rank 4, since the podium shows the first three.
        var rows = Below(table).OfType<LeagueRankItem>().Where(static row => row is { IsActive: true, Opacity: > 0, Rank: > 0 }).ToArray();
        Assert.Equal(4, rows.Min(static row => row.Rank));
        // Rows are counted once per rank, so two rows for the same place are taken as one. On the
        // podium he must be missing from the rows, otherwise be there once.
        Assert.Equal(own == 2 ? 0 : 1, rows.DistinctBy(static row => row.Rank).Count(static row => row.Caption == "Me"));
        // The steps are sorted by name because their order as children is no matter here. "Me" is
        // sorted as if it were "Side 2", which puts it between the other two.
        Assert.Equal(own == 2 ? ["Side 1", "Me", "Side 3"] : ["Side 1", "Side 2", "Side 3"],
            Below(table.Children.OfType<LeaguePodium>().Single()).OfType<TouchedPicture>().Select(static step => step.Caption).Order(StringComparer.Ordinal)
                .OrderBy(static name => name == "Me" ? "Side 2" : name));
        table.Destroy();

        // Walks the whole tree below the parent, with a child before its own descendants; the
        // parent itself is not part of the result.
        static IEnumerable<SceneObject> Below(SceneObject parent) => parent.Children.SelectMany(static child => Below(child).Prepend(child));
    }

    [Fact]
    public void Whoever_one_sees_in_a_table_leads_the_side_on_its_own_page_too()
    {
        player.ComeIntoLobby();
        var api = NetworkService.ApiService;
        var (league, all) = (League.GetCurrentLeagueInfo(), LeagueApiFetch.GetLeaderboardRecords());
        Assert.True(player.Network.AdvanceUntil(() => league.IsCompleted && all.IsCompleted));
        // The two tables carry the captain in different fields, so both are brought into one
        // shape. Single also demands that a record of the table of all players names exactly one
        // character.
        var faces = league.Result!.Records.Select(static row => (row.UserId, Captain: row.Data))
            .Concat(all.Result!.Records.Select(static row => (row.UserId, Captain: row.MatchCharacters.Single())));
        // Takes the first of every seven, so rows 0, 7, 14 and so on, from both tables, which
        // spares a request per row. The player himself is left out, because the pages are asked
        // for as an opponent's.
        foreach (var (id, captain) in faces.Where(static each => each.UserId != UserSession.Instance.UserId).Chunk(7).Select(static some => some[0]))
        {
            var page = api.GetProfileDetailsAsync(id, forceUpdate: false, isOpponent: true, static _ => { });
            Assert.True(player.Network.AdvanceUntil(() => page.IsCompleted));
            Assert.Equal(page.Result!.User.Inventory.TopCharacters[0].Id, captain);
        }
    }
}
