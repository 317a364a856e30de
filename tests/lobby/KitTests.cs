/*
 * Follows kits from the won match through their running clocks to the rewards, and checks the
 * Showcase that presents them. Win fills a slot, Lengthen and MakeAllReady change clocks in the
 * backend, and each of them has the session read the record again, as the game sees such changes
 * only after a refresh. Buttons count slots from 1, GetChest and Lengthen from 0. Several tests
 * open the Showcase directly with chosen rewards and need no match.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class KitTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    private void Win()
    {
        // The match is settled without being shown, so the session must fetch the new record
        // before the news about it can be clicked away.
        player.WinMatchUnseen();
        ReadRecord();
        player.ReadNews();
    }

    /// <summary>The slots follow it by themselves.</summary>
    private void ReadRecord()
    {
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        // The refreshed record is there, but the slots on the screen need a moment more to follow.
        player.Network.Advance(0.1);
    }

    /// <summary>Kits of better days: their clocks run long.</summary>
    private void Lengthen(int slot, int seconds)
    {
        // The clock is changed in the backend and not in the session, so that the game and the
        // backend go on agreeing on it.
        player.Network.Backend.Do(UserSession.Instance.UserId, call => call.Player.PrivateData.Chests[slot].Duration = seconds);
        ReadRecord();
    }

    [Fact]
    public void Kits_are_unpacked_one_after_the_other_and_pay_once()
    {
        player.ComeIntoLobby();
        Win();
        Assert.Contains(Game.All<KitTile>(), static each => each.Tour == "TOUR 1");
        player.Press("kit 1");
        player.Press("START");
        player.Network.Advance(2);
        Assert.True(UserSession.Instance.Kits.GetChest(0)!.StartTime > 0);
        Lengthen(0, 3600);
        Win();
        // The match has unpacked it a little. And the first ones of a day are there soon.
        Assert.Equal((3000, 120), (UserSession.Instance.Kits.GetChest(0)!.Duration, UserSession.Instance.Kits.GetChest(1)!.Duration));
        // While the first clock runs, a second kit can be looked at but not started.
        player.Press("kit 2");
        Assert.False(player.Game.Sees("START"), "Two clocks would run.");
        player.Press("close");

        // Skips the full 3000 seconds that are left of the duration, which surely ends the clock,
        // as some time has passed since its start.
        player.Network.SkipTime(TimeSpan.FromSeconds(UserSession.Instance.Kits.GetChest(0)!.Duration));
        player.See("OPEN");
        var (coins, gems) = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        player.Press("kit 1");
        player.See("SHOW ALL");
        // The slot is empty while the rewards are still being shown: the kit is paid out on
        // opening, not on collecting.
        Assert.Null(UserSession.Instance.Kits.GetChest(0));
        var (afterCoins, afterGems) = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        Assert.True(afterCoins > coins && afterGems >= gems);
        player.Collect();
        player.See("PLAY");

        // The second opens at once, for gems, as soon as its clock runs.
        player.Press("kit 2");
        // Paying is offered only for a clock that runs. So START comes first, and the kit has to
        // be pressed again to see the price.
        Assert.False(player.Sees("open with gems"));
        player.Press("START");
        player.Press("kit 2");
        Assert.Contains(PushNotificationManager.Instance.Scheduled, IsOfKit);
        // The price is taken before paying, because the kit is gone from its slot afterwards.
        var price = KitHolder.GemPrice(UserSession.Instance.Kits.GetChest(1)!.Duration, runs: true);
        player.Press("open with gems");
        player.Press("YES");
        player.See("SHOW ALL");
        // The kit may hold gems itself, so only a lower bound can be told: what he had, less the
        // price.
        Assert.InRange(UserSession.Instance.Gems, afterGems - price, int.MaxValue);
        // Once the kit is open, the notice that would have announced it must be withdrawn.
        Assert.DoesNotContain(PushNotificationManager.Instance.Scheduled, IsOfKit);
        var id = UserSession.Instance.UserId;
        var (finalCoins, finalGems) = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        // After a restart the same player must own the same sums; the kit neither pays twice nor
        // takes its pay back.
        player.Restart();
        player.See("PLAY");
        Assert.Equal((id, finalCoins, finalGems), (UserSession.Instance.UserId, UserSession.Instance.Coins, UserSession.Instance.Gems));

        static bool IsOfKit(DesktopNotification.Notice notice) => notice.Data.StartsWith("Chest_Slot_", StringComparison.Ordinal);
    }

    [Fact]
    public void Whoever_is_called_away_from_his_rewards_can_still_press_their_buttons()
    {
        player.ComeIntoLobby();
        Showcase.Open([new(RewardType.coins, "", 50), new(RewardType.chest_key, "", 1)]);
        player.See("SHOW ALL");
        player.Complaints.Clear();
        // The button is kept from before the window closes and clicked afterwards, as by somebody
        // whose click comes a moment too late. It must lead to the lobby without a complaint.
        var button = player.Game.See("SHOW ALL");
        Game.All<GameRewardWindow>().Single().UI_Close();
        button.Click();
        player.See("PLAY");
        // Whoever has seen it all may click anywhere.
        Showcase.Open([new(RewardType.coins, "", 50), new(RewardType.gems, "", 5)]);
        player.See("COLLECT");
        player.Network.Advance(2);
        player.Game.Enter();
        // Having seen everything does not close the Showcase by itself; it waits for the click,
        // which here falls beside any named button.
        Assert.True(Showcase.IsOpen);
        player.Game.Drag(new(300, 500), new(300, 500), 0.05);
        player.Network.Advance(1);
        player.Game.Enter();
        Assert.False(Showcase.IsOpen);
        // A new legend was about to tell who he is.
        Showcase.Open([new(RewardType.character, "Zezo", 1, IsNew: true)]);
        player.Network.Advance(1);
        player.Game.Enter();
        // The window is closed in the middle of the legend's entrance. The five seconds after it
        // give any step still waiting the time to run and complain.
        Game.All<GameRewardWindow>().Single().UI_Close();
        player.Network.Advance(5);
        Assert.Empty(player.Complaints);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_kit_opens_with_exactly_as_many_gems_as_it_costs(int missing)
    {
        player.ComeIntoLobby();
        Win();
        player.Press("kit 1");
        player.Press("START");
        player.Network.Advance(2);
        // Lengthened only after START, so the clock already runs and the price includes its extra
        // gem.
        Lengthen(0, 7200);
        // Two hours, a little less by now: eleven tens of minutes, and one for the clock that runs.
        player.Network.Backend.Do(UserSession.Instance.UserId, call => call.Player.Currencies.Gems = 12 - missing);
        ReadRecord();
        player.Press("kit 1");
        player.Press("open with gems");
        if (missing == 0)
        {
            player.Press("YES");
            player.See("SHOW ALL");
            Assert.Null(UserSession.Instance.Kits.GetChest(0));
        }
        else
        {
            // With 11 gems for a price of 12 the button can still be pressed, but it leads to the
            // popup and the kit keeps its slot.
            Assert.True(player.Network.AdvanceUntil(static () => UIFrame.Instance!.IsPanelOpen(nameof(OutOfGemsPopup)), 20));
            Assert.NotNull(UserSession.Instance.Kits.GetChest(0));
        }
    }

    [Fact]
    public void As_long_as_a_clock_shows_twenty_minutes_a_kit_costs_what_they_do()
    {
        player.ComeIntoLobby();
        Win();
        player.Press("kit 1");
        player.Press("START");
        player.Network.Advance(2);
        // 1205 seconds are a little over twenty minutes, so the clock soon comes down to 20M. Two
        // whole tens of minutes and one for the running clock make 3 gems.
        Lengthen(0, 1205);
        player.Press("kit 1");
        player.See("20M", 10);
        player.Network.Advance(0.5);
        Assert.True(player.Sees("20M"));
        Assert.Equal("OPEN NOW {gem} 3", ((Button)player.Game.See("open with gems")).Text);
        // The tile in the lobby and the open window have to name the same price.
        Assert.Equal("{gem} 3", ((KitTile)player.Game.See("kit 1")).Flag);
    }

    [Fact]
    public void Whoever_looks_at_a_kit_sees_how_its_clock_ends()
    {
        player.ComeIntoLobby();
        Win();
        player.Press("kit 1");
        player.Press("START");
        player.Press("kit 1");
        player.See("open with gems");
        Assert.False(player.Sees("open ready kit"));
        player.Network.SkipTime(TimeSpan.FromMinutes(2));
        // The kit was not pressed again: the open window itself has to change from the offer for
        // gems to the ready kit when the clock ends.
        player.Press("open ready kit");
        player.Collect();
        Assert.Null(UserSession.Instance.Kits.GetChest(0));
    }

    [Fact]
    public void Three_presses_of_escape_lead_out_of_any_kit()
    {
        player.ComeIntoLobby();
        player.Game.Enter();
        // A legend he does not own yet is needed, so that the newcomer's entrance is among the
        // things to be skipped.
        var stranger = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(static each =>
            UserSession.Instance.Legends.GetCharacterFromInventory(each.id) == null);
        Showcase.Open([new(RewardType.coins, "", 50), new(RewardType.gems, "", 5), new(RewardType.chest_key, "", 1),
            new(RewardType.character, stranger.id, 1, IsNew: true)], DataContainer.Instance.chestHolder.GetChest("kit_ace_1"));
        player.Network.Advance(1);
        player.Game.Enter();
        for (var i = 0; i < 3; i++)
        {
            // Still open before each press and closed after the third: it takes exactly three,
            // although four rewards are shown.
            Assert.True(Showcase.IsOpen);
            player.Game.Host.KeysPressed.Add(Key.Escape);
            player.Network.Advance(0.6);
            player.Game.Enter();
        }
        Assert.False(Showcase.IsOpen);
    }

    [Fact]
    public void A_kit_stays_before_whoever_wants_to_start_it_without_a_line()
    {
        player.ComeIntoLobby();
        Win();
        player.Press("kit 1");
        player.See("START");
        player.Network.Cut(player.Game, 15);
        // The game may need up to 12 seconds to notice the cut. With the 2 for the message that
        // makes 14, so the line is still gone for both.
        Assert.True(player.Network.AdvanceUntil(static () => !InternetChecker.connected, 12));
        player.Game.Press("START");
        player.See("CHECK INTERNET CONNECTION", 2);
        player.Network.Advance(1);
        Assert.True(player.Sees("START"));
    }

    [Fact]
    public void Full_slots_are_warned_of_once()
    {
        player.ComeIntoLobby();
        for (var i = 0; i < KitShelf.KitSlots; i++) Win();
        // Whoever just plays on finds them ready: each match unpacks the next one.
        Assert.True(UserSession.Instance.Kits.HasReadyKit);
        player.Press("PLAY");
        player.See("KIT SLOTS FULL!");
        // To go back is neither to play nor to open one.
        player.Game.Host.KeysPressed.Add(Key.Escape);
        player.Network.Advance(1);
        player.Game.Enter();
        // Escape has closed the warning without starting a match, and the slots are as full as
        // before.
        Assert.False(player.Sees("KIT SLOTS FULL!"));
        Assert.True(UserSession.Instance.Kits.CheckForChestSlotFull);
        player.See("PLAY");
        // The warning is remembered under this key; without it the next PLAY warns once more.
        Preferences.Delete("KitSlotFullWarning");
        player.Press("PLAY");
        // Each of them can be opened right there.
        player.Press($"full slot {1 + Enumerable.Range(0, KitShelf.KitSlots).First(UserSession.Instance.Kits.IsReady)}");
        player.Collect();
        while (!UserSession.Instance.Kits.CheckForChestSlotFull) Win();
        // The slots are full again, but the warning was given already, so PLAY leads straight on.
        player.Press("PLAY");
        player.See("play tour");
        Assert.False(KitPanel.CheckForKitSlotsFull(), "He would be told again before a rematch.");
    }

    [Fact]
    public void Whoever_would_win_nothing_hears_it_each_time_that_his_slots_have_filled()
    {
        player.ComeIntoLobby();
        for (var i = 0; i < KitShelf.KitSlots; i++) Win();
        // With all clocks run out there is none left that a victory could shorten.
        MakeAllReady();
        // Asking is what uses the warning up: the first call says yes, the second no, with nothing
        // changed in between.
        Assert.True(KitPanel.CheckForKitSlotsFull());
        Assert.False(KitPanel.CheckForKitSlotsFull());
        player.Press("kit 1");
        player.Collect();
        // A slot is free now, so there is nothing to warn of. When it has been filled again, the
        // warning is due anew.
        Assert.False(KitPanel.CheckForKitSlotsFull());
        Win();
        MakeAllReady();
        player.Press("PLAY");
        player.See("KIT SLOTS FULL!");
    }

    [Fact]
    public void One_press_opens_all_kits_that_wait_before_a_match()
    {
        player.ComeIntoLobby();
        for (var i = 0; i < KitShelf.KitSlots; i++) Win();
        MakeAllReady();
        player.Press("PLAY");
        player.Press("OPEN 4 KITS");
        player.Collect();
        Assert.Equal(0, UserSession.Instance.Kits.ReadyKits);
        // The last slot is looked at by itself, since it has to be empty and not merely no longer
        // ready.
        Assert.Null(UserSession.Instance.Kits.GetChest(3));
        player.See("PLAY");
    }

    private void MakeAllReady()
    {
        // A clock that started at 1 and ran for 1 second is long over. The start may not be 0, as
        // a running kit is known by a start above it. Do hands on what its lambda returns, hence
        // the true.
        player.Network.Backend.Do(UserSession.Instance.UserId,
            static call => { foreach (var kit in call.Player.PrivateData.Chests) (kit.StartTime, kit.Duration) = (1, 1); return true; });
        ReadRecord();
    }

    [Fact]
    public void A_victory_without_room_for_its_kit_brings_the_next_one_sooner()
    {
        player.ComeIntoLobby();
        for (var i = 0; i < KitShelf.KitSlots; i++) Win();
        player.Press("kit 4");
        player.Press("START");
        player.Network.Advance(2);
        Lengthen(3, 3600);
        // A copy is taken because Win reads the record anew, and the values from before must not
        // change with it.
        var before = UserSession.Instance.Kits.GetChest(3)!.Clone();
        Win();
        Assert.Equal(600, UserSession.Instance.Earnings.KitSooner);
        var after = UserSession.Instance.Kits.GetChest(3)!;
        // The same kit with the same start, only its duration is shorter: 3600 - 600 = 3000.
        Assert.Equal((before.ChestId, before.StartTime, before.Duration - 600), (after.ChestId, after.StartTime, after.Duration));
        Assert.Equal("", UserSession.Instance.Earnings.mChestIdInCaseOfWin);
    }

    [Fact]
    public void A_kit_that_another_device_has_opened_leaves_its_slot_when_somebody_wants_to_start_it()
    {
        player.ComeIntoLobby();
        Win();
        player.Press("kit 1");
        player.See("START");
        // The request goes straight to the backend with the player's own token but from the device
        // "other", so the running game hears nothing of it and still offers START.
        Assert.Equal(200, player.Network.Backend.Answer("POST", Routes.OpenChestSlot.Address(), "", "Bearer " + UserSession.Instance.Session!.AuthToken,
            Json.Write(new OpenChestSlotRequest { Index = 0, Gems = 1 }), "other").Status);
        player.Press("START");
        // The start cannot succeed any more. Instead of keeping a kit that is gone, the game has
        // to empty the slot.
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Kits.GetChest(0) == null, 20));
        player.Press("kit 1");
        player.See("WIN A MATCH TO FILL THIS SLOT", 5);
    }

    [Fact]
    public void One_press_leads_to_all_rewards_past_the_best_of_the_new_legends()
    {
        player.ComeIntoLobby();
        player.Game.Enter();
        var strangers = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(static each =>
            UserSession.Instance.Legends.GetCharacterFromInventory(each.id) == null).Take(3);
        Showcase.Open([new(RewardType.coins, "", 50), new(RewardType.gems, "", 5),
            .. strangers.Select(static each => new Gain(RewardType.character, each.id, 1, IsNew: true))]);
        player.See("CLICK TO CONTINUE");
        player.Press("SHOW ALL");
        player.See("NEW LEGEND UNLOCKED", 5);
        // Nobody can go on before he has seen who it is.
        Assert.False(player.Sees("COLLECT") || player.Sees("SHOW ALL") || player.Sees("CLICK TO CONTINUE"));
        // The button comes only after the legend's entrance, for which up to seven seconds are
        // allowed.
        player.Press("COLLECT", 7);
        player.See("PLAY");
    }

    [Fact]
    public void Whoever_is_promised_a_legend_reads_all_about_her_and_comes_back_to_the_promise()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.DailyRewardsWindow);
        player.Press("DAY 7");
        player.Press("more about legend");
        player.Network.Advance(1);
        player.Game.Enter();
        // The legend's page lies over the daily rewards, so back has to return to the promised day
        // and not to the lobby.
        Assert.IsType<PlayerInfoWindow>(UIFrame.Instance!.GetCurrentWindow());
        player.Press("back");
        player.See("claim day");
    }

    [Theory]
    [InlineData("Revav", false, nameof(PlayerInfoWindow))]
    [InlineData("Zezo", true, nameof(SquadWindow))]
    public void Cards_lead_to_their_legend_and_a_new_one_into_the_squad(string legend, bool isNew, string window)
    {
        player.ComeIntoLobby();
        Showcase.Open([new(RewardType.coins, "", 5), new(RewardType.character, legend, 3, isNew)]);
        player.Press("SHOW ALL");
        player.See("COLLECT");
        player.Network.Advance(1);
        player.Game.Enter();
        // Beside the cards stands who has just joined, or else the captain.
        Assert.Equal(isNew ? legend : UserSession.Instance.Captain!.id,
            Assert.Single(Game.All<BaseCharacterLoader>(), static stage => stage.IsActive).GetCharacter!.GetCharacterData.id);
        // The last active card belongs to the legend, as the coins were given first. A newcomer's
        // card opens the squad, that of a known legend her own page.
        Game.All<LegendCard>().Last(static card => card.IsActive).Click();
        Assert.True(player.Network.AdvanceUntil(() => UIFrame.Instance!.GetCurrentWindow()?.ScreenId == window, 5));
    }

    [Fact]
    public void A_bat_and_a_ball_that_come_together_are_looked_at_in_turn_until_somebody_touches_one()
    {
        player.ComeIntoLobby();
        var set = new Gain(RewardType.gear_bundle, "gear_set_ice");
        Showcase.Open([set]);
        // Looks after 1, 3 and 5 seconds: the first piece, then the second, then the first again.
        Assert.Equal([1, 2, 1], Chosen(after: [1, 2, 2]));
        player.Press("COLLECT");
        player.Network.Advance(1);
        Showcase.Open([set]);
        player.Press("piece 2", 1);
        // A touch ends the turns for good: even six seconds later the second piece is still the
        // chosen one.
        Assert.Equal([2, 2], Chosen(after: [0.1, 6]));

        // Lets the given seconds pass one after the other and notes each time which piece is
        // chosen, counted from 1; 0 would mean none.
        List<int> Chosen(double[] after) => [.. after.Select(seconds =>
        {
            player.Network.Advance(seconds);
            player.Game.Enter();
            return Game.All<GearTile>().Where(static tile => tile.Name.StartsWith("piece", StringComparison.Ordinal)).ToList()
                .FindIndex(static tile => tile.IsChosen) + 1;
        })];
    }

    [Fact]
    public void A_taunt_is_shown_whenever_one_reads_of_it()
    {
        player.ComeIntoLobby();
        // The second time its legend is there before he is seen.
        for (var i = 0; i < 3; i++)
        {
            Showcase.Explain("taunt", "taunt_landing", 1, "GIFT");
            player.Network.Advance(2);
            player.Game.Enter();
            // The legend must be visible and in the middle of a taunt; a stage that stands still
            // would not do.
            Assert.Contains(Game.All<Animator>(), static legend => legend.Object.IsActive && legend.State.Contains("Taunt", StringComparison.Ordinal));
            player.Press("close");
            player.Network.Advance(1);
            player.Game.Enter();
        }
    }

    /// <summary>
    /// Without a running clock the price is one gem for each full ten minutes, but at least one:
    /// 3660 seconds hold six of them, 659 one, and 59 none, which still costs 1. Parts that are
    /// zero are left out of the text, so half a second shows nothing.
    /// </summary>
    [Theory]
    [InlineData(3600, "1H", 6)]
    [InlineData(3660, "1H 1M", 6)]
    [InlineData(60, "1M", 1)]
    [InlineData(659, "10M 59S", 1)]
    [InlineData(59, "59S", 1)]
    [InlineData(0.5f, "", 1)]
    [InlineData(10800, "3H", 18)]
    public void Times_and_prices_read_as_players_expect(float seconds, string text, int gems) =>
        Assert.Equal((text, gems), (KitHolder.GetTimerText(seconds), KitHolder.GemPrice(seconds, runs: false)));
}
