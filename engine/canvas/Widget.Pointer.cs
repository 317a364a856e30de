using System.Numerics;

namespace Quorvale.Engine;

// What a widget hears of pointers and keys. Listeners that fail are logged; the game goes on.
public partial class Widget
{
    private Action<Pointer>? pressed, released, dragStarted, dragged, dragStopped;
    private Action? clicked;

    // Whoever is listened to catches pointers, unless it is told not to afterwards.

    /// <summary>A finger or the mouse went down on the widget.</summary>
    public event Action<Pointer>? Pressed { add { pressed += value; CatchesPointer = true; } remove => pressed -= value; }

    /// <summary>It went up again, wherever that is, or the press was given up for a drag.</summary>
    public event Action<Pointer>? Released { add { released += value; CatchesPointer = true; } remove => released -= value; }

    /// <summary>Down and up on the widget.</summary>
    public event Action? Clicked { add { clicked += value; CatchesPointer = true; } remove => clicked -= value; }

    public event Action<Pointer>? DragStarted { add { dragStarted += value; CatchesPointer = true; } remove => dragStarted -= value; }
    public event Action<Pointer>? DragStopped { add { dragStopped += value; CatchesPointer = true; } remove => dragStopped -= value; }

    /// <summary>Once a frame at most, while the pointer moves.</summary>
    public event Action<Pointer>? Dragged { add { dragged += value; CatchesPointer = true; } remove => dragged -= value; }

    /// <summary>What one finger holds is not taken out of its hand by another: only who says so hears of a second one meanwhile.</summary>
    public bool HearsEveryFinger { get; set; }

    /// <summary>A click does something, where a press alone might only begin a pull.</summary>
    public virtual bool AnswersClick => clicked is not null;

    /// <summary>Something happens when it is clicked.</summary>
    public bool IsClickable => CatchesPointer && WantsPress;

    protected internal virtual bool WantsPress => pressed is not null || released is not null || clicked is not null;
    protected internal virtual bool WantsDrag => dragged is not null || dragStarted is not null || dragStopped is not null;
    protected internal virtual bool WantsWheel => false;
    protected internal virtual bool RefusesDrag(Vector2 way) => false;

    protected internal virtual void PointerPressed(Pointer pointer) => Tell(pressed, pointer);

    protected internal virtual void PointerReleased(Pointer pointer, bool isClick)
    {
        Tell(released, pointer);
        if (!isClick) return;
        Game.Service<Canvases>().Pointers.Announce(this);
        Click();
    }

    protected internal virtual void DragBegan(Pointer pointer) => Tell(dragStarted, pointer);
    protected internal virtual void DragMoved(Pointer pointer) => Tell(dragged, pointer);
    protected internal virtual void DragEnded(Pointer pointer) => Tell(dragStopped, pointer);
    protected internal virtual void HoverChanged(bool over) { }
    protected internal virtual void WheelTurned(float steps) { }
    protected internal virtual void FocusChanged(bool has) { }
    protected internal virtual void KeysTyped(Host host) { }

    /// <summary>Does what a click does.</summary>
    public virtual void Click()
    {
        if (clicked is null) return;
        foreach (var listener in clicked.GetInvocationList())
            try { ((Action)listener)(); }
            catch (Exception error) { Log.Error($"A click on {this}", error); }
    }

    private void Tell(Action<Pointer>? listeners, Pointer pointer)
    {
        if (listeners is null) return;
        try { listeners(pointer); }
        catch (Exception error) { Log.Error($"A pointer on {this}", error); }
    }
}
