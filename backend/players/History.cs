using Api;

namespace Quorvale.Backend;

/// <summary>What is remembered of matches: the log, each legend's figures and the skill shown in each tour.</summary>
internal static class History
{
    private const int Kept = 50, DigitsOfTime = 12;

    /// <summary>Names and things come from games: only those are kept that there are.</summary>
    public static void Add(Call call, User user, Matches.Result result, float overs, string bat, string ball, string stadium, int coinsBefore,
        int trophiesBefore, HistoryData opponent, string kind = "history")
    {
        // The victor reads what the result told him: the whole pot, with his own fee in it.
        var fee = result is { Won: true, Tour: { } tour } ? Tables.TourBook.Fee(tour) : 0;
        var entry = new MatchHistory
        {
            MatchId = call.NewId(), Timestamp = call.Now, Name = user.Username, UserId = user.Id, Overs = Sane(overs), Runs = result.Runs,
            Wickets = result.WicketsLost,
            Trophies = Math.Abs(user.CloudData.Trophy - trophiesBefore), Coins = Math.Abs(user.Currencies.Coins - coinsBefore) + fee,
            TotalTrophies = user.CloudData.Trophy,
            AcademyLevel = user.CloudData.AcademyLevel, TeamBadge = user.ProfileImage, Stadium = call.Data.Tours.IsGround(stadium) ? stadium : "",
            IsWinner = result.Won, HasNoWinner = result.HasNoWinner, IsDiscontinued = result.Partial,
            Opponent = opponent, Tour = result.Tour?.TourId ?? "", BatGearId = Thing(bat), BallGearId = Thing(ball), PlayedChars = { Squad(user, stadium) },
        };
        opponent.Overs = Sane(opponent.Overs);
        (opponent.BatGearId, opponent.BallGearId) = (Thing(opponent.BatGearId), Thing(opponent.BallGearId));
        var theirs = call.Find(opponent.UserId) is { } rival ? Squad(rival, stadium)
            : opponent.PlayedChars.Where(each => call.Data.Legends.ByKey.ContainsKey(each.Id)).Take(7);
        PlayedCharData[] shown = [.. theirs];
        opponent.PlayedChars.Clear();
        opponent.PlayedChars.Add(shown);
        // The newest lies on top, also after somebody has set the clock back.
        var before = call.Store.Ids(user.Id, kind).LastOrDefault() is { } last ? long.Parse(last.AsSpan(0, DigitsOfTime)) : 0;
        call.Store.Put(user.Id, kind, Math.Max(call.Now, before + 1).ToString($"D{DigitsOfTime}"), entry);
        call.Store.KeepLast(user.Id, kind, Kept);

        string Thing(string id) => call.Data.Catalogue.Items.ContainsKey(id) ? id : "";
    }

    /// <summary>Overs of the last match that nobody has told yet.</summary>
    public static void Complete(Call call, MatchEndTest told)
    {
        if (call.Store.Ids(call.PlayerId, "history").LastOrDefault() is not { } id
            || call.Store.Get<MatchHistory>(call.PlayerId, "history", id) is not { } match)
            throw new Refusal(409, "NOBODY HERE KNOWS THIS MATCH");
        if ((match.IsWinner, match.Runs, match.Opponent.Runs, match.Wickets) != (told.IsUserWin, told.UserRuns, told.OpponentRuns, told.OpponentTotalWickets))
            throw new Refusal(409, "THIS MATCH HAS ENDED IN ANOTHER WAY");
        if (match.Overs == 0) match.Overs = Sane(told.UserOvers);
        if (match.Opponent.Overs == 0) match.Opponent.Overs = Sane(told.OpponentOvers);
        call.Store.Put(call.PlayerId, "history", id, match);
    }

    /// <summary>What was lost in a tour has come back, so the log tells no loss of it any more.</summary>
    public static void ForgetLosses(Call call, string tour)
    {
        foreach (var id in call.Store.Ids(call.PlayerId, "history"))
        {
            if (call.Store.Get<MatchHistory>(call.PlayerId, "history", id) is not { IsWinner: false, Coins: > 0 } match || match.Tour != tour) continue;
            match.Coins = 0;
            call.Store.Put(call.PlayerId, "history", id, match);
        }
    }

    private static IEnumerable<PlayedCharData> Squad(User user, string stadium)
    {
        var deck = user.PrivateData.Deck;
        var squad = Matches.IsIndoor(stadium) ? deck.Indoor[deck.IndoorPrimary] : deck.Outdoor[deck.OutdoorPrimary];
        return squad.Squad.Select(id => new PlayedCharData { Id = id, Level = user.Legend(id)?.Level ?? 1 });
    }

