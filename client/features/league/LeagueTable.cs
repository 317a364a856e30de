using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The table of a division, with lines where those who go up and those who go down are parted from the others. The player's own row keeps
/// to the upper or lower edge while its place is out of view.
/// </summary>
public sealed class LeagueTable : Widget
{
    private const float Pitch = LeagueRankItem.High, Head = 38;

    private readonly List<RankItemData?> entries = [];
    private readonly RecyclingList<LeagueRankItem> rows;
    private readonly LeagueRankItem own;
    private readonly string scorePin;
    private int promotion, staying;

    /// <param name="leadsOn">A press on a row shows who that is.</param>
    public LeagueTable(SceneObject? parent, string scorePin = "medal", bool leadsOn = false) : base(parent, "table")
    {
        this.scorePin = scorePin;
        rows = new RecyclingList<LeagueRankItem>(this, Pitch, parent => new LeagueRankItem(parent) { LeadsOn = leadsOn }, Fill) { Place = Place.Fill(top: Head) };
        new Headings(this, scorePin switch { "cup" => "TROPHIES", "bat" => "RUNS", _ => "MEDALS" }) { Place = Place.AlongTop(Head) };
        own = new LeagueRankItem(this) { LeadsOn = leadsOn };
        own.SetActive(false);
        rows.Moved += _ => Follow();
    }

    public int UserRank { get; private set; }
    public int Count => entries.Count;

    /// <summary>Rows in the order of their places. A place that nobody holds is left out.</summary>
    public void PopulateLeagueRankingData(IEnumerable<RankItemData?> table, int promotionZone = 0, int stayingZone = int.MaxValue)
    {
        entries.Clear();
        (promotion, staying) = (-1, -1);
        foreach (var row in table)
        {
            if (row is null) continue;
            if (row.rank == promotionZone + 1 && promotionZone > 0) { promotion = entries.Count; entries.Add(null); }
            if (row.rank == stayingZone + 1) { staying = entries.Count; entries.Add(null); }
            entries.Add(row);
        }
        rows.Count = entries.Count;
        ShowOwn(entries.Find(static row => row is { isMine: true }));
    }

    public void PopulateLeagueRankingData(UserLeagueRecordsReply reply)
    {
        var league = LeagueApiFetch.Instance!;
        var (up, stay) = league.Zones(reply.UserRecords[0]);
        PopulateLeagueRankingData(Enumerable.Range(1, reply.Records.Count).Select(rank => league.GetRankItemDataOfUserAtRank(rank, reply)), up, stay);
    }

    /// <summary>The player's own row, also where the table does not reach down to him.</summary>
    public void ShowOwn(RankItemData? row)
    {
        own.SetActive(row != null);
        UserRank = row?.rank ?? 0;
        if (row == null) return;
        own.SetData(row, scorePin);
        own.Change = 0;
        Follow();
    }

    /// <summary>Brings a place into the middle.</summary>
    public void ScrollToPosition(int rank) => rows.ScrollTo(OffsetOf(rank), 0.5f).After(0.6f);

    /// <summary>The player's own row moves from where he stood before to where he stands now.</summary>
    public void ShowMove(int startRank)
    {
        own.Change = startRank - UserRank;
        rows.Offset = OffsetOf(startRank);
        // Long ways take no longer than they are fun.
        rows.ScrollTo(OffsetOf(UserRank), 0.5f + 0.02f * Math.Min(50, Math.Abs(UserRank - startRank))).After(0.6f);
    }

    protected override void Resized() => Follow();

    private float OffsetOf(int rank)
    {
        var index = entries.FindIndex(row => row?.rank == rank);
        // Whole rows stand at the upper edge: of a line between two zones nothing would be left but a sliver.
        var above = MathF.Round((index < 0 ? entries.Count : index) - (rows.Height / Pitch - 1) / 2);
        return Math.Clamp(above * Pitch, 0, rows.Range);
    }

    private void Follow()
    {
        if (!own.ActiveSelf) return;
        var index = entries.FindIndex(row => row?.rank == UserRank);
        var y = Math.Clamp((index < 0 ? entries.Count : index) * Pitch - rows.Offset, 0, MathF.Max(0, rows.Height - Pitch));
        var place = Place.AlongTop(Pitch, Head + y);
        if (own.Place != place) own.Place = place;
    }

    private void Fill(LeagueRankItem row, int index)
    {
        if (entries[index] is { } data) row.SetData(data, scorePin);
        else row.SetDivider(index == promotion ? 1 : index == staying ? -1 : 0);
    }

    /// <summary>What stands in each column.</summary>
    private sealed class Headings(SceneObject parent, string score) : PaintedWidget(parent, "headings")
    {
        protected override object? Appearance => score;

        protected override void Paint(Pen pen, SKRect box)
        {
            var y = box.Top + 12;
            foreach (var (text, x, align) in new[] { ("PLACE", box.Left + 54, Align.Centre), ("TEAM", box.Left + 200, Align.Left), ("PRIZE", box.Right - LeagueRankItem.Prize, Align.Left), (score, box.Right - 28, Align.Right) })
                pen.Text(text, x, y, Style.Strong, pen.Theme[Colour.Quiet], align, size: pen.Theme.Smallest);
        }
    }
}
