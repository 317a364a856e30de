/*
 * Matches the camera to the stage of the ball. UpdateCameraOnGamePlayStateChange reacts once to a
 * state being entered and switches a preset camera on or off, depending on whether this player
 * bats, faces the ball or bowls. LeadCamera works within longer spans of states and hands the
 * camera controller the ball's visible position. States without a matching case leave the camera
 * as it is.
 */
namespace Quorvale;

// Which preset camera suits a state of the ball. The director's own camera runs beside them.
public sealed partial class PhysicsSceneManager
{
    /// <summary>
    /// Indexed by the number of the shot's zone, so the order must follow the zone enum: zone 2
    /// gives the off-side camera, zones 5 and 6 the leg-side one. A zone beyond 7 would run off the
    /// end.
    /// </summary>
    private static readonly CameraType[] ShotCameras =
    [
        CameraType.eShotExecutionCam, CameraType.eShotExecutionCam, CameraType.eShotExecutionCamOffSide, CameraType.eShotExecutionCamBackSide,
        CameraType.eShotExecutionCamBackSide, CameraType.eShotExecutionCamLegSide, CameraType.eShotExecutionCamLegSide,
        CameraType.eShotExecutionCamLegSideStright,
    ];

    /// <summary>Who doesn't face the ball himself rides along with it; a ball in the field is looked after.</summary>
    private void LeadCamera()
    {
        // Both cases compare states by their numeric order, so a state inserted into the enum
        // between these bounds joins the span.
        switch (mCurrentGamePlayState)
        {
            case >= GamePlayState.eBowlerRunnerUp and <= GamePlayState.eBowlerThrowBall when !IsStriker: mCameraController.UpdateBatsmanCam(BallSeenAt); break;
            case >= GamePlayState.eBallInField and <= GamePlayState.eFielderThrowBall when !mIsBallDirectToWk: mCameraController.UpdateFieldCam(BallSeenAt); break;
        }
    }

    private void UpdateCameraOnGamePlayStateChange(GamePlayState entered)
    {
        var camera = mCameraController;
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate when IsBatting:
                camera.ActivateCameraBehaviour(IsStriker ? CameraType.eInitialBatsmanCam : CameraType.eFrontBatsmanFocousCam);
                break;
            case GamePlayState.eBallLoopInitiate when IsBowling:
                // At once: on the way from the last ball, the camera would fly through the stands.
                camera.ActivateCameraBehaviour(mCurrentBowlerFocousCamType, 0, 0);
                break;
            // The guard holds for all three states; a player who isn't bowling keeps his present
            // camera.
            case GamePlayState.eIntroductionStateConsumable or GamePlayState.eIntroductionStatePlayerClass or GamePlayState.eWaitingForAbility when IsBowling:
                camera.ActivateCameraBehaviour(mCurrentBowlerFocousCamType);
                break;
            case GamePlayState.eBowlingControlSelection when IsBowling:
                camera.ActivateCameraBehaviour(currentBowlerSide == BowlerSide.eRoundTheWicket ? CameraType.ePitchMarkerFocusCamR : CameraType.ePitchMarkerFocusCamW);
                break;
            case GamePlayState.eBowlingControlSelection when IsStriker:
                camera.ActivateCameraBehaviour(CameraType.eBattingOptionC_ActionPos);
                break;
            case GamePlayState.eBowlerRunnerUp when IsBowling:
                camera.ActivateCameraBehaviour(mCurrentBowlerFocousCamType, 0, 0);
                break;
            case GamePlayState.eExecuteShot when IsStriker:
                // The zone is converted for a left-hander before it picks from ShotCameras. A miss
                // doesn't use the table.
                var zone = InvertAndGetZoneInCaseOfLefty(mCurrentZoneId, StrikerIsLefty);
                camera.ActivateCameraBehaviour(CurrentBatsmanOutput.IsHit() ? ShotCameras[(int)zone] : CameraType.eShotExecutionMiss);
                break;
            case GamePlayState.eBallInField: camera.DeactivateCameraBehaviour(); break;
            case GamePlayState.eFielderThrowBall:
                // The end of the throw is read on entry, so it must be chosen before the state
                // changes.
                camera.ActivateCameraBehaviour(mFielderManager.mCurrentThrowBallEnd == ThrowBallEnd.eWkEnd
                    ? CameraType.eThrowBallFrom_ZoneToWk : CameraType.eThrowBallFrom_ZoneToBower);
                break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState: camera.DeactivateCameraBehaviour(); break;
        }
    }
}
