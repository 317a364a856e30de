namespace Quorvale;

/// <summary>
/// Between walls a board tells what the ball is worth. That is a promise while somebody may still catch it, or be run out; from then on it stands on
/// the score. After a great hit nobody has to watch how the ball is fetched.
/// </summary>
public sealed class WallRuns(Ball ball) : BallPart(ball)
{
    /// <summary>Seconds in which a great hit is cheered.</summary>
    private const float SecondsOfCheers = 1.3f;

    private float sureAt;

    public bool AreSure { get; private set; }

    /// <summary>Runs between the wickets that were made by then, and were told with those of the wall.</summary>
    public int RunBefore { get; private set; }

    /// <summary>A four or a six is sure, and nobody has called for a run on top before. From now on nobody can lose it.</summary>
    public bool AreAll => AreSure && mScoreManager.mFirstWallHitResult.IsBoundary() && !mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease();

    /// <summary>Looked at in every picture while the ball is in the field.</summary>
    public void Watch()
    {
        if (IsOutdoor || Ball.mIsFinishOneBallLoopCalled || mCurrentGamePlayState is < GamePlayState.eBallInField or > GamePlayState.eFielderThrowBallReached)
            return;
        if (!AreSure && IsDecided) Count();
        if (AreAll && Ball.mCurrentBallInFieldTime > sureAt + SecondsOfCheers && !MayRunElsewhere) End();
    }

    private bool IsDecided => Fixture.HasWalls && !Foresight.IsGone && mScoreManager.mFirstWallHitResult != BallResult.eNone
        && !mScoreManager.mIsCollisionAllowForActualBall
        && Chase.mIsFieldingDataUpdated && !mScoreManager.currentBallResult.IsOut()
        && !mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease() && !Chase.IsCatchOn;

    private void Count()
    {
        (AreSure, sureAt, RunBefore) = (true, Ball.mCurrentBallInFieldTime, Runs.totalCountThroughRunning);
        EndOfBall.PutOnBoards();
        WallCalls.DeclareWallRuns();
    }

    /// <summary>Whoever bats at another device, or did so in an old match, may have called for a run that isn't made here yet.</summary>
    private bool MayRunElsewhere => Exchange is { IsSlave: true, isBatsmanScoreReceived: false } || Runs.mRunningBwWicketDataList.Count > 0;

    private void End()
    {
        mFielderManager.GivingUp.OnPlayGiveUpAnimationAfterBoundary();
        EndOfBall.EndQuietly();
    }
}
