/*
 * Three controls: a bar that shows where a value stands in its range, a slider whose value the
 * pointer sets, and an on-off switch. In the bar each change goes through the Value setter, which
 * clamps it, hands the share to the fill and raises ValueChanged; RunTo and the slider's Take use
 * that setter too. The slider listens to ValueChanged and places its knob in Follow. The switch
 * runs from Click through IsOn to Changed.
 */
using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>Progress in a rounded groove. Its fill can run to a new value.</summary>
public class Bar : PaintedWidget
{
    private readonly BarFill fill;
    private readonly Label label;
    private float least, most = 1, value;

    /// <summary>
    /// The range is still 0 to 1 here: a start value of 5 becomes 1, and a later Most of 10 does
    /// not bring the 5 back. For another range, set Value after Least and Most.
    /// </summary>
    public Bar(SceneObject? parent, float value = 0, Role role = Role.Own, string text = "") : base(parent)
    {
        fill = new BarFill(this, role) { Place = Place.Fill(5) };
        label = new Label(this, text, Style.Tag, Colour.White) { Place = Place.Fill(10, 0, 10), Outline = 3 };
        OwnSize = new Vector2(400, 44);
        Value = value;
    }

    public Role Role { get => fill.Role; set => fill.Role = value; }
    public string Text { get => label.Text; set => label.Text = value; }
    public override string Caption => label.Caption;

    public float Least { get => least; set { least = value; Value = this.value; } }
    public float Most { get => most; set { most = value; Value = this.value; } }

    /// <summary>Kept between least and most.</summary>
    public float Value
    {
        get => value;
        set
        {
            // An empty or reversed range gives least and a share of 0, without a division by zero.
            // The share is set before the early return because the range can move under a value
            // that stays: at 5, a Most raised from 10 to 20 takes the share from 0.5 to 0.25 and
            // raises no event.
            var now = most > least ? Math.Clamp(value, least, most) : least;
            fill.Share = most > least ? (now - least) / (most - least) : 0;
            if (now == this.value) return;
            this.value = now;
            ValueChanged?.Invoke(now);
        }
    }

    /// <summary>Once for each change, also for those that the game makes.</summary>
    public event Action<float>? ValueChanged;

    public Tween RunTo(float to, float seconds = 1)
    {
        // The start is read at the first step of the tween, not at the call, and then kept. Each
        // step goes through Value, so it is clamped and raises ValueChanged on the way.
        float? from = null;
        return this.Tween(seconds, t => Value = (from ??= Value) + (to - from.Value) * t).With(Eases.SineOut);
    }

    protected override float Margin => 2;
    protected override object? Appearance => "groove";
    protected override void Resized() { base.Resized(); label.TextSize = MathF.Max(Theme.Current.Smallest, Actual.Y * 0.62f); }
    protected override void Paint(Pen pen, SKRect box) => pen.Plate(box, box.Height / 2, pen.Ink);

    /// <summary>The whole fill is drawn once; what is shown is its end, moved to where the value stands.</summary>
    private sealed class BarFill(SceneObject parent, Role role) : PaintedWidget(parent)
    {
        public Role Role { get => role; set => Show(ref role, value); }
        /// <summary>
        /// Left out of Appearance, since Paint draws the fill at full length whatever the share.
        /// </summary>
        public float Share;

        protected override float Margin => 0;
        protected override object? Appearance => role;
        protected override void Paint(Pen pen, SKRect box) => pen.BarFill(box, 1, role);

        /// <summary>
        /// The fill without its round end; null leaves it whole. The end never lies nearer than one
        /// height, so a tiny share still shows a full round. At 300 by 30 and a share of 0.5 the
        /// end is at 150 and this piece stops at 135.
        /// </summary>
        protected override SKRect? Part => Share <= 0 ? SKRect.Empty : Share >= 1 ? null
            : new SKRect(0, 0, MathF.Max(Actual.Y, Actual.X * Share) - Actual.Y / 2, Actual.Y);

        protected internal override void Draw(Brush brush)
        {
            if (Share <= 0) return;
            base.Draw(brush);
            if (Share >= 1) return;
            // The round end of the fill, taken from the far end of the picture.
            var end = MathF.Max(Actual.Y, Actual.X * Share);
            // In a fill of 300 by 30 at half, the picture's last 15, from 285 to 300, move by 150
            // - 300 = -150 and close the gap from 135 to 150.
            DrawPart(brush, new SKRect(Actual.X - Actual.Y / 2, 0, Actual.X, Actual.Y), end - Actual.X);
        }
    }
}

/// <summary>A bar whose value the player sets with a knob.</summary>
public sealed class Slider : Bar
{
    private readonly Icon knob;

