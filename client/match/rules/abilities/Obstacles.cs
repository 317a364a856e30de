using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// Abilities of bowlers that put something into the field.

/// <summary>Things that stand in the way of the ball: the foreseen one and the real one meet them alike. A ball that breaks walls breaks them.</summary>
public abstract class AbilityObstacles : Ability
{
    private bool mIsBallCollideWithWall, isHeard;

    protected static PhysicsSurface Boards => Tables.Get<MatchRules>("match").Ball.Board;

    /// <summary>Nobody is caught off one of them.</summary>
    public override bool MayGive(BallResult call) => call != BallResult.eCatchOut || !mIsBallCollideWithWall;

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection && Owned.Count == 0) Build();
    }

    protected abstract void Build();

    protected void Block<T>(SceneObject thing, PhysicsSurface surface, Action<T> shape) where T : Collider, new()
    {
        var breaks = Match.AtWork.HitBall.BreaksWalls;
        foreach (var world in new[] { Game.Service<Physics>().Main, Match.predictScene })
        {
            var block = new SceneObject("Block", thing).Add<T>(block =>
            {
                (block.World, block.Surface, block.IsTrigger) = (world, surface, breaks);
                shape(block);
            });
            if (world == Match.predictScene) block.Hit += _ => mIsBallCollideWithWall = true;
            else
            {
                block.Entered += ball => Break(ball.Position);
                block.Hit += ball => Answer(ball.Position);
            }
        }
    }

    /// <summary>The ball comes back: one sees and hears from where.</summary>
    private void Answer(Vector3 at)
    {
        Particles.Burst("Hit", at, 3);
        if (isHeard) return;
        isHeard = true;
        Match.Sounds?.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.BallHitOnScoreZone);
        Match.TellAbilityWorks(Match.CurrentBowler.GetMyCharacterId);
    }

    private void Break(Vector3 at)
    {
        Match.Sounds?.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.BallHitOnScoreZone);
        Particles.Burst("Power", at, 3);
        // Not within the step of the ball.
        this.After(0, RemoveOwned);
    }
}

/// <summary>A fence around the whole field, a little before the rope; in an arena along its walls. Nothing comes over it.</summary>
public abstract class AbilityFence : AbilityObstacles
{
    private const float BeforeRope = 0.94f, BeforeWall = 0.9f, Height = 40;

    protected abstract PhysicsSurface Surface { get; }

    protected override void Build()
    {
        var fence = new SceneObject(GetType().Name, Match.Object);
        Owned.Add(fence);
        Vector2[] corners;
        if (Match.IsOutdoor)
        {
            var radius = Match.Fixture.GetCurrentStadiumSizeUnit * BeforeRope;
            corners = [.. Enumerable.Range(0, 48).Select(i => new Vector2(MathF.Sin(i * MathF.Tau / 48), MathF.Cos(i * MathF.Tau / 48)) * radius)];
            Block<CylinderCollider>(fence, Surface, ring => (ring.Radius, ring.Height, ring.IsHollow) = (radius, Height * 2, true));
        }
        else
        {
            var arena = Tables.Get<ArenaTable>("arena");
            var (aside, back, front) = (arena.HalfWidth - BeforeWall, arena.Back + BeforeWall, arena.Front - BeforeWall);
            corners = [new(-aside, back), new(-aside, front), new(aside, front), new(aside, back)];
            foreach (var (at, size) in new[]
            {
                (new Vector3(-aside, 0, (front + back) / 2), new Vector3(0.2f, Height * 2, front - back)), (new Vector3(aside, 0, (front + back) / 2), new Vector3(0.2f, Height * 2, front - back)),
                (new Vector3(0, 0, back), new Vector3(aside * 2, Height * 2, 0.2f)), (new Vector3(0, 0, front), new Vector3(aside * 2, Height * 2, 0.2f)),
            })
                Block<BoxCollider>(new SceneObject("Side", fence) { Position = at }, Surface, box => box.Size = size);
        }
        fence.Add<FenceView>(view => (view.Corners, view.Section) = (corners, Draw));
    }

    /// <summary>Draws one section between two posts.</summary>
    /// <param name="risen">From 0 to 1 while the fence comes up.</param>
    protected abstract void Draw(FlatBatch batch, Vector3 from, Vector3 to, float risen);

    private sealed class FenceView : FlatView
    {
        private const float SecondsToRise = 0.7f, LongestSection = 8;

        private readonly double since = Time.Now;

        public Vector2[] Corners { get; set; } = [];
        public Action<FlatBatch, Vector3, Vector3, float> Section { get; set; } = null!;

