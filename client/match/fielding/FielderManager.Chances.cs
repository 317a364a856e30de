using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// How well the side fields: dropped and missed balls, throws that hit the stumps, and throws that fly past them.
public sealed partial class FielderManager
{
    /// <summary>What luck has granted once comes less easily again, in percent.</summary>
    private const int LessEachTime = 15;

    private const float SecondsToTurnAndThrow = 0.3f;

    // Granted in this innings.
    private int mMissFieldTriggerCount, mMissCatchTriggerCount, mDirectHitInFieldTriggerCount, mDirectHitNearBoundaryTriggerCount, mWideThrowTriggerCount;

    /// <summary>For developers: every ball that could be missed is missed.</summary>
    public bool useCustomMissField { get; set; }

    public FieldingOverThrowData GetWideThrowData(int id) => table.WideThrows[id >= 0 && id < table.WideThrows.Length ? id : 0];

    public void UpdateDirectHitStatusBasedOnProbebility()
    {
        // A throw that goes astray hits nothing.
        if (Chase.mIsDirectHitStatusUpdated || Chase.fielderIndex < 0 || Chase.mWideThrowId >= 0) return;
        var isFar = mSceneManager.IsOutdoor && FromCentre(Chase.fielderBallIntersectPoint) > mSceneManager.Fixture.GetCurrentStadiumSizeUnit / 2;
        var isLocal = mSceneManager.Fixture.IsLocalBotMatch;
        var chance = isFar ? isLocal ? (mSceneManager.IsBatting ? 0 : 50) : Level.DirectHitNearBoundary - LessEachTime * mDirectHitNearBoundaryTriggerCount
            : isLocal ? (mSceneManager.IsBatting ? 0 : 70)
            : Level.DirectHitInField - LessEachTime * mDirectHitInFieldTriggerCount;
        if (!Draw(chance, Lot.DirectHit)) return;
        if (isFar) mDirectHitNearBoundaryTriggerCount++;
        else mDirectHitInFieldTriggerCount++;
        Chase.mIsDirectHit = Chase.mIsDirectHitStatusUpdated = true;
    }

    public void UpdateWideThrowChanceBasedOnProbebility()
    {
        if (mSceneManager.IsTutorial || Chase.mIsTrajectoryForOverThrow || Chase.fielderIndex < 0 || Chase.mIsCatchPossible || Chase.mIsDirectHit) return;
        if (!Draw(Level.WideThrow - LessEachTime * mWideThrowTriggerCount, Lot.Stray)) return;
        var from = FromCentre(Chase.fielderBallIntersectPoint);
        var possible = Enumerable.Range(0, table.WideThrows.Length).Where(i => table.WideThrows[i].From < from).ToArray();
        if (possible.Length == 0) return;
        Chase.mWideThrowId = possible[Luck(possible.Length, Lot.WayOfStray)];
        mWideThrowTriggerCount++;
    }

    /// <summary>Seconds that a throw needs.</summary>
    public float GetThrowTime(float distance)
    {
        if (Chase.mIsDirectHit) return distance switch { < 8 => 0.4f, < 15 => 0.6f, < 30 => 0.8f, < 45 => 1, _ => 1.4f };
        var (shortest, longest) = (Level.ThrowSeconds.X, Level.ThrowSeconds.Y);
        return shortest + (Math.Clamp(distance, 8, 45) - 8) / 37 * (longest - shortest);
    }

    /// <summary>
    /// Seconds by which this throw takes longer than usual, or less: nobody throws twice alike, and no sign
    /// knows it before the ball has left his hand.
    /// </summary>
    public float SecondsOfChance
    {
        get
        {
            const int most = 200;
            return (LuckOfBall(2 * most + 1, Lot.Haste) - most) / 1000f;
        }
    }

