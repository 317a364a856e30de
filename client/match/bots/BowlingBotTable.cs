using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/bowling-bot.json: how the computer bowls. Lists of three hold for easy, medium and hard.</summary>
/// <param name="Lengths">Where the ball lands, from the yorker to the bouncer.</param>
/// <param name="Lines">Where it comes past the batter, from the middle stump to far outside off.</param>
/// <param name="SpinCycles">For each group five choices, which follow each other.</param>
/// <param name="SpeedCycles">The same; the fourth holds for beginners.</param>
/// <param name="Scouts">What each has heard of the player counts so much, as a share of how such a ball usually does against him.</param>
/// <param name="Surprises">How often something else comes after two balls of a kind, in percent.</param>
/// <param name="OwnField">How often it places its men for the ball, in percent.</param>
/// <param name="DeepField">How often its men go out to the rope when balls are lifted, in percent.</param>
/// <param name="LearnsField">How often its captain sends a man to where he was hit, in percent.</param>
/// <param name="Fields">For each length.</param>
public sealed record BowlingBotTable(float[] Lengths, float[] Lines, BowlingLengthVariation[][] Groups, int[][] Weights,
    int[][][] SpinCycles, int[][][] SpeedCycles,
    Vector2[] Spin, Vector2[] Speed, int[] NoBall, int[] Variation, float[] Scouts, int[] Surprises, int[] OwnField, int[] DeepField,
    int[] LearnsField, FieldForLength[] Fields) : ICheckedTable
{
    public string? Fault => Lengths.Length != 5 || Lines.Length != 4 ? "There are five Lengths and four Lines."
        : Fields.Length != 5 || Fields.Any(static plan => plan.Usual.Length != 3 || plan.Outdoor.Length != 2 || plan.Indoor.Length != 2)
        ? "Fields needs five plans, each with three Usual, two Outdoor and two Indoor."
        : Groups.Length != 6 || Groups.Any(static group => group.Length < 2) ? "Each of the six Groups needs two deliveries or more."
        : SpinCycles.Length != 3 || SpeedCycles.Length != 4 || SpinCycles.Concat(SpeedCycles)
        .Any(static cycle => cycle.Length != 6 || cycle.Any(static row => row.Length != 5))
            ? "Cycles need six rows of five." : null;
}

/// <summary>Where men stand for a length.</summary>
/// <param name="Usual">One of the usual fields, by difficulty.</param>
/// <param name="Outdoor">Points of the ground for a ball at the stumps, and for one outside off.</param>
/// <param name="Indoor">The same between walls.</param>
public sealed record FieldForLength(int[] Usual, int[][] Outdoor, int[][] Indoor);
