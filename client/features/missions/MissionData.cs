using Api;

namespace Quorvale;

/// <summary>The missions of the day, and the milestones that their points lead to.</summary>
public sealed class MissionData
{
    public AMMileStoneRecordList milestones { get; private set; } = new();
    public ActiveMission? missionRoot { get; set; }

    public void LoadMilestoneData(AMMileStoneRecordList reply) => milestones = reply;
    public static ActiveMission LoadMissionData(ActiveMission reply) => reply;
}
