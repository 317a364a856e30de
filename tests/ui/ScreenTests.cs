/*
 * Walks a headless game through the menus to show that a popup blocks the window beneath it, hands
 * its answer back and can be left with Escape.
 */
using Quorvale.Engine;
using Quorvale.Scenes;

namespace Quorvale.Tests;

public sealed class ScreenTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_popup_asks_over_its_window_and_gives_the_answer_back()
    {
        var menus = new Menus();
        menus.Build();
        game.Press("PLAY");
        game.Advance(0.4);
        Assert.Equal("SquadName", menus.Frame.GetCurrentWindow()!.ScreenId);
        // A press on something covered throws, which proves here that the popup keeps touches from
        // the menu.
        Assert.Throws<InvalidOperationException>(() => game.Press("SHOP"));
        game.Type("COVER KINGS", " XI");
        game.Press("SAVE");
        game.Advance(0.4);
        Assert.True(game.Sees("COVER KINGS XI"));
        game.Press("SHOP");

        game.Press("PLAY");
        game.Advance(0.4);
        game.Press(Key.Escape);
        game.Advance(0.4);
        Assert.Equal("MenuParts", menus.Frame.GetCurrentWindow()!.ScreenId);
    }
}
