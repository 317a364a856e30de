using System.Numerics;

namespace Quorvale.Engine;

/// <summary>A finger or the mouse on the canvas, from press to release. Places are canvas units.</summary>
public sealed class Pointer
{
    public int Id { get; internal init; }
    public Vector2 Start { get; internal init; }
    public Vector2 Position { get; internal set; }

    /// <summary>How far it went since the last frame; several moves within a frame come as one.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Speed over the last few frames, in units a second.</summary>
    public Vector2 Speed { get; internal set; }

    public bool IsDragging { get; internal set; }

    internal Widget? Pressed, Dragged;
    internal bool MayClick;
}

/// <summary>Brings touches to the widgets under them. A press goes to the nearest widget that listens; a drag may go on to one further up.</summary>
public sealed class Pointers
{
    /// <summary>A finger that moves less still clicks.</summary>
    private const float DragBegins = 12;

    /// <summary>Two clicks within this time and this distance are a double click.</summary>
    private const float DoubleClickSeconds = 0.4f, DoubleClickReach = 60;

    private readonly Canvases canvases;
    private readonly Host host = Game.Current.Host;
    private readonly Dictionary<int, Pointer> pointers = [];
    private readonly List<(int Id, double Until)> locks = [];
    private readonly List<Touch> heard = [];
    private Vector2 lastHover = new(-1);
    private int lastLock;
    private (Widget? Widget, Vector2 Place, double Time, SceneObject[] Around) lastClick;

    internal Pointers(Canvases canvases) => this.canvases = canvases;

    /// <summary>The widget under the mouse.</summary>
    public Widget? Hovered { get; private set; }

    /// <summary>Who hears the keyboard.</summary>
    public Widget? Focus { get; private set; }

    /// <summary>What was pressed in this frame has done its work already, in a field that was left by it.</summary>
    public bool KeysAreDone { get; internal set; }

    public IReadOnlyCollection<Pointer> Held => pointers.Values;
    public bool IsLocked { get { locks.RemoveAll(static each => each.Until <= Time.RealNow); return locks.Count > 0; } }

    /// <summary>When the player last touched anything, in real seconds of the game.</summary>
    public double LastTouch { get; private set; }

    /// <summary>Hears of every click before the widget itself does.</summary>
    public event Action<Widget>? Clicking;

    /// <summary>Hears every press, wherever it lands.</summary>
    public event Action<Vector2>? PressedAnywhere;

    /// <summary>There was nothing that wants to be pressed.</summary>
    public event Action? PressedNothing;

    /// <summary>Lets no new touch through until the lock is released, or its time is over. Locks are counted.</summary>
    public IDisposable Lock(float atMostSeconds = 10)
    {
        locks.Add((++lastLock, Time.RealNow + atMostSeconds));
        return new Unlock(locks, lastLock);
    }

    internal void Announce(Widget clicked) => Clicking?.Invoke(clicked);

    public void SetFocus(Widget? widget)
    {
        if (ReferenceEquals(Focus, widget)) return;
        var before = Focus;
        Focus = widget;
        before.OrNull()?.FocusChanged(false);
        widget?.FocusChanged(true);
    }

