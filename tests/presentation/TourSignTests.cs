/*
 * Plays the transition before an innings with the tour index at -1, 0 and 6, and wants each icon
 * on its canvas to name a pin that Look knows.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class TourSignTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(-1)]
    [InlineData(0)]
    [InlineData(6)]
    public void Each_innings_begins_behind_a_sign_that_there_is(int tour)
    {
        DataContainer.Instance.toursData.currentTourIndex = tour;
        var canvas = new Canvas("hud", 10);
        TransitionScreenGameplay.PlayTransitionWithPause(canvas, "", PlayerState.eBattingTeam);
        Assert.All(canvas.GetAllBelow<Icon>(), static sign => Assert.True(Look.HasPin(sign.Pin), sign.Pin));
        // Assert.All is content with an empty set, so this demands a sign.
        Assert.NotEmpty(canvas.GetAllBelow<Icon>());
    }
}
