/*
 * Paints three kinds of profile tiles straight from the values given to their constructors: a
 * plain career figure, a sticker on a mown ground with a footer, and a progress tile with a bar.
 * Each lays out its texts relative to the box and limits their width, so that they keep clear of
 * pin and edges at different sizes.
 */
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
        // The pin takes 70% of the height, but no more than 84: a tile 100 high gets 70, and from
        // 120 on it stays at 84.
        pen.Pin(pin, box.Left + 58, box.MidY, Math.Min(84, box.Height * 0.7f));
        pen.Text(what, box.Left + 112, box.Top + box.Height * 0.29f, Style.Tag, pen.Theme.Quiet.OnLight, max: box.Width - 122);
        pen.Text(value, box.Left + 112, box.Bottom - box.Height * 0.34f, Style.Heading, pen.Ink, max: box.Width - 122);
    }
}

/// <summary>A sticker of somebody's album: what he is proud of, how much of it, and what that means.</summary>
public sealed class DeedSticker(SceneObject parent, string pin, string what, string value, string meaning, Role tone) : PaintedWidget(parent, "fact")
{
    private const float Foot = 42;

    public override string Caption => what;
    protected override object? Appearance => (pin, what, value, meaning, tone);

    protected override void Paint(Pen pen, SKRect box)
    {
        var radius = pen.Theme.Radius.M;
        pen.Mown(box, radius, pen.Theme[tone], 0.4f);
        // The foot strip has square corners, so it is clipped to the sticker's rounded outline.
        // The Restore has to follow before the pin and texts, or they would be clipped as well.
        pen.Canvas.Save();
        using (var edge = Pen.Shape(path => path.AddRoundRect(box, radius, radius))) pen.Canvas.ClipPath(edge, SKClipOperation.Intersect, true);
        pen.Plate(Pen.Box(box.Left, box.Bottom - Foot, box.Width, Foot), 0, pen.Ink);
        pen.Canvas.Restore();
        pen.Pin(pin, box.Right - 58, box.Top + 84, 90);
        pen.Text(what, box.Left + 20, box.Top + 28, Style.Tag, SKColors.White, max: box.Width - 40, stroke: 4);
        // The width stops short of the pin: the text ends 114 from the right edge, and the pin, 90
        // wide around a point 58 from it, begins at 103.
        pen.Text(value, box.Left + 20, box.MidY, Style.Title, SKColors.White, max: box.Width - 134, stroke: 7);
        pen.Text(meaning, box.Left + 20, box.Bottom - Foot / 2, Style.Note, SKColors.White, max: box.Width - 36);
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
        // Drawn before its label because Text returns the width used, and the label gets what is
        // left with a gap of 16. In a box 600 wide, a value of 120 leaves 600 - 40 - 120 - 138 =
        // 302.
        var wide = pen.Text(value, box.Right - 24, box.Top + 42, Style.Heading, pen.Ink, Align.Right, 200);
        pen.Text(what, left, box.Top + 42, Style.Label, pen.Ink, max: box.Right - 40 - wide - left);
        // A share outside 0 to 1 is held at the ends, so 1.2 paints a full bar and not one that
        // runs out of the tile.
        pen.Bar(Pen.Box(left, box.Top + 72, box.Right - 24 - left, 26), Math.Clamp(share, 0, 1), Role.Own);
        pen.Text(next, left, box.Bottom - 26, Style.Note, pen.Theme.Quiet.OnLight, max: box.Right - 24 - left);
    }
}
