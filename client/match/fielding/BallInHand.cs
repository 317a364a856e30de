using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>The ball is in a hand: fumbled or kept, thrown or held up for the crowd.</summary>
public sealed class BallInHand(PhysicsSceneManager match) : FieldPart(match)
{
    /// <summary>The share of a move after which the throw follows: he throws while he straightens up, for nobody wants to watch him take his time.</summary>
    private const float GatheredShare = 0.65f, FumbledShare = 0.97f;

    private const float SecondsToTurnAndThrow = 0.3f;

    /// <summary>Seconds in which the hand closes round a ball that flies, and in which he has picked up one that lies there.</summary>
    private const float SecondsToClose = 0.04f, SecondsToPickUp = 0.15f;

    private void HoldBall(Fielder fielder, float seconds)
    {
        fielder.myCharacter.AttachBallOnBallJOint(actualBall, Chase.mIsFieldMirror, seconds);
        Match.TellBallHeld(true);
    }

    public void LetGoOfBall(Fielder fielder)
    {
        fielder.myCharacter.DetachBallFromHand(actualBall);
        Match.TellBallHeld(false);
    }

    /// <summary>Seconds of the game from when he has the ball until it leaves his hand.</summary>
    public float SecondsToThrow(Fielder fielder)
    {
        var (attempt, man) = (Chase.mFieldingAnimType, fielder.myCharacter);
        var gathers = Chase.mIsMissField ? man.LengthOf(attempt.Miss()) * FumbledShare : man.LengthOf(attempt.Success()) * GatheredShare;
        return gathers + man.LengthOf(attempt.Throw()) * man.ContactOf(attempt.Throw());
    }

    /// <summary>Seconds that a throw needs.</summary>
    public float GetThrowTime(float distance)
    {
        if (Chase.mIsDirectHit) return distance switch { < 8 => 0.4f, < 15 => 0.6f, < 30 => 0.8f, < 45 => 1, _ => 1.4f };
        var (shortest, longest) = (Level.ThrowSeconds.X, Level.ThrowSeconds.Y);
        return shortest + (Math.Clamp(distance, 8, 45) - 8) / 37 * (longest - shortest);
    }

    /// <summary>How soon the ball will be at the stumps if nobody fumbles it: what a batter sees who can read a field.</summary>
    public float GetSecondsToStumps()
    {
        // Where no stumps stand it has to go on to the keeper.
        var thrownOn = AtWork.HasStumps(Chase.mCurrentThrowBallEnd) ? 0 : SecondsToTurnAndThrow + GetThrowTime(2 * Pitch.Stumps);
        if (Throw.isUpdateFielderThorwBall) return Throw.SecondsLeft + thrownOn;
        if (GetActiveFielder is not { } chaser) return float.MaxValue;
        var (who, move) = (chaser.myCharacter, Chase.mFieldingAnimType);
        var inHand = Chase.HasFumbled ? who.LengthOf(move.Miss()) * FumbledShare : who.LengthOf(move.Success()) * GatheredShare;
        var untilThere = Chase.fielderWaitTime + Chase.fielderRunningTime;
        var reaching = Chase.SecondsOfReaching ?? Fetching.SecondsToReach(chaser, Chase.SecondsUntilBallComes - (untilThere - Chase.SecondsSinceStart));
        var untilThrow = untilThere + reaching + inHand + who.LengthOf(move.Throw()) * who.ContactOf(move.Throw());
        // He comes closer while he takes it and swings his arm: a batter must not be told of more time than there is.
        const float stride = 1.5f;
        var way = Vector3.Distance(Chase.fielderBallIntersectPoint, Pitch.StumpsAt(Chase.mCurrentThrowBallEnd)) - stride;
        return MathF.Max(untilThrow - Chase.SecondsSinceStart, 0) + GetThrowTime(way) + thrownOn;
    }

    public void Take(Fielder chaser)
    {
        HoldBall(chaser, SecondsToClose);
        var isOut = GetFielderOutOfBoundaryStatus();
        if (Chase.mIsMissField)
        {
            var miss = Chase.mFieldingAnimType.Miss();
            var (share, place) = chaser.myCharacter.WhereHandIsLow(miss, Chase.mIsFieldMirror);
            chaser.myCharacter.PlayDirectAnimationWithMultipleCallback(miss, Chase.mIsFieldMirror,
                (0.05f, () => DropBall(chaser, place)), (share, () => HoldBall(chaser, SecondsToPickUp)), (FumbledShare, OnReadyToThrow));
        }
        else if (!Chase.mIsCatchPossible || isOut)
            chaser.myCharacter.PlayDirectAnimation(Chase.mFieldingAnimType.Success(), GatheredShare, OnReadyToThrow, Chase.mIsFieldMirror);
        else
        {
            Match.UpdateGameTime(1);
            chaser.myCharacter.PlayDirectAnimationWithMultipleCallback(Chase.mFieldingAnimType.Celebration(), Chase.mIsFieldMirror,
                (0.4f, OnCatchCelebrationBreak), (0.97f, OnStartCommonCelebrationAnim));
            if (Chase.mFieldingAnimType.IsDivingCatch()) Sounds?.PlayDivingCatch();
            else Sounds?.PlaySFXSound(CommentarySounds.Commentary_CatchOut);
        }
    }

