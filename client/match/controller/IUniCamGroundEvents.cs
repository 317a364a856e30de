using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The moments of a ball, as the match tells them to the camera director. Callbacks may be absent.</summary>
public interface IUniCamGroundEvents
{
    void OnBowlerReadyToBowl();
    void OnBowlingControlSelection();
    void OnTriggerBattingAbility();
    void OnTriggerBowlingAbility();
    void OnBowlerStartRunUp();
    void OnBowledOut();
    void OnBowlerRealseTheBall(Action? callbackMiss);
    void OnBatsmanHitShot(Action? onBoundaryReachEvent);
    void OnBatsmanHitSignatureShot(Action? action);
    void OnBatsmanBowled();
    void OnBallInField();
    void OnFielderFieldTheBall(ThrowBallEnd throwBallEnd);
    void OnFielderThrow(ThrowBallEnd throwBallEnd);
    void OnFielderCatch();

    /// <summary>There is nobody left to throw it to.</summary>
    void OnFielderKeepsBall();

    /// <summary>The keeper's gloves are at the stumps, and the striker may be out of his crease.</summary>
    void OnStumping();

    /// <summary>An edge comes straight into the keeper's gloves.</summary>
    void OnEdgeBehind();

    void OnDroneUmpireState();

    /// <summary>The camera that follows the ball, whether it has the picture or not.</summary>
    Camera GetUniCamara();

    void OnSwitchCam(bool offside);

    /// <summary>A run or the ball is complete: the score strip comes or goes, then <paramref name="cb"/> runs.</summary>
    void OnCompleteRun(bool hud, Action? cb);

    void OnQuit();

    /// <summary>The player looks around from the striker's place, or has seen enough.</summary>
    void FreeLookActive(bool activate);
    void BatsmanFreeLook(System.Numerics.Vector2 joystick);
    void OnCompleteBatsmanFreeLook();
    void UniCamOnOff(bool on);
    void GamePlayCamOnOff(bool on);
    void UniCamStatic(Vector3 pose, Vector3 eulers);
    void SignatureShot(bool signatureShot);
    void UpdateBoundaryDistanceBasedOnStadium(float dis);
    void OnSetBattingCamBack(float distance);
    void OnStartBattingTutorialCamAnim(Action? onfinishCamShot);
    void OnReset();

    /// <summary>Lets another camera see what this one would see now.</summary>
    void SetPropertyOfUniCam(Camera camera);

    void SetStaticBattingCame(bool staticCam, Vector3 battingStaticCamPose);
}
