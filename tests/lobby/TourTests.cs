/*
 * Follows a newcomer through the tours: fees and what comes back of them, trophy limits, rewards
 * for a completed tour, the coach's advice to upgrade, and which tour the window shows first. Each
 * test owns one Newcomer with a simulated network, and time passes there only when the test
 * advances it. State is prepared either in the session on the device or at the backend; what is
 * changed at the backend reaches the session through Refresh. Tests that ask whether something
 * happens only once restart the game and look again.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class TourTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void The_gems_of_the_first_match_are_taken_once_and_wait_for_the_line()
    {
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        player.ReadNews();
        player.Press("PLAY");
        player.Network.Advance(2);
        var gems = UserSession.Instance.Gems;
        // The first press falls into the cut and must bring no gems; the 30 seconds that follow
        // outlast its 25, so the second press meets a working line.
        player.Network.Cut(player.Game, 25);
        player.Press("training match");
        player.Network.Advance(30);
        Assert.Equal(gems, UserSession.Instance.Gems);
        player.Press("training match");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Gems == gems + AppConfig.TrainingRewardGems, 15), "The gems never come.");
        // A restart shows that the claim was kept: the match is no longer offered, and the gems
        // are counted once.
        player.Restart();
        player.Press("PLAY");
        player.Network.Advance(2);
        Assert.False(player.Sees("training match"));
        Assert.Equal(gems + AppConfig.TrainingRewardGems, UserSession.Instance.Gems);
    }

    [Fact]
    public void What_comes_back_after_a_defeat_is_what_it_has_cost()
    {
        player.ComeIntoLobby();
        var tour = DataContainer.Instance.toursData.ToursDataList[0];
        // All three results fit a loss of at most 50 that leaves 50 coins in the purse: 500 loses
        // 50, 60 loses only 10, and 50 loses nothing.
        Assert.Equal([50, 10, 0], new[] { 500, 60, 50 }.Select(tour.LossFrom));
        // Kept is what was really lost, here 10, and the popup must name this number and not the
        // full 50.
        LostFee.Keep(tour, 10);
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.CoinRewardPopup);
        player.See("YOU GET   10 BACK FOR THE LAST MATCH!");
    }

    [Fact]
    public void Whoever_has_spent_all_his_coins_still_plays_his_friendly()
    {
        player.ComeIntoLobby("NEW HERE");
        // The coins are taken at the backend, so the session knows of it only after the Refresh
        // below.
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => call.Player.Currencies.Coins = 0);
        var read = UserSession.Instance.Refresh();
        // The task can't simply be awaited: it goes on only while the simulated network advances,
        // so it is asked again and again whether it has ended.
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        player.Press("PLAY");
        player.Press("play tour");
        Assert.True(player.Network.AdvanceUntil(static () => GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eStadiumLoadingState, 20));
    }

    [Fact]
    public void Where_every_tour_is_full_nobody_is_sent_to_another_one()
    {
        player.ComeIntoLobby();
        var tours = DataContainer.Instance.toursData;
        // With each tour at its limit there is none left to recommend, so the notice may not offer
        // "PLAY TOUR 1".
        foreach (var tour in tours.ToursDataList) tour.UserTrophy = tour.maxTrophy;
        // Marks the rewards of the first tour as claimed; otherwise their celebration could come
        // before the notice this test looks for.
        UserSession.Instance.myUser.CloudData.TourCapRewardsClaimed[tours.ToursDataList[0].tourId] = 1;
        player.Press("PLAY");
        player.Press("play tour");
        player.See("TOUR 1 TROPHY LIMIT REACHED");
        Assert.False(player.Sees("PLAY TOUR 1"));
        player.Press("NO");
        player.See("play tour");
    }

    [Fact]
    public void The_coach_says_once_at_the_gate_of_a_harder_tour_who_may_rise_first()
    {
        player.ComeIntoLobby();
        var legend = DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(UserSession.Instance.Squad[0])!;
        // The price decides the last refusal below. With a fee of Coins - price + 1 there remain
        // price - 1 coins, one too few for the upgrade, and the coach keeps silent.
        var (price, played) = (legend.nextLevelData!.Coins, 0);
        bool Tells(int tour, int fee) => UpgradeFirstWindow.Tells(tour, fee, () => played++);
        Assert.False(Tells(2, 0));
        // Until now the legend lacks the cards to rise. This gives him maxUnits of them, so from
        // here on only the tour and the coins can hold the coach back.
        Message.Publish(new CharacterCardAdded(legend.id, legend.maxUnits));
        Assert.False(Tells(1, 0));
        // Nobody spends his fee on it.
        Assert.False(Tells(2, UserSession.Instance.Coins - price + 1));
        Assert.True(Tells(2, 0));
        player.Press("play without upgrade");
        // Declining the upgrade must run the callback, and only once, for it is what leads on to
        // the match.
        Assert.Equal(1, played);
        // The same tour isn't warned of twice, but 3 is a harder one and brings the advice again.
        Assert.False(Tells(2, 0));
        Assert.True(Tells(3, 0));
        player.Press("upgrade first");
        player.See("upgrade");
    }

    [Fact]
    public void Whoever_comes_to_play_stands_before_a_tour_that_he_may_play()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.TourWindow, new TourWindowProperties());
        player.Network.Advance(1);
        var tours = Game.All<TourScrollView>().Single();
        tours.SelectCell(3);
        Doors.Open(UIController.UIWindowName.ShopWindow);
        player.Press("back");
        player.Network.Advance(1);
        // A look into the shop is only a detour: on the way back the window keeps the tour he had
        // turned to.
        Assert.Equal(3, tours.Context.SelectedIndex);
        player.Press("back");
        Doors.Open(UIController.UIWindowName.TourWindow);
        player.Network.Advance(1);
        // Opened anew after he has left it, the window forgets cell 3 and stands at the tour open
        // to him.
        Assert.Equal(1, tours.Context.SelectedIndex);
    }

    [Fact]
    public void Whoever_knows_that_his_kit_slots_are_full_still_chooses_where_he_plays()
    {
        player.ComeIntoLobby();
        // Four unseen wins leave him with full kit slots, which is what the question answered with
        // "yes" below is about.
        for (var i = 0; i < 4; i++) player.WinMatchUnseen();
        player.ReadNews();
        player.Press("PLAY");
        player.Press("yes");
        player.See("play tour");
        player.Press("back");
        player.Press("PLAY");
        player.See("play tour");
        player.Network.Advance(3);
        // On the second PLAY nobody says "yes". Three seconds are given for a late question to
        // show itself, and the tours must still be the current window.
        Assert.IsType<TourWindow>(UIFrame.Instance!.GetCurrentWindow());
    }

    [Fact]
    public void Whoever_was_led_to_the_practice_finds_it_again_when_he_has_looked_elsewhere()
    {
        player.ComeIntoLobby();
        // LeadsToPractice is given only at this opening. The way back from the shop passes no
        // properties, so the window has to remember it.
        Doors.Open(UIController.UIWindowName.TourWindow, new TourWindowProperties { LeadsToPractice = true });
        player.See("PRACTISE");
        Doors.Open(UIController.UIWindowName.ShopWindow);
        player.Press("back");
        player.Network.Advance(2);
        player.See("PRACTISE");
    }

    [Fact]
    public void A_completed_tour_gives_its_rewards_once_and_a_new_one_is_celebrated()
    {
        player.ComeIntoLobby();
        var tour = DataContainer.Instance.toursData.ToursDataList[0];
        var announced = 0;
        while (tour.UserTrophy < tour.maxTrophy)
        {
            player.WinMatchUnseen();
            // One win can bring several badges, so they are worked off until none is left before
            // the next match is won.
            while (player.Sees("new badge"))
            {
                player.Press("new badge");
                player.Network.Advance(3);
                if (player.Sees("COLLECT") || player.Sees("SHOW ALL")) player.Collect();
                if (!player.Sees("new tour")) continue;
                // Who ends the game before he has seen it is told again, and then never more.
                player.Restart();
                player.See("TOUR 2 UNLOCKED");
                // The restart loads the data again. The loop must watch the tour of the running
                // game, since the object held from the ended one need not gain trophies any more.
                tour = DataContainer.Instance.toursData.ToursDataList[0];
                player.See(GoOnWord.ByMouse);
                player.Press("new tour");
                player.Press("back");
                // After so many matches the gift of the day offers itself.
                player.See("claim day");
                player.Press("back");
                player.See("PLAY");
                announced++;
            }
        }
        Assert.Equal(1, announced);
        // By now he may play in events, and has been told.
        Assert.Equal(1, Preferences.GetInt(Constants.PlayerPrefNames.EventModeDialogBoxShown));
        player.Press("PLAY");
        player.Press("yes"); // All kit slots are full by now.
        player.See("TOUR 1 COMPLETE!");
        var before = UserSession.Instance.Coins;
        // The backend hears him, and he does not hear the backend: the rewards come by themselves.
        player.Network.Instead = call =>
        {
            // Other calls go their usual way; only the claim of the rewards is caught.
            if (!call.Address.Contains("complete_rewards")) return null;
            player.Network.Backend.Answer(call.Method, call.Address[call.Address.IndexOf("/v1", StringComparison.Ordinal)..], "",
                call.Authorization, call.Body ?? "", call.Number);
            throw new HttpRequestException("The line is cut.");
        };
        player.Press("claim tour");
        player.Collect();
        // Only the first reward is a firm lower bound. No upper one is set, as more coins may come
        // with the rest of the rewards.
        Assert.InRange(UserSession.Instance.Coins, before + tour.tourCompletionRewards[0].Unit, int.MaxValue);
        var after = UserSession.Instance.Coins;
        player.Press("back");
        player.Press("PLAY");
        player.See("play tour");
        player.Network.Advance(2);
        Assert.False(player.Sees("TOUR 1 COMPLETE!"));
        // He plays on there all the same, and says so twice.
        player.Game.Host.KeysPressed.Add(Key.Left);
        player.Network.Advance(1);
        player.Press("play tour");
        player.Press("yes");
        // The question that leaves hears only the first.
        if (player.Sees("yes")) Assert.Throws<InvalidOperationException>(() => player.Game.Press("yes"));
        player.Press("no");
        player.See("play tour");
        player.Restart();
        player.See("PLAY");
        // Compared with the coins right after the collecting: neither the return to the tours nor
        // the restart may pay the rewards again.
        Assert.Equal(after, UserSession.Instance.Coins);
        // Nothing but the line was wrong.
        Assert.Single(player.Complaints);
    }

    [Fact]
    public void Of_two_complete_tours_the_second_follows_when_the_first_has_been_celebrated()
    {
        player.ComeIntoLobby();
        var (me, tours) = (UserSession.Instance, DataContainer.Instance.toursData.ToursDataList);
        // Both tours are completed at the backend and not on the device, so that the Refresh below
        // brings them in together.
        player.Network.Backend.Do(me.UserId, call =>
        {
            foreach (var tour in tours.Take(2)) call.Player.CloudData.Tour.Add(new Api.TourData { Id = tour.tourId, Trophy = tour.maxTrophy, MatchState = 2 });
            return true;
        });
        // Gems and coins are handed over as they are, so that only the trophies rise, to the
        // number that opens the third tour.
        var risen = NetworkService.ApiService.UpdateCheatAsync([], me.Gems, me.Coins, 1, tours[2].unlockCond, 0);
        Assert.True(player.Network.AdvanceUntil(() => risen.IsCompleted));
        var read = me.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        // Counts the indoor popup as seen, or it could stand before the celebrations.
        Preferences.Set(Constants.PlayerPrefNames.IndoorModeUnlockedPopupSeen, 1);
        UIFrame.Instance!.CloseAllWindows(animate: false);
        Doors.Open(UIController.UIWindowName.TourWindow);
        // The order matters: the second celebration must come by itself after the first is
        // collected, without the window being opened again.
        foreach (var number in new[] { 1, 2 })
        {
            player.See($"TOUR {number} COMPLETE!");
            player.Press("claim tour");
            player.Collect();
        }
        player.Network.Advance(4);
        Assert.False(player.Sees("claim tour"));
        // The view counts differently from the list: with tours[0] and tours[1] done it rests at
        // 3, so SelectedIndex can't be used as an index into tours.
        Assert.Equal(3, Game.All<TourScrollView>().Single().Context.SelectedIndex);
    }

    [Fact]
    public void The_first_hall_is_the_one_where_the_next_match_will_be()
    {
        player.ComeIntoLobby();
        var (me, tours) = (UserSession.Instance, DataContainer.Instance.toursData);
        // The trophies are raised to what the second tour asks for, and the Refresh below carries
        // them into the session.
        var risen = NetworkService.ApiService.UpdateCheatAsync([], me.Gems, me.Coins, 1, tours.ToursDataList[1].unlockCond, 0);
        Assert.True(player.Network.AdvanceUntil(() => risen.IsCompleted));
        var read = me.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        (me.myUser.CloudData.GamesWon, me.MatchPlayed, tours.currentTourIndex) = (1, 1, 0);
        // The window must be opened from nothing, for its first view is what is tested here.
        UIFrame.Instance!.CloseAllWindows(animate: false);
        Doors.Open(UIController.UIWindowName.TourWindow);
        player.See("INDOOR CRICKET IS OPEN!");
        // Although currentTourIndex was put to 0, the city shown is that of the second tour, where
        // the next match will be.
        Assert.True(player.Sees(tours.ToursDataList[1].stadia[0].city));
    }

    [Fact]
    public void One_may_fly_over_a_ground_before_one_plays_there()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.See("play tour");
        var city = DataContainer.Instance.toursData.ToursDataList[0].stadia[0].city;
        player.Press(city);
        player.Network.Advance(3);
        // Game.All looks into the game that was entered last, so this player's game is entered
        // before each direct look.
        player.Game.Enter();
        Assert.Contains(Game.All<Label>(), static label => label.IsActive && label.Text.Contains("Opens after your first matches"));
        Assert.Contains(Game.All<EnvironmentManager>(), static place => place is { IsGround: true, Object.IsActive: true });
        player.Press("close");
        player.Network.Advance(1);
        player.Game.Enter();
        // Stricter than the look before: IsActive is left out, so a ground that is merely hidden
        // also fails. It has to be gone.
        Assert.DoesNotContain(Game.All<EnvironmentManager>(), static place => place.IsGround);
        player.See("play tour");
        Assert.Equal([], player.Complaints);
    }
}
