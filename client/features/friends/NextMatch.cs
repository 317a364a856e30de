using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Ends a short log: the next match in it is still to be played, and nobody knows yet against whom.</summary>
public sealed class NextMatch : PaintedWidget
{
    private const float Least = 150, Low = 300;

    private readonly string words;

    public NextMatch(Column log, string way, Action go, string words = "WHO'S NEXT?") : base(log, "next match")
    {
        this.words = words;
        // It takes what the matches leave of the sheet.
        Size = new Vector2(1000,
            MathF.Max(Least, log.GetAbove<ScrollView>()!.Height - log.Padding.Sum.Y - (log.Children.Count - 1) * (MatchDetail.High + log.Gap)));
        new Button(this, way, go, Role.Primary) { Place = Place.Centre(), Name = "play next match" };
    }

    public override string Caption => words;
    protected override float Margin => 4;
    protected override object? Appearance => (MeetingPicture.Captain, words);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Well);
        pen.Canvas.Save();
        using (var edge = Pen.Shape(path => path.AddRoundRect(box, pen.Theme.Radius.M, pen.Theme.Radius.M)))
            pen.Canvas.ClipPath(edge, SKClipOperation.Intersect, true);
        var isLow = box.Height < Low;
        if (!isLow) pen.Cover("ground_Outdoor_Mumbai", box, focusY: 0.42f);
        // As large as the log leaves room for them.
        var (tall, aside) = (box.Height * 0.94f, MathF.Max(90, box.Height * 0.4f));
        pen.Figure($"legend_{MeetingPicture.Captain}", box.Left + aside, box.Bottom + tall * 1.1f, tall * 2.1f);
        // Whoever comes stands in his own shadow.
        pen.Figure("rival_Boxy", box.Right - aside, box.Bottom, tall, tint: pen.Theme[Role.Opponent].Deep);
        pen.Canvas.Restore();
        pen.Text("?", box.Right - aside, box.MidY + tall * 0.1f, Style.Hero, SKColors.White, Align.Centre, size: MathF.Max(88, tall * 0.32f), stroke: 8);
        if (isLow) pen.Text(words, box.Left + 180, box.MidY, Style.Heading, pen.Ink, max: box.Width / 2 - 400);
        else pen.Text(words, box.MidX, box.MidY - 110, Style.Title, SKColors.White, Align.Centre, 460, stroke: 8);
    }
}