    /// <summary>How soon the ball will be at the stumps if nobody fumbles it: what a batter sees who can read a field.</summary>
    public float GetSecondsToStumps()
    {
        // Where no stumps stand it has to go on to the keeper.
        var thrownOn = mSceneManager.AtWork.HasStumps(Chase.mCurrentThrowBallEnd) ? 0 : SecondsToTurnAndThrow + GetThrowTime(2 * 13.6f);
        if (Throw.isUpdateFielderThorwBall) return Throw.SecondsLeft + thrownOn;
        if (GetActiveFielder is not { } chaser) return float.MaxValue;
        var (who, move) = (chaser.myCharacter, Chase.mFieldingAnimType);
        var inHand = Chase.HasFumbled ? who.LengthOf(move.Miss()) * FumbledShare : who.LengthOf(move.Success()) * GatheredShare;
        var untilThere = Chase.fielderWaitTime + Chase.fielderRunningTime;
        var reaching = Chase.SecondsOfReaching ?? SecondsToReach(chaser, Chase.SecondsUntilBallComes - (untilThere - Chase.SecondsSinceStart));
        var untilThrow = untilThere + reaching + inHand + who.LengthOf(move.Throw()) * who.ContactOf(move.Throw());
        var end = new Vector3(0, 0, Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd ? 13.6f : -13.6f);
        return MathF.Max(untilThrow - Chase.SecondsSinceStart, 0) + GetThrowTime(Vector3.Distance(Chase.fielderBallIntersectPoint, end)) + thrownOn;
    }

    public bool IsBallCollectInSecondAttempt() => Chase.mFieldingAnimType.IsSecondAttempt();

    /// <summary>He has the ball at the stumps already, or nobody runs: no throw.</summary>
    public bool KeepsBall => IsFielderThrowAndSettleDown();

    private bool IsFielderThrowAndSettleDown()
    {
        if (Chase.mIsCatchPossible || mSceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) return false;
        // A board has told four or six, and nobody wants more: whoever has the ball holds it up.
        if (!mSceneManager.IsOutdoor && mSceneManager.mScoreManager.mFirstWallHitResult.IsBoundary()) return true;
        var (isKeeper, isBowler) = (Chase.fielderIndex == mCurrentWKIndex, Chase.fielderIndex == mCurrentBowlerIndex);
        return (isKeeper && Chase.mCurrentThrowBallEnd == ThrowBallEnd.eWkEnd) || (isBowler && Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd)
            || ((isKeeper || isBowler) && Chase.mFieldingAnimType == AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_DiveThrow_Attempt);
    }

    /// <summary>Throws go to the nearer end. Bowler and keeper break their own stumps when they are close to them.</summary>
    private void UpdateThrowBallEndBasedOnDistance(Vector3 point)
    {
        var toBowler = Vector3.Distance(point, new Vector3(0, 0, 13.6f));
        var toKeeper = Vector3.Distance(point, new Vector3(0, 0, -13));
        var conceals = !mSceneManager.AtWork.HasStumps(ThrowBallEnd.eBowlerEnd);
        var dives = Chase.mFieldingAnimType == AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_DiveThrow_Attempt;
        if (Chase.fielderIndex == mCurrentBowlerIndex)
        {
            if (conceals) Fix(false, ThrowBallEnd.eWkEnd);
            else if (toBowler < 20 && !dives) Fix(true, ThrowBallEnd.eBowlerEnd);
            else Chase.mCurrentThrowBallEnd = ThrowBallEnd.eWkEnd;
        }
        else if (Chase.fielderIndex == mCurrentWKIndex)
        {
            if (conceals || (toKeeper < 20 && !dives)) Fix(true, ThrowBallEnd.eWkEnd);
            else Chase.mCurrentThrowBallEnd = ThrowBallEnd.eBowlerEnd;
        }
        else if (conceals) Fix(false, ThrowBallEnd.eBowlerEnd);
        else Chase.mCurrentThrowBallEnd = toKeeper <= toBowler ? ThrowBallEnd.eWkEnd : ThrowBallEnd.eBowlerEnd;

        void Fix(bool isHit, ThrowBallEnd end) => (Chase.mIsDirectHit, Chase.mIsDirectHitStatusUpdated, Chase.mCurrentThrowBallEnd) = (isHit, true, end);
    }

