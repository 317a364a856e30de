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

    /// <summary>Who plays with mouse and keys has no use for its picture. It is there all the same, and can be held; but nobody leans what he doesn't see.</summary>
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
        if (glow > 0) brush.Circle(Width / 2, Height / 2, radius * (IsHeld ? 1.16f : 1.16f + 1.5f * (0.7f - glow)), Theme.Current[Role.Sun].Light.WithAlpha((byte)(150 * glow)));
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

/// <summary>A round key of the match; lit while its choice holds.</summary>
public class RoundKey : Pressable
{
    private string sign, label;
    private bool isLit;

    public RoundKey(SceneObject? parent, string sign, string label = "", Action? clicked = null, float radius = 62) : base(parent, label.Length > 0 ? label : sign, Role.Plain)
    {
        (this.sign, this.label) = (sign, label);
        OwnSize = new Vector2(radius * 2, radius * 2 + 10);
        if (clicked is not null) Clicked += clicked;
    }

    public string Sign { get => sign; set => Show(ref sign, value); }
    public string Text { get => label; set => Show(ref label, value); }
    public bool IsLit { get => isLit; set { Show(ref isLit, value); Role = value ? Role.Primary : Role.Plain; } }

    public override string Caption => label;
    protected override ButtonStyle Slab => new(Width, Height, 10, Width, Style.Tag);
    protected override object? Appearance => (sign, label, isLit, Role, State);
    protected override Vector2 Measure(float width) => OwnSize;
    public override bool Covers(Vector2 point) => (FromCanvas(point) - Box.Middle).Length() <= Width / 2 + 8;

    protected override void Paint(Pen pen, SKRect box)
    {
        var look = pen.Theme.Buttons.Of(State);
        var tone = pen.Theme[look.Tone ?? Role];
        box.Offset(0, -look.Lift);
        var face = pen.Slab(box, box.Width / 2 + 3, tone, 10, look.Shadow, 10 * (1 - look.Edge));
        PaintFace(pen, face, tone);
        if (label.Length > 0) pen.Flag(face.MidX, face.Bottom - 6, label, isLit ? Role.Primary : Role.Plain);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var radius = face.Width / 2;
        if (!pen.Glyph(sign, face.MidX, face.MidY, radius * 0.84f, tone.On)) pen.Pin(sign, face.MidX, face.MidY - (label.Length == 0 ? 0 : 8), radius * 1.05f);
    }
}

/// <summary>An ability: it charges around its rim and can be pressed when it is full.</summary>
public sealed class AbilityKey : PaintedWidget
{
    private readonly CapTag cap;
    private string pin;
    private float charge;

    public AbilityKey(SceneObject? parent, string pin, Action? clicked = null, float radius = 58) : base(parent, pin)
    {
        this.pin = pin;
        OwnSize = new Vector2(radius * 2 + 28);
        CatchesPointer = true;
        cap = new CapTag(this, new KeyCap("F", "Y")) { Place = Place.BottomRight() };
        cap.SetActive(false);
        if (clicked is not null) Clicked += clicked;
    }

    public string Pin { get => pin; set => Show(ref pin, value); }

    /// <summary>From 0 to 1.</summary>
    public float Charge
    {
        get => charge;
        set
        {
            charge = Math.Clamp(value, 0, 1);
            cap.SetActive(HasCap && charge >= 1);
        }
    }

    /// <summary>It says which key calls it. A pupil has only his finger for it.</summary>
    public bool HasCap { get; set; } = true;

    /// <summary>The mouse has come to it.</summary>
    public event Action? PointedAt;

    protected override void HoverChanged(bool over)
    {
        if (over) PointedAt?.Invoke();
    }

    protected override float Margin => 4;
    protected override object? Appearance => pin;

    public override void Click()
    {
        if (charge >= 1) base.Click();
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        var radius = box.Width / 2 - 14;
        using (var paint = Pen.Fill(pen.Ink.WithAlpha(225))) pen.Canvas.DrawCircle(box.MidX, box.MidY, radius + 14, paint);
        using (var paint = Pen.Line(pen.Theme[Role.Ink].Light, 12)) pen.Canvas.DrawCircle(box.MidX, box.MidY, radius + 4, paint);
        pen.Pin(pin, box.MidX, box.MidY, radius * 1.3f);
    }

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        if (charge <= 0) return;
        var glow = charge >= 1 ? 0.5f + 0.5f * MathF.Sin((float)Time.RealNow * 6) : 0;
        brush.Arc(Width / 2, Height / 2, Width / 2 - 10, 12 + 4 * glow, -90, 360 * charge, Theme.Current[Role.Sun].Base);
    }
}

