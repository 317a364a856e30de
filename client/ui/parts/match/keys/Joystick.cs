using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A joystick: the knob follows the finger and springs back. Its value runs from -1 to 1, right and up.</summary>
public sealed class Joystick : PaintedWidget
{
    private readonly JoystickKnob knob;
    private readonly float radius;
    private readonly bool glows;
    private Vector2 value;
    private float heading;
    private Vector2? home;
    private float glow;

    public Joystick(SceneObject? parent, string pin = "", float radius = 150, Role tone = Role.Paper) : base(parent, "joystick")
    {
        this.radius = radius;
        glows = tone == Role.Sun;
        OwnSize = new Vector2(radius * 2);
        CatchesPointer = true;
        knob = new JoystickKnob(this, pin, tone) { Size = new Vector2(radius * 0.92f, radius * 0.92f + 8) };
    }

    public Vector2 Value
    {
        get => value;
        set
        {
            this.value = value.Length() > 1 ? Vector2.Normalize(value) : value;
            knob.At = this.value * (radius - radius * 0.46f * 0.7f);
            knob.Lean = this.value == Vector2.Zero ? heading : MathF.Atan2(this.value.X, this.value.Y);
        }
    }

    /// <summary>Degrees clockwise from up: there its arrow points while nobody leans it.</summary>
    public float Heading
    {
        set
        {
            heading = float.DegreesToRadians(value);
            if (this.value == Vector2.Zero) knob.Lean = heading;
        }
    }

    /// <summary>What the finger moves.</summary>
    public Widget Knob => knob;

    public bool IsHeld { get; private set; }
    public bool SpringsBack { get; set; } = true;

    /// <summary>
    /// Who plays with mouse and keys has no use for its picture. It is there all the same, and can be held; but nobody leans what he doesn't see.
    /// </summary>
    public bool IsUnseen { get => Opacity < 0.1f; set => Opacity = value ? 0.01f : 1; }

    /// <summary>A press so far from its middle still takes it: it comes under the finger, and goes home when it is let go.</summary>
    public float Reach { get; set; }

    /// <summary>Its middle while nobody holds it.</summary>
    public Vector2 Rest => Middle - (home is { } place ? At - place : default);

    /// <summary>What it moves goes on beyond its rim, so the knob only comes near the rim and never stops there.</summary>
    public bool IsEndless { get; init; }

    /// <summary>In each frame in which the finger moved.</summary>
    public event Action<Vector2>? Moved;

    /// <summary>With the last value, before the knob springs back.</summary>
    public event Action<Vector2>? LetGo;

    protected override float Margin => 6;
    protected override bool WantsPress => true;
    protected override bool WantsDrag => true;
    protected override object? Appearance => (radius, IsHeld);
    public override bool Covers(Vector2 point) => (FromCanvas(point) - Box.Middle).Length() <= MathF.Max(radius * 1.1f, IsHeld ? 0 : Reach);

    protected override void PointerPressed(Pointer pointer)
    {
        if (Reach > 0)
        {
            this.CancelTweens();
            home ??= At;
            At += FromCanvas(pointer.Position) - Box.Middle;
        }
        Hold(true);
        Follow(pointer);
        base.PointerPressed(pointer);
    }

    /// <summary>Whoever drags it may only now come to see it, and has leant it by that.</summary>
    protected override void DragMoved(Pointer pointer) { base.DragMoved(pointer); Follow(pointer); }

    protected override void PointerReleased(Pointer pointer, bool clicked)
    {
        Hold(false);
        if (home is { } place) this.SlideTo(place, 0.05f).InRealTime();
        if (glows) this.Tween(0.7f, 0, 0.3f, now => glow = now).InRealTime();
        var last = value;
        if (SpringsBack) Value = Vector2.Zero;
        LetGo?.Invoke(last);
        base.PointerReleased(pointer, clicked);
    }

    /// <summary>Taken from the hand it hears of no release: it is back in its place when it comes again.</summary>
    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        if (IsActive) return;
        this.CancelTweens();
        if (home is { } place) At = place;
        (home, glow) = (null, 0);
        if (IsHeld && SpringsBack) Value = Vector2.Zero;
        if (IsHeld) Hold(false);
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        var (x, y, canvas) = (box.MidX, box.MidY, pen.Canvas);
        using (var paint = Pen.Fill(pen.Ink.WithAlpha(110))) canvas.DrawCircle(x, y, radius, paint);
        using (var paint = Pen.Line(SKColors.White.WithAlpha(IsHeld ? (byte)255 : (byte)170), pen.Theme.Stroke.Line)) canvas.DrawCircle(x, y, radius, paint);
        using var arrow = Pen.Line(SKColors.White.WithAlpha(170), 7);
        using var sign = Pen.Shape(b => { b.MoveTo(x - 15, y - radius + 34); b.LineTo(x, y - radius + 20); b.LineTo(x + 15, y - radius + 34); });
        for (var i = 0; i < 4; i++)
        {
            canvas.DrawPath(sign, arrow);
            canvas.RotateDegrees(90, x, y);
        }
    }

    /// <summary>A light under the stick while it is held, which spreads and dies when it is let go.</summary>
    protected override void Draw(Brush brush)
    {
        if (glow > 0)
            brush.Circle(Width / 2, Height / 2, radius * (IsHeld ? 1.16f : 1.16f + 1.5f * (0.7f - glow)),
                Theme.Current[Role.Sun].Light.WithAlpha((byte)(150 * glow)));
        base.Draw(brush);
    }

    private void Hold(bool held)
    {
        if (held && glows) glow = 0.7f;
        IsHeld = knob.IsHeld = held;
        Repaint();
    }

    private void Follow(Pointer pointer)
    {
        if (IsUnseen) return;
        var way = (FromCanvas(pointer.Position) - Box.Middle) / (radius * 0.7f);
        Value = IsEndless && way.Length() is > 0 and var length ? way * ((1 - MathF.Exp(-length)) / length) : way;
        Moved?.Invoke(value);
    }
}

/// <summary>The knob of a joystick; without a pin an arrow on it shows where it leans.</summary>
internal sealed class JoystickKnob(SceneObject parent, string pin, Role tone) : PaintedWidget(parent, "knob")
{
    private bool isHeld;

    public bool IsHeld { get => isHeld; set => Show(ref isHeld, value); }
    public float Lean { get; set; }
    protected override object? Appearance => (pin, isHeld);

    protected override void Paint(Pen pen, SKRect box)
    {
        var k = box.Width / 2;
        var face = pen.Slab(box, k + 2, pen.Theme[isHeld ? Role.Sun : tone], 10);
        if (pin.Length > 0) pen.Pin(pin, face.MidX, face.MidY, k * 1.15f);
    }

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        if (pin.Length > 0) return;
        var (k, middle) = (Width / 2, new Vector2(Width / 2, Height / 2 - 5));
        var (sin, cos) = MathF.SinCos(Lean);
        Vector2 At(float x, float y) => middle + new Vector2(x * cos - y * sin, x * sin + y * cos) * k;
        var ink = Theme.Current[Role.Ink].Base;
        brush.Shape([At(0, -0.58f), At(0.52f, 0.06f), At(-0.52f, 0.06f)], ink);
        brush.Shape([At(-0.2f, 0), At(0.2f, 0), At(0.2f, 0.5f), At(-0.2f, 0.5f)], ink);
    }
}
