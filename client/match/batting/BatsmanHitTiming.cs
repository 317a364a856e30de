using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>When he has hit, from too early to too late.</summary>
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

/// <summary>How a stroke is told to the players.</summary>
public static class StrokeWords
{
    public static string Word(this BatsmanHitTiming timing) => timing switch
    {
        BatsmanHitTiming.eEarlyTiming => "EARLY", BatsmanHitTiming.eLateTiming => "LATE", BatsmanHitTiming.ePerfectTiming => "PERFECT",
        BatsmanHitTiming.eGoodBeginningTiming or BatsmanHitTiming.eGoodEndTiming => "GOOD", _ => "AVERAGE",
    };

    /// <summary>From green for a perfect shot to red for a miss.</summary>
    public static Vector4 Colour(this BatsmanOutput output)
    {
        var colour = Theme.Current[output switch
        {
            BatsmanOutput.ePerfectShot or BatsmanOutput.ePerfectShotWithLowPower => Role.Leaf, BatsmanOutput.eGoodShot => Role.Sun,
            BatsmanOutput.eAverageShot => Role.Mango, _ => Role.Cherry,
        }].Light;
        return new Vector4(colour.Red, colour.Green, colour.Blue, 255) / 255;
    }
}
