using Api;
using Quorvale.Engine;

namespace Quorvale;

public enum AIBattingOutComes { eZero, eSingle, eDouble, eFour, eSix, eOut }

/// <summary>How the computer gets out.</summary>
public enum AIOutThrough { eStumpOut, eCatchOutWk, eCatchOut, eRunOut, eStumping }

/// <summary>
/// The computer as a batter. First it decides what it wants from a ball (<see cref="BotChoice"/>), then it finds the stroke for that: a gap in
/// the field, a force, and whether to lift the ball. At last it runs (<see cref="BotRunner"/>).
/// </summary>
public sealed class BattingAIController : Component
{
    /// <summary>Seconds by which it is wrong about every stroke when it does not look.</summary>
    private const float Blindly = 6;

    /// <summary>So much of its doubts is left to a side that can only hit.</summary>
    private const float Freely = 0.7f;

    private StrokeSense? sense;
    private bool mIsOffSidePrefrance;
    private float mFinalForcePercentageForAIBatsman, mFinalLoftValueForAIBatsman;

    private static BattingBotTable table => Tables.Get<BattingBotTable>("batting-bot");

    public PhysicsSceneManager mSceneManager { get; set; } = null!;
    public int TargetRunForAI { get; private set; }
    public AIBattingOutComes mAIBallResult { get; set; }
    public AIOutThrough mAIOutThroung { get; private set; }
    public bool LoftedShot { get; private set; }

    private Chance Chance => mSceneManager.Chance;
    private FirstVictory FirstVictory => field ??= new FirstVictory(mSceneManager);
    private BotChoice Choice => field ??= new BotChoice(this, mSceneManager);
    private BotRunner Runner => field ??= new BotRunner(this, mSceneManager);

    internal Nerves Nerves => field ??= new Nerves(mSceneManager);

    /// <summary>How good it is at this ball.</summary>
    internal int Level { get; private set; } = 1;

    /// <summary>What those who change the ball let it do.</summary>
    internal BotPlan Wish { get; private set; }

    /// <summary>Degrees over the ground, clockwise from straight down the pitch.</summary>
    public float mFinalAngleForAIBatsman { get; private set; }

    /// <summary>What the backend says of opponents; without one the table's own numbers.</summary>
    internal BattingAIData Config
    {
        get
        {
            var tours = DataContainer.Instance.battingBotDataHolder?.BotConfigTourWise;
            if (tours is not { Count: > 0 }) return table.WithoutBackend;
            var tour = tours[Math.Clamp(mSceneManager.Fixture.CurrentTourIndex, 0, tours.Count - 1)];
            return table.Complete(mSceneManager.IsOutdoor ? tour.Outdoor : tour.Indoor);
        }
    }

    private BattingAIForce Force => IsLocal ? Config.LocalForceData : Config.OnlineForceData;
    internal bool IsLocal => mSceneManager.Fixture.IsLocalBotMatch || mSceneManager.Fixture.mCurrentMatchType == MatchType.eThirdLocalBotMatchIndoor;

    public void InitBattingAIController(PhysicsSceneManager manager)
    {
        mSceneManager = manager;
        sense ??= new StrokeSense(manager);
    }

    public void SetTargetRunForAI(int aTargetRun) => TargetRunForAI = aTargetRun;

    /// <summary>Decides what the coming ball is to bring.</summary>
    public void UpdateAIBallResult(int aTotalValidDeliverdBall, int aCurrentScore, int aBotDifficultyLevel)
    {
        Level = FirstVictory.LevelOf(aBotDifficultyLevel);
        Nerves.Rest();
        mAIBallResult = Choice.Choose(aTotalValidDeliverdBall, aCurrentScore);
        FirstVictory.Await(aTotalValidDeliverdBall, aCurrentScore);
        KeepVictoryHis();
    }

    /// <summary>What would take a newcomer's first victory from him comes to less.</summary>
    private bool KeepVictoryHis()
    {
        if (FirstVictory.InsteadOf(mAIBallResult) is not { } less) return false;
        (mAIBallResult, Nerves.HaveFailed) = (less, true);
        return true;
    }

    /// <summary>Percent for an average and for a good window; the rest is perfect.</summary>
    public (float Average, float Good) GetShotTimingChance(int level) =>
        table.Timing[Math.Clamp(level, 0, table.Timing.Length - 1)] is var chance ? (chance.X, chance.Y) : default;

