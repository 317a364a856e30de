using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// A thing on the canvas. It is a scene object like any other: name, parent, components, routines, tweens and destruction come from there.
/// Positions are canvas units from the lower left corner of the screen, y up; so are pointers.
/// </summary>
public partial class Widget : SceneObject
{
    private float opacity = 1;
    private Vector3? restingScale;

    public Widget(SceneObject? parent, string name = "") : base(name, parent)
    {
        if (name.Length == 0) Name = GetType().Name;
        if (parent is Widget above) above.LayoutChanged();
    }

    /// <summary>What a player reads on it, if anything; tests find it by this or by its name.</summary>
    public virtual string Caption => "";

    /// <summary>Opacity of the widget with all that hangs below it. It says nothing about touches.</summary>
    public float Opacity { get => opacity; set => opacity = Math.Clamp(value, 0, 1); }

    /// <summary>A second opacity, for whoever keeps the view behind it free. The widget itself fades in and out as it likes.</summary>
    public float Glass { get; set; } = 1;

    /// <summary>Whether a pointer stops here and reaches nothing behind.</summary>
    public bool CatchesPointer { get; set; }

    /// <summary>False: pointers pass through the widget and all below it.</summary>
    public bool TakesInput { get; set; } = true;

    /// <summary>Hides what hangs below it outside its box, and takes no touches there.</summary>
    public bool Clips { get; set; }

    /// <summary>How far beyond its box a clipping widget still shows its children, to the sides and above and below.</summary>
    public Vector2 ClipRoom { get; set; }

    /// <summary>
    /// Lifts the widget with all below it out of its place in the drawing order; the number stands among those of the canvases.
    /// Null: it is drawn after its elder siblings.
    /// </summary>
    public int? DrawOrder
    {
        get;
        set
        {
            field = value;
            Game.Service<Canvases>().Lift(this, value is not null);
        }
    }

    public Canvas? Canvas => GetAbove<Canvas>();

    /// <summary>The size about its pivot, as a single number.</summary>
    public float Scale { get => LocalScale.X; set => LocalScale = new Vector3(value, value, 1); }

    /// <summary>Degrees about the pivot, against the clock.</summary>
    public float Turn { get => LocalEuler.Z; set => LocalEuler = new Vector3(0, 0, value); }

    /// <summary>The middle of the widget in canvas units.</summary>
    public Vector2 Middle => ToCanvas(Box.Middle);

    public Vector2 ToCanvas(Vector2 local)
    {
        var world = ToWorld(new Vector3(local, 0));
        return new Vector2(world.X, world.Y);
    }

    public Vector2 FromCanvas(Vector2 point)
    {
        var local = ToLocal(new Vector3(point, 0));
        return new Vector2(local.X, local.Y);
    }

    /// <summary>Whether a point of the canvas lies on the widget. Round widgets know better.</summary>
    public virtual bool Covers(Vector2 point) => Box.Contains(FromCanvas(point));

    public Tween FadeTo(float to, float seconds)
    {
        float? from = null;
        return this.Tween(seconds, t => Opacity = (from ??= Opacity) + (to - from.Value) * t);
    }

    /// <summary>Moves the widget within its place.</summary>
    public Tween SlideTo(Vector2 to, float seconds)
    {
        Vector2? from = null;
        return this.Tween(seconds, t => At = Vector2.Lerp(from ??= At, to, t));
    }

    /// <summary>Grows and returns to its size, also when it is still swollen from the last time.</summary>
    public Tween Punch(float to = 1.2f, float seconds = 0.2f)
    {
        var rest = restingScale ??= LocalScale;
        return this.Tween(seconds, t => LocalScale = rest * (1 + (to - 1) * MathF.Sin(t * MathF.PI))).Then(() =>
        {
            LocalScale = rest;
            restingScale = null;
        });
    }

    /// <summary>Draws what changes in every frame. Pictures that stay are for <see cref="PaintedWidget"/>.</summary>
    protected internal virtual void Draw(Brush brush) { }

    /// <summary>Whether <see cref="DrawOver"/> has anything to draw above the children.</summary>
    protected internal virtual bool DrawsOver => false;

    protected internal virtual void DrawOver(Brush brush) { }

    /// <summary>How far the children stand off their place, as the face of a pressed button does.</summary>
    protected internal virtual float ChildrenDrop => 0;

    protected override void ActiveChanged() => LayoutChanged();
    protected override void ChildrenChanged() => (Parent as Widget)?.LayoutChanged();
}
