using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// Abilities of batters that change the stroke and the ball that leaves the bat.

/// <summary>The ball carries something with it through the field.</summary>
public abstract class AbilityOfHitBall(string trail) : Ability
{
    public override void StartAbilityEffect() => Glow(trail, Match.actualBall);
    public override void StopAbilityEffect() => RemoveOwned();
}

/// <summary>Forty percent more force than any arm has.</summary>
public sealed class AbilityPowerShot() : AbilityOfHitBall("Fire")
{
    public override void TriggerAbility() => Batting?.SetAdditionalForceAmount(40);
}

/// <summary>The ball goes through walls and nets.</summary>
public sealed class AbilitySonicBoom() : AbilityOfHitBall("Sparks")
{
    public override void SetVectorValue(int aValueType, Vector3 aVectorValue) => Particles.Burst("Hit", aVectorValue, 4);
}

/// <summary>Whoever catches the ball drops it at once.</summary>
public sealed class AbilityIgnite() : AbilityOfHitBall("Fire")
{
    private SceneObject? flame;

    public override void InitAbility() => flame = Glow("Fire", Match.Striker.Hand(right: !Match.StrikerIsLefty), -0.45f);

    /// <summary>A fielder burns his fingers.</summary>
    public override int GetIntDataValue(int aValueType)
    {
        Particles.Burst("Fire", Match.BallPosition, 3);
        return 0;
    }

    public override void StopAbilityEffect()
    {
        base.StopAbilityEffect();
        flame = null;
    }
}

/// <summary>The ball goes exactly where he aims.</summary>
public sealed class AbilityScatter() : AbilityOfHitBall("Sparks")
{
    /// <summary>Width of the shot's cone in degrees.</summary>
    public override Vector3 GetVectorValue(int aValueType) => new(1, 0, 0);
}

/// <summary>The circle in which every aim is good covers everything.</summary>
public sealed class AbilityRoar : Ability
{
    /// <summary>Percent of the circle, and of the force of the computer's hit.</summary>
    public override Vector3 GetVectorValue(int aValueType) => new(100, 0, 0);

    public override void StartAbilityEffect()
    {
        Batting?.StartAbilityEffect();
        Glow("Fire", Match.Striker.Object, 1.1f);
    }
}

/// <summary>He sees which way the ball will go: an arrow runs from where it seems to come to where it will.</summary>
public sealed class AbilityDecoy : Ability
{
    private Arrow? arrow;

    public override void StartAbilityEffect()
    {
        if (Batting is null || arrow is not null) return;
        arrow = new SceneObject("Decoy's arrow", Match.Object).Add<Arrow>(arrow => arrow.Match = Match);
        Owned.Add(arrow.Object);
    }

    private sealed class Arrow : FlatView
    {
        private static readonly SKColor Dim = new(0, 253, 250);

        public PhysicsSceneManager Match { get; set; } = null!;

        protected override void Draw(FlatBatch batch)
        {
            var (from, to) = (Match.GetPredictedBallHitPosWithoutTurn(), Match.GetPredictedBallHitPos());
            var aside = MathF.Abs(to.X - from.X) > MathF.Abs(to.Y - from.Y);
            var way = aside ? new Vector3(MathF.Sign(to.X - from.X), 0, 0) : new Vector3(0, to.Y < from.Y ? -1 : 1, 0);
            if (way == Vector3.Zero) return;
            var across = aside ? Vector3.UnitY : Vector3.UnitX;
            var lit = (int)(Time.Now / 0.2) % 3;
            for (var i = 0; i < 3; i++)
            {
                var tip = to + way * (0.12f + i * 0.1f);
                batch.Quad(tip - way * 0.08f - across * 0.07f, tip - way * 0.04f, tip, tip - way * 0.08f + across * 0.07f, i == lit ? SKColors.White : Dim, opacity: 0.9f);
            }
        }
    }
}
