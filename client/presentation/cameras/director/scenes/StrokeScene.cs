using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ball has left the bat: which camera looks after it depends on side, ground and direction.</summary>
internal sealed class StrokeScene(UniCamController director) : Crew(director)
{
    /// <summary>So long one sees at least what the bat has done.</summary>
    public const float SecondsAtBat = 0.5f;

    /// <summary>So long the camera takes from behind the striker to the ball, which is already on its way.</summary>
    public const float SecondsAfterBall = 0.5f;

    private Tween? glide;

    /// <summary>The stroke still has the picture.</summary>
    public bool IsShown { get; set; }

    /// <summary>One that only he can play: then he has a camera to himself.</summary>
    public bool IsLegends { get; set; }

    /// <summary>The way, in degrees, on which one has begun to look after the ball.</summary>
    public float Yaw { get; private set; }

    /// <summary>A mighty one: it is seen against the sky.</summary>
    public bool IsMighty
    {
        get
        {
            const float mighty = 27, strong = 17;
            var way = Vector3.Abs(Match.ShotForce.mFinalVelocity);
            return way.X >= mighty && MathF.Max(way.Y, way.Z) >= strong || way.Y >= mighty && MathF.Max(way.X, way.Z) >= strong
                || way.Z >= mighty && MathF.Max(way.X, way.Y) >= strong;
        }
    }

    public IEnumerable<Wait> DelayCameraChange(float seconds, Action? then)
    {
        for (var waited = 0f; waited < seconds && !Rope.IsFourLost; waited += Time.Delta)
        {
            // One has seen him hit it, and a six is worth a look into the sky.
            if (waited >= SecondsAtBat && Rope.IsLost) break;
            // A ball that goes up and comes down again is half the story: the other half already runs to where it will fall.
            if (waited >= SecondsAtBat && Catch.IsSomebodyBelow && !Match.IsBatting) break;
            // One wants to understand the board before it is struck.
            if (Match.Ball.mCurrentBallInFieldTime > SecondsAfterBall && Board.IsNext && Board.SecondsTo < Board.SecondsBefore) break;
            yield return Wait.NextFrame;
        }
        // A camera that flies on after the ball is no cut, and whoever waits below a high one can't wait for us.
        for (var waited = 0f; waited < Onlooker.Patience && !Onlooker.MayCut && !Rope.IsFourLost && !Outlook.IsBallOver && !FliesOnWithBall
            && !(Catch.IsSomebodyBelow && Catch.IsTried); waited += Time.RealDelta)
            yield return Wait.NextFrame;
        IsShown = false;
        // One has looked at his back for a while already.
        Film.Cutter.BeginWithPatience(Onlooker.IsTold ? 0 : 0.5f);
        if (Match.mCurrentGamePlayState is < GamePlayState.eExecuteShot or > GamePlayState.eFielderThrowBall || Match.Chase.IsSnatched)
        {
            then?.Invoke();
            yield break;
        }
        if (IsRopeNext)
        {
            // One still sees him who has hit it, and next whoever it comes to.
            then?.Invoke();
            if (Rope.IsFourToCome) Rope.FollowFour();
            else if (Rope.IsLost && Outlook.SecondsOfChase > Onlooker.ShortestCut) FlyAfterBall();
            Director.Run(Rope.Await());
            Rope.Watch();
            yield break;
        }
        Director.UniCamOnOff(true);
        then?.Invoke();
        LookAfterBall();
        // What flies on from behind the striker still has him in the picture; whatever else comes now has to tell something by itself.
        if (!UniCam.IsGliding && View is FlightView or PairView or CatchView && !(Catch.IsTried && Catch.IsSomebodyBelow)
            && !Film.Cutter.IsWorthIt(static () => true))
            Film.Cutter.ShowBestNow();
        if (Match.IsOutdoor && Outlook.Result.IsBoundary()) Director.Run(Rope.Await());
        if (Catch.IsSomebodyBelow) Director.Run(Catch.Await());
        else if (Match.IsOutdoor && !Outlook.Result.IsBoundary() && Match.ShotForce.IsloftedShot) Director.Run(Catch.LookAwayFromSky());
        Rope.Watch();
    }

