using System.Numerics;

namespace Quorvale;

/// <summary>The eight parts of the ground around the striker.</summary>
public static class Zones
{
    /// <summary>The point at a distance in a direction, in degrees clockwise from down the pitch.</summary>
    public static Vector3 GetPosition(float degrees, float dist)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new Vector3(sin * dist, 0, cos * dist);
    }

    // Where each zone ends, clockwise from straight down the pitch; the first one lies on both sides of it.
    private static readonly float[] ZoneEnds = [15, 50, 120, 170, 190, 240, 310, 345];
    public static readonly float[] ZoneMiddles = [10, 35, 90, 145, 175, 215, 275, 325];

    public static ZoneId GetZoneIdBasedOnAngle(float aAngle)
    {
        if (!(aAngle >= 0) || aAngle > 345) return ZoneId.eZone1;
        for (var zone = 0; zone < ZoneEnds.Length; zone++)
            if (aAngle <= ZoneEnds[zone]) return (ZoneId)zone;
        return ZoneId.eZone1;
    }

    /// <summary>From the first to the last degree of a zone, clockwise.</summary>
    public static (float From, float To) GetZoneLimitAngle(ZoneId zone) =>
        zone is > ZoneId.eZone1 and <= ZoneId.eZone8 ? (ZoneEnds[(int)zone - 1], ZoneEnds[(int)zone]) : (345, 15);

    /// <summary>The same part of the ground for a left-hander.</summary>
    public static ZoneId InvertAndGetZoneInCaseOfLefty(ZoneId zone, bool isLefty) =>
        !isLefty || zone is ZoneId.eZone1 or ZoneId.eZone5 ? zone : (ZoneId)(8 - (int)zone);
}
