using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What the hand does badly costs wickets on the field, where one sees why.</summary>
public sealed class WicketTests
{
    /// <summary>
    /// Whoever lets the ball lie on the rim of his scope finds it with the edge of his bat, and somebody waits behind him: far back for the fast ones, up at
    /// the stumps for the slow ones.
    /// </summary>
    [Fact]
    public void An_edge_is_caught_behind_wherever_the_keeper_stands()
    {
        var (edges, atStumps, farBack) = (0, 0, 0);
        for (var seed = 1; seed <= 20 && (atStumps == 0 || farBack == 0); seed++)
            foreach (var ball in PlayedMatch.Play(seed, Skill.Of("unsteady")).Balls)
            {
                if (ball.Side != "player" || ball.Output != nameof(BatsmanOutput.eOutsideEdge)) continue;
                edges++;
                if (ball is { Result: BallResult.eCatchOut, FieldedAt: < 5 }) atStumps++;
                else if (ball is { Result: BallResult.eCatchOut, FieldedAt: < 14 }) farBack++;
            }
        Assert.True(atStumps > 0 && farBack > 0, $"Of {edges} edges {atStumps} were caught at the stumps and {farBack} far back.");
    }

    /// <summary>
    /// Who keeps every ball down is not safe for that: a good bowler's best balls find the edge of a bat that comes too soon
    /// or too late. The easiest ones have none.
    /// </summary>
    [Theory, InlineData(5, true), InlineData(1, false)]
    public void The_best_balls_find_the_edge_of_a_careful_batter(int difficulty, bool hasEdges)
    {
        var edged = Enumerable.Range(1, hasEdges ? 20 : 2)
            .SelectMany(seed => PlayedMatch.Play(seed, Skill.Of("fair") with { Loft = 0, AimError = 0 }, difficulty: difficulty).Balls)
            .Where(static ball => ball.Side == "player" && ball.Output.EndsWith("Edge", StringComparison.Ordinal));
        Assert.Equal(hasEdges, edged.Any());
    }

    /// <summary>A high ball without all of its power gives the men below it time, and comes down before the rope.</summary>
    [Fact]
    public void A_weak_high_ball_hangs_longer_and_falls_much_shorter()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        var stroke = match.Fixture.shotCollectionSytem.mBattingShotDataList[0];
        var (full, weak) = (Flight(100), Flight(75));
        Assert.True(weak.Seconds > full.Seconds && weak.Metres < 0.7f * full.Metres, $"{full}, {weak}");
        Assert.True(full.Metres > match.Fixture.GetCurrentStadiumSizeUnit, $"{full}");

        (float Metres, float Seconds) Flight(float force)
        {
            var (along, up) = match.ShotForce.CleanSpeeds(stroke, force, true, ZoneId.eZone1);
            var seconds = 2 * up / 9.81f;
            return (along * seconds, seconds);
        }
    }
}
