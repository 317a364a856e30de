using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>The ball on its way from the bowler to the keeper, point by point along its trajectory.</summary>
public sealed class Flight(Ball ball) : BallPart(ball)
{
    /// <summary>How much of the way to where it belongs the ball makes in one step: it follows softly, never jumps.</summary>
    public static readonly float Follow = ExtraUtils.GetExponentialLerpValue(Time.FixedDelta);

    private Vector3 ballEndPosInWkHand;
    private float ballToWkHandTime;
    private Tween? glide;

    public float mBallMoveTimer { get; set; }
    public float mBallMoveInTime { get; set; }
    public Vector3 mBallStartPos { get; set; }
    public Vector3 mBallEndPos { get; set; }
    public bool ballSkidApplied { get; set; }
    public bool mIsCheckForBold { get; set; }
    public bool mIsBallDirectToWk { get; set; }
    public bool startMoveBallToWkHand { get; set; }

    public bool mIsBallAllowMovingOnPath { get; set; }

    /// <summary>The point that the ball is heading for.</summary>
    public int mCurrentBallIndex { get; private set; }

    public void StopGliding() => glide?.Cancel();

    /// <summary>Seconds until the delivery has come to a depth; none once it is there.</summary>
    public float SecondsTo(float z)
    {
        for (var i = mCurrentBallIndex; i < Trajectory.Points; i++)
            if (Trajectory.dataHolder[i].Z <= z)
                return Trajectory.dataTimeHolder[i] - Trajectory.dataTimeHolder[mCurrentBallIndex] + mBallMoveInTime - mBallMoveTimer;
        return 0;
    }

    /// <summary>Where and how soon the keeper's gloves take the delivery.</summary>
    public void UpdateWkCollectBallData(Vector3 aBallWkPos, float aInTime) => (ballEndPosInWkHand, ballToWkHandTime) = (aBallWkPos, aInTime);

    /// <summary>The keeper holds the delivery.</summary>
    public void OnWKAttachBallOnHand()
    {
        startMoveBallToWkHand = false;
        glide?.Cancel();
        mIsBallDirectToWk = true;
        Match.SetCurrentGamePlayState(GamePlayState.eFielderFieldBall);
    }

    public void StartMoveBallOnPath()
    {
        Match.SetPhysicsOnActualBall(false);
        mCurrentBallIndex = 0;
        mIsBallDirectToWk = false;
        mIsCheckForBold = true;
        UpdateBallMoveRelatedData(0);
        mIsBallAllowMovingOnPath = true;
    }

    /// <summary>Prepares the stretch to the next point; what the last one left of its time comes on top.</summary>
    private void UpdateBallMoveRelatedData(float aRemainingTime)
    {
        if (mCurrentBallIndex >= Trajectory.Points) return;
        var before = mCurrentBallIndex == 0 ? 0 : Trajectory.dataTimeHolder[mCurrentBallIndex - 1];
        mBallMoveTimer = 0;
        mBallMoveInTime = Trajectory.dataTimeHolder[mCurrentBallIndex] - before + aRemainingTime;
        (mBallStartPos, mBallEndPos) = (BallPosition, Trajectory.dataHolder[mCurrentBallIndex]);
    }

    public void CheckForMoveBallOnPath()
    {
        // Before the bat it waits for whoever aims at a target.
        if (mCurrentGamePlayState == GamePlayState.eSpecialShotExecution) return;
        while (true)
        {
            // A ball that is to be hit waits while the shot is worked out; one that will be missed flies on.
            var state = mCurrentGamePlayState;
            var goesOn = (state is GamePlayState.eBowlerThrowBall or GamePlayState.eCalculateShotData or GamePlayState.eExecuteShot
                || ShotSearch.mPerfectDataIndex == -1)
                && mCurrentBallIndex < Trajectory.Points && BallPosition.Z > mFielderManager.GetCurrentWK.Position.Z
                && !Ball.mIsBolded && !startMoveBallToWkHand;
            if (!goesOn || Shot.MoveBallAfterExecuteShotV2()) break;
            if (MoveBallOnPath()) return;
        }
        mIsBallAllowMovingOnPath = mIsCheckForBold = false;
        if (startMoveBallToWkHand || (mCurrentGamePlayState != GamePlayState.eBowlerThrowBall && ShotSearch.mPerfectDataIndex != -1)) return;
        mIsBallDirectToWk = true;
        Match.SetCurrentGamePlayState(GamePlayState.eFielderFieldBall);
    }

