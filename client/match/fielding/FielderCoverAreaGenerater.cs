using System.Numerics;

namespace Quorvale;

/// <summary>A stretch of directions around the striker, in degrees clockwise from down the pitch. It may lead through 0.</summary>
/// <param name="Distance">10 for a fielder near the pitch, 20 farther out, 30 at the boundary; 0 for a gap.</param>
public readonly record struct CoverRange(int From, int To, int Distance)
{
    /// <summary>1 on the side of positive x, 2 behind the striker, 3 on the other side, 4 down the pitch.</summary>
    public int GetAnglePickPriorityNo => From is >= 0 and <= 180 ? To is >= 0 and <= 180 ? 1 : To is > 180 and <= 225 ? 2 : 3
        : To is >= 180 and <= 360 ? 3
        : To is >= 0 and <= 180 ? 4
        : 1;

    public bool Covers(int degree) => From < To ? degree >= From && degree <= To : degree <= To || degree >= From;

    /// <summary>The direction in its middle.</summary>
    public float Middle
    {
        get
        {
            var middle = From < To + 1 ? (From + To + 1) / 2f : From + (To + 1 + 360 - From) / 2f;
            return middle >= 360 ? middle - 360 : middle;
        }
    }
}

/// <summary>Which directions a field covers, and which gaps it leaves.</summary>
public static class FielderCoverAreaGenerater
{
    private static readonly Vector3 Striker = new(0, 0, Pitch.Guard), Bowler = new(0, 0, 18), Keeper = new(0, 0, -15);

    /// <summary>What each fielder covers, with bowler and keeper at the end.</summary>
    public static List<CoverRange> UpdateFielderCoverAngleRangeList(IEnumerable<Vector3> fielders) =>
        [.. fielders.Append(Bowler).Append(Keeper).Select(GetFielderCoverAngleRange)];

    public static CoverRange GetFielderCoverAngleRange(Vector3 fielder)
    {
        var distance = fielder.Length() switch { < 22 => 10, < 42 => 20, _ => 30 };
        var half = distance switch { 10 => 8, 20 => 14, _ => 20 };
        var at = GetAngleFromStrikerPos(fielder);
        var (from, to) = (at - half, at + half);
        return new CoverRange((int)MathF.Round(from < 0 ? from + 360 : from), (int)MathF.Round(to > 360 ? to - 360 : to), distance);
    }

    /// <param name="with">Leaves out the fielders of some distances: <c>distance => distance == 30</c> finds the gaps at the boundary.</param>
    public static List<CoverRange> GetGapAngleList(List<CoverRange> covered, Func<int, bool> with)
    {
        var gaps = new List<CoverRange>();
        var start = -1;
        for (var degree = 0; degree <= 360; degree++)
        {
            var isFree = degree < 360 && !covered.Exists(range => with(range.Distance) && range.Covers(degree));
            if (isFree && start < 0) start = degree;
            else if (!isFree && start >= 0)
            {
                gaps.Add(new CoverRange(start, degree - 1, 0));
                start = -1;
            }
        }
        return gaps;
    }

    /// <summary>Straight down the pitch counts as 360.</summary>
    public static float GetAngleFromStrikerPos(Vector3 place)
    {
        var (x, z) = (place.X - Striker.X, place.Z - Striker.Z);
        var degrees = float.RadiansToDegrees(MathF.Atan2(x, z));
        return degrees <= 0 ? degrees + 360 : degrees;
    }
}
