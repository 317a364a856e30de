using Api;

namespace Quorvale;

/// <summary>The missions of the day, and the milestones that their points lead to.</summary>
public sealed class MissionData
{
    public AMMileStoneRecordList mileStoneRecordList { get; private set; } = new();

    /// <summary>Today's missions and how far they are. Who shows them hears of each change.</summary>
    public ActiveMission? missionRoot
    {
        get;
        set
        {
            field = value;
            Message.Publish(new MissionsChanged());
        }
    }

    public int Points => missionRoot?.UserRecords?.MissionPoints ?? 0;

    /// <summary>Missions and milestones that are done and whose rewards wait.</summary>
    public int GetMissionCount => (missionRoot?.Mission?.Records.Count(mission => !IsClaimed(mission)
        && ProgressOf(mission) == Math.Max(1, mission.MissionMetadata?.X ?? 1)) ?? 0)
        + (missionRoot?.UserRecords?.MilestoneData.Count(static reached => reached.RewardsClaim == 0) ?? 0);

    /// <summary>Others follow as soon as these are claimed.</summary>
    public bool HasMoreToday => missionRoot is { Mission: { } now } today && today.Start + now.Records.Count < today.Total;

    public bool IsAllClaimed => missionRoot is { Mission: { Records.Count: > 0 } today } && today.Records.All(IsClaimed);

    /// <summary>Great milestones that bring something, in the order of the road.</summary>
    public IEnumerable<AMMileStoneRecord> GetMilestoneRecords => mileStoneRecordList.Records.Where(static each => each.MilestoneType == "major"
        && each.RewardItems.Any(static reward => reward.ItemType != "no_rewards"));

    public void LoadMilestoneData(AMMileStoneRecordList reply) => mileStoneRecordList = reply;
    public static ActiveMission LoadMissionData(ActiveMission reply) => reply;

    public int ProgressOf(MissionRecord mission) => missionRoot?.UserRecords?.MissionData.GetValueOrDefault(mission.Id)?.Metadata?.X ?? 0;
    public bool IsClaimed(MissionRecord mission) => missionRoot?.UserRecords?.MissionData.GetValueOrDefault(mission.Id)?.RewardsClaim == 1;
    public bool IsClaimed(AMMileStoneRecord milestone) =>
        missionRoot?.UserRecords?.MilestoneData.Any(each => each.Id == milestone.Id && each.RewardsClaim != 0) ?? false;

    /// <summary>Others have come meanwhile, or another road has begun.</summary>
    public bool IsOver => missionRoot is { Mission: { } day } now
        && (TimeUtils.GetTimeRemaining(day.MissionEndTime) == TimeSpan.Zero || TimeUtils.GetTimeRemaining(now.GlobalEndTime) == TimeSpan.Zero);

    /// <summary>A reward has been collected.</summary>
    public void Take(bool isMission, string id, int points)
    {
        if (missionRoot?.UserRecords is not { } mine) return;
        mine.MissionPoints = points;
        if (isMission && mine.MissionData.TryGetValue(id, out var progress)) progress.RewardsClaim = 1;
        // What the new points have reached waits from now on, as the backend will say, too.
        foreach (var milestone in mileStoneRecordList.Records.Where(each => each.MissionPoints <= points || !isMission && each.Id == id))
            if (mine.MilestoneData.All(reached => reached.Id != milestone.Id)) mine.MilestoneData.Add(new MileStoneData { Id = milestone.Id });
        if (!isMission && mine.MilestoneData.FirstOrDefault(each => each.Id == id) is { } claimed) claimed.RewardsClaim = 1;
        Message.Publish(new MissionsChanged());
    }
}

/// <summary>Something about the player's missions is new.</summary>
public readonly record struct MissionsChanged;
