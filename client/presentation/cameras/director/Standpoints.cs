using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where on this ground there is room for a camera.</summary>
internal sealed class Standpoints(UniCamController director) : Crew(director)
{
    /// <summary>Every picture is reckoned for a window of this shape; a wider one shows more at its sides.</summary>
    public const float Aspect = 16f / 9;

    /// <summary>Between walls no camera stands farther out.</summary>
    private static readonly Vector3 NearCorner = new(-20, 0, -24), FarCorner = new(20, 9, 43);

    /// <summary>The nearest place on the field, or right behind the rope.</summary>
    public Vector3 OnField(Vector3 eye)
    {
        const float behindRope = 1.6f;
        if (!Match.IsOutdoor) return Vector3.Clamp(eye, NearCorner, FarCorner);
        var (flat, most) = (eye with { Y = 0 }, Match.Fixture.GetCurrentStadiumSizeUnit + behindRope);
        return flat.Length() > most ? Vector3.Normalize(flat) * most + Vector3.UnitY * eye.Y : eye;
    }

    public bool IsInWall(Vector3 eye) => !Match.IsOutdoor && Vector3.Clamp(eye, NearCorner, FarCorner) != eye;

    /// <summary>Metres that a camera may go from a place, whatever the way.</summary>
    public float RoomAround(Vector3 place) => Match.IsOutdoor ? float.MaxValue
        : MathF.Min(MathF.Min(place.X - NearCorner.X, FarCorner.X - place.X), MathF.Min(place.Z - NearCorner.Z, FarCorner.Z - place.Z));

    /// <summary>The boards of a hall that are so near have no numbers any more, and the white screens of a ground never had any: he would stand before nothing.</summary>
    public bool IsBeforeBareWall(Vector3 who, Vector3 eye)
    {
        const float near = 11, nearScreen = 42;
        var way = (who - eye) with { Y = 0 };
        if (!Match.IsOutdoor) return Tables.Get<ArenaTable>("arena").ToWall(eye, way) * way.Length() < near;
        way = Vector3.Normalize(way);
        var (from, rim) = (who with { Y = 0 }, Match.Fixture.GetCurrentStadiumSizeUnit);
        var along = Vector3.Dot(from, way);
        var away = MathF.Sqrt(MathF.Max(along * along + rim * rim - from.LengthSquared(), 0)) - along;
        return away < nearScreen && RopeSeat.IsAtScreen(from + way * away);
    }

    /// <summary>So far from a place, and as much to one side as walls and boards allow.</summary>
    /// <param name="fromWall">Metres. Right before a wall there is only its board, and what shines on it; who has it behind him
    /// needs no more than room to stand.</param>
    public Vector3 WithRoom(Vector3 place, Vector3 wanted, float away, float fromWall = 3)
    {
        const int ways = 24;
        const float behindRope = 2, bareWall = 0.7f;
        var offWall = new Vector3(fromWall, 0, fromWall);
        var (best, most) = (place - Vector3.Normalize(place + Vector3.UnitZ * 0.01f) * away, float.MinValue);
        for (var i = 0; i < ways; i++)
        {
            var way = Angles.Ahead(i * 360f / ways);
            var eye = place + way * away;
            var hasRoom = Match.IsOutdoor ? eye.Length() < Match.Fixture.GetCurrentStadiumSizeUnit + behindRope
                : Vector3.Clamp(eye, NearCorner + offWall, FarCorner - offWall) == eye;
            if (!hasRoom) continue;
            var worth = Vector3.Dot(way, wanted) - (IsBeforeBareWall(place, eye) ? bareWall : 0);
            if (worth > most) (best, most) = (eye, worth);
        }
        return best;
    }

    /// <summary>He looks one way while he runs, and another when he has it: from between them one sees his face all the time.</summary>
    public Vector3 WayOfFace(Fielder fielder)
    {
        const float step = 0.8f, opposite = 0.4f;
        var (way, then) = ((Outlook.MeetingPoint - fielder.Position) with { Y = 0 }, Angles.Ahead(Match.Chase.mRotationBeforeAnim.Y));
        if (way.Length() < step) return then;
        way = Vector3.Normalize(way);
        var middle = way + then;
        // He turns right round: from beside him one sees both. There is more room towards the middle.
        if (middle.Length() < opposite) middle = Vector3.Cross(Vector3.UnitY, then) is var aside && Vector3.Dot(aside, fielder.Position) > 0 ? -aside : aside;
        return Vector3.Normalize(middle);
    }

    /// <summary>The stumps to which it is thrown.</summary>
    public static Vector3 Stumps(ThrowBallEnd end) => Pitch.StumpsAt(end, 0.5f);

    /// <summary>Degrees at which a man so far away fills a good part of the picture.</summary>
    public static float ViewOfMan(float metres) => Math.Clamp(float.RadiansToDegrees(2 * MathF.Atan(4 / metres)), 7, 34);
}
