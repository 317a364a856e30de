using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The path that the ball would take with what the controls say now, drawn over the pitch.</summary>
public sealed class DeliveryPreview(PhysicsSceneManager match, FlightLine line)
{
    private (Vector3 Release, Vector3 Pitch, float Spin, float Swing) drawn;

    /// <summary>The picture has changed: the next look draws it anew.</summary>
    public void Forget() => drawn = default;

    /// <param name="swing">Share of the bowler's swing.</param>
    public void Show(float swing)
    {
        var delivery = match.Delivery.myBowlingData;
        (delivery.finalSpinValue, delivery.finalSwingValue) = (match.Delivery.GetFinalSpinValue(), match.Delivery.BallMovement.Swing * swing);
        (delivery.pitchPointerPosx, delivery.pitchPointerPosz) = (match.Trajectory.P3.X, match.Trajectory.P3.Z);
        var aim = (match.Trajectory.P0, match.Trajectory.P3, delivery.finalSpinValue, delivery.finalSwingValue);
        if (aim != drawn) match.Trajectory.ShowBowlingTrejectory(false);
        drawn = aim;
        // Seen from behind, a ball that is given air would seem to fall straight down: its way is drawn lower than it is.
        Project(line.ToPitch, match.Trajectory.firstSegmentCount / 2, match.Trajectory.firstSegmentCount - 1, height: 0.3f);
        Project(line.ToBatter, match.Trajectory.firstSegmentCount - 1, Math.Min(match.Trajectory.firstSegmentCount + 12, match.Trajectory.dataHolder.Length - 1), height: 1);
    }

    private void Project(List<Vector2> way, int from, int to, float height)
    {
        way.Clear();
        if (Camera.Main is not { } camera) return;
        for (var i = 0; i <= 8; i++)
        {
            var point = match.Trajectory.dataHolder[from + (to - from) * i / 8];
            way.Add(camera.ToCanvas(point with { Y = point.Y * height }));
        }
    }
}
