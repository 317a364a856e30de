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

/// <summary>The dial on which the turn of the ball runs from side to side; a press stops it.</summary>
internal sealed class SpinDial : Pressable
{
    /// <summary>Below the way of the ball, where it hides nobody.</summary>
    public static Place OnPitch => Place.Bottom(140);

    private readonly TurnSweep sweep;
    private readonly Label[] names = new Label[3];

    public SpinDial(SceneObject parent, TurnSweep sweep, Action stop) : base(parent, "spin dial", Role.Plain)
    {
        this.sweep = sweep;
        OwnSize = new Vector2(230);
        Clicked += stop;
        for (var i = 0; i < names.Length; i++) names[i] = new Label(this, "", Style.Strong, Colour.White) { Outline = 5, Drop = 3, TakesInput = false };
    }

    public void Begin()
    {
        IsEnabled = true;
        sweep.Begin();
        var (stock, other) = sweep.Names;
        Label(names[0], "Straight", 0);
        Label(names[1], stock, sweep.Ends.Stock);
        Label(names[2], sweep.Ends.Other == 0 ? "" : other, sweep.Ends.Other);
    }

    /// <summary>Beside the place where the needle stands for it. Who turns to leg sees it on the left.</summary>
    private static void Label(Label label, string word, float turn)
    {
        // The name alone tells nobody where the ball goes.
        label.Text = turn == 0 || word.Length == 0 ? word : $"{word}\n<size=24>goes {(turn > 0 ? "left" : "right")}";
        label.SetActive(word.Length > 0);
        label.Place = turn == 0 ? Place.Top(-40) : turn > 0 ? Place.Left(-20).About(1, 0.5f) : Place.Right(-20).About(0, 0.5f);
    }

    protected override Vector2 Measure(float width) => OwnSize;
    protected override object? Appearance => State;

    protected override void Paint(Pen pen, SKRect box)
    {
        using (var paint = Pen.Fill(pen.Ink.WithAlpha(210))) pen.Canvas.DrawCircle(box.MidX, box.MidY, box.Width / 2, paint);
        using (var paint = Pen.Line(SKColors.White.WithAlpha(IsEnabled ? (byte)255 : (byte)120), 8))
            pen.Canvas.DrawCircle(box.MidX, box.MidY, box.Width / 2 - 6, paint);
        PaintFace(pen, box, pen.Theme[Role]);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone) => pen.Pin("ball", face.MidX, face.MidY, 84);

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        var (sin, cos) = MathF.SinCos(-sweep.Value * MathF.PI / 2);
        var (middle, way) = (new Vector2(Width, Height) / 2, new Vector2(sin, -cos));
        var across = new Vector2(-way.Y, way.X) * 16;
        brush.Shape([middle + way * 104, middle + way * 46 + across, middle + way * 46 - across], Theme.Current[Role.Sun].Light);
    }
}
