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

    /// <summary>Nobody expects so much turn to the weak side.</summary>
    public override BallView ForView(BallView own) => own with { Deceives = own.Deceives || Match.Delivery.TurnsToWeakSide };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Cast<TwoCurrents>();
        else if (state >= GamePlayState.eBallInField) RemoveOwned();
    }
}

/// <summary>Nobody runs in quicksand.</summary>
public sealed class AbilityRunLocked : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { CanRun = false };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Cast<QuickSand>();
    }
}

/// <summary>The batter cannot lift the ball.</summary>
public sealed class AbilityLoftLock : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { CanLift = false };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Cast<Ceiling>();
        else if (state >= GamePlayState.eBallInField) RemoveOwned();
    }
}

/// <summary>The striker stands rooted to the spot until he hits.</summary>
public sealed class AbilityRoots : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { CanStep = false };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state >= GamePlayState.eExecuteShot) RemoveOwned();
        if (state != GamePlayState.eBowlingControlSelection) return;
        Match.Striker.PlayDirectAnimation(AnimIdForBatsman.ReadyForShot);
        Cast<GrownRoots>();
    }
}

/// <summary>The batter never sees where the ball will land; the bowler sees his marker blink.</summary>
public sealed class AbilityPitchMarkerDisable : Ability
{
    /// <summary>Nor does he see the red ball before it is so near, and always a little later than usual.</summary>
    private const float DotSeenFrom = 10, Later = 1.5f;

    public override BallView ForView(BallView own) => own with { Marker = false, Deceives = true };
    public override BowlerStrength ForBowler(BowlerStrength own) => own with { DotSeenFrom = MathF.Min(own.DotSeenFrom - Later, DotSeenFrom) };

    /// <summary>Who bowls sees his mark, and needs no sand on it.</summary>
    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state >= GamePlayState.eBallInField) RemoveOwned();
        else if (state == GamePlayState.eBowlingControlSelection && Match.IsBatting) Cast<SunkenMarker>();
    }

    public override BotPlan ForComputer(BotPlan own) =>
        Match.Fixture.BotDifficulty is 1 or 2 && !Match.Ball.IsFreeHit ? own with { Outcome = AIBattingOutComes.eOut } : own;
}

/// <summary>The red ball that tells where the ball will arrive drowns in a haze.</summary>
public sealed class AbilityHaze : Ability
{
    public override BallView ForView(BallView own) => own with { Deceives = true, Dot = 0 };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Cast<LowMist>();
        else if (state >= GamePlayState.eBallInField) RemoveOwned();
    }
}

/// <summary>Once it has touched the ground, the ball hardly rolls.</summary>
public sealed class AbilityStatic : Ability
{
    public override HitBall ForHitBall(HitBall own) => own with { DragOnGround = 1.4f };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Cast<ChargedGrass>();
        else if (state >= GamePlayState.eFielderThrowBall) RemoveOwned();
    }
}

/// <summary>The lines beyond which a ball is wide move outwards.</summary>
public sealed class AbilityWiden : Ability
{
    private const float ExtraFrontWideLinePosX = 1.719f, ExtraBackWideLinePosX = -1.616f;

    private float line;

    private int Side => Match.StrikerIsLefty ? -1 : 1;

    public override bool MayGive(BallResult call) =>
        call != BallResult.eWideBall || Match.Trajectory.AtStumps.X * Side is > ExtraFrontWideLinePosX or < ExtraBackWideLinePosX;

    /// <summary>The computer bowls just inside one of the lines.</summary>
    public override BowlerStrength ForBowler(BowlerStrength own) => own with { Line = line * Side };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eTriggerBowlingAbility)
            line = ChanceOfBall.Int(2) == 1 ? ChanceOfBall.Float(ExtraBackWideLinePosX + 0.6f, ExtraBackWideLinePosX + 1.2f)
                : ChanceOfBall.Float(ExtraFrontWideLinePosX - 1.2f, ExtraFrontWideLinePosX - 0.6f);
        if (state >= GamePlayState.eBallInField) RemoveOwned();
        else if (state == GamePlayState.eBowlingControlSelection && Owned.Count == 0)
            Owned.Add(new SceneObject("Wide lines", Match.Object).Add<Lines>(lines => lines.Side = Side).Object);
    }

    private sealed class Lines : FlatView
    {
        public int Side { get; set; }

        protected override void Draw(FlatBatch batch)
        {
            const float Y = 0.025f, Near = -10.9f, Far = -Pitch.Stumps, Usual = 1.25f, Leg = 0.5f;
            var red = Theme.Current[Role.Cherry].Light;
            foreach (var (from, to) in (ReadOnlySpan<(float, float)>)[(Usual * Side, ExtraFrontWideLinePosX * Side),
                (-Leg * Side, ExtraBackWideLinePosX * Side)])
            {
                // What is fair now and was not before, and the arrow that pushes the line out.
                batch.Quad(new Vector3(from, Y, Near), new Vector3(to, Y, Near), new Vector3(to, Y, Far), new Vector3(from, Y, Far), red, opacity: 0.45f);
                batch.Quad(new Vector3(to - 0.06f, Y, Near), new Vector3(to + 0.06f, Y, Near), new Vector3(to + 0.06f, Y, Far),
                    new Vector3(to - 0.06f, Y, Far), SKColors.White);
                var (outwards, beat) = (MathF.Sign(to - from), 0.12f * MathF.Sin((float)Time.Now * 6));
                for (var z = Near - 0.5f; z > Far; z -= 0.9f)
                {
                    var tip = new Vector3(to + outwards * (0.5f + beat), Y, z);
                    batch.Quad(tip, tip + new Vector3(-outwards * 0.3f, 0, 0.3f), tip - Vector3.UnitX * (outwards * 0.12f),
                        tip + new Vector3(-outwards * 0.3f, 0, -0.3f), SKColors.White, opacity: 0.95f);
                }
            }
        }
    }
}
