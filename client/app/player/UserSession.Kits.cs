using Api;

namespace Quorvale;

// Kit slots, and the clocks of free kits and daily rewards.
public sealed partial class UserSession
{
    public const int KitSlots = 4;

    /// <summary>The kit in a slot; nothing when the slot is empty or does not exist.</summary>
    public UserChests? GetChest(int index) => Slot(index) is { ChestId.Length: > 0 } kit ? kit : null;

    /// <summary>A victory would bring no kit.</summary>
    public bool CheckForChestSlotFull => Enumerable.Range(0, KitSlots).All(slot => GetChest(slot) != null);

    /// <summary>So many kits can be opened for nothing.</summary>
    public int ReadyKits => Enumerable.Range(0, KitSlots).Count(IsReady);
    public bool HasReadyKit => ReadyKits > 0;

    /// <summary>A victory would bring nothing: no kit, and none sooner.</summary>
    public bool HasOnlyReadyKits => ReadyKits == KitSlots;

    public bool IsReady(int slot) => GetChest(slot) is { StartTime: > 0 } kit && TimeUtils.GetTimeRemaining(kit.StartTime + kit.Duration) == TimeSpan.Zero;

    /// <summary>What a match takes from the clock of a kit.</summary>
    public static int MinutesByMatch => DataContainer.Instance.GetConfigValue("kits", "sooner_by_match", 600) / 60;

    /// <summary>The time since the last free kit.</summary>
    public TimeSpan GetFreeChestRemainingTime() => TimeUtils.GetTimeRemaing(myUser.PrivateData.LastFreeChestTime);

    public (int Day, long Time) DailyRewardInfo => (myUser.PrivateData.LastDailyRewardClaimed, myUser.PrivateData.LastDailyRewardTime);

    private UserChests? Slot(int index) => index >= 0 && index < myUser.PrivateData.Chests.Count ? myUser.PrivateData.Chests[index] : null;
}
