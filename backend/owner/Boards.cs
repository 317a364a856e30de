/*
 * Keeps score tables that the owner defines, each as one record in OwnersBook, with the scores of
 * a table under a kind of their own built from its id. Create checks and stores a table, Add works
 * out one player's new score, and Delete removes table and scores together. Places are not stored:
 * Rows works them out at each reading, and Settle uses them to mail the calling player his prize.
 */
using Api;
using Google.Protobuf.WellKnownTypes;

namespace Quorvale.Backend;

/// <summary>
/// Tables that the owner keeps himself, beside the one of trophies. They hold the scores that he writes there, and bring their prizes when they end.
/// </summary>
internal static class Boards
{
    private const string Own = "own tables", Scores = "scores of ";
    private const int MostRows = 100, MostScore = 1_000_000_000;

    public static IEnumerable<Leaderboard> All(Call call) => OwnersBook.All<Leaderboard>(call, Own);

    public static Leaderboard? Find(Call call, string id) => OwnersBook.Get<Leaderboard>(call, Own, id);

    /// <summary>
    /// OrderByDescending keeps the stored order among equal scores, and every row gets its own
    /// place: 50, 70, 70 become places 1 and 2 for the two 70s and 3 for the 50. Name, badge and
    /// level come from the player as he is now; the stored row only helps out when he is not found.
    /// </summary>
    public static LeaderboardRecord[] Rows(Call call, string id)
    {
        LeaderboardRecord[] rows = [.. OwnersBook.All<LeaderboardRecord>(call, Scores + id).OrderByDescending(static row => row.Score)];
        for (var i = 0; i < rows.Length; i++)
        {
            var player = call.Find(rows[i].UserId);
            (rows[i].Rank, rows[i].Username, rows[i].TeamBadge, rows[i].AcademyLevel) = (i + 1, player?.Username ?? rows[i].Username,
                player?.ProfileImage ?? rows[i].TeamBadge, player?.CloudData.AcademyLevel ?? rows[i].AcademyLevel);
            if (player != null) rows[i].MatchCharacters.Add(Rivals.Face(player));
        }
        return rows;
    }

    /// <summary>Who stands on a place with a prize when a table ends finds it in his mail.</summary>
    public static void Settle(Call call)
    {
        // Nothing here marks a table as settled. The mail's id is made of table and end time, so
        // each run for the same ending names the same letter, while a table given a new end gets a
        // new one. Prizes are looked up by the place as text, "1" for the first.
        foreach (var board in All(call).Where(board => board.EndTime <= call.Now))
            if (Rows(call, board.LeaderboardId).FirstOrDefault(row => row.UserId == call.PlayerId) is { } own
                && board.RankRewards.TryGetValue($"{own.Rank}", out var prize))
                Mail.Send(call, call.PlayerId, $"board_{board.LeaderboardId}_{board.EndTime}", "Badge_2D_Crown", "WELL PLAYED",
                    $"{board.Title} is over, and you made place {own.Rank}.", prize.Rewards);
    }

    /// <summary>The same id again changes the table. Its scores stay.</summary>
    public static Empty Create(Call call, Leaderboard board)
    {
        if (board.LeaderboardId == "") board.LeaderboardId = board.Key;
        // An id that a trophy table has is refused, because Add turns such ids away before it
        // looks here.
        if (board.LeaderboardId is not { Length: > 0 and <= 40 } || call.Data.Leaderboards.Details.Any(usual => usual.LeaderboardId == board.LeaderboardId))
            throw new Refusal(400, "A TABLE NEEDS AN ID OF ITS OWN");
        if (board.Title.Length is 0 or > 40) throw new Refusal(400, "A TITLE HAS 1 TO 40 LETTERS");
        // Times left at 0 are filled in before they are checked: a start of 1000 with a duration
        // of 600 ends at 1600. With neither end nor duration the end stays 0 and is refused below.
        if (board.StartTime == 0) board.StartTime = call.Now;
        if (board.EndTime == 0 && board.Duration > 0) board.EndTime = board.StartTime + board.Duration;
        if (board.EndTime <= Math.Max(board.StartTime, call.Now)) throw new Refusal(400, "A TABLE ENDS AFTER NOW AND ITS START");
        foreach (var (rank, prizes) in board.RankRewards)
            if (!int.TryParse(rank, out var place) || place is < 1 or > MostRows
                || prizes.Rewards.Any(prize => prize.Unit < 1 || call.Data.KnowsReward(prize.Type, prize.Id) != true))
                throw new Refusal(400, $"THE PRIZE FOR PLACE '{rank}' IS NOT POSSIBLE");
        (board.Enabled, board.MaxSize) = (true, board.MaxSize is > 0 and <= MostRows ? board.MaxSize : MostRows);
        OwnersBook.Put(call, Own, board.LeaderboardId, board);
        OwnersBook.Renew(call, Leaderboards.Set);
        return new Empty();
    }

