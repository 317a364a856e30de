using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Boundaries: first one looks after the ball, then one waits for it where it comes.</summary>
internal sealed class RopeScene(UniCamController director) : Crew(director)
{
    /// <summary>Whoever has hit a four, or was hit for it, wants to see it all the way: so long it may be out of the picture.</summary>
    private const float LongestUnseen = 0.25f;

    /// <summary>
    /// A high ball that bounces takes its time: nobody waits for it in the stands for longer than this. From the
    /// grass it is a speck until it is nearly there.
    /// </summary>
    private const float LongestInStands = 0.85f, LongestBelowFlight = 0.6f;

    private float unseen;
    private Routine? watch;

    /// <summary>Runs once, when the ball is there.</summary>
    public Action? Reached { get; set; }

    /// <summary>The ball is over it.</summary>
    public bool IsCrossed { get; private set; }

    /// <summary>One sits there already, or has sat there.</summary>
    public bool IsAwaited { get; private set; }

    /// <summary>There is nothing to see before it.</summary>
    public bool IsWanted { get; set; }

    public bool IsNext => Match.IsOutdoor && Outlook.Result.IsBoundary() && !IsCrossed && Match.mCurrentGamePlayState == GamePlayState.eBallInField;

    /// <summary>Nobody will stop it.</summary>
    public bool IsNextOnGrass
    {
        get
        {
            const float low = 2, rising = 4;
            return IsNext && Match.Foresight.mIsHitBoundary && BallAt.Y < low && Match.ActualBody.Velocity.Y < rising;
        }
    }

    public bool IsFourToCome => IsNext && Outlook.Result == BallResult.eFour && Match.Foresight.mIsHitBoundary;

    public bool IsFourLost => IsFourToCome && IsLost;

    /// <summary>It is on its way to the rope, and out of the picture.</summary>
    public bool IsLost => unseen > LongestUnseen;

    /// <summary>Up in the sky there is only a ball: below it somebody runs back to the rope.</summary>
    public bool IsHighFour => Outlook.Result == BallResult.eFour && Match.ShotForce.IsloftedShot && Match.ShotForce.mFinalVelocity.Y > CatchScene.LeastRise
        && Chaser != null;

    /// <summary>He has it right before the rope: will he take it over?</summary>
    public bool IsInDoubt => Match.mCurrentGamePlayState == GamePlayState.eFielderFieldBall && Match.mFielderManager.IsBallNearToBoundary(BallAt, -3);

    /// <summary>Over the rope it comes above the head of whoever sits on the grass: from there it would fly alone before the sky.</summary>
    public bool IsPassedHigh
    {
        get
        {
            const float low = 2.2f, stretch = 12;
            var radius = Match.Fixture.GetCurrentStadiumSizeUnit;
            return Outlook.Result == BallResult.eSix || Match.Foresight.ballList.Exists(point => point.Y > low
                && new Vector2(point.X, point.Z).Length() is var away && away < radius && away > radius - stretch);
        }
    }

    public RopeSeat Seat
    {
        get
        {
            if (!IsPassedHigh) return RopeSeat.AtRope;
            var (seat, longest) = Outlook.Result == BallResult.eSix ? (RopeSeat.AmongSpectators, LongestInStands) : (RopeSeat.BelowFlight, LongestBelowFlight);
            return seat with { From = MathF.Max(seat.From, 1 - longest / MathF.Max(Match.Foresight.GetTimeForBallToReachBoundary, longest)) };
        }
    }

    /// <summary>Once a frame.</summary>
    public void NoticeLostBall() =>
        unseen = IsNext && Match.Foresight.mIsHitBoundary && !Match.mCameraController.IsLent && !Onlooker.Sees(BallAt) ? unseen + Time.RealDelta : 0;

    /// <summary>From close by, or from where it comes to. False when one looks at it already.</summary>
    public bool FollowFour()
    {
        if (Onlooker.IsBallClose) return false;
        if (Outlook.SecondsOfChase < Onlooker.ShortestCut)
        {
            IsWanted = true;
            return false;
        }
        if (!IsNextOnGrass || !Director.Show(ChaseView.Of(Director))) Stroke.FlyAfterBall();
        return true;
    }

    public IEnumerable<Wait> Await()
    {
        var (foresight, ball) = (Match.Foresight, Match.Ball);
        while (!foresight.mIsHitBoundary && !Outlook.IsBallOver && !IsCrossed) yield return Wait.NextFrame;
        var (isHigh, seat) = (IsPassedHigh, Seat);
        while (IsBefore(seat.From)) yield return Wait.NextFrame;
        var crossing = foresight.mBoundaryPoints with { Y = 0 };
        while (!Onlooker.MayCut && !Outlook.IsBallOver && (!IsCrossed || View is FaceView)) yield return Wait.NextFrame;
        if (IsCrossed && isHigh && View is FaceView && !Outlook.IsBallOver)
        {
            // One has looked at him who has hit it until it was there.
            IsAwaited = true;
            Director.Show(new RopeView(Director, crossing, null));
            yield break;
        }
        if (Outlook.IsBallOver || IsCrossed || !Outlook.Result.IsBoundary()
            || View is not (FlightView or PairView or ChaseView or PursuitView or FaceView or CatchView) && !Stroke.IsGliding && UniCam.cam.IsEnabled)
            yield break;
        (IsAwaited, Film.IsAmongJoy) = (true, false);
        Stroke.StopGliding();
        Director.Show(new RopeView(Director, crossing, seat));

        bool IsBefore(float share) => !IsWanted
            && ball.mCurrentBallInFieldTime < share * foresight.GetTimeForBallToReachBoundary && !Outlook.IsBallOver && !IsCrossed;
    }

    /// <summary>From now on the ball may come to it.</summary>
    public void Watch()
    {
        StopWatching();
        if (Match.IsOutdoor) watch = Director.Run(CheckBallReachedBoundary());
    }

    public void StopWatching() => watch?.Stop();

    private IEnumerable<Wait> CheckBallReachedBoundary()
    {
        var radius = Match.Fixture.GetCurrentStadiumSizeUnit;
        // Behind the striker's back it is there before one thinks.
        var tellsAt = Match.IsBatting && Outlook.GoesBehind ? radius - 5 : radius;
        while (!Outlook.IsBallOver)
        {
            var away = new Vector2(BallAt.X, BallAt.Z).Length();
            if (away >= tellsAt)
            {
                Reached?.Invoke();
                Reached = null;
            }
            if (!IsCrossed && away >= radius)
            {
                IsCrossed = true;
                Director.EndRunPicture();
                // Who runs with the man who goes for it has him in the picture.
                if (!IsAwaited && View is not (PursuitView or FaceView))
                {
                    // From here on it stands still, and keeps whoever threw himself after the ball in the picture.
                    var lean = View is PlainView ? Vector3.Zero : Pivot.Position - BallAt;
                    Director.Show(new PairView(Director) { Lean = lean, Least = (View as PairView)?.Least ?? PairView.StillView });
                    UniCam.Look(UniCamPropertyType.OnlyLookAt, Pivot);
                }
            }
            yield return Wait.NextFrame;
        }
    }
}
