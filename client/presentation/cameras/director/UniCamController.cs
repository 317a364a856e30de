using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Directs the second match camera. The match tells the moments of a ball; here it is decided whether the preset cameras or the moving
/// one show it, and what that one follows. Only one of the two draws.
/// </summary>
public sealed partial class UniCamController : Component, IUniCamGroundEvents
{
    private UniCam uniCam = null!;
    private SwitchCam switchCam = null!;
    private FreeSight sight = null!;

    /// <summary>What the camera follows, the point about which it turns, and the ball as one sees it.</summary>
    private SceneObject pivot = null!, second = null!, ball = null!;

    private FollowWhat follow;
    private Action? OnBoundaryReachEvent;
    private bool Batsmanhit, isSignatureShot, isBigSix, BattingStaticCamOn;
    private float yawOfShot, batsmanHeight, currentDisBattingCam;
    private float boundaryDistanceFromCentre = 53.5f;
    private Vector3 BattingStaticCamPose, lean;

    private enum FollowWhat { Nothing, Striker, Ball, BallAndChaser, Chase, Pursuit, Fielder, Catch, Board, Landing, Crease, Runners, Race, Face, Joy }

    public PhysicsSceneManager sceneManager { get; set; } = null!;

    /// <summary>In a word, for those who judge it.</summary>
    public string Subject => follow.ToString();

    private static DirectorTable Table => Tables.Get<DirectorTable>("director");
    private Vector3 BallAt => sceneManager.BallSeenAt;

    /// <summary>A no-ball may go over the rope, too.</summary>
    private BallResult Result => sceneManager.EndOfBall.ResultBehindNoBall;
    private Vector3 MeetingPoint => sceneManager.Chase.fielderBallIntersectPoint;
    private static bool IsBehindPoinNSquareLegbasedShotAngle(float angle) => angle is > 120 and < 240;

    protected override void OnCreated()
    {
        uniCam = new SceneObject("Moving camera", Object) { Tag = "MainCamera" }.Add<UniCam>();
        uniCam.Object.Add<AfterCamera>(last => last.Director = this);
        pivot = new SceneObject("Camera pivot", Object);
        second = new SceneObject("Second pivot", Object);
        ball = new SceneObject("Ball in sight", Object);
        sight = new FreeSight(sceneManager);
        switchCam = Object.Add<SwitchCam>(small => small.Sheet = sceneManager.mGamePlayUIController.Sheet);
        // Whatever page comes after the play has a picture of its own.
        sceneManager.GameStateChanged += (left, _) =>
        {
            if (left != GameState.eGamePlayRunning) return;
            // Those whom they look at are gone.
            StopRoutines();
            OnQuit();
        };
        sceneManager.GamePlayStateChanged += (_, entered) =>
        {
            if (entered == GamePlayState.eBallInField && sceneManager.Chase.mIsTrajectoryForOverThrow && uniCam.cam.IsEnabled) Run(WatchStrayBall());
        };
    }

    public void OnBowlerReadyToBowl()
    {
        // Whoever still watches the last ball would take this one's for it.
        StopRoutines();
        uniCam.Creeps = sceneManager.mCameraController.Creeps = false;
        Batsmanhit = isShotToCome = isSignatureShot = isOverRope = isRopeWanted = isAwaited = isAmongJoy = false;
        (rolled, dull, isPickUpAwaited, isMissSeen, hero, wanted) = (0, 0, false, false, null, null);
        StopGliding();
        sight.End();
        if (!sceneManager.IsBatting) UniCamOnOff(false);
        else if (BattingStaticCamOn) UniCamStatic(BattingStaticCamPose, Vector3.Zero);
        else BattingCamOnBowlerReady();
    }

    /// <summary>Over the striker's head to the bowler; it goes along with each of his steps.</summary>
    private void BattingCamOnBowlerReady()
    {
        UniCamOnOff(true);
        batsmanHeight = HeadOfStriker.Y;
        pivot.SetParent(Object);
        (pivot.Position, pivot.Euler) = (HeadOfStriker, Vector3.Zero);
        var framing = sceneManager.IsOutdoor ? Table.Striker : Table.StrikerInHall;
        Frame(sceneManager.StrikerIsLefty ? framing with { Offset = framing.Offset with { X = -framing.Offset.X } } : framing, pivot);
        uniCam.InstantUpdateFollowCam();
        follow = FollowWhat.Striker;
    }

    private Vector3 HeadOfStriker => sceneManager.Striker.PlaceOf("Head");

    public void OnBowlingControlSelection() { }
    public void OnTriggerBattingAbility() => UniCamOnOff(false);
    public void OnTriggerBowlingAbility() => UniCamOnOff(false);

