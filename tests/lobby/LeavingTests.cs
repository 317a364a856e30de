using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class LeavingTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    private void PressEscape()
    {
        player.Network.Advance(0.7);
        player.Game.Enter();
        player.Game.Press(Key.Escape);
        player.Network.Advance(0.7);
    }

    [Fact]
    public void At_home_escape_leads_out_of_the_game_and_elsewhere_back_home()
    {
        player.ComeIntoLobby();
        player.Press("SQUAD");
        player.See("back");
        PressEscape();
        player.See("PLAY");
        Assert.False(player.Sees("LEAVE THE GAME?"));
        PressEscape();
        Assert.True(player.Sees("LEAVE THE GAME?"));
        PressEscape();
        Assert.False(player.Sees("LEAVE THE GAME?"));
        Assert.False(player.Game.Host.QuitRequested);
        player.Press("menu");
        player.Press("LEAVE GAME");
        player.Press("YES");
        Assert.True(player.Game.Host.QuitRequested);
    }
}
