using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A kit slot: a bag that waits, runs or is ready; without a bag it is an empty slot.</summary>
public sealed class KitTile : Pressable
{
    private string bag = "", tour = "", text = "", flag = "";
    private bool isReady, isRunning;
    private Shine? shine;

    public KitTile(SceneObject? parent, Action? clicked = null) : base(parent, "kit", Role.Plain)
    {
        if (clicked is not null) Clicked += clicked;
    }

    /// <summary>The pin of the bag; empty for an empty slot.</summary>
    public string Bag { get => bag; set => Show(ref bag, value); }

    /// <summary>Where it was won: the higher the tour, the more is in it.</summary>
    public string Tour { get => tour; set => Show(ref tour, value); }

    public string Text { get => text; set => Show(ref text, value); }

    public bool IsReady
    {
        get => isReady;
        set
        {
            Show(ref isReady, value);
            Role = value ? Role.Gain : Role.Plain;
            if (value) shine ??= new Shine(this);
            shine?.SetActive(value);
        }
    }

    public bool IsRunning { get => isRunning; set => Show(ref isRunning, value); }

    /// <summary>What is to be done with it, on its edge.</summary>
    public string Flag { get => flag; set => Show(ref flag, value); }

    public override string Caption => text;
    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override object? Appearance => (bag, tour, text, flag, isReady, isRunning, State);
    protected override Vector2 Measure(float width) => new(Slab.Width, Slab.Height);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (bag.Length > 0) { base.Paint(pen, box); return; }
        pen.Panel(box, PanelKind.Float);
        pen.Stitch(box, pen.Theme.Radius.M, SKColors.White);
        pen.Lines(text, box.MidX, box.MidY, Style.Tag, SKColors.White, Align.Centre, box.Width - 24);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var line = tour.Length > 0 ? 20 : 0;
        pen.Pin(bag, face.MidX, face.Top + (face.Height - 38 - line) / 2 + 5, face.Height * 0.62f - line * 0.6f);
        if (line > 0) pen.Text(tour, face.MidX, face.Bottom - 48, Style.Note, pen.Ink, Align.Centre, face.Width - 12, pen.Theme.Smallest);
        pen.Text(ClockText.WithSmallUnits(text), face.MidX, face.Bottom - 24, Style.Tag, pen.Ink, Align.Centre, face.Width - 12);
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (isRunning) pen.Pin("clock", box.Right - 12, box.Top + 12, 52);
        // Beside the clock.
        if (flag.Length > 0) pen.Flag(box.MidX - (isRunning ? 16 : 0), box.Top, flag);
    }
}
