using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// How well the side fields: dropped and missed balls, throws that hit the stumps, and throws that fly past them.
public sealed partial class FielderManager
{
    /// <summary>What luck has granted once comes less easily again, in percent.</summary>
    private const int LessEachTime = 15;

    /// <summary>Seconds from the bat to the fielder.</summary>
    private const float LongChase = 6.5f;

    private int missedFields, missedCatches, directHits, directHitsFromAfar, wideThrows;
    private bool mIsDirectHitStatusUpdated;

    public bool mIsCatchPossible { get; set; }
    public CatchResult mCurrentCatchResult { get; set; }
    public ThrowBallEnd mCurrentThrowBallEnd { get; set; }
    public bool mIsMissField { get; set; }

    /// <summary>For developers: every ball that could be missed is missed.</summary>
    public bool useCustomMissField { get; set; }
    public bool mIsDirectHit { get; set; }
    public int mWideThrowId { get; set; } = -1;

    /// <summary>The ball that is being fielded comes from a throw that has missed its end.</summary>
    public bool mIsTrajectoryForOverThrow { get; set; }

    public FieldingOverThrowData GetWideThrowData() => table.WideThrows[mWideThrowId >= 0 && mWideThrowId < table.WideThrows.Length ? mWideThrowId : 0];

    public void UpdateDirectHitStatusBasedOnProbebility()
    {
        if (mIsDirectHitStatusUpdated || fielderIndex < 0) return;
        var isFar = mSceneManager.IsOutdoor && FromCentre(fielderBallIntersectPoint) > mSceneManager.Fixture.BoundaryRadius / 2;
        var isLocal = mSceneManager.Fixture.IsLocalBotMatch;
        var chance = isFar
            ? isLocal ? (mSceneManager.IsBatting ? 0 : 50) : Level.DirectHitNearBoundary - LessEachTime * directHitsFromAfar
            : isLocal ? (mSceneManager.IsBatting ? 0 : 70) : Level.DirectHitInField - LessEachTime * directHits;
        if (!Draw(chance)) return;
        if (isFar) directHitsFromAfar++;
        else directHits++;
        mIsDirectHit = mIsDirectHitStatusUpdated = true;
    }

    public void UpdateWideThrowChanceBasedOnProbebility()
    {
        if (mSceneManager.IsTutorial || mIsTrajectoryForOverThrow || fielderIndex < 0 || mIsCatchPossible || mIsDirectHit) return;
        // After a long chase the ball has lasted long enough.
        if (fielderWaitTime + fielderRunningTime > LongChase) return;
        if (!Draw(Level.WideThrow - LessEachTime * wideThrows)) return;
        var from = FromCentre(fielderBallIntersectPoint);
        var possible = Enumerable.Range(0, table.WideThrows.Length).Where(i => table.WideThrows[i].From < from).ToArray();
        if (possible.Length == 0) return;
        mWideThrowId = Chance.Pick(possible);
        wideThrows++;
    }

    /// <summary>Seconds that a throw needs.</summary>
    public float GetThrowTime(float distance)
    {
        if (mIsDirectHit) return distance switch { < 8 => 0.4f, < 15 => 0.6f, < 30 => 0.8f, < 45 => 1, _ => 1.4f };
        var (shortest, longest) = (Level.ThrowSeconds.X, Level.ThrowSeconds.Y);
        return shortest + (Math.Clamp(distance, 8, 45) - 8) / 37 * (longest - shortest);
    }

    /// <summary>How soon the ball will be back, as a batter would guess it.</summary>
    public float GetSecondsToStumps()
    {
        const float pickUpAndThrow = 0.9f;
        var end = new Vector3(0, 0, mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd ? 13.6f : -13.6f);
        return fielderWaitTime + fielderRunningTime - mSceneManager.Ball.mCurrentBallInFieldTime + pickUpAndThrow + GetThrowTime(Vector3.Distance(fielderBallIntersectPoint, end));
    }

    public bool IsBallCollectInSecondAttempt() => mFieldingAnimType.IsSecondAttempt();

    /// <summary>He has the ball at the stumps already, or nobody runs: no throw.</summary>
    private bool IsFielderThrowAndSettleDown()
    {
        if (mIsCatchPossible || mSceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) return false;
        var (isKeeper, isBowler) = (fielderIndex == mCurrentWKIndex, fielderIndex == mCurrentBowlerIndex);
        return (isKeeper && mCurrentThrowBallEnd == ThrowBallEnd.eWkEnd) || (isBowler && mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd)
            || ((isKeeper || isBowler) && mFieldingAnimType == AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_DiveThrow_Attempt);
    }

