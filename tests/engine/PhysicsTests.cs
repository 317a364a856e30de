/*
 * Throws balls at planes, boxes, cylinders and meshes and checks where they end up. Most tests
 * make a PhysicsWorld of their own and call Step by hand, so they control the number of steps
 * exactly. The first also uses the game's main world, which steps along with the frames once
 * IsRunning is set. Ground, Stand and Ball build the solids and the balls, and hand each its world
 * before it is set up further.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class PhysicsTests : IDisposable
{
    private static readonly PhysicsSurface Grass = new(0.6f, 0.3f), Leather = new(0.6f, 0.8f);

    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// A throw stepped by hand is compared with the same throw in the running game, without any
    /// tolerance. This holds only while both worlds get the same solids, the same start and the
    /// same step length.
    /// </summary>
    [Fact]
    public void A_predicted_path_is_the_real_one_to_the_last_bit()
    {
        var predicted = Ground("Predicted");
        var ball = Ball(predicted, new Vector3(0, 0.9f, -12), new Vector3(17.3f, 12.1f, 21.7f));
        var foreseen = new List<Vector3>();
        for (var i = 0; i < 600; i++)
        {
            predicted.Step(Time.FixedDelta);
            foreseen.Add(ball.Position);
        }

        var main = Game.Service<Physics>().Main;
        Furnish(main);
        var real = Ball(main, new Vector3(0, 0.9f, -12), new Vector3(17.3f, 12.1f, 21.7f));
        main.IsRunning = true;
        var seen = new Recorder.Steps();
        new SceneObject("recorder").Add<Recorder>(r => (r.Ball, r.Seen) = (real, seen));
        game.AdvanceUntil(() => seen.Places.Count > 600);
        // The recorder's hook runs before the world moves, so its first entry is the starting
        // place and entry i + 1 belongs to foreseen[i]. That is why one side starts at 1 and the
        // other at 0.
        Assert.Equal(foreseen[..599], seen.Places[1..600]);
        // A ball of radius 0.036 that has come to rest has its centre at about that height. The
        // check after this one makes sure that it did fly.
        Assert.True(foreseen[^1].Y is > 0.03f and < 0.04f, $"{foreseen[^1]}");
        Assert.Contains(foreseen, place => place.Y > 5);
    }

    [Theory]
    [InlineData(0, 0.9f, 0, 120, 0, 0)]     // far faster than the wall is thick
    [InlineData(0, 0.9f, 0, 12, 0, 3)]
    [InlineData(0, 9, 0, 12, 0, 0)]         // falls on the way
    public void Nothing_passes_a_wall(float x, float y, float z, float vx, float vy, float vz)
    {
        var world = Ground("walls");
        // At 120 a second the ball covers 2.4 in a step of 0.02, and the wall is 0.01 thick.
        // Comparing only the places before and after a step would miss it.
        Stand<BoxCollider>(world, new Vector3(10, 25, 0), box => box.Size = new Vector3(0.01f, 50, 50));
        var ball = Ball(world, new Vector3(x, y, z), new Vector3(vx, vy, vz));
        for (var i = 0; i < 500; i++)
        {
            world.Step(0.02f);
            Assert.InRange(ball.Position.X, -1000, 10);
            // The lower bound lies a millimetre under the ball's radius, which is all it may sink
            // into the ground.
            Assert.InRange(ball.Position.Y, 0.035f, 20);
        }
    }

    [Fact]
    public void Balls_bounce_off_round_walls_and_roll_to_rest()
    {
        var world = Ground("round");
        // The hollow wall reaches from height 0 to 2. The first ball stays low and is shut in. The
        // second needs about a second to reach the wall and is high above it by then, so it must
        // come down outside. 3000 steps are one minute.
        Stand<CylinderCollider>(world, new Vector3(0, 1, 0), wall => (wall.Radius, wall.Height, wall.IsHollow) = (20, 2, true));
        var ball = Ball(world, new Vector3(0, 0.5f, 0), new Vector3(30, 0, 5));
        var over = Ball(Ground("over"), new Vector3(0, 0.5f, 0), new Vector3(20, 12, 0));
        Stand<CylinderCollider>(over.World, new Vector3(0, 1, 0), wall => (wall.Radius, wall.Height, wall.IsHollow) = (20, 2, true));
        for (var i = 0; i < 3000; i++)
        {
            world.Step(0.02f);
            over.World.Step(0.02f);
            Assert.True(new Vector2(ball.Position.X, ball.Position.Z).Length() < 20);
        }
        Assert.Equal(0, ball.Velocity.Length(), 0.01f);
        Assert.True(over.Position.X > 25, $"{over.Position}");
    }

    [Fact]
    public void A_trigger_tells_within_the_step_and_can_leave_the_world_at_once()
    {
        var world = Ground("triggers");
        var other = new PhysicsWorld("other");
        var told = new List<string>();
        // The far zone is created first, so the expected order can only come from the ball's path
        // and not from the order of creation.
        foreach (var (name, x) in new[] { ("far", 12f), ("near", 10f) })
            Stand<BoxCollider>(world, new Vector3(x, 1, 0), zone =>
            {
                zone.IsTrigger = true;
                zone.Size = new Vector3(0.1f, 2, 2);
                zone.Entered += ball =>
                {
                    told.Add($"{name} {ball.Position.X:0.0}");
                    // The zone changes worlds while the step that found it is still under way, so
                    // Step must cope with its colliders changing in the middle.
                    zone.World = other;
                };
            });
        // The step takes the ball 10 further, through both zones and on to about 19, as triggers
        // do not stop it. It meets the near one at 10 - 0.05 - 0.036 = 9.914, told as 9.9, so a
        // handler sees the ball at the place of contact.
        var thrown = Ball(world, new Vector3(9, 1, 0), new Vector3(500, 0, 0));
        world.Step(0.02f);
        Assert.Equal(["near 9.9", "far 11.9"], told);
        Assert.True(thrown.Position.X > 18);
        thrown.Position = new Vector3(9, 1, 0);
        world.Step(0.02f);
        Assert.Equal(2, told.Count);
    }

    [Fact]
    public void A_line_finds_the_nearest_shape_of_its_layer()
    {
        var world = new PhysicsWorld("lines");
        Collider At(float z, string layer) => Stand<BoxCollider>(world, new Vector3(0, 0, z), box =>
            (box.Size, box.LayerName, box.IsTrigger) = (new Vector3(3, 0.02f, 1), layer, true));
        var near = At(2, "Pitch");
        At(1, "Other");
        At(5, "Pitch");
        // The line comes through height 0 at z = 2, right in the middle of the near box. The next
        // one starts inside that box, which counts as a hit, and the last passes at x = 5, outside
        // the half width of 1.5.
        Assert.Same(near, world.LineCast(new Vector3(0, 1, -1), new Vector3(0, -1, 5), "Pitch"));
        Assert.Same(near, world.LineCast(new Vector3(0, 0.001f, 2), new Vector3(0, 1, 2), "Pitch"));
        Assert.Null(world.LineCast(new Vector3(5, 1, -1), new Vector3(5, -1, 5), "Pitch"));
    }

    [Fact]
    public void A_mesh_is_as_solid_as_a_box()
    {
        var world = new PhysicsWorld("mesh");
        // Two triangles share the diagonal from corner 0 to corner 2, and the ball comes down on
        // it at (1, 1), so neither may leave a gap there. The first step alone would carry it 4
        // down from a height of 3.
        Stand<MeshCollider>(world, new Vector3(0, 0, 0), mesh => mesh.SetMesh(
            [new(-5, 0, -5), new(5, 0, -5), new(5, 0, 5), new(-5, 0, 5)], [0, 1, 2, 0, 2, 3]));
        var ball = Ball(world, new Vector3(1, 3, 1), new Vector3(0, -200, 0));
        for (var i = 0; i < 4000; i++) world.Step(0.02f);
        Assert.Equal(0.036f, ball.Position.Y, 0.002f);
    }

    private static PhysicsWorld Ground(string name)
    {
        var world = new PhysicsWorld(name);
        Furnish(world);
        return world;
    }

    private static void Furnish(PhysicsWorld world) => Stand<PlaneCollider>(world, Vector3.Zero, _ => { });

    /// <summary>
    /// World and surface are set before setUp, so a test can still replace them. All of it happens
    /// in the callback of Add.
    /// </summary>
    private static T Stand<T>(PhysicsWorld world, Vector3 where, Action<T> setUp) where T : Collider, new() =>
        new SceneObject("solid") { Position = where }.Add<T>(solid =>
        {
            (solid.World, solid.Surface) = (world, Grass);
            setUp(solid);
        });

    private static SphereBody Ball(PhysicsWorld world, Vector3 where, Vector3 velocity) =>
        new SceneObject("ball") { Position = where }.Add<SphereBody>(ball =>
            (ball.World, ball.Radius, ball.Surface, ball.Velocity) = (world, 0.036f, Leather, velocity));

    /// <summary>
    /// Ball and Seen have no usable defaults and must be set in the callback of Add, before the
    /// first fixed step.
    /// </summary>
    private sealed class Recorder : Component
    {
        public SphereBody Ball = null!;
        public Steps Seen = null!;

        protected override void OnFixedStep() => Seen.Places.Add(Ball.Position);

        public sealed class Steps { public List<Vector3> Places = []; }
    }
}
