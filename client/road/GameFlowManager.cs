using Quorvale.Engine;

namespace Quorvale;

public enum GameFlowState
{
    eNone, eSplashState, eTutorialState, eLobbyState, eRestartPracticeMode, eSinglePlayState, eStadiumLoadingState, eStadiumIntroState,
    eStadiumIntroForTutorialState, eCoachGamePlayState, eTeamIntroState, eTossState, eSinglePlayBattingBowlingState, eStartFirstInningState,
    eFirstInningOverState, eStartSecondInningState, eSecondInningOverState, eMatchResultState, eMatchSummaryState, eDailyReward, eSurVey, eRules,
    eWaitingForProfileUpdateAfterMatchEnd,
}

/// <summary>How the last match was won or lost.</summary>
public enum GameWinThrough
{
    eNormalWinHighScore, eWinByExceedExtraBalls, eWinByDisconnected, eWinbyDrawMostBoundaries, eWinbyDrawMostSixes, eWinbyDrawLeastDotBalls,
    eWinbyDrawLeastWicketsLost, eWinbyDrawHighestIndivisualScore, eLossByExceedExtraBalls, eLossByDisconnected, eLossBySelfForfeited,
    eWinByOpponentForfeited,
}

/// <summary>Goes along with the flow: the match and the interface, in this order.</summary>
public interface IGameFlowFollower
{
    /// <summary>The manager still tells the state that is being left.</summary>
    void DoBeforeGameFlowStateChange(GameFlowState next);

    void DoAfterGameFlowStateChange(int propertyId);
}

/// <summary>
/// Where the player is: lobby, search, stadium, toss, innings, result. Screens never set the state; they dispatch signals, and this
/// manager turns each into the next state.
/// </summary>
public sealed partial class GameFlowManager : Singleton<GameFlowManager>
{
    private IGameFlowFollower? match, ui;

    public GameWinThrough mGameWinThrough { get; set; }
    public GameFlowState GetCurrentGameFlowState { get; private set; } = GameFlowState.eSplashState;
    public GameFlowState GetPrevGameFlowState { get; private set; } = GameFlowState.eNone;

    /// <summary>The match is ready. Once the interface is too, the lobby opens.</summary>
    public void InitPhysicsSceneManager(IGameFlowFollower follower)
    {
        match = follower;
        if (ui != null) SetCurrentGameFlowState(GameFlowState.eLobbyState);
    }

    /// <summary>The interface is ready. Once the match is too, the lobby opens.</summary>
    public void InitUIController(IGameFlowFollower follower)
    {
        ui = follower;
        if (match != null) SetCurrentGameFlowState(GameFlowState.eLobbyState);
    }

    /// <summary>The only way from one state to another. Asking for the present one changes nothing.</summary>
    public void SetCurrentGameFlowState(GameFlowState next, int propertyId = 0)
    {
        if (next == GetCurrentGameFlowState) return;
        match?.DoBeforeGameFlowStateChange(next);
        ui?.DoBeforeGameFlowStateChange(next);
        (GetPrevGameFlowState, GetCurrentGameFlowState) = (GetCurrentGameFlowState, next);
        PushNotificationManager.Instance.MayDisturb = next == GameFlowState.eLobbyState;
        match?.DoAfterGameFlowStateChange(propertyId);
        ui?.DoAfterGameFlowStateChange(propertyId);
    }

    /// <summary>Changes the state at the end of this frame.</summary>
    public void WaitAndChangeState(GameFlowState next, int propertyId = 0) =>
        Run(ExtraUtils.DelayedActionEndOfFrame(() => SetCurrentGameFlowState(next, propertyId)));
}
