using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a hit will bring. Words about a shot are chosen by it, so that they are true.</summary>
public enum ShotFate { Open, Boundary, Board, Gap, Covered }

/// <summary>A copy of the ball flies the shot ahead of time, so that fielders and score know where it goes before it is there.</summary>
public sealed class Foresight(Ball ball) : BallPart(ball)
{
    /// <summary>The foreseen way of the shot: points, and the seconds from the bat to each.</summary>
    public List<Vector3> ballList { get; } = [];

    private List<float> ballTimeList { get; } = [];

    public bool mIsHitBoundary { get; set; }

    /// <summary>It comes back from something that an ability has put into the field.</summary>
    public bool HasMetObstacle { get; set; }

    public Vector3 mBoundaryPoints { get; set; }

    private bool hasLanded;

    /// <summary>After how many steps it does, and how many the real one has made.</summary>
    public int stepToGround { get; private set; }

    public Vector3 startOfFlight { get; private set; }

    /// <summary>How far from the middle of the ground it first does, and where.</summary>
    public float mBallFirstGroundedDistance { get; private set; } = 5000;

    public Vector3 Landing { get; private set; }

    /// <summary>Seconds until the ball reaches the boundary.</summary>
    public float GetTimeForBallToReachBoundary { get; private set; }

    /// <summary>The foreseen ball touches the ground before anybody reaches for it.</summary>
    public bool isBallGrounded => hasLanded && !Chase.IsCatchTried;

    /// <summary>Seconds from the bat to a place on the way, before or at one of its points.</summary>
    public float SecondsTo(int point, Vector3 place)
    {
        if (point < 0 || point >= ballList.Count) return 0;
        var (before, since) = point == 0 ? (startOfFlight, 0) : (ballList[point - 1], ballTimeList[point - 1]);
        var way = Vector3.Distance(before, ballList[point]);
        return way < 0.01f ? ballTimeList[point] : float.Lerp(since, ballTimeList[point], Math.Clamp(Vector3.Distance(before, place) / way, 0, 1));
    }

    /// <summary>How much of its way is foreseen so far.</summary>
    public float SecondsForeseen => ballTimeList.Count > 0 ? ballTimeList[^1] : 0;

    /// <summary>Nobody brings the ball back: it is over the rope, or with the people above the boards of a hall.</summary>
    public bool IsGone => mIsHitBoundary && (IsOutdoor || IsInGallery(mBoundaryPoints));

    private static bool IsInGallery(Vector3 at) => at.Y > Tables.Get<ArenaTable>("arena").Gallery;

    private bool IsForeseenGone => IsOutdoor ? IsForeseenBoundary
        : mScoreManager.mFirstWallHitResult != BallResult.eNone && IsInGallery(mScoreManager.mHitPoint);

    /// <summary>So far out nobody follows a ball any more.</summary>
    private const float EdgeOfTheWorld = 83;

    /// <summary>Steps that a shot over the boundary counts for: the whole way.</summary>
    private const int WholeFlight = 2000;

    private void SetActiveDummyBall(bool aIsActive)
    {
        DummyBody.IsKinematic = !aIsActive;
        DummyBody.Collides = aIsActive;
        if (aIsActive) return;
        DummyBody.Stop();
        DummyBall.Position = Vector3.Zero;
    }

    /// <summary>The dummy ball stands where the bat meets the ball. It is flown a stretch in every frame until a fielder is found.</summary>
    public IEnumerable<Wait> GenerateShotTrajectory(Vector3 aFinalVelocity)
    {
        BeginPrediction(aFinalVelocity);
        if (Chase.mCurrentFieldingState != FieldingState.eFielderDecided) Chase.mCurrentFieldingState = FieldingState.eFielderIsDeciding;
        var (way, recorded, handedOver) = (new Way(), 0, false);
        for (var step = 1; step <= Rules.Shot.MaxCount; step++)
        {
            if (!Advance(way, step)) continue;
            var (point, time) = (ballList[^1], ballTimeList[^1]);
            var before = ballList.Count > 1 ? ballList[^2] : Vector3.Zero;
            if (Chase.mCurrentFieldingState != FieldingState.eFielderDecided) OfferToFielders(point, before, time);
            if (Chase.mCurrentFieldingState == FieldingState.eFielderDecided && !handedOver)
            {
                handedOver = true;
                Chase.AssignFielderRelatedData(mIsHitBoundary ? WholeFlight : step);
            }
            if (handedOver && !mIsHitBoundary)
            {
                Chase.mIsResultSetForCatchOUt = Chase.mIsCatchPossible;
                break;
            }
            if (MathF.Abs(point.X) > EdgeOfTheWorld || MathF.Abs(point.Z) > EdgeOfTheWorld || HasStopped(point)) break;
            if (++recorded % 2 == 0) yield return Wait.EndOfFrame;
        }

        SetActiveDummyBall(false);
        if (!mIsHitBoundary && IsForeseenBoundary) NoteBoundary(ballTimeList[^1]);
        if (Chase.mCurrentFieldingState != FieldingState.eFielderDecided)
            mFielderManager.Pursuit.CheckForBallFieldAtLastPoint(IsGone ? mBoundaryPoints : ballList[^1],
                ballList.Count > 1 ? ballList[^2] : Vector3.Zero, ballTimeList[^1], ballList.Count - 1);
        if (!handedOver) Chase.AssignFielderRelatedData((int)MathF.Round(ballTimeList[^1] / Time.FixedDelta));
    }

