using Quorvale.Engine;

namespace Quorvale;

/// <summary>All that is true of this ball, from the reset before it to its score. The next ball is a new one.</summary>
public sealed class Ball : MatchPart
{
    /// <param name="before">Of the last ball one thing is remembered: how it was bowled.</param>
    public Ball(PhysicsSceneManager match, Ball? before = null) : base(match)
    {
        (LastDelivery, ChargeBefore) = (before?.Delivery.myBowlingData, match.Innings.variationBallCounter);
        (Delivery, Trajectory, Flight) = (new Delivery(this), new Trajectory(this), new Flight(this));
        (Shot, ShotRecord, ShotSearch, StrokeTiming, ShotForce) =
            (new Shot(this), new ShotRecord(this), new ShotSearch(this), new StrokeTiming(this), new ShotForce(this));
        (Carry, Foresight, Chase, Throw) = (new Carry(this), new Foresight(this), new Chase(this), new Throw(this));
        (Runs, WallRuns, Footwork, Keeping, SpecialShot) = (new Runs(this), new WallRuns(this), new Footwork(this), new Keeping(this), new SpecialShot(this));
    }

    public PhysicsSceneManager Of => Match;
    protected override Ball BallInPlay => this;

    public new Delivery Delivery { get; }
    public new Trajectory Trajectory { get; }
    public new Flight Flight { get; }
    public new Shot Shot { get; }
    public new ShotRecord ShotRecord { get; }
    public new ShotSearch ShotSearch { get; }
    public new StrokeTiming StrokeTiming { get; }
    public new ShotForce ShotForce { get; }
    public new Carry Carry { get; }
    public new Foresight Foresight { get; private set; }
    public new Chase Chase { get; private set; }
    public new Throw Throw { get; private set; }
    public new Runs Runs { get; }
    public WallRuns WallRuns { get; }
    public new Footwork Footwork { get; }
    public new Keeping Keeping { get; }
    public SpecialShot SpecialShot { get; }

    /// <summary>Some bowlers do the same again.</summary>
    public MyBowlingData? LastDelivery { get; }

    /// <summary>What fair balls had earned for a special one when it began.</summary>
    public int ChargeBefore { get; }

    public BallMoments Moments { get; } = new();

    // Whose ability is at work in this ball, and whether the batter has called for his.
    public bool isBattingAbilityTriggered { get; set; }
    public bool isBowlingAbilityTriggered { get; set; }
    public bool isBattingAblilityClicked { get; set; }
    public bool IsBattingAbilityShown { get; set; }
    public bool IsBowlingAbilityShown { get; set; }

    /// <summary>The last ball was wide: what the striker has called for it is still at work.</summary>
    public bool HasKeptAbility { get; set; }

    /// <summary>The crowd has roared for this ball; it won't do so twice.</summary>
    public bool mCrowdBoundarySoundTrigger { get; set; }

    /// <summary>The computer's batter misses this ball, however it comes: the coach wants it so.</summary>
    public bool IsMissedForLesson { get; set; }

    public bool mIsFinishOneBallLoopCalled { get; set; }
    public bool mIsConsiderAsDeadBall { get; set; }

    /// <summary>Seconds that the ball has been in the field: the clock of the batters' runs.</summary>
    public float mCurrentBallInFieldTime { get; set; }

    public bool mUpdateBallInFieldTimer { get; set; }
    public bool BeganAsFreeHit { get; set; }
    public bool mIsBallOutOfBoundary { get; set; }
    public bool mMayBeWideBall { get; set; }

    /// <summary>Those that went with it; nothing as long as it is being played.</summary>
    public (bool Batting, bool Bowling)? SpentAbilities { get; set; }

    /// <summary>Which side a wide went past: 1 that of positive x, 2 the other.</summary>
    public int wideBallStatus { get; set; }

    public bool mIsBolded { get; set; }

    /// <summary>It was where they stand, whether or not one knew already that he had missed it.</summary>
    public bool HasMetStumps { get; set; }

    /// <summary>How the stumps behind the striker lie or stand.</summary>
    public AnimIdForStump StrikerStumps { get; set; } = AnimIdForStump.StumpEntryPoint;

    public ScoreBroadcastData mScoreBroadcastData { get; private set; } = new();

    /// <summary>How the shot was fielded; a throw that went astray is another story.</summary>
    public MyFieldingData FirstFielding { get; set; } = new() { finalFielderIndex = -1, fieldingAnimType = -1 };

    /// <summary>A run so close that the bowling side waits for the other one's word; hears whether somebody is out.</summary>
    public Action<bool>? OpenRunOut { get; set; }

