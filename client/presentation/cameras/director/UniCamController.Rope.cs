using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Boundaries: first one looks after the ball, then one waits for it where it comes.
public sealed partial class UniCamController
{
    /// <summary>Whoever has hit a four, or was hit for it, wants to see it all the way: so long it may be out of the picture.</summary>
    private const float LongestUnseen = 0.25f;

    private float unseen;

    private bool IsFourToCome => IsOnWayToStands && Result == BallResult.eFour && sceneManager.Foresight.mIsHitBoundary;

    private bool IsFourLost => unseen > LongestUnseen;

    /// <summary>From close by, or from where it comes to. False when one looks at it already.</summary>
    private bool FollowFour()
    {
        if (IsBallClose) return false;
        if (SecondsOfChase < ShortestCut)
        {
            isRopeWanted = true;
            return false;
        }
        if (!IsOnWayToRope || !ComeNearBall()) FlyAfterBall();
        return true;
    }

    private bool isAwaited;

    /// <summary>There is nothing to see before it.</summary>
    private bool isRopeWanted;

    /// <summary>The fielder whom the ball has passed.</summary>
    private Character? beaten;

    /// <summary>Metres from where it has crossed the rope: nobody farther away has had a part in it.</summary>
    private const float HadPart = 10;

    /// <summary>One looks at those to whom the ball has come.</summary>
    private bool isAmongJoy;

    /// <summary>Over the rope it comes above the head of whoever sits on the grass: from there it would fly alone before the sky.</summary>
    private bool ComesHigh
    {
        get
        {
            const float low = 2.2f, stretch = 12;
            var radius = sceneManager.Fixture.GetCurrentStadiumSizeUnit;
            return sceneManager.Foresight.ballList.Exists(point => point.Y > low && new Vector2(point.X, point.Z).Length() is var away
                && away < radius && away > radius - stretch);
        }
    }

    private bool IsHighOverRope => Result == BallResult.eSix || ComesHigh;

    /// <summary>
    /// A high ball that bounces takes its time: nobody waits for it in the stands for longer than this. From the
    /// grass it is a speck until it is nearly there.
    /// </summary>
    private const float LongestInStands = 0.85f, LongestBelowFlight = 0.6f;

    private RopeSeat SeatOfBoundary
    {
        get
        {
            if (!IsHighOverRope) return RopeSeat.AtRope;
            var (seat, longest) = Result == BallResult.eSix ? (RopeSeat.AmongSpectators, LongestInStands) : (RopeSeat.BelowFlight, LongestBelowFlight);
            return seat with { From = MathF.Max(seat.From, 1 - longest / MathF.Max(sceneManager.Foresight.GetTimeForBallToReachBoundary, longest)) };
        }
    }

    private IEnumerable<Wait> AwaitAtRope()
    {
        var (foresight, ball) = (sceneManager.Foresight, sceneManager.Ball);
        while (!foresight.mIsHitBoundary && !IsBallOver && !isOverRope) yield return Wait.NextFrame;
        var (isHigh, seat) = (IsHighOverRope, SeatOfBoundary);
        while (IsBefore(seat.From)) yield return Wait.NextFrame;
        var crossing = foresight.mBoundaryPoints with { Y = 0 };
        while (!MayCut && !IsBallOver && (!isOverRope || follow == FollowWhat.Face)) yield return Wait.NextFrame;
        if (isOverRope && isHigh && follow == FollowWhat.Face && !IsBallOver)
        {
            // One has looked at him who has hit it until it was there.
            (isAwaited, beaten, second.Position, follow) = (true, null, crossing, FollowWhat.Landing);
            pivot.SetParent(Object);
            ShowStands();
            yield break;
        }
        if (IsBallOver || isOverRope || follow is not (FollowWhat.Ball or FollowWhat.BallAndChaser or FollowWhat.Chase or FollowWhat.Pursuit
            or FollowWhat.Face or FollowWhat.Catch) && glide == null && uniCam.cam.IsEnabled || !Result.IsBoundary())
            yield break;
        UniCamOnOff(true);
        (isAwaited, beaten, isAmongJoy) = (true, null, false);
        StopGliding();
        uniCam.PlaceAt(seat.At(crossing, sceneManager.Fixture.GetCurrentStadiumSizeUnit), Vector3.Zero);
        pivot.SetParent(Object);
        pivot.Position = BallAt with { Y = HeightToLookAt };
        (second.Position, follow) = (crossing, FollowWhat.Landing);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, IsAmongSpectators ? seat.View : ViewOfRollingBall);