    /// <summary>Flies the other side's shot for exactly as many steps as it did there.</summary>
    public IEnumerable<Wait> GenerateShotTrajectoryForOpponent(Vector3 aFinalVelocity)
    {
        BeginPrediction(aFinalVelocity);
        var way = new Way();
        for (var step = 1; step <= Rules.Shot.MaxCount && (Chase.mTrajectoryLoopCount == -1 || step <= Chase.mTrajectoryLoopCount); step++)
            if (Advance(way, step)) yield return Wait.EndOfFrame;
        SetActiveDummyBall(false);
    }

    private void BeginPrediction(Vector3 velocity)
    {
        SetActiveDummyBall(true);
        startOfFlight = DummyBall.Position;
        mScoreManager.SetAllTriggerStatus(true);
        DummyBody.Drag = ActualBody.Drag = 0;
        DummyBody.Stop();
        DummyBody.Velocity = velocity;
    }

    /// <summary>One step of the copy. True when it was one that is recorded.</summary>
    private bool Advance(Way way, int step)
    {
        predictScene.Step(Time.FixedDelta);
        var at = DummyBall.Position;
        var lands = false;
        if (!hasLanded)
        {
            // A bounce between two steps shows as a rise after a fall.
            var rises = at.Y > way.Height;
            lands = at.Y <= Rules.Shot.MinHeightToBeGround || (rises && way.IsFalling);
            way.IsFalling = !rises && way.Height < 1000;
            way.Height = at.Y;
            if (lands)
            {
                hasLanded = true;
                mBallFirstGroundedDistance = MathF.Sqrt(at.X * at.X + at.Z * at.Z);
                Landing = at;
                stepToGround = step;
                if (AtWork.HitBall.DragOnGround is { } drag) DummyBody.Drag = drag;
            }
        }
        if (!lands && step % Rules.Shot.FrameGapInPoints != 0) return false;
        ballList.Add(at);
        ballTimeList.Add(Time.FixedDelta * step);
        return true;
    }

    private void OfferToFielders(Vector3 point, Vector3 before, float time)
    {
        if (!IsForeseenGone && !IsGone)
        {
            mFielderManager.Pursuit.CheckForBallField(point, before, time, hasLanded, ballList.Count - 1);
            return;
        }
        if (mIsHitBoundary) return;
        NoteBoundary(time);
        mFielderManager.Pursuit.CheckForBallFieldAtLastPoint(mBoundaryPoints, before, time, ballList.Count - 1);
    }

    /// <summary>Open until it is known who will reach the ball. In a gap there is time to see that a run is safe, and to call it.</summary>
    public ShotFate Fate => IsGone || IsForeseenGone ? ShotFate.Boundary : !Chase.mIsFieldingDataUpdated ? ShotFate.Open
        // Between walls somebody may still catch it.
        : !Chase.mIsCatchPossible && (mIsHitBoundary || IsForeseenBoundary) ? ShotFate.Boundary
        : !Chase.mIsCatchPossible && mScoreManager.mFirstWallHitResult != BallResult.eNone ? ShotFate.Board
        : Chase is { mIsCatchPossible: false, IsCatchTried: false }
        && mFielderManager.InHand.GetSecondsToStumps() > mBatsmanManager.GetSecondsForRun + SecondsToSpare
        ? ShotFate.Gap : ShotFate.Covered;

    private const float SecondsToSpare = 1.2f;

    /// <summary>Nobody foresees a ball beyond whoever stops it: would it have rolled on over the rope from there?</summary>
    public bool WouldReachRope(int point)
    {
        if (!IsOutdoor || point < 1 || point >= ballList.Count) return false;
        const float gravity = 9.81f;
        var (at, before) = (new Vector2(ballList[point].X, ballList[point].Z), new Vector2(ballList[point - 1].X, ballList[point - 1].Z));
        var speed = (at - before).Length() / (ballTimeList[point] - ballTimeList[point - 1]);
        if (speed < 0.1f) return false;
        var rolls = speed * speed / (2 * gravity * (Rules.Ball.Surface.Rolling + Rules.Ball.Grass.Rolling));
        return (at + Vector2.Normalize(at - before) * rolls).Length() > Fixture.GetCurrentStadiumSizeUnit;
    }

    private bool IsForeseenBoundary => mScoreManager.currentBallResult.IsBoundary() || mScoreManager.resurveInCaseOfNoBall.IsBoundary();

    private void NoteBoundary(float time)
    {
        mIsHitBoundary = true;
        mBoundaryPoints = mScoreManager.mHitPoint;
        GetTimeForBallToReachBoundary = time;
    }

    /// <summary>A ball that bounces on the spot is still for a moment at its highest point: it must also lie on the grass.</summary>
    private bool HasStopped(Vector3 point) =>
        ballList.Count > 1 && point.Y < 2 * Rules.Ball.Radius && Vector3.Distance(ballList[^2], point) < Rules.Shot.MinDistanceToStop;

    private sealed class Way
    {
        public float Height = 1000;
        public bool IsFalling;
    }
}
