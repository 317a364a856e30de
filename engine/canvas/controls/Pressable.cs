using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A thick thing that can be pressed: it rises under the mouse, sinks into its edge under the finger, and fades when it is disabled.</summary>
public abstract class Pressable : PaintedWidget
{
    private Role role;
    private bool isEnabled = true, held, over, wasMeant;
    private ButtonState state;

    protected Pressable(SceneObject? parent, string name, Role role) : base(parent, name)
    {
        this.role = role;
        CatchesPointer = true;
    }

    public Role Role { get => role; set => Show(ref role, value); }

    /// <summary>A disabled one still catches pointers, but does nothing.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            isEnabled = value;
            Refresh();
        }
    }

    public ButtonState State => state;

    /// <summary>Its measures in the theme.</summary>
    protected virtual ButtonStyle Slab => Theme.Current.Buttons.Action;

    protected internal override bool WantsPress => true;

    /// <summary>What lies on the face goes down with it.</summary>
    protected internal override float ChildrenDrop => Theme.Current.Buttons.Of(state) is var look ? Slab.Depth * (1 - look.Edge) - look.Lift : 0;

    public override void Click()
    {
        if (isEnabled) base.Click();
    }

    protected internal override void PointerPressed(Pointer pointer)
    {
        (held, wasMeant) = (true, isEnabled);
        Refresh();
        if (isEnabled) base.PointerPressed(pointer);
    }

    protected internal override void PointerReleased(Pointer pointer, bool clicked)
    {
        held = false;
        Refresh();
        // Who has pressed a grey one did not mean what it does a moment later.
        base.PointerReleased(pointer, clicked && isEnabled && wasMeant);
    }

    protected internal override void HoverChanged(bool isOver)
    {
        over = isOver;
        Refresh();
    }

    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        if (IsActive) return;
        held = over = false;
        Refresh();
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        var face = pen.Press(box, role, state, Slab);
        if (state == ButtonState.Disabled) pen.Canvas.SaveLayer(Pen.Faded());
        PaintFace(pen, face, pen.Theme[state == ButtonState.Disabled ? Role.Disabled : role]);
        if (state == ButtonState.Disabled) pen.Canvas.Restore();
        PaintMarks(pen, box);
    }

    /// <summary>Draws what stands on the face; it moves with it.</summary>
    protected abstract void PaintFace(Pen pen, SKRect face, Tone tone);

    /// <summary>Draws what hangs over the edge.</summary>
    protected virtual void PaintMarks(Pen pen, SKRect box) { }

    private void Refresh()
    {
        var now = !isEnabled ? ButtonState.Disabled : held ? ButtonState.Pressed : over ? ButtonState.Hover : ButtonState.Normal;
        if (now == state) return;
        state = now;
        Repaint();
    }
}
