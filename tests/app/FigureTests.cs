/*
 * Checks the analytics rows the game queues and posts: which columns they carry, what lands in
 * them and how often they are sent. Some tests start a headless game and read
 * CustomAnalyticsService.Instance.Pending as JSON. The others drive a Newcomer through the game;
 * there the Network.Instead hook looks at each call, collects the rows posted to
 * Api.Routes.AddFigures and returns null, which lets the call go on to the simulated backend. Rows
 * travel only as simulated time passes, so these tests advance the network before they judge what
 * was collected.
 */
using System.Globalization;
using System.Text.Json;
using Quorvale.Analytics;
using Quorvale.Engine;
using Quorvale.Tests.Network;
using static Quorvale.BattingTutorialController.BattingTutorialStep;

namespace Quorvale.Tests;

/// <summary>What the game tells its backend of itself.</summary>
public sealed class FigureTests
{
    [Fact]
    public void A_row_has_all_its_columns_and_survives_until_somebody_takes_it()
    {
        // Carries the data folder out of the first game, so that the second can be opened on the
        // very same files.
        string folder;
        using (var game = HeadlessHost.Start())
        {
            folder = game.Host.DataFolder;
            // The first argument comes back below as user_coin and the second as coin_change. The
            // coin row is queued before the gem row, and the check after the restart relies on
            // that order when it takes First().
            AnalyticsDetail.ItemFlowCoin(50, 1, 2, 550);
            AnalyticsDetail.ItemFlowGems(7, 0, 12, 43);
            Assert.Equal(2, CustomAnalyticsService.Instance.Pending.Count);
        }
        // The first game is disposed by now, so whatever is pending here was read back from the
        // data folder and not from memory.
        using (new Game(new HeadlessHost(1920, 1080) { DataFolder = folder }, 1))
        {
            var row = JsonDocument.Parse(CustomAnalyticsService.Instance.Pending.First()).RootElement;
            // Counts the whole row, including columns that a coin event has no use for. Adding a
            // column to the row or taking one away has to change this number too.
            Assert.Equal(54, row.EnumerateObject().Count());
            Assert.Equal(("economy_flow", "186", "economy_flow", "EVENT"), (Text("tb_name"), Text("event_id"), Text("sub_event_name"), Text("metric")));
            // Whoever knows a device's real name comes in as its player.
            Assert.DoesNotContain(Device.Instance.Id, CustomAnalyticsService.Instance.Pending.First());
            // The gem column holds -1 in a coin row. Zero could not mark "not concerned", because
            // a change of 0 stands for money going out and 1 for money coming in.
            Assert.Equal((1, 50, -1),
                (row.GetProperty("coin_change").GetInt32(), row.GetProperty("user_coin").GetInt32(), row.GetProperty("gem_change").GetInt32()));

            // Forget empties the queue after the switch is off, so an empty queue at the end can
            // only mean that GameLauch added nothing.
            SettingData.Instance.isAnalytics = false;
            CustomAnalyticsService.Instance.Forget();
            AnalyticsDetail.GameLauch();
            Assert.Empty(CustomAnalyticsService.Instance.Pending);

            string Text(string column) => row.GetProperty(column).GetString()!;
        }
    }

    [Fact]
    public void A_ball_belongs_to_the_side_that_has_played_it_and_a_wicket_to_the_bowler()
    {
        using var game = HeadlessHost.Start();
        var (handler, match) = (AnalyticsHandler.Instance, AnalyticsService.Instance.MatchData);
        // Balls are numbered from 1 and six make an over: ball 7 opens over 2, and ball 12 below
        // is the last of over 2, not the first of over 3. The bowling side stays at 0 because this
        // ball was batted.
        handler.SetBallId(PlayerState.eBattingTeam, 7);
        Assert.Equal((7, 2, 0), (match.Batting.BallId, match.Batting.Over, match.Bowling.BallId));
        // Any state but the batting one is put to the test here with eNone: the ball goes to the
        // bowling side, and the batting side keeps its over.
        handler.SetBallId(PlayerState.eNone, 12);
        Assert.Equal((2, 12, 2), (match.Batting.Over, match.Bowling.BallId, match.Bowling.Over));
        // The order matters. The catch comes third and a run last, so batting ends on the latest
        // result, while bowling can show eCatchOut only if the run after it does not replace the
        // wicket.
        foreach (var result in new[] { BallResult.eRun3, BallResult.eNoBall, BallResult.eCatchOut, BallResult.eRun2 })
        {
            handler.LogBattingOutcome(result);
            handler.LogBowlingOutcome(result);
        }
        Assert.Equal(("eRun2", "eCatchOut"), (match.Batting.Outcome, match.Bowling.Outcome));
    }

