/*
 * Tests two helpers: the line that draws the flight of a ball, and the lobby camera that swings
 * between two positions when swiped. Both are driven directly, without a match or a finger.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class ToolTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(2, 5, 1.328f)]
    [InlineData(0, 0, -1)]
    [InlineData(1, 0, 0.45f)]
    public void A_drawn_flight_ends_on_the_ground(float height, float up, float seconds)
    {
        var flight = new SceneObject("flight").Add<ProjectileTrajectoryVisualizer>(each =>
            (each.mStartPoint, each.force, each.resolution) = (new(0, height, 0), new(0, up, 8), 6));
        Assert.Equal(seconds, flight.CalculateImpactTime(), 0.01f);
        var points = flight.Object.Get<Line>()!.Points;
        Assert.Equal((6, new Vector3(0, height, 0)), (points.Count, points[0]));
        // Forward speed stays 8 m/s, so the first case lands 8 * 1.328 = 10.6 m away.
        if (seconds > 0) Assert.Equal(new Vector3(0, 0, 8 * seconds), points[^1], (a, b) => Vector3.Distance(a, b) < 0.1f);
    }

    [Fact]
    public void The_lobby_camera_swings_to_a_new_legend_and_back()
    {
        var lobby = EnvironmentManager.Build(Constants.Scenes.LobbyScene);
        LobbyCharacterManager.In(lobby);
        var swipe = Game.All<DetectSwipeOnLobbyScreen>().Single();
        var camera = swipe.Object;
        // A first swipe to the left brings the camera to its home, so that the comparison at the
        // end does not depend on where it began.
        swipe.LeftSwipe();
        game.Advance(2);
        var home = camera.Position;
        swipe.RightSwipe();
        game.Advance(2);
        Assert.InRange(Vector3.Distance(camera.Position, lobby.Get<EnvironmentManager>()!.Spot("eNewCharacter").Position), 2, 6);
        swipe.LeftSwipe();
        game.Advance(2);
        Assert.Equal(home, camera.Position);
    }
}