    /// <summary>A film that still runs keeps the picture.</summary>
    public void OnBowlerStartRunUp() => UniCamOnOff(!sceneManager.IsBowling && !sceneManager.mTimelineManager.IsPlaying);

    /// <summary>The stumps are worth a view of their own.</summary>
    public void OnBowledOut() => UniCamOnOff(false);

    public void OnBowlerRealseTheBall(Action? callbackMiss)
    {
        UniCamOnOff(!sceneManager.IsBowling);
        if (!sceneManager.IsBowling) Run(CheckForMiss(callbackMiss));
        else if (callbackMiss != null)
            this.After(0, () =>
            {
                if (sceneManager.mCurrentGamePlayState != GamePlayState.eNone) callbackMiss();
            });
    }

    public void OnBatsmanHitShot(Action? onBoundaryReachEvent)
    {
        if (!sceneManager.Shot.CurrentBatsmanOutput.IsHit() && sceneManager.IsBatting) return;
        (Batsmanhit, OnBoundaryReachEvent) = (true, onBoundaryReachEvent);
        if (isSignatureShot) return;
        // The preset of the stroke begins where the eye is.
        HandOver();
        isShotToCome = true;
        Run(DelayCameraChange(sceneManager.IsBatting && IsBehindPoinNSquareLegbasedShotAngle(sceneManager.Shot.GetCurrentShotAngle) ? 0.5f : 1, null));
    }

    public void OnBatsmanHitSignatureShot(Action? action) => Run(DelayCameraChange(0.4f, action));
    public void OnBatsmanBowled() => Batsmanhit = true;

    public void OnDroneUmpireState() => HandOver();

    public void OnSwitchCam(bool offside)
    {
        sceneManager.HudDisplayUpdate.ResetCurrentScoreAnimationType();
        sceneManager.mGamePlayUIController.ShowTopHud(false, null);
        switchCam.EnableCam(offside, isLow: sceneManager.IsBatting);
    }

    public void OnCompleteRun(bool hud, Action? cb)
    {
        uniCam.Creeps = sceneManager.mCameraController.Creeps = sceneManager.mCurrentGamePlayState == GamePlayState.eRelaxState;
        sceneManager.mGamePlayUIController.ShowTopHud(hud || cb == null, cb);
        switchCam.OnCompleteCycle();
    }

    public void OnQuit() => HandOver();

    /// <summary>The preset cameras go on with what one sees now: theirs may have looked elsewhere for long.</summary>
    private void HandOver()
    {
        follow = FollowWhat.Nothing;
        if (!uniCam.cam.IsEnabled) return;
        sceneManager.mCameraController.TakeOver(uniCam.cam);
        // The picture is still the same: whoever has faded for it doesn't pop up in it.
        (sceneManager.mCameraController.IsShown, uniCam.cam.IsEnabled) = (true, false);
    }

    public void UniCamOnOff(bool on)
    {
        sceneManager.mCameraController.IsShown = !on;
        uniCam.cam.IsEnabled = on;
        if (!on) sight.End();
    }

    public void GamePlayCamOnOff(bool on) => UniCamOnOff(on);

    public void UniCamStatic(Vector3 pose, Vector3 eulers)
    {
        // Whatever it went along with meanwhile would carry it away, and let somebody fade who is no longer in the way.
        OnReset();
        Batsmanhit = false;
        sight.End();
        UniCamOnOff(true);
        (uniCam.target, uniCam.Creeps) = (null, false);
        uniCam.PlaceAt(pose, eulers);
    }

    /// <summary>For a stroke of his own the striker has a camera to himself.</summary>
    public void SignatureShot(bool signatureShot)
    {
        isSignatureShot = signatureShot;
        if (signatureShot) UniCamOnOff(false);
    }

    public void UpdateBoundaryDistanceBasedOnStadium(float dis) => boundaryDistanceFromCentre = dis;

    /// <summary>For a way back to the striker that begins far behind him.</summary>
    public void OnSetBattingCamBack(float distance)
    {
        currentDisBattingCam = uniCam.distance;
        uniCam.distance += distance;
        uniCam.Object.Position -= Vector3.UnitZ * 20;
    }

    public void OnStartBattingTutorialCamAnim(Action? onfinishCamShot) =>
        this.Tween(uniCam.distance, currentDisBattingCam, 2, now => uniCam.distance = now).Then(() => onfinishCamShot?.Invoke());

    public void OnReset()
    {
        StopRoutines();
        follow = FollowWhat.Nothing;
    }

    public Camera GetUniCamara() => uniCam.cam;
    public void SetPropertyOfUniCam(Camera camera) => uniCam.InstantUpdateCamLikeUniCam(camera);
    public void SetStaticBattingCame(bool staticCam, Vector3 battingStaticCamPose) =>
        (BattingStaticCamOn, BattingStaticCamPose) = (staticCam, battingStaticCamPose);

