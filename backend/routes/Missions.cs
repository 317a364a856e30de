using Api;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>Three missions at a time, others as soon as these have been claimed, and the track of milestones that their points fill.</summary>
internal static class Missions
{
    private const int Mission = 1, Milestone = 2, Set = 17;

    public static ActiveMission List(Call call, Asked asked)
    {
        var rules = call.Data.Missions;
        var day = call.Now / rules.MissionSeconds;
        var track = call.Now / rules.TrackSeconds;
        var state = State(call);
        var (set, missions) = Current(call, state);
        return new ActiveMission
        {
            Mission = new AMRecordList { Records = { missions.Take(asked.Limit(rules.AtOnce)).Select(mission => Describe(mission, PointsOf(mission, set))) },
                MissionStartTime = day * rules.MissionSeconds, MissionEndTime = (day + 1) * rules.MissionSeconds },
            UserRecords = state,
            Start = set * rules.AtOnce,
            Total = rules.SetsADay * rules.AtOnce,
            ServerTime = call.Now,
            GlobalStartTime = track * rules.TrackSeconds,
            GlobalEndTime = (track + 1) * rules.TrackSeconds,
        };
    }

    /// <summary>What can be done in the lobby, at any time. All else is done in matches.</summary>
    private static readonly string[] Visits = ["academy_open", "lb_rank_check", "trophy_road_open", "squad_manage", "inventory_change_legend_costume"];

    /// <summary>A report of one match or one visit. Progress stops at the target.</summary>
    public static Reply Report(Call call, MissionAccomplishments report)
    {
        var rules = call.Data.Missions;
        var state = State(call);
        bool? isOfMatch = null;
        foreach (var done in report.Accomplishments.Take(1))
            foreach (var mission in Current(call, state).Missions)
            {
                var counted = (int)MissionAccomplishment.Descriptor.FindFieldByName(mission.Counts).Accessor.GetValue(done);
                if (counted <= 0 || !Visits.Contains(mission.Counts) && !(isOfMatch ??= MatchReports.Take(call, "missions"))) continue;
                if (!state.MissionData.TryGetValue(mission.Id, out var progress))
                    state.MissionData[mission.Id] = progress = new MissionData { Metadata = new MissionMetadata() };
                progress.Metadata.X = Math.Min(mission.Target, progress.Metadata.X + Math.Min(counted, mission.Target));
            }
        Save(call, state);
        return new Reply { Success = true };
    }

    public static ClaimActivenessRewardReply Claim(Call call, ClaimActivenessRewardRequest request)
    {
        var (state, rules) = (State(call), call.Data.Missions.Missions);
        var rewards = new Rewards(call, call.Player);
        if (request.ClaimRewardType == Mission)
        {
            var progress = state.MissionData.GetValueOrDefault(request.MissionId);
            if (progress?.RewardsClaim == 1) throw new Refusal(409, "THIS REWARD WAS CLAIMED ALREADY");
            var (set, missions) = Current(call, state);
            // Yesterday's, which he still had before him: what was done of them has gone into his mail.
            var mission = missions.FirstOrDefault(mission => mission.Id == request.MissionId)
                ?? throw (Array.Exists(rules, mission => mission.Id == request.MissionId)
                    ? new Refusal(404, "THAT DAY IS OVER. LOOK IN YOUR INBOX!") : Refusal.Unknown("mission"));
            if (progress == null || progress.Metadata.X < mission.Target) throw new Refusal(403, "THIS MISSION IS NOT DONE YET");
            state.MissionPoints += PointsOf(mission, set);
            progress.RewardsClaim = 1;
            if (mission.Coins > 0) rewards.Coins(mission.Coins);
            if (mission.Gems > 0) rewards.Gems(mission.Gems);
            if (mission.Spins > 0) rewards.Spins(mission.Spins);
            Reach(call, state);
        }
        else
        {
            var milestone = call.Data.Milestones.Records.FirstOrDefault(record => record.Id == request.MilestoneId && request.ClaimRewardType == Milestone)
                ?? throw Refusal.Unknown("milestone");
            var reached = state.MilestoneData.FirstOrDefault(data => data.Id == milestone.Id)
                ?? throw (Mail.HasSent(call, LetterOf(milestone, state.UserRewardsCycle - 1))
                    ? new Refusal(404, "THAT ROAD HAS ENDED. LOOK IN YOUR INBOX!") : new Refusal(403, "THIS MILESTONE IS NOT REACHED YET"));
            if (reached.RewardsClaim != 0) throw new Refusal(409, "THIS REWARD WAS CLAIMED ALREADY");
            reached.RewardsClaim = 1;
            foreach (var reward in milestone.RewardItems) rewards.Gift(reward.ItemType, reward.Id, reward.Unit);
        }
        Save(call, state);
        var reply = rewards.As<ClaimActivenessRewardReply>();
        reply.MissionPoints = state.MissionPoints;
        return reply;
    }

