using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

// What each signal of a screen does to the flow.
public sealed partial class GameFlowManager
{
    /// <summary>So long the result waits for the backend's word on the match.</summary>
    private const float ResultTimeout = 10;

    private Tween? patience;

    /// <summary>He knows how his match ended, though the backend has not answered yet.</summary>
    private bool hasHeard;

    protected override void OnEnabled()
    {
        Signals.Get<LobbyPanelSignals>().AddListener(OnLobby);
        Signals.Get<LoadingPanelSignalsForComplete>().AddListener(OnStadiumLoaded);
        Signals.Get<MatchMakingWindowSignals>().AddListener(OnMatchMaking);
        Signals.Get<CustomMatchMakingSignal>().AddListener(OnMatchMaking);
        Signals.Get<HudPanelSignals>().AddListener(OnHud);
        Signals.Get<VsWindowSignals>().AddListener(OnMatch);
        Signals.Get<CustomRoomVsWindowSignals>().AddListener(OnMatch);
        Signals.Get<GamePlayRunningSignals>().AddListener(OnLeaveMatch);
        Signals.Get<TutorialSignals>().AddListener(OnTutorial);
        Signals.Get<SettingWindowSignals>().AddListener(OnSettings);
    }

    protected override void OnDisabled()
    {
        Signals.Get<LobbyPanelSignals>().RemoveListener(OnLobby);
        Signals.Get<LoadingPanelSignalsForComplete>().RemoveListener(OnStadiumLoaded);
        Signals.Get<MatchMakingWindowSignals>().RemoveListener(OnMatchMaking);
        Signals.Get<CustomMatchMakingSignal>().RemoveListener(OnMatchMaking);
        Signals.Get<HudPanelSignals>().RemoveListener(OnHud);
        Signals.Get<VsWindowSignals>().RemoveListener(OnMatch);
        Signals.Get<CustomRoomVsWindowSignals>().RemoveListener(OnMatch);
        Signals.Get<GamePlayRunningSignals>().RemoveListener(OnLeaveMatch);
        Signals.Get<TutorialSignals>().RemoveListener(OnTutorial);
        Signals.Get<SettingWindowSignals>().RemoveListener(OnSettings);
    }

    private void OnLobby(SignalHolderForLobbyPanel click)
    {
        if (click == SignalHolderForLobbyPanel.eOnSinglePlayClick) SetCurrentGameFlowState(GameFlowState.eSinglePlayState);
        else if (click == SignalHolderForLobbyPanel.eOnBackClickFromSinglePlay) SetCurrentGameFlowState(GameFlowState.eLobbyState);
    }

    private void OnStadiumLoaded() => GoOn();

    /// <summary>Up to the first ball the screens say when they are done. A match may end before: then they have nothing more to say.</summary>
    private void GoOn()
    {
        if (GetCurrentGameFlowState is GameFlowState.eStadiumLoadingState or GameFlowState.eStadiumIntroState or GameFlowState.eTossState
            && Game.Current.Find<IMatchOfFlow>() is { } match)
            SetCurrentGameFlowState(MatchRoad.After(GetCurrentGameFlowState, match.Kind, match.Toss.Side));
    }

    private void OnMatchMaking(int what)
    {
        if (what == MatchMakingWindowSignals.Ready) SetCurrentGameFlowState(GameFlowState.eStadiumLoadingState);
        else if (what == MatchMakingWindowSignals.ReadyForLesson) SetCurrentGameFlowState(GameFlowState.eStadiumIntroForTutorialState);
        else if (what == MatchMakingWindowSignals.CalledOff) Game.Current.Find<MatchFlow>()?.StayAtResult();
        else if (what == MatchMakingWindowSignals.AgainstComputer) Game.Current.Find<MatchFlow>()?.Start.InitRequiredDataForBotMatch();
    }

    private void OnHud(int what)
    {
        if (what == HudPanelSignals.Back) SetCurrentGameFlowState(GameFlowState.eLobbyState);
    }

    private void OnTutorial(int what)
    {
        if (what == TutorialSignals.GroundSeen && GetCurrentGameFlowState == GameFlowState.eStadiumIntroForTutorialState)
            SetCurrentGameFlowState(GameFlowState.eCoachGamePlayState);
    }

    private void OnSettings(int what)
    {
        if (what == SettingWindowSignals.ToLobby) SetCurrentGameFlowState(GameFlowState.eLobbyState);
        else SettingData.Instance.SetValue(0, SettingTabs.Game, (QualityType)what);
    }

