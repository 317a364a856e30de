/*
 * Checks how missions, their reward road, the inbox and the trophy road behave when the line
 * breaks, time runs out or another device gets there first. Most tests bring a simulated newcomer
 * into the lobby, change the network, the clock or the stored data, and then read the result from
 * the screen or from DataContainer. Network.Instead stands between client and backend: it returns
 * null to let a call through and throws to cut it. Time moves only when a test advances or skips
 * it, so a task that was started needs an Advance or AdvanceUntil before its outcome is checked. A
 * few tests use a RewardRoad alone on a headless host.
 */
using Api;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

public sealed class MissionTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of the class for each test case, so no progress,
    /// money or letters carry over from one to the next.
    /// </summary>
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    /// <summary>Enough of everything that a mission may ask for.</summary>
    private static MissionAccomplishment LongDay
    {
        // Goes through the message's descriptor, so a counter added later is filled as well. Only
        // fields whose value is a plain int get 99; text, lists and nested messages keep their
        // defaults. Each read builds a new message, so a caller may change what it gets.
        get
        {
            var done = new MissionAccomplishment();
            foreach (var deed in MissionAccomplishment.Descriptor.Fields.InDeclarationOrder())
                if (deed.Accessor.GetValue(done) is int) deed.Accessor.SetValue(done, 99);
            return done;
        }
    }

    /// <param name="arrives">The line takes only the answer with it.</param>
    /// <param name="closes">The player has had enough, and comes back when there is a line again.</param>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void A_match_that_ends_without_a_line_brings_missions_forward_once(bool arrives, bool closes)
    {
        // The two flags give four cases: the report reaches the backend or not, and the client
        // stays or restarts. The end must be the same in each, a progress of exactly 1.
        player.ComeIntoLobby();
        var reports = 0;
        player.Network.Instead = call =>
        {
            // Other calls go through untouched, so that only the report of the match suffers.
            if (!call.Address.Contains("mission_update", StringComparison.Ordinal)) return null;
            reports++;
            // The backend is asked by path, so everything before "/v1" is cut off the address.
            var way = call.Address[call.Address.IndexOf("/v1", StringComparison.Ordinal)..];
            // The backend does its work before the exception is thrown, so the client cannot tell
            // this from a report that was lost. The call's own number goes along; more than four
            // such deliveries may still count only once.
            if (arrives) player.Network.Backend.Answer(call.Method, way, "", call.Authorization, call.Body ?? "", call.Number);
            throw new HttpRequestException("The line is cut.");
        };
        player.Game.Enter();
        // One of each deed moves a mission by one step, so a report that counted twice would show
        // up as 2.
        var (ours, theirs) = (new Team() { totalSix = 1, totalFours = 1, dotBallCount = 1, totalBowlerAbility = 1, totalBatsmenAbility = 1,
            totalSpecialDelivery = 1, totalRunBtwWicket = 1 }, new Team());
        MissionStateManager.Instance.BroadcastTeamState(ours, theirs);
        player.Network.Advance(60);
        // Within a minute there must be 5 to 59 attempts: the client keeps trying, but on average
        // less than once a second.
        Assert.True(reports > 4, "It gives up.");
        Assert.True(reports < 60, $"It asks {reports} times in a minute.");
        player.Network.Instead = null;
        // After a restart the report can only come from what the client has kept for itself.
        // Without one, the toast shows that the repeated report has got through.
        if (closes)
        {
            player.Restart();
            player.See("PLAY");
        }
        else
        {
            player.Game.Enter();
            _ = MissionStateManager.Instance.CheckForMissionUpdate();
            Assert.True(player.Network.AdvanceUntil(() => UIFrame.Instance!.IsPanelOpen(nameof(UIController.UIPanelName.MissionToastMsgPanel)), 30),
                "What was done is lost.");
        }
        // Leaves time for late repeats to arrive, since a double count would otherwise slip in
        // after the check.
        player.Network.Advance(20);
        player.Game.Enter();
        Assert.All(DataContainer.Instance.missionData.missionRoot!.UserRecords.MissionData.Values, static progress => Assert.Equal(1, progress.Metadata.X));
    }

    /// <summary>
    /// Follows three missions and one milestone from the deed to the payment, and then through a
    /// restart.
    /// </summary>
    [Fact]
    public void A_mission_that_is_done_pays_once_and_its_points_lead_on()
    {
        player.ComeIntoLobby();
        player.Press("MISSIONS");
        player.See("MISSIONS OF THE DAY");
        player.Network.Advance(2);
        // Nothing may be claimable before a deed is reported, or the claims further down would
        // prove nothing.
        Assert.False(player.Sees("claim mission"));

        // A long day on the field, told as a match tells it.
        var told = NetworkService.ApiService.MissionAccomplishmentSync(new MissionAccomplishments { Accomplishments = { LongDay } });
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        player.Press("back");
        player.Press("MISSIONS");
        // Taken before the first claim, so that the comparison below covers the three missions
        // together.
        var wealth = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        // Each claim adds 10 points: 10, 20, 30. Waiting for the sum after every press keeps the
        // next press from overtaking the answer.
        for (var points = 10; points <= 30; points += 10)
        {
            player.Press("claim mission");
            player.See($"YOUR POINTS: {points}  ");
        }
        // Whoever has claimed all three gets others.
        var first = DataContainer.Instance.missionData.missionRoot!.Mission.Records[0].Id;
        // The id of the first record was read after the third claim; a different one in its place
        // shows that a new set has come.
        Assert.True(player.Network.AdvanceUntil(() => DataContainer.Instance.missionData.missionRoot!.Mission.Records[0].Id != first, 10));
        Assert.False(player.Sees("claim mission"));
        Assert.True(UserSession.Instance.Coins > wealth.Coins || UserSession.Instance.Gems > wealth.Gems);
        // Measured afresh, so that the milestone has to pay something by itself and cannot live on
        // what the missions brought.
        wealth = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        player.Press("claim milestone");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Coins + UserSession.Instance.Gems > wealth.Coins + wealth.Gems, 5));
        // Money only flies to its counter: there is nothing to put away.
        player.Network.Advance(1);
        player.Game.Enter();
        Assert.IsType<MissionWindow>(UIFrame.Instance!.GetCurrentWindow());
        // After a restart the points and claims must come back from the backend, so this catches a
        // claim that only the client knew of.
        player.Restart();
        player.Press("MISSIONS");
        player.See("YOUR POINTS: 30  ");
        Assert.False(player.Sees("claim mission") || player.Sees("claim milestone"));
        Assert.Equal([], player.Complaints);
    }

    /// <summary>The lamp in the lobby.</summary>
    [Theory]
    [InlineData(60, 0, -1, 1)]
    [InlineData(59, 0, -1, 0)]
    [InlineData(60, 1, -1, 0)]
    [InlineData(0, 0, 0, 1)]
    [InlineData(0, 0, 1, 0)]
    [InlineData(60, 0, 0, 2)]
    public void What_is_done_and_not_claimed_is_counted(int runs, int claimed, int milestoneClaimed, int waits)
    {
        // Counts missions that have reached their goal of 60 and are unclaimed, plus milestones
        // that are unclaimed. 60 runs give 1, 59 give 0, and 60 runs with an unclaimed milestone
        // give 2.
        using var game = HeadlessHost.Start();
        // The key "runs" must equal the id of the mission record below, for that is how progress
        // and goal find each other.
        var mine = new AMUserRecord { MissionData = { ["runs"] = new() { RewardsClaim = claimed, Metadata = new() { X = runs } } } };
        // A value of -1 stands for a player without any milestone record; 0 is a record that
        // waits, 1 one that is claimed.
        if (milestoneClaimed >= 0) mine.MilestoneData.Add(new MileStoneData { Id = "first", RewardsClaim = milestoneClaimed });
        var missions = new AMRecordList { Records = { new MissionRecord { Id = "runs", MissionMetadata = new() { X = 60 } } } };
        Assert.Equal(waits, new MissionData { missionRoot = new ActiveMission { Mission = missions, UserRecords = mine } }.GetMissionCount);
    }

    [Fact]
    public void The_road_bears_the_name_of_a_battle_pass_that_is_held()
    {
        player.ComeIntoLobby();
        // The pass lasts two days from the beginning of the simulated time. A little of that is
        // gone once the page is open, so the plate reads 1 day and 23 hours.
        var (began, ends) = (SimulatedNetwork.Began, SimulatedNetwork.Began.AddDays(2));
        var pass = new BattlePassConfig
        {
            Id = "first", Name = "Spring Pass", Enabled = true, StartTime = Timestamp.FromDateTimeOffset(began), EndTime = Timestamp.FromDateTimeOffset(ends),
        };
        Assert.Equal(200, player.Network.Order(Routes.CreateBattlePass, new() { Config = pass }));
        player.Press("MISSIONS");
        player.See("SPRING PASS: 0  ");
        player.Network.Advance(0.1);
        Assert.Contains(Game.All<TimerPlate>(), static timer => timer.Text == "PASS ENDS IN 01D 23H");
    }

    /// <summary>
    /// A new total that arrives during a run must extend the run and not be dropped.
    /// </summary>
    [Fact]
    public void On_his_road_a_player_runs_on_when_he_wins_more_while_he_runs()
    {
        using var game = HeadlessHost.Start();
        var road = new RewardRoad(new Canvas("test"), "star", static _ => { }, static _ => { }) { Size = new(1600, RewardRoad.High) };
        RoadStation[] stations = [.. new[] { 10, 50 }.Select(static at => new RoadStation(at, [], TrophyRoadCard.State.Locked))];
        // Only 0.3 seconds lie between the totals, so 20 comes while the run from 5 to 15 may
        // still be under way. The three seconds after the loop let it finish.
        foreach (var points in new[] { 5, 15, 20 })
        {
            road.Show(stations, points, "");
            game.Advance(0.3);
        }
        game.Advance(3);
        Assert.Equal("20", road.Player.Caption);
    }

    /// <summary>
    /// New points must bring the view back to the player, even if he has scrolled away from
    /// himself.
    /// </summary>
    [Fact]
    public void Points_that_come_while_he_looks_far_ahead_are_seen_to_arrive()
    {
        using var game = HeadlessHost.Start();
        var road = new RewardRoad(new Canvas("test"), "star", static _ => { }, static _ => { }) { Size = new(1600, RewardRoad.High) };
        // Twenty stations, at 30, 60 and so on up to 600, make the road much longer than its view,
        // so the player can be out of sight at all.
        RoadStation[] stations = [.. Enumerable.Range(1, 20).Select(static i => new RoadStation(30 * i, [], TrophyRoadCard.State.Locked))];
        road.Show(stations, 5, "");
        game.Advance(1);
        road.ScrollTo(15);
        game.Advance(1);
        // Makes sure that he really is out of view; otherwise the last check would hold without
        // any scrolling.
        Assert.False(road.ShowsPlayer);
        road.Show(stations, 15, "");
        game.Advance(1);
        Assert.True(road.ShowsPlayer);
    }

    [Fact]
    public void Who_runs_on_to_where_a_reward_waits_needs_no_way_back_to_himself()
    {
        using var game = HeadlessHost.Start();
        var road = new RewardRoad(new Canvas("test"), "cup", static _ => { }, static _ => { }) { Size = new(1600, RewardRoad.High) };
        // Station 15 lies at 450 and is the only one ready. Those before it are claimed and those
        // after it locked, so a run to 460 ends just beyond the waiting reward and short of the
        // next station at 480.
        RoadStation[] stations = [.. Enumerable.Range(1, 20).Select(static i =>
            new RoadStation(30 * i, [], i == 15 ? TrophyRoadCard.State.Ready : i < 15 ? TrophyRoadCard.State.Claimed : TrophyRoadCard.State.Locked))];
        var isAway = false;
        // The flag changes only when Scrolled is raised. It ends as false only if the road raises
        // the event once more when the player is back in view, which is what a listener that
        // offers a way back depends on.
        road.Scrolled += () => isAway = !road.ShowsPlayer;
        road.Show(stations, 460, "", from: 5);
        road.ScrollToPlayer(0);
        game.Advance(0.1);
        // The run has to start with the player out of view, or the final checks would show
        // nothing.
        Assert.True(isAway);
        road.RunTo(460);
        game.Advance(3);
        Assert.True(road.ShowsPlayer);
        Assert.False(isAway);
    }

    /// <summary>
    /// Opening and closing a showcase must not move the road back to the player.
    /// </summary>
    [Fact]
    public void Whoever_looks_at_a_reward_far_ahead_finds_his_place_on_the_road_again()
    {
        player.ComeIntoLobby();
        player.Press("MISSIONS");
        player.Network.Advance(2);
        player.Game.Enter();
        var road = Game.All<RewardRoad>().Single(static each => each.IsActive);
        road.ScrollTo(15);
        player.Network.Advance(1);
        player.Game.Enter();
        // Read a second after the scrolling, when the road has had time to settle, since it is the
        // measure for the comparison at the end.
        var beyond = road.FirstBeyond;
        Showcase.Explain("character", "Echo", 1, "FAR AHEAD", "NOT YET");
        player.Press("close");
        player.Network.Advance(2);
        player.Game.Enter();
        Assert.Equal(beyond, road.FirstBeyond);
    }

    /// <summary>
    /// The client's own data is out of date here on purpose: it still offers missions that the
    /// backend has already paid.
    /// </summary>
    [Fact]
    public void What_another_device_has_claimed_is_seen_as_soon_as_somebody_asks_for_it()
    {
        player.ComeIntoLobby();
        var api = NetworkService.ApiService;
        var told = api.MissionAccomplishmentSync(new MissionAccomplishments { Accomplishments = { LongDay } });
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        player.Press("MISSIONS");
        player.See("claim mission");
        var missions = DataContainer.Instance.missionData.missionRoot!.Mission.Records;
        // These claims go straight to the backend with the player's own token and never pass
        // through the client's network, so the client hears nothing of them. Each has a number of
        // its own and counts as a separate request.
        for (var i = 0; i < missions.Count; i++)
            Assert.Equal(200, player.Network.Backend.Answer("POST", Routes.ClaimActivenessRewards.Address(), "",
                "Bearer " + UserSession.Instance.Session!.AuthToken,
                Json.Write(new ClaimActivenessRewardRequest { ClaimRewardType = 1, MissionId = missions[i].Id }), $"other-{i}").Status);
        // This one press claims something already claimed. The answer must bring the whole state
        // up to date: 30 points, and nothing left to claim.
        player.Press("claim mission");
        player.See("YOUR POINTS: 30  ");
        Assert.False(player.Sees("claim mission"));
    }

    [Fact]
    public void Whoever_claims_a_mission_after_its_day_is_told_where_its_reward_went()
    {
        player.ComeIntoLobby();
        var told = NetworkService.ApiService.MissionAccomplishmentSync(new MissionAccomplishments { Accomplishments = { LongDay } });
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        player.Press("MISSIONS");
        player.See("claim mission");
        player.Network.Advance(1);
        // No time is advanced between the skip and the press, so the page still offers yesterday's
        // claim when the button is pressed.
        player.Network.SkipTime(TimeSpan.FromDays(1));
        player.Game.Press("claim mission");
        player.See("THAT DAY IS OVER. LOOK IN YOUR INBOX!");
        // The stale claims must vanish by themselves, and the reward must then be found as a
        // letter.
        Assert.True(player.Network.AdvanceUntil(() => !player.Sees("claim mission"), 5));
        player.Press("back");
        player.Press("mail");
        player.See("MISSION DONE");
    }

    /// <summary>Nobody has to leave a page and come back to see the new day.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_looks_on_while_a_day_ends_sees_the_next_one_begin(bool isAtMissions)
    {
        player.ComeIntoLobby();
        var told = NetworkService.ApiService.MissionAccomplishmentSync(new MissionAccomplishments { Accomplishments = { LongDay } });
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        player.Press("MISSIONS");
        player.See("claim mission");
        if (!isAtMissions) player.Press("back");
        player.Network.Advance(2);
        // Both holders are fetched once and asked again after the change of day, so the test
        // relies on the client renewing their contents and not putting new objects in their place.
        var (missions, letters) = (DataContainer.Instance.missionData, DataContainer.Instance.inboxData);
        // Three missions wait and no letter about them exists yet, which gives the later counts
        // their starting point.
        Assert.Equal((3, 0), (missions.GetMissionCount, letters.Waiting.Count(IsOfMissions)));
        // Goes to three seconds before the end. The two seconds that follow leave about one, in
        // which the three missions must still be there.
        player.Network.SkipTime(TimeUtils.GetTimeRemaining(missions.missionRoot!.Mission.MissionEndTime) - TimeSpan.FromSeconds(3));
        player.Network.Advance(2);
        Assert.Equal(3, missions.GetMissionCount);
        // The new day has come when the set is no longer over and its missions stand at zero; the
        // old ones, being done, could not meet that.
        Assert.True(player.Network.AdvanceUntil(() => !missions.IsOver && missions.missionRoot!.Mission.Records.All(each => missions.ProgressOf(each) == 0), 20));
        Assert.False(player.Sees("claim mission"));
        if (isAtMissions) player.Press("back");
        // The three unclaimed missions are gathered in one letter, not sent as three.
        Assert.True(player.Network.AdvanceUntil(() => letters.Waiting.Count(IsOfMissions) == 1, 20));

        static bool IsOfMissions(InboxMessageData letter) => letter.Title == "MISSION DONE";
    }

    [Fact]
    public void Whoever_claims_a_milestone_after_its_road_is_told_where_its_reward_went()
    {
        player.ComeIntoLobby();
        var told = NetworkService.ApiService.MissionAccomplishmentSync(new MissionAccomplishments { Accomplishments = { LongDay } });
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        player.Press("MISSIONS");
        // Three claims of 10 points each reach the first milestone.
        for (var i = 0; i < 3; i++) player.Press("claim mission");
        player.See("claim milestone");
        var lastMinutes = TimeSpan.FromMinutes(30);
        // The road ends at GlobalEndTime, not with the day of its missions. Stopping half an hour
        // earlier leaves room to restart and open the page while the milestone can still be
        // claimed.
        player.Network.SkipTime(TimeUtils.GetTimeRemaining(DataContainer.Instance.missionData.missionRoot!.GlobalEndTime) - lastMinutes);
        player.Restart();
        player.See("CONTINUE");
        // Clears away what the start has put on the screen, so that the mission page is opened
        // directly.
        UIFrame.Instance!.CloseAllWindows(animate: false);
        Doors.Open(UIController.UIWindowName.MissionWindow);
        player.See("claim milestone");
        player.Network.Advance(1);
        // Some of the last half hour has already passed, so this skip lands beyond the end of the
        // road while the page still shows the claim.
        player.Network.SkipTime(lastMinutes);
        player.Game.Press("claim milestone");
        player.See("THAT ROAD HAS ENDED. LOOK IN YOUR INBOX!");
        Assert.True(player.Network.AdvanceUntil(() => !player.Sees("claim milestone"), 5));
    }

    [Fact]
    public void News_of_a_mission_covers_neither_the_headline_nor_the_prices_of_the_page_that_brought_it()
    {
        player.ComeIntoLobby();
        // Empties the list of missions before the toast is opened by hand; Single further down
        // throws if there is more than one.
        DataContainer.Instance.missionData.missionRoot!.Mission.Records.Clear();
        Doors.Open(UIController.UIWindowName.TrophyRoadWindow);
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.MissionToastMsgPanel,
            new MissionToastMsgPanelProperties([new("road", "mission_road", "Road trip", 0, 1, 1)]));
        player.Network.Advance(1.5);
        var news = Game.All<Widget>().Single(static each => each.Name == "mission toast");
        // Stands for the outer 80 units of a card, on the side where Y is greater. On a card 400
        // high the strip's middle lies 160 from the card's own, and it reaches from 120 to 200.
        var heads = Game.All<TrophyRoadCard>()
            .Select(static card => (card.Middle + new System.Numerics.Vector2(0, card.Height / 2 - 40), new System.Numerics.Vector2(card.Width, 80)));
        var titles = Game.All<Label>().Where(static label => label.Style == Style.Hero)
            .Select(static label => (label.Middle, new System.Numerics.Vector2(label.Width, label.Height)));
        // Two boxes overlap when their middles are closer than half the sum of their sizes on both
        // axes. Widths of 200 and 300 overlap at a distance of 249 and only touch at 250, which is
        // allowed.
        Assert.DoesNotContain(heads.Concat(titles), each => Math.Abs(each.Item1.X - news.Middle.X) < (each.Item2.X + news.Width) / 2
            && Math.Abs(each.Item1.Y - news.Middle.Y) < (each.Item2.Y + news.Height) / 2);
    }

    /// <summary>
    /// News that comes while a popup is open has to wait, and what has waited must then appear
    /// together.
    /// </summary>
    [Fact]
    public void News_that_wait_for_the_same_moment_come_together()
    {
        player.ComeIntoLobby();
        player.Network.Advance(5);
        player.Game.Enter();
        PopupManager.Instance.ShowSingleButtonPopup("Something else is more important.", "Okay");
        // Only the ids are kept, as an array, because the checks in the loop may renew the list
        // they come from.
        var missions = DataContainer.Instance.missionData.missionRoot!.Mission.Records.Take(2).Select(static each => each.Id).ToArray();
        foreach (var mission in missions)
        {
            // Changes the stored progress on the backend directly, so the client learns of it only
            // through its next check.
            player.Network.Backend.Do(UserSession.Instance.UserId, call =>
            {
                // Whole periods since time zero: with periods of 100 seconds, a time of 250 falls
                // into number 2.
                var (missionDay, cycle) = ((int)(call.Now / call.Data.Missions.MissionSeconds), (int)(call.Now / call.Data.Missions.TrackSeconds));
                // A player without stored progress gets a new record, which has to carry the
                // current day and cycle to belong to the missions now running.
                var state = call.Store.Get<AMUserRecord>(call.PlayerId, "missions", "state") ?? new AMUserRecord { Day = missionDay, UserRewardsCycle = cycle };
                state.MissionData[mission] = new Api.MissionData { Metadata = new MissionMetadata { X = 1 } };
                call.Store.Put(call.PlayerId, "missions", "state", state);
                return true;
            });
            // Checking after each mission makes two separate pieces of news, both while the popup
            // is still open.
            _ = MissionStateManager.Instance.CheckForMissionUpdate();
            player.Network.Advance(2);
        }
        player.Press("popup button");
        player.Network.Advance(1);
        player.Game.Enter();
        Assert.Equal(2, Game.All<Widget>().Count(static each => each is { Name: "mission toast", IsActive: true }));
    }

    [Fact]
    public void What_did_not_come_at_the_start_comes_as_soon_as_there_is_a_line()
    {
        // Has to be in place before the player comes in, since missions and daily rewards are
        // fetched at the start. Other calls pass, so the lobby is still reached.
        player.Network.Instead = static call => call.Address.Contains("/v1/am/") || call.Address.Contains("get_daily_rewards")
            ? throw new HttpRequestException("There is no line.") : null;
        player.ComeIntoLobby();
        player.Press("MISSIONS");
        player.See("TRY AGAIN");
        player.Network.Instead = null;
        player.Press("TRY AGAIN");
        player.See("Run Machine", 5);
        // Nobody presses anything for the daily rewards; the client has to fetch the seven of them
        // on its own once there is a line.
        Assert.True(player.Network.AdvanceUntil(static () => DataContainer.Instance.dailyRewardHolder.DailRewardList.Count == 7, 20));
    }

    [Fact]
    public void A_gift_stays_in_the_inbox_when_the_line_breaks_while_letters_are_read()
    {
        player.ComeIntoLobby();
        player.Press("mail");
        player.See("WELCOME TO THE CLUB");
        player.Press("back");
        player.See("PLAY");
        var asked = 0;
        // The counter rises only for calls that list the inbox, because the right side is not
        // evaluated for others. The first of them passes and the later ones fail, so the reading
        // breaks off midway.
        player.Network.Instead = call => call.Address.Contains("/inbox/list") && ++asked > 1 ? throw new HttpRequestException("There is no line.") : null;
        player.Press("mail");
        // Seven requests mean six failures, enough to show that the letter outlasts repeated
        // attempts.
        Assert.True(player.Network.AdvanceUntil(() => asked > 6));
        player.Network.Advance(3);
        Assert.True(player.Sees("WELCOME TO THE CLUB"));
    }

    [Fact]
    public void A_letter_that_is_answered_while_the_others_are_read_anew_stays_away()
    {
        player.ComeIntoLobby();
        // Slow answers stretch the reading of the inbox, so that the claim 0.9 seconds later falls
        // into it. A list that was asked for before the claim must not bring the letter back.
        player.Network.Delay = 0.25;
        Doors.Open(UIController.UIWindowName.UIInbox);
        player.Network.Advance(0.9);
        player.Game.Press("claim letter");
        player.Network.Advance(5);
        player.Game.Enter();
        Assert.DoesNotContain(DataContainer.Instance.inboxData.Waiting, static letter => letter.Title == "WELCOME TO THE CLUB");
    }

    [Fact]
    public void A_letter_that_is_over_or_of_an_unknown_kind_is_neither_counted_nor_shown()
    {
        player.ComeIntoLobby();
        var inbox = DataContainer.Instance.inboxData;
        var letters = inbox.GetMessagesCount;
        // An end time equal to the present already counts as over.
        inbox.inboxMessages.Inbox.First(static letter => letter.Title == "WELCOME TO THE CLUB").EffectiveEndTime = AppService.ServerTimeStamp;
        inbox.inboxMessages.Inbox.Add([new() { MessageType = 9, EffectiveEndTime = int.MaxValue }, new() { EffectiveEndTime = int.MaxValue }]);
        // One letter has run out and the two added ones, of kind 9 and of the default kind, do not
        // count, so the number falls by exactly one.
        Assert.Equal(letters - 1, inbox.GetMessagesCount);
        // Without this the page would fetch the list anew and wipe out the changes made above.
        player.Network.Instead = static call => call.Address.Contains("/inbox/list") ? throw new HttpRequestException("There is no line.") : null;
        Doors.Open(UIController.UIWindowName.UIInbox);
        // Waiting for another letter shows that the page has been filled before the missing one is
        // looked for.
        player.See("put letter away");
        Assert.False(player.Sees("WELCOME TO THE CLUB"));
    }

    [Fact]
    public void News_that_could_not_be_put_away_stays_and_says_why()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.UIInbox);
        player.See("put letter away");
        player.Network.Advance(1);
        player.Network.Cut(player.Game, 4);
        player.Game.Press("put letter away");
        player.See("CHECK INTERNET CONNECTION", 2);
        player.Network.Advance(5);
        // Counted after the failed attempt, so the difference at the end belongs to the second
        // press alone. That press also proves that the letter was still there.
        var letters = DataContainer.Instance.inboxData.GetMessagesCount;
        player.Press("put letter away");
        player.Network.Advance(2);
        Assert.Equal(letters - 1, DataContainer.Instance.inboxData.GetMessagesCount);
    }

    [Fact]
    public void The_trophy_road_pays_each_station_once()
    {
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        player.Press("trophies");
        // The introduction covers the first visit and has to be put away before the reward can be
        // claimed; after the restart it does not return.
        player.Press("LET'S GO");
        player.Press("claim milestone");
        player.See("NEW LEGEND UNLOCKED");
        player.Collect();
        Assert.False(player.Sees("claim milestone"));
        player.Restart();
        player.Press("trophies");
        player.See("TROPHY ROAD");
        Assert.False(player.Sees("claim milestone"));
    }

    [Fact]
    public void A_reward_that_was_reached_waits_in_the_strip_also_after_defeats()
    {
        player.ComeIntoLobby();
        var me = UserSession.Instance;
        var road = DataContainer.Instance.trophyHolder;
        // Picks the first station without a badge and puts the highest trophy count exactly there,
        // while the present count is 0.
        var first = road.MilestoneList.First(static station => !TrophyHolder.HasBadge(station));
        (me.MaxTrophy, me.Trophy) = ((int)first.Trophy, 0);
        // The strip goes by the highest count ever reached, so losing trophies takes no reward
        // away. Stations with a badge that lie before this one add nothing.
        Assert.Equal(1, road.UnclaimedRewards);
    }
}
