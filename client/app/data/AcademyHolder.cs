using Api;

namespace Quorvale;

public sealed class AcademyHolder
{
    public List<AcademyMilestone> MilestoneList { get; } = [];

    public void UpdateScriptableAcademyDataFromApi(GetAcademyReply reply)
    {
        MilestoneList.Clear();
        MilestoneList.AddRange(reply.Academy);
    }

    /// <summary>The experience that leads on from this level; -1 at the top.</summary>
    public int GetLevelXp(int level) => level <= 0 || level >= MilestoneList.Count ? -1 : MilestoneList[level].Xp;
}
