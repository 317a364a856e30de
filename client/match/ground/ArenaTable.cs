using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/arena.json: the walls of the indoor arena and what a ball is worth that meets them.</summary>
/// <param name="Targets">On the wall behind the bowler, for special shots: metres aside and up.</param>
/// <param name="Layouts">The walls of each difficulty, "Zone1" to "Zone7".</param>
public sealed record ArenaTable(float HalfWidth, float Back, float Front, float RowHeight, float Roof, Vector2[] Targets,
    Dictionary<string, ArenaLayout> Layouts)
{
    private const float Thick = 0.4f, Sky = 30;
    private const int Rows = 2;

    /// <summary>So high are the boards. Above them sit people: what comes to them they keep, and it counts as the board below them does.</summary>
    public float Gallery => RowHeight * Rows;

    /// <summary>What a ball bounces off: no wall is higher than its boards.</summary>
    public (Vector3 Where, Vector3 Size) Solid(Vector3 where, Vector3 size)
    {
        var over = MathF.Max(where.Y + size.Y / 2 - Gallery, 0);
        return (where - Vector3.UnitY * (over / 2), size - Vector3.UnitY * over);
    }

    /// <summary>What is left of it above the boards.</summary>
    public (Vector3 Where, Vector3 Size) Open(Vector3 where, Vector3 size)
    {
        var top = where.Y + size.Y / 2;
        return (where with { Y = (Gallery + top) / 2 }, size with { Y = MathF.Max(top - Gallery, 0) });
    }

    /// <summary>How many times a way, begun between the walls, leads to the first of them.</summary>
    public float ToWall(Vector3 from, Vector3 way)
    {
        var aside = way.X == 0 ? float.MaxValue : ((way.X > 0 ? HalfWidth : -HalfWidth) - from.X) / way.X;
        var ahead = way.Z == 0 ? float.MaxValue : ((way.Z > 0 ? Front : Back) - from.Z) / way.Z;
        return MathF.Min(aside, ahead);
    }

    /// <summary>Where a stroke is meant to meet the walls: along the ground in the lower row, through the air in the upper one.</summary>
    /// <param name="angle">Degrees clockwise from down the pitch.</param>
    public Vector3 AimedAt(Vector3 feet, float angle, bool isLofted)
    {
        // Between the four sides the ball leaves the bat a little beside the way that was aimed.
        var off = ShotForce.WayOf(angle);
        var way = new Vector3(off.X, 0, off.Y);
        return feet + way * ToWall(feet, way) + Vector3.UnitY * (RowHeight * (isLofted ? 1.5f : 0.5f));
    }

    /// <summary>
    /// The middle of the board that a ball meets there, the way into the wall, and half of its width. Who comes to the gallery meets the board below
    /// it. All layouts have boards of one size.
    /// </summary>
    public (Vector3 Middle, Vector3 Outwards, float Half) BoardAt(Vector3 at)
    {
        var (_, direction, where, size) = ZoneAt(Layouts.Keys.First(), at);
        var outwards = direction switch { 0 => -Vector3.UnitX, 1 => Vector3.UnitX, 2 => -Vector3.UnitZ, _ => Vector3.UnitZ };
        var middle = where with { Y = where.Y - size.Y / 2 + RowHeight / 2 };
        return (middle + outwards * Vector3.Dot(at - middle, outwards), outwards, MathF.Max(size.X, size.Z) / 2);
    }

    /// <summary>What a ball is worth that goes from there along the ground, if nobody stops it.</summary>
    public BallResult WorthAlong(string layout, Vector3 from, Vector2 way)
    {
        var along = new Vector3(way.X, 0, way.Y);
        return WorthAt(layout, from + along * ToWall(from, along));
    }

    /// <summary>What a ball is worth that comes to a wall there.</summary>
    public BallResult WorthAt(string layout, Vector3 at) => ZoneAt(layout, at).Result;

    /// <summary>The same on one of the walls.</summary>
    public BallResult WorthAt(string layout, Vector3 at, int direction) => Nearest(Zones(layout).Where(board => board.Direction == direction), at).Result;

    private (BallResult Result, int Direction, Vector3 Where, Vector3 Size) ZoneAt(string layout, Vector3 at) => Nearest(Zones(layout), at);

    private static (BallResult Result, int Direction, Vector3 Where, Vector3 Size) Nearest(
        IEnumerable<(BallResult Result, int Direction, Vector3 Where, Vector3 Size)> boards, Vector3 at) =>
        boards.MinBy(board => Vector3.Distance(at, Vector3.Clamp(at, board.Where - board.Size / 2, board.Where + board.Size / 2)));

    /// <summary>
    /// The boards of a layout as boxes, the highest with the gallery above them. Direction 0 is the left wall, 1 the right
    /// one, 2 behind the batter, 3 behind the bowler.
    /// </summary>
    public IEnumerable<(BallResult Result, int Direction, Vector3 Where, Vector3 Size)> Zones(string layout)
    {
        var (walls, middle) = (Layouts[layout], (Front + Back) / 2);
        return
        [
            .. Wall(walls.Sides, 0, new Vector3(-HalfWidth, 0, middle), Vector3.UnitZ, Front - Back),
            .. Wall(walls.Sides, 1, new Vector3(HalfWidth, 0, middle), Vector3.UnitZ, Front - Back),
            .. Wall(walls.Behind, 2, new Vector3(0, 0, Back), Vector3.UnitX, HalfWidth * 2),
            .. Wall(walls.Ahead, 3, new Vector3(0, 0, Front), Vector3.UnitX, HalfWidth * 2),
        ];
    }

    private IEnumerable<(BallResult, int, Vector3, Vector3)> Wall(BallResult[][] rows, int direction, Vector3 middle, Vector3 along, float length)
    {
        for (var row = 0; row < rows.Length; row++)
        {
            var (low, high) = (row * RowHeight, row == rows.Length - 1 ? Sky : (row + 1) * RowHeight);
            var width = length / rows[row].Length;
            for (var column = 0; column < rows[row].Length; column++)
                yield return (rows[row][column], direction,
                    middle + along * ((column + 0.5f) * width - length / 2) + Vector3.UnitY * ((low + high) / 2),
                    along * width + (Vector3.One - along - Vector3.UnitY) * Thick + Vector3.UnitY * (high - low));
        }
    }
}

/// <summary>Rows from the ground up. Side walls are alike, and read from the batter's end.</summary>
public sealed record ArenaLayout(BallResult[][] Sides, BallResult[][] Behind, BallResult[][] Ahead);
