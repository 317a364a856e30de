/*
 * Grades a shot by its outcome and its timing, and turns those grades into the contact tests, the
 * word and the colour shown for them.
 */
using System.Numerics;
using Quorvale.Engine;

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

/// <summary>
/// Runs from too early to too late around the perfect moment; Word folds both sides together, so
/// either good window reads GOOD.
/// </summary>
public enum BatsmanHitTiming
{
    eEarlyTiming,
    eAverageBeginningTiming,
    eGoodBeginningTiming,
    ePerfectTiming,
    eGoodEndTiming,
    eAverageEndTiming,
    eLateTiming,
}

public static class BatsmanOutputs
{
    public static bool IsEdge(this BatsmanOutput output) => output is BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge;

    /// <summary>
    /// Compares numbers, so the order of the enum matters: eInsideEdge (5) is a hit, eOutOfScope
    /// (6) is not, and a new kind of miss must come after 5.
    /// </summary>
    public static bool IsHit(this BatsmanOutput output) => output <= BatsmanOutput.eInsideEdge;

    /// <summary>As players read it.</summary>
    public static string Word(this BatsmanHitTiming timing) => timing switch
    {
        BatsmanHitTiming.eEarlyTiming => "EARLY", BatsmanHitTiming.eLateTiming => "LATE", BatsmanHitTiming.ePerfectTiming => "PERFECT",
        BatsmanHitTiming.eGoodBeginningTiming or BatsmanHitTiming.eGoodEndTiming => "GOOD", _ => "AVERAGE",
    };

    /// <summary>From green for a perfect shot to red for a miss.</summary>
    public static Vector4 Colour(this BatsmanOutput output)
    {
        // Edges fall to the default with the misses: they are hits, yet come out in Cherry.
        var colour = Theme.Current[output switch
        {
            BatsmanOutput.ePerfectShot or BatsmanOutput.ePerfectShotWithLowPower => Role.Leaf, BatsmanOutput.eGoodShot => Role.Sun,
            BatsmanOutput.eAverageShot => Role.Mango, _ => Role.Cherry,
        }].Light;
        // Vector4 holds floats, so nothing is lost in the division, and alpha 255 becomes 1.
        return new Vector4(colour.Red, colour.Green, colour.Blue, 255) / 255;
    }
}
