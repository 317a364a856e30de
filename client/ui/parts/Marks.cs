using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Counts news on the corner of whatever carries it; nothing where there are none.</summary>
public sealed class NewsMark(SceneObject? parent) : PaintedWidget(parent, "news")
{
    private int count;

    public int Count { get => count; set => Show(ref count, value); }
    protected override object? Appearance => count;
    protected override Vector2 Measure(float width) => new(46);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (count > 0) pen.Badge(box.MidX, box.MidY, count.ToString());
    }
}

/// <summary>A word that sticks to an edge: NEW, EPIC.</summary>
public sealed class FlagMark(SceneObject? parent, string text, Role role = Role.Gain) : PaintedWidget(parent, "flag")
{
    public string Text { get => text; set => Show(ref text, value); }
    public Role Role { get => role; set => Show(ref role, value); }
    public override string Caption => text;
    protected override float Margin => 2;
    protected override object? Appearance => (text, role);
    protected override Vector2 Measure(float width) => new(TextBlock.Lay(text, Style.Tag, Theme.Current.Smallest).Width + 30, 36);
    protected override void Paint(Pen pen, SKRect box) => pen.Flag(box.MidX, box.MidY, text, role);
}

/// <summary>What is won or lost: +15 {cup}.</summary>
public sealed class DeltaMark(SceneObject? parent, string text, bool isGain) : PaintedWidget(parent, "change")
{
    public string Text { get => text; set => Show(ref text, value); }
    public override string Caption => text;
    protected override float Margin => 4;
    protected override object? Appearance => (text, isGain);
    protected override Vector2 Measure(float width) => new(158, 48);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, pen.Theme.Radius.S, Pen.Mix(pen.Theme[isGain ? Role.Gain : Role.Danger].Light, SKColors.White, 0.72f));
        pen.Text(text, box.MidX, box.MidY, Style.Label, pen.Theme[isGain ? Colour.Gain : Colour.Loss], Align.Centre, box.Width - 16, 30);
    }
}

/// <summary>The small marks that hang on tiles and cards.</summary>
public static class Marks
{
    /// <summary>A word that sticks to an edge: NEW, OPEN NOW.</summary>
    public static void Flag(this Pen pen, float x, float y, string text, Role role = Role.Gain)
    {
        var width = pen.Measure(text, Style.Tag, pen.Theme.Smallest) + 30;
        var box = Pen.Box(x - width / 2, y - 18, width, 36);
        pen.Plate(box, 12, pen.Ink);
        pen.Plate(Pen.Grow(box, -3), 9, pen.Theme[role].Base);
        pen.Text(text, x, y, Style.Tag, pen.Theme[role].On, Align.Centre, size: pen.Theme.Smallest);
    }

    /// <summary>News are counted on a cricket ball.</summary>
    public static void Badge(this Pen pen, float x, float y, string count)
    {
        // Nobody counts further at a glance.
        var (text, size) = count.Length > 2 ? ("99+", 58) : (count, 46);
        Drawings.Ball(pen, x, y, size, false);
        pen.Text(text, x, y, Style.Tag, SKColors.White, Align.Centre, size - 6);
    }

    /// <summary>A number that belongs to a pin: a level, what is left.</summary>
    public static void Count(this Pen pen, float x, float y, string text)
    {
        var width = Math.Max(40, pen.Measure(text, Style.Tag, pen.Theme.Smallest) + 20);
        pen.Plate(Pen.Box(x - width / 2, y - 17, width, 34), 12, pen.Ink);
        pen.Plate(Pen.Box(x - width / 2 + 3, y - 14, width - 6, 28), 9, pen.Theme[Role.Sun].Base);
        pen.Text(text, x, y, Style.Tag, pen.Ink, Align.Centre, size: pen.Theme.Smallest);
    }

    /// <summary>A legend's level is the number on a shirt.</summary>
    public static void Level(this Pen pen, float x, float y, float size, int level, Role role = Role.Own)
    {
        pen.Pin("tee", x, y, size, tone: pen.Theme[role]);
        pen.Text(level.ToString(), x, y + size * 0.05f, Style.Tag, SKColors.White, Align.Centre, size: Math.Max(pen.Theme.Smallest, size * 0.36f), stroke: 3);
    }

    /// <summary>A seam that parts two groups.</summary>
    public static void SeamLine(this Pen pen, float left, float right, float y)
    {
        using var line = Pen.Shape(b => { b.MoveTo(left + 4, y); b.LineTo(right - 4, y); });
        pen.Seam(line, pen.Theme[Role.Paper].Deep.WithAlpha(170), 4, 11, 8);
    }
}
