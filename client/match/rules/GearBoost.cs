using Quorvale.Engine;

namespace Quorvale;

/// <summary>What one boost changes in play.</summary>
public sealed class GearBoost : Influence
{
    /// <summary>The batter sees the ball later by this much for each of the bowling classes.</summary>
    private static readonly float[] BowlingClassLateRedDotMultiplayer = [2, 1, 2, 2];

    public GearBoostInfo Info { get; set; } = null!;

    /// <summary>For a bowler of no class it is as much as it says.</summary>
    private static float ShareOf(BowlingClass bowler) =>
        (int)bowler is >= 0 and var at && at < BowlingClassLateRedDotMultiplayer.Length ? BowlingClassLateRedDotMultiplayer[at] : 1;

    private float X => Info.X_Val;
    private float Y => Info.Y_Val;

    public override BatterStrength ForBatter(BatterStrength own) => Info switch
    {
        { mAttributeBoostType: AttributeBoostType.ExtraPower } => own with { Power = own.Power * (1 + X / 100) },
        { mAttributeBoostType: AttributeBoostType.ExtraTiming } => own with { Perfect = own.Perfect + X },
        // Who can do more by himself keeps it, and nobody is lifted above what a bowler's ball takes from him.
        { mAttributeBoostType: AttributeBoostType.ExtraScopePower } => own with { Rim = MathF.Max(own.Rim, X), Middle = MathF.Max(own.Middle, Y) },
        { mAttributeBoostType: AttributeBoostType.LowScopePower } => own with { Rim = MathF.Min(own.Rim, X), Middle = MathF.Min(own.Middle, Y) },
        // So many percent of a whole scope; usually it has a little less.
        { mAttributeBoostType: AttributeBoostType.ScopeSize } => own with { ScopeSize = X / 100 / Tables.Get<BattingTable>("batting-controls").ScopeScale },
        { mFuntionalityBoostType: FuntionalityBoostType.PerfectTiming } => own with { Average = 0, Good = own.Good + own.Average },
        { mFuntionalityBoostType: FuntionalityBoostType.BadTiming } => own with { Perfect = 0 },
        _ => own,
    };

    public override BowlerStrength ForBowler(BowlerStrength own) => Info switch
    {
        { mAttributeBoostType: AttributeBoostType.ExtraSpeed } => own with
        {
            Fastest = own.Fastest * (1 - X / 100), FastestShown = own.FastestShown * (1 + X / 100),
        },
        { mAttributeBoostType: AttributeBoostType.ExtraSpin } => own with { Turn = own.Turn + X, OtherTurn = own.OtherTurn + X },
        { mAttributeBoostType: AttributeBoostType.LateRedDot } => own with
        {
            DotSeenFrom = own.DotSeenFrom - X * ShareOf(Match.CurrentBowler.GetMyBowllingClass),
        },
        { mAttributeBoostType: AttributeBoostType.ExtraSkid } => own with { Skid = own.Skid * (1 + X / 100) },
        { mFuntionalityBoostType: FuntionalityBoostType.NoVariation } => own with { Variations = false },
        _ => own,
    };

    public override FielderStrength ForFielder(FielderStrength own, Fielder who) => Info.mAttributeBoostType switch
    {
        AttributeBoostType.Misfielding => own with { Misses = own.Misses + X },
        AttributeBoostType.CatchDrop => own with { Drops = own.Drops + X },
        _ => own,
    };

    public override FieldChoice ForField(FieldChoice own) =>
        Info.mFuntionalityBoostType == FuntionalityBoostType.NoCustomField ? own with { OwnField = false } : own;
}
