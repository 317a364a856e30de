using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Boosters change one innings of both sides, and nothing of the next.</summary>
public sealed class ConsumableTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_zone_adds_its_runs_once_to_a_ball_that_comes_there()
    {
        var match = Start(ConsumableType.eBattingScoreAddingZone, ConsumableType.eNone);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBallInField && match.mScoreManager.mBonusZoneScore > 0, 600));
        var zone = Tables.Get<ConsumableTable>("consumables").Outdoor.Select(each => each.Stretched(match.Fixture.BoundaryRadius / 60))
            .First(each => each.Holds(new Vector2(match.BallPosition.X, match.BallPosition.Z)));
        Assert.Equal(zone.Runs, match.mScoreManager.mBonusZoneScore);
    }

    private PhysicsSceneManager Start(ConsumableType batting, ConsumableType bowling)
    {
        var (mine, theirs) = (PlayedMatch.Squad(0), PlayedMatch.Squad(1));
        (mine.battingConsumableType, theirs.bowlingConsumableType) = (batting, bowling);
        var play = ShortMatch.Start(new ShortMatchSetup(mine, theirs, PlayerState.eBattingTeam));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 1));
        return play.Match;
    }
}
