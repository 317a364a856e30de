using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>One setting: its name, what it does, and at the right what sets it.</summary>
public sealed class SettingItems : WhitePlate
{
    public static readonly Vector2 Standard = new(1300, 96);

    private const float WordsFrom = 124;

    private readonly string title, text, pin;

    public SettingItems(SceneObject? parent, string title, string text, string pin) : base(parent, title)
    {
        (this.title, this.text, this.pin) = (title, text, pin);
        OwnSize = Standard;
        Controls = new Row(this) { Place = Place.Right(28), Gap = 18 };
    }

    public Row Controls { get; }

    /// <summary>Where its words end, from its left edge.</summary>
    public float WordsTo => WordsFrom + MathF.Max(TextBlock.Lay(title, Style.Label).Width, TextBlock.Lay(text, Style.Note).Width);

    public override string Caption => title;
    protected override object? Appearance => (title, text, pin, (int)Controls.Width);

    protected override void Paint(Pen pen, SKRect box)
    {
        base.Paint(pen, box);
        var left = box.Left + WordsFrom;
        if (WayPicture.Has(pin)) WayPicture.Paint(pen, pin, box.Left + 62, box.MidY);
        else pen.Pin(pin, box.Left + 66, box.MidY, 64);
        // As far as what sets it leaves room.
        var free = box.Right - Controls.Width - 48 - left;
        pen.Text(title, left, box.MidY - 18, Style.Label, pen.Ink, max: free);
        pen.Text(text, left, box.MidY + 22, Style.Note, pen.Theme[Colour.Quiet], max: free);
    }
}
