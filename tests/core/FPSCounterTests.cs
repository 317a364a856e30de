/*
 * Checks that the counter counts drawn pictures rather than updates, and that it sends a minute's
 * average to analytics once. Play drives both tests: it advances the game at sixty updates a
 * second and draws only before every nth.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class FPSCounterTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly FPSCounter counter = new SceneObject("counter").Add<FPSCounter>();

    public void Dispose() => game.Dispose();

    /// <summary>Updates come sixty times a second; a slow machine draws only some of them.</summary>
    private void Play(double seconds, int updatesPerPicture)
    {
        for (var update = 0; update < seconds * 60; update++)
        {
            if (update % updatesPerPicture == 0) game.Draw();
            game.Advance();
        }
    }

    [Fact]
    public void Pictures_count_and_updates_do_not()
    {
        Play(1.2, 1);
        Assert.Equal(60, counter.fps);
        // A picture at every fourth update makes 60 / 4 = 15 a second; the range allows one more
        // or less. Disabled, the counter keeps that value although 60 pictures are drawn.
        Play(1, 4);
        Assert.InRange(counter.fps, 14, 16);
        counter.IsEnabled = false;
        Play(1, 1);
        Assert.InRange(counter.fps, 14, 16);
        counter.IsEnabled = true;
        // This draws 18 pictures and the next 0.3 seconds draw none. 18 pictures in half a second
        // come to 36 a second.
        Play(0.3, 1);
        counter.fpsText = new Label(new Canvas("test"), "");
        game.Advance(0.3);
        Assert.Equal((36, "36"), (counter.fps, counter.fpsText.Text));
    }

    [Fact]
    public void The_average_of_a_minute_is_reported_once()
    {
        Play(30, 1);
        Play(31, 2);
        Assert.Equal(["44"], Told);
        // 61 + 58 = 119 seconds leave the second minute unfinished; three more complete it.
        Play(58, 2);
        Assert.Single(Told);
        Play(3, 2);
        Assert.Equal(["44", "30"], Told);
    }

    private static IEnumerable<string> Told => Analytics.CustomAnalyticsService.Instance.Pending.Select(static row =>
        System.Text.Json.JsonDocument.Parse(row).RootElement.GetProperty("notification_message").GetString()!);
}
