using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// Abilities of bowlers that change the delivery, or what the batter can do about it.

/// <summary>Forty points faster than the meter says.</summary>
public sealed class AbilitySuperSonic : Ability
{
    public override void TriggerAbility() => Bowling?.SetAdditionalSpeedValue(40);
    public override void StartAbilityEffect() => Glow("Fire", Match.actualBall);
    public override void StopAbilityEffect() => RemoveOwned();
}

/// <summary>The ball turns as far the other way as it does his own.</summary>
public sealed class AbilityHydroSpin : Ability
{
    public override void TriggerAbility() => Match.BallMovement.SpinNonDominant = Match.BallMovement.SpinDominant;
}

/// <summary>Nobody runs in quicksand.</summary>
public sealed class AbilityRunLocked : Ability
{
    public override void TriggerAbility() => Batting?.SetRunBlockThroughAbilityStatus(true);
    public override void StartAbilityEffect() => Glow("Dust", Match.Striker.Object);
    public override void DeleteAbility() => Batting?.SetRunBlockThroughAbilityStatus(false);
}

/// <summary>The batter cannot lift the ball.</summary>
public sealed class AbilityLoftLock : Ability
{
    public override void TriggerAbility() => Batting?.EnableLockOnController(true);
}

/// <summary>The striker stands rooted to the spot.</summary>
public sealed class AbilityRoots : Ability
{
    public override void TriggerAbility() => Batting?.EnableLockOnController(true);

    public override void StartAbilityEffect()
    {
        Match.Striker.PlayDirectAnimation(AnimIdForBatsman.BatTappingGround);
        Glow("Grass", Match.Striker.Object);
    }

    public override void StopAbilityEffect() => RemoveOwned();
}

/// <summary>The batter never sees where the ball will land; the bowler sees his marker blink.</summary>
public sealed class AbilityPitchMarkerDisable : Ability
{
    public override void StartAbilityEffect()
    {
        if (Match.IsBatting) Match.BallMovement.WhiteDotVisibility = 10;
        else Match.IsPitchMarkerBlinking = true;
    }

    public override void StopAbilityEffect() => Match.IsPitchMarkerBlinking = false;
    public override void DeleteAbility() => StopAbilityEffect();
}

/// <summary>The batter's aim drowns in a haze.</summary>
public sealed class AbilityHaze : Ability
{
    public override void StartAbilityEffect() => Glow("Dust", Match.CurrentBowler.Object, 1.2f);
}

/// <summary>Once it has touched the ground, the ball hardly rolls.</summary>
public sealed class AbilityStatic : Ability
{
    private const float Held = 1.4f;

    private float before;

    public override void TriggerAbility() => before = Match.DummyBody.Drag;
    public override void StartAbilityEffect() => Glow("Sparks", Match.actualBall);

    /// <summary>1: the foreseen ball has touched the ground; 2: the real one.</summary>
    public override int GetIntDataValue(int aValueType)
    {
        if (aValueType == 1) Match.DummyBody.Drag = Held;
        else if (aValueType == 2) Match.ActualBody.Drag = Held;
        return 0;
    }

    public override void StopAbilityEffect()
    {
        Match.DummyBody.Drag = Match.ActualBody.Drag = before;
        RemoveOwned();
    }

    public override void DeleteAbility() => StopAbilityEffect();
}

/// <summary>The lines beyond which a ball is wide move outwards.</summary>
public sealed class AbilityWiden : Ability
{
    private const float Front = 1.719f, Back = -1.616f;

    private int Side => Match.StrikerIsLefty ? -1 : 1;

    /// <summary>A place for the computer's ball, just inside one of the lines.</summary>
    public override Vector3 GetVectorValue(int aValueType)
    {
        var x = Match.Chance.Int(2) == 1 ? Match.Chance.Float(Back + 0.6f, Back + 1.2f) : Match.Chance.Float(Front - 1.2f, Front - 0.6f);
        return new Vector3(x * Side, 0, 0);
    }

    /// <summary>The ball is beyond a line.</summary>
    public override bool GetBoolDataValue() => Match.BallPosition.X * Side is > Front or < Back;

    public override void StartAbilityEffect()
    {
        if (Owned.Count == 0) Owned.Add(new SceneObject("Wide lines", Match.Object).Add<Lines>(lines => lines.Side = Side).Object);
    }

    public override void StopAbilityEffect() => RemoveOwned();

    private sealed class Lines : FlatView
    {
        public int Side { get; set; }

        protected override void Draw(FlatBatch batch)
        {
            foreach (var x in new[] { Front * Side, Back * Side })
                batch.Quad(new Vector3(x - 0.03f, 0.025f, -11.6f), new Vector3(x + 0.03f, 0.025f, -11.6f),
                    new Vector3(x + 0.03f, 0.025f, -13.6f), new Vector3(x - 0.03f, 0.025f, -13.6f), SKColors.White, opacity: 0.95f);
        }
    }
}
