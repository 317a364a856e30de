/*
 * Checks that a reward or a purchase which the backend has booked, but whose answer was lost,
 * still reaches the player and reaches him once. LoseAnswers is the heart of it: it lets the
 * simulated backend do the work and then throws as a broken line would, until Instead is set back
 * to null. The tests prepare the player in the backend with Backend.Do and call Read, so that the
 * game knows of it. Then they press the button, restore the line at the point that matters, and
 * look at what the player has.
 */
using Api;
using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale.Tests;

/// <summary>The backend has given something, and its answer never comes: the player leaves the screen, goes on, and gets it once.</summary>
public sealed class LostAnswerTests : IDisposable
{
    /// <summary>
    /// Each row gives the window to open, the button to press and a part of the address whose
    /// answers get lost. The part is matched with Contains and for its own row only, so a word as
    /// broad as "reward" does not disturb the others.
    /// </summary>
    private static readonly (UIWindowName Window, string Button, string Address)[] Claims =
    [
        (UIWindowName.DailyRewardsWindow, "claim day", "claim_daily_rewards"), (UIWindowName.MissionWindow, "claim mission", "am/reward"),
        (UIWindowName.MissionWindow, "claim milestone", "am/reward"),
        (UIWindowName.UIInbox, "claim letter", "inbox/claim"), (UIWindowName.TrophyRoadWindow, "claim milestone", "reward"),
        (UIWindowName.UISpinWheel, "spin", "spin_wheel_reward"),
        (UIWindowName.LobbyWindow, "free kit", "claim_free_chest"), (UIWindowName.LobbyWindow, "kit 1", "open_chest_slot"),
    ];

    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void What_was_given_without_a_word_arrives_once()
    {
        player.ComeIntoLobby();
        GetAllReady();
        // A frame of 0.04 seconds makes 25 frames a second.
        player.Network.FrameSeconds = 0.04;
        foreach (var (window, button, address) in Claims)
        {
            LookAt(window);
            // Counts how often the backend has said yes, repeated calls included, so it may go
            // beyond 1. The test asks only that it is above 0.
            var given = 0;
            LoseAnswers(address, () => given++);
            player.Press(button);
            Assert.True(player.Network.AdvanceUntil(() => given > 0, 10), $"{button} asks for nothing.");
            // He does not wait for it.
            Assert.True(player.Network.AdvanceUntil(GoHome, 40), $"{button} does not let him go.");
            // From here on answers come through, and the reward must show itself in the lobby,
            // away from the window where it was claimed.
            player.Network.Instead = null;
            Assert.True(player.Network.AdvanceUntil(IsCelebrated, 60), $"{button} never arrives.");
            player.Collect();
            player.See("PLAY");
            // Four seconds are left for a second celebration, which must not come.
            player.Network.Advance(4);
            Assert.False(IsCelebrated(), $"{button} arrives twice.");
        }
    }

