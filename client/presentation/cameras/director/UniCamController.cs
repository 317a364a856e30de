using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Directs the second match camera. The match tells the moments of a ball; the scenes of its <see cref="Film"/> decide whether the preset
/// cameras or the moving one show it, and the current <see cref="View"/> goes along with it. Only one of the two cameras draws.
/// </summary>
public sealed class UniCamController : Component, IUniCamGroundEvents
{
    private SwitchCam switchCam = null!;
    private bool BattingStaticCamOn;
    private Vector3 BattingStaticCamPose;
    private float currentDisBattingCam;

    public PhysicsSceneManager sceneManager { get; set; } = null!;

    /// <summary>Metres.</summary>
    public float boundaryDistanceFromCentre { get; private set; } = 53.5f;

    /// <summary>What one looks at, in a word, for those who judge it.</summary>
    public string Subject => View.Name;

    internal UniCam UniCam { get; private set; } = null!;

    /// <summary>What the moving camera looks at, or goes round; and the ball as one sees it.</summary>
    internal SceneObject Pivot { get; private set; } = null!;
    internal SceneObject Ball { get; private set; } = null!;

    internal FreeSight FreeSight { get; private set; } = null!;
    internal Outlook Outlook { get; private set; } = null!;
    internal Onlooker Onlooker { get; private set; } = null!;
    internal Standpoints Standpoints { get; private set; } = null!;
    internal Portraits Portraits { get; private set; } = null!;
    internal Film Film { get; private set; } = null!;
    internal View View { get; private set; } = null!;