    private void LookAfterBall()
    {
        if (Catch.IsSomebodyBelow && !Match.IsOutdoor) Catch.ShowFromBehindHim();
        else if (Board.IsNext) Director.Run(Board.Watch());
        else if (!Match.IsOutdoor)
        {
            ShowIndoorShot();
            if (Board.IsToCome && Board.IsWorthIt) Director.Run(Board.Watch());
        }
        else if (Match.IsBatting && IsLegends) FollowLegendsShot();
        else if (Match.IsBatting) FollowOurShot();
        else FollowTheirShot();
    }

    /// <summary>Nobody could follow a swing round the batter, nor one to a ball that has left the picture.</summary>
    private bool FliesOnWithBall => Match.IsBatting && !Outlook.GoesBehind && Onlooker.Sees(BallAt);

    /// <summary>Against us the stroke is seen from ahead: there a ball on its way to the rope is not worth another picture that ends at once.</summary>
    private bool IsRopeNext => !Match.IsBatting && Match.IsOutdoor && Outlook.Result.IsBoundary()
        && Match.Foresight.mIsHitBoundary && Outlook.SecondsOfChase < Onlooker.ShortestCut + 0.3f;

    /// <summary>Begins where the preset camera stood, so that the picture does not jump.</summary>
    private void TakeOverView()
    {
        var preset = Match.mCameraController.View;
        UniCam.PlaceAt(preset.Position, preset.Euler);
        Pivot.SetParent(Director.Object);
    }

    private void TurnAfterBall(Vector3 towards)
    {
        Pivot.Position = BallAt;
        Pivot.LookAt(towards with { Y = BallAt.Y });
        Yaw = Pivot.Euler.Y;
    }

    /// <summary>From behind the ball, which flies away from the striker: the higher it rises, the farther away, and a mighty one from below.</summary>
    private void FollowOurShot()
    {
        // Behind the stumps it goes up and comes down above the keeper: whoever flies after it would look over his head.
        if (Catch.IsSomebodyBelow && Outlook.GoesBehind)
        {
            Catch.ShowFromBehindHim();
            return;
        }
        TakeOverView();
        // Else one cuts, and to whoever goes for it, if there is time.
        var isSeen = FliesOnWithBall;
        if (!isSeen && Outlook.SecondsOfChase >= Onlooker.ShortestCut
            && (Rope.IsNextOnGrass ? Director.Show(ChaseView.Of(Director)) : !Rope.IsNext && Director.Show(PursuitView.Of(Director))))
            return;
        TurnAfterBall(BallAt + (BallAt - Striker.RootPosition));
        Director.Frame(FramingOfShot);
        if (isSeen) UniCam.Glide(SecondsAfterBall);
        else
        {
            if (!Rope.IsNext && YawToChaser is { } yaw) Pivot.Euler = new Vector3(0, yaw, 0);
            UniCam.InstantUpdateFollowCam();
        }
        Director.Show(new FlightView(Director));
        if (IsFourAfterBounce) Director.After(0.5f, GlideBesideBall);
    }

    /// <summary>Whatever flies so high is seen against the sky, wherever it goes: before the crowd it would be a dot among dots.</summary>
    private Framing FramingOfShot
    {
        get
        {
            var rise = MathF.Abs(Match.ShotForce.mFinalVelocity.Y) / 27;
            return Outlook.Result == BallResult.eSix || Rope.IsHighFour ? Table.BigSix
                : Outlook.GoesBehind ? Table.Shot with { Distance = Rope.IsNext ? Table.BigSix.Distance : Table.Shot.Distance }
                : !Match.ShotForce.IsloftedShot ? Table.GroundShot
                : IsMighty ? Table.BigSix
                : Table.Shot with { Height = 2.5f, Distance = Rope.IsNext ? Table.BigSix.Distance : 17 + 7 * rise, Offset = new Vector3(0, -3 * rise, 0) };
        }
    }

