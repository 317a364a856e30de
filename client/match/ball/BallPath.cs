using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ball's way over the field: free along the foreseen points, and from where somebody bends for it led into his hands.</summary>
public sealed class BallPath(Ball ball) : BallPart(ball)
{
    private int mCurrentBallIndexInBallList, mFinalIndex;
    private Vector3 mConnectionPoint;
    private float ledSpeed, prevDistance = 1000;
    private bool mCheckForUpdateBallIndex;

    /// <summary>Fixed steps since the free ball has left the bat, or the hand of a stray throw.</summary>
    public int Steps { get; private set; }

    public bool IsLed { get; set; }

    /// <summary>Somebody has it, or it lies still.</summary>
    public bool HasEnded { get; private set; }

    public void End() => (IsLed, HasEnded) = (false, true);

    /// <summary>The real ball leaves the bat as the foreseen one did.</summary>
    public void MoveBallOnTrajectory()
    {
        mCurrentBallIndexInBallList = 0;
        Match.SetPhysicsOnActualBall(true);
        // From the very same point: a slow ball that was foreseen over the rope must not stop before it.
        actualBall.Position = Foresight.startOfFlight;
        ActualBody.Velocity = ShotForce.mFinalVelocity;
        mCheckForUpdateBallIndex = true;
        (Steps, HasEnded) = (0, false);
    }

    /// <summary>The ball touches the ground for the first time after the stroke. Between walls that decides what a catch is worth.</summary>
    private void TouchGround()
    {
        if (AtWork.HitBall.DragOnGround is { } drag) ActualBody.Drag = drag;
        // The foreseen ball has been at the wall already; this one may only be on its way there.
        if (!IsOutdoor && !Foresight.IsGone && mScoreManager.mFirstWallHitResult != BallResult.eNone && !mScoreManager.mIsCollisionAllowForActualBall)
            Match.TellBallBouncedOffWall(BallPosition);
    }

    /// <summary>Notes which of the foreseen points the free ball has come to.</summary>
    public void TrackFreeBall()
    {
        if (Steps++ == Foresight.stepToGround && Foresight.isBallGrounded) TouchGround();
        if (!mCheckForUpdateBallIndex) return;
        if (mCurrentBallIndexInBallList < Foresight.ballList.Count)
        {
            var distance = Vector3.Distance(BallPosition, Foresight.ballList[mCurrentBallIndexInBallList]);
            if (distance < prevDistance) prevDistance = distance;
            else
            {
                mCurrentBallIndexInBallList++;
                prevDistance = 1000;
            }
            return;
        }
        if (!Chase.mIsFieldingDataUpdated) return;
        mCheckForUpdateBallIndex = false;
        prevDistance = 1000;
        if (Foresight.IsGone) return;
        Match.SetPhysicsOnActualBall(false);
        MainWorld.IsRunning = false;
        HasEnded = true;
    }

    /// <summary>Metres that are left along the foreseen points, and from the last of them into his hand.</summary>
    private float WayTo(Vector3 hand)
    {
        var (way, at) = (0f, BallPosition);
        for (var i = mCurrentBallIndexInBallList; i < mFinalIndex; i++)
        {
            way += Vector3.Distance(at, Foresight.ballList[i]);
            at = Foresight.ballList[i];
        }
        return MathF.Max(way + Vector3.Distance(at, hand), 0.01f);
    }

    /// <summary>The fielder bends for the ball: it comes along its path, then into his hands.</summary>
    public void UpdateBallTrajectoryAfterAnimStart(int aBallIndex, float aInTime, Vector3 aConnectionPoint)
    {
        mCheckForUpdateBallIndex = false;
        prevDistance = 1000;
        Match.SetPhysicsOnActualBall(false);
        if (aBallIndex < mCurrentBallIndexInBallList) return;
        (mFinalIndex, mConnectionPoint) = (Math.Min(aBallIndex, Foresight.ballList.Count - 1), aConnectionPoint);
        ledSpeed = WayTo(aConnectionPoint) / aInTime;
        UpdateBallMoveRelatedDataForBallInField();
        IsLed = true;
    }

    private void UpdateBallMoveRelatedDataForBallInField()
    {
        Flight.mBallMoveTimer = 0;
        Flight.mBallStartPos = BallPosition;
        Flight.mBallEndPos = mCurrentBallIndexInBallList >= mFinalIndex ? mConnectionPoint : Foresight.ballList[mCurrentBallIndexInBallList];
        Flight.mBallMoveInTime = Vector3.Distance(Flight.mBallStartPos, Flight.mBallEndPos) / ledSpeed;
    }

    public void MoveBallOnPathForBallInField()
    {
        Flight.mBallMoveTimer += Time.FixedDelta;
        while (Flight.mBallMoveTimer > Flight.mBallMoveInTime)
        {
            if (++mCurrentBallIndexInBallList > mFinalIndex)
            {
                IsLed = false;
                actualBall.Position = mConnectionPoint;
                return;
            }
            // Who takes it off a board has it led into his hands: nothing else would tell that it was there.
            if (mScoreManager.IsOnWayToBoard
                && Foresight.SecondsTo(mCurrentBallIndexInBallList, Foresight.ballList[mCurrentBallIndexInBallList]) >= mScoreManager.SecondsToHitPoint)
                mScoreManager.Strike(mScoreManager.mFirstWallHitResult, mScoreManager.mFirstWallGameObjDirection, mScoreManager.mHitPoint);
            var over = Flight.mBallMoveTimer - Flight.mBallMoveInTime;
            UpdateBallMoveRelatedDataForBallInField();
            Flight.mBallMoveTimer = over;
        }
        var target = Flight.mBallStartPos + (Flight.mBallEndPos - Flight.mBallStartPos) * (Flight.mBallMoveTimer / MathF.Max(Flight.mBallMoveInTime, 1e-4f));
        actualBall.Position += (target - BallPosition) * Flight.Follow;
    }
}
