/*
 * Opens a real window with a scratch data folder, builds the lobby and measures it, then each
 * shelf of the shop and each page of the wardrobe. For each page Look goes back to the lobby and
 * opens the window, and Report waits, paints and then times a row of pictures. All of it runs on
 * one game, so a page starts from what the page before has left.
 */
using System.Diagnostics;
using Quorvale.Engine;
using Quorvale.Scenes;
using Raylib_cs;

namespace Quorvale.Bench;

/// <summary>
/// What a picture of each page of the shop and of the wardrobe costs the processor while nobody touches anything, how
/// much it draws, and how many bytes it takes.
/// </summary>
internal static class MenuFrames
{
    private const int Shelves = 6, Pages = 4, Pictures = 20, PicturesToPaint = 100, SecondsToSettle = 3;

    public static void Measure()
    {
        using var host = new WindowHost("menus", 1280, 720) { DataFolder = ScratchFolder.New() };
        using var game = new Game(host);
        Renderer.Instance.Quality = Quality.Low;
        new ManyFriends().Build();
        // Goes on once more than three friends are there, or after 6000 rounds, which take at
        // least a minute with their sleeps of 10 ms.
        for (var i = 0; i < 6000 && DataContainer.Instance.friendsData.friends.Count <= 3; i++) Advance();
        Report("lobby");
        for (var shelf = 0; shelf < Shelves; shelf++)
            Look("shop", shelf, () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.ShopWindow, new ShopWindowProperty(shelf)));
        for (var page = 0; page < Pages; page++)
            Look("wardrobe", page, () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.CustomizationWindow, new CustomizationPanelProperties(page)));

        void Look(string window, int page, Action open)
        {
            // Without this the windows of the page before would still be open and be measured
            // along with the new one.
            UIFrame.Instance!.HideAll(false);
            UIFrame.Instance.OpenWindow(UIController.UIWindowName.LobbyWindow);
            Settle(0.5);
            open();
            Report($"{window} {page}");
        }

        void Report(string what)
        {
            // Whoever lives there has come by then, and greeted.
            Settle(SecondsToSettle);
            // Each thing is painted when it is seen first, a few in a picture: that is over, too.
            for (var i = 0; i < PicturesToPaint; i++) Picture();
            var (sizes, times, drawn) = (new long[Pictures], new double[Pictures], new double[Pictures]);
            for (var i = 0; i < Pictures; i++) (times[i], drawn[i], sizes[i]) = Picture();
            var (calls, triangles) = (Renderer.Instance.DrawCalls, Renderer.Instance.Triangles);
            // Each row is sorted by itself, so the middle values may come from different pictures.
            // Of 20 pictures, index 10 is the middle and index 18 the mark for 9 of 10.
            Array.Sort(sizes);
            Array.Sort(times);
            Array.Sort(drawn);
            Console.WriteLine(FormattableString.Invariant($"{what,-10}: {times[Pictures / 2],6:0.00} ms to think, {drawn[Pictures / 2],6:0.00} ms to draw, {calls} calls, {triangles} triangles, half of the pictures take at most {sizes[Pictures / 2]} bytes, 9 of 10 {sizes[Pictures * 9 / 10]}"));
        }

        void Settle(double seconds)
        {
            // Goes by the clock and not by frames, so a faster machine runs more frames in the
            // same wait.
            for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < seconds;) Advance();
        }

        void Advance()
        {
            game.Frame();
            game.EndFrame();
            Thread.Sleep(10);
        }

        (double, double, long) Picture()
        {
            // OwnTime counts only what this thread had of the processor, so waiting and the work
            // of other threads do not show.
            var (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), MatchFrames.OwnTime());
            game.Frame();
            var thought = MatchFrames.OwnTime();
            Raylib.BeginDrawing();
            game.Draw();
            var drawn = MatchFrames.OwnTime();
            // Taken before EndDrawing and EndFrame, so the handing over of the picture and the end
            // of the frame count neither as bytes nor as time.
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            Raylib.EndDrawing();
            game.EndFrame();
            return (thought - start, drawn - thought, bytes);
        }
    }
}
