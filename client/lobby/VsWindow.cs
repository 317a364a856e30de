using Quorvale.Engine;

namespace Quorvale;

/// <summary>Goes along with a match: it announces ground and sides, and tells how it ended.</summary>
public sealed class VsWindow : AWindowController<VsWindowProperties>, IUpdatesWithFlow
{
    private StadiumIntroPanel stadiumIntroPanel = null!;
    private MatchEndPanel? matchEndPanel;

    protected override void Build() => stadiumIntroPanel = new StadiumIntroPanel(Root);

    protected override void OnPropertiesSet() => UpdateWindow();

    public void UpdateWindow()
    {
        var isOver = GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eMatchResultState;
        stadiumIntroPanel.SetActive(!isOver);
        if (!isOver) stadiumIntroPanel.Init();
        // The search for the next match was called off.
        else if (matchEndPanel != null) matchEndPanel.StayHere();
        else if (Game.Current.Find<MatchFlow>()?.Result is { } result) (matchEndPanel = new MatchEndPanel(Root)).Init(result);
    }
}
