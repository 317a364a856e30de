/*
 * Implements the camera events of a match without touching any camera. Plain notifications do
 * nothing, while the methods that take a callback pass it through Later to the owner's timer.
 * Nothing is remembered between calls, so they may come in any order.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A match that nobody watches: every callback is answered in a later frame, so that the match goes on.</summary>
public sealed class NoCamera(Living owner) : IUniCamGroundEvents
{
    public void OnBowlerReadyToBowl() { }
    public void OnBowlingControlSelection() { }
    public void OnTriggerBattingAbility() { }
    public void OnTriggerBowlingAbility() { }
    public void OnBowlerStartRunUp() { }
    public void OnBowledOut() { }
    public void OnBowlerRealseTheBall(Action? callbackMiss) => Later(callbackMiss);
    /// <summary>
    /// The callback is queued as soon as the hit is reported, whatever the ball does afterwards.
    /// </summary>
    public void OnBatsmanHitShot(Action? onBoundaryReachEvent) => Later(onBoundaryReachEvent);
    public void OnBatsmanHitSignatureShot(Action? action) => Later(action);
    public void OnBatsmanBowled() { }
    public void OnBallInField() { }
    public void OnFielderFieldTheBall(ThrowBallEnd throwBallEnd) { }
    public void OnFielderThrow(ThrowBallEnd throwBallEnd) { }
    public void OnFielderCatch() { }
    public void OnDroneUmpireState() { }
    public void OnSwitchCam(bool offside) { }
    /// <summary>
    /// The callback is queued whether hud is true or false.
    /// </summary>
    public void OnCompleteRun(bool hud, Action? cb) => Later(cb);
    public void OnQuit() { }
    public void OnCompleteBatsmanFreeLook() { }
    public void UniCamOnOff(bool on) { }
    public void GamePlayCamOnOff(bool on) { }
    public void UniCamStatic(Vector3 pose, Vector3 eulers) { }
    public void SignatureShot(bool signatureShot) { }
    public void UpdateBoundaryDistanceBasedOnStadium(float dis) { }
    public void OnSetBattingCamBack(float distance) { }
    public void OnStartBattingTutorialCamAnim(Action? onfinishCamShot) => Later(onfinishCamShot);
    public void OnReset() { }
    public void SetStaticBattingCame(bool staticCam, Vector3 battingStaticCamPose) { }

    /// <summary>
    /// Hands the action to the owner with a delay of 0 instead of invoking it here, so that a
    /// caller isn't re-entered in the middle of its own step. Null schedules nothing; the same
    /// action passed twice is scheduled twice.
    /// </summary>
    private void Later(Action? action)
    {
        if (action != null) owner.After(0, action);
    }
}
