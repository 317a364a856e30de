/*
 * Translates keys between the game and the window library, both ways, through one table built at
 * first use, and asks the library whether a key is held.
 */
using Raylib_cs;

namespace Quorvale.Engine;

internal static class Keys
{
    /// <summary>
    /// The enum's values come sorted, so a key's number is its row only while they run from 0
    /// without gaps. A key whose name the library lacks makes the parse throw here.
    /// </summary>
    private static readonly (Key Ours, KeyboardKey Theirs)[] Pairs = [.. Enum.GetValues<Key>().Select(key => (key, Translate(key)))];

    public static KeyboardKey ToRaylib(Key key) => Pairs[(int)key].Theirs;

    /// <summary>Shift and Control are there twice.</summary>
    public static bool IsDown(Key key) => Raylib.IsKeyDown(ToRaylib(key))
        || (key == Key.Shift && Raylib.IsKeyDown(KeyboardKey.RightShift)) || (key == Key.Control && Raylib.IsKeyDown(KeyboardKey.RightControl));

    public static Key FromRaylib(KeyboardKey key)
    {
        foreach (var (ours, theirs) in Pairs)
            if (theirs == key) return ours;
        // The table holds only the left-hand twins, so the right ones are matched here.
        return key switch { KeyboardKey.RightShift => Key.Shift, KeyboardKey.RightControl => Key.Control, _ => Key.None };
    }

    private static KeyboardKey Translate(Key key) => key switch
    {
        Key.None => KeyboardKey.Null,
        Key.Shift => KeyboardKey.LeftShift,
        Key.Control => KeyboardKey.LeftControl,
        _ => Enum.Parse<KeyboardKey>(key.ToString()),
    };
}