    /// <summary>The fee is gone, and he has no second one; nor has he gems for another legend.</summary>
    [Fact]
    public void Whoever_has_paid_his_last_for_an_event_is_in_and_has_whom_he_has_hired()
    {
        player.ComeIntoLobby();
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => call.Player.CloudData.MaxTrophy = 1000);
        Read();
        Doors.Open(UIWindowName.EventModeSelectionWindow);
        player.See("enter event");
        var fee = EventAPIFetch.Instance.EntryFee!.EntryFee_;
        // He has exactly the fee, so the game cannot get him in by paying a second time.
        player.Network.Backend.Do(UserSession.Instance.UserId, call => call.Player.Currencies.Coins = fee);
        Read();
        LoseAnswers("event/enter", static () => { });
        player.Press("enter event");
        // The coins fall to 0 although the answers to event/enter are still being lost, so the
        // game has found out by another way.
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Coins == 0, 60));
        player.Network.Instead = null;
        player.See("GO IN", 20);
        player.Press("enter event");
        player.Press("event squad");
        player.Network.Advance(2);
        var offer = EventSquad.Instance.EventPlayerPurchaseFinalList[0];
        // The same again with gems: exactly the price of one legend, and 0 at the end.
        player.Network.Backend.Do(UserSession.Instance.UserId, call => call.Player.Currencies.Gems = offer.Cost);
        Read();
        LoseAnswers("purchase_character", static () => { });
        player.Press($"offer {offer.Legend.mCharacterName}");
        player.Press("buy legend");
        Assert.True(player.Network.AdvanceUntil(() => EventSquad.Instance.MayPlay(offer.Legend), 60));
        player.Network.Advance(1);
        Assert.False(player.Sees("buy legend"));
        Assert.Equal(0, UserSession.Instance.Gems);
    }

    [Fact]
    public void A_badge_that_was_paid_without_an_answer_can_be_worn()
    {
        player.ComeIntoLobby();
        player.Press("profile");
        player.Press("edit badge");
        // The cheapest badge that is sold for coins, and he is given just its price.
        var badge = DataContainer.Instance.globalInventoryHolder.teamBadges.Where(static badge => badge.ItemSource == "Coins").MinBy(static badge => badge.ItemUnits)!;
        player.Network.Backend.Do(UserSession.Instance.UserId, call => call.Player.Currencies.Coins = (int)badge.ItemUnits);
        Read();
        LoseAnswers("item/purchase", static () => { });
        player.Press(badge.DisplayName);
        player.Press("buy badge");
        player.Press("buy");
        // Pressed while the purchase is still without an answer. Only item/purchase is cut off, so
        // the choice of the badge itself can get through.
        player.Press("select badge");
        player.Network.Instead = null;
        player.See("SQUAD BADGE UPDATED");
        Assert.Equal(badge.Id, UserSession.Instance.userBadgeId);
    }

    /// <summary>The backend does what it is asked for, and nobody hears of it.</summary>
    private void LoseAnswers(string address, Action given) => player.Network.Instead = call =>
    {
        // Drops what stands before /v1, since the backend is asked by path.
        var way = call.Address[call.Address.IndexOf("/v1", StringComparison.Ordinal)..];
        if (!way.Contains(address, StringComparison.Ordinal)) return null;
        // The query is cut off and a missing body becomes an empty one. Only status 200 counts as
        // given, but the exception below follows in either case, so a refusal stays unheard too.
        if (player.Network.Backend.Answer(call.Method, way.Split('?')[0], "", call.Authorization, call.Body ?? "", call.Number).Status == 200) given();
        throw new HttpRequestException("The line is cut.");
    };

    /// <summary>
    /// The lobby is already open and needs no door. A "LET'S GO" that lies over the window is
    /// pressed away, since it would be in front of the button that the test wants.
    /// </summary>
    private void LookAt(UIWindowName window)
    {
        if (window != UIWindowName.LobbyWindow) Doors.Open(window);
        player.Network.Advance(1.5);
        if (player.Sees("LET'S GO")) player.Press("LET'S GO");
    }

    /// <summary>
    /// Changes made with Backend.Do are unknown to the game until it asks, so this comes after them
    /// and before anything that depends on them.
    /// </summary>
    private void Read()
    {
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
    }

    private bool IsCelebrated()
    {
        player.Game.Enter();
        return Showcase.IsOpen;
    }

    /// <summary>
    /// Made to be called again and again by AdvanceUntil: each call looks for the lobby first, and
    /// otherwise presses Escape once and answers false. It moves the clock itself.
    /// </summary>
    private bool GoHome()
    {
        player.Game.Enter();
        if (UIFrame.Instance!.GetCurrentWindow() is LobbyWindow) return true;
        player.Game.Host.KeysPressed.Add(Key.Escape);
        player.Network.Advance();
        // The key is let go after one step, or the next steps would count as further presses.
        player.Game.Host.KeysPressed.Clear();
        player.Network.Advance(0.5);
        player.Game.Enter();
        return false;
    }

    /// <summary>
    /// Puts something to claim behind every row of Claims that needs it: finished missions, a
    /// milestone, spins, trophies and a kit whose time is up.
    /// </summary>
    private void GetAllReady()
    {
        player.Network.Backend.Do(UserSession.Instance.UserId, static call =>
        {
            var (rules, me) = (call.Data.Missions, call.Player);
            // Day and cycle are whole numbers of elapsed periods, and must be the present ones for
            // the record to count as current. With a period of 100 seconds and a clock at 250, the
            // number is 2.
            var state = new AMUserRecord
            {
                MissionPoints = 30, Day = (int)(call.Now / rules.MissionSeconds), UserRewardsCycle = (int)(call.Now / rules.TrackSeconds),
                MilestoneData = { new MileStoneData { Id = call.Data.Milestones.Records[0].Id } },
            };
            foreach (var mission in rules.Missions)
                state.MissionData[mission.Id] = new Api.MissionData { Metadata = new MissionMetadata { X = mission.Target } };
            call.Store.Put(call.PlayerId, "missions", "state", state);
            (me.CloudData.TotalSpinCount, me.CloudData.Trophy, me.CloudData.MaxTrophy) = (3, 10, 10);
            // Started at 1 and lasting 1, the kit was ready long ago and can be opened without
            // waiting.
            return me.PrivateData.Chests[0] = new UserChests { ChestId = "kit_classic_1", StartTime = 1, Duration = 1 };
        });
        Read();
        // The panel is closed and opened again so that it is drawn with the kit that has just been
        // put into the slot.
        UIFrame.Instance!.HidePanel(UIPanelName.KitPanel);
        UIFrame.Instance.ShowPanel(UIPanelName.KitPanel);
        player.Network.Advance(2);
        player.ReadNews();
    }
}
