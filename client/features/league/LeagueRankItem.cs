/*
 * Draws one line of a ranking, which is either a player's row or the divider between two zones.
 * SetData and SetDivider switch between the two, and each clears what the other has left, so one
 * widget can be used for both in turn. Whether data is null decides what Paint draws, what Caption
 * says and whether Rank is 0. PaintSide, PaintRank and MetalOf are static and keep no state, so
 * other widgets can draw the same things; the podium uses the last two.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>One row of a table: place, badge, name, what the place brings, and the score. Or the line between two zones.</summary>
public sealed class LeagueRankItem : TouchedPicture
{
    /// <summary>With the gap below it.</summary>
    public const float High = 94;

    /// <summary>Where the prizes begin, from the right.</summary>
    public const float Prize = 580;

    /// <summary>
    /// Left empty at the bottom of the widget: of the 94 units of High the row fills 84.
    /// </summary>
    private const float Gap = 10;

    private RankItemData? data;
    private string badge = "", scorePin = "";
    /// <summary>
    /// The zone is 0 for a player's row, above 0 for the line of those who rise and below 0 for
    /// that of those who fall.
    /// </summary>
    private int zone, change;
    private bool isFloor;

    private readonly LeaderboardReward reward;

    public LeagueRankItem(SceneObject? parent) : base(parent, "row")
    {
        OwnSize = new Vector2(1200, High);
        reward = new LeaderboardReward(this) { Place = Place.TopRight(266, 5) };
        reward.SetActive(false);
        // Needs a row. A divider has none, which is why SetDivider turns the pointer off.
        Clicked += () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.UIProfile, new ProfileProperties(data!.isMine, data.UserId));
    }

    /// <summary>A press on somebody leads to his profile.</summary>
    public bool LeadsOn { get; init; }

    public int Rank => data?.rank ?? 0;
    public override string Caption => data is { } row ? TextBlock.Escape(row.playerName) : zone switch { > 0 =>
        "PROMOTION ZONE", < 0 => "DEMOTION ZONE", _ => "" };

    /// <summary>How many places the player rose (above 0) or fell since he saw the table last.</summary>
    public int Change { get => change; set => Show(ref change, value); }

    protected override float Near => 1.008f;
    protected override float Margin => 6;
    /// <summary>
    /// Holds the fields that Paint draws from; one that it comes to use belongs here as well.
    /// </summary>
    protected override object? Appearance => (data, badge, zone, isFloor, change, scorePin);

    public void SetData(RankItemData row, string pinOfScore = "medal")
    {
        zone = 0;
        // Needs both: a table that leads to profiles, and a row with a user behind it.
        CatchesPointer = LeadsOn && row.UserId != "";
        scorePin = pinOfScore;
        reward.How = $"FOR PLACE {row.rank}";
        reward.Init(row.Reward);
        badge = DataContainer.Instance.globalInventoryHolder.BadgeOf(row.teamIconId, !row.isMine);
        // Comes last, when badge, pin and zone already fit the new row.
        Show(ref data, row);
    }

    /// <param name="way">1: those above go up; -1: those below go down.</param>
    public void SetDivider(int way, bool isFloor = false)
    {
        this.isFloor = isFloor;
        data = null;
        CatchesPointer = false;
        // Clears the prize of the player whose row this was before.
        reward.Init(null);
        Show(ref zone, way);
        // The floor flag and the row were set without Show, so a divider with the same way as
        // before would otherwise count as unchanged.
        Repaint();
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        // The rectangle is a copy, so shortening it leaves the caller's as it was.
        box.Bottom -= Gap;
        if (data is not { } row) { PaintDivider(pen, box); return; }
        pen.Plate(box, pen.Theme.Radius.M, row.isMine ? pen.Theme[Role.Sun].Base : SKColors.White);
        if (!row.isMine) pen.Ring(Pen.Grow(box, -1), pen.Theme.Radius.M, pen.Theme[Role.Paper].Deep.WithAlpha(130), 2);
        PaintRank(pen, box.Left + 54, box.MidY, row.rank);
        PaintSide(pen, SKRect.Create(box.Left + 100, box.Top + 5, 82, box.Height - 10), row, badge);

        var right = box.Right - 28;
        // The score's width moves the edge to the left, and the trophy badge stands beside the
        // score however long it is.
        right -= pen.Text($"{Numbers.Grouped(row.totalPrize)} {{{scorePin}}}", right, box.MidY, Style.Label, pen.Ink, Align.Right, 190);
        if (row.trophyRankBadgeIcon.Length > 0) pen.Figure(row.trophyRankBadgeIcon, right - 56, box.MidY + 33, 66);
        PaintPrize(pen, box.Right - Prize, box.MidY, row);

        // The name starts at 210 and the prizes at width - 580, so width - 810 leaves 20 between
        // them: in a row of 1200 the name ends by 600 and the prizes begin at 620.
        pen.Text(TextBlock.Escape(row.playerName), box.Left + 210, box.MidY - 14, Style.Label, pen.Ink, max: box.Width - 810);
        // A change of place comes before the row's note, and the note before the level. A change
        // of -2 reads "DOWN 2".
        var note = change == 0 ? row.Note.Length > 0 ? row.Note : $"{{academy}} {row.playerLevel}" : change > 0 ? $"UP {change}" : $"DOWN {-change}";
        pen.Text(note, box.Left + 210, box.MidY + 21, Style.Strong,
            pen.Theme[change == 0 ? Colour.Quiet : change > 0 ? Colour.Gain : Colour.Loss], size: pen.Theme.Smallest);
    }

    /// <summary>Whoever leads a side, with its badge. Blue are we, red the others, here as on the field.</summary>
    public static void PaintSide(Pen pen, SKRect window, RankItemData row, string badge)
    {
        var (tone, radius) = (pen.Theme[row.isMine ? Role.Own : Role.Cherry], pen.Theme.Radius.S);
        if (row.Face.Length == 0)
        {
            pen.Plate(window, radius, tone.Base);
            // Without a face the badge fills the middle: its lower edge lies half its own height,
            // 0.36 of the window's, below the centre.
            PaintBadge(window.MidX, window.MidY + window.Height * 0.36f, window.Height * 0.72f);
            return;
        }
        pen.Mown(window, radius, row.isMine ? pen.Theme[Role.Sky] : pen.Theme[Role.Stone], 0.5f, 12);
        pen.Figure(row.Face, window.MidX - window.Width * 0.04f, window.Bottom, window.Height * 1.08f);
        // Beside a face it shrinks to about half the window's height and hangs over the lower
        // right corner.
        PaintBadge(window.Right - 2, window.Bottom + 4, window.Height * 0.52f);

        void PaintBadge(float x, float bottom, float high)
        {
            if (badge.Length > 0) pen.Figure(badge, x, bottom, high);
            else pen.Pin(row.isMine ? "crest" : "crest2", x, bottom - high / 2, high);
        }
    }

    /// <summary>Gold, silver, bronze.</summary>
    public static Role MetalOf(int rank) => rank switch { 1 => Role.Sun, 2 => Role.Stone, _ => Role.Wood };

    public static void PaintRank(Pen pen, float x, float y, int rank)
    {
        // From the fourth place on there is just the number; the disc is for the first three,
        // whose metals MetalOf tells apart.
        if (rank > 3) { pen.Text(Numbers.Grouped(rank), x, y, Style.Heading, pen.Ink, Align.Centre, 84); return; }
        var tone = pen.Theme[MetalOf(rank)];
        pen.Plate(SKRect.Create(x - 33, y - 33, 66, 66), 33, pen.Ink);
        using (var face = Pen.Down(SKRect.Create(x - 28, y - 28, 56, 56), tone.Light, tone.Base)) pen.Canvas.DrawCircle(x, y, 28, face);
        pen.Text(rank.ToString(), x, y, Style.Heading, pen.Ink, Align.Centre);
    }

    /// <summary>Coins, which nearly everybody gets, and gems, each in a column of its own beside the kit.</summary>
    private static void PaintPrize(Pen pen, float left, float y, RankItemData row)
    {
        if (row.coinsReward > 0) pen.Text($"{{coin}} {Numbers.Grouped(row.coinsReward)}", left, y, Style.Tag, pen.Ink, max: 130);
        // Starts 140 to the right even if there are no coins, so that the gems of several rows
        // stand in one column.
        if (row.gemsReward > 0) pen.Text($"{{gem}} {Numbers.Grouped(row.gemsReward)}", left + 140, y, Style.Tag, pen.Ink, max: 100);
    }

    private void PaintDivider(Pen pen, SKRect box)
    {
        // The floor flag counts just for a line of those who fall; a line of those who rise is
        // green either way.
        var tone = pen.Theme[zone > 0 ? Role.Leaf : isFloor ? Role.Stone : Role.Cherry];
        pen.SeamLine(box.Left + 10, box.MidX - 250, box.MidY);
        pen.SeamLine(box.MidX + 250, box.Right - 10, box.MidY);
        var plate = SKRect.Create(box.MidX - 230, box.MidY - 24, 460, 48);
        pen.Plate(plate, 24, tone.Base);
        if (isFloor && zone < 0)
        {
            pen.Text("NOBODY MOVES DOWN HERE", box.MidX, box.MidY, Style.Tag, tone.On, Align.Centre);
            return;
        }
        // Moved 14 to the right to make room for the arrow at the left end of the plate.
        pen.Text(zone > 0 ? "THESE MOVE UP" : "THESE MOVE DOWN", box.MidX + 14, box.MidY, Style.Tag, tone.On, Align.Centre);
        pen.Canvas.Save();
        // Mirrors the canvas about the middle of the line, which makes the "down" glyph point up.
        // Save and Restore keep the flip to the arrow.
        if (zone > 0) pen.Canvas.Scale(1, -1, 0, box.MidY);
        pen.Glyph("down", plate.Left + 44, box.MidY, 24, tone.On);
        pen.Canvas.Restore();
    }
}
