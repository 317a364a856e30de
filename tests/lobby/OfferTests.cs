/*
 * Follows what the lobby puts before a newcomer as he wins matches and days go by: his first
 * legend, the halls, daily gifts and a warning about an expired bat. The tests change the account
 * through UnseenMatch, the backend or the session, then let time pass or restart the game and look
 * for the words of the offer. Restart keeps the data folder and the network, so it shows what the
 * game and the backend remember. Looking for the same words once more afterwards proves that an
 * offer made once doesn't return.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What the lobby offers by itself.</summary>
public sealed class OfferTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void The_first_trophies_bring_a_legend_into_the_squad_once()
    {
        player.ComeIntoLobby();
        player.See("LEGEND");
        // The event takes the place of the legend later on, so it must not be seen yet.
        Assert.False(player.Sees("EVENT"));
        player.Press("LEGEND");
        player.See("0/5 TROPHIES");
        player.Press("where to find him");
        Assert.True(player.Network.AdvanceUntil(static () => UIFrame.Instance!.GetCurrentWindow() is TrophyRoadWindow, 5));

        // The win goes to the backend behind the lobby's back. The restart that follows makes the
        // game read the new trophies.
        var told = UnseenMatch.Win();
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        player.Restart();
        player.Press("LEGEND");
        player.See("NEW LEGEND UNLOCKED");
        var legend = DataContainer.Instance.trophyHolder.MilestoneList[0].BaseRewards.Inventory[0].Id;
        // The legend belongs to the player before Collect is called; collecting just goes through
        // what is shown to him.
        Assert.True(UserSession.Instance.Legends.UserCharacterInventory.ContainsKey(legend));
        player.Collect();
        player.See("EVENT");
        // She stands beside the squad at once.
        player.See("newcomer", 5);
        player.Restart();
        player.See("EVENT");
        Assert.Contains(legend, UserSession.Instance.Legends.UserCharacterInventory.Keys);
        Assert.Contains(PushNotificationManager.Instance.Scheduled, notice => notice.Data == "Daily_Login");
    }

    [Fact]
    public void Halls_are_announced_once_after_the_first_win()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.See("TOUR 1");
        Assert.False(player.Sees("GOT IT"));

        var told = UnseenMatch.Win();
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        // The preference is set before the restart, so that the game starts with it.
        Preferences.Set("CheckForRepeatFirstMatch", 0);
        player.Restart();
        player.Press("PLAY");
        player.Press("GOT IT");
        Assert.Equal(MatchType.eLocalBotMatchIndoor, MatchKinds.NextKind(UserSession.Instance.MatchPlayed));
        player.Restart();
        player.Press("PLAY");
        player.See("TOUR 1");
        // Two seconds give a late announcement the time to appear; without them its absence would
        // prove little.
        player.Network.Advance(2);
        Assert.False(player.Sees("GOT IT"));
    }

    [Fact]
    public void Each_day_brings_one_gift()
    {
        player.ComeIntoLobby();
        player.Press("DAILY");
        player.Press("claim day");
        player.Collect();
        player.Network.Advance(1);
        Assert.False(player.Sees("claim day"));
        Assert.Equal(1, TimeUtils.GetCurrentDay());
        // Whoever leaves right here is called back when the next one is there.
        Assert.Equal(TimeUtils.GetTime() + TimeUtils.GetDailyRewardTimeRemaining(),
            PushNotificationManager.Instance.Scheduled.Single(static notice => notice.Data == "Daily_Login").Time, TimeSpan.FromSeconds(5));
        // 25 hours are more than a day, so the next gift is due whatever the hour was. The claim
        // is pressed without opening DAILY again, so the open window has to notice the new day by
        // itself.
        player.Network.SkipTime(TimeSpan.FromHours(25));
        player.Press("claim day");
        player.Collect();
        player.Restart();
        player.Press("DAILY");
        player.See("DAY 3");
        Assert.False(player.Sees("claim day"));
        // Two gifts are claimed, so the current day is 2, while the screen already names day 3 as
        // the one to come.
        Assert.Equal(2, TimeUtils.GetCurrentDay());

        // After the seventh day the first one follows.
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => call.Player.PrivateData.LastDailyRewardClaimed = 7);
        // The seventh gift was marked as claimed in the backend alone; the game learns of it by
        // starting again.
        player.Restart();
        player.See("PLAY");
        Assert.False(player.Sees("DAILY"));
        player.Network.SkipTime(TimeSpan.FromDays(1));
        // The lobby stays open over the change of day and gets half a minute to bring the offer
        // back.
        player.Network.Advance(30);
        player.Press("DAILY");
        player.Press("claim day");
        player.Collect();
        Assert.Equal(1, TimeUtils.GetCurrentDay());
    }

    [Fact]
    public void Whoever_lost_his_bat_may_choose_another_before_he_plays()
    {
        player.ComeIntoLobby();
        var bat = DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary("636f9417057c733f5f9ea249")!;
        // The test needs a bat that can expire at all, and this stops it early if the tables ever
        // say otherwise.
        Assert.NotEqual("N", bat.ExpireTimeType);
        // The bat lasts 2 seconds more and is put into the player's hand below. The 5 seconds that
        // pass then carry it safely beyond its end.
        UserSession.Instance.myUser.VirtualGoods.TeamGears.Add(new TeamGear { Id = bat.Id, ExpireTime = AppService.ServerTimeStamp + 2 });
        Preferences.Set(OwnGear.GearKey(ModelMeshType.eBat), bat.Id);
        player.Network.Advance(5);
        player.Press("PLAY");
        player.See("BAT EXPIRED");
        player.Press("INVENTORY");
        // He leaves the inventory without having chosen another bat, and the next PLAY still leads
        // him on to the tours.
        player.Press("back");
        // He has been told.
        player.Press("PLAY");
        player.See("TOUR 1");
    }

    [Fact]
    public void Whoever_goes_from_match_to_match_still_meets_his_first_legend()
    {
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        player.WinMatchUnseen();
        player.ReadNews();
        // This is the situation under test: he has passed the first trophies without ever taking
        // the legend.
        Assert.True(UserSession.Instance.MaxTrophy > 20);
        Doors.Open(UIController.UIWindowName.MissionWindow);
        player.Press("back");
        player.See("EVENT");
        // The short way to the legend is gone by now, so a message has to point to the trophy
        // road, where the milestone can still be claimed.
        Assert.False(player.Sees("LEGEND"));
        player.See("You've won a new legend: ASTRID is waiting on your trophy road!", 5);
        player.Press("trophies");
        player.Press("LET'S GO");
        player.Press("claim milestone");
        player.See("NEW LEGEND UNLOCKED");
    }
}
