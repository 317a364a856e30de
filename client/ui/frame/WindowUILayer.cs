using Quorvale.Engine;

namespace Quorvale;

/// <summary>A window with the record that it is shown with.</summary>
public readonly record struct WindowHistoryEntry(IWindowController Screen, IWindowProperties? Properties)
{
    public void Show() => Screen.Show(Properties);
}

/// <summary>Where popups or extra windows lie, with the veil behind the uppermost popup.</summary>
public sealed class WindowParaLayer : Component
{
    private readonly List<Widget> containedScreens = [];

    /// <summary>None where nothing is darkened.</summary>
    public Veil? darkenBgObject;

    public void AddScreen(Widget root)
    {
        root.SetParent(Object);
        containedScreens.Add(root);
    }

    public void DarkenBG()
    {
        if (darkenBgObject is not { } veil) return;
        if (!veil.ActiveSelf)
        {
            veil.SetActive(true);
            veil.CancelTweens();
            veil.Opacity = 0;
            veil.FadeTo(1, Theme.Current.Motion["leave"].Seconds).InRealTime();
        }
        veil.MoveToFront();
    }

    public void RefreshDarken()
    {
        containedScreens.RemoveAll(static screen => screen.IsDestroyed);
        darkenBgObject.OrNull()?.SetActive(containedScreens.Exists(static screen => screen.ActiveSelf));
    }
}

/// <summary>
/// Decides which window is in front, which waits, and which comes back when one closes.
/// While a window is current it is the top of the history; touches are blocked while one comes or goes.
/// </summary>
public sealed class WindowUILayer : AUILayer<IWindowController>
{
    private readonly Queue<WindowHistoryEntry> windowQueue = [];
    private readonly Stack<WindowHistoryEntry> windowHistory = [];
    private readonly HashSet<IUIScreenController> screensTransitioning = [];
    private readonly HashSet<IWindowController> covered = [];

    public WindowParaLayer priorityParaLayer = null!, extraParaLayer = null!;

    /// <summary>What lies over all plain windows, in this order.</summary>
    public Widget[] Above { get; set; } = [];

    public IWindowController? CurrentWindow { get; private set; }
    public bool IsScreenTransitionInProgress => screensTransitioning.Count > 0;

    /// <summary>A window has come to the front (true), or was closed.</summary>
    public event Action<string, bool>? Seen;

    public event Action? RequestScreenBlock, RequestScreenUnblock;

    public Stack<WindowHistoryEntry> GetWindowHistory() => windowHistory;
    public bool IsWindowVisible(string windowId) => registeredScreens.TryGetValue(windowId, out var window) && window.IsVisible;
    public bool IsWindowRegistered(string windowId) => registeredScreens.ContainsKey(windowId);

    public override void Initialize()
    {
        base.Initialize();
        windowQueue.Clear();
        windowHistory.Clear();
        covered.Clear();
        screensTransitioning.Clear();
    }

    public override void ShowScreen(IWindowController screen) => ShowScreen(screen, null);

    public override void ShowScreen(IWindowController screen, IScreenProperties? properties)
    {
        // A record of a wrong kind is the window's to refuse.
        if (!screen.Accepts(properties)) { screen.Show(properties); return; }
        var entry = new WindowHistoryEntry(screen, properties as IWindowProperties);
        if (ShouldEnqueue(entry))
        {
            windowQueue.Enqueue(entry);
            // After all was closed there may be others before it, and nobody in front who would call them.
            if (CurrentWindow is null) ShowNext();
            return;
        }
        if (windowHistory.TryPeek(out var top) && ReferenceEquals(top.Screen, screen)) DoShow(windowHistory.Pop());
        else if (windowHistory.Count > 1 && ReferenceEquals(windowHistory.ElementAt(1).Screen, screen)) HideScreen(top.Screen);
        else DoShow(entry);
    }

    public override void HideScreen(IWindowController screen)
    {
        if (!ReferenceEquals(screen, CurrentWindow))
        {
            Log.Error($"[WindowUILayer] Hide requested on WindowId {screen.ScreenId} but that's not the currently open one ({CurrentWindow?.ScreenId ?? "current is null"})! Ignoring request.");
            return;
        }
        windowHistory.Pop();
        AddTransition(screen);
        CurrentWindow = null;
        screen.Hide(true);
        Seen?.Invoke(screen.ScreenId, false);
        // Closing may itself have opened another window.
        if (CurrentWindow is null) ShowNext();
    }

    /// <summary>Closes everything that is shown. What waits comes after the next window.</summary>
    public override void HideAll(bool shouldAnimateWhenHiding)
    {
        windowHistory.Clear();
        covered.Clear();
        CurrentWindow = null;
        base.HideAll(shouldAnimateWhenHiding);
        priorityParaLayer.RefreshDarken();
    }

    public override void ReparentScreen(IUIScreenController controller, Widget screenTransform)
    {
        if (controller is not IWindowController window)
        {
            Log.Error($"[WindowUILayer] Screen {screenTransform.Name} is not a Window!");
            base.ReparentScreen(controller, screenTransform);
        }
        else if (window.IsPopup) priorityParaLayer.AddScreen(screenTransform);
        else if (window.IsExtra) extraParaLayer.AddScreen(screenTransform);
        else
        {
            base.ReparentScreen(controller, screenTransform);
            KeepSubLayersAbove();
        }
    }

