using Api;

namespace Quorvale;

public sealed class LeaderboardConfigHolder
{
    public List<Leaderboard> leaderboardConfig { get; } = [];

    public Leaderboard? GetCurrentLeaderboard => leaderboardConfig.Count > 0 ? leaderboardConfig[0] : null;

    /// <summary>Tables that whoever runs the server has opened beside it: a club night, a season.</summary>
    public IEnumerable<Leaderboard> Others => leaderboardConfig.Skip(1).Where(static board => TimeLeftOf(board) > TimeSpan.Zero);

    public static TimeSpan TimeLeftOf(Leaderboard board) =>
        board.StartTime <= AppService.ServerTimeStamp ? TimeUtils.GetTimeRemaining(board.EndTime) : TimeSpan.Zero;

    /// <summary>How long the table stays open. The next one begins at once.</summary>
    public TimeSpan TimeLeft => GetCurrentLeaderboard is { Duration: > 0 } board
        ? TimeSpan.FromSeconds(board.Duration - Math.Max(0, AppService.ServerTimeStamp - board.StartTime) % board.Duration) : TimeSpan.Zero;

    public void UpdateScriptableLeaderboardConfigFromApi(GetLeaderboardListReply reply)
    {
        leaderboardConfig.Clear();
        leaderboardConfig.AddRange(reply.Details);
    }
}
