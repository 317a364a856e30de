using System.Numerics;
using Quorvale.Engine;
using static Quorvale.AnimIdForBowlerAndFielder;

namespace Quorvale;

/// <summary>The keeper takes what passes the bat, and breaks the stumps with it.</summary>
public sealed class KeepersWork(PhysicsSceneManager match) : FieldPart(match)
{
    private const float SideStep = 0.617f, Lean = 0.4f, LeanSpeed = 1;

    /// <summary>Up to the stumps for spin, far back for pace.</summary>
    public Vector3 GetWicketKeeperInitialPos() => new(StrikerIsLefty ? -0.4f : 0.4f, 0, Field.mCurrentBowler!.GetMyCharacter.GetMyBowllingClass switch
    {
        BowlingClass.eFastPacers or BowlingClass.eSwingSpecialists => -22,
        BowlingClass.eMysteryTurners or BowlingClass.eQuickSpinners => -14.8f,
        _ => -21,
    });

    /// <summary>The ball is bowled: the keeper steps across.</summary>
    public void StartMoveWicketKeeper(float delay)
    {
        Flight.UpdateWkCollectBallData(Keeping.ballPosAfterWkAnim, GetCurrentWK.SecondsToTake(Keeping.wkAnimIdToCollectBall));
        GetCurrentWK.Post = Keeping.mKeeperEndPos;
        var way = Keeping.mKeeperEndPos.X - GetCurrentWK.Position.X;
        // What is left over or missing after whole steps spreads over all of them: feet that shuffle, never feet that slide.
        var steps = MathF.Abs(way) <= Lean ? 0 : Math.Max(1, (int)MathF.Round(MathF.Abs(way) / SideStep));
        var rest = way - MathF.Sign(way) * steps * SideStep;
        // A ball that goes far astray leaves him no time to stroll.
        var toGo = Trajectory.dataTimeHolder[^1] - delay - GetCurrentWK.SecondsToTake(Keeping.wkAnimIdToCollectBall);
        var pace = Math.Clamp(steps * GetCurrentWK.myCharacter.LengthOf(WkMoveLeft) / MathF.Max(toGo, 0.1f), 1, MostHaste);
        GetCurrentWK.After(delay, () => MoveWk(MathF.Sign(way), steps, steps == 0 ? 0 : rest / steps, pace));
    }

    /// <summary>So many times as fast as he likes to he can step aside.</summary>
    private const float MostHaste = 2.5f;

    private void MoveWk(int direction, int steps, float more, float pace)
    {
        var keeper = GetCurrentWK;
        if (steps == 0)
        {
            keeper.Object.MoveTo(Keeping.mKeeperEndPos, MathF.Max(0.2f, MathF.Abs(Keeping.mKeeperEndPos.X - keeper.Position.X) / LeanSpeed));
            return;
        }
        var step = direction > 0 ? WkMoveRight : WkMoveLeft;
        keeper.Object.MoveTo(keeper.Position + new Vector3(more, 0, 0), keeper.myCharacter.LengthOf(step) / pace);
        keeper.myCharacter.PlayDirectAnimation(step, 0.99f, () =>
        {
            keeper.Object.CancelTweens();
            keeper.ResetFielderAfterFinishAnimation();
            keeper.myCharacter.PlayDirectAnimation(WkIdleAwayFromStumps);
            MoveWk(direction, steps - 1, more, pace);
        });
        keeper.myCharacter.Hurry(pace);
    }

    /// <summary>The share of his move after which he has gathered the ball, and can break the stumps.</summary>
    private const float Gathered = 0.7f;

    /// <summary>From the take until he goes for the stumps, when there is a wicket to win: nobody holds the ball and looks at it.</summary>
    private const float SecondsToStumps = 0.2f;

    /// <summary>The moment of his move in which his gloves are at the bails.</summary>
    private const float AtBails = 0.14f;

