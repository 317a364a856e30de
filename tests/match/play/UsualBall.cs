namespace Quorvale.Tests;

/// <summary>A plain ball of good length, for a batter who is asked what he makes of it.</summary>
public static class UsualBall
{
    /// <summary>The bowler has chosen it, and everybody knows where it will pitch.</summary>
    public static void IsOnItsWay(PhysicsSceneManager match)
    {
        var ball = new MyBowlingData();
        match.Delivery.FillCommon(ball);
        (ball.pitchPointerPosx, ball.pitchPointerPosz, ball.finalSpeedValue) = (0.1f, -7, 0.035f);
        match.Delivery.UpdateBowlingData(ball);
        match.Trajectory.ShowBowlingTrejectory(false);
    }
}
