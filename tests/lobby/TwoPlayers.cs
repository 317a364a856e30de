using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>Two newcomers at two devices, joined by one simulated network.</summary>
public abstract class TwoPlayers : IDisposable
{
    protected SimulatedNetwork Network { get; }
    protected Newcomer One { get; }
    protected Newcomer Two { get; }

    protected TwoPlayers()
    {
        Network = new SimulatedNetwork(dataFolder: ScratchFolder.New());
        (One, Two) = (new Newcomer(Network, 1), new Newcomer(Network, 2));
    }

    public void Dispose()
    {
        Log.Listener = null;
        Network.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Both know the game well enough to meet each other, and stand before the tours.</summary>
    protected void GoToTours()
    {
        foreach (var player in new[] { One, Two })
        {
            player.ComeIntoLobby();
            In(player, static () =>
            {
                DataContainer.Instance.getGameConfigDataReply!.Config.RealPlayerAllowFromMatchNo = 4;
                return UserSession.Instance.MatchPlayed = 12;
            });
            player.Press("PLAY");
        }
    }

    protected void BecomeFriends()
    {
        One.ComeIntoLobby();
        Two.ComeIntoLobby();
        var id = In(One, static () => UserSession.Instance.PlayerVID);
        Two.Press("FRIENDS");
        Two.See("NO FRIENDS YET. FIND SOME!");
        In(Two, () => { Two.Game.Type("Friend's ID or name", id.ToLowerInvariant()); return 0; });
        Two.Press("send request");
        Two.See("Request Sent");
        One.Press("FRIENDS");
        One.Press("REQUESTS");
        One.Press("accept friend");
    }

    /// <returns>What the look finds at this player's device.</returns>
    protected static T In<T>(Newcomer player, Func<T> look)
    {
        player.Game.Enter();
        return look();
    }

    protected static string NameOf(Newcomer player) => In(player, static () => UserSession.Instance.Username);

    /// <summary>Somewhere on his screen stand these words, perhaps among others.</summary>
    protected bool Reads(Newcomer player, string words, double limit) =>
        Network.AdvanceUntil(() => In(player, () => Game.All<Widget>().Any(each => each.Caption.Contains(words, StringComparison.OrdinalIgnoreCase))), limit);
}
