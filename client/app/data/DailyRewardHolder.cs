using Api;

namespace Quorvale;

/// <summary>The calendar of daily rewards.</summary>
public sealed class DailyRewardHolder
{
    /// <summary>By day, the first one first.</summary>
    public List<DailyReward> DailRewardList { get; private set; } = [];

    public void Update(IEnumerable<DailyReward> rewards) => DailRewardList = [.. rewards.Reverse().OrderBy(static reward => reward.Day)];
}
