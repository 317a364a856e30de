using System.Runtime.InteropServices;

namespace Quorvale.Engine;

/// <summary>
/// The desktop around the window: it leaves the screen on while somebody plays, and shows notices while the game is out of sight. On Linux one
/// asks for both over the bus on which programs talk; where there is none, nothing happens.
/// </summary>
internal sealed unsafe class Desktop
{
    private const int Session = 0, Patience = 2000;
    private const int Text = 's', Number = 'u', Whole = 'i', List = 'a';

    private readonly Lock gate = new();
    private volatile bool shallBeOn;
    private nint playing;

    /// <summary>The screen stays on for as long as the line stands on which that was asked.</summary>
    public void KeepScreenOn(bool isOn)
    {
        shallBeOn = isOn;
        Quietly(Apply);
    }

    public static void Notify(string title, string text) => Quietly(() =>
    {
        if (Open() is not (not 0 and var bus)) return;
        Ask(bus, "org.freedesktop.Notifications", "/org/freedesktop/Notifications", "Notify", words => words
            .Add("Quorvale").Add(Number, 0).Add("applications-games").Add(title).Add(text).AddEmpty("s").AddEmpty("{sv}").Add(Whole, -1));
        Close(bus);
    });

    private void Apply()
    {
        lock (gate)
        {
            if (shallBeOn == (playing != 0)) return;
            if (!shallBeOn) Close(playing);
            playing = shallBeOn ? Open() : 0;
            if (playing != 0) Ask(playing, "org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver", "Inhibit", static words => words.Add("Quorvale").Add("A game is on"));
        }
    }

    /// <summary>Nobody waits for it.</summary>
    private static void Quietly(Action ask)
    {
        if (!OperatingSystem.IsLinux()) return;
        Task.Run(() =>
        {
            try { ask(); }
            catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException) { Log.Info("There is no desktop that could be asked for anything."); }
        });
    }

    private static nint Open()
    {
        var bus = dbus_bus_get_private(Session, 0);
        // Or the library would end the game with the desktop's session.
        if (bus != 0) dbus_connection_set_exit_on_disconnect(bus, 0);
        return bus;
    }

    private static void Close(nint bus)
    {
        if (bus == 0) return;
        dbus_connection_close(bus);
        dbus_connection_unref(bus);
    }

    private static void Ask(nint bus, string who, string where, string what, Func<Words, Words> say)
    {
        var message = dbus_message_new_method_call(who, where, who, what);
        var place = stackalloc nint[Words.Size];
        dbus_message_iter_init_append(message, place);
        say(new Words(place));
        var answer = dbus_connection_send_with_reply_and_block(bus, message, Patience, 0);
        if (answer != 0) dbus_message_unref(answer);
        dbus_message_unref(message);
    }

    /// <summary>What is said, one word after the other.</summary>
    private readonly struct Words(nint* place)
    {
        /// <summary>Room for the library's own notes on where it writes.</summary>
        public const int Size = 16;

        public Words Add(string text)
        {
            var letters = Marshal.StringToCoTaskMemUTF8(text);
            dbus_message_iter_append_basic(place, Text, &letters);
            Marshal.FreeCoTaskMem(letters);
            return this;
        }

        public Words Add(int kind, int number)
        {
            dbus_message_iter_append_basic(place, kind, &number);
            return this;
        }

        public Words AddEmpty(string kinds)
        {
            var inside = stackalloc nint[Size];
            dbus_message_iter_open_container(place, List, kinds, inside);
            dbus_message_iter_close_container(place, inside);
            return this;
        }
    }

    [DllImport("libdbus-1.so.3")] private static extern nint dbus_bus_get_private(int bus, nint error);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_connection_set_exit_on_disconnect(nint bus, uint exits);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_connection_close(nint bus);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_connection_unref(nint bus);
    [DllImport("libdbus-1.so.3")] private static extern nint dbus_connection_send_with_reply_and_block(nint bus, nint message, int milliseconds, nint error);
    [DllImport("libdbus-1.so.3", CharSet = CharSet.Ansi)] private static extern nint dbus_message_new_method_call(string who, string where, string face, string what);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_message_unref(nint message);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_message_iter_init_append(nint message, nint* place);
    [DllImport("libdbus-1.so.3")] private static extern uint dbus_message_iter_append_basic(nint* place, int kind, void* value);
    [DllImport("libdbus-1.so.3", CharSet = CharSet.Ansi)] private static extern uint dbus_message_iter_open_container(nint* place, int kind, string kinds, nint* inside);
    [DllImport("libdbus-1.so.3")] private static extern uint dbus_message_iter_close_container(nint* place, nint* inside);
}
