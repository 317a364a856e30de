using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The cameras of a shot: they take over when the ball has left the bat, chosen by side, ground and direction.
public sealed partial class UniCamController
{
    /// <summary>Between walls no camera stands farther out.</summary>
    private static readonly Vector3 NearCorner = new(-20, 0, -24), FarCorner = new(20, 9, 43);

    /// <summary>So long one sees at least what the bat has done.</summary>
    private const float SecondsAtBat = 0.5f;

    /// <summary>So long the camera takes from behind the striker to the ball, which is already on its way.</summary>
    private const float SecondsAfterBall = 0.5f;

    private IEnumerable<Wait> DelayCameraChange(float seconds, Action? then)
    {
        for (var waited = 0f; waited < seconds && !IsFourLost; waited += Time.Delta)
        {
            // A ball that goes up and comes down again is half the story: the other half already runs to where it will fall.
            if (waited >= SecondsAtBat && IsSomebodyBelow && !sceneManager.IsBatting) break;
            // One wants to understand the board before it is struck.
            if (sceneManager.Ball.mCurrentBallInFieldTime > SecondsAfterBall && IsBoardNext && SecondsToBoard < SecondsBeforeBoard) break;
            yield return Wait.NextFrame;
        }
        // A camera that flies on after the ball is no cut, and whoever waits below a high one can't wait for us.
        for (var waited = 0f; waited < Patience && !MayCut && !IsFourLost && !IsBallOver && !FliesOnWithBall
            && !(IsSomebodyBelow && IsCatchTried); waited += Time.RealDelta)
            yield return Wait.NextFrame;
        // One has looked at his back for a while already.
        (isShotToCome, dull) = (false, TellsSomething ? 0 : Patience / 2);
        if (sceneManager.mCurrentGamePlayState is < GamePlayState.eExecuteShot or > GamePlayState.eFielderThrowBall || sceneManager.Chase.IsSnatched)
        {
            then?.Invoke();
            yield break;
        }
        if (IsRopeNext)
        {
            // One still sees him who has hit it, and next whoever it comes to.
            then?.Invoke();
            if (IsFourToCome) FollowFour();
            Run(AwaitAtRope());
            OnBallInField();
            yield break;
        }
        var way = Vector3.Abs(sceneManager.ShotForce.mFinalVelocity);
        isBigSix = (way.X >= 27 && MathF.Max(way.Y, way.Z) >= 17) || (way.Y >= 27 && MathF.Max(way.X, way.Z) >= 17)
            || (way.Z >= 27 && MathF.Max(way.X, way.Y) >= 17);
        UniCamOnOff(true);
        then?.Invoke();
        if (IsSomebodyBelow && !sceneManager.IsOutdoor) ShowCatchToCome();
        else if (IsBoardNext) Run(WatchBoard());
        else if (!sceneManager.IsOutdoor)
        {
            ShowIndoorShot();
            if (IsOnWayToBoard && IsBoardWorthIt) Run(WatchBoard());
        }
        else if (sceneManager.IsBatting && isSignatureShot) UnicamTransitionForBattingOutdoorSignatureShot();
        else if (sceneManager.IsBatting) OutdoorDelayCameraChangeBat();
        else ShowShotAgainstUs();
        // What flies on from behind the striker still has him in the picture; whatever else comes now has to tell something by itself.
        if (!uniCam.IsGliding && follow is (FollowWhat.Ball or FollowWhat.BallAndChaser or FollowWhat.Catch)
            && !(IsCatchTried && IsSomebodyBelow) && !IsWorthIt(static () => true))
            ShowBestNow();
        if (sceneManager.IsOutdoor && Result.IsBoundary()) Run(AwaitAtRope());
        if (IsSomebodyBelow) Run(WaitForCatch());
        else if (sceneManager.IsOutdoor && StaysInField && sceneManager.ShotForce.IsloftedShot) Run(LookAwayFromSky());
        OnBallInField();
    }

    /// <summary>Nobody could follow a swing round the batter, nor one to a ball that has left the picture.</summary>
    private bool FliesOnWithBall => sceneManager.IsBatting
        && !IsBehindPoinNSquareLegbasedShotAngle(sceneManager.Shot.GetCurrentShotAngle) && IsInPicture(BallAt);

    /// <summary>The stroke still has the picture.</summary>
    private bool isShotToCome;