    public bool ShouldChangePower() => mAIBallResult is AIBattingOutComes.eZero or AIBattingOutComes.eSingle or AIBattingOutComes.eDouble;

    /// <summary>After the shot and after every completed run: does the computer run (again)?</summary>
    public void CheckForAIToTakeRun(int aRunningBwWicketCount) => Runner.Consider(aRunningBwWicketCount);

    // The stroke for what it wants.

    public float GetFinalForcePercentageForAIBatsman =>
        Wish.Force ?? (mSceneManager.IsTutorial ? 70 : mFinalForcePercentageForAIBatsman <= 30 ? 40 : mFinalForcePercentageForAIBatsman);

    public float GetFinalLoftValueForAIBatsman => CanLift ? mFinalLoftValueForAIBatsman : 0;
    private bool CanLift => mSceneManager.AtWork.Striker.CanLift;
    private bool IsLefty => mSceneManager.StrikerIsLefty;

    /// <summary>Chooses angle, force and loft for the delivery.</summary>
    public void UpdateDataForAIBatsman(MyBowlingData myBowlingData, out bool missTheBall)
    {
        missTheBall = false;
        if (!mSceneManager.IsTutorial) LookAtBall(myBowlingData);
        var mustLift = CheckAndUpdateAIBallResultInSpecificCase();
        mustLift &= !KeepVictoryHis();
        var isWild = SwingsAtAll;
        if (isWild) mAIBallResult = AIBattingOutComes.eFour;
        if (mAIBallResult is not (AIBattingOutComes.eZero or AIBattingOutComes.eOut))
        {
            PlayIntoField(mustLift, isWild);
            return;
        }
        var covered = FielderCoverAreaGenerater.UpdateFielderCoverAngleRangeList(mSceneManager.mFielderManager.FieldPlaces);
        var (gaps, force, loft) = (new List<CoverRange>(), 0f, mustLift);
        switch (mAIBallResult)
        {
            case AIBattingOutComes.eZero:
                // A newcomer's first good ball is not hit to the rope: it goes to a fielder.
                gaps = mSceneManager.IsTutorial ? covered : Gaps(covered, atBoundary: true);
                missTheBall = mSceneManager.Lesson.IsNextBallMissed || !Blocks(myBowlingData) || !mSceneManager.Trajectory.mIsBallWillHitOnWicket && IsBeaten;
                force = missTheBall ? 0 : Chance.Float(30, 40);
                loft = false;
                break;
            case AIBattingOutComes.eOut:
                mAIOutThroung = mSceneManager.Trajectory.mIsBallWillHitOnWicket ? AIOutThrough.eStumpOut
                    : IsBeaten ? AIOutThrough.eCatchOutWk
                    : Chance.Int(100) < 60 ? AIOutThrough.eCatchOut
                    : AIOutThrough.eRunOut;
                if (mAIOutThroung is AIOutThrough.eCatchOut or AIOutThrough.eRunOut) (gaps, loft) = (covered, true);
                break;
        }
        LoftedShot = loft && CanLift;
        if (Nicks)
        {
            // He pushes at it with a straight bat.
            (mFinalAngleForAIBatsman, mFinalForcePercentageForAIBatsman, mFinalLoftValueForAIBatsman) =
                (Angles.Wrap(Chance.Float(-12, 12)), Chance.Float(40, 70), 0);
            return;
        }
        if (gaps.Count == 0) return;
        Aim(gaps, ref force);
        (mFinalForcePercentageForAIBatsman, mFinalLoftValueForAIBatsman) = (force, loft ? 1 : 0);
    }

    /// <summary>Now that it sees the ball it may think better of what it wanted.</summary>
    private void LookAtBall(MyBowlingData ball)
    {
        var judged = mSceneManager.Innings.BatterEye.Judge(ball, mAIBallResult, Math.Clamp(Level, 0, 5));
        if (Nerves.HaveFailed) return;
        mAIBallResult = judged == AIBattingOutComes.eOut && Nerves.IsCollapsing && Chance.Float() > Nerves.CareInCollapse
            ? AIBattingOutComes.eZero : judged;
    }

