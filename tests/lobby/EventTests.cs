/*
 * Leads a single player through the event mode, from entry and squad to match, table and prize,
 * against a simulated network and its backend. A test first brings him into the lobby with 1000
 * trophies, either through the helpers or by creating an event of its own. It then opens the event
 * window, presses what he would press and compares the screen with EventAPIFetch, TopScorerScore
 * and the backend's store. Time passes by Advance, AdvanceUntil and SkipTime, so an answer arrives
 * only while a test lets the network run. Failures are staged through Network.Instead, slow
 * answers through Network.Delay.
 */
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

public sealed class EventTests : IDisposable
{
    /// <summary>
    /// xUnit builds the class anew for each test case, so no test sees the network, backend or
    /// preferences of another through this field.
    /// </summary>
    private readonly Newcomer player = new(new SimulatedNetwork(isForDevelopers: false));

    public void Dispose() => player.Dispose();

    /// <summary>He has trophies enough for it.</summary>
    private void ComeAsChampion()
    {
        // He has to be in the lobby first, because the user id comes from his session. The
        // trophies are then written in the backend, and the session learns of them by Refresh.
        // That task is driven by AdvanceUntil instead of being awaited, since its answer comes
        // while the network runs.
        player.ComeIntoLobby();
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => call.Player.CloudData.MaxTrophy = 1000);
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
    }

    /// <summary>
    /// Leaves him inside the event with "play event" in sight, which is where most match tests
    /// start.
    /// </summary>
    private void EnterEvent()
    {
        ComeAsChampion();
        Doors.Open(UIController.UIWindowName.EventModeSelectionWindow);
        player.Press("enter event");
        player.See("play event");
    }

    /// <summary>
    /// Calls with "event" in their address are answered with 500. The popup's button asks again and
    /// fails again, so the popup must be back before "close" is pressed, and after that it must not
    /// return over the lobby.
    /// </summary>
    [Fact]
    public void Whoever_gets_no_answer_may_leave_instead_of_asking_again()
    {
        player.ComeIntoLobby();
        player.Network.Instead = static call => call.Address.Contains("event") ? new HttpAnswer(500, "{}") : null;
        Doors.Open(UIController.UIWindowName.EventModeSelectionWindow);
        player.Press("popup button");
        player.See("popup button");
        player.Press("close");
        player.See("PLAY");
        Assert.False(player.Sees("popup button"));
    }

    /// <summary>
    /// The event began a minute ago and lasts another hour, so it is running when the window opens.
    /// Its one reward is 50 gems for the first place, hence GEMS must be written there and COINS
    /// must not.
    /// </summary>
    [Fact]
    public void Where_only_gems_are_won_nobody_reads_of_coins()
    {
        player.ComeIntoLobby();
        player.Network.Backend.Do(UserSession.Instance.UserId, static call =>
        {
            call.Player.CloudData.MaxTrophy = 1000;
            return Quorvale.Backend.EventBook.Create(call, new Api.CreateEventRequest { Name = "GEM NIGHT",
                StartTime = new() { Seconds = call.Now - 60 }, EndTime = new() { Seconds = call.Now + 3600 },
                TourRankRewards = { new Api.TourRankRewards { RankRewards = { new Api.TopRankerReward { Rank = 1, Gems = 50 } } } } });
        });
        // The trophies were changed behind the session's back; without this Refresh it would still
        // hold the old number when the window opens.
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        Doors.Open(UIController.UIWindowName.EventModeSelectionWindow);
        player.See("enter event");
        Assert.True(player.Sees("GEMS"));
        Assert.False(player.Sees("COINS"));
    }

    /// <summary>Whoever runs the backend holds one of his own in the middle of the weekly one.</summary>
    [Fact]
    public void Whoever_sees_another_event_begin_gets_in_as_soon_as_it_takes_players()
    {
        EnterEvent();
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => Quorvale.Backend.EventBook.Create(call,
            new Api.CreateEventRequest { Name = "CLUB NIGHT", StartTime = new() { Seconds = call.Now + 20 }, EndTime = new() { Seconds = call.Now + 3600 } }));
        // The game has to fetch the events again to hear of the new one, which begins 20 seconds
        // after it was created.
        var read = EventAPIFetch.Instance.FetchCurrentAndLastTopScorerEvents();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        // Nobody goes on buying legends for the other one.
        player.Press("event squad");
        player.See("ANOTHER EVENT HAS BEGUN", 40);
        player.See("enter event");
        Assert.False(((Pressable)player.Game.See("enter event")).IsEnabled);
        // The button is there before it can be used. It must work after these 12 seconds, without
        // the window being opened again.
        player.Network.Advance(12);
        player.Press("enter event");
        player.See("play event");
    }

    /// <summary>
    /// The event ends after 60 minutes and its rewards are final 7200 seconds later, at minute 180.
    /// The first skip leads to minute 61, where the event is over but its places are still open;
    /// the second leads to minute 181, where the results may be shown.
    /// </summary>
    [Fact]
    public void A_prize_is_only_promised_once_the_places_are_certain()
    {
        player.ComeIntoLobby();
        player.Network.Backend.Do(UserSession.Instance.UserId, static call =>
        {
            call.Player.CloudData.MaxTrophy = 1000;
            return Quorvale.Backend.EventBook.Create(call, new Api.CreateEventRequest { Name = "CLUB NIGHT",
                StartTime = new() { Seconds = call.Now - 60 }, EndTime = new() { Seconds = call.Now + 3600 }, RewardsFinalDelaySeconds = 7200 });
        });
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        Doors.Open(UIController.UIWindowName.EventModeSelectionWindow);
        player.Press("enter event");
        player.See("play event");
        player.Network.SkipTime(TimeSpan.FromMinutes(61));
        player.See("LAST EVENT");
        player.Press("LAST EVENT");
        // Waits until the last event and his entry in it are known. Otherwise the next check would
        // pass merely because nothing had been loaded yet.
        Assert.True(player.Network.AdvanceUntil(static () => EventAPIFetch.Instance is { IsLastReckoned: true, LastEntry: not null }, 20));
        Assert.False(EventAPIFetch.Instance.IsParticipatedInEventAndRewardNotClaimed || player.Sees("event results"));
        player.Network.SkipTime(TimeSpan.FromHours(2));
        // The window is left and opened again, and it is the newly opened one that has to offer
        // the results.
        player.Press("back");
        Doors.Open(UIController.UIWindowName.EventModeSelectionWindow);
        player.See("event results");
    }

    /// <summary>Also whoever comes from places that nobody holds any more.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(-1)]
    [InlineData(500)]
    [InlineData(0)]
    public void Whoever_looks_at_the_table_again_sees_how_far_he_has_moved(int climbed)
    {
        // The stored rank is what the table compares with. If he stands at 40 and 43 is written
        // there, his row must show a change of 3; with 39 it must show -1.
        EnterEvent();
        player.Network.Advance(3);
        var place = Preferences.GetInt(Constants.PlayerPrefNames.TopScorerSessionLastRank);
        // A place of at least 2 keeps the stored rank at 1 or more when -1 is added, and adding
        // 500 takes it to 502 or beyond.
        Assert.InRange(place, 2, 499);
        Preferences.Set(Constants.PlayerPrefNames.TopScorerSessionLastRank, place + climbed);
        player.Press("refresh table");
        player.Network.Advance(5);
        player.Game.Enter();
        // Single also demands that no second row shows a change. For a climb of 0 no row passes
        // the filter, and DefaultIfEmpty supplies the expected pair.
        Assert.Equal((place, climbed), Game.All<LeagueRankItem>().Where(static row => row is { IsActive: true, Change: not 0 }).Select(static row => (row.Rank, row.Change))
            .DefaultIfEmpty((place, 0)).Single());
    }

    /// <summary>
    /// Calls with "team-bot" in their address fail from before the match until after it, yet the
    /// match is played and its runs are kept on the device. They must reach the entry as one
    /// attempt once calls get through again.
    /// </summary>
    [Fact]
    public void Runs_count_too_where_the_backend_did_not_hear_the_match_begin()
    {
        EnterEvent();
        player.Network.Instead = static call => call.Address.Contains("team-bot") ? new HttpAnswer(500, "{}") : null;
        player.Press("play event");
        player.PlayMatch(Skill.Of("good"));
        player.See("TO THE EVENT", 900);
        // Read before the runs are told, because Kept is empty once the backend has them. The
        // stored text must carry the same runs together with the id of the event.
        var runs = TopScorerScore.Kept!.Runs;
        Assert.Equal($"1,{runs},{EventAPIFetch.Instance.CurrentEvent!.Id}", Preferences.GetText("TopScorerCurrentMatchScore"));
        // Not even while it was played: then it hears of it afterwards.
        player.Press("TO THE EVENT");
        player.See("popup button");
        // The refusal ends before the popup's button is pressed, so that asking again can succeed.
        player.Network.Instead = null;
        player.Network.Advance(8);
        player.Press("popup button");
        Assert.True(player.Network.AdvanceUntil(static () => EventAPIFetch.Instance.Entry is { AttemptCount: 1 }, 20));
        Assert.Equal(runs, EventAPIFetch.Instance.Entry!.TotalRuns);
    }

    /// <summary>
    /// He restarts as soon as some runs are kept, and then stays in the lobby. Since he does not
    /// open the event window again, the entry is read straight from the backend's store, and it
    /// must hold the runs kept before the restart.
    /// </summary>
    [Fact]
    public void Runs_count_though_the_game_was_closed_and_he_never_looks_there_again()
    {
        EnterEvent();
        // Both are noted before the restart, while the session and the current event are still at
        // hand.
        var (me, id) = (UserSession.Instance.UserId, EventAPIFetch.Instance.CurrentEvent!.Id);
        player.Press("play event");
        player.PlayMatch(Skill.Of("good"));
        Assert.True(player.Network.AdvanceUntil(() => TopScorerScore.Kept is { Runs: > 0 }, 400));
        var runs = TopScorerScore.Kept!.Runs;
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(50);
        Assert.Equal(runs, player.Network.Backend.Do(me, call => call.Store.Get<Api.PlayerEventEntryResponse>(me, "event", id)!.TotalRuns));
    }

    /// <summary>
    /// Slow answers leave him time to press "back" while the match is still being prepared. The ten
    /// seconds afterwards let late answers come in; they must neither take him out of the lobby nor
    /// leave a kept score behind.
    /// </summary>
    [Fact]
    public void Whoever_turns_away_while_his_match_is_prepared_is_not_called_back_into_it()
    {
        EnterEvent();
        player.Network.Delay = 1;
        player.Press("play event");
        player.Press("back");
        player.Network.Advance(10);
        Assert.Equal((GameFlowState.eLobbyState, null), (GameFlowManager.Instance.GetCurrentGameFlowState, TopScorerScore.Kept));
    }

    [Fact]
    public void Whoever_leaves_while_the_other_side_chooses_is_not_asked_who_opens()
    {
        EnterEvent();
        // The first match in which the other side has won the toss.
        for (var asksFirst = true; asksFirst;)
        {
            player.Press("play event");
            // Either sign may come, depending on the toss. "WHO OPENS?" tells that he won it
            // himself; then he leaves and the loop plays another match.
            Assert.True(player.Network.AdvanceUntil(() => player.Sees("selection") || player.Sees("opponent chooses"), 60));
            asksFirst = player.Sees("WHO OPENS?");
            // A moment passes so that he leaves in the middle of the other side's choice. If its
            // end still put a question to him, "TO THE EVENT" could not be pressed below.
            if (!asksFirst) player.Network.Advance(0.2);
            player.Game.Press("leave");
            player.Game.Press("YES");
            player.Press("TO THE EVENT", 10);
            if (asksFirst) player.See("play event", 30);
        }
    }

    /// <summary>
    /// One long way through an event: entry fee, squad, purchase of a legend, match, table, next
    /// event and prize. The steps build on each other, so the legend bought early must be the one
    /// that opens the batting later, and the runs of the one match must be the whole total.
    /// </summary>
    [Fact]
    public void Only_the_player_bats_and_his_runs_get_into_the_table()
    {
        ComeAsChampion();
        var me = UserSession.Instance;
        // Noted before entry, so that exactly the entry fee must be missing afterwards.
        var coins = me.Coins;
        // The tile in the lobby comes once the first legend is claimed.
        Doors.Open(UIController.UIWindowName.EventModeSelectionWindow);
        player.Press("enter event");
        player.See("play event");
        Assert.Equal(coins - EventAPIFetch.Instance.EntryFee!.EntryFee_, me.Coins);
        // A legend is had for the event alone, and bats first. Who can be had stays as it was drawn, though the backend does not hear of it at once.
        player.Network.Instead = static call => call.Address.Contains("set_character_state") ? new HttpAnswer(500, "{}") : null;
        player.Press("event squad");
        player.Network.Advance(2);
        player.Network.Instead = null;
        // Whoever has four batters sees where the others are found; they can't be fielded.
        var missing = EventSquad.Instance.StillToWin.First();
        player.Press(missing.mCharacterName);
        Assert.True(player.Network.AdvanceUntil(static () => UIFrame.Instance!.GetCurrentWindow() is PlayerInfoWindow, 2));
        player.Press("back");
        var offer = EventSquad.Instance.EventPlayerPurchaseFinalList[0];
        var gems = me.Gems;
        // One gem too few must be refused. Only the session's number is changed, and it is put
        // back before he really buys.
        me.Gems = offer.Cost - 1;
        player.Press($"offer {offer.Legend.mCharacterName}");
        player.See("Insuficient Gems");
        player.Press("close");
        me.Gems = gems;
        player.Press($"offer {offer.Legend.mCharacterName}");
        player.Press("buy legend");
        player.Press(offer.Legend.mCharacterName);
        player.Press("SWAP");
        player.Press(EventSquad.Instance.Squad.First().mCharacterName);
        Assert.Equal(offer.Legend, EventSquad.Instance.Squad.First());
        player.Press("back");
        // Once it is known who can be had, nothing is asked any more, and the squad still stands there.
        player.Press("event squad");
        player.See(offer.Legend.mCharacterName);
        // The entry must name used legends before the match begins, although set_character_state
        // was refused at first.
        Assert.True(player.Network.AdvanceUntil(static () => EventAPIFetch.Instance.Entry!.CharacterUsedIds.Count > 0, 5));
        player.Press("back");
        // Here nobody bats with a better one than the others, and each is bowled the same ball.
        const string better = "636f9417057c733f5f9ea249";
        // He owns a bat that does not expire within the test and has chosen it in his preferences.
        // The match must still give his team no batting boosts.
        me.myUser.VirtualGoods.TeamGears.Add(new Api.TeamGear { Id = better, ExpireTime = long.MaxValue / 4 });
        Preferences.Set(OwnGear.GearKey(ModelMeshType.eBat), better);
        player.Press("play event");
        player.PlayMatch(Skill.Of("good"));
        Assert.Empty(MatchManager.Instance.MyTeam.BattingGearBoostInfos);
        // What he closes now is paid for.
        Assert.False(player.Game.Host.MayClose!());
        // Asking to close has brought up a question; with NO the match goes on.
        player.Press("NO");
        Assert.Equal((Constants.DefaultGearId_Ball, 0),
            (MatchManager.Instance.Opponent!.Team.Ball, MatchManager.Instance.Opponent.Team.BowlingGearBoostInfos.Count));
        Assert.Equal((offer.Legend.mCharacterId, offer.Level), (MatchManager.Instance.MyTeam.characterSharedDataList[0].mCharacterId,
            MatchManager.Instance.MyTeam.characterSharedDataList[0].mCurrentcharUpgradeLevelAfterCap));
        player.See("TO THE EVENT", 900);
        Assert.Contains(" OF 50", player.Game.See("what it is worth").Caption, StringComparison.Ordinal);
        // With slow answers there is time to see the locked button before the runs have arrived.
        // Afterwards the delay is cut to 0.03, so that the wait for the entry is short.
        player.Network.Delay = 1;
        player.Press("TO THE EVENT");
        player.See("play event");
        // No next match takes the place of runs that were not told yet.
        Assert.False(((Pressable)player.Game.See("play event")).IsEnabled);
        player.Network.Delay = 0.03;
        Assert.True(player.Network.AdvanceUntil(static () => EventAPIFetch.Instance.Entry is { AttemptCount: 1 }, 600));
        Assert.Null(TopScorerScore.Kept);
        // There was one attempt, so the total and the runs of the first match have to agree.
        Assert.Equal(EventAPIFetch.Instance.Entry!.TotalRuns, EventAPIFetch.Instance.Entry.MatchResult[0].Runs);
        player.Press("back");
        // What comes next is told, and nothing that cannot be played.
        player.Press("NEXT EVENT");
        Assert.False(player.Game.Sees("enter event"));
        player.Press("NOW");
        player.See("enter event");

        // The event ends while he looks on. His place waits to be seen, and its prize to be taken.
        player.Network.SkipTime(TimeSpan.FromDays(3));
        player.Press("event results", 60);
        player.See("claim event prize");
        // Read before the claim, which may change it. Whether he won anything depends on his
        // place, so the collecting below is done only if there was a prize and something to
        // collect shows within three seconds.
        var isPrized = EventAPIFetch.Instance.IsParticipatedInEventAndRewardNotClaimed;
        player.Press("claim event prize");
        // Money flies home by itself.
        if (isPrized && player.Network.AdvanceUntil(() => player.Sees("SHOW ALL") || player.Sees("COLLECT"), 3)) player.Collect();
        player.Press("leave results");
        player.See("LAST TABLE");
    }
}
