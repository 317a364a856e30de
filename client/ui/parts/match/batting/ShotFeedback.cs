using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// After a shot: power, timing and placement, side by side on one plate in the lower left corner, where they cover nobody. What it lacked has a red title.
/// </summary>
public sealed class ShotFeedback : Row
{
    public const string Named = "shot feedback";

    public const float Left = 48, Lower = 32, High = 68;

    public static readonly Place Corner = Place.BottomLeft(Left, Lower);

    private const float Wait = 0.5f, Way = 0.3f, FarBelow = 250, Pause = 0.7f, Counts = 0.5f;

    private readonly Reading power, timing, placement;
    private Vector2? rest;
    private bool isLeaving;
    private float? counted;

    public ShotFeedback(SceneObject? parent) : base(parent, Named)
    {
        power = new Reading(this, "POWER");
        timing = new Reading(this, "TIMING");
        placement = new Reading(this, "PLACEMENT");
        SetActive(false);
    }

    protected override void Draw(Brush brush)
    {
        var end = new Vector2(High / 2, High / 2);
        brush.Line([end, new Vector2(Width - High / 2, High / 2)], High, Theme.Current[Role.Ink].Base.WithAlpha(200), round: true);
    }

    /// <summary>What the striker does best: that reading carries his sign, and its title is gold.</summary>
    public BattingClass Favourite
    {
        set => (power.Pin, timing.Pin, placement.Pin) = (value == BattingClass.ePowerHitter ? "muscle" : "",
            value == BattingClass.eTimingMaster ? "clock" : "", value == BattingClass.ePlacementMaster ? "target" : "");
    }

    /// <summary>Where the ball lay in the scope when it was hit, in shares of the scope's radius.</summary>
    public Vector2? Contact { set => power.Contact = value; }

    /// <summary>Where the ball was when he hit: the shares of the seven windows of timing, and its own way through them.</summary>
    public float[]? Moment { set => timing.Moment = value; }

    /// <summary>Of the bar that has shown the power; white where there is none.</summary>
    public SKColor PowerColour { set => power.Colour = value; }

    /// <summary>As it is read: all of it, none, or a number.</summary>
    public static string PowerWord(float force) => force >= 100 ? "MAX" : force <= 0 ? "NO" : FormattableString.Invariant($"{MathF.Round(force)}%");

    /// <summary>Shows those readings that there are.</summary>
    /// <param name="counted">The power in percent: when the reading stands there, it runs up to it.</param>
    /// <param name="fault">Which of the three has spoilt the stroke.</param>
    /// <param name="wait">Seconds until the bat is at the ball: nobody reads of a hit that he has not seen.</param>
    public void Show(string? powerNow, string? timingNow, string? placementNow, float? counted = null, BattingClass fault = BattingClass.eNone, float wait = 0)
    {
        this.CancelTweens();
        (isLeaving, this.counted) = (false, counted);
        SetActive(true);
        power.Set(powerNow, fault == BattingClass.ePowerHitter);
        timing.Set(timingNow, fault == BattingClass.eTimingMaster);
        placement.Set(placementNow, fault == BattingClass.ePlacementMaster);
        Opacity = 0;
        rest ??= At;
        At = rest.Value - new Vector2(0, FarBelow);
        var begin = MathF.Max(wait, Wait);
        SlideTo(rest.Value, Way).With(Eases.SineOut).After(begin);
        FadeTo(1, 0.1f).After(begin);
        // One after the other: each lies over its neighbours for that moment.
        timing.Pop(begin + Wait);
        placement.Pop(begin + Wait + Reading.Popping);
        if (counted is not { } force) return;
        power.Value = "";
        // It begins with a number: "NO" is said only of a shot that had none.
        this.Tween(MathF.Min(force, 1), force, Counts, now => power.Value = PowerWord(now)).After(begin + Way + Pause);
    }

    /// <summary>Time stands still: whatever was on its way is there, or a word would hang in the air in the middle of its leap.</summary>
    public void Settle()
    {
        if (!IsActive || isLeaving || rest is not { } place) return;
        this.CancelTweens();
        (At, Opacity) = (place, 1);
        if (counted is { } force) power.Value = PowerWord(force);
        timing.Rest();
        placement.Rest();
    }

    /// <summary>Stands in place of where the ball goes: he has hit it to the side that his bat can't reach with full power.</summary>
    public static string Penalty(float percent) => FormattableString.Invariant($"-{percent:0.#}% POWER PENALTY");

    private static bool IsPenalty(string? placement) => placement?.StartsWith('-') == true;

    /// <summary>Where the power is read.</summary>
    public Vector2 PowerAt => rest is { } place ? power.Middle - At + place : power.Middle;

    /// <summary>Where it goes is known a moment later than how it was hit.</summary>
    public string Placement { set => placement.Set(value, isFault: value is not ("IN THE GAP" or "ROOM TO RUN" or "ON THE BOARD")); }

    public void Hide(float seconds = 0.1f)
    {
        if (!IsActive || Opacity < 1 || isLeaving) return;
        isLeaving = true;
        this.CancelTweens();
        SlideTo(rest!.Value - new Vector2(0, FarBelow), seconds).With(Eases.SineOut).Then(() =>
        {
            At = rest.Value;
            SetActive(false);
        });
    }

