/*
 * Gives the classes of the fielding side short names for one another and for the men they share;
 * each name is read through the manager at every use, so no part keeps a copy here that could go
 * stale.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A part of what the fielding side does. It finds the men and its neighbours by name.</summary>
public abstract class FieldPart(PhysicsSceneManager match) : MatchPart(match)
{
    protected FielderManager Field => mFielderManager;

    protected FieldingLuck Luck => Field.Luck;
    protected FieldPlacement Placement => Field.Placement;
    protected Pursuit Pursuit => Field.Pursuit;
    protected Fetching Fetching => Field.Fetching;
    protected BallInHand InHand => Field.InHand;
    protected CollectorsAtStumps AtStumps => Field.AtStumps;
    protected Lanes Lanes => Field.Lanes;
    protected GivingUp GivingUp => Field.GivingUp;
    protected FieldersMoods Moods => Field.Moods;

    protected List<Fielder> mTotalFielders => Field.mTotalFielders;
    protected IEnumerable<Fielder> Others => Field.Others;
    /// <summary>
    /// May be null, so callbacks that run later, such as OnReadyToThrow, test it again before they
    /// use it.
    /// </summary>
    protected Fielder? GetActiveFielder => Field.GetActiveFielder;
    protected Fielder GetCurrentWK => Field.GetCurrentWK;
    protected Fielder BowlersFielder => Field.BowlersFielder;
    protected int mCurrentWKIndex => Field.mCurrentWKIndex;
    protected int mCurrentBowlerIndex => Field.mCurrentBowlerIndex;

    /// <summary>
    /// Doesn't go through Field, so FieldPlacement can read it in its constructor.
    /// </summary>
    protected static FieldingTable Table => Tables.Get<FieldingTable>("fielding");
    protected FieldingLevel Level => Field.Level;

    /// <summary>
    /// Height is left out: (3, 10, 4) gives 5.
    /// </summary>
    protected static float FromCentre(Vector3 point) => MathF.Sqrt(point.X * point.X + point.Z * point.Z);
}
