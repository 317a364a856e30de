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
        for (var i = 0; i < boxes.Length; i++) boxes[i] = new Match(this, i + 1);
    }

    /// <param name="isOver">Nothing comes next.</param>
    public void SetMatchScoresAndStars(PlayerEventEntryResponse? entry, bool isOver = false)
    {
        var (played, kind) = (entry?.AttemptCount ?? 0, EventKind.Of(EventAPIFetch.Instance.CurrentEvent));
        var allPlayed = played > 0 && entry!.ReenterState;
        var tours = DataContainer.Instance.toursData.ToursDataList;
        var tour = tours[int.TryParse(entry?.TourId, out var number) && number >= 1 && number <= tours.Count ? number - 1 : 0];
        for (var i = 0; i < boxes.Length; i++)
            boxes[i].Show(entry?.MatchResult.ElementAtOrDefault(i)?.Runs, !isOver && !allPlayed && i == played % boxes.Length, tour.stadia[kind.GroundOf(i + 1) == StadiumType.eIndoor ? 0 : 1].city);
    }

    /// <summary>New runs have come.</summary>
    public void Celebrate(int match) => boxes[match - 1].Punch(1.12f, 0.4f);

    private sealed class Match(SceneObject parent, int number) : PaintedWidget(parent, $"match {number}")
    {
        private int? runs;
        private bool isNext;
        private string ground = "";

        public override string Caption => $"MATCH {number}";
        protected override float Margin => 46;
        protected override object? Appearance => (number, runs, isNext, ground);
        protected override System.Numerics.Vector2 Measure(float width) => new(520, 112);

        public void Show(int? best, bool next, string where)
        {
            (runs, isNext, ground) = (best, next, where);
            Repaint();
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isNext) pen.Chosen(box, pen.Theme.Radius.L);
            var face = pen.Slab(box, pen.Theme.Radius.L, pen.Theme[Role.Paper], 8);
            pen.Pin(runs == null ? "bat" : "star", face.Left + 62, face.MidY, 76);
            pen.Text(ground.ToUpperInvariant(), face.Left + 120, face.MidY - 18, Style.Heading, pen.Ink, max: 230);
            pen.Text(isNext ? $"MATCH {number}, NEXT" : $"MATCH {number}", face.Left + 120, face.MidY + 24, Style.Tag, isNext ? pen.Theme[Colour.Gain] : pen.Theme.Quiet.OnLight, max: 230);
            // A match that is still to come has no number, and doesn't look as if one were missing.
            pen.Text(runs?.ToString() ?? "--", face.Right - 36, face.MidY, runs == null ? Style.Label : Style.Hero, runs == null ? pen.Theme.Quiet.OnLight : pen.Ink, Align.Right, 150);
        }
    }
}
