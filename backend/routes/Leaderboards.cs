using Api;

namespace Quorvale.Backend;

/// <summary>The table of trophies: all players, and computer teams below and between them so that it is never empty.</summary>
internal static class Leaderboards
{
    /// <summary>The number under which games ask for the tables.</summary>
    public const int Set = 14;

    private const int Rows = 100;
    private const string Open = "open table", Final = "final table", Paid = "table_reward";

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
        list.Details.Add(Boards.All(call));
        return list;
    }

    public static LeaderboardRecordList Records(Call call, Asked asked) => Records(call, asked, asked["leaderboard_id"]);

    public static LeaderboardRecordList Records(Call call, Asked asked, string id)
    {
        if (Boards.Find(call, id) != null)
        {
            var all = Wanted(asked, Boards.Rows(call, id)).ToArray();
            return new LeaderboardRecordList
            {
                Records = { all.Take(asked.Limit(Rows)) }, UserRecords = { all.Where(row => row.UserId == call.PlayerId) }, Total = all.Length,
            };
        }
        Settle(call);
        var board = Board(call, id);
        var rows = call.Store.BestPlayers(Rows, static data => Row(User.Parser.ParseFrom(data))).Select(static row => row.Clone()).Concat(Teams(call)).ToList();
        if (!rows.Exists(row => row.UserId == call.PlayerId)) rows.Add(Row(call.Player));
        // Among equals everybody sees himself in front: that is the place which he is told, and whose prize he gets.
        rows = [.. rows.OrderByDescending(row => row.Score).ThenByDescending(row => row.UserId == call.PlayerId)];
        for (var i = 0; i < rows.Count; i++) (rows[i].Rank, rows[i].LeaderboardId) = (i + 1, board.LeaderboardId);
        rows = [.. Wanted(asked, rows).Take(asked.Limit(Rows))];
        var reply = new LeaderboardRecordList { Records = { rows }, UserRecords = { Own(call, id) }, Total = rows.Count };
        // Behind his own row stands how the last table has ended for him, as long as its prize waits.
        if (LastEnd(call) is { } end && call.Store.Bytes(call.PlayerId, Paid, $"{LastPeriod(call)}") == null) reply.UserRecords.Add(end);
        return reply;
    }

    /// <summary>All rows, or only those of the players who are named.</summary>
    private static IEnumerable<LeaderboardRecord> Wanted(Asked asked, IEnumerable<LeaderboardRecord> rows) =>
        asked.All("user_ids") is { Count: > 0 } named ? rows.Where(row => named.Contains(row.UserId)) : rows;

    /// <summary>Those who fill the table.</summary>
    public static IEnumerable<LeaderboardRecord> Teams(Call call)
    {
        var random = new Random((int)Period(call));
        var names = Rivals.Names(call.Data, random, Rows);
        for (var i = 0; i < Rows; i++)
        {
            // Nobody has trophies without a victory.
            var wins = Math.Max(RivalScore(i) / 9 + random.Next(6), RivalScore(i) > 0 ? 1 : 0);
            yield return new LeaderboardRecord
            {
                UserId = $"{Rivals.OfTable}{i}", Username = names[i], Score = RivalScore(i), TeamBadge = Rivals.Badge(call.Data, names[i]),
                AcademyLevel = 1 + (Rows - i) / 8, MatchWins = wins, WinStreak = random.Next(Math.Min(wins, 5) + 1),
                MatchCharacters = { Rivals.Face(call.Data, names[i], Rivals.TourFor(call.Data, RivalScore(i))) },
            };
        }
    }

    /// <summary>Those who stand next to somebody, and he himself.</summary>
    public static LeaderboardRecordList Around(Call call, Asked asked)
    {
        const int neighbours = 5;
        var rows = Records(call, new Asked([]), asked["leaderboardId"]).Records;
        var place = rows.ToList().FindIndex(row => row.UserId == asked["userId"]);
        if (place < 0) return new LeaderboardRecordList { UserRecords = { asked["userId"] == call.PlayerId ? [Own(call, asked["leaderboardId"])] : [] } };
        return new LeaderboardRecordList
        {
            Records = { rows.Skip(place - neighbours).Take(Math.Min(place, neighbours) + 1 + neighbours) }, UserRecords = { rows[place] }, Total = rows.Count,
        };
    }

    public static LeaderboardRecord Own(Call call, Asked asked) => Own(call, asked["leaderboard_id"]);

    private static LeaderboardRecord Own(Call call, string id)
    {
        if (Boards.Find(call, id) != null)
            return Boards.Rows(call, id).FirstOrDefault(row => row.UserId == call.PlayerId) ?? new LeaderboardRecord
            {
                LeaderboardId = id, UserId = call.PlayerId,
            };
        var row = Row(call.Player);
        row.LeaderboardId = Board(call, id).LeaderboardId;
        row.Rank = RankOf(call, row);
        return row;
    }

    /// <summary>The prize for the period that has just ended, by the place at its end; once.</summary>
    public static ClaimRewardReply Claim(Call call, ClaimLeaderboardRewardRequest request)
    {
        if (Boards.Find(call, request.LeaderboardId) != null) throw new Refusal(403, "THE PRIZES OF THIS TABLE COME BY MAIL");
        Settle(call);
        var board = Board(call, request.LeaderboardId);
        return call.Once(Paid, $"{LastPeriod(call)}", () =>
            new Rewards(call, call.Player).All(board.RankRewards[(LastEnd(call) ?? throw new Refusal(403, "NO PRIZE FOR THIS PLACE")).Rank.ToString()].Rewards)
            .As<ClaimRewardReply>());
    }

    /// <summary>
    /// Once the time of a table is over, its places with a prize are written down. Trophies change only after this was asked, so it does not
    /// matter how late that is. Who did not take his prize until now gets it by mail.
    /// </summary>
    public static void Settle(Call call)
    {
        var period = Period(call);
        var known = call.Store.Bytes("", Open, "");
        var open = known == null ? period : BitConverter.ToInt64(known);
        if (known != null && open == period) return;
        call.Store.Put("", Open, "", BitConverter.GetBytes(period));
        if (open >= period) return;
        var board = call.Data.Leaderboards.Details[0];
        foreach (var winner in call.Store.GetAll<LeaderboardRecord>("", Final))
        {
            if (call.Store.Bytes(winner.UserId, Paid, winner.Data) == null)
                Mail.Send(call, winner.UserId, $"table_{winner.Data}", "Badge_2D_Crown", "YOU WERE AT THE TOP",
                    $"Place {winner.Rank} of all players, and nobody came to fetch this.", board.RankRewards[winner.Rank.ToString()].Rewards);
            call.Store.Drop("", Final, winner.UserId);
        }
        foreach (var row in call.Store.BestPlayers(Rows, static data => Row(User.Parser.ParseFrom(data))))
        {
            var (end, rank) = (row.Clone(), RankOf(call, row));
            if (!board.RankRewards.ContainsKey($"{rank}")) continue;
            (end.Rank, end.Data, end.LeaderboardId) = (rank, $"{open}", board.LeaderboardId);
            call.Store.Put("", Final, end.UserId, end);
        }
    }

    /// <summary>How the last table ended for the player, if he has won something there.</summary>
    private static LeaderboardRecord? LastEnd(Call call) => call.Store.Get<LeaderboardRecord>("", Final, call.PlayerId);
    private static string LastPeriod(Call call) => LastEnd(call)?.Data ?? "";

    private static long RankOf(Call call, LeaderboardRecord row) =>
        1 + call.Store.PlayersAbove((int)row.Score) + Enumerable.Range(0, Rows).Count(i => RivalScore(i) > row.Score);

    private static Leaderboard Board(Call call, string id) =>
        call.Data.Leaderboards.Details.FirstOrDefault(board => board.LeaderboardId == id) ?? throw Refusal.Unknown("table");

    private static int RivalScore(int place) => (Rows - place) * (Rows - place) / 5;

    private static LeaderboardRecord Row(User user) => new()
    {
        UserId = user.Id, Username = user.Username, Score = user.CloudData.Trophy, TeamBadge = user.ProfileImage,
        AcademyLevel = user.CloudData.AcademyLevel, MatchWins = user.CloudData.GamesWon, WinStreak = user.CloudData.WinStreak,
        MatchCharacters = { Rivals.Face(user) },
    };
}
