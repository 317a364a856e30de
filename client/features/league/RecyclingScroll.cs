using Quorvale.Engine;

namespace Quorvale;

/// <summary>The players with the most trophies. It asks for them each time it is shown, and keeps what it has when no answer comes.</summary>
public sealed class RecyclingScroll : Widget
{
    private readonly LeagueTable table;
    private readonly Label nothing;

    public RecyclingScroll(SceneObject? parent) : base(parent, "top players")
    {
        Place = Place.Fill();
        table = new LeagueTable(this, "cup") { Place = Place.Fill() };
        nothing = new Label(this, "THE TABLE CANNOT BE READ JUST NOW", Style.Heading, Colour.Quiet) { Place = Place.Centre() };
        nothing.SetActive(false);
    }

    public int totalCount => table.Count;

    public async Task Init()
    {
        var reply = await LeagueApiFetch.GetLeaderboardRecords();
        if (IsDestroyed) return;
        nothing.SetActive(reply == null && table.Count == 0);
        if (reply == null) return;
        table.Populate(reply.Records.Select(record => LeagueApiFetch.GetTopPlayerRankItemDataOfUserAtRank((int)record.Rank, reply)));
        if (reply.UserRecords is [var own, ..]) table.ShowOwn(LeagueApiFetch.GetTopPlayerRankItemDataOfUserAtRank((int)own.Rank, reply));
        table.ScrollToRank(table.UserRank);
    }
}
