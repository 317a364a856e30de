using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// The ball is in a hand: fumbled or kept, thrown or held up for the crowd.
public sealed partial class FielderManager
{
    /// <summary>The share of a move after which the throw follows: he throws while he straightens up, for nobody wants to watch him take his time.</summary>
    private const float GatheredShare = 0.65f, FumbledShare = 0.97f;

    /// <summary>Seconds of the game from when he has the ball until it leaves his hand.</summary>
    public float SecondsToThrow(Fielder fielder)
    {
        var (attempt, man) = (Chase.mFieldingAnimType, fielder.myCharacter);
        var gathers = Chase.mIsMissField ? man.LengthOf(attempt.Miss()) * FumbledShare : man.LengthOf(attempt.Success()) * GatheredShare;
        return gathers + man.LengthOf(attempt.Throw()) * man.ContactOf(attempt.Throw());
    }

    private void CheckForMissFieldAndPlay()
    {
        var chaser = GetActiveFielder!;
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
            mSceneManager.UpdateGameTime(1);
            chaser.myCharacter.PlayDirectAnimationWithMultipleCallback(Chase.mFieldingAnimType.Celebration(), Chase.mIsFieldMirror,
                (0.4f, OnCatchCelebrationBreak), (0.97f, OnStartCommonCelebrationAnim));
            if (Chase.mFieldingAnimType.IsDivingCatch()) mSceneManager.Sounds?.PlayDivingCatch();
            else mSceneManager.Sounds?.PlaySFXSound(CommentarySounds.Commentary_CatchOut);
        }
    }

    /// <summary>It slips out of his hands and rolls to where he picks it up.</summary>
    private void DropBall(Fielder fielder, Vector3 to)
    {
        Chase.HasFumbled = true;
        LetGoOfBall(fielder);
        mSceneManager.actualBall.MoveTo(to with { Y = 0.04f }, 0.25f);
    }

    private void OnReadyToThrow()
    {
        if (GetActiveFielder is not { } chaser) return;
        mSceneManager.actualBall.CancelTweens();
        chaser.ResetFielderAfterFinishAnimation();
        if (HasCarriedBallOverRope()) return;
        // Only now it is sure that he has saved something: a slow ball would have stopped by itself.
        if (Chase.mFieldingAnimType.IsBoundarySave() && mSceneManager.Foresight.WouldReachRope(Chase.fielderBallConnectBallIndex))
            mSceneManager.Sounds?.PlayBoundarySave();
        var target = Chase.GetTargetPos(Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd
            ? FollowTarget.eTargetNonStrikerStump : FollowTarget.eTargetStrikerStump);
        var yaw = chaser.YawTo(target);
        var settles = IsFielderThrowAndSettleDown();
        if (settles)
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
        mSceneManager.TellBallFielded();
    }

    private void OnFielderThrowBall()
    {
        if (HasCarriedBallOverRope() || Chase.mIsCatchPossible) return;
        if (IsFielderThrowAndSettleDown()) Chase.OnFielderNotThrowBall();
        else
        {
            if (GetActiveFielder is { } fielder) LetGoOfBall(fielder);
            // Nobody throws down the stumps of those who are at home. Somebody at another device has to see the same throw.
            if (mSceneManager.Exchange == null && !mSceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease())
                Chase.ChangeThrow(isDirectHit: false, Chase.mWideThrowId);
            Chase.OnFielderThrowBall();
        }
    }

    /// <summary>He holds the ball, but he has carried it over the rope.</summary>
    private bool GetFielderOutOfBoundaryStatus()
    {
        if (!mSceneManager.Ball.GetBallOutOfBoundaryStatus) return false;
        Chase.mIsCatchPossible = false;
        mSceneManager.Umpire.ScoreCarriedBall();
        return true;
    }

    private bool HasCarriedBallOverRope()
    {
        if (!GetFielderOutOfBoundaryStatus()) return false;
        PlayReactionAnim(FielderReactionCondition.eReactionOnBoundary, 0);
        Chase.OnFielderNotThrowBall();
        return true;
    }

    // --- A catch

    private void OnCatchCelebrationBreak()
    {
        if (HasCarriedBallOverRope()) mSceneManager.Sounds?.PlaySFXSound(CommentarySounds.Commentary_CatchButOutOfBoundary);
        else mSceneManager.Announcer.ShowCaughtOut();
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
