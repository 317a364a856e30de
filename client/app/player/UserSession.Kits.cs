using Api;

namespace Quorvale;

// Kit slots, and the clocks of free kits and daily rewards.
public sealed partial class UserSession
{
    public const int KitSlots = 4;

    /// <summary>The kit in a slot; nothing when the slot is empty or does not exist.</summary>
    public UserChests? GetChest(int index) => Slot(index) is { ChestId.Length: > 0 } kit ? kit : null;

    public bool CheckForChestSlotFull()
    {
        for (var i = 0; i < KitSlots; i++)
            if (GetChest(i) == null) return false;
        return true;
    }

    public void ResetChest(int index)
    {
        if (Slot(index) is { } slot) slot.ChestId = "";
    }

    public void SetChest(int index, long startTime)
    {
        if (GetChest(index) is { } kit) kit.StartTime = startTime;
    }

    /// <summary>How many slots wait for a kit.</summary>
    public int kitSlotAssigned => myUser.PrivateData.Chests.Count(static slot => slot.ChestId == "");

    public void UpdateLastChestClaimTime() => myUser.PrivateData.LastFreeChestTime = AppService.ServerTimeStamp;

    /// <summary>The time since the last free kit.</summary>
    public TimeSpan GetFreeChestRemainingTime() => TimeUtils.GetTimeRemaing(myUser.PrivateData.LastFreeChestTime);

    public (int Day, long Time) DailyRewardInfo => (myUser.PrivateData.LastDailyRewardClaimed, myUser.PrivateData.LastDailyRewardTime);

    public void UpdateDailyRewardClaimDayNTime(int day, long time) =>
        (myUser.PrivateData.LastDailyRewardClaimed, myUser.PrivateData.LastDailyRewardTime) = (day, time);

    public long DailyRewardPendingTime { get => myUser.PrivateData.LastDailyRewardTime; set => myUser.PrivateData.LastDailyRewardTime = value; }

    /// <summary>The time since the last daily reward.</summary>
    public TimeSpan GetDailyRewardRemainingTime() => TimeUtils.GetTimeRemaing(myUser.PrivateData.LastDailyRewardTime);

    private UserChests? Slot(int index) => index >= 0 && index < myUser.PrivateData.Chests.Count ? myUser.PrivateData.Chests[index] : null;
}
