/*
 * Draws the trophy count with the rank below it on a strip plate, a cup pin at the left, and
 * optionally a rank picture and a count of waiting rewards. Length sizes the plate from its texts,
 * the base's Paint lays the panel, then PaintPlate draws over it at fixed offsets. Those offsets
 * and Length depend on each other and must change together.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Trophies, and the rank that they give.</summary>
public sealed class TrophyPlate(SceneObject? parent, int trophies = 0, string rank = "") : StripPlate(parent, "trophies")
{
    private string badge = "";
    private int waiting;
    private SKColor rankColour = SKColors.White;

    public int Trophies { get => trophies; set => Show(ref trophies, value); }
    public string Rank { get => rank; set => Show(ref rank, value); }

    /// <summary>The colour of the rank.</summary>
    public SKColor RankColour { get => rankColour; set => Show(ref rankColour, value); }

    /// <summary>The picture of the rank.</summary>
    public string Badge { get => badge; set => Show(ref badge, value); }

    /// <summary>Rewards of the trophy road that wait to be collected.</summary>
    public int Waiting { get => waiting; set => Show(ref waiting, value); }

    public override string Caption => Numbers.Grouped(trophies);
    protected override object? Appearance => (trophies, rank, rankColour, badge, waiting);
    /// <summary>
    /// The wider text rules. Text starts 96 from the box's left (18 before the plate, 78 within),
    /// so a measured width of 100 gives 224 and leaves 28 after it, or 54 when the waiting count
    /// needs room.
    /// </summary>
    protected override float Length => Math.Max(Wide(Caption, Style.Label), Wide(rank, Style.Note, Theme.Current.Smallest)) + (waiting > 0 ? 150 : 124);

    protected override void PaintPlate(Pen pen, SKRect plate)
    {
        pen.Pin("cup", plate.Left + 26, plate.MidY - 2, 88);
        if (badge.Length > 0) pen.Figure(badge, plate.Left + 52, plate.Bottom + 8, 46);
        // Without a rank the count sits on the middle line; with one it moves up 13 to make room
        // below.
        pen.Text(Caption, plate.Left + 78, plate.MidY - (rank.Length > 0 ? 13 : 0), Style.Label, SKColors.White, size: 30);
        pen.Text(rank, plate.Left + 78, plate.MidY + 17, Style.Note, rankColour, size: pen.Theme.Smallest);
        if (waiting > 0) pen.Badge(plate.Right - BeforeNext, plate.Top + 6, waiting.ToString());
    }
}
