using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The background of a menu without a 3D scene of its own: a full ground before the match, far and soft, under a sky in the colour of its subject.
/// </summary>
public sealed class Room : PaintedWidget
{
    private Role tone;
    private float middle = 0.5f;

    public Room(SceneObject? parent, Role tone = Role.Own) : base(parent)
    {
        this.tone = tone;
        // Its soft edge lies outside of the window.
        Place = Place.Fill(-6);
        CatchesPointer = true;
    }

    public Role Tone { get => tone; set => Show(ref tone, value); }

    /// <summary>Where the light falls, from the left (0) to the right (1).</summary>
    public float Light { get => middle; set => Show(ref middle, value); }

    protected override float Margin => 0;
    // The eye is at what stands before it.
    protected override float Detail => 0.3f;
    protected override object? Appearance => (tone, middle);
    protected override void Paint(Pen pen, SKRect box) => pen.Scenery(box, pen.Theme[tone], middle);

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        FullGround.TakePhotographs(brush, Width, Height);
    }
}

/// <summary>Our half of the screen and theirs, parted by a slanted edge.</summary>
public sealed class VersusRoom : PaintedWidget
{
    private readonly Role ours, theirs;
    private float share;

    public VersusRoom(SceneObject? parent, float share = 0.5f, Role ours = Role.Own, Role theirs = Role.Opponent) : base(parent)
    {
        (this.share, this.ours, this.theirs) = (share, ours, theirs);
        Place = Place.Fill();
        CatchesPointer = true;
    }

    /// <summary>How much of the width is ours.</summary>
    public float Share { get => share; set => Show(ref share, value); }

    protected override float Margin => 0;
    protected override float Detail => 0.5f;
    protected override object? Appearance => share;

    protected override void Paint(Pen pen, SKRect box)
    {
        const float slant = 130;
        var x = box.Width * share;
        pen.Scenery(box, pen.Theme[theirs], (1 + share) / 2);
        using var half = Pen.Shape(b => b.AddPoly([new(0, 0), new(x + slant, 0), new(x - slant, box.Height), new(0, box.Height)]));
        pen.Canvas.Save();
        pen.Canvas.ClipPath(half, SKClipOperation.Intersect, true);
        pen.Scenery(box, pen.Theme[ours], share / 2);
        pen.Canvas.Restore();
        using var edge = Pen.Line(SKColors.White, 14);
        pen.Canvas.DrawLine(x + slant, -10, x - slant, box.Height + 10, edge);
    }
}

/// <summary>A travel poster: sun, landmark, mown field.</summary>
public sealed class Poster : PaintedWidget
{
    private string landmark;
    private Role tone;
    private bool isLocked;

    public Poster(SceneObject? parent, string landmark, Role tone) : base(parent, landmark) => (this.landmark, this.tone) = (landmark, tone);

    public string Landmark { get => landmark; set => Show(ref landmark, value); }
    public Role Tone { get => tone; set => Show(ref tone, value); }
    public bool IsLocked { get => isLocked; set => Show(ref isLocked, value); }

    protected override float Margin => 2;
    protected override object? Appearance => (landmark, tone, isLocked);
    protected override void Paint(Pen pen, SKRect box) =>
        pen.Poster(box, pen.Theme.Radius.M, landmark, pen.Theme[isLocked ? Role.Slate : tone], locked: isLocked);
}

/// <summary>A mown ground in one colour, for somebody or something to stand out from.</summary>
public class MownGround(SceneObject? parent, Role tone) : PaintedWidget(parent, "ground")
{
    private Role tone = tone;

    public Role Tone { get => tone; set => Show(ref tone, value); }
    protected override object? Appearance => tone;
    protected override void Paint(Pen pen, SKRect box) => pen.Mown(box, pen.Theme.Radius.L, pen.Theme[tone], 0.55f);
}

/// <summary>Paper snippets that fall for a win.</summary>
public sealed class Confetti : Widget
{
    private readonly Snippet[] snippets;
    private readonly double start = Time.RealNow;

    private readonly record struct Snippet(float X, float Y, float Speed, float Sway, float Width, float Turn, SKColor Colour);