    /// <summary>It slips out of his hands and rolls to where he picks it up.</summary>
    private void DropBall(Fielder fielder, Vector3 to)
    {
        Chase.HasFumbled = true;
        LetGoOfBall(fielder);
        actualBall.MoveTo(to with { Y = 0.04f }, 0.25f);
    }

    private void OnReadyToThrow()
    {
        if (GetActiveFielder is not { } chaser) return;
        actualBall.CancelTweens();
        chaser.ResetFielderAfterFinishAnimation();
        if (HasCarriedBallOverRope()) return;
        // Only now it is sure that he has saved something: a slow ball would have stopped by itself.
        if (Chase.mFieldingAnimType.IsBoundarySave() && Foresight.WouldReachRope(Chase.fielderBallConnectBallIndex))
            Sounds?.PlayBoundarySave();
        var target = Chase.GetTargetPos(Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd
            ? FollowTarget.eTargetNonStrikerStump : FollowTarget.eTargetStrikerStump);
        var yaw = chaser.YawTo(target);
        if (KeepsBall)
        {
            chaser.myCharacter.PlayDirectAnimation(Chase.mFieldingAnimType.Settle(), 0.2f, OnFielderThrowBall, Chase.mIsFieldMirror);
            chaser.TurnTo(yaw, 0.3f);
        }
        else
        {
            var end = Chase.mFieldingAnimType.Throw();
            chaser.myCharacter.PlayDirectAnimation(end, chaser.myCharacter.ContactOf(end), OnFielderThrowBall, Chase.mIsFieldMirror);
            chaser.TurnTo(Chase.mFieldingAnimType.ThrowsBackwards() ? yaw + 180 : yaw, 0.3f);
        }
        HoldBall(chaser, SecondsToClose);
        Match.TellBallFielded();
    }

    private void OnFielderThrowBall()
    {
        if (HasCarriedBallOverRope() || Chase.mIsCatchPossible) return;
        if (KeepsBall) Chase.OnFielderNotThrowBall();
        else
        {
            if (GetActiveFielder is { } fielder) LetGoOfBall(fielder);
            // Nobody throws down the stumps of those who are at home. Somebody at another device has to see the same throw.
            if (Exchange == null && !mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease())
                Chase.ChangeThrow(isDirectHit: false, Chase.mWideThrowId);
            Chase.OnFielderThrowBall();
        }
    }

    /// <summary>He has the ball at the stumps already, or nobody runs: no throw.</summary>
    public bool KeepsBall
    {
        get
        {
            if (Chase.mIsCatchPossible || mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease()) return false;
            // A board has told four or six, and nobody wants more: whoever has the ball holds it up.
            if (!IsOutdoor && mScoreManager.mFirstWallHitResult.IsBoundary()) return true;
            var (isKeeper, isBowler) = (Chase.fielderIndex == mCurrentWKIndex, Chase.fielderIndex == mCurrentBowlerIndex);
            return (isKeeper && Chase.mCurrentThrowBallEnd == ThrowBallEnd.eWkEnd) || (isBowler && Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd)
                || ((isKeeper || isBowler) && Chase.mFieldingAnimType == AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_DiveThrow_Attempt);
        }
    }

    /// <summary>He holds the ball, but he has carried it over the rope.</summary>
    private bool GetFielderOutOfBoundaryStatus()
    {
        if (!Ball.GetBallOutOfBoundaryStatus) return false;
        Chase.mIsCatchPossible = false;
        Umpire.ScoreCarriedBall();
        return true;
    }

    private bool HasCarriedBallOverRope()
    {
        if (!GetFielderOutOfBoundaryStatus()) return false;
        Moods.PlayReactionAnim(FielderReactionCondition.eReactionOnBoundary, 0);
        Chase.OnFielderNotThrowBall();
        return true;
    }

    private void OnCatchCelebrationBreak()
    {
        if (HasCarriedBallOverRope()) Sounds?.PlaySFXSound(CommentarySounds.Commentary_CatchButOutOfBoundary);
        else Announcer.ShowCaughtOut();
    }

    private void OnStartCommonCelebrationAnim()
    {
        if (GetActiveFielder is not { } catcher || !Chase.mIsCatchPossible) return;
        LetGoOfBall(catcher);
        Chase.OnCatchCelebrateLeaveBall(new Vector3(0, Chase.mFieldingAnimType.PushAfterCatch(), 0));
        catcher.ResetFielderAfterFinishAnimation();
        // He throws it high up, but his joy is for his friends: looking after it, he would show nothing but his chin.
        catcher.myCharacter.SetLookatTarget(null);
        var yaw = catcher.YawTo(Chase.GetTargetPos(FollowTarget.eTargetNonStrikerStump));
        var isSpecial = Chase.fielderIndex == mCurrentWKIndex || Chase.fielderIndex == mCurrentBowlerIndex;
        catcher.myCharacter.PlayDirectAnimation(Chance.Int(3) switch
        {
            2 => AnimIdForBowlerAndFielder.Fielding_Catch_Celebration_Common_v3,
            0 when !isSpecial => AnimIdForBowlerAndFielder.Fielding_Catch_Celebration_Common,
            _ => AnimIdForBowlerAndFielder.Fielding_Catch_Celebration_Common_v2,
        });
        catcher.TurnTo(yaw, 0.2f);
        Chase.OnFielderNotThrowBall();
    }
}
