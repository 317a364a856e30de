using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The two sticks are for a hand that touches the screen. Whoever plays with mouse, keys or gamepad doesn't see them: his mouse leads the scope
/// itself. They come back as soon as somebody drags one where it stands.
/// </summary>
public static class Sticks
{
    private const string Held = "SticksInHand";

    /// <summary>What is said of a stick, and what it is for a mouse with its keyboard, for the keyboard alone, and for a gamepad.</summary>
    private static readonly (string Stick, string Mouse, string Keys, string Pad)[] Words =
    [
        ("THE JOYSTICK", "A AND D", "A AND D", "THE STICK"),
        ("This stick aims", "A and D aim", "A and D aim", "This stick aims"),
        ("THE <color=#FFFF00>YELLOW STICK", "THE <color=#FFFF00>MOUSE BUTTON", "<color=#FFFF00>SPACE", "<color=#FFFF00>BUTTON A"),
        ("THE <color=#FFFF00>YELLOW CONTROL", "THE <color=#FFFF00>MOUSE BUTTON", "<color=#FFFF00>SPACE", "<color=#FFFF00>BUTTON A"),
        ("THE YELLOW STICK", "THE MOUSE BUTTON", "SPACE", "BUTTON A"),
        ("YELLOW STICK", "MOUSE BUTTON", "SPACE", "BUTTON A"),
        ("THE STICK:", "THE MOUSE BUTTON:", "SPACE:", "BUTTON A:"),
        ("THE STICK,", "THE MOUSE BUTTON,", "SPACE,", "BUTTON A,"),
        ("the yellow stick", "the mouse button", "Space", "button A"),
        ("this stick", "the mouse button", "Space", "button A"),
        ("PLACE THE PITCH MARKER", "PLACE THE PITCH MARKER", "USE THE ARROWS: PITCH MARKER", "USE THE STICK: PITCH MARKER"),
        ("ACTIVATE ABILITY</color>", "ACTIVATE ABILITY</color>", "ACTIVATE ABILITY</color> WITH F", "ACTIVATE ABILITY</color> WITH Y"),
        ("YOU SWIPED", "YOU SWIPED", "YOU LET GO", "YOU LET GO"),
        ("SWIPE", "SWIPE", "LET GO", "LET GO"),
        ("Swipe when", "Swipe when", "Let go when", "Let go when"),
        ("PULL & RELEASE TO BOWL", "PULL & RELEASE TO BOWL", "HOLD SPACE TO PULL, RELEASE TO BOWL", "HOLD A TO PULL, RELEASE TO BOWL"),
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
        var inHand = KeyCap.InHand;
        foreach (var (stick, mouse, keys, pad) in Words) line = line.Replace(stick, inHand switch { InHand.Pad => pad, InHand.Keys => keys, _ => mouse });
        // One drags a mouse, not its button; without it the scope finds the ball by itself.
        return !line.Contains("DRAG") ? line : inHand == InHand.Mouse ? line.Replace("MOUSE BUTTON", "MOUSE") : line.Replace("DRAG", "HOLD");
    }
}
