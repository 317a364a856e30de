/*
 * Paints one row in a list of kept matches, and a second widget for the places that are still
 * free. SavedMatchCard takes its words, runs, verdict and best moment from one SavedMatch, which
 * it holds unchanged for its whole life; only the chosen state is set from outside. Painting goes
 * from Paint, which marks a chosen card, through the base class to PaintFace, which draws the
 * still on the left and the words on the right. FreeSlots shares nothing with it and paints from
 * its count alone.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A kept match in the list: a still of its best moment, and how it ended.</summary>
internal sealed class SavedMatchCard : Pressable
{
    private static readonly ButtonStyle Body = Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.M };

    private readonly SavedMatch match;
    private bool isChosen;

    public SavedMatchCard(SceneObject? parent, SavedMatch match, Action clicked) : base(parent, $"watch {match.Slot}", Role.Plain)
    {
        this.match = match;
        Clicked += clicked;
    }

    public SavedMatch Match => match;
    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }
    public override string Caption => match.Opponent;
    protected override ButtonStyle Slab => Body;
    /// <summary>
    /// Whatever the painting reads must show up here: a new state that changes the picture but is
    /// left out of this tuple would not count as a change of appearance.
    /// </summary>
    protected override object? Appearance => (match.Match, match.Slot, isChosen, State);

    protected override void Paint(Pen pen, SKRect box)
    {
        // The mark of choice goes down first, so the slab that the base class paints comes to lie
        // over it.
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // The still is 226 units wide, from 10 to 236 right of the face's left edge.
        var still = new SKRect(face.Left + 10, face.Top + 10, face.Left + 236, face.Bottom - 10);
        // Save and Restore enclose all that the rounded clip may cut. The figure reaches 8 units
        // below the still and is trimmed there; text drawn to the right before the Restore would
        // be cut away.
        pen.Canvas.Save();
        using (var clip = Pen.Shape(shape => shape.AddRoundRect(still, 16, 16))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        pen.Cover(match.Photo, still, focusY: 0.3f);
        // A match without any balls has no best moment, and then only the picture of the ground is
        // seen.
        if (match.Best is var (side, moment))
        {
            // The second argument is true when the hero belongs to the player's own side. For a
            // wicket taken by the player's bowler both comparisons are false, and false == false
            // gives true.
            pen.Figure(Portrait.Of(moment.Hero, moment.IsBatters == (side == HighlightsInningFor.eMeAsBatter)), still.Left + 62,
                still.Bottom + 8, still.Height * 1.02f);
            pen.Text(moment.Words, still.Right - 12, still.Bottom - 30, Style.Heading, pen.Theme[Role.Sun].Light, Align.Right, 122, stroke: 6);
        }
        pen.Canvas.Restore();
        var (left, right) = (still.Right + 20, face.Right - 22);
        pen.Text(match.Opponent, left, face.Top + 34, Style.Label, tone.On, max: right - left);
        pen.Text(match.Runs, left, face.MidY + 8, Style.Heading, tone.On);
        // The verdict is empty when the match was no draw and nobody is known to have won, so no
        // flag is painted.
        if (match.Verdict != "")
            pen.Flag(right - 50, face.MidY + 6, match.Verdict, match.Verdict == "LOST" ? Role.Danger : match.Verdict == "WON" ? Role.Gain : Role.Slate);
        pen.Text(match.Slot == null ? "Your last match, not saved yet" : $"{match.When}   {match.City}", left, face.Bottom - 22, Style.Note,
            pen.Theme[Colour.Quiet], size: pen.Theme.Smallest, max: right - left);
    }
}

/// <summary>Room for more.</summary>
internal sealed class FreeSlots(SceneObject? parent, int count) : PaintedWidget(parent, "free slots")
{
    protected override float Margin => 4;
    protected override object? Appearance => count;

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, pen.Theme.Radius.M, pen.Ink.WithAlpha(70));
        pen.Stitch(box, pen.Theme.Radius.M, SKColors.White.WithAlpha(150), inset: 8);
        // With one place left the camera and the words stand side by side; from two on they are
        // stacked in the middle, with a further line below.
        var isTall = count > 1;
        pen.Pin("camera", isTall ? box.MidX : box.Left + 90, isTall ? box.MidY - 70 : box.MidY, isTall ? 150 : 84);
        pen.Text($"ROOM FOR {count} MORE", isTall ? box.MidX : box.Left + 160, isTall ? box.MidY + 50 : box.MidY, Style.Heading, SKColors.White,
            isTall ? Align.Centre : Align.Left, stroke: 5);
        if (isTall) pen.Text("Matches that you keep stay here.", box.MidX, box.MidY + 100, Style.Body, SKColors.White, Align.Centre, box.Width - 40);
    }
}
