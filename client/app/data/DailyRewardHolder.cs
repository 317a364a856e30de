using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The calendar of daily rewards. Once per installation it claims again what the player should own and doesn't.</summary>
public sealed class DailyRewardHolder
{
    private const string AutoClaim = "DailyRewardAutoClaim";

    /// <summary>By day, the first one first.</summary>
    public List<DailyReward> DailRewardList { get; private set; } = [];

    /// <summary>What the player gets for the next day; none once he has them all.</summary>
    public DailyRewardItem? Next => GiftOf(UserSession.Instance.Claims.DailyRewardInfo.Day + 1);

    /// <summary>What he got for the last one.</summary>
    public DailyRewardItem? Last => GiftOf(UserSession.Instance.Claims.DailyRewardInfo.Day);

    /// <summary>The calendar may leave days out.</summary>
    public DailyReward? OfDay(int day) => DailRewardList.Find(reward => reward.Day == day);

    private DailyRewardItem? GiftOf(int day) => OfDay(day)?.RewardItem.FirstOrDefault();

    public void UpdateScriptableDailyRewardDataFromApi(IEnumerable<DailyReward> rewards)
    {
        DailRewardList = [.. rewards.Reverse().OrderBy(static reward => reward.Day)];
        if (Preferences.GetInt(AutoClaim) == 0) _ = CheckForAutoClaim();
    }

    /// <summary>Whoever is away hears when the next one is there.</summary>
    public static void Remind()
    {
        if (TimeUtils.DailyRewardHasEnded()) return;
        // Who stands before a gift that is ready sees it; he is reminded tomorrow, not at each step.
        var wait = TimeUtils.DailyRewardHasClaim() ? TimeSpan.FromDays(1) : TimeUtils.GetDailyRewardTimeRemaining();
        PushNotificationManager.Instance.ScheduleNotification(NotificationType.Daily_Login, Constants.NotificationMessage.Daily_Login_Bonus,
            TimeUtils.GetTime() + wait, "Daily_Login");
    }

    private async Task CheckForAutoClaim()
    {
        var player = UserSession.Instance;
        foreach (var reward in DailRewardList.ToArray())
        {
            if (reward.Day > player.Claims.DailyRewardInfo.Day || reward.RewardItem.Count == 0 || IsOwned(player, reward.RewardItem[0])) continue;
            var failed = false;
            await player.Claims.ClaimDailyRewardsReclaimFromApi(reward.Day, _ => failed = true);
            Log.Info(failed ? "Auto Claim Failed" : "Auto Claim success");
        }
        Preferences.Set(AutoClaim, 1);
    }

    private static bool IsOwned(UserSession player, DailyRewardItem item) => item.RewardType switch
    {
        "Character" => player.Legends.UserCharacterInventory.ContainsKey(item.RewardItem),
        "Bat" => player.Goods.IsGearItemInInventory(item.RewardItem),
        "Emotes" => player.Goods.IsEmojiItemInInventory(item.RewardItem),
        "Bundle" => DataContainer.Instance.inventoryBundlesHolder.GetBundleById(item.RewardItem) is not { Tag: "Costume", BundleItemsDetails.Count: > 0 } bundle
            || player.Goods.IsCostumeItemInInventory(bundle.BundleItemsDetails[0].Id),
        _ => true,
    };
}
