using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A hand on the mouse plays real balls: hold the yellow stick, bring the scope over the ball, let go in time.</summary>
public sealed class BattingControlsTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly Hand hand;

    public BattingControlsTests() => hand = new Hand(game);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(BatsmanHitTiming.ePerfectTiming, true)]
    [InlineData(BatsmanHitTiming.eEarlyTiming, false)]
    public void A_ball_is_hit_by_aiming_and_letting_go_in_time(BatsmanHitTiming when, bool connects)
    {
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam));
        var match = play.Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 30));
        var stick = Hand.Find("scope stick");
        hand.Point(stick.Middle, TouchPhase.Began);
        var (scope, dot, finger) = (Hand.Find("scope"), Hand.Find("dot"), stick.Middle);
        var released = false;
        while (match.mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall && !released)
        {
            if (dot.IsActive)
            {
                finger += (dot.Middle - scope.Middle) * 0.5f;
                hand.Point(finger, TouchPhase.Moved);
                var window = match.GetTimingRange(when);
                released = when == BatsmanHitTiming.eEarlyTiming || match.BallPosition.Z <= (window.X + window.Y) / 2;
            }
            else game.Advance();
        }
        hand.Point(finger, TouchPhase.Ended);
        Assert.Equal(when, match.currentHitTiming);
        Assert.Equal(connects, match.CurrentBatsmanOutput.IsHit());
        if (connects) Assert.True(match.ShotForcePercentage > 70, $"{match.ShotForcePercentage}");
    }
}