    private sealed class Reading : PaintedWidget
    {
        private readonly string title;
        private readonly Label text;
        private bool isFault;
        private string pin = "";
        private Vector2? contact;
        private float[]? moment;

        public Reading(SceneObject parent, string title) : base(parent, "reading")
        {
            this.title = title;
            text = new Label(this, "", Style.Tag, Engine.Colour.White) { Place = Beside(0) };
        }

        public Vector2? Contact
        {
            set
            {
                Show(ref contact, value);
                text.Place = Beside(Aside);
            }
        }

        public float[]? Moment
        {
            set
            {
                Show(ref moment, value);
                text.Place = Beside(Aside);
            }
        }

        /// <summary>When it leaps it rises above the plate: its neighbours can still be read.</summary>
        private static Place Beside(float aside) => Place.Bottom(8 - Rise * Letters, x: aside).About(0.5f, -Rise);

        public string Pin { set => Show(ref pin, value); }
        public SKColor Colour { set => text.Tint = value; }

        public string Value
        {
            get => text.Text;
            set
            {
                text.Text = value;
                Repaint();
                LayoutChanged();
            }
        }

        public void Set(string? now, bool isFault)
        {
            SetActive(now != null);
            if (now == null) return;
            Show(ref this.isFault, isFault);
            Value = now;
            if (IsPenalty(now)) Rest();
        }

        /// <summary>The word leaps out of its plate once. What is as long as a penalty would cover the field.</summary>
        public void Pop(float wait)
        {
            const float leap = 3, down = 0.1f;
            Rest();
            if (IsPenalty(Value)) return;
            // Meanwhile it lies over its neighbours.
            DrawOrder = Canvas?.Order;
            text.ScaleTo(leap, Popping - down).After(wait).Then(() => text.ScaleTo(1, down).Then(() => DrawOrder = null));
        }

        public void Rest()
        {
            text.CancelTweens();
            text.Scale = 1;
            DrawOrder = null;
        }

        public override string Caption => Value;
        protected override object? Appearance => (Title, isFault, pin, contact, moment);

        protected override Vector2 Measure(float width) =>
            new(Picture + MathF.Max(MathF.Max(TextBlock.Lay(Title, Style.Note).Width + (pin.Length > 0 ? 2 * PinWide : 0), text.Width), Least) + 44, High);

        public const float Popping = 0.3f;

        private const float Rise = 1.1f, Letters = 30, PinWide = 30, Least = 64;

        /// <summary>Room for what is drawn beside the words.</summary>
        private float Picture => contact != null ? 60 : moment != null ? MomentWide + 14 : 0;

        private const float MomentWide = 92;
        private float Aside => Picture / 2;
        private string Title => IsPenalty(Value) ? "SHOT SELECTION" : title;

        protected override void Paint(Pen pen, SKRect box)
        {
            var middle = box.MidX + Aside;
            if (contact is { } hit) PaintContact(pen, box.Left + 44, box.MidY, hit);
            if (moment is { } when) PaintMoment(pen, box.Left + 18, box.MidY, when);
            var wide = TextBlock.Lay(Title, Style.Note).Width;
            if (pin.Length > 0) pen.Pin(pin, middle - wide / 2 - PinWide / 2 - 6, box.Top + 20, PinWide);
            pen.Text(Title, middle, box.Top + 20, Style.Note,
                isFault ? pen.Theme[Role.Cherry].Light : pin.Length > 0 ? pen.Theme[Role.Sun].Light : pen.Theme.Quiet.OnDark, Align.Centre);
        }

        /// <summary>Too early lies on the left, too late on the right; of both only so much is shown as one wants to know.</summary>
        private static void PaintMoment(Pen pen, float left, float y, float[] moment)
        {
            const float high = 16, beyond = 0.3f;
            var (first, last) = (moment[0], 1 - moment[6]);
            var (from, to) = (first - beyond * (last - first), last + beyond * (last - first));
            float At(float share) => left + (Math.Clamp(share, from, to) - from) / MathF.Max(to - from, 0.01f) * MomentWide;
            pen.Plate(Pen.Box(left - 4, y - high / 2 - 4, MomentWide + 8, high + 8), 8, pen.Ink);
            var share = 0f;
            for (var i = 0; i < ShotTimingUI.Tones.Length; i++)
            {
                var (begin, end) = (At(share), At(share += moment[i]));
                if (end - begin < 1) continue;
                using var paint = Pen.Fill(pen.Theme[ShotTimingUI.Tones[i]].Base);
                pen.Canvas.DrawRect(begin, y - high / 2, end - begin, high, paint);
            }
            using (var rim = Pen.Fill(pen.Ink)) pen.Canvas.DrawCircle(At(moment[7]), y, 13, rim);
            using (var ball = Pen.Fill(SKColors.White)) pen.Canvas.DrawCircle(At(moment[7]), y, 9, ball);
        }

        private static void PaintContact(Pen pen, float x, float y, Vector2 hit)
        {
            const float radius = 26;
            using (var paint = Pen.Line(SKColors.White, 5)) pen.Canvas.DrawCircle(x, y, radius, paint);
            using (var paint = Pen.Fill(pen.Theme[Role.Cherry].Light)) pen.Canvas.DrawCircle(x + hit.X * radius, y - hit.Y * radius, 8, paint);
        }
    }
}
