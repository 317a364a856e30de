using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The stroke itself: the batter's body, the moment of the hit, and the swing at nothing.
public sealed partial class PhysicsSceneManager
{
    private bool isDummyShotAlreadyPlaying;
    private SceneObject? loftEffect;

    /// <summary>The bat has met the ball.</summary>
    public bool ShotConnected { get; private set; }

    /// <summary>Where bat and ball meet.</summary>
    public Vector3 IkGoalPose { get; private set; }

    public float BallTimeToReach { get; private set; } = 1;
    public float BatsmanShotAnimationSpeed { get; private set; } = 1;

    /// <summary>The bat is at the ball: now it belongs to the field.</summary>
    public void BallReachedOnBatPerfectPos()
    {
        if (mCurrentGamePlayState != GamePlayState.eExecuteShot) return;
        Striker.MeetBall();
        SetCurrentGamePlayState(GamePlayState.eBallInField);
    }

    /// <summary>The player touches the batting control: the batter lifts his bat.</summary>
    public void OnBattingControllerDown()
    {
        mBatsmanManager.TakeGuard();
        if (Striker.CurrentState == nameof(AnimIdForBatsman.BatTappingGround)) Striker.PlayDirectAnimation(AnimIdForBatsman.ReadyForShot_CharSpecific);
    }

    /// <summary>For the blink of an eye the perfect hit stands still: it feels as heavy as it is.</summary>
    private IEnumerable<Wait> HoldForImpact()
    {
        var pace = Time.Scale;
        UpdateGameTime(0.06f);
        yield return Wait.RealSeconds(0.07f);
        if (mCurrentGamePlayState == GamePlayState.eBallInField) UpdateGameTime(pace);
    }

    /// <summary>The striker's bat sparkles while the next shot is meant to go into the air.</summary>
    public void ActivateLoftVfx(bool enable)
    {
        loftEffect.OrNull()?.Destroy();
        if (!enable) return;
        loftEffect = new SceneObject("Loft", Striker.Hand(right: !StrikerIsLefty)) { LocalPosition = new Vector3(0, -0.45f, 0) };
        loftEffect.Add<Particles>(static sparkle => sparkle.Style = "Loft");
    }

    /// <summary>The ball comes in where the striker stands: neither too wide nor behind him.</summary>
    public bool GetBatsmanPosPrediction()
    {
        var off = GetPredictedBallHitPos().X - mBatsmanManager.GetStrikerBatsmanPos.X;
        return (StrikerIsLefty ? -off : off) is >= -0.5f and <= 0.8f;
    }

    private bool MoveBallAfterExecuteShotV2()
    {
        if (!ShotConnected || mCurrentGamePlayState != GamePlayState.eExecuteShot || mPerfectDataIndex == NoPoint) return false;
        BallReachedOnBatPerfectPos();
        return true;
    }

    /// <summary>What the stroke misses the ball by, the body makes up for as far as it can.</summary>
    private void MoveStrikerToBall(Vector3 from) => mBatsmanManager.ResetStrikerAtFinalPos(from.X - SnapX, from.Y, from.Z);

    private float SnapX => Math.Clamp(mMoveValueForAI_X, -shotCollectionSytem.BatsmanSnapLimit, shotCollectionSytem.BatsmanSnapLimit);

    /// <summary>The ball is met where on the blade it was found to be, so the bat's middle is beside it.</summary>
    private Vector3 MiddleOfBatAtHit
    {
        get
        {
            Vector3 Meets(int sample) => mCurrentBattingShotData.GetPerfectFrameBallPos(sample, StrikerIsLefty);
            return IkGoalPose - Meets(mPerfectDataIndex) + Meets(BattingShotData.CleanPoints / 2);
        }
    }

    private void ExecuteShotWithoutBallHit()
    {
        mFinalVelocity = Vector3.Zero;
        UpdateBattingData(null);
        UpdateFieldingData(false, null);
        isDummyShotAlreadyPlaying = false;
        Striker.SetShotAnimId(mCurrentBattingShotData.mShotAnimId);
        Striker.AfterStroke(RestAfterStroke);
    }

    private AnimIdForBatsman RestAfterStroke => mIsStrikerOutOfCrease ? AnimIdForBatsman.ReturnToCrease : AnimIdForBatsman.IdealStriker;

    /// <summary>The batter swings before the ball is bowled.</summary>
    private IEnumerable<Wait> PlayDummyShotAnim(bool aIsResetToReadyForShot)
    {
        isDummyShotAlreadyPlaying = true;
        if (IsStriker) Shake(HapticsEvent.MissTheShot);
        var zone = IsBatting ? GetZoneIdBasedOnAngle(BattingController?.GetFinalDirectionAngle(true) ?? 0) : ZoneId.eZone1;
        Striker.SetShotAnimId(GetDummyShotAnimBasedOnDirection(zone));
        yield return Wait.Seconds(1.2f);
        if (!isDummyShotAlreadyPlaying) yield break;
        isDummyShotAlreadyPlaying = false;
        Striker.SetShotAnimId(ShotAnimId.eNone);
        if (aIsResetToReadyForShot) Striker.PlayDirectAnimation(AnimIdForBatsman.ReadyForShot);
    }
}
