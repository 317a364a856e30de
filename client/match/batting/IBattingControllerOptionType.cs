namespace Quorvale;

/// <summary>A scheme of batting controls. The match reads the shot from it in the moment of release.</summary>
public interface IBattingControllerOptionType
{
    void InitController(IControllerPlayerType playerType);
    void UpdateBeforeGameStateChange(GameState left);
    void UpdateAfterGameStateChange(GameState entered);
    void UpdateBeforeGamePlayStateChange(GamePlayState left);
    void UpdateAfterGamePlayStateChange(GamePlayState entered);
    int GetJoystickRegionId();

    /// <summary>Degrees clockwise from straight up the screen.</summary>
    float GetFinalDirectionAngel();

    CustomVector2 GetRedDotPose();

    /// <summary>Power of the shot in percent.</summary>
    float GetFinalHorizontalForce();

    /// <summary>1 for a lofted shot, 0 along the ground.</summary>
    float GetFinalVerticalForce();

    void InitiateTutorialNHelperCallBacks();
    void UpdateShotTimingUI(BatsmanHitTiming timing, BatsmanOutput output, float ballZPos, bool batsmanInLine);
    void AnimateAbilityButton();
    void OnFinishStepOutMoveAnimation();
    void OnFinishStepInMoveAnimation();
    void AbilityTimerFinish();
    void ShowTimingAssistRelatedEffect(bool on);
    void UpdateTimingAssistEffect(bool on);
    bool GetJoystickTutorialShowStatus();
}
