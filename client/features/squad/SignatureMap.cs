/*
 * Paints a small round sign of a legend's own move. Setting Legend keeps only his id and level;
 * Paint looks him up again by that id and chooses PaintField for a batter or PaintMeter for a
 * bowler. The field lights the sectors that Reach takes from the shot table, the meter sets its
 * needle by a BowlingMeter built for his level.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// What a legend's own move does, at a glance: the part of the ground to which a batter's signature goes, seen from where he stands; or a
/// bowler's meter, with the needle on the field of his variation ball.
/// </summary>
public sealed class SignatureMap : PaintedWidget
{
    /// <summary>
    /// Paint reads only the id; the level is there so that Appearance differs once the same legend
    /// has risen.
    /// </summary>
    private (CharacterId Who, int Level) shown = (CharacterId.None, 0);

    public SignatureMap(SceneObject? parent) : base(parent, "signature map") => OwnSize = new Vector2(104);

    public CharacterFixedData Legend { set => Show(ref shown, (value.mCharacterId, value.level)); }

    protected override object? Appearance => shown;

    /// <summary>From the first to the last degree of each part, clockwise from straight down the pitch.</summary>
    public static IEnumerable<(float From, float To)> Reach(CharacterFixedData batter) =>
        from stroke in Tables.Get<ShotTable>("shots").Strokes
        where stroke.Legends.Contains(batter.mCharacterId)
        from zone in stroke.Zones
        select Zones.GetZoneLimitAngle(Zones.InvertAndGetZoneInCaseOfLefty(zone, batter.isLefty));

    protected override void Paint(Pen pen, SKRect box)
    {
        if (shown.Who == CharacterId.None) return;
        var legend = Legends.Get(shown.Who);
        if (legend.isbatsman) PaintField(pen, box, legend);
        else PaintMeter(pen, box, legend);
    }

    private static void PaintField(Pen pen, SKRect box, CharacterFixedData batter)
    {
        var (canvas, round) = (pen.Canvas, SKRect.Inflate(box, -5, -5));
        using (var grass = Pen.Down(round, pen.Theme[Role.Leaf].Base, pen.Theme[Role.Leaf].Deep)) canvas.DrawOval(round, grass);
        // Skia counts degrees clockwise from three o'clock, so 90 less starts at the top. Adding
        // 360 before the remainder keeps a sector across the top positive: 350 to 20 sweeps 30.
        using (var lit = Pen.Fill(pen.Theme[Role.Sun].Base))
            foreach (var (from, to) in Reach(batter)) canvas.DrawArc(round, from - 90, (to - from + 360) % 360, true, lit);
        using (var pitch = Pen.Fill(new SKColor(0xFFF3DDA6))) canvas.DrawRoundRect(SKRect.Create(box.MidX - 5, box.MidY - 20, 10, 26), 2, 2, pitch);
        using (var who = Pen.Fill(pen.Theme[Role.Own].Base)) canvas.DrawCircle(box.MidX, box.MidY + 3, 7, who);
        // The rope comes last, to cover the outer edge of the sectors.
        using var rope = Pen.Line(pen.Ink, 6);
        canvas.DrawOval(round, rope);
    }

    private static void PaintMeter(Pen pen, SKRect box, CharacterFixedData bowler)
    {
        const float Half = 62, Thick = 26;
        var meter = new BowlingMeter(bowler, new BowlingAttribute(bowler, bowler.level).GetCurrentTurnLevelIndex, []);
        var (canvas, count) = (pen.Canvas, meter.Segments.Length);
        var middle = new SKPoint(box.MidX, box.Bottom - 18);
        var ring = SKRect.Create(middle.X - 44, middle.Y - 44, 88, 88);
        // Reaches 3 degrees past both ends and 4 units past both sides of the band, which stays
        // visible as a border.
        using (var rim = Pen.Line(pen.Ink, Thick + 8)) canvas.DrawArc(ring, -90 - Half - 3, 2 * Half + 6, false, rim);
        for (var i = 0; i < count; i++)
        {
            var colour = meter.Segments[i] switch
            {
                TopBarSegmentTypes.eNoBall => pen.Theme[Role.Cherry].Base, TopBarSegmentTypes.eSafeZone => pen.Theme[Role.Leaf].Base,
                TopBarSegmentTypes.eSpecialZone => pen.Theme[Role.Violet].Base, _ => pen.Theme[Role.Ink].Light,
            };
            using var field = Pen.Line(colour, Thick);
            field.StrokeCap = SKStrokeCap.Butt;
            // The segments share 124 degrees from left to right, 12.4 each if there are ten; 0.4
            // more laps under the next, so no seam shows.
            canvas.DrawArc(ring, -90 - Half + 2 * Half * i / count, 2 * Half / count + 0.4f, false, field);
        }
        // The added half aims at the middle of a segment: with ten of them and VariationAt 7, 124
        // * 7.5 / 10 - 62 is 31 degrees right of upright.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(2 * Half * (meter.VariationAt + 0.5f) / count - Half));
        var tip = new SKPoint(middle.X + sin * 46, middle.Y - cos * 46);
        using (var edge = Pen.Line(pen.Ink, 14)) canvas.DrawLine(middle, tip, edge);
        using (var needle = Pen.Line(SKColors.White, 6)) canvas.DrawLine(middle, tip, needle);
        using (var hub = Pen.Fill(pen.Ink)) canvas.DrawCircle(middle, 11, hub);
    }
}
