using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale;

// How the player stands: in his league, and among all players.
public sealed partial class LobbyWindow
{
    private string amongAll = "";

    /// <summary>Whoever has not played in one yet begins in the lowest.</summary>
    private void ShowLeague() => league.Standing = LeagueApiFetch.Instance?.getCurrentLeagueInfo is { UserRecords: [{ } mine, ..] }
        ? ((Leagues)mine.LeagueTier, (Division)mine.LeagueDivision) : (Leagues.Beginner, Division.One);

    /// <summary>How many places the player has moved since he was here last. Without an answer the old word stays.</summary>
    private async Task FetchLeagueUserRank()
    {
        if (LeagueApiFetch.Instance is not { } fetch || await fetch.GetCurrentLeagueInfo() is not { UserRecords: [{ } mine, ..] } || IsDestroyed) return;
        ShowLeague();
        fetch.ShowLastLeague();
        var (rank, before) = ((int)mine.Rank, Preferences.GetInt(Constants.PlayerPrefNames.LeagueRankChangeBy));
        league.Flag = "";
        if (rank <= 0) return;
        Preferences.Set(Constants.PlayerPrefNames.LeagueRankChangeBy, rank);
        if (await LeagueApiFetch.HasTablePrize() && !IsDestroyed)
        {
            (league.Flag, league.FlagRole) = ("PRIZE", Role.Gain);
            return;
        }
        // Nobody has fallen in a week in which he has not played yet.
        if (before <= 0 || before == rank || mine.Score <= 0) return;
        (league.Flag, league.FlagRole) = rank < before ? ($"UP {before - rank}", Role.Gain) : ($"DOWN {rank - before}", Role.Danger);
    }

    private string StandingInWords => $"Your place this week, among players like you.\nThe best move up a league.{amongAll}";

    /// <summary>Asked for whoever points at his league. Without an answer he reads of the league only.</summary>
    private async Task FetchLbUserRank()
    {
        var board = DataContainer.Instance.leaderboardConfigHolder.GetCurrentLeaderboard;
        var own = board == null ? null : await NetworkService.ApiService.GetLeaderboardUserRankAsync(board.LeaderboardId);
        amongAll = own is { Rank: > 0 } ? $"\nAmong all players: place {own.Rank}{MoveAmongAll((int)own.Rank)}." : "";
    }

    /// <summary>Since he last looked at that table, which remembers the place.</summary>
    private static string MoveAmongAll(int rank)
    {
        var before = Preferences.GetInt(Constants.PlayerPrefNames.LbRankChangeBy);
        return before <= 0 || before == rank ? "" : before > rank ? $", {before - rank} up" : $", {rank - before} down";
    }
}
