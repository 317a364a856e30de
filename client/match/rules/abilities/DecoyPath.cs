/*
 * Computes the points along which a decoy ball travels, as two Bezier curves that meet where it
 * pitches. Fill draws the first curve and appends the second, which FillAfterPitch also draws
 * alone for balls that appear only at the pitch.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The way of a ball that nobody bowls, drawn like that of a real one.</summary>
internal static class DecoyPath
{
    private const int Points = 16;

    public static void Fill(List<Vector3> path, PhysicsSceneManager match, Vector3 release, Vector3 pitch)
    {
        var (ball, way) = (match.Delivery.myBowlingData, pitch - release);
        path.Clear();
        var height = release.Y + ball.trajectory;
        var first = new Vector3(release.X + way.X * 0.12f, height, release.Z + way.Z * 0.12f);
        var second = new Vector3(release.X + way.X * 0.5f + ball.finalSwingValue, height, release.Z + way.Z * 0.5f);
        for (var i = 0; i <= Points; i++) path.Add(Trajectory.CalculateCubicBezierPoint(i / (float)Points, release, first, second, pitch));
        var on = match.Trajectory.E3.Z - pitch.Z;
        var x = pitch.X + way.X / way.Z * on - ball.finalSwingValue - MathF.Tan(ball.finalSpinValue) * on;
        // A list of its own, because FillAfterPitch clears what it is given and would wipe the
        // first curve.
        var after = new List<Vector3>();
        FillAfterPitch(after, pitch, match.Trajectory.E3 with { X = x });
        path.AddRange(after);
    }

    public static void FillAfterPitch(List<Vector3> path, Vector3 pitch, Vector3 end)
    {
        path.Clear();
        // Already at the height of the end, so the ball does most of its climbing early.
        var middle = ((pitch + end) / 2) with { Y = end.Y };
        for (var i = 1; i <= Points; i++) path.Add(Trajectory.CalculateCubicBezierPoint(i / (float)Points, pitch, middle, end, end));
    }
}
