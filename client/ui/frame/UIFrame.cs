/*
 * Takes requests for screens by id or enum and passes them to the window or panel layer of one
 * context. An id that is not registered goes first to Load, where the current UISettings create
 * and register the screen and then run the callback that shows it. OnCreated builds the tree,
 * finds the layers and only then publishes the frame as Instance. While windows are in transition,
 * events of the window layer switch the canvas input off and on again.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The root of one interface context: windows, panels above them, and the covers above all. Screens are asked for by id and built when they are first needed.
/// </summary>
public sealed partial class UIFrame : Component
{
    private sealed class Latest { public UIFrame? Frame; }

    /// <summary>The frame created last; absent once it is destroyed.</summary>
    public static UIFrame? Instance => Game.Service<Latest>().Frame.OrNull();

    public PanelUILayer panelLayer { get; private set; } = null!;
    public WindowUILayer windowLayer { get; private set; } = null!;
    public Canvas uiframeworkCanvas => (Canvas)Object;

    protected override void OnCreated()
    {
        Build();
        Initialize();
        Game.Service<Latest>().Frame = this;
        Game.Service<ClickSounds>();
    }

    public void Initialize()
    {
        // The null checks let Initialize run again without initialising a layer twice, which would
        // empty the window history, or subscribing the block handlers twice.
        if (panelLayer == null)
        {
            panelLayer = Object.GetBelow<PanelUILayer>(withInactive: true)!;
            if (panelLayer == null) Log.Error("[UI Frame] UI Frame lacks Panel Layer!");
            else panelLayer!.Initialize();
        }
        if (windowLayer == null)
        {
            windowLayer = Object.GetBelow<WindowUILayer>(withInactive: true)!;
            if (windowLayer == null) Log.Error("[UI Frame] UI Frame lacks Window Layer!");
            else
            {
                windowLayer!.Initialize();
                windowLayer.RequestScreenBlock += OnRequestScreenBlock;
                windowLayer.RequestScreenUnblock += OnRequestScreenUnblock;
            }
        }
    }

    public void OpenWindow(string screenId) => OpenWindow<IWindowProperties>(screenId, null);
    public void OpenWindow(UIController.UIWindowName window, IWindowProperties? properties = null) => OpenWindow(window.ToString(), properties);

    public void OpenWindow<T>(string screenId, T? properties) where T : class, IWindowProperties
    {
        if (!windowLayer.IsWindowRegistered(screenId))
        {
            Log.Info($"Screen Not Registered : {screenId}");
            // The window is shown only from the callback, after it is registered. When no screen
            // can be built for the id, the callback does not run and nothing opens.
            Load(screenId, () => windowLayer.ShowScreenById(screenId, properties));
            return;
        }
        Log.Info($"Screen Registered : {screenId}");
        // The window need not appear at once: while another is current it waits in the layer's
        // queue, unless its priority is ForceForeground.
        windowLayer.ShowScreenById(screenId, properties);
    }

    /// <summary>Only the window in front can be closed.</summary>
    public void CloseWindow(string screenId)
    {
        if (!windowLayer.IsWindowRegistered(screenId))
        {
            Log.Info($"Screen Not Registered : {screenId}");
            return;
        }
        windowLayer.HideScreenById(screenId);
        Log.Info($"CloseWindow={screenId}");
    }

    public void CloseWindow(UIController.UIWindowName window) => CloseWindow(window.ToString());

    public void CloseCurrentWindow()
    {
        if (windowLayer.CurrentWindow is not { } current) return;
        Log.Info($"CloseCurrentWindow={current.ScreenId}");
        CloseWindow(current.ScreenId);
    }

    /// <summary>
    /// The history is emptied, so no earlier window comes back, but the queue is kept: the next
    /// ordinary request joins its end and the window that has waited longest opens first.
    /// </summary>
    public void CloseAllWindows(bool animate) => windowLayer.HideAll(animate);
    public IWindowController? GetCurrentWindow() => windowLayer.CurrentWindow;
    public bool IsWindowOpen(string windowId) => windowLayer.IsWindowVisible(windowId);
    public bool IsWindowRegistered(string windowId) => windowLayer.IsWindowRegistered(windowId);

    /// <summary>The first shown window of a type, when the id is known.</summary>
    public T? GetWindow<T>(string windowId) where T : class => windowLayer.IsWindowRegistered(windowId) ? windowLayer.Object.GetBelow<T>() : null;

    public void ShowPanel(string screenId) => ShowPanel<IPanelProperties>(screenId, null);
    public void ShowPanel(UIController.UIPanelName panel, IPanelProperties? properties = null) => ShowPanel(panel.ToString(), properties);

    public void ShowPanel<T>(string screenId, T? properties) where T : class, IPanelProperties
    {
        if (!panelLayer.IsScreenRegistered(screenId)) Load(screenId, () => panelLayer.ShowScreenById(screenId, properties));
        else panelLayer.ShowScreenById(screenId, properties);
        // Written even when loading failed, so it records the request and not a visible panel.
        Log.Info($"ShowPanel={screenId}");
    }

    public void HidePanel(string screenId)
    {
        // An id that is not registered is passed over; hiding does not build a screen.
        if (panelLayer.IsScreenRegistered(screenId)) panelLayer.HideScreenById(screenId);
        Log.Info($"HidePanel={screenId}");
    }

    public void HidePanel(UIController.UIPanelName panel) => HidePanel(panel.ToString());
    public void HideAllPanels(bool animate) => panelLayer.HideAll(animate);
    public bool IsPanelOpen(string panelId) => panelLayer.IsPanelVisible(panelId);

    public T? GetPanel<T>(string panelId) where T : class => panelLayer.Find(panelId) as T;

    public void ShowScreen(string screenId)
    {
        // Opens only what is registered already and loads nothing. Windows are asked first, so an
        // id known to both layers opens as a window.
        if (windowLayer.IsWindowRegistered(screenId)) OpenWindow(screenId);
        else if (panelLayer.IsScreenRegistered(screenId)) ShowPanel(screenId);
        else Log.Error($"Tried to open Screen id {screenId} but it's not registered as Window or Panel!");
    }

    public bool IsScreenRegistered(string screenId) => windowLayer.IsWindowRegistered(screenId) || panelLayer.IsScreenRegistered(screenId);

    public bool IsScreenRegistered(string screenId, out Type? type)
    {
        // Gives the kind of screen, IWindowController or IPanelController, and not the class of
        // its controller; null goes with a result of false.
        type = windowLayer.IsWindowRegistered(screenId) ? typeof(IWindowController) : panelLayer.IsScreenRegistered(screenId) ? typeof(IPanelController) : null;
        return type is not null;
    }

    public void HideAll(bool animate)
    {
        CloseAllWindows(animate);
        HideAllPanels(animate);
    }

    public void RegisterScreen(string screenId, IUIScreenController controller, Widget? screenTransform)
    {
        // A controller that is both kinds counts as a window, and one that is neither is ignored.
        // Without a transform the screen is registered but keeps its parent.
        if (controller is IWindowController window)
        {
            windowLayer.RegisterScreen(screenId, window);
            if (screenTransform != null) windowLayer.ReparentScreen(controller, screenTransform!);
        }
        else if (controller is IPanelController panel)
        {
            panelLayer.RegisterScreen(screenId, panel);
            if (screenTransform != null) panelLayer.ReparentScreen(controller, screenTransform!);
        }
    }

    // Only makes a screen known; it stays where it is.
    public void RegisterWindow<TWindow>(string screenId, TWindow controller) where TWindow : IWindowController =>
        windowLayer.RegisterScreen(screenId, controller);
    /// <summary>
    /// The layer also takes the window out of its history and queue; if it was current and the
    /// layer is active, the next one comes forward.
    /// </summary>
    public void UnregisterWindow<TWindow>(string screenId, TWindow controller) where TWindow : IWindowController =>
        windowLayer.UnregisterScreen(screenId, controller);
    public void RegisterPanel<TPanel>(string screenId, TPanel controller) where TPanel : IPanelController => panelLayer.RegisterScreen(screenId, controller);
    public void UnregisterPanel<TPanel>(string screenId, TPanel controller) where TPanel : IPanelController =>
        panelLayer.UnregisterScreen(screenId, controller);

    /// <summary>Swallows all touches until it is taken back.</summary>
    public void OnRequestManualScreenBlock(bool block) => ManualBlocker.SetActive(block);

    /// <summary>Touches stop while windows come and go.</summary>
    public void OnRequestScreenBlock() => uiframeworkCanvas.TakesInput = false;

    /// <summary>
    /// Raised when no transition is left. If window A leaves while B enters, the first to finish
    /// leaves one in the set and touches stay off until the second is done. ManualBlocker is
    /// separate and is not lifted here.
    /// </summary>
    public void OnRequestScreenUnblock() => uiframeworkCanvas.TakesInput = true;
    public void SetEnableVfxOnTouch(bool aIsEnable) => VfxOnTouch.SetActive(aIsEnable);

    /// <summary>
    /// The screen is registered in the mFrame of the current context, while the callback acts on
    /// this frame, so the two must be the same.
    /// </summary>
    private static void Load(string screenId, Action show) => ScreenController.Instance.CurrentSettings.LoadShowScreen(screenId, show);
}
