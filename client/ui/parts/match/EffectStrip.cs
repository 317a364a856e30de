using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Something that changes this ball beside skill.</summary>
/// <param name="Name">Said beside the pin; empty for what the player himself has brought for the innings.</param>
/// <param name="IsOwn">The player's side has brought it.</param>
public readonly record struct Effect(string Pin, string Name, bool? IsOwn);

/// <summary>All that is at work in this ball, each thing on a plate in the colour of the side that has brought it.</summary>
public sealed class EffectStrip(SceneObject? parent) : PaintedWidget(parent, "effects")
{
    private const float Tall = 52, Gap = 8;

    /// <summary>Further on, in the middle, one reads when to hit.</summary>
    private const float Widest = 600;

    private Effect[] effects = [];

    /// <param name="now">What matters most comes first: it keeps its name longest where there is no room for all of them.</param>
    public void Show(Effect[] now)
    {
        for (var last = now.Length - 1; last >= 0 && WidthOf(now) > Widest; last--) now[last] = now[last] with { Name = "" };
        SetActive(now.Length > 0);
        if (!now.AsSpan().SequenceEqual(effects)) Show(ref effects, now);
    }

    public override string Caption => string.Join(", ", effects.Select(static each => each.Name.Length > 0 ? each.Name : each.Pin));
    protected override object? Appearance => Caption + string.Concat(effects.Select(static each => each.IsOwn));
    protected override System.Numerics.Vector2 Measure(float width) => new(MathF.Max(WidthOf(effects), 0), Tall);

    private static float WidthOf(Effect[] all) => all.Sum(static each => WidthOf(each) + Gap) - Gap;

    private static float WidthOf(Effect effect) => effect.Name.Length == 0 ? Tall + 6 : Tall + 20 + TextBlock.Lay(effect.Name, Style.Tag).Width;

    protected override void Paint(Pen pen, SKRect box)
    {
        var x = box.Left;
        foreach (var effect in effects)
        {
            var plate = Pen.Box(x, box.Top, WidthOf(effect), Tall);
            pen.Plate(plate, 16, pen.Ink.WithAlpha(215));
            pen.Ring(Pen.Grow(plate, -2), 14, effect.IsOwn switch { true => pen.Theme[Role.Own].Light, false => pen.Theme[Role.Cherry].Light,
                _ => SKColors.White.WithAlpha(120) }, 4);
            pen.Pin(effect.Pin, plate.Left + Tall / 2 + 3, plate.MidY, 42);
            if (effect.Name.Length > 0) pen.Text(effect.Name, plate.Left + Tall + 4, plate.MidY, Style.Tag, SKColors.White);
            x = plate.Right + Gap;
        }
    }
}