    /// <summary>
    /// A season becomes a plain table and passes the same checks. A missing duration counts as 0,
    /// so the season must then bring its own end.
    /// </summary>
    public static Empty Create(Call call, Season season) => Create(call, new Leaderboard
    {
        LeaderboardId = season.SId, Key = season.Key, Title = season.Title, Description = season.Description, StartTime = season.StartTime,
        EndTime = season.EndTime, Duration = season.Duration ?? 0, MaxSize = season.MaxSize,
        MaxScore = season.MaxScore, MetaData = { season.MetaData },
        RankRewards = { season.RankRewards.ToDictionary(static prize => prize.Key,
            static prize => new LeaderboardRewards { Rewards = { prize.Value.Rewards } }) },
    });

    public static Empty Add(Call call, AddSeasonLeaderboardRecord record) =>
        Add(call, record.SLeaderboardId, record.UserName, record.UpdateType, record.Score, record.DeltaScore, record.Data);
    public static Empty Add(Call call, AddLeaderboardRecord record) =>
        Add(call, record.LeaderboardId, record.UserName, record.UpdateType, record.Score, record.DeltaScore, record.Data);

    public static Empty Delete(Call call, Asked asked)
    {
        var board = Find(call, asked["id"]) ?? throw Refusal.Unknown("table");
        // The scores have to go too, or a later table with the same id would show them.
        foreach (var row in OwnersBook.All<LeaderboardRecord>(call, Scores + board.LeaderboardId))
            OwnersBook.Drop(call, Scores + board.LeaderboardId, row.UserId);
        OwnersBook.Drop(call, Own, board.LeaderboardId);
        OwnersBook.Renew(call, Leaderboards.Set);
        return new Empty();
    }

    private static Empty Add(Call call, string id, string who, UpdateType how, float score, float delta, string data)
    {
        if (call.Data.Leaderboards.Details.Any(board => board.LeaderboardId == id))
            throw new Refusal(409, "THIS TABLE COUNTS TROPHIES, AND THEY ARE WON ON THE FIELD");
        var board = Find(call, id) ?? throw Refusal.Unknown("table");
        if (board.EndTime <= call.Now) throw new Refusal(409, "THIS TABLE IS CLOSED");
        // NaN would pass the comparison with MostScore, so finiteness is asked first.
        if (!float.IsFinite(score) || !float.IsFinite(delta) || Math.Max(Math.Abs(score), Math.Abs(delta)) > MostScore || data.Length > 1000)
            throw new Refusal(400, "THIS SCORE IS NOT POSSIBLE");
        var player = OwnersBook.Player(call, who);
        var old = OwnersBook.Get<LeaderboardRecord>(call, Scores + id, player.Id);
        // The delta counts if there is one, else the score: from 10, Increment with score 5 gives
        // 15, and with delta 3 as well gives 13.
        var step = delta == 0 ? score : delta;
        // Without an earlier record, Best starts from the score sent and the two steps start from
        // 0. Any other type keeps the old score, so only a player's first one counts.
        var next = how switch
        {
            UpdateType.Best => Math.Max(old?.Score ?? score, score),
            UpdateType.Increment => (old?.Score ?? 0) + step,
            UpdateType.Decrement => (old?.Score ?? 0) - step,
            UpdateType.Set => score,
            _ => old?.Score ?? score,
        };
        // A MaxScore of 0 sets no cap.
        if (board.MaxScore > 0) next = Math.Min(next, board.MaxScore);
        var now = DateTimeOffset.FromUnixTimeSeconds(call.Now).ToTimestamp();
        // One record for each player: a new one replaces the old, data included, and only the time
        // of creation is carried over.
        OwnersBook.Put(call, Scores + id, player.Id,
            new LeaderboardRecord { LeaderboardId = id, UserId = player.Id, Score = next, Data = data, CreateTime = old?.CreateTime ?? now, UpdateTime = now });
        return new Empty();
    }
}
