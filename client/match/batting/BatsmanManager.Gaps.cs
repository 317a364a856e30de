using Quorvale.Engine;

namespace Quorvale;

// Where the striker can hit past everybody.
public sealed partial class BatsmanManager
{
    /// <summary>So many degrees to either side a fielder covers.</summary>
    private const float Covered = 6;

    /// <summary>
    /// The middle of a gap between the fielders that is wide enough for the striker's technique, in degrees clockwise from down the
    /// pitch: on his off side if there is one, else on his leg side, else behind him.
    /// </summary>
    public float? GetDefaultMaxGapAngle()
    {
        var striker = GetStrikerBatsmanPos;
        var angles = mSceneManager.mFielderManager.mTotalFielders
            .Select(fielder => Angles.Wrap(float.RadiansToDegrees(MathF.Atan2(fielder.Position.X - striker.X, fielder.Position.Z - striker.Z)))).Order().ToArray();
        if (angles.Length < 2) return null;
        return angles.Select((from, i) => (From: from, Width: Angles.Wrap(angles[(i + 1) % angles.Length] - from)))
            .Where(gap => gap.Width >= 2 * (Covered + GetStrikerTechniqueAngle))
            .OrderBy(gap => Rank(Angles.Wrap(gap.From + gap.Width / 2))).ThenByDescending(static gap => gap.Width)
            .Select(static gap => (float?)Angles.Wrap(gap.From + gap.Width / 2)).FirstOrDefault();
    }

    /// <summary>A shot in this direction passes everybody, however far it strays.</summary>
    public bool IsInGap(float angle) => PassesAll(angle, GetStrikerTechniqueAngle);

    /// <summary>So many degrees to either side nobody stands.</summary>
    public bool PassesAll(float angle, float stray = 0) => mSceneManager.mFielderManager.mTotalFielders.TrueForAll(fielder =>
        MathF.Abs(Angles.Between(angle, float.RadiansToDegrees(MathF.Atan2(fielder.Position.X - GetStrikerBatsmanPos.X, fielder.Position.Z - GetStrikerBatsmanPos.Z)))) > stray + Covered);

    private int Rank(float angle)
    {
        var fromOffSide = mSceneManager.StrikerIsLefty ? Angles.Wrap(360 - angle) : angle;
        return fromOffSide < 110 ? 0 : fromOffSide > 260 ? 1 : 2;
    }
}
