using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>
/// The window library tells keys and letters in two rows, and nobody knows any more which letter came before which key. Between two slow pictures somebody
/// writes his name, presses Tab and begins with his password: what follows on such a key waits for the next update, so that each letter gets where it belongs.
/// </summary>
public sealed class Keystrokes
{
    private readonly List<KeyboardKey> keys = [];
    private readonly List<char> letters = [];

    /// <param name="code">As the window library names it.</param>
    public void Press(int code) => keys.Add((KeyboardKey)code);

    public void Write(char letter) => letters.Add(letter);

    /// <summary>Hands over what counts for the next update.</summary>
    /// <param name="isWriting">A line of text has the focus; else all counts at once.</param>
    public void Tell(Host host, bool isWriting)
    {
        var count = isWriting ? FirstShare() : keys.Count;
        for (var i = 0; i < count; i++)
        {
            if (Keys.FromRaylib(keys[i]) is not (var key and not Key.None)) continue;
            if (!host.KeysPressed.Add(key)) host.KeysPressedAgain.Add(key);
            host.KeysHeld.Add(key);
            host.Gamepad.IsInHand = false;
        }
        keys.RemoveRange(0, count);
        var now = letters.Count - Math.Min(letters.Count, LettersToCome(host.KeysHeld.Contains(Key.Control)));
        for (var i = 0; i < now; i++) host.Typed.Add(letters[i]);
        letters.RemoveRange(0, now);
    }

    /// <summary>A line of text takes letters first, and then keys.</summary>
    private int FirstShare()
    {
        var hasEdited = false;
        for (var i = 0; i < keys.Count; i++)
        {
            if (hasEdited && IsPrinted(keys[i])) return i;
            // The next one is for another line.
            if (keys[i] is KeyboardKey.Tab or KeyboardKey.Enter or KeyboardKey.KpEnter or KeyboardKey.Escape) return i + 1;
            hasEdited |= keys[i] is >= KeyboardKey.Escape and <= KeyboardKey.End;
        }
        return keys.Count;
    }

    private int LettersToCome(bool isCommand)
    {
        var count = 0;
        foreach (var key in keys)
        {
            isCommand |= key is KeyboardKey.LeftControl or KeyboardKey.RightControl;
            if (!isCommand && IsPrinted(key)) count++;
        }
        return count;
    }

    private static bool IsPrinted(KeyboardKey key) =>
        key is >= KeyboardKey.Space and < KeyboardKey.Escape or >= KeyboardKey.Kp0 and <= KeyboardKey.KpEqual and not KeyboardKey.KpEnter;
}