    private static float Sane(float value) => float.IsFinite(value) ? Math.Clamp(value, 0, 10000) : 0;

    /// <summary>Log type 2 asks for the matches against friends.</summary>
    public static MatchHistoryReply List(Call call, Asked asked)
    {
        var player = asked["user_id"] == "" ? call.PlayerId : asked["user_id"];
        return new MatchHistoryReply
        {
            MatchHistory = { call.Store.GetLast<MatchHistory>(player, asked.Int("log_type") == 2 ? "friendly" : "history", asked.Limit(Kept)) },
        };
    }

    /// <summary>What his last matches say of somebody's form, the newest one most.</summary>
    private static readonly float[] Counts = [1.5f, 1.3f, 1.1f, 0.9f, 0.7f, 0.5f];

    /// <summary>From −6, where he has lost all of them, to 6.</summary>
    public static int Form(Call call) => Form(call.Store.GetLast<MatchHistory>(call.PlayerId, "history", Counts.Length).Select(static match => match.IsWinner));

    /// <param name="won">The newest match first.</param>
    public static int Form(IEnumerable<bool> won) => (int)MathF.Round(won.Zip(Counts, static (has, counts) => has ? counts : -counts).Sum());

    /// <summary>After two matches in a row on grass a hall, and after two in halls the grass. Otherwise luck may decide.</summary>
    public static int? GroundToSee(Call call)
    {
        var last = call.Store.GetLast<MatchHistory>(call.PlayerId, "history", 2).Select(static match => Matches.IsIndoor(match.Stadium)).ToArray();
        return last is [var one, var other] && one == other ? one ? Matches.Outdoor : Matches.Indoor : null;
    }

    /// <summary>How well he has batted in a tour, from 0 to 1; 0 when nobody knows.</summary>
    public static float SkillIn(Call call, string tour) => call.Store.Get<UpdateSkillScoreRequest>(call.PlayerId, "skill", tour)?.SkillScore ?? 0;

    public static GetSkillScoreReply Skill(Call call, GetSkillScoreRequest request)
    {
        var score = SkillIn(call, request.TourId);
        var played = call.Player.CloudData;
        return new GetSkillScoreReply
        {
            SkillScore = score, SkillTag = score switch { 0 => "new", < Rivals.Learning => "learning", < Rivals.Sharp => "steady", _ => "sharp" },
            UserAvgTrophyGain = played.TotalMatchesPlayed == 0 ? 0 : (float)played.Trophy / played.TotalMatchesPlayed,
        };
    }

    public static UpdateSkillScoreReply SetSkill(Call call, UpdateSkillScoreRequest request)
    {
        if (call.Data.Tours.Find(request.TourId) == null) throw Refusal.Unknown("tour");
        if (request.SkillScore is not (>= 0 and <= 1)) throw new Refusal(400, "THIS SCORE IS NOT POSSIBLE");
        call.Store.Put(call.PlayerId, "skill", request.TourId, request);
        return new UpdateSkillScoreReply { Success = true };
    }

    public static GetCharacterStatsReply Stats(Call call, Asked asked)
    {
        var user = asked["user_id"] == "" ? call.Player : call.Find(asked["user_id"]) ?? throw Refusal.Unknown("player");
        var reply = new GetCharacterStatsReply { CharStats = { call.Store.GetAll<MatchPlayedCharStats>(user.Id, "stats") } };
        foreach (var stats in reply.CharStats) stats.Level = user.Legend(stats.Id)?.Level ?? 1;
        return reply;
    }

    /// <summary>One match's figures of the own legends come in; the running record goes on.</summary>
    public static UpdateCharacterStatsReply AddStats(Call call, UpdateCharacterStatsRequest request)
    {
        if (!MatchReports.TakeFigures(call)) throw new Refusal(409, "THIS MATCH WAS COUNTED ALREADY");
        foreach (var match in request.MatchCharStats.Take(7).DistinctBy(static match => match.Id))
        {
            if (call.Player.Legend(match.Id) == null) throw Refusal.Unknown("legend");
            call.Store.Put(call.PlayerId, "stats", match.Id,
                Sum(call.Store.Get<MatchPlayedCharStats>(call.PlayerId, "stats", match.Id) ?? new MatchPlayedCharStats { Id = match.Id }, match));
        }
        return new UpdateCharacterStatsReply { Success = true };
    }

