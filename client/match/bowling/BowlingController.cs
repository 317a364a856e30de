using Quorvale.Engine;

namespace Quorvale;

/// <summary>The bowling controls as the match sees them, whichever scheme is loaded.</summary>
public class BowlingController : Component, IControllerPlayerType
{
    private IBowlingControllerOptionType? scheme;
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
        SetControllerOptionType(chosen?.Invoke(controls) ?? controls.Add<BowlingControllerOptionF>());
        ownScheme = controls;
    }

    public void SetControllerOptionType(IBowlingControllerOptionType type)
    {
        ownScheme?.Destroy();
        ownScheme = null;
        scheme = type;
        type.InitController(this);
    }

    public SceneObject? GetMyGameObject() => Object.OrNull();
    public void UpdateBeforeGameStateChange(GameState left) => scheme?.UpdateBeforeGameStateChange(left);
    public void UpdateAfterGameStateChange(GameState entered) => scheme?.UpdateAfterGameStateChange(entered);
    public void UpdateBeforeGamePlayStateChange(GamePlayState left) => scheme?.UpdateBeforeGamePlayStateChange(left);

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        answer.Follow(entered);
        scheme?.UpdateAfterGamePlayStateChange(entered);
    }

    public void OnAbilityTimerFinish() => scheme?.AbilityTimerFinish();
    public void ShowTimingAssistRelatedEffect(bool on) { }

    public float GetFinalSpeedValue() => scheme?.GetFinalSpeedValue() ?? 50;
    public float GetFinalSpinValue() => scheme?.GetFinalSpinValue() ?? 0;
    public float GetFinalSwingValue() => scheme?.GetFinalSwingValue() ?? 0;
    public bool GetNoBallStatus() => scheme?.GetNoBallStatus() ?? false;
    public int GetNoBallReason() => scheme?.GetNoBallReason() ?? 0;
    public float GetBallSkidPercentage() => scheme?.GetBallSkidPercentage() ?? 0;
    public bool GetPitchMarkerAssitShowStatus() => scheme?.GetPitchMarkerAssitShowStatus() ?? false;
    public bool GetAbilityTriggerStatus() => scheme?.GetAbilityTriggerStatus() ?? false;

    public BowlingSpeedSelectedZone GetCurrentBowlingSpeedSelectedZone() =>
        scheme?.GetCurrentBowlingSpeedSelectedZone() ?? BowlingSpeedSelectedZone.eNone;

    /// <summary>The time to choose is over: what is set now is bowled.</summary>
    public void LockControl(bool on) => scheme?.LockControlOnTimer(on);

    public void UpdateBattingFeedBackData(MyBattingData shot) => answer.Tell(shot);
    public void ClampBowlingSling(float clamp) => scheme?.ClampBowlingSling(clamp);
}
