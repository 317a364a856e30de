using System.Numerics;
using Quorvale.Engine;
using static Quorvale.AnimIdForBowlerAndFielder;

namespace Quorvale;

/// <summary>Keeper and bowler wait at their stumps for a throw.</summary>
public sealed class CollectorsAtStumps(PhysicsSceneManager match) : FieldPart(match)
{
    private Tween[] collecting = [];

    /// <summary>Who waits there for a throw.</summary>
    public Fielder CollectorAt(ThrowBallEnd end) => end == ThrowBallEnd.eBowlerEnd ? BowlersFielder : GetCurrentWK;

    public void WaitAndMoveKeeperNearToStumps(float run, float wait)
    {
        const float secondsInBattersView = 1.1f;
        var keeper = GetCurrentWK;
        // Who was hidden from the batter's view stays so until the camera has followed the ball.
        keeper.After(MathF.Max(wait, secondsInBattersView), () => keeper.myCharacter.SetActiveCharGeo(true));
        keeper.After(wait, () => RunToStumps(keeper, Throw.GetWKNearToStumpPos(true), run, () => Chase.mWkReachedNearStump = true));
    }

    public void WaitAndMoveBowlerNearToStumps(float run, float wait)
    {
        var bowler = BowlersFielder;
        bowler.After(wait, () => RunToStumps(bowler, Throw.GetWKNearToStumpPos(false), run, () => Chase.mBowlerReachedNearStump = true));
    }

    public void StopCollecting()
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
            Field.After(MathF.Max(throwTime - 0.24f, 0), () =>
            {
                collector.Object.CancelTweens();
                collector.LookTowards(Chase.fielderBallIntersectPoint);
                collector.myCharacter.PlayDirectAnimation(WkCollectAndHitStumps);
            }),
            Field.After(throwTime, () => OnBallAtachedWithWk(collector)),
            Field.After(throwTime + 0.08f, () => Throw.isWkHitStump = true),
        ];
    }

    private void OnBallAtachedWithWk(Fielder collector)
    {
        if (Chase.mIsDirectHit) return;
        collector.myCharacter.AttachBallOnSpecificHand(actualBall, leftHand: false);
        Match.TellBallHeld(true);
        if (Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd && !AtWork.HasStumps(ThrowBallEnd.eBowlerEnd)) ReThrowAgainToWk(collector);
        else Throw.isBallAttachedWithWk = true;
    }

    /// <summary>The bowler has it, and throws it on to the keeper.</summary>
    private void ReThrowAgainToWk(Fielder bowler)
    {
        StopCollecting();
        mGamePlayUIController.inGameFeedBackPanel.FeedBackText(IsBatting, "NO STUMPS THERE! ON TO THE KEEPER", 2);
        Match.TellAbilityWorks(Striker.GetMyCharacterId);
        Ball.ThrowAgain();
        (Chase.mCurrentThrowBallEnd, Chase.mIsDirectHit, Chase.mIsDirectHitStatusUpdated) = (ThrowBallEnd.eWkEnd, false, true);
        bowler.ResetFielderAfterFinishAnimation();
        bowler.myCharacter.PlayDirectAnimation(Fielding_CommonThrow, 0.136f, () =>
        {
            InHand.LetGoOfBall(bowler);
            Throw.ReThrowAgainToWk();
        });
        bowler.TurnTo(bowler.YawTo(Chase.GetTargetPos(FollowTarget.eTargetStrikerStump)), 0.2f);
        Chase.fielderBallIntersectPoint = BallPosition;
        WaitAndMoveKeeperNearToStumps(0.2f, 0);
    }
}
