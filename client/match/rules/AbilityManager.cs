using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The abilities that the two sides have put into this ball: one of the striker, one of the bowler.</summary>
public sealed class AbilityManager : Component
{
    private static readonly Dictionary<AbilityType, Func<SceneObject, Ability>> Known = new()
    {
        [AbilityType.eRePlay] = static on => on.Add<AbilityRePlay>(),
        [AbilityType.ePowerShot] = static on => on.Add<AbilityPowerShot>(),
        [AbilityType.eDoubleScore] = static on => on.Add<AbilityDoubleScore>(),
        [AbilityType.eSuperSonic] = static on => on.Add<AbilitySuperSonic>(),
        [AbilityType.eWalls] = static on => on.Add<AbilityWalls>(),
        [AbilityType.eTripleThreat] = static on => on.Add<AbilityTripleThreat>(),
        [AbilityType.eRunLocked] = static on => on.Add<AbilityRunLocked>(),
        [AbilityType.eSpectralStumps] = static on => on.Add<AbilitySpectralStumps>(),
        [AbilityType.eFreezingFielders] = static on => on.Add<AbilityFreezingFielders>(),
        [AbilityType.eFielderNear] = static on => on.Add<AbilityFielderNear>(),
        [AbilityType.ePitchMarkerDisable] = static on => on.Add<AbilityPitchMarkerDisable>(),
        [AbilityType.eLoftLock] = static on => on.Add<AbilityLoftLock>(),
        [AbilityType.eDelusion] = static on => on.Add<AbilityDelusion>(),
        [AbilityType.eWiden] = static on => on.Add<AbilityWiden>(),
        [AbilityType.eDecoy] = static on => on.Add<AbilityDecoy>(),
        [AbilityType.eSonicBoom] = static on => on.Add<AbilitySonicBoom>(),
        [AbilityType.eHydroSpin] = static on => on.Add<AbilityHydroSpin>(),
        [AbilityType.eNoYorker] = static on => on.Add<AbilityNoYorker>(),
        [AbilityType.eSprint] = static on => on.Add<AbilitySprint>(),
        [AbilityType.eNets] = static on => on.Add<AbilityNets>(),
        [AbilityType.eIgnite] = static on => on.Add<AbilityIgnite>(),
        [AbilityType.eScatter] = static on => on.Add<AbilityScatter>(),
        [AbilityType.eSplit] = static on => on.Add<AbilitySplit>(),
        [AbilityType.eForesight] = static on => on.Add<AbilityForesight>(),
        [AbilityType.eConceal] = static on => on.Add<AbilityConceal>(),
        [AbilityType.eStatic] = static on => on.Add<AbilityStatic>(),
        [AbilityType.eRoar] = static on => on.Add<AbilityRoar>(),
        [AbilityType.eSpirit] = static on => on.Add<AbilitySpirit>(),
        [AbilityType.eSupercharge] = static on => on.Add<AbilitySupercharge>(),
        [AbilityType.eHundredPercent] = static on => on.Add<AbilityHundredPercent>(),
        [AbilityType.eBillboards] = static on => on.Add<AbilityBillboards>(),
        [AbilityType.eBonus] = static on => on.Add<AbilityBonus>(),
        [AbilityType.eRoots] = static on => on.Add<AbilityRoots>(),
        [AbilityType.eTriplicate] = static on => on.Add<AbilityTriplicate>(),
        [AbilityType.eHaze] = static on => on.Add<AbilityHaze>(),
        [AbilityType.eGumraah] = static on => on.Add<AbilityGumraah>(),
    };

    private readonly SceneObject?[] auras = new SceneObject?[2];
    private Ability? mBattingAbility, mBowlingAbility;
    private AbilityType battingType, bowlingType;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    public AbilityType GetCurrentBattingAbilityType() => battingType;
    public AbilityType GetCurrentBowlingAbilityType() => bowlingType;

    /// <summary>Somebody uses an ability in this ball.</summary>
    public bool IsAbilityWasTriggered() => battingType != AbilityType.eNone || bowlingType != AbilityType.eNone;

    public bool HasAbility(AbilityType type) => Known.ContainsKey(type);

    /// <summary>The legend uses his ability in this ball.</summary>
    public void TriggerAbility(Character aCharacter, bool aIsBattingAbility)
    {
        var type = aCharacter.GetMyAbilityType;
        if (!HasAbility(type)) return;
        DeleteAbilitySpecific(aIsBattingAbility);
        Trigger(type, aIsBattingAbility);
        ShowAbilityVfx(aCharacter, aIsBattingAbility);
    }

    private void Trigger(AbilityType type, bool batting)
    {
        var ability = Known[type](new SceneObject(type.ToString(), Object));
        ability.mAbilityManager = this;
        if (batting) (mBattingAbility, battingType) = (ability, type);
        else (mBowlingAbility, bowlingType) = (ability, type);
        ability.TriggerAbility();
    }

    public void InitAbility(bool aIsBattingAbility) => Of(aIsBattingAbility)?.InitAbility();
    public void StartAbilityEffect(bool aIsBattingAbility) => Of(aIsBattingAbility)?.StartAbilityEffect();
    public void StopAbilityEffect(bool aIsBattingAbility) => Of(aIsBattingAbility)?.StopAbilityEffect();

    /// <summary>After a wide the striker's ability is as new for the ball that is bowled again.</summary>
    public void ReActivateAbilityForNextBall()
    {
        if (mBattingAbility is not { } spent) return;
        spent.DeleteAbility();
        spent.Object.Destroy();
        Trigger(battingType, batting: true);
    }

    public void DeleteAbility()
    {
        DeleteAbilitySpecific(true);
        DeleteAbilitySpecific(false);
    }

    public void DeleteAbilitySpecific(bool aIsBattingAbility)
    {
        var ability = aIsBattingAbility ? mBattingAbility : mBowlingAbility;
        if (ability is null) return;
        ability.DeleteAbility();
        ability.Object.Destroy();
        auras[aIsBattingAbility ? 0 : 1].OrNull()?.Destroy();
        if (aIsBattingAbility) (mBattingAbility, battingType) = (null, AbilityType.eNone);
        else (mBowlingAbility, bowlingType) = (null, AbilityType.eNone);
    }

    public int GetIntDataValue(bool aIsBattingAbility, int type) => Of(aIsBattingAbility)?.GetIntDataValue(type) ?? 0;
    public bool GetBoolDataValue(bool aIsBattingAbility) => Of(aIsBattingAbility)?.GetBoolDataValue() ?? false;
    public Vector3 GetVectorValue(bool aIsBattingAbility, int type) => Of(aIsBattingAbility)?.GetVectorValue(type) ?? default;
    public void SetVectorValue(bool aIsBattingAbility, int type, Vector3 value) => Of(aIsBattingAbility)?.SetVectorValue(type, value);

    /// <summary>Sparks rise around a legend as long as his ability is in force.</summary>
    private void ShowAbilityVfx(Character legend, bool batting)
    {
        var aura = new SceneObject("Aura", legend.Object);
        aura.Add<Particles>(static particles => particles.Style = "Aura");
        auras[batting ? 0 : 1] = aura;
    }

    /// <summary>Where the striker has none, the bowler's answers.</summary>
    private Ability? Of(bool batting) => batting ? mBattingAbility ?? mBowlingAbility : mBowlingAbility;
}
