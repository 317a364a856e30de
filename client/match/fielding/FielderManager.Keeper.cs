using System.Numerics;
using Quorvale.Engine;
using static Quorvale.AnimIdForBowlerAndFielder;

namespace Quorvale;

// The keeper behind the stumps; and he and the bowler at their stumps, when a throw comes in.
public sealed partial class FielderManager
{
    private const float SideStep = 0.617f, Lean = 0.4f, LeanSpeed = 1, SecondsInBattersView = 1.1f;

    private Tween[] collecting = [];

    /// <summary>Up to the stumps for spin, far back for pace.</summary>
    public Vector3 GetWicketKeeperInitialPos() => new(mSceneManager.StrikerIsLefty ? -0.4f : 0.4f, 0, mCurrentBowler!.GetMyCharacter.GetMyBowllingClass switch
    {
        BowlingClass.eFastPacers or BowlingClass.eSwingSpecialists => -22,
        BowlingClass.eMysteryTurners or BowlingClass.eQuickSpinners => -14.8f,
        _ => -21,
    });

    // --- The delivery

    /// <summary>The ball is bowled: the keeper steps across.</summary>
    public void StartMoveWicketKeeper(float delay)
    {
        mSceneManager.Flight.UpdateWkCollectBallData(Keeping.ballPosAfterWkAnim, GetBallAttachActualTime(GetCurrentWK, Keeping.wkAnimIdToCollectBall));
        GetCurrentWK.Post = Keeping.mKeeperEndPos;
        var way = Keeping.mKeeperEndPos.X - GetCurrentWK.Position.X;
        // What is left over or missing after whole steps spreads over all of them: feet that shuffle, never feet that slide.
        var steps = MathF.Abs(way) <= Lean ? 0 : Math.Max(1, (int)MathF.Round(MathF.Abs(way) / SideStep));
        var rest = way - MathF.Sign(way) * steps * SideStep;
        GetCurrentWK.After(delay, () => MoveWk(MathF.Sign(way), steps, steps == 0 ? 0 : rest / steps));
    }

