using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Named by their places: one maker's A is another's cross. A stick counts as four buttons.</summary>
public enum PadButton { South, East, West, North, Left, Right, Up, Down, LeftShoulder, RightShoulder, LeftTrigger, RightTrigger, Back, Start }

/// <summary>A gamepad plays as if its buttons were keys; which key each of them is at a moment, the game says.</summary>
public sealed class Gamepad(Host host)
{
    private readonly Dictionary<PadButton, Key[]> down = [];

    /// <summary>Asked when a button goes down. It stays these keys until it is let go, whatever the game shows by then.</summary>
    public Func<PadButton, Key[]> KeysOf { get; set; } = static _ => [];

    /// <summary>In somebody's hands: his last move was one with it, not with mouse or keyboard.</summary>
    public bool IsInHand { get; set; }

    /// <summary>Where the left stick leans, right and up, as far as 1; nothing while it rests.</summary>
    public Vector2 Stick { get; set; }

    public bool Holds(Key key) => down.Values.Any(keys => keys.Contains(key));

    /// <summary>To be told at every look, also when nothing has changed.</summary>
    public void Tell(PadButton button, bool isDown)
    {
        if (isDown == down.ContainsKey(button)) return;
        if (isDown)
        {
            IsInHand = true;
            var keys = down[button] = KeysOf(button);
            foreach (var key in keys)
                if (host.KeysHeld.Add(key)) host.KeysPressed.Add(key);
        }
        else if (down.Remove(button, out var keys)) host.KeysHeld.RemoveWhere(key => keys.Contains(key) && !Holds(key));
    }
}
