/*
 * Checks that the camera's ways between world, screen and depth agree with each other. Scenes are
 * built in a 1600 by 900 headless game, apart from the window shape test, which starts its own.
 * Points go through ToScreen, and some come back through ToRay, so a change to the projection has
 * to be made in both directions.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class CameraTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start(width: 1600, height: 900);

    public void Dispose() => game.Dispose();

    [Fact]
    public void Looking_along_z_positive_x_is_at_the_right_and_far_things_are_deeper()
    {
        // From 10 away with 40 degrees, half the picture is 10 * tan 20° = 3.64 high, so one unit
        // is about 124 pixels. A step to the right lands near x 924, and a step up near y 326, as
        // y counts from the top.
        var camera = new SceneObject("camera") { Position = new Vector3(0, 1, -10) }.Add<Camera>(c => c.FieldOfView = 40);
        var middle = camera.ToScreen(new Vector3(0, 1, 0));
        Assert.True(Vector3.Distance(middle, new Vector3(800, 450, 10)) < 0.01f, $"{middle}");
        Assert.True(camera.ToScreen(new Vector3(1, 1, 0)).X > 850);
        Assert.True(camera.ToScreen(new Vector3(0, 2, 0)).Y < 400);
        // The third number is the distance ahead of the camera, so a point behind it comes out
        // negative.
        Assert.True(camera.ToScreen(new Vector3(0, 1, -20)).Z < 0);
        static float Depth(Camera camera, float z) => Vector4.Transform(new Vector4(0, 1, z, 1), camera.ViewProjection) is var p ? p.Z / p.W : 0;
        Assert.InRange(Depth(camera, 0), -1, Depth(camera, 50));
        Assert.InRange(Depth(camera, 50), -1, 1);
    }

    /// <summary>
    /// The rows cover the whole window, a part of it, and an orthographic view. The point lies at
    /// height 0 because OnGround is what turns the ray back into a place.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 1, 0)]
    [InlineData(0.5f, 0.5f, 0.5f, 0.25f, 0)]
    [InlineData(0, 0, 1, 1, 5)]
    public void A_ray_through_a_screen_point_finds_what_is_drawn_there(float left, float bottom, float width, float height, float size)
    {
        var camera = new SceneObject("camera") { Position = new Vector3(3, 8, -20), LocalEuler = new Vector3(20, -15, 0) }
            .Add<Camera>(c => (c.Viewport, c.OrthographicSize) = (new View(left, bottom, width, height), size));
        var point = new Vector3(-2, 0, 4);
        var screen = camera.ToScreen(point);
        var found = camera.ToRay(new Vector2(screen.X, screen.Y)).OnGround();
        Assert.True(found is { } ground && Vector3.Distance(ground, point) < 0.01f, $"{found}");
    }

    /// <summary>
    /// The point sits on the right edge of a 16:9 picture. Narrower windows must keep it on their
    /// edge, so the view grows in height instead. At 2560 by 1080 the view is wider, and the point
    /// moves in to 16/9 divided by 2.37, which is 0.75 of the way from the middle to the edge.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 1)]
    [InlineData(1200, 900, 1)]
    [InlineData(800, 1000, 1)]
    [InlineData(2560, 1080, 0.75f)]
    public void Whoever_stands_at_the_side_is_seen_in_a_narrow_window_too(int width, int height, float place)
    {
        // The shared game ends first, so that the one with the other window size is the running
        // one. Dispose then ends the shared game a second time, which must do no harm.
        game.Dispose();
        using var other = HeadlessHost.Start(width: width, height: height);
        var camera = new SceneObject("camera") { Position = new Vector3(0, 1, -10) }.Add<Camera>(c => c.FieldOfView = 40);
        var atTheSide = new Vector3(10 * MathF.Tan(MathF.PI / 9) * 16 / 9, 1, 0);
        var seen = camera.ToScreen(atTheSide);
        Assert.Equal(0.5f + place / 2, seen.X / width, 0.01f);
        Assert.True(Vector3.Distance(camera.ToRay(new Vector2(seen.X, seen.Y)).At(1) - camera.Position,
            Vector3.Normalize(atTheSide - camera.Position)) < 0.01f);
    }

    [Fact]
    public void The_main_camera_is_the_one_that_is_named_so_while_it_is_enabled()
    {
        var first = new SceneObject("first").Add<Camera>();
        var main = new SceneObject("main") { Tag = "MainCamera" }.Add<Camera>(c => c.Order = 5);
        Assert.Same(main, Camera.Main);
        // A disabled camera does not count even with the tag, so the untagged one steps in. Once
        // that is destroyed the answer is null, though the tagged camera still exists.
        main.IsEnabled = false;
        Assert.Same(first, Camera.Main);
        first.Object.Destroy();
        Assert.Null(Camera.Main);
    }
}
