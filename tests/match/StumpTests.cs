/*
 * Starts a short match on a headless host and checks, in two tests, which way broken stumps fall
 * and how long time stays slow after a batter is bowled. The direction is read as the sign of the
 * stumps' forward Z once the umpire has broken them. Both tests fill the backend tables before the
 * match starts.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Broken stumps lie where nobody stands.</summary>
public sealed class StumpTests
{
    [Fact]
    public void They_fall_away_from_the_ball_and_from_whoever_has_caught_a_throw_behind_them()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        var stumps = Game.All<Stumps>().Single(static each => each.End == ThrowBallEnd.eWkEnd).Object;
        var keeper = match.mFielderManager.GetCurrentWK;
        Assert.Equal(-1, FallenTo(behind: true));
        Assert.Equal(1, FallenTo(behind: false));
        // The keeper is behind again, so only this flag differs from the first call, and it turns
        // -1 into 1: a bowled ball outweighs the keeper's place.
        match.Ball.mIsBolded = true;
        Assert.Equal(1, FallenTo(behind: true));

        // 1 is where a ball takes them that comes down the pitch.
        int FallenTo(bool behind)
        {
            match.Umpire.StumpsStandAgain();
            keeper.Position = new System.Numerics.Vector3(0, 0, behind ? -14.4f : -12.8f);
            match.Umpire.BreakStumps(ThrowBallEnd.eWkEnd, AnimIdForStump.MiddleStumpSlow);
            return Math.Sign(stumps.Forward.Z);
        }
    }

    [Fact]
    public void They_fly_slowly_enough_to_be_seen()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.Ball.mIsBolded, 120));
        game.Advance(0.6);
        // Slow motion must still run after 0.6 and be over by 0.9.
        Assert.Equal(0.2f, Time.Scale);
        game.Advance(0.3);
        Assert.Equal(1, Time.Scale);
    }
}
