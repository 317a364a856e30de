using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Those who go for the ball get there.</summary>
public sealed class FieldingTests
{
    /// <summary>The ball was hit while he still moved across behind the stumps, and comes to where he stands: nobody else would have picked it up.</summary>
    [Fact]
    public void A_keeper_in_the_middle_of_a_step_is_at_the_ball_that_comes_to_him()
    {
        using var game = HeadlessHost.Start(5);
        var match = PlayedMatch.Begin(5).Match;
        bool IsStepping() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && match.mFielderManager.GetCurrentWK.myCharacter.CurrentState.StartsWith("WkMove", StringComparison.Ordinal);
        Assert.True(game.AdvanceUntil(IsStepping, 300));
        var (keeper, isThere) = (match.mFielderManager.GetCurrentWK, false);
        var length = keeper.myCharacter.LengthOf(AnimIdForBowlerAndFielder.WkMoveLeft);
        keeper.StartRunning(length * 1.5f, keeper.myCharacter.RootPosition, () => isThere = true);
        game.Advance(length * 2);
        Assert.True(isThere);
    }
}
