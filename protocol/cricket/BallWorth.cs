namespace Quorvale;

/// <summary>What counts how much in a ball, and what it comes to. Both devices and the backend count by it.</summary>
public readonly record struct BallWorth()
{
    public int Four { get; init; } = 4;
    public int Six { get; init; } = 6;

    /// <summary>One that the batters run.</summary>
    public int Run { get; init; } = 1;

    /// <summary>Runs on top.</summary>
    public int Bonus { get; init; }

    /// <summary>Everything counts so many times.</summary>
    public int Times { get; init; } = 1;

    /// <summary>It brings more runs than others: one wants a moment to count them.</summary>
    public bool IsSpecial { get => field || Bonus != 0; init; }

    /// <summary>All that the ball brings.</summary>
    /// <param name="behind">What a no-ball came to.</param>
    /// <param name="isOffNoBall">Somebody was run out off a no-ball.</param>
    public int Total(BallResult result, BallResult behind, bool isOffNoBall, int ran, bool isOutdoor) =>
        Times * (Declared(result, behind, isOffNoBall) + Ran(result, behind, ran, isOutdoor) + (result.IsBowlerWicket() ? 0 : Bonus));

    /// <summary>What it brings without what was run.</summary>
    public int Declared(BallResult result, BallResult behind, bool isOffNoBall) => result switch
    {
        BallResult.eNoBall => 1 + Of(behind),
        BallResult.eRunOut => isOffNoBall ? 1 : 0,
        _ => Of(result),
    };

    /// <summary>What the batters have run. Over the rope nobody needs to.</summary>
    public int Ran(BallResult result, BallResult behind, int count, bool isOutdoor) =>
        result.IsBowlerWicket() || isOutdoor && (result == BallResult.eNoBall ? behind : result).IsBoundary() ? 0 : count * Run;

    private int Of(BallResult result) => result switch
    {
        BallResult.eRun1 or BallResult.eWideBall => 1,
        BallResult.eRun2 => 2,
        BallResult.eRun3 => 3,
        BallResult.eFour => Four,
        BallResult.eSix => Six,
        BallResult.eMinus1 => -1,
        BallResult.eMinus2 => -2,
        _ => 0,
    };
}
