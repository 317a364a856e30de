using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Marks the fielder who bowls this over, and tells where he runs from and lets go of the ball.</summary>
public class Bowler : Component
{
    public Fielder mMyFielder { get; private set; } = null!;
    public Character GetMyCharacter => mMyFielder.myCharacter;
    public BowlingAttribute Attribute { get; private set; } = null!;

    public void UpdateBowerData(Fielder aMyFielder, int level)
    {
        mMyFielder = aMyFielder;
        Attribute = new BowlingAttribute(GetMyCharacter.GetCharacterData, level);
    }

    /// <param name="part">The share of his run-up that he has behind him.</param>
    public void SetBowlerAtInitialPos(BowlerSide aSide, float part = 0)
    {
        var way = part > 0 ? GetMyCharacter.WayOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp, part) : default;
        mMyFielder.Object.Position = GetBowlerInitialPos(aSide) - way;
    }

    /// <summary>So far back that his own run-up brings his hand to the point of release.</summary>
    public Vector3 GetBowlerInitialPos(BowlerSide aSide)
    {
        var release = GetBowlersBallTrowPoint(aSide);
        var way = Way;
        return new Vector3(release.X + way.X, 0, release.Z + way.Z);
    }

    /// <summary>Where his run-up lets him come to a stand.</summary>
    public Vector3 GetEndOfRunUp(BowlerSide aSide) => GetBowlerInitialPos(aSide) - GetMyCharacter.WayOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp, 1);

    /// <summary>Over the wicket the bowling arm passes close by the stumps.</summary>
    public Vector3 GetBowlersBallTrowPoint(BowlerSide aSide)
    {
        var isClose = aSide == BowlerSide.eOverTheWicket != GetMyCharacter.IsCharacterLefty;
        var beside = isClose ? 0.75f : 1.15f;
        return new Vector3(aSide == BowlerSide.eOverTheWicket ? beside : -beside, Way.Y, Pitch.Release);
    }

    /// <summary>Shares of the run-up at which the camera follows, the arm comes over and the ball is released.</summary>
    public Vector3 GetBowlerNormlizedTime(CharacterId aCharId)
    {
        var release = GetMyCharacter.ContactOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp);
        return new Vector3(release * 0.4f, release - 0.65f / GetMyCharacter.LengthOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp), release);
    }

    /// <summary>From his mark to the hand that lets go, as he sees it.</summary>
    private Vector3 Way => GetMyCharacter.GetFieldPointPos(AnimIdForBowlerAndFielder.Bowling_RunnerUp, leftHand: GetMyCharacter.IsCharacterLefty);
}
