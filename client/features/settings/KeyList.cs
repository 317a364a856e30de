using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What keyboard and gamepad do, for batters, bowlers and everywhere.</summary>
public sealed class KeyList : Widget
{
    /// <summary>As he has chosen to bat and to bowl.</summary>
    private static (string Title, IEnumerable<(string Keys, string Does)> Lines)[] Keyboard =>
    [
        ("BAT", OlderWays.BattingKeys), ("BOWL", OlderWays.Bowling[OlderWays.BowlingChoice].Keys),
        ("ALWAYS", [("TAB ENTER", "choose, press"), ("ESC", "close, leave"), ("SPACE", "end a film"), ("F11", "full screen")]),
    ];

    private static readonly (string Title, IEnumerable<(string Keys, string Does)> Lines)[] Pad =
    [
        ("BAT", [("STICK", "turn the shot"), ("RT", "lift the ball"), ("A", "hold, let go to hit"), ("LB RB", "step aside"), ("A B X", "run, back, dive"), ("Y", "ability")]),
        ("BOWL", [("STICK", "move the mark"), ("A", "pull, let go to bowl"), ("LB RB", "swing the ball"), ("X", "other side"), ("LT RT", "see it turn"), ("Y", "ability")]),
        ("ALWAYS", [("STICK A", "choose, press"), ("B", "close a menu"), ("START", "leave a match"), ("A", "end a film")]),
    ];

    private readonly TabStrip tabs;
    private readonly Row groups;

    public KeyList(SceneObject? parent) : base(parent, "keys")
    {
        Place = Place.Fill();
        new Veil(this);
        var window = new Widget(this, "keys of all kinds") { Place = Place.Centre(0, -30, 1460, 620) };
        new Panel(window) { Place = Place.Fill() };
        tabs = new TabStrip(window, Fill, "KEYBOARD", "GAMEPAD") { Place = Place.TopLeft(48, -80) };
        new KeyButton(window, "x", () => SetActive(false), Role.Danger) { Name = "close", Place = Place.TopRight(-30, -30) };
        groups = new Row(window) { Place = Place.Top(56), Gap = 28, Across = Lean.Start };
        Fill(0);
        SetActive(false);
    }

    /// <summary>Begins with what he plays with.</summary>
    public void Open()
    {
        SetActive(true);
        tabs.Chosen = Game.Current.Host.Gamepad.IsInHand ? 1 : 0;
        Fill(tabs.Chosen);
    }

    private void Fill(int page)
    {
        while (groups.Children.Count > 0) groups.Children[^1].Destroy();
        foreach (var (title, lines) in page == 0 ? Keyboard : Pad)
        {
            var group = new Column(groups) { Gap = 10, Across = Lean.Start };
            _ = new Label(group, title, Style.Heading, Colour.Ink);
            foreach (var (keys, does) in lines) _ = new KeyLine(group, keys, does);
        }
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
                var cap = new KeyCap(key, key);
                cap.Paint(pen, x, box.MidY);
                x += cap.Width + 8;
            }
            pen.Text(does, x + 8, box.Top + 30, Style.Body, pen.Ink, max: box.Right - x - 8);
        }
    }
}
