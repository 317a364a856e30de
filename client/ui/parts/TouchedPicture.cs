using Quorvale.Engine;

namespace Quorvale;

/// <summary>A picture that can be pressed without being a button: it comes a little towards the mouse, gives way to the finger, and clicks.</summary>
public abstract class TouchedPicture(SceneObject? parent, string name) : PaintedWidget(parent, name)
{
    private const float Seconds = 0.09f, Under = 0.975f;

    private Tween? way;
    private bool isOver, isHeld;

    /// <summary>What moves with it: a card whose face it is.</summary>
    protected virtual Widget Whole => this;

    /// <summary>So much larger it is under the mouse.</summary>
    protected virtual float Near => 1.03f;

    protected override void PointerPressed(Pointer pointer)
    {
        isHeld = true;
        Follow();
        base.PointerPressed(pointer);
    }

    protected override void PointerReleased(Pointer pointer, bool isClick)
    {
        isHeld = false;
        Follow();
        base.PointerReleased(pointer, isClick);
    }

    protected override void HoverChanged(bool over)
    {
        isOver = over;
        Follow();
        Regarded(over);
    }

    /// <summary>Somebody looks at it: the mouse lies on it, or the ring of the keys surrounds it.</summary>
    public virtual void Regarded(bool on) { }

    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        if (IsActive || !(isOver || isHeld)) return;
        isOver = isHeld = false;
        Regarded(false);
        way?.Cancel();
        Whole.Scale = 1;
    }

    private void Follow()
    {
        way?.Cancel();
        way = Whole.ScaleTo(isHeld ? Under : isOver ? Near : 1, Seconds).InRealTime();
    }
}