        protected override void Draw(FlatBatch batch)
        {
            var risen = Eases.BackOut(Math.Clamp((float)(Time.Now - since) / SecondsToRise, 0, 1));
            for (var i = 0; i < Corners.Length; i++)
            {
                var (a, b) = (Corners[i], Corners[(i + 1) % Corners.Length]);
                if (HidesField(a, b)) continue;
                var parts = Math.Max(1, (int)MathF.Ceiling(Vector2.Distance(a, b) / LongestSection));
                for (var part = 0; part < parts; part++) Section(batch, At(part), At(part + 1), risen);

                Vector3 At(int part)
                {
                    var at = Vector2.Lerp(a, b, part / (float)parts);
                    return new Vector3(at.X, 0, at.Y);
                }
            }
        }

        /// <summary>Cameras stand behind the rope, too: nothing of the fence may be between them and the field.</summary>
        private static bool HidesField(Vector2 a, Vector2 b)
        {
            if (Camera.Main is not { } camera) return false;
            var (middle, along) = ((a + b) / 2, b - a);
            var outwards = new Vector2(along.Y, -along.X);
            if (Vector2.Dot(outwards, middle) < 0) outwards = -outwards;
            return Vector2.Dot(new Vector2(camera.Position.X, camera.Position.Z) - middle, outwards) > 0;
        }
    }
}

/// <summary>Barricades all around: they throw the ball back before it reaches the rope.</summary>
public sealed class AbilityWalls : AbilityFence
{
    private const float High = 2.8f, Curtain = 13;
    private const int Stripes = 4;

    private static readonly SKColor Gold = new(0xFFFFC629), Ink = new(0xFF16224F);

    protected override PhysicsSurface Surface => Boards;

    protected override void Draw(FlatBatch batch, Vector3 from, Vector3 to, float risen)
    {
        var (up, slant) = (new Vector3(0, High * risen, 0), 0.5f / Stripes);
        for (var i = 0; i < Stripes; i++)
        {
            var (left, middle, right) = (i / (float)Stripes, (i + 0.5f) / Stripes, (i + 1f) / Stripes);
            batch.Quad(On(left), On(middle), On(middle) + up, On(left) + up, Gold);
            batch.Quad(On(middle), On(right), On(right) + up, On(middle) + up, Ink);
        }
        // Above the boards stands a curtain of light, as high as anybody hits.
        batch.Ribbon(from + up, to + up, to + up * (Curtain / High), from + up * (Curtain / High), Gold, Gold, 0.34f * risen, 0, glow: 0.5f);

        Vector3 On(float share) => Vector3.Lerp(from, to, share);
    }
}

/// <summary>Nets as high as a house: the ball falls down at their feet.</summary>
public sealed class AbilityNets : AbilityFence
{
    private const float High = 13, Mesh = 2.2f, Rope = 0.13f, Hem = 0.55f;

    private static readonly SKColor Post = new(0xFF16224F), Green = new(0xFF12C97F);

    protected override PhysicsSurface Surface { get; } = new(Friction: 0.9f, Bounce: 0.04f, Rolling: 0.3f);

    /// <summary>They drop from above.</summary>
    protected override void Draw(FlatBatch batch, Vector3 from, Vector3 to, float risen)
    {
        var (top, low) = (Vector3.UnitY * High, Vector3.UnitY * High * (1 - Math.Min(risen, 1)));
        var way = Vector3.Normalize(to - from);
        batch.Quad(from + low, to + low, to + top, from + top, SKColors.White, opacity: 0.12f);
        batch.Quad(from, from + way * 0.3f, from + way * 0.3f + top, from + top, Post);
        var columns = (int)MathF.Ceiling(Vector3.Distance(from, to) / Mesh);
        for (var i = 1; i < columns; i++)
        {
            var at = Vector3.Lerp(from, to, i / (float)columns);
            batch.Quad(at + low, at + way * Rope + low, at + way * Rope + top, at + top, SKColors.White, opacity: 0.75f);
        }
        for (var y = low.Y; y <= High; y += Mesh)
            batch.Quad(from + Vector3.UnitY * y, to + Vector3.UnitY * y, to + Vector3.UnitY * (y + Rope), from + Vector3.UnitY * (y + Rope), SKColors.White, opacity: 0.75f);
        // Without its hems one would look for it before the colours of the crowd.
        foreach (var hem in (ReadOnlySpan<Vector3>)[low, top]) batch.Quad(from + hem, to + hem, to + hem + Vector3.UnitY * Hem, from + hem + Vector3.UnitY * Hem, Green);
    }
}

/// <summary>Billboards that nobody ordered, where it hurts: in the ways that the usual field leaves open. The larger the ground, the larger they are.</summary>
public sealed class AbilityBillboards : AbilityObstacles
{
    private const float SmallestGround = 60;
    private const int Around = 16;

    /// <summary>In metres, for an arena and a right-hander. None is near the pitch.</summary>
    private static readonly Vector2[] Indoor =
        [new(-6.5f, 23), new(9.5f, 18), new(15, 11), new(-15, 11), new(18, -5), new(17, -14), new(-18, -4), new(-17, -12), new(-12, -20)];

