using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Brings places of the ground onto a map that runs from -1 to 1. What lies ahead of the player lies at the top.</summary>
public sealed class FieldMap(PhysicsSceneManager match)
{
    /// <summary>So much of the map a hall takes from its middle to the wall behind the bowler.</summary>
    private const float HallShare = 0.94f, Edge = 0.96f;

    private static ArenaTable Hall => Tables.Get<ArenaTable>("arena");

    // A bowler looks down the pitch from the other end.
    private float Way => match.IsBowling ? -1 : 1;

    public Vector2 Pitch => OnMap(Vector3.Zero);

    public Vector2 OnMap(Vector3 place) => OnMap(match.Fixture.mCurrentStadiumName, place) * Way;

    /// <summary>As whoever bats sees it. What lies beyond the edge is shown on it.</summary>
    public static Vector2 OnMap(StadiumName ground, Vector3 place)
    {
        if (!ground.IsIndoor())
        {
            var at = new Vector2(place.X, place.Z) / Fixture.RadiusOf(ground);
            return at.Length() > Edge ? Vector2.Normalize(at) * Edge : at;
        }
        var (scale, middle) = (HallShare / ((Hall.Front - Hall.Back) / 2), (Hall.Front + Hall.Back) / 2);
        return Vector2.Clamp(new Vector2(place.X, place.Z - middle) * scale, new(-Hall.HalfWidth * scale, -HallShare), new(Hall.HalfWidth * scale, HallShare));
    }

    /// <summary>The lowest boards of the hall; none in the open.</summary>
    public MapWall[] Walls()
    {
        if (match.IsOutdoor) return [];
        var layout = Hall.Layouts[StadiumManager.ArenaLayoutOf(match.Fixture.mCurrentStadiumName)];
        // Rows begin at the left and at the batter's end, sides of a map at the left and at the top.
        return
        [
            .. Row(layout.Ahead[0], MapSide.Top, false), .. Row(layout.Behind[0], MapSide.Bottom, false),
            .. Row(layout.Sides[0], MapSide.Left, true), .. Row(layout.Sides[0], MapSide.Right, true),
        ];
    }

    private IEnumerable<MapWall> Row(BallResult[] boards, MapSide side, bool isFromBelow)
    {
        if (match.IsBowling) (side, isFromBelow) = (Opposite(side), !isFromBelow);
        for (var i = 0; i < boards.Length; i++)
        {
            var at = isFromBelow ? boards.Length - 1 - i : i;
            var (worth, tone) = Look(boards[i]);
            yield return new MapWall(side, at / (float)boards.Length, (at + 1) / (float)boards.Length, worth, tone);
        }
    }

    private static MapSide Opposite(MapSide side) => side switch
    {
        MapSide.Left => MapSide.Right,
        MapSide.Right => MapSide.Left,
        MapSide.Top => MapSide.Bottom,
        _ => MapSide.Top,
    };

    /// <summary>In the colours that the boards have.</summary>
    public static (string Worth, Role Tone) Look(BallResult board) => board switch
    {
        BallResult.eSix => ("6", Role.Cherry), BallResult.eFour => ("4", Role.Mango), BallResult.eRun3 => ("3", Role.Gain), BallResult.eRun2 => ("2", Role.Own),
        BallResult.eMinus1 => ("-1", Role.Violet), BallResult.eMinus2 => ("-2", Role.Violet), _ => ("1", Role.Slate),
    };
}
