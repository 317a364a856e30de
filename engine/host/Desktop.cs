/*
 * Talks to the Linux desktop through libdbus, on pool threads so that the game does not wait for
 * answers. Each request opens a private connection: the one that keeps the screen on is held open
 * until the wish changes, the one for a notice lasts until that notice is clicked, closed or given
 * up. Ask builds and sends the calls, with Words writing their arguments in order, and FirstNumber
 * reads the number that answers and signals begin with. Hear compares that number to tell one
 * notice from another.
 */
using System.Runtime.InteropServices;

namespace Quorvale.Engine;

/// <summary>
/// The desktop around the window: it leaves the screen on while somebody plays, and shows notices while the game is out of sight. On Linux one
/// asks for both over the bus on which programs talk; where there is none, nothing happens.
/// </summary>
internal sealed unsafe class Desktop
{
    /// <summary>
    /// Patience is in milliseconds: the longest wait for a reply, and for one round of listening.
    /// </summary>
    private const int Session = 0, Patience = 2000;
    /// <summary>
    /// D-Bus type codes: string, unsigned and signed 32-bit number, array.
    /// </summary>
    private const int Text = 's', Number = 'u', Whole = 'i', List = 'a';

    /// <summary>
    /// Tasks may overlap; only one at a time may open or close playing.
    /// </summary>
    private readonly Lock gate = new();
    private volatile bool shallBeOn;
    /// <summary>
    /// The open connection while the screen is kept on, otherwise 0.
    /// </summary>
    private nint playing;

    /// <summary>The screen stays on for as long as the line stands on which that was asked.</summary>
    public void KeepScreenOn(bool isOn)
    {
        // Set before the task is queued: tasks may run in another order than the calls, and so
        // read the latest wish instead of carrying their own.
        shallBeOn = isOn;
        Quietly(Apply);
    }

    /// <summary>Shows a notice. Whoever clicks it wants to come here.</summary>
    public static void Notify(string title, string text, Action clicked) => Quietly(() =>
    {
        // This runs on the task's thread, and so does clicked, not on the thread that called
        // Notify.
        if (IsClicked(title, text)) clicked();
    });

    private const string Notices = "org.freedesktop.Notifications";
    private static readonly TimeSpan LongestNotice = TimeSpan.FromHours(12);

    /// <summary>Shows a notice and waits until it is clicked, or gone.</summary>
    public static bool IsClicked(string title, string text)
    {
        // The double negation leaves when there is no connection, and still gives bus a value for
        // the lines below.
        if (Open() is not (not 0 and var bus)) return false;
        // Asked for before the notice is sent, so that even a very quick click is heard.
        dbus_bus_add_match(bus, $"type='signal',interface='{Notices}'", 0);
        // The service expects exactly this order of types. 0 replaces no earlier notice, "default"
        // is the action of a click on the notice itself, and -1 leaves its duration to the
        // desktop.
        var notice = Ask(bus, Notices, "/org/freedesktop/Notifications", "Notify", words => words
            .Add("Quorvale").Add(Number, 0).Add("applications-games").Add(title).Add(text).AddList("default", "Play").AddEmpty("{sv}").Add(Whole, -1));
        var answer = notice == 0 ? "" : Hear(bus, notice, DateTime.UtcNow + LongestNotice);
        Close(bus);
        return answer == "ActionInvoked";
    }

    /// <summary>What becomes of a notice: it is clicked, or closed.</summary>
    private static string Hear(nint bus, uint notice, DateTime end)
    {
        // Each round waits at most Patience, so the end is noticed about two seconds late at
        // worst. A lost connection also ends the loop, with an empty answer.
        while (DateTime.UtcNow < end && dbus_connection_read_write(bus, Patience) != 0)
            while (dbus_connection_pop_message(bus) is not 0 and var message)
            {
                // The rule lets signals about other programs' notices through as well, hence the
                // comparison of numbers.
                var news = Array.Find(["ActionInvoked", "NotificationClosed"],
                    each => dbus_message_is_signal(message, Notices, each) != 0 && FirstNumber(message) == notice);
                dbus_message_unref(message);
                if (news != null) return news;
            }
        return "";
    }

    private static uint FirstNumber(nint message)
    {
        var place = stackalloc nint[Words.Size];
        uint number = 0;
        // The type is checked first because the library writes as many bytes as the argument has:
        // a string's pointer would not fit into number.
        if (dbus_message_iter_init(message, place) != 0 && dbus_message_iter_get_arg_type(place) == Number) dbus_message_iter_get_basic(place, &number);
        return number;
    }

    private void Apply()
    {
        lock (gate)
        {
            // Nothing to do when wish and connection agree. After a failed Open, playing is still
            // 0, so the next call with true tries again.
            if (shallBeOn == (playing != 0)) return;
            if (!shallBeOn) Close(playing);
            playing = shallBeOn ? Open() : 0;
            // The number that comes back is not needed: closing the connection withdraws the
            // request.
            if (playing != 0)
                Ask(playing, "org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver", "Inhibit",
                    static words => words.Add("Quorvale").Add("A game is on"));
        }
    }