        bool IsBefore(float share) => !isRopeWanted
            && ball.mCurrentBallInFieldTime < share * foresight.GetTimeForBallToReachBoundary && !IsBallOver && !isOverRope;
    }

    /// <summary>
    /// Over the rope nobody could turn his head as fast as it flies: after a four the eye goes to whoever has lost it, after a six, or where
    /// nobody was near, to the stands, while everything before them begins to burn and to flutter.
    /// </summary>
    private void FollowToRope()
    {
        if (!isOverRope && !isAmongJoy)
        {
            // So close to it, the eye does not jump with each bounce.
            pivot.Position = TurnTo(BallAt with { Y = float.Lerp(pivot.Position.Y, HeightToLookAt, 0.25f) });
            if (!IsAmongSpectators) uniCam.cam.FieldOfView = ViewOfRollingBall;
            return;
        }
        beaten ??= sceneManager.mFielderManager.mTotalFielders
            .MinBy(each => Vector3.DistanceSquared(each.myCharacter.RootPosition, second.Position))!.myCharacter;
        if (Result == BallResult.eSix || isAmongJoy || Vector3.Distance(beaten.RootPosition, second.Position) > HadPart)
        {
            if (!isAmongJoy && MayCut) ShowStands();
            uniCam.Object.Position += drift * Time.Delta;
            return;
        }
        sceneManager.mFielderManager.ShowMood(beaten);
        pivot.Position = Vector3.Lerp(pivot.Position, beaten.RootPosition + Vector3.UnitY * 1.4f, 0.16f);
        uniCam.cam.FieldOfView += 0.1f * (0.9f * ViewOfMan(Vector3.Distance(pivot.Position, uniCam.Position)) - uniCam.cam.FieldOfView);
    }

    /// <summary>They reach for a six; a four one follows over their heads.</summary>
    private bool IsAmongSpectators => Result == BallResult.eSix;

    private bool IsOnGrass => uniCam.Position.Y < 4;

    /// <summary>It comes nearer, and the picture makes room for it: it is as large all the way.</summary>
    private float ViewOfRollingBall
    {
        get
        {
            const float widest = 34;
            // From farther away one sees a little more around it.
            var (half, narrowest) = IsOnGrass ? (2.2f, 15) : (2.85f, 7);
            return Math.Clamp(float.RadiansToDegrees(2 * MathF.Atan(half / MathF.Max(Vector3.Distance(BallAt, uniCam.Position), 1))), narrowest, widest);
        }
    }

    /// <summary>From the grass one sees above the ball who runs after it, from the stands below it the heads and hands of those who want it.</summary>
    private float HeightToLookAt
    {
        get
        {
            const float above = 0.07f, below = 0.25f, low = 2.5f, highest = -0.07f;
            var (away, eye) = (Vector3.Distance(BallAt, uniCam.Position), uniCam.Position.Y);
            // It comes down before them: then one looks at it over their heads.
            return IsAmongSpectators ? Math.Clamp(BallAt.Y - below * away, MathF.Min(eye - below * away, BallAt.Y), eye + highest * away)
                : IsOnGrass ? BallAt.Y + above * Math.Clamp(1 - BallAt.Y / low, 0, 1) * away
                : BallAt.Y;
        }
    }

    /// <summary>Where the ball flies past the lens one looks after it, but nobody turns his head as fast as that.</summary>
    private Vector3 TurnTo(Vector3 point)
    {
        const float fastest = 240;
        var (eye, most) = (uniCam.Position, fastest * Time.Delta);
        var turn = Angles.Between(YawOf(pivot.Position - eye), YawOf(point - eye));
        return MathF.Abs(turn) <= most ? point : eye + Vector3.Transform(pivot.Position - eye, Angles.FromEuler(0, MathF.CopySign(most, turn), 0));
    }

    /// <summary>From the grass into the rows where it comes down.</summary>
    private void ShowStands(float view = 20, float height = 6.9f)
    {
        // So far away that the flames at the rope burn left and right of them, and so high that one sees those who cheer, not those on the teams' benches.
        const float aside = 1, rows = 15;
        var beforeRope = IsCrowdPainted ? 40 : 9;
        isAmongJoy = true;
        var outwards = Vector3.Normalize(RopeSeat.BesideScreens(second.Position, 4));
        var along = Vector3.Cross(Vector3.UnitY, outwards);
        var radius = sceneManager.Fixture.GetCurrentStadiumSizeUnit;
        uniCam.PlaceAt(outwards * (radius - beforeRope) + along * aside + Vector3.UnitY * 1.7f, Vector3.Zero);
        pivot.Position = outwards * (radius + rows) + Vector3.UnitY * height;
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, view);
        drift = -along * 1.2f + outwards * 1.5f;
    }

    /// <summary>Where there are no people with faces in the stands, one doesn't go so near that one sees it.</summary>
    private static bool IsCrowdPainted => Renderer.Instance.Quality == Quality.Low;
}
