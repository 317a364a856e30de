using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What the player owns of one currency; numbers run to their new value.</summary>
public sealed class CurrencyPlate : StripPlate
{
    private readonly string pin;
    private long amount, shown;
    private Tween? counting;

    public CurrencyPlate(SceneObject? parent, string pin, long amount = 0, Action? plus = null) : base(parent, pin)
    {
        this.pin = pin;
        this.amount = shown = amount;
        Counter = new Widget(this, $"{pin} counter") { Place = Place.Left(0, 72, 68) };
        if (plus is null) return;
        Plus = new KeyButton(this, "plus", plus, Role.Gain) { Name = $"more {pin}", Place = Place.Right(6, 58, 60, 0) };
    }

    public KeyButton? Plus { get; }

    /// <summary>Where what was won flies to.</summary>
    public Widget Counter { get; }

    /// <summary>Sets the amount at once.</summary>
    public long Amount
    {
        get => amount;
        set
        {
            counting?.Cancel();
            amount = value;
            Show(ref shown, value);
        }
    }

    public void RunTo(long value)
    {
        var from = shown;
        amount = value;
        counting?.Cancel();
        counting = this.Tween(Theme.Current.Motion["count"].Seconds, t => Show(ref shown, from + (long)Math.Round((value - from) * (double)t)))
            .With(Eases.SineOut).Then(() => Punch());
    }

    public override string Caption => Written(amount);
    protected override object? Appearance => (pin, shown, Plus is null);
    protected override float Length => Math.Max(70, Wide(Written(Math.Max(shown, amount)), Style.Label)) + (Plus is null ? 104 : 172);

    /// <summary>However rich somebody is, his team and his academy keep their room.</summary>
    private static string Written(long value) => value < 10_000_000 ? Numbers.Grouped(value) : $"{Numbers.Grouped(value / 1_000_000)}.{value / 100_000 % 10}M";

    /// <summary>Nobody is called to the shop: its key lights up when somebody reaches for it.</summary>
    protected override void Draw(Brush brush)
    {
        if (Plus != null) Plus.Glass = ReferenceEquals(Game.Service<Canvases>().Pointers.Hovered, Plus) ? 1 : 0;
        base.Draw(brush);
    }

    protected override void PaintPlate(Pen pen, SKRect plate)
    {
        pen.Pin(pin, plate.Left + 18, plate.MidY, 76);
        if (Plus != null) pen.Glyph("plus", plate.Right - 35, plate.MidY, 26, SKColors.White.WithAlpha(130));
        pen.Text(Written(shown), Plus is null ? plate.Right - 24 : plate.Right - 78, plate.MidY, Style.Label, SKColors.White, Align.Right);
    }
}