    private static MatchPlayedCharStats Sum(MatchPlayedCharStats all, MatchPlayedCharStats match)
    {
        (match.StrikeRate, match.BowlingAverage, match.Economy, match.TotalRuns) =
            (Sane(match.StrikeRate), Sane(match.BowlingAverage), Sane(match.Economy), Math.Clamp(match.TotalRuns, 0, 500));
        (match.MatchesPlayed, match.TotalOvers, match.TotalWickets) = (1, Few(match.TotalOvers), Few(match.TotalWickets));
        // Averages need the sums that they were made of. A match tells its strike rate without the rest, which would count for a part of a ball.
        var balls = Balls(all.TotalRuns, all.StrikeRate) + Math.Floor(Balls(match.TotalRuns, match.StrikeRate) + 0.01);
        var (before, now) = (Bowled(all), Bowled(match));
        var (bowled, given) = (before.Balls + now.Balls, before.Given + now.Given);
        all.MatchesPlayed += 1;
        all.MatchWins += Math.Clamp(match.MatchWins, 0, 1);
        all.TotalRuns += match.TotalRuns;
        all.HighestScore = Math.Max(all.HighestScore, Math.Clamp(match.HighestScore, 0, 500));
        all.Sixes += Few(match.Sixes);
        all.Fours += Few(match.Fours);
        all.Boundaries = all.Sixes + all.Fours;
        all.HalfCenturies += Few(match.HalfCenturies);
        all.BattingAverage = (int)(all.TotalRuns / all.MatchesPlayed);
        all.StrikeRate = balls > 0 ? (float)(all.TotalRuns * 100 / balls) : 0;
        all.AbilitiesUsed += Few(match.AbilitiesUsed);
        all.StarsEarned += Math.Clamp(match.StarsEarned, 0, 1);
        all.TotalWickets += match.TotalWickets;
        all.BowledOut = all.TotalWickets;
        all.BowlingAverage = all.TotalWickets > 0 ? given / all.TotalWickets : 0;
        all.Economy = bowled > 0 ? given * Judge.BallsOfOver / bowled : 0;
        all.TotalOvers += match.TotalOvers;
        all.DotBalls += Few(match.DotBalls);
        all.MaidenOvers += Few(match.MaidenOvers);
        if (Figure(match.BestFigure) is var figure && Figure(all.BestFigure) is var best
            && (figure.Wickets > best.Wickets || figure.Wickets == best.Wickets && figure.Runs < best.Runs))
            all.BestFigure = $"{figure.Runs}/{figure.Wickets}";
        return all;

        static double Balls(long runs, float rate) => rate > 0 ? runs * 100 / rate : 0;
        static int Few(int count) => Math.Clamp(count, 0, 60);
    }

    /// <summary>All balls that somebody has bowled and the runs that they have cost, also where they brought no wicket.</summary>
    private static (float Balls, float Given) Bowled(MatchPlayedCharStats bowler)
    {
        if (bowler.BestFigure.Length == 0) return default;
        var (whole, most) = (bowler.TotalOvers * Judge.BallsOfOver, bowler.TotalOvers * Judge.BallsOfOver + 5 * bowler.MatchesPlayed);
        var balls = bowler is { TotalWickets: > 0, Economy: > 0 }
            ? Math.Clamp(bowler.BowlingAverage * bowler.TotalWickets * Judge.BallsOfOver / bowler.Economy, Math.Max(1, whole), most)
            // Figures tell whole overs only. One that was cut short had as many balls as make the price whole runs, or about half of them.
            : Enumerable.Range(whole, most - whole + 1).Where(count => count > 0 && IsWhole(count * bowler.Economy / Judge.BallsOfOver))
            .OrderBy(count => count == whole ? 0 : 1 + Math.Abs(whole + 3 - count)).FirstOrDefault(whole + 3);
        return (balls, balls * bowler.Economy / Judge.BallsOfOver);

        static bool IsWhole(float runs) => MathF.Abs(runs - MathF.Round(runs)) < 0.01f;
    }

    /// <summary>"24/2" is 24 runs for two wickets.</summary>
    private static (int Runs, int Wickets) Figure(string text) =>
        text.Split('/') is [var runs, var wickets] && int.TryParse(runs, out var r) && int.TryParse(wickets,
            out var w) && r is >= 0 and <= 500 && w is >= 0 and <= 10 ? (r, w) : (int.MaxValue, 0);
}
