/*
 * Stands between the match and one exchangeable scheme of bowling controls, passing state changes
 * and commands down to it and reading the delivery back. InitController has to come first, since
 * it sets the UI and the batter's answer that later calls use unchecked; then one of the
 * SetControllerOptionType overloads puts a scheme in place. Until that happens, commands to the
 * scheme do nothing and the getters return neutral values.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The bowling controls as the match sees them, whichever scheme is loaded.</summary>
public class BowlingController : Component, IControllerPlayerType
{
    private IBowlingControllerOptionType? bowlingOptionType;
    /// <summary>
    /// Set only for a scheme built here, so that replacing it destroys its widget; one handed in
    /// from outside is never destroyed by this class.
    /// </summary>
    private SceneObject? ownScheme;
    private BatterAnswer answer = null!;

    public GamePlayUIController? mGamePlayUIController { get; private set; }

    public void InitController(GamePlayUIController ui)
    {
        mGamePlayUIController = ui;
        answer = Object.Add<BatterAnswer>(made => made.Match = ui.sceneManager);
    }

    public void SetControllerOptionType(ControllerOption type)
    {
        var controls = new Widget(Object, nameof(BowlingControllerOptionF)) { Place = Place.Fill() };
        // His coach teaches the way of today.
        var chosen = mGamePlayUIController!.sceneManager.IsTutorial ? null : OlderWays.Bowling[OlderWays.BowlingChoice].Make;
        // Falls back to BowlingControllerOptionF in a tutorial, or when the chosen older way has
        // no maker or its maker returns null.
        SetControllerOptionType(chosen?.Invoke(controls) ?? controls.Add<BowlingControllerOptionF>());
        // Has to follow the call above, which destroys whatever ownScheme holds: set earlier, the
        // new controls would be destroyed at once.
        ownScheme = controls;
    }

    public void SetControllerOptionType(IBowlingControllerOptionType type)
    {
        ownScheme?.Destroy();
        ownScheme = null;
        bowlingOptionType = type;
        type.InitController(this);
    }

    public SceneObject? GetMySceneObject() => Object.OrNull();
    public void UpdateBeforeGameStateChange(GameState left) => bowlingOptionType?.UpdateBeforeGameStateChange(left);
    public void UpdateAfterGameStateChange(GameState entered) => bowlingOptionType?.UpdateAfterGameStateChange(entered);
    public void UpdateBeforeGamePlayStateChange(GamePlayState left) => bowlingOptionType?.UpdateBeforeGamePlayStateChange(left);

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        // Runs even with no scheme loaded, and before the scheme hears of the new state.
        answer.Follow(entered);
        bowlingOptionType?.UpdateAfterGamePlayStateChange(entered);
    }

    public void OnAbilityTimerFinish() => bowlingOptionType?.AbilityTimerFinish();
    public void ShowTimingAssistRelatedEffect(bool on) { }

    /// <summary>
    /// Without a scheme the speed is 50 percent, the middle of the bowler's range, with no spin or
    /// swing below.
    /// </summary>
    public float GetFinalSpeedValue() => bowlingOptionType?.GetFinalSpeedValue() ?? 50;
    public float GetFinalSpinValue() => bowlingOptionType?.GetFinalSpinValue() ?? 0;
    public float GetFinalSwingValue() => bowlingOptionType?.GetFinalSwingValue() ?? 0;
    public bool GetNoBallStatus() => bowlingOptionType?.GetNoBallStatus() ?? false;
    public int GetNoBallReason() => bowlingOptionType?.GetNoBallReason() ?? 0;
    public float GetBallSkidPercentage() => bowlingOptionType?.GetBallSkidPercentage() ?? 0;
    public bool GetPitchMarkerAssitShowStatus() => bowlingOptionType?.GetPitchMarkerAssitShowStatus() ?? false;
    public bool GetAbilityTriggerStatus() => bowlingOptionType?.GetAbilityTriggerStatus() ?? false;

    public BowlingSpeedSelectedZone GetCurrentBowlingSpeedSelectedZone() =>
        bowlingOptionType?.GetCurrentBowlingSpeedSelectedZone() ?? BowlingSpeedSelectedZone.eNone;

    /// <summary>The time to choose is over: what is set now is bowled.</summary>
    public void LockControl(bool on) => bowlingOptionType?.LockControlOnTimer(on);

    public void BreakOff() => bowlingOptionType?.BreakOff();

    public void UpdateBattingFeedBackData(MyBattingData shot) => answer.Tell(shot);
    public void ClampBowlingSling(float clamp) => bowlingOptionType?.ClampBowlingSling(clamp);
}