    /// <summary>Nobody waits for it.</summary>
    private static void Quietly(Action ask)
    {
        if (!OperatingSystem.IsLinux()) return;
        Task.Run(() =>
        {
            // The library is bound at the first call into it, so its absence shows here and not
            // when the game starts.
            try { ask(); }
            catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
            {
                Log.Info("There is no desktop that could be asked for anything.");
            }
        });
    }

    private static nint Open()
    {
        // Private, because a shared connection must not be closed, and closing is how a request
        // ends here.
        var bus = dbus_bus_get_private(Session, 0);
        // Or the library would end the game with the desktop's session.
        if (bus != 0) dbus_connection_set_exit_on_disconnect(bus, 0);
        return bus;
    }

    private static void Close(nint bus)
    {
        // Apply relies on this when nothing was open.
        if (bus == 0) return;
        // libdbus wants a private connection closed before its last reference is dropped.
        dbus_connection_close(bus);
        dbus_connection_unref(bus);
    }

    /// <returns>The number that comes back; 0 where nobody answers.</returns>
    private static uint Ask(nint bus, string who, string where, string what, Func<Words, Words> say)
    {
        // who serves as both bus name and interface, so Ask suits only services where the two are
        // equal.
        var message = dbus_message_new_method_call(who, where, who, what);
        var place = stackalloc nint[Words.Size];
        dbus_message_iter_init_append(message, place);
        say(new Words(place));
        // Blocks until the reply, an error or the end of Patience; the last two give 0.
        var answer = dbus_connection_send_with_reply_and_block(bus, message, Patience, 0);
        dbus_message_unref(message);
        if (answer == 0) return 0;
        var number = FirstNumber(answer);
        dbus_message_unref(answer);
        return number;
    }

    /// <summary>What is said, one word after the other.</summary>
    private readonly struct Words(nint* place)
    {
        /// <summary>Room for the library's own notes on where it writes.</summary>
        public const int Size = 16;

        public Words Add(string text)
        {
            // The library takes the address of the pointer and copies the text, so the letters can
            // be freed right after.
            var letters = Marshal.StringToCoTaskMemUTF8(text);
            dbus_message_iter_append_basic(place, Text, &letters);
            Marshal.FreeCoTaskMem(letters);
            return this;
        }

        /// <summary>
        /// kind must name a 32-bit type, as four bytes are read from number.
        /// </summary>
        public Words Add(int kind, int number)
        {
            dbus_message_iter_append_basic(place, kind, &number);
            return this;
        }

        public Words AddList(params ReadOnlySpan<string> texts)
        {
            // Until the container is closed, texts go through inside; place may continue only
            // afterwards.
            var inside = stackalloc nint[Size];
            dbus_message_iter_open_container(place, List, "s", inside);
            foreach (var text in texts) new Words(inside).Add(text);
            dbus_message_iter_close_container(place, inside);
            return this;
        }

        /// <summary>
        /// Even an empty list must name its element type: "{sv}" makes a dictionary from strings to
        /// variants.
        /// </summary>
        public Words AddEmpty(string kinds)
        {
            var inside = stackalloc nint[Size];
            dbus_message_iter_open_container(place, List, kinds, inside);
            dbus_message_iter_close_container(place, inside);
            return this;
        }
    }

    /// <summary>
    /// The library's booleans are four bytes wide, hence uint with 0 for no. A 0 passed as error
    /// means that no details are wanted.
    /// </summary>
    [DllImport("libdbus-1.so.3")] private static extern nint dbus_bus_get_private(int bus, nint error);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_connection_set_exit_on_disconnect(nint bus, uint exits);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_connection_close(nint bus);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_connection_unref(nint bus);
    [DllImport("libdbus-1.so.3")] private static extern nint dbus_connection_send_with_reply_and_block(nint bus, nint message, int milliseconds, nint error);
    [DllImport("libdbus-1.so.3", CharSet = CharSet.Ansi)]
        private static extern nint dbus_message_new_method_call(string who, string where, string face, string what);
    [DllImport("libdbus-1.so.3", CharSet = CharSet.Ansi)] private static extern void dbus_bus_add_match(nint bus, string rule, nint error);
    [DllImport("libdbus-1.so.3")] private static extern uint dbus_connection_read_write(nint bus, int milliseconds);
    [DllImport("libdbus-1.so.3")] private static extern nint dbus_connection_pop_message(nint bus);
    [DllImport("libdbus-1.so.3", CharSet = CharSet.Ansi)] private static extern uint dbus_message_is_signal(nint message, string face, string what);
    [DllImport("libdbus-1.so.3")] private static extern uint dbus_message_iter_init(nint message, nint* place);
    [DllImport("libdbus-1.so.3")] private static extern int dbus_message_iter_get_arg_type(nint* place);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_message_iter_get_basic(nint* place, void* value);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_message_unref(nint message);
    [DllImport("libdbus-1.so.3")] private static extern void dbus_message_iter_init_append(nint message, nint* place);
    [DllImport("libdbus-1.so.3")] private static extern uint dbus_message_iter_append_basic(nint* place, int kind, void* value);
    [DllImport("libdbus-1.so.3", CharSet = CharSet.Ansi)]
        private static extern uint dbus_message_iter_open_container(nint* place, int kind, string kinds, nint* inside);
    [DllImport("libdbus-1.so.3")] private static extern uint dbus_message_iter_close_container(nint* place, nint* inside);
}
