using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class MissionTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_mission_that_is_done_pays_once_and_its_points_lead_on()
    {
        player.ComeIntoLobby();
        player.Press("MISSIONS");
        player.See("MISSIONS OF THE DAY");
        player.Network.Advance(2);
        Assert.False(player.Sees("claim mission"));

        // A long day on the field, told as a match tells it.
        var done = new MissionAccomplishment
        {
            UserRunsScored = 99, Scored4 = 20, Scored6 = 20, OpponentWicket = 20, BowlXDotBall = 20, PlayXMatchDay = 9, BatsmenAbilityActivated = 9, RunBetweenWkt = 30, EmojiSend = 9,
            SquadManage = 1, BowlSpecialDelivery = 9, AcademyOpen = 1,
        };
        var told = NetworkService.ApiService.MissionAccomplishmentSync(new MissionAccomplishments { Accomplishments = { done } });
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        player.Press("back");
        player.Press("MISSIONS");
        var wealth = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        for (var points = 10; points <= 30; points += 10)
        {
            player.Press("claim mission");
            player.See($"YOUR POINTS: {points}  ");
        }
        Assert.False(player.Sees("claim mission"));
        Assert.True(UserSession.Instance.Coins > wealth.Coins || UserSession.Instance.Gems > wealth.Gems);
        player.Press("claim milestone");
        player.Collect();
        player.Restart();
        player.Press("MISSIONS");
        player.See("YOUR POINTS: 30  ");
        Assert.False(player.Sees("claim mission") || player.Sees("claim milestone"));
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void The_trophy_road_pays_each_station_once()
    {
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        player.Press("trophies");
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
}
