/*
 * Turns taps in the menus into windows of the current frame, and starts the search for a match
 * where a tap asks for one. The handlers are registered while the component is enabled and taken
 * off when it is disabled. Those that start a match first make sure that a frame exists; the
 * others do nothing without one.
 */
using Quorvale.Engine;

namespace Quorvale;

// What the buttons of menus open. Signals that carry a window's record open it themselves: see AWindowSignal.
public sealed partial class UIController
{
    /// <summary>
    /// Every listener added here needs its counterpart in OnDisabled, or it stays registered after
    /// the component is disabled.
    /// </summary>
    protected override void OnEnabled()
    {
        Signals.Get<LobbyPanelSignals>().AddListener(OnHandleLobbyPanelSignals);
        Signals.Get<TourWindowSignals>().AddListener(OnHandleTourWindowSignals);
        Signals.Get<TutorialSignals>().AddListener(OnHandleTutorialSignals);
        Signals.Get<HudPanelSignals>().AddListener(OnHandleHudPanelSignals);
        Signals.Get<MatchMakingWindowSignals>().AddListener(OnHandleMatchMakingWindowSignals);
        Signals.Get<CustomMatchMakingSignal>().AddListener(OnHandleCustomMatchMakingWindowSignals);
    }

    protected override void OnDisabled()
    {
        Signals.Get<LobbyPanelSignals>().RemoveListener(OnHandleLobbyPanelSignals);
        Signals.Get<TourWindowSignals>().RemoveListener(OnHandleTourWindowSignals);
        Signals.Get<TutorialSignals>().RemoveListener(OnHandleTutorialSignals);
        Signals.Get<HudPanelSignals>().RemoveListener(OnHandleHudPanelSignals);
        Signals.Get<MatchMakingWindowSignals>().RemoveListener(OnHandleMatchMakingWindowSignals);
        Signals.Get<CustomMatchMakingSignal>().RemoveListener(OnHandleCustomMatchMakingWindowSignals);
    }

    private void OnHandleLobbyPanelSignals(SignalHolderForLobbyPanel click)
    {
        if (UIFrame.OrNull() is not { } frame) return;
        switch (click)
        {
            case SignalHolderForLobbyPanel.eOnTourClick: frame.OpenWindow(UIWindowName.TourWindow, new TourWindowProperties()); break;
            case SignalHolderForLobbyPanel.eOnSquadClick: frame.OpenWindow(UIWindowName.SquadWindow); break;
            case SignalHolderForLobbyPanel.eOnLeaderboardClick: frame.OpenWindow(UIWindowName.LeagueRankingControllerWindow); break;
            case SignalHolderForLobbyPanel.eOnEventModeClick: frame.OpenWindow(UIWindowName.EventModeSelectionWindow); break;
        }
    }

    /// <summary>Whoever taps on while the search comes up already looks for an opponent.</summary>
    private void OnHandleTourWindowSignals()
    {
        // Leaving here keeps a second tap from reaching BeginTourMatch again.
        if (UIFrame.OrNull()?.GetCurrentWindow()?.ScreenId == nameof(UIWindowName.MatchMakingWindow)) return;
        // Builds a menu frame only if there is none, so the frame used below is not null.
        MenuFrame();
        Game.Current.Find<MatchFlow>()?.Start.BeginTourMatch();
        UIFrame!.OpenWindow(UIWindowName.MatchMakingWindow);
    }

    private void OnHandleTutorialSignals(int what)
    {
        if (what != TutorialSignals.Begin) return;
        MenuFrame();
        // The window opens before the match begins here, the other way round from the tour match.
        UIFrame!.OpenWindow(UIWindowName.MatchMakingWindow);
        Game.Current.Find<MatchFlow>()?.Start.BeginTutorialMatch();
    }

    private void OnHandleHudPanelSignals(int what)
    {
        // A handler set by a screen takes the back tap whole: no window is closed here, and the
        // lobby is not opened.
        if (what == HudPanelSignals.Back && BackButtonClicked is { } handler) handler();
        else if (what == HudPanelSignals.Back && UIFrame.OrNull() is { } frame)
        {
            frame.CloseCurrentWindow();
            // Nobody is left in an empty room.
            if (frame.GetCurrentWindow() is null) frame.OpenWindow(UIWindowName.LobbyWindow);
        }
        else if (what == HudPanelSignals.Settings) UIFrame.OrNull()?.ShowPanel(nameof(UIWindowName.SettingWindowV2));
    }

    private void OnHandleMatchMakingWindowSignals(int what)
    {
        if (what != MatchMakingWindowSignals.CalledOff || UIFrame.OrNull() is not { } frame) return;
        // Closes the search only while it is the current window; with another one in front nothing
        // closes. The tours open only if no window is left.
        CloseIfOpen(UIWindowName.MatchMakingWindow);
        if (frame.GetCurrentWindow() is null) frame.OpenWindow(UIWindowName.TourWindow);
    }

    private void OnHandleCustomMatchMakingWindowSignals(int what)
    {
        // Shares the CalledOff code with the ordinary search, but opens nothing in place of the
        // closed window.
        if (what == MatchMakingWindowSignals.CalledOff) CloseIfOpen(UIWindowName.CustomMatchMaking);
    }
}
