using System.Numerics;
using Quorvale.Engine;
using static Quorvale.AnimIdForBowlerAndFielder;

namespace Quorvale;

// The keeper behind the stumps; and he and the bowler at their stumps, when a throw comes in.
public sealed partial class FielderManager
{
    private const float SideStep = 0.617f, Shuffle = 0.12f, SecondsInBattersView = 1.1f;

    private static readonly AnimIdForBowlerAndFielder[] Takes =
        [WkMoveAndCollectBall, WkStandAndCollectBall, WkRightSideDive, WkSolderHieghtCollectBall, WkHeadHieghtCollectBall, WkHighJumpCollectBall];

    private Tween[] collecting = [];
    private Vector3 ballPosAfterWkAnim, mKeeperEndPos, mThrowBallCollectPointForkeeper, mThrowBallCollectPointForBowler;
    private bool isWkAnimMirror, mWkReachedNearStump, mBowlerReachedNearStump;

    public bool isBallAttachedWithWk { get; private set; }
    public bool isWkHitStump { get; private set; }
    public bool mIsReadyForStumping { get; set; }
    public bool canKeeperMove { get; set; } = true;
    public AnimIdForBowlerAndFielder wkAnimIdToCollectBall { get; private set; } = WkStandAndCollectBall;

    /// <summary>Up to the stumps for spin, far back for pace.</summary>
    public Vector3 GetWicketKeeperInitialPos() => new(mSceneManager.StrikerIsLefty ? -0.4f : 0.4f, 0, mCurrentBowler!.GetMyCharacter.GetMyBowllingClass switch
    {
        BowlingClass.eFastPacers or BowlingClass.eSwingSpecialists => -22,
        BowlingClass.eMysteryTurners or BowlingClass.eQuickSpinners => -14.8f,
        _ => -21,
    });

    // --- The delivery

    /// <summary>The delivery's path is known: chooses how the keeper will take it, and from where.</summary>
    public void UpdateWkCollectBallAnimData(Vector3 endOfDelivery)
    {
        var keeper = GetCurrentWK;
        isWkAnimMirror = endOfDelivery.X < keeper.Position.X;
        var nearest = float.MaxValue;
        foreach (var take in Takes)
        {
            var gloves = keeper.Position + keeper.myCharacter.BallPointOf(take, isWkAnimMirror);
            var miss = new Vector2(gloves.X - endOfDelivery.X, gloves.Y - endOfDelivery.Y).Length();
            if (miss >= nearest) continue;
            (nearest, wkAnimIdToCollectBall) = (miss, take);
            mKeeperEndPos = keeper.Position with { X = endOfDelivery.X - (gloves.X - keeper.Position.X) };
            ballPosAfterWkAnim = gloves with { X = endOfDelivery.X };
        }
    }

    /// <summary>The ball is bowled: the keeper steps across.</summary>
    public void StartMoveWicketKeeper(float delay)
    {
        mSceneManager.Flight.UpdateWkCollectBallData(ballPosAfterWkAnim, AttachTime(GetCurrentWK, wkAnimIdToCollectBall));
        var way = mKeeperEndPos.X - GetCurrentWK.Position.X;
        // What is left over or missing after whole steps spreads over all of them: feet that shuffle, never feet that slide.
        var steps = MathF.Abs(way) < Shuffle ? 0 : Math.Max(1, (int)MathF.Round(MathF.Abs(way) / SideStep));
        var rest = way - MathF.Sign(way) * steps * SideStep;
        GetCurrentWK.After(delay, () => MoveWk(MathF.Sign(way), steps, steps == 0 ? 0 : rest / steps));
    }

    private void MoveWk(int direction, int steps, float more)
    {
        var keeper = GetCurrentWK;
        if (steps == 0)
        {
            keeper.Object.MoveTo(mKeeperEndPos, 0.2f);
            return;
        }
        var step = direction > 0 ? WkMoveRight : WkMoveLeft;
        keeper.Object.MoveTo(keeper.Position + new Vector3(more, 0, 0), keeper.myCharacter.LengthOf(step));
        keeper.myCharacter.PlayDirectAnimation(step, 0.99f, () =>
        {
            keeper.Object.CancelTweens();
            keeper.ResetFielderAfterFinishAnimation();
            keeper.myCharacter.PlayDirectAnimation(WkIdleAwayFromStumps);
            MoveWk(direction, steps - 1, more);
        });
    }

