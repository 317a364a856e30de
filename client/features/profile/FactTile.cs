using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A figure of somebody's career.</summary>
public sealed class FactTile(SceneObject parent, string pin, string what, string value) : PaintedWidget(parent, "fact")
{
    public override string Caption => what;
    protected override object? Appearance => (pin, what, value);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Well);
        pen.Pin(pin, box.Left + 58, box.MidY, Math.Min(84, box.Height * 0.7f));
        pen.Text(what, box.Left + 112, box.Top + box.Height * 0.29f, Style.Tag, pen.Theme.Quiet.OnLight, max: box.Width - 122);
        pen.Text(value, box.Left + 112, box.Bottom - box.Height * 0.34f, Style.Heading, pen.Ink, max: box.Width - 122);
    }
}
