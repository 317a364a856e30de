using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// Abilities of bowlers that put something into the field.

/// <summary>Things that stand in the way of the ball: the foreseen one and the real one meet them alike.</summary>
public abstract class AbilityObstacles : Ability
{
    private bool isForeseenBallHit;

    /// <summary>How many stand around the batter, how far from the middle of the ground as a share of its size, and how big they are.</summary>
    protected abstract (int Count, float Distance, Vector2 Size) Plan { get; }

    /// <summary>Nobody is caught off one of them.</summary>
    public override bool MayGive(BallResult call) => call != BallResult.eCatchOut || !isForeseenBallHit;

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state != GamePlayState.eBowlingControlSelection || Owned.Count > 0) return;
        isForeseenBallHit = false;
        var (count, distance, size) = Plan;
        var away = distance * (Match.IsOutdoor ? Match.BoundaryRadius : 20);
        for (var i = 0; i < count; i++)
        {
            // An open gap remains behind the batter, where the keeper stands.
            var at = 360f / count * (i + 0.5f) - 180 + 180f / count;
            var place = PhysicsSceneManager.GetPosition(at, away) with { Y = size.Y / 2 };
            var thing = new SceneObject(GetType().Name, Match.Object) { Position = place, LocalEuler = new Vector3(0, at, 0) };
            thing.Add<Board>(board => (board.Size, board.UnitsPerMetre, board.Paint) = (size, 60, Paint));
            // A ball that is shouted through them meets nothing.
            if (!Match.AtWork.HitBall.BreaksWalls)
                foreach (var world in new[] { Game.Service<Physics>().Main, Match.predictScene }) Block(thing, world, size);
            Owned.Add(thing);
        }
    }

    protected abstract void Paint(Pen pen, SKRect box);

    private void Block(SceneObject thing, PhysicsWorld world, Vector2 size)
    {
        var block = new SceneObject("Block", thing).Add<BoxCollider>(box =>
            (box.World, box.Size, box.Surface) = (world, new Vector3(size, 0.25f), Tables.Get<MatchRules>("match").Ball.Board));
        if (world == Match.predictScene) block.Hit += _ => isForeseenBallHit = true;
    }
}

/// <summary>Barricades around the pitch.</summary>
public sealed class AbilityWalls : AbilityObstacles
{
    public override HitBall ForHitBall(HitBall own) => own with { MeetsZones = false };
    public override bool MayGive(BallResult call) => !Match.IsOutdoor || base.MayGive(call);


    protected override (int, float, Vector2) Plan => (7, 0.5f, new Vector2(11, 2.6f));

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, 14, new SKColor(0xFFFFC629));
        for (var x = box.Left - box.Height; x < box.Right; x += 90)
            pen.Plate(new SKRect(MathF.Max(x, box.Left), box.Top, MathF.Min(x + 42, box.Right), box.Bottom), 0, new SKColor(0xFF16224F));
    }
}

/// <summary>Nets as high as a house.</summary>
public sealed class AbilityNets : AbilityObstacles
{
    public override HitBall ForHitBall(HitBall own) => own with { MeetsZones = false };


    protected override (int, float, Vector2) Plan => (5, 0.62f, new Vector2(10, 6));

    protected override void Paint(Pen pen, SKRect box)
    {
        for (var x = box.Left; x <= box.Right - 4; x += 26) pen.Plate(new SKRect(x, box.Top, x + 4, box.Bottom), 0, SKColors.White);
        for (var y = box.Top; y <= box.Bottom - 4; y += 26) pen.Plate(new SKRect(box.Left, y, box.Right, y + 4), 0, SKColors.White);
    }
}

/// <summary>Billboards that nobody ordered.</summary>
public sealed class AbilityBillboards : AbilityObstacles
{
    public override bool MayGive(BallResult call) => true;


    protected override (int, float, Vector2) Plan => (4, 0.72f, new Vector2(9, 3.6f));

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, 18, new SKColor(0xFFE5392E));
        pen.Text("QUORVALE", box.MidX, box.MidY + 26, Style.Title, SKColors.White, Align.Centre, size: 84);
    }
}

/// <summary>Nobody fumbles, and the bowler fields like lightning.</summary>
public sealed class AbilitySpirit : Ability
{
    public override FielderStrength ForFielder(FielderStrength own, Fielder who) =>
        own with { Pace = who == Match.mFielderManager.mCurrentBowler!.mMyFielder ? 0.08f : own.Pace, Misses = 0, KnowsAll = true };
}
