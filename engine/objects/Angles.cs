using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Angles in degrees. Rolls are applied first, then pitch, then yaw.</summary>
public static class Angles
{
    public static Quaternion FromEuler(Vector3 degrees) => Quaternion.CreateFromYawPitchRoll(
        float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z));

    public static Quaternion FromEuler(float x, float y, float z) => FromEuler(new Vector3(x, y, z));

    /// <summary>Each angle in [0, 360).</summary>
    public static Vector3 ToEuler(Quaternion rotation)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var right = Vector3.Transform(Vector3.UnitX, rotation);
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        var pitch = MathF.Atan2(-forward.Y, MathF.Sqrt(forward.X * forward.X + forward.Z * forward.Z));
        // Looking straight up or down, yaw and roll turn the same way: all of it counts as yaw.
        if (MathF.Abs(forward.Y) > 0.99999f) return Turn(pitch, MathF.Atan2(-right.Z, right.X), 0);
        return Turn(pitch, MathF.Atan2(forward.X, forward.Z), MathF.Atan2(right.Y, up.Y));
    }

    /// <summary>The rotation that looks along a direction with its head up; the old one where there is no direction.</summary>
    public static Quaternion Look(Vector3 direction, Quaternion otherwise = default)
    {
        if (direction.LengthSquared() < 1e-10f) return otherwise == default ? Quaternion.Identity : otherwise;
        var d = Vector3.Normalize(direction);
        return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(d.X, d.Z), MathF.Asin(Math.Clamp(-d.Y, -1, 1)), 0);
    }

    /// <summary>The same angle in [0, 360).</summary>
    public static float Wrap(float degrees)
    {
        var rest = degrees % 360;
        if (rest < 0) rest += 360;
        return rest >= 360 ? 0 : rest + 0f;
    }

    /// <summary>The shortest turn from one angle to another, in (-180, 180].</summary>
    public static float Between(float from, float to)
    {
        var turn = Wrap(to - from);
        return turn > 180 ? turn - 360 : turn;
    }

    /// <summary>Where a way leads, seen from above; 0 is along z.</summary>
    public static float YawOf(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));

    /// <summary>How far a way rises above the horizon.</summary>
    public static float RiseOf(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()));

    /// <summary>The way ahead of whoever is turned so.</summary>
    public static Vector3 Ahead(float yaw)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        return new Vector3(sin, 0, cos);
    }

    private static Vector3 Turn(float x, float y, float z) =>
        new(Wrap(float.RadiansToDegrees(x)), Wrap(float.RadiansToDegrees(y)), Wrap(float.RadiansToDegrees(z)));
}