    /// <summary>The ball is past the bat.</summary>
    public void PlayWkBallCollectAnimation()
    {
        GetCurrentWK.Object.CancelTweens();
        GetCurrentWK.myCharacter.ResetCharData();
        GetCurrentWK.Position = mKeeperEndPos;
        GetCurrentWK.myCharacter.PlayDirectAnimation(wkAnimIdToCollectBall, 0.7f, OnWKCollectBallAnimFinish, isWkAnimMirror);
    }

    public void OnWKAttachedBall()
    {
        mSceneManager.Flight.OnWKAttachBallOnHand();
        GetCurrentWK.myCharacter.AttachBallOnSpecificHand(mSceneManager.actualBall, isWkAnimMirror);
        mSceneManager.Sight.DoStuffBeforeAttachBallOnHand(true, true, true);
    }

    public void DetachBallWithWk()
    {
        if (mTotalFielders.Count == 0 || mCurrentWKIndex < 0) return;
        GetCurrentWK.myCharacter.PlayDirectAnimation(IdleFielderStand);
        LetGoOfBall(GetCurrentWK);
    }

    private void OnWKCollectBallAnimFinish()
    {
        if (mIsReadyForStumping) PlayWkStumpingAnim();
        else if (!mSceneManager.IsTutorial) mSceneManager.Announcer.SayMissedDelivery();
    }

