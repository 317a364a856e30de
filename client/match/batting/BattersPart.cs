/*
 * Gives parts that handle the batters short names for what the batsman manager holds, and keeps no
 * state itself.
 */
using System.Numerics;

namespace Quorvale;

/// <summary>A part of what the two batters do.</summary>
public abstract class BattersPart(PhysicsSceneManager match) : MatchPart(match)
{
    protected Gaps Gaps => mBatsmanManager.Gaps;
    protected BetweenWickets BetweenWickets => mBatsmanManager.BetweenWickets;

    /// <summary>
    /// Asked of the manager at each access, so a change of batter shows at once.
    /// </summary>
    protected Batsman? mStrikerBatsman => mBatsmanManager.mStrikerBatsman;
    protected Batsman? mNonStrikerBatsman => mBatsmanManager.mNonStrikerBatsman;
    protected Vector3 GetStrikerBatsmanPos => mBatsmanManager.GetStrikerBatsmanPos;
    protected float GetStrikerTechniqueAngle => mBatsmanManager.GetStrikerTechniqueAngle;
}
