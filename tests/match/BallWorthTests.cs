/*
 * Checks what BallWorth.Total makes of a ball on which several things count at once, such as a
 * boundary off a no-ball or a run out after a finished run. A row of Balls brings its own rates
 * and the expected sum, and the one test passes them on.
 */
namespace Quorvale.Tests;

/// <summary>What an unusual ball comes to.</summary>
public sealed class BallWorthTests
{
    private static readonly BallWorth Usual = new(), Double = new() { Times = 2 }, Charged = new() { Four = 5, Six = 8 },
        Miles = new() { Run = 2 }, Zone = new() { Bonus = 3 };

    /// <summary>
    /// The charged four comes to 5 + 1 = 6 outdoors, and to 5 + 1 + 1 = 7 between walls, where the
    /// run is added; the doubled six comes to (6 + 1) * 2 = 14.
    /// </summary>
    public static TheoryData<string, BallWorth, BallResult, BallResult, bool, int, bool, int> Balls => new()
    {
        { "a four off a no-ball, charged; what was run does not count", Charged, BallResult.eNoBall, BallResult.eFour, false, 1, true, 6 },
        { "the same between walls, where it does", Charged, BallResult.eNoBall, BallResult.eFour, false, 1, false, 7 },
        { "run out off a no-ball after a run", Usual, BallResult.eRunOut, BallResult.eNone, true, 1, true, 2 },
        { "run out with the second run", Usual, BallResult.eRunOut, BallResult.eNone, false, 1, true, 1 },
        { "stumped off a no-ball", Usual, BallResult.eStumpedOut, BallResult.eNone, true, 0, true, 0 },
        { "a wide, and two are run", Usual, BallResult.eWideBall, BallResult.eNone, false, 2, true, 3 },
        { "a six off the wall after a run, doubled", Double, BallResult.eSix, BallResult.eNone, false, 1, false, 14 },
        { "three are run, and each counts twice", Miles, BallResult.eNone, BallResult.eNone, false, 3, true, 6 },
        { "a wall that takes two, off a no-ball", Usual, BallResult.eNoBall, BallResult.eMinus2, false, 0, false, -1 },
        { "caught through a bonus zone", Zone, BallResult.eCatchOut, BallResult.eNone, false, 1, true, 0 },
        { "run out through a bonus zone", Zone, BallResult.eRunOut, BallResult.eNone, false, 1, true, 4 },
    };

    /// <summary>
    /// The name is compared together with the runs, so that a failure tells which ball it was.
    /// </summary>
    [Theory]
    [MemberData(nameof(Balls))]
    public void Unusual_balls_count_as_they_should(string what, BallWorth worth, BallResult result, BallResult behind,
        bool isOffNoBall, int ran, bool isOutdoor, int runs) =>
        Assert.Equal((what, runs), (what, worth.Total(result, behind, isOffNoBall, ran, isOutdoor)));
}
