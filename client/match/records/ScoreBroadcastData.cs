namespace Quorvale;

/// <summary>The score of one ball, as the device that keeps the score tells it to the other.</summary>
public sealed class ScoreBroadcastData
{
    public int mCountThroughRunning;

    /// <summary>A <see cref="BallResult"/>; it travels as a real number.</summary>
    public float mCurrentBallResult;

    public int mRunMultiplier;
    public bool mIsRunoutAtNoBallStatus;

    /// <summary>What a no-ball came to behind the extra: a <see cref="BallResult"/>.</summary>
    public int mReserveInCaseOfNoball;

    public int mBonusZoneScore;

    /// <summary>All that the ball counts.</summary>
    public int Runs;

    public CharacterId Striker;
}
