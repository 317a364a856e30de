using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What something brought: pin, new amount, and by how much it rose.</summary>
public sealed class GainTile : PaintedWidget
{
    private string pin, amount, change;

    public GainTile(SceneObject? parent, string pin, string amount, string change = "") : base(parent, pin)
    {
        (this.pin, this.amount, this.change) = (pin, amount, change);
        OwnSize = new Vector2(250, 118);
    }

    public string Amount { get => amount; set => Show(ref amount, value); }
    public string Change { get => change; set => Show(ref change, value); }

    public override string Caption => amount;
    protected override float Margin => 6;
    protected override object? Appearance => (pin, amount, change);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Well);
        var mark = Math.Min(100, box.Height * 0.85f);
        pen.Pin(pin, box.Left + 14 + mark / 2, box.MidY, mark);
        float x = box.Left + 26 + mark, width = box.Right - x - 10;
        if (change.Length == 0)
        {
            pen.Lines(amount, x, box.MidY, amount.Contains('\n') ? Style.Label : Style.Heading, pen.Ink, max: width, leading: 1.1f);
            return;
        }
        pen.Text(amount, x, box.MidY - 20, Style.Heading, pen.Ink, max: width);
        pen.Text(change, x, box.MidY + 24, Style.Label, pen.Theme[change.StartsWith('-') ? Colour.Loss : Colour.Gain], max: width);
    }
}
