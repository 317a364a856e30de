/*
 * Checks that a toast raised over a window with tabs covers none of the visible tab rows: a new
 * player enters the lobby, the window opens, a toast is shown, and the rectangles of both are
 * compared.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class MessageSpotTests
{
    [Theory]
    [InlineData(UIController.UIWindowName.UIFriendSystem)]
    [InlineData(UIController.UIWindowName.ShopWindow)]
    [InlineData(UIController.UIWindowName.CustomRoom)]
    public void A_message_leaves_all_tabs_in_sight(UIController.UIWindowName screen)
    {
        using var player = new Newcomer();
        player.ComeIntoLobby();
        UIFrame.Instance!.OpenWindow(screen);
        player.Network.Advance(2);
        player.Game.Enter();
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, "{music} NOW PLAYING: QUORVALE THEME");
        player.Network.Advance(0.5);
        player.Game.Enter();
        var message = Game.All<ToastPlate>().Single(static each => each.IsActive);
        // Two rectangles overlap when their middles are closer than half the sum of their sizes on
        // both axes, so a gap on one axis is enough.
        Assert.DoesNotContain(Game.All<TabStrip>().Where(static each => each.IsActive).Select(static each => each.Row), tabs =>
            Math.Abs(tabs.Middle.X - message.Middle.X) < (tabs.Width + message.Width) / 2
            && Math.Abs(tabs.Middle.Y - message.Middle.Y) < (tabs.Height + message.Height) / 2);
    }
}