    protected override void OnCreated()
    {
        UniCam = new SceneObject("Moving camera", Object) { Tag = "MainCamera" }.Add<UniCam>();
        UniCam.Object.Add<AfterCamera>(last => last.Director = this);
        Pivot = new SceneObject("Camera pivot", Object);
        Ball = new SceneObject("Ball in sight", Object);
        switchCam = Object.Add<SwitchCam>(small => small.Match = sceneManager);
        (FreeSight, Outlook, Onlooker, Standpoints, Portraits) = (new(sceneManager), new(this), new(this), new(this), new(this));
        (Film, View) = (new(this), new PlainView(this));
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
            if (entered == GamePlayState.eBallInField && sceneManager.Chase.mIsTrajectoryForOverThrow && UniCam.cam.IsEnabled) Run(Film.Throw.WatchStrayBall());
        };
    }

    /// <returns>False when there is no such view.</returns>
    internal bool Show(View? view)
    {
        if (view == null) return false;
        View = view;
        view.Begin();
        return true;
    }

    internal void LookInFace(Character who, float heading) => Show(new FaceView(this, who, heading));

    /// <param name="isLast">There is time until he has turned.</param>
    internal void LookAtBatter(Character batter, bool isLast = false)
    {
        // Nobody runs any more: he doesn't stand there like a picture.
        if (Outlook.Result.IsBoundary()) sceneManager.mBatsmanManager.Moods.GoOnWaiting();
        LookInFace(batter, Portraits.HeadingOfBatter(batter, isLast));
    }

    /// <summary>Those who run, or him who has hit it and looks after it.</summary>
    internal void ShowThoseWhoWait()
    {
        if (sceneManager.mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease()) Show(new RunnersView(this));
        else LookAtBatter(sceneManager.Striker);
    }

    /// <summary>Follows the pivot.</summary>
    internal void Frame(Framing framing) =>
        UniCam.Frame(UniCamPropertyType.FollowCam, Pivot, framing.Offset, framing.Height, framing.Distance, framing.View, framing.Turn);

    internal void EndRunPicture() => switchCam.OnCompleteCycle(0);

    public void OnBowlerReadyToBowl()
    {
        // Whoever still watches the last ball would take this one's for it.
        StopRoutines();
        Film.Stroke.StopGliding();
        Film = new Film(this);
        UniCam.Creeps = sceneManager.mCameraController.Creeps = false;
        FreeSight.End();
        if (!sceneManager.IsBatting) UniCamOnOff(false);
        else if (BattingStaticCamOn) UniCamStatic(BattingStaticCamPose, Vector3.Zero);
        else Show(new StrikerView(this));
    }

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
        if (!sceneManager.IsBowling) Run(Film.Miss.CheckForMiss(callbackMiss));
        else if (callbackMiss != null)
            this.After(0, () =>
            {
                if (sceneManager.mCurrentGamePlayState != GamePlayState.eNone) callbackMiss();
            });
    }

    public void OnBatsmanHitShot(Action? onBoundaryReachEvent)
    {
        if (!sceneManager.Shot.CurrentBatsmanOutput.IsHit() && sceneManager.IsBatting) return;
        (Film.IsHit, Film.Rope.Reached) = (true, onBoundaryReachEvent);
        if (Film.Stroke.IsLegends) return;
        // The preset of the stroke begins where the eye is.
        HandOver();
        Film.Stroke.IsShown = true;
        Run(Film.Stroke.DelayCameraChange(sceneManager.IsBatting && Outlook.GoesBehind ? 0.5f : 1, null));
    }

    public void OnBatsmanHitSignatureShot(Action? action) => Run(Film.Stroke.DelayCameraChange(0.4f, action));

    /// <summary>For a stroke of his own the striker has a camera to himself.</summary>
    public void SignatureShot(bool signatureShot)
    {
        Film.Stroke.IsLegends = signatureShot;
        if (signatureShot) UniCamOnOff(false);
    }

    public void OnBatsmanBowled() => Film.IsHit = true;
    public void OnBallInField() => Film.Rope.Watch();
    public void OnFielderFieldTheBall(ThrowBallEnd throwBallEnd) => Film.Field.OnPickUp();
    public void OnFielderCatch()
    {
        // Those who run have lost.
        EndRunPicture();
        Film.Field.OnCatch();
    }

    public void OnFielderKeepsBall() => Film.Cutter.CutTo(Film.Field.ShowWhoIsContent);
    public void OnFielderThrow(ThrowBallEnd throwBallEnd) => Film.Throw.OnThrow(throwBallEnd);

    /// <summary>It is over before one could look round.</summary>
    public void OnEdgeBehind() => Show(new CreaseView(this));

    /// <summary>The keeper breaks the stumps.</summary>
    public void OnStumping()
    {
        // Seconds of the game, and it is slow then.
        const float seconds = 0.35f;
        Show(new CreaseView(this));
        var keeper = sceneManager.mFielderManager.GetCurrentWK;
        this.After(seconds, () =>
        {
            if (View is CreaseView) LookInFace(keeper.myCharacter, keeper.Heading);
        });
    }

    public void OnDroneUmpireState() => HandOver();

    public void OnSwitchCam(bool offside)
    {
        sceneManager.HudDisplayUpdate.ResetCurrentScoreAnimationType();
        sceneManager.mGamePlayUIController.ShowTopHud(false, null);
        switchCam.EnableCam(offside, isLow: sceneManager.IsBatting);
    }

    public void OnCompleteRun(bool hud, Action? cb)
    {
        var isDead = UniCam.Creeps = sceneManager.mCameraController.Creeps = sceneManager.mCurrentGamePlayState == GamePlayState.eRelaxState;
        // Whoever has been fooled is worth a look, not whoever holds the ball.
        if (isDead && Film.IsHit && UniCam.cam.IsEnabled && sceneManager.Innings.BatterEye.IsFooled && (View as FaceView)?.Hero != sceneManager.Striker)
            Film.Cutter.CutTo(() => LookAtBatter(sceneManager.Striker));
        sceneManager.mGamePlayUIController.ShowTopHud(hud || cb == null, cb);
        switchCam.OnCompleteCycle();
    }

    public void OnQuit() => HandOver();

    /// <summary>The preset cameras go on with what one sees now: theirs may have looked elsewhere for long.</summary>
    private void HandOver()
    {
        Show(new PlainView(this));
        if (!UniCam.cam.IsEnabled) return;
        sceneManager.mCameraController.TakeOver(UniCam.cam);
        // The picture is still the same: whoever has faded for it doesn't pop up in it.
        (sceneManager.mCameraController.IsShown, UniCam.cam.IsEnabled) = (true, false);
    }

    public void UniCamOnOff(bool on)
    {
        sceneManager.mCameraController.IsShown = !on;
        UniCam.cam.IsEnabled = on;
        if (!on) FreeSight.End();
    }

    public void GamePlayCamOnOff(bool on) => UniCamOnOff(on);

    public void UniCamStatic(Vector3 pose, Vector3 eulers)
    {
        // Whatever it went along with meanwhile would carry it away, and let somebody fade who is no longer in the way.
        OnReset();
        Film.IsHit = false;
        FreeSight.End();
        UniCamOnOff(true);
        (UniCam.target, UniCam.Creeps) = (null, false);
        UniCam.PlaceAt(pose, eulers);
    }

    public void UpdateBoundaryDistanceBasedOnStadium(float dis) => boundaryDistanceFromCentre = dis;

    /// <summary>For a way back to the striker that begins far behind him.</summary>
    public void OnSetBattingCamBack(float distance)
    {
        currentDisBattingCam = UniCam.distance;
        UniCam.distance += distance;
        UniCam.Object.Position -= Vector3.UnitZ * 20;
    }

    public void OnStartBattingTutorialCamAnim(Action? onfinishCamShot) =>
        this.Tween(UniCam.distance, currentDisBattingCam, 2, now => UniCam.distance = now).Then(() => onfinishCamShot?.Invoke());

    public void OnReset()
    {
        StopRoutines();
        Show(new PlainView(this));
    }

    public Camera GetUniCamara() => UniCam.cam;
    public void SetPropertyOfUniCam(Camera camera) => UniCam.InstantUpdateCamLikeUniCam(camera);
    public void SetStaticBattingCame(bool staticCam, Vector3 battingStaticCamPose) =>
        (BattingStaticCamOn, BattingStaticCamPose) = (staticCam, battingStaticCamPose);

    /// <summary>The player looks around with the striker's eyes.</summary>
    public void FreeLookActive(bool activate)
    {
        if (!activate)
        {
            Show(new StrikerView(this));
            return;
        }
        Show(new PlainView(this));
        UniCamOnOff(true);
        (Pivot.Position, Pivot.Euler) = (sceneManager.Striker.PlaceOf("Head") with { Z = -11.7f }, Vector3.Zero);
        Frame(Tables.Get<DirectorTable>("director").FreeLook);
        UniCam.InstantUpdateFollowCam();
        UniCam.target = null;
        // Straight ahead, as the stick stands: with its first move the view would jump.
        BatsmanFreeLook(Vector2.Zero);
    }

    public void BatsmanFreeLook(Vector2 joystick) => UniCam.Object.Euler = new Vector3(-15 * joystick.Y, 180 * joystick.X, 0);
    public void OnCompleteBatsmanFreeLook() => FreeLookActive(false);

    protected override void OnUpdate()
    {
        // Where the match stands still, so does whoever films it.
        if (Time.Scale == 0) return;
        Ball.Position = sceneManager.BallSeenAt;
        Onlooker.NoticeCuts();
        Film.Cutter.LookForLife();
        switchCam.IsTwice = UniCam.cam.IsEnabled && View is RunnersView or RaceView;
        View.GoOn();
        View.StepBack();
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
        sceneManager.MatchCameras.StayPastBowler();
        if (UniCam.cam.IsEnabled)
        {
            if (Film.IsHit || View is FaceView) View.KeepFree(FreeSight);
            return;
        }
        // From behind the striker one looks past the keeper, not through his head; and when the film is over, not
        // through the arm of somebody who still cheers.
        var state = sceneManager.mCurrentGamePlayState;
        if (!sceneManager.mCameraController.IsLent && (state is GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState or GamePlayState.eTransiction
            || Film.IsHit && sceneManager.IsBatting && state is >= GamePlayState.eExecuteShot and < GamePlayState.eDroneUmpireState))
            FreeSight.Keep(Onlooker.Lens, sceneManager.Striker.RootPosition, sceneManager.Striker);
    }
}
