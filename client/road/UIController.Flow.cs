using Api;
using Quorvale.Engine;

namespace Quorvale;

// Which screens each state of the flow closes and opens.
public sealed partial class UIController
{
    public void DoBeforeGameFlowStateChange(GameFlowState next)
    {
        var frame = UIFrame.OrNull();
        switch (GameFlowManager.Instance.GetCurrentGameFlowState)
        {
            case GameFlowState.eStadiumLoadingState: frame?.HidePanel(UIPanelName.LoadingPanel); break;
            case GameFlowState.eStadiumIntroState: CloseIfOpen(UIWindowName.VsWindow); break;
            case GameFlowState.eStadiumIntroForTutorialState or GameFlowState.eTeamIntroState: ShowOldCanvas(); break;
            case GameFlowState.eWaitingForProfileUpdateAfterMatchEnd: frame?.HideLoadScreen(false); break;
            case GameFlowState.eDailyReward: CloseIfOpen(UIWindowName.DailyRewardsWindow); break;
            case GameFlowState.eSurVey: CloseIfOpen(UIWindowName.SurveyWindow); break;
            case GameFlowState.eRules: CloseIfOpen(UIWindowName.RulesWindow); break;
        }
    }

    public void DoAfterGameFlowStateChange(int propertyId)
    {
        switch (GameFlowManager.Instance.GetCurrentGameFlowState)
        {
            case GameFlowState.eLobbyState:
                InGameEmoji.Current?.Object.Destroy();
                _ = EnterLobby();
                break;
            case GameFlowState.eSinglePlayState: ShowOldCanvas(); break;
            case GameFlowState.eStadiumLoadingState: ShowLoading(); break;
            case GameFlowState.eStadiumIntroState:
                InsideFrame();
                if (Match is { } begun) InGameEmoji.InitInGameEmoji(begun.Kind, begun.IsAgainstPlayer)?.ActivateInGameEmoji(true);
                if (Match is not { IsShowRuleIndoor: true }) UIFrame!.OpenWindow(UIWindowName.VsWindow);
                break;
            case GameFlowState.eStadiumIntroForTutorialState:
                InsideFrame();
                UIFrame!.OpenWindow(UIWindowName.VsWindow);
                break;
            case GameFlowState.eTossState:
                var won = Match?.Toss.WeWon ?? true;
                if (won) HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
                InsideFrame();
                UIFrame!.OpenWindow(UIWindowName.TossWindow, TossWindow.For(won));
                break;
            // Whoever comes back into his match has seen neither ground nor toss: what lies over the field is still that of the menus.
            case GameFlowState.eStartFirstInningState when mCurrentUIFrameFor == UIFor.eOutSideGamePlay: InsideFrame(); break;
            case GameFlowState.eMatchResultState:
                ShowResult();
                DispatchEmojiPlacementChanged(EmojiPlacementType.GameEnd);
                break;
            case GameFlowState.eMatchSummaryState:
                InGameEmoji.Current?.ActivateInGameEmoji(false);
                UIFrame.OrNull()?.GetWindow<IUpdatesWithFlow>(nameof(UIWindowName.VsWindow))?.UpdateWindow();
                break;
            case GameFlowState.eDailyReward: UIFrame.OrNull()?.OpenWindow(UIWindowName.DailyRewardsWindow); break;
            case GameFlowState.eSurVey: UIFrame.OrNull()?.OpenWindow(UIWindowName.SurveyWindow); break;
            case GameFlowState.eRules: UIFrame.OrNull()?.OpenWindow(UIWindowName.RulesWindow, new RulesWindowWindowPropeties(false)); break;
            case GameFlowState.eWaitingForProfileUpdateAfterMatchEnd:
                InsideFrame();
                UIFrame!.ShowLoadScreen(true);
                break;
        }
    }

    /// <summary>Claims the tours that wait on the trophy road. It counts as claimed only when the backend says so.</summary>
    /// <returns>The number of the highest one that is not announced yet; with it the lower ones are celebrated.</returns>
    public static async Task<int?> CheckForTourUnlock()
    {
        var (player, road) = (UserSession.Instance, DataContainer.Instance.trophyHolder.MilestoneList);
        foreach (var waiting in road.Where(station => station.Trophy <= player.MaxTrophy && TrophyHolder.TourOf(station) != null
            && !TrophyHolder.IsClaimed(station)).ToArray())
            if (await player.Claims.ClaimStation(waiting) == null) break;
        return DataContainer.Instance.toursData.NewTours.Select(static tour => (int?)tour).LastOrDefault();
    }

