using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The two sticks are for a hand that touches the screen. Whoever plays with mouse, keys or gamepad doesn't see them: his mouse leads the scope itself. They come
/// back as soon as somebody drags one where it stands.
/// </summary>
public static class Sticks
{
    private const string Held = "SticksInHand";

    /// <summary>What is said of a stick, and what it is for a mouse with its keyboard, and for a gamepad.</summary>
    private static readonly (string Stick, string Mouse, string Pad)[] Words =
    [
        ("THE JOYSTICK", "A AND D", "THE STICK"),
        ("This stick aims", "A and D aim", "This stick aims"),
        ("YELLOW STICK", "MOUSE BUTTON", "BUTTON A"),
        ("YELLOW CONTROL", "MOUSE BUTTON", "BUTTON A"),
        ("THE STICK:", "THE MOUSE BUTTON:", "BUTTON A:"),
        ("THE STICK,", "THE MOUSE BUTTON,", "BUTTON A,"),
        ("the yellow stick", "the mouse button", "button A"),
        ("this stick", "the mouse button", "button A"),
    ];

    public static bool AreInHand
    {
        get => Preferences.GetInt(Held) == 1;
        set { if (value != AreInHand) Preferences.Set(Held, value ? 1 : 0); }
    }

    /// <summary>Nobody is told to hold a stick that he doesn't see.</summary>
    public static string InWords(string line)
    {
        if (AreInHand) return line;
        foreach (var (stick, mouse, pad) in Words) line = line.Replace(stick, KeyCap.IsPad ? pad : mouse);
        // One drags a mouse, not its button; a gamepad's scope finds the ball by itself.
        return !line.Contains("DRAG") ? line : KeyCap.IsPad ? line.Replace("DRAG", "HOLD") : line.Replace("MOUSE BUTTON", "MOUSE");
    }
}
