using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// Vector arithmetic in one fixed order. The library's own sums depend on the width of the processor's registers; two machines
/// that fly the same ball must end on the same bits.
/// </summary>
internal static class Exact
{
    public static float Dot(Vector3 a, Vector3 b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;

    public static float Length(Vector3 a) => MathF.Sqrt(Dot(a, a));

    public static Vector3 Cross(Vector3 a, Vector3 b) => new(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X);

    /// <summary>A point or direction in the frame of three axes.</summary>
    public static Vector3 Into(Vector3 a, in Frame frame) => new(Dot(a, frame.Right), Dot(a, frame.Up), Dot(a, frame.Forward));

    public static Vector3 OutOf(Vector3 a, in Frame frame) => frame.Right * a.X + frame.Up * a.Y + frame.Forward * a.Z;
}

/// <summary>Where a shape stands: its middle and its three axes of length one.</summary>
internal readonly record struct Frame(Vector3 Middle, Vector3 Right, Vector3 Up, Vector3 Forward)
{
    public static Frame Of(SceneObject thing)
    {
        var turn = thing.Rotation;
        return new Frame(thing.Position, Axis(Vector3.UnitX, turn), Axis(Vector3.UnitY, turn), Axis(Vector3.UnitZ, turn));
    }

    private static Vector3 Axis(Vector3 axis, Quaternion turn)
    {
        var q = new Vector3(turn.X, turn.Y, turn.Z);
        var t = Exact.Cross(q, axis) * 2;
        return axis + t * turn.W + Exact.Cross(q, t);
    }
}
