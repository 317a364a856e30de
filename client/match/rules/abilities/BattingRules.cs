using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Abilities of batters that change what a ball counts and how they can get out.

/// <summary>Neither caught nor bowled: the ball might as well be played again.</summary>
public sealed class AbilityRePlay : Ability;

/// <summary>He knows what comes. Nothing else changes.</summary>
public sealed class AbilityForesight : Ability;

/// <summary>Every hit in time is a perfect one: the timing windows ask for it.</summary>
public sealed class AbilityHundredPercent : Ability;

/// <summary>All runs of the ball count twice.</summary>
public sealed class AbilityDoubleScore : Ability
{
    public override void TriggerAbility() => Match.mScoreManager.abilityRunMultiplier = 2;
}

/// <summary>A four counts five, and a six eight.</summary>
public sealed class AbilitySupercharge : Ability
{
    public override void TriggerAbility() => Match.mScoreManager.addExtraRunForAbilityForBoundary = true;
    public override void StartAbilityEffect() => Glow("Sparks", Match.Striker.Hand(right: true));
}

/// <summary>Runs between the wickets count twice.</summary>
public sealed class AbilityBonus : Ability
{
    public override void TriggerAbility() => Match.mScoreManager.addExtraRunForAbilityForRunningBwWickets = true;
}

/// <summary>His stumps are gone for this ball: nobody can bowl him.</summary>
public sealed class AbilitySpectralStumps : Ability
{
    public override void StartAbilityEffect() => Match.ShowStumps(ThrowBallEnd.eWkEnd, false);
    public override void StopAbilityEffect() => Match.ShowStumps(ThrowBallEnd.eWkEnd, true);
    public override void DeleteAbility() => StopAbilityEffect();
}

/// <summary>The stumps at the bowler's end are gone: throws there hit nothing.</summary>
public sealed class AbilityConceal : Ability
{
    public override void StartAbilityEffect() => Match.ShowStumps(ThrowBallEnd.eBowlerEnd, false);
    public override void DeleteAbility() => Match.ShowStumps(ThrowBallEnd.eBowlerEnd, true);
}

/// <summary>Both batters run as nobody has run before.</summary>
public sealed class AbilitySprint : Ability
{
    private bool isRunning;

    /// <summary>Seconds for a metre.</summary>
    public override Vector3 GetVectorValue(int aValueType) => new(0.03f, 0, 0);

    /// <summary>They set off.</summary>
    public override int GetIntDataValue(int aValueType)
    {
        if (isRunning) return 0;
        isRunning = true;
        Glow("Sparks", Match.Striker.Object, 1);
        Glow("Sparks", Match.mBatsmanManager.mNonStrikerBatsman!.myCharacter.Object, 1);
        return 0;
    }
}
