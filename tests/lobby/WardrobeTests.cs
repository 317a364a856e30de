using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class WardrobeTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_bat_is_tried_bought_and_played_with()
    {
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        var (coins, own) = (UserSession.Instance.Coins, TeamDataHolder.OfPlayer().Bat);
        player.Press("BAT");
        player.Press("Carbon");
        player.See("GEAR");
        Assert.Equal(own, TeamDataHolder.OfPlayer().Bat);

        // Too dear: he may hold it, no more.
        player.Press("buy");
        player.See("NOT ENOUGH COINS");
        while (UserSession.Instance.Coins < 600) player.WinMatchUnseen();
        coins = UserSession.Instance.Coins;
        player.Network.Advance(3);
        player.Press("buy");
        Assert.True(player.Network.AdvanceUntil(() => TeamDataHolder.OfPlayer().Bat != own));
        Assert.Equal(coins - 600, UserSession.Instance.Coins);
        player.Press("Willow");
        Assert.Equal(own, TeamDataHolder.OfPlayer().Bat);
        player.Press("Carbon");
        player.Press("back");
        player.See("PLAY");
        player.Restart();
        player.See("PLAY");
        Assert.NotEqual(own, TeamDataHolder.OfPlayer().Bat);
        Assert.Equal([], player.Complaints);
    }
}