    /// <summary>Who needs runs that badly swings at everything that he sees, whether it suits him or not.</summary>
    private bool SwingsAtAll => Choice.MustHit && !Nerves.HaveFailed && mAIBallResult == AIBattingOutComes.eZero && !mSceneManager.IsTutorial
        && !mSceneManager.Innings.BatterEye.IsDeceived;

    /// <summary>For runs it looks where the ball would go, and who would have it.</summary>
    /// <param name="isWild">It does not look where they stand.</param>
    private void PlayIntoField(bool mustLift, bool isWild)
    {
        // Who has nothing to lose plays freely.
        var blur = isWild ? Blindly : table.Blur[Math.Clamp(Level, 0, table.Blur.Length - 1)] * (Choice.MustHit ? Freely : 1);
        ChooseSide();
        var runs = mAIBallResult switch { AIBattingOutComes.eSingle => 1, AIBattingOutComes.eDouble => 2, AIBattingOutComes.eSix => 6, _ => 4 };
        // Whoever has lost too many wickets already keeps it on the ground, however much he is tempted.
        if (Nerves.IsCollapsing && runs == 6) runs = 4;
        var lifts = CanLift && (mustLift || runs == 6 || !Nerves.IsCollapsing && runs == 4 && Chance.Int(100) < Force.ChanceForOneBounceFour);
        var stroke = Find(lifts);
        // What the field does not give it does not ask for: four instead of six, and two where the ball would only be caught.
        if (runs == 6 && stroke.Spare < 0) (runs, stroke) = (4, Find(lifts));
        // Where nothing gets through along the ground, there may be room above it.
        if (runs == 4 && !mustLift && !Nerves.IsCollapsing && stroke.Spare < 0 && CanLift && Find(!stroke.IsLifted) is var other && other.Spare > stroke.Spare)
            stroke = other;
        if (runs == 4 && !mustLift && stroke.IsLifted && stroke.Spare < 0) (runs, stroke) = (2, Find(false));
        LoftedShot = stroke.IsLifted;
        // In a fog nobody sees where the field stands: now and then it finds a man instead of a gap, right in the middle.
        var isLost = !mSceneManager.AtWork.View.Map && Chance.Int(100) < table.LostInFog;
        var stray = isLost ? 0
            : mSceneManager.mBatsmanManager.GetStrikerTechniqueAngle * table.Strays[Math.Clamp(Level, 0, table.Strays.Length - 1)];
        mFinalAngleForAIBatsman = NotBehindKeeper(Angles.Wrap((isLost ? AngleOfNextMan(stroke.Angle) : stroke.Angle) + Chance.Float(-stray, stray)));
        (mFinalForcePercentageForAIBatsman, mFinalLoftValueForAIBatsman) = (stroke.Force, stroke.IsLifted ? 1 : 0);

        StrokeInMind Find(bool isLifted)
        {
            // Whoever runs like the wind has no need to hit it hard.
            var range = Wish.Runs == BotRuns.AtOnce ? Force.Single : runs switch
            {
                1 => Force.Single,
                2 => Force.Double,
                6 => Force.Six,
                _ => isLifted ? Force.FourLofted : Force.FourGrounded,
            };
            var (least, most) = Within(range);
            if (runs >= 4) (least, most) = (WithExtraPower(least), WithExtraPower(most));
            return sense!.Find(runs, (least, most), isLifted, GoesToPositiveX, blur);
        }
    }

    private float AngleOfNextMan(float angle) =>
        mSceneManager.mFielderManager.FieldPlaces.Select(FielderCoverAreaGenerater.GetAngleFromStrikerPos).MinBy(man => MathF.Abs(Angles.Between(angle, man)));

    /// <summary>What else holds in this ball. True when the ball must go up.</summary>
    private bool CheckAndUpdateAIBallResultInSpecificCase()
    {
        Wish = default;
        if (mSceneManager.IsTutorial)
        {
            mAIBallResult = AIBattingOutComes.eZero;
            return false;
        }
        if (Choice.WantsBoundaries && mAIBallResult is (AIBattingOutComes.eSingle or AIBattingOutComes.eDouble)) mAIBallResult = AIBattingOutComes.eZero;
        Wish = mSceneManager.AtWork.For(new BotPlan(mAIBallResult));
        mAIBallResult = Wish.Outcome;
        if (!Wish.IsSettled && mSceneManager.Ball.IsFreeHit)
        {
            if (Level is 1 or 2) mAIBallResult = mAIBallResult == AIBattingOutComes.eOut ? AIBattingOutComes.eOut : AIBattingOutComes.eSingle;
            else if (mAIBallResult == AIBattingOutComes.eZero) mAIBallResult = AIBattingOutComes.eFour;
            return true;
        }
        return Wish.IsLifted;
    }

