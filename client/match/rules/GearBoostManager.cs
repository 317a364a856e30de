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
public sealed record GearBoostInfo(AttributeBoostType? mAttributeBoostType, FuntionalityBoostType? mFuntionalityBoostType, float X_Val, float Y_Val);

/// <summary>
/// Raises the boosts of both sides' gear at the moments of play that they change. Whoever owns such a moment listens; nothing happens
/// for a side whose gear has no such boost.
/// </summary>
public class GearBoostManager : Component
{
    private readonly Dictionary<AttributeBoostType, Action<GearBoostInfo>> attributes = [];
    private readonly Dictionary<FuntionalityBoostType, Action<GearBoostInfo>> functions = [];

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    public void AddGearAttributeBoostEvent(AttributeBoostType type, Action<GearBoostInfo> handler) =>
        attributes[type] = attributes.GetValueOrDefault(type) + handler;

    public void AddGearFunctionalityBoostEvent(FuntionalityBoostType type, Action<GearBoostInfo> handler) =>
        functions[type] = functions.GetValueOrDefault(type) + handler;

    public void TriggerGearAttributeBoostEvent(AttributeBoostType type, bool myTeam)
    {
        if (GetAttributeInfo(type, myTeam) is { } boost) attributes.GetValueOrDefault(type)?.Invoke(boost);
    }

    public void TriggerGearFunctionalityBoostEvent(FuntionalityBoostType type, bool myTeam)
    {
        if (GetFunctionalityInfo(type, myTeam) is { } boost) functions.GetValueOrDefault(type)?.Invoke(boost);
    }

    /// <summary>The boost of a side's bat or, without one, of its ball.</summary>
    public GearBoostInfo? GetAttributeInfo(AttributeBoostType type, bool myTeam) => Boosts(myTeam).FirstOrDefault(boost => boost.mAttributeBoostType == type);

    public GearBoostInfo? GetFunctionalityInfo(FuntionalityBoostType type, bool myTeam) =>
        Boosts(myTeam).FirstOrDefault(boost => boost.mFuntionalityBoostType == type);

    private IEnumerable<GearBoostInfo> Boosts(bool myTeam)
    {
        var team = myTeam ? mSceneManager.mMyTeamData : mSceneManager.mOpponentTeamData;
        return team.BattingGearBoostInfos.Concat(team.BowlingGearBoostInfos);
    }
}
