using Api;

namespace Quorvale;

public sealed class LeaderboardConfigHolder
{
    public List<Leaderboard> leaderboardConfig { get; } = [];

    public Leaderboard? GetCurrentLeaderboard => leaderboardConfig.Count > 0 ? leaderboardConfig[0] : null;

    public void Update(GetLeaderboardListReply reply)
    {
        leaderboardConfig.Clear();
        leaderboardConfig.AddRange(reply.Details);
    }
}
