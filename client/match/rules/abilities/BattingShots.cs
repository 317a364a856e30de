using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Abilities of batters that change the stroke and the ball that leaves the bat.

/// <summary>Forty points more power than any arm has.</summary>
public sealed class AbilityPowerShot : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { AddedPower = own.AddedPower + 40 };
    public override BotPlan ForComputer(BotPlan own) => own.ForBoundary();
}

/// <summary>The ball goes through walls and nets, and through those of an arena.</summary>
public sealed class AbilitySonicBoom : Ability
{
    private bool isThrough;

    public override HitBall ForHitBall(HitBall own) => own with { BreaksWalls = true };

    protected override void OnUpdate()
    {
        if (isThrough || Match.IsOutdoor || Match.mCurrentGamePlayState < GamePlayState.eBallInField) return;
        var (arena, at) = (Tables.Get<ArenaTable>("arena"), Match.BallPosition);
        if (MathF.Abs(at.X) < arena.HalfWidth && at.Z > arena.Back && at.Z < arena.Front) return;
        isThrough = true;
        Particles.Burst("Power", at, 3);
        Particles.Burst("Splinters", at, 4);
        Match.TellAbilityWorks(Match.Striker.GetMyCharacterId);
        var isSide = MathF.Abs(at.X) >= arena.HalfWidth;
        var inside = new Vector3(Math.Clamp(at.X, -arena.HalfWidth, arena.HalfWidth), at.Y, Math.Clamp(at.Z, arena.Back, arena.Front));
        // As little before the wall as the eye forgives. It stays for a while: the ball is over before one has looked.
        var hole = new SceneObject("Hole", Match.Object)
        {
            Position = inside - (isSide ? Vector3.UnitX * MathF.Sign(at.X) : Vector3.UnitZ * MathF.Sign(at.Z)) * 0.45f,
            LocalEuler = new Vector3(0, isSide ? 90 : 0, 0),
        };
        hole.Add<HoleInWall>(spell => spell.Match = Match);
        Match.After(4, hole.Destroy);
    }
}

/// <summary>Whoever catches the ball drops it at once.</summary>
public sealed class AbilityIgnite : Ability
{
    public override FielderStrength ForFielder(FielderStrength own, Fielder who) => own with { Drops = 100 };
    public override BotPlan ForComputer(BotPlan own) => own.ForMoreThanNothing();

    /// <summary>A fielder burns his fingers.</summary>
    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eFielderFieldBall && Match.Chase.mCurrentCatchResult == CatchResult.eFailBecauseOfIgniteAbility)
            Particles.Burst("Fire", Match.BallPosition, 3);
    }
}

/// <summary>The ball goes exactly where he aims.</summary>
public sealed class AbilityScatter : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { Stray = 1 };
    public override BallView ForView(BallView own) => own with { AimLength = 80, AimIsSure = true };
}

/// <summary>The circle in which a shot has all of its power covers the whole scope.</summary>
public sealed class AbilityRoar : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { FullCircle = 1 };
    public override BotPlan ForComputer(BotPlan own) => own.ForBoundary() with { Force = 100 };
}

/// <summary>He sees which way the ball will go: arrows run from where it seems to come to where it will.</summary>
public sealed class AbilityDecoy : Ability
{
    public override BallView ForView(BallView own) => own with { Arrow = true };
}
