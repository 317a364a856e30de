using System.Diagnostics;
using Quorvale.Engine;

namespace Quorvale.Bench;

internal static class CanvasSpeed
{
    private const int Frames = 600;

    /// <summary>Five hundred widgets in rows, ten of which show something new in each frame; with a window also how long they take to draw.</summary>
    public static void Measure(Options options)
    {
        var window = options.Get("window", "") == "yes"
            ? new WindowHost("Canvas", 1280, 720) { DataFolder = ScratchFolder.New() } : null;
        using var game = window is null ? HeadlessHost.Start() : new Game(window);
        var canvas = new Canvas("bench");
        var column = new Column(canvas) { Place = Place.Fill(20), Gap = 2 };
        var labels = new List<Label>();
        for (var i = 0; i < 25; i++)
        {
            var row = new Row(column) { Gap = 2 };
            for (var j = 0; j < 10; j++)
            {
                labels.Add(new Label(row, "0", Style.Note) { Size = new(80, 36) });
                new Icon(row, "coin", 36);
            }
        }
        Console.WriteLine($"{Game.All<Widget>().Count()} widgets");
        string[] numbers = [.. Enumerable.Range(0, 100).Select(static number => number.ToString())];

        Report("nothing changes", game, window, static _ => { });
        Report("10 labels change", game, window, frame =>
        {
            for (var i = 0; i < 10; i++) labels[(frame * 10 + i) % labels.Count].Text = numbers[(frame + i) % 100];
        });
        Report("10 widgets move", game, window, frame =>
        {
            for (var i = 0; i < 10; i++) labels[(frame * 10 + i) % labels.Count].At = new(0, frame % 3);
        });
        canvas.Destroy();
        OpenWindows(window);
        window?.Dispose();
    }

    private static void Report(string what, Game game, WindowHost? window, Action<int> change)
    {
        var watch = new Stopwatch();
        var best = double.MaxValue;
        long bytes = 0;
        for (var frame = 0; frame < Frames; frame++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            watch.Restart();
            change(frame);
            game.Frame();
            if (window is not null)
            {
                Raylib_cs.Raylib.BeginDrawing();
                game.Draw();
            }
            watch.Stop();
            bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            if (window is not null) Raylib_cs.Raylib.EndDrawing();
            game.EndFrame();
            // The best of many rounds: what others do on the machine is not ours.
            if (frame > Frames / 2) best = Math.Min(best, watch.Elapsed.TotalMilliseconds);
        }
        Console.WriteLine($"{what}: {best:0.000} ms and {bytes} bytes a frame");
    }

    /// <summary>
    /// The first opening builds the window; later ones only fill it. The best of many rounds counts. The very first screen of a program
    /// also pays for the list of all screens and for compiling what they share: in the game that is the splash, so it comes first here too.
    /// With a window the pictures of its widgets are drawn as well; each round begins without any.
    /// </summary>
    private static void OpenWindows(WindowHost? window)
    {
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eLoadingState);
        var start = Stopwatch.StartNew();
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.SplashPanel, new SplashProperties());
        Game.Current.Frame();
        Console.WriteLine($"the splash opens in {start.Elapsed.TotalMilliseconds:0} ms");
        Game.Current.Advance(1);
        UIFrame.Instance.OpenWindow(UIController.UIWindowName.GameLoadingPanel);
        Game.Current.Advance(1);

        double first = double.MaxValue, again = double.MaxValue, coldest = 0;
        for (var round = 0; round < 60; round++)
        {
            ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
            Game.Current.Advance();
            Game.Service<AssetStore>().Rescan();
            var cold = Open();
            if (round == 0) coldest = cold;
            (first, again) = (Math.Min(first, cold), Math.Min(again, Open()));
        }
        Console.WriteLine($"{(window is null ? "" : "drawn too, ")}a popup of 30 widgets opens in {first:0.00} ms the first time and {again:0.00} ms afterwards; the very first one after the loading screen in {coldest:0.0} ms");

        double Open()
        {
            var watch = Stopwatch.StartNew();
            UIFrame.Instance!.ShowPanel(nameof(GenericErrorPanel),
                new GenericErrorProperties(GenericErrorPopupType.KitSlotFullWarning, null, false, true, null, null));
            Game.Current.Frame();
            if (window is not null)
            {
                Raylib_cs.Raylib.BeginDrawing();
                Game.Current.Draw();
            }
            var time = watch.Elapsed.TotalMilliseconds;
            if (window is not null) Raylib_cs.Raylib.EndDrawing();
            UIFrame.Instance.HidePanel(nameof(GenericErrorPanel));
            Game.Current.Advance(1);
            return time;
        }
    }
}
