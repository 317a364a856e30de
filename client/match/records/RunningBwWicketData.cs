namespace Quorvale;

/// <summary>One tap of the striker on run, cancel or dive.</summary>
public sealed class RunningBwWicketData
{
    /// <summary>1 run, −1 cancel; dives: 2 and 5 at the keeper's end, 3 and 4 at the bowler's, the later number in the second version.</summary>
    public int mRunOrCancleRunOrDive;

    /// <summary>Seconds the ball had been in the field.</summary>
    public float mBallDistanceFromStriker;
}
