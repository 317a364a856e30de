using Api;
using Google.Protobuf.WellKnownTypes;

namespace Quorvale.Backend;

/// <summary>
/// The weekly league. A player meets the same 49 computer teams all week; their scores grow with the hours, the player's with
/// matches. At the end the best fifth goes up, the first three of it by more than one division, and the last fifth down.
/// </summary>
internal static class Leagues
{
    private const long Week = 604800;
    private const string Changed = "league";
    private const int MostInGroup = 100, MostDivisions = 5;

    public static GetLeagueListReply List(Call call, GetLeagueListRequest request) => new() { Details = { Rules(call) } };

    /// <summary>The league as the owner has made it, or as it stands in the tables.</summary>
    private static League Rules(Call call) => OwnersBook.Get<League>(call, Changed) ?? call.Data.LeagueList.Details[0];

    private static TierDivisionConfig TierOf(League league, int tier) => league.TierDivision[Math.Clamp(tier, 1, league.TierDivision.Count) - 1];

    /// <summary>Other groups, zones and prizes for all tiers. The week goes on as it is: who stands where, and when it ends.</summary>
    public static Empty Create(Call call, League league)
    {
        var usual = call.Data.LeagueList.Details[0];
        Need(league.AdvancementInterval == "" || league.AdvancementInterval == usual.AdvancementInterval, $"A LEAGUE LASTS {usual.AdvancementInterval}");
        Need(league.TierDivision.Count == usual.TierDivision.Count, $"A LEAGUE HAS {usual.TierDivision.Count} TIERS");
        foreach (var (tier, known) in league.TierDivision.Zip(usual.TierDivision))
        {
            (tier.TierNo, tier.TierName) = (known.TierNo, known.TierName);
            Need(tier.Division?.BucketLimit is >= 10 and <= MostInGroup, $"{tier.TierName}: A GROUP HAS 10 TO {MostInGroup} TEAMS");
            tier.PromotionThreshold ??= new PromotionThreshold();
            tier.DemotionThreshold ??= new DemotionThreshold();
            Need(tier.PromotionThreshold.Value is >= 0 and <= 0.5f && tier.DemotionThreshold.Value is >= 0 and <= 0.5f,
                $"{tier.TierName}: AT MOST HALF GO UP, AND HALF DOWN");
            Need(tier.LeagueRewards.Count is > 0 and <= MostDivisions && tier.LeagueRewards.Index().All(static each => each.Item.Division == each.Index + 1),
                $"{tier.TierName}: GIVE THE REWARDS OF DIVISION 1, 2 ...");
            foreach (var division in tier.LeagueRewards)
            {
                Need(division.PassiveReward == null || division.PassiveReward.ExtraPercentage is >= 0 and <= 100, $"{tier.TierName}: EXTRA CARDS GO TO 100 %");
                foreach (var (ranks, prizes) in division.RankRewards)
                    Need(ranks.Split('_').All(static rank => int.TryParse(rank, out _)) && prizes.Rewards.All(prize => prize.Unit >= 1
                        && call.Data.KnowsReward(prize.Type, prize.Id) == true), $"{tier.TierName}: THE PRIZE FOR '{ranks}' IS NOT POSSIBLE");
            }
        }
        (league.StartTime, league.AdvancementInterval, league.MaxTier) = (usual.StartTime, usual.AdvancementInterval, usual.MaxTier);
        OwnersBook.Put(call, Changed, "", league);
        return new Empty();

        static void Need(bool met, string text)
        {
            if (!met) throw new Refusal(400, text);
        }
    }

    /// <summary>Puts a player into a tier, by its number or name, and a division. His score of this week goes along.</summary>
    public static UserLeagueSpecificReply Place(Call call, UserLeagueSpecificRequest request)
    {
        var (user, league) = (OwnersBook.Player(call, request.UserId), Rules(call));
        var tier = league.TierDivision.FirstOrDefault(each => $"{each.TierNo}" == request.LeagueTier
            || each.TierName.Equals(request.LeagueTier, StringComparison.OrdinalIgnoreCase)) ?? throw Refusal.Unknown("tier");
        if (!int.TryParse(request.Division, out var division) || division < 1 || division > tier.LeagueRewards.Count) throw Refusal.Unknown("division");
        var record = Current(call, user);
        (record.LeagueTier, record.LeagueDivision) = (tier.TierNo, division);
        call.Store.Put(user.Id, "league", "now", record);
        return new UserLeagueSpecificReply { Success = true };
    }

    public static JoinLeagueReply Join(Call call, JoinLeagueRequest request)
    {
        Current(call, call.Player);
        return new JoinLeagueReply { Success = true };
    }

    public static UserLeagueRecordsReply Standing(Call call, UserLeagueRecordsRequest request) => Table(call, Current(call, call.Player), Part(call));

