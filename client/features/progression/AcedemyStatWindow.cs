/*
 * Compares the fielders' six skills at the academy's level with those at another level. The
 * constructor makes one item for each skill, and UpdateAttributeDifference asks AcademyPerks for
 * both percentages and passes them to the items. Each item repaints itself only when its figures
 * change, and explains its skill in a toast when touched.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>How good the fielders are by now, and what they would be at a level that one looks at.</summary>
public sealed class AcedemyStatWindow : Panel
{
    /// <summary>
    /// The order here is the order on the screen, and items uses the same indices.
    /// </summary>
    private static readonly (AcademyV2RewardType Kind, string Name)[] Skills =
    [
        (AcademyV2RewardType.Misfield_Attribute, "SAFE HANDS"), (AcademyV2RewardType.Catch_Attribute, "CATCHES"),
        (AcademyV2RewardType.ThrowAccuracy_Attribute, "THROWS"),
        (AcademyV2RewardType.Infield_Direct_Hit_Attribute, "DIRECT HITS"), (AcademyV2RewardType.Boundary_Direct_Hit_Attribute, "FROM THE ROPE"),
        (AcademyV2RewardType.ThrowPower_Attribute, "AGILITY"),
    ];

    private readonly AcademyAttributeItem[] items = new AcademyAttributeItem[Skills.Length];

    /// <param name="columns">How many skills stand beside each other.</param>
    public AcedemyStatWindow(SceneObject parent, int columns = 1) : base(parent)
    {
        new TitlePlate(this, "YOUR FIELDERS") { Place = Place.Top(-36) };
        // One high column has room to breathe.
        var (above, below) = columns == 1 ? (98, 42) : (72, 24);
        var sides = new Row(this) { Place = Place.Fill(32, above, 32, below), Gap = 40, Across = Lean.Stretch };
        for (var column = 0; column < columns; column++)
        {
            var rows = new Column(sides) { Grow = 1, Across = Lean.Stretch, Along = Lean.Stretch };
            // Deals the skills out row by row: with two columns the first gets 0, 2 and 4 and the
            // second 1, 3 and 5. Each slot is filled once, provided there is at least one column.
            for (var i = column; i < items.Length; i += columns) items[i] = new AcademyAttributeItem(rows, Skills[i].Kind);
        }
    }

    /// <param name="level">The academy's own.</param>
    /// <param name="other">The one that is looked at.</param>
    public void UpdateAttributeDifference(int level, int other)
    {
        // A level without data counts as 0 percent, so its bar shrinks to a stub instead of
        // keeping the old figure.
        for (var i = 0; i < items.Length; i++)
            items[i].Show(AcademyPerks.PinOf(Skills[i].Kind), Skills[i].Name, AcademyPerks.ValueOf(Skills[i].Kind, level) ?? 0,
                AcademyPerks.ValueOf(Skills[i].Kind, other) ?? 0);
    }

    /// <summary>A bar for today, and behind it one for the other level.</summary>
    private sealed class AcademyAttributeItem : PaintedWidget
    {
        private string pin = "academy", name = "";
        private int value, other;

        /// <summary>A touch tells what it is good for.</summary>
        public AcademyAttributeItem(SceneObject parent, AcademyV2RewardType kind) : base(parent, "skill")
        {
            CatchesPointer = true;
            // The value is read when the item is touched, so the toast tells the current figure,
            // not the one from construction.
            Clicked += () => GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"{value}%: {AcademyPerks.Explain(kind)}");
        }

        public void Show(string sign, string skill, int now, int then)
        {
            // The name is left out because an item keeps its skill for life. The first call always
            // passes, even with 0 and 0, since no skill here has the initial pin "academy".
            if ((sign, now, then) == (pin, value, other)) return;
            if (then > now) this.Punch(1.05f, 0.25f);
            (pin, name, value, other) = (sign, skill, now, then);
            Repaint();
        }

        public override string Caption => name;
        protected override object? Appearance => (pin, name, value, other);
        protected override System.Numerics.Vector2 Measure(float width) => new(500, 74);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Pin(pin, box.Left + 36, box.MidY, 66);
            pen.Text(name, box.Left + 84, box.Top + 18, Style.Tag, pen.Theme.Quiet.OnLight);
            // Today 60 and 64 at the other level give "60%  +4%". A lower or equal level shows
            // today's figure alone.
            var text = other > value ? $"{value}%  +{other - value}%" : $"{value}%";
            pen.Text(text, box.Right, box.Top + 18, Style.Label, other > value ? pen.Theme[Colour.Gain] : pen.Ink, Align.Right, 220);
            var bar = new SKRect(box.Left + 84, box.Bottom - 34, box.Right, box.Bottom - 6);
            pen.Plate(bar, 14, pen.Ink.WithAlpha(40));
            // Painted before today's bar, which covers its beginning, so that just the gain sticks
            // out at the end.
            if (other > value) pen.Plate(ShareOf(bar, other), 14, pen.Theme[Quorvale.Engine.Role.Gain].Light);
            pen.Plate(ShareOf(bar, value), 14, pen.Theme[Quorvale.Engine.Role.Own].Base);
        }

        /// <summary>
        /// Never narrower than 28, twice the corner radius of 14, so the rounded ends still fit. On
        /// a bar 400 wide, 50 percent is 200, while 5 percent would be 20 and becomes 28.
        /// </summary>
        private static SKRect ShareOf(SKRect bar, int percent) => new(bar.Left, bar.Top, bar.Left + MathF.Max(28, bar.Width * percent / 100), bar.Bottom);
    }
}