    /// <summary>A fielder has carried it over the rope, as the bowling side sees it.</summary>
    public BallResult? CarriedOver { get; set; }

    public float secondsSinceRelease { get; set; }
    public bool wideBallCheckingDone { get; set; }

    /// <summary>A throw has gone astray: the ball flies a way of its own, and others run for it.</summary>
    public void ChaseAgain() => (Foresight, Chase, Throw) = (new Foresight(this), new Chase(this, Chase), new Throw(this));

    /// <summary>Whoever has taken the throw throws on.</summary>
    public void ThrowAgain() => Throw = new Throw(this);

    public bool IsFreeHit => Innings.prevBallResult == BallResult.eNoBall;

    public bool GetBallOutOfBoundaryStatus => mIsBallOutOfBoundary;

    public bool IsNoBallOrFreeHit => mScoreManager.currentBallResult == BallResult.eNoBall || IsFreeHit;

    /// <summary>It is said what this ball has brought.</summary>
    public bool IsScored { get; private set; }

    /// <param name="aScoreData">The score as the other device made it; none settles it here.</param>
    public void UpdateMyScore(ScoreBroadcastData? aScoreData)
    {
        IsScored = true;
        if (aScoreData != null)
        {
            WasPlayed(aScoreData);
            if (mScoreManager.currentBallResult == BallResult.eWideBall) DoAfterWide();
            mScoreManager.abilityRunMultiplier = aScoreData.mRunMultiplier;
            mScoreManager.resurveInCaseOfNoBall = (BallResult)aScoreData.mReserveInCaseOfNoball;
            mScoreManager.mBonusZoneScore = aScoreData.mBonusZoneScore;
            if (mScoreManager.CountedRuns(Runs.totalCountThroughRunning) is var here && here != aScoreData.Runs)
                Log.Warn($"The ball counts {aScoreData.Runs} for the batting side, and {here} here.");
            mScoreManager.ToldRuns = aScoreData.Runs;
            return;
        }
        mScoreBroadcastData = AsSeenHere();
        Runs.totalCountThroughRunning = mScoreBroadcastData.mCountThroughRunning;
        // A run that is completed from now on comes too late: the other device has its score.
        if (Exchange != null) mScoreManager.ToldRuns = mScoreBroadcastData.Runs;
    }

    /// <summary>So it has ended, whoever has seen it.</summary>
    public void WasPlayed(ScoreBroadcastData score)
    {
        mScoreBroadcastData = score;
        Runs.totalCountThroughRunning = score.mCountThroughRunning;
        (mScoreManager.currentBallResult, mScoreManager.mIsRunoutAtNoBall) = ((BallResult)(int)score.mCurrentBallResult, score.mIsRunoutAtNoBallStatus);
    }

    /// <summary>The ball as this device has seen it. The bowling side tells it too: a ball counts when both have seen the same.</summary>
    public ScoreBroadcastData AsSeenHere()
    {
        var result = mScoreManager.currentBallResult;
        // Only the batting side calls a wide, unless the ball was hit after all.
        if (IsBowling && mMayBeWideBall && result == BallResult.eNone && !((BatsmanOutput)ShotRecord.myBattingData.finalBatsmanOutput).IsHit())
            result = BallResult.eWideBall;
        var behind = mScoreManager.resurveInCaseOfNoBall;
        // Also whoever had caught it has caught it in vain.
        if (CarriedOver is { } carried && result == BallResult.eNoBall) behind = carried;
        else if (CarriedOver is { } over) result = over;
        if (Shot.IsImpossible) result = BallResult.eBoldOut;
        var isBoundary = result.IsBoundary() || behind.IsBoundary();
        var ran = result == BallResult.eCatchOut || (IsOutdoor && isBoundary) ? 0 : Runs.totalCountThroughRunning;
        return new ScoreBroadcastData
        {
            mCountThroughRunning = ran,
            mCurrentBallResult = (float)result,
            mRunMultiplier = mScoreManager.abilityRunMultiplier,
            mIsRunoutAtNoBallStatus = mScoreManager.mIsRunoutAtNoBall,
            mReserveInCaseOfNoball = (int)behind,
            mBonusZoneScore = mScoreManager.mBonusZoneScore,
            Runs = Math.Max(mScoreManager.Worth.Total(result, behind, mScoreManager.mIsRunoutAtNoBall, ran, IsOutdoor), -mScoreManager.totalScore),
            Striker = Striker.GetMyCharacterId,
        };
    }

    private void DoAfterWide()
    {
        mMayBeWideBall = true;
        Innings.UpdateMaxExtraRunInfo();
    }
}
