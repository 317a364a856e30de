using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class ProfileTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_squad_takes_a_new_name_and_a_badge_of_its_own()
    {
        player.ComeIntoLobby();
        player.Press("profile");
        player.See("save name");
        var before = UserSession.Instance.Username;
        player.Game.Type("Squad name", "X");
        player.Press("save name");
        player.See("SQUAD NAME UPDATED");
        var name = UserSession.Instance.Username;
        Assert.NotEqual(before, name);
        player.Press("Red Ball");
        player.Network.Advance(2);
        player.Press("Monsoon Champion");
        player.See("COMPLETE TOUR 1 TO WEAR IT");
        // Dearer than a newcomer's purse.
        player.Press("Owl");
        player.Press("buy");
        player.See("NOT ENOUGH COINS");
        player.Restart();
        player.See(name.ToUpperInvariant());
        Assert.Equal("Badge_2D_RedBall", DataContainer.Instance.globalInventoryHolder.BadgeOf(UserSession.Instance.userBadgeId));
        Assert.Equal([], player.Complaints);
    }
}
