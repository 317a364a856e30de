using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What keyboard and gamepad do, for batters, bowlers and everywhere.</summary>
public sealed class KeyList : Widget
{
    /// <summary>As he has chosen to bat and to bowl.</summary>
    private static (string Title, string Pin, IEnumerable<(string Keys, string Does)> Lines)[] Keyboard =>
    [
        ("BAT", "bat", OlderWays.BattingKeys), ("BOWL", "ball", OlderWays.Bowling[OlderWays.BowlingChoice].Keys),
        ("ALWAYS", "home", [("TAB ENTER", "choose, press"), ("ESC", "close, leave"), ("SPACE", "end a film"), ("F11", "full screen")]),
    ];

    private static readonly (string Title, string Pin, IEnumerable<(string Keys, string Does)> Lines)[] Pad =
    [
        ("BAT", "bat", [("STICK", "turn the shot"), ("RT", "lift the ball"), ("A", "hold, let go to hit"), ("LB RB", "step aside"),
            ("A B X", "run, back, dive"), ("Y", "ability")]),
        ("BOWL", "ball", [("STICK", "move the mark"), ("A", "pull, let go to bowl"), ("LB RB", "swing the ball"), ("X", "other side"),
            ("LT RT", "see it turn"), ("Y", "ability")]),
        ("ALWAYS", "home", [("STICK A", "choose, press"), ("B", "close a menu"), ("START", "leave a match"), ("A", "end a film")]),
    ];

    private readonly TabStrip tabs;
    private readonly Row groups;

    public KeyList(SceneObject? parent) : base(parent, "keys")
    {
        Place = Place.Fill();
        new Veil(this);
        var window = new PopupFrame(this, "", 1720, 690, () => SetActive(false)) { Place = Place.Centre(0, -30, 1720, 690) };
        tabs = new TabStrip(window, Fill, "KEYBOARD", "GAMEPAD") { Place = Place.TopLeft(48, -80) };
        groups = new Row(window) { Place = Place.Fill(48), Gap = 22, Across = Lean.Stretch };
        tabs.Pages = [groups];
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
        foreach (var (title, pin, lines) in page == 0 ? Keyboard : Pad)
        {
            var card = new WhitePlate(groups, title) { Grow = 1 };
            var head = new Row(card) { Place = Place.TopLeft(Side, 20), Gap = 14 };
            _ = new Icon(head, pin, 56);
            _ = new Label(head, title, Style.Heading, Colour.Ink);
            var list = new Column(card) { Place = Place.AlongTop(lines.Count() * Line, 94, Side, Side), Gap = 0, Across = Lean.Stretch };
            foreach (var (keys, does) in lines) _ = new KeyLine(list, keys, does);
        }
    }

    private const float Side = 28, Line = 78;

    /// <summary>What it does, and at the right the key for it, or several with a space between.</summary>
    private sealed class KeyLine(SceneObject parent, string keys, string does) : PaintedWidget(parent)
    {
        public override string Caption => does;
        protected override float Margin => 4;
        protected override object? Appearance => (keys, does);
        protected override Vector2 Measure(float width) => new(430, Line);

        protected override void Paint(Pen pen, SKRect box)
        {
            const float gap = 8;
            var caps = keys.Split(' ').Select(static key => new KeyCap(key, key)).ToArray();
            var x = box.Right - caps.Sum(static cap => cap.Width + gap) + gap;
            pen.Text(does, box.Left, box.MidY - 2, Style.Body, pen.Ink, max: x - box.Left - 16);
            foreach (var cap in caps)
            {
                cap.Paint(pen, x, box.MidY);
                x += cap.Width + gap;
            }
        }
    }
}
