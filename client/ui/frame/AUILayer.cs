/*
 * Keeps screen controllers under string ids and routes requests to show or hide them, while a
 * subclass decides what showing and hiding do. The calls by id look the controller up in one
 * shared dictionary and pass it to the abstract methods; an unknown id is logged and nothing else
 * happens. Registering also subscribes to the controller's ScreenDestroyed, so a destroyed screen
 * leaves the dictionary through the same path as an explicit unregistering. The panel layer adds
 * stacking: it parents a panel by its priority and brings popups to the front as they open.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Keeps the screens of one kind by id, shows and hides them, and forgets those that were destroyed.</summary>
public abstract class AUILayer<TScreen> : Component where TScreen : class, IUIScreenController
{
    protected Dictionary<string, TScreen> registeredScreens = [];

    public abstract void ShowScreen(TScreen screen);
    public abstract void ShowScreen(TScreen screen, IScreenProperties? properties);
    public abstract void HideScreen(TScreen screen);

    /// <summary>
    /// Screens registered earlier are no longer found after this, so it belongs before the first
    /// registration.
    /// </summary>
    public virtual void Initialize() => registeredScreens = [];

    public virtual void ReparentScreen(IUIScreenController controller, Widget screenTransform) => screenTransform.SetParent(Object);

    /// <summary>Hides all that are shown.</summary>
    public virtual void HideAll(bool shouldAnimateWhenHiding)
    {
        // The loop runs over a copy, because hiding a screen may register or unregister others.
        foreach (var screen in registeredScreens.Values.ToArray())
            if (screen.Root.ActiveSelf) screen.Hide(shouldAnimateWhenHiding);
    }

    public void RegisterScreen(string screenId, TScreen controller)
    {
        // A taken id keeps its first controller; the second gets neither the id nor a
        // subscription, and nothing is logged.
        if (!registeredScreens.ContainsKey(screenId)) ProcessScreenRegister(screenId, controller);
    }

    public void UnregisterScreen(string screenId, TScreen controller)
    {
        // Only the id is checked, so the caller must pass the very controller registered under it:
        // that one is unsubscribed.
        if (registeredScreens.ContainsKey(screenId)) ProcessScreenUnregister(screenId, controller);
        else Log.Error($"[AUILayerController] Screen controller not registered for id: {screenId}");
    }

    public void ShowScreenById(string screenId)
    {
        if (registeredScreens.TryGetValue(screenId, out var screen)) ShowScreen(screen);
        else Log.Error($"[AUILayerController] Screen ID {screenId} not registered to this layer!");
    }

    public void ShowScreenById(string screenId, IScreenProperties? properties)
    {
        if (registeredScreens.TryGetValue(screenId, out var screen)) ShowScreen(screen, properties);
        else Log.Error($"[AUILayerController] Screen ID {screenId} not registered!");
    }

    public void HideScreenById(string screenId)
    {
        if (registeredScreens.TryGetValue(screenId, out var screen)) HideScreen(screen);
        else Log.Error($"[AUILayerController] Could not hide Screen ID {screenId} as it is not registered to this layer!");
    }

    public bool IsScreenRegistered(string screenId) => registeredScreens.ContainsKey(screenId);

    public TScreen? Find(string screenId) => registeredScreens.GetValueOrDefault(screenId);

    protected virtual void ProcessScreenRegister(string screenId, TScreen controller)
    {
        // The id has to be on the controller, since OnScreenDestroyed finds the entry by it.
        controller.ScreenId = screenId;
        registeredScreens.Add(screenId, controller);
        controller.ScreenDestroyed += OnScreenDestroyed;
    }

    protected virtual void ProcessScreenUnregister(string screenId, TScreen controller)
    {
        controller.ScreenDestroyed -= OnScreenDestroyed;
        registeredScreens.Remove(screenId);
    }

    private void OnScreenDestroyed(IUIScreenController screen)
    {
        // The entry must be this same object: if "shop" has meanwhile passed to another
        // controller, the old one's end leaves the new one registered.
        if (screen.ScreenId.Length > 0 && registeredScreens.TryGetValue(screen.ScreenId, out var known) && ReferenceEquals(known, screen))
            UnregisterScreen(screen.ScreenId, known);
    }
}

/// <summary>Panels stand together; one of a higher priority lies above.</summary>
public sealed class PanelUILayer : AUILayer<IPanelController>
{
    public Dictionary<PanelPriority, Widget> ParaLayerLookup { get; } = [];

    public override void ShowScreen(IPanelController screen) => ShowScreen(screen, null);

    /// <summary>
    /// A panel already visible keeps its place and only receives the properties, and those under
    /// the None widget are never reordered here.
    /// </summary>
    public override void ShowScreen(IPanelController screen, IScreenProperties? properties)
    {
        // Of two popups the last one lies above, whichever was there first on another day.
        if (!screen.IsVisible && screen.Root.Parent != ParaLayerLookup.GetValueOrDefault(PanelPriority.None)) screen.Root.MoveToFront();
        screen.Show(properties);
    }

    public override void HideScreen(IPanelController screen) => screen.Hide(true);

    /// <summary>Questions and notes go, as if nobody had answered; strips and what is celebrated stay.</summary>
    public void HidePopups()
    {
        foreach (var panel in registeredScreens.Values.Where(static each => each is { IsPopup: true, IsVisible: true }).ToArray()) HideScreen(panel);
    }

    public bool IsPanelVisible(string panelId) => registeredScreens.TryGetValue(panelId, out var panel) && panel.IsVisible;

    public override void ReparentScreen(IUIScreenController controller, Widget screenTransform)
    {
        // A priority without an entry in the lookup falls back to the layer's own object.
        if (controller is IPanelController panel && ParaLayerLookup.TryGetValue(panel.Priority, out var place)) screenTransform.SetParent(place);
        else base.ReparentScreen(controller, screenTransform);
    }
}
