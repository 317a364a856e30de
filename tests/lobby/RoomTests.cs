using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>Two friends who meet by a code.</summary>
public sealed class RoomTests : IDisposable
{
    private readonly SimulatedNetwork network = new();
    private readonly Newcomer host, guest;

    public RoomTests() => (host, guest) = (new Newcomer(network, 1), new Newcomer(network, 2));

    public void Dispose()
    {
        Log.Listener = null;
        network.Dispose();
    }

    private static T In<T>(Newcomer player, Func<T> look)
    {
        player.Game.Enter();
        return look();
    }

    /// <returns>The code that the host sees.</returns>
    private string OpenRoom()
    {
        foreach (var player in new[] { host, guest })
        {
            player.ComeIntoLobby();
            player.Press("ROOM");
        }
        host.Press("next ground");
        host.Press("CREATE ROOM");
        host.See("TELL YOUR FRIEND THIS CODE");
        host.Press("copy code");
        return In(host, static () => Game.Current.Host.Clipboard);
    }

    private void Enter(string code)
    {
        guest.See("room code");
        In(guest, () => Game.All<TextInput>().First(static input => input.IsActive).Text = code.ToLowerInvariant());
        guest.Press("join room");
    }

    [Fact]
    public void They_play_on_the_ground_that_the_host_has_chosen_and_nobody_pays()
    {
        Enter(OpenRoom());
        var before = (In(host, Purse), In(guest, Purse));
        host.See("MATCH FOUND");
        guest.See("MATCH FOUND");
        Assert.Equal(StadiumName.Outdoor_Sharjah, In(guest, static () => MatchManager.Instance.Opponent!.Stadium));
        host.PlayMatch(Skill.Of("good"));
        guest.PlayMatch(Skill.Of("fair"));
        host.See("EXIT TO LOBBY", 900);
        guest.See("EXIT TO LOBBY", 60);
        var (first, second) = (In(host, Score), In(guest, Score));
        Assert.Equal((first.OurRuns, first.TheirRuns), (second.TheirRuns, second.OurRuns));
        Assert.Equal(before, (In(host, Purse), In(guest, Purse)));
        host.Press("EXIT TO LOBBY");
        host.See("PLAY");
        Assert.Equal("", In(host, static () => UserSession.Instance.CustomRoomCode + UserSession.Instance.InviteId));

        static (int, int) Purse() => (UserSession.Instance.Coins, UserSession.Instance.Trophy);
        static FinalScore Score() => Game.Current.Find<MatchFlow>()!.Result!;
    }

    [Fact]
    public void A_room_that_its_host_left_is_closed()
    {
        var code = OpenRoom();
        host.Press("leave room");
        host.See("CREATE ROOM");
        Enter(code);
        guest.See("THE CUSTOM ROOM HAS EXPIRED");
        Enter("AB1");
        guest.See("ENTER VALID ROOM CODE");
    }
}