    public Confetti(SceneObject? parent, int count = 80) : base(parent)
    {
        Place = Place.Fill();
        Role[] tones = [Role.Sun, Role.Paper, Role.Leaf, Role.Cherry, Role.Mint];
        // What only looks must not draw from the match's chance.
        var random = new Random(7);
        snippets = [.. Enumerable.Range(0, count)
            .Select(i => new Snippet(random.NextSingle(), random.NextSingle(), 90 + 120 * random.NextSingle(), 20 + 40 * random.NextSingle(),
            14 + random.NextSingle() * 16, 1 + 4 * random.NextSingle(), Theme.Current[tones[i % tones.Length]].Light))];
    }

    protected override void Draw(Brush brush)
    {
        var age = (float)(Time.RealNow - start);
        Span<Vector2> corners = stackalloc Vector2[4];
        foreach (var each in snippets)
        {
            var y = (each.Y * (Height + 60) + age * each.Speed) % (Height + 60) - 30;
            var x = each.X * Width + MathF.Sin(age * 1.7f + each.Turn * 5) * each.Sway;
            var (sin, cos) = MathF.SinCos(age * each.Turn + each.X * 6);
            var along = new Vector2(cos, sin) * each.Width / 2;
            // Seen from the side a snippet is thin.
            var across = new Vector2(-sin, cos) * each.Width / 4 * MathF.Abs(MathF.Cos(age * each.Turn * 1.3f));
            var middle = new Vector2(x, y);
            (corners[0], corners[1], corners[2], corners[3]) =
                (middle - along - across, middle + along - across, middle + along + across, middle - along + across);
            brush.Shape(corners, each.Colour);
        }
    }
}

/// <summary>The big word of a moment: its letters jump up one after the other, and its first O is the ball.</summary>
public sealed class Cheer : Widget
{
    public Cheer(SceneObject? parent, string text, float size = 0, Role role = Role.Primary) : base(parent, text)
    {
        if (size == 0) size = Theme.Current[Style.Cheer].Size;
        var width = TextBlock.Lay(text, Style.Cheer, size).Width;
        float middle = (text.Length - 1) / 2f, track = size * Track;
        // The ink around the letters comes first: no letter lies below its neighbour's.
        foreach (var isGround in new[] { true, false })
            for (var i = 0; i < text.Length; i++)
            {
                if (text[i] == ' ') continue;
                var k = (i - middle) / Math.Max(1, middle);
                var left = (TextBlock.Lay(text[..i], Style.Cheer, size).Width + TextBlock.Lay(text[..(i + 1)], Style.Cheer, size).Width) / 2;
                _ = new Letter(this, text[i], size, role, i == text.IndexOf('O'), isGround)
                {
                    Size = new Vector2(size), Turn = -k * 6,
                    At = new Vector2(left - width / 2 + (i - middle) * track, -k * k * size * 0.16f + (i % 2 == 0 ? 1 : -1) * size * 0.02f),
                };
            }
        OwnSize = new Vector2(width + track * text.Length, size * 1.2f);
        Words = text;
    }

    public string Words { get; }
    public override string Caption => Words;

    /// <summary>As large as that, or as fits into the window: names may be long, and made of wide letters.</summary>
    public static float Fitting(string text, float size) =>
        MathF.Min(size, size * (Game.Service<Canvases>().Units.X - 2 * Theme.Current.Canvas.Side) / (TextBlock.Lay(text, Style.Cheer,
            size).Width + Track * size * text.Length));

    private const float Track = 0.05f;

    /// <summary>Lets the letters jump up.</summary>
    public void Jump()
    {
        var motion = Theme.Current.Motion["cheer"];
        for (var i = 0; i < Children.Count; i++)
        {
            var letter = (Widget)Children[i];
            letter.CancelTweens();
            letter.Scale = 0;
            letter.ScaleTo(1, motion.Seconds).With(Eases.BackOut).After(i % (Children.Count / 2) * motion.Stagger).InRealTime();
        }
    }

    /// <summary>A letter, or the ink around it.</summary>
    private sealed class Letter(SceneObject parent, char sign, float size, Role role, bool isBall, bool isGround) : PaintedWidget(parent, sign.ToString())
    {
        protected override float Margin => size * 0.3f;
        protected override object? Appearance => (sign, size, role, isBall, isGround);