    /// <summary>The player looks around with the striker's eyes.</summary>
    public void FreeLookActive(bool activate)
    {
        follow = FollowWhat.Nothing;
        if (!activate)
        {
            BattingCamOnBowlerReady();
            return;
        }
        UniCamOnOff(true);
        (pivot.Position, pivot.Euler) = (HeadOfStriker with { Z = -11.7f }, Vector3.Zero);
        Frame(Table.FreeLook, pivot);
        uniCam.InstantUpdateFollowCam();
        uniCam.target = null;
        // Straight ahead, as the stick stands: with its first move the view would jump.
        BatsmanFreeLook(Vector2.Zero);
    }

    public void BatsmanFreeLook(Vector2 joystick) => uniCam.Object.Euler = new Vector3(-15 * joystick.Y, 180 * joystick.X, 0);
    public void OnCompleteBatsmanFreeLook() => FreeLookActive(false);

    protected override void OnUpdate()
    {
        // Where the match stands still, so does whoever films it.
        if (Time.Scale == 0) return;
        ball.Position = BallAt;
        LookForLife();
        switchCam.IsTwice = uniCam.cam.IsEnabled && follow is (FollowWhat.Runners or FollowWhat.Race);
        switch (follow)
        {
            case FollowWhat.Striker when sceneManager.mBatsmanManager.mStrikerBatsman != null:
                var head = HeadOfStriker;
                pivot.Position = Vector3.Lerp(pivot.Position, new Vector3(head.X, MathF.Abs(-12 - head.Z) * 0.25f + batsmanHeight, pivot.Position.Z), 0.1f);
                break;
            case FollowWhat.Ball:
                lean = Vector3.Lerp(lean, TowardsFielder, 0.05f);
                pivot.Position = BallAt + lean;
                TurnToChaser();
                MakeRoomForCatcher();
                EaseOntoBall();
                CloseInOnChase();
                ComeNearRollingBall();
                break;
            case FollowWhat.BallAndChaser:
                FrameBallAndChaser();
                ComeNearRollingBall();
                break;
            case FollowWhat.Chase:
                RunWithBall();
                break;
            case FollowWhat.Pursuit: KeepAheadOfChaser(); break;
            case FollowWhat.Fielder when sceneManager.mFielderManager.GetActiveFielder is { } fielder: StayWithFielder(fielder.myCharacter); break;
            case FollowWhat.Landing: FollowToRope(); break;
            case FollowWhat.Runners:
                RideAlongPitch();
                ComeBackForPickUp();
                break;
            // The game is slow there: whoever films it isn't.
            case FollowWhat.Crease: uniCam.Object.Position += drift * Time.RealDelta; break;
            case FollowWhat.Joy: uniCam.Object.Position += drift * Time.Delta; break;
            case FollowWhat.Race: FrameRace(0.1f); break;
            case FollowWhat.Face: StayWithHero(); break;
            case FollowWhat.Board: StayWithBoard(); break;
            case FollowWhat.Catch:
                CircleCatcher();
                FrameBallAndCatcher(0.15f);
                LookAfterDrop();
                break;
        }
        StepBackBeforeWhoComes();
    }

    /// <summary>Comes when the camera stands where one sees from: a frame later somebody would pop in or out right after each cut.</summary>
    private sealed class AfterCamera : Component
    {
        public UniCamController Director { get; set; } = null!;

        protected override void OnLateUpdate()
        {
            if (Time.Scale != 0) Director.KeepSightFree();
        }
    }

    private void KeepSightFree()
    {
        if (!uniCam.cam.IsEnabled)
        {
            // From behind the striker one looks past the keeper, not through his head; and when the film is over, not
            // through the arm of somebody who still cheers.
            var state = sceneManager.mCurrentGamePlayState;
            if (!sceneManager.mCameraController.IsLent && (state is GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState or GamePlayState.eTransiction
                || Batsmanhit && sceneManager.IsBatting && state is >= GamePlayState.eExecuteShot and < GamePlayState.eDroneUmpireState))
                sight.Keep(Lens, sceneManager.Striker.RootPosition, sceneManager.Striker);
            return;
        }
        if (!Batsmanhit && follow != FollowWhat.Face || follow == FollowWhat.Crease) return;
        if (follow == FollowWhat.Race)
        {
            // He who runs and he who waits for the ball decide it: nobody else belongs before them.
            var end = sceneManager.Chase.mCurrentThrowBallEnd;
            var stumps = GetThrowBallEndTrans(end);
            // Also when he is home.
            var runner = sceneManager.mBatsmanManager.RunnerTo(end)?.myCharacter ?? BatterAt(stumps);
            var from = uniCam.Position;
            var point = Vector3.Distance(runner.RootPosition, from) > Vector3.Distance(stumps, from) ? runner.RootPosition : stumps;
            sight.Keep(uniCam.cam, point, runner, other: sceneManager.mFielderManager.CollectorAt(end).myCharacter);
            return;
        }
        var subject = follow switch
        {
            FollowWhat.Face => hero,
            FollowWhat.Runners => null,
            // Nobody's back belongs before a board, or before those who cheer.
            FollowWhat.Board or FollowWhat.Joy => null,
            FollowWhat.Landing when isAmongJoy => null,
            _ => sceneManager.mFielderManager.GetActiveFielder?.myCharacter,
        };
        sight.Keep(uniCam.cam, uniCam.target?.Position ?? BallAt, subject, follow == FollowWhat.Face);
    }

