using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>One of the three things that are read of a shot: its name, what it was like, and a little picture that shows why.</summary>
public sealed class ShotReading : PaintedWidget
{
    public const float Popping = 0.3f;

    private const float Rise = 1.1f, Letters = 30, PinWide = 30, Least = 64, MomentWide = 92;

    private readonly string title;
    private readonly Label text;
    private bool isFault;
    private string pin = "";
    private Vector2? contact;
    private float[]? moment;

    public ShotReading(SceneObject parent, string title) : base(parent, "reading")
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

    /// <summary>Stands in place of where the ball goes: he has hit it to the side that his bat can't reach with full power.</summary>
    public static string Penalty(float percent) => FormattableString.Invariant($"-{percent:0.#}% POWER PENALTY");

    private static bool IsPenalty(string? placement) => placement?.StartsWith('-') == true;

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
        new(Picture + MathF.Max(MathF.Max(TextBlock.Lay(Title, Style.Note).Width + (pin.Length > 0 ? 2 * PinWide : 0), text.Width), Least) + 44, ShotFeedback.High);

    /// <summary>Room for what is drawn beside the words.</summary>
    private float Picture => contact != null ? 60 : moment != null ? MomentWide + 14 : 0;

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
