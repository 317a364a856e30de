/*
 * Runs a rotation and a scaling side by side, each with its own settings, clock and count. The
 * Start methods only set the state; OnUpdate hands it to Advance, which samples the curves and
 * writes the result to the object. When the last repeat is over, or on request, a reset leads both
 * back to the rotation and scale the object had when it was created.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Turns and scales a widget along curves.</summary>
public sealed class UIMagic : Component
{
    /// <summary>A curve for each axis, and what its values mean.</summary>
    public sealed class TransformationSettings
    {
        public Ease curveX = Eases.Linear, curveY = Eases.Linear, curveZ = Eases.Linear;
        /// <summary>
        /// X and Y are the two ends of the output range for an axis; the default is 0 to 1.
        /// </summary>
        public Vector2 remapRangeX = Vector2.UnitY, remapRangeY = Vector2.UnitY, remapRangeZ = Vector2.UnitY;
        public float duration = 1, delay;

        /// <summary>0 goes on without end.</summary>
        public int repeatCount = 1;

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
        // A reset ends both motions, also the one that has not finished yet.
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
        isResetting = k < 1;
        // The blend starts from the present value, not from a stored one, so it gathers speed:
        // after steps with k = 0.25 and k = 0.5, 0.75 × 0.5 = 0.375 of the way is left.
        Object.LocalRotation = Quaternion.Slerp(Object.LocalRotation, originalRotation, k);
        Object.LocalScale = Vector3.Lerp(Object.LocalScale, originalScale, k);
    }

    private void Advance(TransformationSettings settings, ref float time, ref int count, ref bool runs, Action<Vector3> apply)
    {
        time += Time.Delta;
        // The delay comes before each repeat, as the clock goes back to 0: with a delay of 0.5 and
        // a duration of 1, two repeats take about 3 seconds.
        var local = time - settings.delay;
        if (local < 0) return;
        apply(settings.At(MathF.Min(1, local / settings.duration), curveRange));
        if (local < settings.duration) return;
        count++;
        time = 0;
        if (settings.repeatCount == 0 || count < settings.repeatCount) return;
        runs = false;
        if (restAfterDutation) ResetToOriginalValues();
    }
}
