using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>A native window. The game advances in sixtieths of a second; pictures are drawn as often as the screen and the machine allow.</summary>
public sealed unsafe class WindowHost : Host, IDisposable
{
    private const int MostUpdatesPerPicture = 20;

    /// <summary>More than any screen has; a window that is much larger ends the game.</summary>
    private const int MostPixels = 8192;

    private const string NoWindow = "No window can be opened. The game needs a display and a graphics driver with OpenGL 3.3.";

    private readonly QuickClicks quickClicks = new();
    private readonly Keystrokes keystrokes = new();
    private readonly PadReader pad;
    private readonly Predicate<Key> released;
    private bool wasFocused;
    private readonly Desktop desktop = new();
    private Reminders? reminders;
    private volatile bool shallComeForward;
    private long keptLast;

    /// <summary>The words with which the program is started again for this player.</summary>
    public IReadOnlyList<string> Comeback { get; init; } = [];

    /// <summary>For films: so many updates for each picture, as fast as this machine can, and no waiting. 0 follows the clock.</summary>
    public int UpdatesForEachPicture { get; set; }

    /// <summary>For sheets of single moments: the game runs as fast as this machine can, and nothing is drawn but what is wanted.</summary>
    public Func<bool>? WantsPicture { get; set; }

    public WindowHost(string title, int width = 1280, int height = 720)
    {
        SystemMemory.Save();
        pad = new PadReader(Gamepad);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        released = IsReleased;
        // Minimised, it would else sleep until somebody touches it, and hear nothing.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        // Without a display Raylib would go on and crash: its own complaint is the last moment to say what is missing.
        Raylib.SetTraceLogCallback(&GiveUpWithoutWindow);
        Raylib.InitWindow(Math.Min(width, MostPixels), Math.Min(height, MostPixels), title);
        Raylib.SetTraceLogCallback(null);
        if (!Raylib.IsWindowReady()) throw new InvalidOperationException(NoWindow);
        Raylib.SetWindowMinSize(640, 360);
        FitScreen(width, height);
        Raylib.SetExitKey(KeyboardKey.Null);
    }

    /// <summary>On a small screen nothing hangs over its edge: the window's own frame finds room, too.</summary>
    private static void FitScreen(int width, int height)
    {
        const int frame = 40;
        var screen = Raylib.GetCurrentMonitor();
        var (wide, high) = (Raylib.GetMonitorWidth(screen), Raylib.GetMonitorHeight(screen));
        if (wide <= 0 || (wide >= width && high >= height)) return;
        var (w, h) = (Math.Min(width, wide), Math.Min(height, high - frame));
        Raylib.SetWindowSize(w, h);
        Raylib.SetWindowPosition((wide - w) / 2, (high - h + frame) / 2);
    }

