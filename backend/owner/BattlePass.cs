/*
 * Keeps the owner's battle passes and shows players the running ones. Create and Change both end
 * in Keep, which checks a pass and stores it in OwnersBook under one shared heading. What players
 * ask for depends on Running, which picks the enabled passes whose time has come. Progress and
 * claims are left to Missions, so nothing about a player is stored here.
 */
using Api;

namespace Quorvale.Backend;

/// <summary>
/// A season of missions that the owner may hold. Its missions and milestones are those of the day, under its name and within its time: what is claimed here is
/// claimed there too, and once.
/// </summary>
internal static class BattlePass
{
    private const string Own = "battle passes";
    private const int LongestName = 40;

    public static GetActiveBattlePassReply Active(Call call, Asked asked) => new() { Configs = { Running(call).Select(Describe) } };

    public static BattlePassConfigResponse Create(Call call, CreateBattlePassConfigRequest request)
    {
        var config = request.Config ?? throw Refusal.Unknown("battle pass");
        // The new id is set on the request's own config, which Keep stores and returns, so the
        // owner learns it from the reply.
        if (config.Id == "") config.Id = call.NewId();
        if (OwnersBook.Get<BattlePassConfig>(call, Own, config.Id) != null) throw new Refusal(409, "THERE IS A BATTLE PASS WITH THIS ID");
        return Keep(call, config);
    }

    /// <summary>
    /// The config sent replaces the stored one as a whole, so fields left out are not filled in
    /// from the old pass. A missing config and an unknown id get the same refusal.
    /// </summary>
    public static BattlePassConfigResponse Change(Call call, UpdateBattlePassConfigRequest request) =>
        request.Config is { } config && OwnersBook.Get<BattlePassConfig>(call, Own, config.Id) != null
        ? Keep(call, config) : throw Refusal.Unknown("battle pass");

    public static BattlePassMission MissionsOf(Call call, Asked asked)
    {
        // When several passes run, only the first one lends its times here, while Active lists
        // them all. With none, the reply holds just the server's time.
        if (Running(call).FirstOrDefault() is not { } pass) return new BattlePassMission { ServerTime = call.Now };
        var today = Missions.List(call, asked);
        // Total counts what is sent, not what there is: if the limit comes to 4 of 10 records,
        // Total is 4. UserRecords are not cut.
        var records = today.Mission.Records.Take(asked.Limit(today.Mission.Records.Count)).ToArray();
        return new BattlePassMission
        {
            Mission = new BPMissionList { Records = { records }, StartTime = today.Mission.MissionStartTime, EndTime = today.Mission.MissionEndTime },
            UserRecords = today.UserRecords, Total = records.Length, ServerTime = call.Now,
            ResetTime = new BPMissionResetTime { DailyMissionResetTime = today.Mission.MissionEndTime,
                BpStartTime = pass.StartTime.Seconds, BpEndTime = pass.EndTime.Seconds },
        };
    }

    public static AMMileStoneRecordList Milestones(Call call, Asked asked) => Running(call).Any() ? call.Data.Milestones : new AMMileStoneRecordList();

    /// <summary>
    /// Without a running pass a claim is refused, whereas Milestones answers with an empty list.
    /// </summary>
    public static ClaimActivenessRewardReply Claim(Call call, ClaimActivenessRewardRequest request) =>
        Running(call).Any() ? Missions.Claim(call, request) : throw new Refusal(403, "NO BATTLE PASS IS RUNNING");

    /// <summary>
    /// The start belongs to the time and the end does not: a pass from 100 to 200 runs at 100 and
    /// at 199, but not at 200. Both times can be read without a null check because Keep refuses a
    /// pass that lacks one.
    /// </summary>
    private static IEnumerable<BattlePassConfig> Running(Call call) =>
        OwnersBook.All<BattlePassConfig>(call, Own).Where(pass => pass.Enabled && pass.StartTime.Seconds <= call.Now && pass.EndTime.Seconds > call.Now);

    private static BattlePassConfigResponse Keep(Call call, BattlePassConfig config)
    {
        if (config.Name.Length is 0 or > LongestName) throw new Refusal(400, $"A NAME HAS 1 TO {LongestName} LETTERS");
        // The end must lie after the later of start and now. At 100, a pass from 50 needs an end
        // of at least 101, and one from 150 at least 151. The start itself may be past.
        if (config.StartTime == null || config.EndTime == null || config.EndTime.Seconds <= Math.Max(config.StartTime.Seconds, call.Now))
            throw new Refusal(400, "A BATTLE PASS ENDS AFTER NOW AND ITS START");
        OwnersBook.Put(call, Own, config.Id, config);
        return new BattlePassConfigResponse { Config = config };
    }

    /// <summary>
    /// Games get times as plain seconds. A field added to the config reaches them only if it is
    /// copied here as well.
    /// </summary>
    private static BattlePassInfo Describe(BattlePassConfig pass) => new()
    {
        Id = pass.Id, Name = pass.Name, Key = pass.Key, Description = pass.Description, Enabled = pass.Enabled, StartTime = pass.StartTime.Seconds,
        EndTime = pass.EndTime.Seconds, ServerSerialNumber = pass.ServerSerialNumber,
        CurrentActiveMissionCnt = { pass.CurrentActiveMissionCnt }, PreventMissionRepetition = pass.PreventMissionRepetition,
        DailyResetTime = pass.DailyResetTime, WeeklyResetDay = pass.WeeklyResetDay,
        WeeklyResetTime = pass.WeeklyResetTime, DailyXpMatchResetTime = pass.DailyXpMatchResetTime, BattlePassIapOffer = pass.BattlePassIapOffer,
    };
}
