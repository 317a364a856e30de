using Quorvale.Engine;

namespace Quorvale;

/// <summary>Which preset camera suits a state of the ball. The director's own camera runs beside them.</summary>
public sealed class MatchCameras : MatchPart
{
    /// <summary>One has flown past the bowler's end with the ball, and still sees the same picture.</summary>
    private bool isPastBowler;

    private readonly CutWatch cut = new();
    private CameraType mCurrentBowlerFocousCamType { get; set; }

    public MatchCameras(PhysicsSceneManager match) : base(match) => match.GamePlayStateChanged += UpdateCameraOnGamePlayStateChange;

    private static readonly CameraType[] ShotCameras =
    [
        CameraType.eShotExecutionCam, CameraType.eShotExecutionCam, CameraType.eShotExecutionCamOffSide, CameraType.eShotExecutionCamBackSide,
        CameraType.eShotExecutionCamBackSide, CameraType.eShotExecutionCamLegSide, CameraType.eShotExecutionCamLegSide,
        CameraType.eShotExecutionCamLegSideStright,
    ];

    /// <summary>Who doesn't face the ball himself rides along with it; a ball in the field is looked after.</summary>
    public void LeadCamera()
    {
        if (Time.Scale == 0) return;
        switch (mCurrentGamePlayState)
        {
            case GamePlayState.eBowlerAboutToThrowBall or GamePlayState.eBowlerThrowBall when !IsBatting && !Ball.mIsBolded:
                mCameraController.UpdateBatsmanCam(Match.BallSeenAt);
                isPastBowler |= mCurrentGamePlayState == GamePlayState.eBowlerThrowBall;
                break;
            case >= GamePlayState.eBallInField and <= GamePlayState.eFielderThrowBall when !Flight.mIsBallDirectToWk: mCameraController.UpdateFieldCam(Match.BallSeenAt); break;
        }
    }

    /// <summary>
    /// Once a frame, when the camera stands. The striker may meet the ball before it has left the bowler's end behind: until the next picture nobody's
    /// helmet comes back into this one.
    /// </summary>
    public void StayPastBowler()
    {
        var camera = mCameraController.GetCamera;
        var hasCut = cut.HasCut(camera) || !mCameraController.IsShown;
        if (!isPastBowler) return;
        isPastBowler = !hasCut;
        if (isPastBowler) Sight.FlyPastBowler(camera.Position);
        else Sight.ShowBowlersEnd();
    }

    private void UpdateCameraOnGamePlayStateChange(GamePlayState left, GamePlayState entered)
    {
        var camera = mCameraController;
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate when IsBatting:
                camera.ActivateCameraBehaviour(IsBatting ? CameraType.eInitialBatsmanCam : CameraType.eFrontBatsmanFocousCam);
                break;
            case GamePlayState.eBallLoopInitiate when IsBowling:
                // At once: on the way from the last ball, the camera would fly through the stands.
                camera.ActivateCameraBehaviour(mCurrentBowlerFocousCamType, 0, 0);
                break;
            case GamePlayState.eIntroductionStateConsumable or GamePlayState.eIntroductionStatePlayerClass or GamePlayState.eWaitingForAbility when IsBowling:
                camera.ActivateCameraBehaviour(mCurrentBowlerFocousCamType);
                break;
            case GamePlayState.eBowlingControlSelection when IsBowling:
                camera.ActivateCameraBehaviour(Innings.currentBowlerSide == BowlerSide.eRoundTheWicket ? CameraType.ePitchMarkerFocusCamR : CameraType.ePitchMarkerFocusCamW);
                break;
            case GamePlayState.eBowlingControlSelection when IsBatting:
                camera.ActivateCameraBehaviour(CameraType.eBattingOptionC_ActionPos);
                break;
            case GamePlayState.eBowlerRunnerUp when IsBowling:
                camera.ActivateCameraBehaviour(mCurrentBowlerFocousCamType, 0, 0);
                break;
            case GamePlayState.eSpecialShotExecution:
                camera.ActivateCameraBehaviour(CameraType.eSpecialShot, 0, 0);
                uniCamGroundEvents.UniCamOnOff(false);
                break;
            case GamePlayState.eCalculateShotData when Ball.SpecialShot.IsAimed: uniCamGroundEvents.UniCamOnOff(true); break;
            case GamePlayState.eExecuteShot when IsBatting:
                var zone = Zones.InvertAndGetZoneInCaseOfLefty(ShotSearch.mCurrentZoneId, StrikerIsLefty);
                camera.ActivateCameraBehaviour(Shot.CurrentBatsmanOutput.IsHit() ? ShotCameras[(int)zone] : CameraType.eShotExecutionMiss);
                break;
            case GamePlayState.eBallInField: camera.DeactivateCameraBehaviour(); break;
            case GamePlayState.eFielderThrowBall:
                camera.ActivateCameraBehaviour(Chase.mCurrentThrowBallEnd == ThrowBallEnd.eWkEnd
                    ? CameraType.eThrowBallFrom_ZoneToWk : CameraType.eThrowBallFrom_ZoneToBower);
                break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState:
                camera.DeactivateCameraBehaviour();
                if (!Ball.mIsBolded) break;
                if (entered == GamePlayState.eDroneUmpireState) Sight.ShowKeeper();
                else Sight.LetKeeperReturn();
                break;
        }
    }

    public void BeforStartCamMoveBackToWK()
    {
        Sight.ShowAllInFull();
        Sight.CheckAndHideWicketKeeper(false);
        if (!IsBatting) return;
        if (Trajectory.mIsBallWillHitOnWicket) Sight.LetStumpsBeSeen();
        else Sight.FadeInKeeper();
    }

    public IEnumerable<Wait> SlowDownGame()
    {
        Match.UpdateGameTime(0.25f);
        yield return Wait.Seconds(0.35f);
        Announcer.CheckForTauntUIActive();
    }

    /// <summary>Stumps fly too fast for the eye.</summary>
    public IEnumerable<Wait> SlowDownForWicket()
    {
        const float slowness = 0.2f;
        Match.UpdateGameTime(slowness);
        yield return Wait.RealSeconds(0.8f);
        Match.EndSlowness(slowness);
    }

    public void SetBowlerFocousCam()
    {
        var bowler = BowlerTraits.Of(CurrentBowler);
        mCurrentBowlerFocousCamType = Innings.currentBowlerSide == BowlerSide.eOverTheWicket ? bowler.OverTheWicket : bowler.RoundTheWicket;
        if (mCurrentGamePlayState is GamePlayState.eIntroductionStateConsumable or GamePlayState.eIntroductionStatePlayerClass
            or GamePlayState.eWaitingForAbility) mCameraController.ActivateCameraBehaviour(mCurrentBowlerFocousCamType);
    }

    public void OnStartCamFollowBowler()
    {
        if (!IsBowling) return;
        var slow = CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass();
        mCameraController.ActivateCameraBehaviour(CameraType.eBowlingControlCam, 0, slow ? 1.2f : 1.8f);
    }

    /// <summary>For the blink of an eye a good hit stands still: it feels as heavy as it is. Longer, and the bat would seem to stop at the ball.</summary>
    public IEnumerable<Wait> HoldForImpact(float weight)
    {
        const float slowness = 0.06f;
        var pace = Time.Scale;
        Match.UpdateGameTime(slowness);
        yield return Wait.RealSeconds(0.045f * weight);
        Match.EndSlowness(slowness, pace);
    }
}
