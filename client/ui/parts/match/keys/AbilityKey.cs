/*
 * A round key that lets clicks through only at full charge. Its owner sets Charge; that value
 * decides whether the cap shows, whether Click goes on to the base class, and how much of the rim
 * Draw fills. Paint makes the still picture of disc, empty rim and pin, and Draw lays the moving
 * charge over it.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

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
        // HasCap is read here alone, so a change to it shows only once Charge is assigned again,
        // even to the same value; set HasCap first.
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

    /// <summary>
    /// Raised on entering only, not on leaving; the ability offer unfolds its words again on it.
    /// </summary>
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
        // This radius meets the dark rim from Paint: at the default 58 the key is 144 wide, and
        // both 72 - 10 and 58 + 4 give 62. A charge of 0.25 sweeps 90 degrees.
        brush.Arc(Width / 2, Height / 2, Width / 2 - 10, 12 + 4 * glow, -90, 360 * charge, Theme.Current[Role.Sun].Base);
    }
}