/// <summary>The time left for a decision: it runs out towards the clock.</summary>
public sealed class Countdown : Widget
{
    private readonly Bar bar;
    private readonly Label seconds;
    private float shown = -1;

    public Countdown(SceneObject? parent, float width = 220) : base(parent, "countdown")
    {
        OwnSize = new Vector2(width, 36);
        bar = new Bar(this, 1, Role.Primary) { Place = Place.Fill() };
        new Icon(this, "clock", 72) { Place = Place.Left(0).About(0.5f, 0.5f) };
        seconds = new Label(this, "", Style.Heading, Colour.White) { Place = Place.Right(-14).About(0, 0.5f), Outline = 5, Drop = 3 };
    }

    /// <summary>Off while somebody else counts the seconds.</summary>
    public bool HasNumber { set => seconds.SetActive(value); }

    /// <summary>The seconds left of all that there were.</summary>
    public void Set(float left, float all)
    {
        bar.Value = all <= 0 ? 0 : left / all;
        bar.Role = bar.Value < 0.35f ? Role.Danger : Role.Primary;
        var whole = MathF.Ceiling(MathF.Max(0, left));
        if (whole == shown) return;
        shown = whole;
        seconds.Text = whole.ToString("0");
    }
}

/// <summary>Charge points of the variation ball.</summary>
public sealed class VariationBallImpactPanel(SceneObject? parent, string pin, int points = 3) : PaintedWidget(parent, "charge")
{
    /// <summary>Seconds in which a point fills, and in which each goes out.</summary>
    private const float Filling = 0.3f, Emptying = 0.22f;

    private int full;

    /// <summary>How many points are charged. A new one pops up.</summary>
    public int Full
    {
        get => full;
        set
        {
            if (value > full) this.Punch(1.15f, Filling);
            Show(ref full, value);
        }
    }

    /// <summary>As it stands for this bowler and his next ball.</summary>
    public void Begin(string pinNow, int pointsNow, int fullNow)
    {
        this.CancelTweens();
        Scale = 1;
        Show(ref pin, pinNow);
        Show(ref points, pointsNow);
        Show(ref full, fullNow);
    }

    /// <summary>The ball takes the charge with it: point by point from the top, down to the one that is always there.</summary>
    public void Empty()
    {
        this.CancelTweens();
        this.Punch(1.15f, Filling);
        for (var i = 1; i < points; i++)
        {
            var left = points - i;
            this.After(i * Emptying, () => { if (full > left) Show(ref full, left); });
        }
    }

    /// <summary>Point by point, up to what was charged before.</summary>
    public void FillUp(int to)
    {
        for (var i = full + 1; i <= to; i++)
        {
            var now = i;
            this.After(0.6f + (i - full) * Filling, () => Full = Math.Max(full, now));
        }
    }

    /// <summary>A no-ball earns nothing: the plate shakes its head.</summary>
    public void Refuse()
    {
        var rest = At;
        this.Tween(0.4f, share => At = rest + new Vector2(14 * MathF.Sin(share * 6 * MathF.PI) * (1 - share), 0)).Then(() => At = rest);
    }
    protected override float Margin => 12;
    protected override object? Appearance => (pin, points, full);
    protected override Vector2 Measure(float width) => new(84 + points * 44, 64);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Float);
        pen.Pin(pin, box.Left + 38, box.MidY, 64);
        for (var i = 0; i < points; i++)
            pen.Plate(Pen.Box(box.Left + 78 + i * 44, box.MidY - 14, 36, 28), 9, i < full ? pen.Theme[Role.Violet].Light : SKColors.White.WithAlpha(50));
    }

    /// <summary>Fully charged it glows.</summary>
    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        if (full < points) return;
        var glow = Theme.Current[Role.Violet].Light.WithAlpha((byte)(160 + 95 * MathF.Sin((float)Time.RealNow * 6)));
        brush.Line([new(10, -3), new(Width - 10, -3), new(Width + 3, 10), new(Width + 3, Height - 10), new(Width - 10, Height + 3), new(10, Height + 3), new(-3, Height - 10), new(-3, 10), new(10, -3)], 7, glow, round: true);
    }
}