    /// <summary>Beyond that a ball that he misses is only wide.</summary>
    private const float WithinReach = 0.7f;

    /// <summary>Turn, pace or a surprise was too much for him.</summary>
    private bool IsBeaten => !mSceneManager.IsTutorial && MathF.Abs(mSceneManager.Trajectory.GetPredictedBallHitPos().X) < WithinReach
        && mSceneManager.Innings.BatterEye.Beats();

    /// <summary>The ball finds the edge of his bat, and the keeper waits behind it.</summary>
    public bool Nicks => mAIBallResult == AIBattingOutComes.eOut && mAIOutThroung == AIOutThrough.eCatchOutWk;

    private bool Blocks(MyBowlingData ball) => MathF.Abs(ball.finalSwingValue) < table.SwingBeatLimit || MathF.Abs(ball.finalSpinValue) < table.SpinBeatLimit
        || mSceneManager.Trajectory.mIsBallWillHitOnWicket;

    private static List<CoverRange> Gaps(List<CoverRange> covered, bool atBoundary = false) =>
        FielderCoverAreaGenerater.GetGapAngleList(covered, distance => !atBoundary || distance == 30);

    private void Aim(List<CoverRange> gaps, ref float force)
    {
        ChooseSide();
        var gap = Widest(gaps);
        // Where nobody is in the way, the middle of it all lies behind the keeper: then it goes through the covers.
        mFinalAngleForAIBatsman = gap.To - gap.From <= 180 ? gap.Middle : GoesToPositiveX ? 50 : 310;
        if (mAIBallResult == AIBattingOutComes.eOut && mAIOutThroung == AIOutThrough.eCatchOut)
            force = gap.Distance switch { 10 => Force.Out.MinForce, 20 => Force.Out.MaxForce, 30 => Force.Out.MaxForceInCaseOfOut, _ => 0 };
    }

    /// <summary>What comes at his body or his legs he turns away behind them; for the rest he has room on his other side.</summary>
    private void ChooseSide()
    {
        var (ball, striker) = (mSceneManager.Trajectory.GetPredictedBallHitPos().X, mSceneManager.mBatsmanManager.GetStrikerBatsmanPos.X);
        mIsOffSidePrefrance = IsLefty ? ball >= striker - 0.6f : ball <= striker + 0.6f;
    }

    /// <summary>On the side that suits the ball, then straight, then wherever there is one.</summary>
    private CoverRange Widest(List<CoverRange> gaps)
    {
        int[] order = GoesToPositiveX ? [1, 2, 4, 3] : [3, 2, 4, 1];
        foreach (var side in order)
            if (gaps.Exists(gap => gap.GetAnglePickPriorityNo == side))
                return gaps.Where(gap => gap.GetAnglePickPriorityNo == side).MaxBy(static gap => gap.To - gap.From);
        return gaps[0];
    }

    /// <summary>The legs of a right-hander are at negative x, seen from the ball that comes to them.</summary>
    private bool GoesToPositiveX => mIsOffSidePrefrance == IsLefty;

    private static float NotBehindKeeper(float angle) => angle switch { >= 170 and < 180 => 169, >= 180 and <= 190 => 191, _ => angle };

    /// <summary>What it would hit with, and what this ball leaves it of that.</summary>
    private (float Least, float Most) Within(BattingAIForceRange range)
    {
        var limits = mSceneManager.AtWork.For(new BatterStrength { Rim = range.MinForce, Middle = 100 });
        var least = MathF.Max(range.MinForce, limits.Rim);
        return (MathF.Min(least, limits.Middle), MathF.Min(MathF.Max(range.MaxForce, least), limits.Middle));
    }

    private float WithExtraPower(float force) => force * mSceneManager.AtWork.Striker.Power + mSceneManager.AtWork.Striker.AddedPower;
}
