/*
 * Shows a popup with a tab for the keyboard and one for the gamepad, each with three cards of
 * painted key lines. It is built once and hidden, and closing only hides it again, so Open can be
 * called any number of times. Fill makes the cards anew for each showing, since the keyboard's
 * lines depend on the ways of batting and bowling chosen at that moment, while those of the pad
 * are fixed.
 */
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
        var window = new PopupFrame(this, "", 1720, High, () => SetActive(false)) { Place = Place.Centre(0, -30, 1720, High) };
        // The order of the names is the page number that Fill gets: 0 is the keyboard, 1 the
        // gamepad. Open counts the same way.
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
        // Called even where the tab stays the same, so that a changed choice of keys, captain or
        // bowler is seen.
        Fill(tabs.Chosen);
    }

    /// <summary>
    /// Old cards go first, from the end. The loop ends only because Destroy takes the card out of
    /// Children at once; were that put off, it would run for ever.
    /// </summary>
    private void Fill(int page)
    {
        while (groups.Children.Count > 0) groups.Children[^1].Destroy();
        foreach (var (title, pin, lines) in page == 0 ? Keyboard : Pad)
        {
            var card = new WhitePlate(groups, title) { Grow = 1 };
            _ = new Head(card, title, pin) { Place = Place.AlongTop(Banner, 12, 12, 12) };
            // The height follows from the count. Six lines take 444 and, begun at 196, end at 640,
            // within the 668 that High leaves after 48 above and below; a seventh would end at
            // 714.
            var list = new Column(card) { Place = Place.AlongTop(lines.Count() * Line, Banner + 26, Side, Side), Gap = 0, Across = Lean.Stretch };
            foreach (var (keys, does) in lines) _ = new KeyLine(list, keys, does);
        }
    }

    private const float Side = 28, Line = 74, Banner = 170, High = 764;

    /// <summary>Whose hands these keys move: the captain bats, the last of his squad bowls.</summary>
    private sealed class Head(SceneObject parent, string title, string pin) : PaintedWidget(parent, "head")
    {
        /// <summary>
        /// Looked up once, when the head is made. An empty squad asks for an empty id; where no
        /// legend comes back, Paint shows the pin instead.
        /// </summary>
        private readonly CharacterFixedData? legend = pin switch
        {
            "bat" => UserSession.Instance.Captain,
            "ball" => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(UserSession.Instance.Squad.LastOrDefault() ?? ""),
            _ => null,
        };

        public override string Caption => title;
        protected override object? Appearance => (title, pin, legend?.mCharacterId);

        protected override void Paint(Pen pen, SKRect box)
        {
            var radius = pen.Theme.Radius.M - 8;
            pen.Mown(box, radius, pen.Theme[pin switch { "bat" => Role.Own, "ball" => Role.Mango, _ => Role.Violet }], 0.76f, 30);
            pen.Canvas.Save();
            using (var clip = Pen.Shape(shape => shape.AddRoundRect(box, radius, radius))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
            // The figure's foot lies 250 below the banner, so the clip leaves only its upper part
            // to be seen.
            if (legend != null) pen.Figure($"legend_{legend.mCharacterId}", box.Right - 120, box.Bottom + 250, 430);
            else pen.Pin(pin, box.Right - 120, box.MidY, 120, shadow: true);
            pen.Canvas.Restore();
            pen.Text(title, box.Left + 26, box.MidY, Style.Title, SKColors.White, max: box.Width - 260, stroke: 6, drop: 4);
        }
    }

    /// <summary>What it does, and at the right the key for it, or several with a space between.</summary>
    private sealed class KeyLine(SceneObject parent, string keys, string does) : PaintedWidget(parent)
    {
        public override string Caption => does;
        protected override float Margin => 4;
        protected override object? Appearance => (keys, does);
        /// <summary>
        /// The same height that Fill multiplies by the number of lines; the two must stay equal for
        /// the list to fit.
        /// </summary>
        protected override Vector2 Measure(float width) => new(430, Line);

        protected override void Paint(Pen pen, SKRect box)
        {
            const float gap = 8;
            var caps = keys.Split(' ').Select(static key => new KeyCap(key, key)).ToArray();
            // Each cap brings a gap, and the last one is given back, so the row ends at the right
            // edge: two caps 60 wide begin 128 before it. The text gets what is left, less 16.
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
