using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where the striker can hit past everybody.</summary>
public sealed class Gaps(PhysicsSceneManager match) : BattersPart(match)
{
    /// <summary>So many degrees to either side a fielder covers in a hall. On a ground it counts how far he runs.</summary>
    private const float Covered = 4;

    private const int DegreesBetween = 3;

    private const float WidthOfWay = 5;

    private readonly StrokeSense sense = new(match);

    /// <summary>A master of placement sees the gaps by himself; in his first matches everybody does, so that his good hits pay.</summary>
    public bool SeesGaps => Striker.GetCharacterData.mBattingClass == BattingClass.ePlacementMaster || Fixture.FirstMatches != null;

    /// <summary>Where a shot goes that nobody has aimed: into the gap for who sees it, else through the covers, for either hand.</summary>
    public float DefaultShotAngle => (SeesGaps ? GetDefaultMaxGapAngle() : null) ?? (StrikerIsLefty ? 335 : 25);

    /// <summary>Between walls a ball that strays comes back: less of the stray counts.</summary>
    private float StrayForGap => GetStrikerTechniqueAngle * 0.5f * (IsOutdoor ? 1 : 0.7f);

    /// <summary>
    /// The middle of a gap between the fielders that is wide enough for the striker's technique, in degrees clockwise from down the
    /// pitch: on his off side if there is one, else on his leg side, else behind him. Between walls the board counts that lies behind it.
    /// </summary>
    public float? GetDefaultMaxGapAngle() => GetGapAngles().Select(static angle => (float?)angle).FirstOrDefault();

    /// <summary>The middles of all such gaps, the best one first.</summary>
    public IEnumerable<float> GetGapAngles() => (IsOutdoor && OpenWays() is { Count: > 0 } open ? open : BetweenFielders())
        .OrderBy(gap => Rank(gap.Middle)).ThenByDescending(static gap => gap.Width)
        .Select(static gap => gap.Middle);

    /// <summary>Where a clean stroke runs past everybody over the rope; those that are too narrow for the striker only if there are no others.</summary>
    private List<(float Middle, float Width)> OpenWays()
    {
        var (open, gaps) = (sense.OpenWays(DegreesBetween), new List<(float Middle, float Width)>());
        for (var from = 0; from < open.Length; from++)
        {
            if (!open[from] || open[(from + open.Length - 1) % open.Length]) continue;
            var steps = 1;
            while (open[(from + steps) % open.Length]) steps++;
            gaps.Add((Angles.Wrap((from + (steps - 1) / 2f) * DegreesBetween), steps * DegreesBetween));
        }
        var wide = gaps.FindAll(gap => gap.Width >= GetStrikerTechniqueAngle);
        return wide.Count > 0 ? wide : gaps;
    }

    private IEnumerable<(float Middle, float Width)> BetweenFielders()
    {
        var striker = GetStrikerBatsmanPos;
        var angles = mFielderManager.mTotalFielders
            .Select(fielder => Angles.Wrap(float.RadiansToDegrees(MathF.Atan2(fielder.Position.X - striker.X, fielder.Position.Z - striker.Z))))
            .Order().ToArray();
        if (angles.Length < 2) return [];
        return angles.Select((from, i) => (From: from, Width: Angles.Wrap(angles[(i + 1) % angles.Length] - from)))
            .Where(gap => gap.Width >= LeastGap)
            .Select(static gap => (Middle: Angles.Wrap(gap.From + gap.Width / 2), gap.Width));
    }

    /// <summary>Degrees between two fielders. In a hall they stand deep, and whatever goes through less they still reach before the wall.</summary>
    private float LeastGap => MathF.Max(2 * Covered + GetStrikerTechniqueAngle, 28);

    /// <summary>What a shot along the ground brings in this direction, if nobody stops it; on a ground that has no boards nothing.</summary>
    private int RunsOfBoard(float angle) => IsOutdoor ? 0
        : new BallWorth().Declared(Tables.Get<ArenaTable>("arena").WorthAlong(StadiumManager.ArenaLayoutOf(Fixture.mCurrentStadiumName),
            GetStrikerBatsmanPos, ShotForce.WayOf(angle)), default, false);

    /// <summary>A shot in this direction passes everybody, however far it strays.</summary>
    public bool IsInGap(float angle) => PassesAll(angle, StrayForGap);

    /// <summary>So many degrees to either side nobody stops it.</summary>
    public bool PassesAll(float angle, float stray = 0) => IsOutdoor
        ? sense.BeatsEverybody(angle) && sense.BeatsEverybody(angle - stray) && sense.BeatsEverybody(angle + stray)
        : mFielderManager.mTotalFielders.TrueForAll(fielder => MathF.Abs(Angles.Between(angle,
            float.RadiansToDegrees(MathF.Atan2(fielder.Position.X - GetStrikerBatsmanPos.X, fielder.Position.Z - GetStrikerBatsmanPos.Z)))) > stray + Covered);

    /// <summary>
    /// The nearest way past everybody that this ball makes no harder, for a shot that went at a fielder: degrees to turn, clockwise. Nothing when there is
    /// no room.
    /// </summary>
    /// <param name="runs">So much the board must bring that lies behind.</param>
    public float? TurnToGap(float angle, int runs = 0)
    {
        var cost = ShotForce.PenaltyTowards(angle);
        for (var turn = 2; turn <= 60; turn += 2)
        {
            if (Leads(angle + turn)) return turn;
            if (Leads(angle - turn)) return -turn;
        }
        return null;

        bool Leads(float way) => PassesAll(way, WidthOfWay) && ShotForce.PenaltyTowards(way) <= cost && (runs == 0 || RunsOfBoard(way) >= runs);
    }

    private int Rank(float angle)
    {
        // Of the boards that count much the one is best whose way is widest.
        const int good = 4;
        if (!IsOutdoor) return -Math.Min(RunsOfBoard(angle), good);
        var fromOffSide = StrikerIsLefty ? Angles.Wrap(360 - angle) : angle;
        return fromOffSide < 110 ? 0 : fromOffSide > 260 ? 1 : 2;
    }
}