    public static UserLeagueRecordsReply LastStanding(Call call, UserLeagueRecordsRequest request)
    {
        Current(call, call.Player);
        if (call.Store.Get<UserLeagueRecord>(call.PlayerId, "league", "last") is not { } last) return new UserLeagueRecordsReply();
        var table = Table(call, last, 1);
        table.IsLastRewardClaimed = call.Store.Bytes(call.PlayerId, "league_reward", last.LeagueWeekNo.ToString()) != null;
        return table;
    }

    /// <summary>The player's row of this week, as other tables write it.</summary>
    public static LeaderboardRecord Own(Call call, Asked asked)
    {
        var own = Standing(call, new UserLeagueRecordsRequest()).UserRecords[0];
        return new LeaderboardRecord
        {
            UserId = own.UserId, Username = own.Username, Score = own.Score, Rank = own.Rank, TeamBadge = own.TeamBadge, AcademyLevel = own.AcademyLevel,
        };
    }

    /// <summary>
    /// A game tells what its last match was worth. Only a match that was settled here counts, and it has counted
    /// already: the answer says whether that is so.
    /// </summary>
    public static UserLeagueScoreReply Confirm(Call call, UserLeagueScoreRequest request)
    {
        if (request.UserId != "" && request.UserId != call.PlayerId) throw new Refusal(403, "THIS IS SOMEBODY ELSE'S SCORE");
        return new UserLeagueScoreReply { Success = request.Score >= 0 && Current(call, call.Player).Score >= request.Score };
    }

    public static GetPlayerLeagueRankReply Rank(Call call, Asked asked) => new()
    {
        UserRank = Standing(call, new UserLeagueRecordsRequest()).UserRecords[0].Rank,
    };

    /// <summary>Last week's prize. The address is a GET and may be asked for again: the same answer comes back.</summary>
    public static GlobalRewardsResp Claim(Call call, Asked asked)
    {
        Current(call, call.Player);
        var last = call.Store.Get<UserLeagueRecord>(call.PlayerId, "league", "last") ?? throw new Refusal(404, "THERE IS NO LEAGUE REWARD");
        return call.Once("league_reward", last.LeagueWeekNo.ToString(), () => new Rewards(call, call.Player).All(PrizeOf(call, last)).Given);
    }

    /// <summary>Whoever loses has played, too. Whoever leaves has not.</summary>
    public static void AddScore(Call call, User user, Matches.Result result)
    {
        var record = Current(call, user);
        record.Score += result.Won ? call.Data.League.ScorePerWin : result.Partial ? 0 : call.Data.League.ScorePerLoss;
        call.Store.Put(user.Id, "league", "now", record);
    }

    /// <summary>Players of higher tiers find more cards in their kits, in percent.</summary>
    public static int ExtraCards(Call call, User user) =>
        TierOf(Rules(call), call.Store.Get<UserLeagueRecord>(user.Id, "league", "now")?.LeagueTier ?? 1).LeagueRewards[0].PassiveReward?.ExtraPercentage ?? 0;

    /// <summary>The player's record of this week. A new week closes the old one and moves the player up or down.</summary>
    private static UserLeagueRecord Current(Call call, User user)
    {
        var week = (int)((call.Now - call.Data.League.StartTime / 1000) / Week) + 1;
        var record = call.Store.Get<UserLeagueRecord>(user.Id, "league", "now");
        if (record?.LeagueWeekNo == week) return record;
        if (record?.LeagueWeekNo > week)
        {
            // Somebody has set the clock back. His league goes on in this week, and not only when the other one comes again.
            record.LeagueWeekNo = week;
            call.Store.Put(user.Id, "league", "now", record);
            return record;
        }
        var next = new UserLeagueRecord { UserId = user.Id, LeagueTier = 1, LeagueDivision = 1, LeagueWeekNo = week };
        if (record != null)
        {
            SendPrize(call, user.Id);
            call.Store.Put(user.Id, "league", "last", record);
            (next.LeagueTier, next.LeagueDivision) = Moved(call, record);
        }
        call.Store.Put(user.Id, "league", "now", next);
        return next;
    }

    public static void Settle(Call call)
    {
        if (call.Store.Bytes(call.PlayerId, "league", "now") != null) Current(call, call.Player);
    }

    /// <summary>The prize before the last one, if nobody has taken it.</summary>
    private static void SendPrize(Call call, string player)
    {
        if (call.Store.Get<UserLeagueRecord>(player, "league", "last") is not { } last
            || call.Store.Bytes(player, "league_reward", last.LeagueWeekNo.ToString()) != null)
            return;
        var prize = PrizeOf(call, last).ToArray();
        if (prize.Length > 0)
            Mail.Send(call, player, $"league_{last.LeagueWeekNo}", call.Data.League.Tiers[last.LeagueTier - 1].Picture, "YOUR LEAGUE PRIZE",
                "You played well, and left before the prizes were given.", prize);
    }