    internal void Work()
    {
        // What a press opens may change the host's own list.
        heard.Clear();
        heard.AddRange(host.Touches);
        LoseWhoIsGone();
        foreach (var touch in heard)
        {
            var at = canvases.FromWindow(touch.Position);
            if (touch.Phase == TouchPhase.Began) { Press(touch.Id, at); continue; }
            if (!pointers.TryGetValue(touch.Id, out var pointer)) continue;
            Move(pointer, at);
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled) Release(pointer, touch.Phase == TouchPhase.Ended);
        }
        Hover();
        if (host.Wheel != 0) Listener(canvases.WidgetAt(canvases.FromWindow(host.Hover)), static widget => widget.WantsWheel)?.WheelTurned(host.Wheel);
        KeysAreDone = false;
        if (Focus == null) Focus = null;
        else if (!Focus!.IsActive) SetFocus(null);
        else if (host.KeysPressed.Count > 0 || host.Typed.Count > 0) Focus.KeysTyped(host);
    }

    private void Press(int id, Vector2 at)
    {
        if (pointers.Remove(id, out var old)) Release(old, false);
        LastTouch = Time.RealNow;
        PressedAnywhere?.Invoke(at);
        // Also a press that meets nothing is held: something may come under it.
        var pointer = pointers[id] = new Pointer { Id = id, Start = at, Position = at, MayClick = true };
        if (IsLocked || IsSecondHalfOfDoubleClick(at)) return;
        var hit = canvases.WidgetAt(at);
        if (Focus != null && !ReferenceEquals(Focus, hit)) SetFocus(null);
        pointer.Pressed = Listener(hit, static widget => widget.WantsPress);
        pointer.Dragged = Listener(hit, static widget => widget.WantsDrag);
        if (IsInOtherHand(pointer)) pointer.Pressed = pointer.Dragged = null;
        else if (pointer.Pressed is null) PressedNothing?.Invoke();
        else pointer.Pressed.PointerPressed(pointer);
    }

    /// <summary>A finger that has gone without a word holds nothing any more.</summary>
    private void LoseWhoIsGone()
    {
        foreach (var pointer in pointers.Values)
        {
            if (IsThere(pointer.Id)) continue;
            Release(pointer, false);
            return;
        }
    }

    private bool IsThere(int id)
    {
        foreach (var touch in heard)
            if (touch.Id == id) return true;
        return false;
    }

    private bool IsInOtherHand(Pointer pointer)
    {
        if (pointer.Pressed is null or { HearsEveryFinger: true }) return false;
        foreach (var other in pointers.Values)
            if (other != pointer && ReferenceEquals(other.Pressed, pointer.Pressed)) return true;
        return false;
    }

    /// <summary>
    /// Gives a widget that has just come the pointer that is already held where it stands, or has been pulled
    /// away from there, as if it were pressed now.
    /// </summary>
    public void HandTo(Widget widget)
    {
        if (IsLocked) return;
        var pointer = pointers.Values.FirstOrDefault(held => IsOver(held.Position)) ?? pointers.Values.FirstOrDefault(held => IsOver(held.Start));
        if (pointer is null) return;
        var before = pointer.Pressed.OrNull();
        (pointer.Pressed, pointer.Dragged, pointer.IsDragging, pointer.MayClick) = (widget, widget, false, false);
        if (before is { IsActive: true } && !ReferenceEquals(before, widget)) before.PointerReleased(pointer, false);
        widget.PointerPressed(pointer);

        bool IsOver(Vector2 place) => canvases.WidgetAt(place) is { } over && ReferenceEquals(Listener(over, static each => each.WantsPress), widget);
    }

    private void Move(Pointer pointer, Vector2 at)
    {
        pointer.Delta = at - pointer.Position;
        pointer.Position = at;
        pointer.Speed = Vector2.Lerp(pointer.Speed, pointer.Delta * 60, 0.4f);
        if (pointer.Pressed is { IsDestroyed: true } or { IsActive: false }) (pointer.Pressed, pointer.MayClick) = (null, false);
        if (pointer.Dragged is { IsDestroyed: true } or { IsActive: false })
        {
            var gone = pointer.Dragged.OrNull();
            pointer.Dragged = null;
            // Or it would wait for this finger when it comes back.
            if (pointer.IsDragging) gone?.DragEnded(pointer);
        }
        if (pointer.Dragged is null) return;
        if (!pointer.IsDragging)
        {
            var way = at - pointer.Start;
            var own = ReferenceEquals(pointer.Dragged, pointer.Pressed);
            if (way.LengthSquared() < (own ? 0.01f : DragBegins * DragBegins)) return;
            // A list that cannot go this way leaves the drag to the one around it.
            while (!own && pointer.Dragged!.RefusesDrag(way) && Listener(pointer.Dragged.Parent as Widget, static widget => widget.WantsDrag) is { } further)
                pointer.Dragged = further;
            pointer.IsDragging = true;
            if (!own && pointer.Pressed is { } pressed)
            {
                (pointer.Pressed, pointer.MayClick) = (null, false);
                pressed.PointerReleased(pointer, false);
            }
            pointer.Dragged.DragBegan(pointer);
        }
        if (pointer.Delta != Vector2.Zero) pointer.Dragged.OrNull()?.DragMoved(pointer);
    }

    private void Release(Pointer pointer, bool lifted)
    {
        pointers.Remove(pointer.Id);
        var dragged = pointer.Dragged.OrNull();
        if (pointer.IsDragging) dragged?.DragEnded(pointer);
        if (pointer.Pressed is not { IsDestroyed: false, IsActive: true } pressed) return;
        var clicks = lifted && pointer.MayClick && canvases.WidgetAt(pointer.Position) is { } over
            && Listener(over, static widget => widget.WantsPress) == pressed;
        if (ReferenceEquals(dragged, pressed) && pointer.IsDragging && (pointer.Position - pointer.Start).Length() > DragBegins * 2) clicks = false;
        if (clicks) lastClick = (pressed, pointer.Position, Time.RealNow, [.. Above(pressed)]);
        pressed.PointerReleased(pointer, clicks);
    }

    /// <summary>A button that closes its screen takes a double click with it: the second half isn't meant for what lies beneath.</summary>
    private bool IsSecondHalfOfDoubleClick(Vector2 at) => lastClick.Widget is { } first && (first.IsDestroyed || !first.IsActive)
        && Time.RealNow - lastClick.Time < DoubleClickSeconds && Vector2.Distance(at, lastClick.Place) < DoubleClickReach && !IsMadeAnew(first, at);

    /// <summary>A list that answers a click by building its rows again has the same button in the same place: that one is meant.</summary>
    private bool IsMadeAnew(Widget first, Vector2 at) => first.IsDestroyed
        && Listener(canvases.WidgetAt(at), static widget => widget.WantsPress) is { } now && now.Name == first.Name
        && Above(now).Any(each => Array.IndexOf(lastClick.Around, each) >= 0);

    /// <summary>The widgets in which it lies, without the canvas, which all screens share.</summary>
    private static IEnumerable<SceneObject> Above(Widget widget)
    {
        for (var at = widget.Parent as Widget; at?.Parent is Widget; at = (Widget)at.Parent) yield return at;
    }

    private void Hover()
    {
        if (host.Hover == lastHover && Time.Frame % 6 != 0) return;
        lastHover = host.Hover;
        var now = IsLocked ? null : Listener(canvases.WidgetAt(canvases.FromWindow(host.Hover)), static widget => widget.WantsPress);
        if (ReferenceEquals(now, Hovered)) return;
        var before = Hovered.OrNull();
        Hovered = now;
        before?.HoverChanged(false);
        now?.HoverChanged(true);
    }

    private static Widget? Listener(Widget? from, Func<Widget, bool> wants)
    {
        for (var at = from; at is not null; at = at.Parent as Widget)
            if (wants(at)) return at;
        return null;
    }

    private sealed class Unlock(List<(int Id, double Until)> locks, int id) : IDisposable
    {
        public void Dispose() => locks.RemoveAll(each => each.Id == id);
    }
}
