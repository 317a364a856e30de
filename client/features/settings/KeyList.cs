using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What the keyboard does, for batters, bowlers and everywhere.</summary>
public sealed class KeyList : Widget
{
    private static readonly (string Title, (string Keys, string Does)[] Lines)[] Groups =
    [
        ("BAT", [("LEFT RIGHT", "turn the shot"), ("SHIFT", "lift the ball"), ("SPACE", "hold, let go to hit"), ("Q E", "step aside"), ("SPACE C D", "run, back, dive"), ("F", "ability")]),
        ("BOWL", [("ARROWS", "move the mark"), ("SPACE", "pull, let go to bowl"), ("Q E", "swing the ball"), ("R", "other side"), ("Z X", "see it turn"), ("F", "ability")]),
        ("ALWAYS", [("TAB ENTER", "choose, press"), ("ESC", "close, leave"), ("SPACE", "end a film"), ("F11", "full screen")]),
    ];

    public KeyList(SceneObject? parent) : base(parent, "keys")
    {
        Place = Place.Fill();
        new Veil(this);
        var frame = new PopupFrame(this, "KEYS", 1460, 650, () => SetActive(false));
        var groups = new Row(frame) { Place = Place.Top(88), Gap = 28, Across = Lean.Start };
        foreach (var (title, lines) in Groups)
        {
            var group = new Column(groups) { Gap = 10, Across = Lean.Start };
            _ = new Label(group, title, Style.Heading, Colour.Ink);
            foreach (var (keys, does) in lines) _ = new KeyLine(group, keys, does);
        }
        SetActive(false);
    }

    /// <summary>A key, or several with a space between, and what they do.</summary>
    private sealed class KeyLine(SceneObject parent, string keys, string does) : PaintedWidget(parent)
    {
        public override string Caption => does;
        protected override float Margin => 4;
        protected override object? Appearance => (keys, does);
        protected override Vector2 Measure(float width) => new(430, 64);

        protected override void Paint(Pen pen, SKRect box)
        {
            var x = box.Left;
            foreach (var key in keys.Split(' '))
            {
                var wide = MathF.Max(56, TextBlock.Lay(key, Style.Tag).Width + 32);
                pen.Slab(Pen.Box(x, box.Top + 4, wide, 56), 14, pen.Theme[Role.Paper], 6, null);
                pen.Text(key, x + wide / 2, box.Top + 29, Style.Tag, pen.Ink, Align.Centre);
                x += wide + 8;
            }
            pen.Text(does, x + 8, box.Top + 30, Style.Body, pen.Ink, max: box.Right - x - 8);
        }
    }
}
