/*
 * Decides whether a batter is bowled, stumped or caught, and lets the stumps fall and stand again.
 * While a delivery is led along its path, each fixed step asks CheckForBold, and BowlHim then
 * settles the result, the animations and the end of the ball. A stumping starts from the keeper's
 * touch, a catch from the check for rebounds. The outcome goes into the score manager's
 * currentBallResult, which later steps read, so the order of tests and writes matters. The same
 * stump measures also predict a hit, which decides what turns see-through for the striker.
 */
using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

public enum AnimIdForStump
{
    /// <summary>
    /// Stands for unbroken stumps: CheckForStumping requires it, and BreakStumps takes it as the
    /// order to stand up again.
    /// </summary>
    StumpEntryPoint = -1,
    MiddleStumpFast = 0,
    MiddleStumpSlow = 1,
    RightStumpFast = 2,
    StumpFastFlying = 3,
    LeftandMiddleFastFlying = 4,
}

// Bowled, caught and stumped. Run out is judged when a throw arrives.
public sealed partial class PhysicsSceneManager
{
    /// <summary>
    /// Height and half width serve both the forecast and the live check, so a change moves both
    /// together. SeenThrough is an opacity, not a measure.
    /// </summary>
    private const float StumpHeight = 1.05f, StumpHalfWidth = 0.2f, SeenThrough = 0.5f;

    /// <summary>
    /// Once mIsBolded is set, the ball stops following its path and the keeper no longer collects
    /// it.
    /// </summary>
    private bool mIsBolded, inLineWithStumps;

    /// <summary>The delivery would hit the stumps if nobody met it.</summary>
    public bool mIsBallWillHitOnWicket { get; private set; }

    public bool IsNoBallOrFreeHit => mScoreManager.currentBallResult == BallResult.eNoBall || IsFreeHit;

    /// <summary>How the stumps behind the striker lie or stand.</summary>
    public AnimIdForStump StrikerStumps { get; private set; } = AnimIdForStump.StumpEntryPoint;

    /// <summary>The stumps of an end fall, or stand again.</summary>
    public event Action<ThrowBallEnd, AnimIdForStump>? StumpsChanged;

    /// <summary>Does the ball, from where the bat could meet it on, go into the stumps?</summary>
    public bool IsBallGoingToHitTheStump()
    {
        // Z falls towards the keeper, so the first point at or beyond -13.5 decides alone. With X
        // 0.15 and Y 0.9 it hits; with X 0.25 it passes. A negative mBallIndex starts the search
        // at the first point, and a path that ends earlier counts as a miss.
        for (var i = Math.Max(mBallIndex, 0); i < Points; i++)
            if (dataHolder[i].Z <= -13.5f) return dataHolder[i].Y <= StumpHeight && MathF.Abs(dataHolder[i].X) <= StumpHalfWidth;
        return false;
    }

