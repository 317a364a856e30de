namespace Quorvale;

/// <summary>What came of a shot. Up to <see cref="eInsideEdge"/> bat and ball met.</summary>
public enum BatsmanOutput
{
    ePerfectShot = 0,
    ePerfectShotWithLowPower = 1,
    eGoodShot = 2,
    eAverageShot = 3,
    eOutsideEdge = 4,
    eInsideEdge = 5,
    eOutOfScope = 6,
    eBatsmanTooFar = 7,
    eEarlyMiss = 8,
    eLateMiss = 9,
    eIncorrectBatsmanPos = 10,
    eNoShotPlayed = 11,
}

public static class BatsmanOutputs
{
    public static bool IsEdge(this BatsmanOutput output) => output is BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge;

    public static bool IsHit(this BatsmanOutput output) => output <= BatsmanOutput.eInsideEdge;
}
