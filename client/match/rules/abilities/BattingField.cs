using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// Abilities of batters that get in the way of bowler and field.

/// <summary>The field stands frozen for five seconds.</summary>
public sealed class AbilityFreezingFielders : Ability
{
    private const float mFielderFreezTime = 5;

    public override FielderStrength ForFielder(FielderStrength own, Fielder who) => own with { FrozenFor = mFielderFreezTime };
    public override BotPlan ForComputer(BotPlan own) => own.ForMoreThanNothing() with { Runs = BotRuns.WhileSafe };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Cast<IceBlocks>();
    }

    protected override void OnUpdate()
    {
        if (Match.Ball.mCurrentBallInFieldTime <= mFielderFreezTime && !Match.Chase.mGiveUpAnimPlayed || Owned.Count == 0) return;
        // The ice bursts: its time is over, or the ball is over the rope and nobody needs to stand still any more.
        foreach (var fielder in Match.mFielderManager.mTotalFielders) Particles.Burst("Thaw", fielder.Position + Vector3.UnitY);
        EndEffects();
        RemoveOwned();
    }
}

/// <summary>Everybody has to come close, whatever field was chosen.</summary>
public sealed class AbilityFielderNear : Ability
{
    private FieldPreset[]? near;

    public override FieldChoice ForField(FieldChoice own) => new(near ??= [FieldChoice.Known.Near], OwnField: false);
    public override BotPlan ForComputer(BotPlan own) => own.ForMoreThanNothing();

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection)
            Match.mGamePlayUIController.mMinimapController.FieldKeys.SetNewFieldPreset(Match.mFielderManager.Placement.currentSelectedPreset,
                aForceResetField: true, aBroadCastFieldPreset: false);
    }
}

/// <summary>The bowler has to keep to a box on the pitch, far from the batter's toes.</summary>
public sealed class AbilityNoYorker : Ability
{
    /// <summary>Half the width, and the depths between which the ball may land.</summary>
    private static readonly Vector3 blockZonePos = new(0.5f, -7.7f, -10);

    public override BowlerStrength ForBowler(BowlerStrength own) => own with { Reach = blockZonePos };
    public override BallView ForView(BallView own) => own with { Lengths = false };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state >= GamePlayState.eBallInField) RemoveOwned();
        else if (state == GamePlayState.eBowlingControlSelection && Owned.Count == 0)
        {
            Owned.Add(new SceneObject("No yorker", Match.Object).Add<Zone>().Object);
            // The mark lay where nobody may bowl now.
            if (Match.IsBowling) Match.Marker.PlaceMarker(Match.Trajectory.P3.X, Match.Trajectory.P3.Z);
        }
    }

    private sealed class Zone : FlatView
    {
        protected override void Draw(FlatBatch batch)
        {
            // The whole mark fits in, not only its middle.
            const float Y = 0.025f, Rim = 0.45f, Tall = 0.42f, Wide = 0.13f;
            var (x, near, far) = (blockZonePos.X + Rim, blockZonePos.Y + Rim, blockZonePos.Z - Rim);
            batch.Quad(new Vector3(-x, Y, near), new Vector3(x, Y, near), new Vector3(x, Y, far), new Vector3(-x, Y, far),
                new SKColor(0xFF19A974), opacity: 0.6f);
            foreach (var foot in (ReadOnlySpan<Vector3>)[new(-x, Y, far), new(x, Y, far), new(-x, Y, near), new(x, Y, near)])
            {
                var (aside, tip) = (Vector3.UnitX * Wide, foot + Vector3.UnitY * Tall);
                batch.Quad(foot - aside, foot + aside, tip + aside * 0.2f, tip - aside * 0.2f, new SKColor(0xFFFF7A1A));
                batch.Quad(foot - aside * 0.7f + Vector3.UnitY * Tall * 0.4f, foot + aside * 0.7f + Vector3.UnitY * Tall * 0.4f,
                    foot + aside * 0.5f + Vector3.UnitY * Tall * 0.65f, foot - aside * 0.5f + Vector3.UnitY * Tall * 0.65f, SKColors.White);
            }
        }
    }
}
