using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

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

/// <summary>He sees which way the ball will go: an arrow runs from where it seems to come to where it will.</summary>
public sealed class AbilityDecoy : Ability
{
    public override BallView ForView(BallView own) => own with { Arrow = true };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state != GamePlayState.eBowlerRunnerUp || Match.IsBowling) return;
        Owned.Add(new SceneObject("Decoy's arrow", Match.Object).Add<Arrow>(arrow => arrow.Match = Match).Object);
    }

    private sealed class Arrow : FlatView
    {
        private static readonly SKColor Dim = new(0, 253, 250);

        public PhysicsSceneManager Match { get; set; } = null!;

        protected override void Draw(FlatBatch batch)
        {
            // It comes with the red ball, and goes with the stroke.
            if (!Match.Delivery.myBowlingDataUpdated || Match.BallPosition.Z > Match.Delivery.myBowlingData.whiteDotAppearenceTime || Match.mCurrentGamePlayState > GamePlayState.eBowlerThrowBall) return;
            var (from, to) = (Match.Trajectory.GetPredictedBallHitPosWithoutTurn(), Match.Trajectory.GetPredictedBallHitPos());
            var aside = MathF.Abs(to.X - from.X) > MathF.Abs(to.Y - from.Y);
            var way = aside ? new Vector3(MathF.Sign(to.X - from.X), 0, 0) : new Vector3(0, to.Y < from.Y ? -1 : 1, 0);
            var across = aside ? Vector3.UnitY : Vector3.UnitX;
            var lit = (int)(Time.Now / 0.2) % 3;
            for (var i = 0; i < 3; i++)
            {
                var tip = to + way * (0.22f + i * 0.13f);
                batch.Quad(tip - way * 0.13f - across * 0.1f, tip - way * 0.07f, tip, tip - way * 0.13f + across * 0.1f, i == lit ? SKColors.White : Dim, opacity: 0.9f);
            }
        }
    }
}
