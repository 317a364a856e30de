using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Whoever or whatever stands on it turns under the finger, spins on when it is flung, and comes back to the front. Things can be tipped as well,
/// and turn by themselves while nobody touches them.
/// </summary>
public sealed class CharacterRotatorScript : Component
{
    private const float DegreesAUnit = 0.4f, Slowest = 300, Fastest = 4800, Friction = 3, WayHome = 0.5f, MostTilt = 70;

    /// <summary>A fling is longer and faster than this, and goes across: units, units a second, and how straight.</summary>
    private const float FlingLength = 100, FlingPace = 500, Across = 0.7f;

    private float rotationY, rotationX, speed;
    private Vector2 moved;
    private double since;
    private (float Share, float Yaw, float Pitch, float Goal)? home;
    private bool isHeld, autorotate;
    private Tween? twirl;

    /// <summary>Degrees a second that it turns by itself. What does so can be tipped, too, and need not come back.</summary>
    public float Drift { get; set; }

    public void InitRotation()
    {
        twirl?.Cancel();
        (isHeld, autorotate, home, speed, moved, since) = (true, false, null, 0, default, Time.RealNow);
    }

    public void RotateObject(Vector2 way)
    {
        moved += way;
        rotationY -= way.X * DegreesAUnit;
        if (Drift > 0) rotationX = Math.Clamp(rotationX + way.Y * DegreesAUnit, -MostTilt, MostTilt);
        if (Time.RealDelta > 0) speed = Math.Clamp(float.Lerp(speed, -way.X * DegreesAUnit / Time.RealDelta, 0.4f), -Fastest, Fastest);
        Pose();
    }

    public void FinaliseRotation()
    {
        isHeld = false;
        var (length, pace) = (moved.Length(), moved.Length() / MathF.Max(0.001f, (float)(Time.RealNow - since)));
        if (length <= FlingLength || pace <= FlingPace) ResetObj(MathF.Round(rotationY / 360) * 360);
        // Whoever is only flung upwards stays as he is.
        else if (MathF.Abs(moved.X) > Across * length || Drift > 0)
        {
            speed = Math.Clamp(speed * pace / FlingPace, -Fastest, Fastest);
            autorotate = true;
        }
    }

    /// <param name="aside">Degrees, for what is seen better from there.</param>
    public void FaceFront(float aside = 0)
    {
        twirl?.Cancel();
        (rotationY, rotationX, autorotate, home) = (aside, 0, false, null);
        Pose();
    }

    /// <summary>Once round, fast.</summary>
    /// <param name="behind">Nobody sees his front now: he may change it.</param>
    public void Twirl(float seconds, Action? behind = null)
    {
        twirl?.Cancel();
        var from = rotationY;
        (rotationX, isHeld, autorotate, home) = (0, false, false, null);
        var goal = (MathF.Floor(from / 360) + 1) * 360;
        if (goal - from < 200) goal += 360;
        twirl = Object.Tween(seconds, share =>
        {
            rotationY = from + (goal - from) * share;
            Pose();
            if (behind == null || share < 0.5f) return;
            behind();
            behind = null;
        }).With(Eases.SineInOut);
    }

    public void Return() => ResetObj(0);

    private void ResetObj(float goal) => home = (0, rotationY, rotationX, goal);

    protected override void OnUpdate()
    {
        if (isHeld) return;
        if (autorotate)
        {
            speed *= MathF.Max(0, 1 - Friction * Time.RealDelta);
            rotationY += speed * Time.RealDelta;
            // The way that it was flung.
            if (MathF.Abs(speed) < Slowest)
                (autorotate, home) = (false, (0, rotationY, rotationX, (speed > 0 ? MathF.Ceiling(rotationY / 360) : MathF.Floor(rotationY / 360)) * 360));
        }
        else if (home is { } way)
        {
            var share = MathF.Min(1, way.Share + Time.RealDelta / WayHome);
            var eased = Eases.SineOut(share);
            rotationX = float.Lerp(way.Pitch, 0, eased);
            if (Drift > 0) rotationY += Drift * Time.RealDelta;
            else rotationY = float.Lerp(way.Yaw, way.Goal, eased);
            home = share < 1 ? way with { Share = share } : null;
        }
        else if (Drift > 0) rotationY = (rotationY + Drift * Time.RealDelta) % 360;
        else return;
        Pose();
    }

    private void Pose() => Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX,
        float.DegreesToRadians(rotationX)) * Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(rotationY));
}
