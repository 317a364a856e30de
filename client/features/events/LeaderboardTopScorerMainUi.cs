/*
 * Loads the table of the running event and shows the player's row in it, with the move since the
 * rank kept in Preferences. The owner calls PopulateLeaderboardRankingData, and the refresh key
 * runs the same method through Refresh, which also reports a failure.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The table of the running event. The player's own row tells how he has moved since he looked last.</summary>
public sealed class LeaderboardTopScorerMainUi : Widget
{
    private const string LastRank = Constants.PlayerPrefNames.TopScorerSessionLastRank;
    private const float RefreshCooldown = 5;

    private readonly LeagueTable table;
    private readonly KeyButton refreshLeagueButton;
    private readonly Spinner waiting;

    /// <param name="keys">Where the one stands that reads it anew.</param>
    public LeaderboardTopScorerMainUi(SceneObject parent, SceneObject keys) : base(parent, "event table")
    {
        var pad = new Panel(this) { Place = Place.Fill(), Seam = false };
        table = new LeagueTable(pad, "bat", hasPodium: true) { Place = Place.Fill(28) };
        waiting = new Spinner(pad) { Place = Place.Centre() };
        // Its parent is the given keys object, so the key stands outside this widget, though it is
        // run from here.
        refreshLeagueButton = new KeyButton(keys, "refresh", () => _ = Refresh()) { Size = new(88), Name = "refresh table" };
    }

    public int UserRank => table.mUserRank;

    private static EventAPIFetch Event => EventAPIFetch.Instance;

    /// <returns>Whether it could be read.</returns>
    public async Task<bool> PopulateLeaderboardRankingData()
    {
        if (Event.CurrentEvent is not { } now || await Event.FetchEventLeaderboard(now) is not { } reply) return false;
        // The reply did come, so a widget destroyed during the wait counts as read, and the caller
        // reports no trouble.
        if (IsDestroyed) return true;
        waiting.SetActive(false);
        table.PopulateLeagueRankingData(reply.Rows);
        table.ShowOwn(reply.Own);
        // Read before the new rank overwrites it. Zero counts as no earlier rank: 9 before and 4
        // now shows the move from 9, while 4 and 4, or 0 and 4, only scrolls to 4.
        var before = Preferences.GetInt(LastRank);
        Preferences.Set(LastRank, reply.Rank);
        if (before > 0 && before != reply.Rank) table.ShowMove(before);
        else table.ScrollToPosition(reply.Rank);
        return true;
    }

    private async Task Refresh()
    {
        refreshLeagueButton.IsEnabled = false;
        // The pause runs from the click and not from the reply, so a quick answer doesn't free the
        // key sooner.
        this.After(RefreshCooldown, () => refreshLeagueButton.IsEnabled = true);
        if (!await PopulateLeaderboardRankingData()) Trouble.Tell();
    }
}
