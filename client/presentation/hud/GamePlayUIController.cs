using Quorvale.Engine;

namespace Quorvale;

/// <summary>The interface of a running match: its hooks into the ball, the decision timer and the transition between two balls.</summary>
public class GamePlayUIController : Component
{
    private float timeLeft;
    private bool isUpdateTimer;

    public PhysicsSceneManager sceneManager { get; set; } = null!;

    /// <summary>Everything that lies over the match.</summary>
    public Canvas Sheet { get; private set; } = null!;

    public InGameFeedBackPanel Feedback { get; private set; } = null!;

    /// <summary>The controls of the side that the player has in this innings.</summary>
    public IControllerPlayerType? playerControllerType { get; private set; }

    public BattingController? BattingController => (playerControllerType as BattingController).OrNull();
    public BowlingController? BowlingController => (playerControllerType as BowlingController).OrNull();
    public float GetTimeLeft => timeLeft;

    protected override void OnCreated()
    {
        Sheet = new Canvas("Match", parent: Object);
        Feedback = new InGameFeedBackPanel(Sheet);
    }

    /// <summary>Makes the controls of the player's side.</summary>
    public void SetControllerType(PlayerState side, ControllerOption option)
    {
        DropControls();
        if (side == PlayerState.eNone) return;
        var holder = new Widget(Sheet, side == PlayerState.eBattingTeam ? nameof(BattingController) : nameof(BowlingController)) { Place = Place.Fill() };
        playerControllerType = side == PlayerState.eBattingTeam ? holder.Add<BattingController>() : holder.Add<BowlingController>();
        playerControllerType.InitController(this);
        playerControllerType.SetControllerOptionType(option);
    }

    public void UpdateBeforeGameStateChange(GameState left)
    {
        if (left != GameState.eGamePlayRunning) return;
        playerControllerType?.UpdateBeforeGameStateChange(left);
        DropControls();
    }

    public void UpdateAfterGameStateChange(GameState entered)
    {
        if (entered == GameState.eGamePlayRunning) SetControllerType(sceneManager.mCurrentPlayerState, sceneManager.currentControllerOption);
        playerControllerType?.UpdateAfterGameStateChange(entered);
    }

    public void UpdateBeforeGamePlayStateChange(GamePlayState left) => playerControllerType?.UpdateBeforeGamePlayStateChange(left);

    public void UpdateAfterGamePlayStateChange(GamePlayState entered, bool isShortTransition)
    {
        playerControllerType?.UpdateAfterGamePlayStateChange(entered);
        switch (entered)
        {
            case GamePlayState.eWaitingForAbility: ActivateTimer(2.5f); break;
            case GamePlayState.eBowlingControlSelection: ActivateTimer(sceneManager.mCurrentPlayerState == PlayerState.eBowlingTeam ? 10 : 3); break;
            case GamePlayState.eTransiction: this.After(isShortTransition ? 0.6f : 1.2f, sceneManager.OnTransictionOver); break;
        }
    }

    /// <summary>Slides the score strip in or out, then calls back.</summary>
    public void ShowTopHud(bool show, Action? cb, bool immediateOff = false)
    {
        if (cb != null) this.After(0, cb);
    }

    public void ActivateTimer(float seconds) => (timeLeft, isUpdateTimer) = (seconds, true);

    public void StopTimer() => isUpdateTimer = false;

    protected override void OnUpdate()
    {
        if (!isUpdateTimer || (timeLeft -= Time.Delta) > 0) return;
        isUpdateTimer = false;
        switch (sceneManager.mCurrentGamePlayState)
        {
            case GamePlayState.eWaitingForAbility: sceneManager.OnAbilityTimerFinish(); break;
            case GamePlayState.eBowlingControlSelection:
                BowlingController?.LockControl(true);
                sceneManager.OnBowlerControllerTimerFinish();
                break;
        }
    }

    private void DropControls()
    {
        playerControllerType?.GetMyGameObject()?.Destroy();
        playerControllerType = null;
    }
}
