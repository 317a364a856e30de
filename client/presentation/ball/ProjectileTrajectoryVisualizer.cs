using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// For developers: draws how a ball would fly that is thrown from here, and lets fielders misfield on demand. Add it to any object of a match.
/// </summary>
public sealed class ProjectileTrajectoryVisualizer : Component
{
    public Vector3 mStartPoint;

    /// <summary>Begins at this object instead of the start point.</summary>
    public SceneObject? startPointTransform;

    /// <summary>Metres a second.</summary>
    public Vector3 force = Vector3.UnitZ;

    public float gravity = -9.8f;
    public int resolution = 10;

    /// <summary>Seconds that are drawn of a path that never comes down.</summary>
    public float maxSimulationTime = 10;

    public bool forceMissField;

    private Line? mLineRenderer;

    public void UpdateTrajectory()
    {
        if (startPointTransform.OrNull() is { } start) mStartPoint = start.Position;
        if (PhysicsSceneManager.Instance.OrNull() is { } match) match.mFielderManager.useCustomMissField = forceMissField;
        mLineRenderer ??= Object.Add<Line>(static line => (line.Start, line.End, line.Width) = (SKColors.Red, SKColors.Red, 0.1f));
        mLineRenderer.Points.Clear();
        mLineRenderer.Points.AddRange(CalculateTrajectoryPoints());
    }

    /// <summary>Seconds until it is on the ground; −1 where it never gets there.</summary>
    public float CalculateImpactTime()
    {
        var root = force.Y * force.Y - 2 * gravity * mStartPoint.Y;
        if (root < 0) return -1;
        var time = MathF.Max((MathF.Sqrt(root) - force.Y) / gravity, (-force.Y - MathF.Sqrt(root)) / gravity);
        return time > 0 ? time : -1;
    }

    public Vector3[] CalculateTrajectoryPoints()
    {
        var impact = CalculateImpactTime();
        var points = new Vector3[Math.Max(resolution, 2)];
        for (var i = 0; i < points.Length; i++) points[i] = CalculatePosition((impact > 0 ? impact : maxSimulationTime) * i / (points.Length - 1));
        return points;
    }

    public Vector3 CalculatePosition(float time) => mStartPoint + force * time + Vector3.UnitY * (gravity / 2 * time * time);

    protected override void OnEnabled() => UpdateTrajectory();
}
