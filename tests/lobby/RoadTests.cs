using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>From the first start over a whole match back into the lobby, by pressing the buttons that a player sees.</summary>
public sealed class RoadTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    private static (int Coins, int Trophies) Balance => (UserSession.Instance.Coins, UserSession.Instance.Trophy);

    [Fact]
    public void A_new_player_plays_his_first_match_and_finds_his_prize_in_the_lobby()
    {
        player.ComeIntoLobby();
        var before = Balance;
        var tour = DataContainer.Instance.toursData.ToursDataList[0];

        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.PlayMatch(Skill.Of("good"));
        player.See("SCOREBOARD", 1500);

        var result = Game.Current.Find<MatchFlow>()!.Result!;
        var won = result.Won;
        var expected = won ? (before.Coins + tour.fee, before.Trophies + tour.winTrophy)
            : (before.Coins - tour.fee, Math.Max(0, before.Trophies - tour.loseTrophy));
        Assert.Equal(expected, Balance);
        Assert.True(player.Game.Sees(won ? "YOU WIN!" : "YOU LOSE!"), $"{result}");
        // What was best can be seen again, and then the way goes on.
        player.Press("SCOREBOARD");
        player.Press("HIGHLIGHTS");
        player.Press("eFullInning");
        player.Press("WATCH");
        player.See("FASTER");
        player.Network.Advance(6);
        player.Press("close");
        player.Press("BACK");
        player.See("HIGHLIGHTS");
        player.Press("BACK");
        player.ReturnToLobby();
        player.See("PLAY");
        Assert.True(player.Game.Sees(Numbers.Grouped(expected.Item1)), "The strip shows another balance.");
        Assert.Equal(won, UserSession.Instance.Kits.GetChest(0) != null);
        Assert.DoesNotContain(player.Complaints, static text => !text.Contains("sound card"));

        // His legends are remembered for it.
        var records = NetworkService.ApiService.GetCharacterStatsAsync(UserSession.Instance.UserId, null);
        Assert.True(player.Network.AdvanceUntil(() => records.IsCompleted));
        var legends = DataContainer.Instance.allCharactersDataHolderObj;
        Assert.Equal(new[] { result.StarBatsman, result.StarBowler }.Order(),
            records.Result!.CharStats.Where(static each => each is { StarsEarned: 1, MatchesPlayed: 1 })
            .Select(each => legends.GetCharacterEnumFromId(each.Id)).Order());

        var id = UserSession.Instance.UserId;
        player.Restart();
        player.See("PLAY");
        Assert.Equal((id, expected), (UserSession.Instance.UserId, Balance));
    }

    /// <summary>From MATCH FOUND to the moment in which somebody is asked who plays.</summary>
    [Fact]
    public void Whoever_has_played_on_a_ground_before_is_on_the_field_sooner()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        var first = WayToField();
        player.PlayMatch(Skill.Of("good"));
        player.See("next match", 1500);
        player.Game.Enter();
        // Else the next one might be his first between walls.
        MatchManager.Instance.GroundToTry = StadiumName.Outdoor_Mumbai;
        player.Press("next match");
        Assert.InRange(WayToField(), 5, 0.7 * first);

        double WayToField()
        {
            player.See("MATCH FOUND");
            var from = player.Network.Now;
            Assert.True(player.Network.AdvanceUntil(() => PhysicsSceneManager.Instance != null, 60));
            return player.Network.Now - from;
        }
    }

    /// <summary>A match holds its ground, its figures and its book, and the lobby before it all its menus. If each stayed, an evening would fill the machine's memory.</summary>
    [Fact]
    public void Nothing_holds_on_to_a_match_that_is_over()
    {
        player.ComeIntoLobby();
        var lobby = SeeLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.PlayMatch(Skill.Of("good"));
        var match = SeeMatch();
        player.See("SCOREBOARD", 1500);
        player.ReturnToLobby();
        player.See("PLAY");
        player.Network.Advance(5);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.False(match.TryGetTarget(out _), "Somebody still holds it.");
        Assert.False(lobby.TryGetTarget(out _), "Somebody still holds the lobby before it.");
    }

    /// <summary>In a method of its own, so that no register of the caller keeps it.</summary>
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private static WeakReference<PhysicsSceneManager> SeeMatch() => new(PhysicsSceneManager.Instance!);

    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private static WeakReference<LobbyWindow> SeeLobby() => new((LobbyWindow)UIFrame.Instance!.GetCurrentWindow()!);

    [Fact]
    public void Who_has_never_held_a_bat_plays_a_friendly_first_and_leaves_it_when_he_can()
    {
        player.ComeIntoLobby("NEW HERE");
        var before = Balance;
        var told = "";
        player.Network.Instead = call =>
        {
            if (call.Body?.Contains("\"match_shot_information\"") == true) told = call.Body;
            return null;
        };
        player.Press("PLAY");
        player.See("A FRIENDLY");
        Assert.False(player.Sees("about boosters"), "Boosters stay at home, so nobody may choose any.");
        Assert.False(player.Sees("training match"), "It isn't counted.");
        player.Press("play tour");
        player.PlayMatch(Skill.Of("good"));
        // It asks by itself once he has hit four balls, and the match stands still meanwhile.
        player.Press("PLAY ON", 400);
        player.Press("skip match");
        player.Press("REAL MATCHES");
        player.See("play tour");
        Assert.True(player.Sees("about boosters") && player.Sees("training match") && !player.Sees("A FRIENDLY"));
        Assert.Equal((before, 0), (Balance, UserSession.Instance.MatchPlayed));

        player.Press("play tour");
        player.See("MATCH FOUND");
        Assert.NotEqual(MatchType.eFirstTraineeMatchOutdoor, Game.Current.Find<MatchFlow>()!.Kind);
        Assert.Contains("\"match_skip\":1", told);
        Assert.DoesNotContain(player.Complaints, static text => !text.Contains("sound card"));
    }

    /// <summary>A second opening would end while the coin is in the air, and nobody would be asked.</summary>
    [Fact]
    public void A_popup_that_closes_over_the_opening_does_not_cost_the_toss()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        Until(GameFlowState.eStadiumIntroState);
        player.Network.Advance(1);
        UIFrame.Instance!.GetWindow<VsWindow>(nameof(VsWindow))!.UpdateWindow();
        Until(GameFlowState.eTossState);
        player.Network.Advance(1.4);
        Assert.Equal(GameFlowState.eTossState, GameFlowManager.Instance.GetCurrentGameFlowState);

        void Until(GameFlowState state) =>
            Assert.True(player.Network.AdvanceUntil(() => GameFlowManager.Instance.GetCurrentGameFlowState == state, 60), $"{state} never comes.");
    }

    /// <summary>It is a victory like any other, though nobody has made the last run.</summary>
    [Fact]
    public void Who_wins_by_the_rivals_wrong_balls_celebrates_too()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.PlayMatch(Skill.Of("fair"));
        Assert.True(player.Network.AdvanceUntil(static () => PhysicsSceneManager.Instance is { mCurrentGamePlayState: GamePlayState.eBowlerRunnerUp }, 200));
        InterruptHandling.Instance!.End(won: true, WonBy.WrongBalls);
        player.See("EXCEEDED EXTRA LIMIT");
        player.Press("OK");
        Assert.True(player.Network.AdvanceUntil(static () => Game.First<VictoryCutscene>() != null, 30), "Nobody celebrates.");
        player.See("YOU WIN!", 60);
        player.See("EXCEEDED EXTRA LIMIT");
    }

    /// <summary>He has fewer runs than those whom he has beaten.</summary>
    [Fact]
    public void Who_wins_by_the_rivals_wrong_balls_and_closes_the_game_at_once_has_won()
    {
        player.ComeIntoLobby();
        // In this one the computer bats first.
        UserSession.Instance.MatchPlayed = 1;
        player.Press("PLAY");
        player.Press("play tour");
        player.PlayMatch(Skill.Of("fair"));
        Assert.True(player.Network.AdvanceUntil(static () =>
            PhysicsSceneManager.Instance is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlerRunnerUp }, 900));
        var judge = PhysicsSceneManager.Instance!.scoreboard.Judge;
        for (var wrong = 0; wrong < Judge.MaxNoBallCounterToLoose; wrong++) judge.Count(new JudgedBall(BallResult.eWideBall, 0, 1));
        Assert.True(judge.Batting.mTotalScore < judge[BattingSide.First].mTotalScore);
        player.Network.Advance(3);
        player.Restart();
        player.See("PLAY");
        Assert.True(player.Network.AdvanceUntil(static () => UserSession.Instance.MatchWon == 1, 10), "He has lost it.");
    }

    /// <summary>It was settled from another device, or too long ago.</summary>
    [Fact]
    public void Who_wins_a_match_that_the_backend_does_not_count_reads_so_and_sees_no_prize()
    {
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        var (kits, before) = (Kits, Balance);
        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.PlayMatch(Skill.Of("fair"));
        Assert.True(player.Network.AdvanceUntil(static () => PhysicsSceneManager.Instance is { mCurrentGamePlayState: GamePlayState.eBowlerRunnerUp }, 200));
        player.Network.Instead = static call => call.Address.Contains("bot_match_end") ? new HttpAnswer(409, """{"message":"THIS MATCH IS OVER"}""") : null;
        InterruptHandling.Instance!.End(won: true, WonBy.WrongBalls);
        player.Press("OK");
        player.See("YOU WIN!", 90);
        player.See("THE SERVER DID NOT COUNT THIS MATCH: NO KIT, NO PRIZE");
        Assert.Empty(Game.All<GainTile>().Where(static tile => tile.Caption.Contains("KIT") || tile.Change.StartsWith('+')));
        Assert.Equal((kits, before), (Kits, Balance));
    }

    private static int Kits => UserSession.Instance.myUser.PrivateData.Chests.Count(static each => each.ChestId != "");

    /// <summary>Somebody puts his game away after the last ball: when it is decided, the match stops watching over its lines.</summary>
    [Fact]
    public void Nobody_is_counted_in_for_a_match_that_is_decided()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        Assert.True(player.Network.AdvanceUntil(static () => GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eTossState, 60));
        player.Network.Minimise(player.Game, 1);
        player.See("GET READY", 3);
        InterruptHandling.Instance!.Destroy();
        player.Network.Advance(0.5);
        Assert.Equal((false, false), (player.Sees("GET READY"), Time.IsHeld));
    }

    [Fact]
    public void A_match_that_ends_in_the_toss_tells_no_deeds_of_the_one_before()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        Assert.True(player.Network.AdvanceUntil(static () => GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eTossState, 60));
        var book = Game.Service<Scoreboard>();
        book.Init(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, 2);
        book.UpdateScoreboard(new ScoredBall(1, CharacterId.Revav, CharacterId.QuickSand, BallResult.eSix, 6, 0, true,
            BatsmanOutput.ePerfectShot, new MyBowlingData(), 100));
        InterruptHandling.Instance!.End(won: false, WonBy.LostLine);
        player.Press("OK");
        player.See("YOU LOSE!", 60);
        player.Network.Advance(2);
        Assert.False(player.Sees("SIX"));
    }

    /// <summary>Neither a run nor a wicket, and no fee that comes back.</summary>
    [Fact]
    public void Whoever_has_done_nothing_sees_his_result_too()
    {
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        player.Press("PLAY");
        player.Press("play tour");
        player.Press("leave");
        player.Press("YES");
        player.See("back");
        Assert.DoesNotContain(player.Complaints, static each => each.Contains("Exception"));
    }

    [Fact]
    public void Where_both_sides_are_alike_in_everything_nobody_has_won_nobody_runs_a_lap_and_nobody_pays()
    {
        player.ComeIntoLobby();
        // What he loses here would not come back.
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => Quorvale.Backend.Wallet.Tour(call.Player, "tour_1").MatchState = 2);
        var before = Balance;
        player.Press("PLAY");
        player.Press("play tour");
        player.PlayMatch(Skill.Of("good"));
        Assert.True(player.Network.AdvanceUntil(static () => PhysicsSceneManager.Instance!.mCurrentGameState == GameState.eGamePlayRunning, 60));
        var match = PhysicsSceneManager.Instance!;
        foreach (var isSecond in new[] { false, true })
        {
            if (isSecond) match.scoreboard.InnningsOver();
            LateChase.Count(match.scoreboard.Judge, "4 1 1 1 1 1 1 1 1 1 1 1");
        }
        match.Fixture.IsPlayedToItsEnd = true;
        match.SetCurrentGameState(GameState.eMatchFinish);
        player.See("A DRAW!", 3);
        Assert.True(HighlightManager.Instance.Match.mIsDraw);
        player.ReturnToLobby();
        player.See("PLAY");
        Assert.Equal(before, Balance);
        // Nor is he promised that anything comes back.
        Assert.NotEqual(TourData.TourFirstWinState.Match_Loss, DataContainer.Instance.toursData.CurrentTour!.tourFirstWinState);
    }

    [Fact]
    public void Whoever_leaves_a_match_has_lost_it_and_may_play_the_next()
    {
        player.ComeIntoLobby();
        var before = Balance;
        player.Press("PLAY");
        player.Press("play tour");
        player.Press("leave");
        player.Press("YES");
        player.See("YOU LOSE!");
        Assert.Equal(before.Coins - DataContainer.Instance.toursData.ToursDataList[0].fee, Balance.Coins);
        // There is something to say about it.
        player.Press("emoji");
        player.Press("send Smile");
        player.See("emoji of own side");
        player.See("emoji of opponent");
        player.Press("next match");
        player.See("MATCH FOUND");
        // After a victory nothing would come back any more: he has it already.
        Assert.Equal(before.Coins, Balance.Coins);
        player.Press("leave");
        player.Press("YES");
        player.ReturnToLobby();

        // Until his first victory a player gets back what he has lost.
        var lost = Balance.Coins;
        player.Press("CLAIM");
        Assert.True(player.Network.AdvanceUntil(() => Balance.Coins > lost));
        player.Network.Advance(2);
        Assert.Equal(before.Coins, Balance.Coins);
        player.Press("PLAY");
        player.Press("GOT IT");
        player.Press("play tour");
        player.Press("leave");
        player.Press("YES");
        player.ReturnToLobby();
        player.See("CHIN UP!");
        player.Press("CLAIM");
        Assert.True(player.Network.AdvanceUntil(() => Balance.Coins == before.Coins));
    }

    /// <param name="isHeard">The backend gets the report, and only its answer is lost.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_result_without_an_answer_is_told_again_and_counts_once(bool isHeard)
    {
        player.ComeIntoLobby();
        var before = Balance;
        player.Press("PLAY");
        player.Press("play tour");
        player.See("leave");
        var heard = 0;
        player.Network.Instead = call =>
        {
            if (!call.Address.Contains("bot_match_end")) return null;
            heard++;
            if (isHeard) player.Network.Backend.Answer(call.Method, call.Address, "", call.Authorization, call.Body!);
            return isHeard ? new HttpAnswer(500, "{\"error\":\"e\",\"code\":500}") : new HttpAnswer(503, "{\"message\":\"THE DISK IS FULL\",\"code\":503}");
        };
        player.Press("leave");
        player.Press("YES");
        player.See("RETRY");
        Assert.Equal(!isHeard, player.Sees("THE DISK IS FULL"));
        Assert.True(heard >= 3);
        // Where the backend has counted it, the game may have looked already.
        if (!isHeard) Assert.Equal(before, Balance);
        player.Network.Instead = null;
        player.Press("RETRY");
        Assert.True(player.Network.AdvanceUntil(() => Balance != before), "The result is lost.");
        Assert.Equal(before.Coins - DataContainer.Instance.toursData.ToursDataList[0].fee, Balance.Coins);
        player.Restart();
        player.See("PLAY");
        Assert.Equal((1, before.Coins - DataContainer.Instance.toursData.ToursDataList[0].fee), (UserSession.Instance.MatchPlayed, Balance.Coins));
    }

    /// <summary>The ball that decides a match and its result lie some films apart.</summary>
    [Fact]
    public void Whoever_closes_the_game_before_he_sees_the_result_reads_it_when_he_returns()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.PlayMatch(Skill.Of("good"));
        Assert.True(player.Network.AdvanceUntil(static () => PhysicsSceneManager.Instance?.scoreboard.Judge.Ruling != null, 900));
        player.Network.Advance(0.5);
        var won = PhysicsSceneManager.Instance!.Fixture.myteamWin;
        player.Restart();
        var told = $"YOU {(won ? "WON" : "LOST")} YOUR LAST MATCH, ";
        Assert.True(player.Network.AdvanceUntil(() => Game.All<ToastPlate>().Any(toast => toast.Caption.StartsWith(told, StringComparison.Ordinal)), 30),
            "Nobody told him.");
        Assert.Equal(won ? 1 : 0, UserSession.Instance.MatchWon);
        player.Restart();
        player.See("PLAY");
        Assert.DoesNotContain(Game.All<ToastPlate>(), static toast => toast.Caption.Contains("LAST MATCH", StringComparison.Ordinal));
    }

    private static bool IsBowled() => PhysicsSceneManager.Instance?.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall;

    [Fact]
    public void Whoever_has_no_line_when_his_match_ends_hears_at_once_how_and_gets_his_prize_later()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.PlayMatch(Skill.Of("good"));
        Assert.True(player.Network.AdvanceUntil(static () => PhysicsSceneManager.Instance?.scoreboard.Judge.Ruling != null, 900));
        var (played, trophies) = (PhysicsSceneManager.Instance!, UserSession.Instance.Trophy);
        player.Network.Cut(player.Game, 60);
        Assert.True(player.Network.AdvanceUntil(static () => Game.All<ToastPlate>()
            .Any(static toast => toast.Caption.Contains(" YOUR LAST MATCH, ", StringComparison.Ordinal)), 50), "Nobody told him.");
        player.Press("RETRY", 30);
        player.Network.Advance(60);
        if (player.Sees("RETRY")) player.Press("RETRY");
        Assert.True(player.Network.AdvanceUntil(() => OpenMatch.Kept == null, 30));
        Assert.Equal(played.Fixture.myteamWin, UserSession.Instance.Trophy > trophies);
    }

    [Fact]
    public void An_answer_that_comes_in_the_middle_of_the_next_match_leaves_that_one_its_own_result()
    {
        player.ComeIntoLobby();
        var (before, fee, told) = (Balance, DataContainer.Instance.toursData.ToursDataList[0].fee, 0);
        player.Press("PLAY");
        player.Press("play tour");
        Assert.True(player.Network.AdvanceUntil(IsBowled, 120), "Nobody bowls.");
        player.Network.Instead = call =>
        {
            if (!call.Address.Contains("bot_match_end") || ++told > 2) return null;
            throw new TimeoutException();
        };
        player.Press("leave");
        player.Press("YES");
        Assert.True(player.Network.AdvanceUntil(static () => GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState, 20));
        Signals.Get<TourWindowSignals>().Dispatch();
        player.See("leave", 29);
        Assert.Equal(2, told);
        Assert.True(player.Network.AdvanceUntil(() => told > 2, 30), "The first result isn't told again.");
        player.Press("leave");
        player.Press("YES");
        player.See("YOU LOSE!");
        Assert.Equal((before.Coins - 2 * fee, fee), (Balance.Coins, Game.Current.Find<MatchFlow>()!.Result!.CoinsBefore - Balance.Coins));
    }

    /// <param name="seconds">Without a line.</param>
    [Theory]
    [InlineData(15, "GET READY")]
    [InlineData(50, "You were away too long.")]
    public void The_computer_waits_for_a_broken_line_too(double seconds, string outcome)
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.PlayMatch(Skill.Of("good"));
        player.Network.Advance(20);
        player.Network.Cut(player.Game, seconds);
        player.See("CONNECTION LOST");
        player.See(outcome);
        if (outcome != "GET READY") return;
        // Everything on the screen works again.
        player.Network.Advance(4);
        Assert.False(player.Sees("GET READY"));
        player.Network.Minimise(player.Game, 3);
        player.See("GET READY");
        player.Network.Advance(4);
        player.Press("leave");
        player.Press("NO");
        var before = Time.Now;
        player.Network.Advance(1);
        Assert.True(Time.Now > before);
    }

    /// <param name="type">A newcomer begins with a friendly, and nobody tells him that he has quit it.</param>
    [Theory]
    [InlineData("CRICKET FAN")]
    [InlineData("NEW HERE")]
    public void Five_wrong_balls_lose_the_match_and_are_called_so(string type)
    {
        player.ComeIntoLobby(type);
        player.Press("PLAY");
        player.Press("play tour");
        player.PlayMatch(Skill.Of("good"));
        var match = PhysicsSceneManager.Instance!;
        Assert.True(player.Network.AdvanceUntil(() => match.IsBowling && match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 900));
        for (var wrong = 0; wrong < Judge.MaxNoBallCounterToLoose; wrong++) match.scoreboard.Judge.Count(new JudgedBall(BallResult.eWideBall, 0, 1));
        player.See("EXCEEDED EXTRA LIMIT");
        player.Press("OK");
        player.See("EXCEEDED EXTRA LIMIT");
        Assert.True(player.Sees("YOU LOSE!"));
    }

    [Fact]
    public void Whoever_closes_the_game_in_the_middle_of_a_match_has_lost_it_when_he_returns_unless_no_ball_was_bowled()
    {
        player.ComeIntoLobby();
        var before = Balance;
        player.Press("PLAY");
        player.Press("play tour");
        player.See("toss");
        Assert.True(player.Game.Host.MayClose!());
        foreach (var isPowerCut in new[] { false, true })
        {
            if (isPowerCut) Assert.True(player.Network.AdvanceUntil(IsBowled, 120), "Nobody bowls.");
            player.Restart();
            player.See("YOUR LAST MATCH WAS CALLED OFF, AND YOU KEEP YOUR FEE");
            Assert.Equal((0, before.Coins), (UserSession.Instance.MatchPlayed, Balance.Coins));
            player.Press("PLAY");
            player.Press("play tour");
        }
        // The computer waits as long as the window is minimised, from the toss on.
        var beginsAnew = false;
        AppService.Instance.RestartRequested += () => beginsAnew = true;
        foreach (var place in new[] { "toss", "leave" })
        {
            player.See(place);
            player.Network.Minimise(player.Game, 60);
            player.Network.Advance(65);
            Assert.False(beginsAnew, place);
        }

        Assert.True(player.Network.AdvanceUntil(IsBowled, 120), "Nobody bowls.");
        var mayClose = player.Game.Host.MayClose!;
        Assert.False(mayClose());
        player.See("CLOSE THE GAME?");
        player.Press("NO");
        Assert.Equal((false, true), (mayClose(), mayClose()));
        player.Restart();
        player.See("YOU LEFT YOUR LAST MATCH AND LOST IT");
        Assert.Equal(before.Coins - DataContainer.Instance.toursData.ToursDataList[0].fee, Balance.Coins);
        // Before his first victory he gets it back, as after every other defeat.
        player.See("CHIN UP!");
        player.Press("CLAIM");
        Assert.True(player.Network.AdvanceUntil(() => Balance.Coins == before.Coins));
        player.Restart();
        player.See("PLAY");
        Assert.Equal((1, before.Coins), (UserSession.Instance.MatchPlayed, Balance.Coins));
    }
}
