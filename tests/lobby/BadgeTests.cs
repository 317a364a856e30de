using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class BadgeTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_badge_is_celebrated_once_and_pays_once()
    {
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        Assert.False(player.Sees("new badge"), "Eight trophies earn no badge.");
        player.WinMatchUnseen();
        player.See("TRAINEE I");
        var coins = UserSession.Instance.Coins;
        player.Press("new badge");
        player.Network.Advance(4);
        Assert.False(player.Sees("new badge"));
        Assert.True(player.Sees(Numbers.Grouped(coins)), "The strip shows another balance.");
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(4);
        Assert.False(player.Sees("new badge"));
        Assert.Equal(coins, UserSession.Instance.Coins);
    }
}
