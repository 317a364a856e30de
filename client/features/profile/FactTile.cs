using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A figure of somebody's career; with a few words it is taller, and they say what it means.</summary>
public sealed class FactTile(SceneObject parent, string pin, string what, string value, string meaning = "") : PaintedWidget(parent, "fact")
{
    public override string Caption => what;
    protected override object? Appearance => (pin, what, value, meaning);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Well);
        if (meaning.Length > 0)
        {
            pen.Text(what, box.Left + 20, box.Top + 28, Style.Tag, pen.Theme.Quiet.OnLight, max: box.Width - 40);
            pen.Pin(pin, box.Left + 54, box.MidY + 2, 76);
            pen.Text(value, box.Left + 106, box.MidY + 2, Style.Title, pen.Ink, max: box.Width - 122);
            pen.Text(meaning, box.Left + 20, box.Bottom - 26, Style.Note, pen.Ink, max: box.Width - 36);
            return;
        }
        pen.Pin(pin, box.Left + 58, box.MidY, Math.Min(84, box.Height * 0.7f));
        pen.Text(what, box.Left + 112, box.Top + box.Height * 0.29f, Style.Tag, pen.Theme.Quiet.OnLight, max: box.Width - 122);
        pen.Text(value, box.Left + 112, box.Bottom - box.Height * 0.34f, Style.Heading, pen.Ink, max: box.Width - 122);
    }
}

/// <summary>How far somebody has come, and how far it is to what comes next.</summary>
public sealed class StandingTile(SceneObject parent, string pin, string what, string value, float share, string next) : PaintedWidget(parent, "standing")
{
    public override string Caption => what;
    protected override object? Appearance => (pin, what, value, share, next);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Well);
        pen.Pin(pin, box.Left + 70, box.MidY, 104);
        var left = box.Left + 138;
        var wide = pen.Text(value, box.Right - 24, box.Top + 42, Style.Heading, pen.Ink, Align.Right, 200);
        pen.Text(what, left, box.Top + 42, Style.Label, pen.Ink, max: box.Right - 40 - wide - left);
        pen.Bar(Pen.Box(left, box.Top + 72, box.Right - 24 - left, 26), Math.Clamp(share, 0, 1), Role.Own);
        pen.Text(next, left, box.Bottom - 26, Style.Note, pen.Theme.Quiet.OnLight, max: box.Right - 24 - left);
    }
}
