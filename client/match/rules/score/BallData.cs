namespace Quorvale;

/// <summary>One ball as the match hands it to the book.</summary>
/// <param name="HasKeptAbility">He had called it for a wide, and it was still at work.</param>
/// <param name="IsOffNoBall">Somebody was run out or stumped off a no-ball.</param>
/// <param name="Out">Whose wicket it was, if not the striker's.</param>
/// <param name="ResultInCaseOfNoball">What a no-ball came to.</param>
public readonly record struct ScoredBall(int BallId, CharacterId Striker, CharacterId Bowler, BallResult Result, int Runs, int Ran, bool IsOutdoor,
    BatsmanOutput Output, MyBowlingData Delivery, float ShotForce, bool IsLofted = false, bool HasBattingAbility = false,
    bool HasBowlingAbility = false, bool HasDived = false, bool IsVariation = false, bool IsOffNoBall = false,
    bool IsMisfielded = false, float SecondsToBall = 0, CharacterId? Out = null, BallResult ResultInCaseOfNoball = BallResult.eNone,
    bool HasKeptAbility = false, CharacterId Fielder = CharacterId.None, CharacterId NonStriker = CharacterId.None);

/// <summary>One ball as a batter or a bowler remembers it.</summary>
public sealed class BallData
{
    public int ballId;
    public BallResult ballResult;
    public BallResult ballResultByDeclareRun;

    /// <summary>What a no-ball came to.</summary>
    public BallResult resultInCaseOfNoball;

    /// <summary>A no-ball over the rope is a deed of the batter all the same.</summary>
    public BallResult ResultBehindNoBall => ballResult == BallResult.eNoBall ? resultInCaseOfNoball : ballResult;

    public int runThroughRunningBwWickets;
    public int totalRunsInBall;
    public int power = -1;
    public int ballSpeed = -1;
    public int noBallReason = -1;

    /// <summary>Somebody was run out or stumped off a no-ball.</summary>
    public bool isOffNoBall;

    /// <summary>It had to be bowled again. Who has let his time run out may still have bowled a fair ball.</summary>
    public bool IsWrong => ballResult.IsExtra() || isOffNoBall;

    public BatsmanOutput scope;
    public float ballSpin = -1;

    /// <summary>1 bowled, 2 caught, 3 run out.</summary>
    public int wicket_lost = -1;

    // What a bowler remembers besides.
    public CharacterId batter, bowler;
    public BallLengthType ballLengthType;
    public BowlerSide side;
    public float secondsToBall = -1;
    public bool isLoftActivated, hasBowlingAbility, catchDrop;

    public int ballCounter;
}

public sealed class BattingStats(CharacterId id)
{
    public CharacterId characterId => id;
    public List<BallData> perBallData { get; } = [];
    public List<BallData> fours { get; } = [];
    public List<BallData> sixes { get; } = [];
    public int totalRuns, battingAbilityCount, totalLoftShotCount, diveCount, tauntCount;
    public bool gotOut, isStarPlayer;

    /// <summary>He was in the middle when a ball was bowled, and be it at the other end.</summary>
    public bool HasComeIn { get; set; }

    /// <summary>The ball that ended his innings, whose it was, and who had it then, where that is known.</summary>
    public (BallResult How, CharacterId Bowler, CharacterId Fielder) LastBall { get; set; }

    /// <summary>Balls over the rope that stand in neither list, because they were no-balls: the runs are the batter's, the boundary is not.</summary>
    public IEnumerable<BallData> BoundariesOffNoBalls =>
        perBallData.Where(static ball => ball.ballResult == BallResult.eNoBall && ball.resultInCaseOfNoball.IsBoundary());

    public int GetStrikeRate() => perBallData.Count == 0 ? 0 : (int)(totalRuns * 100f / perBallData.Count);
    public int GetHalfCentury() => totalRuns / 50;
}

public sealed class BowlingStats(CharacterId id)
{
    public CharacterId characterId => id;
    public List<BallData> perBallData { get; } = [];
    public List<BallData> wicketDeliveries { get; } = [];
    public int totalRunsGiven, ballsCount, numOfDots, numOfNoBalls, numOfWides, bowlingAbilityCount, tauntCount;
    public bool hasBowled, isStarPlayer;
    public string GetBestFigure() => wicketDeliveries.Count == 0 ? "0/0" : $"{totalRunsGiven}/{wicketDeliveries.Count}";
    public float GetEconomy() => ballsCount == 0 ? 0 : (float)totalRunsGiven / ballsCount * Judge.BallsOfOver;
    public float GetBowlingAverage() => wicketDeliveries.Count == 0 ? 0 : (float)totalRunsGiven / wicketDeliveries.Count;
}
