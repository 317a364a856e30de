using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// What the game stands on: a window with its pointer, or neither. Nothing in the game asks which one it is.
/// </summary>
public abstract class Host
{
    /// <summary>Size of the window in pixels.</summary>
    public abstract int Width { get; }
    public abstract int Height { get; }

    /// <summary>Fingers and mouse, measured in pixels from the upper left corner. The mouse is touch 0.</summary>
    public List<Touch> Touches { get; } = [];

    /// <summary>Keys that went down since the last update.</summary>
    public HashSet<Key> KeysPressed { get; } = [];

    /// <summary>Those that went down once more in that time: fingers may be quicker than pictures.</summary>
    public List<Key> KeysPressedAgain { get; } = [];

    public HashSet<Key> KeysHeld { get; } = [];

    /// <summary>Its buttons count as keys.</summary>
    public Gamepad Gamepad { get; }

    protected Host() => Gamepad = new Gamepad(this);

    /// <summary>Characters typed since the last update.</summary>
    public List<char> Typed { get; } = [];

    /// <summary>How far the wheel turned since the last update; up is positive.</summary>
    public float Wheel { get; set; }

    /// <summary>Where the mouse is, pressed or not.</summary>
    public Vector2 Hover { get; set; }

    public abstract string Clipboard { get; set; }

    /// <summary>Where the game keeps its files. Preferences lie beside it, not inside.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The window covers the whole screen.</summary>
    public virtual bool IsFullScreen { get; set; }

    /// <summary>Something in the picture stands for the mouse's own arrow. Who wants that says so anew in each update.</summary>
    public bool HidesArrow { get; set; }

    /// <summary>The screen does not go dark although nobody touches anything: somebody may be watching.</summary>
    public virtual bool KeepsScreenOn { get; set; }

    /// <summary>What is let go in this update nobody has let go: the player was taken to another window, or his gamepad has lost its cable.</summary>
    public bool HasLostHand { get; set; }

    /// <summary>Somebody else may come at any moment: the game goes on although its window is minimised. Who wants that says so anew in each update.</summary>
    public bool StaysAwake { get; set; }

    /// <summary>The reminder that the player has clicked: the game was started by it.</summary>
    public Reminder? OpenedBy { get; set; }

    /// <summary>Draws at most so many pictures a second, and never more than there are updates.</summary>
    public int TargetFrameRate { get; set; } = 60;

    public bool QuitRequested { get; set; }

    /// <summary>Asked when somebody closes the window. If it says no, the game goes on, and has told him why.</summary>
    public Func<bool>? MayClose { get; set; }

    /// <summary>Where a person looks for a picture that was saved.</summary>
    public virtual string PicturesFolder => DataFolder;

    public abstract bool OpenAddress(string address);

    /// <summary>True where a person watches and listens: pictures are drawn, sounds heard, and loads take the time they take.</summary>
    public virtual bool IsLive => false;

    /// <summary>The date and time of day. Without a window it begins on the same day each time, and passes with the game.</summary>
    public virtual DateTimeOffset UtcNow => new DateTimeOffset(2026, 1, 1, 12, 0, 0, TimeSpan.Zero).AddSeconds(Game.Current.Clock.RealNow);

    /// <summary>How often the screen shows a new picture in a second.</summary>
    public virtual int RefreshRate => 60;

    /// <summary>Before there is a picture, the desktop shows a sign, and the window the name of the game on a colour.</summary>
    public virtual void Introduce(SkiaSharp.SKBitmap sign, SkiaSharp.SKBitmap name, SkiaSharp.SKColor colour) { }

    /// <summary>The window comes before all others. Any thread may ask for it.</summary>
    public virtual void ComeForward() { }

    /// <summary>
    /// Gives back to the machine what nobody needs any more. It may take a tenth of a second in which nothing moves and nothing sounds: right when one
    /// picture makes way for another.
    /// </summary>
    /// <param name="megabytes">Only if it has taken so many more since the last time.</param>
    public virtual void GiveMemoryBack(int megabytes) { }

    /// <summary>The player has the game before him, and has not turned to another window.</summary>
    public virtual bool IsInFront => true;

    /// <summary>Shows a notice on the desktop, for whoever looks elsewhere. Any thread may ask for it.</summary>
    public virtual void Notify(string title, string text) { }

    /// <summary>The desktop shows these in their time, though no game runs by then. They take the place of all that were left with it before.</summary>
    public virtual void LeaveReminders(IReadOnlyList<Reminder> reminders) { }

    /// <summary>An update has seen them: what begins or happens once is over, and what lasts goes on.</summary>
    internal void ForgetEvents()
    {
        Touches.RemoveAll(static touch => touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled);
        for (var i = 0; i < Touches.Count; i++) Touches[i] = Touches[i] with { Phase = TouchPhase.Stationary };
        KeysPressed.Clear();
        KeysPressedAgain.Clear();
        Typed.Clear();
        Wheel = 0;
        HasLostHand = HidesArrow = StaysAwake = false;
    }
}

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

public readonly record struct Touch(int Id, Vector2 Position, TouchPhase Phase);

public enum Key { None, Escape, Enter, Space, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, Shift, Control,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12 }