    /// <summary>Against us the stroke is seen from ahead: there a ball on its way to the rope is not worth another picture that ends at once.</summary>
    private bool IsRopeNext => !sceneManager.IsBatting && sceneManager.IsOutdoor && Result.IsBoundary()
        && sceneManager.Foresight.mIsHitBoundary && SecondsOfChase < ShortestCut + 0.3f;

    /// <summary>Begins where the preset camera stood, so that the picture does not jump.</summary>
    private void TakeOverView()
    {
        var preset = sceneManager.mCameraController.View;
        uniCam.PlaceAt(preset.Position, preset.Euler);
        pivot.SetParent(Object);
    }

    /// <summary>From behind the ball, which flies away from the striker: the higher it rises, the farther away, and a mighty one from below.</summary>
    private void OutdoorDelayCameraChangeBat()
    {
        // Behind the stumps it goes up and comes down above the keeper: whoever flies after it would look over his head.
        if (IsSomebodyBelow && IsBehindPoinNSquareLegbasedShotAngle(sceneManager.Shot.GetCurrentShotAngle))
        {
            ShowCatchToCome();
            return;
        }
        TakeOverView();
        // Else one cuts, and to whoever goes for it, if there is time.
        var isSeen = FliesOnWithBall;
        if (!isSeen && SecondsOfChase >= ShortestCut && (IsOnWayToRope ? ComeNearBall() : !IsOnWayToStands && RunAheadOfChaser())) return;
        pivot.Position = BallAt;
        FaceLevel(pivot, BallAt + (BallAt - sceneManager.Striker.RootPosition));
        yawOfShot = pivot.Euler.Y;
        var rise = MathF.Abs(sceneManager.ShotForce.mFinalVelocity.Y) / 27;
        // Whatever flies so high is seen against the sky, wherever it goes: before the crowd it would be a dot among dots.
        Frame(Result == BallResult.eSix || IsHighFour ? Table.BigSix
            : IsBehindPoinNSquareLegbasedShotAngle(sceneManager.Shot.GetCurrentShotAngle)
            ? Table.Shot with { Distance = IsOnWayToStands ? Table.BigSix.Distance : Table.Shot.Distance }
            : !sceneManager.ShotForce.IsloftedShot ? Table.GroundShot
            : isBigSix ? Table.BigSix
            : Table.Shot with { Height = 2.5f, Distance = IsOnWayToStands ? Table.BigSix.Distance : 17 + 7 * rise,
                Offset = new Vector3(0, -3 * rise, 0) }, pivot);
        if (isSeen) uniCam.Glide(SecondsAfterBall);
        else
        {
            if (!IsOnWayToStands && YawToChaser is { } yaw) pivot.Euler = new Vector3(0, yaw, 0);
            uniCam.InstantUpdateFollowCam();
        }
        BeginWithBall();
        if (IsFourAfterBounce) this.After(0.5f, ChangeCamForFourAndSix);
    }

    /// <summary>After a legend's own stroke the camera stands close to him, looks where the ball will be met, and catches up with it.</summary>
    private void UnicamTransitionForBattingOutdoorSignatureShot()
    {
        TakeOverView();
        pivot.Position = BallAt;
        FaceLevel(pivot, MeetingPoint);
        yawOfShot = pivot.Euler.Y;
        var (height, offset) = IsBehindPoinNSquareLegbasedShotAngle(sceneManager.Shot.GetCurrentShotAngle) ? (2.5f, Vector3.Zero)
            : !sceneManager.ShotForce.IsloftedShot ? (3, Vector3.Zero)
            : (2.5f, new Vector3(0, Result == BallResult.eCatchOut ? -1 : 1, 0));
        var distance = Vector2.Distance(new Vector2(uniCam.Position.X, uniCam.Position.Z), new Vector2(BallAt.X, BallAt.Z));
        uniCam.Frame(UniCamPropertyType.FollowCam, pivot, offset, height, MathF.Max(distance, 9), 28);
        BeginWithBall();
        if (IsFourAfterBounce) this.After(0.8f, ChangeCamForFourAndSix);
    }

