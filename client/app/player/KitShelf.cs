using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

/// <summary>The slots in which kits wait, and the clock of the free one.</summary>
public sealed class KitShelf(UserSession player)
{
    public const int KitSlots = 4;

    private static ApiService Api => NetworkService.ApiService;

    /// <summary>What a match takes from the clock of a kit.</summary>
    public static int MinutesByMatch => DataContainer.Instance.GetConfigValue("kits", "sooner_by_match", 600) / 60;

    /// <summary>A victory would bring no kit.</summary>
    public bool CheckForChestSlotFull => Enumerable.Range(0, KitSlots).All(slot => GetChest(slot) != null);

    /// <summary>So many kits can be opened for nothing.</summary>
    public int ReadyKits => Enumerable.Range(0, KitSlots).Count(IsReady);
    public bool HasReadyKit => ReadyKits > 0;

    /// <summary>A victory would bring nothing: no kit, and none sooner.</summary>
    public bool HasOnlyReadyKits => ReadyKits == KitSlots;

    /// <summary>The kit in a slot; nothing when the slot is empty or does not exist.</summary>
    public UserChests? GetChest(int index) =>
        index >= 0 && index < player.myUser.PrivateData.Chests.Count && player.myUser.PrivateData.Chests[index] is { ChestId.Length: > 0 } kit ? kit : null;

    public bool IsReady(int slot) => GetChest(slot) is { StartTime: > 0 } kit && TimeUtils.GetTimeRemaining(kit.StartTime + kit.Duration) == TimeSpan.Zero;

    /// <summary>The time since the last free kit.</summary>
    public TimeSpan GetFreeChestRemainingTime() => TimeUtils.GetTimeRemaing(player.myUser.PrivateData.LastFreeChestTime);

    public async Task<IReadOnlyList<Gain>?> ClaimFreeChestAsync() => AllRewardGiverAndHandler.Book(await Api.ClaimFreeChestAsync(), RewardPlace.FreeKit);

    /// <summary>Begins to unlock the kit in a slot.</summary>
    public async Task UpdateStartTimerForKit(int kitIndex)
    {
        if (await Api.StartChestSlotAsync(kitIndex, Trouble.Or("SOMETHING WENT WRONG. PLEASE TRY AGAIN")) is not { Success: true }
            || GetChest(kitIndex) is not { } kit)
            return;
        kit.StartTime = AppService.ServerTimeStamp;
        player.Save();
        Message.Publish(new KitStartTimerResponse(kitIndex));
    }

    /// <summary>Opens a kit: for gems or keys at once, for nothing when its time is over.</summary>
    public async Task<IReadOnlyList<Gain>?> OpenChestSlot(int index, int gems, int keys, OnError? onError) =>
        AllRewardGiverAndHandler.Book(gems == 0 && keys != 0 ? await Api.OpenChestSlotKeyAsync(index, keys, onError)
            : await Api.OpenChestSlotAsync(index, gems, onError), RewardPlace.KitSlot);
}

/// <summary>The clock of a kit began to run.</summary>
public sealed record KitStartTimerResponse(int KitIndex);
