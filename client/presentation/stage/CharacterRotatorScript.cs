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

    private float yaw, pitch, speed;
    private Vector2 moved;
    private double since;
    private (float Share, float Yaw, float Pitch, float Goal)? home;
    private bool isHeld, isSpinning;
    private Tween? twirl;

    /// <summary>Degrees a second that it turns by itself. What does so can be tipped, too, and need not come back.</summary>
    public float Drift { get; set; }

    public void Hold()
    {
        twirl?.Cancel();
        (isHeld, isSpinning, home, speed, moved, since) = (true, false, null, 0, default, Time.RealNow);
    }

    public void Follow(Vector2 way)
    {
        moved += way;
        yaw -= way.X * DegreesAUnit;
        if (Drift > 0) pitch = Math.Clamp(pitch + way.Y * DegreesAUnit, -MostTilt, MostTilt);
        if (Time.RealDelta > 0) speed = Math.Clamp(float.Lerp(speed, -way.X * DegreesAUnit / Time.RealDelta, 0.4f), -Fastest, Fastest);
        Pose();
    }

    public void Release()
    {
        isHeld = false;
        var (length, pace) = (moved.Length(), moved.Length() / MathF.Max(0.001f, (float)(Time.RealNow - since)));
        if (length <= FlingLength || pace <= FlingPace) GoHome(MathF.Round(yaw / 360) * 360);
        // Whoever is only flung upwards stays as he is.
        else if (MathF.Abs(moved.X) > Across * length || Drift > 0)
        {
            speed = Math.Clamp(speed * pace / FlingPace, -Fastest, Fastest);
            isSpinning = true;
        }
    }

    /// <param name="aside">Degrees, for what is seen better from there.</param>
    public void FaceFront(float aside = 0)
    {
        twirl?.Cancel();
        (yaw, pitch, isSpinning, home) = (aside, 0, false, null);
        Pose();
    }

    /// <summary>Once round, fast.</summary>
    /// <param name="behind">Nobody sees his front now: he may change it.</param>
    public void Twirl(float seconds, Action? behind = null)
    {
        twirl?.Cancel();
        var from = yaw;
        (pitch, isHeld, isSpinning, home) = (0, false, false, null);
        var goal = (MathF.Floor(from / 360) + 1) * 360;
        if (goal - from < 200) goal += 360;
        twirl = Object.Tween(seconds, share =>
        {
            yaw = from + (goal - from) * share;
            Pose();
            if (behind == null || share < 0.5f) return;
            behind();
            behind = null;
        }).With(Eases.SineInOut);
    }

    public void Return() => GoHome(0);

    private void GoHome(float goal) => home = (0, yaw, pitch, goal);

    protected override void OnUpdate()
    {
        if (isHeld) return;
        if (isSpinning)
        {
            speed *= MathF.Max(0, 1 - Friction * Time.RealDelta);
            yaw += speed * Time.RealDelta;
            // The way that it was flung.
            if (MathF.Abs(speed) < Slowest) (isSpinning, home) = (false, (0, yaw, pitch, (speed > 0 ? MathF.Ceiling(yaw / 360) : MathF.Floor(yaw / 360)) * 360));
        }
        else if (home is { } way)
        {
            var share = MathF.Min(1, way.Share + Time.RealDelta / WayHome);
            var eased = Eases.SineOut(share);
            pitch = float.Lerp(way.Pitch, 0, eased);
            if (Drift > 0) yaw += Drift * Time.RealDelta;
            else yaw = float.Lerp(way.Yaw, way.Goal, eased);
            home = share < 1 ? way with { Share = share } : null;
        }
        else if (Drift > 0) yaw = (yaw + Drift * Time.RealDelta) % 360;
        else return;
        Pose();
    }

    private void Pose() => Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, float.DegreesToRadians(pitch)) * Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(yaw));
}
