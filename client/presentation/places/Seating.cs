using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The seats of a ground, as art/places builds them: numbered along each row, the rows one behind and above the other.</summary>
public abstract class Seating(FansEntry rows)
{
    /// <summary>Metres of a seat, and how many there are from stairs to stairs.</summary>
    public const float Width = 0.78f;
    public const int Block = 23;

    public FansEntry Rows => rows;

    /// <summary>The seat at, or nearest to, a point and its row; below zero it lies before the first one.</summary>
    public abstract (float Seat, float Row) Of(Vector3 point);

    /// <summary>Where the people of a seat stand, and the way they look, in degrees.</summary>
    public abstract (Vector3 Place, float Yaw) At(int seat, float row);

    /// <summary>Seats from one edge to the other of so many metres.</summary>
    public abstract float Within(float metres);

    /// <summary>The seat that this number stands for, or none.</summary>
    public abstract int? Find(int seat, int row);

    /// <summary>As people.glsl seats them: 1 holds with the player, -1 with the guests, 0 with nobody.</summary>
    public static int SideOf(int seat) => Renderer.Instance.Quality < Quality.High
        // There one piece with a block of each side is laid out all round.
        ? seat / Block % 2 == 0 ? 1 : -1
        : (seat / Block % 7) switch { < 3 => 1, 3 or 6 => 0, _ => -1 };

    public float FloorAt(float row) => rows.Height + row * rows.Rise;
}

/// <summary>Rows all round a field.</summary>
public sealed class RingSeats(FansEntry rows, float size) : Seating(rows)
{
    private readonly float seatsARadian = rows.Away / Width;

    public override (float Seat, float Row) Of(Vector3 point) =>
        ((MathF.Atan2(point.X, point.Z) + MathF.Tau) % MathF.Tau * seatsARadian, (new Vector2(point.X, point.Z).Length() / size - Rows.Away) / Rows.Depth);

    public override (Vector3 Place, float Yaw) At(int seat, float row)
    {
        var turn = (seat + 0.5f) / seatsARadian;
        var (sin, cos) = MathF.SinCos(turn);
        var stands = row + 0.45f;
        return (new Vector3(sin, 0, cos) * ((Rows.Away + stands * Rows.Depth) * size) + Vector3.UnitY * (FloorAt(stands) - 0.1f),
            float.RadiansToDegrees(turn) + 180);
    }

    public override float Within(float metres) => metres / (Width * size);

    /// <summary>Degrees from the nearest of the doors that lead out of the stand, one every thirty.</summary>
    public static float FromDoor(float degrees)
    {
        const float between = 30;
        return degrees - (MathF.Floor(degrees / between) + 0.5f) * between;
    }

    /// <summary>The doors are between the second row and the fifth.</summary>
    public override int? Find(int seat, int row)
    {
        const float half = 2.6f;
        var all = (int)MathF.Round(MathF.Tau * seatsARadian);
        var found = (seat + all) % all;
        var toDoor = MathF.Abs(FromDoor(float.RadiansToDegrees((found + 0.5f) / seatsARadian)));
        return row is >= 1 and <= 4 && float.DegreesToRadians(toDoor) * seatsARadian < half ? null : found;
    }
}

/// <summary>Rows above the four walls of a hall.</summary>
public sealed class GallerySeats(FansEntry rows, ArenaTable hall) : Seating(rows)
{
    /// <summary>More than any wall has.</summary>
    private const int OfWall = 1000;

    /// <summary>Left corner, the way along the seats, the way outwards, length.</summary>
    private readonly (Vector3 Corner, Vector3 Along, Vector3 Out, float Length)[] walls =
    [
        (new Vector3(-hall.HalfWidth, 0, hall.Back), Vector3.UnitZ, -Vector3.UnitX, hall.Front - hall.Back),
        (new Vector3(hall.HalfWidth, 0, hall.Back), Vector3.UnitZ, Vector3.UnitX, hall.Front - hall.Back),
        (new Vector3(-hall.HalfWidth, 0, hall.Back), Vector3.UnitX, -Vector3.UnitZ, hall.HalfWidth * 2),
        (new Vector3(-hall.HalfWidth, 0, hall.Front), Vector3.UnitX, Vector3.UnitZ, hall.HalfWidth * 2),
    ];

    public override (float Seat, float Row) Of(Vector3 point)
    {
        var (nearest, beyond) = (0, float.MinValue);
        for (var i = 0; i < walls.Length; i++)
            if (Vector3.Dot(point - walls[i].Corner, walls[i].Out) is var away && away > beyond) (nearest, beyond) = (i, away);
        return (nearest * OfWall + Vector3.Dot(point - walls[nearest].Corner, walls[nearest].Along) / Width, (beyond - Rows.Away) / Rows.Depth);
    }

    public override (Vector3 Place, float Yaw) At(int seat, float row)
    {
        var (corner, along, way, _) = walls[seat / OfWall];
        // On the step before the one on which those behind sit.
        var place = corner + along * ((seat % OfWall + 0.5f) * Width) + way * (Rows.Away + (row - 0.45f) * Rows.Depth);
        return (place with { Y = FloorAt(MathF.Round(row)) - 0.1f }, Angles.YawOf(-way));
    }

    public override float Within(float metres) => metres / Width;

    public override int? Find(int seat, int row) =>
        seat >= 0 && seat / OfWall < walls.Length && seat % OfWall * Width < walls[seat / OfWall].Length ? seat : null;
}
