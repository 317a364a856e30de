using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Those above the board that the ball has hit, or the nearest who hold with whoever has hit it there, between two of the pillars that carry the
/// roof. One looks a little along their rows: from right before them they would be as flat as the board.
/// </summary>
internal sealed class JoyView(UniCamController director) : View(director)
{
    private Vector3 drift;

    /// <summary>Nobody's back belongs before them.</summary>
    public override Character? Hero => null;

    public override void Begin()
    {
        const float below = 1.4f, into = 2.5f, height = 12.4f, view = 21, away = 10, beside = 5.5f, passes = 0.3f;
        var (wall, outwards) = Board.WallOfHit(height);
        var along = Vector3.Cross(Vector3.UnitY, outwards);
        // Towards the middle there is room.
        if (Vector3.Dot(along, wall) > 0) along = -along;
        wall = WhereTheyCheer(wall, outwards);
        Director.FreeSight.End();
        StandAt(wall - outwards * away + along * (beside - passes) - Vector3.UnitY * below, wall + outwards * into - along * passes, view);
        drift = outwards * 1.2f - along * 0.8f;
    }

    public override void GoOn() => UniCam.Object.Position += drift * Time.Delta;

    /// <summary>The middle between two pillars of the wall, which stand some eight metres from each other.</summary>
    private Vector3 WhereTheyCheer(Vector3 wall, Vector3 outwards)
    {
        const float least = 8;
        var hall = Tables.Get<ArenaTable>("arena");
        var seats = new GallerySeats(Tables.Get<PlaceTable>("places").Fans!["arena"], hall);
        var along = Vector3.Abs(Vector3.Cross(Vector3.UnitY, outwards));
        var (from, to) = along.X > 0 ? (-hall.HalfWidth, hall.HalfWidth) : (hall.Back, hall.Front);
        var count = (int)((to - from) / least);
        var between = (to - from) / count;
        return Enumerable.Range(0, count).Select(i => wall * (Vector3.One - along) + along * (from + (i + 0.5f) * between))
            .MinBy(place => Vector3.Distance(place, wall) + (HoldsWithBatters(place + outwards) ? 0 : to - from));

        bool HoldsWithBatters(Vector3 place) => Seating.SideOf((int)seats.Of(place).Seat) == (Match.IsBatting ? 1 : -1);
    }
}
