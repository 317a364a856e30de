using System.Numerics;

namespace Quorvale;

/// <summary>assets/data/batting-controls.json: sizes of the scope in canvas units, and what auto-aim may do.</summary>
/// <param name="OuterZone">Width within which the red ball counts as covered.</param>
/// <param name="InnerZone">Width outside of which only the edge of the bat meets it: the red ball lies on the ring.</param>
/// <param name="AutoAimMost">Power in percent that auto-aim gives at the best, and at the least.</param>
/// <param name="LevelLossLeast">Percent by which the full-power circle shrinks one level behind the bowler, and fourteen behind.</param>
public sealed record BattingTable(float ScopeScale, float ScopeScaleForLoft, float OuterZone, float InnerZone, float AutoAimMost, float AutoAimLeast,
    float LevelLossLeast, float LevelLossMost, Vector2 PowerAtRimAndMiddle)
{
    /// <summary>Whoever bats for the very first time does so with the same strength, whatever his legend can do.</summary>
    public (float Rim, float Middle) PowerInFirstMatch => (PowerAtRimAndMiddle.X, PowerAtRimAndMiddle.Y);

    /// <summary>Power in percent that auto-aim gives at the best, and when the ball turns a metre or more.</summary>
    public (float Most, float Least) AutoPower =>
        DataContainer.Instance.toursData.TunedBy is { AutoLockMaxPower: > 0 } tour
        ? (tour.AutoLockMaxPower, tour.AutoLockMinPower) : (AutoAimMost, AutoAimLeast);

    /// <summary>Share of the scope's full size. A lofted shot wants a steadier hand, but not of a power hitter.</summary>
    public float ScaleFor(BattingClass batter, bool isLofted) => isLofted && batter != BattingClass.ePowerHitter ? ScopeScaleForLoft : ScopeScale;

    /// <summary>Share of the scope in which a shot has all of its power: smaller against a bowler who is so many levels ahead.</summary>
    public float FullCircleBehind(int levels)
    {
        if (levels <= 0) return 0.2f;
        var (least, most) = DataContainer.Instance.toursData.TunedBy is { } tour
            ? (tour.BatsmanCenterCircleLevelDiffMin, tour.BatsmanCenterCircleLevelDiffMax) : (LevelLossLeast, LevelLossMost);
        return 0.2f * MathF.Max(0.1f, 1 - (least + (levels - 1) / 13f * (most - least)) / 100);
    }

    /// <summary>Power in percent of a hit that is so far off the ball: full in the middle, less towards the rim.</summary>
    /// <param name="radius">Of the scope, and of the circle in its middle.</param>
    public static float PowerAt(float distance, (float Rim, float Middle) radius,
        (float Rim, float Middle) power) => distance <= radius.Middle || radius.Rim <= radius.Middle ? 100
        : ExtraUtils.Remap(distance, radius.Rim, radius.Middle, power.Rim, power.Middle);
}