    private static (int Tier, int Division) Moved(Call call, UserLeagueRecord record)
    {
        var (league, climbs) = (Rules(call), call.Data.League.Climbs);
        var rank = Table(call, record, 1).UserRecords[0].Rank;
        var (tier, division) = (record.LeagueTier, record.LeagueDivision);
        var (played, teams) = (TierOf(league, tier), TierOf(league, tier).Division.BucketLimit);
        if (rank <= (int)(played.PromotionThreshold.Value * teams))
        {
            for (var steps = rank <= climbs.Length ? climbs[rank - 1] : 1; steps > 0; steps--)
                (tier, division) = division < Divisions(tier) ? (tier, division + 1) : tier < league.TierDivision.Count ? (tier + 1, 1) : (tier, division);
        }
        else if (rank > (int)((1 - played.DemotionThreshold.Value) * teams))
            return division > 1 ? (tier, division - 1) : tier > 1 ? (tier - 1, Divisions(tier - 1)) : (tier, division);
        return (tier, division);

        int Divisions(int number) => TierOf(league, number).LeagueRewards.Count;
    }

    private static double Part(Call call) => (call.Now - call.Data.League.StartTime / 1000) % Week / (double)Week;

    /// <summary>With so many victories a player has seen his rivals play all of their week.</summary>
    private const double VictoriesOfWeek = 25;

    /// <summary>
    /// The same teams and final scores for the whole week: they are drawn from the player and the week alone. They play on as time goes by, and also
    /// while he plays: after each of his matches somebody else has moved.
    /// </summary>
    private static UserLeagueRecordsReply Table(Call call, UserLeagueRecord own, double part)
    {
        var rules = call.Data.League;
        part = Math.Min(1, part + own.Score / (rules.ScorePerWin * VictoriesOfWeek));
        var user = call.Find(own.UserId)!;
        var random = new Random(Rivals.Seed(own.UserId, own.LeagueWeekNo * 7919));
        var ladder = (own.LeagueTier - 1) * 5 + own.LeagueDivision;
        var records = new List<UserLeagueRecord> { Filled(own.Clone(), user.Username, user.ProfileImage, user.CloudData.AcademyLevel) };
        records[0].Data = Rivals.Face(user);
        var teams = TierOf(Rules(call), own.LeagueTier).Division.BucketLimit;
        var names = Rivals.Names(call.Data, random, teams);
        while (records.Count < teams)
        {
            var matches = (int)(Math.Pow(random.NextDouble(), 2) * (8 + ladder * 3));
            var step = Math.Max(1, rules.ScorePerLoss);
            // Somebody always moves: they don't wait for the end of a whole match's share.
            var score = Math.Floor(matches * part * (rules.ScorePerLoss + random.Next(rules.ScorePerWin - rules.ScorePerLoss + 1)) / step) * step;
            var rival = new UserLeagueRecord
            {
                UserId = $"{Rivals.OfLeague}{records.Count}", Score = score, LeagueTier = own.LeagueTier, LeagueDivision = own.LeagueDivision,
                LeagueWeekNo = own.LeagueWeekNo,
            };
            Filled(rival, names[records.Count], Rivals.Badge(call.Data, names[records.Count]), Math.Clamp(ladder / 2 + random.Next(1, 4), 1, 20));
            rival.Data = Rivals.Face(call.Data, rival.Username, Rivals.TourFor(call.Data, Rivals.TrophiesFor(Rivals.WinsOf(call.Data, rival))));
            records.Add(rival);
        }
        var sorted = records.OrderByDescending(record => record.Score).ToList();
        for (var i = 0; i < sorted.Count; i++) sorted[i].Rank = i + 1;
        return new UserLeagueRecordsReply { Records = { sorted }, UserRecords = { records[0] }, Total = sorted.Count };

        static UserLeagueRecord Filled(UserLeagueRecord record, string name, string badge, int level)
        {
            (record.Username, record.TeamBadge, record.AcademyLevel) = (name, badge, level);
            return record;
        }
    }

    /// <summary>What the final place of a week brings.</summary>
    private static IEnumerable<GlobalRewardsType> PrizeOf(Call call, UserLeagueRecord record)
    {
        var rank = Table(call, record, 1).UserRecords[0].Rank;
        var tier = TierOf(Rules(call), record.LeagueTier);
        var ranks = tier.LeagueRewards[Math.Clamp(record.LeagueDivision, 1, tier.LeagueRewards.Count) - 1].RankRewards;
        // A place of its own counts more than one among others.
        var prize = ranks.OrderBy(static entry => entry.Key.Contains('_'))
            .FirstOrDefault(entry => entry.Key.Split('_').Select(long.Parse).ToArray() is var ends && rank >= ends[0] && rank <= ends[^1]).Value;
        return (prize?.Rewards ?? []).Select(static reward => new GlobalRewardsType { Id = reward.Id, Type = reward.Type, Unit = reward.Unit });
    }
}
