/*
 * Shows the matches of an event entry as a column of tickets, each with its ground, city and runs.
 * SetMatchScoresAndStars works out from the attempt count which match is next and hands each Match
 * its values; Match keeps them and repaints. GroundOf finds the stadium by tour and match, and
 * serves the event window too.
 */
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The matches of an entry, each with the runs that count, and which one is next.</summary>
public sealed class TopScorerMatchInfo : Column
{
    private readonly Match[] boxes = new Match[EventAPIFetch.MatchesInEntry];

    public TopScorerMatchInfo(SceneObject? parent) : base(parent, "matches")
    {
        Gap = 16;
        // Boxes are indexed from 0 but numbered from 1, which is why Celebrate takes one off.
        for (var i = 0; i < boxes.Length; i++) boxes[i] = new Match(this, i + 1);
    }

    /// <param name="isOver">Nothing comes next.</param>
    public void SetMatchScoresAndStars(PlayerEventEntryResponse? entry, bool isOver = false)
    {
        var (played, kind) = (entry?.AttemptCount ?? 0, EventKind.Of(EventAPIFetch.Instance.CurrentEvent));
        // After a full round the remainder is 0, which would mark the first match as next.
        // ReenterState tells that the round is finished and not yet begun anew, so nothing is
        // marked. With three boxes and four attempts, 4 % 3 = 1 marks match 2.
        var allPlayed = played > 0 && played % boxes.Length == 0 && entry!.ReenterState;
        // A missing entry or result gives null runs, which is not the same as a score of 0.
        for (var i = 0; i < boxes.Length; i++)
            boxes[i].Show(entry?.MatchResult.ElementAtOrDefault(i)?.Runs,
                !isOver && !allPlayed && i == played % boxes.Length, GroundOf(kind, entry?.TourId, i + 1));
    }

    /// <summary>Where a match of an event is played, counted from 1.</summary>
    public static TourData.Stadium GroundOf(EventKind kind, string? tour, int match) =>
        DataContainer.Instance.toursData.ToursDataList[EventAPIFetch.PlaceOf(tour
            ?? EventAPIFetch.Instance.Tour)].stadia[kind.GroundOf(match) == StadiumType.eIndoor ? 0 : 1];

    /// <summary>New runs have come.</summary>
    public void Celebrate(int match) => boxes[match - 1].Punch(1.12f, 0.4f);

    /// <summary>A ticket: its ground, and what has been scored there.</summary>
    private sealed class Match(SceneObject parent, int number) : PaintedWidget(parent, $"match {number}")
    {
        private const float Picture = 168, Notch = 13;

        /// <summary>
        /// Null until there is a result; it is drawn as two dashes in a smaller, quieter style.
        /// </summary>
        private int? runs;
        private bool isNext;
        private (string Image, string City) ground;

        public override string Caption => $"MATCH {number}";
        protected override float Margin => 46;
        protected override object? Appearance => (number, runs, isNext, ground);
        protected override System.Numerics.Vector2 Measure(float width) => new(520, 112);

        public void Show(int? best, bool next, TourData.Stadium where)
        {
            (runs, isNext, ground) = (best, next, (where.image, where.city));
            Repaint();
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isNext) pen.Chosen(box, pen.Theme.Radius.L);
            var face = pen.Slab(box, pen.Theme.Radius.L, pen.Theme[Role.Paper], 8);
            // The tear lies 168 from the left edge. The picture begins 8 inside the face and ends
            // 12 before the tear, so it is 148 wide.
            var (tear, view) = (face.Left + Picture, new SKRect(face.Left + 8, face.Top + 8, face.Left + Picture - 12, face.Bottom - 8));
            // Save and Restore enclose the clip, or the rounded picture frame would cut off
            // everything drawn after it.
            pen.Canvas.Save();
            using (var clip = Pen.Shape(shape => shape.AddRoundRect(view, 14, 14))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
            pen.Cover($"ground_{ground.Image}", view);
            pen.Canvas.Restore();
            // It is torn off here.
            using (var hole = Pen.Fill(pen.Ink.WithAlpha(200)))
            {
                pen.Canvas.Save();
                // The circles are centred on the edges of the face, so this clip leaves only the
                // inner half of each, as a notch 13 deep.
                pen.Canvas.ClipRect(face);
                pen.Canvas.DrawCircle(tear, face.Top, Notch, hole);
                pen.Canvas.DrawCircle(tear, face.Bottom, Notch, hole);
                pen.Canvas.Restore();
            }
            // Begins and ends 17 from the edges, 4 clear of the notches.
            using (var line = Pen.Shape(shape => { shape.MoveTo(tear, face.Top + Notch + 4); shape.LineTo(tear, face.Bottom - Notch - 4); }))
                pen.Seam(line, pen.Theme[Role.Paper].Deep, 4);
            // A match that is still to come has no number, and doesn't look as if one were missing.
            var score = pen.Text(runs?.ToString() ?? "--", face.Right - 26, face.MidY, runs == null ? Style.Label : Style.Hero,
                runs == null ? pen.Theme.Quiet.OnLight : pen.Ink, Align.Right, 120);
            // The score is drawn first because its width decides what remains for the text. On a
            // face from 0 to 520 with a score 80 wide, the text starts at 190 and has 208, which
            // leaves 16 before the score.
            var (left, room) = (tear + 22, face.Right - 26 - score - 16 - tear - 22);
            pen.Text(ground.City.ToUpperInvariant(), left, face.MidY - 18, Style.Heading, pen.Ink, max: room);
            pen.Text(isNext ? $"MATCH {number}, NEXT" : $"MATCH {number}", left, face.MidY + 24, Style.Tag,
                isNext ? pen.Theme[Colour.Gain] : pen.Theme.Quiet.OnLight, max: room);
        }
    }
}
