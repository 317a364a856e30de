using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The abilities that the two sides have put into this ball.</summary>
public class AbilityManager : Component
{
    public AbilityType GetCurrentBattingAbilityType() => AbilityType.eNone;
    public AbilityType GetCurrentBowlingAbilityType() => AbilityType.eNone;

    /// <summary>Somebody uses an ability in this ball.</summary>
    public bool IsAbilityWasTriggered() =>
        GetCurrentBattingAbilityType() != AbilityType.eNone || GetCurrentBowlingAbilityType() != AbilityType.eNone;

    /// <summary>Whether the ability exists in this version of the game.</summary>
    public bool HasAbility(AbilityType type) => false;

    /// <summary>The legend uses his ability in this ball.</summary>
    public void TriggerAbility(Character aCharacter, bool aIsBattingAbility) { }

    public void InitAbility(bool aIsBattingAbility) { }
    public void StartAbilityEffect(bool aIsBattingAbility) { }
    public void StopAbilityEffect(bool aIsBattingAbility) { }
    public void ReActivateAbilityForNextBall() { }
    public void DeleteAbility() { }
    public void DeleteAbilitySpecific(bool aIsBattingAbility) { }
    public int GetIntDataValue(bool aIsBattingAbility, int type) => 0;
    public bool GetBoolDataValue(bool aIsBattingAbility) => false;
    public Vector3 GetVectorValue(bool aIsBattingAbility, int type) => default;
    public void SetVectorValue(bool aIsBattingAbility, int type, Vector3 value) { }
}
