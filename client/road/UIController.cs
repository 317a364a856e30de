using Quorvale.Engine;
using static Quorvale.UIController.UIWindowName;

namespace Quorvale;

/// <summary>
/// Goes along with the flow of the game: it builds the frame for menus or for a match, closes the screens of the state that is left,
/// and opens those of the one that is entered.
/// </summary>
public sealed partial class UIController : Component, IGameFlowFollower
{
    public enum EmojiPlacementType { BelowHUD, Corner, GameStartAndFirstInningEnd, GameEnd }

    /// <summary>The match's own interface, which lies below the frame.</summary>
    public Canvas? mOldCanvas { get; set; }

    public UIFrame? UIFrame { get; private set; }
    public UIFor mCurrentUIFrameFor { get; private set; }

    /// <summary>Screens that answer the back button themselves add a handler while they are shown.</summary>
    public Action? BackButtonClicked { get; set; }

    private static IMatchOfFlow? Match => Game.Current.Find<IMatchOfFlow>();

    public void InitUIFrame(UIFor aUIFor, bool aOldCanvasRayCastStatus, bool aHideOldCanvas)
    {
        ScreenController.Instance.mCurrentUIFrameFor = aUIFor;
        DestroyCurrentUIFrame();
        UIFrame = ScreenController.Instance.SettingsFor(aUIFor).CreateUIInstance(true);
        UIFrame.windowLayer.Seen += AnalyticsDetail.ScreenSeen;
        UIFrame.windowLayer.Seen += static (window, isEntered) => { if (isEntered) MissionStateManager.Instance.Visited(window); };
        mCurrentUIFrameFor = aUIFor;
        if (aHideOldCanvas) EnableOldCanvas(false, aOldCanvasRayCastStatus);
    }

    public void DestroyCurrentUIFrame()
    {
        UIFrame.OrNull()?.Object.Destroy();
        UIFrame = null;
    }

    public void EnableOldCanvas(bool aIsEnable, bool aOnlyRayCastStatus)
    {
        if (!aOnlyRayCastStatus) EnableOldCanvasWithoutDestroyUIFrame(aIsEnable);
        if (aIsEnable) DestroyCurrentUIFrame();
    }

    public void EnableOldCanvasWithoutDestroyUIFrame(bool aIsEnable) => mOldCanvas.OrNull()?.SetActive(aIsEnable);

    /// <summary>From here on the players may talk there.</summary>
    private static void DispatchEmojiPlacementChanged(EmojiPlacementType aEmojiPlacementType)
    {
        if (InGameEmoji.Current is not { } emojis) return;
        emojis.Placement = aEmojiPlacementType;
        emojis.ActivateInGameEmoji(true);
    }

    public void ShowLastMatchLeague() => UIFrame.OrNull()?.OpenWindow(UIWindowName.LeagueLastMatchRanking);

    /// <summary>Why the match stands still, above whatever is open; nothing where it goes on.</summary>
    public void ShowInterruption(InterruptHandling.InterruptHandlingStatus status)
    {
        var isOpen = UIFrame.OrNull()?.IsWindowOpen(nameof(InterruptWindow)) ?? false;
        if (status == InterruptHandling.InterruptHandlingStatus.eNone)
        {
            if (isOpen) UIFrame!.CloseWindow(UIWindowName.InterruptWindow);
            return;
        }
        if (isOpen) return;
        // Before there is a ground the players still look at a menu, or at what hides the way there.
        var isOnTheWay = GameFlowManager.Instance.GetCurrentGameFlowState is GameFlowState.eLobbyState or GameFlowState.eStadiumLoadingState;
        (isOnTheWay && UIFrame.OrNull() is { } frame ? frame : FrameAboveMatch()).OpenWindow(UIWindowName.InterruptWindow, new CustomWindowProperty((int)status));
    }

    /// <summary>A new player names his squad on the field, before his first ball.</summary>
    public void AskForSquadName() => FrameAboveMatch().ShowPanel(UIPanelName.EditTeamName, new EditNameProperties(isCreateSquad: true));

    /// <summary>Over the match, with what can be set while it stands still.</summary>
    public void ShowSettings(Action closed) => FrameAboveMatch().ShowPanel(nameof(UIWindowName.SettingWindowV2), new SettingWindowV2Properties(closed));

    /// <summary>Explains the scope over the match, which stands still meanwhile.</summary>
    public void ShowCrosshairPowerAssistPopup(Action? closed) =>
        FrameAboveMatch().OpenWindow(UIWindowName.CrosshairPowerAssistPopup, new CrosshairPowerAssistPopupProperty(closed));

    private UIFrame FrameAboveMatch()
    {
        if (UIFrame.OrNull() == null || mCurrentUIFrameFor == UIFor.eOutSideGamePlay) InitUIFrame(UIFor.eInSideGamePlay, false, false);
        return UIFrame!;
    }

    protected override void OnStarted()
    {
        InitUIFrame(UIFor.eOutSideGamePlay, false, true);
        GameFlowManager.Instance.InitUIController(this);
        ScreenController.Instance.DestroyCurrentUIFrame();
    }

    private void ShowOldCanvas() => EnableOldCanvas(true, false);
    private void InsideFrame() => InitUIFrame(UIFor.eInSideGamePlay, false, true);

    private void MenuFrame()
    {
        if (UIFrame == null) InitUIFrame(UIFor.eOutSideGamePlay, false, true);
    }
}