    /// <summary>
    /// A high ball is seen from below its flight; when it has come down, the camera looks straight at it. After a legend's stroke it closes in.
    /// </summary>
    private void EaseOntoBall()
    {
        if (isSignatureShot) uniCam.distance = uniCam.distance > 12 ? Math.Clamp(uniCam.distance - 10 * Time.Delta, 12, 17) : uniCam.distance;
        else if (sceneManager.ShotForce.IsloftedShot && !isBigSix && BallAt.Y <= 1.15f) uniCam.targetOffset.Y *= 0.9f;
        else KeepHorizon();
    }

    /// <summary>From above a ball that flies one would see nothing but grass: the stands belong into the picture.</summary>
    private void KeepHorizon()
    {
        const float high = 2, steepest = 0.06f, share = 0.14f;
        if (BallAt.Y < high || uniCam.height <= 0 || IsSomebodyBelow) return;
        var wanted = uniCam.height - steepest * uniCam.distance;
        if (uniCam.targetOffset.Y < wanted) uniCam.targetOffset.Y += share * (wanted - uniCam.targetOffset.Y);
    }

    private void Frame(Framing framing, SceneObject whom, UniCamPropertyType mode = UniCamPropertyType.FollowCam) =>
        uniCam.Frame(mode, whom, framing.Offset, framing.Height, framing.Distance, framing.View, framing.Turn);

    /// <summary>
    /// When the ball has passed the bat the camera draws back, so that one sees who takes it: far from a fast bowler's ball, a little from
    /// a slow one's, and aside to where it does not turn.
    /// </summary>
    private IEnumerable<Wait> CheckForMiss(Action? callbackMiss)
    {
        const float least = 9, behindHim = 5, upToStumps = -16, pastStumps = -13.8f;
        var (most, step) = sceneManager.CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass() || !sceneManager.IsOutdoor ? (13f, 0.1f) : (19f, 0.8f);
        // In a hall there is no room behind a keeper who stands far back: the lens stays before him, or his cap would fill the picture.
        var keeper = sceneManager.mFielderManager.GetCurrentWK.myCharacter.RootPosition.Z;
        var toKeeper = HeadOfStriker.Z - keeper;
        if (toKeeper > least && toKeeper + behindHim > most) most = least;
        // Whoever stands up to the stumps would fill the picture with his back: him one sees from ahead.
        var isUpToStumps = keeper > upToStumps && !sceneManager.Trajectory.IsBallGoingToHitTheStump();
        var aside = sceneManager.Delivery.myBowlingData.finalSpinValue > 0 ? -1 : 1;
        var hasPassed = false;
        while (!Batsmanhit && !isMissSeen && !IsBallOver && follow == FollowWhat.Striker)
        {
            if (BallAt.Z < -10)
            {
                if (!hasPassed) callbackMiss?.Invoke();
                hasPassed = true;
                if (!isUpToStumps)
                {
                    uniCam.IncreaseDistance(step, least, most);
                    uniCam.targetOffset.X = Math.Clamp(uniCam.targetOffset.X - Time.Delta * aside, -0.1f, 1.1f);
                }
                else if (BallAt.Z < pastStumps)
                {
                    sceneManager.Sight.ShowKeeper();
                    ShowWhoMissed();
                }
            }
            yield return Wait.NextFrame;
        }
        // Whoever hit the ball needs no camera for a miss, but the match still wants its answer.
        if (!Batsmanhit && !hasPassed && sceneManager.mCurrentGamePlayState != GamePlayState.eNone) callbackMiss?.Invoke();
    }

    /// <summary>Turns a thing to look at a point, level with the ground.</summary>
    private static void FaceLevel(SceneObject thing, Vector3 point)
    {
        thing.LookAt(point with { Y = thing.Position.Y });
    }
}
