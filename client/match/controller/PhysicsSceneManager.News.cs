using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// What the match tells those who only watch and listen: boards, sounds, effects, the book of a test.
public sealed partial class PhysicsSceneManager
{
    /// <summary>Draws for sounds and looks, so that they never change the play.</summary>
    public Chance LookChance => field ??= Chance.Beside(7);

    /// <summary>The ball touches the pitch.</summary>
    public event Action? BallPitched;

    /// <summary>The striker swings his bat; whether he means to hit or only fresh air is there, one sees and hears.</summary>
    public event Action<bool>? BatSwung;

    /// <summary>The bat has met the ball.</summary>
    public event Action<BatsmanOutput>? BallHit;

    /// <summary>Tells whether the ball is in a hand now.</summary>
    public event Action<bool>? BallHeldChanged;

    /// <summary>It is in the hand of a fielder who has run for it, or has slipped out.</summary>
    public event Action? BallFielded;

    /// <summary>The ball is at a board of the arena: what that is worth, where, and whether it is the first one.</summary>
    public event Action<BallResult, Vector3, bool>? WallHit;

    /// <summary>Here and now one owes something to the ability of this legend.</summary>
    public event Action<CharacterId>? AbilityWorked;

    /// <summary>Tells where a ball comes down that was at a wall before.</summary>
    public event Action<Vector3>? BallBouncedOffWall;

    /// <summary>The ball is over the rope, for four or six.</summary>
    public event Action<BallResult>? BoundaryScored;

    /// <summary>The stumps of an end fall, or stand again.</summary>
    public event Action<ThrowBallEnd, AnimIdForStump>? StumpsChanged;

    /// <summary>The boards around the ground are to show something.</summary>
    public event Action<string>? BillboardWanted;

    /// <summary>A ball has been scored: its record is complete now.</summary>
    public event Action? BallScored;

    internal void TellBallPitched() => BallPitched?.Invoke();
    internal void TellBatSwung(bool willMeet) => BatSwung?.Invoke(willMeet);
    internal void TellBallHit(BatsmanOutput how) => BallHit?.Invoke(how);
    internal void TellBallHeld(bool isHeld) => BallHeldChanged?.Invoke(isHeld);
    internal void TellBallFielded() => BallFielded?.Invoke();
    internal void TellWallHit(BallResult worth, Vector3 at, bool isFirst) => WallHit?.Invoke(worth, at, isFirst);
    internal void TellAbilityWorks(CharacterId whose) => AbilityWorked?.Invoke(whose);
    internal void TellBallBouncedOffWall(Vector3 at) => BallBouncedOffWall?.Invoke(at);
    internal void TellBoundary(BallResult worth) => BoundaryScored?.Invoke(worth);
    internal void TellStumps(ThrowBallEnd end, AnimIdForStump how) => StumpsChanged?.Invoke(end, how);
    internal void TellBillboards(string what) => BillboardWanted?.Invoke(what);
    internal void TellBallScored() => BallScored?.Invoke();
}