    /// <summary>Where everybody looks for pictures, even if there are none yet.</summary>
    public override string PicturesFolder => Environment.GetFolderPath(Environment.SpecialFolder.MyPictures,
        Environment.SpecialFolderOption.DoNotVerify) is { Length: > 0 } folder ? folder : base.PicturesFolder;
    public override int Width => Raylib.GetScreenWidth();
    public override int Height => Raylib.GetScreenHeight();
    public override bool IsLive => true;
    public override DateTimeOffset UtcNow => DateTimeOffset.UtcNow;
    public override int RefreshRate => Math.Max(Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()), 30);

    public override bool IsFullScreen
    {
        get => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set { if (value != IsFullScreen) Raylib.ToggleBorderlessWindowed(); }
    }

    public override string Clipboard { get => Raylib.GetClipboardText_(); set => Raylib.SetClipboardText(value); }

    public override bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https" or "mailto"))
        {
            Log.Warn("An address that is none was not opened.");
            return false;
        }
        try
        {
            Process.Start(new ProcessStartInfo(address) { UseShellExecute = true });
            return true;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            Log.Warn($"This machine has no program that opens {uri.Scheme} addresses.");
            return false;
        }
    }

    public override bool KeepsScreenOn
    {
        get => base.KeepsScreenOn;
        set => desktop.KeepScreenOn(base.KeepsScreenOn = value);
    }

    public override void Introduce(SkiaSharp.SKBitmap sign, SkiaSharp.SKBitmap name, SkiaSharp.SKColor colour)
    {
        Raylib.SetWindowIcon(Seen(sign));
        var title = Raylib.LoadTextureFromImage(Seen(name));
        Raylib.SetTextureFilter(title, TextureFilter.Bilinear);
        // As large as it stands on a canvas of 1080 units.
        var (width, height) = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var scale = height / 1080f;
        Raylib.BeginDrawing();
        Raylib.ClearBackground(new Color(colour.Red, colour.Green, colour.Blue, (byte)255));
        Raylib.DrawTextureEx(title, new Vector2(width - name.Width * scale, height - name.Height * scale) / 2, 0, scale, Color.White);
        Raylib.EndDrawing();
        Raylib.UnloadTexture(title);

        static Raylib_cs.Image Seen(SkiaSharp.SKBitmap picture) => new()
        {
            Data = (void*)picture.GetPixels(), Width = picture.Width, Height = picture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
        };
    }

    public override void GiveMemoryBack(int megabytes)
    {
        var taken = GC.GetGCMemoryInfo().TotalCommittedBytes;
        if (keptLast == 0) keptLast = taken;
        if (taken - keptLast < (long)megabytes << 20) return;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        SystemMemory.GiveBack();
        keptLast = GC.GetGCMemoryInfo().TotalCommittedBytes;
    }

    public override bool IsInFront => Raylib.IsWindowFocused() && !Raylib.IsWindowMinimized();
    public override void Notify(string title, string text) => Desktop.Notify(title, text, ComeForward);

    /// <summary>Reminds somebody who does not play.</summary>
    /// <returns>Whether he has clicked it; that may take hours.</returns>
    public static bool Remind(string title, string text) => Desktop.IsClicked(title, text);

    public override void LeaveReminders(IReadOnlyList<Reminder> left) => (reminders ??= new(DataFolder, Comeback)).Leave(left);
    public override void ComeForward() => shallComeForward = true;

    /// <summary>Runs the game until its window is closed.</summary>
    public void Run(Game game)
    {
        var clock = Stopwatch.StartNew();
        double owed = 0, last = 0, nextPicture = 0;
        var (paused, isAwake) = (false, false);
        // A window that nobody sees can ask nothing.
        while (!QuitRequested && !(Raylib.WindowShouldClose() && (paused || MayClose?.Invoke() != false)))
        {
            var now = clock.Elapsed.TotalSeconds;
            owed = SecondsOwed(owed + now - last);
            last = now;
            if (shallComeForward) Show();
            var isMinimised = Raylib.IsWindowMinimized();
            if (paused != (isMinimised && !isAwake)) Pause(game, paused = !paused);
            if (paused)
            {
                owed = 0;
                Rest(0.1);
                // What he does in other windows is not for the game.
                ForgetEvents();
                continue;
            }
            if (owed < Clock.FrameSeconds)
            {
                // Nothing has changed since the last picture: the processor may rest. What the player does meanwhile counts for the next one.
                Rest(Clock.FrameSeconds - owed);
                continue;
            }
            while (owed >= Clock.FrameSeconds)
            {
                owed -= Clock.FrameSeconds;
                game.Frame();
                isAwake = StaysAwake;
                if (HidesArrow != Raylib.IsCursorHidden()) ShowArrow(!HidesArrow);
                ForgetEvents();
                if (owed >= Clock.FrameSeconds) game.EndFrame();
            }
            pad.Shake(Vibrator.Instance.Strength);
            // Half an update early is on time: the machine would never meet the moment exactly.
            if (!isMinimised && (WantsPicture?.Invoke() ?? (UpdatesForEachPicture > 0 || now + Clock.FrameSeconds / 2 >= nextPicture)))
            {
                nextPicture = now + 1.0 / TargetFrameRate;
                Draw(game);
            }
            else Raylib.PollInputEvents();
            ReadInput();
            game.EndFrame();
        }
    }

    /// <summary>Seconds of the game that are to be made up for. After a long halt nobody wants to see all of it at once.</summary>
    private double SecondsOwed(double seconds) => WantsPicture != null ? Clock.FrameSeconds
        : UpdatesForEachPicture > 0 ? (UpdatesForEachPicture + 0.5) * Clock.FrameSeconds
        : Math.Min(seconds, MostUpdatesPerPicture * Clock.FrameSeconds);

    private void Show()
    {
        shallComeForward = false;
        if (Raylib.IsWindowMinimized()) Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    private void Pause(Game game, bool on)
    {
        game.Pause(on);
        desktop.KeepScreenOn(KeepsScreenOn && !on);
        if (on) pad.Shake(0);
    }

    private void Rest(double seconds)
    {
        Raylib.WaitTime(seconds);
        Raylib.PollInputEvents();
        ReadInput();
    }

    private static void Draw(Game game)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        game.Draw();
        Raylib.EndDrawing();
    }

    public void Dispose()
    {
        reminders?.Finish();
        pad.Dispose();
        Raylib.CloseWindow();
    }

    /// <summary>No window; and the codes for no OpenGL, too old a version of it, and no fitting picture format.</summary>
    private static readonly string[] Hopeless = ["Failed to initialize", "Error: 65542", "Error: 65543", "Error: 65545"];

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void GiveUpWithoutWindow(int level, sbyte* text, sbyte* values)
    {
        if (level < (int)TraceLogLevel.Warning) return;
        var said = Logging.GetLogMessage((nint)text, (nint)values);
        if (!Array.Exists(Hopeless, each => said.Contains(each, StringComparison.Ordinal))) return;
        Console.Error.WriteLine(NoWindow);
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            Console.Error.WriteLine("DISPLAY is not set: is this a terminal without a desktop?");
        Environment.Exit(1);
    }

    /// <summary>To be called once after each time that the window library has asked for news.</summary>
    private void ReadInput()
    {
        var mouse = Raylib.GetMousePosition();
        ReadButton(0, MouseButton.Left, mouse, quickClicks.TakeLost());
        ReadButton(1, MouseButton.Right, mouse, false);
        Hover = mouse;
        Wheel += Raylib.GetMouseWheelMove();
        for (var code = Raylib.GetKeyPressed(); code != 0; code = Raylib.GetKeyPressed()) keystrokes.Press(code);
        for (var letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            // What is no single letter, such as a face, nobody could draw.
            if (letter <= char.MaxValue) keystrokes.Write((char)letter);
        keystrokes.Tell(this, Game.Service<Canvases>().Pointers.Focus != null);
        // Keys that were struck together count as held together, even if they are up again by the end of the picture.
        KeysHeld.RemoveWhere(released);
        var isFocused = Raylib.IsWindowFocused();
        HasLostHand |= pad.Read() || wasFocused && !isFocused;
        wasFocused = isFocused;
    }

    private static void ShowArrow(bool on)
    {
        if (on) Raylib.ShowCursor();
        else Raylib.HideCursor();
    }

    private void ReadButton(int id, MouseButton button, Vector2 at, bool wasQuick)
    {
        var known = Touches.FindIndex(touch => touch.Id == id);
        if (Raylib.IsMouseButtonPressed(button) || wasQuick)
        {
            Gamepad.IsInHand = false;
            if (known >= 0) Touches.RemoveAt(known);
            Touches.Add(new Touch(id, (id == 0 ? quickClicks.TakePress() : null) ?? at, TouchPhase.Began));
        }
        // A press that no update has seen yet stays a press, even if the button is up again: it ends one update later.
        else if (known >= 0 && Touches[known].Phase != TouchPhase.Began)
        {
            var moved = Touches[known].Position != at;
            var phase = !Raylib.IsMouseButtonDown(button) ? TouchPhase.Ended
                : moved || Touches[known].Phase == TouchPhase.Moved ? TouchPhase.Moved
                : TouchPhase.Stationary;
            Touches[known] = new Touch(id, at, phase);
        }
    }

    private bool IsReleased(Key key) => !KeysPressed.Contains(key) && !Keys.IsDown(key) && !Gamepad.Holds(key);
}
