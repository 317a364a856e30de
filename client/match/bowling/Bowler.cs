using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Marks the fielder who bowls this over, and tells where he runs from and lets go of the ball.</summary>
public class Bowler : Component
{
    public Fielder mMyFielder { get; private set; } = null!;
    public Character GetMyCharacter => mMyFielder.myCharacter;
    public BowlingAttribute Attribute { get; private set; } = null!;

    public void UpdateBowerData(Fielder aMyFielder)
    {
        mMyFielder = aMyFielder;
        Attribute = new BowlingAttribute(GetMyCharacter.GetMyBowllingClass);
    }

    public void SetBowlerAtInitialPos(BowlerSide aSide) => mMyFielder.Object.Position = GetBowlerInitialPos(aSide);

    public Vector3 GetBowlerInitialPos(BowlerSide aSide) => new(aSide == BowlerSide.eOverTheWicket ? 1 : -1, 0, 28);

    public Vector3 GetBowlersBallTrowPoint(BowlerSide aSide) => new(aSide == BowlerSide.eOverTheWicket ? 0.8f : -1.2f, 2.3f, 11.5f);

    /// <summary>Shares of the run-up at which the camera follows, the arm comes over and the ball is released.</summary>
    public Vector3 GetBowlerNormlizedTime(CharacterId aCharId) => new(0.3f, 0.48f, 0.67f);
}