    [Fact]
    public void A_pupil_who_fails_twice_is_written_down_with_three_tries()
    {
        using var game = HeadlessHost.Start();
        // Lesson comes back in the rows as param9 and IsAided as param5, which is why the query
        // below filters on "2" and expects "True".
        var (records, course) = (new TutorialAnalytics_V2 { Lesson = 2, IsAided = true }, BattingCourse.Instance);
        // Entering the same failed step twice and then the step after it plays two failures and a
        // success, each with a release of the finger before it.
        foreach (var step in new[] { ePracticPlayStartWithLoftShot_GamePaused_Part_1_Failed,
            ePracticPlayStartWithLoftShot_GamePaused_Part_1_Failed, eReleaseToPlayLoftShot_Part_1 })
        {
            records.LetGoEarly();
            records.Enter(course[step]);
        }
        // The query is lazy: both assertions below run it again over the queue and parse the rows
        // anew.
        var rows = CustomAnalyticsService.Instance.Pending.Select(static row => JsonDocument.Parse(row).RootElement)
            .Where(static row => row.GetProperty("param9").GetString() == "2")
            .Select(static row => (row.GetProperty("sub_event_name").GetString(), row.GetProperty("sub_step").GetInt32(), row.GetProperty("param5")
                .GetString(), row.GetProperty("param6").GetString()));
        // sub_step goes on counting over failures and success alike, 1, 2, 3, whereas param6
        // counts the failures and turns to -1 once the step is passed.
        Assert.Equal([("step2_drag_scope_over_red_dot_failed", 1, "True", "1"), ("step2_drag_scope_over_red_dot_failed", 2, "True", "2"),
            ("step2_drag_scope_over_red_dot_success", 3, "True", "-1")],
            rows.Where(static row => row.Item1 != "step1_cross_hair_release"));
        // LetGoEarly ran three times, the first time before any step had been entered, and two
        // rows are expected of it.
        Assert.Equal(2, rows.Count(static row => row.Item1 == "step1_cross_hair_release"));
    }

    [Fact]
    public void An_event_tells_its_scores_and_leaves_out_the_matches_that_were_not_played()
    {
        using var player = new Newcomer();
        player.ComeIntoLobby();
        // Gives the rows from the way into the lobby time to leave. Enter then comes before the
        // static calls, as it does in the other tests here after the network has run.
        player.Network.Advance(5);
        player.Game.Enter();
        // The third match was not played: its 0 goes into the row as -1, so that nobody takes it
        // for a match without runs. The total is not touched by that mark, 31 + 12 + 0 = 43.
        AnalyticsDetail.Event_MatchComplete(7, 2, [31, 12, 0]);
        // Takes the newest row, since others may still wait in front of it.
        var row = JsonDocument.Parse(CustomAnalyticsService.Instance.Pending.Last()).RootElement;
        Assert.Equal((43, 31, 12, -1), (Number("lb_total_score"), Number("match1_score"), Number("match2_score"), Number("match3_score")));

        int Number(string column) => row.GetProperty(column).GetInt32();
    }