    /// <summary>The same for the smallest ground.</summary>
    private static readonly Vector2[] Outdoor = InOpenWays(FieldChoice.Known.Outdoor[0].Places);

    /// <summary>They only deflect the ball.</summary>
    public override bool MayGive(BallResult call) => true;

    /// <summary>One after the other in the middle of the widest way to the rope that is still open: past the men, the bowler and the keeper, and the boards that stand there.</summary>
    private static Vector2[] InOpenWays(Vector2[] men)
    {
        const float straight = 0, behind = MathF.PI, rarely = 0.4f;
        List<float> shut = [straight, behind, .. men.Select(static man => Wrapped(MathF.Atan2(man.X, man.Y - Delivery.BatZ)))];
        var boards = new Vector2[Around];
        for (var i = 0; i < Around; i++)
        {
            shut.Sort();
            var (best, most) = (0f, 0f);
            for (var way = 0; way < shut.Count; way++)
            {
                var (from, to) = (shut[way], way + 1 < shut.Count ? shut[way + 1] : shut[0] + MathF.Tau);
                var (middle, width) = ((from + to) / 2, to - from);
                // Few balls go behind the batter.
                if (MathF.Cos(middle) < -0.5f) width *= rarely;
                if (width > most) (best, most) = (middle, width);
            }
            shut.Add(Wrapped(best));
            boards[i] = InWay(best, i % 2 == 0 ? 47 : 52);
        }
        return boards;

        static float Wrapped(float angle) => angle < 0 ? angle + MathF.Tau : angle >= MathF.Tau ? angle - MathF.Tau : angle;
    }

    /// <summary>So far from the middle, on one of the striker's ways: far out, where balls come down again.</summary>
    private static Vector2 InWay(float angle, float radius)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(0, Delivery.BatZ) + new Vector2(sin, cos) * (MathF.Sqrt(Delivery.BatZ * Delivery.BatZ * (cos * cos - 1) + radius * radius) - Delivery.BatZ * cos);
    }

    protected override void Build()
    {
        var (places, size, stretch) = (Indoor, new Vector2(6.5f, 8.5f), 1f);
        if (Match.IsOutdoor) (places, size, stretch) = (Outdoor, new Vector2(9.6f, 10), Match.Fixture.GetCurrentStadiumSizeUnit switch { >= 72 => 1.1443f, >= 66 => 1.063f, _ => 0.938f });
        foreach (var place in places)
        {
            var at = Match.IsOutdoor ? place * Match.Fixture.GetCurrentStadiumSizeUnit / SmallestGround : place;
            // As the field does, they stand the other way round for a left-hander.
            if (Match.StrikerIsLefty) at.X = -at.X;
            var billboard = new SceneObject(nameof(AbilityBillboards), Match.Object)
            {
                Position = new Vector3(at.X, size.Y * stretch / 2, at.Y), LocalEuler = new Vector3(0, float.RadiansToDegrees(MathF.Atan2(at.X, at.Y)), 0), LocalScale = new Vector3(stretch),
            };
            Owned.Add(billboard);
            foreach (var yaw in new[] { 0, 180 })
                new SceneObject("Face", billboard) { LocalEuler = new Vector3(0, yaw, 0), LocalPosition = new Vector3(0, 0, yaw == 0 ? -0.06f : 0.06f) }
                    .Add<Board>(board => (board.Size, board.UnitsPerMetre, board.Paint) = (size, 60, Paint));
            Block<BoxCollider>(billboard, Boards, box => box.Size = new Vector3(size, 0.25f));
        }
    }

    /// <summary>He smiles down from each of them. No wall and no stand is of that colour.</summary>
    private void Paint(Pen pen, SKRect box)
    {
        var (who, rim, foot) = (Match.CurrentBowler.GetCharacterData, box.Width * 0.03f, box.Height * 0.2f);
        pen.Plate(box, 18, new SKColor(0xFFFFC629));
        var poster = Pen.Grow(box, -rim);
        pen.Plate(poster, 12, new SKColor(0xFF6A2BD9));
        var size = poster.Height - foot;
        pen.Cover(Portrait.Of(who.mCharacterId, Match.IsBowling), SKRect.Create(poster.MidX - size / 2, poster.Top, size, size));
        pen.Plate(poster with { Top = poster.Bottom - foot }, 12, new SKColor(0xFF16224F));
        pen.Text(who.mCharacterName.ToUpperInvariant(), poster.MidX, poster.Bottom - foot / 2, Style.Title, SKColors.White, Align.Centre, size: foot * 0.8f);
    }
}

/// <summary>Nobody fumbles, and the bowler fields like lightning.</summary>
public sealed class AbilitySpirit : Ability
{
    public override FielderStrength ForFielder(FielderStrength own, Fielder who) =>
        own with { Pace = who == Match.mFielderManager.mCurrentBowler!.mMyFielder ? 0.08f : own.Pace, Misses = 0, Drops = 0, KnowsAll = true };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Cast<WakeLights>();
    }
}