    private void OnMatch(int what)
    {
        switch (what)
        {
            case VsWindowSignals.GoOn: GoOn(); return;
            case VsWindowSignals.MatchOver: OnMatchOver(); return;
            // Once more, with the same choices.
            case VsWindowSignals.RestartPractice: Signals.Get<TourWindowSignals>().Dispatch(); return;
            case VsWindowSignals.RewardApplied: Run(ExtraUtils.DelayedActionEndOfFrame(OnRewardApplied)); return;
        }
        var next = what switch
        {
            VsWindowSignals.TeamIntro => GameFlowState.eTeamIntroState,
            VsWindowSignals.Toss => GameFlowState.eTossState,
            VsWindowSignals.FirstInningOver => GameFlowState.eFirstInningOverState,
            VsWindowSignals.StartSecondInning => GameFlowState.eStartSecondInningState,
            VsWindowSignals.SecondInningOver => GameFlowState.eSecondInningOverState,
            VsWindowSignals.Summary => GameFlowState.eMatchSummaryState,
            VsWindowSignals.Lobby => GameFlowState.eLobbyState,
            VsWindowSignals.BattingOrBowling => GameFlowState.eSinglePlayBattingBowlingState,
            VsWindowSignals.StartFirstInning => GameFlowState.eStartFirstInningState,
            VsWindowSignals.Result => GameFlowState.eMatchResultState,
            _ => GameFlowState.eNone,
        };
        if (next != GameFlowState.eNone) SetCurrentGameFlowState(next);
    }

    /// <summary>A match that counts waits for the backend's word before the result shows; practice and private rooms don't.</summary>
    private void OnMatchOver()
    {
        var player = UserSession.Instance;
        // Also a match played once more has a room, but it counts.
        var isRoom = player.Seat.CustomRoomCode != "" && Game.Current.Find<IMatchOfFlow>() is not { Kind: MatchType.eRealPlayerOnlineMatch };
        if (player.Earnings.mIsMatchEndRewardUpdatedLocally || isRoom || IsPractice)
        {
            SetCurrentGameFlowState(GameFlowState.eMatchResultState);
            return;
        }
        SetCurrentGameFlowState(GameFlowState.eWaitingForProfileUpdateAfterMatchEnd);
        Time.Scale = 1;
        // That of a match before it would end this wait too soon.
        patience?.Cancel();
        hasHeard = false;
        patience = this.After(ResultTimeout, () =>
        {
            if (GetCurrentGameFlowState != GameFlowState.eWaitingForProfileUpdateAfterMatchEnd) return;
            // How it ended he hears in the lobby, and what it has brought when the line is back.
            hasHeard = (MatchManager.Instance.Last.News ??= UnseenResult.News) != null;
            SetCurrentGameFlowState(GameFlowState.eLobbyState);
        });
    }

    private void OnRewardApplied()
    {
        // Whoever has waited in vain still hears how it ended.
        if ((GetPrevGameFlowState, GetCurrentGameFlowState) == (GameFlowState.eWaitingForProfileUpdateAfterMatchEnd, GameFlowState.eLobbyState)
            && Game.Current.Find<IMatchOfFlow>() is { } match)
        {
            if (!hasHeard) GenericToastMsg.Instance.ShowToast(ToastIcon.None, match.myteamWin ? "YOU WON YOUR LAST MATCH" : "YOU LOST YOUR LAST MATCH");
            UnseenResult.Forget();
            // Only balances came with it.
            _ = UserSession.Instance.Refresh();
        }
        if (GetCurrentGameFlowState == GameFlowState.eWaitingForProfileUpdateAfterMatchEnd) SetCurrentGameFlowState(GameFlowState.eMatchResultState);
    }

    private void OnLeaveMatch(int what)
    {
        if (what == GamePlayRunningSignals.ToLobby) SetCurrentGameFlowState(GameFlowState.eLobbyState);
        if (what != GamePlayRunningSignals.ToFirstTour) return;
        DataContainer.Instance.toursData.currentTourIndex = 0;
        if (InternetChecker.connected) _ = BeginDirectMatch();
        else
        {
            AnalyticsDetail.MatchStartInformation(SubEventNames.match_not_found, hasLine: false);
            // The lobby brings a frame of its own: only there the message stays.
            SetCurrentGameFlowState(GameFlowState.eLobbyState);
            InternetChecker.ShowNoNetworkToastMsg();
        }
    }

    /// <summary>From a first training match straight into a match of the first tour.</summary>
    private static async Task BeginDirectMatch()
    {
        var (tours, me) = (DataContainer.Instance.toursData, UserSession.Instance);
        await me.Skill.UpdateSkill(tours.GetCurrentTourId());
        AnalyticsDetail.MatchStartInformation(SubEventNames.select_tour);
        Signals.Get<TourWindowSignals>().Dispatch();
    }

    /// <summary>Nobody is told of such a match, and nobody answers.</summary>
    private static bool IsPractice => Game.Current.Find<IMatchOfFlow>() is { IsForNothing: true };
}
