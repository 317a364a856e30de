namespace Quorvale;

/// <summary>How well the player plays, as the backend sees it: the search for an opponent goes by it.</summary>
public sealed class SkillRating
{
    public float skillScore { get; private set; }
    public string skillTag { get; private set; } = "";
    public float averageTrophyGain { get; private set; }

    /// <summary>Asks for that in a tour. Without an answer the last word holds.</summary>
    public async Task UpdateSkill(string tourId)
    {
        if (await NetworkService.ApiService.GetSkillScoreAsync(tourId, static _ => { }) is not { } reply) return;
        (skillScore, skillTag, averageTrophyGain) = (reply.SkillScore, reply.SkillTag, reply.UserAvgTrophyGain);
    }
}
