using Quorvale.Engine;

namespace Quorvale;

/// <summary>The batting controls as the match sees them, whichever scheme is loaded.</summary>
public class BattingController : Component, IControllerPlayerType
{
    private IBattingControllerOptionType? scheme;

    public GamePlayUIController? mGamePlayUIController { get; private set; }

    public void InitController(GamePlayUIController ui) => mGamePlayUIController = ui;

    public void SetControllerOptionType(ControllerOption type) { }

    public void SetControllerOptionType(IBattingControllerOptionType type)
    {
        scheme = type;
        type.InitController(this);
    }

    public SceneObject? GetMyGameObject() => Object.OrNull();
    public void UpdateBeforeGameStateChange(GameState left) => scheme?.UpdateBeforeGameStateChange(left);
    public void UpdateAfterGameStateChange(GameState entered) => scheme?.UpdateAfterGameStateChange(entered);
    public void UpdateBeforeGamePlayStateChange(GamePlayState left) => scheme?.UpdateBeforeGamePlayStateChange(left);
    public void UpdateAfterGamePlayStateChange(GamePlayState entered) => scheme?.UpdateAfterGamePlayStateChange(entered);
    public void OnAbilityTimerFinish() => scheme?.AbilityTimerFinish();
    public void StartAbilityEffect() => scheme?.StartAbilityEffect();
    public void ShowTimingAssistRelatedEffect(bool on) => scheme?.ShowTimingAssistRelatedEffect(on);

    /// <summary>Degrees from straight down the pitch; on request in the striker's own frame.</summary>
    public float GetFinalDirectionAngle(bool aIsReverceForLeftyBatsman)
    {
        var angle = scheme?.GetFinalDirectionAngel() ?? 0;
        var lefty = aIsReverceForLeftyBatsman && PhysicsSceneManager.Instance?.StrikerIsLefty == true;
        return Angles.Wrap(lefty ? 360 - angle : angle);
    }

    public float GetFinalHorizontalForce() => scheme?.GetFinalHorizontalForce() ?? 0;
    public float GetFinalVerticalForce() => scheme?.GetFinalVerticalForce() ?? 0;
    public CustomVector2 GetRedDotPose() => scheme?.GetRedDotPose() ?? new CustomVector2();

    public void UpdateShotTimingUI(BatsmanHitTiming timing, BatsmanOutput output, float ballZPos, bool batsmanInLine) =>
        scheme?.UpdateShotTimingUI(timing, output, ballZPos, batsmanInLine);

    public void AnimateAbilityButton() => scheme?.AnimateAbilityButton();
    public void UpdateTimingAssistEffect(bool on) => scheme?.UpdateTimingAssistEffect(on);
    public void OnFinishStepOutMoveAnimation() => scheme?.OnFinishStepOutMoveAnimation();
    public void OnFinishStepInMoveAnimation() => scheme?.OnFinishStepInMoveAnimation();

    // The run, cancel and dive buttons.
    public void EnableDiveOption(bool on) { }
    public void DisableRunOption() { }
    public void ResetRunBtnActiveState() { }
    public void OnFinishDive() { }
    public void HideRunBtnPanel() { }
}
