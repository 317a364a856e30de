using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the interface asks of the player's controls, whether he bats or bowls.</summary>
public interface IControllerPlayerType
{
    void InitController(GamePlayUIController ui);
    void SetControllerOptionType(ControllerOption type);
    SceneObject? GetMySceneObject();
    void UpdateBeforeGameStateChange(GameState left);
    void UpdateAfterGameStateChange(GameState entered);
    void UpdateBeforeGamePlayStateChange(GamePlayState left);
    void UpdateAfterGamePlayStateChange(GamePlayState entered);
    void OnAbilityTimerFinish();
    void ShowTimingAssistRelatedEffect(bool on);
}