    private void MoveWk(int direction, int steps, float more)
    {
        var keeper = GetCurrentWK;
        if (steps == 0)
        {
            keeper.Object.MoveTo(Keeping.mKeeperEndPos, MathF.Max(0.2f, MathF.Abs(Keeping.mKeeperEndPos.X - keeper.Position.X) / LeanSpeed));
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

    /// <summary>The share of his move after which he has gathered the ball, and can break the stumps.</summary>
    private const float Gathered = 0.7f;

    /// <summary>
    /// The ball is past the bat. Up at the stumps it is with him in a moment: his hands are quick enough to be there, and he takes his time over the rest.
    /// </summary>
    /// <param name="seconds">Until it is in his gloves.</param>
    public void PlayWkBallCollectAnimation(float seconds)
    {
        var (keeper, take) = (GetCurrentWK, Keeping.wkAnimIdToCollectBall);
        keeper.Object.CancelTweens();
        keeper.myCharacter.ResetCharData();
        keeper.Position = Keeping.mKeeperEndPos;
        keeper.myCharacter.PlayDirectAnimation(take, Gathered, OnWKCollectBallAnimFinish, Keeping.isWkAnimMirror);
        var (reaching, gathered) = (GetBallAttachActualTime(keeper, take), keeper.myCharacter.LengthOf(take) * Gathered);
        seconds = Math.Clamp(seconds, 0.02f, reaching);
        keeper.myCharacter.Hurry(reaching / seconds);
        Keeping.PaceOfGathering = (gathered - reaching) / (gathered - seconds);
    }

    public void OnWKAttachedBall()
    {
        const float secondsToClose = 0.1f;
        GetCurrentWK.myCharacter.Hurry(Keeping.PaceOfGathering);
        mSceneManager.Flight.OnWKAttachBallOnHand();
        GetCurrentWK.myCharacter.AttachBallOnBallJOint(mSceneManager.actualBall, Keeping.isWkAnimMirror, secondsToClose);
        mSceneManager.TellBallHeld(true);
    }

    public void DetachBallWithWk()
    {
        if (mTotalFielders.Count == 0 || mCurrentWKIndex < 0) return;
        GetCurrentWK.myCharacter.PlayDirectAnimation(IdleFielderStand);
        LetGoOfBall(GetCurrentWK);
    }

    private void OnWKCollectBallAnimFinish()
    {
        if (Keeping.mIsReadyForStumping) PlayWkStumpingAnim();
        else if (!mSceneManager.IsTutorial) mSceneManager.Commentator.SayMissedDelivery();
    }

    private void PlayWkStumpingAnim()
    {
        Keeping.mIsReadyForStumping = false;
        var keeper = GetCurrentWK;
        keeper.ResetFielderAfterFinishAnimation();
        var stumps = Chase.GetTargetPos(FollowTarget.eTargetStrikerStump);
        if (MathF.Abs(stumps.X - keeper.Position.X) < 1.3f)
        {
            keeper.myCharacter.PlayDirectAnimation(WkStumping, 0.99f, OnWKStumpingAnimFinish, Keeping.isWkAnimMirror);
            mSceneManager.Umpire.OnWkTouchStump();
        }
        else
        {
            keeper.myCharacter.AttachBallOnSpecificHand(mSceneManager.actualBall, !Keeping.isWkAnimMirror);
            keeper.myCharacter.PlayDirectAnimationWithMultipleCallback(WkStumpingOneHand, !Keeping.isWkAnimMirror,
                (0.376f, mSceneManager.Umpire.OnWkTouchStump), (0.99f, OnWKStumpingAnimFinish));
        }
        keeper.TurnTo(keeper.YawTo(stumps), 0.28f);
        mSceneManager.Sounds?.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.StumpingAndCelebration);
    }

    /// <summary>The match goes on while he still cheers: there is a film to come.</summary>
    private void OnWKStumpingAnimFinish() => GetCurrentWK.Play(mSceneManager.mScoreManager.currentBallResult == BallResult.eStumpedOut ? WkAfterStumpingReaction
        : Chance.Int(2) == 0 ? WkAfterStumpingReactionForNotOut1
        : WkAfterStumpingReactionForNotOut2,
        mSceneManager.Umpire.OnWKStumpingAnimFinish, at: 0.4f);

    // --- An edge

    /// <summary>
    /// The bat has only touched the ball, and it still comes to his gloves, which wait for the delivery anyway: he has not to set off for it, only to
    /// be quick enough.
    /// </summary>
    private bool TakeEdge(Vector3 ball, Vector3 before, float seconds, bool isGrounded, int index)
    {
        const float lowest = 0.35f, highest = 2.2f, aside = 0.6f;
        var (gloves, bat) = (Keeping.ballPosAfterWkAnim, mSceneManager.Foresight.startOfFlight);
        if (index == 0) before = bat;
        if (isGrounded || Chase.mIsTrajectoryForOverThrow || !mSceneManager.Shot.mBatsmanOutpAfterHit.IsEdge() || ball.Z > gloves.Z || before.Z <= gloves.Z)
            return false;
        var at = Vector3.Lerp(before, ball, (before.Z - gloves.Z) / (before.Z - ball.Z));
        var after = seconds * (bat.Z - gloves.Z) / (bat.Z - ball.Z);
        if (at.Y is < lowest or > highest || MathF.Abs(at.X - gloves.X) > aside || after < FrozenFor(mCurrentWKIndex) || !IsQuickEnough(after)) return false;
        var (keeper, attempt) = (GetCurrentWK, GetCurrentWK.myCharacter.GetHeightBasedOnChar(at.Y) == FieldingHeightType.eHigh
            ? Fielding_Forward_Catch_High_Attempt : Fielding_Forward_Catch_Middle_Attempt);
        UpdateMissFieldStatusBasedOnProbebility(keeper, attempt, isCatch: true);
        Chase.mIsCatchPossible = CheckForCatchPosibility(keeper, attempt, isGrounded: false);
        Decide(new Candidate(mCurrentWKIndex, attempt, false, BallForwardDir.eForward, Keeping.mKeeperEndPos, 0, 0, 0), at, index, 0);
        return true;
    }

    /// <summary>He takes it from where he stands at this moment. Up at the stumps nobody would see it if it were not slower than everything else.</summary>
    private void SnatchBall(Fielder keeper)
    {
        const float longEnough = 0.6f, slowest = 0.35f;
        var seconds = Chase.SecondsUntilBallComes;
        keeper.ResetFielderAfterFinishAnimation();
        Chase.fielderBallIntersectPoint = keeper.Position;
        OnFielderReachedToBall();
        if (mSceneManager.IsBatting) mSceneManager.BattingController?.HideRunBtnPanel();
        mSceneManager.uniCamGroundEvents.OnEdgeBehind();
        mSceneManager.UpdateGameTime(Math.Clamp(seconds / longEnough, slowest, 1));
    }

    // --- Throws

    /// <summary>Who waits there for a throw.</summary>
    public Fielder CollectorAt(ThrowBallEnd end) => end == ThrowBallEnd.eBowlerEnd ? BowlersFielder : GetCurrentWK;

    private void WaitAndMoveKeeperNearToStumps(float run, float wait)
    {
        var keeper = GetCurrentWK;
        // Who was hidden from the batter's view stays so until the camera has followed the ball.
        keeper.After(MathF.Max(wait, SecondsInBattersView), () => keeper.myCharacter.SetActiveCharGeo(true));
        keeper.After(wait, () => RunToStumps(keeper, Throw.GetWKNearToStumpPos(true), run, () => Chase.mWkReachedNearStump = true));
    }

    private void WaitAndMoveBowlerNearToStumps(float run, float wait)
    {
        var bowler = BowlersFielder;
        bowler.After(wait, () => RunToStumps(bowler, Throw.GetWKNearToStumpPos(false), run, () => Chase.mBowlerReachedNearStump = true));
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
            fielder.LookTowards(Chase.fielderBallIntersectPoint);
            there();
        });
    }

    /// <summary>A throw is in the air: whoever waits at its end takes it and breaks the stumps.</summary>
    public void AlertWkToCollectBallAfterThrow(float throwTime)
    {
        var atBowler = Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd;
        StopCollecting();
        if (Chase.mIsDirectHit && Chase.fielderIndex == (atBowler ? mCurrentBowlerIndex : mCurrentWKIndex)) return;
        var collector = CollectorAt(Chase.mCurrentThrowBallEnd);
        // The ball does not wait for his hands: it is there when it is there, whatever he is doing.
        collecting =
        [
            this.After(MathF.Max(throwTime - 0.24f, 0), () =>
            {
                collector.Object.CancelTweens();
                collector.LookTowards(Chase.fielderBallIntersectPoint);
                collector.myCharacter.PlayDirectAnimation(WkCollectAndHitStumps);
            }),
            this.After(throwTime, () => OnBallAtachedWithWk(collector)),
            this.After(throwTime + 0.08f, () => Throw.isWkHitStump = true),
        ];
    }

    private void OnBallAtachedWithWk(Fielder collector)
    {
        if (Chase.mIsDirectHit) return;
        collector.myCharacter.AttachBallOnSpecificHand(mSceneManager.actualBall, leftHand: false);
        mSceneManager.TellBallHeld(true);
        if (Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd && !mSceneManager.AtWork.HasStumps(ThrowBallEnd.eBowlerEnd)) ReThrowAgainToWk(collector);
        else Throw.isBallAttachedWithWk = true;
    }

    /// <summary>The bowler has it, and throws it on to the keeper.</summary>
    private void ReThrowAgainToWk(Fielder bowler)
    {
        StopCollecting();
        mSceneManager.mGamePlayUIController.inGameFeedBackPanel.FeedBackText(mSceneManager.IsBatting, "NO STUMPS THERE! ON TO THE KEEPER", 2);
        mSceneManager.TellAbilityWorks(mSceneManager.Striker.GetMyCharacterId);
        mSceneManager.Ball.ThrowAgain();
        (Chase.mCurrentThrowBallEnd, Chase.mIsDirectHit, Chase.mIsDirectHitStatusUpdated) = (ThrowBallEnd.eWkEnd, false, true);
        bowler.ResetFielderAfterFinishAnimation();
        bowler.myCharacter.PlayDirectAnimation(Fielding_CommonThrow, 0.136f, () =>
        {
            LetGoOfBall(bowler);
            Throw.ReThrowAgainToWk();
        });
        bowler.TurnTo(bowler.YawTo(Chase.GetTargetPos(FollowTarget.eTargetStrikerStump)), 0.2f);
        Chase.fielderBallIntersectPoint = mSceneManager.BallPosition;
        WaitAndMoveKeeperNearToStumps(0.2f, 0);
    }
}