    private void UpdateMissFieldStatusBasedOnProbebility(Fielder who, AnimIdForBowlerAndFielder attempt, bool isCatch)
    {
        Chase.mIsMissField = attempt.IsSecondAttempt();
        if (Chase.mIsMissField || attempt == AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_DiveThrow_Attempt) return;
        var chance = Chase.mIsTrajectoryForOverThrow ? 0 : isCatch ? ChanceToDrop(who) : ChanceToMiss(who);
        Chase.mIsMissField = Draw(chance, isCatch ? Lot.Drop : Lot.Miss, mTotalFielders.IndexOf(who));
        if (!Chase.mIsMissField)
        {
            Chase.mIsMissField = useCustomMissField;
            return;
        }
        // What nobody could have held is no bad luck.
        if (isCatch && who.Strength.Drops >= 100) return;
        if (isCatch) mMissCatchTriggerCount++;
        else mMissFieldTriggerCount++;
    }

    /// <summary>Up at the stumps a keeper has no time to see an edge. How often his gloves are there all the same is a matter of training.</summary>
    private bool IsQuickEnough(float seconds)
    {
        const float seen = 0.5f, blind = 0.15f, percentForEachDrop = 2;
        var haste = Math.Clamp((seen - seconds) / (seen - blind), 0, 1);
        return !Draw(Level.MissCatch * percentForEachDrop * haste, Lot.Reflex);
    }

    private float ChanceToMiss(Fielder who)
    {
        var own = mSceneManager.IsTutorial ? 0
            : mSceneManager.Fixture.IsLocalBotMatch ? (mSceneManager.IsBatting ? 50 : 0)
            : MathF.Max(Level.MissField - LessEachTime * mMissFieldTriggerCount, 0);
        return mSceneManager.AtWork.For(who, new FielderStrength { Misses = own }).Misses;
    }

    private float ChanceToDrop(Fielder who)
    {
        var own = mSceneManager.IsTutorial ? 0
            : mSceneManager.Fixture.IsLocalBotMatch ? DropsInLocalBotMatch()
            : MathF.Max(Level.MissCatch - LessEachTime * mMissCatchTriggerCount, SparesLearner ? DropsForLearner : 0);
        return mSceneManager.AtWork.For(who, new FielderStrength { Drops = own }).Drops;
    }

    private const int BallsForEachWicket = 4, DropsForLearner = 75;

    /// <summary>
    /// Nobody who still learns to bat is all out before he has seen an over: while his side falls too fast, an easy opponent's hands are weak.
    /// </summary>
    private bool SparesLearner => mSceneManager is { Exchange: null, IsBatting: true, Fixture.BotDifficulty: <= 2 }
        && mSceneManager.Innings.ballCounter < mSceneManager.mScoreManager.totalWickets * BallsForEachWicket;

    /// <summary>
    /// Where a newcomer is not to be caught, nobody drops one ball after the other: who has hardly time for it takes it after it has bounced.
    /// </summary>
    private bool ComesTooLate(float secondsToSpare) =>
        secondsToSpare < 0.7f && mSceneManager is { IsTutorial: false, Fixture.IsLocalBotMatch: true } && DropsInLocalBotMatch() >= 90;

    /// <summary>Beginners are not caught out at once.</summary>
    private float DropsInLocalBotMatch()
    {
        if (!mSceneManager.IsBatting) return 0;
        if (mSceneManager.ComputersGoal.mIsChosseHardBowlingBotForSecondOver) return MathF.Max(Level.MissCatch - LessEachTime * mMissCatchTriggerCount, 0);
        var most = mSceneManager.Fixture.mCurrentMatchType == MatchType.eLocalBotMatchIndoor ? 90 : 100;
        return mSceneManager.Fixture.GetCurrentMatchCount >= 4 ? MathF.Max(most - LessEachTime * mMissCatchTriggerCount, 0) : most;
    }

