using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The colliders of a ground: turf in both worlds, and the scoring zones.</summary>
public sealed class StadiumManager : Component
{
    /// <summary>How far out the boards are, as a share of the way to the rope.</summary>
    private const float BoardsBehindRope = 1.133f;

    private readonly List<Collider> zones = [], walls = [], nets = [];
    private PhysicsSceneManager match = null!;

    public void Build(PhysicsSceneManager match)
    {
        this.match = match;
        var rules = Tables.Get<MatchRules>("match").Ball;
        foreach (var world in new[] { Game.Service<Physics>().Main, match.predictScene })
            Place<PlaneCollider>("Turf", Vector3.Zero, turf => (turf.World, turf.Surface) = (world, rules.Floor(match.IsOutdoor)));
        if (match.IsOutdoor)
        {
            BuildRope(match);
            BuildBoards(match, rules.Board);
        }
        else
        {
            BuildWalls(match, rules.Board);
            match.AtWork.Changed += StandOrFall;
        }
    }

    /// <summary>The walls of an arena are air for a ball that breaks them. What they are worth they are worth all the same.</summary>
    private void StandOrFall()
    {
        var breaks = match.AtWork.HitBall.BreaksWalls;
        foreach (var wall in walls) wall.IsEnabled = !breaks;
    }

    /// <summary>A ball that has met a board is in play: whatever it does then, it does not leave the hall over another wall.</summary>
    private void KeepIn(PhysicsWorld world)
    {
        foreach (var net in nets)
            if (net.World == world) net.IsEnabled = true;
    }

    /// <summary>The next ball may be hit to the people again.</summary>
    public void OpenGallery()
    {
        foreach (var net in nets) net.IsEnabled = false;
    }

    public void MoveScoreZones(PhysicsWorld world)
    {
        foreach (var zone in zones) zone.World = world;
    }

    private void BuildRope(PhysicsSceneManager match) => Zone<CylinderCollider>(match, "Rope", static _ => BallResult.eFourOrSix, 0, new Vector3(0, 15, 0),
        rope => (rope.Radius, rope.Height, rope.IsHollow) = (match.Fixture.GetCurrentStadiumSizeUnit, 31, true));

    /// <summary>The boards stand behind the rope, a little more than a metre high.</summary>
    private void BuildBoards(PhysicsSceneManager match, PhysicsSurface surface) => Place<CylinderCollider>("Boards", new Vector3(0, 0.6f, 0), boards =>
    {
        (boards.Radius, boards.Height, boards.IsHollow, boards.Surface) = (match.Fixture.GetCurrentStadiumSizeUnit * BoardsBehindRope, 1.2f, true, surface);
        boards.Hit += ball =>
        {
            if (ball == match.ActualBody) match.Umpire.OnBallCollideWithBoundaryBoard();
        };
    });

    private void BuildWalls(PhysicsSceneManager match, PhysicsSurface board)
    {
        var (arena, layout) = (Tables.Get<ArenaTable>("arena"), ArenaLayoutOf(match.Fixture.mCurrentStadiumName));
        foreach (var (result, direction, where, size) in arena.Zones(layout))
        {
            var (solid, open) = (arena.Solid(where, size), arena.Open(where, size));
            foreach (var world in new[] { Game.Service<Physics>().Main, match.predictScene })
            {
                walls.Add(Place<BoxCollider>("Wall", solid.Where, wall => (wall.World, wall.Size, wall.Surface) = (world, solid.Size, board)));
                walls[^1].Hit += _ => KeepIn(world);
                if (open.Size.Y > 0)
                    nets.Add(Place<BoxCollider>("Net", open.Where, net => (net.World, net.Size, net.Surface, net.IsEnabled) = (world, open.Size, board, false)));
            }
            // The last one stands where the ball is foreseen.
            walls[^1].Hit += _ => match.mScoreManager.ForeseeWall(direction);
            // Near its edge a ball touches two boards at once: the one that counts is the one that lights up.
            Zone<BoxCollider>(match, result.ToString(), at => arena.WorthAt(layout, at, direction), direction, where,
                zone => zone.Size = size + new Vector3(0.2f, 0, 0.2f));
        }
    }

    protected override void OnDestroyed() => match.AtWork.Changed -= StandOrFall;

    /// <summary>The boards that are to be seen there.</summary>
    public static string ArenaLayoutOf(StadiumName name) =>
        Tables.Get<PlaceTable>("places").Places[name.ToString()].Shown!.First(part => part.StartsWith("Zone", StringComparison.Ordinal));

    private void Zone<T>(PhysicsSceneManager match, string name, Func<Vector3, BallResult> worth, int direction, Vector3 where, Action<T> setUp) where T : Collider, new()
    {
        var zone = Place<T>(name, where, zone =>
        {
            (zone.World, zone.IsTrigger) = (match.predictScene, true);
            setUp(zone);
        });
        zone.Object.Add<ScorePointer>(pointer => pointer.InitScorePointer(match.mScoreManager, zone, worth, direction));
        zones.Add(zone);
    }

    private T Place<T>(string name, Vector3 where, Action<T> setUp) where T : Collider, new() =>
        new SceneObject(name, Object) { LocalPosition = where }.Add(setUp);
}