        protected override void Paint(Pen pen, SKRect box)
        {
            float x = box.MidX, y = box.MidY;
            if (isBall && !isGround) { Drawings.Ball(pen, x, y, size * 0.78f); return; }
            if (isBall)
            {
                pen.Plate(Pen.Box(x - size * 0.47f, y - size * 0.40f, size * 0.94f, size * 0.96f), size * 0.47f, pen.Ink);
                pen.Plate(Pen.Box(x - size * 0.47f, y - size * 0.47f, size * 0.94f, size * 0.94f), size * 0.47f, pen.Ink);
                return;
            }
            var text = sign.ToString();
            if (isGround)
            {
                pen.Text(text, x, y + size * 0.08f, Style.Cheer, pen.Ink, Align.Centre, size: size, stroke: size * 0.095f);
                pen.Text(text, x, y, Style.Cheer, pen.Ink, Align.Centre, size: size, stroke: size * 0.095f);
                return;
            }
            pen.Text(text, x, y, Style.Cheer, SKColors.White, Align.Centre, size: size, face: pen.Theme[role]);
        }
    }
}

/// <summary>Drawings that several parts share.</summary>
public static class SceneryPen
{
    public static void Poster(this Pen pen, SKRect box, float radius, string landmark, Tone tone, float horizon = 0.72f,
        float size = 0.62f, bool locked = false)
    {
        var canvas = pen.Canvas;
        float ground = box.Top + box.Height * horizon, k = box.Width, sun = ground - k * 0.28f;
        canvas.Save();
        using var clip = Pen.Shape(b => b.AddRoundRect(box, radius, radius));
        canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        using (var paint = Pen.Down(box, tone.Base, tone.Light, Pen.Mix(tone.Light, SKColors.White, 0.55f))) canvas.DrawRect(box, paint);
        pen.Rings(box.MidX, sun, box.Height * 1.2f, k * 0.13f, SKColors.White.WithAlpha(34));
        using (var paint = Pen.Fill(Pen.Mix(pen.Theme[Role.Sun].Light, SKColors.White, 0.35f))) canvas.DrawCircle(box.MidX, sun, k * 0.36f, paint);
        using (var paint = Pen.Fill(pen.Theme[Role.Grass].Base))
        {
            canvas.DrawOval(Pen.Box(box.Left - k * 0.06f, ground - k * 0.06f, k * 1.12f, k * 0.3f), paint);
            canvas.DrawRect(new SKRect(box.Left, ground + k * 0.05f, box.Right, box.Bottom), paint);
        }
        using (var paint = Pen.Fill(pen.Theme[Role.Grass].Light))
            for (var i = 0; i < 6; i++) canvas.DrawRect(Pen.Box(box.Left, ground + k * (0.07f + i * 0.18f), k, k * 0.09f), paint);
        pen.Pin(landmark, box.MidX, ground - k * size * 0.34f, k * size, !locked, locked ? pen.Theme[Role.Slate] : null);
        if (locked) pen.Plate(box, 0, pen.Ink.WithAlpha(150));
        canvas.Restore();
    }

    /// <summary>A ground over which one looks towards its town, and the crest of the tour that plays there.</summary>
    /// <param name="crest">How large it is.</param>
    /// <param name="at">How far down the crest hangs, as a share of the height.</param>
    public static void GroundPoster(this Pen pen, SKRect box, float radius, string ground, string landmark, Tone tone,
        float crest, float at, bool locked = false)
    {
        pen.Canvas.Save();
        using var clip = Pen.Shape(b => b.AddRoundRect(box, radius, radius));
        pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        pen.Plate(box, 0, tone.Base);
        if (ground.Length > 0) pen.Cover($"poster_{ground}", box);
        var y = box.Top + box.Height * at;
        Drawings.Shield(pen, box.MidX, y, crest, tone, pen.Theme[Role.Sun]);
        pen.Pin(landmark, box.MidX, y - crest * 0.03f, crest * 0.54f, true);
        if (locked) pen.Plate(box, 0, pen.Ink.WithAlpha(140));
        pen.Canvas.Restore();
    }
}
