using Quorvale.Engine;

namespace Quorvale;

/// <summary>How well the side fields in an innings: dropped and missed balls, throws that hit the stumps, and throws that fly past them.</summary>
public sealed class FieldingLuck(PhysicsSceneManager match) : FieldPart(match)
{
    /// <summary>What luck has granted once comes less easily again, in percent.</summary>
    private const int LessEachTime = 15;

    private const int BallsForEachWicket = 4, DropsForLearner = 75;

    /// <summary>So often luck has had its way.</summary>
    private record struct Granted(int Misses, int Drops, int HitsInField, int HitsNearRope, int Strays);

    private Granted granted, before;

    public void BeginBall() => before = granted;

    /// <summary>The ball has never been. At another device it may have come less far: what it had brought there of luck must be the same again.</summary>
    public void TakeBackChances() => granted = before;

    public void UpdateDirectHitStatusBasedOnProbebility()
    {
        // A throw that goes astray hits nothing.
        if (Chase.mIsDirectHitStatusUpdated || Chase.fielderIndex < 0 || Chase.mWideThrowId >= 0) return;
        var isFar = IsOutdoor && FromCentre(Chase.fielderBallIntersectPoint) > Fixture.GetCurrentStadiumSizeUnit / 2;
        var isLocal = Fixture.IsLocalBotMatch;
        var chance = isFar ? isLocal ? (IsBatting ? 0 : 50) : Level.DirectHitNearBoundary - LessEachTime * granted.HitsNearRope
            : isLocal ? (IsBatting ? 0 : 70)
            : Level.DirectHitInField - LessEachTime * granted.HitsInField;
        if (!Happens(chance, Lot.DirectHit)) return;
        if (isFar) granted.HitsNearRope++;
        else granted.HitsInField++;
        Chase.mIsDirectHit = Chase.mIsDirectHitStatusUpdated = true;
    }

    public void UpdateWideThrowChanceBasedOnProbebility()
    {
        if (IsTutorial || Chase.mIsTrajectoryForOverThrow || Chase.fielderIndex < 0 || Chase.mIsCatchPossible || Chase.mIsDirectHit) return;
        if (!Happens(Level.WideThrow - LessEachTime * granted.Strays, Lot.Stray)) return;
        var from = FromCentre(Chase.fielderBallIntersectPoint);
        var possible = Enumerable.Range(0, Table.WideThrows.Length).Where(i => Table.WideThrows[i].From < from).ToArray();
        if (possible.Length == 0) return;
        Chase.mWideThrowId = possible[Draw(possible.Length, Lot.WayOfStray)];
        granted.Strays++;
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
            return (DrawOfBall(2 * most + 1, Lot.Haste) - most) / 1000f;
        }
    }

    /// <summary>Which of the things that he could do he does.</summary>
    public int PickAttempt(int possible, int who) => Draw(possible, Lot.Attempt, who);

    /// <param name="haste">From 0, when he has time for it, to 1, when nobody could hold it.</param>
    public void UpdateMissFieldStatusBasedOnProbebility(Fielder who, AnimIdForBowlerAndFielder attempt, bool isCatch, float haste = 0)
    {
        Chase.mIsMissField = attempt.IsSecondAttempt();
        if (Chase.mIsMissField || attempt == AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_DiveThrow_Attempt) return;
        var chance = Chase.mIsTrajectoryForOverThrow ? 0 : isCatch ? float.Lerp(ChanceToDrop(who), 100, haste) : ChanceToMiss(who);
        Chase.mIsMissField = Happens(chance, isCatch ? Lot.Drop : Lot.Miss, mTotalFielders.IndexOf(who));
        if (!Chase.mIsMissField)
        {
            Chase.mIsMissField = Field.useCustomMissField;
            return;
        }
        // What nobody could have held is no bad luck.
        if (isCatch && who.Strength.Drops >= 100) return;
        if (isCatch) granted.Drops++;
        else granted.Misses++;
    }

    /// <summary>Up at the stumps a keeper has no time to see an edge. How often his gloves are there all the same is a matter of training.</summary>
    public bool IsQuickEnough(float seconds)
    {
        const float seen = 0.5f, blind = 0.15f, percentForEachDrop = 2;
        var haste = Math.Clamp((seen - seconds) / (seen - blind), 0, 1);
        return !Happens(Level.MissCatch * percentForEachDrop * haste, Lot.Reflex);
    }

    private float ChanceToMiss(Fielder who)
    {
        var own = IsTutorial ? 0
            : Fixture.IsLocalBotMatch ? (IsBatting ? 50 : 0)
            : MathF.Max(Level.MissField - LessEachTime * granted.Misses, 0);
        return AtWork.For(who, new FielderStrength { Misses = own }).Misses;
    }

    private float ChanceToDrop(Fielder who)
    {
        var own = IsTutorial ? 0
            : Fixture.IsLocalBotMatch ? DropsInLocalBotMatch()
            : MathF.Max(Level.MissCatch - LessEachTime * granted.Drops, SparesLearner ? DropsForLearner : 0);
        return AtWork.For(who, new FielderStrength { Drops = own }).Drops;
    }

    /// <summary>
    /// Nobody who still learns to bat is all out before he has seen an over: while his side falls too fast, an easy opponent's hands are weak.
    /// </summary>
    private bool SparesLearner => Match is { Exchange: null, IsBatting: true, Fixture.BotDifficulty: <= 2 }
        && Innings.ballCounter < mScoreManager.totalWickets * BallsForEachWicket;

    /// <summary>Beginners are not caught out at once.</summary>
    private float DropsInLocalBotMatch()
    {
        if (!IsBatting) return 0;
        if (ComputersGoal.mIsChosseHardBowlingBotForSecondOver) return MathF.Max(Level.MissCatch - LessEachTime * granted.Drops, 0);
        var most = Fixture.mCurrentMatchType == MatchType.eLocalBotMatchIndoor ? 90 : 100;
        return Fixture.GetCurrentMatchCount >= 4 ? MathF.Max(most - LessEachTime * granted.Drops, 0) : most;
    }

    private bool Happens(float percent, Lot what, int who = 0) => Draw(100, what, who) < percent;

    /// <summary>What is drawn for a ball in the field.</summary>
    private enum Lot { Attempt, Drop, Miss, DirectHit, Stray, WayOfStray, Reflex, Haste }

    /// <summary>
    /// Between two players neither device has a chance of its own: the same ball finds the same luck on both. So does whoever backs up a stray
    /// throw, of which nothing is written down.
    /// </summary>
    private int Draw(int below, Lot what, int who = 0) =>
        Exchange == null && !Chase.mIsTrajectoryForOverThrow ? Chance.Int(below) : DrawOfBall(below, what, who);

    /// <summary>The same whenever it is asked: it stays with the ball, also when that is shown once more.</summary>
    private int DrawOfBall(int below, Lot what, int who = 0)
    {
        var delivery = Delivery.myBowlingData;
        if (Exchange == null && delivery.luck == 0) delivery.luck = Chance.Int(1, 1000000);
        return Chance.Once(unchecked((delivery.luck * 31 + who) * 31 + (int)what + (Chase.mIsTrajectoryForOverThrow ? 17 : 0)), below);
    }
}
