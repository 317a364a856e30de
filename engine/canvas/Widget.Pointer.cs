using System.Numerics;

namespace Quorvale.Engine;

// What a widget hears of pointers and keys. Listeners that fail are logged; the game goes on.
public partial class Widget
{
    /// <summary>A finger or the mouse went down on the widget.</summary>
    public event Action<Pointer>? Pressed;

    /// <summary>It went up again, wherever that is, or the press was given up for a drag.</summary>
    public event Action<Pointer>? Released;

    /// <summary>Down and up on the widget.</summary>
    public event Action? Clicked;

    public event Action<Pointer>? DragStarted, DragStopped;

    /// <summary>Once a frame at most, while the pointer moves.</summary>
    public event Action<Pointer>? Dragged;

    protected internal virtual bool WantsPress => Pressed is not null || Released is not null || Clicked is not null;
    protected internal virtual bool WantsDrag => Dragged is not null || DragStarted is not null || DragStopped is not null;
    protected internal virtual bool WantsWheel => false;
    protected internal virtual bool RefusesDrag(Vector2 way) => false;

    protected internal virtual void PointerPressed(Pointer pointer) => Tell(Pressed, pointer);

    protected internal virtual void PointerReleased(Pointer pointer, bool clicked)
    {
        Tell(Released, pointer);
        if (clicked) Click();
    }

    protected internal virtual void DragBegan(Pointer pointer) => Tell(DragStarted, pointer);
    protected internal virtual void DragMoved(Pointer pointer) => Tell(Dragged, pointer);
    protected internal virtual void DragEnded(Pointer pointer) => Tell(DragStopped, pointer);
    protected internal virtual void HoverChanged(bool over) { }
    protected internal virtual void WheelTurned(float steps) { }
    protected internal virtual void FocusChanged(bool has) { }
    protected internal virtual void KeysTyped(Host host) { }

    /// <summary>Does what a click does.</summary>
    public virtual void Click()
    {
        if (Clicked is null) return;
        foreach (var listener in Clicked.GetInvocationList())
            try { ((Action)listener)(); }
            catch (Exception error) { Log.Error($"A click on {this}", error); }
    }

    /// <summary>Forgets all who listened for clicks.</summary>
    public void ClearClicks() => Clicked = null;

    private void Tell(Action<Pointer>? listeners, Pointer pointer)
    {
        if (listeners is null) return;
        try { listeners(pointer); }
        catch (Exception error) { Log.Error($"A pointer on {this}", error); }
    }
}
