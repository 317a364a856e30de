using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>
/// The window library asks for the mouse once a picture, and a click that begins and ends between two pictures is lost on it.
/// The same with the place of a press: a fast hand is somewhere else by the end of the picture. On X11 this listens beside it and tells of
/// both; elsewhere it does nothing.
/// </summary>
internal sealed unsafe class QuickClicks
{
    private const int GenericEvent = 35, AllMasters = 1, RawPress = 15, RawRelease = 16;

    /// <summary>Milliseconds. A press that the game hears of later than this is not the one that was noted here.</summary>
    private const int StillNew = 150;

    private readonly ConcurrentQueue<(int Button, int X, int Y)> clicks = new();
    private volatile Press? press;
    private int seen;

    public QuickClicks()
    {
        if (!OperatingSystem.IsLinux() || string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))) return;
        new Thread(Listen) { IsBackground = true, Name = "quick clicks" }.Start();
    }

    /// <summary>Whether there was a left click that the window library did not notice. To be asked once a picture.</summary>
    public bool TakeLost()
    {
        if (Raylib.IsMouseButtonPressed(MouseButton.Left)) seen++;
        var lost = false;
        while (clicks.TryPeek(out var click))
        {
            // A click that was noticed is over as soon as its release is heard here.
            if (seen > 0) { seen--; clicks.TryDequeue(out _); continue; }
            if (lost) break;
            clicks.TryDequeue(out _);
            var corner = Raylib.GetWindowPosition();
            lost = Raylib.IsWindowFocused() && click.X >= corner.X && click.Y >= corner.Y
                && click.X < corner.X + Raylib.GetScreenWidth() && click.Y < corner.Y + Raylib.GetScreenHeight();
        }
        return lost;
    }

    /// <summary>Where the left button has just gone down, in the window.</summary>
    public Vector2? TakePress()
    {
        var last = press;
        press = null;
        return last == null || Environment.TickCount64 - last.Time > StillNew ? null : new Vector2(last.X, last.Y) - Raylib.GetWindowPosition();
    }

    private sealed record Press(int X, int Y, long Time);

    private void Listen()
    {
        try
        {
            var display = XOpenDisplay(0);
            if (display == 0 || XQueryExtension(display, "XInputExtension", out var opcode, out _, out _) == 0) return;
            int major = 2, minor = 2;
            if (XIQueryVersion(display, ref major, ref minor) != 0) return;
            var root = XDefaultRootWindow(display);
            var bits = stackalloc byte[4];
            foreach (var kind in new[] { RawPress, RawRelease }) bits[kind / 8] |= (byte)(1 << kind % 8);
            var mask = new EventMask { Device = AllMasters, Length = 4, Bits = bits };
            XISelectEvents(display, root, &mask, 1);
            XFlush(display);
            var heard = stackalloc byte[256];
            while (XNextEvent(display, heard) == 0)
            {
                var cookie = (Cookie*)heard;
                if (cookie->Type != GenericEvent || cookie->Extension != opcode || XGetEventData(display, cookie) == 0) continue;
                var button = *(int*)(cookie->Data + 56);
                if (button == 1)
                {
                    XQueryPointer(display, root, out _, out _, out var x, out var y, out _, out _, out _);
                    if (cookie->Kind == RawRelease) clicks.Enqueue((button, x, y));
                    else press = new Press(x, y, Environment.TickCount64);
                }
                XFreeEventData(display, cookie);
            }
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.Info("Very short clicks are not noticed on this machine.");
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct EventMask { public int Device, Length; public byte* Bits; }

    [StructLayout(LayoutKind.Explicit)]
    private struct Cookie
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public int Extension;
        [FieldOffset(36)] public int Kind;
        [FieldOffset(48)] public byte* Data;
    }

    [DllImport("libX11.so.6")] private static extern nint XOpenDisplay(nint name);
    [DllImport("libX11.so.6")] private static extern nint XDefaultRootWindow(nint display);
    [DllImport("libX11.so.6")] private static extern int XFlush(nint display);
    [DllImport("libX11.so.6")] private static extern int XNextEvent(nint display, byte* into);
    [DllImport("libX11.so.6")] private static extern int XGetEventData(nint display, Cookie* cookie);
    [DllImport("libX11.so.6")] private static extern void XFreeEventData(nint display, Cookie* cookie);
    [DllImport("libX11.so.6", CharSet = CharSet.Ansi)]
        private static extern int XQueryExtension(nint display, string name, out int opcode, out int firstEvent, out int firstError);
    [DllImport("libX11.so.6")] private static extern int XQueryPointer(nint display, nint window, out nint root, out nint child, out int x, out int y,
        out int inX, out int inY, out uint keys);
    [DllImport("libXi.so.6")] private static extern int XIQueryVersion(nint display, ref int major, ref int minor);
    [DllImport("libXi.so.6")] private static extern int XISelectEvents(nint display, nint window, EventMask* masks, int count);
}
