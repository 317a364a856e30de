using Api;

namespace Quorvale.Backend;

/// <summary>The four kit slots and the free kit.</summary>
internal static class Kits
{
    public const string FreeKit = "62fdeba7f31ab12352250421";

    /// <summary>For whoever has finished his training.</summary>
    public const string TrainingKit = "kit_training";

    /// <summary>So many seconds the player's clock may be ahead of ours.</summary>
    private const int Grace = 1;

    /// <summary>Puts it into the first free slot; nobody loses another kit by it.</summary>
    public static (UserChests? Kit, int Slot) GiveTrainingKit(Call call)
    {
        var slots = call.Player.PrivateData.Chests;
        for (var slot = 0; slot < slots.Count; slot++)
        {
            if (slots[slot].ChestId != "") continue;
            slots[slot] = new UserChests { ChestId = TrainingKit, Duration = call.Data.Tours.KitById[TrainingKit].UnlockTime };
            return (slots[slot].Clone(), slot);
        }
        return (null, 0);
    }

    private const long Day = 86400;

    /// <summary>Seconds that a kit takes which was just won. The first ones of a day are there soon: whoever has an hour shall not spend it waiting.</summary>
    public static long TimeOf(Call call, User user, Chest kit)
    {
        const string kind = "kits", id = "today";
        var (today, soon) = (call.Now / Day, call.Data.Tours.FirstOfDay);
        var won = call.Store.Bytes(user.Id, kind, id) is { } kept && BitConverter.ToInt64(kept) == today ? BitConverter.ToInt32(kept, sizeof(long)) : 0;
        call.Store.Put(user.Id, kind, id, [.. BitConverter.GetBytes(today), .. BitConverter.GetBytes(won + 1)]);
        return won < soon.Count ? Math.Min(soon[won], kit.UnlockTime) : kit.UnlockTime;
    }

    /// <summary>
    /// Kits are unpacked while one plays: each match takes time from the clock of the one that unlocks. Where
    /// none does, the first that waits begins to.
    /// </summary>
    public static (UserChests? Kit, int Slot) Hurry(Call call, User user)
    {
        var slots = user.PrivateData.Chests;
        if ((slots.FirstOrDefault(kit => kit.StartTime > 0 && Left(call, kit) > 0)
            ?? slots.FirstOrDefault(static kit => kit is { ChestId: not "", StartTime: 0 })) is not { } next)
            return (null, 0);
        if (next.StartTime == 0) next.StartTime = call.Now;
        next.Duration -= Math.Min(call.Setting("kits", "sooner_by_match"), Left(call, next));
        return (next.Clone(), slots.IndexOf(next));
    }

    /// <summary>One kit unlocks at a time.</summary>
    public static StartChestSlotReply Start(Call call, StartChestSlotRequest request)
    {
        var kit = Slot(call, request.Index);
        if (kit.StartTime > 0) throw new Refusal(409, "THIS KIT IS UNLOCKING ALREADY");
        if (call.Player.PrivateData.Chests.Any(other => other.ChestId != "" && other.StartTime > 0 && Left(call, other) > 0))
            throw new Refusal(409, "ANOTHER KIT IS UNLOCKING");
        kit.StartTime = call.Now;
        return new StartChestSlotReply { Success = true, StartTime = kit.StartTime };
    }

    /// <summary>Opens a kit whose time has come, or at once for a key or for gems. The price is our own, whatever the request says.</summary>
    public static GlobalRewardsResp Open(Call call, OpenChestSlotRequest request)
    {
        var user = call.Player;
        var kit = Slot(call, request.Index);
        // Nobody pays for a kit whose time came while he was deciding.
        if (kit.StartTime == 0 || Left(call, kit) > Grace) Pay(call, kit, request);
        var rewards = new Rewards(call, user).Kit(kit.ChestId);
        user.PrivateData.Chests[request.Index] = new UserChests();
        return rewards.Given;
    }

    private static void Pay(Call call, UserChests kit, OpenChestSlotRequest request)
    {
        var user = call.Player;
        if (request.Keys > 0)
        {
            if (user.Currencies.ChestKeys < 1) throw new Refusal(402, "NO KEYS LEFT");
            user.Currencies.ChestKeys--;
        }
        else if (request.Gems > 0) user.PayGems(Price(call, kit));
        else throw new Refusal(409, "THIS KIT IS STILL LOCKED");
    }

    public static ClaimFreeChestReply Free(Call call, ClaimFreeChestRequest request)
    {
        var user = call.Player;
        user.MendClocks(call.Now);
        if (call.Now + Grace < user.PrivateData.LastFreeChestTime + call.Data.Tours.KitById[FreeKit].UnlockTime)
            throw new Refusal(409, "THE NEXT FREE KIT IS NOT READY");
        user.PrivateData.LastFreeChestTime = call.Now;
        return new Rewards(call, user).Kit(FreeKit).As<ClaimFreeChestReply>();
    }

    private static UserChests Slot(Call call, int index)
    {
        call.Player.MendClocks(call.Now);
        var slots = call.Player.PrivateData.Chests;
        return index >= 0 && index < slots.Count && slots[index].ChestId != "" ? slots[index] : throw Refusal.Unknown("kit");
    }

    private static long Left(Call call, UserChests kit) => kit.StartTime == 0 ? kit.Duration : Math.Max(0, kit.StartTime + kit.Duration - call.Now);

    /// <summary>One gem for each ten minutes, as the slot shows it.</summary>
    private static int Price(Call call, UserChests kit)
    {
        var minutes = (int)(Left(call, kit) / 60);
        return minutes < 11 ? 1 : minutes / 10 + (kit.StartTime > 0 ? 1 : 0);
    }
}