    /// <summary>One step ahead. False when a stretch has ended and the next one goes on within the same step.</summary>
    private bool MoveBallOnPath()
    {
        var left = 0f;
        if (mBallMoveTimer <= mBallMoveInTime)
        {
            var before = mBallMoveTimer;
            mBallMoveTimer += Time.FixedDelta;
            if (mBallMoveTimer <= mBallMoveInTime)
            {
                var target = mBallStartPos + (mBallEndPos - mBallStartPos) * (mBallMoveTimer / mBallMoveInTime);
                if (mCurrentGamePlayState == GamePlayState.eExecuteShot && ShotSearch.mPerfectDataIndex != -1
                    && target.Z <= Trajectory.dataHolder[ShotSearch.mBallIndex].Z)
                {
                    target = Trajectory.dataHolder[ShotSearch.mBallIndex];
                    Shot.ShotConnected = true;
                }
                actualBall.Position += (target - BallPosition) * Follow;
                return true;
            }
            left = mBallMoveInTime - before;
            if (mCurrentBallIndex == Trajectory.ballHitGroundIndex) Pitch(withSkid: true);
        }
        else
        {
            if (mCurrentBallIndex == Trajectory.ballHitGroundIndex) Pitch(withSkid: false);
            if (mCurrentBallIndex == ShotSearch.mBallIndex && ShotSearch.mPerfectDataIndex != -1) Shot.BallReachedOnBatPerfectPos();
        }
        mCurrentBallIndex++;
        UpdateBallMoveRelatedData(left);
        return false;
    }

    private void Pitch(bool withSkid)
    {
        Match.TellBallPitched();
        if (!withSkid || ballSkidApplied) return;
        ballSkidApplied = true;
        if (Delivery.myBowlingData.ballSkidPerentage != 0) Trajectory.DrawCurvePostPitch();
    }

    /// <summary>The ball is past the bat: in the last moments of its path it glides into the gloves.</summary>
    public void LetKeeperCollect()
    {
        if (startMoveBallToWkHand || BallPosition.Z >= -13.2f || Ball.mIsBolded || !mIsBallAllowMovingOnPath) return;
        var left = Trajectory.dataTimeHolder[^1] - Trajectory.dataTimeHolder[Math.Min(mCurrentBallIndex, Trajectory.Points - 1)];
        if (left > ballToWkHandTime) return;
        ballToWkHandTime = left;
        MoveBallToWkHand(ballEndPosInWkHand, left);
        mFielderManager.Keeper.PlayWkBallCollectAnimation(left);
        mBatsmanManager.Moods.PlayNonStrikerBackToCreaseAnimationBeforeRun();
    }

    private void MoveBallToWkHand(Vector3 aBallWkPos, float aInTime)
    {
        startMoveBallToWkHand = true;
        if (!Ball.wideBallCheckingDone)
        {
            Ball.wideBallCheckingDone = true;
            Umpire.CheckForWideV2(fromKeeper: true);
        }
        glide?.Cancel();
        glide = actualBall.MoveTo(aBallWkPos, aInTime).Then(mFielderManager.Keeper.OnWKAttachedBall);
        if (!mScoreManager.currentBallResult.IsExtra()) Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdOo);
        mGamePlayUIController.ShowTopHud(true, Announcer.AnnounceExtra);
    }
}