    /// <summary>After a legend's own stroke the camera stands close to him, looks where the ball will be met, and catches up with it.</summary>
    private void FollowLegendsShot()
    {
        TakeOverView();
        TurnAfterBall(Outlook.MeetingPoint);
        var (height, offset) = Outlook.GoesBehind ? (2.5f, Vector3.Zero)
            : !Match.ShotForce.IsloftedShot ? (3, Vector3.Zero)
            : (2.5f, new Vector3(0, Outlook.Result == BallResult.eCatchOut ? -1 : 1, 0));
        var distance = Vector2.Distance(new Vector2(UniCam.Position.X, UniCam.Position.Z), new Vector2(BallAt.X, BallAt.Z));
        UniCam.Frame(UniCamPropertyType.FollowCam, Pivot, offset, height, MathF.Max(distance, 9), 28);
        Director.Show(new FlightView(Director));
        if (IsFourAfterBounce) Director.After(0.8f, GlideBesideBall);
    }

    /// <summary>From behind it, against the sky and those who wait for it.</summary>
    public void FlyAfterBall()
    {
        Director.FreeSight.End();
        Director.UniCamOnOff(true);
        Pivot.SetParent(Director.Object);
        TurnAfterBall(BallAt + Match.ActualBody.Velocity);
        Director.Frame(Table.BigSix);
        UniCam.InstantUpdateFollowCam();
        Director.Show(new FlightView(Director));
    }

    private void FollowTheirShot()
    {
        var way = Vector3.Abs(Match.ShotForce.mFinalVelocity);
        if (Rope.IsHighFour && Rope.FollowFour()) return;
        if (Outlook.Result == BallResult.eSix)
        {
            FlyAfterBall();
            return;
        }
        // As long as he runs he would be small in the picture of his catch: one runs with him.
        if (Catch.IsSomebodyBelow && Outlook.SecondsOfChase > 2 * Onlooker.ShortestCut && Director.Show(PursuitView.Of(Director))) return;
        if (Catch.IsSomebodyBelow || Rope.IsHighFour) Catch.ShowFromBehindHim();
        else if (!Match.Shot.IsBallIsInV && way.Y <= 5 && (way.X >= 15 || way.Z >= 15))
        {
            FollowOurShot();
            if (View is FlightView) Director.Frame(Table.GroundShot with { Height = 2 });
        }
        else WaitWhereItIsMet();
    }

    private void WaitWhereItIsMet()
    {
        Yaw = Angles.YawOf(BallAt - Striker.RootPosition);
        Pivot.SetParent(Director.Object);
        Pivot.Position = Outlook.MeetingPoint with { Y = 6 };
        Pivot.LookAt(BallAt with { Y = 6 });
        if (Outlook.MeetingPoint.Length() > Director.boundaryDistanceFromCentre - 8) Pivot.Position += Pivot.Forward * 14;
        Pivot.Position += Pivot.Right * (Match.Shot.GetCurrentShotAngle is >= 0 and <= 180 ? 14 : -14);
        UniCam.PlaceAt(Pivot.Position with { Y = 6 }, Pivot.Euler);
        Pivot.Position = BallAt;
        UniCam.Frame(UniCamPropertyType.LookatNHeight, Pivot, new Vector3(0, 1.4f, 0), 0.1f, 0, 30);
        var pair = new PairView(Director);
        Director.Show(pair);
        pair.Frame(1);
        // Somebody is below it: one wants to see him, and what becomes of it.
        if (Catch.IsTried) Director.After(0.5f, () => Director.Tween(PairView.StillView, 50, 1, view => pair.Least = view));
    }

