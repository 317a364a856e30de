using System.Numerics;

namespace Quorvale;

/// <summary>A scheme of bowling controls. The match reads the delivery from it when the controls lock.</summary>
public interface IBowlingControllerOptionType
{
    void InitController(IControllerPlayerType playerType);
    void UpdateBeforeGameStateChange(GameState left);
    void UpdateAfterGameStateChange(GameState entered);
    void UpdateBeforeGamePlayStateChange(GamePlayState left);
    void UpdateAfterGamePlayStateChange(GamePlayState entered);

    /// <summary>Percent of the bowler's speed range, with any extra.</summary>
    float GetFinalSpeedValue();

    /// <summary>Share of the bowler's turn, −1 to 1; positive is the leg spinner's stock direction.</summary>
    float GetFinalSpinValue();

    float GetFinalSwingValue();
    bool GetNoBallStatus();
    int GetNoBallReason();
    float GetBallSkidPercentage();
    bool GetAbilityTriggerStatus();
    BowlingSpeedSelectedZone GetCurrentBowlingSpeedSelectedZone();
    void LockControlOnTimer(bool on);

    /// <summary>Somebody calls an ability while the player still aims: what he has set is not bowled.</summary>
    void BreakOff();
    void AbilityTimerFinish();
    void ClampBowlingSling(float clamp);

    /// <summary>The player first has to learn that he can move the mark.</summary>
    bool GetPitchMarkerAssitShowStatus();
    Vector3 GetBowlingMeterTipPose();
}
