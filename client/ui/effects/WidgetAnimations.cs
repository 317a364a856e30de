/*
 * Holds small components that animate a widget by themselves. SelfBlink, RotateImage and UIMagic
 * work frame by frame: OnUpdate adds the elapsed time to state kept in fields and writes the
 * result to the widget. ShineAnimcontroller and ReverseUIAnim work with tweens, where the end of
 * one starts the next. The two classes at the end are empty and only mark an object.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Lets a text blink white.</summary>
public sealed class SelfBlink : Component
{
    /// <summary>For each sixtieth of a second.</summary>
    public float blinkRate = 0.01f;

    public Label? text;
    private float currentAlpha;
    private bool increase = true;

    /// <summary>
    /// Only the direction is set anew: the opacity goes on from where it was when the text was
    /// switched off.
    /// </summary>
    protected override void OnEnabled() => increase = true;

    protected override void OnStarted()
    {
        // A label set from outside wins; otherwise the component must sit on a label itself, or it
        // throws here.
        text ??= Object as Label;
        if (text == null) throw new InvalidOperationException("No text assigned in SelfBlink");
        text!.OwnColour = SKColors.White;
    }

    protected override void OnUpdate()
    {
        if (text == null) return;
        // At the default rate this is 0.01 × 60 = 0.6 a second, so from dark to full takes about
        // 1.7 seconds whatever the frame rate.
        currentAlpha += (increase ? blinkRate : -blinkRate) * Time.Delta * 60;
        // Overshoot is cut off at either end as the direction turns, so the opacity stays from 0
        // to 1.
        if (currentAlpha >= 1) (currentAlpha, increase) = (1, false);
        else if (currentAlpha <= 0) (currentAlpha, increase) = (0, true);
        text!.Opacity = currentAlpha;
    }
}

/// <summary>Turns a widget without end, also while the game stands still.</summary>
public sealed class RotateImage : Component
{
    public bool isClockWise;
    public float speed = 100;
    private Vector3 angle;

    protected override void OnStarted() => angle = Object.LocalEuler;

    protected override void OnUpdate()
    {
        // Speed is the change of Z in one real second, added when clockwise and taken away
        // otherwise.
        angle.Z += speed * Time.RealDelta * (isClockWise ? 1 : -1);
        Object.LocalEuler = angle;
    }
}

/// <summary>A shine that sweeps across a button now and then.</summary>
public sealed class ShineAnimcontroller : Component
{
    public float inTime = 0.8f, delayInAnimTime = 2, delayBwSequence = 2;
    private float startXPoint, endXPoint;

    /// <summary>
    /// A widget 200 wide at X = 0 sweeps from -200 to 200. The ends are measured once, here, so a
    /// later change of width or place does not move them.
    /// </summary>
    protected override void OnCreated()
    {
        var own = (Widget)Object;
        (startXPoint, endXPoint) = (own.LocalPosition.X - own.Width, own.LocalPosition.X + own.Width);
    }

    protected override void OnEnabled()
    {
        delayInAnimTime = Game.Current.Chance.Float(2, 3);
        StartAnimating();
    }

    private void StartAnimating()
    {
        Object.LocalPosition = Object.LocalPosition with { X = startXPoint };
        // The chain ends here when the object is off; OnEnabled starts it again.
        if (!Object.IsActive) return;
        Object.CancelTweens();
        Object.MoveLocalTo(Object.LocalPosition with { X = endXPoint }, inTime).After(delayInAnimTime).Then(StartAnimating);
        // From the second sweep on the wait is the fixed one.
        delayInAnimTime = delayBwSequence;
    }
}

/// <summary>Turns and scales a widget along curves.</summary>
public sealed class UIMagic : Component
{
    /// <summary>A curve for each axis, and what its values mean.</summary>
    public sealed class TransformationSettings
    {
        public Ease curveX = Eases.Linear, curveY = Eases.Linear, curveZ = Eases.Linear;
        public Vector2 remapRangeX = Vector2.UnitY, remapRangeY = Vector2.UnitY, remapRangeZ = Vector2.UnitY;
        public float duration = 1, delay;

        /// <summary>0 goes on without end.</summary>
        public int repeatCount = 1;

        /// <summary>
        /// Each curve gives a value, which is then mapped from the common input range to the axis's
        /// own output range.
        /// </summary>
        internal Vector3 At(float t, Vector2 range) => new(
            RemapValue(curveX(t), range, remapRangeX), RemapValue(curveY(t), range, remapRangeY), RemapValue(curveZ(t), range, remapRangeZ));
    }

    public bool playOnAwake, restAfterDutation = true, doRotation = true, doScaling = true;
    public float resetDuration = 1;
    public Vector2 curveRange = Vector2.UnitY;
    public TransformationSettings rotationSettings = new(), scalingSettings = new();

    private Quaternion originalRotation;
    private Vector3 originalScale;
    private bool isRotating, isScaling, isResetting;
    private float currentRotationTime, currentScaleTime, currentResetTime;
    private int currentRotationCount, currentScaleCount;

    public static float RemapValue(float value, Vector2 originalRange, Vector2 newRange) =>
        ExtraUtils.Remap(value, originalRange.X, originalRange.Y, newRange.X, newRange.Y);

    public void StartRotation()
    {
        // A start while it already runs begins again from zero, with the count too; without
        // doRotation the call does nothing.
        if (doRotation) (currentRotationTime, currentRotationCount, isRotating) = (0, 0, true);
    }

    public void StartScaling()
    {
        if (doScaling) (currentScaleTime, currentScaleCount, isScaling) = (0, 0, true);
    }

    public void ScaleAndRotate()
    {
        StartRotation();
        StartScaling();
    }

    public void ResetToOriginalValues()
    {
        isRotating = isScaling = false;
        (currentResetTime, isResetting) = (0, true);
    }

    protected override void OnCreated()
    {
        (originalRotation, originalScale) = (Object.LocalRotation, Object.LocalScale);
        if (playOnAwake) ScaleAndRotate();
    }

    protected override void OnUpdate()
    {
        if (isRotating) Advance(rotationSettings, ref currentRotationTime, ref currentRotationCount, ref isRotating, value => Object.LocalEuler = value);
        if (isScaling) Advance(scalingSettings, ref currentScaleTime, ref currentScaleCount, ref isScaling, value => Object.LocalScale = value);
        if (!isResetting) return;
        currentResetTime += Time.Delta;
        var k = MathF.Min(1, currentResetTime / resetDuration);
        // The flag falls in the step where k reaches 1, and the blends below still run with that
        // k, so the object ends on the original values.
        isResetting = k < 1;
        Object.LocalRotation = Quaternion.Slerp(Object.LocalRotation, originalRotation, k);
        Object.LocalScale = Vector3.Lerp(Object.LocalScale, originalScale, k);
    }

    private void Advance(TransformationSettings settings, ref float time, ref int count, ref bool runs, Action<Vector3> apply)
    {
        time += Time.Delta;
        var local = time - settings.delay;
        if (local < 0) return;
        // A long frame may pass the end: the cap at 1 still applies the curve's last value before
        // the count goes up.
        apply(settings.At(MathF.Min(1, local / settings.duration), curveRange));
        if (local < settings.duration) return;
        count++;
        time = 0;
        // With a repeat count of 3, the first and second pass return here and the third goes on to
        // stop.
        if (settings.repeatCount == 0 || count < settings.repeatCount) return;
        runs = false;
        if (restAfterDutation) ResetToOriginalValues();
    }
}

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
        display.Image1.At = display.Rest1 + way * display.IncomingDistance;
        display.Image2.At = display.Rest2 - way * display.IncomingDistance;
        display.Image1.SlideTo(display.Rest1, display.IncomingTime);
        // Only the second image carries the chain on; both slides take the same time, so the first
        // has arrived too.
        display.Image2.SlideTo(display.Rest2, display.IncomingTime).Then(() =>
            display.Whole.Tween(display.SecondsPerTurn, t => display.Whole.Turn = direction * 360 * t).Repeat(Math.Max(1, display.Turns)).Then(() =>
            {
                // A full turn ends at 360 or -360, which looks the same as 0, so setting it back
                // cannot be seen.
                display.Whole.Turn = 0;
                display.Image1.SlideTo(display.Rest1 + way * display.OutgoingDistance, display.OutgoingTime);
                display.Image2.SlideTo(display.Rest2 - way * display.OutgoingDistance, display.OutgoingTime).Then(Reset);
            }));
    }
}

/// <summary>Marks a camera whose field of view follows the window.</summary>
public sealed class CameraFOVHandler : Component;

/// <summary>Marks an object that a group's switch leaves as it is.</summary>
public sealed class ExcludeFromToggle : Component;