    /// <summary>Throws go to the nearer end. Bowler and keeper break their own stumps when they are close to them.</summary>
    private void UpdateThrowBallEndBasedOnDistance(Vector3 point)
    {
        var toBowler = Vector3.Distance(point, new Vector3(0, 0, 13.6f));
        var toKeeper = Vector3.Distance(point, new Vector3(0, 0, -13));
        var conceals = !mSceneManager.AtWork.HasStumps(ThrowBallEnd.eBowlerEnd);
        var dives = mFieldingAnimType == AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_DiveThrow_Attempt;
        if (fielderIndex == mCurrentBowlerIndex)
        {
            if (conceals) Fix(false, ThrowBallEnd.eWkEnd);
            else if (toBowler < 20 && !dives) Fix(true, ThrowBallEnd.eBowlerEnd);
            else mCurrentThrowBallEnd = ThrowBallEnd.eWkEnd;
        }
        else if (fielderIndex == mCurrentWKIndex)
        {
            if (conceals || (toKeeper < 20 && !dives)) Fix(true, ThrowBallEnd.eWkEnd);
            else mCurrentThrowBallEnd = ThrowBallEnd.eBowlerEnd;
        }
        else if (conceals) Fix(false, ThrowBallEnd.eBowlerEnd);
        else mCurrentThrowBallEnd = toKeeper <= toBowler ? ThrowBallEnd.eWkEnd : ThrowBallEnd.eBowlerEnd;

        void Fix(bool isHit, ThrowBallEnd end) => (mIsDirectHit, mIsDirectHitStatusUpdated, mCurrentThrowBallEnd) = (isHit, true, end);
    }

    private void UpdateMissFieldStatusBasedOnProbebility(Fielder who, AnimIdForBowlerAndFielder attempt, bool isCatch)
    {
        mIsMissField = attempt.IsSecondAttempt();
        if (mIsMissField || attempt == AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_DiveThrow_Attempt) return;
        var chance = mIsTrajectoryForOverThrow ? 0 : isCatch ? ChanceToDrop(who) : ChanceToMiss(who);
        mIsMissField = Draw(chance);
        if (!mIsMissField)
        {
            mIsMissField = useCustomMissField;
            return;
        }
        // What nobody could have held is no bad luck.
        if (chance >= 100) return;
        if (isCatch) missedCatches++;
        else missedFields++;
    }

    private float ChanceToMiss(Fielder who)
    {
        var own = mSceneManager.IsTutorial ? 0 : mSceneManager.Fixture.IsLocalBotMatch ? (mSceneManager.IsBatting ? 50 : 0) : MathF.Max(Level.MissField - LessEachTime * missedFields, 0);
        return mSceneManager.AtWork.For(who, new FielderStrength { Misses = own }).Misses;
    }

    private float ChanceToDrop(Fielder who)
    {
        var own = mSceneManager.IsTutorial ? 0 : mSceneManager.Fixture.IsLocalBotMatch ? DropsInLocalBotMatch()
            : MathF.Max(Level.MissCatch - LessEachTime * missedCatches, 0) + (IsOffWall ? table.DropsOffWall : 0);
        return mSceneManager.AtWork.For(who, new FielderStrength { Drops = own }).Drops;
    }

    /// <summary>Nobody knows how a ball comes off a board.</summary>
    private bool IsOffWall => !mSceneManager.IsOutdoor && !mSceneManager.mScoreManager.mIsCollisionAllowForDummyBall;

    /// <summary>Beginners are not caught out at once.</summary>
    private float DropsInLocalBotMatch()
    {
        if (!mSceneManager.IsBatting) return 0;
        if (mSceneManager.ComputersGoal.mIsChosseHardBowlingBotForSecondOver) return MathF.Max(Level.MissCatch - LessEachTime * missedCatches, 0);
        var most = mSceneManager.Fixture.mCurrentMatchType == MatchType.eLocalBotMatchIndoor ? 90 : 100;
        return mSceneManager.Fixture.MatchPlayed >= 4 ? MathF.Max(most - LessEachTime * missedCatches, 0) : most;
    }

    /// <summary>Whether this would be a catch, and if not, why.</summary>
    private bool CheckForCatchPosibility(Fielder who, AnimIdForBowlerAndFielder attempt, bool isGrounded)
    {
        var score = mSceneManager.mScoreManager;
        var ignites = !isGrounded && attempt.IsCatch() && who.Strength.Drops >= 100;
        mIsMissField |= ignites;
        mCurrentCatchResult =
            isGrounded ? CatchResult.eFailBecauseOfBallGround
            : !attempt.IsCatch() ? CatchResult.eFailBecauseAnimNotSutableForCatch
            : ignites ? CatchResult.eFailBecauseOfIgniteAbility
            : mIsMissField ? CatchResult.eFailBecauseOfMissField
            : mIsTrajectoryForOverThrow ? CatchResult.eCatchInOverthrow
            : score.currentBallResult == BallResult.eNoBall ? CatchResult.eFailBecauseOfNoBall
            : mSceneManager.Ball.IsFreeHit ? CatchResult.eFailBecauseOfFreeHit
            : !mSceneManager.AtWork.MayGive(BallResult.eCatchOut) ? CatchResult.eFailBecauseOfReplayAbility
            : score.mIsHitOnMultipleWall ? CatchResult.eFailBecauseOfRebound
            : !mSceneManager.IsOutdoor && !score.mIsCollisionAllowForDummyBall ? CatchResult.eSuccessReboundCatch
            : CatchResult.eSuccessDirectCatch;
        return mCurrentCatchResult is CatchResult.eSuccessDirectCatch or CatchResult.eSuccessReboundCatch;
    }

    private bool Draw(float percent) => Chance.Int(1, 101) <= percent;

    private void ForgetChances() => missedFields = missedCatches = directHits = directHitsFromAfar = wideThrows = 0;
}