    private void PlayWkStumpingAnim()
    {
        mIsReadyForStumping = false;
        var keeper = GetCurrentWK;
        keeper.ResetFielderAfterFinishAnimation();
        var stumps = mSceneManager.Chase.GetTargetPos(FollowTarget.eTargetStrikerStump);
        if (MathF.Abs(stumps.X - keeper.Position.X) < 1.3f)
        {
            keeper.myCharacter.PlayDirectAnimation(WkStumping, 0.99f, OnWKStumpingAnimFinish, isWkAnimMirror);
            mSceneManager.Umpire.OnWkTouchStump();
        }
        else
        {
            keeper.myCharacter.AttachBallOnSpecificHand(mSceneManager.actualBall, !isWkAnimMirror);
            keeper.myCharacter.PlayDirectAnimationWithMultipleCallback(WkStumpingOneHand, !isWkAnimMirror,
                (0.376f, mSceneManager.Umpire.OnWkTouchStump), (0.99f, OnWKStumpingAnimFinish));
        }
        keeper.TurnTo(keeper.YawTo(stumps), 0.28f);
        mSceneManager.Sounds?.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.StumpingAndCelebration);
    }

    /// <summary>The match goes on while he still cheers: there is a film to come.</summary>
    private void OnWKStumpingAnimFinish() => GetCurrentWK.Play(mSceneManager.mScoreManager.currentBallResult == BallResult.eStumpedOut
        ? WkAfterStumpingReaction : Chance.Int(2) == 0 ? WkAfterStumpingReactionForNotOut1 : WkAfterStumpingReactionForNotOut2, mSceneManager.Umpire.OnWKStumpingAnimFinish, at: 0.4f);

    // --- Throws

    public Vector3 GetThorwBallCollectPoint(bool aIsForKeeper) => aIsForKeeper ? mThrowBallCollectPointForkeeper : mThrowBallCollectPointForBowler;

    private void WaitAndMoveKeeperNearToStumps(float run, float wait)
    {
        if (!canKeeperMove) return;
        var keeper = GetCurrentWK;
        mThrowBallCollectPointForkeeper = CollectPoint(keeper, mSceneManager.Throw.GetWKNearToStumpPos(true));
        // Who was hidden from the batter's view stays so until the camera has followed the ball.
        keeper.After(MathF.Max(wait, SecondsInBattersView), () => keeper.myCharacter.SetActiveCharGeo(true));
        keeper.After(wait, () => RunToStumps(keeper, mSceneManager.Throw.GetWKNearToStumpPos(true), run, () => mWkReachedNearStump = true));
    }

    private void WaitAndMoveBowlerNearToStumps(float run, float wait)
    {
        var bowler = BowlersFielder;
        mThrowBallCollectPointForBowler = CollectPoint(bowler, mSceneManager.Throw.GetWKNearToStumpPos(false));
        bowler.After(wait, () => RunToStumps(bowler, mSceneManager.Throw.GetWKNearToStumpPos(false), run, () => mBowlerReachedNearStump = true));
    }

    private void StopCollecting()
    {
        foreach (var step in collecting) step.Cancel();
        collecting = [];
    }

    private void RunToStumps(Fielder fielder, Vector3 to, float seconds, Action there)
    {
        // Nobody is faster than a sprinter, wherever he comes from.
        fielder.StartRunning(MathF.Max(seconds, fielder.GetTimeToReachPos(to)), to, () =>
        {
            fielder.myCharacter.PlayDirectAnimation(FielderReadyToField);
            fielder.LookTowards(fielderBallIntersectPoint);
            there();
        });
    }

    /// <summary>Where his hands will be when he stands at the stumps and looks to where the ball comes from.</summary>
    private Vector3 CollectPoint(Fielder fielder, Vector3 standing)
    {
        var way = (fielderBallIntersectPoint - standing) with { Y = 0 };
        var facing = way.LengthSquared() < 0.01f ? Quaternion.Identity : Angles.Look(way);
        return standing with { Y = 0 } + Vector3.Transform(fielder.myCharacter.BallPointOf(WkCollectAndHitStumps), facing);
    }

    /// <summary>A throw is in the air: whoever waits at its end takes it and breaks the stumps.</summary>
    public void AlertWkToCollectBallAfterThrow(float throwTime)
    {
        var atBowler = mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd;
        StopCollecting();
        if (mIsDirectHit && fielderIndex == (atBowler ? mCurrentBowlerIndex : mCurrentWKIndex)) return;
        var collector = atBowler ? BowlersFielder : GetCurrentWK;
        // The ball does not wait for his hands: it is there when it is there, whatever he is doing.
        collecting =
        [
            this.After(MathF.Max(throwTime - 0.24f, 0), () =>
            {
                collector.Object.CancelTweens();
                collector.LookTowards(fielderBallIntersectPoint);
                collector.myCharacter.PlayDirectAnimation(WkCollectAndHitStumps);
            }),
            this.After(throwTime, () => OnBallAtachedWithWk(collector)),
            this.After(throwTime + 0.08f, () => isWkHitStump = true),
        ];
    }

    private void OnBallAtachedWithWk(Fielder collector)
    {
        if (mIsDirectHit) return;
        collector.myCharacter.AttachBallOnSpecificHand(mSceneManager.actualBall, leftHand: false);
        mSceneManager.Sight.DoStuffBeforeAttachBallOnHand(true, true, true);
        if (mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd && !mSceneManager.AtWork.HasStumps(ThrowBallEnd.eBowlerEnd)) ReThrowAgainToWk(collector);
        else isBallAttachedWithWk = true;
    }

    /// <summary>The bowler has it, and throws it on to the keeper.</summary>
    private void ReThrowAgainToWk(Fielder bowler)
    {
        StopCollecting();
        isBallAttachedWithWk = false;
        (mCurrentThrowBallEnd, mIsDirectHit, mIsDirectHitStatusUpdated) = (ThrowBallEnd.eWkEnd, false, true);
        bowler.ResetFielderAfterFinishAnimation();
        bowler.myCharacter.PlayDirectAnimation(Fielding_CommonThrow, 0.136f, () =>
        {
            LetGoOfBall(bowler);
            mSceneManager.Throw.ReThrowAgainToWk();
        });
        bowler.TurnTo(bowler.YawTo(mSceneManager.Chase.GetTargetPos(FollowTarget.eTargetStrikerStump)), 0.2f);
        fielderBallIntersectPoint = mSceneManager.BallPosition;
        WaitAndMoveKeeperNearToStumps(0.2f, 0);
    }
}