    private void ShowIndoorShot()
    {
        var angle = Match.Shot.GetCurrentShotAngle;
        Director.Show(new PlainView(Director));
        if (IsLegends && Board.IsToCome && Board.IsWorthIt)
        {
            // He has just struck as only he does: one sees what he makes of it, from where one has seen that, until the board is hit.
            TakeOverView();
            Director.Show(new FaceView(Director, Striker, null));
            return;
        }
        if (FliesOnWithBall)
        {
            TakeOverView();
            Director.Show(new HallShotView(Director));
            return;
        }
        // Seen from the roof, everybody is small, and a ball that comes off a wall flies past the lens: one looks at those who go for it, or run.
        if (!Match.mScoreManager.mFirstWallHitResult.IsBoundary() && !RisesAmongLamps && Film.Cutter.ShowBestNow()) return;
        UniCam.zoomData = new ZoomData(50, 20, 13, 30);
        if (Match.IsBatting)
        {
            TakeOverView();
            UniCam.wantedPose = angle switch
            {
                >= 105 and <= 180 => new Vector3(-9, 6, 4),
                > 180 and <= 255 => new Vector3(9, 6, 4),
                _ => UniCam.Position with { Y = 6 },
            };
            UniCam.Look(UniCamPropertyType.MoveToPoseNLookAt, Director.Ball);
        }
        else if (Match.Shot.IsBallIsInV)
        {
            UniCam.PlaceAt(new Vector3(angle is >= 0 and < 25 ? -20 : 20, 6, 25), new Vector3(0, 180, 0));
            UniCam.Frame(UniCamPropertyType.OnlyLookAt, Director.Ball, default, 0, 0, 30);
        }
        else
        {
            UniCam.PlaceAt(new Vector3(0, 10, 35), new Vector3(0, 180, 0));
            UniCam.zoomData = new ZoomData(55, 10, 12, 30);
            UniCam.Look(UniCamPropertyType.AutoZoomBroadCastCam, Director.Ball);
        }
        // Whoever looks after it sees nothing but the roof: one stands back, and sees the field below it, too.
        if (RisesAmongLamps && !Match.mScoreManager.mFirstWallHitResult.IsBoundary())
            Director.Show(new CatchView(Director, Match.IsBatting ? UniCam.wantedPose : UniCam.Position));
    }

    private bool RisesAmongLamps
    {
        get
        {
            const float twiceGravity = 19.6f, underLamps = 6.5f;
            var rise = Match.ShotForce.mFinalVelocity.Y;
            return Match.ShotForce.IsloftedShot && rise > 0 && 1 + rise * rise / twiceGravity > underLamps;
        }
    }

    /// <summary>
    /// From the ball to him, as far as the boards leave room behind the camera. None when he is so close that any step would throw the picture round.
    /// </summary>
    public float? YawToChaser
    {
        get
        {
            const float most = 115;
            if (Chaser is not { } chaser) return null;
            var way = (chaser.myCharacter.RootPosition - BallAt) with { Y = 0 };
            if (way.Length() < 5) return null;
            var place = BallAt - Vector3.Normalize(way) * UniCam.distance;
            return new Vector2(place.X, place.Z).Length() < Match.Fixture.GetCurrentStadiumSizeUnit ? Angles.YawOf(way)
                : Yaw + Math.Clamp(Angles.Between(Yaw, Angles.YawOf(way)), -most, most);
        }
    }

    /// <summary>The ball will bounce right before the rope and go over it: worth a view of its own.</summary>
    private bool IsFourAfterBounce => Match.IsBatting && Outlook.Result == BallResult.eFour && Match.ShotForce.IsloftedShot && !Outlook.GoesBehind
        && Match.Foresight.mBallFirstGroundedDistance is > 53 and < 54;

    /// <summary>Glides beside the place where the ball will be met, and looks at it all the way.</summary>
    private void GlideBesideBall()
    {
        if (View is not FlightView) return;
        Director.Show(new PlainView(Director));
        var aside = (Outlook.MeetingPoint - 12 * Pivot.Forward + 12 * Pivot.Right) with { Y = 6 };
        var from = UniCam.Position;
        UniCam.Look(UniCamPropertyType.OnlyLookAt, Director.Ball);
        glide = Director.Tween(0, 1, MathF.Max(Match.Foresight.GetTimeForBallToReachBoundary - 1, 0.01f),
            share => UniCam.Object.Position = Vector3.Lerp(UniCam.Position, Vector3.Lerp(from, aside, share), 0.1f));
    }

    public bool IsGliding => glide != null;

    public void StopGliding()
    {
        glide?.Cancel();
        glide = null;
    }
}