    /// <summary>Whether this would be a catch, and if not, why.</summary>
    private bool CheckForCatchPosibility(Fielder who, AnimIdForBowlerAndFielder attempt, bool isGrounded)
    {
        var score = mSceneManager.mScoreManager;
        var ignites = !isGrounded && attempt.IsCatch() && who.Strength.Drops >= 100;
        Chase.mIsMissField |= ignites;
        Chase.mCurrentCatchResult =
            isGrounded ? CatchResult.eFailBecauseOfBallGround
            : !attempt.IsCatch() ? CatchResult.eFailBecauseAnimNotSutableForCatch
            : ignites ? CatchResult.eFailBecauseOfIgniteAbility
            : Chase.mIsMissField ? CatchResult.eFailBecauseOfMissField
            : Chase.mIsTrajectoryForOverThrow ? CatchResult.eCatchInOverthrow
            : mSceneManager.Lesson.IsOnlyAboutShot || mSceneManager.Ball.SpecialShot.IsAimed ? CatchResult.eNone
            : score.currentBallResult == BallResult.eNoBall ? CatchResult.eFailBecauseOfNoBall
            : mSceneManager.Ball.IsFreeHit ? CatchResult.eFailBecauseOfFreeHit
            : !mSceneManager.AtWork.MayGive(BallResult.eCatchOut) ? CatchResult.eFailBecauseOfReplayAbility
            : score.mIsHitOnMultipleWall ? CatchResult.eFailBecauseOfRebound
            : !mSceneManager.IsOutdoor && (!score.mIsCollisionAllowForDummyBall || mSceneManager.Foresight.HasMetObstacle)
            ? CatchResult.eSuccessReboundCatch
            : CatchResult.eSuccessDirectCatch;
        return Chase.mCurrentCatchResult is CatchResult.eSuccessDirectCatch or CatchResult.eSuccessReboundCatch;
    }

    private bool Draw(float percent, Lot what, int who = 0) => Luck(100, what, who) < percent;

    /// <summary>What is drawn for a ball in the field.</summary>
    private enum Lot { Attempt, Drop, Miss, DirectHit, Stray, WayOfStray, Reflex, Haste }

    /// <summary>
    /// Between two players neither device has a chance of its own: the same ball finds the same luck on both. So does whoever backs up a stray
    /// throw, of which nothing is written down.
    /// </summary>
    private int Luck(int below, Lot what, int who = 0) =>
        mSceneManager.Exchange == null && !Chase.mIsTrajectoryForOverThrow ? Chance.Int(below) : LuckOfBall(below, what, who);

    /// <summary>The same whenever it is asked: it stays with the ball, also when that is shown once more.</summary>
    private int LuckOfBall(int below, Lot what, int who = 0)
    {
        var delivery = mSceneManager.Delivery.myBowlingData;
        if (mSceneManager.Exchange == null && delivery.luck == 0) delivery.luck = Chance.Int(1, 1000000);
        return Chance.Once(unchecked((delivery.luck * 31 + who) * 31 + (int)what + (Chase.mIsTrajectoryForOverThrow ? 17 : 0)), below);
    }

    private (int, int, int, int, int) grantedBefore;

    private void NoteChances() => grantedBefore =
        (mMissFieldTriggerCount, mMissCatchTriggerCount, mDirectHitInFieldTriggerCount, mDirectHitNearBoundaryTriggerCount, mWideThrowTriggerCount);

    /// <summary>The ball has never been. At another device it may have come less far: what it had brought there of luck must be the same again.</summary>
    public void TakeBackChances() => (mMissFieldTriggerCount, mMissCatchTriggerCount, mDirectHitInFieldTriggerCount,
        mDirectHitNearBoundaryTriggerCount, mWideThrowTriggerCount) = grantedBefore;

    private void ForgetChances() =>
        mMissFieldTriggerCount = mMissCatchTriggerCount = mDirectHitInFieldTriggerCount = mDirectHitNearBoundaryTriggerCount = mWideThrowTriggerCount = 0;
}
