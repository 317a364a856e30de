/*
 * ShowAnim switches the object on and starts both displays. In each, the two images slide in from
 * opposite sides, then Whole turns, then each image goes out again to the side it came from. Every
 * step starts from the end of the one before, and the last one calls Reset, which hides the object
 * and ends the tweens of both displays.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Two displays whose halves fly in, turn together and fly out again.</summary>
public sealed class ReverseUIAnim : Component
{
    public sealed class Display
    {
        public required Widget Whole, Image1, Image2;
        public Vector2 Rest1, Rest2;
        public float IncomingDistance = 500, OutgoingDistance = 500, IncomingTime = 0.3f, OutgoingTime = 0.3f, SecondsPerTurn = 0.4f;
        public int Turns = 1;
    }

    /// <summary>The first comes from above and below, the second from the sides.</summary>
    public Display? Display1, Display2;

    /// <summary>
    /// Both displays must be set before this is called, as neither is checked for null.
    /// </summary>
    public void ShowAnim()
    {
        Object.SetActive(true);
        Play(Display1!, Vector2.UnitY, 1);
        Play(Display2!, -Vector2.UnitX, -1);
    }

    public void Reset()
    {
        Object.SetActive(false);
        foreach (var display in new[] { Display1!, Display2! })
        {
            display.Image1.CancelTweens();
            display.Image2.CancelTweens();
            display.Whole.CancelTweens();
            display.Whole.Turn = 0;
        }
    }

    private void Play(Display display, Vector2 way, int direction)
    {
        display.Image1.CancelTweens();
        display.Image2.CancelTweens();
        display.Whole.Turn = 0;
        // With a way of (0, 1), a rest at zero and a distance of 500, the first image starts at
        // (0, 500) and the second at (0, -500).
        display.Image1.At = display.Rest1 + way * display.IncomingDistance;
        display.Image2.At = display.Rest2 - way * display.IncomingDistance;
        display.Image1.SlideTo(display.Rest1, display.IncomingTime);
        display.Image2.SlideTo(display.Rest2, display.IncomingTime).Then(() =>
            display.Whole.Tween(display.SecondsPerTurn, t => display.Whole.Turn = direction * 360 * t).Repeat(Math.Max(1, display.Turns)).Then(() =>
            {
                display.Whole.Turn = 0;
                display.Image1.SlideTo(display.Rest1 + way * display.OutgoingDistance, display.OutgoingTime);
                display.Image2.SlideTo(display.Rest2 - way * display.OutgoingDistance, display.OutgoingTime).Then(Reset);
            }));
    }
}
