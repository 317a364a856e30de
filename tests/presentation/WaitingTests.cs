/*
 * Follows one cover through its life: shown with a limit of 5 seconds, shown again, run out, and
 * at last called off, with the callback counted at each step. Time.Scale is 0, so the limit must
 * run on a clock that ignores it.
 */
using Quorvale.Engine;
using static Quorvale.SyncLoadingController;

namespace Quorvale.Tests;

/// <summary>The cover over a match that waits for somebody.</summary>
public sealed class WaitingTests
{
    [Theory]
    [InlineData(ShowWaitingFor.eOpponentSelectingBowler, "")]
    [InlineData(ShowWaitingFor.eWaitingForBattingData, "WAITING FOR OPPONENT")]
    [InlineData(ShowWaitingFor.eItemPurchasing, "SYNCING")]
    public void A_wait_says_what_for_and_ends_by_everybodys_clock(ShowWaitingFor reason, string words)
    {
        using var game = HeadlessHost.Start();
        var (cover, calls) = (new SyncLoadingController(null), 0);
        // The match stands still meanwhile.
        Time.Scale = 0;
        cover.EnableSyncLoading(true, reason, 5, () => calls++);
        game.Advance(4);
        Assert.Equal(words != "", cover.Opacity > 0 && game.Sees(words));
        Assert.Equal(0, calls);
        // Once more: the time begins anew.
        cover.EnableSyncLoading(true, reason, 5, () => calls++);
        // Eight seconds after the first call, but only four after the second: had the first limit
        // survived, it would have fired by now.
        game.Advance(4);
        Assert.Equal(0, calls);
        game.Advance(3);
        Assert.Equal(1, calls);
        cover.EnableSyncLoading(true, reason, 5, () => calls++);
        cover.EnableSyncLoading(false);
        game.Advance(7);
        Assert.Equal((1, 0), (calls, cover.Opacity));
    }
}
