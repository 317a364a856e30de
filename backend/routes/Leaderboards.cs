using Api;

namespace Quorvale.Backend;

/// <summary>The table of trophies: all players, and computer teams below and between them so that it is never empty.</summary>
internal static class Leaderboards
{
    private const int Rows = 100;

    /// <summary>How many periods of the table have passed.</summary>
    public static long Period(Call call)
    {
        var board = call.Data.Leaderboards.Details[0];
        return (call.Now - board.StartTime) / board.Duration;
    }

    public static GetLeaderboardListReply List(Call call, GetLeaderboardListRequest request)
    {
        var list = call.Data.Leaderboards.Clone();
        foreach (var board in list.Details) board.EndTime = board.StartTime + (Period(call) + 1) * board.Duration;
        return list;
    }

    public static LeaderboardRecordList Records(Call call, Asked asked)
    {
        var board = Board(call, asked["leaderboard_id"]);
        var limit = asked["limit"] == "" ? Rows : Math.Clamp(asked.Int("limit"), 1, Rows);
        var random = new Random((int)Period(call));
        var rows = call.Store.BestPlayers(Rows, static data => Row(User.Parser.ParseFrom(data))).Select(static row => row.Clone()).ToList();
        for (var i = 0; i < Rows; i++)
            rows.Add(new LeaderboardRecord
            {
                UserId = $"rival_{i}", Username = Rivals.Name(call.Data, random), Score = RivalScore(i), TeamBadge = Rivals.Badge(call.Data, random),
                AcademyLevel = 1 + (Rows - i) / 8, MatchWins = RivalScore(i) / 9 + random.Next(6), WinStreak = random.Next(6),
            });
        rows = [.. rows.OrderByDescending(row => row.Score).Take(limit)];
        for (var i = 0; i < rows.Count; i++) (rows[i].Rank, rows[i].LeaderboardId) = (i + 1, board.LeaderboardId);
        return new LeaderboardRecordList { Records = { rows }, UserRecords = { Own(call, asked) }, Total = rows.Count };
    }

    public static LeaderboardRecord Own(Call call, Asked asked)
    {
        var row = Row(call.Player);
        row.LeaderboardId = Board(call, asked["leaderboard_id"]).LeaderboardId;
        row.Rank = 1 + call.Store.PlayersAbove((int)row.Score) + Enumerable.Range(0, Rows).Count(i => RivalScore(i) > row.Score);
        return row;
    }

    /// <summary>The prize for the period that has just ended, by the place held now; once for each period.</summary>
    public static ClaimRewardReply Claim(Call call, ClaimLeaderboardRewardRequest request)
    {
        var board = Board(call, request.LeaderboardId);
        var period = Period(call);
        if (call.Player.CreateTime.Seconds >= board.StartTime + period * board.Duration) throw new Refusal(409, "THIS TABLE IS STILL OPEN");
        return call.Once("table_reward", period.ToString(), () =>
        {
            var rank = Own(call, new Asked(new() { ["leaderboard_id"] = [board.LeaderboardId] })).Rank;
            if (!board.RankRewards.TryGetValue(rank.ToString(), out var prize)) throw new Refusal(403, "NO PRIZE FOR THIS PLACE");
            var rewards = new Rewards(call, call.Player);
            foreach (var reward in prize.Rewards) rewards.Add(reward.Type, reward.Id, reward.Unit);
            return rewards.As<ClaimRewardReply>();
        });
    }

    private static Leaderboard Board(Call call, string id) => call.Data.Leaderboards.Details.FirstOrDefault(board => board.LeaderboardId == id) ?? throw Refusal.Unknown("table");

    private static int RivalScore(int place) => (Rows - place) * (Rows - place) / 5;

    private static LeaderboardRecord Row(User user) => new()
    {
        UserId = user.Id, Username = user.Username, Score = user.CloudData.Trophy, TeamBadge = user.ProfileImage,
        AcademyLevel = user.CloudData.AcademyLevel, MatchWins = user.CloudData.GamesWon, WinStreak = user.CloudData.WinStreak,
    };
}
