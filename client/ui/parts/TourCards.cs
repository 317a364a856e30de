/*
 * Shows tours, their grounds and the people and scores around them. TourSign turns the number of a
 * tour into a pin and a tone, the values that TourTicket and TourPoster take as landmark and tone.
 * Both of these paint through GroundPoster, the ticket as something to press and the poster as a
 * plain picture. PhotoCard, SeamLine, SideScore and StarMark stand on their own. Apart from the
 * poster's title, which is a Label, setters pass new values to Show, and Appearance lists what
 * Paint reads.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>By landmark and colour one knows a tour again wherever it is named.</summary>
public static class TourSign
{
    /// <param name="tour">Counted from 0; less is the training.</param>
    public static string Of(int tour) => tour switch { < 0 => "missions", < 6 => $"tour{tour + 1}", _ => "world" };
    /// <summary>
    /// The last level of the tour decides its tone. A tour without levels, such as a number that
    /// doesn't exist, is slate.
    /// </summary>
    public static Role ToneOf(int tour) => LoadingScreenData.Current.Levels.LastOrDefault(each => each.Tour == tour)?.Tone ?? Role.Slate;
}

/// <summary>A tour that is not chosen: only its ground, and whether it is done or what unlocks it.</summary>
public sealed class TourTicket : Pressable
{
    /// <summary>
    /// The tile style with larger corners, made once and shared by the tickets; a theme that comes
    /// later doesn't change it.
    /// </summary>
    private static readonly ButtonStyle Body = Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.L };

    private string name, landmark, ground = "", locked = "", flag = "";
    private Role tone;

    public TourTicket(SceneObject? parent, string name, string landmark, Role tone, Action? clicked = null) : base(parent, name, Role.Plain)
    {
        (this.name, this.landmark, this.tone) = (name, landmark, tone);
        if (clicked is not null) Clicked += clicked;
    }

    public string Title { get => name; set => Show(ref name, value); }
    public string Landmark { get => landmark; set => Show(ref landmark, value); }
    public Role Tone { get => tone; set => Show(ref tone, value); }

    /// <summary>Where its matches are played: Outdoor_Mumbai.</summary>
    public string Ground { get => ground; set => Show(ref ground, value); }

    /// <summary>What unlocks it: 1,500 {cup}.</summary>
    public string Locked { get => locked; set => Show(ref locked, value); }

    /// <summary>A word on its lower edge, such as COMPLETE.</summary>
    public string Flag { get => flag; set => Show(ref flag, value); }

    public override string Caption => name;
    protected override ButtonStyle Slab => Body;
    protected override object? Appearance => (name, landmark, tone, ground, locked, flag, State);
    protected override Vector2 Measure(float width) => new(290, 530);

    /// <summary>
    /// The tone of the slab is left aside: the poster takes its colours from the ticket's own tone,
    /// so it looks the same in whatever state the ticket is.
    /// </summary>
    protected override void PaintFace(Pen pen, SKRect face, Tone _)
    {
        var art = Pen.Grow(face, -14);
        // There is no separate switch: a ticket is locked as long as it says what unlocks it, and
        // an empty text opens it. A locked one has a smaller crest, set higher, to make room for
        // the lock and the two lines below.
        var isLocked = locked.Length > 0;
        pen.GroundPoster(art, pen.Theme.Radius.M, ground, landmark, pen.Theme[tone], isLocked ? 146 : 160, isLocked ? 0.6f : 0.68f, isLocked);
        pen.Text(name, face.MidX, art.Top + 50, Style.Heading, SKColors.White, Align.Centre, art.Width - 20, stroke: 5, drop: 4);
        if (!isLocked) return;
        // A share of the height, between crest and text: in a poster 500 high, the lock is about
        // 358 below the top.
        pen.Pin("lock", face.MidX, art.Top + art.Height * 0.715f, 68);
        pen.Lines("UNLOCKS AT\n" + locked, face.MidX, art.Bottom - 56, Style.Label, SKColors.White, Align.Centre, art.Width - 24);
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (flag.Length > 0) pen.Flag(box.MidX, box.Bottom - 10, flag);
    }
}

/// <summary>The poster of the chosen tour: its ground below its name, and its crest on it.</summary>
public sealed class TourPoster : PaintedWidget
{
    // What comes over a screen for a moment knows a label for what it is, and doesn't cover it.
    private readonly Label title;
    private string landmark, ground = "";
    private Role tone;
    private bool isLocked;

    public TourPoster(SceneObject? parent, string name, string landmark, Role tone) : base(parent, name)
    {
        (this.landmark, this.tone) = (landmark, tone);
        // The label lies along the top of the poster as its child, so it is drawn apart from
        // Paint.
        title = new Label(this, name, Style.Hero, Colour.White) { Place = Place.AlongTop(80, 26, 20, 20), Outline = 7, Drop = 6 };
    }

    public string Title { get => title.Text; set => title.Text = value; }
    public string Landmark { get => landmark; set => Show(ref landmark, value); }
    public Role Tone { get => tone; set => Show(ref tone, value); }

    /// <summary>Where its matches are played: Outdoor_Mumbai.</summary>
    public string Ground { get => ground; set => Show(ref ground, value); }

    /// <summary>It may not be entered yet.</summary>
    public bool IsLocked { get => isLocked; set => Show(ref isLocked, value); }

    protected override float Margin => 4;
    /// <summary>
    /// The title is missing here on purpose of the layout: the label holds it, and the poster
    /// needn't be painted again for it.
    /// </summary>
    protected override object? Appearance => (landmark, tone, ground, isLocked);
    protected override Vector2 Measure(float width) => new(394, 624);

    protected override void Paint(Pen pen, SKRect box) => pen.GroundPoster(box, pen.Theme.Radius.M, ground, landmark, pen.Theme[tone], 150, 0.61f, isLocked);
}

/// <summary>A photograph with a word below, such as a stadium and its city.</summary>
public sealed class PhotoCard : TouchedPicture
{
    private string picture, text;
    private bool isLocked;

    public PhotoCard(SceneObject? parent, string picture, string text) : base(parent, text) => (this.picture, this.text) = (picture, text);

    public string Picture { get => picture; set => Show(ref picture, value); }
    public string Text { get => text; set => Show(ref text, value); }
    public bool IsLocked { get => isLocked; set => Show(ref isLocked, value); }
    public override string Caption => text;
    protected override float Margin => 2;
    protected override object? Appearance => (picture, text, isLocked);
    protected override Vector2 Measure(float width) => new(177, 136);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, pen.Theme.Radius.S + 4, SKColors.White);
        // A white rim of 6 around the photograph, and 42 below it for the word.
        var view = new SKRect(box.Left + 6, box.Top + 6, box.Right - 6, box.Bottom - 42);
        // The clip holds until Restore. Without this pair, the lock and the word below would be
        // cut off at the photograph as well.
        pen.Canvas.Save();
        using (var clip = Pen.Shape(b => b.AddRoundRect(view, 12, 12))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        pen.Cover(picture, view);
        // Inside the clip, so this square veil gets the same round corners as the photograph.
        if (isLocked) pen.Plate(view, 0, pen.Ink.WithAlpha(150));
        pen.Canvas.Restore();
        if (isLocked) pen.Pin("lock", view.MidX, view.MidY, 52);
        pen.Text(text, box.MidX, box.Bottom - 22, Style.Tag, pen.Ink, Align.Centre, box.Width - 16);
    }
}

/// <summary>A stitched line between two groups.</summary>
public sealed class SeamLine : PaintedWidget
{
    public SeamLine(SceneObject? parent) : base(parent, "seam") => OwnSize = new Vector2(400, 8);

    protected override float Margin => 2;
    /// <summary>
    /// Nothing about the line can change, so a constant will do.
    /// </summary>
    protected override object? Appearance => "seam";
    protected override void Paint(Pen pen, SKRect box) => pen.SeamLine(box.Left, box.Right, box.MidY);
}

/// <summary>A side's score under its heroes: badge, name, runs and overs on its cloth.</summary>
public sealed class SideScore : PaintedWidget
{
    private readonly bool isOwn;
    private string name = "", score = "", overs = "", badge = "";

    public SideScore(SceneObject? parent, bool isOwn) : base(parent, isOwn ? "own score" : "other score") => this.isOwn = isOwn;

    public string Team { get => name; set => Show(ref name, value); }

    /// <summary>The picture of the side's badge.</summary>
    public string Badge { get => badge; set => Show(ref badge, value); }

    public string Score { get => score; set => Show(ref score, value); }
    public string Overs { get => overs; set => Show(ref overs, value); }
    public override string Caption => name;
    protected override object? Appearance => (name, score, overs, badge, isOwn);
    protected override Vector2 Measure(float width) => new(isOwn ? 600 : 500, 96);

    protected override void Paint(Pen pen, SKRect box)
    {
        var face = pen.Cloth(box, isOwn);
        // A badge is placed by its foot, 46 below the middle, and a pin by its centre; hence the
        // two heights.
        if (badge.Length > 0) pen.Figure(badge, face.Left + 50, face.MidY + 46, 100);
        else pen.Pin(isOwn ? "crest" : "crest2", face.Left + 50, face.MidY - 4, 96);
        // Written before the name, because its width decides what the name may take. In a face 560
        // wide, a score of 120 leaves the name 284. The score moves up where overs stand below it.
        var wide = pen.Text(score, face.Right - 24, face.MidY - (overs.Length > 0 ? 16 : 4), Style.Heading, SKColors.White, Align.Right, size: 46);
        pen.Text(name, face.Left + 112, face.MidY - 4, Style.Label, SKColors.White, max: face.Width - 112 - 24 - 20 - wide);
        pen.Text(overs, face.Right - 24, face.MidY + 20, Style.Strong,
            isOwn ? pen.Theme.Quiet.OnOwn : pen.Theme.Quiet.OnOpponent, Align.Right, size: pen.Theme.Smallest);
    }
}

/// <summary>The star over the head of the last match's best player, and what he was best at.</summary>
public sealed class StarMark : PaintedWidget
{
    private readonly string text;

    public StarMark(SceneObject? parent, string text) : base(parent, "star") => (this.text, OwnSize) = (text, new Vector2(200, 152));

    public override string Caption => text;
    protected override float Margin => 2;
    protected override object? Appearance => text;

    protected override void Paint(Pen pen, SKRect box)
    {
        // The light comes first, under the star. Its gradient ends at 76, the radius of the
        // circle, where it is fully transparent, so no rim shows.
        using (var paint = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new(box.MidX, box.MidY), 76,
                [SKColors.White.WithAlpha(200), pen.Theme[Role.Sun].Light.WithAlpha(0)], SKShaderTileMode.Clamp),
        }) pen.Canvas.DrawCircle(box.MidX, box.MidY, 76, paint);
        pen.Pin("star", box.MidX, box.MidY - 8, 92, true);
        pen.Flag(box.MidX, box.Bottom - 22, text, Role.Primary);
    }
}
