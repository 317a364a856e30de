using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// The ball on its way from the bowler to the keeper, point by point along the path.
public sealed partial class PhysicsSceneManager
{
    /// <summary>How much of the way to where it belongs the ball makes in one step: it follows softly, never jumps.</summary>
    private static readonly float Follow = 1 - MathF.Exp(-100 * Time.FixedDelta);

    private float mBallMoveTimer, mBallMoveInTime;
    private Vector3 mBallStartPos, mBallEndPos;
    private bool ballSkidApplied, mIsCheckForBold, mIsBallDirectToWk, startMoveBallToWkHand;
    private Vector3 ballEndPosInWkHand;
    private float ballToWkHandTime;
    private Tween? glide;

    public bool mIsBallAllowMovingOnPath { get; private set; }

    /// <summary>The point that the ball is heading for.</summary>
    public int mCurrentBallIndex { get; private set; }

    /// <summary>The ball touches the pitch.</summary>
    public event Action? BallPitched;

    protected override void OnFixedStep()
    {
        if (mIsBallAllowMovingOnPath) CheckForMoveBallOnPath();
        if (mIsBallAllowMovingOnPathForBallInField) MoveBallOnPathForBallInField();
        if (mUpdateBallInFieldTimer) mCurrentBallInFieldTime += Time.FixedDelta;
        switch (mCurrentGamePlayState)
        {
            case GamePlayState.eBowlerThrowBall when myBattingDataUpdated:
            case GamePlayState.eCalculateShotData or GamePlayState.eExecuteShot when !CurrentBatsmanOutput.IsHit():
                LetKeeperCollect();
                break;
            case GamePlayState.eBallInField: TrackFreeBall(); break;
            case GamePlayState.eFielderThrowBall: FlyThrow(); break;
        }
        if (mIsCheckForBold && CheckForBold()) BowlHim();
    }

    /// <summary>The free ball belongs to the physics; the led one only follows the match.</summary>
    public void SetPhysicsOnActualBall(bool aIsActive)
    {
        if (aIsActive) MainWorld.IsRunning = true;
        ActualBody.IsKinematic = !aIsActive;
        if (!aIsActive) ActualBody.Stop();
    }

    public void SetBallActiveStatus(bool aIsActive) => actualBall.SetActive(aIsActive);

    /// <summary>Shadow and trail come and go with the hand that holds the ball.</summary>
    public void DoStuffBeforeAttachBallOnHand(bool aIsAttach, bool aEffectTrailStatus, bool aAvoidSignatureShotCheck) =>
        BallHeldChanged?.Invoke(aIsAttach, aEffectTrailStatus);

    /// <summary>Tells whether the ball is in a hand now, and whether its trail follows that.</summary>
    public event Action<bool, bool>? BallHeldChanged;

    /// <summary>Where and how soon the keeper's gloves take the delivery.</summary>
    public void UpdateWkCollectBallData(Vector3 aBallWkPos, float aInTime) => (ballEndPosInWkHand, ballToWkHandTime) = (aBallWkPos, aInTime);

    /// <summary>The keeper holds the delivery.</summary>
    public void OnWKAttachBallOnHand()
    {
        startMoveBallToWkHand = false;
        StopBowlingEffect(AbilityType.eGumraah, AbilityType.eTripleThreat);
        glide?.Cancel();
        mIsBallDirectToWk = true;
        SetCurrentGamePlayState(GamePlayState.eFielderFieldBall);
    }

    /// <summary>A ball that the player lets go gets its record all the same.</summary>
    public void CheckForNoShotPlayDataSet()
    {
        if (!IsStriker || myBattingDataUpdated || BallPosition.Z >= -13) return;
        mFinalVelocity = Vector3.Zero;
        CurrentBatsmanOutput = BatsmanOutput.eNoShotPlayed;
        currentHitTiming = BatsmanHitTiming.eLateTiming;
        UpdateBattingData(null);
        UpdateFieldingData(false, null);
        BattingController?.UpdateShotTimingUI(currentHitTiming, CurrentBatsmanOutput, -30, GetBatsmanPosPrediction());
        if (mIsStrikerOutOfCrease) Striker.PlayDirectAnimation(AnimIdForBatsman.ReturnToCrease);
        else CheckAndPlayBatsmanReactionOnMiss();
    }

    public void CheckAndPlayBatsmanReactionOnMiss()
    {
        if (mCurrentGamePlayState < GamePlayState.eBowlerAboutToThrowBall || !myBattingDataUpdated || mIsBolded) return;
        if (((BatsmanOutput)myBattingData.finalBatsmanOutput).IsHit()) return;
        Striker.PlayDirectAnimation(Chance.Int(2) == 0 ? AnimIdForBatsman.Batsman_LeaveBall_1 : AnimIdForBatsman.Batsman_LeaveBall_2);
    }

    private void StartMoveBallOnPath()
    {
        SetPhysicsOnActualBall(false);
        mCurrentBallIndex = 0;
        mIsBallDirectToWk = false;
        mIsCheckForBold = true;
        UpdateBallMoveRelatedData(0);
        mIsBallAllowMovingOnPath = true;
    }

