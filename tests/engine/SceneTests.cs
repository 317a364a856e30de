/*
 * Builds whole scenes without a window and lets them run. One test finds the scenes by reflection
 * and looks for logged errors after three seconds, and the other plays a pointer gesture in a
 * single scene and reads what the scene reports.
 */
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Scenes;

namespace Quorvale.Tests;

public sealed class SceneTests
{
    /// <summary>
    /// A new scene is tested as soon as its class exists. It needs a constructor without
    /// parameters, since Activator creates it.
    /// </summary>
    public static TheoryData<Type> Scenes => [.. typeof(TestScene).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(TestScene)) && !type.IsAbstract)];

    /// <summary>Every scene that can be looked at also runs without a window, and nothing in it goes wrong.</summary>
    [Theory]
    [MemberData(nameof(Scenes))]
    public void Runs_without_a_window(Type scene)
    {
        using var game = HeadlessHost.Start();
        // Listening starts before Build, so errors from the building count as well as those of the
        // three seconds after it.
        using var errors = new Complaints(LogLevel.Error);
        ((TestScene)Activator.CreateInstance(scene)!).Build();
        game.Advance(3);
        Assert.Empty(errors);
    }

    [Fact]
    public void Places_answer_to_the_pointer_of_those_who_make_them()
    {
        using var game = HeadlessHost.Start();
        new PlaceDevelopment().Build();
        game.Advance(0.5);
        var host = (HeadlessHost)game.Host;
        // Point only sets what the next frame will see, so each call is followed by an Advance.
        // Without the one in between, the press would be lost under the move.
        host.Point(new Vector2(960, 450), TouchPhase.Began);
        game.Advance();
        Assert.Single(Game.All<BallPositionDetermine>());
        host.Point(new Vector2(150, 950), TouchPhase.Moved);
        game.Advance();
        // The space after the zero belongs to the check: "overlaps: 0.5" would not pass.
        Assert.Contains("overlaps: 0 ", Game.All<PlaceDevelopment.OverlapTest>().Single().Told, StringComparison.Ordinal);
    }
}