    public Slider(SceneObject? parent, float value = 0, Role role = Role.Own) : base(parent, value, role)
    {
        OwnSize = new Vector2(400, 30);
        CatchesPointer = true;
        knob = new Icon(this, "ball", 62) { AnchorMin = new Vector2(0, 0.5f), AnchorMax = new Vector2(0, 0.5f) };
        // The base constructor has set Value before this handler exists, so the knob needs one
        // Follow by hand.
        ValueChanged += _ => Follow();
        Follow();
    }

    /// <summary>
    /// Holds back the pointer only: code can still set Value, and the knob follows.
    /// </summary>
    public bool IsEnabled { get; set; } = true;

    /// <summary>0: any value; else only whole multiples of it.</summary>
    public float Step { get; set; }

    protected internal override bool WantsPress => true;
    protected internal override bool WantsDrag => true;

    // The knob is larger than its groove.
    public override bool Covers(Vector2 point)
    {
        var local = FromCanvas(point);
        var box = Box;
        return local.X >= box.Min.X - 20 && local.X <= box.Max.X + 20 && MathF.Abs(local.Y - box.Middle.Y) <= 36;
    }

    protected internal override void PointerPressed(Pointer pointer) { Take(pointer); base.PointerPressed(pointer); }
    protected internal override void DragMoved(Pointer pointer) { Take(pointer); base.DragMoved(pointer); }
    /// <summary>
    /// The base constructor runs before the knob is made; a resize during that time finds null
    /// here.
    /// </summary>
    protected override void Resized() { base.Resized(); if (knob is not null) Follow(); }

    private void Take(Pointer pointer)
    {
        if (!IsEnabled) return;
        // The knob's middle runs from 22 to Width - 22, as in Follow. At a width of 400, x = 111
        // gives 89 / 356 = 0.25. The Max keeps a very narrow slider from dividing by zero or less.
        var share = (FromCanvas(pointer.Position).X - Box.Min.X - 22) / MathF.Max(1, Width - 44);
        var wanted = Least + Math.Clamp(share, 0, 1) * (Most - Least);
        // Steps count from Least: a Least of 1 and a Step of 2 give 1, 3, 5. A step that lands
        // past Most is cut back by the Value setter.
        Value = Step > 0 ? Least + MathF.Round((wanted - Least) / Step) * Step : wanted;
    }

    private void Follow() => knob.At = new Vector2(22 + (Actual.X - 44) * (Most > Least ? (Value - Least) / (Most - Least) : 0), 0);
}

/// <summary>On or off.</summary>
public sealed class Toggle : PaintedWidget
{
    private bool isOn, isEnabled = true;
    private readonly Knob knob;

    public Toggle(SceneObject? parent, bool isOn = false, Action<bool>? changed = null, string name = "") : base(parent, name)
    {
        OwnSize = new Vector2(120, 60);
        CatchesPointer = true;
        knob = new Knob(this) { AnchorMin = new Vector2(0, 0.5f), AnchorMax = new Vector2(0, 0.5f), Pivot = new Vector2(0, 0.5f), Size = new Vector2(54, 62) };
        // Set past the property, so that a start value does not raise Changed; it must stand
        // before Rest is read.
        this.isOn = isOn;
        knob.At = Rest;
        if (changed is not null) Changed += changed;
    }

    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            Show(ref isOn, value);
            knob.SlideTo(Rest, Theme.Current.Motion["choose"].Seconds);
            Changed?.Invoke(value);
        }
    }

    public bool IsEnabled { get => isEnabled; set => Show(ref isEnabled, value); }

    protected internal override bool WantsPress => true;
    protected override float Margin => 4;
    protected override object? Appearance => (isOn, isEnabled);

    public override void Click()
    {
        if (!isEnabled) return;
        IsOn = !IsOn;
        base.Click();
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, box.Height / 2, pen.Ink);
        var groove = Pen.Grow(box, -5);
        // Disabled outranks on and off in the colour; the place of the knob still tells the two
        // apart.
        using var paint = Pen.Face(groove, pen.Theme[!isEnabled ? Role.Disabled : isOn ? Role.Gain : Role.Slate]);
        pen.Canvas.DrawRoundRect(groove, groove.Height / 2, groove.Height / 2, paint);
    }

    private Vector2 Rest => new(isOn ? 61 : 5, 1);

    private sealed class Knob(SceneObject parent) : PaintedWidget(parent)
    {
        protected override float Margin => 4;
        protected override object? Appearance => "knob";
        protected override void Paint(Pen pen, SKRect box) => pen.Slab(box, 27, pen.Theme[Role.Paper], 7, null);
    }
}
