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
