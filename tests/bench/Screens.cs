/*
 * Plays HandBatting matches headlessly for each window size and number of matches played, and
 * prints which widgets cover others and which cover the ball. BallWatch looks at every frame and
 * ScreenWatch at every sixth, and both count by description. Only the ball decides what Look
 * returns; widgets over widgets are merely printed.
 */
using Quorvale.Engine;
using Quorvale.Scenes;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>
/// A finger plays matches on the real controls in windows of all shapes, early and late in a career: what lies
/// over something else, what over the ball?
/// </summary>
internal static class Screens
{
    private static readonly (int Width, int Height)[] Windows = [(1024, 768), (1280, 720), (2560, 1080)];

    /// <summary>In fewer frames it turns to glass.</summary>
    private const int Noticed = 8;

    public static bool Look(Options options)
    {
        var isClean = true;
        foreach (var (width, height) in Windows)
            foreach (var played in options.Get("played", "0,1,2,3,5,12").Split(',').Select(int.Parse))
            {
                using var game = HeadlessHost.Start(options.Get("seed", 1), width, height);
                var scene = new HandBatting();
                scene.Build();
                var match = PhysicsSceneManager.Instance!;
                match.Fixture.GetCurrentMatchCount = played;
                // Sixty frames make a second, so the default 200 seconds are 12000 frames, unless
                // the match is destroyed earlier.
                var (screen, ball, frames) = (new ScreenWatch { IsStrict = true }, new BallWatch(match), options.Get("seconds", 200) * 60);
                for (var frame = 0; frame < frames && !match.IsDestroyed; frame++)
                {
                    game.Advance();
                    ball.Look();
                    if (frame % 6 == 0) screen.Look([match.mGamePlayUIController.Sheet, (Widget)VanishTextPopUp.Instance.Object]);
                }
                Console.WriteLine($"{width} x {height}, {played} matches played");
                // Every sixth of sixty frames makes ten looks a second, so a count of 25 is
                // printed as 2.5 s. Three looks or fewer are passed over.
                foreach (var (what, count) in screen.Found.Where(static each => each.Value > 3)) Console.WriteLine($"    {count / 10.0,5:0.0} s  {what}");
                foreach (var (what, count) in ball.Found.Where(static each => each.Value > Noticed))
                    Console.WriteLine($"    {count,5} frames over the ball: {what}");
                // Exactly eight frames over the ball are still allowed. One failure settles the
                // answer, but the remaining windows are played and printed all the same.
                isClean &= !ball.Found.Any(static each => each.Value > Noticed);
            }
        return isClean;
    }
}
