/*
 * Paints a curved band of equally wide fields and draws a needle and falling pieces over it.
 * ShowFields and Pin change what Paint shows, so both go through Show and stand in Appearance;
 * Needle is a plain value that Draw, Field and Tip read afresh. Needle, fields and pieces share
 * one circle, whose centre lies below the arc, and the order in kinds runs from left to right.
 * Break only records a piece of news, which DrawPieces plays and then drops.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public enum NeedleField { Outside, NoBall, Safe, Variation }

/// <summary>The bowler's meter: a needle swings over fields that say what becomes of the ball.</summary>
public sealed class NeedleMeter : PaintedWidget
{
    /// <summary>
    /// Step is the degrees that one field takes, so more fields make a longer band: five span 42
    /// degrees. Thick is the width before WidthAt scales it.
    /// </summary>
    private const float Step = 8.4f, Thick = 52;

    private readonly float radius;
    private string fields = "", pin = "";
    private NeedleField[] kinds = [];

    public NeedleMeter(SceneObject? parent, float radius = 372) : base(parent, "needle")
    {
        this.radius = radius;
        OwnSize = new Vector2(radius * 1.75f, radius * 0.66f);
    }

    /// <summary>
    /// Field is an index that is placed by the present count of kinds, while the colour is kept
    /// from the moment of breaking.
    /// </summary>
    private readonly List<(int Field, SKColor Colour, double Since)> broken = [];

    /// <summary>From -1 at the left end to 1 at the right.</summary>
    public float Needle { get; set; }

    /// <summary>The needle takes the colour of the field that it is on, from the first pull on.</summary>
    public bool IsColoured { get; set; }

    /// <summary>The pin on the field of the variation ball.</summary>
    public string Pin { get => pin; set => Show(ref pin, value); }

    public void ShowFields(params NeedleField[] now)
    {
        kinds = now;
        // One digit for each kind, so Outside, Safe, NoBall becomes "021": a string that can be
        // compared by value, as an array can't.
        Show(ref fields, string.Concat(now.Select(static kind => (int)kind)));
    }

    /// <summary>Of the field under the needle, light enough to be read.</summary>
    public SKColor Verdict => Pen.Mix(ColourOf(Field, Theme.Current), SKColors.White, 0.35f);

    /// <summary>A field that gear or a booster takes away falls to pieces.</summary>
    public void Break(int field, NeedleField was) => broken.Add((field, ColourOf(was, Theme.Current), Time.RealNow));

    private static SKColor ColourOf(NeedleField kind, Theme theme) => kind switch
    {
        NeedleField.NoBall => theme[Role.Cherry].Base, NeedleField.Safe => theme[Role.Leaf].Base,
        NeedleField.Variation => theme[Role.Violet].Base, _ => theme[Role.Ink].Light,
    };

    /// <summary>The field under the needle.</summary>
    public NeedleField Field => kinds.Length == 0 ? NeedleField.Outside : kinds[Math.Clamp((int)((Needle + 1) / 2 * kinds.Length), 0, kinds.Length - 1)];

    protected override object? Appearance => (radius, fields, pin);

    /// <summary>Where the needle points, on the canvas.</summary>
    public Vector2 Tip
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Angle);
            // This point counts down from the upper left corner and the canvas counts up, so the
            // next line measures from the middle and flips the height.
            var at = Centre + new Vector2(sin, -cos) * radius;
            return Middle + new Vector2(at.X - Width / 2, Height / 2 - at.Y);
        }
    }

    /// <summary>Of the needle, in radians to the right.</summary>
    private float Angle => float.DegreesToRadians(Needle * Step * kinds.Length / 2);

    private Vector2 Centre => new(Width / 2, radius + Thick / 2 + 12);

    protected override void Paint(Pen pen, SKRect box)
    {
        // Angles run clockwise from the right, so -90 is up: five fields go from -111 to -69. The
        // centre must stay equal to Centre, or the needle leaves its fields.
        float x = box.MidX, y = radius + Thick / 2 + 12, start = -90 - Step * kinds.Length / 2;
        var canvas = pen.Canvas;
        // Ink goes down first, a degree longer at both ends and 7 units wider on each edge; it
        // also shows through the one-degree gaps between fields.
        using (var all = Band(x, y, start - 1, start + Step * kinds.Length + 1, 14)) using (var paint = Pen.Fill(pen.Ink)) canvas.DrawPath(all, paint);
        for (var i = 0; i < kinds.Length; i++)
        {
            var colour = ColourOf(kinds[i], pen.Theme);
            using var field = Band(x, y, start + i * Step + 0.5f, start + (i + 1) * Step - 0.5f, 0);
            using (var paint = Pen.Fill(colour)) canvas.DrawPath(field, paint);
            if (kinds[i] != NeedleField.Variation || pin.Length == 0) continue;
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(start + (i + 0.5f) * Step));
            pen.Pin(pin, x + cos * radius, y + sin * radius, 44);
        }
    }

    /// <summary>
    /// Turns the angle into a share of the band, 0 at its left end, 0.5 at the top and 1 at the
    /// right; the ink's ends fall slightly outside that.
    /// </summary>
    private float WidthAt(float degrees) =>
        Thick * Tables.Get<BowlingControlMeterDataHolder>("bowling-meter").Band.WidthAt((degrees + 90) / (Step * kinds.Length) + 0.5f);

    private SKPath Band(float x, float y, float from, float to, float rim) => Pen.Shape(shape =>
    {
        const int points = 12;
        var (count, outline) = (Math.Max(2, (int)((to - from) / Step * points)), new List<SKPoint>());
        // Out along the outer edge and back along the inner one, so that the polygon doesn't cross
        // itself.
        for (var side = 1; side >= -1; side -= 2)
            for (var i = 0; i <= count; i++)
            {
                var at = float.Lerp(from, to, (side > 0 ? i : count - i) / (float)count);
                var away = radius + side * (WidthAt(at) + rim) / 2;
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(at));
                outline.Add(new SKPoint(x + cos * away, y + sin * away));
            }
        shape.AddPoly([.. outline]);
    });

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        var (sin, cos) = MathF.SinCos(Angle);
        // Turns a point about the centre with the needle; negative y points outwards, so the tip
        // reaches 38 units beyond the arc's middle line.
        Vector2 At(float x, float y) => Centre + new Vector2(x * cos - y * sin, x * sin + y * cos);
        var ink = Theme.Current[Role.Ink].Base;
        brush.Line([At(-17, -radius + 74), At(17, -radius + 74), At(0, -radius - 38), At(-17, -radius + 74)], 12, ink, round: true);
        brush.Shape([At(-17, -radius + 74), At(17, -radius + 74), At(0, -radius - 38)], IsColoured ? Verdict : SKColors.White);
        DrawPieces(brush);
    }

    private void DrawPieces(Brush brush)
    {
        const int pieces = 9;
        const float seconds = 0.7f;
        // Old pieces go before the loop, as a list can't shrink while it is walked, and share then
        // stays within 1, which the fading alpha relies on.
        broken.RemoveAll(static each => Time.RealNow - each.Since > seconds);
        foreach (var (field, colour, since) in broken)
        {
            var share = (float)(Time.RealNow - since) / seconds;
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians((field + 0.5f - kinds.Length / 2f) * Step));
            var middle = Centre + new Vector2(sin, -cos) * radius;
            for (var i = 0; i < pieces; i++)
            {
                var (up, aside) = MathF.SinCos(i * 2.4f);
                // The first terms scatter the pieces evenly with time, the squared one pulls them
                // down ever faster, since y counts downwards here.
                var at = middle + new Vector2(aside * 110 * share, up * 70 * share + 260 * share * share);
                var (y, x) = MathF.SinCos(i + share * 9);
                var arm = new Vector2(x, y) * (15 * (1 - share * 0.6f));
                brush.Shape([at + arm, at + new Vector2(-arm.Y, arm.X) * 0.7f, at - arm], colour.WithAlpha((byte)(255 * (1 - share))));
            }
        }
    }
}
