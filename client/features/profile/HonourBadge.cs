/*
 * Draws an honour as a large medal with its caption, the number reached and three small medals for
 * the steps, and pops up a short text when touched. Show stores the honour and the number, and
 * both the drawing and the text are worked out from those two. The text goes to an InfoPop handed
 * in from outside, so several badges can share one. InfoPop places itself by the touched widget,
 * grows in, waits and hides itself again.
 */
using System.Globalization;
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A medal for what a legend has done, with the three steps to gold. A touch tells what is still missing.</summary>
public sealed class HonourBadge : Pressable
{
    /// <summary>
    /// Indexed by the badge type minus one, as None is painted without metal: type 1 takes Wood, 2
    /// Stone and 3 Sun.
    /// </summary>
    private static readonly Role[] Metals = [Role.Wood, Role.Stone, Role.Sun];

    private LegendHonour? honour;
    private int value;

    public HonourBadge(SceneObject parent, InfoPop info) : base(parent, "honour", Role.Plain) => Clicked += () => info.ShowInfoPopWithAutoHide(Tells, this);

    /// <summary>1000 in place of 1.0K.</summary>
    public bool IsExact { get; init; }

    public override string Caption => honour?.Caption ?? "";
    protected override object? Appearance => (honour?.Caption, value, honour?.Steps[2], State);
    protected override Vector2 Measure(float width) => new(330, 124);

    private string Tells
    {
        // The next step is the first one above value, so the steps must rise. With steps 10, 50
        // and 100 a value of 50 has passed the second, and the text asks for 50 more. A value of
        // 100 finds no step, which gives -1 and the top text. Show must have set the honour before
        // this is read.
        get
        {
            var next = Array.FindIndex(honour!.Steps, step => value < step);
            return next < 0 ? $"{honour.Caption}: TOP BADGE REACHED"
                : $"{honour.Caption}: {honour.Steps[next] - value} MORE FOR {((BadgeType)next + 1).ToString().ToUpperInvariant()}";
        }
    }

    public void Show(LegendHonour what, int reached)
    {
        (honour, value, Name) = (what, reached, $"honour {what.Caption}");
        Repaint();
    }

    /// <summary>
    /// 999 stays 999, 1000 becomes 1.0K and 12340 becomes 12.3K, with a point in every language.
    /// </summary>
    public static string FormatBadgeText(int number) => number < 1000 ? $"{number}" : (number / 1000f).ToString("0.0", CultureInfo.InvariantCulture) + "K";

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        if (honour == null) return;
        var type = honour.GetBadgeType(value);
        Medal(pen, face.Left + 58, face.MidY, 47, type, pen.Ink);
        pen.Pin(honour.Pin, face.Left + 58, face.MidY, 54);
        pen.Text(honour.Caption, face.Left + 118, face.Top + 24, Style.Tag, pen.Theme.Quiet.OnLight, max: face.Width - 130);
        pen.Text(FormatBadgeText(value), face.Left + 118, face.Bottom - 38, Style.Heading, value > 0 ? pen.Ink : pen.Theme.Quiet.OnLight, max: 76);
        for (var i = 0; i < 3; i++)
        {
            var x = face.Right - 40 - (2 - i) * 50;
            // What is still to be won shows its metal as a ring.
            Medal(pen, x, face.Bottom - 52, 19, (BadgeType)(i + 1), pen.Ink);
            // A paper disc of radius 11 on the medal of radius 19 leaves a ring 8 wide. Reaching
            // the step exactly leaves the medal full.
            if (value < honour.Steps[i]) pen.Plate(new(x - 11, face.Bottom - 63, x + 11, face.Bottom - 41), 11, pen.Theme[Role.Paper].Light);
            var step = IsExact ? $"{honour.Steps[i]}" : FormatBadgeText(honour.Steps[i]);
            pen.Text(step, x, face.Bottom - 20, Style.Note, pen.Ink, Align.Centre, 49, size: step.Length < 4 ? 22 : 19);
        }
    }

    private static void Medal(Pen pen, float x, float y, float radius, BadgeType type, SKColor ink)
    {
        var box = new SKRect(x - radius, y - radius, x + radius, y + radius);
        if (type == BadgeType.None)
        {
            pen.Plate(box, radius, ink.WithAlpha(40));
            return;
        }
        var metal = pen.Theme[Metals[(int)type - 1]];
        pen.Plate(box, radius, ink);
        pen.Plate(Pen.Grow(box, -radius * 0.1f), radius * 0.9f, metal.Deep);
        pen.Plate(Pen.Grow(box, -radius * 0.12f), radius * 0.78f, metal.Base);
        pen.Plate(Pen.Grow(box, -radius * 0.16f), radius * 0.62f, metal.Light);
    }
}

/// <summary>A few words that jump out of what was touched, and go by themselves.</summary>
public sealed class InfoPop : Widget
{
    private const float Stay = 2, Growth = 0.4f, WidestText = 600;

    private readonly Label words;

    /// <param name="page">What is touched lies on it.</param>
    public InfoPop(Widget page) : base(page, "info")
    {
        Place = new Place(new(0.5f), new(0.5f), new(0.5f, 0), Vector2.Zero, new(WidestText + 40, 76));
        new Panel(this, PanelKind.Float) { Place = Place.Fill() };
        words = new Label(this, "", Style.Tag, Colour.White) { Place = Place.Centre(0, 0, WidestText) };
        SetActive(false);
    }

    public void ShowInfoPopWithAutoHide(string text, Widget at)
    {
        var page = (Widget)Parent!;
        // The middle may stray by room to either side before an edge leaves the page: a page 1000
        // wide and a pop 640 wide give 180. A page narrower than the pop would make Math.Clamp
        // throw.
        var (where, room) = (page.FromCanvas(at.Middle), (page.Width - Width) / 2);
        words.Text = text;
        SetActive(true);
        MoveToFront();
        At = new Vector2(Math.Clamp(where.X, -room, room), where.Y + at.Height / 2);
        // A second touch can come while the pop still waits. The earlier hiding would cut the new
        // text short, and a fade broken off midway would leave it half transparent.
        this.CancelTweens();
        Opacity = 1;
        this.Tween(Growth, size => Scale = size).With(Eases.BackOut);
        // It keeps its size for a while, and then is gone at once.
        this.Tween(Growth * 0.75f, t => (Scale, Opacity) = (1 - Math.Clamp(2.70158f * t * t * t - 1.70158f * t * t, 0, 1), 1 - t))
            .After(Stay).Then(() => SetActive(false));
    }
}