    /// <summary>
    /// The ball is past the bat. Up at the stumps it is with him in a moment: his hands are quick enough to be there, and he takes his time over the rest.
    /// </summary>
    /// <param name="seconds">Until it is in his gloves.</param>
    public void PlayWkBallCollectAnimation(float seconds)
    {
        var (keeper, take) = (GetCurrentWK, Keeping.wkAnimIdToCollectBall);
        keeper.Object.CancelTweens();
        // Where his last step has brought him he begins to stretch, and his gloves are there with the ball.
        keeper.Position = keeper.myCharacter.RootPosition with { Y = 0 };
        keeper.myCharacter.ResetCharData();
        keeper.Object.MoveTo(Keeping.mKeeperEndPos, MathF.Max(seconds, 0.02f));
        keeper.myCharacter.PlayDirectAnimation(take, Gathered, OnWKCollectBallAnimFinish, Keeping.isWkAnimMirror);
        var (reaching, gathered) = (keeper.SecondsToTake(take), keeper.myCharacter.LengthOf(take) * Gathered);
        seconds = Math.Clamp(seconds, 0.02f, reaching);
        keeper.myCharacter.Hurry(reaching / seconds);
        Keeping.PaceOfGathering = (gathered - reaching) / (gathered - seconds);
        Keeping.PaceToStumps = (gathered - reaching) / SecondsToStumps;
    }

    public void OnWKAttachedBall()
    {
        const float secondsToClose = 0.1f;
        GetCurrentWK.myCharacter.Hurry(Umpire.IsStumpingOn ? Keeping.PaceToStumps : Keeping.PaceOfGathering);
        Flight.OnWKAttachBallOnHand();
        GetCurrentWK.myCharacter.AttachBallOnBallJOint(actualBall, Keeping.isWkAnimMirror, secondsToClose);
        Match.TellBallHeld(true);
    }

    public void DetachBallWithWk()
    {
        if (mTotalFielders.Count == 0 || mCurrentWKIndex < 0) return;
        GetCurrentWK.myCharacter.PlayDirectAnimation(IdleFielderStand);
        InHand.LetGoOfBall(GetCurrentWK);
    }

    private void OnWKCollectBallAnimFinish()
    {
        if (Keeping.mIsReadyForStumping) PlayWkStumpingAnim();
        else if (!IsTutorial) Commentator.SayMissedDelivery();
    }

    private void PlayWkStumpingAnim()
    {
        Keeping.mIsReadyForStumping = false;
        var keeper = GetCurrentWK;
        keeper.ResetFielderAfterFinishAnimation();
        var stumps = Chase.GetTargetPos(FollowTarget.eTargetStrikerStump);
        if (MathF.Abs(stumps.X - keeper.Position.X) < 1.3f)
            keeper.myCharacter.PlayDirectAnimationWithMultipleCallback(WkStumping, Keeping.isWkAnimMirror,
                (AtBails, Umpire.OnWkTouchStump), (0.99f, OnWKStumpingAnimFinish));
        else
        {
            keeper.myCharacter.AttachBallOnSpecificHand(actualBall, !Keeping.isWkAnimMirror);
            keeper.myCharacter.PlayDirectAnimationWithMultipleCallback(WkStumpingOneHand, !Keeping.isWkAnimMirror,
                (0.376f, Umpire.OnWkTouchStump), (0.99f, OnWKStumpingAnimFinish));
        }
        keeper.TurnTo(keeper.YawTo(stumps), 0.28f);
        Sounds?.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.StumpingAndCelebration);
    }

    /// <summary>The match goes on while he still cheers: there is a film to come.</summary>
    private void OnWKStumpingAnimFinish() => GetCurrentWK.Play(mScoreManager.currentBallResult == BallResult.eStumpedOut ? WkAfterStumpingReaction
        : Chance.Int(2) == 0 ? WkAfterStumpingReactionForNotOut1
        : WkAfterStumpingReactionForNotOut2,
        Umpire.OnWKStumpingAnimFinish, at: 0.4f);
}
