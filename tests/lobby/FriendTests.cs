using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

public sealed class FriendTests : IDisposable
{
    private readonly SimulatedNetwork network = new();
    private readonly Newcomer one, two;

    public FriendTests() => (one, two) = (new Newcomer(network, 1), new Newcomer(network, 2));

    public void Dispose()
    {
        Log.Listener = null;
        network.Dispose();
    }

    private static int Waiting(Newcomer player)
    {
        player.Game.Enter();
        return DataContainer.Instance.friendsData.receivedGifts.Count;
    }

    [Fact]
    public void Two_players_become_friends_and_send_each_other_gifts()
    {
        one.ComeIntoLobby();
        two.ComeIntoLobby();
        one.Game.Enter();
        var id = UserSession.Instance.PlayerVID;
        two.Press("FRIENDS");
        two.See("NO FRIENDS YET. FIND SOME!");
        two.Game.Enter();
        two.Game.Type("Friend's ID", id);
        two.Press("send request");
        two.See("REQUEST SENT");

        one.Press("FRIENDS");
        one.Press("REQUESTS");
        one.Press("accept friend");
        one.Press("FRIENDS");
        one.Press("give gift");
        one.See("YOUR GIFT OF TODAY IS SENT");

        two.Press("back");
        // Counted on the way in: one gift.
        Assert.True(network.AdvanceUntil(() => Waiting(two) == 1, 20));
        two.Press("FRIENDS");
        two.See("take gift");
        var coins = UserSession.Instance.Coins;
        two.Press("take gift");
        two.Collect();
        two.See("give gift");
        Assert.Equal(coins + 50, UserSession.Instance.Coins);
        two.Press("remove friend");
        two.Press("YES");
        two.See("NO FRIENDS YET. FIND SOME!");
        two.Restart();
        two.See("PLAY");
        Assert.Equal(coins + 50, UserSession.Instance.Coins);
    }
}
