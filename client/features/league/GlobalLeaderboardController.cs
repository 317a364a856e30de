using Quorvale.Engine;

namespace Quorvale;

/// <summary>The players with the most trophies. It asks for them each time it is shown, and keeps what it has when no answer comes.</summary>
public sealed class GlobalLeaderboardController : Widget
{
    private readonly LeagueTable table;
    private readonly Label nothing;
    private long closes;
    private int movedFrom;

    public GlobalLeaderboardController(SceneObject? parent) : base(parent, "top players")
    {
        Place = Place.Fill();
        table = new LeagueTable(this, "cup", leadsOn: true, hasPodium: true) { Place = Place.Fill() };
        nothing = new Label(this, "COULDN'T LOAD THE TABLE", Style.Heading, Colour.Quiet) { Place = Place.Centre() };
        nothing.SetActive(false);
    }

    /// <summary>How the last table has ended for the player: a prize waits there, or it was closed while he looked on.</summary>
    public event Action<Api.LeaderboardRecord>? Ended;

    /// <summary>The player's own row; nothing until it was read.</summary>
    public Api.LeaderboardRecord? Own { get; private set; }

    /// <summary>He looks at it now.</summary>
    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        if (IsActive && movedFrom > 0) ShowMove();
    }

    private void ShowMove()
    {
        table.ShowMove(movedFrom);
        movedFrom = 0;
        Preferences.Set(Constants.PlayerPrefNames.LbRankChangeBy, (int)Own!.Rank);
    }

    /// <param name="scrolls">To the player's own row; not where somebody only comes back to the table.</param>
    public async Task Init(bool scrolls = true)
    {
        var reply = await LeagueApiFetch.GetLeaderboardRecords();
        if (IsDestroyed) return;
        nothing.SetActive(reply == null && table.Count == 0);
        if (reply == null) return;
        table.PopulateLeagueRankingData(reply.Records.Select(record => LeagueApiFetch.GetTopPlayerRankItemDataOfUserAtRank((int)record.Rank, reply)));
        if (reply.UserRecords is not [var own, ..] ends) return;
        var end = ends.Count > 1 ? ends[1] : AppService.ServerTimeStamp >= closes ? Own : null;
        (Own, closes) = (own, AppService.ServerTimeStamp + (long)DataContainer.Instance.leaderboardConfigHolder.TimeLeft.TotalSeconds);
        table.ShowOwn(LeagueApiFetch.GetTopPlayerRankItemDataOfUserAtRank((int)own.Rank, reply));
        // He sees how far he has moved since he was here last.
        var before = Preferences.GetInt(Constants.PlayerPrefNames.LbRankChangeBy);
        movedFrom = before > 0 && before != (int)own.Rank ? before : 0;
        if (movedFrom == 0) Preferences.Set(Constants.PlayerPrefNames.LbRankChangeBy, (int)own.Rank);
        if (movedFrom > 0 && IsActive) ShowMove();
        else if (scrolls) table.ScrollToPosition(table.mUserRank);
        if (end != null) Ended?.Invoke(end);
    }
}
