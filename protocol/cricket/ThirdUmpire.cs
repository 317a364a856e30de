namespace Quorvale;

/// <summary>A ball as one device has seen it.</summary>
/// <param name="Behind">What a no-ball came to.</param>
/// <param name="IsOffNoBall">Somebody was run out off a no-ball.</param>
/// <param name="Ran">Runs between the wickets.</param>
/// <param name="Runs">All that it brings.</param>
public readonly record struct SeenBall(BallResult Result, BallResult Behind, bool IsOffNoBall, int Ran, int Runs);

public enum Difference
{
    None,

    /// <summary>A run just made or not, a foot just back or not, a ball just wide or not: that hangs on the moment in which one looks.</summary>
    Moment,

    Large,
}

/// <summary>
/// Between players the batting side tells what a ball was worth, and the bowling side what it has seen. This one looks whether the two
/// words fit together, and whether the ball can have brought so much at all. Where not, it is bowled again.
/// </summary>
public sealed class ThirdUmpire(bool isOutdoor)
{
    /// <summary>The most that a part of the field adds.</summary>
    private const int MostBonus = 3;

    private static readonly BallWorth[] WithAbility =
        [new() { Bonus = MostBonus, Times = 2 }, new() { Bonus = MostBonus, Four = 5, Six = 8 }, new() { Bonus = MostBonus, Run = 2 }];

    // What both have said before the ball was over.
    public bool IsHit { get; set; }

    /// <summary>As the bowling side has called it. Nothing where it has said both: then nobody can be held to it.</summary>
    public bool? IsNoBall { get; set; }

    public bool HasAbility { get; set; }

    /// <summary>How often the batters were sent off.</summary>
    public int Calls { get; set; }

    public void BeginBall(bool isBowledAgain) => (IsHit, IsNoBall, Calls, HasAbility) = (false, false, 0, HasAbility && isBowledAgain);

    /// <summary>The ball can have ended like this.</summary>
    public bool CanBe(SeenBall ball)
    {
        var (result, isNoBall) = (ball.Result, ball.Result == BallResult.eNoBall || ball.IsOffNoBall);
        if (isNoBall != (IsNoBall ?? isNoBall) || !IsHit && (IsOffBat(result) || IsOffBat(ball.Behind)) || ball.Ran < 0 || ball.Ran > Calls) return false;
        var most = new BallWorth { Bonus = MostBonus }.Total(result, ball.Behind, ball.IsOffNoBall, ball.Ran, isOutdoor);
        if (HasAbility) most = WithAbility.Max(worth => worth.Total(result, ball.Behind, ball.IsOffNoBall, ball.Ran, isOutdoor));
        return ball.Runs <= most;
    }

    /// <summary>What the batting side tells in its own favour, against what the bowling side has seen.</summary>
    public static Difference Compare(SeenBall told, SeenBall seen)
    {
        var (isSaved, isExtra) = (seen.Result.IsOut() && !told.Result.IsOut(), told.Result.IsExtra() && !seen.Result.IsExtra());
        if (!isSaved && !isExtra && (told.Runs <= seen.Runs || told.Result.IsOut())) return Difference.None;
        var isClose = isSaved ? seen.Result is BallResult.eRunOut or BallResult.eStumpedOut
            : isExtra ? told.Result == BallResult.eWideBall
            : told.Ran != seen.Ran && told.Runs <= seen.Runs + 2;
        return isClose ? Difference.Moment : Difference.Large;
    }

    private static bool IsOffBat(BallResult result) => result is BallResult.eCatchOut or BallResult.eFour or BallResult.eSix
        or BallResult.eRun1 or BallResult.eRun2 or BallResult.eRun3 or BallResult.eMinus1 or BallResult.eMinus2;
}
