using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a bat or a ball adds to a number of play.</summary>
public enum AttributeBoostType
{
    ExtraPower, ExtraTiming, ExtraScopePower, ExtraSpeed, ExtraSpin, LateRedDot, Misfielding, ExtraSkid, LowScopePower, ScopeSize, CatchDrop,
}

/// <summary>What a bat or a ball lets happen.</summary>
public enum FuntionalityBoostType
{
    PerfectTiming, NoCustomField, BonusScore, NoVariation, MoneyBat, PowerPlay, NoNoBall, FoggyField, ExtraFielder, MoneyBall, BadTiming,
}

/// <summary>One boost of a side's gear. Exactly one of the two types is set.</summary>
public sealed record GearBoostInfo(AttributeBoostType? mAttributeBoostType, FuntionalityBoostType? mFuntionalityBoostType, float X_Val, float Y_Val)
{
    /// <summary>As players know it, and what it does.</summary>
    public string Name { get; init; } = "";

    public string Does { get; init; } = "";

    /// <summary>What it is about, at a glance.</summary>
    public string Pin => (mAttributeBoostType, mFuntionalityBoostType) switch
    {
        (AttributeBoostType.ExtraPower, _) => "muscle",
        (AttributeBoostType.ExtraTiming, _) or (_, FuntionalityBoostType.PerfectTiming or FuntionalityBoostType.BadTiming) => "clock",
        (AttributeBoostType.ExtraScopePower or AttributeBoostType.LowScopePower or AttributeBoostType.ScopeSize, _) => "sight",
        (AttributeBoostType.ExtraSpeed, _) => "speed", (AttributeBoostType.ExtraSpin, _) => "spin", (AttributeBoostType.ExtraSkid, _) => "slider",
        (AttributeBoostType.LateRedDot, _) => "eye",
        (AttributeBoostType.Misfielding, _) => "hand", (AttributeBoostType.CatchDrop, _) => "gloves",
        (_, FuntionalityBoostType.BonusScore) => "bonus", (_, FuntionalityBoostType.PowerPlay) => "powerplay",
        (_, FuntionalityBoostType.NoNoBall) => "noball", (_, FuntionalityBoostType.FoggyField) => "fog",
        (_, FuntionalityBoostType.NoCustomField) => "map", _ => "star",
    };

    /// <summary>It brings a booster along, which is told as one.</summary>
    public bool IsBooster => mFuntionalityBoostType is FuntionalityBoostType.PowerPlay or FuntionalityBoostType.BonusScore
        or FuntionalityBoostType.FoggyField or FuntionalityBoostType.NoNoBall;

    /// <summary>It helps a side that bats; the others help one that bowls.</summary>
    public bool IsForBatters => mAttributeBoostType is AttributeBoostType.ExtraPower or AttributeBoostType.ExtraTiming or AttributeBoostType.ExtraScopePower
            or AttributeBoostType.Misfielding or AttributeBoostType.CatchDrop
        || mFuntionalityBoostType is FuntionalityBoostType.PerfectTiming or FuntionalityBoostType.NoCustomField or FuntionalityBoostType.BonusScore
            or FuntionalityBoostType.NoVariation or FuntionalityBoostType.MoneyBat or FuntionalityBoostType.PowerPlay;
}

/// <summary>The boosts of both sides' gear in this innings: of each side those of what it does now, whichever item carries them.</summary>
public sealed class GearBoostManager : Component
{
    private GearBoost[] boosts = [];

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    /// <summary>The batters' before the bowler's, who has the last word.</summary>
    public IReadOnlyList<Influence> InForce => boosts;

    /// <summary>What the other side's gear does to the player in this innings.</summary>
    public IEnumerable<GearBoostInfo> OfRival => boosts.Select(static boost => boost.Info)
        .Where(boost => boost.IsForBatters == mSceneManager.IsBowling && boost is { Name.Length: > 0, IsBooster: false });

    public void BeginInnings()
    {
        foreach (var boost in boosts) boost.Object.Destroy();
        boosts = [.. Of(mSceneManager.Innings.BattingTeam, batting: true), .. Of(mSceneManager.Innings.FieldingTeam, batting: false)];
    }

    /// <summary>Of each type a side has one: the bat's comes before the ball's.</summary>
    private IEnumerable<GearBoost> Of(TeamDataHolder team, bool batting) => team.BattingGearBoostInfos.Concat(team.BowlingGearBoostInfos)
        .Where(boost => boost.IsForBatters == batting)
        .DistinctBy(static boost => (boost.mAttributeBoostType, boost.mFuntionalityBoostType))
        .Select(boost => new SceneObject("Boost", Object).Add<GearBoost>(made => (made.Match, made.Info) = (mSceneManager, boost)));
}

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
