/*
 * Shows a switch as a coloured groove with a knob that slides between two places. Click flips
 * IsOn, whose setter stores the value, sends the knob to Rest and only then raises Changed, so
 * code that sets the value takes the same path as the player. The constructor goes round that
 * path: a start value neither slides nor raises anything.
 */
using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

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
            // Rest reads isOn, so the slide comes after Show has taken the new value. Tweens still
            // running from a quick earlier click go first, or two would pull at the knob.
            knob.CancelTweens();
            knob.SlideTo(Rest, Theme.Current.Motion["choose"].Seconds).InRealTime();
            Changed?.Invoke(value);
        }
    }

    public bool IsEnabled { get => isEnabled; set => Show(ref isEnabled, value); }

    protected internal override bool WantsPress => true;
    protected override float Margin => 4;
    protected override object? Appearance => (isOn, isEnabled);

    public override bool AnswersClick => true;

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
        using var paint = Pen.Face(groove, pen.Theme[!isEnabled ? Role.Disabled : isOn ? Role.Gain : Role.Slate]);
        pen.Canvas.DrawRoundRect(groove, groove.Height / 2, groove.Height / 2, paint);
    }

    /// <summary>
    /// The knob is 54 wide in a switch of 120: at 61 it ends at 115, so 5 stay free at either end.
    /// </summary>
    private Vector2 Rest => new(isOn ? 61 : 5, 1);

    private sealed class Knob(SceneObject parent) : PaintedWidget(parent)
    {
        protected override float Margin => 4;
        protected override object? Appearance => "knob";
        protected override void Paint(Pen pen, SKRect box) => pen.Slab(box, 27, pen.Theme[Role.Paper], 7, null);
    }
}
