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
    private const float Pitch = LeagueRankItem.High, Head = 38, UntilItMoves = 0.6f;

    private readonly List<RankItemData?> entries = [];
    private readonly RecyclingList<LeagueRankItem> rows;
    private readonly LeagueRankItem own;
    private readonly string scorePin;
    private readonly LeaguePodium? podium;
    private readonly Headings headings;
    private RankItemData? mine;
    private int promotion, staying, start, above;
    private float at;
    private bool isMoving, isFloor;

    /// <param name="leadsOn">A press on a row shows who that is.</param>
    /// <param name="hasPodium">The first three stand above all others, wherever one looks.</param>
    public LeagueTable(SceneObject? parent, string scorePin = "medal", bool leadsOn = false, bool hasPodium = false) : base(parent, "table")
    {
        this.scorePin = scorePin;
        rows = new RecyclingList<LeagueRankItem>(this, Pitch, parent => new LeagueRankItem(parent) { LeadsOn = leadsOn }, Fill)
        {
            Place = Place.Fill(top: Head),
        };
        headings = new Headings(this, scorePin switch { "cup" => "TROPHIES", "bat" => "RUNS", _ => "MEDALS" }) { Place = Place.AlongTop(Head) };
        if (hasPodium) podium = new LeaguePodium(this, scorePin) { Place = Place.AlongTop(LeaguePodium.High) };
        podium?.SetActive(false);
        own = new LeagueRankItem(this) { LeadsOn = leadsOn };
        own.SetActive(false);
        rows.Moved += _ => Follow();
    }

    /// <summary>On his way to where he stands now the player has come to this place.</summary>
    public event Action<int>? Passed;

    /// <summary>Where the rows begin.</summary>
    private float Top => above > 0 ? LeaguePodium.High + Theme.Current.Space.S : Head;

    public int mUserRank { get; private set; }
    public int Count => entries.Count;

    /// <summary>Rows in the order of their places. A place that nobody holds is left out.</summary>
    public void PopulateLeagueRankingData(IEnumerable<RankItemData?> table, int promotionZone = 0, int stayingZone = int.MaxValue)
    {
        entries.Clear();
        (promotion, staying) = (-1, -1);
        RankItemData[] all = [.. table.OfType<RankItemData>()];
        ShowPodium(all);
        foreach (var row in all)
        {
            if (row.rank <= above) continue;
            if (row.rank == promotionZone + 1 && promotionZone > 0) { promotion = entries.Count; entries.Add(null); }
            if (row.rank == stayingZone + 1) { staying = entries.Count; entries.Add(null); }
            entries.Add(row);
        }
        rows.Count = entries.Count;
        ShowOwn(Array.Find(all, static row => row.isMine));
    }

    /// <summary>Nobody climbs on it where hardly anybody plays.</summary>
    private void ShowPodium(RankItemData[] all)
    {
        if (podium == null) return;
        var first = all.TakeWhile(static (row, index) => row.rank == index + 1).Take(LeaguePodium.Places).ToArray();
        above = first.Length == LeaguePodium.Places && all.Length > 2 * LeaguePodium.Places ? LeaguePodium.Places : 0;
        podium.SetActive(above > 0);
        headings.SetActive(above == 0);
        rows.Place = Place.Fill(top: Top);
        if (above > 0) podium.Show(first);
    }

    public void PopulateLeagueRankingData(UserLeagueRecordsReply reply)
    {
        var league = LeagueApiFetch.Instance!;
        isFloor = LeagueApiFetch.IsLowest(reply.UserRecords[0]);
        var (up, stay) = league.Zones(reply.UserRecords[0]);
        PopulateLeagueRankingData(Enumerable.Range(1, reply.Records.Count).Select(rank => league.GetRankItemDataOfUserAtRank(rank, reply)), up, stay);
    }

    /// <summary>The player's own row, also where the table does not reach down to him.</summary>
    public void ShowOwn(RankItemData? row)
    {
        this.CancelTweens();
        isMoving = false;
        own.SetActive(row != null && row.rank > above);
        mUserRank = row?.rank ?? 0;
        mine = row;
        if (row == null) return;
        own.SetData(row, scorePin);
        own.Change = 0;
        Follow();
    }

    /// <summary>Brings a place into view.</summary>
    public void ScrollToPosition(int rank) => rows.ScrollTo(GetYFromRank(rank), 0.5f).After(0.6f);

    /// <summary>The player's own row climbs from where it stood before to where it stands now, or falls, and the others make room.</summary>
    public void ShowMove(int startRank)
    {
        if (mUserRank <= above)
        {
            podium!.Greet(mUserRank);
            return;
        }
        own.Change = startRank - mUserRank;
        rows.Offset = GetYFromRank(startRank);
        (start, isMoving) = (PlaceOf(startRank), true);
        Climb(0);
        // Long ways take no longer than they are fun.
        var seconds = 1 + 0.02f * Math.Min(50, Math.Abs(mUserRank - startRank));
        rows.ScrollTo(GetYFromRank(mUserRank), seconds).With(Eases.SineInOut).After(UntilItMoves);
        this.Tween(seconds, Climb).With(Eases.SineInOut).After(UntilItMoves).Then(() =>
        {
            isMoving = false;
            rows.Count = entries.Count;
            Follow();
            own.Punch(1.03f, 0.3f);
        });
    }

    private void Climb(float share)
    {
        var end = PlaceOf(mUserRank);
        at = start + (end - start) * share;
        var rank = mUserRank + (int)MathF.Round(own.Change * (1 - share));
        if (rank != own.Rank) own.SetData(mine! with { rank = rank }, scorePin);
        Passed?.Invoke(rank);
        foreach (var (row, index) in rows.Visible)
        {
            row.Opacity = index == end ? 0 : 1;
            // Whoever is passed comes into the place behind him.
            var aside = index > end && index <= start ? Math.Clamp(at - index + 1, 0, 1)
                : index < end && index >= start ? -Math.Clamp(index + 1 - at, 0, 1)
                : 0;
            row.Place = Place.AlongTop(Pitch, (index - aside) * Pitch);
        }
        Follow();
    }

    protected override void Resized() => Follow();

    /// <summary>Among the rows and lines; below them all where nobody holds it.</summary>
    private int PlaceOf(int rank) => rank <= above ? 0 : entries.FindIndex(row => row?.rank == rank) is >= 0 and var index ? index : entries.Count;

    /// <summary>Whoever is in view from the top of the table sees it from there, all others in the middle.</summary>
    private float GetYFromRank(int rank)
    {
        if ((PlaceOf(rank) + 1) * Pitch <= rows.Height) return 0;
        // Whole rows stand at the upper edge: of a line between two zones nothing would be left but a sliver.
        var above = MathF.Round(PlaceOf(rank) - (rows.Height / Pitch - 1) / 2);
        return Math.Clamp(above * Pitch, 0, rows.Range);
    }

    private void Follow()
    {
        if (!own.ActiveSelf) return;
        var y = Math.Clamp((isMoving ? at : PlaceOf(mUserRank)) * Pitch - rows.Offset, 0, MathF.Max(0, rows.Height - Pitch));
        var place = Place.AlongTop(Pitch, Top + y);
        if (own.Place != place) own.Place = place;
    }

    private void Fill(LeagueRankItem row, int index)
    {
        row.Opacity = 1;
        if (entries[index] is { } data) row.SetData(data, scorePin);
        else row.SetDivider(index == promotion ? 1 : index == staying ? -1 : 0, isFloor);
    }

    /// <summary>What stands in each column.</summary>
    private sealed class Headings(SceneObject parent, string score) : PaintedWidget(parent, "headings")
    {
        protected override object? Appearance => score;

        protected override void Paint(Pen pen, SKRect box)
        {
            var y = box.Top + 12;
            foreach (var (text, x, align) in new[] { ("PLACE", box.Left + 54, Align.Centre), ("TEAM", box.Left + 210, Align.Left),
                (score == "TROPHIES" ? "TOP 10 PRIZE" : "PRIZE", box.Right - LeagueRankItem.Prize, Align.Left), (score, box.Right - 28, Align.Right) })
                pen.Text(text, x, y, Style.Strong, pen.Theme[Colour.Quiet], align, size: pen.Theme.Smallest);
        }
    }
}
