using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A part of the column, from below.</summary>
public sealed record SpeedZone(float Share, Role Tone, string Word = "");

/// <summary>An upright meter for the speed: it fills, bar by bar or smoothly, or a pointer runs over its zones.</summary>
public sealed class SpeedColumn : PaintedWidget
{
    public const float Tall = 330;

    private readonly SpeedZone[] zones;
    private readonly int bars;

    /// <param name="bars">So many steps it fills in; 0 for a smooth one.</param>
    public SpeedColumn(SceneObject parent, int bars, params SpeedZone[] zones) : base(parent, "speed meter")
    {
        (this.bars, this.zones) = (bars, zones);
        OwnSize = new Vector2(110, Tall);
        CatchesPointer = true;
    }

    /// <summary>From 0 to 1.</summary>
    public float Level { get; set; }

    /// <summary>The bar that stands out, counted from below.</summary>
    public int? Marked { get; set; }

    /// <summary>Narrow parts that stand out, from their lower edge up, in shares of the whole.</summary>
    public IReadOnlyList<float> Bands { get; set; } = [];

    public const float BandTall = 25 / Tall;

    /// <summary>The pointer alone runs; nothing fills behind it.</summary>
    public bool HasPointer { get; init; }

    protected override bool WantsPress => true;
    protected override bool WantsDrag => true;
    protected override float Margin => 8;
    protected override object? Appearance => (bars, zones.Length);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(Pen.Grow(box, 6), 26, pen.Ink);
        var foot = box.Bottom;
        foreach (var zone in zones)
        {
            var tall = zone.Share * box.Height;
            pen.Plate(new SKRect(box.Left + 2, foot - tall + 2, box.Right - 2, foot - 2), 12, pen.Theme[zone.Tone].Base);
            if (zone.Word.Length > 0) pen.Text(zone.Word, box.MidX, foot - tall / 2, Style.Tag, SKColors.White, Align.Centre, box.Width - 12, stroke: 4);
            foot -= tall;
        }
    }

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        var top = Height * (1 - Level);
        if (!HasPointer) brush.Rectangle(new SKRect(4, 4, Width - 4, top), Theme.Current[Role.Ink].Deep.WithAlpha(170));
        if (Marked is { } bar)
            brush.Rectangle(new SKRect(4, Height * (bars - 1 - bar) / bars, Width - 4, Height * (bars - bar) / bars), Theme.Current[Role.Violet].Base);
        foreach (var foot in Bands)
            brush.Rectangle(new SKRect(4, Height * (1 - foot - BandTall), Width - 4, Height * (1 - foot)), Theme.Current[Role.Violet].Base);
        for (var i = 1; i < bars; i++) brush.Rectangle(new SKRect(2, Height * i / bars - 2, Width - 2, Height * i / bars + 2), Theme.Current[Role.Ink].Base);
        brush.Shape([new(-34, top - 20), new(-34, top + 20), new(6, top)], SKColors.White);
        brush.Line([new(0, top), new(Width, top)], 6, SKColors.White);
    }
}
