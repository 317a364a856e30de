using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A hand on the mouse bowls: move the mark, pull the ball, let go when the needle stands right.</summary>
public sealed class BowlingControlsTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly Hand hand;

    public BowlingControlsTests() => hand = new Hand(game);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(NeedleField.Safe, false)]
    [InlineData(NeedleField.NoBall, true)]
    public void The_needle_decides_what_the_ball_becomes(NeedleField letGoOn, bool isNoBall)
    {
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(0.5);
        var before = match.P3;
        hand.Drag(new Vector2(500, 700), new Vector2(560, 760), letGo: true);
        Assert.True(match.P3.X < before.X && match.P3.Z < before.Z, "Dragging right and up takes the mark to the batter and to the bowler's right.");

        var (ball, needle) = (Hand.Find("bowling ball").Middle, (NeedleMeter)Hand.Find("needle"));
        hand.Drag(ball, ball - new Vector2(0, 140), letGo: false);
        Assert.True(game.AdvanceUntil(() => needle.Field == letGoOn && MathF.Abs(needle.Needle) > 0.02f, 5));
        hand.Point(ball - new Vector2(0, 140), TouchPhase.Ended);
        Assert.Equal(GamePlayState.eBowlerRunnerUp, match.mCurrentGamePlayState);
        Assert.Equal(isNoBall, match.myBowlingData.isNoBall);
        Assert.InRange(match.currentBowlingSpeed, match.BallMovement.MinUISpeed + 5, 160);
    }
}