    private void ShowIndoorShot()
    {
        var angle = sceneManager.Shot.GetCurrentShotAngle;
        follow = FollowWhat.Nothing;
        if (isSignatureShot && IsOnWayToBoard && IsBoardWorthIt)
        {
            StayWithLegend();
            return;
        }
        // Seen from the roof, everybody is small, and a ball that comes off a wall flies past the lens: one looks at those who go for it, or run.
        if (!sceneManager.mScoreManager.mFirstWallHitResult.IsBoundary() && !RisesAmongLamps && ShowBestNow()) return;
        uniCam.zoomData = new ZoomData(50, 20, 13, 30);
        if (sceneManager.IsBatting)
        {
            TakeOverView();
            uniCam.wantedPose = angle switch
            {
                >= 105 and <= 180 => new Vector3(-9, 6, 4),
                > 180 and <= 255 => new Vector3(9, 6, 4),
                _ => uniCam.Position with { Y = 6 },
            };
            uniCam.Look(UniCamPropertyType.MoveToPoseNLookAt, ball);
            if (!IsBehindPoinNSquareLegbasedShotAngle(angle) && IsInPicture(BallAt)) uniCam.Glide(SecondsAfterBall);
        }
        else if (sceneManager.Shot.IsBallIsInV)
        {
            uniCam.PlaceAt(new Vector3(angle is >= 0 and < 25 ? -20 : 20, 6, 25), new Vector3(0, 180, 0));
            uniCam.Frame(UniCamPropertyType.OnlyLookAt, ball, default, 0, 0, 30);
        }
        else
        {
            uniCam.PlaceAt(new Vector3(0, 10, 35), new Vector3(0, 180, 0));
            uniCam.zoomData = new ZoomData(55, 10, 12, 30);
            uniCam.Look(UniCamPropertyType.AutoZoomBroadCastCam, ball);
        }
        if (RisesAmongLamps && !sceneManager.mScoreManager.mFirstWallHitResult.IsBoundary())
        {
            // Whoever looks after it sees nothing but the roof: one stands back, and sees the field below it, too.
            if (sceneManager.IsBatting) uniCam.PlaceAt(uniCam.wantedPose, Vector3.Zero);
            pivot.SetParent(Object);
            uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, StillView);
            follow = FollowWhat.Catch;
            FrameBallAndCatcher(1);
            return;
        }
    }

    /// <summary>He has just struck as only he does: one sees what he makes of it, from where one has seen that, until the board is hit.</summary>
    private void StayWithLegend()
    {
        const float asBefore = 1.05f;
        TakeOverView();
        pivot.Position = sceneManager.Striker.RootPosition with { Y = asBefore };
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, sceneManager.mCameraController.GetCamera.FieldOfView);
        (follow, hero, drift, rounds) = (FollowWhat.Face, sceneManager.Striker, Vector3.Zero, 0);
    }

    private bool RisesAmongLamps
    {
        get
        {
            const float twiceGravity = 19.6f, underLamps = 6.5f;
            var rise = sceneManager.ShotForce.mFinalVelocity.Y;
            return sceneManager.ShotForce.IsloftedShot && rise > 0 && 1 + rise * rise / twiceGravity > underLamps;
        }
    }

    private void ShowShotAgainstUs()
    {
        var way = Vector3.Abs(sceneManager.ShotForce.mFinalVelocity);
        if (IsHighFour && FollowFour()) return;
        // As long as he runs he would be small in the picture of his catch: one runs with him.
        if (IsSomebodyBelow && SecondsOfChase > 2 * ShortestCut && RunAheadOfChaser()) return;
        if (IsSomebodyBelow || IsHighFour) ShowCatchToCome();
        else if (!sceneManager.Shot.IsBallIsInV && way.Y <= 5 && (way.X >= 15 || way.Z >= 15)) BowlingCamGroundShot();
        else BowlingCamStaticCam();
    }

    /// <summary>Up in the sky there is only a ball: below it somebody runs back to the rope.</summary>
    private bool IsHighFour => Result == BallResult.eFour && sceneManager.ShotForce.IsloftedShot && sceneManager.ShotForce.mFinalVelocity.Y > LeastRise
        && sceneManager.mFielderManager.GetActiveFielder != null;

    private void BowlingCamGroundShot()
    {
        OutdoorDelayCameraChangeBat();
        if (follow == FollowWhat.Ball) Frame(Table.GroundShot with { Height = 2 }, pivot);
    }

    /// <summary>
    /// Somebody waits below it: from behind him one sees the ball come down to him all the way. At the rope there is no room behind him;
    /// there the camera stands more beside him.
    /// </summary>
    private void ShowCatchToCome()
    {
        const float leastAside = 2.5f, behindRope = 2;
        var place = MeetingPoint with { Y = 0 };
        var way = (place - sceneManager.Striker.RootPosition) with { Y = 0 };
        way = way.Length() > 0.5f ? Vector3.Normalize(way) : Vector3.UnitZ;
        var wanted = NearestView(place, way);
        var (along, rim) = (Vector3.Dot(place, way), sceneManager.Fixture.GetCurrentStadiumSizeUnit + behindRope);
        var room = MathF.Sqrt(MathF.Max(along * along - place.LengthSquared() + rim * rim, 0)) - along;
        var behind = Math.Clamp(room, 0, wanted);
        // On the side from which he does not come.
        var right = Vector3.Cross(Vector3.UnitY, way);
        var side = sceneManager.mFielderManager.GetActiveFielder is { } catcher && Vector3.Dot(catcher.myCharacter.RootPosition - place, right) > 0 ? -1 : 1;
        var eye = place + way * behind + right * (side * (leastAside + (wanted - behind) * 0.6f));
        // Before a wall he would stand with his back at the lens.
        if (!sceneManager.IsOutdoor && Vector3.Clamp(eye, NearCorner, FarCorner) != eye && LookAtWhoeverWaitsBelow()) return;
        uniCam.PlaceAt(eye with { Y = 1.9f }, Vector3.Zero);
        pivot.SetParent(Object);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, StillView);
        follow = FollowWhat.Catch;
        FrameBallAndCatcher(1);
    }

    /// <summary>Metres behind him: so near that he is more than a dot, and so far that the ball doesn't rise out of the picture.</summary>
    private float NearestView(Vector3 place, Vector3 way)
    {
        const float nearest = 6, farthest = 14, steepest = 0.75f;
        var away = nearest;
        while (away < farthest
            && sceneManager.Foresight.ballList.Exists(point => point.Y > steepest * Vector3.Distance(point with { Y = 0 }, place + way * away)))
            away++;
        return away;
    }

    private void BowlingCamStaticCam()
    {
        yawOfShot = YawOf(BallAt - sceneManager.Striker.RootPosition);
        pivot.SetParent(Object);
        pivot.Position = MeetingPoint with { Y = 6 };
        FaceLevel(pivot, BallAt);
        if (MeetingPoint.Length() > boundaryDistanceFromCentre - 8) pivot.Position += pivot.Forward * 14;
        pivot.Position += pivot.Right * (sceneManager.Shot.GetCurrentShotAngle is >= 0 and <= 180 ? 14 : -14);
        uniCam.PlaceAt(pivot.Position with { Y = 6 }, pivot.Euler);
        pivot.Position = BallAt;
        uniCam.Frame(UniCamPropertyType.LookatNHeight, pivot, new Vector3(0, 1.4f, 0), 0.1f, 0, 30);
        (follow, lean, leastView) = (FollowWhat.BallAndChaser, Vector3.Zero, StillView);
        FrameBallAndChaser(1);
        // Somebody is below it: one wants to see him, and what becomes of it.
        if (IsCatchTried)
            this.After(0.5f, () => this.Tween(StillView, 50, 1, view => leastView = view));
    }

    private void BeginWithBall() => (follow, lean) = (FollowWhat.Ball, Vector3.Zero);

    /// <summary>The ball will bounce right before the rope and go over it: worth a view of its own.</summary>
    private bool IsFourAfterBounce => sceneManager.IsBatting && Result == BallResult.eFour && sceneManager.ShotForce.IsloftedShot
        && !IsBehindPoinNSquareLegbasedShotAngle(sceneManager.Shot.GetCurrentShotAngle)
        && sceneManager.Foresight.mBallFirstGroundedDistance is > 53 and < 54;

    /// <summary>Glides beside the place where the ball will be met, and looks at it all the way.</summary>
    private void ChangeCamForFourAndSix()
    {
        if (follow != FollowWhat.Ball) return;
        follow = FollowWhat.Nothing;
        var aside = (MeetingPoint - 12 * pivot.Forward + 12 * pivot.Right) with { Y = 6 };
        var from = uniCam.Position;
        uniCam.Look(UniCamPropertyType.OnlyLookAt, ball);
        glide = this.Tween(0, 1, MathF.Max(sceneManager.Foresight.GetTimeForBallToReachBoundary - 1, 0.01f),
            share => uniCam.Object.Position = Vector3.Lerp(uniCam.Position, Vector3.Lerp(from, aside, share), 0.1f));
    }

    private Tween? glide;

    private void StopGliding()
    {
        glide?.Cancel();
        glide = null;
    }
}
