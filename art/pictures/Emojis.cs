/*
 * Paints the emojis in a square of 256 measures: Face draws a round face for a mood, Shout a
 * speech bubble with words. DrawnPictures goes through Moods for the file names and calls both
 * from recipes that give them a Pen. Things are laid over each other from the back to the front,
 * so the order of the drawing calls is part of the picture.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Pictures;

/// <summary>Round faces that look as if they were moulded like the figures: big eyes, few lines.</summary>
internal static class Emojis
{
    /// <summary>
    /// The names end up in the file names, as in Emoji_Smiley_Love, so renaming a member renames
    /// its picture. A new member gets the open laughing mouth of the default case unless Face is
    /// told otherwise.
    /// </summary>
    public enum Mood { Smile, Angry, Hi, Love, Nervous, Thumbsup, Frustrated }

    public static IEnumerable<(string Name, Mood Mood)> Moods => Enum.GetValues<Mood>().Select(static mood => (mood.ToString(), mood));

    public static void Face(Pen pen, Mood mood)
    {
        var c = pen.Canvas;
        var skin = pen.Theme[mood == Mood.Angry ? Role.Cherry : Role.Sun];
        // Ink of radius 114 leaves an outline of 7 around the deep tone of 107. The face has the
        // same 107 but lies 6 higher, so a crescent of the deep tone shows below it.
        using (var ink = Pen.Fill(pen.Ink)) c.DrawCircle(128, 128, 114, ink);
        using (var low = Pen.Fill(skin.Deep)) c.DrawCircle(128, 128, 107, low);
        using (var face = Pen.Down(SKRect.Create(21, 17, 214, 214), skin.Light, skin.Base)) c.DrawCircle(128, 122, 107, face);
        // Angles run clockwise from the right, so 205 with a sweep of 48 lies at the upper left.
        using (var gleam = Pen.Line(SKColors.White.WithAlpha(170), 11)) c.DrawArc(SKRect.Create(40, 36, 176, 176), 205, 48, false, gleam);

        // Both eyes are 40 from the middle, at 128. Love puts a heart in place of the whole eye,
        // and Thumbsup closes the right one to an arc; the continue skips the open eye.
        foreach (var x in new[] { 88f, 168f })
        {
            if (mood == Mood.Love) { pen.Pin("heart", x, 106, 66); continue; }
            if (mood == Mood.Thumbsup && x > 128) { Arc(x - 20, 92, 40, 30, 200, 140); continue; }
            using (var white = Pen.Fill(SKColors.White)) c.DrawOval(x, 108, 23, 29, white);
            // Nervous moves both irises 7 to the right, towards the drop of sweat; the sparks stay
            // where they are.
            using (var iris = Pen.Fill(pen.Ink)) c.DrawOval(x + (mood == Mood.Nervous ? 7 : 0), 111, 14, 19, iris);
            using (var spark = Pen.Fill(SKColors.White)) c.DrawCircle(x + 5, 103, 5.5f, spark);
        }
        // Brows are mirrored around 128, as 60 and 196 are. Here their inner ends are the lower
        // ones, at 84 against 66, which makes a scowl; for Nervous the inner ends are the higher
        // ones.
        if (mood is Mood.Angry or Mood.Frustrated) { Stroke(60, 66, 104, 84); Stroke(196, 66, 152, 84); }
        if (mood == Mood.Nervous) { Stroke(66, 78, 102, 66); Stroke(190, 78, 154, 66); }
        switch (mood)
        {
            // The upper part of an oval, from 200 to 340 degrees, so the corners of the mouth hang
            // down.
            case Mood.Angry or Mood.Frustrated: Arc(90, 166, 76, 46, 200, 140); break;
            case Mood.Nervous:
                // Each stroke begins where the one before ended, which makes one wavering line.
                Stroke(92, 176, 110, 168); Stroke(110, 168, 128, 178); Stroke(128, 178, 146, 168); Stroke(146, 168, 164, 176);
                pen.Pin("drop", 214, 84, 52);
                break;
            default:
                using (var mouth = Pen.Shape(b => { b.MoveTo(78, 152); b.QuadTo(128, 164, 178, 152); b.CubicTo(174, 216, 82, 216, 78, 152); b.Close(); }))
                {
                    using (var dark = Pen.Fill(new SKColor(0x6E, 0x14, 0x24))) c.DrawPath(mouth, dark);
                    // Teeth and tongue are larger than the mouth and are cut off at its edge. The
                    // clip has to be gone before the outline is drawn, or the outer half of that
                    // line would be lost.
                    c.Save();
                    c.ClipPath(mouth, SKClipOperation.Intersect, true);
                    using (var teeth = Pen.Fill(SKColors.White)) c.DrawRoundRect(88, 148, 80, 20, 8, 8, teeth);
                    using (var tongue = Pen.Fill(new SKColor(0xFF, 0x6E, 0x78))) c.DrawCircle(128, 212, 28, tongue);
                    c.Restore();
                    using var line = Pen.Line(pen.Ink, 6);
                    c.DrawPath(mouth, line);
                }
                break;
        }
        if (mood == Mood.Thumbsup) pen.Pin("like", 206, 196, 92, true);
        if (mood == Mood.Hi) pen.Pin("hand", 212, 186, 92, true);

        void Stroke(float x0, float y0, float x1, float y1) { using var line = Pen.Line(pen.Ink, 11); c.DrawLine(x0, y0, x1, y1, line); }
        void Arc(float x, float y, float width, float height, float from, float sweep)
        {
            using var line = Pen.Line(pen.Ink, 10);
            c.DrawArc(SKRect.Create(x, y, width, height), from, sweep, false, line);
        }
    }

    public static void Shout(Pen pen, string words, Role role)
    {
        var c = pen.Canvas;
        var tone = pen.Theme[role];
        using (var bubble = Pen.Shape(b =>
        {
            b.AddRoundRect(new SKRoundRect(SKRect.Create(14, 34, 228, 160), 40));
            b.AddPoly([new(70, 180), new(62, 236), new(128, 188)]);
        }))
        {
            // The fill comes second and covers the inner half of the line, so about 7 of its 14
            // remain as the outline.
            using (var ink = Pen.Line(pen.Ink, 14)) c.DrawPath(bubble, ink);
            using (var fill = Pen.Down(bubble.Bounds, tone.Light, tone.Base)) c.DrawPath(bubble, fill);
        }
        var lines = words.Split('\n');
        // Lines are spread evenly around 114, the middle of the bubble without its tail. One line
        // sits at 114, two at 83 and 145.
        for (var i = 0; i < lines.Length; i++)
            pen.Text(lines[i], 128, 114 + (i - (lines.Length - 1) / 2f) * 62, Style.Title, SKColors.White, Align.Centre, 200,
                outline: pen.Ink, stroke: 12, size: 62);
    }
}
