using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The base of every window and panel. A screen builds its widgets in <see cref="Build"/>, subscribes in <see cref="AddListeners"/>,
/// and fills itself in <see cref="OnPropertiesSet"/>, which runs at every show and again when a window above it has closed.
/// </summary>
public abstract class AUIScreenController<TProps> : Component, IUIScreenController where TProps : class, IScreenProperties
{
    private int turn;
    private bool hasTurnedAway, isHiding;

    /// <summary>Lies over the screen while it leaves: an impatient finger presses neither it once more nor what lies beneath.</summary>
    private Widget? farewell;

    public ATransitionComponent? AnimIn { get; set; }
    public ATransitionComponent? AnimOut { get; set; }

    /// <summary>What the caller handed over; before the first show with a record, what the screen itself set.</summary>
    protected TProps? Properties { get; set; }

    public string ScreenId { get; set; } = "";
    public bool IsVisible { get; private set; }

    /// <summary>The player has turned away, or the screen is no more: an answer that comes now comes too late.</summary>
    protected bool HasTurnedAway => IsDestroyed || hasTurnedAway;

    public Action<IUIScreenController>? InTransitionFinished { get; set; }
    public Action<IUIScreenController>? OutTransitionFinished { get; set; }
    public Action<IUIScreenController>? CloseRequest { get; set; }
    public Action<IUIScreenController>? ScreenDestroyed { get; set; }

    /// <summary>The widget that carries the screen and fills the window.</summary>
    public Widget Root => (Widget)Object;

    /// <summary>Makes the widgets, once. It stands in the screen's .Layout.cs file.</summary>
    protected virtual void Build() { }

    protected virtual void AddListeners() { }
    protected virtual void RemoveListeners() { }
    protected virtual void OnPropertiesSet() { }
    protected virtual void WhileHiding() { }
    protected virtual void SetProperties(TProps props) => Properties = props;
    protected virtual void HierarchyFixOnShow() { }

    public bool Accepts(IScreenProperties? props) => props is null or TProps;

    public virtual void Show(IScreenProperties? props = null)
    {
        if (!Accepts(props))
        {
            Log.Error($"Properties passed have wrong type! ({props!.GetType().Name} instead of {typeof(TProps).Name})");
            return;
        }
        var mine = ++turn;
        hasTurnedAway = false;
        if (props is TProps given) SetProperties(given);
        HierarchyFixOnShow();
        var isFilled = Guard(OnPropertiesSet);
        // The screen may have closed itself, or been destroyed, while it filled itself.
        if (mine != turn || IsDestroyed) return;
        if (isHiding)
        {
            isHiding = false;
            farewell?.SetActive(false);
            AnimOut.OrNull()?.Cancel();
            Object.SetActive(true);
            InFinished();
        }
        else if (!Object.ActiveSelf) DoAnimation(AnimIn, InFinished, true);
        else InTransitionFinished?.Invoke(this);
        // Nobody has said what it should show: it leaves before the player is caught in an empty frame.
        if (!isFilled && Properties == null) this.After(0, () => CloseRequest?.Invoke(this));
    }

    public virtual void Hide(bool animate = true)
    {
        turn++;
        hasTurnedAway = true;
        AnimIn.OrNull()?.Cancel();
        isHiding = true;
        // What nobody sees need not move.
        var way = animate && Object.IsActive ? AnimOut.OrNull() : null;
        if (way != null) SayFarewell();
        // It may be on its way out already, and would go on leaving when it comes back.
        else AnimOut.OrNull()?.Cancel();
        DoAnimation(way, OutFinished, false);
        Guard(WhileHiding);
    }

    protected override void OnCreated()
    {
        Guard(Build);
        Guard(AddListeners);
    }

    protected override void OnDestroyed()
    {
        ScreenDestroyed?.Invoke(this);
        InTransitionFinished = OutTransitionFinished = CloseRequest = ScreenDestroyed = null;
        RemoveListeners();
    }

    private void DoAnimation(ATransitionComponent? transition, Action finished, bool visible)
    {
        if (transition == null)
        {
            Object.SetActive(visible);
            finished();
            return;
        }
        if (visible) Object.SetActive(true);
        transition!.Animate(Root, finished);
    }

    private void InFinished()
    {
        IsVisible = true;
        InTransitionFinished?.Invoke(this);
    }

    private void OutFinished()
    {
        if (!isHiding) return;
        isHiding = false;
        IsVisible = false;
        farewell?.SetActive(false);
        Object.SetActive(false);
        OutTransitionFinished?.Invoke(this);
    }

    private void SayFarewell()
    {
        if (farewell == null)
        {
            farewell = new Widget(Root, "farewell") { Place = Place.Fill() };
            farewell.Clicked += static () => { };
        }
        farewell.SetActive(true);
        farewell.MoveToFront();
    }

    private static bool Guard(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"{step.Target?.GetType().Name}.{step.Method.Name}", error);
            return false;
        }
    }
}
