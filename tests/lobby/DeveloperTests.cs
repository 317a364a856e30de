/*
 * Opens the cheats page from the lobby and checks that its first five text inputs hold the
 * player's coins, gems, academy level, trophies and number of tours, in this order.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class DeveloperTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void The_cheats_begin_with_what_the_player_has()
    {
        player.ComeIntoLobby();
        var me = UserSession.Instance;
        var page = new CheatSetting(new Canvas("cheats", 95));
        Assert.Equal([me.Coins, me.Gems, me.AcademyLevel, me.Trophy, me.Tour.Count],
            page.GetAllBelow<TextInput>().Take(5).Select(static input => int.Parse(input.Text)));
    }
}