    [Fact]
    public void What_money_comes_from_and_goes_to_has_a_number_of_its_own()
    {
        using var player = new Newcomer();
        player.ComeIntoLobby();
        var flows = new List<(string, int Change, int Reason, int Amount)>();
        player.Network.Instead = call =>
        {
            // Leaves early in two stages: a call to another route goes before its body is parsed,
            // and a row of another table after. The pattern "is var row" always matches and serves
            // to name the parsed row for the lines below.
            if (!call.Address.EndsWith(Api.Routes.AddFigures, StringComparison.Ordinal)
                || JsonDocument.Parse(call.Body!).RootElement is var row && row.GetProperty("tb_name").GetString() != "economy_flow")
                return null;
            foreach (var money in new[] { "coin", "gem" })
                if (row.GetProperty($"{money}_change").GetInt32() is >= 0 and var change)
                    flows.Add((money, change, row.GetProperty($"{money}_reason").GetInt32(),
                        row.GetProperty(money == "coin" ? "user_coin" : "user_gems").GetInt32()));
            return null;
        };
        var me = UserSession.Instance;
        // Changes the balance on the backend only. The game knows nothing of it until the Refresh
        // below has finished, and the purchase has to start from the new balance.
        player.Network.Backend.Do(me.UserId, static call => call.Player.Currencies.Coins = 50_000);
        var refreshed = me.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => refreshed.IsCompleted));
        player.Game.Enter();
        // Asks for a price above zero in coins, so that the purchase really moves money and the
        // amount in the row can be compared with the price.
        var item = DataContainer.Instance.globalInventoryHolder.GlobalInventoryObjectList.SelectMany(static group => group.Items.Type1)
            .First(static item => item is { ItemSource: "Coins", ItemUnits: > 0 });
        var bought = me.Claims.PurchaseItem(item.Id, null);
        Assert.True(player.Network.AdvanceUntil(() => bought.IsCompleted));
        player.Game.Enter();
        AnalyticsDetail.ItemFlow(new Gain(RewardType.gems, "", 5), RewardPlace.Wheel);
        AnalyticsDetail.ItemFlow(new Gain(RewardType.coins, "", 40), RewardPlace.Mission);
        player.Network.Advance(5);
        // Each entry reads currency, direction, reason, amount. The purchase goes out with reason
        // 13, the wheel comes in with 12 and the mission with 14, in the order in which they
        // happened.
        Assert.Equal([("coin", 0, 13, (int)item.ItemUnits), ("gem", 1, 12, 5), ("coin", 1, 14, 40)], flows);
    }

    [Fact]
    public void Whoever_opens_a_kit_for_gems_has_paid_before_he_finds_others_in_it()
    {
        using var player = new Newcomer();
        player.ComeIntoLobby();
        var paid = new List<(int Amount, int Left)>();
        player.Network.Instead = call =>
        {
            // Keeps only rows in which gems go out. The gems found in the kit come in with another
            // change and would otherwise stand in the list as well.
            if (call.Address.EndsWith(Api.Routes.AddFigures, StringComparison.Ordinal) && JsonDocument.Parse(call.Body!).RootElement is var row
                && row.GetProperty("tb_name").GetString() == "economy_flow" && row.GetProperty("gem_change").GetInt32() == 0)
                paid.Add((row.GetProperty("user_gems").GetInt32(), row.GetProperty("total_gems").GetInt32()));
            return null;
        };
        var me = UserSession.Instance;
        // Puts 500 gems and a kit into the first slot on the backend; the game gets both through
        // the Refresh in OpenKit.
        player.Network.Backend.Do(me.UserId, static call =>
        {
            call.Player.Currencies.Gems = 500;
            return call.Player.PrivateData.Chests[0] = new() { ChestId = "kit_legend_1", Duration = 7200 };
        });
        var opened = OpenKit();
        // IsCompleted is also true of a task that failed, so it is the recorded payment below that
        // proves the kit was opened.
        Assert.True(player.Network.AdvanceUntil(() => opened.IsCompleted));
        player.Network.Advance(5);
        // 500 - 12 = 488: the row tells the balance after paying and before the contents arrive.
        // Were the contents added first, the total would be higher.
        Assert.Equal([(12, 488)], paid);
        Assert.True(me.Gems > 488);

        // Refreshes before it opens, because the local player must hold the kit and the gems
        // before slot 0 can be opened for 12 of them.
        async Task OpenKit()
        {
            await me.Refresh();
            await me.Kits.OpenChestSlot(0, 12, 0, null);
        }
    }

    [Fact]
    public void Who_just_closes_the_window_has_his_session_ended_at_the_next_start()
    {
        using var player = new Newcomer();
        var ended = new List<string?>();
        // Stands before the lobby and outlives the restart, so it would also notice a logout row
        // sent too early, during the first session.
        player.Network.Instead = call =>
        {
            if (call.Address.EndsWith(Api.Routes.AddFigures, StringComparison.Ordinal) && JsonDocument.Parse(call.Body!).RootElement is var row
                && row.GetProperty("tb_name").GetString() == "player_logout")
                ended.Add(row.GetProperty("session_id").GetString());
            return null;
        };
        player.ComeIntoLobby();
        player.Game.Enter();
        // Must be read before the restart, since the row that is expected has to name the session
        // that was cut off and not the one that follows.
        var session = UserSession.Instance.LocalSessionId;
        player.Restart();
        player.See("PLAY");
        Assert.Equal([session], ended);
    }

    [Fact]
    public void The_gift_of_a_day_is_told_when_it_waits_and_when_it_is_taken()
    {
        using var player = new Newcomer();
        var days = new List<(int Claimed, int Day)>();
        // Hooked up before the lobby, so that a row sent on the way there is not missed.
        player.Network.Instead = call =>
        {
            if (call.Address.EndsWith(Api.Routes.AddFigures, StringComparison.Ordinal) && JsonDocument.Parse(call.Body!).RootElement is var row
                && row.GetProperty("tb_name").GetString() == "daily_reward")
                days.Add((row.GetProperty("rewards_claimed").GetInt32(), row.GetProperty("day").GetInt32()));
            return null;
        };
        player.ComeIntoLobby();
        player.Press("DAILY");
        player.Press("claim day");
        player.Collect();
        player.Network.Advance(5);
        // Both rows speak of day 1. rewards_claimed is -1 while the gift waits and 1 once it has
        // been taken.
        Assert.Equal([(-1, 1), (1, 1)], days);
    }

    [Fact]
    public void What_is_true_of_all_events_wins_over_what_one_of_them_says()
    {
        using var game = HeadlessHost.Start();
        AnalyticsBase.Instance.AccountId = "me";
        AnalyticsBase.Instance.SendEvent("six", new Dictionary<string, string> { ["account_id"] = "somebody", ["runs"] = "6" });
        // Single also shows that setting AccountId queues nothing by itself.
        var row = JsonDocument.Parse(CustomAnalyticsService.Instance.Pending.Single()).RootElement;
        // The values are JSON written as text inside a JSON row, so they have to be parsed a
        // second time.
        var values = JsonDocument.Parse(row.GetProperty("values").GetString()!).RootElement;
        Assert.Equal(("six", "me", "6"),
            (row.GetProperty("name").GetString(), values.GetProperty("account_id").GetString(), values.GetProperty("runs").GetString()));
    }

    [Fact]
    public void A_match_tells_who_was_chosen_and_three_times_how_it_ended()
    {
        using var player = new Newcomer();
        var rows = new List<JsonElement>();
        player.ComeIntoLobby();
        // Set only after the lobby is reached, so the rows collected begin with what leads to the
        // match.
        player.Network.Instead = call =>
        {
            if (call.Address.EndsWith(Api.Routes.AddFigures, StringComparison.Ordinal)) rows.Add(JsonDocument.Parse(call.Body!).RootElement);
            return null;
        };
        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.PlayMatch(Skill.Of("fair"));
        player.Press("SCOREBOARD", 1500);
        // This way home is told like the one from the result.
        player.Press("CONTINUE");
        player.See("PLAY");
        // The last rows are sent with some delay after the lobby is back, and go_to_lobby is among
        // those checked.
        player.Network.Advance(3);
        player.Game.Enter();
        Assert.Equal("", UserSession.Instance.Seat.CurrentBotMatchId);

        var begun = Assert.Single(rows, static row => Text(row, "sub_event_name") == "match_start_information");
        Assert.Equal(("LocalBot", "2"), (Text(begun, "is_bot_data"), begun.GetProperty("is_matchmaking").ToString()));
        // An opener is written as digits, an underscore and a number that does not begin with 0.
        foreach (var opener in new[] { "player_select_first_opener", "player_select_second_opener" }) Assert.Matches("^[0-9]+_[1-9]", Text(begun, opener));
        var ends = rows.Where(static row => Text(row, "tb_name") == "match_information").ToArray();
        // The order is part of the promise: the end of play, the result, the way home. The indexes
        // into ends below depend on it.
        Assert.Equal(["match_finish", "game_post_match_results", "go_to_lobby"], ends.Select(static row => Text(row, "sub_event_name")));
        Assert.StartsWith(Text(begun, "player_select_first_opener"), Text(ends[0], "bat_chars_id"));
        player.Game.Enter();
        // Result 1 is a win, and anything else is expected as "loose", spelled just so in the
        // data.
        Assert.Equal((ends[0].GetProperty("result").GetInt32() == 1 ? "win" : "loose", "Fast_Slingshot"),
            (AnalyticsService.Instance.MatchData.MatchStatus, AnalyticsService.Instance.MatchData.Bowling.BowlerType));
        // Distinct leaves one id only if all three closing rows agree, and it has to be the id of
        // the starting row.
        Assert.Equal(Text(begun, "match_id"), Assert.Single(ends.Select(static row => Text(row, "match_id")).Distinct()));
        Assert.Equal(["match_information", "match_info", "players_actions", "match_info", "match_info"],
            rows.Where(static row => Text(row, "tb_name") == "named_event").Select(static row => Text(row, "name")).TakeLast(5));
        // The fee lies in the pot before the first ball.
        Assert.Contains(rows, static row => Text(row, "tb_name") == "economy_flow" && row.GetProperty("coin_reason")
            .GetInt32() == 1 && row.GetProperty("user_coin").GetInt32() == 50);
        // Whoever adds up what came and went arrives at what the player has.
        var money = rows.Where(static row => Text(row, "tb_name") == "economy_flow" && row.GetProperty("coin_change").GetInt32() >= 0);
        // Starts from the 500 coins of a new player, adds rows with change 1 and subtracts those
        // with 0. After the fee of 50 alone that would be 450. Rows with -1 were filtered out
        // above, or they would be subtracted too.
        Assert.Equal(UserSession.Instance.Coins,
            500 + money.Sum(static row => row.GetProperty("user_coin").GetInt32() * (row.GetProperty("coin_change").GetInt32() == 1 ? 1 : -1)));
        Assert.Equal(UserSession.Instance.Coins, ends[1].GetProperty("user_coin_after_match_finish").GetInt32());
        // How well he bats by now, this match among the others.
        var skill = JsonDocument.Parse(Preferences.GetText("TotalSkillData_Tour0")).RootElement.GetProperty("mPerBallSkillScoreList");
        // The row holds the score as text with a decimal point, so it is parsed without regard to
        // the machine's language. It must equal the mean over all balls kept so far, to three
        // decimals.
        Assert.Equal(skill.EnumerateArray().Average(static ball => ball.GetSingle()), float.Parse(Text(ends[0], "skill_score"), CultureInfo.InvariantCulture), 3);

        static string Text(JsonElement row, string column) => row.GetProperty(column).GetString()!;
    }

    [Fact]
    public void The_backend_adds_up_what_arrives_and_counts_nothing_twice()
    {
        using var player = new Newcomer();
        player.ComeIntoLobby();
        player.Network.Advance(5);
        player.Game.Enter();
        // The game's own rows have to be gone before the figures are compared, so that nothing
        // arrives in between.
        Assert.Empty(CustomAnalyticsService.Instance.Pending);
        Assert.Contains("Starts of the game", player.Network.Backend.ShowFigures());

        var token = $"Bearer {UserSession.Instance.Session!.AuthToken}";
        var (won, lost) = (Row(1), Row(2));
        // The text of won is sent three times unchanged. Each time the answer is 200, yet it
        // counts once: two matches, one of them won, makes 50 %.
        foreach (var row in new[] { won, lost, won, won }) Assert.Equal(200, Send(row).Status);
        Assert.Contains("<b>2</b>matches", player.Network.Backend.ShowFigures());
        Assert.Contains("<b>50 %</b>won", player.Network.Backend.ShowFigures());
        // One of the two in the third tour.
        Assert.Matches("tour 3<.*>2, 50 %<", player.Network.Backend.ShowFigures());
        // An unknown table and broken JSON are both answered with 400. The last call sends a row
        // that was accepted before, so only the missing token can be the reason for 401.
        Assert.Equal([400, 400, 401], [Send("{\"tb_name\":\"nonsense\"}").Status, Send("[1").Status,
            player.Network.Backend.Answer("POST", Api.Routes.AddFigures, body: won).Status]);

        Send(new player_tutorial { attempt = 1, sub_step = 3, tb_name = "player_tutorial",
            sub_event_name = nameof(SubEventNames.tutorial_Step_update) }.ToJson());
        Assert.Contains("step 03", player.Network.Backend.ShowFigures());

        // Result 1 counts as won and 2 as lost. Tours are numbered from 0 in the row, so tour_no 2
        // shows up as tour 3.
        static string Row(int result) => new match_information
        {
            result = result, duration = 240, tour_no = 2, tb_name = "match_information", sub_event_name = "match_finish",
        }.ToJson();

        global::Quorvale.Backend.Answer Send(string body) => player.Network.Backend.Answer("POST", Api.Routes.AddFigures, authorization: token, body: body);
    }
}
