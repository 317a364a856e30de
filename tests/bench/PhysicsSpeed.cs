/*
 * Times how long 600 physics steps take for a ball struck across an outdoor ground, and prints the
 * fastest of 400 flights.
 */
using System.Diagnostics;
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Bench;

internal static class PhysicsSpeed
{
    /// <summary>Flies shots over a whole ground, with its rope and its pitch.</summary>
    public static void Measure()
    {
        using var game = HeadlessHost.Start();
        var match = new SceneObject("Match").Add<PhysicsSceneManager>();
        match.Fixture.mCurrentStadiumType = StadiumType.eOutdoor;
        match.Fixture.LoadStadiumColliders();
        var ball = match.DummyBody;
        var best = double.MaxValue;
        for (var shot = 0; shot < 400; shot++)
        {
            // Each flight starts anew from the same place, and only the sideways speed changes,
            // from -10 to 9.
            ball.IsKinematic = false;
            ball.Position = new Vector3(0, 0.8f, -11);
            ball.Velocity = new Vector3(shot % 20 - 10, 8, 15);
            var watch = Stopwatch.StartNew();
            for (var step = 0; step < 600; step++) match.predictScene.Step(Time.FixedDelta);
            // The minimum leaves out flights slowed by compilation or by other programs.
            best = Math.Min(best, watch.Elapsed.TotalMilliseconds);
        }
        Console.WriteLine($"600 foreseen steps: {best:0.000} ms");
    }
}