    /// <summary>Prepares the stretch to the next point; what the last one left of its time comes on top.</summary>
    private void UpdateBallMoveRelatedData(float aRemainingTime)
    {
        if (mCurrentBallIndex >= Points) return;
        var before = mCurrentBallIndex == 0 ? 0 : dataTimeHolder[mCurrentBallIndex - 1];
        mBallMoveTimer = 0;
        mBallMoveInTime = dataTimeHolder[mCurrentBallIndex] - before + aRemainingTime;
        (mBallStartPos, mBallEndPos) = (BallPosition, dataHolder[mCurrentBallIndex]);
    }

    private void CheckForMoveBallOnPath()
    {
        while (true)
        {
            // A ball that is to be hit waits while the shot is worked out; one that will be missed flies on.
            var state = mCurrentGamePlayState;
            var goesOn = (state is GamePlayState.eBowlerThrowBall or GamePlayState.eCalculateShotData or GamePlayState.eExecuteShot || mPerfectDataIndex == -1)
                && mCurrentBallIndex < Points && BallPosition.Z > mFielderManager.GetCurrentWK.Position.Z
                && !mIsBolded && !startMoveBallToWkHand;
            if (!goesOn || MoveBallAfterExecuteShotV2()) break;
            if (MoveBallOnPath()) return;
        }
        mIsBallAllowMovingOnPath = mIsCheckForBold = false;
        if (startMoveBallToWkHand || (mCurrentGamePlayState != GamePlayState.eBowlerThrowBall && mPerfectDataIndex != -1)) return;
        StopBowlingEffect(AbilityType.eGumraah, AbilityType.eTripleThreat);
        mIsBallDirectToWk = true;
        SetCurrentGamePlayState(GamePlayState.eFielderFieldBall);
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
                if (mCurrentGamePlayState == GamePlayState.eExecuteShot && mPerfectDataIndex != -1 && target.Z <= dataHolder[mBallIndex].Z)
                {
                    target = dataHolder[mBallIndex];
                    ShotConnected = true;
                }
                actualBall.Position += (target - BallPosition) * Follow;
                return true;
            }
            left = mBallMoveInTime - before;
            if (mCurrentBallIndex == ballHitGroundIndex) Pitch(withSkid: true);
        }
        else
        {
            if (mCurrentBallIndex == ballHitGroundIndex) Pitch(withSkid: false);
            if (mCurrentBallIndex == mBallIndex && mPerfectDataIndex != -1) BallReachedOnBatPerfectPos();
        }
        mCurrentBallIndex++;
        UpdateBallMoveRelatedData(left);
        return false;
    }

    private void Pitch(bool withSkid)
    {
        BallPitched?.Invoke();
        if (mAbilityManager.GetCurrentBowlingAbilityType() == AbilityType.eTripleThreat) mAbilityManager.StartAbilityEffect(false);
        if (!withSkid || ballSkidApplied) return;
        ballSkidApplied = true;
        if (myBowlingData.ballSkidPerentage == 0) return;
        myBowlingData.finalSpeedValue -= myBowlingData.finalSpeedValue * myBowlingData.ballSkidPerentage;
        myBowlingData.ballSkidPerentage = 0;
        DrawCurvePostPitch();
    }

    /// <summary>The ball is past the bat: in the last moments of its path it glides into the gloves.</summary>
    private void LetKeeperCollect()
    {
        if (startMoveBallToWkHand || BallPosition.Z >= -13.2f || mIsBolded || !mIsBallAllowMovingOnPath) return;
        var left = dataTimeHolder[^1] - dataTimeHolder[Math.Min(mCurrentBallIndex, Points - 1)];
        if (left > ballToWkHandTime) return;
        ballToWkHandTime = left;
        MoveBallToWkHand(ballEndPosInWkHand, left);
        mFielderManager.PlayWkBallCollectAnimation();
        mBatsmanManager.PlayNonStrikerBackToCreaseAnimationBeforeRun(currentBowlerSide);
    }

    private void MoveBallToWkHand(Vector3 aBallWkPos, float aInTime)
    {
        startMoveBallToWkHand = true;
        if (!wideBallCheckingDone)
        {
            wideBallCheckingDone = true;
            CheckForWideV2(fromKeeper: true);
        }
        glide?.Cancel();
        glide = actualBall.MoveTo(aBallWkPos, aInTime).Then(mFielderManager.OnWKAttachedBall);
        if (!mScoreManager.currentBallResult.IsExtra()) Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdOo);
        mGamePlayUIController.ShowTopHud(true, AnnounceExtra);
    }

    /// <summary>Says over the field that the ball was none, or too far out.</summary>
    public void AnnounceExtra()
    {
        if (myBowlingData.isNoBall)
        {
            HudDisplayUpdate.UpdateScoreAnimation(HudDisplayUpdate.GetNoBallAnimationType());
            Say(CommentarySounds.Commentary_NoBall_1, CommentarySounds.Commentary_NoBall_2, CommentarySounds.Commentary_NoBall_3);
        }
        else if (mMayBeWideBall)
        {
            HudDisplayUpdate.UpdateScoreAnimation(wideBallStatus == 2 ? ScoreAnimationType.WideBall_Right : ScoreAnimationType.WideBall_Left);
            Say(CommentarySounds.Commentary_WideBall_1, CommentarySounds.Commentary_WideBall_2, CommentarySounds.Commentary_WideBall_3);
        }
    }

    private void StopBowlingEffect(params ReadOnlySpan<AbilityType> of)
    {
        if (of.Contains(mAbilityManager.GetCurrentBowlingAbilityType())) mAbilityManager.StopAbilityEffect(false);
    }
}
