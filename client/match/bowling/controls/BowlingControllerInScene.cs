using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The path that the ball would take with what the controls say now, drawn over the pitch, and the arrow that leans with its turn and its length.
/// </summary>
public sealed class BowlingControllerInScene(PhysicsSceneManager match, FlightLine line)
{
    private (Vector3 Release, Vector3 Pitch, float Spin, float Swing) drawn;

    /// <summary>The picture has changed: the next look draws it anew.</summary>
    public void Forget() => drawn = default;

    /// <param name="swing">Share of the bowler's swing.</param>
    public void UpdateTrajectory(float swing)
    {
        var delivery = match.Delivery.myBowlingData;
        (delivery.finalSpinValue, delivery.finalSwingValue) = (match.Delivery.GetFinalSpinValue(), match.Delivery.BallMovement.Swing * swing);
        (delivery.pitchPointerPosx, delivery.pitchPointerPosz) = (match.Trajectory.P3.X, match.Trajectory.P3.Z);
        var aim = (match.Trajectory.P0, match.Trajectory.P3, delivery.finalSpinValue, delivery.finalSwingValue);
        if (aim != drawn) match.Trajectory.ShowBowlingTrejectory(false);
        drawn = aim;
        // Seen from behind, a ball that is given air would seem to fall straight down: its way is drawn lower than it is.
        Project(line.ToPitch, match.Trajectory.firstSegmentCount / 2, match.Trajectory.firstSegmentCount - 1, height: 0.3f);
        ProjectArrow(delivery.finalSpinValue / MostTurn.Match * MostTurn.Degrees);
    }

    /// <summary>A full turn in the match's own scale, and as players see it.</summary>
    private static readonly (float Match, float Degrees) MostTurn = (0.35f, 20);

    /// <summary>So far the arrow looks up on the fullest length; on the shortest it lies flat.</summary>
    private const float SteepestArrow = -10;

    /// <summary>Metres aside and ahead: from the left of its foot over its tip to the right.</summary>
    private static readonly Vector2[] ArrowShape = [new(-0.08f, 0.5f), new(-0.16f, 3.2f), new(-0.44f, 3), new(0, 4.8f),
        new(0.44f, 3), new(0.16f, 3.2f), new(0.08f, 0.5f)];

    private void ProjectArrow(float turn)
    {
        line.Arrow.Clear();
        if (Camera.Main is not { } camera) return;
        // Towards the batter, who stands at the far end of z.
        var lean = Angles.FromEuler(match.Trajectory.LengthShare * SteepestArrow, 180 - turn, 0);
        foreach (var point in ArrowShape)
            line.Arrow.Add(camera.ToCanvas(match.Trajectory.P3 with { Y = 0.03f } + Vector3.Transform(new Vector3(-point.X, 0, point.Y), lean)));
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
