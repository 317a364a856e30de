/*
 * Polls one gamepad and tells the game's pad object which buttons are down and where the left
 * stick points. Read looks for a pad whenever none is known, and without a pad or the focus it
 * reports each button as up and the stick at rest. Shake uses the motor found in that same search,
 * so it does nothing before Read has found a pad.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>Reads the first gamepad that the window library knows, and lets it shake.</summary>
internal sealed class PadReader(Gamepad pad) : IDisposable
{
    private const int Most = 4;

    /// <summary>A stick that leans less rests; one that leans stays so until it is nearly upright.</summary>
    private const float LeansFrom = 0.55f, Rests = 0.35f;

    private static readonly (PadButton Ours, GamepadButton Theirs)[] Buttons =
    [
        (PadButton.South, GamepadButton.RightFaceDown), (PadButton.East, GamepadButton.RightFaceRight), (PadButton.West, GamepadButton.RightFaceLeft),
        (PadButton.North, GamepadButton.RightFaceUp),
        (PadButton.LeftShoulder, GamepadButton.LeftTrigger1), (PadButton.RightShoulder, GamepadButton.RightTrigger1),
        (PadButton.LeftTrigger, GamepadButton.LeftTrigger2), (PadButton.RightTrigger, GamepadButton.RightTrigger2),
        (PadButton.Back, GamepadButton.MiddleLeft), (PadButton.Start, GamepadButton.MiddleRight),
    ];

    /// <summary>
    /// Sign makes a lean that way positive: LeftY at -0.8 gives 0.8 for Up and -0.8 for Down.
    /// </summary>
    private static readonly (PadButton Ours, GamepadButton Cross, GamepadAxis Stick, int Sign)[] Ways =
    [
        (PadButton.Left, GamepadButton.LeftFaceLeft, GamepadAxis.LeftX, -1), (PadButton.Right, GamepadButton.LeftFaceRight, GamepadAxis.LeftX, 1),
        (PadButton.Up, GamepadButton.LeftFaceUp, GamepadAxis.LeftY, -1), (PadButton.Down, GamepadButton.LeftFaceDown, GamepadAxis.LeftY, 1),
    ];

    private readonly HashSet<PadButton> leaning = [];
    private PadMotor? motor;
    private int known = -1;

    /// <returns>It has just gone.</returns>
    public bool Read()
    {
        // Worked out before the search changes the known number, so the loss is told even if
        // another pad is found in the same call.
        var isGone = known >= 0 && !Raylib.IsGamepadAvailable(known);
        if (known < 0 || isGone) LookForPad();
        // The window library tells of it also while the player does something else.
        var isMeant = known >= 0 && Raylib.IsWindowFocused();
        foreach (var (ours, theirs) in Buttons) pad.Tell(ours, isMeant && Raylib.IsGamepadButtonDown(known, theirs));
        foreach (var (ours, cross, stick, sign) in Ways)
            pad.Tell(ours, isMeant && (Raylib.IsGamepadButtonDown(known, cross) || Leans(ours, Raylib.GetGamepadAxisMovement(known, stick) * sign)));
        var lean = isMeant ? new Vector2(Raylib.GetGamepadAxisMovement(known, GamepadAxis.LeftX),
            -Raylib.GetGamepadAxisMovement(known, GamepadAxis.LeftY)) : default;
        // The whole lean is measured, not each axis: 0.3 on both gives about 0.42 and counts.
        pad.Stick = lean.Length() > Rests ? lean : default;
        return isGone;
    }

    /// <summary>From 0 to 1. A gamepad that lies on the table keeps still.</summary>
    public void Shake(float strength)
    {
        if (known >= 0) motor?.Shake(pad.IsInHand ? strength : 0);
    }

    public void Dispose() => motor?.Dispose();

    private void LookForPad()
    {
        known = -1;
        // Disposing stops the shaking and closes the device before another is opened.
        motor?.Dispose();
        motor = null;
        for (var i = 0; i < Most && known < 0; i++)
            if (Raylib.IsGamepadAvailable(i)) (known, motor) = (i, PadMotor.Find());
    }

    private bool Leans(PadButton way, float by)
    {
        // From rest, 0.5 is too little; after 0.6 it still counts, until the stick is down to
        // 0.35.
        var leans = by > (leaning.Contains(way) ? Rests : LeansFrom);
        if (leans) leaning.Add(way);
        else leaning.Remove(way);
        return leans;
    }
}
