/*
 * Decides what happens when the ball reaches the edge of the ground, and whether a ball is wide. A
 * ball that gets there by itself goes through the outdoor or indoor handler, which ends the ball;
 * a carried one is scored through ScoreCarriedBall or CheckBoundaryInCaseOfSkipPhysicsCollistion.
 * They share mScoreManager's results with CheckForWideV2, and a no-ball already booked there is
 * kept.
 */
using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// The edge of the ground, and the wide.
public sealed partial class PhysicsSceneManager
{
    private bool mIsBallOutOfBoundary, mMayBeWideBall, mIsContinueAbility;

    public bool GetBallOutOfBoundaryStatus => mIsBallOutOfBoundary;

    /// <summary>The foreseen ball is over the edge: from now on the zones wait for the real one.</summary>
    public void OnDummyBallReachedBoundary() => MoveScoreZones(MainWorld);

    public void OnBallReachedBoundaryForOutdoor()
    {
        if (!mCrowdBoundarySoundTrigger) Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdBoundary);
        // Sound, event and animation follow the first wall hit and not currentBallResult, which
        // may still say no-ball.
        var result = mScoreManager.mFirstWallHitResult;
        if (result.IsBoundary())
            Sounds?.PlaySFXSound(result == BallResult.eSix ? GamePlayPhysicsSounds.Fireworks6 : GamePlayPhysicsSounds.Fireworks4, delay: 0.25f);
        if (result.IsBoundary()) BoundaryScored?.Invoke(result);
        if (result == BallResult.eSix && IsBatting) Shake(HapticsEvent.BattingSix);
        mIsHitBoundary = true;
        // Only a ball near the ground is thrown up and slowed to a fifth of its speed; a higher
        // one flies on.
        if (BallPosition.Y < 0.21f)
        {
            ActualBody.AddImpulse(new Vector3(0, 5, 0));
            ActualBody.Velocity *= 0.2f;
        }
        if (IsBatting) BattingController?.HideRunBtnPanel();
        if (result.IsBoundary())
        {
            // The score animation is handed over as a callback, so the camera decides when it
            // starts.
            uniCamGroundEvents.OnCompleteRun(true, () => HudDisplayUpdate.UpdateScoreAnimation(
                result == BallResult.eSix ? ScoreAnimationType.Quorvale : ScoreAnimationType.Four, callback: HudDisplayUpdateCallBackFor4_6));
            CheckForTauntUIActive();
        }
        mFielderManager.OnPlayGiveUpAnimationAfterBoundary();
        PlayBoundaryCommentary();
        FinishOneBallLoop(1, IsTutorial ? 1 : 0.5f);
    }

    /// <summary>Indoors the walls give the ball back. Only a ground without walls ends the ball here.</summary>
    public void OnBallReachedBoundaryForIndoor()
    {
        if (HasWalls) return;
        BattingController?.DisableRunOption();
        mFielderManager.OnPlayGiveUpAnimationAfterBoundary();
        FinishOneBallLoop(1, 0);
    }

    /// <summary>
    /// A low ball springs back from the rope with half its speed: 10 outwards becomes 5 inwards.
    /// From a height of 0.21 it passes over untouched.
    /// </summary>
    public void OnBallHitBoundaryRopeInReturn()
    {
        if (BallPosition.Y >= 0.21f) return;
        ActualBody.AddImpulse(new Vector3(0, 2.6f, 0));
        ActualBody.Velocity *= -0.5f;
    }

    public void OnBallCollideWithBoundaryBoard() => ActualBody.Velocity *= 0.5f;

    /// <summary>A fielder has carried the ball over the rope: it counts as if it had gone there by itself.</summary>
    public void ScoreCarriedBall()
    {
        // A boundary that is already booked isn't scored a second time.
        if (!IsBatting || mScoreManager.currentBallResult.IsBoundary()) return;
        var result = isBallGrounded ? BallResult.eFour : BallResult.eSix;
        if (mScoreManager.currentBallResult == BallResult.eNoBall)
        {
            // The no-ball stays the result of the ball, and the boundary is put aside beside it.
            // The method ends here, without the animation.
            mScoreManager.resurveInCaseOfNoBall = result;
            return;
        }
        mScoreManager.currentBallResult = result;
        uniCamGroundEvents.OnCompleteRun(true, () => HudDisplayUpdate.UpdateScoreAnimation(
            result == BallResult.eSix ? ScoreAnimationType.Quorvale : ScoreAnimationType.Four, callback: HudDisplayUpdateCallBackFor4_6));
        CheckForTauntUIActive();
    }

    /// <summary>A carried ball passes the rope without touching it.</summary>
    private void CheckBoundaryInCaseOfSkipPhysicsCollistion()
    {
        if (mFielderManager.IsBallNearToBoundary(BallPosition, 0)) mIsBallOutOfBoundary = true;
        if (!mScoreManager.mIsCollisionAllowForActualBall || !mFielderManager.IsBallNearToBoundary(BallPosition, 5)) return;
        // The flag is lowered before scoring, so later calls don't score the same ball again while
        // it stays down. Scoring is tested with 5, but the ball counts as out only with 0.
        mScoreManager.mIsCollisionAllowForActualBall = false;
        mScoreManager.HitScorePointActualBall(BallPosition);
    }

    /// <summary>
    /// Works through the reasons against a wide first. A hit, a stumping or a bowled batter ends
    /// the check, and so does eWiden when its data value is false. What is left is judged by the
    /// position of ball and striker.
    /// </summary>
    private void CheckForWideV2(bool fromKeeper)
    {
        // The batting side alone keeps the score; the other one only says what it sees.
        var keepsScore = Exchange is not { IsSlave: true };
        // Both flags are cleared before the first return, so a ball that isn't wide leaves nothing
        // behind.
        mIsContinueAbility = mMayBeWideBall = false;
        var result = mScoreManager.currentBallResult;
        if (CurrentBatsmanOutput.IsHit() || result is BallResult.eStumpedOut or BallResult.eBoldOut) return;
        if (mAbilityManager.GetCurrentBowlingAbilityType() == AbilityType.eWiden && !mAbilityManager.GetBoolDataValue(false)) return;
        wideBallStatus = 0;
        var isWide = mWideBallDetection.CheckWideV3(mBatsmanManager.GetStrikerBatsmanPosRoot.X, BallPosition, fromKeeper, StrikerIsLefty, out var side);
        // The side is kept even if the ball turns out not to be wide.
        wideBallStatus = side;
        if (!isWide) return;
        // The flags rise step by step. A wide no-ball sets only mIsContinueAbility and stays a
        // no-ball; on a slave device mMayBeWideBall is set too, but the result isn't touched.
        mIsContinueAbility = true;
        if (result == BallResult.eNoBall) return;
        mMayBeWideBall = true;
        if (!keepsScore) return;
        mScoreManager.currentBallResult = BallResult.eWideBall;
        UpdateMaxExtraRunInfo();
    }

    /// <summary>
    /// The first case that fits speaks, so the order sets the rank: a six with 4 runs required is
    /// told as the winning hit even on the first ball. Results other than four and six stay silent.
    /// </summary>
    private void PlayBoundaryCommentary()
    {
        switch (mScoreManager.currentBallResult)
        {
            case BallResult.eSix when mRequiredRunToWin is >= 1 and <= 6: Say(CommentarySounds.Commentary_Six_AndWin); break;
            case BallResult.eSix when ballCounter is 0 or 6: Say(CommentarySounds.Commentary_Six_OnFirstBall); break;
            case BallResult.eSix when !mBatsmanManager.GetBatsmanFirstBoundaryStatus(Striker.GetMyCharacterId):
                Sounds?.PlayCharacterSpecificSixCommentary(Striker.GetMyCharacterId);
                break;
            case BallResult.eSix: SayOneOf("Commentary_Six_", 7); break;
            case BallResult.eFour when mRequiredRunToWin is >= 1 and <= 4: Say(CommentarySounds.Commentary_Four_AndWin); break;
            case BallResult.eFour: SayOneOf("Commentary_Four_", 4); break;
        }
        // Set after the switch, or the batter's first six would no longer be recognised above.
        mBatsmanManager.SetBatsmanFirstBoundaryStatus(Striker.GetMyCharacterId, true);
    }
}