    /// <summary>
    /// Another three each day, in turn, so that all come up equally often. Whoever has claimed them goes on with those of the day before, as long as
    /// the day has some. They are written down: when the table changes, everybody keeps those that he has.
    /// </summary>
    /// <returns>How many threes he has done today, and those that he has now.</returns>
    private static (int Set, MissionRules[] Missions) Current(Call call, AMUserRecord state)
    {
        var rules = call.Data.Missions;
        var set = SetOf(call, state);
        if (set >= 0)
        {
            var ids = Today(call)!.Records;
            var kept = ids.Select(record => rules.Missions.FirstOrDefault(mission => mission.Id == record.Id)).OfType<MissionRules>().ToArray();
            if (kept.Length == rules.AtOnce && (set >= rules.SetsADay - 1 || !kept.All(IsClaimed))) return (set, kept);
            if (kept.Length == rules.AtOnce) set++;
        }
        set = Math.Clamp(set, 0, rules.SetsADay - 1);
        var first = (long)(state.Day - set + rules.Missions.Length) * rules.AtOnce;
        var inTurn = Enumerable.Range(0, rules.Missions.Length)
            .Select(i => rules.Missions[(int)((first + i) % rules.Missions.Length)]).Where(mission => !IsClaimed(mission));
        MissionRules[] now = [.. inTurn.OrderByDescending(mission => (state.MissionData.GetValueOrDefault(mission.Id)?.Metadata.X ?? 0) / (float)mission.Target)
            .Take(rules.AtOnce)];
        call.Store.Put(call.PlayerId, "missions", "today", new AMRecordList { MissionStartTime = state.Day, MissionEndTime = set,
            Records = { now.Select(static mission => new MissionRecord { Id = mission.Id }) } });
        return (set, now);

        bool IsClaimed(MissionRules mission) => state.MissionData.GetValueOrDefault(mission.Id)?.RewardsClaim == 1;
    }

    /// <summary>Which three of that day he has come to; less than 0 before he has seen any.</summary>
    private static int SetOf(Call call, AMUserRecord state) =>
        Today(call) is { } kept && kept.MissionStartTime == state.Day ? (int)kept.MissionEndTime : -1;

    private static AMRecordList? Today(Call call) => call.Store.Get<AMRecordList>(call.PlayerId, "missions", "today");

    /// <summary>The first three of a day bring the most: nobody has to play all day to keep up.</summary>
    private static int PointsOf(MissionRules mission, int set) => set <= 0 ? mission.Points : (mission.Points + 1) / 2;

    /// <summary>Where the player stands today. A day or a track that has ended is settled first.</summary>
    private static AMUserRecord State(Call call)
    {
        var rules = call.Data.Missions;
        var (day, track) = ((int)(call.Now / rules.MissionSeconds) + OwnersBook.ChangesOf(call, Set), (int)(call.Now / rules.TrackSeconds));
        var state = call.Store.Get<AMUserRecord>(call.PlayerId, "missions", "state") ?? new AMUserRecord { Day = day, UserRewardsCycle = track };
        if ((state.Day, state.UserRewardsCycle) == (day, track)) return state;
        // Where somebody has set the clock back, all that he has done goes on in this day.
        if (state.Day > day && Today(call) is { } kept)
        {
            kept.MissionStartTime = day;
            call.Store.Put(call.PlayerId, "missions", "today", kept);
        }
        if (state.Day < day)
        {
            SendDone(call, state);
            state.MissionData.Clear();
        }
        if (state.UserRewardsCycle < track)
        {
            SendReached(call, state);
            state.MissionPoints = 0;
            state.MilestoneData.Clear();
        }
        (state.Day, state.UserRewardsCycle) = (day, track);
        Save(call, state);
        return state;
    }

    public static void Settle(Call call) => State(call);

    /// <summary>The next missions come at once, for everybody. What was done of the last ones is settled as at the end of a day.</summary>
    public static Empty Renew(Call call, Asked asked)
    {
        OwnersBook.Renew(call, Set);
        return new Empty();
    }

    /// <summary>Missions that were done and not claimed: their points count, and the rest comes by mail.</summary>
    private static void SendDone(Call call, AMUserRecord state)
    {
        var left = call.Data.Missions.Missions.Where(mission => state.MissionData.TryGetValue(mission.Id, out var progress)
            && progress.RewardsClaim == 0 && progress.Metadata.X >= mission.Target).ToArray();
        if (left.Length == 0) return;
        var set = SetOf(call, state);
        state.MissionPoints += left.Sum(mission => PointsOf(mission, set));
        Reach(call, state);
        GlobalRewardsType[] prizes = [Mail.Money("coins", left.Sum(static mission => mission.Coins)),
            Mail.Money("gems", left.Sum(static mission => mission.Gems)), Mail.Money("spin", left.Sum(static mission => mission.Spins))];
        Mail.Send(call, call.PlayerId, $"missions_{state.Day}", left[0].Picture, "MISSION DONE",
            $"{string.Join(", ", left.Select(static mission => mission.Name))}: you did it, and left this behind.",
            prizes.Where(static sum => sum.Unit > 0));
    }