    private async Task EnterLobby()
    {
        // He only passes through.
        if (MatchManager.Instance.Last.Waits != null) return;
        GlobalLoadingPanel.Instance.ShowLoadScreen();
        try
        {
            if (UIFrame == null || mCurrentUIFrameFor == UIFor.eInSideGamePlay) InitUIFrame(UIFor.eOutSideGamePlay, false, true);
            switch (Match?.Kind)
            {
                case MatchType.eFirstTraineeMatchOutdoor: UIFrame!.OpenWindow(UIWindowName.TourWindow); return;
                case MatchType.eEventModeMatch_TopScorer:
                    UIFrame!.OpenWindow(UIWindowName.TopScorerMainUiWindow, new TopScorerMainUiWindowProperties(true));
                    return;
            }
            var unlocked = await CheckForTourUnlock();
            // The player may have gone on while the backend answered.
            if (IsDestroyed || GameFlowManager.Instance.GetCurrentGameFlowState != GameFlowState.eLobbyState || UIFrame == null) return;
            // A badge that came with it is first: the lobby shows it, and leads on to the tours.
            if (unlocked is { } tour && !BadgeCeremony.NewBadges.Any()) UIFrame!.OpenWindow(UIWindowName.TourWindow, new TourWindowProperties(tour));
            else if (Match is { comingBackToLobbyFromGameplay: true } && IsLeagueNext) ShowLastMatchLeague();
            else UIFrame!.OpenWindow(UIWindowName.LobbyWindow);
        }
        catch (Exception error)
        {
            Log.Error("Entering the lobby", error);
            UIFrame.OrNull()?.OpenWindow(UIWindowName.LobbyWindow);
        }
        finally
        {
            GlobalLoadingPanel.Instance.HideLoadScreen();
            // The start may have left the squad there.
            if (UIFrame.OrNull()?.GetCurrentWindow() is not LobbyWindow)
                SceneManagement.Instance.UnloadScene(Constants.Scenes.LobbyScene, shouldPreserve: true);
        }
    }

    /// <summary>One thing on the way home: what one has won comes before how one stands, and a first match says nothing yet about a table.</summary>
    private static bool IsLeagueNext => UserSession.Instance is { Lessons.FtueProgress: >= TutorialV2Controller.LessonsOver, MatchPlayed: > 1 } && !BadgeCeremony.NewBadges.Any();

    private void ShowLoading()
    {
        MenuFrame();
        UIFrame!.ShowPanel(UIPanelName.LoadingPanel, new LoadingPanelProperties
        {
            loadingScreenType = Match?.Kind == MatchType.eEventModeMatch_TopScorer ? LoadingScreenType.EventMode_TopScorer : LoadingScreenType.Level,
            tour = Math.Max(0, DataContainer.Instance.toursData.currentTourIndex),
            stadiumType = Match?.Stadium ?? StadiumType.eOutdoor,
            isForLesson = Match?.Kind == MatchType.eTutorialMatch,
            Words = MatchManager.Instance.Last.Waits != null ? LoadingPanel.MatchWaits : null,
        });
    }

    private void ShowResult()
    {
        // A match window in front only brings itself up to date; everything else makes room for it.
        if (UIFrame != null && mCurrentUIFrameFor == UIFor.eInSideGamePlay
            && UIFrame!.GetCurrentWindow() is { ScreenId: nameof(UIWindowName.VsWindow) } and IUpdatesWithFlow shown)
        {
            shown.UpdateWindow();
            return;
        }
        if (UIFrame == null || mCurrentUIFrameFor != UIFor.eInSideGamePlay) InsideFrame();
        else UIFrame!.HideAll(true);
        UIFrame!.OpenWindow(UIWindowName.VsWindow);
    }

    private void CloseIfOpen(UIWindowName window)
    {
        if (UIFrame.OrNull()?.GetCurrentWindow()?.ScreenId == window.ToString()) UIFrame!.CloseWindow(window);
    }
}
