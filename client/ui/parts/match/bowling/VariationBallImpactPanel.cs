using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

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
        brush.Line([new(10, -3), new(Width - 10, -3), new(Width + 3, 10), new(Width + 3, Height - 10), new(Width - 10, Height + 3),
            new(10, Height + 3), new(-3, Height - 10), new(-3, 10), new(10, -3)], 7, glow, round: true);
    }
}
