using Quorvale.Engine;

namespace Quorvale;

/// <summary>Goes along with a match: it announces ground and sides, and tells how it ended.</summary>
public sealed class VsWindow : AWindowController, IUpdatesWithFlow
{
    private StadiumIntroPanel stadiumIntroPanel = null!;
    private MatchEndPanel? matchEndPanel;
    private MatchSummaryPanel? summary;
    private PracticeMatchEndPanel? practice;

    /// <summary>Where its panels lead from the end of a match. One among friends has a signal of its own.</summary>
    public static void Leave(int to)
    {
        if (Game.Current.Find<MatchFlow>() is { IsCustomMatch: true }) Signals.Get<CustomRoomVsWindowSignals>().Dispatch(to);
        else Signals.Get<VsWindowSignals>().Dispatch(to);
    }

    protected override void Build() => stadiumIntroPanel = new StadiumIntroPanel(Root);

    protected override void OnPropertiesSet() => UpdateWindow();

    public void UpdateWindow()
    {
        summary?.Destroy();
        summary = null;
        var state = GameFlowManager.Instance.GetCurrentGameFlowState;
        if (state == GameFlowState.eMatchSummaryState)
        {
            // One comes to the scorecard from the result, which knows how to leave.
            summary = new MatchSummaryPanel(Root, Game.Service<Scoreboard>(), Game.Current.Find<MatchFlow>()?.myteamWin ?? false,
                toLobby: matchEndPanel!.OnClickLobbyBtn);
            matchEndPanel.CountOn(summary);
            return;
        }
        // A notice that closes above it sets it up again, also while the next match is still being loaded: it opens when the ground is there.
        if (state == GameFlowState.eStadiumLoadingState) return;
        var isOver = state == GameFlowState.eMatchResultState;
        stadiumIntroPanel.SetActive(!isOver);
        if (!isOver) stadiumIntroPanel.Init();
        // The search for the next match was called off.
        else if (practice != null) practice.StayHere();
        else if (matchEndPanel != null) matchEndPanel.StayHere();
        else if (Game.Current.Find<MatchFlow>() is not { Result: { } result } match) return;
        else if (match.Kind == MatchType.ePracticeModeMatch) practice = new PracticeMatchEndPanel(Root, result);
        else (matchEndPanel = new MatchEndPanel(Root)).Init(result);
    }
}
