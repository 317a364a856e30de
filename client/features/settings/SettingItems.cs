using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>One setting: its name, what it does, and at the right what sets it. Two of them share a line.</summary>
public sealed class SettingItems : WhitePlate
{
    public const float Gap = 14;

    private static readonly Vector2 Standard = new(640, 96);
    private const float WordsFrom = 106, Side = 24;

    private readonly string title, text, pin;

    public SettingItems(SceneObject? parent, string title, string text, string pin) : base(parent, title)
    {
        (this.title, this.text, this.pin) = (title, text, pin);
        (OwnSize, Grow) = (Standard, 1);
        Controls = new Row(this) { Place = Place.Right(Side), Gap = 12 };
    }

    public Row Controls { get; }

    /// <summary>What sets it needs the whole width, and lies below the words.</summary>
    public Slider AddSlider(string name)
    {
        Controls.Place = Place.TopRight(Side, 6);
        return Slider = new Slider(this) { Place = Place.AlongBottom(28, 16, WordsFrom + 8, Side + 8), Name = name };
    }

    private Slider? Slider { get; set; }

    /// <summary>Where its words end, from its left edge.</summary>
    public float WordsTo => WordsFrom + MathF.Max(TextBlock.Lay(title, Style.Label).Width, TextBlock.Lay(text, Style.Note).Width);

    public override string Caption => title;
    protected override object? Appearance => (title, text, pin, (int)Controls.Width);

    protected override void Paint(Pen pen, SKRect box)
    {
        base.Paint(pen, box);
        var left = box.Left + WordsFrom;
        pen.Pin(pin, box.Left + 58, box.MidY, 64);
        // As far as what sets it leaves room.
        var free = box.Right - Controls.Width - Side - 14 - left;
        if (Slider != null)
        {
            var wide = pen.Text(title, left, box.Top + 30, Style.Label, pen.Ink, max: free) + 14;
            pen.Text(text, left + wide, box.Top + 31, Style.Note, pen.Theme[Colour.Quiet], max: free - wide);
            return;
        }
        pen.Text(title, left, box.MidY - 18, Style.Label, pen.Ink, max: free);
        pen.Text(text, left, box.MidY + 22, Style.Note, pen.Theme[Colour.Quiet], max: free);
    }
}
