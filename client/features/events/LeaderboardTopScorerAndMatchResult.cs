/*
 * Shows the result of the last ended event, with the player's matches and a continue button at the
 * left and the final table at the right. SetData fills the title, table and matches from the given
 * rows and from EventAPIFetch; Show then makes it visible and scrolls to the player's rank.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What stays of an event that is over: its final table, and the player's own matches.</summary>
public sealed class LeaderboardTopScorerAndMatchResult : Widget
{
    private readonly Label title;
    private readonly TopScorerMatchInfo topScorerMatchInfo;
    private readonly LeagueTable table;

    public LeaderboardTopScorerAndMatchResult(SceneObject parent, Action onTapToContinue) : base(parent, "final table")
    {
        var left = new Column(this) { Place = Place.Left(0, 560, 0, 90), Gap = 20 };
        title = new Label(left, "", Style.Title, Colour.White) { Outline = 6, Drop = 5, Size = new(560, 150) };
        topScorerMatchInfo = new TopScorerMatchInfo(left);
        new Button(this, "CONTINUE", onTapToContinue, Role.Primary) { Place = Place.BottomLeft(88, 0), Name = "leave results" };
        var pad = new Panel(this) { Place = Place.Fill(left: 600), Seam = false };
        table = new LeagueTable(pad, "bat") { Place = Place.Fill(28) };
    }

    public void SetData(IEnumerable<RankItemData?> final)
    {
        title.Text = $"{EventAPIFetch.NameOf(EventAPIFetch.Instance.LastEndedEvent)}\nFINAL TABLE";
        table.PopulateLeagueRankingData(final);
        // With isOver set, no match is marked as the next one, whatever the attempt count says.
        topScorerMatchInfo.SetMatchScoresAndStars(EventAPIFetch.Instance.LastEntry, isOver: true);
    }

    /// <summary>
    /// Call SetData first, since the scroll uses the rank that the table holds.
    /// </summary>
    public void Show()
    {
        SetActive(true);
        table.ScrollToPosition(table.mUserRank);
    }
}
