using System.Numerics;

namespace Quorvale;

// What the match tells those who only watch and listen: boards, sounds, effects, the book of a test.
public sealed partial class PhysicsSceneManager
{
    /// <summary>The ball touches the pitch.</summary>
    public event Action? BallPitched;

    /// <summary>The striker swings his bat; whether he means to hit or only fresh air is there, one sees and hears.</summary>
    public event Action<bool>? BatSwung;

    /// <summary>The bat has met the ball.</summary>
    public event Action<BatsmanOutput>? BallHit;

    /// <summary>Tells whether the ball is in a hand now, and whether its trail follows that.</summary>
    public event Action<bool, bool>? BallHeldChanged;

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
    internal void TellBallHeld(bool isHeld, bool withTrail) => BallHeldChanged?.Invoke(isHeld, withTrail);
    internal void TellBallBouncedOffWall(Vector3 at) => BallBouncedOffWall?.Invoke(at);
    internal void TellBoundary(BallResult worth) => BoundaryScored?.Invoke(worth);
    internal void TellStumps(ThrowBallEnd end, AnimIdForStump how) => StumpsChanged?.Invoke(end, how);
    internal void TellBillboards(string what) => BillboardWanted?.Invoke(what);
    internal void TellBallScored() => BallScored?.Invoke();
}