    /// <summary>Milestones that were reached in a track that is over.</summary>
    private static void SendReached(Call call, AMUserRecord state)
    {
        foreach (var milestone in call.Data.Milestones.Records)
            if (state.MilestoneData.Any(reached => reached.Id == milestone.Id && reached.RewardsClaim == 0))
                Mail.Send(call, call.PlayerId, LetterOf(milestone, state.UserRewardsCycle), "mission_match", "A MILESTONE OF LAST MONTH",
                    $"You had your {milestone.MissionPoints} points. Here is what they bring.",
                    milestone.RewardItems.Select(static reward => new GlobalRewardsType { Id = reward.Id, Type = reward.ItemType, Unit = reward.Unit }));
    }

    private static string LetterOf(AMMileStoneRecord milestone, long track) => $"{milestone.Id}_{track}";

    private static void Save(Call call, AMUserRecord state) => call.Store.Put(call.PlayerId, "missions", "state", state);

    /// <summary>A milestone is told only once it is reached: one that is not claimed lights a lamp in the lobby.</summary>
    private static void Reach(Call call, AMUserRecord state)
    {
        foreach (var milestone in call.Data.Milestones.Records)
            if (milestone.MissionPoints <= state.MissionPoints && state.MilestoneData.All(data => data.Id != milestone.Id))
                state.MilestoneData.Add(new MileStoneData { Id = milestone.Id });
    }

    private static MissionRecord Describe(MissionRules mission, int points)
    {
        var record = new MissionRecord
        {
            Id = mission.Id, Key = mission.Id, Name = mission.Name, Description = mission.Description, ImgUrl = mission.Picture,
            Type = mission.Counts, MissionMetadata = new MissionMetadata { X = mission.Target },
        };
        record.Rewards.Add(new AMRewards { Id = "mission_points", ItemType = "mission_points", Unit = points, DisplayName = "POINTS" });
        if (mission.Coins > 0) record.Rewards.Add(new AMRewards { Id = "coins", ItemType = "coins", Unit = mission.Coins, DisplayName = "COINS" });
        if (mission.Gems > 0) record.Rewards.Add(new AMRewards { Id = "gems", ItemType = "gems", Unit = mission.Gems, DisplayName = "GEMS" });
        if (mission.Spins > 0) record.Rewards.Add(new AMRewards { Id = "spin", ItemType = "spin", Unit = mission.Spins, DisplayName = "SPIN" });
        return record;
    }
}

internal sealed partial class RouteBook
{
    private void AddSeason()
    {
        On(Routes.ListLeague, Leagues.List);
        On(Routes.GetLeagueUserRank, Leagues.Own);
        On(Routes.UpdateUserLeagueScore, Leagues.Confirm);
        On(Routes.JoinLeague, Leagues.Join);
        On(Routes.ListUserLeagueRecords, Leagues.Standing);
        On(Routes.ListLastUserLeagueRecords, Leagues.LastStanding);
        On(Routes.GetPlayerLeagueRank, Leagues.Rank);
        On(Routes.ClaimLeagueRewards, Leagues.Claim);
        On(Routes.ListLeaderBoard, Leaderboards.List);
        On(Routes.ListLeaderboardRecordsAroundOwner, Leaderboards.Around);
        On(Routes.ListSeason, Leaderboards.List);
        On(Routes.ListSeasonRecords, static (call, asked) => Leaderboards.Records(call, asked, asked["s_leaderboard_id"]));
        On(Routes.ListSeasonRecordsAroundOwner, Leaderboards.Around);
        On(Routes.GetSeasonUserRank, Leaderboards.Own);
        On(Routes.ListLeaderboardRecords, Leaderboards.Records);
        On(Routes.GetLeaderboardUserRank, Leaderboards.Own);
        On(Routes.LeaderboardClaimRewards, Leaderboards.Claim);
        On(Routes.ListLActivenessMissionRecords, Missions.List);
        On(Routes.ListLActivenessMissionMilestoneRecords, (call, _) => call.Data.Milestones);
        On(Routes.ClaimActivenessRewards, Missions.Claim);
        On(Routes.MissionUpdate, Missions.Report);
        On(Routes.GetActiveBattlePass, BattlePass.Active);
        On(Routes.ListLActiveBattlePassMissionRecords, BattlePass.MissionsOf);
        On(Routes.ListLBattlePassMilestoneRecords, BattlePass.Milestones);
        On(Routes.ClaimBattlePassRewards, BattlePass.Claim);
    }
}