    protected override void ProcessScreenRegister(string screenId, IWindowController controller)
    {
        base.ProcessScreenRegister(screenId, controller);
        controller.InTransitionFinished += OnInAnimationFinished;
        controller.OutTransitionFinished += OnOutAnimationFinished;
        controller.CloseRequest += OnCloseRequestedByWindow;
    }

    protected override void ProcessScreenUnregister(string screenId, IWindowController controller)
    {
        base.ProcessScreenUnregister(screenId, controller);
        controller.InTransitionFinished -= OnInAnimationFinished;
        controller.OutTransitionFinished -= OnOutAnimationFinished;
        controller.CloseRequest -= OnCloseRequestedByWindow;
        Forget(controller);
    }

    private bool ShouldEnqueue(WindowHistoryEntry entry)
    {
        if (CurrentWindow is null && windowQueue.Count == 0) return false;
        var priority = entry.Properties is { SuppressTemplateProperties: true } given ? given.WindowQueuePriority : entry.Screen.WindowPriority;
        return priority != WindowPriority.ForceForeground;
    }

    private void DoShow(WindowHistoryEntry entry, bool comesBack = false)
    {
        var (screen, before) = (entry.Screen, CurrentWindow);
        screen.ComesBack = comesBack;
        if (ReferenceEquals(before, screen))
            Log.Warn($"[WindowUILayer] The requested WindowId ({screen.ScreenId}) is already open! This will add a duplicate to the history and might cause inconsistent behaviour. It is recommended that if you need to open the samescreen multiple times (eg: when implementing a warning message pop-up), it closes itself upon the player inputthat triggers the continuation of the flow.");
        else if (LiesOver(screen)) Uncover();
        else Cover(before);
        covered.Remove(screen);
        windowHistory.Push(entry);
        AddTransition(screen);
        if (screen.IsPopup) priorityParaLayer.DarkenBG();
        // Current before it is shown: a window that opens the next one while it fills itself must find itself in front.
        CurrentWindow = screen;
        entry.Show();
        Seen?.Invoke(screen.ScreenId, true);
        if (!LiesOver(screen)) KeepSubLayersAbove();
    }

    /// <summary>A full window hides the one before it. Where that is a popup, what lies beneath could still be seen, and pressed.</summary>
    private void Cover(IWindowController? before)
    {
        if (before is not { HideOnForegroundLost: true }) return;
        before.Hide(true);
        if (!LiesOver(before)) return;
        foreach (var (below, _) in Beneath())
            if (below is { IsVisible: true, HideOnForegroundLost: true } && !ReferenceEquals(below, before) && covered.Add(below)) below.Hide(true);
    }

    /// <summary>A popup that comes back brings along what it lay over.</summary>
    private void Uncover()
    {
        foreach (var entry in Beneath())
            if (covered.Remove(entry.Screen))
            {
                entry.Screen.ComesBack = true;
                entry.Show();
            }
        // They have moved themselves to the front.
        KeepSubLayersAbove();
    }

    /// <summary>The uppermost full window and the popups over it, from below.</summary>
    private IEnumerable<WindowHistoryEntry> Beneath()
    {
        var entries = windowHistory.ToArray();
        var full = Array.FindIndex(entries, static each => !LiesOver(each.Screen));
        return entries.Take(full + 1).Reverse();
    }

    private static bool LiesOver(IWindowController window) => window.IsPopup || window.IsExtra;

    private void ShowNext()
    {
        if (windowQueue.TryDequeue(out var waiting)) DoShow(waiting);
        else if (windowHistory.TryPop(out var previous)) DoShow(previous, comesBack: true);
    }

    /// <summary>Windows move themselves to the front, but popups lie above all of them.</summary>
    private void KeepSubLayersAbove()
    {
        foreach (var layer in Above) layer.MoveToFront();
    }

    /// <summary>A window that was destroyed leaves the history and the queue, and never an empty screen or blocked touches.</summary>
    private void Forget(IWindowController gone)
    {
        var kept = windowHistory.Where(entry => !ReferenceEquals(entry.Screen, gone)).Reverse().ToArray();
        windowHistory.Clear();
        foreach (var entry in kept) windowHistory.Push(entry);
        for (var i = windowQueue.Count; i > 0; i--)
            if (windowQueue.Dequeue() is var entry && !ReferenceEquals(entry.Screen, gone)) windowQueue.Enqueue(entry);
        RemoveTransition(gone);
        if (!ReferenceEquals(CurrentWindow, gone)) return;
        CurrentWindow = null;
        if (!Object.IsActive) return;
        ShowNext();
        priorityParaLayer.RefreshDarken();
    }

    private void AddTransition(IUIScreenController screen)
    {
        screensTransitioning.Add(screen);
        RequestScreenBlock?.Invoke();
    }

    private void RemoveTransition(IUIScreenController screen)
    {
        screensTransitioning.Remove(screen);
        if (screensTransitioning.Count == 0) RequestScreenUnblock?.Invoke();
    }

    private void OnInAnimationFinished(IUIScreenController screen) => RemoveTransition(screen);

    private void OnOutAnimationFinished(IUIScreenController screen)
    {
        RemoveTransition(screen);
        if (screen is IWindowController { IsPopup: true }) priorityParaLayer.RefreshDarken();
    }

    /// <summary>Another window may have come while a finger was on its way to this one's door: then there is nothing to close.</summary>
    private void OnCloseRequestedByWindow(IUIScreenController screen)
    {
        if (ReferenceEquals(screen, CurrentWindow)) HideScreen((IWindowController)screen);
    }
}
