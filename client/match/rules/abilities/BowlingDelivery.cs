using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// Abilities of bowlers that change the delivery, or what the batter can do about it.

/// <summary>Forty points faster than the meter says.</summary>
public sealed class AbilitySuperSonic : Ability
{
    public override BowlerStrength ForBowler(BowlerStrength own) => own with { AddedSpeed = own.AddedSpeed + 40 };
}

/// <summary>The ball turns as far the other way as it does his own.</summary>
public sealed class AbilityHydroSpin : Ability
{
    public override BowlerStrength ForBowler(BowlerStrength own) => own with { OtherTurn = own.Turn, NoBalls = false };
}

/// <summary>Nobody runs in quicksand.</summary>
public sealed class AbilityRunLocked : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { CanRun = false };
}

/// <summary>The batter cannot lift the ball.</summary>
public sealed class AbilityLoftLock : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { CanLift = false };
}

/// <summary>The striker stands rooted to the spot until he hits.</summary>
public sealed class AbilityRoots : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { CanStep = false };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Match.Striker.PlayDirectAnimation(AnimIdForBatsman.ReadyForShot);
    }
}

/// <summary>The batter never sees where the ball will land; the bowler sees his marker blink.</summary>
public sealed class AbilityPitchMarkerDisable : Ability
{
    /// <summary>Nor does he see the red ball before it is so near, and always a little later than usual.</summary>
    private const float DotSeenFrom = 10, Later = 1.5f;

    public override BallView ForView(BallView own) => own with { Marker = false };
    public override BowlerStrength ForBowler(BowlerStrength own) => own with { DotSeenFrom = MathF.Min(own.DotSeenFrom - Later, DotSeenFrom) };

    public override BotPlan ForComputer(BotPlan own) =>
        Match.Fixture.BotDifficulty is 1 or 2 && !Match.Ball.IsFreeHit ? own with { Outcome = AIBattingOutComes.eOut } : own;
}

/// <summary>The red ball that tells where the ball will arrive drowns in a haze.</summary>
public sealed class AbilityHaze : Ability
{
    /// <summary>It hangs over the pitch, from one end to the other.</summary>
    private const float From = -9, To = 9, Gap = 3, Height = 0.5f;

    public override BallView ForView(BallView own) => own with { Deceives = true, Dot = 0 };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state >= GamePlayState.eBallInField) RemoveOwned();
        else if (state == GamePlayState.eBowlingControlSelection && Owned.Count == 0)
            for (var z = From; z <= To; z += Gap)
            {
                var bank = new SceneObject("Haze", Match.Object) { Position = new Vector3(0, Height, z) };
                bank.Add<Particles>(static mist => mist.Style = "Mist");
                Owned.Add(bank);
            }
    }
}

/// <summary>Once it has touched the ground, the ball hardly rolls.</summary>
public sealed class AbilityStatic : Ability
{
    public override HitBall ForHitBall(HitBall own) => own with { DragOnGround = 3 };
}

/// <summary>The lines beyond which a ball is wide move outwards.</summary>
public sealed class AbilityWiden : Ability
{
    private const float Front = 1.719f, Back = -1.616f;

    private int Side => Match.StrikerIsLefty ? -1 : 1;

    public override bool MayGive(BallResult call) => call != BallResult.eWideBall || Match.BallPosition.X * Side is > Front or < Back;

    /// <summary>The computer bowls just inside one of the lines.</summary>
    public override BowlerStrength ForBowler(BowlerStrength own) => own with { Line = line * Side };

    private float line;

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eTriggerBowlingAbility)
            line = ChanceOfBall.Int(2) == 1 ? ChanceOfBall.Float(Back + 0.6f, Back + 1.2f) : ChanceOfBall.Float(Front - 1.2f, Front - 0.6f);
        if (state >= GamePlayState.eBallInField) RemoveOwned();
        else if (state == GamePlayState.eBowlingControlSelection && Owned.Count == 0) Owned.Add(new SceneObject("Wide lines", Match.Object).Add<Lines>(lines => lines.Side = Side).Object);
    }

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