    /// <summary>The keeper's gloves are at the stumps.</summary>
    public void OnWkTouchStump()
    {
        Run(SlowDownGame());
        BreakStumps(ThrowBallEnd.eWkEnd, AnimIdForStump.MiddleStumpSlow);
        // The stumps are broken by now even if the batter is in; only the result depends on this
        // test.
        if (!mBatsmanManager.CheckForStumpedOutResult()) return;
        // Must come before the next assignment, which overwrites the no-ball.
        if (mScoreManager.currentBallResult == BallResult.eNoBall) mScoreManager.mIsRunoutAtNoBall = true;
        mScoreManager.currentBallResult = BallResult.eStumpedOut;
        Sounds?.PlayStumpOut();
        HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.Stumped, callback: HudDisplayUpdateCallBackAfterOut);
        HapticOnOut();
    }

    public void OnWKStumpingAnimFinish() => FinishOneBallLoop(1, 0.2f);

    private bool CheckForBold()
    {
        var ball = BallPosition;
        // The depth window reaches 0.8 to either side of -13.5, because the ball is looked at only
        // once per step. On the bowler's device a recorded hit rules out bowled, even before the
        // shot is seen to connect.
        return !(IsBowling && myBattingDataUpdated && ((BatsmanOutput)myBattingData.finalBatsmanOutput).IsHit()) && !ShotConnected
            && mAbilityManager.GetCurrentBattingAbilityType() != AbilityType.eSpectralStumps
            && ball.Z is >= -14.3f and <= -12.7f && ball.Y <= StumpHeight && MathF.Abs(ball.X) <= StumpHalfWidth;
    }

    private void BowlHim()
    {
        mIsCheckForBold = false;
        ShowAllInFull();
        // On a no-ball, a free hit or under eRePlay the result stays as it was, yet the stumps
        // still fall and the ball still ends.
        if (!IsNoBallOrFreeHit && mAbilityManager.GetCurrentBattingAbilityType() != AbilityType.eRePlay)
        {
            mScoreManager.currentBallResult = BallResult.eBoldOut;
            uniCamGroundEvents.OnBatsmanBowled();
            CrowdSoundForOut();
        }
        mIsBolded = true;
        // With -1 no bat contact is awaited, so the next path step ends the delivery and enters
        // eFielderFieldBall, even out of eExecuteShot.
        mPerfectDataIndex = -1;
        ShowBoldAnimation();
        OnBallHitOnStumps(true);
        mCameraController.ActivateCameraBehaviour(CameraType.eBatsmanBowledOutCam, SecondsToBowledCamera);
        Run(ShowBoldReactionAnimation());
        FinishOneBallLoop(1, 1.8f);
    }

    private void ShowBoldAnimation()
    {
        // Spinners get the slow fall at any speed. For others the rounded speed decides: 0.035
        // seconds per metre is 133 km/h, which gives LeftandMiddleFastFlying.
        BreakStumps(ThrowBallEnd.eWkEnd, CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass() ? AnimIdForStump.MiddleStumpSlow : currentBowlingSpeed switch
        {
            < 130 => AnimIdForStump.MiddleStumpFast,
            < 145 => AnimIdForStump.LeftandMiddleFastFlying,
            _ => AnimIdForStump.StumpFastFlying,
        });
        if (currentBowlingSpeed >= 130 && VoiceChance.Int(100) <= 64) Say(CommentarySounds.Commentary_BowledOutOnFastBall);
        else Say(CommentarySounds.Commentary_BowledOut_1, CommentarySounds.Commentary_BowledOut_2, CommentarySounds.Commentary_BowledOut_3);
        mGamePlayUIController.ShowTopHud(true, () =>
        {
            // Evaluated when the callback runs, after BowlHim has set the result. A no-ball or
            // free hit leaves here without the callback for an out.
            if (IsNoBallOrFreeHit)
            {
                HudDisplayUpdate.UpdateScoreAnimation(HudDisplayUpdate.GetNoBallAnimationType());
                return;
            }
            HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.Bowled, callback: HudDisplayUpdateCallBackAfterOut);
            CheckForTauntUIActive();
            HapticOnOut();
        });
    }

    /// <summary>The ball comes off the stumps: from the delivery, or from a throw.</summary>
    private void OnBallHitOnStumps(bool aIsBold)
    {
        // The ball must be handed to the physics before it is pushed. When bowled, the negative Z
        // carries it on towards the keeper; off a throw it goes the other way.
        SetPhysicsOnActualBall(true);
        ActualBody.AddImpulse(aIsBold ? new Vector3(2, 6, -3.5f) : new Vector3(3, 3, 2));
        ActualBody.Velocity *= aIsBold ? 0.4f : 0.5f;
    }

    private IEnumerable<Wait> ShowBoldReactionAnimation()
    {
        yield return Wait.Seconds(0.5f);
        Striker.PlayDirectAnimation(VoiceChance.Int(2) == 0 ? AnimIdForBatsman.Batsman_Bowled_Reaction_1 : AnimIdForBatsman.Batsman_Bowled_Reaction_2);
    }

    private void CheckPathForCollisionWithStumps(Vector3 aStartPoint, Vector3 aTargetPoint)
    {
        // A cast that meets nothing, or something without BallLength, matches no case. Flags are
        // only raised here, so they must be cleared before another delivery is judged.
        switch (predictScene.LineCast(aStartPoint, aTargetPoint, BallLength.Layer)?.Object.Get<BallLength>()?.lengthType)
        {
            case BallLengthType.stumps: mIsBallWillHitOnWicket = true; break;
            case BallLengthType.inLineWithStumps: inLineWithStumps = true; break;
        }
    }

    private void CheckForReboundAndChangeCatchDecision()
    {
        // A misfield cancels the catch first, whatever was pending. After that only a pending
        // catch is judged, and a rebound off several walls or an ability's net cancels it too.
        if (mFielderManager.mIsMissField) mFielderManager.mIsCatchPossible = false;
        else if (!mIsResultSetForCatchOUt) return;
        else if (mScoreManager.mIsHitOnMultipleWall || IsCaughtByNets()) mFielderManager.mIsCatchPossible = false;
        else
        {
            mScoreManager.currentBallResult = BallResult.eCatchOut;
            uniCamGroundEvents.OnCompleteRun(false, null);
        }
    }

    /// <summary>The ball was off a wall or a net of an ability before the fielder had it.</summary>
    private bool IsCaughtByNets()
    {
        var ability = mAbilityManager.GetCurrentBowlingAbilityType();
        // Nets count on every ground, the walls of eWalls only outdoors.
        return (ability == AbilityType.eNets || (IsOutdoor && ability == AbilityType.eWalls)) && mAbilityManager.GetBoolDataValue(false);
    }

    /// <summary>
    /// Stumps already broken can't give a second stumping. The list of bowlers is a single
    /// condition, joined to those before it.
    /// </summary>
    private bool CheckForStumping() => mIsStrikerOutOfCrease && StrikerStumps == AnimIdForStump.StumpEntryPoint
        && mFielderManager.wkAnimIdToCollectBall != AnimIdForBowlerAndFielder.WkRightSideDive
        && CurrentBowler.GetMyCharacterId is CharacterId.Barricade or CharacterId.LoftyNaught or CharacterId.Mysterio or CharacterId.Riru
            or CharacterId.Whirligig;

    private IEnumerable<Wait> SlowDownGame()
    {
        UpdateGameTime(0.2f);
        yield return Wait.Seconds(0.5f);
        CheckForTauntUIActive();
    }

    private void BreakStumps(ThrowBallEnd end, AnimIdForStump how)
    {
        // Only the striker's end is remembered; the other end is known through the event alone.
        // Standing up raises the event too, but without the sound.
        if (end == ThrowBallEnd.eWkEnd) StrikerStumps = how;
        StumpsChanged?.Invoke(end, how);
        if (how != AnimIdForStump.StumpEntryPoint) Sounds?.PlaySFXSound(GamePlayPhysicsSounds.StumpHitSound);
    }

    /// <summary>An ability takes the stumps of one end away, and brings them back.</summary>
    public void ShowStumps(ThrowBallEnd end, bool shown) => stumps[(int)end].SetActive(shown);

    /// <summary>The batter sees the ball to come, even when it is on its way to his own body or to the stumps before him.</summary>
    private void LetBatterSeeBall()
    {
        if (!IsStriker) return;
        // Compares sideways distance only: a ball due at X 0.1 with the batter at 0.35 is 0.25
        // away, so he turns half transparent. Both opacities are set either way, which also undoes
        // the previous ball's.
        var isAtBody = MathF.Abs(GetPredictedBallHitPos().X - mBatsmanManager.GetStrikerBatsmanPosRoot.X) <= 0.3f;
        Striker.SetOpacity(isAtBody ? SeenThrough : 1);
        SetStumpsTransparency(IsBallGoingToHitTheStump() ? SeenThrough : 1);
    }

    private void ShowAllInFull()
    {
        Striker.SetOpacity(1);
        SetStumpsTransparency(1);
    }

    private void SetStumpsTransparency(float opacity) => stumps[(int)ThrowBallEnd.eWkEnd].Get<ModelView>()!.Opacity = opacity;

    private void StumpsStandAgain()
    {
        // Resetting through BreakStumps tells the listeners and makes StrikerStumps fit for a
        // stumping again.
        BreakStumps(ThrowBallEnd.eWkEnd, AnimIdForStump.StumpEntryPoint);
        BreakStumps(ThrowBallEnd.eBowlerEnd, AnimIdForStump.StumpEntryPoint);
    }
}
